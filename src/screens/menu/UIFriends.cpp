#include "screens/menu/UIFriends.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/ScrollView.h"
#include "engine/Sequence.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/StringExtension.h"
#include "game/GameManager.h"
#include "model/CharTemplate.h"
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
#include "ui/UIFunctionSteps.h"
#include "ui/UINotification.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

namespace {

using Status = FriendshipInfoStatusEnum;

constexpr int RefreshCoolDownInterval = 5;  // seconds

// Rows of the list that part it; friends stand between and below them.
enum { InvitationSplitter, FriendRecommendationSplitter, RefreshSplitter };
// What the views show and hide, beside the rows.
enum { GiftButtonGroup, AddRemoveGroup, ListParent, ReturnGroup, EmptyNote };

int GetFriendCount() {
    return static_cast<int>(std::ranges::count_if(
        Server().Friendships, [](const FriendshipInfoCollection& entry) { return entry.friendshipInfo.FSI_STATUS == Status::Agree; }));
}

// For messages, where a tag in a name that somebody made up would count.
std::string NameOf(const FriendshipInfoCollection& known) {
    return known.playerInfo ? StringExtension::Replace(known.playerInfo->PLY_Name, "<", "＜") : "";
}

std::string GetRepSkillName(const std::string& dataString) {
    const auto [id, level] = UIFunction::GetRepresentiveSkillString(dataString);
    const SpecialStrikeData* strike = Tables().GetSpecialStrike(id);
    return strike ? "Lv." + ToText(level) + " " + GameText::GetSpecialStrikeName(id) : Localization::Get("不明");
}

void MoveBelow(UIElement& tab, const SceneObject& splitter) { tab.Object().SetSiblingIndex(splitter.SiblingIndex() + 1); }

// The state of something that a friend sent today.
UIFriends::GiftState StateOf(int received, int taken) {
    if (received <= 0) return UIFriends::GiftState::NoGift;
    return taken < received ? UIFriends::GiftState::Receivable : UIFriends::GiftState::Claimed;
}

void ShowGift(UIElement& tab, int object, int image, UIFriends::GiftState state) {
    tab.GameObjects[object].SetShown(state != UIFriends::GiftState::NoGift);
    tab.Images[image].SetColor(state == UIFriends::GiftState::Receivable ? Color{1, 1, 1, 1} : Color{0.5f, 0.5f, 0.5f, 1});
}

void Note(const std::string& key) { UINotification::AddNoficationRequest(Localization::Get(key)); }

}  // namespace

void UIFriends::OnSceneLoad() {
    Layer = UILayer::TopPanelSubPages;
    const auto on = [this](int id, UIElement::Action action) { Panel->AddAction(id, std::move(action)); };
    on(0, [this](UIElement&) { LayerControl->ClosePage(this); });
    on(1, [](UIElement&) { SlideShow::StartSlideShowByID(HelpPage::Friends); });
    on(2, [this](UIElement&) { OnHitSendAllGifts(); });
    on(3, [this](UIElement&) { StartAddFriendMode(); });
    on(4, [this](UIElement&) { StartRemoveFriendMode(); });
    on(5, [this](UIElement&) {
        UISoundPlayer::Play(UISound::TabControlHit);
        ShowActiveFriend();
    });
    on(6, [this](UIElement&) { RedeemFriendAll(); });
    on(7, [this](UIElement&) { RefreshRandomFriend(); });
    on(99, [this](UIElement&) { StartTestFriendInvitePanel(); });
    Panel->Labels[3].SetText("");
}

// ---- as a page ----

void UIFriends::StartFriendsPanel() {
    UISoundPlayer::Play(UISound::PanelFullStart);
    GameManager::FriendDataViewed = true;
    ShowPanel(true);
    ShowActiveFriend();
    LayerControl->OpenPopUpPage(*this);
}

void UIFriends::mClose() {
    UISoundPlayer::Play(UISound::PanelFullExit);
    ShowPanel(false);
    if (UITopPanel::Instance) UITopPanel::Instance->OnClickReturnBtn(nullptr);
}

// ---- the views ----

void UIFriends::ShowActiveFriend() {
    UIFunction::RecycleElements(FriendTabDict);
    SetFriendPanelMode(FriendListMode::Default);
    for (const FriendshipInfoCollection& entry : Server().Friendships)
        if (entry.friendshipInfo.FSI_STATUS == Status::Agree)
            AddFriendTab(EntryOf(entry.friendshipInfo, entry.playerInfo.value_or(dbPlayerInfo{})));
    UpdateUIFriendCount();
    UpdateGiftCount();
}

