/*
 * Lets the player put together three strikes, an ultimate and an inner strength on a working copy,
 * and applies them in one go. StartCombatSkillSelection copies the character's choices into
 * loadout_; clicks and level buttons change that copy alone, and ConfirmSkillSelection hands it
 * over, while Back leaves the character as it was. A click on an entry equips it or puts it away
 * where that is allowed, then opens its details. An entry keeps the learned level in IntValue, and
 * a chosen level of -1 stands for that learned level.
 */
#include "screens/characters/UICombatSkillSelection.h"

#include <algorithm>

#include "assets/UISound.h"
#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerChoices.h"
#include "layouts/Characters/CombatSkillSelection.h"
#include "layouts/Characters/SkillDetail.h"
#include "layouts/UIPrefabs/CombatSkillBlock.h"
#include "model/GameData.h"
#include "model/InnerStrengthData.h"
#include "model/SinglePlayerData.h"
#include "model/SkillSlots.h"
#include "model/SpecialStrikeData.h"
#include "screens/characters/UICharacterInfo.h"
#include "server/client/ClientData.h"
#include "tables/Localization.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionSkills.h"
#include "ui/UINotification.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using Parts = layouts::Characters::CombatSkillSelection;
using layouts::Characters::SkillDetail, layouts::UIPrefabs::CombatSkillBlock;

namespace {

using enum CombatSkillSlot;

// What is in use has to be put away first.
void TellSlotTaken() { UINotification::AddNoficationRequest(Localization::Get("SkillSlotTaken")); }

void Refuse(const char* key) { UINotification::Refuse(Localization::Get(key)); }

}  // namespace

// ---- as a page ----

void UICombatSkillSelection::OnSceneLoad() {
    Layer = UILayer::UICommon;
    InitSkillPage();
    Detail()[SkillDetail::Training].SetShown(false);
    Panel->On(Parts::Back, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        HideDetail();
        LayerControl->ClosePage(this);
    });
    Panel->On(Parts::Help, [] { SlideShow::StartSlideShowByID(HelpPage::EquipSkills); });
    Panel->On(Parts::Confirm, [this] { ConfirmSkillSelection(); });
    TabControls().On(Parts::ShowInnerStrengths, [this] { OnTabHit(InnerStrength); });
    TabControls().On(Parts::ShowUltimates, [this] { OnTabHit(Ultimate); });
    TabControls().On(Parts::ShowStrikes, [this] { OnTabHit(SStrikes); });
    Detail().On(SkillDetail::ShowLower, [this] { ChangeLevel(-1); });
    Detail().On(SkillDetail::ShowHigher, [this] { ChangeLevel(1); });
    Detail().On(SkillDetail::BookMark, [this] { BookMarkSkill(); });
}

void UICombatSkillSelection::StartCombatSkillSelection(CombatSkillSlot slot, bool isSinglePlay) {
    // Comes first, since CombatSkills() below picks the character by it.
    isSinglePlay_ = isSinglePlay;
    const CharCombatSkills& own = CombatSkills().Own();
    // From here on the page works with this copy of IDs and levels.
    for (const SkillPlace& equipped : kSkillSlots) At(equipped.Slot) = {own.*equipped.ID, own.*equipped.Level};
    // A negative count becomes 0, with which no strike can be added.
    sStrikeLimit_ = std::max(0, CombatSkills().SStrikeSlotCount());
    // Needs the loadout and the limit from above: the list marks what is equipped, and the count
    // shows both.
    LoadTab(slot);
    UISoundPlayer::Play(UISound::PanelFullStart);
    LayerControl->OpenPopUpPage(*this);
}

void UICombatSkillSelection::mClose() {
    HideDetail();
    ShowPanel(false);
    ClearSkillList();
    UIObjectPool::ClearSpawnsByType(UIPrefabType::CombatSkillBlock, false);
}

// The back key closes the details first.
bool UICombatSkillSelection::CanBeClosePage() {
    if (!IsDetailShown()) return true;
    CloseDetail();
    return false;
}

// ---- the loadout ----

ICharCombatSkills& UICombatSkillSelection::CombatSkills() const {
    // The page keeps no character of its own. In guild mode it takes the one on the character
    // sheet, so the sheet has to hold one while this page is in use.
    if (isSinglePlay_) return SinglePlayerData::Instance->CharData.value();
    return UICharacterInfo::Instance->CurrentGuildChar.value();
}

