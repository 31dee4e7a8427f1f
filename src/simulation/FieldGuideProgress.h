#pragma once

#include <vector>

#include "model/CharDataRaw.h"
#include "model/GameEventType.h"
#include "model/ValueUpdate.h"

// How much of the field guide a player has collected. The records are those of all events that the player has seen: an
// event's id and how often.

namespace sorvane {

class GameData;
struct GameEventData;

namespace FieldGuideProgress {

// The records from the server's entries (PEN_ID and PEN_COUNT).
template <class PlayerEvents>
OrderedMap<int, int> PlayerEventsToRecords(const PlayerEvents& playerEvents) {
    OrderedMap<int, int> records;
    for (const auto& event : playerEvents) records[event.PEN_ID] = event.PEN_COUNT;
    return records;
}

// The stars of one region, 0 to 3, and of all regions.
int GetFieldGuideRegionStarCount(const GameData& data, const OrderedMap<int, int>& eventRecords, int regionID);
int GetTotalFieldGuideRegionProgress(const GameData& data, const OrderedMap<int, int>& eventRecords);

// The events that the guide lists for a region: the rare ones, then those found by exploring.
std::vector<int> GetFieldGuideRegionEventIDs(int regionID, const std::vector<const GameEventData*>& eventDatas);
std::vector<int> GetRegionRareEvents(const std::vector<const GameEventData*>& eventDatas, int regionID);
std::vector<int> GetRegionEventsByType(const std::vector<const GameEventData*>& eventDatas, int regionID, GameEventType eventType);

// Changes a saved character directly, without any rule, for tests of the server. Throws RuleError for a value that
// it can't change.
void TestCharDataRawValueUpdate(const std::vector<ValueUpdate>& statChanges, CharDataRaw& charData);

}  // namespace FieldGuideProgress

}  // namespace sorvane
