#pragma once

#include <string>
#include <vector>

#include "foundation/OrderedMap.h"
#include "game/GameManagerChapter.h"
#include "ui/UIControl.h"

namespace sorvane {

class UIElement;
enum class FriendshipInfoStatusEnum : int32_t;
struct dbFriendshipInfo;
struct dbPlayerInfo;

// The player's friends, at most 50 of them, and what friends do for each other: gifts of stamina once a day, and friendly
// bouts. A second view finds new friends, by their id or among strangers, and a third one parts with old ones.
class UIFriends : public UIControl {
public:
    static inline Ref<UIFriends> Instance;
    SORVANE_NESTED_ENUM(FriendListMode, Default = 0, Invitations = 1, Delete = 2)
    SORVANE_NESTED_ENUM(FriendTabMode, ActiveFriend = 0, DeleteFriend = 1, InviteReply = 2, SendInvite = 3, PendingReply = 4)
    SORVANE_NESTED_ENUM(GiftState, NoGift = 0, Receivable = 1, Claimed = 2)

    void StartFriendsPanel();

    void OnSceneLoad() override;
    void mShow() override;
    void mClose() override;
    bool CanBeClosePage() override { return true; }

    // --- nothing in the game calls these ---
    void SubmitFriendInvitation(int inviteID, const std::string& playerName);
    // They can get a gift again.
    void RefreshGiftSentStatus(const std::vector<int>& friendIDs);

private:
    // What a row shows of a player.
    struct Entry {
        int PLY_ID = 0;
        std::string Name;
        int CharTemplateID = 0;
        std::string SkillString;
        FriendshipInfoStatusEnum Status{};
        GiftState Gift = GiftState::NoGift, BattleGift = GiftState::NoGift;
        bool CanSendGift = false, CanSpar = false;
    };
    static Entry EntryOf(const dbFriendshipInfo& data, const dbPlayerInfo& player);
    static Entry EntryOf(const dbPlayerInfo& stranger);

    // --- the three views ---
    void ShowActiveFriend();
    void ShowFriendInvites(bool randomFriendTabAnim);
    void ShowFriendRecommendations(bool playAnim);
    void StartAddFriendMode();
    void StartRemoveFriendMode();
    void SetFriendPanelMode(FriendListMode mode);
    // As the last row, or right below another.
    UIElement& AddFriendTab(const Entry& data, const SceneObject* below = nullptr);
    static void SetFriendTabMode(UIElement& tab, FriendTabMode mode);
    void RemoveFriendTab(UIElement& entry);
    void ShowFoundHeading();
    // For what is asked of a friend. If the list doesn't hold any more, as when he has parted with the player, it is asked for anew.
    Fail OrRefresh(Fail tell);
    void UpdateUIFriendCount();

    // --- new friends and old ones ---
    void GetRandomFriendList(Done nextAction, Done onFail);
    void RefreshRandomFriend();
    Task RefreshButtonCoolDown();
    void StartTestFriendInvitePanel();
    void OnInvitationUIDEnter(const std::string& input);
    bool IsInvitationIDValue(int plyID);
    void SetTemporaryInviteTab(const dbPlayerInfo& data);
    // False, with a note, for a player who has as many friends as there can be.
    static bool CheckFriendCapacity();
    void AddNewFriend(UIElement& entry);
    void AcceptFriendInvite(int friendID);
    void DeclineFriendInvite(UIElement& entry);
    void DeleteFriend(UIElement& entry);

    // --- gifts and bouts: UIFriendsGifts.cpp ---
    void UpdateGiftCount();
    void RedeemFriendAll();
    void RedeemFriendGiftSingle(int friendID);
    void RedeemFriendReward(const std::vector<int>& redeemFriendIDs);
    void OnHitSendAllGifts();
    void SendFriendGift(UIElement& entry);
    static void SetFriendGiftStatus(UIElement& tab, bool canSentGift, FriendshipInfoStatusEnum status);
    void StartFriendSparBattle(UIElement& entry);

    OrderedMap<int, Ref<UIElement>> FriendTabDict;  // by the other player's id
    std::vector<dbPlayerInfo> RandomFriendList;     // strangers, as they were last asked for
    bool hasRandomFriends_ = false;
    FriendListMode CurrentListMode = FriendListMode::Default;
    TaskHandle refreshCoolDown_;
};

}  // namespace sorvane
