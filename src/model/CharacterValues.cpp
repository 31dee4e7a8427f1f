/*
 * Applies lists of changes to a character and brings the changed values back into range.
 * UpdateCharPermaValues works in two passes: Apply runs over the whole list in order, and only
 * then does ClampValue visit the same updates, so limits raised anywhere in the list already
 * count. Both passes look in kPlainValues first and turn to their own switch only for a type
 * without a row there. Field-guide entries gather in one vector that is handed down through Apply.
 * SetNewCompanyValues compares the new rank with the stored one, so it has to run before the
 * update that changes the rank.
 */
#include "model/CharacterValues.h"

#include <algorithm>

#include "foundation/Rounding.h"
#include "foundation/RuleError.h"
#include "model/CompanyData.h"
#include "model/ExpenseData.h"
#include "model/FoundationTechData.h"
#include "model/GameData.h"
#include "model/GameDays.h"
#include "model/GameValues.h"
#include "model/GuideTypeEnum.h"
#include "model/InnerStrengthData.h"
#include "model/SpecialStrikeData.h"

namespace sorvane::GameSystem {

using namespace GameValues;

namespace {

// A value that permanent changes simply add to, and its range.
struct PlainValue {
    CharValues Type;
    int CharData::*Member;
    int Min = INT32_MIN, Max = INT32_MAX;
    // Points to the character's own cap, read at the moment of clamping. Rows that set it leave
    // Max at 0, which is then not used.
    int CharData::*Cap = nullptr;  // stands for Max
    // A gain is cut at Max at once, so a later loss in the same list counts from Max. With a Max
    // of 100, a value of 95 that gets +10 and then -10 ends at 90, not at 95.
    bool RisesToMaxOnly = false;   // also before the range is applied
};

// A type listed here is handled before the switches in Apply and ClampValue, so a case for it
// there would not be reached. The rows for caps give no range and keep the full range of int.
const PlainValue kPlainValues[] = {
    {CharValues::Attack, &CharData::Attack, AttackBaseMin, AttackBaseMax},
    {CharValues::Initiative, &CharData::Initiative, InitiativeBaseMin, InitiativeBaseMax},
    {CharValues::Evasion, &CharData::Evasion, EvasionBaseMin, EvasionBaseMax},
    {CharValues::Accuracy, &CharData::Accuracy, AccuracyBaseMin, AccuracyBaseMax},
    {CharValues::MeleeDefence, &CharData::MeleeDefence, MeleeDefenceMin, MeleeDefenceMax},
    {CharValues::WeaponDefence, &CharData::WeaponDefence, WeaponDefenceMin, WeaponDefenceMax},
    {CharValues::CritMod, &CharData::CritDamageMod, CritDamageModMin, CritDamageModMax},
    {CharValues::DamageReduction, &CharData::DamageReduction, DamageReductionMin, DamageReductionMax},
    {CharValues::Strength, &CharData::Strength, 0, StrengthMax},
    {CharValues::Constitution, &CharData::Constitution, 0, ConstitutionMax},
    {CharValues::Dexerity, &CharData::Dexerity, 0, DexerityMax},
    {CharValues::Insight, &CharData::Insight, 0, InsightMax},
    {CharValues::Fortune, &CharData::Fortune, 0, FortuneMax},
    {CharValues::Veterancy, &CharData::Veterancy, VeterancyMin, VeterancyMax},
    {CharValues::PerformanceCap, &CharData::PerformanceCap},
    {CharValues::SalaryToDate, &CharData::SalaryToDate},
    {CharValues::EvaluationCap, &CharData::EvaluationIndexCap},
    {CharValues::EncounterCap, &CharData::EncounterIndexCap},
    {CharValues::MoodCap, &CharData::MoodIndexCap},
    {CharValues::SpiritCap, &CharData::SpiritIndexCap},
    {CharValues::HealthCap, &CharData::HealthIndexCap},
    {CharValues::Mood, &CharData::MoodIndex, 0, 0, &CharData::MoodIndexCap},
    {CharValues::Encounter, &CharData::EncounterIndex, 0, 0, &CharData::EncounterIndexCap},
    {CharValues::Evaluation, &CharData::EvaluationIndex, 0, 0, &CharData::EvaluationIndexCap},
    {CharValues::Spirit, &CharData::SpiritIndex, 0, 0, &CharData::SpiritIndexCap},
    {CharValues::Health, &CharData::HealthIndex, 0, 0, &CharData::HealthIndexCap},
    {CharValues::Smartness, &CharData::Smartness, 0, SmartnessMax, nullptr, true},
    {CharValues::Logic, &CharData::Logic, 0, LogicMax, nullptr, true},
    {CharValues::Creativity, &CharData::Creativity, 0, CreativityMax, nullptr, true},
    {CharValues::Solving, &CharData::Solving, 0, SolvingMax, nullptr, true},
    {CharValues::Communications, &CharData::Communications, 0, CommunicationMax, nullptr, true},
    {CharValues::Charisma, &CharData::Charisma, 0, CharismaMax, nullptr, true},
    {CharValues::Frugality, &CharData::Frugality, 0, FrugalityMax, nullptr, true},
    {CharValues::CombatLore, &CharData::CombatLore, 0, CombatLoreMax, nullptr, true},
    {CharValues::Hardiness, &CharData::Hardiness, 0, HardinessMax, nullptr, true},
    {CharValues::HealthCare, &CharData::HealthCare, 0, HealthCareMax, nullptr, true},
    {CharValues::JobHopper, &CharData::JobHopper, 0, JobHopperMax, nullptr, true},
};

// A linear search by type. Null means that the type has no row, and sends the callers on to their
// switch.
const PlainValue* FindPlainValue(CharValues type) {
    const auto* value = std::ranges::find(kPlainValues, type, &PlainValue::Type);
    return value == std::end(kPlainValues) ? nullptr : value;
}

// Drops the fraction: a cap of 7 gives 3.
int Half(int value) { return FloorToInt(static_cast<float>(value) * 0.5f); }

// A subject's id and an amount, which unlock keys and affection carry.
const std::vector<int>& SubjectAndAmount(const ValueUpdate& update) {
    // The extra data is a variant, so this is null when the update carries another kind of data or
    // none.
    const auto* numbers = std::get_if<std::vector<int>>(&update.ObjectValue);
    if (!numbers) throw RuleError("Invalid Object Value for Affection change");
    // Callers read elements 0 and 1 without a check of their own and rely on this one.
    if (numbers->size() != 2) throw RuleError("Invalid int array length for ");
    return *numbers;
}

// A promotion starts performance at 0, while a demotion starts it at half the cap. The rank may
// leave its range here, since ClampValue limits it later; performance and evaluation are reset
// even if that clamping takes the change of rank back.
void ChangeJobRank(CharData& charData, int change) {
    charData.JobRank += change;
    charData.SetPerformance(change >= 1 ? 0 : Half(charData.PerformanceCap));
    charData.EvaluationIndex = Half(charData.EvaluationIndexCap);
}

// Tells the caller what happened, so that it can count capacity and guide entries; None means that
// the level did not rise.
enum class SkillStep { None, Learned, Raised };

// A character learns a skill at level 1, and then raises it up to the highest level of its row.
template <class Row>
SkillStep LearnOrRaise(OrderedMap<int, int>& skills, int id, const Row* row) {
    int* level = Find(skills, id);
    if (!level) {
        // Learning does not look at the row, so an id without one is still learned. Only raising
        // needs the row, for its highest level.
        skills[id] = 1;
        return SkillStep::Learned;
    }
    if (!row) return SkillStep::None;
    // A stored level above the maximum is brought down to it as well. With a MaxLevel of 10, level
    // 9 becomes 10 and counts as raised, while 10 and 12 both end at 10 and count as nothing.
    if (*level >= row->MaxLevel) {
        *level = row->MaxLevel;
        return SkillStep::None;
    }
    ++*level;
    return SkillStep::Raised;
}

// Inner strengths and special strikes are field-guide entries, and use capacity from level 2 on.
template <class Row>
void ChangeMartialArt(OrderedMap<int, int>& skills, int id, const Row* row, int& usage, std::vector<ValuePair>& fieldGuide) {
    const SkillStep step = LearnOrRaise(skills, id, row);
    // Only the first gain of an id makes an entry, so raising a skill adds no duplicates.
    if (step == SkillStep::Learned) fieldGuide.push_back({static_cast<int>(GuideTypeEnum::MartialArts), id});
    // Gaining the same id three times gives level 3 and a usage of 2, because learning it is free.
    if (step == SkillStep::Raised && skills[id] >= 2) ++usage;
}

// A negative id takes an endless payment away.
void ChangePayable(const GameData& data, std::vector<ValuePair>& payables, int id) {
    // The sign only tells adding from taking away; the expense itself is looked up by the positive
    // id.
    const int expenseID = id < 0 ? -id : id;
    const ExpenseData* expense = data.GetExpenseData(expenseID);
    // An id that the game data does not know changes nothing.
    if (!expense) return;
    auto payable = std::ranges::find(payables, expenseID, &ValuePair::SubjectID);
    if (payable == payables.end()) {
        // A PayCount below 1 marks an endless payment. Taking away one that is not on the list
        // does nothing.
        if (expense->PayCount >= 1 || id >= 0) payables.push_back({id, expense->PayCount});
    } else if (expense->PayCount >= 1) {
        // A counted payment that is already listed is extended instead of listed twice: 5 left and
        // a PayCount of 12 make 17.
        payable->Value += expense->PayCount;
    } else if (id < 0) {
        // Reached only for an endless payment. Adding one that is already listed leaves the list
        // as it is.
        payables.erase(payable);
    }
}

// Makes one change without enforcing most ranges, which are left to ClampValue. What value means
// depends on the type: an amount for some, an id for others.
void Apply(const GameData& data, CharData& charData, const ValueUpdate& update, std::vector<ValuePair>& fieldGuide) {
    const int value = update.Value;
    if (const PlainValue* plain = FindPlainValue(update.Type)) {
        int& member = charData.*plain->Member;
        member += value;
        // Only gains are cut here. A loss may go below the minimum until the clamping pass.
        if (plain->RisesToMaxOnly && value > 0) member = std::min(member, plain->Max);
        return;
    }
    switch (update.Type) {
        case CharValues::HPCurrent: charData.HealthCurrent += static_cast<float>(value); break;
        case CharValues::HPMax: charData.HPMax += static_cast<float>(value); break;
        case CharValues::ManaMax: charData.ManaMax += static_cast<float>(value); break;
        case CharValues::ManaStart: charData.ManaStart += static_cast<float>(value); break;
        case CharValues::Cash: charData.SetCash(charData.Cash() + value); break;
        case CharValues::Exp: charData.SetExp(charData.Exp() + value); break;
        case CharValues::Performance: charData.SetPerformance(charData.Performance() + value); break;
        case CharValues::JobRank: ChangeJobRank(charData, value); break;
        case CharValues::CompanyID:
            // The value is the id of the new company, not a difference. Naming the present company
            // again must not cost the character its performance.
            if (value != charData.CompanyID) {
                charData.SetPerformance(0);
                charData.CompanyID = value;
            }
            break;
        case CharValues::HomeItems:
            ++charData.HomeItems[value];
            // The house counts as an item and as a purchase, but takes up no usage.
            if (value != HomeItem_HouseID) ++charData.HomeItemUsage;
            ++charData.HomePurchaseCount;
            break;
        case CharValues::Book:
            ++charData.UniqueBooks[value];
            ++charData.ReadingCount;
            break;
        case CharValues::FoundationTech:
        case CharValues::Specialty:
            // Both types share one map and one usage counter. Unlike martial arts, learning uses
            // capacity too, so three gains of one id add 3; a gain at the highest level adds
            // nothing.
            if (LearnOrRaise(charData.FoundationTechs, value, data.GetFoundationTech(value)) != SkillStep::None) ++charData.FoundationUsage;
            break;
        case CharValues::InnerStrength:
            ChangeMartialArt(charData.InnerStrengths, value, data.GetInnerStrength(value), charData.InnerStrengthUsage, fieldGuide);
            break;
        case CharValues::SpecialStrike:
            ChangeMartialArt(charData.SpecialStrikes, value, data.GetSpecialStrike(value), charData.SpecialStrikeUsage, fieldGuide);
            break;
        case CharValues::TournamentRecord: ++charData.TournamentData[value]; break;
        case CharValues::EventRecord:
            // The check must come before the count below, which creates the entry and would make
            // the event look known.
            if (!charData.EventRecord.contains(value)) fieldGuide.push_back({static_cast<int>(GuideTypeEnum::Events), value});
            ++charData.EventRecord[value];
            break;
        case CharValues::ItemUseRecord: ++charData.ItemUsed[value]; break;
        // A completed quest is counted and then, by falling through, also leaves the ongoing
        // quests. An expired one only leaves them.
        case CharValues::QuestCompleted: ++charData.CompletedQuests[value]; [[fallthrough]];
        case CharValues::QuestExpired:
            std::erase_if(charData.OngoingQuest, [value](const QuestRecord& quest) { return quest.QuestID == value; });
            break;
        case CharValues::UnlockKey: {
            const std::vector<int>& key = SubjectAndAmount(update);
            // Adds to the key, while UnlockKeySet below replaces it. With key 7 at 3, the pair {7,
            // 2} gives 5 here and 2 there.
            charData.UnlockKeys[key[0]] += key[1];
            break;
        }
        case CharValues::UnlockKeySet: {
            const std::vector<int>& key = SubjectAndAmount(update);
            charData.UnlockKeys[key[0]] = key[1];
            break;
        }
        case CharValues::Affection: {
            const std::vector<int>& target = SubjectAndAmount(update);
            // Only a subject that already has progress is changed. Others are skipped and get no
            // new entry.
            if (int* affection = Find(charData.RomanceProgress, target[0])) *affection += target[1];
            break;
        }
        case CharValues::ExpenseEntries:
            // Extra data of another kind is passed over here, whereas the pairs above throw.
            if (const auto* entries = std::get_if<std::vector<ValuePair>>(&update.ObjectValue))
                charData.Expenses.insert(charData.Expenses.end(), entries->begin(), entries->end());
            break;
        case CharValues::Payable: ChangePayable(data, charData.Payables, value); break;
        case CharValues::MonthSalary:
            // Salary counts only when the character's current day is the first of a month; on
            // other days the update has no effect.
            if (FindGameDate(charData.DayElapsed).Day() == 1) charData.SalaryToDate += value;
            break;
        case CharValues::UnvielAllRegionEvents:
            for (auto it = charData.RegionExplorationForecast.begin(); it != charData.RegionExplorationForecast.end(); ++it)
                it.value() = true;
            break;
        case CharValues::ClearExpenses: ClearCharExpenses(charData); break;
        default: break;  // notes for the player
    }
}

// Limits are read as they stand when the update's turn comes. A value is touched only if an update
// names it, so lowering HPMax alone does not lower HealthCurrent.
void ClampValue(CharData& charData, const ValueUpdate& update) {
    if (const PlainValue* plain = FindPlainValue(update.Type)) {
        int& member = charData.*plain->Member;
        // Indices are bounded by the character's cap, other values by the fixed Max of their row.
        member = Clamp(member, plain->Min, plain->Cap ? charData.*plain->Cap : plain->Max);
        return;
    }
    switch (update.Type) {
        case CharValues::HPCurrent: charData.HealthCurrent = Clamp(charData.HealthCurrent, 0.f, charData.HPMax); break;
        case CharValues::HPMax: charData.HPMax = Clamp<float>(charData.HPMax, HPCapMin, HPCapMax); break;
        case CharValues::ManaMax: charData.ManaMax = Clamp<float>(charData.ManaMax, ManaCapMin, ManaCapMax); break;
        case CharValues::ManaStart: charData.ManaStart = Clamp<float>(charData.ManaStart, StartManaMin, charData.ManaMax); break;
        case CharValues::Cash: charData.SetCash(Clamp(charData.Cash(), CashMin, CashMax)); break;
        case CharValues::Exp: charData.SetExp(Clamp(charData.Exp(), ExpMin, ExpMax)); break;
        // Performance has only a lower bound here: with a cap of 200, -250 becomes -200, while a
        // high value stays.
        case CharValues::Performance: charData.SetPerformance(std::max(charData.Performance(), -charData.PerformanceCap)); break;
        case CharValues::JobRank: charData.JobRank = Clamp(charData.JobRank, JobRankMin, JobRankMax); break;
        case CharValues::Affection:
            // Reads the pair again, so malformed data also throws when ClampPermaValues is called
            // on its own.
            if (int* affection = Find(charData.RomanceProgress, SubjectAndAmount(update)[0]))
                *affection = Clamp(*affection, AffectionMin, AffectionMax);
            break;
        // Counts, records and skills have no range here; the highest skill level is enforced while
        // learning.
        default: break;
    }
}

}  // namespace

std::vector<ValuePair> UpdateCharPermaValues(const GameData& data, CharData& charData, const std::vector<ValueUpdate>& statChanges) {
    std::vector<ValuePair> fieldGuide;
    // Changes go straight into charData, so when one throws, those before it stay applied and the
    // clamping does not run.
    for (const ValueUpdate& update : statChanges) Apply(data, charData, update, fieldGuide);
    // Must follow the whole loop. With a mood of 95 and a cap of 100, +10 ends at 100, but if a
    // later update in the list raises the cap by 20, it ends at 105.
    ClampPermaValues(charData, statChanges);
    return fieldGuide;
}

void ClampPermaValues(CharData& charData, const std::vector<ValueUpdate>& statChanges) {
    for (const ValueUpdate& update : statChanges) ClampValue(charData, update);
}

void ClearCharExpenses(CharData& charData) { charData.Expenses.clear(); }

void SetNewCompanyValues(const GameData& gameData, CharData& charData, const CompanyData& newCompany, int newJobRank) {
    const int scale = CompanyScaleMod(newCompany.CompanyScale);
    const int competition = CompanyCompetitionMod(newCompany.Competition);
    charData.EncounterIndexCap = scale + EncounterBaseCap;
    charData.EvaluationIndexCap = scale + EvaluationBaseCap;
    // The halves are taken from the new caps, so the caps have to be set first.
    charData.EncounterIndex = Half(charData.EncounterIndexCap);
    charData.EvaluationIndex = Half(charData.EvaluationIndexCap);
    // The competition modifier is a percentage on top of the base requirement: a base of 150 and a
    // modifier of 15 give 150 * 115 * 0.01 = 172.5, cut to 172.
    charData.PerformanceCap =
        FloorToInt(static_cast<float>(gameData.GetBasePerformanceRequirement(newJobRank) * (competition + 100)) * 0.01f);
    // JobRank still holds the old rank here. Moving to a lower rank keeps half of the performance;
    // an equal or higher one starts from 0.
    charData.SetPerformance(newJobRank < charData.JobRank ? Half(charData.Performance()) : 0);
}

std::string LogValueUpdates(const std::vector<ValueUpdate>& valueUpdates, std::string_view header) {
    std::string text = std::string(header) + "<<Value Updates " + std::to_string(valueUpdates.size()) + ">> ";
    // Only the type and Value are written, so an update that keeps its numbers in the extra data
    // shows none of them.
    for (const ValueUpdate& update : valueUpdates) text += "[" + Name(update.Type) + " " + std::to_string(update.Value) + "]";
    return text;
}

std::string LogValueUpdateSysAction(const std::vector<SystemAction>& systemActions, std::string_view source) {
    std::string text;
    auto add = [&](const std::string& name, int value) {
        text += "[" + std::string(source) + "][" + name + ": " + std::to_string(value) + "] \n";
    };
    for (const SystemAction& action : systemActions) {
        // An action holds one kind of extra data, so at most one of the two branches adds text,
        // and an action with another kind adds none.
        if (const auto* updates = std::get_if<std::vector<ValueUpdate>>(&action.ObjectValue))
            for (const ValueUpdate& update : *updates) add(Name(update.Type), update.Value);
        if (const auto* updates = std::get_if<std::vector<ValueUpdateRT>>(&action.ObjectValue))
            for (const ValueUpdateRT& update : *updates) add(Name(update.ValueType), update.Value);
    }
    return text;
}

}  // namespace sorvane::GameSystem
