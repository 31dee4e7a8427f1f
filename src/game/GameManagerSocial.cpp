#include "game/Requests.h"
#include "server/client/CollectionReplies.h"
#include "server/client/FriendReplies.h"
#include "server/client/MailReplies.h"

namespace sorvane {

void GameManager::GetFriendList(Then<const std::vector<dbFriendshipInfo>&> SuccessAction, Fail FailAction) {
    FriendDataViewed = false;
    NetworkManager::Instance->GetFriendshipInfoList(Ask<FriendshipInfoListReplyobj>(
        F::GetFriendshipInfoList, "好友資料", [=](const auto& reply) { Run(SuccessAction, reply.FriendshipInfos); }, FailAction));
}

void GameManager::GetUnreadMailCount(Then<int> OnSuccess, Fail OnFail) {
    NetworkManager::Instance->GetUnreadMailCountTag(Ask<CurrentUnreadMailCountReplyObj>(
        F::GetUnreadMailCountTag, "撿閱新信件",
        [=, this](const auto& reply) {
            Show(GameChange::Mails);
            Run(OnSuccess, reply.CurrentUnreadMailCount);
        },
        OnFail));
}

void GameManager::GetFieldGuideCollection(Done OnSuccess, Fail OnFail) {
    NetworkManager::Instance->GetFieldGuideRewardList(Ask<GetFieldGuideRewardListReplyObj>(
                                                          F::GetFieldGuideList, "圖鑑資料", [=](const auto&) { Run(OnSuccess); }, OnFail),
                                                      true, true, true, true);
}

void GameManager::RedeemFieldGuideReward(int FieldGuideRewardID, Then<int, const RedeemRewardResult&> OnSuccess, Fail OnFail) {
    NetworkManager::Instance->RedeemFieldGuideReward(Ask<RedeemFieldGuideReplyObj>(
                                                         F::RedeemFieldGuideReward, "領取圖鑑獎勵",
                                                         [=, this](const auto& reply) {
                                                             GetFieldGuideClaimable();
                                                             Run(OnSuccess, reply.FGR_id, reply.Reward_);
                                                         },
                                                         OnFail),
                                                     FieldGuideRewardID);
}

}  // namespace sorvane
