/*
 * Takes and sends the daily stamina gifts between friends and starts friendly bouts, in each case
 * by asking GameManagerFriends and acting on its answer. Taking one gift and taking all of them
 * meet in RedeemFriendReward, which checks the day's limit before it sends the request. Afterwards
 * the whole list is drawn anew, except when a single gift was sent, which changes just its own
 * row. Failures show a message, and apart from sending to all they pass through OrRefresh, as the
 * list on screen may be out of date.
 */
#include <algorithm>

#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerFriends.h"
#include "game/GameManagerRequests.h"
#include "game/GameManagerStamina.h"
#include "layouts/Menu/Friends.h"
#include "layouts/UIPrefabs/FriendTab.h"
#include "screens/menu/UIFriends.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Menu::Friends, layouts::UIPrefabs::FriendTab;

namespace {

void Note(const std::string& key) { UINotification::AddNoficationRequest(Localization::Get(key)); }
void NoteCount(const std::string& key, int count) {
    UINotification::AddNoficationRequest(GameText::InsertValues(Localization::Get(key), {ToText(count)}));
}

}  // namespace

void UIFriends::UpdateGiftCount() {
    // Both figures come from the server's data, so the bar is right only after that data has been
    // brought up to date.
    const int taken = Server().playerInfo.PLY_DailyFSIRedeemStamina, most = Server().configGame.MaxReceiveFSI_DailyRewardStamina;
    Panel[Friends::GiftCount].SetText(ToText(taken) + "/" + ToText(most));
    // The casts come before the division, as 15 of 50 would be 0 in whole numbers instead of 0.3.
    // A limit of 0 is taken as 1, so nothing is divided by zero.
    Panel[Friends::GiftBar].SetFill(static_cast<float>(taken) / static_cast<float>(std::max(1, most)));
}

// ---- taking gifts ----

void UIFriends::RedeemFriendAll() {
    // Stamina at the natural limit is enough to refuse: with a limit of 100, 100 is turned away
    // and 99 goes on.
    if (GameManagerStamina::GetCurrentStamina() >= Server().configGame.MaxNaturalStaminaValueLimit)
        return UINotification::Refuse(Localization::Get("TopPanel_StaminaFull"));
    const std::vector<int> friends = GameManagerFriends::Instance->GetRedeemableFriendIDs();
    if (friends.empty()) return Note("NoGiftRedeem");
    RedeemFriendReward(friends);
}

void UIFriends::RedeemFriendGiftSingle(int friendID) {
    const std::vector<int> friends = GameManagerFriends::Instance->GetRedeemableFriendIDs();
    // A row can be older than the data behind it, so the friend is looked up again among those
    // with something to take. Without a match no request is sent.
    if (std::ranges::find(friends, friendID) == friends.end()) return Note("NoGiftRedeem");
    RedeemFriendReward({friendID});
}

void UIFriends::RedeemFriendReward(const std::vector<int>& redeemFriendIDs) {
    // Only a limit already reached stops the request. With a limit of 50, a day's total of 49
    // still goes to the server.
    if (Server().playerInfo.PLY_DailyFSIRedeemStamina >= Server().configGame.MaxReceiveFSI_DailyRewardStamina)
        return Note("MaxGiftRedeemReach");
    GameManagerFriends::Instance->RedeemAllFriendshipDailyReward(
        redeemFriendIDs, WhileHere([this](const std::vector<int>& gifts, const std::vector<int>& helps, int) {
            // Both lists count together, so two gifts and one help make 3 and get the text with a
            // number; a friend who is in both counts twice. At 0 nothing was gained, and stamina
            // and list are left as they are.
            const int count = static_cast<int>(gifts.size() + helps.size());
            if (count == 0) return Note("NoGiftRedeem");
            if (count == 1)
                Note("RedeemFriendGiftSuccess");
            else
                NoteCount("RedeemAllFriendGiftSuccess", count);
            GameManagerFlow::Instance->Show(GameChange::Stamina);
            ShowActiveFriend();
        }),
        OrRefresh(GameManagerRequests::FailMessage("RedeemFriendGiftFail")));
}

// ---- giving ----

void UIFriends::SendFriendGift(UIElement& entry) {
    UISoundPlayer::Play(UISound::GeneralButton);
    // The row may be gone when the answer comes, so it is held as a Ref and tested before use. The
    // note appears either way.
    GameManagerFriends::Instance->SendFriendGift(entry.EntryID, WhileHere([tab = Ref<UIElement>(entry)] {
                                                     if (tab) SetFriendGiftStatus(*tab, false, FriendshipInfoStatusEnum::Agree);
                                                     Note("成功贈送好友");
                                                 }),
                                                 OrRefresh([](APIRequestFunc func, APIError error) {
                                                     Popup::PopupMessage(Localization::Get("未能贈送好友"),
                                                                         GameText::APIFuncError(func, error));
                                                 }));
}

void UIFriends::OnHitSendAllGifts() {
    UISoundPlayer::Play(UISound::GeneralButton);
    GameManagerFriends::Instance->SendAllFriendsGift(WhileHere([this](const std::vector<int>& friends) {
                                                         UISoundPlayer::Play(UISound::GeneralButton);
                                                         // An empty answer means that no friend got a gift,
                                                         // so the rows stay. Otherwise the answer brings ids
                                                         // and no rows, and the list is built anew.
                                                         if (friends.empty()) return Note("Friend_NoGiftableFriend");
                                                         ShowActiveFriend();
                                                         NoteCount("Friend_SendGiftSuccess", static_cast<int>(friends.size()));
                                                     }),
                                                     GameManagerRequests::FailMessage("Friend_SendGiftFail"));
}

// The button and the mark never show together: a friend has one or the other, and with a status
// other than Agree both are hidden.
void UIFriends::SetFriendGiftStatus(UIElement& tab, bool canSentGift, FriendshipInfoStatusEnum status) {
    const bool isFriend = status == FriendshipInfoStatusEnum::Agree;
    tab[FriendTab::SendButton].SetShown(isFriend && canSentGift);
    tab[FriendTab::Sent].SetShown(isFriend && !canSentGift);
}

// ---- a friendly bout ----

void UIFriends::StartFriendSparBattle(UIElement& entry) {
    UISoundPlayer::Play(UISound::GeneralButton);
    const FriendshipInfoCollection* opponent = Server().GetFriendshipInfoCollection(entry.EntryID);
    if (!opponent) return LogError("Friend data not found: " + ToText(entry.EntryID));
    const int own = Server().playerInfo.PLY_RepresentativeID;
    if (own <= 0) return Note("Friend_NoRepresentative");
    // The ids are copied into plain numbers because the actions below run later, when neither the
    // row nor the record need still exist. The battle gets the same three ids that the server was
    // asked about, and starts only on its consent.
    const int player = entry.EntryID, theirs = opponent->RepresentativePCR_ID();
    GameManagerFriends::Instance->StartFriendBattle(
        player, theirs, own, [=] { GameManagerFlow::Instance->PlayFriendBattle(player, theirs, own); },
        OrRefresh([](APIRequestFunc func, APIError error) {
            Popup::PopupMessage(Localization::Get("好友切磋失敗"), GameText::APIFuncError(func, error));
        }));
}

}  // namespace sorvane
