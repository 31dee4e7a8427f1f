#pragma once

#include <set>
#include <vector>

#include "model/CharData.h"
#include "model/GameEventType.h"

// Which events a character can meet, and the weighted draw of one. -1 stands for no event. Client and server draw
// the same ones, so the order of the events and of the draws is part of the rules.

namespace sorvane {

class GameData;
struct GameEventData;
class GameRandom;

namespace GameSystem {

// Something to draw and how likely it is.
struct ObjWeight {
    int ObjID = 0;
    int Weight = 0;

    bool operator==(const ObjWeight&) const = default;
};

// What statuses add to the weights of events, in percent, by their nature.
struct EventWeightMods {
    int Good = 0, Neutral = 0, Bad = 0;
};
EventWeightMods GetEventWeightMods(const GameData& gameData, const CharData& charData);
// The events that the character can meet now, and the sum of their weights.
std::vector<ObjWeight> GetEventSelectionWeightList(const GameData& gameData, const CharData& charData,
                                                   const std::vector<const GameEventData*>& eventList, int& totalWeight,
                                                   EventWeightMods mods);
// Draws one entry. None when the total leaves nothing to draw from.
int SelectEventFromWeightList(const std::vector<ObjWeight>& eventWeightList, int weightTotal, GameRandom& randomer);

// Draws one event of a list, another than the previous one where there is a choice, and tells how many there
// were to choose from.
int GetEventID(const CharData& charData, const std::vector<const GameEventData*>& eventList, const GameData& gameData, GameRandom& randomer,
               int& weightListCount, int previousID = -1);
int GetValidEventCount(const CharData& charData, const std::vector<const GameEventData*>& eventList, const GameData& gameData);
int GetEventExecuteCount(const CharData& charData, int eventID);

std::vector<const GameEventData*> FilterEventsByPoolIDs(const std::vector<int>& poolIDs,
                                                        const std::vector<const GameEventData*>& eventList);
std::vector<const GameEventData*> FilterEventsByPoolID(int poolID, const std::vector<const GameEventData*>& eventList);
// Draws an event of these pools, or of the events added to them.
int SelectEventFromPool(const GameData& gameData, const CharData& charData, GameRandom& random, const std::vector<int>& poolIDs,
                        const std::vector<const GameEventData*>& eventList, const std::vector<const GameEventData*>& addOnEvents = {},
                        int previousEventID = -1);
int SelectEventFromPool(const GameData& gameData, const CharData& charData, GameRandom& random, int poolID,
                        const std::vector<const GameEventData*>& eventList, const std::vector<const GameEventData*>& addOnEvents = {});
// How many events a refresh could draw from: for Romance and Exploration the value is the target or the region.
// -1 for kinds that can't be refreshed.
int HasRefreshEventOptions(const GameData& gameData, const CharData& charData, GameEventType type, int extraValue);

// The events of a new day, by romance target and by region, in the order in which they are drawn. New targets
// come first.
void CheckForNewRomanceTarget(CharData& charData, const GameData& gameData);
OrderedMap<int, int> GetRomanceEventSelections(const CharData& charData, GameRandom& random, const GameData& gameData);
OrderedMap<int, int> GetNewTurnRegionGuildEvent(const CharData& charData, GameRandom& random, const GameData& gameData);
OrderedMap<int, int> GetNewTurnExplorationEvent(const CharData& charData, GameRandom& random, const GameData& gameData);
OrderedMap<int, bool> GetNewTurnAdventureEventForcast();  // no region's event is known yet
int GetNewTurnFixedEvent(const CharData& charData, GameRandom& random, const GameData& gameData);
// Throws RuleError for a target that does not exist.
int GetRomanceEventForTarget(const CharData& charData, int romanceTarget, GameRandom& random, const GameData& gameData,
                             int previousID = -1);

// The campaign steps that the character can take now.
std::vector<const GameEventData*> GetMainCampaignEvents(const GameData& gameData, const CharData& charData);
// The first days of the tutorial have no fixed events.
bool HasTutoralEventBlock(const CharData& charData);

// The part of the event table that holds an event, 0 for an unknown event. The other forms add the parts of
// existing events to a set.
int CheckEventDataPart(const GameData& gameData, int eventID);
void CheckEventDataPart(const GameData& gameData, int eventID, std::set<int>& eventDataPart);
void CheckEventDataPart(const GameData& gameData, const OrderedMap<int, int>& eventIDs, std::set<int>& eventDataPart);

}  // namespace GameSystem

}  // namespace sorvane
