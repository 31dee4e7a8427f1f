#include <algorithm>

#include "foundation/Log.h"
#include "game/Requests.h"
#include "model/BattleResult.h"
#include "server/client/CharacterReplies.h"
#include "server/client/FriendReplies.h"
#include "tables/GameText.h"

namespace sorvane {

void GameManagerFriends::GetFriendList(Then<const std::vector<dbFriendshipInfo>&> SuccessAction, Fail FailAction) {
    Network().GetFriendshipInfoList(Ask<FriendshipInfoListReplyobj>(
        F::GetFriendshipInfoList, "好友資料",
        [=](const auto& reply) {
            FriendDataViewed = false;
            Run(SuccessAction, reply.FriendshipInfos);
        },
        FailAction));
}

void GameManagerFriends::GetRandomFriendList(Then<const std::vector<dbPlayerInfo>&> OnSuccess, Fail OnFail) {
    Network().GetFriendshipInfoList_Random(Ask<GetFriendshipInfoList_RandomReplyobj>(
        F::GetFriendshipInfoList_Random, "好友推薦", [=](const auto& reply) { Run(OnSuccess, reply.randomPlayerInfos); }, OnFail));
}

void GameManagerFriends::GetOtherPlayerInfo(int ply_id, Then<const dbPlayerInfo&> OnSuccess, Fail OnFail) {
    Network().FindPlayer(Ask<OtherPlayerInfoReplyobj>(
                             F::FindPlayer, "好友資料", [=](const auto& reply) { Run(OnSuccess, reply.targetPlayerInfo); }, OnFail),
                         ply_id);
}

void GameManagerFriends::InviteFriend(int OtherPlayerID, Then<int, FriendshipInfoStatusEnum> OnSuccess, Fail OnFail) {
    Network().InviteFriendship(
        Ask<InviteFriendshipReplyobj>(
            F::InviteFriendship, "發出好友邀請",
            [=](const auto& reply) { Run(OnSuccess, reply.playerInfo.PLY_ID, reply.friendshipInfo.FSI_STATUS); }, OnFail),
        OtherPlayerID);
}

void GameManagerFriends::AcceptFriendInvite(int OtherPlayerID, Done OnSuccess, Fail OnFail) {
    Network().AcceptFriendship(Ask<FriendshipUpdateReplyobj>(
                                   F::AcceptFriendship, "接受好友邀請", [=](const auto&) { Run(OnSuccess); }, OnFail),
                               OtherPlayerID);
}

void GameManagerFriends::DeleteFriend(int DeletePlayerID, Done OnSuccess, Fail OnFail) {
    Network().DeleteFriendship(Ask<FriendshipUpdateReplyobj>(
                                   F::DeleteFriendship, "好友刪除", [=](const auto&) { Run(OnSuccess); }, OnFail),
                               DeletePlayerID);
}

void GameManagerFriends::RedeemAllFriendshipDailyReward(const std::vector<int>& RedeemableIDs,
                                                        Then<const std::vector<int>&, const std::vector<int>&, int> OnSuccess,
                                                        Fail OnFail) {
    Network().RedeemFriendshipDailyReward_All(
        Ask<RedeemFriendshipAllReplyobj>(
            F::RedeemFriendshipDailyReward_All, "領取好友獎勵",
            [=](const auto& reply) { Run(OnSuccess, reply.frdply_ids_reward, reply.frdply_ids_battle, reply.additiveStamina); }, OnFail),
        RedeemableIDs);
}

void GameManagerFriends::RedeemFriendshipDailyReward(int FriendPlayerID, Then<int> OnSuccess, Fail OnFail) {
    Network().RedeemFriendshipDailyReward(
        Ask<RedeemFriendshipReplyobj>(
            F::RedeemFriendshipDailyReward, "領取好友獎勵", [=](const auto& reply) { Run(OnSuccess, reply.additiveStamina); }, OnFail),
        FriendPlayerID);
}

void GameManagerFriends::SendFriendGift(int FriendPlayerID, Done OnSuccess, Fail OnFail) {
    Network().SendFriendshipReward(Ask<SendFriendshipRewardReplyobj>(
                                       F::SendFriendshipReward, "好友贈送", [=](const auto&) { Run(OnSuccess); }, OnFail),
                                   FriendPlayerID);
}

void GameManagerFriends::SendAllFriendsGift(Then<const std::vector<int>&> OnSuccess, Fail OnFail) {
    std::vector<int> friends;
    for (const FriendshipInfoCollection& entry : Network().serverData.Friendships)
        if (entry.friendshipInfo.FSI_STATUS == FriendshipInfoStatusEnum::Agree && entry.friendshipInfo.FSI_DailyRewardSendCount == 0)
            friends.push_back(entry.FRD_PLY_ID());
    if (friends.empty()) return Run(OnSuccess, friends);
    Network().SendFriendshipReward_All(
        Ask<SendFriendshipReward_AllReplyobj>(
            F::SendFriendshipReward_All, "冚世界好友贈送", [=](const auto& reply) { Run(OnSuccess, reply.successids); }, OnFail),
        friends);
}

void GameManagerFriends::GetOtherPlayerCharacter(int PlayerID, int CharacterID, Then<const dbPlayerCharacter&> OnSuccess, Fail OnFail) {
    Network().GetOtherPlayerCharacter(Ask<GetOtherPlayerCharacterReplyobj>(
                                          F::GetOtherPlayerCharacter, "他人角色資料",
                                          [=](const auto& reply) { Run(OnSuccess, reply.OtherPlayer_CharacterData); }, OnFail),
                                      PlayerID, CharacterID);
}

void GameManagerFriends::StartFriendBattle(int OpponentPlayerID, int OpponentCharID, int PlayerCharID, Done OnSuccess, Fail OnFail) {
    Network().FriendShipCombat(Ask<BaseReplyObj>(
                                   F::FriendShipCombat, "好友切磋", [=](const auto&) { Run(OnSuccess); },
                                   [=](APIRequestFunc func, APIError error) {
                                       LogInfo("Start Friend Battle Fail: " + GameText::APIFuncError(func, error));
                                       Run(OnFail, func, error);
                                   }),
                               OpponentPlayerID, OpponentCharID, PlayerCharID);
}

void GameManagerFriends::BattleReport_FriendPVP(int OpponentPlayerID, int OpponentCharID, const BattleResult& battleResult, Done OnSuccess,
                                                Done OnFail) {
    Network().FriendShipCombatReport(
        Ask<StringsReplyObj>(
            F::FriendShipCombatReport, "戰鬥結果", [=](const auto&) { Run(OnSuccess); }, [=](APIRequestFunc, APIError) { Run(OnFail); }),
        OpponentPlayerID, OpponentCharID, battleResult.Resolution == BattleResolution::Win, ToJson(battleResult));
}

int GameManagerFriends::CheckFriendInviteCount(const std::vector<dbFriendshipInfo>& FriendList) {
    return static_cast<int>(std::ranges::count(FriendList, FriendshipInfoStatusEnum::WaitAgree, &dbFriendshipInfo::FSI_STATUS));
}

std::vector<int> GameManagerFriends::GetRedeemableFriendIDs() const {
    std::vector<int> friends;
    for (const FriendshipInfoCollection& entry : Network().serverData.Friendships) {
        const dbFriendshipInfo& info = entry.friendshipInfo;
        const bool hasGift = info.FSI_DailyRewardCount < info.FSI_DailyRewardReceiveCount ||
                             info.FSI_DailyBattleHelperRedeemCount < info.FSI_DailyBattleHelperReceiveCount;
        if (info.FSI_STATUS == FriendshipInfoStatusEnum::Agree && hasGift &&
            std::ranges::find(friends, info.FSI_FRDPLY_ID) == friends.end())
            friends.push_back(info.FSI_FRDPLY_ID);
    }
    return friends;
}

}  // namespace sorvane