bool UICombatSkillSelection::IsSkillBookMarked(int id) const { return isSinglePlay_ && SinglePlayerData::Instance->IsSkillBookMarked(id); }

// Looks through all five slots; null means that the skill is not equipped. Ask for IDs above 0, as
// an empty slot holds 0 or less and would be found by that number.
UICombatSkillSelection::Choice* UICombatSkillSelection::FindChoice(int id) {
    const auto choice = std::ranges::find(loadout_, id, &Choice::ID);
    return choice == loadout_.end() ? nullptr : &*choice;
}

// The first three places of the loadout are the strikes; the ultimate and the inner strength lie
// behind them and are left out.
bool UICombatSkillSelection::IsSStrikeEquipped(int id) const {
    return std::any_of(loadout_.begin(), loadout_.begin() + 3, [id](const Choice& choice) { return choice.ID == id; });
}

// An ID of 0 or below counts as empty, which covers the -1 that Equip writes into a freed slot.
int UICombatSkillSelection::GetActiveSSCount() const {
    return static_cast<int>(std::count_if(loadout_.begin(), loadout_.begin() + 3, [](const Choice& choice) { return choice.ID > 0; }));
}

// ---- tabs ----

void UICombatSkillSelection::OnTabHit(CombatSkillSlot slot) {
    if (!CanSwitchTabOrConfirm()) return;
    UISoundPlayer::Play(UISound::TabControlHit);
    LoadTab(slot);
}

// Stops at the first thing missing, so the player gets one message at a time. The strikes aren't
// asked for and may stay empty.
bool UICombatSkillSelection::CanSwitchTabOrConfirm() {
    if (At(InnerStrength).ID <= 0) return Refuse("SetInnerStrength"), false;
    if (At(Ultimate).ID <= 0) return Refuse("SetUltimate"), false;
    return true;
}

// Ultimates and strikes draw on the same list of skills; they differ in what is locked and in
// which slot a click fills.
void UICombatSkillSelection::LoadTab(CombatSkillSlot slot) {
    // The details belong to an entry of the old list, so they go before the list is cleared.
    HideDetail();
    currentSelectionType_ = slot;
    ClearSkillList();
    const bool isInnerStrength = slot == InnerStrength;
    const GameData& tables = Tables();
    for (const auto& [id, level] : isInnerStrength ? CombatSkills().GetISSelection() : CombatSkills().GetSSSelection()) {
        const InnerStrengthData* innerStrength = isInnerStrength ? tables.GetInnerStrength(id, true) : nullptr;
        const SpecialStrikeData* strike = isInnerStrength ? nullptr : tables.GetSpecialStrike(id, true);
        if (!innerStrength && !strike) {
            LogInfo("there is no martial art " + ToText(id));
            continue;
        }
        // From here on everything goes by the ID of the row, so that loadout, bookmark and details
        // speak of the same skill.
        const int rowId = innerStrength ? innerStrength->InnerStrengthID : strike->SpecialStrikeID;  // another one may stand in
        UIElement* tab = AddSkillTab(rowId);
        if (!tab) continue;
        const Choice* choice = FindChoice(rowId);
        // -1 both for a skill that isn't equipped and for one without a chosen level: the learned
        // one counts in either case.
        const int chosenLevel = choice ? choice->Level : -1;
        if (innerStrength) {
            UIFunction::SetupSelectionInnerStrengthTab(
                *tab, *innerStrength, level, IsSkillBookMarked(rowId), choice, [this](UIElement& entry) { OnInnerStrengthSelected(entry); },
                chosenLevel);
        } else {
            // A strike can't be the ultimate and fill a strike slot at once, so each tab locks
            // what the other one uses. With 12 as the ultimate, 12 is locked among the strikes.
            const bool isLocked = slot == Ultimate ? IsSStrikeEquipped(rowId) : rowId == At(Ultimate).ID;
            UIFunction::SetupSelectionSpecialStrikeTab(
                *tab, *strike, level, IsSkillBookMarked(rowId), choice, [this](UIElement& entry) { OnSpecialStrikeSelected(entry); },
                isLocked, chosenLevel);
        }
        // The level setter takes this as the upper limit. It has to be set for each entry, since a
        // pooled one may carry the level of another skill.
        tab->IntValue = level;
        if (IsSkillBookMarked(rowId)) ToTop(*tab);
    }
    UpdateCount();
    UIFunction::OnTabSelect(TabControls(), slot == InnerStrength ? 0 : slot == Ultimate ? 1 : 2);
}

