/*
 * Lists one kind of the character's martial arts at a time and spends experience to raise the
 * chosen one by a level. The three kinds share one path: KindOf supplies the skill map, room
 * counts, captions and handlers of a kind, and WithRow finds the table row and hands it to generic
 * code. ShowSkills fills the list and keeps each level in its tab's IntValue; a tap leads through
 * OnSkillSelected to StartDetailPanel, and ConfirmTraining checks and starts the upgrade. The
 * detail methods read currentSkillType_, CurrentSkillID and that IntValue, so the list has to
 * stand while they run.
 */
#include "screens/characters/UICombatTraining.h"

#include <algorithm>

#include "assets/UISound.h"
#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerChoices.h"
#include "game/GameManagerRecords.h"
#include "game/GameManagerStamina.h"
#include "layouts/Characters/CombatTraining.h"
#include "layouts/Characters/SkillDetail.h"
#include "model/Capacities.h"
#include "model/CombatFormulas.h"
#include "model/FoundationTechData.h"
#include "model/GameData.h"
#include "model/InnerStrengthData.h"
#include "model/SinglePlayerData.h"
#include "model/SpecialStrikeData.h"
#include "server/client/ClientData.h"
#include "tables/Localization.h"
#include "ui/CombatSkillViewer.h"
#include "ui/SlideShow.h"
#include "ui/TutorialManager.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionSkills.h"
#include "ui/UINotification.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Characters::CombatTraining, layouts::Characters::SkillDetail;

namespace {

bool IsBookMarked(int id) { return SinglePlayerData::Instance->IsSkillBookMarked(id); }

// Runs the action with the row of a skill, whatever its kind. False when there is none.
template <class Action>
bool WithRow(CombatSkillType type, int id, const Action& action) {
    // The action is compiled against all three row types, so it may use only fields that they
    // share or overloads such as IdOf. The result tells whether a row was found, not whether the
    // action did anything with it.
    const GameData& tables = Tables();
    const auto run = [&action](const auto* row) {
        if (row) action(*row);
        return row != nullptr;
    };
    switch (type) {
        case CombatSkillType::SpecialStrike: return run(tables.GetSpecialStrike(id, true));
        case CombatSkillType::InnerStrength: return run(tables.GetInnerStrength(id, true));
        default: return run(tables.GetFoundationTech(id));
    }
}

// The three tables name their id field differently; these overloads give the generic lambdas one
// name for it.
int IdOf(const FoundationTechData& row) { return row.FoundationTechID; }
int IdOf(const InnerStrengthData& row) { return row.InnerStrengthID; }
int IdOf(const SpecialStrikeData& row) { return row.SpecialStrikeID; }

void SetupTab(UIElement& tab, const FoundationTechData& row, int level, const UIElement::Action& action) {
    UIFunction::SetupSelectionFoundationTechTab(tab, row, level, IsBookMarked(IdOf(row)), action);
}
void SetupTab(UIElement& tab, const InnerStrengthData& row, int level, const UIElement::Action& action) {
    UIFunction::SetupSelectionInnerStrengthTab(tab, row, level, IsBookMarked(IdOf(row)), false, action);
}
void SetupTab(UIElement& tab, const SpecialStrikeData& row, int level, const UIElement::Action& action) {
    UIFunction::SetupSelectionSpecialStrikeTab(tab, row, level, IsBookMarked(IdOf(row)), false, action);
}

}  // namespace

// One of the three tabs.
struct UICombatTraining::Kind {
    CombatSkillType Type;
    // Skill id to level, as ShowSkills walks it.
    OrderedMap<int, int> CharData::*Skills;
    // Capacity and Usage are compared in ConfirmTraining, which goes on only while usage is below
    // capacity.
    int (*Capacity)(const CharData& charData, const GameData& gameData);
    int (*Usage)(const CharData& charData, const GameData& gameData);
    const char* UsageCaption;
    SystemText FullNote;
    bool (GameManagerRecords::*HasNew)(const CharData& charData);
    void (GameManagerChoices::*Train)(int skillID);
};

