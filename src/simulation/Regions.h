#pragma once

#include <array>
#include <string>
#include <vector>

#include "foundation/OrderedMap.h"

// How far the regions of the adventure map are explored, from a record of events and how often they ran. The events
// of a region are those whose pool has its number.

namespace sorvane {

class GameData;
struct GameEventData;
enum class RegionType : int32_t;

namespace GameSystem {

// The events of one region, the last one first, or the whole list for AllRegions.
std::vector<const GameEventData*> FilterEventsByRegion(const std::vector<const GameEventData*>& input, RegionType selectRegionType);
int GetCompletionProgress(const OrderedMap<int, int>& eventRecord, const std::vector<const GameEventData*>& eventList);
// Whether all events of a list ran; never for an empty list. The text, when given, gets a report.
bool HasCompleteAllEvents(const std::vector<const GameEventData*>& eventList, const OrderedMap<int, int>& eventRecord, int& completeCount,
                          std::string* sb = nullptr);
bool HasCompleteAllEvents(const std::vector<const GameEventData*>& eventList, const OrderedMap<int, int>& eventRecord,
                          std::string* sb = nullptr);

// The stars of a region: for its guild's challenges but one, for its rare events and for its exploration events.
// Progress gets a pair of numbers for each, done and needed; it stays empty for an unknown region.
std::array<bool, 3> GetRegionTripleStar(const OrderedMap<int, int>& eventRecord, int regionID, const GameData& data,
                                        std::vector<int>& progress);
std::array<bool, 3> GetRegionTripleStar(const OrderedMap<int, int>& eventRecord, int regionID, const GameData& data);
// Whether an event belongs to a region that has all its stars.
bool HasEventCompleteRegionFG(const OrderedMap<int, int>& eventRecord, int regionID, const GameData& data, int eventID);

// The guild challenges needed for a region's star and those done, of one region of the list and of all.
bool HasConqueredGuild(const OrderedMap<int, int>& eventRecord, const std::vector<const GameEventData*>& guildEvents, int regionID,
                       int& guildEventCount, int& completeCount);
void GetRegionGuildProgress(const GameData& data, const OrderedMap<int, int>& eventRecord, int& totalGuild, int& conquered);

// Campaign events cost no experience.
constexpr int GetCampaignEventExpCost(int /*CampaignOrder*/) { return 0; }

}  // namespace GameSystem

}  // namespace sorvane