void UIFriends::SetFriendPanelMode(FriendListMode mode) {
    CurrentListMode = mode;
    const bool isDefault = mode == FriendListMode::Default, isInvitations = mode == FriendListMode::Invitations;
    Panel->Labels[2].SetText(Localization::Get(isDefault       ? "Friend_Header_Default"
                                               : isInvitations ? "Friend_Header_Add"
                                                               : "Friend_Header_Delete"));
    Panel->GameObjects[GiftButtonGroup].SetShown(isDefault);
    Panel->GameObjects[AddRemoveGroup].SetShown(isDefault);
    Panel->GameObjects[ReturnGroup].SetShown(!isDefault);
    Panel->Buttons[0].Object().SetShown(isInvitations);
    for (const int splitter : {InvitationSplitter, FriendRecommendationSplitter, RefreshSplitter})
        Panel->RectTrans[splitter].SetShown(isInvitations);
}

void UIFriends::StartRemoveFriendMode() {
    if (CurrentListMode != FriendListMode::Default) return;
    UISoundPlayer::Play(UISound::TabControlHit);
    SetFriendPanelMode(FriendListMode::Delete);
    for (const auto& [id, tab] : FriendTabDict) SetFriendTabMode(*tab, FriendTabMode::DeleteFriend);
}

void UIFriends::StartAddFriendMode() {
    UISoundPlayer::Play(UISound::TabControlHit);
    const Done show = WhileHere([this] { ShowFriendInvites(false); });
    if (hasRandomFriends_) return show();
    GetRandomFriendList(show, WhileHere([this, show] {
                            LogInfo("Fail to get random friends, try again later");
                            hasRandomFriends_ = true;
                            show();
                        }));
}

void UIFriends::ShowFriendInvites(bool RandomFriendTabAnim) {
    UIFunction::RecycleElements(FriendTabDict);
    SetFriendPanelMode(FriendListMode::Invitations);
    for (const FriendshipInfoCollection& entry : Server().Friendships)
        if (entry.friendshipInfo.FSI_STATUS == Status::Invited)
            AddFriendTab(EntryOf(entry.friendshipInfo, entry.playerInfo.value_or(dbPlayerInfo{})), &Panel->RectTrans[InvitationSplitter]);
    Panel->RectTrans[InvitationSplitter].SetShown(!FriendTabDict.empty());
    ShowFriendRecommendations(RandomFriendTabAnim);
    UpdateUIFriendCount();
}

void UIFriends::ShowFriendRecommendations(bool PlayAnim) {
    SceneObject &list = Panel->GameObjects[ListParent], &splitter = Panel->RectTrans[FriendRecommendationSplitter];
    splitter.SetSiblingIndex(list.ChildCount());
    std::vector<UIElement*> tabs;
    for (const dbPlayerInfo& player : RandomFriendList) {
        const dbFriendshipInfo* known = Server().GetFriendshipInfo(player.PLY_ID);
        const bool isLinked = known && (known->FSI_STATUS == Status::WaitAgree || known->FSI_STATUS == Status::Agree);
        if (player.PLY_ID == Server().playerInfo.PLY_ID || isLinked || FriendTabDict.contains(player.PLY_ID)) continue;
        tabs.push_back(&AddFriendTab(EntryOf(player), &splitter));
    }
    Panel->RectTrans[RefreshSplitter].SetSiblingIndex(list.ChildCount());
    if (!PlayAnim || tabs.empty()) return;
    Sequence& sequence = StartSequence();
    float delay = 0;
    for (auto tab = tabs.rbegin(); tab != tabs.rend(); ++tab, delay += 0.05f)
        UIFunction::SetCanvasGroupInSlideAnim(sequence, (*tab)->CanvasGroups[0], 500, 0.3f, delay);
}

void UIFriends::UpdateUIFriendCount() {
    const int count = GetFriendCount();
    Panel->Labels[0].SetText(ToText(count) + "/" + ToText(GameValues::MaxFriendCount));
    Panel->Images[0].SetFill(static_cast<float>(count) / GameValues::MaxFriendCount);
    Panel->GameObjects[EmptyNote].SetShown(count == 0 && CurrentListMode != FriendListMode::Invitations);
}

// ---- one row ----

UIFriends::Entry UIFriends::EntryOf(const dbFriendshipInfo& data, const dbPlayerInfo& player) {
    Entry entry = EntryOf(player);
    entry.PLY_ID = data.FSI_FRDPLY_ID;
    entry.Status = data.FSI_STATUS;
    entry.Gift = StateOf(data.FSI_DailyRewardReceiveCount, data.FSI_DailyRewardCount);
    entry.BattleGift = StateOf(data.FSI_DailyBattleHelperReceiveCount, data.FSI_DailyBattleHelperRedeemCount);
    entry.CanSendGift = data.FSI_DailyRewardSendCount <= 0;
    return entry;
}