const UICombatTraining::Kind& UICombatTraining::KindOf(CombatSkillType type) {
    using namespace GameSystem;
    using Records = GameManagerRecords;
    using Choices = GameManagerChoices;
    // Built once and kept until the program ends, so the reference that ConfirmTraining holds
    // outlives the closing of the page. The lambdas capture nothing, which lets them serve as
    // plain function pointers, and they drop the tables argument to fit the signature of Usage.
    static const Kind kinds[] = {
        {CombatSkillType::FoundationTech, &CharData::FoundationTechs, GetCharFoundationCapacity, GetCharFoundationUsage, "FT_TotalLevel",
         SystemText::Home_TrainingToolCapacityBlock, &Records::HasNewFoundationTechAlert, &Choices::FoundationTechUpgrade},
        {CombatSkillType::SpecialStrike, &CharData::SpecialStrikes, GetCharSpecialStrikeCapacity,
         [](const CharData& charData, const GameData&) { return GetCharSpecialStrikeUsage(charData); }, "SS_TotalLevel",
         SystemText::Home_TrainingRoomCapacityBlock, &Records::HasNewSpecialStrikeAlert, &Choices::SpecialStrikeUpgrade},
        {CombatSkillType::InnerStrength, &CharData::InnerStrengths, GetCharInnerStrengthCapacity,
         [](const CharData& charData, const GameData&) { return GetCharInnerStrengthUsage(charData); }, "IS_TotalLevel",
         SystemText::Home_ChiRoomCapacityBlock, &Records::HasNewInnerStrengthAlert, &Choices::InnerStrengthUpgrade},
    };
    // The index follows the order of the entries above: 0 techniques, 1 strikes, 2 inner
    // strengths. Another type falls to 0, just as WithRow falls back to the techniques.
    return kinds[type == CombatSkillType::SpecialStrike ? 1 : type == CombatSkillType::InnerStrength ? 2 : 0];
}

// ---- as a page ----

void UICombatTraining::OnSceneLoad() {
    Layer = UILayer::GameAction;
    InitSkillPage();
    Panel->On(CombatTraining::Back, [this] { ExitTrainingPanel(true); });
    Panel->On(CombatTraining::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Training); });
    TabControls().On(CombatTraining::ShowTechniques, [this] { ShowSkills(CombatSkillType::FoundationTech); });
    TabControls().On(CombatTraining::ShowStrikes, [this] { ShowSkills(CombatSkillType::SpecialStrike); });
    TabControls().On(CombatTraining::ShowInnerStrengths, [this] { ShowSkills(CombatSkillType::InnerStrength); });
    Detail().On(SkillDetail::Train, [this] { ConfirmTraining(); });
    // Makes a handler for a fixed step. CurrentViewLevel is read at the press, not here, and the
    // limits are left to ViewLevel: at level 1 a step of -1 asks for level 0 and changes nothing.
    const auto browse = [this](int step) {
        return [this, step] {
            UISoundPlayer::Play(UISound::GeneralButton);
            ViewLevel(CurrentViewLevel + step);
        };
    };
    Detail().On(SkillDetail::ShowLower, browse(-1));
    Detail().On(SkillDetail::ShowHigher, browse(1));
    Detail().On(SkillDetail::BookMark, [this] { ToggleBookMarkSkill(); });
    Detail().On(SkillDetail::Browse, [this] { BrowseCombatSkillLevels(); });
}

void UICombatTraining::StartCombatTrainingPanel_SinglePlay() { LayerControl->OpenPopUpPage(*this); }

void UICombatTraining::ExitTrainingPanel(bool isTap) {
    // The tutorial can hold back a tap but not a call from code: ConfirmTraining uses the default
    // false and gets past this check.
    if (isTap && TutorialManager::Instance && !TutorialManager::Instance->IsButtonClearToClick()) return;
    if (isTap) UISoundPlayer::Play(UISound::PanelFullExit);
    HideDetail();
    LayerControl->ClosePage(this);
}

void UICombatTraining::Open() {
    ShowPanel(true);
    // Opening starts at the strikes, whichever tab was shown last.
    ShowSkills(CombatSkillType::SpecialStrike);
    RefreshTabControlAlerts();
}

