/*
 * Replays the event side of a character's day: starting an event, carrying out the chosen option
 * and swapping the event for another. Starts and refreshes both go through
 * SetEventStartClientAction, which writes the ongoing event into charData and tells the client.
 * ExecuteGameEvent accepts a choice only for that event or the day's fixed event, then either
 * opens a battle or resolves the option and clears the ongoing event. A day-start event then hands
 * over to FinishDayStartEvent, which may start the fixed event or opens the main part of the day.
 * Refreshes read the old event from charData before the new start overwrites it.
 */
#include <algorithm>

#include "model/CompanyData.h"
#include "model/GameData.h"
#include "model/GameDays.h"
#include "model/GuideTypeEnum.h"
#include "model/RegionData.h"
#include "simulation/ActionFailure.h"
#include "simulation/ActionReplay.h"
#include "simulation/Economy.h"
#include "simulation/EventOptions.h"
#include "simulation/Events.h"
#include "simulation/Requirements.h"

namespace sorvane {

using namespace GameSystem;

namespace {

// Events of the calendar and of the day's start stand before its main action and don't take its place.
bool IsDayStartEvent(ActionType type) {
    return type == ActionType::DayEventHome || type == ActionType::DayEventOffice || type == ActionType::FixedEventHome ||
           type == ActionType::FixedEventOffice;
}

// Home and office variants share one battle type, since the place makes no difference to the
// fight. An action type that can't lead to an event battle fails.
BattleType BattleTypeOf(ActionType type) {
    switch (type) {
        case ActionType::DayEventHome:
        case ActionType::DayEventOffice: return BattleType::DayEvent;
        case ActionType::OfficeEvent: return BattleType::OfficeEvent;
        case ActionType::ExplorationEvent: return BattleType::ExplorationEncounter;
        case ActionType::GuildChallengeEvent: return BattleType::GuildChallenge;
        case ActionType::MainCampaignEvent: return BattleType::MainCampaign;
        case ActionType::RomanceEvent: return BattleType::RomanceEvent;
        case ActionType::FixedEventHome:
        case ActionType::FixedEventOffice: return BattleType::FixedEvent;
        default: Fail("Invalid ActionType for Battle: {0}", type);
    }
}

// Looks the key up without adding it, so asking for a target or region with no event leaves the
// map as it was.
int ValueOr(const OrderedMap<int, int>& map, int key, int absent) {
    const int* value = Find(map, key);
    return value ? *value : absent;
}

}  // namespace

// The id is checked before anything is written, so an unknown event leaves charData as it was. The
// working-day flag matters only to rows of type DayEvent and Fixed, where it picks the office or
// the home phase.
void ActionReplay::SetEventStartClientAction(int eventID, int refreshableEventCount, bool isWorkingDayEvent, int eventExtraValue) {
    const GameEventData* event = data_.GetEventData(eventID);
    if (!event) Fail("[Start Event Failed] Invalid event ID {0}", eventID);
    // For exploration and romance this is the region or the target. RestartEvent reads it back to
    // count the events that a further refresh could draw from.
    charData.OngoingEventValue1 = eventExtraValue;
    charData.OngoingEventID = event->EventID;
    charData.RefreshableEventCount = refreshableEventCount;
    charData.OngoingEvent = event->Type;
    // The returned list isn't needed here: the true makes the call keep the offered ids in
    // OngoingEventOptions.
    GetEventOption(data_, charData, *event, true, shuffler_);
    SimSession.AddDataPart(DATAPART_CSV::Event, event->DataPart);

    const GameDayPhase phase = GetDayPhaseFromEventType(event->Type, isWorkingDayEvent);
    // A row type without a phase of its own leaves the phase that the caller has set.
    if (phase != GameDayPhase::None) charData.CurrentDayPhase = phase;
    if (phase == GameDayPhase::OfficeEvent) ++charData.OfficeEventCount;
    if (phase == GameDayPhase::AdventureEvent) ++charData.AdventureEventCount;
    ClientAction start{ClientActionType::EventStart};
    start.Set(EventStartValues{.EventID = eventID, .RefreshableEvents = refreshableEventCount});
    Add(std::move(start));
}

// Value1 is the event and Value2 its region, target or other extra value. Kinds that can't be
// refreshed start with a refreshable count of 0, and day-start and office events keep -1 as their
// extra value.
void ActionReplay::InitEventAction(const GameAction& gameAction) {
    const int id = gameAction.Value1, extraValue = gameAction.Value2;
    const GameEventData* event = data_.GetEventData(id);
    if (!event) Fail("Invalid EventID {0}", id);
    // The start counts an adventure once more, by the type of its row.
    switch (gameAction.ActionType) {
        case ActionType::DayEventHome:
        case ActionType::FixedEventHome: SetEventStartClientAction(id, 0, false, -1); break;
        case ActionType::DayEventOffice:
        case ActionType::FixedEventOffice: SetEventStartClientAction(id, 0, true, -1); break;
        case ActionType::OfficeEvent:
            // For office events the count covers the whole office list and extraValue has no
            // effect on it.
            SetEventStartClientAction(id, HasRefreshEventOptions(data_, charData, GameEventType::Office, extraValue), true, -1);
            break;
        case ActionType::ExplorationEvent:
            // Set before the start, which replaces it only when the type of the row has a phase.
            charData.CurrentDayPhase = GameDayPhase::AdventureEvent;
            SetEventStartClientAction(id, HasRefreshEventOptions(data_, charData, event->Type, extraValue), false, extraValue);
            ++charData.AdventureEventCount;
            break;
        case ActionType::GuildChallengeEvent:
            charData.CurrentDayPhase = GameDayPhase::AdventureEvent;
            SetEventStartClientAction(id, 0, false, extraValue);
            ++charData.AdventureEventCount;
            break;
        case ActionType::MainCampaignEvent:
            // A campaign step whose requirements no longer hold is not started. The client is sent
            // back to the start menu before any event field or counter has changed.
            if (!PassGeneralEventRequirements(data_, charData, event->Requirements))
                return Add({ClientActionType::ForceReturnToStartMenu, {}, {}, {}, {-1}});
            SetEventStartClientAction(id, 0, false, extraValue);
            ++charData.AdventureEventCount;
            break;
        case ActionType::RomanceEvent:
            charData.CurrentDayPhase = GameDayPhase::RomanceEvent;
            SetEventStartClientAction(id, HasRefreshEventOptions(data_, charData, event->Type, extraValue), false, extraValue);
            break;
        default:
            Fail("Undefined Init Event case. [Action Type: {0}] [Action Values: {1}, {2}, {3}]", gameAction.ActionType, id, extraValue,
                 gameAction.Value3);
    }
}

// True only for an event that is resolved at once and isn't a day-start event. A battle gives
// false because the event is still open, and a day-start event because the main action is still to
// come.
bool ActionReplay::ExecuteGameEvent(const GameAction& gameAction) {
    const int id = gameAction.Value1, choice = gameAction.Value2;
    const GameEventData* event = data_.GetEventData(id);
    if (!event) Fail("Invalid Event ID {0}", id);
    if (event->Options.empty()) Fail("Event {0} Options is null", id);
    // The fixed event is accepted as well as the ongoing one, so one match is enough.
    if (charData.OngoingEventID != id && charData.FixedEvent != id)
        Fail("Server charData Ongoing {0}/Fixed {1} does not match gameAction Event ID {2}", charData.OngoingEventID, charData.FixedEvent,
             id);
    const auto option = std::ranges::find(event->Options, choice, &EventOption::OptionID);
    if (option == event->Options.end()) Fail("Invalid Event Option ID input: {0} [Event ID: {1} {2} ]", choice, id, event->EventName);

    // An option with opponents brings nothing yet: the battle is announced and the event stays
    // ongoing.
    if (option->OpponentList && !option->OpponentList->empty()) {
        // Found before charData changes, because an unsuitable action type fails here.
        const BattleType battle = BattleTypeOf(gameAction.ActionType);
        charData.CurrentDayPhase = GameDayPhase::EventCombat;
        charData.OngoingBattle = battle;
        // The event id also replaces the region or target in OngoingEventValue1, so that value
        // can't be read back once a battle has begun.
        charData.OngoingBattleID = charData.OngoingEventID = charData.OngoingEventValue1 = id;
        // Kept so that the chosen option is still known when the battle is over.
        charData.EventCombatSelection = choice;
        Add({ClientActionType::BattleStart, {}, {}, SceneChangeAction::BattleScene, {static_cast<int>(battle), id, choice}});
        return false;
    }

    SimSession.FieldGuideEntries.push_back({static_cast<int>(GuideTypeEnum::Events), id});
    ClientAction resolution;
    resolution.Type = ClientActionType::EventResolution;
    resolution.IntValues = {id, choice, gameAction.Value3};
    // Execute gets a pointer to the resolution, so it has to run before Add moves the object away.
    Execute(GetEventResolution(*event, choice), &resolution);
    Add(std::move(resolution));
    // Must come before FinishDayStartEvent: that may start the fixed event, which writes the same
    // fields, and clearing them afterwards would wipe it.
    ClearOngoingEvent(charData);
    if (!IsDayStartEvent(gameAction.ActionType)) return true;
    // Only a day event can be followed by the fixed event. A fixed event that has just ended
    // passes false and so can't start itself again.
    FinishDayStartEvent(gameAction.ActionType == ActionType::DayEventHome || gameAction.ActionType == ActionType::DayEventOffice,
                        IsAtOffice());
    return false;
}

// The day-start phases name the place themselves. During a battle the phase is EventCombat and no
// longer tells, so the calendar and the holidays of the current company decide.
bool ActionReplay::IsAtOffice() const {
    switch (charData.CurrentDayPhase) {
        case GameDayPhase::DayEventHome:
        case GameDayPhase::FixedEventHome: return false;
        case GameDayPhase::DayEventOffice:
        case GameDayPhase::FixedEventOffice: return true;
        default: {  // in a fight
            // The call needs somewhere to put the calendar entry, but only its yes or no is used
            // here.
            const GameDateEvent* date = nullptr;
            return IsWorkingDay(charData, data_, charData.DayElapsed, GetCurrentCompany(data_, charData).Holidays, date);
        }
    }
}

// FixedEvent is left set while its event runs and reset to -1 once that is over. With FixedEvent
// 12, a finished home day event starts 12 and returns; when 12 is resolved the call comes with
// false, clears the field and moves on to HomeStart.
void ActionReplay::FinishDayStartEvent(bool canFixedEventFollow, bool isAtOffice) {
    if (canFixedEventFollow && data_.GetEventData(charData.FixedEvent))
        return SetEventStartClientAction(charData.FixedEvent, 0, isAtOffice, -1);
    charData.FixedEvent = -1;
    charData.CurrentDayPhase = isAtOffice ? GameDayPhase::OfficeStart : GameDayPhase::HomeStart;
}

// Builds the action that stands for the choice in an event from the action that began it. The copy
// keeps the values of the origin, while its seed counts and string data are dropped. Every type
// other than Romance and Exploration becomes an office event.
GameAction ActionReplay::ConvertInitEventBattleToGameEventAction(const GameAction& origin, const GameData& data) {
    const GameEventData* event = data.GetEventData(origin.Value1);
    if (!event) Fail("Invalid Event ID {0}", origin.Value1);
    GameAction choice = origin;
    choice.Type = GameActionType::GameTurnActon;
    choice.MidTurnActionType = MidTurnActionType::None;
    choice.ActionType = event->Type == GameEventType::Romance       ? ActionType::RomanceEvent
                        : event->Type == GameEventType::Exploration ? ActionType::ExplorationEvent
                                                                    : ActionType::OfficeEvent;
    choice.ActionResultSeedCount = choice.ActionSelectionSeedCount = choice.EventSelectionSeedCount = 0;
    choice.StringData.reset();
    return choice;
}

void ActionReplay::RefreshOfficeEventAction(const GameAction& gameAction) {
    CountRefresh(gameAction, charData.EventRefreshCount, SimSession.EventRefreshUses);
    // Recorded before the new start overwrites OngoingEventID. The flag lets an id of -1 be
    // recorded too.
    AddSkippedEventRecord(charData.OngoingEventID, true);
    const auto officeEvents = data_.GetOfficeEvents();
    int choiceCount = 0;
    // Passing the ongoing event keeps it out of the draw while another is eligible. choiceCount
    // then leaves it out as well: of 4 eligible events 3 remain.
    const int id = GetEventID(charData, officeEvents, data_, SimSession.EventSelectionRandomer, choiceCount, charData.OngoingEventID);
    if (id <= 0)
        Fail("[Refresh Office Event return {0} <Office Events {1}> <Refreshable Count {2}>] ", id, static_cast<int>(officeEvents.size()),
             charData.RefreshableEventCount);
    // The false is harmless to the phase of an office row, which doesn't depend on the working-day
    // flag.
    SetEventStartClientAction(id, choiceCount, false, -1);
}

void ActionReplay::RefreshRomanceEventAction(const GameAction& gameAction) {
    const int target = gameAction.Value1;
    CountRefresh(gameAction, charData.EventRefreshCount, SimSession.EventRefreshUses);
    if (!charData.RomanceProgress.contains(target)) Fail("Invalid romance target id: {0}", target);
    // The event to avoid is the one stored for this target, not the ongoing one; -1 means that
    // there is none to avoid.
    const int previous = ValueOr(charData.RomanceEvents, target, -1);
    const int id = RunStep([&] { return GetRomanceEventForTarget(charData, target, SimSession.EventSelectionRandomer, data_, previous); },
                           "Get Romance Event for Target failed  {0}");
    if (id <= 0) Fail("[Refresh Romance Event return {0}  <Refreshable Count {1}>] ", id, charData.RefreshableEventCount);
    // Stored before the restart, so that the next refresh avoids this event in turn.
    charData.RomanceEvents[target] = id;
    RestartEvent(id);
}

void ActionReplay::RefreshExplorationEventAction(const GameAction& gameAction) {
    const int regionID = gameAction.Value1;
    CountRefresh(gameAction, charData.EventRefreshCount, SimSession.EventRefreshUses);
    const RegionData* region = data_.GetRegionData(regionID);
    if (!region) Fail("Region not found. ID: {0}", regionID);
    // As with romance, the event last stored for this region is the one to avoid.
    const int previous = ValueOr(charData.RegionExplorationEvents, regionID, -1);
    const int id = RunStep(
        [&] {
            // The empty list says that no events are added to those of the region's pools.
            return SelectEventFromPool(data_, charData, SimSession.EventSelectionRandomer, region->ExplorationEventPoolID,
                                       data_.GetEventsByType(GameEventType::Exploration), {}, previous);
        },
        "Refresh Exploration Events failed  {0}");
    if (id <= 0)
        Fail("[Refresh Exploration Event return {0}  <Refreshable Count {1}>] ", charData.OngoingEventID, charData.RefreshableEventCount);
    charData.RegionExplorationEvents[regionID] = id;
    RestartEvent(id);
}

// Second half of the romance and exploration refreshes. The skipped id, the extra value and the
// type all belong to the old event, so they are read before the start replaces them. The extra
// value is carried over, because the new event has the same target or region.
void ActionReplay::RestartEvent(int eventID) {
    AddSkippedEventRecord(charData.OngoingEventID);
    const int extraValue = charData.OngoingEventValue1;
    SetEventStartClientAction(eventID, HasRefreshEventOptions(data_, charData, charData.OngoingEvent, extraValue), false, extraValue);
}

// An id of -1 means that no event was ongoing, so by default there is nothing to record.
void ActionReplay::AddSkippedEventRecord(int eventID, bool allowNegactiveOne) {
    if (eventID == -1 && !allowNegactiveOne) return;
    SimSession.FieldGuideEntries.push_back({static_cast<int>(GuideTypeEnum::Events_Failed), eventID});
}

}  // namespace sorvane
