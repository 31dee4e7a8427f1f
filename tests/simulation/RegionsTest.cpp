/*
 * Checks how the record of finished events turns into a region's three stars, its progress and its
 * completion, and how events are filtered and reported. The tests share small tables in which an
 * event belongs to the region whose ID is its PoolID. Region 4 has events of each kind, region 5
 * has none, and event 31 lies in a pool without a region.
 */
#include "simulation/Regions.h"

#include "DayTables.h"
#include "model/GameEventData.h"
#include "model/RegionData.h"

namespace sorvane {

using namespace GameSystem;

class Regions : public DayRules {
protected:
    Regions() {
        RegionData known, bare;
        known.RegionID = 4;
        bare.RegionID = 5;
        Add(Tables.Region, &RegionData::RegionID, {known, bare});
        // Five guild events, but the goal is one less than their number, so any four of them are
        // enough.
        for (int id = 1; id <= 5; ++id) AddEvent(id, GameEventType::GuildChallenge, 4);
        AddEvent(11, GameEventType::Exploration, 4);
        AddEvent(12, GameEventType::Exploration, 4);
        AddEvent(21, GameEventType::Office, 4, true);
        AddEvent(31, GameEventType::Exploration, 9, true);
    }
    void AddEvent(int id, GameEventType type, int pool, bool isRare = false) {
        GameEventData event;
        event.EventID = id;
        event.Type = type;
        event.PoolID = pool;
        event.IsRareEvent = isRare;
        Add(Tables.Event, &GameEventData::EventID, {event});
    }
    static OrderedMap<int, int> Record(std::initializer_list<int> events) {
        OrderedMap<int, int> record;
        for (int id : events) record[id] = 1;
        return record;
    }
};

TEST_F(Regions, Stars) {
    using Stars = std::array<bool, 3>;
    // Progress holds pairs of done and needed: guild, rare, exploration. Five guild events done
    // still count as 4 of 4. Without events the guild goal is 0 - 1 = -1, which counts as reached,
    // while the other two stars need at least one event.
    const struct {
        const char* name;
        int region;
        OrderedMap<int, int> record;
        Stars stars;
        std::vector<int> progress;
    } cases[] = {
        {"untouched", 4, {}, {false, false, false}, {0, 4, 0, 1, 0, 2}},
        {"guild but one", 4, Record({1, 2, 3, 5}), {true, false, false}, {4, 4, 0, 1, 0, 2}},
        {"all but the rare one", 4, Record({1, 2, 3, 4, 5, 11, 12, 31}), {true, false, true}, {4, 4, 0, 1, 2, 2}},
        {"without events", 5, Record({1}), {true, false, false}, {-1, -1, 0, 0, 0, 0}},
        {"no such region", 9, Record({31}), {false, false, false}, {}},
    };
    const GameData gameData = Build();
    for (const auto& c : cases) {
        // Filled beforehand to show that old content is dropped, even for an unknown region.
        std::vector<int> progress = {1};
        EXPECT_EQ(GetRegionTripleStar(c.record, c.region, gameData, progress), c.stars) << c.name;
        EXPECT_EQ(progress, c.progress) << c.name;
    }
    int total = 0, conquered = 0;
    GetRegionGuildProgress(gameData, Record({1, 2}), total, conquered);
    // The -1 of region 5 is added in as well: 4 - 1 = 3 needed, and 2 - 1 = 1 done.
    EXPECT_EQ(total, 3);
    EXPECT_EQ(conquered, 1);
}

TEST_F(Regions, AnEventCompletesItsRegion) {
    const GameData gameData = Build();
    const OrderedMap<int, int> all = Record({1, 2, 3, 4, 11, 12, 21, 31});
    for (int ofRegion : {1, 11, 21}) EXPECT_TRUE(HasEventCompleteRegionFG(all, 4, gameData, ofRegion)) << ofRegion;
    // The region is complete, but 31 isn't one of its events.
    EXPECT_FALSE(HasEventCompleteRegionFG(all, 4, gameData, 31));
    EXPECT_FALSE(HasEventCompleteRegionFG(Record({1, 2, 3, 4, 11, 21}), 4, gameData, 21));

    const std::vector<const GameEventData*> events = {gameData.GetEventData(11), gameData.GetEventData(31), gameData.GetEventData(12)};
    // The filtered events come back in reverse order, 12 before 11.
    EXPECT_EQ(FilterEventsByRegion(events, RegionType::MongKok), (std::vector{events[2], events[0]}));
    EXPECT_EQ(FilterEventsByRegion(events, RegionType::AllRegions), events);

    std::string report;
    int count = 0;
    EXPECT_FALSE(HasCompleteAllEvents(events, Record({11}), count, &report));
    EXPECT_EQ(count, 1);
    EXPECT_EQ(report, "[missing 31][missing 12]not completed.");
    report.clear();
    // Without a count it stops at the first missing event, so 12 isn't named.
    EXPECT_FALSE(HasCompleteAllEvents(events, Record({11}), &report));
    EXPECT_EQ(report, "[31] not completed.");
}

}  // namespace sorvane