void UICombatTraining::mShow() {
    ShowPanel(true);
    // Undoes what BrowseCombatSkillLevels does to the details; otherwise they would stay
    // transparent and deaf to taps.
    Detail()[SkillDetail::Fade].SetAlpha(1);
    Detail()[SkillDetail::Fade].SetInteractable(true);
    RefreshTabControlAlerts();
}

void UICombatTraining::mClose() {
    ShowPanel(false);
    ClearSkillList();
    UIObjectPool::ClearSpawnsByType(UIPrefabType::CombatSkillBlock, false);
}

void UICombatTraining::ForceQuit() {
    // This way does not pass through LayerControl, so both the details and the list are put away
    // here.
    HideDetail();
    mClose();
}

// The back key closes the details first.
bool UICombatTraining::CanBeClosePage() {
    if (!IsDetailShown()) return true;
    // The false keeps the page itself open, so leaving it takes a second press.
    CloseDetail();
    return false;
}

void UICombatTraining::OnDetailClosed() {
    if (TutorialManager::Instance) TutorialManager::Instance->Home_Day5_OnFTListLoad();
}

// ---- the grid ----

void UICombatTraining::RefreshTabControlAlerts() {
    using enum CombatSkillType;
    // The types below stand in the order of the tab objects, the same 0, 1, 2 as in KindOf and
    // ShowSkills.
    int tab = 0;
    for (const CombatSkillType type : {FoundationTech, SpecialStrike, InnerStrength})
        TabControls().GameObjects[tab++].SetShown((*GameManagerRecords::Instance.*KindOf(type).HasNew)(Character()));
}

void UICombatTraining::ShowSkills(CombatSkillType type) {
    // The details belong to a tab of the old list, so they go before that list is cleared.
    HideDetail();
    currentSkillType_ = type;
    UISoundPlayer::Play(UISound::TabControlHit);
    UIFunction::OnTabSelect(TabControls(), type == CombatSkillType::FoundationTech ? 0 : type == CombatSkillType::SpecialStrike ? 1 : 2);
    ClearSkillList();
    const Kind& kind = KindOf(type);
    for (const auto& [id, level] : Character().*kind.Skills) {
        const bool isKnown = WithRow(type, id, [&, level = level](const auto& row) {
            const int rowId = IdOf(row);  // another one may stand in
            UIElement* tab = AddSkillTab(rowId);
            // Leaving here still counts as known, because the row exists; the log line below is
            // for ids without a row.
            if (!tab) return;
            SetupTab(*tab, row, level, [this](UIElement& entry) { OnSkillSelected(entry); });
            // StartDetailPanel, ViewLevel and ConfirmTraining take the character's own level from
            // here.
            tab->IntValue = level;
            if (IsBookMarked(rowId)) ToTop(*tab);
            if (!GameManagerRecords::Instance->HasCombatSkillBeenInspected(rowId)) UIFunction::SetCombatSkillTabAlert(*tab, true);
        });
        if (!isKnown) LogInfo("there is no martial art " + ToText(id));
    }
    // Runs after the tabs are in place, so that the action can look up its target among them.
    if (type == CombatSkillType::FoundationTech) RunOnce(onFTListLoaded_);
    const GameData& tables = Tables();
    SetUsageBar(kind.UsageCaption, kind.Usage(Character(), tables), kind.Capacity(Character(), tables));
}

void UICombatTraining::OnSkillSelected(UIElement& entry) {
    UISoundPlayer::Play(UISound::ItemSelection);
    HighlightSelection(entry.EntryID);
    StartDetailPanel(entry.EntryID);
    UIFunction::SetCombatSkillTabAlert(entry, false);
    if (GameManagerRecords::Instance->MarkInspectedCombatSkill(entry.EntryID)) RefreshTabControlAlerts();
}

// ---- the details ----

