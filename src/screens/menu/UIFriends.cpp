/*
 * Runs the friends page: one scrolling list whose rows are rebuilt from the server's friendship
 * records and from a separately fetched list of strangers. Each view gives the old rows back to
 * the pool, sets the list mode, then adds one row per player through AddFriendTab, which also
 * records the row in FriendTabDict by player id. The mode has to be set before the counts and
 * headings are drawn, since they read CurrentListMode. Buttons on a row send requests through
 * GameManagerFriends; their answers arrive later and either remove that row or rebuild the view.
 * Order in the list is kept by sibling indexes relative to the divider objects.
 */
#include "screens/menu/UIFriends.h"

#include <algorithm>

#include "assets/UISoundPlayer.h"
#include "engine/ScrollView.h"
#include "engine/Sequence.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/StringExtension.h"
#include "game/GameManagerFriends.h"
#include "game/GameManagerRequests.h"
#include "layouts/Menu/Friends.h"
#include "layouts/UIPrefabs/FriendTab.h"
#include "model/APIError.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/SpecialStrikeData.h"
#include "screens/common/UITopPanel.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/SlideShow.h"
#include "ui/TextInput.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionCharacters.h"
#include "ui/UIFunctionSteps.h"
#include "ui/UINotification.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Menu::Friends, layouts::UIPrefabs::FriendTab;

namespace {

using Status = FriendshipInfoStatusEnum;

constexpr int RefreshCoolDownInterval = 5;  // seconds

// Only agreed friendships count toward the limit, so invitations still waiting for an answer, in
// either direction, take up no place.
int GetFriendCount() {
    return static_cast<int>(std::ranges::count_if(
        Server().Friendships, [](const FriendshipInfoCollection& entry) { return entry.friendshipInfo.FSI_STATUS == Status::Agree; }));
}

// For messages, where a tag in a name that somebody made up would count.
std::string NameOf(const FriendshipInfoCollection& known) {
    return known.playerInfo ? StringExtension::Replace(known.playerInfo->PLY_Name, "<", "＜") : "";
}

// The string yields a skill id and a level. An id that the tables don't know, as can happen with a
// player who has no usable skill data, gives the localized text for unknown instead.
std::string GetRepSkillName(const std::string& dataString) {
    const auto [id, level] = UIFunction::GetRepresentiveSkillString(dataString);
    const SpecialStrikeData* strike = Tables().GetSpecialStrike(id);
    return strike ? "Lv." + ToText(level) + " " + GameText::GetSpecialStrikeName(id) : Localization::Get("不明");
}

// Each call puts the row directly under the splitter, pushing earlier ones down. Adding A, B and C
// in turn therefore shows C, B, A.
void MoveBelow(UIElement& tab, const SceneObject& splitter) { tab.Object().SetSiblingIndex(splitter.SiblingIndex() + 1); }

// The state of something that a friend sent today.
UIFriends::GiftState StateOf(int received, int taken) {
    // Compares two counters: 0 received is NoGift, 1 received with 0 taken is Receivable, 1
    // received with 1 taken is Claimed.
    if (received <= 0) return UIFriends::GiftState::NoGift;
    return taken < received ? UIFriends::GiftState::Receivable : UIFriends::GiftState::Claimed;
}

// A claimed gift stays on show with a grey icon; the button is hidden only when nothing was
// received.
void ShowGift(SceneObject& button, Image& icon, UIFriends::GiftState state) {
    button.SetShown(state != UIFriends::GiftState::NoGift);
    icon.SetColor(state == UIFriends::GiftState::Receivable ? Color{1, 1, 1, 1} : Color{0.5f, 0.5f, 0.5f, 1});
}

void TellFailedInvitation(const std::string& why) { Popup::PopupMessage("", Localization::Get("Friend_InvitationFail") + "\n" + why); }

void Note(const std::string& key) { UINotification::AddNoficationRequest(Localization::Get(key)); }

}  // namespace

