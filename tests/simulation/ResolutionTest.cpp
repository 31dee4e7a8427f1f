/*
 * Checks what comes out of an action once it is chosen: the chance of a great success, the value
 * updates of work and general actions, and the chance of a job application. The random stream has
 * known first rolls, so rates are set a point to either side of the roll, which must lie below the
 * rate to succeed. Effects that wear off do not change charData themselves; the calls put them
 * into a list of system actions, and the tests look at its kinds and size. A test that needs the
 * same roll twice puts a new stream in place of the used one.
 */
#include "simulation/Resolution.h"

#include "DayTables.h"
#include "model/GeneralActionData.h"
#include "model/WorkHardAction.h"

namespace sorvane {

using namespace GameSystem;
using Operation = CharStatus::Operation;

class Resolution : public DayRules {
protected:
    GameRandom random{1234, 0};  // rolls 39, 89, 31, 94
    // Takes the status changes that a calculation asks for. The loop over job applications empties
    // it before each call, so that the sizes belong to one case.
    std::vector<SystemAction> actions;
};

TEST_F(Resolution, GreatSuccessAddsAllModifiers) {
    AddStatus(5, Operation::ActionSuccessRate, {{static_cast<int>(ActionType::TakeLeave), 7}}, 1);
    const GameData gameData = Build();
    charData.MoodIndex = 99;  // 20 points
    charData.Charisma = 14;   // 2 points
    // A StatusValue of 1 means one use is left, so using it asks for removal. The test with 2
    // below gets a lowered count instead.
    charData.CharStatus = {{.AutoID = 3, .StatusID = 5, .StatusValue = 1, .Operation = Operation::ActionSuccessRate}};

    // 20 + 7 + 0.9 + 2 is 29 and makes 10 into 39, which the roll of 39 misses.
    EXPECT_FALSE(IsGeneralActionGreatSuccess(ActionType::TakeLeave, 10, gameData, charData, random, actions, 0.9f));
    EXPECT_EQ(charData.TakeLeaveSuccessCount, 0);
    // The use is spent even though the roll missed.
    EXPECT_EQ(KindsOf(actions), (std::vector{SystemActionType::RemoveStatusEffect}));

    // Starts again at the roll of 39. The status is still in charData, since its removal was only
    // asked for, and its 7 points are needed: 11 + 29 = 40 beats 39, while 33 would not.
    random = GameRandom(1234, 0);
    EXPECT_TRUE(IsGeneralActionGreatSuccess(ActionType::TakeLeave, 11, gameData, charData, random, actions, 0.9f));
    EXPECT_EQ(charData.TakeLeaveSuccessCount, 1);
    // One attempt takes one roll, whatever the number of modifiers.
    EXPECT_EQ(random.UsedCount(), 1);

    // Work does not get the 7 points meant for leave: 20 + 0.9 + 2 is 22.9, cut to 22.
    EXPECT_EQ(GetWorkHardGreatSuccessRateMod(gameData, charData, 0.9f), 22);
    charData.TalentMods.TakeLeaveSuccessMod = 3;
    EXPECT_EQ(GetGeneralActionSuccessRate(ActionType::TakeLeave, 10, gameData, charData), 10 + 20 + 7 + 3 + 2);
}

TEST_F(Resolution, EachAbilityAndTalentCountsForItsOwnWork) {
    // Gives the abilities 11 to 21 in the order of the list below, so that a type reading its
    // neighbour's field is off by at least one.
    SetAbilitiesFrom(11);
    int value = 10;
    for (AbilityType type : {AbilityType::Smartness, AbilityType::Logic, AbilityType::Creativity, AbilityType::Solving,
                             AbilityType::Communications, AbilityType::Charisma, AbilityType::Frugality, AbilityType::CombatLore,
                             AbilityType::Hardiness, AbilityType::HealthAwareness, AbilityType::JobHopper})
        EXPECT_EQ(CurrentAbility(charData, type), ++value) << Name(type);

    TalentMods& talents = charData.TalentMods;
    // Pairs each kind with the field it should read. The pointers let one loop write the values
    // and another read them back through the functions under test.
    const std::pair<WorkActionType, float*> works[] = {
        {WorkActionType::HardLabour, &talents.HardLabourSuccessMod}, {WorkActionType::Clerical, &talents.ClericalSuccessMod},
        {WorkActionType::Creative, &talents.CreativeSuccessMod},     {WorkActionType::Planning, &talents.PlanningSuccessMod},
        {WorkActionType::MeetClient, &talents.MeetClientSuccessMod}, {WorkActionType::Management, &talents.ManagementSuccessMod}};
    const std::pair<ActionType, float*> actions[] = {{ActionType::Slackoff, &talents.SlackOffSuccessMod},
                                                     {ActionType::Socialize, &talents.SocializeSuccessMod},
                                                     {ActionType::Mediation, &talents.MediationSuccessMod},
                                                     {ActionType::TakeLeave, &talents.TakeLeaveSuccessMod},
                                                     {ActionType::Leisure, &talents.LeisureSuccessMod}};
    float mod = 0;
    // Work kinds get 1 to 6 and the other actions go on with 7 to 11, so no number occurs twice.
    for (const auto& [type, talent] : works) *talent = ++mod;
    for (const auto& [type, talent] : actions) *talent = ++mod;
    // Back to 0, because the reading loops count up in the same order as the writing ones.
    mod = 0;
    for (const auto& [type, talent] : works) EXPECT_EQ(GetWorkHardTalentSuccessMod(type, charData), ++mod) << Name(type);
    for (const auto& [type, talent] : actions) EXPECT_EQ(GetGeneraActionTalentSuccuessMod(type, charData), ++mod) << Name(type);
}

// The results in double precision would each be one more or one less.
TEST_F(Resolution, PerformanceOfWorkIsReckonedInSinglePrecision) {
    const struct {
        AbilityType bonus;
        int ability, insight, spirit;
        bool isGreat;
        float talent;
        // The first number is the performance in the reward table, the second what the character
        // gets for it after all bonuses.
        int reward, performance;
    } cases[] = {
        {AbilityType::Logic, 0, 16, 50, false, 0, 25, 29},     {AbilityType::Logic, 10, 5, 99, false, 0.1f, 25, 41},
        {AbilityType::Logic, 10, 50, 30, true, 0.1f, 25, 42},  {AbilityType::TheFive, 9, 18, 30, false, 0.1f, 50, 52},
        {AbilityType::TheFive, 2, 14, 99, true, 0.1f, 20, 49},
    };
    const GameData gameData = Build();
    for (const auto& c : cases) {
        // All five abilities get the same value, so the row holds both for a single one such as
        // Logic and for TheFive.
        charData.Smartness = charData.Logic = charData.Creativity = charData.Solving = charData.Communications = c.ability;
        charData.Insight = c.insight;
        charData.SpiritIndex = c.spirit;
        charData.TalentMods.WorkHardPerformanceBonus = c.talent;
        WorkHardAction work;
        work.AbilityBonusType = c.bonus;
        // Cash stands in front to show that only performance is recalculated: the 10 comes out
        // unchanged and in its place.
        work.Rewards = {{GameRewardType::Cash, 10, 0}, {GameRewardType::Performance, c.reward, 0}};
        work.GreatRewards = {{GameRewardType::Exp, 5, 0}};
        std::vector<ValueUpdate> expected = {{CharValues::Cash, 10, {}}, {CharValues::Performance, c.performance, {}}};
        // Great rewards follow the normal ones and are left out entirely without a great success.
        if (c.isGreat) expected.push_back({CharValues::Exp, 5, {}});
        EXPECT_EQ(UpdatesIn(GetWorkHardActionResolution(gameData, work, charData, c.isGreat)), expected) << c.performance;
    }
}

TEST_F(Resolution, GeneralActionsNoteTheirGreatRewards) {
    // Raises the next gains of mood by 50 percent: 7 becomes 10.5, cut to 10.
    AddStatus(5, Operation::StatNextGainMod, {{static_cast<int>(CharValues::Mood), 50}}, 2);
    charData.CharStatus = {{.AutoID = 3, .StatusID = 5, .StatusValue = 2, .Operation = Operation::StatNextGainMod}};
    GeneralActionData action;
    action.Reward = {{GameRewardType::MoodIndex, 7, 0}};
    action.GreatReward = {{GameRewardType::StatusEffect, 12, 0}, {GameRewardType::Exp, 5, 0}};
    actions = GetGeneralActionResolution(Build(), action, charData, true);
    // The status from the great reward comes first, then the used-up gain bonus, then the values.
    // With 2 uses the bonus is counted down and not removed.
    EXPECT_EQ(KindsOf(actions), (std::vector{SystemActionType::AddStatusEffect, SystemActionType::UpdateStatusEffectRemainTriggerCount,
                                             SystemActionType::ValueUpdate}));
    // The 2 is the number of great rewards, and the note holds the id of the status among them.
    // Both stand between the normal reward and the great Exp.
    EXPECT_EQ(UpdatesIn(actions), (std::vector<ValueUpdate>{{CharValues::Mood, 10, {}},
                                                            {CharValues::GreatSucessRewards, 2, {}},
                                                            {CharValues::CharStatusAddNote, 12, {}},
                                                            {CharValues::Exp, 5, {}}}));
}

TEST_F(Resolution, ChanceOfAJobApplication) {
    constexpr int jobChange = static_cast<int>(ActionType::JobChange);
    // Two entries for job changes add up to 10. The 50 between them belongs to action type 1 and
    // must not count.
    AddStatus(5, Operation::ActionSuccessRate, {{jobChange, 4}, {1, 50}, {jobChange, 6}}, 1);
    AddStatus(6, Operation::ActionAutoSuccess, {{jobChange, 0}});
    const GameData gameData = Build();
    CompanyData company;
    company.CompanyID = 12;
    company.ApplicationSuccessRate = 40;
    company.RequirementType = AbilityType::Charisma;
    company.RequirementValue = 30;
    charData.JobRank = 5;
    charData.Charisma = 25;
    charData.JobHopper = 13;  // 2.6 points

    // At the same rank 40 - 5 for the lacking charisma + 2.6 is 37.6, cut to 37. One rank up or
    // down moves it by 20, the far ranks here by 50. The status adds 10, with one countdown for
    // each of its two entries. Certain success adds 100 to the 37 in place of the 10. Results
    // below 0 and above 100 are not clamped.
    const struct {
        const char* name;
        int rank;
        std::vector<CharStatusEntry> statuses;
        float rate;
        size_t countdowns;
    } cases[] = {
        {"same rank", 5, {}, 37, 0},
        {"far above", 8, {}, -13, 0},
        {"one above", 6, {}, 17, 0},
        {"one below", 4, {}, 57, 0},
        {"far below", 2, {}, 87, 0},
        {"better chance", 5, {{.StatusID = 5, .Operation = Operation::ActionSuccessRate}}, 47, 2},
        {"certain",
         5,
         {{.StatusID = 5, .Operation = Operation::ActionSuccessRate}, {.StatusID = 6, .Operation = Operation::ActionAutoSuccess}},
         137,
         2},
    };
    for (const auto& c : cases) {
        charData.CharStatus = c.statuses;
        actions.clear();
        EXPECT_EQ(GetJobChangeSuccessRate(gameData, charData, company, c.rank, actions), c.rate) << c.name;
        EXPECT_EQ(actions.size(), c.countdowns) << c.name;
    }

    // 39 against 37; the offer is gone all the same.
    charData.CharStatus.clear();
    charData.JobChangeSelections = {{11, 5}, {12, 5}, {12, 6}};
    EXPECT_FALSE(IsJobChangeSuccess(gameData, charData, company, 5, random, actions));
    // Only the pair of this company and this rank goes; the same company at rank 6 stays on offer.
    EXPECT_EQ(charData.JobChangeSelections, (std::vector<ValuePair>{{11, 5}, {12, 6}}));
    // 43 - 5 + 2.6 is 40.6, cut to 40, just above the roll. The offer was already removed by the
    // first attempt, and the call does not ask for it.
    company.ApplicationSuccessRate = 43;
    random = GameRandom(1234, 0);
    EXPECT_TRUE(IsJobChangeSuccess(gameData, charData, company, 5, random, actions));
}

}  // namespace sorvane
