/*
 * Runs the home screen: its buttons open the ways to spend the day, in front of a picture of the
 * house at its present level. OnSceneLoad wires the buttons once, and Refresh brings locks, marks,
 * sign and pictures up to date whenever the page opens or comes back. Some texts are set only
 * while the panel is shown, so ShowPanel(true) has to precede Refresh. homeBGImage_ remembers
 * which house is in the picture, and mClose resets it when it drops the sprites.
 */
#include "screens/daily/UIHomeScene.h"

#include <algorithm>
#include <iterator>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Resources.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerCharData.h"
#include "game/GameManagerRecords.h"
#include "layouts/Daily/Home.h"
#include "layouts/Daily/SceneTag.h"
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

using layouts::Daily::Home, layouts::Daily::SceneTag;

namespace {

constexpr int kHouseID = GameValues::HomeItem_HouseID;
constexpr int kRomanceVeterancy = -999;  // nobody gets there: romance is yet to come

}  // namespace

UIElement& UIHomeScene::GetAdventure() const { return Panel[Home::AdventureButton]; }
UIElement& UIHomeScene::GetTraining() const { return Panel[Home::TrainingButton]; }
UIElement& UIHomeScene::GetReading() const { return Panel[Home::ReadingButton]; }
UIElement& UIHomeScene::GetLeisure() const { return Panel[Home::LeisureButton]; }

void UIHomeScene::OnSceneLoad() {
    Layer = UILayer::SinglePlayerGame;
    // The common way to open a page: the sound plays at once and the page follows 0.3 seconds
    // later. Buttons with more to do have handlers of their own.
    const auto opens = [this](int action, Done start) {
        Panel->On(action, [this, start] {
            UISoundPlayer::Play(UISound::ActionButton);
            DelayAction(start, 0.3f);
        });
    };
    Panel->On(Home::GoOut, [this] { StartAdventure(); });
    opens(Home::ShowTournaments, [] { UITournament::Instance->StartTournamentPanel(); });
    opens(Home::Train, [] { UICombatTraining::Instance->StartCombatTrainingPanel_SinglePlay(); });
    Panel->On(Home::Read, [this] {
        // The mark goes at once, and the record keeps it away: Refresh shows it only while book
        // purchase has not been inspected.
        ActionButtons::SetNewMark(Panel[Home::ReadingButton], false);
        GameManagerRecords::Instance->MarkInspectedAction(ActionType::BookPurchase, true);
        UISoundPlayer::Play(UISound::ActionButton);
        DelayAction([] { UIBookReading::Instance->StartBookReadingPanel(); }, 0.3f);
    });
    opens(Home::Furnish, [] { UIHomeImprovement::Instance->StartHomeImprovementPanel(); });
    opens(Home::Court, [] { UIRomance::Instance->StartRomancePanel(); });
    opens(Home::Relax, [] { UIActionChoice::Instance->StartLeisureActionPanel(); });
    Panel->On(Home::OpenBag, [] { UIItemInventory::StartRaisingInventory(); });
    // The figure and the sign lead to the same sheet.
    const Done opensSheet = [] { UICharacterInfo::Instance->StartCharInfo_SinglePlay(); };
    Panel->On(Home::ShowCharacter, opensSheet);
    Panel[Home::Sign].On(SceneTag::Open, opensSheet);
    UIBillPayment::AddMiniTab(Panel[Home::Bill]);
    Panel->On(Home::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Home); });
    ActionButtons::SetRequirement(Panel[Home::TournamentButton], "Home_VeterancyRequirement", GameValues::TournamentUnlock_Veterancy);
    // The rule counts days elapsed, the text the day itself, hence the one on top: a threshold of
    // 6 elapsed days reads as day 7.
    ActionButtons::SetRequirement(Panel[Home::ShoppingButton], "Home_DayRequirement", GameValues::ShoppingUnlock_ElapseDay + 1);
    ActionButtons::SetRequirement(Panel[Home::RomanceButton], "Home_NotReleasedYet");
}

void UIHomeScene::StartHomeScene() { LayerControl->OpenPage(UIStartMenu::Instance, true, true, *this); }