// Connects the panel's buttons to their handlers. The handlers for the rows are set separately in
// AddFriendTab, because rows come and go with each view.
void UIFriends::OnSceneLoad() {
    Layer = UILayer::TopPanelSubPages;
    Panel->On(Friends::Back, [this] { LayerControl->ClosePage(this); });
    Panel->On(Friends::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Friends); });
    Panel->On(Friends::SendAll, [this] { OnHitSendAllGifts(); });
    Panel->On(Friends::ClaimAll, [this] { RedeemFriendAll(); });
    Panel->On(Friends::AddFriends, [this] { StartAddFriendMode(); });
    Panel->On(Friends::RemoveFriends, [this] { StartRemoveFriendMode(); });
    Panel->On(Friends::ShowFriends, [this] {
        UISoundPlayer::Play(UISound::TabControlHit);
        ShowActiveFriend();
    });
    Panel->On(Friends::ProposeOthers, [this] { RefreshRandomFriend(); });
    Panel->On(Friends::FindByID, [this] { StartTestFriendInvitePanel(); });
    // The label belongs to the refresh countdown, so it stays blank until RefreshButtonCoolDown
    // first writes to it.
    Panel[Friends::Pause].SetText("");
}

// ---- as a page ----

void UIFriends::StartFriendsPanel() {
    // Unlike mShow, which just makes the panel visible with the rows it already has, this entry
    // point rebuilds the list in the default view.
    UISoundPlayer::Play(UISound::PanelFullStart);
    ShowPanel(true);
    ShowActiveFriend();
    LayerControl->OpenPopUpPage(*this);
}

void UIFriends::mShow() {
    ShowPanel(true);
    if (UITopPanel::Instance) UITopPanel::Instance->ForceSetReturnButton(SystemPanelType::Friends);
}

void UIFriends::mClose() {
    UISoundPlayer::Play(UISound::PanelFullExit);
    ShowPanel(false);
    if (UITopPanel::Instance) UITopPanel::Instance->OnClickReturnBtn(nullptr);
}

// ---- the views ----

void UIFriends::ShowActiveFriend() {
    // Old rows go back to the pool before new ones are made. Otherwise AddFriendTab would
    // overwrite their dictionary entries and they could no longer be found for recycling.
    UIFunction::RecycleElements(FriendTabDict);
    SetFriendPanelMode(FriendListMode::Default);
    // A record may come without player info. An empty player then stands in, and the row still
    // gets the right id from the friendship record, with an empty name in front of it.
    for (const FriendshipInfoCollection& entry : Server().Friendships)
        if (entry.friendshipInfo.FSI_STATUS == Status::Agree)
            AddFriendTab(EntryOf(entry.friendshipInfo, entry.playerInfo.value_or(dbPlayerInfo{})));
    UpdateUIFriendCount();
    UpdateGiftCount();
}

// Sets the mode and shows or hides the fixed parts of the panel to match. It leaves the rows
// alone, so callers have to rebuild or switch them themselves.
void UIFriends::SetFriendPanelMode(FriendListMode mode) {
    CurrentListMode = mode;
    const bool isDefault = mode == FriendListMode::Default, isInvitations = mode == FriendListMode::Invitations;
    Panel[Friends::Title].SetText(Localization::Get(isDefault       ? "Friend_Header_Default"
                                                    : isInvitations ? "Friend_Header_Add"
                                                                    : "Friend_Header_Delete"));
    Panel[Friends::GiftButtons].SetShown(isDefault);
    Panel[Friends::AddRemoveButtons].SetShown(isDefault);
    Panel[Friends::ReturnButtons].SetShown(!isDefault);
    Panel[Friends::FindButton].Object().SetShown(isInvitations);
    for (const auto row : {Friends::InvitationDivider, Friends::ProposalDivider, Friends::ProposeRow}) Panel[row].SetShown(isInvitations);
    // Comes last because the heading depends on the CurrentListMode set above.
    ShowFoundHeading();
}

