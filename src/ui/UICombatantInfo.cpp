/*
 * Shows one fighter on a page: name, summary, figures, skills and battle statuses. The ways in all
 * end in OpenFor, which takes the fighter's data and, when there is one, the live combatant. With
 * a combatant, ViewCombatantInfo fills the page with what the battle made of the fighter; without
 * one, the data alone is shown and the statuses are hidden. The arrows call ViewCombatantInfo
 * again for a teammate, starting from combatant_. The tabs don't switch pages but scroll one list
 * to the objects that OnSceneLoad puts into parts_.
 */
#include "ui/UICombatantInfo.h"

#include <algorithm>
#include <cmath>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "battle/BattleModule.h"
#include "battle/effects/StatusEffectRuntime.h"
#include "battle/strikes/SpecialStrikeRuntime.h"
#include "engine/ScrollView.h"
#include "engine/Sequence.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "layouts/Common/SkillInfo.h"
#include "layouts/Dialogs/CombatantInfo.h"
#include "model/CharTemplate.h"
#include "model/CombatFormulas.h"
#include "model/CombatStyles.h"
#include "model/GameData.h"
#include "model/InnerStrengthData.h"
#include "server/client/ClientData.h"
#include "tables/GameText.h"
#include "tables/SkillValues.h"
#include "ui/SlideShow.h"
#include "ui/TutorialManager.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionJobs.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Dialogs::CombatantInfo, layouts::Common::SkillInfo;

namespace {

// The place of the statuses in parts_, and of their tab.
constexpr int kStatusTab = 2;

// Rounds to the nearest whole number, so 12.6 gives 13, while Floor gives 12 and never shows more
// than there is.
std::string Whole(float value) { return ToText(static_cast<int>(std::lround(value))); }
std::string Floor(float value) { return ToText(static_cast<int>(std::floor(value))); }

// The base value, and in colour what the battle added to it.
std::string CombatStatText(float baseValue, float current, bool isPercentage) {
    const char* suffix = isPercentage ? "%" : "";
    // Both values are rounded before they are subtracted, so the base and the change in view add
    // up to the current value. A base of 10.4 and a current 11.6 show 10 and +2; rounding the
    // difference of 1.2 would show +1.
    const int change = static_cast<int>(std::lround(current) - std::lround(baseValue));
    std::string text = Whole(baseValue) + suffix;
    if (change > 0) text += "<color=green>+" + ToText(change) + suffix + "</color>";
    // A negative number brings its own sign, so only a gain needs one written before it.
    if (change < 0) text += "<color=red>" + ToText(change) + suffix + "</color>";
    return text;
}

// A friend who could help is made up only to be shown, and has no team.
bool IsInBattle(const CombatantRuntime& combatant) {
    // The same ID isn't enough. The battle must hold this very object, so a made-up fighter that
    // shares an ID with a real one doesn't count.
    return combatant.Battle && combatant.Battle->GetCombatant(combatant.CombatantID) == &combatant;
}

void ShowLevel(UIElement& slot, int level, bool isCustom) {
    const std::string text = "Lv." + ToText(level);
    slot[SkillInfo::Level].SetText(isCustom ? "<color=yellow>" + text + "</color>" : text);
}

}  // namespace

void UICombatantInfo::OnSceneLoad() {
    Layer = UILayer::Battle;
    // What a friend's game has sent can be anything.
    for (const auto text : {CombatantInfo::Name, CombatantInfo::Title}) Panel[CombatantInfo::NamePanel][text].SetTags(false);
    Panel[CombatantInfo::Summary][CombatantInfo::Description].SetTags(false);
    Panel->On(CombatantInfo::Back, [this] { LayerControl->ClosePage(this); });
    Panel->On(CombatantInfo::Help, [] { SlideShow::StartSlideShowByID(HelpPage::OpponentDetails); });
    Panel->On(CombatantInfo::Previous, [this] { ShowTeammate(false); });
    Panel->On(CombatantInfo::Next, [this] { ShowTeammate(true); });
    // The order must match the numbers that the tabs below give to SnapTo, and kStatusTab.
    parts_[0] = Panel[CombatantInfo::Summary].Object();
    parts_[1] = Panel[CombatantInfo::Combat].Object();
    parts_[2] = Panel[CombatantInfo::StatusesDivider];
    UIFunction::SetTabs(Panel[CombatantInfo::Tabs], {[this] { SnapTo(0); }, [this] { SnapTo(1); }, [this] { SnapTo(2); }});
}