void UIHomeScene::StartAdventure() {
    // Comes before everything else, so that a refused press makes no sound and starts no second
    // transition.
    if (!ButtonActionTimeLimit(2, false)) return;
    UISoundPlayer::Play(UISound::ActionButton);
    // Called before the transition starts, while the adventure panel opens only in its callback.
    AdventureModule::Instance->ReadAhead();
    Transition::SetTransitionScreen(true, WhileHere([this] {
                                        // The order matters: home is hidden and the adventure
                                        // panel started before the transition screen is lifted, so
                                        // the change happens behind it.
                                        ForceQuit();
                                        UIAdventurePanel::Instance->StartAdventurePanel();
                                        Transition::SetTransitionScreen(false);
                                    }));
}

// Despite the name of SetActionBlocker, true means that the button is open. The first five are
// open from the start; the others depend on veterancy or days elapsed.
void UIHomeScene::ApplyUnlockRules() {
    const CharData& character = Character();
    for (const auto button : {Home::AdventureButton, Home::TrainingButton, Home::ReadingButton, Home::LeisureButton, Home::BagButton})
        UIFunction::SetActionBlocker(Panel[button], true);
    UIFunction::SetActionBlocker(Panel[Home::TournamentButton], character.Veterancy >= GameValues::TournamentUnlock_Veterancy);
    UIFunction::SetActionBlocker(Panel[Home::ShoppingButton], character.DayElapsed >= GameValues::ShoppingUnlock_ElapseDay);
    // An ordinary veterancy fails this test: 0 is not at or below -999, so the button stays
    // closed. Refresh repeats the condition for the mark, and both have to change together.
    UIFunction::SetActionBlocker(Panel[Home::RomanceButton], character.Veterancy <= kRomanceVeterancy);
}

// ---- the home and who lives there ----

void UIHomeScene::SetHomeName(const CharData& charData) {
    const int* level = Find(charData.HomeItems, kHouseID);
    const HomeItemData* house = Tables().GetHomeItemByID(kHouseID);
    // Level, house and the data for that level must all be there. If one is missing, the sign
    // keeps its text and a log line is written.
    const HomeItemLevel* home = level && house ? house->GetLevel(*level) : nullptr;
    if (!home) return LogInfo("Home Level not found (HomeItem ID: " + ToText(kHouseID) + ")");
    Panel[Home::Sign][SceneTag::Place].SetText(home->LevelName);
}

void UIHomeScene::ShowCharacter(const CharData& charData) {
    static constexpr ActionAnimClip busyWith[] = {ActionAnimClip::Leisure, ActionAnimClip::BookPurchase, ActionAnimClip::SlackOff,
                                                  ActionAnimClip::SkillUp, ActionAnimClip::Socialize};
    // The remainder walks through the list and starts over: day 0 gives Leisure, day 7 gives 7 % 5
    // = 2, SlackOff. A negative day is raised to 0 first, as the size is unsigned and a negative
    // number would wrap to a huge one.
    const auto clip = static_cast<int>(busyWith[std::max(0, charData.DayElapsed) % std::size(busyWith)]);
    Panel[Home::Character].SetSprite(SpriteMaster::GetBusySprite(charData.CharSpriteID, clip));
}

void UIHomeScene::RefreshHomeName() {
    // The sign waits for the next Refresh if the panel is hidden, but the picture is brought up to
    // date either way.
    if (IsPanelShown()) SetHomeName(Character());
    UpdateHomeSprite();
}

void UIHomeScene::UpdateHomeSprite() {
    const int* level = Find(Character().HomeItems, kHouseID);
    // Nothing is loaded while the right house is already shown. The starting value of -1 makes the
    // first call load it. Without a house entry the picture stays as it is.
    if (!level || *level == homeBGImage_) return;
    LogInfo("Player home level: " + ToText(*level));
    SpriteMaster::GetBGHomeSprite(Panel[Home::Room], *level);
    homeBGImage_ = *level;
}

void UIHomeScene::UpdateAdventureTitle(int veterancy) {
    // Veterancy is turned into a rank first, and the rank into the title. While the panel is
    // hidden this does nothing; Refresh sets the title on the next showing.
    if (IsPanelShown()) Panel[Home::Sign][SceneTag::Title].SetText(GameText::GetAdventureTitle(GameSystem::GetAdventureRank(veterancy)));
}

