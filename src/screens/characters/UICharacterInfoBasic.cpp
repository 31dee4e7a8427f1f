/*
 * Fills the basic tab: summary, livelihood, combat stats and the list of conditions.
 * StartBasicInfo takes one of two paths by the mode, and livelihood and conditions are filled in
 * single play alone. The helpers turn a character into a vector of finished texts, which SetLabels
 * writes by position, so the order within each vector has to match the labels of the layout. Both
 * versions of CombatStatsOf fill the same twelve labels and have to be changed together.
 */
#include <algorithm>

#include "engine/ScrollView.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "layouts/Characters/BasicTab.h"
#include "model/Capacities.h"
#include "model/CharStatus.h"
#include "model/CharTemplate.h"
#include "model/CombatStats.h"
#include "model/CombatStyles.h"
#include "model/CompanyData.h"
#include "model/GameData.h"
#include "model/TournamentData.h"
#include "screens/characters/UICharacterInfo.h"
#include "server/client/ClientData.h"
#include "simulation/Economy.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionJobs.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Characters::BasicTab;

namespace {

// Text i goes to label i, so the block needs at least as many labels as there are texts. Labels
// past the last text are not touched.
void SetLabels(UIElement& block, const std::vector<std::string>& texts) {
    for (int i = 0; i < static_cast<int>(texts.size()); ++i) block.Labels[i].SetText(texts[static_cast<size_t>(i)]);
}

void ShowSummary(UIElement& tab, const std::string& age, const std::string& styles, const std::string& description) {
    UIElement& summary = tab[BasicTab::Summary];
    summary[BasicTab::Age].SetText(age);
    summary[BasicTab::Styles].SetText(styles);
    summary[BasicTab::Description].SetText(description);
}

// Adds up the counts and ignores the ids: {7: 2, 9: 3} gives 5, and an empty map gives 0.
int Total(const OrderedMap<int, int>& values) {
    int total = 0;
    for (const auto& [id, value] : values) total += value;
    return total;
}

std::string Whole(float value) { return ToFixedText(static_cast<double>(value), 0); }
// A value of the character, and what its condition adds or takes.
std::string WithAddOn(float base, float addOn) { return Whole(base) + GameText::GetColoredInt(addOn); }

std::string DaySalary(const CharData& character, const CompanyData& company) {
    // The regular salary depends on company and rank alone, the real one on the character too.
    // Just the difference is coloured: with 120 regular and 135 real, the text is $120 followed by
    // the coloured 15.
    const int regular = UIFunction::GetDaySalary(company, character.JobRank);
    const int salary = GameSystem::FindDaySalaryAmount(character, company, Tables().GetBaseDaySalary(character.JobRank));
    return "$" + ToText(regular) + GameText::GetColoredInt(static_cast<float>(salary - regular));
}

// Twelve texts in the order of the labels. Without a company, job title and salary become empty
// texts instead of being left out, or the ten behind them would move up to the wrong labels.
std::vector<std::string> LivelihoodOf(const CharData& character) {
    const GameData& tables = Tables();
    const CompanyData* company = tables.GetCompanyData(character.CompanyID);
    // At least 1, so that an empty tournament table doesn't lead to a division by zero. With 3
    // entries of the character and 8 tournaments the share is 3 / 8 * 100 = 37.5.
    const int tournaments = std::max(1, static_cast<int>(tables.TournamentDict->size()));
    const float tournamentShare = static_cast<float>(character.TournamentData.size()) / static_cast<float>(tournaments) * 100;
    return {
        company ? GameText::GetJobTitle(company->Industry, character.JobRank, true) : "",
        company ? DaySalary(character, *company) : "",
        ToText(character.OfficeEventCount),
        ToText(Total(character.CompletedQuests)),
        ToText(character.NotWorkingCount),
        ToText(character.TakeLeaveSuccessCount),
        GameText::GetAdventureTitle(GameSystem::GetAdventureRank(character.Veterancy)),
        ToText(character.Veterancy),
        ToText(character.AdventureEventCount / 2),  // each counts twice
        Whole(tournamentShare) + "%",
        ToText(Total(character.HomeItems)),
        ToText(character.ReadingCount),
    };
}

std::vector<std::string> CombatStatsOf(const CharData& character) {
    using namespace GameSystem;
    // The bases are worked out first because the add-on functions take them as input. The text
    // then shows both parts, so the player can tell the lasting value from what the condition
    // changes.
    const float hp = GetCombatHPBase(character, false), mana = GetCombatManaMaxBase(character, false),
                attack = GetCombatAttackBase(character, false), evasion = GetCombatEvasionBase(character, false),
                accuracy = GetCombatAccuracyBase(character, false);
    const int initiative = GetCombatInitiativeBase(character, false);
    // Accuracy, evasion and crit luck share one label as their mean: 10, 5 and 7 give 22 / 3,
    // which is shown as 7%.
    const float luck = (GetLuckyAcc(character, false) + GetLuckyEvasion(character, false) + GetLuckyCrit(character, false)) / 3;
    return {
        WithAddOn(hp, GetCombatHPAddOn(character, hp, false)),
        WithAddOn(mana, GetCombatManaMaxAddOn(character, mana)),
        Whole(GetCombatManaStart(character, false)),
        WithAddOn(static_cast<float>(initiative), GetCombatInitiativeAddOn(character, initiative)),
        WithAddOn(attack, GetCombatAttackAddOn(character, attack)),
        WithAddOn(evasion, GetCombatEvasionAddOn(character, evasion)),
        WithAddOn(accuracy, GetCombatAccuracyAddOn(character, accuracy)),
        ToText(FloorToInt(GetCombatCritDamageMod(character, false))),
        ToText(FloorToInt(GetCombatMeleeDefence(character, false))),
        ToText(FloorToInt(GetCombatWeaponDefence(character, false))),
        ToText(FloorToInt(luck)) + "%",
        ToText(GetCombatDamageReduction(character, false)) + "%",
    };
}

std::vector<std::string> CombatStatsOf(const GuildCharData& character) {
    using enum CombatStat;
    // The guild's stats come as one number each, so there is no coloured add-on as in single play.
    const auto stat = [&character](CombatStat type) { return character.GetStatCurrent(type, GuildCharData::StatType::Current); };
    std::vector<std::string> texts;
    // These ten stand in label order and need no more than their number. The last two follow on
    // their own, as they take a percent sign and luck is a mean of three stats.
    for (const CombatStat type : {Health, Mana, ManaStart, Initiative, AttackBase, EvasionBase, AccuracyBase, CritDamageModBase,
                                  MeleeDefenceBase, WeaponDefenceBase})
        texts.push_back(ToText(stat(type)));
    texts.push_back(ToText(FloorToInt(static_cast<float>(stat(LuckyAccuracy) + stat(LuckyEvasion) + stat(LuckyCritRate)) / 3)) + "%");
    texts.push_back(ToText(stat(DamageReductionBase)) + "%");
    return texts;
}

}  // namespace

