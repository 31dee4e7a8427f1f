/*
 * Lets the player call in a friend's character for a strike, within a limit per day and one per
 * battle. StartReinforcementPanel checks both limits, and it and OnRefreshHit pass the chosen
 * friends to RefreshFriendList for display and their ids to the battle module. RefreshFriendList
 * builds the tabs and PlayerInfoDict together; a tap carries the tab's EntryID, by which
 * SelectReinforcement and ViewFriendHelpCharInfo find the friend there. A selection closes the
 * panel and hands the strike to the battle module.
 */
#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "battle/BattleModule.h"
#include "engine/Button.h"
#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/Sequence.h"
#include "engine/UIElement.h"
#include "foundation/NumberText.h"
#include "foundation/StringExtension.h"
#include "game/GameManagerBattle.h"
#include "game/GameManagerFriends.h"
#include "layouts/Battle/Battle.h"
#include "layouts/UIPrefabs/ReinforcementEntry.h"
#include "model/GameData.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/menu/UIRepCharSelection.h"
#include "server/client/ClientData.h"
#include "server/records/SavedCharacters.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "tables/SkillValues.h"
#include "ui/Popup.h"
#include "ui/SlideShow.h"
#include "ui/UICombatantInfo.h"
#include "ui/UIFunction.h"
#include "ui/UINotification.h"
#include "ui/UIObjectPool.h"

// Friends who may lend a strike, once in a battle.