void UICombatTraining::StartDetailPanel(int skillID) {
    // Set first, because ViewLevel finds its tab and its row through it.
    CurrentSkillID = skillID;
    const int level = FindSkillTab(skillID)->IntValue;
    WithRow(currentSkillType_, skillID, [&](const auto& row) {
        ShowSkill(row);
        // Starts at the level that training would give: a skill at 3 opens on 4, while one at 10
        // of 10 stays on 10.
        ViewLevel(std::min(level + 1, row.MaxLevel));
        // The price is for the next level. At the maximum it is still worked out, but the lines
        // below hide it together with the button.
        Detail()[SkillDetail::Price].SetText(ToText(CombatFormulas::GetExpRequirement(row.ExpBase, row.ExpIncrement, level + 1)));
        Detail()[SkillDetail::PricePart].SetShown(level < row.MaxLevel);
        Detail()[SkillDetail::TrainButton].Object().SetShown(level < row.MaxLevel);
    });
    ToggleSkillBookMarkIcon(IsBookMarked(skillID));
    ShowDetail(skillID);
    if (TutorialManager::Instance) TutorialManager::Instance->Home_Day5_OnSkillClicked(skillID);
}

void UICombatTraining::ViewLevel(int level) {
    const int own = FindSkillTab(CurrentSkillID)->IntValue;
    WithRow(currentSkillType_, CurrentSkillID, [&](const auto& row) {
        // The browse buttons rely on this check: a level outside 1 to MaxLevel leaves the display
        // as it is.
        if (level < 1 || level > row.MaxLevel) return;
        SetLevelInfo(row, level, own);
        Detail()[SkillDetail::LowerButton].Object().SetShown(level != 1);
        Detail()[SkillDetail::HigherButton].Object().SetShown(level != row.MaxLevel);
    });
}

void UICombatTraining::BrowseCombatSkillLevels() {
    Detail()[SkillDetail::Fade].SetAlpha(0);
    Detail()[SkillDetail::Fade].SetInteractable(false);
    // The viewer is given one less than the level shown, so level 1 goes in as 0.
    CombatSkillViewer::StartCombatSkillViewer(CurrentSkillID, "", CurrentViewLevel - 1);
}

void UICombatTraining::ToggleBookMarkSkill() {
    UISoundPlayer::Play(UISound::TabControlHit);
    // The id is captured at the press, since another skill may be current by the time the callback
    // runs.
    GameManagerChoices::Instance->SetBookMarkCombatSkill(
        CurrentSkillID, WhileHere([this, id = CurrentSkillID](bool isBookMarked) { SetBookMarkImage(id, isBookMarked); }));
}

// ---- training ----

void UICombatTraining::ConfirmTraining() {
    if (!GameManagerStamina::HasStamina(1)) return;
    const Kind& kind = KindOf(currentSkillType_);
    const GameData& tables = Tables();
    // Read before the page closes, because mClose clears the list that holds the tab.
    const int level = FindSkillTab(CurrentSkillID)->IntValue;
    int maxLevel = 0, cost = 0;
    // Without a row maxLevel stays 0, and the check below then stops the training.
    WithRow(currentSkillType_, CurrentSkillID, [&](const auto& row) {
        maxLevel = row.MaxLevel;
        cost = CombatFormulas::GetExpRequirement(row.ExpBase, row.ExpIncrement, level + 1);
    });
    if (level >= maxLevel) return LogInfo("Upgrade failed, exceed Max Level avaliably");
    // Full already refuses: with a capacity of 20, a usage of 19 passes and 20 does not.
    if (kind.Usage(Character(), tables) >= kind.Capacity(Character(), tables))
        return UINotification::Refuse(Localization::Get(kind.FullNote));
    // Experience equal to the cost is enough.
    if (Character().Exp() < cost) return UINotification::Refuse(Localization::Get(SystemText::System_NotEnoughExp));
    // Placed after the last check, so a refused attempt does not use up the one run of this
    // action.
    RunOnce(onSkillUpgrade_);
    // Copied before the exit, so that the log and the training call do not depend on page state
    // after closing.
    const int id = CurrentSkillID;
    ExitTrainingPanel();
    LogInfo("[Skill ID " + ToText(id) + "] Upgrade Exp Cost: " + ToText(cost));
    (*GameManagerChoices::Instance.*kind.Train)(id);
}

}  // namespace sorvane