void UIFriends::StartRemoveFriendMode() {
    // Delete mode reuses the rows already on screen. In the default view they are all agreed
    // friends, while in the invitation view this would put delete buttons on strangers and pending
    // invitations.
    if (CurrentListMode != FriendListMode::Default) return;
    UISoundPlayer::Play(UISound::TabControlHit);
    SetFriendPanelMode(FriendListMode::Delete);
    for (const auto& [id, tab] : FriendTabDict) SetFriendTabMode(*tab, FriendTabMode::DeleteFriend);
}

void UIFriends::StartAddFriendMode() {
    UISoundPlayer::Play(UISound::TabControlHit);
    const Done show = WhileHere([this] { ShowFriendInvites(false); });
    // Strangers are fetched once and then reused, so opening this view again doesn't change the
    // proposals; the refresh button is what asks for others.
    if (hasRandomFriends_) return show();
    GetRandomFriendList(show, WhileHere([this, show] {
                            LogInfo("Fail to get random friends, try again later");
                            // A failed fetch also sets the flag. Later openings then go straight
                            // to the view with the list as it stands, and RefreshRandomFriend
                            // remains the way to ask again.
                            hasRandomFriends_ = true;
                            show();
                        }));
}

// Builds the view from top to bottom: received invitations first, under their divider, then the
// strangers. The argument decides whether the strangers slide in, which is wanted only after a
// refresh.
void UIFriends::ShowFriendInvites(bool randomFriendTabAnim) {
    UIFunction::RecycleElements(FriendTabDict);
    SetFriendPanelMode(FriendListMode::Invitations);
    for (const FriendshipInfoCollection& entry : Server().Friendships)
        if (entry.friendshipInfo.FSI_STATUS == Status::Invited)
            AddFriendTab(EntryOf(entry.friendshipInfo, entry.playerInfo.value_or(dbPlayerInfo{})), &Panel[Friends::InvitationDivider]);
    // At this point the dictionary holds nothing but invitations. Testing it after the strangers
    // are added would show the divider even with no invitation.
    Panel[Friends::InvitationDivider].SetShown(!FriendTabDict.empty());
    ShowFriendRecommendations(randomFriendTabAnim);
    UpdateUIFriendCount();
}

void UIFriends::ShowFriendRecommendations(bool playAnim) {
    SceneObject &list = Panel[Friends::List], &splitter = Panel[Friends::ProposalDivider];
    // The divider goes to the end first, after the invitation rows just added, so that strangers
    // placed below it can't mix with them.
    splitter.SetSiblingIndex(list.ChildCount());
    std::vector<UIElement*> tabs;
    for (const dbPlayerInfo& player : RandomFriendList) {
        const dbFriendshipInfo* known = Server().GetFriendshipInfo(player.PLY_ID);
        const bool isLinked = known && (known->FSI_STATUS == Status::WaitAgree || known->FSI_STATUS == Status::Agree);
        // Leaves out the player, agreed friends, people already invited, and anybody who has a
        // row. The last test covers both received invitations and a player listed twice, whose
        // second row would replace the first in the dictionary.
        if (player.PLY_ID == Server().playerInfo.PLY_ID || isLinked || FriendTabDict.contains(player.PLY_ID)) continue;
        tabs.push_back(&AddFriendTab(EntryOf(player), &splitter));
    }
    // The row with the refresh button moves to the end again, so that it follows the strangers
    // just added.
    Panel[Friends::ProposeRow].SetSiblingIndex(list.ChildCount());
    if (!playAnim || tabs.empty()) return;
    Sequence& sequence = StartSequence();
    float delay = 0;
    // Rows were each inserted at the top of their section, so walking backwards follows the order
    // on screen. With three rows, the topmost starts at 0 seconds, the next at 0.05 and the lowest
    // at 0.1.
    for (auto tab = tabs.rbegin(); tab != tabs.rend(); ++tab, delay += 0.05f)
        UIFunction::SetCanvasGroupInSlideAnim(sequence, (*(*tab))[FriendTab::Fade], 500, 0.3f, delay);
}

