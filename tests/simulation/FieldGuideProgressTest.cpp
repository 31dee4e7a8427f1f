/*
 * Checks how a player's event records turn into stars for regions, and how a list of value updates
 * changes a saved character in place. The fixture adds nothing to ReplayRules and works on its
 * tables and its saved character. Tables are filled before Build is called, as the built data is
 * what the counting functions read. The updates are judged by comparing the whole character as
 * JSON, so a field changed by mistake shows as well.
 */
#include "simulation/FieldGuideProgress.h"

#include "ReplayRules.h"
#include "model/RegionData.h"

namespace sorvane {

using namespace FieldGuideProgress;

class FieldGuide : public ReplayRules {};

TEST_F(FieldGuide, CountsTheStarsOfRegions) {
    RegionData region;
    region.RegionID = 1;
    Add(Tables.Region, &RegionData::RegionID, region);
    AddEvent(MakeEvent(1, GameEventType::GuildChallenge));  // all but one earn the star
    AddEvent(MakeEvent(2, GameEventType::Exploration));
    GameEventData rare = MakeEvent(3, GameEventType::Exploration);
    rare.IsRareEvent = true;
    AddEvent(rare);
    GameEventData elsewhere = MakeEvent(4, GameEventType::Exploration);
    elsewhere.PoolID = 2;
    AddEvent(elsewhere);
    const GameData data = Build();

    // Event 3 is recorded twice and ends up with 5, not with the sum of 6. ID 9 belongs to no
    // event in the tables.
    const struct { int PEN_ID, PEN_COUNT; } seen[] = {{3, 1}, {9, 1}, {3, 5}};
    const OrderedMap<int, int> records = PlayerEventsToRecords(seen);
    EXPECT_EQ(records, (OrderedMap<int, int>{{3, 5}, {9, 1}}));
    EXPECT_EQ(GetFieldGuideRegionStarCount(data, records, 1), 2);
    EXPECT_EQ(GetFieldGuideRegionStarCount(data, records, 2), 0);
    EXPECT_EQ(GetTotalFieldGuideRegionProgress(data, records), 2);
    // Event 3 with the unknown 9 came to 2 above, though it was met five times; with event 2 in
    // place of 9 the total is 3.
    EXPECT_EQ(GetTotalFieldGuideRegionProgress(data, {{3, 1}, {2, 1}}), 3);
    EXPECT_EQ(GetTotalFieldGuideRegionProgress(data, {}), 0);
    // Event 4 is missing because its pool is 2, and the rare 3 comes before 2; comparing vectors
    // checks this order too.
    EXPECT_EQ(GetFieldGuideRegionEventIDs(1, data.GetEventsByType(GameEventType::Exploration)), (std::vector{3, 2}));
}

TEST_F(FieldGuide, ChangesSavedCharactersDirectly) {
    // Quest 1 is there twice, to show that completing it takes away one entry and not both.
    saved.OngoingQuests = {{1, 2, 0}, {3, 2, 0}, {1, 5, 0}};
    // Copied before the updates, so whatever isn't set below must stay unchanged.
    CharDataRaw expected = saved;
    TestCharDataRawValueUpdate({{CharValues::HPMax, 7, {}},
                                {CharValues::CritMod, 3, {}},
                                {CharValues::Cash, -50, {}},
                                {CharValues::CompanyID, 12, {}},
                                {CharValues::Book, 5, {}},
                                {CharValues::Specialty, 30001, {}},
                                {CharValues::QuestExpired, 3, {}},
                                {CharValues::QuestCompleted, 1, {}},
                                {CharValues::ExpenseEntries, 0, std::vector<ValuePair>{{1, 900}}}},
                               saved);
    expected.HealthMax = 7;
    expected.CritDamageMod = 3;
    // Cash is a change and not a new amount: 5000 less 50.
    expected.Cash = 4950;
    expected.CompanyID = 12;
    expected.Books = {{5, 1}};
    expected.FoundationTechs = {{30001, 2}};
    // Quest 3 went by expiring and isn't among the completed; of the two entries for quest 1 the
    // first went and the second stays.
    expected.OngoingQuests = {{1, 5, 0}};
    expected.CompletedQuests = {{1, 1}};
    expected.Expenses = {{1, 900}};
    EXPECT_EQ(ToJson(saved), ToJson(expected));
    // A value that has no direct update is refused with an error that names it and its number.
    EXPECT_EQ(MessageOf([&] {
                  TestCharDataRawValueUpdate({{CharValues::ManaCurrent, 4, {}}}, saved);
              }),
              "CharDataRaw value update failed: Undefined Value Update Operation: ManaCurrent Value:4");
}

}  // namespace sorvane