UIFriends::Entry UIFriends::EntryOf(const dbPlayerInfo& stranger) {
    return {.PLY_ID = stranger.PLY_ID,
            .Name = stranger.PLY_Name,
            .CharTemplateID = stranger.PLY_RepresentativeCharacterID,
            .SkillString = stranger.PLY_RepresentativeSkill};
}

UIElement& UIFriends::AddFriendTab(const Entry& data, const SceneObject* below) {
    UIElement& tab = UIObjectPool::GetUIObject(UIPrefabType::FriendTab, Panel->GameObjects[ListParent]);
    FriendTabDict[data.PLY_ID] = tab;
    if (below) MoveBelow(tab, *below);
    tab.CanvasGroups[0].Object().SetOffset({});
    tab.CanvasGroups[0].SetAlpha(1);
    tab.EntryID = data.PLY_ID;
    tab.Labels[1].SetTags(false);  // anybody chose this name
    tab.Labels[1].SetText(data.Name + "[" + ToText(data.PLY_ID) + "]");
    tab.Labels[5].SetText(GetRepSkillName(data.SkillString));
    // A portrait that the row's last player still waits for must not come.
    SpriteMaster::CancelOrder(tab.Images[1].Object().InstanceId());
    if (const CharTemplate* person = Tables().GetCharTemplate(data.CharTemplateID))
        SpriteMaster::GetCharacterSprite(tab.Images[1], person->CharSpriteID, CharSpriteType::MainCharThumbnail);
    else
        tab.Images[1].SetSprite(SpriteMaster::GetGeneralSprite(GeneralSprite::QuestionMark));

    const auto on = [&tab](int id, UIElement::Action action) { tab.AddAction(id, std::move(action)); };
    on(1, [this](UIElement& entry) { SendFriendGift(entry); });
    on(2, [this](UIElement& entry) { AcceptFriendInvite(entry.EntryID); });
    on(3, [this](UIElement& entry) { DeclineFriendInvite(entry); });
    on(4, [this](UIElement& entry) { RedeemFriendGiftSingle(entry.EntryID); });
    on(5, [this](UIElement& entry) { AddNewFriend(entry); });
    on(6, [this](UIElement& entry) { StartFriendSparBattle(entry); });
    on(10, [this](UIElement& entry) { DeleteFriend(entry); });

    ShowGift(tab, 6, 4, data.Gift);
    ShowGift(tab, 7, 5, data.BattleGift);
    SetFriendTabMode(tab, data.Status == Status::None      ? FriendTabMode::SendInvite
                          : data.Status == Status::Invited ? FriendTabMode::InviteReply
                          : data.Status == Status::Agree   ? FriendTabMode::ActiveFriend
                                                           : FriendTabMode::PendingReply);
    SetFriendGiftStatus(tab, data.CanSendGift, data.Status);
    return tab;
}

void UIFriends::SetFriendTabMode(UIElement& tab, FriendTabMode mode) {
    for (int group = 0; group < 4; ++group) tab.GameObjects[group].SetShown(group == static_cast<int>(mode));
}

void UIFriends::RemoveFriendTab(UIElement& entry) {
    FriendTabDict.erase(entry.EntryID);
    UIObjectPool::Recycle(entry);
}

// ---- strangers ----

void UIFriends::GetRandomFriendList(Done NextAction, Done OnFail) {
    GameManager::Instance->GetRandomFriendList(WhileHere([=, this](const std::vector<dbPlayerInfo>& players) {
                                                   RandomFriendList = players;
                                                   hasRandomFriends_ = true;
                                                   Run(NextAction);
                                               }),
                                               [OnFail](APIRequestFunc, APIError) { Run(OnFail); });
}

void UIFriends::RefreshRandomFriend() {
    GetRandomFriendList(WhileHere([this] {
                            refreshCoolDown_.Stop();
                            refreshCoolDown_ = StartTask(RefreshButtonCoolDown());
                            ShowFriendInvites(true);
                        }),
                        [] { Note("Please Try again later"); });
}

Task UIFriends::RefreshButtonCoolDown() {
    Panel->Buttons[1].SetInteractable(false);
    for (int left = RefreshCoolDownInterval; left > 0; --left) {
        Panel->Labels[3].SetText(ToText(left));
        co_await Seconds(1);
    }
    Panel->Labels[3].SetText("");
    Panel->Buttons[1].SetInteractable(true);
}

// ---- by id ----

