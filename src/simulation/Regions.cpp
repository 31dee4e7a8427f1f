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
    std::copy_if(input.rbegin(), input.rend(), std::back_inserter(events),
                 [&](const GameEventData* event) { return event->PoolID == static_cast<int>(selectRegionType); });
    return events;
}

int GetCompletionProgress(const OrderedMap<int, int>& EventRecord, const std::vector<const GameEventData*>& eventList) {
    return static_cast<int>(
        std::ranges::count_if(eventList, [&](const GameEventData* event) { return EventRecord.contains(event->EventID); }));
}

bool HasCompleteAllEvents(const std::vector<const GameEventData*>& eventList, const OrderedMap<int, int>& eventRecord, int& completeCount,
                          std::string* SB) {
    completeCount = GetCompletionProgress(eventRecord, eventList);
    const bool isComplete = !eventList.empty() && completeCount == static_cast<int>(eventList.size());
    if (SB) {
        for (const GameEventData* event : eventList)
            if (!eventRecord.contains(event->EventID)) *SB += "[missing " + ToText(event->EventID) + "]";
        *SB += eventList.empty() ? "No Events" : isComplete ? "All Completed" : "not completed.";
    }
    return isComplete;
}

bool HasCompleteAllEvents(const std::vector<const GameEventData*>& eventList, const OrderedMap<int, int>& eventRecord, std::string* SB) {
    const auto missing = std::ranges::find_if(eventList, [&](const GameEventData* event) { return !eventRecord.contains(event->EventID); });
    const bool isComplete = !eventList.empty() && missing == eventList.end();
    if (SB) *SB += eventList.empty() ? "No Events" : isComplete ? " All Completed" : "[" + ToText((*missing)->EventID) + "] not completed.";
    return isComplete;
}

std::array<bool, 3> GetRegionTripleStar(const OrderedMap<int, int>& EventRecord, int RegionID, const GameData& Data,
                                        std::vector<int>& Progress) {
    Progress.clear();
    if (!Data.GetRegionData(RegionID)) return {};
    const auto rare = FilterEventsByRegion(Data.GetRareEvents(), static_cast<RegionType>(RegionID));
    const auto exploration = FilterEventsByRegion(Data.GetEventsByType(GameEventType::Exploration), static_cast<RegionType>(RegionID));
    int guildNeeded = 0, guildDone = 0, rareDone = 0, explorationDone = 0;
    const std::array<bool, 3> stars = {
        HasConqueredGuild(EventRecord, Data.GetEventsByType(GameEventType::GuildChallenge), RegionID, guildNeeded, guildDone),
        HasCompleteAllEvents(rare, EventRecord, rareDone),
        HasCompleteAllEvents(exploration, EventRecord, explorationDone),
    };
    Progress = {guildDone, guildNeeded, rareDone, static_cast<int>(rare.size()), explorationDone, static_cast<int>(exploration.size())};
    return stars;
}

std::array<bool, 3> GetRegionTripleStar(const OrderedMap<int, int>& EventRecord, int RegionID, const GameData& Data) {
    std::vector<int> progress;
    return GetRegionTripleStar(EventRecord, RegionID, Data, progress);
}

bool HasEventCompleteRegionFG(const OrderedMap<int, int>& EventRecord, int RegionID, const GameData& Data, int EventID) {
    const GameEventData* event = Data.GetEventData(EventID);
    const bool isOfRegion =
        event && event->PoolID == RegionID &&
        (event->IsRareEvent || event->Type == GameEventType::GuildChallenge || event->Type == GameEventType::Exploration);
    return isOfRegion && GetRegionTripleStar(EventRecord, RegionID, Data) == std::array{true, true, true};
}

bool HasConqueredGuild(const OrderedMap<int, int>& EventRecord, const std::vector<const GameEventData*>& guildEvents, int RegionID,
                       int& GuildEventCount, int& CompleteCount) {
    const auto ofRegion = FilterEventsByRegion(guildEvents, static_cast<RegionType>(RegionID));
    GuildEventCount = static_cast<int>(ofRegion.size()) - 1;
    CompleteCount = std::min(GetCompletionProgress(EventRecord, ofRegion), GuildEventCount);
    return CompleteCount == GuildEventCount;
}

void GetRegionGuildProgress(const GameData& Data, const OrderedMap<int, int>& EventRecord, int& TotalGuild, int& Conquered) {
    TotalGuild = Conquered = 0;
    for (const auto& [id, region] : *Data.RegionDataDict) {
        int needed = 0, done = 0;
        HasConqueredGuild(EventRecord, Data.GetEventsByType(GameEventType::GuildChallenge), id, needed, done);
        TotalGuild += needed;
        Conquered += done;
    }
}

}  // namespace sorvane::GameSystem
