/*
 * Checks how a character is measured against the requirements of events and actions, first one
 * requirement at a time, then as a list, then for the campaign progress that is counted from the
 * event table. Each test adds its rows, calls Build and passes the result along with charData.
 * Rows have to be added before Build, while charData may still change afterwards, since it is
 * handed over anew with each call. A requirement that is not met gives false, whereas one that
 * cannot be worked out throws a RuleError.
 */
#include "simulation/Requirements.h"

#include "DayTables.h"
#include "foundation/RuleError.h"
#include "model/GameEventData.h"
#include "model/GeneralActionData.h"

namespace sorvane {

using namespace GameSystem;
using Type = RequirementType;
using Op = BoolOperator;

class Requirements : public DayRules {
protected:
    // PoolID holds the template id of the character whose campaign the step belongs to. The
    // default of 100 is the character that charData starts with, so other values make steps that
    // its progress must not count.
    void AddCampaignStep(int id, std::vector<EventRequirement> requirements, int character = 100) {
        GameEventData event;
        event.EventID = id;
        event.Type = GameEventType::MainCampaign;
        event.PoolID = character;
        event.Requirements = std::move(requirements);
        Add(Tables.Event, &GameEventData::EventID, {event});
    }
};

TEST_F(Requirements, OneByOne) {
    CompanyData company;
    company.CompanyID = 10;
    // The character's own company spans ranks 3 to 8. At rank 6 that leaves 8 - 6 = 2 steps up and
    // 6 - 3 = 3 steps down, so asking for 2 up or 3 down passes and one more fails, whatever the
    // operator says.
    company.EntryJobRankMin = 3;
    company.MaxJobRank = 8;
    Add(Tables.Company, &CompanyData::CompanyID, {company});
    const GameData gameData = Build();
    charData.JobRank = 6;
    // Stored from 0 but compared from 1, so this is day 1 to a requirement.
    charData.DayElapsed = 0;
    // Temporary and lasting strength are added before comparing: 9 + 3 = 12.
    charData.TempStrength = 9;
    charData.Strength = 3;
    charData.Talents = {301};
    // Key 5 is held with an amount of 3. A key that is absent is not treated as an amount of 0:
    // LesserThan fails for key 6, and only LesserOrNoKey accepts its absence.
    charData.UnlockKeys = {{5, 3}};
    // Action type 2, slacking off, was done. It also counts as not working, which is why the case
    // that denies idleness fails.
    charData.ActionTaken = {{2, 1}};
    charData.HomeItems = {{12, 1}};
    // Character 1 likes the player with 40. Nobody else has an entry, and a comparison with a
    // stranger fails even for LesserThan.
    charData.RomanceProgress = {{1, 40}};
    charData.EventRecord = {{9, 1}};

    const struct {
        const char* name;
        // The fields are kind, operator and two values. For keys and affection the first value
        // picks the entry and the second is the amount to compare; plain numbers use the first
        // value only.
        EventRequirement requirement;
        bool passes;
    } cases[] = {
        {"nothing asked", {Type::NoRequirement, Op::AlwaysFalse, 1, 0}, true},
        {"unknown kind", {static_cast<Type>(12345), Op::AlwaysFalse, 1, 0}, true},
        {"with temporary strength", {Type::Strength, Op::Equal, 12, 0}, true},
        {"a key operator compares nothing", {Type::Strength, Op::ContainKey, 12, 0}, false},
        {"the first day is 1", {Type::DayElapsed, Op::Equal, 1, 0}, true},
        {"no performance cap", {Type::PerformancePercentage, Op::AlwaysFalse, 1, 0}, true},
        {"another strength", {Type::Strength, Op::NotEqual, 12, 0}, false},
        {"no more than it has", {Type::Strength, Op::LesserThanOrEqual, 12, 0}, true},
        {"lacks no talent", {Type::Talent, Op::NotHaveKey, 301, 0}, false},
        {"lacks a talent", {Type::Talent, Op::ContainKey, 302, 0}, false},
        {"talents ignore the rest", {Type::Talent, Op::AlwaysFalse, 301, 0}, true},
        {"room for promotion", {Type::JobPromotionSpace, Op::AlwaysFalse, 2, 0}, true},
        {"no room for promotion", {Type::JobPromotionSpace, Op::AlwaysTrue, 3, 0}, false},
        {"room for demotion", {Type::JobDemotionSpace, Op::AlwaysFalse, 3, 0}, true},
        {"no room for demotion", {Type::JobDemotionSpace, Op::AlwaysTrue, 4, 0}, false},
        {"events ignore the operator", {Type::Event, Op::NotHaveKey, 9, 0}, true},
        {"key amount", {Type::UnlockKey, Op::GreaterThan, 5, 2}, true},
        {"missing key has no amount", {Type::UnlockKey, Op::LesserThan, 6, 2}, false},
        {"no more of a key", {Type::UnlockKey, Op::LesserOrNoKey, 5, 3}, true},
        {"too much of a key", {Type::UnlockKey, Op::LesserOrNoKey, 5, 2}, false},
        {"no key at all", {Type::UnlockKey, Op::LesserOrNoKey, 6, 2}, true},
        {"has slacked off", {Type::ActionTaken_SlackOff, Op::ContainKey, 0, 0}, true},
        {"has not worked", {Type::ActionTaken_WorkHard, Op::NotHaveKey, 0, 0}, true},
        {"has been idle", {Type::ActionTaken_NotWorking, Op::NotHaveKey, 0, 0}, false},
        {"owns an item", {Type::HomeMisc, Op::Equal, 12, 0}, true},
        {"owns no book", {Type::Book, Op::NotEqual, 12, 0}, true},
        {"is liked", {Type::RomanceAffection, Op::GreaterThanOrEqual, 1, 40}, true},
        {"is not liked enough", {Type::RomanceAffection, Op::GreaterThanOrEqual, 1, 101}, false},
        {"is a stranger", {Type::RomanceAffection, Op::LesserThan, 2, 40}, false},
        {"another character's campaign", {Type::CampaignProgress1003, Op::AlwaysTrue, 0, 0}, false},
    };
    for (const auto& c : cases) EXPECT_EQ(PassGeneralEventRequirement(gameData, charData, c.requirement), c.passes) << c.name;
    // An empty list asks for nothing and passes.
    EXPECT_TRUE(PassGeneralEventRequirements(gameData, charData, {}));

    // Rank 24 lies above the company's top rank. The plain difference would be 8 - 24 = -16, more
    // than the -20 asked for, and still there is no room for promotion.
    charData.JobRank = 24;
    EXPECT_FALSE(PassGeneralEventRequirement(gameData, charData, {Type::JobPromotionSpace, Op::AlwaysTrue, -20, 0}));
}

// Each value with a number of its own, so that no two kinds can read each other's unseen.
TEST_F(Requirements, EachKindComparesItsOwnValue) {
    // The numbers run from 11 to 41 in the order of the list of types below. A new kind needs its
    // own number here and the matching place there.
    charData.Strength = 11;
    charData.Constitution = 12;
    charData.Dexerity = 13;
    charData.Insight = 14;
    charData.Fortune = 15;
    charData.JobRank = 16;
    charData.Veterancy = 17;
    charData.CompanyID = 18;
    charData.SetPerformance(19);
    charData.SetCash(20);
    charData.SetExp(21);
    charData.MoodIndex = 22;
    charData.EncounterIndex = 23;
    charData.EvaluationIndex = 24;
    charData.SpiritIndex = 25;
    charData.HealthIndex = 26;
    // One less than the 27 expected, because the comparison counts days from 1.
    charData.DayElapsed = 27 - 1;
    // Fills the eleven abilities with 28 to 38, from Smartness to JobHopper.
    SetAbilitiesFrom(28);
    charData.CharTemplateID = 39;
    // Forty cups with one win each make the 40 that TournamentWon is compared with.
    for (int cup = 0; cup < 40; ++cup) charData.TournamentData[cup] = 1;
    charData.NotWorkingCount = 41;
    const GameData gameData = Build();
    // Raised before each use, so the first type is compared with 11.
    int value = 10;
    for (Type type : {Type::Strength,
                      Type::Constitution,
                      Type::Dexerity,
                      Type::Insight,
                      Type::Fortune,
                      Type::JobRank,
                      Type::Veterancy,
                      Type::CompanyID,
                      Type::Performance,
                      Type::Cash,
                      Type::Exp,
                      Type::Mood,
                      Type::Encounter,
                      Type::Evaluation,
                      Type::Spirit,
                      Type::Health,
                      Type::DayElapsed,
                      Type::Smartness,
                      Type::Logic,
                      Type::Creativity,
                      Type::Solving,
                      Type::Communications,
                      Type::Charisma,
                      Type::Frugality,
                      Type::CombatLore,
                      Type::Hardiness,
                      Type::HealthAwareness,
                      Type::JobHopper,
                      Type::MainCharacterID,
                      Type::TournamentWon,
                      Type::NotWorkingActionTotal})
        EXPECT_TRUE(PassGeneralEventRequirement(gameData, charData, {type, Op::Equal, ++value, 0})) << Name(type);
    // 41 - 10 makes 31 kinds, so an entry dropped from the list or added without a value shows up
    // here.
    EXPECT_EQ(value, 41);
}

TEST_F(Requirements, NameTheOneThatFails) {
    // No company has this id, so the room for promotion cannot be worked out.
    charData.CompanyID = 77;
    try {
        // The first requirement is empty and raises nothing, so the message has to come from the
        // second one and must repeat its kind, operator and both values.
        PassGeneralEventRequirements(Build(), charData, {{}, {Type::JobPromotionSpace, Op::Equal, 2, 3}});
        // Reached only if nothing was thrown. By default FAIL records the failure and returns, so
        // the handler below does not see it.
        FAIL();
    } catch (const RuleError& error) {
        EXPECT_STREQ(error.what(),
                     "[Game Action Requirement Check error: JobPromotionSpace][Op: Equal][Values: 2, 3] Invalid Company ID: 77");
    }
}

TEST_F(Requirements, CampaignProgress) {
    // The character will have 2000, so these requirements do not hold; the steps are part of the
    // total all the same.
    const std::vector<EventRequirement> untilRich = {{Type::Cash, Op::LesserThan, 1000, 0}};
    AddCampaignStep(1, untilRich);
    AddCampaignStep(2, untilRich);
    // Belongs to character 1001 and must not raise the total of character 100.
    AddCampaignStep(4, untilRich, 1001);
    // This step asks for the very progress it is counted in, so evaluating its requirement while
    // counting would lead back to the same count.
    AddCampaignStep(3, {{Type::CampaignProgressAnyone, Op::AlwaysTrue, 0, 0}});
    GeneralActionData open, shut;
    open.ActionID = 1;
    open.ActionType = shut.ActionType = ActionType::Slackoff;
    shut.ActionID = 2;
    // Likewise asks for the number of unlocked actions that it would itself be part of. Despite
    // AlwaysTrue it is left out, and the count below is 1.
    shut.Requirement = {Type::UnlockedGeneralActions, Op::AlwaysTrue, 0, 0};
    Add(Tables.GeneralAction, &GeneralActionData::ActionID, {open, shut});
    const GameData gameData = Build();
    charData.EventRecord = {{1, 1}, {3, 1}};
    charData.SetCash(2000);

    int total = 0, complete = 0;
    // Steps 1 and 3 of 1, 2 and 3 are done: 200 / 3 is 66.67, cut to 66 and not rounded. Total and
    // complete are filled in by the call.
    EXPECT_EQ(GetCampaignProgressPercentage(charData, gameData, total, complete, -1, false), 66);
    EXPECT_EQ(total, 3);
    EXPECT_EQ(complete, 2);
    EXPECT_EQ(GetUnlockGeneralActions(charData, gameData), 1);
    EXPECT_TRUE(PassGeneralEventRequirement(gameData, charData, {Type::CampaignProgressAnyone, Op::Equal, 66, 0}));
    // The same requirement no longer holds once the last argument is true.
    EXPECT_FALSE(PassGeneralEventRequirement(gameData, charData, {Type::CampaignProgressAnyone, Op::Equal, 66, 0}, true));
    EXPECT_TRUE(PassGeneralEventRequirement(gameData, charData, {Type::UnlockedGeneralActions, Op::Equal, 1, 0}));

    charData.CharTemplateID = 1001;
    // Step 4 is the whole campaign of character 1001, so one record makes 100 percent. Progress
    // asked for character 1002 then fails even with AlwaysTrue, since it belongs to someone else.
    charData.EventRecord = {{4, 1}};
    EXPECT_TRUE(PassGeneralEventRequirement(gameData, charData, {Type::CampaignProgress1001, Op::Equal, 100, 0}));
    EXPECT_FALSE(PassGeneralEventRequirement(gameData, charData, {Type::CampaignProgress1002, Op::AlwaysTrue, 0, 0}));
}

}  // namespace sorvane