void UICombatantInfo::OnSceneUnload() {
    // The entries in use go back to the pool before it is cleared of their type. The other way
    // round they would return to a pool already cleared.
    UIFunction::RecycleElements(battleStatusTabs_);
    UIObjectPool::ClearSpawnsByType(UIPrefabType::BattleStatusEntry, true);
    ForceQuit();
}

void UICombatantInfo::StartCombatantInfo(const CombatantRuntime& combatant, const CombatCharData& charData) {
    if (!Instance) return;
    // Only this overload asks the tutorial. When the tutorial forbids the click, the page stays
    // shut and a line goes to the log.
    if (TutorialManager::Instance && !TutorialManager::Instance->IsButtonClearToClick())
        return LogInfo("Disable Combatant Info during Tutorial");
    Instance->OpenFor(charData, &combatant);
}

void UICombatantInfo::StartCombatantInfo(const CombatCharData& combatChar) {
    if (Instance) Instance->OpenFor(combatChar, nullptr);
}

// The second number has no effect. An NPC is shown from its data alone, so without statuses or
// arrows, and an unknown ID opens nothing.
void UICombatantInfo::StartCombatantInfo_NPC(int npcID, int) {
    const CombatCharData* npc = Tables().GetNPCCombatant(npcID);
    if (!npc) return LogError("Invalid NPC: " + ToText(npcID));
    StartCombatantInfo(*npc);
}

void UICombatantInfo::OpenFor(const CombatCharData& data, const CombatantRuntime* combatant) {
    UISoundPlayer::Play(UISound::PanelFullStart);
    // The checks stand in this order because Battle may be null, which IsInBattle finds out before
    // TeamOrder is asked. A fighter alone in the team gets no arrows.
    const bool hasTeam = combatant && IsInBattle(*combatant) && combatant->Battle->TeamOrder(combatant->IsPlayerFaction).size() > 1;
    Panel[CombatantInfo::PreviousButton].SetShown(hasTeam);
    Panel[CombatantInfo::NextButton].SetShown(hasTeam);
    Panel[CombatantInfo::Tabs][CombatantInfo::StatusesTab].SetShown(combatant);
    LayerControl->OpenPopUpPage(*this);
    if (combatant) return ViewCombatantInfo(*combatant, data);
    // Forgets the fighter of an earlier opening, so that no teammate is looked for from there.
    combatant_ = nullptr;
    Panel[CombatantInfo::Defeated].SetShown(false);
    // There is no place in a team here, and -1 hides the badge.
    UpdateNamePanel(data, -1);
    UpdateSummary(data);
    UpdateCombatStat(data);
    UpdateCombatSkills(data, nullptr);
    UpdateBattleStatus(nullptr);
    UIFunction::OnTabSelect(Panel[CombatantInfo::Tabs], 0);
    SnapTo(0);
}

// Also runs while the page is open, when an arrow is pressed, so it must set anew whatever differs
// between teammates. The arrows and the statuses tab are left to OpenFor, as they stay the same
// within a team.
void UICombatantInfo::ViewCombatantInfo(const CombatantRuntime& combatant, const CombatCharData& charData) {
    // Only a fighter that the battle holds is remembered. For any other, GetTeammateByOrder finds
    // nobody.
    combatant_ = IsInBattle(combatant) ? &combatant : nullptr;
    Panel[CombatantInfo::Defeated].SetShown(combatant.IsDead());
    UpdateNamePanel(charData, combatant.TeamMemberOrder);
    UpdateSummary(charData);
    UpdateCombatStat(combatant);
    UpdateCombatSkills(charData, &combatant);
    UpdateBattleStatus(&combatant);
    // The tab and the scroll position both go back to the start, or a teammate would appear where
    // the last one was left.
    UIFunction::OnTabSelect(Panel[CombatantInfo::Tabs], 0);
    SnapTo(0);
}

// ---- who it is ----

void UICombatantInfo::UpdateNamePanel(const CombatCharData& data, int teamMemberID) {
    UIElement& panel = Panel[CombatantInfo::NamePanel];
    SpriteMaster::GetCharacterSprite(panel[CombatantInfo::Portrait], data.SpriteID, CharSpriteType::Thumbnail);
    panel[CombatantInfo::Name].SetText(data.DisplayName);
    panel[CombatantInfo::Title].SetText(GameText::GetFighterTitle(data));
    // Places count from 1, so 0 and -1 both hide the badge.
    panel[CombatantInfo::PlaceBadge].SetShown(teamMemberID > 0);
    panel[CombatantInfo::Place].SetText(ToText(teamMemberID));
    // Part of a star counts as a whole one: 3.5 is shown as 4 of 5.
    UIFunction::SetStarPanel(panel[CombatantInfo::Stars], static_cast<int>(std::ceil(data.StarGrade)), 5);
}

