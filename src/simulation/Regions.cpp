/*
 * Measures how much of each region's events a character has done, which decides the region's three
 * stars. Event lists from GameData are narrowed to one region and compared with the record of
 * events that ran. An event is done once its ID is a key of that record; the number stored with it
 * is not read. Results go out through return values, counters and report text, and the record
 * itself stays unchanged.
 */
#include "simulation/Regions.h"

#include <algorithm>

#include "foundation/NumberText.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/RegionType.h"

namespace sorvane::GameSystem {

std::vector<const GameEventData*> FilterEventsByRegion(const std::vector<const GameEventData*>& input, RegionType selectRegionType) {
    if (selectRegionType == RegionType::AllRegions) return input;
    std::vector<const GameEventData*> events;
    // The reverse iterators turn the order around, while AllRegions above keeps the order of the
    // input.
    std::copy_if(input.rbegin(), input.rend(), std::back_inserter(events),
                 [&](const GameEventData* event) { return event->PoolID == static_cast<int>(selectRegionType); });
    return events;
}

// Counts entries of the list, not runs: an event that ran four times adds 1, and a recorded event
// outside the list adds nothing.
int GetCompletionProgress(const OrderedMap<int, int>& eventRecord, const std::vector<const GameEventData*>& eventList) {
    return static_cast<int>(
        std::ranges::count_if(eventList, [&](const GameEventData* event) { return eventRecord.contains(event->EventID); }));
}

bool HasCompleteAllEvents(const std::vector<const GameEventData*>& eventList, const OrderedMap<int, int>& eventRecord, int& completeCount,
                          std::string* sb) {
    completeCount = GetCompletionProgress(eventRecord, eventList);
    // Without the first test an empty list would be complete, since 0 equals 0.
    const bool isComplete = !eventList.empty() && completeCount == static_cast<int>(eventList.size());
    if (sb) {
        for (const GameEventData* event : eventList)
            if (!eventRecord.contains(event->EventID)) *sb += "[missing " + ToText(event->EventID) + "]";
        *sb += eventList.empty() ? "No Events" : isComplete ? "All Completed" : "not completed.";
    }
    return isComplete;
}

// Stops at the first missing event and reports only that one, where the overload with a count
// lists them all.
bool HasCompleteAllEvents(const std::vector<const GameEventData*>& eventList, const OrderedMap<int, int>& eventRecord, std::string* sb) {
    const auto missing = std::ranges::find_if(eventList, [&](const GameEventData* event) { return !eventRecord.contains(event->EventID); });
    const bool isComplete = !eventList.empty() && missing == eventList.end();
    // The iterator is read only in the last branch, where the list has entries and one of them is
    // missing.
    if (sb) *sb += eventList.empty() ? "No Events" : isComplete ? " All Completed" : "[" + ToText((*missing)->EventID) + "] not completed.";
    return isComplete;
}

std::array<bool, 3> GetRegionTripleStar(const OrderedMap<int, int>& eventRecord, int regionID, const GameData& data,
                                        std::vector<int>& progress) {
    progress.clear();
    if (!data.GetRegionData(regionID)) return {};
    const auto rare = FilterEventsByRegion(data.GetRareEvents(), static_cast<RegionType>(regionID));
    const auto exploration = FilterEventsByRegion(data.GetEventsByType(GameEventType::Exploration), static_cast<RegionType>(regionID));
    int guildNeeded = 0, guildDone = 0, rareDone = 0, explorationDone = 0;
    // These calls also fill the counters, so progress can be put together only after them.
    const std::array<bool, 3> stars = {
        HasConqueredGuild(eventRecord, data.GetEventsByType(GameEventType::GuildChallenge), regionID, guildNeeded, guildDone),
        HasCompleteAllEvents(rare, eventRecord, rareDone),
        HasCompleteAllEvents(exploration, eventRecord, explorationDone),
    };
    progress = {guildDone, guildNeeded, rareDone, static_cast<int>(rare.size()), explorationDone, static_cast<int>(exploration.size())};
    return stars;
}

std::array<bool, 3> GetRegionTripleStar(const OrderedMap<int, int>& eventRecord, int regionID, const GameData& data) {
    std::vector<int> progress;
    return GetRegionTripleStar(eventRecord, regionID, data, progress);
}

bool HasEventCompleteRegionFG(const OrderedMap<int, int>& eventRecord, int regionID, const GameData& data, int eventID) {
    const GameEventData* event = data.GetEventData(eventID);
    // Lets through only the kinds of event that count towards a star, and spares the others the
    // full count.
    const bool isOfRegion =
        event && event->PoolID == regionID &&
        (event->IsRareEvent || event->Type == GameEventType::GuildChallenge || event->Type == GameEventType::Exploration);
    return isOfRegion && GetRegionTripleStar(eventRecord, regionID, data) == std::array{true, true, true};
}

bool HasConqueredGuild(const OrderedMap<int, int>& eventRecord, const std::vector<const GameEventData*>& guildEvents, int regionID,
                       int& guildEventCount, int& completeCount) {
    const auto ofRegion = FilterEventsByRegion(guildEvents, static_cast<RegionType>(regionID));
    // One challenge may be left undone: of five, four are needed.
    guildEventCount = static_cast<int>(ofRegion.size()) - 1;
    // Capped at the number needed, so doing all five still gives 4 of 4 and passes the test below.
    completeCount = std::min(GetCompletionProgress(eventRecord, ofRegion), guildEventCount);
    return completeCount == guildEventCount;
}

// Adds up challenges, not guilds: regions with five and three of them need 4 + 2 = 6. Through the
// cap, a surplus in one region cannot make up for a gap in another.
void GetRegionGuildProgress(const GameData& data, const OrderedMap<int, int>& eventRecord, int& totalGuild, int& conquered) {
    totalGuild = conquered = 0;
    for (const auto& [id, region] : *data.RegionDataDict) {
        int needed = 0, done = 0;
        HasConqueredGuild(eventRecord, data.GetEventsByType(GameEventType::GuildChallenge), id, needed, done);
        totalGuild += needed;
        conquered += done;
    }
}

}  // namespace sorvane::GameSystem
