/*
 * Fetches the player's mails and their texts, redeems attachments, and marks or deletes mails.
 * Mails and texts come by separate requests, so both fetching methods pass through
 * CheckMissingMailText, and the caller hears of success only once the texts have been asked for
 * and answered. The remaining methods send one request each and pass its result on.
 */
#include <algorithm>

#include "game/Requests.h"
#include "server/client/MailReplies.h"

namespace sorvane {

namespace {

// A mail whose text isn't here yet costs one request, which brings all new texts.
void CheckMissingMailText(const std::vector<dbplayermail>& mails, Done onSuccess, Fail onFail) {
    const auto& texts = Network().serverData.mailtexts;
    // An MT_ID of 0 or less names no shared text, so it never causes a request.
    const bool isMissing =
        std::ranges::any_of(mails, [&](const dbplayermail& mail) { return mail.MT_ID > 0 && !texts.contains(mail.MT_ID); });
    if (!isMissing) return Run(std::move(onSuccess));
    // The map is sorted, so its last key is the highest: with texts 3 and 7 here, 7 is sent. With
    // none, -1 is sent.
    const int latest = texts.empty() ? -1 : texts.rbegin()->first;
    Game().GetMailText(latest, std::move(onSuccess), std::move(onFail));
}

}  // namespace

void GameManagerMail::GetUnreadMailCount(Then<int> onSuccess, Fail onFail) {
    Network().GetUnreadMailCountTag(Ask<CurrentUnreadMailCountReplyObj>(
        F::GetUnreadMailCountTag, "撿閱新信件",
        [=](const auto& reply) {
            // The mail display is told before the caller gets the count.
            Game().Show(GameChange::Mails);
            Run(onSuccess, reply.CurrentUnreadMailCount);
        },
        onFail));
}

void GameManagerMail::GetAllMail(Done onSuccess, Fail onFail) {
    Network().GetAvailableMail_All(Ask<PlayerMailReplyObj>(
        F::GetAvailableMail_All, "信箱資料",
        [=](const auto& reply) {
            // The flag is set only after the texts are here too. If fetching them fails, onFail
            // runs and the flag stays as it was.
            const Done next = [onSuccess] {
                HasGetAllMail = true;
                Run(onSuccess);
            };
            CheckMissingMailText(reply.dbplayermails, next, onFail);
        },
        onFail));
}

void GameManagerMail::GetNewMail(Then<const std::vector<dbplayermail>&> onSuccess, Fail onFail) {
    Network().GetAvailableMail_New(Ask<PlayerMailReplyObj>(
        F::GetAvailableMail_New, "搜查新郵件",
        [=](const auto& reply) {
            // The mails are copied into the callback, because the request for texts may end long
            // after this reply is gone.
            CheckMissingMailText(
                reply.dbplayermails, [onSuccess, mails = reply.dbplayermails] { Run(onSuccess, mails); }, onFail);
        },
        onFail));
}

void GameManagerMail::GetMailText(int latestMailTextID, Done onSuccess, Fail onFail) {
    Network().GetMailText(Ask<MailTextReplyObj>(
                              F::GetMailText, "信件內文", [=](const auto&) { Run(onSuccess); }, onFail),
                          latestMailTextID);
}

// One request covers all the mails, and it can succeed for some and fail for others. The caller
// gets the number that succeeded, the mails that failed, and the rewards.
void GameManagerMail::GetMailAttachments(const std::vector<int>& playerMailIDs,
                                         Then<int, const std::vector<dbplayermail>&, const std::vector<RedeemRewardResult>&> onSuccess,
                                         Fail onFail) {
    Network().RedeemMailsAttachment(Ask<RedeemMailItemReplyObj>(
                                        F::RedeemMailsAttachment, "Mail Attachments",
                                        [=](const auto& reply) {
                                            // Attachments can change both balances, so they are
                                            // redrawn before the caller shows its result.
                                            Game().Show(GameChange::Diamonds);
                                            Game().Show(GameChange::Stamina);
                                            std::vector<dbplayermail> failed;
                                            // A failed mail may come without its data. An empty
                                            // one takes its place, so the number of failures stays
                                            // right.
                                            for (const auto& mail : reply.failedmail) failed.push_back(mail.value_or(dbplayermail{}));
                                            Run(onSuccess, static_cast<int>(reply.successmail.size()), failed, reply.RedeemedItems);
                                        },
                                        onFail),
                                    playerMailIDs);
}

void GameManagerMail::SetMailImportant(int playMailID, bool isImportant, Then<const dbplayermail&> onSuccess, Fail onFail) {
    Network().SetMailImportant(Ask<SetMailImportantReplyObj>(
                                   F::SetMailImportant, "Set Important",
                                   [=](const auto& reply) {
                                       // onSuccess needs the changed mail, so it runs only when
                                       // the reply carries one.
                                       if (reply.UpdatedMail) Run(onSuccess, *reply.UpdatedMail);
                                   },
                                   onFail),
                               playMailID, isImportant);
}

// The IDs go out together, so onSuccess runs once for the whole batch and not for each mail.
void GameManagerMail::SetMailDelete(const std::vector<int>& playMailID, Done onSuccess, Fail onFail) {
    Network().SetMailsDelete(Ask<BaseReplyObj>(
                                 F::SetMailsDelete, "Delete Mail", [=](const auto&) { Run(onSuccess); }, onFail),
                             playMailID);
}

void GameManagerMail::SetMailRead(const std::vector<int>& playMailID, Done onSuccess, Fail onFail) {
    Network().SetMailsRead(Ask<BaseReplyObj>(
                               F::SetMailsRead, "Read Mail", [=](const auto&) { Run(onSuccess); }, onFail),
                           playMailID);
}

}  // namespace sorvane