void UICombatantInfo::UpdateSummary(const CombatCharData& data) {
    UIElement& summary = Panel[CombatantInfo::Summary];
    summary[CombatantInfo::Faction].SetText(GameText::GetFactionName(data.GuildFaction));
    summary[CombatantInfo::Styles].SetText(GameText::GetCombatStyles(GameSystem::GetCombatStyleList(data.CombatStyles)));
    // A saved fighter was described in the language of whoever saved them, a friend perhaps.
    const CharTemplate* person = Tables().GetCharTemplate(data.CombatantID);
    // The stored text is used only if no template has this ID.
    summary[CombatantInfo::Description].SetText(person ? person->Description : data.Description);
}

// ---- its figures ----

void UICombatantInfo::UpdateCombatStat(const CombatantRuntime& c) {
    // The position in this list picks the label, so the order must be that of the labels and the
    // same in both overloads. Figures with a base and a current value show what the battle
    // changed. The last one is the mean of three chances: 10, 20 and 15 show 15%.
    const std::string values[] = {
        Floor(c.HealthMax),
        Floor(c.ManaMax),
        Floor(c.StartMana),
        Whole(c.InitiativeBase),
        CombatStatText(c.AttackBase, c.AttackCurrent, false),
        CombatStatText(c.EvasionBase, c.EvasionCurrent, false),
        CombatStatText(c.AccuracyBase, c.AccuracyCurrent, false),
        CombatStatText(c.CritDamageModBase, c.CritDamageModCurrent, false),
        CombatStatText(c.MeleeDefenceBase, c.MeleeDefenceCurrent, false),
        CombatStatText(c.WeaponDefenceBase, c.WeaponDefenceCurrent, false),
        CombatStatText(c.DamageReductionBase, c.DamageReductionCurrent, true),
        Whole((c.LuckyAccuracy + c.LuckyCritRate + c.LuckyEvasion) / 3) + "%",
    };
    // The 12 must equal the number of values above. A larger number would read beyond the array.
    for (int i = 0; i < 12; ++i) Panel[CombatantInfo::Combat].Labels[i].SetText(values[i]);
}

void UICombatantInfo::UpdateCombatStat(const CombatCharData& d) {
    // Outside a battle there is nothing to compare with, so each figure is a single value.
    // ManaCurrent stands where the other overload shows StartMana.
    const std::string values[] = {
        Floor(d.HealthMax),
        Floor(d.ManaMax),
        Floor(d.ManaCurrent),
        Whole(d.Initiative),
        Whole(d.Attack),
        Whole(d.Evasion),
        Whole(d.Accuracy),
        Whole(d.CritDamageMod),
        Whole(d.MeleeDefence),
        Whole(d.WeaponDefence),
        Whole(d.DamageReduction) + "%",
        Whole((d.LuckyAcc + d.LuckyCrit + d.LuckyEva) / 3) + "%",
    };
    for (int i = 0; i < 12; ++i) Panel[CombatantInfo::Combat].Labels[i].SetText(values[i]);
}

// ---- its skills ----

void UICombatantInfo::UpdateCombatSkills(const CombatCharData& data, const CombatantRuntime* combatant) {
    const Slots<UIElement>& slots = Panel[CombatantInfo::Skills];
    // The first slot is for the inner strength, the second for the ultimate strike and the rest
    // for the special strikes. The combatant goes along with each skill, and a null one makes the
    // slot use table values.
    ShowInnerStrength(slots[0], {data.InnerStrengthID, data.InnerStrengthLevel, data.ISCustom, combatant});
    ShowStrike(slots[1], {data.UltimateStrikeID, data.UltimateStrikeLevel, data.USCustom, combatant}, true);
    ShowStrike(slots[2], {data.SpecialStrike1_ID, data.SpecialStrike1_Level, data.SS1Custom, combatant}, false);
    ShowStrike(slots[3], {data.SpecialStrike2_ID, data.SpecialStrike2_Level, data.SS2Custom, combatant}, false);
    ShowStrike(slots[4], {data.SpecialStrike3_ID, data.SpecialStrike3_Level, data.SS3Custom, combatant}, false);
}