void UICharacterInfo::StartBasicInfo() {
    const bool isSinglePlay = currentMode_ == GameMode::SinglePlay;
    UIElement& tab = Tab(ViewMode::Basic);
    // UpdateCharBasicTab_GuildMode writes no livelihood, so the part has to be hidden, or it would
    // show the texts of a character seen before.
    tab[BasicTab::LivelihoodPart].SetShown(isSinglePlay);
    SelectTab(ViewMode::Basic);
    if (isSinglePlay) {
        SetupCharStat_SinglePlay();
        UpdateCharBasicTab();
    } else {
        SetupCharStat_GuildMode();
        UpdateCharBasicTab_GuildMode();
    }
    // Called in both modes: for a guild character it clears away the conditions of the one shown
    // before.
    ListCharStatus();
    // Comes last, when the contents are in place, so that the tab starts at its top and not where
    // another character was left.
    tab.Object().Find<ScrollView>()->ScrollToTop();
}

void UICharacterInfo::UpdateCharBasicTab() {
    const CharData& character = Character();
    const CharTemplate& row = *Tables().GetCharTemplate(character.CharTemplateID);
    UIElement& tab = Tab(ViewMode::Basic);
    // An age of 16 in the row and an elapsed year of 3 give 16 + 3 - 1 = 18.
    const int age = row.Age + GameSystem::FindElapsedYear(character.DayElapsed) - 1;  // the row tells that of the first year
    ShowSummary(tab, ToText(age), GameText::GetCombatStyles(GameSystem::GetCombatStyleList(character.CombatStyles)), row.Description);
    SetLabels(tab[BasicTab::Livelihood], LivelihoodOf(character));
    SetLabels(tab[BasicTab::CombatStats], CombatStatsOf(character));
}

void UICharacterInfo::UpdateCharBasicTab_GuildMode() {
    // Needs CurrentGuildChar, as the header does.
    const GuildCharData& character = *CurrentGuildChar;
    const GameData& tables = Tables();
    UIElement& tab = Tab(ViewMode::Basic);
    const std::string unknown = Localization::Get("不詳");
    // A player's character is looked up among the templates. An NPC goes on to the second branch,
    // and so does a character whose template isn't found. The NPC branch gives no age or styles,
    // just the description, so the other two read as unknown.
    if (const CharTemplate* row = character.IsNPC ? nullptr : tables.GetCharTemplate(character.BaseCharTemplateID))
        ShowSummary(tab, ToText(row->Age), GameText::GetCombatStyles({row->CombatProficency1, row->CombatProficency2}), row->Description);
    else if (const CombatCharData* npc = tables.GetNPCCombatant(character.BaseCharTemplateID))
        ShowSummary(tab, unknown, unknown, npc->Description);
    SetLabels(tab[BasicTab::CombatStats], CombatStatsOf(character));
}

void UICharacterInfo::ListCharStatus() {
    UIElement& tab = Tab(ViewMode::Basic);
    // The entries of the last filling go back first, since the loop below only adds and the list
    // would grow with each call.
    UIFunction::RecycleElements(charStatusTabs_);
    // A guild character gets the empty list, so the code below runs unchanged, hides the divider
    // and adds nothing.
    const std::vector<CharStatusEntry> none, &entries = currentMode_ == GameMode::SinglePlay ? Character().CharStatus : none;
    tab[BasicTab::StatusDivider].SetShown(!entries.empty());
    for (const CharStatusEntry& entry : entries) {
        const CharStatus* row = Tables().GetCharStatus(entry.StatusID);
        // Tested before an entry is taken from the pool, so a condition without a row leaves no
        // blank entry.
        if (!row) continue;
        charStatusTabs_.emplace_back(UIObjectPool::GetUIObject(UIPrefabType::BattleStatusEntry, tab[BasicTab::List]));
        UIFunction::SetupCharStatusEntry(*charStatusTabs_.back(), entry, *row);
    }
}

}  // namespace sorvane