namespace sorvane {

using layouts::Battle::Battle, layouts::UIPrefabs::ReinforcementEntry;

namespace {

constexpr int HelperDisplayCount = 2;
constexpr float kOffsetX = 500, TabAnimTime = 0.4f, Interval = 0.1f;

// With an allowance of 5 and 3 used, 2 are left. The result falls below zero if the count ever
// exceeds the allowance, so callers compare with zero by order and not by equality.
int RemainingToday() {
    const ServerData& data = Server();
    return data.configGame.PlayerMaxDailyBattleHelperCount - data.playerInfo.PLY_DailyBattleHelperCount;
}

std::vector<int> FriendHelperListToIDList(const std::vector<const dbPlayerInfo*>& friends) {
    std::vector<int> ids;
    for (const dbPlayerInfo* player : friends) ids.push_back(player->PLY_ID);
    return ids;
}

}  // namespace

void BattleSceneUI::InitReinforcementPanel() {
    UIElement& panel = Panel[Battle::Helpers];
    panel.On(Battle::ExplainHelpers, [] { SlideShow::StartSlideShowByID(HelpPage::BattleHelpers); });
    panel.On(Battle::CloseHelpers, [this] { ExitReinforcement(); });
    panel.On(Battle::ShowOthers, [this] { OnRefreshHit(); });
    panel.Object().SetShown(false);
}

void BattleSceneUI::RefreshReinforcementButton() {
    // Only the colour changes. A grey button can still be tapped, and StartReinforcementPanel then
    // says which limit is reached.
    const bool isOpen = !Battle().IsHelperStrikeUsed() && RemainingToday() > 0;
    PanelOf(true).Element[Battle::Commands][Battle::HelpersButton].SetColor(isOpen ? Color{1, 1, 1, 1} : Color{0.5f, 0.5f, 0.5f, 1});
}

void BattleSceneUI::StartReinforcementPanel() {
    const int remaining = RemainingToday();
    // The day's limit comes first, so when both are used up the player reads that one.
    if (remaining <= 0) return UINotification::Refuse(Localization::Get("Battle_Reinforcement_DailyCountDepleted"));
    if (Battle().IsHelperStrikeUsed()) return UINotification::Refuse(Localization::Get("Battle_Reinforcement_PerBattleCountDepleted"));
    int lentToday = 0;
    // Also fills lentToday, which the battle module receives and which picks the notice below:
    // friends who have already lent today, or no friends to ask.
    const auto eligible = GameManagerBattle::Instance->GetHelperStrikeFriendList(lentToday);
    const std::vector<int> offered = Battle().CurrentHelpers();
    const auto chosen = GetHelperListFromCollection(eligible, &offered);
    RefreshFriendList(chosen, false);
    Battle().BattleSession_SetHelperList(FriendHelperListToIDList(chosen), lentToday);
    if (chosen.empty()) Note(lentToday > 0 ? "Battle_Reinforcement_HelpersDepleted" : "Battle_Reinforcement_Nofriends");

    UIElement& panel = Panel[Battle::Helpers];
    const int allowance = Server().configGame.PlayerMaxDailyBattleHelperCount;
    // RefreshFriendList may have switched the button off for its animation, so each opening
    // switches it on.
    panel[Battle::Others].SetInteractable(true);
    // With two eligible friends or fewer, another draw could bring nobody new, so the button is
    // not offered.
    panel[Battle::OthersPart].SetShown(static_cast<int>(eligible.size()) > HelperDisplayCount);
    // With 2 of 5 left the bar fills to 0.4 and the text reads 2/5. The lower bound of 1 keeps the
    // division from ever meeting zero.
    panel[Battle::HelpsLeftBar].SetFill(static_cast<float>(remaining) / static_cast<float>(std::max(1, allowance)));
    panel[Battle::HelpsLeft].SetText(ToText(remaining) + "/" + ToText(allowance));
    UISoundPlayer::Play(UISound::PanelFullStart);
    panel.Object().SetShown(true);
}

void BattleSceneUI::ExitReinforcement() {
    UISoundPlayer::Play(UISound::PanelFullExit);
    Panel[Battle::Helpers].Object().SetShown(false);
}

// Takes the list by value, because the draw below erases from it. The pointers returned lead into
// the friends' own records, not into this copy, so they outlast the call but not those records;
// each entry must have its playerInfo.
std::vector<const dbPlayerInfo*> BattleSceneUI::GetHelperListFromCollection(std::vector<const FriendshipInfoCollection*> helperList,
                                                                            const std::vector<int>* existingIDs) {
    std::vector<const dbPlayerInfo*> chosen;
    if (existingIDs && existingIDs->size() <= std::min<size_t>(helperList.size(), HelperDisplayCount)) {
        for (int id : *existingIDs) {
            const auto found = std::ranges::find(helperList, id, [](const auto* helper) { return helper->FRD_PLY_ID(); });
            if (found != helperList.end()) chosen.push_back(&*(*found)->playerInfo);
        }
        if (chosen.size() == existingIDs->size()) return chosen;
        chosen.clear();
    }
    // Draws at random and removes whoever is drawn, so nobody appears twice. A list shorter than
    // HelperDisplayCount is used up whole, and an empty one gives an empty result.
    while (!helperList.empty() && chosen.size() < HelperDisplayCount) {
        const auto pick = helperList.begin() + TheEngine().Random.Next(0, static_cast<int>(helperList.size()));
        chosen.push_back(&*(*pick)->playerInfo);
        helperList.erase(pick);
    }
    return chosen;
}

void BattleSceneUI::OnRefreshHit() {
    // A tap that comes too soon after the last one is dropped before anything is drawn.
    if (!ButtonActionTimeLimit(0.5f, false)) return;
    int lentToday = 0;
    // Null in place of earlier ids asks for a fresh draw, which may bring back a friend who was
    // just shown.
    const auto chosen = GetHelperListFromCollection(GameManagerBattle::Instance->GetHelperStrikeFriendList(lentToday), nullptr);
    RefreshFriendList(chosen, true);
    Battle().BattleSession_SetHelperList(FriendHelperListToIDList(chosen), lentToday);
}

void BattleSceneUI::RefreshFriendList(const std::vector<const dbPlayerInfo*>& friendList, bool playerAnim) {
    // Tabs and both dictionaries are emptied together, so no tab is left whose id has no entry in
    // PlayerInfoDict.
    UIFunction::RecycleElements(ReinforcementTabs);
    PlayerInfoDict.clear();
    RepresentativeCharDict.clear();
    UIElement& panel = Panel[Battle::Helpers];
    panel[Battle::NoHelpers].SetShown(friendList.empty());
    for (const dbPlayerInfo* player : friendList) {
        UIElement& tab = UIObjectPool::GetUIObject(UIPrefabType::ReinforcementEntry, panel[Battle::HelperList]);
        tab.EntryID = player->PLY_ID;
        SetupReinForcementTab(tab, *player);
        // A copy, so that a later tap does not depend on the friend records behind friendList.
        PlayerInfoDict[player->PLY_ID] = *player;
        ReinforcementTabs.emplace_back(tab);
    }
    // Leaves before the button is switched off: with no tabs there would be no animation to switch
    // it on again.
    if (!playerAnim || ReinforcementTabs.empty()) return;
    // Off until the tabs have arrived, since another draw would recycle them while they are still
    // moving.
    panel[Battle::Others].SetInteractable(false);
    Sequence& sequence = StartSequence();
    for (const Ref<UIElement>& tab : ReinforcementTabs) {
        SceneObject& moving = (*tab)[ReinforcementEntry::Body];
        (*tab)[ReinforcementEntry::Fade].SetAlpha(0);
        moving.SetAnchoredPosition({kOffsetX, 0});
        // The slide starts at once and the fade 0.1 seconds later, so the slide ends at 0.4
        // seconds and the fade at 0.5.
        sequence.Join(FadeTo((*tab)[ReinforcementEntry::Fade], 1, TabAnimTime).Delay(Interval).Ease(Easing::SineIn));
        sequence.Join(MoveAnchoredTo(moving, {}, TabAnimTime).Ease(Easing::SineOut));
    }
    sequence.OnComplete([button = Ref<Button>(panel[Battle::Others])] {
        if (button) button->SetInteractable(true);
    });
}

void BattleSceneUI::SetupReinForcementTab(UIElement& tab, const dbPlayerInfo& playerInfo) {
    // Tabs come from a pool and may carry the state of an earlier use, so opacity, place and check
    // mark are set here. Without animation this is already the final look.
    tab[ReinforcementEntry::Fade].SetAlpha(1);
    tab[ReinforcementEntry::Body].SetAnchoredPosition({});
    tab[ReinforcementEntry::Check].SetShown(false);
    UIRepCharSelection::SetupReinForcementTab(
        tab, playerInfo.PLY_Name, playerInfo.PLY_RepresentativeCharacterCurrentGrade, playerInfo.PLY_RepresentativeCharacterID,
        playerInfo.PLY_RepresentativeSkill, [this](UIElement& tapped) { SelectReinforcement(tapped.EntryID); },
        [this](UIElement& tapped) { ViewFriendHelpCharInfo(tapped.EntryID); });
}

void BattleSceneUI::SelectReinforcement(int plyID) {
    // Throws if the id is not on offer. The copy keeps the friend's data at hand whatever happens
    // to the dictionary during the strike.
    const dbPlayerInfo helper = PlayerInfoDict.at(plyID);
    UISoundPlayer::Play(UISound::Confirm);
    Panel[Battle::Helpers].Object().SetShown(false);
    const auto [skill, level] = GetRepresentiveSkillString(helper.PLY_RepresentativeSkill);
    Battle().CommenceReinforcementStrike(skill, level, helper.PLY_ID, helper.PLY_RepresentativeID);
    // After the strike is handed over, because the colour depends on IsHelperStrikeUsed.
    RefreshReinforcementButton();
}

void BattleSceneUI::ViewFriendHelpCharInfo(int plyID) {
    // A character already fetched for the present offer is shown at once; the server is asked only
    // for the others. A failed request stores nothing, so the next tap asks again.
    if (const dbPlayerCharacter* known = Find(RepresentativeCharDict, plyID)) return ShowHelper(*known);
    GameManagerFriends::Instance->GetOtherPlayerCharacter(
        plyID, PlayerInfoDict.at(plyID).PLY_RepresentativeID, WhileHere([this, plyID](const dbPlayerCharacter& record) {
            RepresentativeCharDict[plyID] = record;
            ShowHelper(record);
        }),
        [](APIRequestFunc func, APIError error) {
            Popup::PopupMessage(Localization::Get("未能讀取好友角色資料"), GameText::APIFuncError(func, error));
        });
}

void BattleSceneUI::ShowHelper(const dbPlayerCharacter& record) {
    const CombatCharData data = GameSystem::GetFriendRepCombatChar(record, Tables());
    // The window wants a fighter's runtime beside the data, so one is made here from the friend's
    // record.
    UICombatantInfo::StartCombatantInfo(*Battle().CreateCombatantRuntime(data, true, false), data);
}

}  // namespace sorvane
