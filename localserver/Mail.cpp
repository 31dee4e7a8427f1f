/*
 * Answers what a client asks of its mailbox, through a table that ties each request to its scope
 * and its handler. Handlers work directly on the player's own list of mails and never remove an
 * entry: deletion is a status that the listings filter out. Several of them rely on the order of
 * the MailStatus values.
 */
#include <algorithm>

#include "localserver/Rewards.h"
#include "server/client/MailReplies.h"
#include "server/records/RecordLists.h"

// The mailbox.

namespace sorvane::localserver {

using F = APIRequestFunc;

namespace {

bool IsLive(const dbplayermail& mail) { return mail.PMA_MailStatus != MailStatus::Delete; }

// A status only rises here, so marking a redeemed mail as read doesn't open its attachment again.
// Ids that the player doesn't have are passed over.
template <MailStatus status>
Reply SetStatus(Request& request) {
    for (int id : request.Json<std::vector<int>>(0)) {
        dbplayermail* mail = FindBy(request.Own().Mails, &dbplayermail::PMA_PLYMAIL_ID, id);
        if (mail && mail->PMA_MailStatus < status) mail->PMA_MailStatus = status;
    }
    return {};
}

// Each id lands in exactly one of the two lists. If the same id is sent twice, the first grants
// the attachment and the second fails, because the mail is marked within the loop.
Reply RedeemAttachments(Request& request) {
    Player& player = request.Own();
    std::vector<int> redeemed, failed;
    std::vector<RedeemRewardResult> results;
    for (int id : request.Json<std::vector<int>>(0)) {
        dbplayermail* mail = FindBy(player.Mails, &dbplayermail::PMA_PLYMAIL_ID, id);
        const bool isOpen = mail && mail->PMA_MailStatus <= MailStatus::Read && !mail->PMA_MailAttachment.empty();
        (isOpen ? redeemed : failed).push_back(id);
        if (!isOpen) continue;
        mail->PMA_MailStatus = MailStatus::Redeemed;
        results.push_back(Grant(request, player, mail->AttachmentItem()));
    }
    return RedeemMailItemReplyObj::Write({.Redeemed = redeemed, .RedeemedItems = results, .Failed = failed});
}

// All texts, whichever the client has: it asks by its largest id and would never fill a gap.
Reply GetTexts(Request& request) {
    std::vector<MailTextEntry> entries;
    // The texts needn't be sorted for this, and without any text the client is told 0.
    int largest = 0;
    for (const dbmailtext& text : request.Content.MailTexts) {
        entries.push_back({text.MT_ID, ToJson(text)});
        largest = std::max(largest, text.MT_ID);
    }
    return MailTextReplyObj::Write({.Entries = entries, .MailTextMaxID = largest});
}

Reply CountUnread(Request& request) {
    return Field(static_cast<int>(std::ranges::count(request.Own().Mails, MailStatus::None, &dbplayermail::PMA_MailStatus)));
}

Reply GetNewMails(Request& request) {
    std::vector<dbplayermail> mails;
    // The first argument is the largest id that the client knows, the second the most mails it
    // takes. With mails 4 to 7 stored in order, asking after 4 for two gives 5 and 6, and the
    // client can go on from 6.
    for (const dbplayermail& mail : request.Own().Mails)
        if (IsLive(mail) && mail.PMA_PLYMAIL_ID > request.Int(0) && std::ssize(mails) < request.Int(1)) mails.push_back(mail);
    return Field(mails);
}

Reply GetAllMails(Request& request) {
    std::vector<dbplayermail> mails;
    std::ranges::copy_if(request.Own().Mails, std::back_inserter(mails), IsLive);
    // Turns only the copy round; the stored list keeps its order, which GetNewMails depends on.
    std::ranges::reverse(mails);  // newest first
    return Field(mails);
}

Reply SetImportant(Request& request) {
    constexpr int daysKept = 365;
    dbplayermail* mail = FindBy(request.Own().Mails, &dbplayermail::PMA_PLYMAIL_ID, request.Int(0));
    Require(mail, APIError::IncorrectData);
    mail->PMA_Important = request.Flag(1);
    // Either way the time runs from now, not from the mail's arrival, so taking the mark away also
    // gives a fresh term, by the mail's type.
    mail->PMA_MailExpireDate = mail->Important() ? request.Now + TimeSpan::FromDays(daysKept)
                                                 : dbplayermail::GetNewMailExpireTimeByGenualType(mail->PMA_Type, request.Now);
    return SetMailImportantReplyObj::Write(
        {.mailid = mail->PMA_PLYMAIL_ID, .importantstatus = mail->PMA_Important, .newexpiretime = mail->PMA_MailExpireDate});
}

constexpr Operation kOperations[] = {
    {F::SetMailsRead, Scope::ChangesOwn, SetStatus<MailStatus::Read>},
    {F::SetMailsDelete, Scope::ChangesOwn, SetStatus<MailStatus::Delete>},
    {F::RedeemMailsAttachment, Scope::ChangesOwn, RedeemAttachments},
    {F::GetMailText, Scope::ReadsOwn, GetTexts},
    {F::GetUnreadMailCountTag, Scope::ReadsOwn, CountUnread},
    {F::GetAvailableMail_New, Scope::ReadsOwn, GetNewMails},
    {F::GetAvailableMail_All, Scope::ReadsOwn, GetAllMails},
    {F::SetMailImportant, Scope::ChangesOwn, SetImportant},
};

}  // namespace

// The table has static storage, so the span stays valid for as long as the program runs.
std::span<const Operation> MailOperations() { return kOperations; }

}  // namespace sorvane::localserver
