/*
 * Fetches mails and changes their state on the server, then repeats the change in the local
 * mailbox. Simple changes are applied by a callback given to Send, while replies that carry
 * results for single mails apply them in their own parsers. New mails are added to the local list,
 * whereas a full fetch replaces it.
 */
#include <algorithm>

#include "model/APIRequestFunc.h"
#include "server/client/MailReplies.h"
#include "server/client/NetworkManager.h"

// Requests that concern the mailbox.

namespace sorvane {

using F = APIRequestFunc;

namespace {

constexpr int kMostMails = 100;  // that the client asks for, deleted ones aside

// Gives the reply a mail of its own instead of a pointer into the mailbox; null becomes an empty
// optional.
std::optional<dbplayermail> Copy(const dbplayermail* mail) { return mail ? std::optional(*mail) : std::nullopt; }

}  // namespace

void NetworkManager::SetMailsRead(Listener<BaseReplyObj> listener, const std::vector<int>& mailIDs) {
    // The ids are captured by value, because the caller's vector may be gone when the reply
    // arrives.
    Send(std::move(listener), F::SetMailsRead, {mailIDs}, [=, this](const auto&) {
        for (int id : mailIDs) serverData.SetPlayerMailStatus(id, MailStatus::Read);
    });
}
void NetworkManager::SetMailsDelete(Listener<BaseReplyObj> listener, const std::vector<int>& mailIDs) {
    Send(std::move(listener), F::SetMailsDelete, {mailIDs}, [=, this](const auto&) {
        for (int id : mailIDs) serverData.SetPlayerMailStatus(id, MailStatus::Delete);
    });
}
void NetworkManager::RedeemMailsAttachment(Listener<RedeemMailItemReplyObj> listener, const std::vector<int>& mailIDs) {
    // Has no callback, since the mails can succeed or fail one by one; the reply's parser sets
    // each status.
    Send(std::move(listener), F::RedeemMailsAttachment, {mailIDs});
}
void NetworkManager::GetMailText(Listener<MailTextReplyObj> listener, int maxid) { Send(std::move(listener), F::GetMailText, {maxid}); }
void NetworkManager::GetUnreadMailCountTag(Listener<CurrentUnreadMailCountReplyObj> listener) {
    Send(std::move(listener), F::GetUnreadMailCountTag);
}
void NetworkManager::GetAvailableMail_New(Listener<PlayerMailReplyObj> listener) {
    // Relies on the order of MailStatus: values below Delete count as live.
    const auto live = std::count_if(serverData.playermails.begin(), serverData.playermails.end(),
                                    [](const dbplayermail& mail) { return mail.PMA_MailStatus < MailStatus::Delete; });
    // Asks for what is new after the highest known id, up to the free room: 97 live mails leave 3,
    // and 130 leave 0 rather than a negative number.
    Send(std::move(listener), F::GetAvailableMail_New,
         {serverData.GetDbplayermailmaxid(), std::max(0, kMostMails - static_cast<int>(live))},
         [this](const auto& reply) { serverData.AddPlayerMails(reply.dbplayermails); });
}
void NetworkManager::GetAvailableMail_All(Listener<PlayerMailReplyObj> listener) {
    // The empty braces stand for a request without arguments, so that the callback can follow.
    Send(std::move(listener), F::GetAvailableMail_All, {}, [this](const auto& reply) { serverData.SetPlayerMails(reply.dbplayermails); });
}
void NetworkManager::SetMailImportant(Listener<SetMailImportantReplyObj> listener, int mailID, bool important) {
    Send(std::move(listener), F::SetMailImportant, {mailID, important});
}

// ---- what the replies hold and change ----

void CurrentUnreadMailCountReplyObj::ApplyField() {
    CurrentUnreadMailCount = values.at(0);
    Then([this](ServerData& data) { data.SetCurrentUnreadMailCount(CurrentUnreadMailCount); });
}

void PlayerMailReplyObj::ParseStringArray(MessageFields& fields) {
    // A reply without fields is accepted and leaves the list as it is.
    if (fields.HasMore()) fields.Read(dbplayermails);
}

void MailTextReplyObj::ParseStringArray(MessageFields& fields) {
    ReplyOf::ParseStringArray(fields);
    // Each entry is a JSON text of its own. If one cannot be parsed, value() throws and none of
    // the texts is stored.
    for (const MailTextEntry& entry : Entries) dbmailtexts.push_back(FromJson<dbmailtext>(entry.Value).value());
    Then([this](ServerData& data) { data.AddMailText(dbmailtexts); });
}

void RedeemMailItemReplyObj::ParseStringArray(MessageFields& fields) {
    ReplyOf::ParseStringArray(fields);
    Then([this](ServerData& data) {
        // An id whose mail is not found still adds an empty entry, so with ids 4 and 9 the second
        // result belongs to 9.
        for (int id : Redeemed) successmail.push_back(Copy(data.SetPlayerMailStatus(id, MailStatus::Redeemed)));
        for (int id : Failed) failedmail.push_back(Copy(data.SetPlayerMailStatus(id, MailStatus::RedeemError)));
        for (const RedeemRewardResult& result : RedeemedItems) data.ProcessNetworkItem(result.GetProcessedItem(false));
    });
}

void SetMailImportantReplyObj::ParseStringArray(MessageFields& fields) {
    ReplyOf::ParseStringArray(fields);
    // The status and expiry time come from the reply, not from what was asked for.
    Then([this](ServerData& data) { UpdatedMail = Copy(data.SetPlayerMailImportant(mailid, importantstatus, newexpiretime)); });
}

}  // namespace sorvane
