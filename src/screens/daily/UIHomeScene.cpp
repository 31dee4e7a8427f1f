#include "screens/daily/UIHomeScene.h"

#include <algorithm>
#include <iterator>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Resources.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManager.h"
#include "model/ActionAnimClip.h"
#include "model/Capacities.h"
#include "model/CharData.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/HomeItemData.h"
#include "screens/characters/UICharStatusPanel.h"
#include "screens/characters/UICharacterInfo.h"
#include "screens/characters/UICombatTraining.h"
#include "screens/common/UIBillPayment.h"
#include "screens/common/UIMultiScenePanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/ActionButtons.h"
#include "screens/daily/AdventureModule.h"
#include "screens/daily/UIActionChoice.h"
#include "screens/daily/UIAdventurePanel.h"
#include "screens/daily/UIBookReading.h"
#include "screens/daily/UIHomeImprovement.h"
#include "screens/daily/UIRomance.h"
#include "screens/daily/UITournament.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/store/UIItemInventory.h"
#include "server/client/ClientData.h"
#include "tables/GameText.h"
#include "ui/SlideShow.h"
#include "ui/Transition.h"
#include "ui/UIFunctionSteps.h"
#include "ui/Widgets.h"

namespace sorvane {

namespace {

constexpr int kHouseID = GameValues::HomeItem_HouseID;
constexpr int kRomanceVeterancy = -999;  // nobody gets there: romance is yet to come

}  // namespace

UIElement& UIHomeScene::Button(ActionButton button) const { return Panel->SubLists[1][button]; }

void UIHomeScene::OnSceneLoad() {
    Layer = UILayer::SinglePlayerGame;
    const auto opens = [this](Done start) {
        return [this, start](UIElement&) {
            UISoundPlayer::Play(UISound::ActionButton);
            DelayAction(start, 0.3f);
        };
    };
    Panel->AddAction(0, [this](UIElement&) { StartAdventure(); });
    Panel->AddAction(1, opens([] { UITournament::Instance->StartTournamentPanel(); }));
    Panel->AddAction(2, opens([] { UICombatTraining::Instance->StartCombatTrainingPanel_SinglePlay(); }));
    Panel->AddAction(3, [this, open = opens([] { UIBookReading::Instance->StartBookReadingPanel(); })](UIElement& entry) {
        ActionButtons::SetNewMark(Button(Reading), false);
        GameManager::Instance->MarkInspectedAction(ActionType::BookPurchase, true);
        open(entry);
    });
    Panel->AddAction(4, opens([] { UIHomeImprovement::Instance->StartHomeImprovementPanel(); }));
    Panel->AddAction(5, opens([] { UIRomance::Instance->StartRomancePanel(); }));
    Panel->AddAction(6, opens([] { UIActionChoice::Instance->StartLeisureActionPanel(); }));
    Panel->AddAction(7, [](UIElement&) { UIItemInventory::StartRaisingInventory(); });
    const UIElement::Action opensSheet = [](UIElement&) { UICharacterInfo::Instance->StartCharInfo_SinglePlay(); };
    Panel->AddAction(8, opensSheet);
    Panel->SubLists[0][0].SetOnClickAction(opensSheet);
    Panel->AddAction(9, [](UIElement&) { SlideShow::StartSlideShowByID(HelpPage::Home); });
    ActionButtons::SetRequirement(Button(Tournament), "Home_VeterancyRequirement", GameValues::TournamentUnlock_Veterancy);
    ActionButtons::SetRequirement(Button(Shopping), "Home_DayRequirement", GameValues::ShoppingUnlock_ElapseDay);
    ActionButtons::SetRequirement(Button(Romance), "Home_NotReleasedYet");
}

void UIHomeScene::StartHomeScene() { LayerControl->OpenPage(UIStartMenu::Instance, true, true, *this); }

void UIHomeScene::StartAdventure() {
    if (!ButtonActionTimeLimit(2, false)) return;
    UISoundPlayer::Play(UISound::ActionButton);
    AdventureModule::Instance->ReadAhead();
    Transition::SetTransitionScreen(true, WhileHere([this] {
                                        ForceQuit();
                                        UIAdventurePanel::Instance->StartAdventurePanel();
                                        Transition::SetTransitionScreen(false);
                                    }));
}

void UIHomeScene::ApplyUnlockRules() {
    const CharData& character = Character();
    for (const ActionButton button : {Adventure, Training, Reading, Leisure, ItemInventory})
        UIFunction::SetActionBlocker(Button(button), true);
    UIFunction::SetActionBlocker(Button(Tournament), character.Veterancy >= GameValues::TournamentUnlock_Veterancy);
    UIFunction::SetActionBlocker(Button(Shopping), character.DayElapsed >= GameValues::ShoppingUnlock_ElapseDay);
    UIFunction::SetActionBlocker(Button(Romance), character.Veterancy <= kRomanceVeterancy);
}

// ---- the home and who lives there ----

void UIHomeScene::SetHomeName(const CharData& charData) {
    const int* level = Find(charData.HomeItems, kHouseID);
    const HomeItemData* house = Tables().GetHomeItemByID(kHouseID);
    const HomeItemLevel* home = level && house ? house->GetLevel(*level) : nullptr;
    if (!home) return LogInfo("Home Level not found (HomeItem ID: " + ToText(kHouseID) + ")");
    Panel->SubLists[0][0].Labels[0].SetText(home->LevelName);
}

void UIHomeScene::ShowCharacter(const CharData& charData) {
    static constexpr ActionAnimClip busyWith[] = {ActionAnimClip::Leisure, ActionAnimClip::BookPurchase, ActionAnimClip::SlackOff,
                                                  ActionAnimClip::SkillUp, ActionAnimClip::Socialize};
    const auto clip = static_cast<int>(busyWith[std::max(0, charData.DayElapsed) % std::size(busyWith)]);
    Panel->Images[1].SetSprite(SpriteMaster::GetBusySprite(charData.CharSpriteID, clip));
}

void UIHomeScene::RefreshHomeName() {
    if (IsPanelShown()) SetHomeName(Character());
    UpdateHomeSprite();
}

void UIHomeScene::UpdateHomeSprite() {
    const int* level = Find(Character().HomeItems, kHouseID);
    if (!level || *level == homeBGImage_) return;
    LogInfo("Player home level: " + ToText(*level));
    SpriteMaster::GetBGHomeSprite(Panel->Images[0], *level);
    homeBGImage_ = *level;
}

void UIHomeScene::UpdateAdventureTitle(int Veterancy) {
    if (IsPanelShown()) Panel->SubLists[0][0].Labels[1].SetText(GameText::GetAdventureTitle(GameSystem::GetAdventureRank(Veterancy)));
}

void UIHomeScene::SetInventoryAlert(bool IsActive) {
    if (Instance) ActionButtons::SetNewMark(Instance->Button(ItemInventory), IsActive);
}

void UIHomeScene::RefreshCombatSkillAlert() {
    if (Instance) ActionButtons::SetNewMark(Instance->Button(Training), GameManager::Instance->HasNewCombatSkillAlert(Character()));
}

// ---- as a page ----

void UIHomeScene::Refresh() {
    UIBillPayment::UpdateMiniTab();
    GameManager& game = *GameManager::Instance;
    const CharData& character = Character();
    // As the server has it: the working one may be behind.
    const CharData* cached = game.GetCharDataCache(false);
    const CharData& charData = cached ? *cached : character;
    SetHomeName(charData);
    ShowCharacter(character);
    UpdateAdventureTitle(charData.Veterancy);
    const auto mark = [this](ActionButton button, bool isNew) { ActionButtons::SetNewMark(Button(button), isNew); };
    mark(Tournament, character.Veterancy >= GameValues::TournamentUnlock_Veterancy && game.HasNewTournamentAlert(character));
    RefreshCombatSkillAlert();
    mark(Romance, character.Veterancy <= kRomanceVeterancy && game.HasNewRomanceAlert(character));
    mark(Reading, !game.HasActionBeenInspected(character, ActionType::BookPurchase));
    mark(Leisure, game.HasNewGeneralActionAlert(charData, ActionType::Leisure));
    mark(Adventure, game.HasRegionAlert(charData));
}

void UIHomeScene::Open() {
    exitConfirmed_ = false;
    ShowPanel(true);
    ApplyUnlockRules();
    UpdateHomeSprite();
    Refresh();
    if (UITopPanel::Instance) UITopPanel::Instance->SetTopPanelMode(TopPanelMode::CharGeneral);
    UIMultiScenePanel::StartMultiPanel();
    UIMultiScenePanel::StartCalenderTab();
    if (UICharStatusPanel::Instance) UICharStatusPanel::Instance->StartCharStatusPanel(false);
    UIItemInventory::RefreshNewItemAlert(false);
    buttonAnim_.Stop();
    buttonAnim_ = StartTask(ActionButtons::Emerge(Panel->SubLists[1].All()));
}

void UIHomeScene::mShow() {
    ShowPanel(true);
    UpdateHomeSprite();
    UIMultiScenePanel::StartMultiPanel();
    if (UICharStatusPanel::Instance) UICharStatusPanel::Instance->StartCharStatusPanel(false);
    Refresh();
}

void UIHomeScene::mClose() {
    ShowPanel(false);
    if (UICharStatusPanel::Instance) UICharStatusPanel::Instance->ClosePanel();
    for (const int image : {0, 1}) Panel->Images[image].SetSprite({});
    homeBGImage_ = -1;
    TheEngine().Resources.FreeUnused();
}

void UIHomeScene::ForceQuit() {
    exitConfirmed_ = true;
    ShowPanel(false);
}

}  // namespace sorvane