void UICombatantInfo::ShowInnerStrength(UIElement& slot, const Skill& skill) {
    const InnerStrengthData* data = skill.ID > 0 ? Tables().GetInnerStrength(skill.ID, true) : nullptr;
    // Outside a battle a skill of level 0 is hidden too, while a combatant's is shown at any
    // level. An ID of 0 or less is simply an empty slot, but an ID that the table lacks is also
    // logged.
    const bool isShown = data && (skill.Combatant || skill.Level > 0);
    slot.Object().SetShown(isShown);
    if (skill.ID > 0 && !data) LogError("Invalid IS ID: " + ToText(skill.ID));
    if (!isShown) return;
    slot[SkillInfo::Name].SetText(data->InnerStrengthName);
    slot[SkillInfo::Kind].SetText(GameText::GetInnerStrengthType1(data->InnerStrengthType1));
    // Without a combatant the effect is worked out from the ID and level. In a battle it takes the
    // values the combatant carries, and if there are none, the slot stays in sight and names the
    // ID in place of the effect.
    if (!skill.Combatant)
        slot[SkillInfo::Effect].SetText(GameText::GetInnerStrengthEffectString(skill.ID, skill.Level, false));
    else if (skill.Combatant->ISValues)
        slot[SkillInfo::Effect].SetText(GameText::InsertBattleSkillValues(data->EffectInfo, *skill.Combatant->ISValues));
    else
        slot[SkillInfo::Effect].SetText("Setup Error ID: " + ToText(skill.ID));
    ShowLevel(slot, skill.Level, skill.IsCustom);
    // Strikes use the same kind of slot, so the pieces that have no meaning for an inner strength
    // are hidden.
    slot[SkillInfo::ManaCost].SetShown(false);
    slot[SkillInfo::Pattern].Object().SetShown(false);
    SpriteMaster::GetCombatSkillIcon(slot[SkillInfo::Icon], data->SpriteID);
    UIFunction::SetStarPanel(slot[SkillInfo::Stars], data->StarGrade, 5);
}

void UICombatantInfo::ShowStrike(UIElement& slot, const Skill& skill, bool isUltimate) {
    // Set each time, because the slot may still be hidden or shown for the fighter before.
    slot.Object().SetShown(skill.ID > 0);
    if (skill.ID <= 0) return;
    const SpecialStrikeData* data = Tables().GetSpecialStrike(skill.ID, true);
    const SpecialStrikeRuntime* strike = nullptr;
    if (skill.Combatant) {
        // The ultimate strike has a place of its own, while a special strike is looked up by its
        // ID among those the combatant has.
        if (isUltimate) strike = skill.Combatant->UltimateStrike.get();
        for (const auto& special : skill.Combatant->SpecialStrikes)
            if (!isUltimate && special->SpecialStrikeID == skill.ID) strike = special.get();
    }
    // In a battle the table entry alone won't do: mana cost and pattern come from the live strike,
    // so without one the slot is hidden and the ID logged.
    if (!data || (skill.Combatant && !strike)) {
        slot.Object().SetShown(false);
        return LogError("Invalid SStrike ID: " + ToText(skill.ID));
    }
    slot[SkillInfo::Name].SetText(data->SpecialStrikeName);
    slot[SkillInfo::Kind].SetText(GameText::GetCombatStyle(data->CombatStyle));
    // The effect is worked out from the table and the level, in a battle as well.
    slot[SkillInfo::Effect].SetText(GameText::InsertBattleSkillValues(data->EffectInfo, GetSSValues(*data, skill.Level)));
    const float mana =
        strike ? strike->ManaCost : CombatFormulas::GetManaCost(static_cast<float>(data->ManaCost), data->ManaCostIncrement, skill.Level);
    // The live cost is rounded and the computed one cut off: 12.6 shows 13 in a battle and 12
    // outside.
    slot[SkillInfo::Mana].SetText(strike ? Whole(mana) : Floor(mana));
    ShowLevel(slot, skill.Level, skill.IsCustom);
    slot[SkillInfo::ManaCost].SetShown(true);
    // Only a special strike in a battle has a pattern to show. In all other cases this is null,
    // which hides the places and skips the loop below.
    const StrikePattern* pattern = strike && !isUltimate ? strike->CurrentStrikePattern : nullptr;
    UIElement& places = slot[SkillInfo::Pattern];
    places.Object().SetShown(pattern);
    // Combination lists places from 0 to 8, so one with 0 and 4 colours the first and the fifth.
    // The others are set to white, or they would keep the colours of the strike shown before.
    for (int i = 0; pattern && i < 9; ++i) {
        const bool isPart = std::ranges::find(pattern->Combination, i) != pattern->Combination.end();
        places.Images[i].SetColor(isPart ? Color{1, 0.62f, 0.16f, 1} : Color{1, 1, 1, 1});
    }
    SpriteMaster::GetCombatSkillIcon(slot[SkillInfo::Icon], data->SpriteID);
    UIFunction::SetStarPanel(slot[SkillInfo::Stars], data->StarGrade, 5);
}

