/*
 * Turns a character's condition and abilities, a company's traits and the elapsed day into the
 * modifiers that the rules apply. The condition modifiers share one path: a value and its cap
 * become a percentage, the percentage a grade from 0 (best) to 4, and the grade an entry of a
 * table in the header. The ability functions either look up a table by their own kind of grade or
 * compute the number directly. Only the content-end day is state, shared by the whole process; the
 * other results follow from the arguments and the constants.
 */
#include "model/GameValues.h"

#include <algorithm>
#include <atomic>

#include "foundation/Rounding.h"
#include "model/CompanyData.h"
#include "model/WorkHardAction.h"

namespace sorvane::GameValues {
namespace {

// Atomic because the setter and the readers may run on different threads. Two reads in a row can
// still differ if the day is set between them.
std::atomic<int> elapseDayBlocker = 1461;

// Clamps before indexing, so in a table of five, index -1 reads the first entry and 7 the last.
// The empty test has to come first: the upper bound would otherwise be -1, below the lower one,
// which std::clamp does not allow.
template <class T>
T EntryAt(int index, std::span<const T> table) {
    return table.empty() ? T{} : table[static_cast<size_t>(std::clamp(index, 0, static_cast<int>(table.size()) - 1))];
}

float GradedMod(int value, int cap, std::span<const float> table) { return GetIndexMod(GetIndexGrade(value, cap), table); }

}  // namespace

DateTime GetGameDateStart() { return DateTime::FromCivil(1975, 1, 1, 6); }

void SetElapseDayBlocker(int day) { elapseDayBlocker = day; }
int ElapseDayBlocker() { return elapseDayBlocker; }
// With the blocker at 1461, day 1459 is still open (1460 is below it) and day 1460 is the first
// blocked one.
bool HasElapsedDayContentBlock(int elapsedDay) { return elapsedDay + 1 >= elapseDayBlocker; }

int CompanyScaleMod(CompanyScaleType scaleType) {
    switch (scaleType) {
        case CompanyScaleType::Tiny: return CompanyScaleMod_Tiny;
        case CompanyScaleType::Small: return CompanyScaleMod_Small;
        case CompanyScaleType::Medium: return CompanyScaleMod_Medium;
        case CompanyScaleType::Large: return CompanyScaleMod_Large;
        case CompanyScaleType::Huge: return CompanyScaleMod_Huge;
        // An unnamed value gets the same 0 as Tiny, so the result can't tell them apart.
        default: return 0;
    }
}

int CompanyCompetitionMod(CompetitionType competitionType) {
    switch (competitionType) {
        case CompetitionType::Light: return CompanyCompetitionMod_Light;
        case CompetitionType::Medium: return CompanyCompetitionMod_Medium;
        case CompetitionType::Heavy: return CompanyCompetitionMod_Heavy;
        default: return 0;
    }
}

// Each row adds up to 100, so a weight reads as a percentage: Trade gives 15 for HardLabour. An
// industry without a row gets 0 for every kind of work.
int GetHardWorkActionWeightMod(IndustryType industryType, WorkActionType workType) {
    // In the order of the work types, from HardLabour to Management.
    static constexpr struct {
        IndustryType industry;
        int weights[6];
    } table[] = {
        {IndustryType::Construction, {55, 5, 15, 5, 5, 15}}, {IndustryType::Audit, {5, 55, 5, 15, 5, 15}},
        {IndustryType::Design, {5, 5, 55, 5, 15, 15}},       {IndustryType::Trade, {15, 5, 5, 55, 5, 15}},
        {IndustryType::Finance, {5, 15, 5, 5, 55, 15}},      {IndustryType::StartUp, {20, 20, 20, 20, 20, 0}},
    };
    if (workType < WorkActionType::HardLabour || workType > WorkActionType::Management) return 0;
    for (const auto& row : table) {
        // The index relies on HardLabour being 1 and Management 6; a new work type between them
        // needs a new column in every row.
        if (row.industry == industryType) return row.weights[static_cast<int>(workType) - 1];
    }
    return 0;
}

int GetIndexGrade(int currentIndex, int currentIndexCap) {
    // Keeps the division below from running with a zero cap, and counts such a value as the worst
    // grade.
    if (currentIndexCap == 0) return 4;
    const float share = static_cast<float>(currentIndex) / static_cast<float>(currentIndexCap);
    // Rounded down before comparing, so 79 of 99 (79.8 %) is 79 and grade 1, while 80 of 99 is
    // grade 0. Values above the cap stay at grade 0.
    const int percent = FloorToInt(share * 100.f);
    return percent >= 80 ? 0 : percent >= 60 ? 1 : percent >= 40 ? 2 : percent >= 20 ? 3 : 4;
}

float GetIndexMod(int grade, std::span<const float> table) { return EntryAt(grade, table); }
int GetIndexMod(int grade, std::span<const int> table) { return EntryAt(grade, table); }

float DailyPerformanceEvaluationMod(int evaluation, int evaluationCap) {
    return GradedMod(evaluation, evaluationCap, DailyPerformanceModValues);
}
float DaySalaryEvaluationMod(int evaluation, int evaluationCap) { return GradedMod(evaluation, evaluationCap, DaySalaryBonusValues); }
float DailyEvaluationEncounterMod(int encounter, int encounterCap) {
    return GradedMod(encounter, encounterCap, DailyEvaluationEncounterModValues);
}
float EventEncounterRateEncounterMod(int encounter, int encounterCap) {
    return GradedMod(encounter, encounterCap, EventEncounterRateEncounterModValues);
}
// With mood 99 and a cap of 159 this still gives grade 0 and 20, where the passed cap would give
// 62 %, grade 1 and 10.
float AttackInitiativeMoodMod(int mood, int /*MoodCap*/) { return GradedMod(mood, MoodBaseCap, AttackInitiativeMoodBonusValues); }
float ActionSuccessRateMoodMod(int mood, int moodCap) { return GradedMod(mood, moodCap, ActionSuccessRateMoodModValues); }
float DailyEncounterMoodMod(int mood, int moodCap) { return GradedMod(mood, moodCap, DailyEncounterMoodModValues); }
float EvasionAccuracySpiritMod(int spirit, int spiritCap) { return GradedMod(spirit, spiritCap, EvasionAccuracySpiritModValues); }
float WorkEfficiencySpiritMod(int spirit, int spiritCap) { return GradedMod(spirit, spiritCap, WorkEfficiencySpiritModValues); }
float DailyMoodSpiritMod(int spirit, int spiritCap) { return GradedMod(spirit, spiritCap, DailyMoodSpiritModValues); }
float HPMPMaxHeathMod(int health, int heatlhCap) { return GradedMod(health, heatlhCap, HPMPMaxHeathModValues); }
float DailySpiritHealthMod(int health, int healthCap) { return GradedMod(health, healthCap, DailySpiritHealthModValues); }

int GetAbilityGrade(int currentAbility) { return FloorToInt(static_cast<float>(currentAbility) / AbilityBonusIncrementRatio); }
float GetAbilityModValue(int grade, std::span<const float> modValues) { return EntryAt(grade, modValues); }
int ActionSuccessCharismaMod(int charisma) { return charisma / 5; }
float GetAffectionCharismaMod(int charisma) { return GetAbilityModValue(GetAbilityGrade(charisma), CharismaModValues); }
float GetBattleExpCombatLoreMod(int combatLore) { return static_cast<float>(combatLore) * 0.5f; }
float GetDailyMoodSpiritHardinessMod(int hardiness) { return std::floor(static_cast<float>(hardiness) * 0.05f); }
float GetDailyHealthCareRecovery(int healthCare) { return std::floor(static_cast<float>(healthCare) * 0.05f) + 5.f; }

// The percentage is not rounded, so 79.9 still costs 10. For example, 50 of 200 is 25 % and gives
// -30. A maximum of 0 or less is caught first and counts as a total loss.
int BattleEndHealthPenalty(float battleHPCurrent, float battleEndHPMax) {
    if (battleEndHPMax <= 0) return -50;
    const float percent = battleHPCurrent / battleEndHPMax * 100.f;
    return percent < 1 ? -50 : percent < 20 ? -40 : percent < 40 ? -30 : percent < 60 ? -20 : percent < 80 ? -10 : 0;
}

}  // namespace sorvane::GameValues
