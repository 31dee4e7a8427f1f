#include "screens/battle/BattleSceneUI.h"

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
#include "game/GameManager.h"
#include "model/BattlegroundData.h"
#include "model/SinglePlayerData.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/battle/BattleFxModule.h"
#include "screens/battle/BattleParts.h"
#include "screens/battle/CombatSpeechModule.h"
#include "screens/battle/MatrixFxModule.h"
#include "screens/battle/ObjectPool.h"
#include "screens/battle/OpponentSpriteController.h"
#include "screens/battle/PlayerSpriteController.h"
#include "screens/battle/SeedExplosion.h"
#include "screens/battle/UILoseBattle.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/store/UIItemInventory.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/SlideShow.h"
#include "ui/TutorialManager.h"
#include "ui/UICombatantInfo.h"
#include "ui/UIFunction.h"
#include "ui/UINotification.h"

namespace sorvane {

using namespace battle_parts;

BattleModule& BattleSceneUI::Battle() { return BattleEventManager::Instance->Battle(); }
UIElement& BattleSceneUI::HUD() const { return Panel->SubLists[0][Hud]; }

void BattleSceneUI::Note(const std::string& key) { UINotification::AddNoficationRequest(Localization::Get(key)); }

bool BattleSceneUI::IsBattleUIActive() { return Instance && Instance->Panel->Object().Shown() && Instance->HUD().Object().Shown(); }

void BattleSceneUI::SetInventoryAlert(bool IsActive) {
    if (Instance) Instance->HUD().SubLists[0][InventoryAlert].GameObjects[0].SetShown(IsActive);
}

// ---- The scene comes

void BattleSceneUI::OnSceneLoad() {
    Layer = UILayer::Battle;
    const Slots<UIElement>& parts = Panel->SubLists[0];
    parts[Effects].RectTrans[4].Add<battle::ObjectPool>();
    parts[Effects].Object().Add<BattleFxModule>();
    parts[Board].Object().Add<MatrixFxModule>().SetOnTap([](int slot) { Battle().MatrixSlotHit(slot); });
    parts[Opponent].Object().Add<OpponentSpriteController>();
    parts[PlayerFigure].Object().Add<PlayerSpriteController>();
    parts[Speech].Object().Add<CombatSpeechModule>();
    parts[AvatarBanner].Object().Add<SeedExplosion>();
    InitBattleUI();
    InitReinforcementPanel();
}

void BattleSceneUI::InitBattleUI() {
    UIElement& hud = HUD();
    const Slots<UIElement>& parts = hud.SubLists[0];
    for (bool isPlayer : {false, true}) {
        FighterPanel& panel = PanelOf(isPlayer);
        panel.Element = parts[isPlayer ? PlayerPanel : OpponentPanel];
        BindBars(panel, isPlayer ? 1 : 3);
    }
    hud.AddAction(10, [](UIElement&) { SlideShow::StartSlideShowByID(400); });
    parts[OpponentPanel].SetOnClickAction([this](UIElement&) { ViewOpponentInfo(); });
    parts[PlayerPanel].SubLists[1][Commands].SetOnClickAction(
        {[this](UIElement&) { StartReinforcementPanel(); }, [this](UIElement&) { StartRetreat(); },
         [this](UIElement&) { StartInventory(); }, [this](UIElement&) { ShowFighter(Battle().CurrentCombatant(true)); }});
    parts[GroundTab].SetOnClickAction([this](UIElement&) { GetBattleGroundInfo(); });
    parts[GroundInfo].SetOnClickAction([this](UIElement&) {
        UISoundPlayer::Play(UISound::PanelFullExit);
        HUD().SubLists[0][GroundInfo].Object().SetShown(false);
    });
    for (int part : {GroundTab, GroundInfo}) parts[part].Object().SetShown(false);
    hud.Object().SetShown(false);
    for (int banner : {StartBanner, StrikeBanner, KOBanner}) Panel->SubLists[0][banner].Object().SetShown(false);
    ToggleAllSkillPatternFlash(false);
    ToggleHPBarTutorialBlinkLoop(false);
    ToggleMPBarTutorialBlinkLoop(false);
    ToggleCommandBlock(false);
    ResetBattleUI();
}

void BattleSceneUI::ShowStage(bool isShown) {
    if (isShown && !Panel->Object().Shown()) ToFront();
    ShowPanel(isShown);
}

void BattleSceneUI::ToggleCommandBlock(bool isShown) { Panel->GameObjects[CommandBlock].SetShown(isShown); }

// ---- The battle begins and ends

void BattleSceneUI::StartBattleUI() {
    HUD().Object().SetShown(true);
    ResetBattleUI();
    // The opponent's panel waits for its entry, with the values from which its first changes count.
    // A battle that is resumed has nobody yet.
    if (const CombatantRuntime* opponent = Battle().GetCombatant(Battle().CurrentOpponentCombatantID))
        SetHPMP(PanelOf(false), {opponent->HealthMax, opponent->HealthCurrent, opponent->ManaMax, opponent->ManaCurrent});
    PanelOf(false).Element->CanvasGroups[0].SetAlpha(0);
    RefreshReinforcementButton();
    LayerControl->OpenPage(UIStartMenu::Instance, true, true, *this);
}

void BattleSceneUI::ResetBattleUI() {
    for (FighterPanel& panel : panels_) {
        UIFunction::RecycleElements(panel.StatusIcons);
        ClearTeammateTabList(panel);
    }
    StatusIconAutoID = 0;
    PanelOf(true).Element->SubLists[1][PlayerOverflow].Object().SetShown(false);
    PanelOf(false).Element->SubLists[1][OpponentOverflow].Object().SetShown(false);
    PlayerSpriteController::Instance->ResetPanel();
    CombatSpeechModule::Instance->SkipAllDialogues();
    HUD().SubLists[0][GroundInfo].Object().SetShown(false);
}

void BattleSceneUI::CloseBattleUI() {
    Panel->SubLists[0][Helpers].Object().SetShown(false);
    PlayerSpriteController::Instance->ResetPanel();
    HUD().Object().SetShown(false);
    if (TutorialManager::Instance) TutorialManager::Instance->OnBattleEnd();
    CloseEndgamePanel();
}

void BattleSceneUI::CloseEndgamePanel() {
    if (UILoseBattle::Instance) UILoseBattle::Instance->ClosePanel();
}

void BattleSceneUI::mClose() { LogError("Only Force Quit is allowed"); }

void BattleSceneUI::ForceQuit() {
    UIControl::ForceQuit();
    if (TutorialManager::Instance) TutorialManager::Instance->OnBattleEnd();
    if (BattleEventManager::Instance) Battle().ExitBattle();
}

bool BattleSceneUI::CanBeClosePage() {
    for (UIElement* panel : {&HUD().SubLists[0][GroundInfo], &Panel->SubLists[0][Helpers]}) {
        if (!panel->Object().Shown()) continue;
        UISoundPlayer::Play(UISound::PanelFullExit);
        panel->Object().SetShown(false);
        return false;
    }
    if (Battle().CurrentGameState != BattleModule::GameState::Ongoing || UILoseBattle::IsShown())
        Note("BattleScene_RetreatBlock_BattleEnded");
    else if (TutorialManager::Instance && TutorialManager::Instance->IsTutorialOngoing())
        Note("BattleScene_RetreatBlock_Tutorial");
    else
        StartRetreat();
    return false;
}

void BattleSceneUI::StartEndGamePanel(bool WinGame) {
    if (Battle().CurrentGameState == BattleModule::GameState::Inactive) return;  // given up and reported already
    if (WinGame)
        UILoseBattle::Instance->StartWinGamePanel();
    else
        UILoseBattle::Instance->StartLoseBattlePanel(false);
}

void BattleSceneUI::ConfirmLoseGame() {
    GameManager::Instance->ResetResumeBattleAttempCount();
    Battle().OnBattleConcluded();
}

void BattleSceneUI::OnPlayerActionPhaseStart(int RoundNumber) {
    if (TutorialManager::Instance && SinglePlayerData::Instance->CharData)
        TutorialManager::Instance->StartBattleTutorialCheck(*SinglePlayerData::Instance->CharData, RoundNumber);
}

// ---- Commands

void BattleSceneUI::StartRetreat() {
    Confirmation::StartConfirmationWindow("", Localization::Get("BattleScene_Retreat"), [] {
        if (Battle().CurrentGameState == BattleModule::GameState::Ongoing) UILoseBattle::Instance->StartLoseBattlePanel(true);
    });
}

void BattleSceneUI::StartInventory() {
    UIItemInventory::Instance->StartInventoryPanel(ItemUsagePoint::Combat, 2, UIItemInventory::InventoryPage::CharacterMode);
}

void BattleSceneUI::ViewOpponentInfo() {
    if (Battle().CurrentGameState == BattleModule::GameState::Ongoing) ShowFighter(Battle().CurrentCombatant(false));
}

void BattleSceneUI::ShowFighter(CombatantRuntime& combatant) {
    if (const CombatCharData* data = Battle().GetCombatCharData(combatant.CombatantID))
        UICombatantInfo::StartCombatantInfo(combatant, *data);
}

// ---- The battleground

void BattleSceneUI::SetupBattleGround(const BattlegroundData* battlegroundData) {
    Image& ground = Panel->Images[0];
    if (battlegroundData)
        SpriteMaster::GetBGBattleGroundSprite(ground, battlegroundData->BGSpriteID);
    else
        ground.SetSprite(TheEngine().Resources.LoadSprite("Backgrounds/Battle"));
    HUD().SubLists[0][GroundTab].Object().SetShown(battlegroundData && !battlegroundData->ArenaEffects.empty());
}

void BattleSceneUI::GetBattleGroundInfo() {
    UISoundPlayer::Play(UISound::GeneralButton);
    const BattlegroundData* ground = Battle().CurrentBattleGround;
    if (!ground || ground->ArenaEffects.empty()) return UINotification::AddNoficationRequest(Localization::Get("此場境沒有任何戰鬥效果"));
    std::string text;
    for (const ArenaEffectData& effect : ground->ArenaEffects)
        text += (text.empty() ? "" : "\n") + GameText::GetBattleGroundEffect(ground->BattleGroundID, effect);
    UIElement& info = HUD().SubLists[0][GroundInfo];
    info.Labels[0].SetText(ground->Name);
    info.Labels[1].SetText(text);
    info.Object().SetShown(true);
}

}  // namespace sorvane