// ---- what the battle did to it ----

void UICombatantInfo::UpdateBattleStatus(const CombatantRuntime* combatant) {
    // The page is used again for each fighter, so the entries of the last one go first, even when
    // no combatant follows.
    UIFunction::RecycleElements(battleStatusTabs_);
    parts_[kStatusTab]->SetShown(combatant);
    // The note is shown first and hidden once an entry is added. It therefore stays when every
    // status is passed over in the loop below.
    Panel[CombatantInfo::NoStatuses].SetShown(combatant);
    if (!combatant) return;
    for (const StatusEffectRuntime* status : combatant->BattleStatus) {
        // An inner strength has its own slot among the skills.
        if (status->IsInnerStrength) continue;
        const BattleStatusData* data = Tables().GetBattleStatus(status->BattleStatusID);
        if (!data) {
            LogError("Invalid Battle Status ID: " + ToText(status->BattleStatusID));
            continue;
        }
        UIElement& tab = UIObjectPool::GetUIObject(UIPrefabType::BattleStatusEntry, Panel[CombatantInfo::List]);
        UIFunction::SetupBattleStatusEntry(tab, *status, *data);
        battleStatusTabs_.emplace_back(tab);
        Panel[CombatantInfo::NoStatuses].SetShown(false);
    }
}

// ---- its team ----

void UICombatantInfo::ShowTeammate(bool isNext) {
    const CombatantRuntime* mate = GetTeammateByOrder(isNext);
    const CombatCharData* data = mate ? mate->Battle->GetCombatCharData(mate->CombatantID) : nullptr;
    // With no teammate or no data the page stays as it is, and only the sound tells.
    if (!data) return UISoundPlayer::Play(UISound::GeneralFailure);
    UISoundPlayer::Play(UISound::GeneralButton);
    ViewCombatantInfo(*mate, *data);
    StartTween(PunchScale(Panel[CombatantInfo::NamePanel].Object(), 0.1f, 0.4f, 2));
}

const CombatantRuntime* UICombatantInfo::GetTeammateByOrder(bool isNext) const {
    if (!combatant_ || !combatant_->Battle) return nullptr;
    std::vector<TeamOrder> team = combatant_->Battle->TeamOrder(combatant_->IsPlayerFaction);
    // Sorts its own copy, so the battle's order isn't touched. Members with an equal place keep
    // the order in which they came.
    std::ranges::stable_sort(team, {}, &TeamOrder::Current);
    const auto place = std::ranges::find(team, combatant_->CombatantID, &TeamOrder::CombatantID);
    if (place == team.end()) return nullptr;
    // Wraps round at both ends. Stepping back adds size - 1, as subtracting 1 from an unsigned 0
    // would overflow: in a team of four, back from 0 gives 3 % 4 = 3, and on from 3 gives 4 % 4 =
    // 0.
    const size_t next = static_cast<size_t>(place - team.begin()) + (isNext ? 1 : team.size() - 1);
    return combatant_->Battle->GetCombatant(team[next % team.size()].CombatantID);
}

// ---- the page ----

void UICombatantInfo::SnapTo(int part) {
    const SceneObject& content = Panel[CombatantInfo::List];
    // The parent of the list must be the object that has the ScrollView.
    ScrollView& view = *content.Parent()->Get<ScrollView>();
    const SceneObject& target = *parts_[part];
    // Heights grow upwards, so the top edge is y plus the height. With the list's top at 900 and
    // the target's at 650, the view scrolls down by 250. Part 0 goes to the very start, whatever
    // lies above it in the list.
    const auto topOf = [](const SceneObject& object) { return object.PageRect().y + object.PageRect().height; };
    view.SetPosition({0, part == 0 ? 0 : topOf(content) - topOf(target)});
}

void UICombatantInfo::mClose() {
    UISoundPlayer::Play(UISound::PanelFullExit);
    ShowPanel(false);
}

}  // namespace sorvane
