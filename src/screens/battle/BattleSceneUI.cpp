/*
 * Wires the battle page to the battle module and shows or hides its parts as a battle begins, runs
 * and ends. OnSceneLoad attaches the figure, effect and speech modules and binds the buttons;
 * StartBattleUI then clears the display and shows it, and CloseBattleUI hides it again. Taps go
 * through callbacks to Battle(), and its CurrentGameState decides whether a retreat, an end panel
 * or a look at the opponent is possible. The two entries of panels_, the opponent's first, get
 * their elements in InitBattleUI, so that has to run before anything that touches a panel.
 */
#include "screens/battle/BattleSceneUI.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "battle/BattleModule.h"
#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/Resources.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "foundation/NumberText.h"
#include "game/GameManagerBattle.h"
#include "layouts/Battle/Battle.h"
#include "model/BattlegroundData.h"
#include "model/SinglePlayerData.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/battle/BattleFxModule.h"
#include "screens/battle/CombatSpeechModule.h"
#include "screens/battle/MatrixFxModule.h"
#include "screens/battle/ObjectPool.h"
#include "screens/battle/OpponentSpriteController.h"
#include "screens/battle/PlayerSpriteController.h"
#include "screens/battle/SeedExplosion.h"
#include "screens/battle/UILoseBattle.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/store/UIItemInventory.h"
#include "server/client/ClientData.h"
#include "simulation/BattleRewards.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/SlideShow.h"
#include "ui/TutorialManager.h"
#include "ui/UICombatantInfo.h"
#include "ui/UIFunction.h"
#include "ui/UINotification.h"

namespace sorvane {

using layouts::Battle::Battle;

// Looked up through the manager at each call and not kept, so BattleEventManager::Instance must
// exist; ForceQuit tests it first. Within the class the name Battle is both this function and the
// layout's type, but before :: the language considers only types and namespaces, so Battle() and
// Battle::Hud do not clash.
BattleModule& BattleSceneUI::Battle() { return BattleEventManager::Instance->Battle(); }
UIElement& BattleSceneUI::HUD() const { return Panel[Battle::Hud]; }

// Takes a key of the localization table, not the finished text.
void BattleSceneUI::Note(const std::string& key) { UINotification::AddNoficationRequest(Localization::Get(key)); }

// Both have to be shown, since ShowStage can bring up the page while the display on it is still
// hidden. Before the page exists the answer is false.
bool BattleSceneUI::IsBattleUIActive() { return Instance && Instance->Panel->Object().Shown() && Instance->HUD().Object().Shown(); }

// Does nothing while there is no page, so callers need not ask first.
void BattleSceneUI::SetInventoryAlert(bool isActive) {
    if (Instance) Instance->HUD()[Battle::InventoryAlert][Battle::RedDot].SetShown(isActive);
}

// ---- The scene comes

void BattleSceneUI::OnSceneLoad() {
    Layer = UILayer::Battle;
    Panel[Battle::Effects][Battle::Numbers].Add<battle::ObjectPool>();
    Panel[Battle::Effects].Object().Add<BattleFxModule>();
    Panel[Battle::Board].Object().Add<MatrixFxModule>().SetOnTap([](int slot) { Battle().MatrixSlotHit(slot); });
    Panel[Battle::Opponent].Object().Add<OpponentSpriteController>();
    Panel[Battle::PlayerFigure].Object().Add<PlayerSpriteController>();
    Panel[Battle::Speech].Object().Add<CombatSpeechModule>();
    Panel[Battle::AvatarBanner].Object().Add<SeedExplosion>();
    // Comes after the modules are added: InitBattleUI ends in ResetBattleUI, which uses
    // PlayerSpriteController::Instance and CombatSpeechModule::Instance.
    InitBattleUI();
    InitReinforcementPanel();
}

void BattleSceneUI::InitBattleUI() {
    UIElement& hud = HUD();
    // PanelOf uses the bool as index, so false fills entry 0, the opponent's, and true entry 1,
    // the player's.
    for (bool isPlayer : {false, true}) {
        FighterPanel& panel = PanelOf(isPlayer);
        panel.Element = hud[isPlayer ? Battle::PlayerPanel : Battle::OpponentPanel];
        BindBars(panel, isPlayer ? 1 : 3);
        panel.Element[Battle::Name].SetTags(false);  // a friend's player chose it
    }
    hud.On(Battle::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Battle); });
    hud[Battle::OpponentPanel][Battle::Title].SetTags(false);
    hud[Battle::OpponentPanel].On(Battle::ViewOpponent, [this] { ViewOpponentInfo(); });
    UIElement& commands = hud[Battle::PlayerPanel][Battle::Commands];
    commands.On(Battle::OpenHelpers, [this] { StartReinforcementPanel(); });
    commands.On(Battle::Retreat, [this] { AskToRetreat(); });
    commands.On(Battle::OpenItems, [this] { StartInventory(); });
    // The fighter is looked up at the tap, not at binding, so the window shows whoever fights for
    // the player at that moment.
    commands.On(Battle::ViewFighter, [this] { ShowFighter(Battle().CurrentCombatant(true)); });
    hud[Battle::GroundTab].On(Battle::ViewGround, [this] { GetBattleGroundInfo(); });
    hud[Battle::GroundInfo].On(Battle::CloseGround, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        HUD()[Battle::GroundInfo].Object().SetShown(false);
    });
    for (const auto part : {Battle::GroundTab, Battle::GroundInfo}) hud[part].Object().SetShown(false);
    hud.Object().SetShown(false);
    ToggleAllSkillPatternFlash(false);
    ToggleHPBarTutorialBlinkLoop(false);
    ToggleMPBarTutorialBlinkLoop(false);
    ToggleCommandBlock(false);
    // Last, because it goes through both panels' elements, which the loop above has set.
    ResetBattleUI();
}

