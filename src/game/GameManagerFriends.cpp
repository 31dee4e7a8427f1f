/*
 * Sends the player's requests about friends to the server and hands the wanted part of each reply
 * to the caller's action. The requests share one shape: Ask builds an object from the kind of
 * call, a label and two actions, and Network() sends it together with the ids. The lambdas hold
 * copies of the actions, so these outlive the method that was called. SendAllFriendsGift and
 * GetRedeemableFriendIDs also read the friendships kept in serverData, to pick out the friends
 * concerned.
 */
#include <algorithm>

#include "foundation/Log.h"
#include "game/Requests.h"
#include "model/BattleResult.h"
#include "server/client/CharacterReplies.h"
#include "server/client/FriendReplies.h"
#include "tables/GameText.h"

namespace sorvane {

void GameManagerFriends::GetFriendList(Then<const std::vector<dbFriendshipInfo>&> successAction, Fail failAction) {
    Network().GetFriendshipInfoList(Ask<FriendshipInfoListReplyobj>(
        F::GetFriendshipInfoList, "好友資料", [=](const auto& reply) { Run(successAction, reply.FriendshipInfos); }, failAction));
}

void GameManagerFriends::GetRandomFriendList(Then<const std::vector<dbPlayerInfo>&> onSuccess, Fail onFail) {
    Network().GetFriendshipInfoList_Random(Ask<GetFriendshipInfoList_RandomReplyobj>(
        F::GetFriendshipInfoList_Random, "好友推薦", [=](const auto& reply) { Run(onSuccess, reply.randomPlayerInfos); }, onFail));
}

void GameManagerFriends::GetOtherPlayerInfo(int plyID, Then<const dbPlayerInfo&> onSuccess, Fail onFail) {
    Network().FindPlayer(Ask<OtherPlayerInfoReplyobj>(
                             F::FindPlayer, "好友資料", [=](const auto& reply) { Run(onSuccess, reply.targetPlayerInfo); }, onFail),
                         plyID);
}

// The action gets the player id and the friendship status from the reply, so the caller can go by
// the state the server reports instead of assuming one.
void GameManagerFriends::InviteFriend(int otherPlayerID, Then<int, FriendshipInfoStatusEnum> onSuccess, Fail onFail) {
    Network().InviteFriendship(
        Ask<InviteFriendshipReplyobj>(
            F::InviteFriendship, "發出好友邀請",
            [=](const auto& reply) { Run(onSuccess, reply.playerInfo.PLY_ID, reply.friendshipInfo.FSI_STATUS); }, onFail),
        otherPlayerID);
}

void GameManagerFriends::AcceptFriendInvite(int otherPlayerID, Done onSuccess, Fail onFail) {
    Network().AcceptFriendship(Ask<FriendshipUpdateReplyobj>(
                                   F::AcceptFriendship, "接受好友邀請", [=](const auto&) { Run(onSuccess); }, onFail),
                               otherPlayerID);
}

void GameManagerFriends::DeleteFriend(int deletePlayerID, Done onSuccess, Fail onFail) {
    Network().DeleteFriendship(Ask<FriendshipUpdateReplyobj>(
                                   F::DeleteFriendship, "好友刪除", [=](const auto&) { Run(onSuccess); }, onFail),
                               deletePlayerID);
}

// The action receives the reward ids first, then the battle ids, then the stamina. Both lists have
// the same type, so swapping them would still compile.
void GameManagerFriends::RedeemAllFriendshipDailyReward(const std::vector<int>& redeemableIDs,
                                                        Then<const std::vector<int>&, const std::vector<int>&, int> onSuccess,
                                                        Fail onFail) {
    Network().RedeemFriendshipDailyReward_All(
        Ask<RedeemFriendshipAllReplyobj>(
            F::RedeemFriendshipDailyReward_All, "領取好友獎勵",
            [=](const auto& reply) { Run(onSuccess, reply.frdply_ids_reward, reply.frdply_ids_battle, reply.additiveStamina); }, onFail),
        redeemableIDs);
}

void GameManagerFriends::RedeemFriendshipDailyReward(int friendPlayerID, Then<int> onSuccess, Fail onFail) {
    Network().RedeemFriendshipDailyReward(
        Ask<RedeemFriendshipReplyobj>(
            F::RedeemFriendshipDailyReward, "領取好友獎勵", [=](const auto& reply) { Run(onSuccess, reply.additiveStamina); }, onFail),
        friendPlayerID);
}

void GameManagerFriends::SendFriendGift(int friendPlayerID, Done onSuccess, Fail onFail) {
    Network().SendFriendshipReward(Ask<SendFriendshipRewardReplyobj>(
                                       F::SendFriendshipReward, "好友贈送", [=](const auto&) { Run(onSuccess); }, onFail),
                                   friendPlayerID);
}

void GameManagerFriends::SendAllFriendsGift(Then<const std::vector<int>&> onSuccess, Fail onFail) {
    std::vector<int> friends;
    // Picks agreed friends whose send count is still 0. Of three agreed friends with counts 0, 1
    // and 0, the first and the third are chosen.
    for (const FriendshipInfoCollection& entry : Network().serverData.Friendships)
        if (entry.friendshipInfo.FSI_STATUS == FriendshipInfoStatusEnum::Agree && entry.friendshipInfo.FSI_DailyRewardSendCount == 0)
            friends.push_back(entry.FRD_PLY_ID());
    // With nobody left to send to, the success action runs at once with an empty list and no
    // request goes out.
    if (friends.empty()) return Run(onSuccess, friends);
    // The action gets the ids that the reply lists as successful, not the list that was sent.
    Network().SendFriendshipReward_All(
        Ask<SendFriendshipReward_AllReplyobj>(
            F::SendFriendshipReward_All, "冚世界好友贈送", [=](const auto& reply) { Run(onSuccess, reply.successids); }, onFail),
        friends);
}

void GameManagerFriends::GetOtherPlayerCharacter(int playerID, int characterID, Then<const dbPlayerCharacter&> onSuccess, Fail onFail) {
    Network().GetOtherPlayerCharacter(Ask<GetOtherPlayerCharacterReplyobj>(
                                          F::GetOtherPlayerCharacter, "他人角色資料",
                                          [=](const auto& reply) { Run(onSuccess, reply.OtherPlayer_CharacterData); }, onFail),
                                      playerID, characterID);
}

void GameManagerFriends::StartFriendBattle(int opponentPlayerID, int opponentCharID, int playerCharID, Done onSuccess, Fail onFail) {
    // A plain BaseReplyObj is enough here, as nothing from the reply is passed on to the action.
    Network().FriendShipCombat(Ask<BaseReplyObj>(
                                   F::FriendShipCombat, "好友切磋", [=](const auto&) { Run(onSuccess); },
                                   [=](APIRequestFunc func, APIError error) {
                                       // The failure is logged first and then passed on with the
                                       // same function and error, so the caller can still react to
                                       // it.
                                       LogInfo("Start Friend Battle Fail: " + GameText::APIFuncError(func, error));
                                       Run(onFail, func, error);
                                   }),
                               opponentPlayerID, opponentCharID, playerCharID);
}

void GameManagerFriends::BattleReport_FriendPVP(int opponentPlayerID, int opponentCharID, const BattleResult& battleResult, Done onSuccess,
                                                Done onFail) {
    // The outcome goes as a flag, true for Win and false for any other resolution, next to the
    // whole result as JSON. The failure action takes no arguments, so the function and error are
    // dropped here.
    Network().FriendShipCombatReport(
        Ask<StringsReplyObj>(
            F::FriendShipCombatReport, "戰鬥結果", [=](const auto&) { Run(onSuccess); }, [=](APIRequestFunc, APIError) { Run(onFail); }),
        opponentPlayerID, opponentCharID, battleResult.Resolution == BattleResolution::Win, ToJson(battleResult));
}

int GameManagerFriends::CheckFriendInviteCount(const std::vector<dbFriendshipInfo>& friendList) {
    // Counts in the list it is given, not in serverData, comparing each entry's FSI_STATUS with
    // WaitAgree.
    return static_cast<int>(std::ranges::count(friendList, FriendshipInfoStatusEnum::WaitAgree, &dbFriendshipInfo::FSI_STATUS));
}

std::vector<int> GameManagerFriends::GetRedeemableFriendIDs() const {
    std::vector<int> friends;
    for (const FriendshipInfoCollection& entry : Network().serverData.Friendships) {
        const dbFriendshipInfo& info = entry.friendshipInfo;
        // Two pairs of counters are compared, and one pair with something left is enough. With 3
        // rewards received and 2 taken there is a gift, even if the battle helper counters are
        // equal.
        const bool hasGift = info.FSI_DailyRewardCount < info.FSI_DailyRewardReceiveCount ||
                             info.FSI_DailyBattleHelperRedeemCount < info.FSI_DailyBattleHelperReceiveCount;
        // The search through the ids already collected keeps each id once and preserves the order
        // of the friendships.
        if (info.FSI_STATUS == FriendshipInfoStatusEnum::Agree && hasGift &&
            std::ranges::find(friends, info.FSI_FRDPLY_ID) == friends.end())
            friends.push_back(info.FSI_FRDPLY_ID);
    }
    return friends;
}

}  // namespace sorvane