void UICombatSkillSelection::UpdateCount() {
    // Strikes are counted against the unlocked slots, such as 2 of 3. The other two kinds have a
    // single slot, so they show 0 or 1 of 1.
    if (currentSelectionType_ == SStrikes) return SetUsageBar("SS_Equiped", GetActiveSSCount(), sStrikeLimit_);
    SetUsageBar(currentSelectionType_ == Ultimate ? "Ultimate_Equiped" : "IS_Equiped", At(currentSelectionType_).ID > 0, 1);
}

// ---- choosing. Whatever comes of it, the player sees what the skill does ----

void UICombatSkillSelection::OnInnerStrengthSelected(UIElement& entry) {
    // The toggle goes before the details, because UpdateLevelSetter offers the level buttons only
    // for a skill that is in the loadout by then.
    ToggleSingleSlot(entry, At(InnerStrength));
    StartDetailPanel(entry);
}

void UICombatSkillSelection::OnSpecialStrikeSelected(UIElement& entry) {
    const int id = entry.EntryID;
    if (currentSelectionType_ == SStrikes) {
        // A strike in use on the other tab is refused with its reason and leaves the loadout
        // alone; its details still open below.
        id == At(Ultimate).ID ? Refuse("SkillUsedInUltimate") : ToggleSStrike(entry);
    } else {
        IsSStrikeEquipped(id) ? Refuse("SkillUsedInSStrike") : ToggleSingleSlot(entry, At(Ultimate));
    }
    StartDetailPanel(entry);
}

// The same skill again empties the slot, and an empty slot takes the new one. A slot with another
// skill is never swapped: the player has to put that one away first.
void UICombatSkillSelection::ToggleSingleSlot(UIElement& entry, Choice& slot) {
    if (slot.ID == entry.EntryID)
        Equip(entry, slot, false);
    else if (slot.ID <= 0)
        Equip(entry, slot, true);
    else
        TellSlotTaken();
}

void UICombatSkillSelection::ToggleSStrike(UIElement& entry) {
    // Asked before the limit, or nothing could be put away once all slots are full. FindChoice
    // can't be null here, as the strike was just found among the first three.
    if (IsSStrikeEquipped(entry.EntryID)) return Equip(entry, *FindChoice(entry.EntryID), false);
    // The limit counts, not the free places: with two slots unlocked and two strikes equipped, the
    // third place is free but stays closed.
    if (GetActiveSSCount() >= sStrikeLimit_) return TellSlotTaken();
    // Takes the first gap. If the first of three strikes was put away, the next one chosen goes to
    // its place and the others don't move.
    const auto free = std::find_if(loadout_.begin(), loadout_.begin() + 3, [](const Choice& choice) { return choice.ID <= 0; });
    if (free != loadout_.begin() + 3) Equip(entry, *free, true);
}

void UICombatSkillSelection::Equip(UIElement& entry, Choice& slot, bool isEquipped) {
    // The level goes back to -1 both ways, so a skill that is equipped again starts at its learned
    // level and forgets an earlier choice.
    slot = {isEquipped ? entry.EntryID : -1, -1};
    UpdateUISkillTabLevel(entry, -1);
    UIFunction::ToggleCombatSkillSelection(entry, isEquipped, false);
    // Counts from the loadout, so it has to follow the change of the slot.
    UpdateCount();
}

// ---- the details, and the level at which the skill fights ----

void UICombatSkillSelection::StartDetailPanel(UIElement& entry) {
    UISoundPlayer::Play(UISound::ItemSelection);
    HighlightSelection(entry.EntryID);
    // Set before the calls below, which look up the row, the entry and the bookmark by this ID.
    CurrentSkillID = entry.EntryID;
    if (currentSelectionType_ == InnerStrength)
        ShowSkill(*Tables().GetInnerStrength(CurrentSkillID));
    else
        ShowSkill(*Tables().GetSpecialStrike(CurrentSkillID));
    SetUILevelInfo(entry.IntValue, -1);
    UpdateLevelSetter();
    ToggleSkillBookMarkIcon(IsSkillBookMarked(CurrentSkillID));
    ShowDetail(CurrentSkillID);
}

