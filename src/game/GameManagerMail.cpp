#include <algorithm>

#include "game/Requests.h"
#include "server/client/MailReplies.h"

namespace sorvane {

namespace {

// A mail whose text isn't here yet costs one request, which brings all new texts.
void CheckMissingMailText(const std::vector<dbplayermail>& mails, Done OnSuccess, Fail OnFail) {
    const auto& texts = Network().serverData.mailtexts;
    const bool isMissing =
        std::ranges::any_of(mails, [&](const dbplayermail& mail) { return mail.MT_ID > 0 && !texts.contains(mail.MT_ID); });
    if (!isMissing) return Run(std::move(OnSuccess));
    const int latest = texts.empty() ? -1 : texts.rbegin()->first;
    Game().GetMailText(latest, std::move(OnSuccess), std::move(OnFail));
}

}  // namespace

void GameManagerMail::GetUnreadMailCount(Then<int> OnSuccess, Fail OnFail) {
    Network().GetUnreadMailCountTag(Ask<CurrentUnreadMailCountReplyObj>(
        F::GetUnreadMailCountTag, "撿閱新信件",
        [=](const auto& reply) {
            Game().Show(GameChange::Mails);
            Run(OnSuccess, reply.CurrentUnreadMailCount);
        },
        OnFail));
}

void GameManagerMail::GetAllMail(Done OnSuccess, Fail OnFail) {
    Network().GetAvailableMail_All(Ask<PlayerMailReplyObj>(
        F::GetAvailableMail_All, "信箱資料",
        [=](const auto& reply) {
            const Done next = [OnSuccess] {
                HasGetAllMail = true;
                Run(OnSuccess);
            };
            CheckMissingMailText(reply.dbplayermails, next, OnFail);
        },
        OnFail));
}

void GameManagerMail::GetNewMail(Then<const std::vector<dbplayermail>&> OnSuccess, Fail OnFail) {
    Network().GetAvailableMail_New(Ask<PlayerMailReplyObj>(
        F::GetAvailableMail_New, "搜查新郵件",
        [=](const auto& reply) {
            CheckMissingMailText(
                reply.dbplayermails, [OnSuccess, mails = reply.dbplayermails] { Run(OnSuccess, mails); }, OnFail);
        },
        OnFail));
}

void GameManagerMail::GetMailText(int LatestMailTextID, Done OnSuccess, Fail OnFail) {
    Network().GetMailText(Ask<MailTextReplyObj>(
                              F::GetMailText, "信件內文", [=](const auto&) { Run(OnSuccess); }, OnFail),
                          LatestMailTextID);
}

void GameManagerMail::GetMailAttachments(const std::vector<int>& PlayerMailIDs,
                                         Then<int, const std::vector<dbplayermail>&, const std::vector<RedeemRewardResult>&> OnSuccess,
                                         Fail OnFail) {
    Network().RedeemMailsAttachment(Ask<RedeemMailItemReplyObj>(
                                        F::RedeemMailsAttachment, "Mail Attachments",
                                        [=](const auto& reply) {
                                            Game().Show(GameChange::Diamonds);
                                            Game().Show(GameChange::Stamina);
                                            std::vector<dbplayermail> failed;
                                            for (const auto& mail : reply.failedmail) failed.push_back(mail.value_or(dbplayermail{}));
                                            Run(OnSuccess, static_cast<int>(reply.successmail.size()), failed, reply.RedeemedItems);
                                        },
                                        OnFail),
                                    PlayerMailIDs);
}

void GameManagerMail::SetMailImportant(int PlayMailID, bool IsImportant, Then<const dbplayermail&> OnSuccess, Fail OnFail) {
    Network().SetMailImportant(Ask<SetMailImportantReplyObj>(
                                   F::SetMailImportant, "Set Important",
                                   [=](const auto& reply) {
                                       if (reply.UpdatedMail) Run(OnSuccess, *reply.UpdatedMail);
                                   },
                                   OnFail),
                               PlayMailID, IsImportant);
}

void GameManagerMail::SetMailDelete(const std::vector<int>& PlayMailID, Done OnSuccess, Fail OnFail) {
    Network().SetMailsDelete(Ask<BaseReplyObj>(
                                 F::SetMailsDelete, "Delete Mail", [=](const auto&) { Run(OnSuccess); }, OnFail),
                             PlayMailID);
}

void GameManagerMail::SetMailRead(const std::vector<int>& PlayMailID, Done OnSuccess, Fail OnFail) {
    Network().SetMailsRead(Ask<BaseReplyObj>(
                               F::SetMailsRead, "Read Mail", [=](const auto&) { Run(OnSuccess); }, OnFail),
                           PlayMailID);
}

}  // namespace sorvane
