/*
 * Declares the requests about friends and two local queries over friendship records. A request
 * returns at once and reports through one of its two actions, so callers must put what depends on
 * the answer into those. The queries, GetRedeemableFriendIDs and CheckFriendInviteCount, give
 * their result directly.
 */
#pragma once

#include <vector>

#include "game/GameManagerChapter.h"

namespace sorvane {

// The fixed underlying type makes the enum complete here, so it can be passed by value without its
// full definition.
enum class FriendshipInfoStatusEnum : int32_t;
struct BattleResult;
struct dbFriendshipInfo;
struct dbPlayerCharacter;
struct dbPlayerInfo;

// The player's friends.
class GameManagerFriends {
public:
    static inline Ref<GameManagerFriends> Instance;

    void GetFriendList(Then<const std::vector<dbFriendshipInfo>&> successAction, Fail failAction);
    void GetRandomFriendList(Then<const std::vector<dbPlayerInfo>&> onSuccess, Fail onFail);
    void GetOtherPlayerInfo(int plyID, Then<const dbPlayerInfo&> onSuccess, Fail onFail);
    void InviteFriend(int otherPlayerID, Then<int, FriendshipInfoStatusEnum> onSuccess, Fail onFail);
    void AcceptFriendInvite(int otherPlayerID, Done onSuccess, Fail onFail);
    void DeleteFriend(int deletePlayerID, Done onSuccess, Fail onFail);
    void RedeemAllFriendshipDailyReward(const std::vector<int>& redeemableIDs,
                                        Then<const std::vector<int>&, const std::vector<int>&, int> onSuccess, Fail onFail);
    // One friend's gift alone; its action gets the stamina added.
    void RedeemFriendshipDailyReward(int friendPlayerID, Then<int> onSuccess, Fail onFail);
    void SendFriendGift(int friendPlayerID, Done onSuccess, Fail onFail);
    // Picks the friends itself; when there are none, onSuccess runs before this returns.
    void SendAllFriendsGift(Then<const std::vector<int>&> onSuccess, Fail onFail);
    void GetOtherPlayerCharacter(int playerID, int characterID, Then<const dbPlayerCharacter&> onSuccess, Fail onFail);
    void StartFriendBattle(int opponentPlayerID, int opponentCharID, int playerCharID, Done onSuccess, Fail onFail);
    // Unlike the other requests, its failure action is told neither function nor error.
    void BattleReport_FriendPVP(int opponentPlayerID, int opponentCharID, const BattleResult& battleResult, Done onSuccess, Done onFail);
    std::vector<int> GetRedeemableFriendIDs() const;

    // --- nothing in the game calls this ---
    // Invitations that wait for an answer.
    static int CheckFriendInviteCount(const std::vector<dbFriendshipInfo>& friendList);
};

}  // namespace sorvane
