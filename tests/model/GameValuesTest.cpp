/*
 * Checks the pure rules that turn a condition, an ability, an industry or a day into a number. The
 * tests pair inputs with expected results and sit mostly at the edge of a step, where a changed
 * comparison shows first. They need no tables or character, but the last one changes a day limit
 * that outlives the call and has to be put back.
 */
#include "model/GameValues.h"

#include <gtest/gtest.h>

#include "model/CompanyData.h"
#include "model/WorkHardAction.h"

namespace sorvane::GameValues {

TEST(GameValues, GradesAConditionUnderItsCap) {
    // The grade follows the share of the cap, and 0 is the best: 80 of 100 gets 0, while 79 falls
    // to 1. A value over its cap or below zero stays within the outer grades, and a cap of 0 gives
    // the worst grade instead of a division by zero.
    const struct {
        int value, cap, grade;
    } cases[] = {{80, 100, 0}, {79, 100, 1}, {40, 100, 2}, {20, 100, 3}, {19, 100, 4}, {-5, 100, 4}, {120, 99, 0}, {50, 0, 4}};
    for (const auto& c : cases) EXPECT_EQ(GetIndexGrade(c.value, c.cap), c.grade) << c.value << " of " << c.cap;

    // An index past either end still yields a modifier, and an empty table yields 0.
    EXPECT_EQ(GetIndexMod(9, DailyPerformanceModValues), -0.8f);
    EXPECT_EQ(GetIndexMod(-1, DailyPerformanceModValues), 0.8f);
    EXPECT_EQ(GetIndexMod(0, std::span<const int>()), 0);
    EXPECT_EQ(AttackInitiativeMoodMod(90, 159), 20.f);
    EXPECT_EQ(ActionSuccessRateMoodMod(90, 159), 0.f);
}

TEST(GameValues, PenaltyAfterABattleFollowsTheHealthLeft) {
    // A bound belongs to the milder step: 20 of 100 costs 30, but 19.9 still costs 40. A maximum
    // of 0 takes the full penalty.
    const struct {
        float left, max;
        int penalty;
    } cases[] = {{0.5f, 100, -50}, {1, 100, -40},     {19.9f, 100, -40}, {20, 100, -30}, {39.9f, 100, -30}, {40, 100, -20},
                 {60, 100, -10},   {59.9f, 100, -20}, {79.9f, 100, -10}, {80, 100, 0},   {50, 0, -50}};
    for (const auto& c : cases) EXPECT_EQ(BattleEndHealthPenalty(c.left, c.max), c.penalty) << c.left << " of " << c.max;
}

TEST(GameValues, WeighsOfficeWorkByIndustry) {
    // From hard labour to management.
    const struct {
        // Weights are stored from kind 1, hence the kind - 1 below, and each row adds up to 100.
        IndustryType industry;
        int weights[6];
    } rows[] = {
        {IndustryType::Construction, {55, 5, 15, 5, 5, 15}}, {IndustryType::Audit, {5, 55, 5, 15, 5, 15}},
        {IndustryType::Design, {5, 5, 55, 5, 15, 15}},       {IndustryType::Trade, {15, 5, 5, 55, 5, 15}},
        {IndustryType::Finance, {5, 15, 5, 5, 55, 15}},      {IndustryType::StartUp, {20, 20, 20, 20, 20, 0}},
    };
    for (const auto& row : rows)
        for (int kind = 1; kind <= 6; ++kind)
            EXPECT_EQ(GetHardWorkActionWeightMod(row.industry, static_cast<WorkActionType>(kind)), row.weights[kind - 1]) << kind;
    // Kinds outside 1 to 6, a person without work and an unknown company scale weigh nothing.
    EXPECT_EQ(GetHardWorkActionWeightMod(IndustryType::Construction, WorkActionType::None), 0);
    EXPECT_EQ(GetHardWorkActionWeightMod(IndustryType::Construction, static_cast<WorkActionType>(7)), 0);
    EXPECT_EQ(GetHardWorkActionWeightMod(IndustryType::Unemployed, WorkActionType::Clerical), 0);
    EXPECT_EQ(CompanyScaleMod(static_cast<CompanyScaleType>(16)), 0);
    EXPECT_EQ(CompanyScaleMod(CompanyScaleType::Large), 45);
}

TEST(GameValues, AbilitiesAddInSteps) {
    EXPECT_EQ(ActionSuccessCharismaMod(14), 2);
    EXPECT_EQ(GetDailyHealthCareRecovery(39), 6);
    EXPECT_EQ(GetDailyMoodSpiritHardinessMod(19), 0);
    EXPECT_EQ(GetDailyMoodSpiritHardinessMod(100), 5);
    EXPECT_EQ(GetAbilityModValue(9, CharismaModValues), 0);
    EXPECT_EQ(GetAffectionCharismaMod(25), -3);
}

TEST(GameValues, BlocksTheDaysBeyondTheContent) {
    EXPECT_FALSE(HasElapsedDayContentBlock(1459));
    EXPECT_TRUE(HasElapsedDayContentBlock(1460));
    // The block starts one day before the number set: 10 already blocks day 9, just as 1461 blocks
    // day 1460 but not 1459.
    SetElapseDayBlocker(10);
    EXPECT_TRUE(HasElapsedDayContentBlock(9));
    // Puts back the limit that the first two checks rely on, since the setting is shared by later
    // callers.
    SetElapseDayBlocker(1461);
    EXPECT_EQ(GetGameDateStart().ToText(), "1975-01-01T06:00:00");
}

}  // namespace sorvane::GameValues
