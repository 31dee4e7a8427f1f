/*
 * Works out what an event offers and what a choice brings. GetEventOption filters the options by
 * their requirements. GetEventResolution turns the rewards of one option into actions, with the
 * permanent changes in the last one, and GetEventCombatResolution relies on that order to drop
 * them after the wrong battle outcome. The other two functions reset the ongoing event and map
 * event types to day phases.
 */
#include "simulation/EventOptions.h"

#include <algorithm>
#include <optional>

#include "foundation/ListExtension.h"
#include "foundation/NumberText.h"
#include "foundation/RuleError.h"
#include "foundation/UnseededRandom.h"
#include "model/GameData.h"
#include "model/Rewards.h"
#include "simulation/Requirements.h"

namespace sorvane::GameSystem {

namespace {

// The reference points into the event's own option list and is valid only as long as that list.
const EventOption& FindOption(const GameEventData& gameEvent, int optionID) {
    const auto option = std::ranges::find(gameEvent.Options, optionID, &EventOption::OptionID);
    if (option == gameEvent.Options.end()) throw RuleError("Event " + ToText(gameEvent.EventID) + " has no option " + ToText(optionID));
    return *option;
}

}  // namespace

std::vector<int> GetEventOption(const GameData& gameData, CharData& charData, const GameEventData& eventData, bool saveToCharData,
                                UnseededRandom* shuffler) {
    constexpr size_t maxOptions = 3;
    std::vector<int> options;
    for (const EventOption& option : eventData.Options) {
        // The limit counts options that pass, in table order: if 1, 3, 4 and 5 of five pass, 1, 3
        // and 4 are offered. Shuffling comes later and changes only their order.
        if (options.size() == maxOptions) break;
        if (PassGeneralEventRequirements(gameData, charData, option.OptionRequirements)) options.push_back(option.OptionID);
    }
    if (eventData.RandomOptionOrder) {
        std::optional<UnseededRandom> fresh;
        // The fresh source is created only when none was given.
        ListExtension::Shuffle(options, shuffler ? *shuffler : fresh.emplace());
    }
    if (saveToCharData) charData.OngoingEventOptions = options;
    return options;
}

std::vector<SystemAction> GetEventResolution(const GameEventData& gameEvent, int optionID) {
    std::vector<SystemAction> actions;
    std::vector<ValueUpdate> updates = ProcessReward(FindOption(gameEvent, optionID).Rewards, actions);
    updates.push_back({CharValues::EventRecord, gameEvent.EventID, {}});
    // Has to stay the last action, because GetEventCombatResolution removes it with pop_back.
    actions.push_back({SystemActionType::ValueUpdate, std::move(updates)});
    return actions;
}

std::vector<SystemAction> GetEventCombatResolution(const GameEventData& gameEvent, int optionID, EventBattleRequirement battleResult) {
    std::vector<SystemAction> actions = GetEventResolution(gameEvent, optionID);
    const EventBattleRequirement wanted = FindOption(gameEvent, optionID).BattleRequirement;
    // None accepts any outcome. The dropped action also holds the EventRecord entry, so such an
    // encounter isn't recorded by it.
    if (wanted != EventBattleRequirement::None && wanted != battleResult) actions.pop_back();  // the permanent changes
    return actions;
}

void ClearOngoingEvent(CharData& charData) {
    charData.OngoingEvent = GameEventType::None;
    charData.OngoingEventID = -1;
    charData.OngoingEventValue1 = -1;
    charData.OngoingEventOptions.clear();
}

GameDayPhase GetDayPhaseFromEventType(GameEventType type, bool isWorkingDay) {
    switch (type) {
        case GameEventType::Office: return GameDayPhase::OfficeEvent;
        case GameEventType::Exploration:
        case GameEventType::GuildChallenge:
        case GameEventType::MainCampaign: return GameDayPhase::AdventureEvent;
        case GameEventType::Romance: return GameDayPhase::RomanceEvent;
        case GameEventType::DayEvent: return isWorkingDay ? GameDayPhase::DayEventOffice : GameDayPhase::DayEventHome;
        case GameEventType::Fixed: return isWorkingDay ? GameDayPhase::FixedEventOffice : GameDayPhase::FixedEventHome;
        default: return GameDayPhase::None;
    }
}

}  // namespace sorvane::GameSystem
