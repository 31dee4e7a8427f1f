#include "model/GameValues.h"

#include <algorithm>
#include <atomic>

#include "foundation/Rounding.h"
#include "model/CompanyData.h"
#include "model/WorkHardAction.h"

namespace sorvane::GameValues {
namespace {

std::atomic<int> elapseDayBlocker = 1461;

template <class T>
T EntryAt(int index, std::span<const T> table) {
    return table.empty() ? T{} : table[static_cast<size_t>(std::clamp(index, 0, static_cast<int>(table.size()) - 1))];
}

float GradedMod(int value, int cap, std::span<const float> table) { return GetIndexMod(GetIndexGrade(value, cap), table); }

}  // namespace

DateTime GetGameDateStart() { return DateTime::FromCivil(1975, 1, 1, 6); }

void SetElapseDayBlocker(int Day) { elapseDayBlocker = Day; }
int ElapseDayBlocker() { return elapseDayBlocker; }
bool HasElapsedDayContentBlock(int ElapsedDay) { return ElapsedDay + 1 >= elapseDayBlocker; }

int CompanyScaleMod(CompanyScaleType scaleType) {
    switch (scaleType) {
        case CompanyScaleType::Tiny: return CompanyScaleMod_Tiny;
        case CompanyScaleType::Small: return CompanyScaleMod_Small;
        case CompanyScaleType::Medium: return CompanyScaleMod_Medium;
        case CompanyScaleType::Large: return CompanyScaleMod_Large;
        case CompanyScaleType::Huge: return CompanyScaleMod_Huge;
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
        if (row.industry == industryType) return row.weights[static_cast<int>(workType) - 1];
    }
    return 0;
}

int GetIndexGrade(int CurrentIndex, int CurrentIndexCap) {
    if (CurrentIndexCap == 0) return 4;
    const float share = static_cast<float>(CurrentIndex) / static_cast<float>(CurrentIndexCap);
    const int percent = FloorToInt(share * 100.f);
    return percent >= 80 ? 0 : percent >= 60 ? 1 : percent >= 40 ? 2 : percent >= 20 ? 3 : 4;
}

float GetIndexMod(int Grade, std::span<const float> table) { return EntryAt(Grade, table); }
int GetIndexMod(int Grade, std::span<const int> table) { return EntryAt(Grade, table); }

float DailyPerformanceEvaluationMod(int Evaluation, int EvaluationCap) {
    return GradedMod(Evaluation, EvaluationCap, DailyPerformanceModValues);
}
float DaySalaryEvaluationMod(int Evaluation, int EvaluationCap) { return GradedMod(Evaluation, EvaluationCap, DaySalaryBonusValues); }
float DailyEvaluationEncounterMod(int Encounter, int EncounterCap) {
    return GradedMod(Encounter, EncounterCap, DailyEvaluationEncounterModValues);
}
float EventEncounterRateEncounterMod(int Encounter, int EncounterCap) {
    return GradedMod(Encounter, EncounterCap, EventEncounterRateEncounterModValues);
}
float AttackInitiativeMoodMod(int Mood, int /*MoodCap*/) { return GradedMod(Mood, MoodBaseCap, AttackInitiativeMoodBonusValues); }
float ActionSuccessRateMoodMod(int Mood, int MoodCap) { return GradedMod(Mood, MoodCap, ActionSuccessRateMoodModValues); }
float DailyEncounterMoodMod(int Mood, int MoodCap) { return GradedMod(Mood, MoodCap, DailyEncounterMoodModValues); }
float EvasionAccuracySpiritMod(int Spirit, int SpiritCap) { return GradedMod(Spirit, SpiritCap, EvasionAccuracySpiritModValues); }
float WorkEfficiencySpiritMod(int Spirit, int SpiritCap) { return GradedMod(Spirit, SpiritCap, WorkEfficiencySpiritModValues); }
float DailyMoodSpiritMod(int Spirit, int SpiritCap) { return GradedMod(Spirit, SpiritCap, DailyMoodSpiritModValues); }
float HPMPMaxHeathMod(int Health, int HeatlhCap) { return GradedMod(Health, HeatlhCap, HPMPMaxHeathModValues); }
float DailySpiritHealthMod(int Health, int HealthCap) { return GradedMod(Health, HealthCap, DailySpiritHealthModValues); }

int GetAbilityGrade(int CurrentAbility) { return FloorToInt(static_cast<float>(CurrentAbility) / AbilityBonusIncrementRatio); }
float GetAbilityModValue(int Grade, std::span<const float> ModValues) { return EntryAt(Grade, ModValues); }
int ActionSuccessCharismaMod(int Charisma) { return Charisma / 5; }
float GetAffectionCharismaMod(int Charisma) { return GetAbilityModValue(GetAbilityGrade(Charisma), CharismaModValues); }
float GetBattleExpCombatLoreMod(int CombatLore) { return static_cast<float>(CombatLore) * 0.5f; }
float GetDailyMoodSpiritHardinessMod(int Hardiness) { return std::floor(static_cast<float>(Hardiness) * 0.05f); }
float GetDailyHealthCareRecovery(int HealthCare) { return std::floor(static_cast<float>(HealthCare) * 0.05f) + 5.f; }

int BattleEndHealthPenalty(float BattleHPCurrent, float BattleEndHPMax) {
    if (BattleEndHPMax <= 0) return -50;
    const float percent = BattleHPCurrent / BattleEndHPMax * 100.f;
    return percent < 1 ? -50 : percent < 20 ? -40 : percent < 40 ? -30 : percent < 60 ? -20 : percent < 80 ? -10 : 0;
}

}  // namespace sorvane::GameValues