void UIFriends::UpdateUIFriendCount() {
    const int count = GetFriendCount();
    Panel[Friends::Count].SetText(ToText(count) + "/" + ToText(GameValues::MaxFriendCount));
    // The cast keeps the fraction: with a maximum of 20, 5 friends would fill 0.25 of the bar.
    Panel[Friends::CountBar].SetFill(static_cast<float>(count) / GameValues::MaxFriendCount);
    // The notice for an empty list would be misleading beside invitations and strangers, so that
    // view never shows it.
    Panel[Friends::Nobody].SetShown(count == 0 && CurrentListMode != FriendListMode::Invitations);
}

// ---- one row ----

UIFriends::Entry UIFriends::EntryOf(const dbFriendshipInfo& data, const dbPlayerInfo& player) {
    Entry entry = EntryOf(player);
    entry.PLY_ID = data.FSI_FRDPLY_ID;
    entry.Status = data.FSI_STATUS;
    entry.Gift = StateOf(data.FSI_DailyRewardReceiveCount, data.FSI_DailyRewardCount);
    entry.BattleGift = StateOf(data.FSI_DailyBattleHelperReceiveCount, data.FSI_DailyBattleHelperRedeemCount);
    entry.CanSendGift = data.FSI_DailyRewardSendCount <= 0;
    // A representative id of 0, as in a player without data, leaves the spar button hidden.
    entry.CanSpar = player.PLY_RepresentativeID > 0;
    return entry;
}

// Fields not named here keep the defaults of Entry. The friendship version of EntryOf starts from
// this result and fills in the rest.
UIFriends::Entry UIFriends::EntryOf(const dbPlayerInfo& stranger) {
    return {.PLY_ID = stranger.PLY_ID,
            .Name = stranger.PLY_Name,
            .CharTemplateID = stranger.PLY_RepresentativeCharacterID,
            .SkillString = stranger.PLY_RepresentativeSkill};
}

// Takes a row from the pool, registers it and fills it completely, since a reused row may still
// show another player. With no splitter given, the row stays where the pool put it in the list.
// Callers must make sure that the id has no row yet.
UIElement& UIFriends::AddFriendTab(const Entry& data, const SceneObject* below) {
    UIElement& tab = UIObjectPool::GetUIObject(UIPrefabType::FriendTab, Panel[Friends::List]);
    FriendTabDict[data.PLY_ID] = tab;
    if (below) MoveBelow(tab, *below);
    // A row may have been recycled in the middle of a slide, so its offset and transparency are
    // put back before use.
    tab[FriendTab::Fade].Object().SetOffset({});
    tab[FriendTab::Fade].SetAlpha(1);
    tab.EntryID = data.PLY_ID;
    tab[FriendTab::Name].SetTags(false);  // anybody chose this name
    tab[FriendTab::Name].SetText(data.Name + "[" + ToText(data.PLY_ID) + "]");
    tab[FriendTab::Description].SetText(GetRepSkillName(data.SkillString));
    UIFunction::ShowRepresentative(tab[FriendTab::Portrait], data.CharTemplateID);

    // The handlers keep the row, not the player's id, and the id is read from EntryID at the time
    // of the press. EntryID therefore has to match the key in FriendTabDict for as long as the row
    // is in use.
    tab.On(FriendTab::SendGift, [this, &tab] { SendFriendGift(tab); });
    tab.On(FriendTab::ClaimGift, [this, &tab] { RedeemFriendGiftSingle(tab.EntryID); });
    tab.On(FriendTab::Spar, [this, &tab] { StartFriendSparBattle(tab); });
    tab.On(FriendTab::Accept, [this, &tab] { AcceptFriendInvite(tab.EntryID); });
    tab.On(FriendTab::Decline, [this, &tab] { DeclineFriendInvite(tab); });
    tab.On(FriendTab::Invite, [this, &tab] { AddNewFriend(tab); });
    tab.On(FriendTab::Delete, [this, &tab] { DeleteFriend(tab); });

    ShowGift(tab[FriendTab::GiftButton], tab[FriendTab::GiftIcon], data.Gift);
    ShowGift(tab[FriendTab::HelpButton], tab[FriendTab::HelpIcon], data.BattleGift);
    // The friendship status picks the buttons. Any status not listed becomes PendingReply, for
    // which SetFriendTabMode shows none of the four button groups.
    SetFriendTabMode(tab, data.Status == Status::None      ? FriendTabMode::SendInvite
                          : data.Status == Status::Invited ? FriendTabMode::InviteReply
                          : data.Status == Status::Agree   ? FriendTabMode::ActiveFriend
                                                           : FriendTabMode::PendingReply);
    SetFriendGiftStatus(tab, data.CanSendGift, data.Status);
    tab[FriendTab::SparButton].SetShown(data.CanSpar);
    return tab;
}