void UIFriends::StartTestFriendInvitePanel() {
    if (!CheckFriendCapacity()) return;
    UISoundPlayer::Play(UISound::GeneralButton);
    TextInput::StartTextInputPanel(Localization::Get("Friend_InvitationHeader"), Localization::Get("Friend_EnterInvitationID"), "",
                                   WhileHere([this](const std::string& input) { OnInvitationUIDEnter(input); }));
}

void UIFriends::OnInvitationUIDEnter(const std::string& input) {
    constexpr size_t idLength = 9;
    const std::optional<int> id = ParseInt(input);
    if (!id || ToText(*id).size() != idLength) return Popup::PopupMessage("", Localization::Get("Error_WrongPlayerID"));
    if (!IsInvitationIDValue(*id)) return;
    if (const Ref<UIElement>* tab = Find(FriendTabDict, *id)) return (*tab)->Object().SetSiblingIndex(1);
    GameManager::Instance->GetOtherPlayerInfo(
        *id, WhileHere([this](const dbPlayerInfo& player) { SetTemporaryInviteTab(player); }), [](APIRequestFunc, APIError error) {
            Popup::PopupMessage("", Localization::Get("Friend_InvitationFail") + "\n" + GameText::GetAPIError(error));
        });
}

bool UIFriends::IsInvitationIDValue(int PLY_ID) {
    if (PLY_ID == Server().playerInfo.PLY_ID) return Note("Friend_InviteIDError_Self"), false;
    const FriendshipInfoCollection* known = Server().GetFriendshipInfoCollection(PLY_ID);
    if (!known) return true;
    if (known->friendshipInfo.FSI_STATUS == Status::Invited) return AcceptFriendInvite(PLY_ID), false;
    if (known->friendshipInfo.FSI_STATUS != Status::Agree) return true;
    UINotification::AddNoficationRequest(NameOf(*known) + Localization::Get("Friend_InviteIDError_AlreadyFriend"));
    return false;
}

void UIFriends::SetTemporaryInviteTab(const dbPlayerInfo& data) {
    UIElement& tab = AddFriendTab(EntryOf(data), &Panel->RectTrans[InvitationSplitter]);
    if (auto* view = Panel->GameObjects[ListParent].Parent()->Get<ScrollView>()) view->ScrollToTop();
    UIFunction::SetCanvasGroupInSlideAnim(StartSequence(), tab.CanvasGroups[0], 0, 0.4f, 0);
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
    GameManager::Instance->InviteFriend(entry.EntryID, WhileHere([this, tab = Ref<UIElement>(entry)](int, Status) {
                                            Note("Friend_InvitationSuccess");
                                            if (tab) RemoveFriendTab(*tab);
                                            UpdateUIFriendCount();
                                        }),
                                        GameManager::FailMessage("Friend_InviteFail"));
}

void UIFriends::AcceptFriendInvite(int FriendID) {
    if (!CheckFriendCapacity()) return;
    UISoundPlayer::Play(UISound::GeneralButton);
    GameManager::Instance->AcceptFriendInvite(FriendID, WhileHere([this] {
                                                  Note("接受好友邀請");
                                                  ShowFriendInvites(false);
                                              }),
                                              [](APIRequestFunc func, APIError error) {
                                                  Popup::PopupMessage(Localization::Get("未能接受邀請好友"),
                                                                      GameText::APIFuncError(func, error));
                                              });
}

void UIFriends::DeclineFriendInvite(UIElement& entry) {
    UISoundPlayer::Play(UISound::GeneralButton);
    GameManager::Instance->DeleteFriend(entry.EntryID, WhileHere([this] { ShowFriendInvites(false); }),
                                        GameManager::FailMessage("Friend_DeclineInviteFail"));
}

void UIFriends::DeleteFriend(UIElement& entry) {
    UISoundPlayer::Play(UISound::GeneralDelete);
    const FriendshipInfoCollection* known = Server().GetFriendshipInfoCollection(entry.EntryID);
    if (!known) return LogError("Friend Data not found ID:" + ToText(entry.EntryID));
    const auto onDeleted = [this, status = known->friendshipInfo.FSI_STATUS, name = NameOf(*known), tab = Ref<UIElement>(entry)] {
        if (status == Status::Agree)
            Popup::PopupMessage(Localization::Get("DeleteFriend"), name + Localization::Get("DeleteFriendCompleted"));
        else
            Note("Cancel Invitation");
        if (tab) RemoveFriendTab(*tab);
        UpdateUIFriendCount();
    };
    GameManager::Instance->DeleteFriend(entry.EntryID, WhileHere(onDeleted), GameManager::FailMessage("DeleteFriendFail"));
}

}  // namespace sorvane