// The page comes to the front only when it was hidden. A second call with true leaves the order of
// the open pages as it is, which is why the old state is read before ShowPanel changes it.
void BattleSceneUI::ShowStage(bool isShown) {
    if (isShown && !Panel->Object().Shown()) ToFront();
    ShowPanel(isShown);
}

void BattleSceneUI::ToggleCommandBlock(bool isShown) { Panel[Battle::CommandBlock].SetShown(isShown); }

// ---- The battle begins and ends

void BattleSceneUI::StartBattleUI() {
    HUD().Object().SetShown(true);
    ResetBattleUI();
    // The opponent's panel waits for its entry, with the values from which its first changes count.
    // A battle that is resumed has nobody yet.
    if (const CombatantRuntime* opponent = Battle().GetCombatant(Battle().CurrentOpponentCombatantID))
        SetHPMP(PanelOf(false), {opponent->HealthMax, opponent->HealthCurrent, opponent->ManaMax, opponent->ManaCurrent});
    // Made transparent rather than hidden, so the bars just set are in place when the panel
    // appears.
    PanelOf(false).Element[Battle::Fade].SetAlpha(0);
    // Tints the button afresh, since it may still be grey from a strike used in the battle before.
    RefreshReinforcementButton();
    UIItemInventory::RefreshNewItemAlert(false);
    LayerControl->OpenPage(UIStartMenu::Instance, true, true, *this);
}

// Runs at loading and at the start of each battle. It clears only what is displayed and leaves the
// battle module alone.
void BattleSceneUI::ResetBattleUI() {
    for (const auto banner : {Battle::StartBanner, Battle::StrikeBanner, Battle::KOBanner}) Panel[banner].Object().SetShown(false);
    for (FighterPanel& panel : panels_) {
        UIFunction::RecycleElements(panel.StatusIcons);
        panel.Element[Battle::Overflow].Object().SetShown(false);
        ClearTeammateTabList(panel);
    }
    // Restarted only after the old icons are recycled, so that no icon of the last battle shares a
    // number with a new one.
    StatusIconAutoID = 0;
    PlayerSpriteController::Instance->ResetPanel();
    CombatSpeechModule::Instance->SkipAllDialogues();
    HUD()[Battle::GroundInfo].Object().SetShown(false);
}

// Hides the display and what lies over it, but not the page itself; that is left to ShowStage.
void BattleSceneUI::CloseBattleUI() {
    Panel[Battle::Helpers].Object().SetShown(false);
    PlayerSpriteController::Instance->ResetPanel();
    HUD().Object().SetShown(false);
    if (TutorialManager::Instance) TutorialManager::Instance->OnBattleEnd();
    CloseEndgamePanel();
}

void BattleSceneUI::CloseEndgamePanel() {
    if (UILoseBattle::Instance) UILoseBattle::Instance->ClosePanel();
}

// An ordinary close changes nothing and leaves a line in the log.
void BattleSceneUI::mClose() { LogError("Only Force Quit is allowed"); }

void BattleSceneUI::ForceQuit() {
    UIControl::ForceQuit();
    if (TutorialManager::Instance) TutorialManager::Instance->OnBattleEnd();
    // Battle() goes through the manager, which may already be gone when the page is forced to
    // quit.
    if (BattleEventManager::Instance) Battle().ExitBattle();
}

void BattleSceneUI::mShow() {
    if (UILoseBattle::IsShown()) UILoseBattle::Instance->ToFront();  // over the top bar, which came back with the battle
}

// Answers false in every case, so the page stays, and takes away one layer per call: the ground's
// description, then the friends' panel, then an open item detail on the end panel. When none of
// these is open it asks about a retreat. With description and friends both open, the first call
// closes the description, the second the friends, and the third asks.
bool BattleSceneUI::CanBeClosePage() {
    for (UIElement* panel : {&HUD()[Battle::GroundInfo], &Panel[Battle::Helpers]}) {
        if (!panel->Object().Shown()) continue;
        UISoundPlayer::Play(UISound::PanelFullExit);
        panel->Object().SetShown(false);
        return false;
    }
    if (!UILoseBattle::IsShown() || !UILoseBattle::Instance->CloseItemDetail()) AskToRetreat();
    return false;
}