void UIFriends::SetFriendTabMode(UIElement& tab, FriendTabMode mode) {
    using enum FriendTabMode;
    tab[FriendTab::FriendPart].SetShown(mode == ActiveFriend);
    tab[FriendTab::DeletePart].SetShown(mode == FriendTabMode::DeleteFriend);
    tab[FriendTab::AnswerPart].SetShown(mode == InviteReply);
    tab[FriendTab::InvitePart].SetShown(mode == SendInvite);
}

void UIFriends::RemoveFriendTab(UIElement& entry) {
    // The key is read from the row itself, so the entry is erased before the row returns to the
    // pool, where it can be given to another player.
    FriendTabDict.erase(entry.EntryID);
    UIObjectPool::Recycle(entry);
    // The removed row may have been the only one under the found heading.
    ShowFoundHeading();
}

// Wraps a failure handler: the message is shown first, and if the error means that the local
// friend data is out of date, the friend list is fetched again and the view redrawn. Other errors
// leave the list alone. From delete mode the redraw leads back to the default view.
Fail UIFriends::OrRefresh(Fail tell) {
    const auto show =
        WhileHere([this](const auto&) { CurrentListMode == FriendListMode::Invitations ? ShowFriendInvites(false) : ShowActiveFriend(); });
    return WhileHere([=](APIRequestFunc func, APIError error) {
        Run(tell, func, error);
        using enum APIError;
        constexpr APIError stale[] = {FriendShipNotExist, FriendShipNotAgree, OtherPlayerCharacterNotExist, FriendRedeemed};
        if (std::ranges::count(stale, error)) GameManagerFriends::Instance->GetFriendList(show, {});
    });
}

// ---- strangers ----

void UIFriends::GetRandomFriendList(Done nextAction, Done onFail) {
    // The list and the flag are set before nextAction runs, because that action usually builds
    // rows from them. On failure the previous list is kept.
    GameManagerFriends::Instance->GetRandomFriendList(WhileHere([=, this](const std::vector<dbPlayerInfo>& players) {
                                                          RandomFriendList = players;
                                                          hasRandomFriends_ = true;
                                                          Run(nextAction);
                                                      }),
                                                      [onFail](APIRequestFunc, APIError) { Run(onFail); });
}

void UIFriends::RefreshRandomFriend() {
    GetRandomFriendList(WhileHere([this] {
                            // An earlier countdown is stopped first, or two tasks would write to
                            // the same label and the older one would free the button too soon. The
                            // pause starts only on success, so after a failure the player can
                            // press again at once.
                            refreshCoolDown_.Stop();
                            refreshCoolDown_ = StartTask(RefreshButtonCoolDown());
                            ShowFriendInvites(true);
                        }),
                        [] { Note("Please Try again later"); });
}

// Counts 5, 4, 3, 2, 1 with a second between, then clears the label. Only reaching the end enables
// the button again, so whoever stops this task early has to start a new one.
Task UIFriends::RefreshButtonCoolDown() {
    Panel[Friends::ProposeButton].SetInteractable(false);
    for (int left = RefreshCoolDownInterval; left > 0; --left) {
        Panel[Friends::Pause].SetText(ToText(left));
        co_await Seconds(1);
    }
    Panel[Friends::Pause].SetText("");
    Panel[Friends::ProposeButton].SetInteractable(true);
}

