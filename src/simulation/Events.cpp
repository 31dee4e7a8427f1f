/*
 * Finds the events that a character can meet and draws one by weight. IsEligible is the shared
 * test behind both the weight lists and the refresh counts. A draw usually runs from
 * SelectEventFromPool, which gathers the events of some pools, to GetEventID, which weighs them
 * and leaves out the previous one, and on to SelectEventFromWeightList, which uses the random
 * source. The functions for a new day repeat this per target or region with one shared GameRandom,
 * so changing the order of the calls or skipping one changes the later results.
 */
#include "simulation/Events.h"

#include <algorithm>

#include "foundation/ListExtension.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "foundation/RuleError.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/GameRandom.h"
#include "model/GameValues.h"
#include "model/RegionData.h"
#include "model/RomanceTargetData.h"
#include "simulation/Requirements.h"

namespace sorvane::GameSystem {

namespace {

// An event needs a positive rate, encounters left and its requirements met. MaxEncounter -1 means
// no limit, while 3 rules the event out once it has been recorded three times. The opening
// exploration event is exempt from the check on itself, or exploration could never begin.
bool IsEligible(const GameData& gameData, const CharData& charData, const GameEventData& event) {
    if (event.EncounterRate <= 0) return false;
    if (event.MaxEncounter != -1 && GetEventExecuteCount(charData, event.EventID) >= event.MaxEncounter) return false;
    // One event opens exploration.
    if (event.Type == GameEventType::Exploration && event.EventID != GameValues::FirstExplorationEventID &&
        !charData.EventRecord.contains(GameValues::FirstExplorationEventID))
        return false;
    return PassGeneralEventRequirements(gameData, charData, event.Requirements);
}

// A nature other than Positive and Negative counts as neutral.
int ModOf(EventNature nature, EventWeightMods mods) {
    switch (nature) {
        case EventNature::Positive: return mods.Good;
        case EventNature::Negative: return mods.Bad;
        default: return mods.Neutral;
    }
}

}  // namespace

// Adds up the effects of all matching statuses, so +20 and -50 on good events make -30. SubjectID
// holds the nature and Value the percentage. Unknown statuses and those without exactly one effect
// value are passed over.
EventWeightMods GetEventWeightMods(const GameData& gameData, const CharData& charData) {
    EventWeightMods mods;
    for (const CharStatusEntry& entry : charData.CharStatus) {
        const CharStatus* status = gameData.GetCharStatus(entry.StatusID);
        if (!status || status->OperationType != CharStatus::Operation::EventNatureWeightMod || status->EffectValues.size() != 1) continue;
        const ValuePair& effect = status->EffectValues[0];
        switch (static_cast<EventNature>(effect.SubjectID)) {
            case EventNature::Neutral: mods.Neutral += effect.Value; break;
            case EventNature::Positive: mods.Good += effect.Value; break;
            case EventNature::Negative: mods.Bad += effect.Value; break;
            default: break;
        }
    }
    return mods;
}

// Keeps the order of eventList, which decides what a given random number draws. An eligible event
// stays in the list even when statuses have brought its weight down to 0.
std::vector<ObjWeight> GetEventSelectionWeightList(const GameData& gameData, const CharData& charData,
                                                   const std::vector<const GameEventData*>& eventList, int& totalWeight,
                                                   EventWeightMods mods) {
    std::vector<ObjWeight> weights;
    totalWeight = 0;
    for (const GameEventData* event : eventList) {
        if (!IsEligible(gameData, charData, *event)) continue;
        // The percentage applies to the event's own rate and the change is rounded down: rate 15
        // with +10 gives 1.5, so 1, and a weight of 16.
        const int change = FloorToInt(static_cast<float>(event->EncounterRate * ModOf(event->Nature, mods)) * 0.01f);
        weights.push_back({event->EventID, event->EncounterRate + change});
        totalWeight += weights.back().Weight;
    }
    return weights;
}

int SelectEventFromWeightList(const std::vector<ObjWeight>& eventWeightList, int weightTotal, GameRandom& randomer) {
    // Statuses can take all weight from the events there are.
    if (weightTotal < 1) return -1;
    // Returning early above leaves the random source untouched, so the next draw gets the number
    // that this one would have had.
    int rest = randomer.Next(0, weightTotal - 1);
    for (const ObjWeight& entry : eventWeightList) {
        // Walks the weights as adjoining ranges. With weights 10, 20 and 30 a draw of 25 passes
        // the first, leaves 15 and falls in the second.
        if (rest < entry.Weight) return entry.ObjID;
        rest -= entry.Weight;
    }
    // Reached when the total is larger than the sum of the entries. If an event of weight 30 was
    // taken from a total of 60 and 10 and 20 remain, a draw of 45 ends here and gives the last.
    return eventWeightList.empty() ? -1 : eventWeightList.back().ObjID;
}

int GetEventID(const CharData& charData, const std::vector<const GameEventData*>& eventList, const GameData& gameData, GameRandom& randomer,
               int& weightListCount, int previousID) {
    int total = 0;
    std::vector<ObjWeight> weights =
        GetEventSelectionWeightList(gameData, charData, eventList, total, GetEventWeightMods(gameData, charData));
    // With nothing eligible the previous event stays, whether or not it still qualifies, and no
    // random number is used.
    if (weights.empty()) {
        weightListCount = 0;
        return previousID > 0 ? previousID : -1;
    }
    // The total keeps the weight of the previous event: draws that fall beyond the others take the last one.
    if (previousID > 0 && weights.size() > 1) {
        const auto previous = std::ranges::find(weights, previousID, &ObjWeight::ObjID);
        if (previous != weights.end()) weights.erase(previous);
    }
    // Counted after the removal, so the previous event is not among the choices reported.
    weightListCount = static_cast<int>(weights.size());
    return SelectEventFromWeightList(weights, total, randomer);
}

// Uses the same test as the weight list, so it matches the length of that list before a previous
// event is removed.
int GetValidEventCount(const CharData& charData, const std::vector<const GameEventData*>& eventList, const GameData& gameData) {
    return static_cast<int>(
        std::ranges::count_if(eventList, [&](const GameEventData* event) { return IsEligible(gameData, charData, *event); }));
}

int GetEventExecuteCount(const CharData& charData, int eventID) { return ListExtension::GetValue(charData.EventRecord, eventID); }

// The result follows the order of eventList, not that of the pools, and a pool id given twice
// doesn't repeat its events.
std::vector<const GameEventData*> FilterEventsByPoolIDs(const std::vector<int>& poolIDs,
                                                        const std::vector<const GameEventData*>& eventList) {
    std::vector<const GameEventData*> events;
    for (const GameEventData* event : eventList)
        if (std::ranges::find(poolIDs, event->PoolID) != poolIDs.end()) events.push_back(event);
    return events;
}

std::vector<const GameEventData*> FilterEventsByPoolID(int poolID, const std::vector<const GameEventData*>& eventList) {
    return FilterEventsByPoolIDs({poolID}, eventList);
}

int SelectEventFromPool(const GameData& gameData, const CharData& charData, GameRandom& random, const std::vector<int>& poolIDs,
                        const std::vector<const GameEventData*>& eventList, const std::vector<const GameEventData*>& addOnEvents,
                        int previousEventID) {
    std::vector<const GameEventData*> events = FilterEventsByPoolIDs(poolIDs, eventList);
    // Added events come last and need not belong to the pools, but they still have to be eligible
    // to be drawn.
    events.insert(events.end(), addOnEvents.begin(), addOnEvents.end());
    // Pools without any event give -1 even when there is a previous event, unlike pools whose
    // events are merely not eligible.
    if (events.empty()) return -1;
    int count = 0;
    return GetEventID(charData, events, gameData, random, count, previousEventID);
}

int SelectEventFromPool(const GameData& gameData, const CharData& charData, GameRandom& random, int poolID,
                        const std::vector<const GameEventData*>& eventList, const std::vector<const GameEventData*>& addOnEvents) {
    return SelectEventFromPool(gameData, charData, random, std::vector{poolID}, eventList, addOnEvents);
}

// The previous event is not left out of this count. An unknown target or region gives 0, which
// differs from the -1 of kinds that have no refresh.
int HasRefreshEventOptions(const GameData& gameData, const CharData& charData, GameEventType type, int extraValue) {
    const std::vector<int>* pools = nullptr;
    switch (type) {
        case GameEventType::Office: return GetValidEventCount(charData, gameData.GetOfficeEvents(), gameData);
        case GameEventType::Romance:
            if (const RomanceTargetData* target = gameData.GetRomanceTargetData(extraValue)) pools = &target->EventIDPool;
            break;
        case GameEventType::Exploration:
            if (const RegionData* region = gameData.GetRegionData(extraValue)) pools = &region->ExplorationEventPoolID;
            break;
        default: return -1;
    }
    return pools ? GetValidEventCount(charData, FilterEventsByPoolIDs(*pools, gameData.GetEventsByType(type)), gameData) : 0;
}

// Adds targets whose requirement is met, with a progress of 0, and leaves known ones alone. It has
// to run before GetRomanceEventSelections for a new target to get an event on the same day.
void CheckForNewRomanceTarget(CharData& charData, const GameData& gameData) {
    for (const auto& [id, target] : *gameData.RomanceTargetDict)
        if (!charData.RomanceProgress.contains(id) && PassGeneralEventRequirement(gameData, charData, target->Requirement))
            charData.RomanceProgress[id] = 0;
}

OrderedMap<int, int> GetRomanceEventSelections(const CharData& charData, GameRandom& random, const GameData& gameData) {
    OrderedMap<int, int> events;
    for (const auto& [target, affection] : charData.RomanceProgress) {
        // GetRomanceEventForTarget would throw for such a target and stop the whole selection.
        if (!gameData.GetRomanceTargetData(target)) continue;  // has left the tables since
        const int event = GetRomanceEventForTarget(charData, target, random, gameData);
        // A target without an event gets no entry, whereas the two region maps below store -1.
        if (event > 0) events[target] = event;
    }
    return events;
}

// Every region gets an entry, and the order of RegionDataDict is the order of the draws.
OrderedMap<int, int> GetNewTurnRegionGuildEvent(const CharData& charData, GameRandom& random, const GameData& gameData) {
    OrderedMap<int, int> events;
    for (const auto& [id, region] : *gameData.RegionDataDict)
        events[id] = SelectEventFromPool(gameData, charData, random, region->GuildChallengePoolID,
                                         gameData.GetEventsByType(GameEventType::GuildChallenge));
    return events;
}

// Works as the guild draw does, but with the exploration pools. Until the opening exploration
// event has been recorded, no other event can come out of it.
OrderedMap<int, int> GetNewTurnExplorationEvent(const CharData& charData, GameRandom& random, const GameData& gameData) {
    OrderedMap<int, int> events;
    for (const auto& [id, region] : *gameData.RegionDataDict)
        events[id] = SelectEventFromPool(gameData, charData, random, region->ExplorationEventPoolID,
                                         gameData.GetEventsByType(GameEventType::Exploration));
    return events;
}

OrderedMap<int, bool> GetNewTurnAdventureEventForcast() {
    OrderedMap<int, bool> unveiled;
    // None and AllRegions are values of the enum but not places, so they get no entry.
    for (RegionType region : ValuesOf<RegionType>())
        if (region != RegionType::None && region != RegionType::AllRegions) unveiled[static_cast<int>(region)] = false;
    return unveiled;
}

int GetNewTurnFixedEvent(const CharData& charData, GameRandom& random, const GameData& gameData) {
    const std::vector<const GameEventData*>& events = gameData.GetEventsByType(GameEventType::Fixed);
    // Leaves before the draw, so a blocked day takes no number from the random source.
    if (HasTutoralEventBlock(charData) || events.empty()) return -1;
    int count = 0;
    return GetEventID(charData, events, gameData, random, count);
}

// The pools come from the target's row, so the row must exist. A target with no event to offer
// gives -1 and doesn't throw.
int GetRomanceEventForTarget(const CharData& charData, int romanceTarget, GameRandom& random, const GameData& gameData, int previousID) {
    const RomanceTargetData* target = gameData.GetRomanceTargetData(romanceTarget);
    if (!target) throw RuleError("Invalid romance target id: " + ToText(romanceTarget));
    return SelectEventFromPool(gameData, charData, random, target->EventIDPool, gameData.GetEventsByType(GameEventType::Romance), {},
                               previousID);
}

// Checks requirements only: campaign steps aren't drawn, so the encounter rate and the encounter
// limit play no part.
std::vector<const GameEventData*> GetMainCampaignEvents(const GameData& gameData, const CharData& charData) {
    std::vector<const GameEventData*> events;
    for (const GameEventData* event : gameData.GetEventsByType(GameEventType::MainCampaign))
        if (PassGeneralEventRequirements(gameData, charData, event->Requirements)) events.push_back(event);
    return events;
}

// Day 5 is still blocked and day 6 is not. A TutorialStep of 0 or less lifts the block at once.
bool HasTutoralEventBlock(const CharData& charData) { return charData.TutorialStep > 0 && charData.DayElapsed <= 5; }

int CheckEventDataPart(const GameData& gameData, int eventID) {
    const GameEventData* event = gameData.GetEventData(eventID);
    return event ? event->DataPart : 0;
}

void CheckEventDataPart(const GameData& gameData, int eventID, std::set<int>& eventDataPart) {
    // Ids of 0 and below stand for no event and are not looked up, so the -1 entries of the region
    // maps can be passed in as they are.
    const GameEventData* event = eventID > 0 ? gameData.GetEventData(eventID) : nullptr;
    if (event) eventDataPart.insert(event->DataPart);
}

void CheckEventDataPart(const GameData& gameData, const OrderedMap<int, int>& eventIDs, std::set<int>& eventDataPart) {
    // Only the event ids count, not the target or region they belong to, and the set keeps a
    // shared part once.
    for (const auto& [subject, eventID] : eventIDs) CheckEventDataPart(gameData, eventID, eventDataPart);
}

}  // namespace sorvane::GameSystem