// CurrentSkillID has to be of the kind the current tab lists, since the tab decides in which table
// it is looked up.
void UICombatSkillSelection::SetUILevelInfo(int level, int referenceLevel) {
    if (currentSelectionType_ == InnerStrength)
        SetLevelInfo(*Tables().GetInnerStrength(CurrentSkillID), level, referenceLevel);
    else
        SetLevelInfo(*Tables().GetSpecialStrike(CurrentSkillID), level, referenceLevel);
}

// The buttons show only for an equipped skill and only where there is room. With 5 learned and
// none chosen, just the lower one shows; at 3 both do; at 1 just the higher one.
void UICombatSkillSelection::UpdateLevelSetter() {
    const Choice* choice = FindChoice(CurrentSkillID);
    const int own = FindSkillTab(CurrentSkillID)->IntValue, level = choice && choice->Level != -1 ? choice->Level : own;
    Detail()[SkillDetail::LowerButton].Object().SetShown(choice && level > 1);
    Detail()[SkillDetail::HigherButton].Object().SetShown(choice && level < own);
}

void UICombatSkillSelection::ChangeLevel(int step) {
    UIElement& entry = *FindSkillTab(CurrentSkillID);
    Choice* choice = FindChoice(CurrentSkillID);
    if (!choice) return LogError("the level of " + ToText(CurrentSkillID) + " can't be set: it is not equipped");
    // Counts from the level in force: with 5 learned and none chosen, a step of -1 gives 4.
    const int own = entry.IntValue, level = (choice->Level == -1 ? own : choice->Level) + step;
    // The level stays between 1 and the learned one; a step beyond changes nothing and makes no
    // sound.
    if (level < 1 || level > own) return;
    UISoundPlayer::Play(step > 0 ? UISound::IndexUp : UISound::IndexDown);
    // Back at the learned level, -1 is stored and not the number. With 5 learned, going from 4 to
    // 5 stores -1, so the skill will rise with later training instead of staying at 5.
    choice->Level = level == own ? -1 : level;
    SetUILevelInfo(level, own);
    UpdateUISkillTabLevel(entry, choice->Level);
    UpdateLevelSetter();
}

// Follows the same rule as the slot on the character sheet: yellow for a chosen level, plain for
// the learned one.
void UICombatSkillSelection::UpdateUISkillTabLevel(UIElement& entry, int chosenLevel) {
    entry[CombatSkillBlock::Level].SetText(chosenLevel == -1 ? "LV." + ToText(entry.IntValue)
                                                             : "<color=yellow>LV." + ToText(chosenLevel) + "</color>");
}

void UICombatSkillSelection::BookMarkSkill() {
    if (!isSinglePlay_) return;  // the guild keeps no bookmarks
    // The ID is captured, because the player may look at another skill by the time the answer
    // comes, and the mark belongs to the one that was clicked.
    GameManagerChoices::Instance->SetBookMarkCombatSkill(
        CurrentSkillID, WhileHere([this, id = CurrentSkillID](bool isBookMarked) { SetBookMarkImage(id, isBookMarked); }));
}

void UICombatSkillSelection::ConfirmSkillSelection() {
    if (!CanSwitchTabOrConfirm()) return;
    // The names go by position, so they have to keep the order of the loadout: three strikes,
    // ultimate, inner strength.
    const auto& [skill1, skill2, skill3, ultimate, innerStrength] = loadout_;
    // A free slot is passed on with its ID of 0 or below, and a level of -1 as it is, so the
    // receiver has to know both meanings.
    GameManagerChoices::Instance->SetCombatSkillsAction(CombatSkills(), innerStrength.ID, ultimate.ID, {skill1.ID, skill2.ID, skill3.ID},
                                                        innerStrength.Level, ultimate.Level, {skill1.Level, skill2.Level, skill3.Level},
                                                        WhileHere([this] {
                                                            HideDetail();
                                                            LayerControl->ClosePage(this);
                                                            // The sheet reads its slots from the character and
                                                            // not from this page, so it can be redrawn only in
                                                            // this callback and not right after the request.
                                                            UICharacterInfo::Instance->RefreshCombatSkillSlotsInfo();
                                                        }));
}

}  // namespace sorvane