// ---- by id ----

void UIFriends::StartTestFriendInvitePanel() {
    // Capacity is checked before asking for an id, so that nobody types one in for nothing.
    if (!CheckFriendCapacity()) return;
    UISoundPlayer::Play(UISound::GeneralButton);
    TextInput::StartTextInputPanel(Localization::Get("Friend_InvitationHeader"), Localization::Get("Friend_EnterInvitationID"), "",
                                   WhileHere([this](const std::string& input) { OnInvitationUIDEnter(input); }));
}

void UIFriends::OnInvitationUIDEnter(const std::string& input) {
    constexpr size_t idLength = 9;
    const std::optional<int> id = ParseInt(input);
    // The length is that of the parsed number written back as text: 123456789 goes on, while
    // 12345678, with eight digits, is refused.
    if (!id || ToText(*id).size() != idLength) return Popup::PopupMessage("", Localization::Get("Error_WrongPlayerID"));
    if (!IsInvitationIDValue(*id)) return;
    // A player who already has a row, such as a proposed stranger, gets that row moved under the
    // found heading. This saves a request and avoids two rows with one id.
    if (const Ref<UIElement>* tab = Find(FriendTabDict, *id)) {
        MoveBelow(**tab, Panel[Friends::FoundDivider]);
        return ShowFoundHeading();
    }
    GameManagerFriends::Instance->GetOtherPlayerInfo(
        *id, WhileHere([this](const dbPlayerInfo& player) { SetTemporaryInviteTab(player); }),
        [](APIRequestFunc, APIError error) { TellFailedInvitation(GameText::GetAPIError(error)); });
}

// True means that the id should be looked up; false means that it has been dealt with here. That
// includes an action: entering the id of somebody who has already invited the player accepts that
// invitation.
bool UIFriends::IsInvitationIDValue(int plyID) {
    if (plyID == Server().playerInfo.PLY_ID) return Note("Friend_InviteIDError_Self"), false;
    const FriendshipInfoCollection* known = Server().GetFriendshipInfoCollection(plyID);
    if (!known) return true;
    if (known->friendshipInfo.FSI_STATUS == Status::Invited) return AcceptFriendInvite(plyID), false;
    if (known->friendshipInfo.FSI_STATUS != Status::Agree) return true;
    UINotification::AddNoficationRequest(NameOf(*known) + Localization::Get("Friend_InviteIDError_AlreadyFriend"));
    return false;
}

void UIFriends::SetTemporaryInviteTab(const dbPlayerInfo& data) {
    UIElement& tab = AddFriendTab(EntryOf(data), &Panel[Friends::FoundDivider]);
    ShowFoundHeading();
    // The found row sits above the invitations and could be out of sight if the list was scrolled
    // down.
    if (auto* view = Panel[Friends::List].Parent()->Get<ScrollView>()) view->ScrollToTop();
    UIFunction::SetCanvasGroupInSlideAnim(StartSequence(), tab[FriendTab::Fade], 0, 0.4f, 0);
}

// Found rows have no list of their own; they are recognised by a gap between two dividers. With
// the found divider at 0 and the invitation divider at 1, nothing is between them; at 0 and 2, one
// row is. The found divider must therefore stay ahead of the invitation divider.
void UIFriends::ShowFoundHeading() {
    const bool hasFound = Panel[Friends::InvitationDivider].SiblingIndex() > Panel[Friends::FoundDivider].SiblingIndex() + 1;
    Panel[Friends::FoundDivider].SetShown(hasFound && CurrentListMode == FriendListMode::Invitations);
}

// ---- invitations, and their end ----

bool UIFriends::CheckFriendCapacity() {
    if (GetFriendCount() < GameValues::MaxFriendCount) return true;
    UINotification::Refuse(Localization::Get("Friend_InvitationFail_MaxFriendReach"));
    return false;
}

