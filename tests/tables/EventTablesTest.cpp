/*
 * Checks how the event parser assembles events from several records, and how the calendar parser
 * reads days. The second cell of an event record tells its kind: 0 is the main record, 1 a
 * requirement, 2 an option. The main record must come before the others with its id, which then
 * attach to it even when records of other events stand between them. An event that ends up without
 * an option is removed, so a main record alone yields nothing.
 */
#include <gtest/gtest.h>

#include "TableTesting.h"
#include "model/GameDateEvent.h"
#include "model/GameEventData.h"

namespace sorvane {

// The type in column 2 is given by name in lower case and still matches Office, as strength does
// in the requirement record.
constexpr std::string_view kMain = "1,0,office,7,Name,1,Summary,Info,10,-1,Contents,3,4,1,0,2,,,,,,5";
constexpr std::string_view kRequirement = "1,1,,,0,strength,4,30~40";
// Type 0 in column 5 means that the option has no requirement of its own. Rewards are pairs from
// column 11: 101 with 500~3 becomes Cash with 500 and 3, the pair of type 0 is skipped, and 102
// with an empty value becomes Exp with zeros.
constexpr std::string_view kOption = "1,2,1,9,Text,0,,,101~102,3,Resolution,101,500~3,0,,102,,,,,";

TEST(EventTable, GathersRecordsIntoEvents) {
    Dropped dropped;
    // Event 2 comes first in the text and so in the result. The last option fills columns 5 to 7
    // and therefore has a requirement of its own.
    auto events = CSVReader::ParseGameEventCSV("EventID,DataType,EventType\n" + Line(kMain, {{0, "2"}}) + Line(kMain) + Line(kOption) +
                                                   Line(kRequirement) + Line(kOption, {{0, "2"}}) +
                                                   Line(kOption, {{2, "2"}, {5, "5"}, {6, "2"}, {7, "1"}}),
                                               dropped.Sink);
    ASSERT_EQ(events.size(), 2u);
    EXPECT_EQ(events[0].EventID, 2);
    const GameEventData& event = events[1];
    EXPECT_EQ(event.EventID, 1);
    EXPECT_EQ(event.Type, GameEventType::Office);
    EXPECT_EQ(event.PoolID, 7);
    EXPECT_EQ(event.Nature, EventNature::Positive);
    EXPECT_EQ(event.MaxEncounter, -1);
    EXPECT_EQ(event.EventBGM, 3);
    EXPECT_EQ(event.EventImage, 4);
    EXPECT_TRUE(event.RandomOptionOrder);
    EXPECT_FALSE(event.IsRareEvent);
    EXPECT_EQ(event.CampaignOrder, 2);
    EXPECT_EQ(event.DataPart, 5);
    EXPECT_EQ(event.Requirements, (std::vector<EventRequirement>{{RequirementType::Strength, BoolOperator::GreaterThanOrEqual, 30, 40}}));
    ASSERT_EQ(event.Options.size(), 2u);
    EXPECT_EQ(event.Options[0].OpponentList, (std::vector{101, 102}));
    EXPECT_EQ(event.Options[0].BattlegroundID, 9);
    EXPECT_EQ(event.Options[0].BattleRequirement, EventBattleRequirement::Draw);
    EXPECT_TRUE(event.Options[0].OptionRequirements.empty());
    EXPECT_EQ(event.Options[0].Rewards, (std::vector<CharReward>{{GameRewardType::Cash, 500, 3}, {GameRewardType::Exp, 0, 0}}));
    EXPECT_EQ(event.Options[1].OptionRequirements.size(), 1u);
    EXPECT_EQ(dropped.LogLines().size(), 1u) << "the line of column titles";
}

TEST(EventTable, AnOptionFightsOnlyWithOpponents) {
    // Without opponents the battle columns are ignored: the battleground is 0 although column 3
    // says 9. With opponents, a missing battleground becomes 51, and an outcome that is unknown,
    // negative or empty becomes Win.
    const struct {
        const char* name;
        std::string option;
        bool fights;
        int battleground;
        EventBattleRequirement requirement;
    } cases[] = {
        {"no opponents", Line(kOption, {{8, ""}}), false, 0, EventBattleRequirement::None},
        {"no battleground", Line(kOption, {{3, ""}}), true, 51, EventBattleRequirement::Draw},
        {"unknown outcome", Line(kOption, {{9, "7"}}), true, 9, EventBattleRequirement::Win},
        {"negative outcome", Line(kOption, {{9, "-1"}}), true, 9, EventBattleRequirement::Win},
        {"no outcome", Line(kOption, {{9, ""}}), true, 9, EventBattleRequirement::Win},
    };
    for (const auto& c : cases) {
        auto events = CSVReader::ParseGameEventCSV(Line(kMain) + c.option);
        ASSERT_EQ(events.size(), 1u) << c.name;
        const EventOption& option = events[0].Options[0];
        EXPECT_EQ(option.OpponentList.has_value(), c.fights) << c.name;
        EXPECT_EQ(option.BattlegroundID, c.battleground) << c.name;
        EXPECT_EQ(option.BattleRequirement, c.requirement) << c.name;
    }
}

TEST(EventTable, SaysWhatIsWrong) {
    const std::string good = Line(kMain) + Line(kOption);
    // This message concerns the whole event, so it has no line and column, and it follows the
    // messages about single records.
    const std::string removed = "#### [Event 1 <Name>] HAS NO EVENT OPTION <Removing Event> #####";
    // Most cases add one bad record to a good event, and a count of 1 shows that the good event
    // survives it. An x before the text turns the first id into x1, so the main record fails and
    // its option is left without one. An option placed before its main record is refused as well,
    // which leaves that event empty and removes it.
    const struct {
        std::string text;
        std::vector<std::string> lines;
        size_t events;
    } cases[] = {
        {"x" + good,
         {"Error [1:0] Undefined DataType [-1] : \"x1\" is not a whole number",
          "Error [2:1] Event Option <DataType> : Event Option missing Main Data. [Event ID 1]"},
         0},
        {good + "x\n", {"Error [3:0] Event Option <EventID> : \"x\" is not a whole number"}, 1},
        {good + "1,x\n", {"Error [3:1] Undefined DataType [-1] : Invalid DataType"}, 1},
        {good + "1,7\n", {}, 1},
        {good + Line(kMain), {"Error [3:1] Event Main <DataType> : Duplicate Event ID 1 for Main data"}, 1},
        {good + Line(kMain, {{0, "2"}, {2, "8"}}), {"Error [3:2] Event Main <EventType> : Undefined Event Type:"}, 1},
        {good + Line(kMain, {{0, "2"}, {5, "3"}}), {"Error [3:5] Event Main <EventNature> : Undefined Event Nature Type: 3"}, 1},
        {good + Line(kMain, {{0, "2"}}, 21), {"Error [3:21] Event Main <DataPart> : There is no column 21"}, 1},
        {good + Line(kRequirement, {{0, "2"}}),
         {"Error [3:1] Event Req <DataType> : Event Requirement missing Main Data. [Event ID 2]"},
         1},
        {good + Line(kRequirement, {{5, "NoRequirement"}}),
         {"Error [3:5] Event Req <RequirementType> : Event Requirement incomplete Data. [Event ID 1]"},
         1},
        {good + Line(kRequirement, {}, 7), {"Error [3:5] Event Req <RequirementType> : There is no column 7"}, 1},
        {good + Line(kOption, {{2, ""}}), {"Error [3:2] Event Option <OptionID> : Event Option incomplete Data.[3:2] [Event ID 1]"}, 1},
        {Line(kOption) + Line(kMain), {"Error [1:1] Event Option <DataType> : Event Option missing Main Data. [Event ID 1]", removed}, 0},
    };
    for (const auto& c : cases) {
        Dropped dropped;
        auto events = CSVReader::ParseGameEventCSV(c.text, dropped.Sink);
        EXPECT_EQ(dropped.LogLines(), c.lines) << c.text;
        EXPECT_EQ(events.size(), c.events) << c.text;
        // A refused requirement must leave nothing half read behind in the event that was
        // accepted.
        EXPECT_TRUE(events.empty() || events[0].Requirements.empty()) << c.text;
    }
}

TEST(CalendarTable, KnowsHolidaysByY) {
    // Y counts in either case, but Yes does not. An event cell without a number gives 0, and the
    // last record is dropped because it ends after two cells.
    auto days = CSVReader::ParseGameCalendarCSV("1,Y,New year,7\n2,y,,\n3,Yes,,x\n4,,,\n5,Y\n");
    ASSERT_EQ(days.size(), 4u);
    EXPECT_TRUE(days[0].IsHoliday && days[1].IsHoliday);
    EXPECT_FALSE(days[2].IsHoliday || days[3].IsHoliday);
    EXPECT_EQ(days[0].Notification, "New year");
    EXPECT_EQ(days[0].EventID, 7);
    EXPECT_EQ(days[2].EventID, 0);
}

}  // namespace sorvane
