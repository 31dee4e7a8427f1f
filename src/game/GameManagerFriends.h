#pragma once

#include <vector>

#include "game/GameManagerChapter.h"

namespace sorvane {

enum class FriendshipInfoStatusEnum : int32_t;
struct BattleResult;
struct dbFriendshipInfo;
struct dbPlayerCharacter;
struct dbPlayerInfo;

// The player's friends.
class GameManagerFriends {
public:
    static inline Ref<GameManagerFriends> Instance;

    static inline bool FriendDataViewed = false;
    void GetFriendList(Then<const std::vector<dbFriendshipInfo>&> SuccessAction, Fail FailAction);
    void GetRandomFriendList(Then<const std::vector<dbPlayerInfo>&> OnSuccess, Fail OnFail);
    void GetOtherPlayerInfo(int ply_id, Then<const dbPlayerInfo&> OnSuccess, Fail OnFail);
    void InviteFriend(int OtherPlayerID, Then<int, FriendshipInfoStatusEnum> OnSuccess, Fail OnFail);
    void AcceptFriendInvite(int OtherPlayerID, Done OnSuccess, Fail OnFail);
    void DeleteFriend(int DeletePlayerID, Done OnSuccess, Fail OnFail);
    void RedeemAllFriendshipDailyReward(const std::vector<int>& RedeemableIDs,
                                        Then<const std::vector<int>&, const std::vector<int>&, int> OnSuccess, Fail OnFail);
    // One friend's gift alone; its action gets the stamina added.
    void RedeemFriendshipDailyReward(int FriendPlayerID, Then<int> OnSuccess, Fail OnFail);
    void SendFriendGift(int FriendPlayerID, Done OnSuccess, Fail OnFail);
    void SendAllFriendsGift(Then<const std::vector<int>&> OnSuccess, Fail OnFail);
    void GetOtherPlayerCharacter(int PlayerID, int CharacterID, Then<const dbPlayerCharacter&> OnSuccess, Fail OnFail);
    void StartFriendBattle(int OpponentPlayerID, int OpponentCharID, int PlayerCharID, Done OnSuccess, Fail OnFail);
    void BattleReport_FriendPVP(int OpponentPlayerID, int OpponentCharID, const BattleResult& battleResult, Done OnSuccess, Done OnFail);
    std::vector<int> GetRedeemableFriendIDs() const;

    // --- nothing in the game calls this ---
    // Invitations that wait for an answer.
    static int CheckFriendInviteCount(const std::vector<dbFriendshipInfo>& FriendList);
};

}  // namespace sorvane