void UIFriends::AddNewFriend(UIElement& entry) {
    if (!CheckFriendCapacity()) return;
    UISoundPlayer::Play(UISound::TabControlHit);
    GameManagerFriends::Instance->InviteFriend(entry.EntryID, WhileHere([this, tab = Ref<UIElement>(entry)](int, Status) {
                                                   Note("Friend_InvitationSuccess");
                                                   // The answer comes later, when the view may have
                                                   // been rebuilt, so the reference is tested before
                                                   // the row is removed.
                                                   if (tab) RemoveFriendTab(*tab);
                                                   UpdateUIFriendCount();
                                               }),
                                               GameManagerRequests::FailMessage("Friend_InviteFail"));
}

// Takes an id instead of a row because it is also called from IsInvitationIDValue, where the
// invitation may have no row on show. Success rebuilds the whole invitation view.
void UIFriends::AcceptFriendInvite(int friendID) {
    if (!CheckFriendCapacity()) return;
    UISoundPlayer::Play(UISound::GeneralButton);
    GameManagerFriends::Instance->AcceptFriendInvite(friendID, WhileHere([this] {
                                                         Note("接受好友邀請");
                                                         ShowFriendInvites(false);
                                                     }),
                                                     OrRefresh([](APIRequestFunc func, APIError error) {
                                                         Popup::PopupMessage(Localization::Get("未能接受邀請好友"),
                                                                             GameText::APIFuncError(func, error));
                                                     }));
}

void UIFriends::DeclineFriendInvite(UIElement& entry) {
    UISoundPlayer::Play(UISound::GeneralButton);
    // Declining uses the same request as ending a friendship, but without the messages that
    // DeleteFriend shows on success.
    GameManagerFriends::Instance->DeleteFriend(entry.EntryID, WhileHere([this] { ShowFriendInvites(false); }),
                                               OrRefresh(GameManagerRequests::FailMessage("Friend_DeclineInviteFail")));
}

void UIFriends::DeleteFriend(UIElement& entry) {
    UISoundPlayer::Play(UISound::GeneralDelete);
    const FriendshipInfoCollection* known = Server().GetFriendshipInfoCollection(entry.EntryID);
    if (!known) return LogError("Friend Data not found ID:" + ToText(entry.EntryID));
    // Status and name are copied now because the record that they come from may have changed or
    // gone by the time the deletion is confirmed. The status then decides between a popup for a
    // lost friend and a short note for a withdrawn invitation.
    const auto onDeleted = [this, status = known->friendshipInfo.FSI_STATUS, name = NameOf(*known), tab = Ref<UIElement>(entry)] {
        if (status == Status::Agree)
            Popup::PopupMessage(Localization::Get("DeleteFriend"), name + Localization::Get("DeleteFriendCompleted"));
        else
            Note("Cancel Invitation");
        if (tab) RemoveFriendTab(*tab);
        UpdateUIFriendCount();
    };
    GameManagerFriends::Instance->DeleteFriend(entry.EntryID, WhileHere(onDeleted),
                                               OrRefresh(GameManagerRequests::FailMessage("DeleteFriendFail")));
}

// Invites by id with no row at hand, so success redraws the whole invitation view where
// AddNewFriend removes a single row.
void UIFriends::SubmitFriendInvitation(int inviteID, const std::string&) {
    GameManagerFriends::Instance->InviteFriend(
        inviteID, WhileHere([this](int, Status) {
            Note("Friend_InvitationSuccess");
            ShowFriendInvites(false);
        }),
        [](APIRequestFunc func, APIError error) { TellFailedInvitation(GameText::APIFuncError(func, error)); });
}

// Ids without a row in the current view are passed over.
void UIFriends::RefreshGiftSentStatus(const std::vector<int>& friendIDs) {
    for (const int id : friendIDs)
        if (const Ref<UIElement>* tab = Find(FriendTabDict, id)) SetFriendGiftStatus(**tab, true, Status::Agree);
}

}  // namespace sorvane