void UIHomeScene::SetInventoryAlert(bool isActive) {
    // Static and guarded, so it can be called while there is no home scene; the request is then
    // dropped.
    if (Instance) ActionButtons::SetNewMark(Instance->Panel[Home::BagButton], isActive);
}

void UIHomeScene::RefreshCombatSkillAlert() {
    if (Instance)
        ActionButtons::SetNewMark(Instance->Panel[Home::TrainingButton], GameManagerRecords::Instance->HasNewCombatSkillAlert(Character()));
}

// ---- as a page ----

void UIHomeScene::Refresh() {
    // Locks and pictures follow the working character. Further down, the sign, the title and the
    // leisure and region marks use the cached one.
    ApplyUnlockRules();
    UpdateHomeSprite();
    UIBillPayment::UpdateMiniTab();
    const CharData& character = Character();
    // As the server has it: the working one may be behind.
    const CharData* cached = GameManagerCharData::Instance->GetCharDataCache(false);
    // Falls back to the working character when there is no cached one, so the reference is valid
    // in both cases.
    const CharData& charData = cached ? *cached : character;
    SetHomeName(charData);
    ShowCharacter(character);
    UpdateAdventureTitle(charData.Veterancy);
    const auto mark = [this](Slot<UIElement> button, bool isNew) { ActionButtons::SetNewMark(Panel[button], isNew); };
    // A closed button gets no mark: the unlock condition is tested before the alert.
    mark(Home::TournamentButton,
         character.Veterancy >= GameValues::TournamentUnlock_Veterancy && GameManagerRecords::Instance->HasNewTournamentAlert(character));
    RefreshCombatSkillAlert();
    mark(Home::RomanceButton, character.Veterancy <= kRomanceVeterancy && GameManagerRecords::Instance->HasNewRomanceAlert(character));
    mark(Home::ReadingButton, !GameManagerRecords::Instance->HasActionBeenInspected(character, ActionType::BookPurchase));
    mark(Home::LeisureButton, GameManagerRecords::Instance->HasNewGeneralActionAlert(charData, ActionType::Leisure));
    mark(Home::AdventureButton, GameManagerRecords::Instance->HasRegionAlert(charData));
}

void UIHomeScene::Open() {
    // Takes back what ForceQuit set on an earlier exit.
    exitConfirmed_ = false;
    ShowPanel(true);
    // Needs the panel shown already, or UpdateAdventureTitle would skip the title.
    Refresh();
    if (UITopPanel::Instance) UITopPanel::Instance->SetTopPanelMode(TopPanelMode::CharGeneral);
    UIMultiScenePanel::StartMultiPanel();
    UIMultiScenePanel::StartCalenderTab();
    if (UICharStatusPanel::Instance) UICharStatusPanel::Instance->StartCharStatusPanel(false);
    UIItemInventory::RefreshNewItemAlert(false);
    // An entrance still running from an earlier opening is stopped, so that two do not move the
    // same buttons.
    buttonAnim_.Stop();
    buttonAnim_ = StartTask(ActionButtons::Emerge(Panel[Home::Buttons]));
}

// Coming back from another page does less than Open: the buttons do not make their entrance again,
// and the top panel's mode and the calendar tab are left alone.
void UIHomeScene::mShow() {
    ShowPanel(true);
    UIMultiScenePanel::StartMultiPanel();
    if (UICharStatusPanel::Instance) UICharStatusPanel::Instance->StartCharStatusPanel(false);
    Refresh();
}

void UIHomeScene::mClose() {
    ShowPanel(false);
    if (UICharStatusPanel::Instance) UICharStatusPanel::Instance->ClosePanel();
    // The sprites are released before FreeUnused, which could not free pictures that are still in
    // use.
    for (const auto picture : {Home::Room, Home::Character}) Panel[picture].SetSprite({});
    // Without this, the next UpdateHomeSprite would find the level unchanged and leave the room
    // empty.
    homeBGImage_ = -1;
    TheEngine().Resources.FreeUnused();
}

void UIHomeScene::ForceQuit() {
    // Only hides the panel and notes that the exit is meant. The pictures and homeBGImage_ stay
    // until mClose.
    exitConfirmed_ = true;
    ShowPanel(false);
}

}  // namespace sorvane