// A lost fight passes false to StartLoseBattlePanel, where AskToRetreat passes true for a battle
// given up.
void BattleSceneUI::StartEndGamePanel(bool winGame) {
    if (Battle().CurrentGameState == BattleModule::GameState::Inactive) return;  // given up and reported already
    if (winGame)
        UILoseBattle::Instance->StartWinGamePanel();
    else
        UILoseBattle::Instance->StartLoseBattlePanel(false);
}

void BattleSceneUI::ConfirmLoseGame() {
    GameManagerBattle::Instance->ResetResumeBattleAttempCount();
    Battle().OnBattleConcluded();
}

// Without a character being raised there is no lesson to check, and Character() is not called.
void BattleSceneUI::OnPlayerActionPhaseStart(int roundNumber) {
    if (TutorialManager::Instance && SinglePlayerData::Instance->CharData)
        TutorialManager::Instance->StartBattleTutorialCheck(Character(), roundNumber);
}

// ---- Commands

namespace {

// It counts for the character that is being raised as if the last blow had fallen.
int HealthLostByRetreat() {
    // Reads the loss out of the reward calculation, so the question names the figure that
    // calculation gives. It relies on the first action holding the list of value changes, with
    // Health among them, and on a character being raised, which AskToRetreat tests before calling.
    const std::vector<SystemAction> end = GameSystem::GetSinglePlayerBattleRewards(Tables(), Character(), {}, true, {});
    const auto& changes = std::get<std::vector<ValueUpdate>>(end.front().ObjectValue);
    return std::ranges::find(changes, CharValues::Health, &ValueUpdate::Type)->Value;
}

}  // namespace

void BattleSceneUI::AskToRetreat() {
    if (Battle().CurrentGameState != BattleModule::GameState::Ongoing || UILoseBattle::IsShown())
        return Note("BattleScene_RetreatBlock_BattleEnded");
    if (Battle().IsTutorialMode) return Note("BattleScene_RetreatBlock_Tutorial");  // the lesson is given once
    std::string question = Localization::Get("BattleScene_Retreat");
    // The cost is named only where a character is being raised and the opponent is not a friend's;
    // otherwise the question stands alone.
    if (SinglePlayerData::Instance->CharData && Battle().CurrentSession->Type != BattleType::FriendPVP)
        question += "\n" + Localization::Format("BattleScene_RetreatCost", {ToText(HealthLostByRetreat())});
    Confirmation::StartConfirmationWindow("", question, [] {
        // Asked again because the battle may have ended while the window was open; a late yes then
        // does nothing.
        if (Battle().CurrentGameState == BattleModule::GameState::Ongoing) UILoseBattle::Instance->StartLoseBattlePanel(true);
    });
}

void BattleSceneUI::StartInventory() {
    UIItemInventory::Instance->StartInventoryPanel(ItemUsagePoint::Combat, 2, UIItemInventory::InventoryPage::CharacterMode);
}

void BattleSceneUI::ViewOpponentInfo() {
    // Outside an ongoing battle the tap is ignored without a notice.
    if (Battle().CurrentGameState == BattleModule::GameState::Ongoing) ShowFighter(Battle().CurrentCombatant(false));
}

void BattleSceneUI::ShowFighter(CombatantRuntime& combatant) {
    // A fighter without stored data opens no window.
    if (const CombatCharData* data = Battle().GetCombatCharData(combatant.CombatantID))
        UICombatantInfo::StartCombatantInfo(combatant, *data);
}

// ---- The battleground

void BattleSceneUI::SetupBattleGround(const BattlegroundData* battlegroundData) {
    // Null means a battle without a ground of its own: it gets the common backdrop and no tab.
    Image& ground = Panel[Battle::Ground];
    if (battlegroundData)
        SpriteMaster::GetBGBattleGroundSprite(ground, battlegroundData->BGSpriteID);
    else
        ground.SetSprite(TheEngine().Resources.LoadSprite("Backgrounds/Battle"));
    // The tab shows only when there is an effect to read about. The pointer is tested first, so
    // null is never followed.
    HUD()[Battle::GroundTab].Object().SetShown(battlegroundData && !battlegroundData->ArenaEffects.empty());
}

void BattleSceneUI::GetBattleGroundInfo() {
    UISoundPlayer::Play(UISound::GeneralButton);
    const BattlegroundData* ground = Battle().CurrentBattleGround;
    // Tested here too, since the ground is read from the battle at the tap and not remembered from
    // SetupBattleGround.
    if (!ground || ground->ArenaEffects.empty()) return UINotification::AddNoficationRequest(Localization::Get("此場境沒有任何戰鬥效果"));
    std::string text;
    // The break goes before each line but the first, so three effects give three lines with two
    // breaks and no empty line at the end.
    for (const ArenaEffectData& effect : ground->ArenaEffects)
        text += (text.empty() ? "" : "\n") + GameText::GetBattleGroundEffect(ground->BattleGroundID, effect);
    UIElement& info = HUD()[Battle::GroundInfo];
    info[Battle::GroundName].SetText(ground->Name);
    info[Battle::GroundEffects].SetText(text);
    info.Object().SetShown(true);
}

}  // namespace sorvane
