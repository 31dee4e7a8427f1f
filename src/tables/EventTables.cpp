/*
 * Reads game events and the event calendar. An event table mixes main, requirement and option
 * records, so ParseGameEventCSV drives the TableReader itself: cell 0 gives the event and cell 1
 * the kind, which picks ReadMain, ReadRequirement or ReadOption. These share an EventDict keyed by
 * event ID, and a main record must be stored before its requirements and options can attach to it.
 * VerifyEvents runs after the last row, when all options are known. The calendar has one record
 * per row and goes through ReadRows.
 */
#include "foundation/EnumExtension.h"
#include "foundation/NumberText.h"
#include "foundation/OrderedMap.h"
#include "model/GameDateEvent.h"
#include "model/GameEventData.h"
#include "tables/TableReader.h"

namespace sorvane {

using namespace cell;

namespace {

// One text holds three kinds of records. An event's requirements and options follow its main record,
// near or far.
enum DataType { kNoDataType = -1, kMainData = 0, kRequirementData = 1, kOptionData = 2 };

// Cells 0 and 1, the event ID and the record kind, are read by ParseGameEventCSV before this table
// is used, so the entries start at 2.
constexpr Column<GameEventData> EventColumn[] = {
    {2, "EventType",
     [](TableReader& in, int column, GameEventData& event) {
         static const EnumParser<GameEventType> types;
         std::optional<GameEventType> type = types.TryParse(in.Text(column));
         if (!type) in.Fail("Undefined Event Type:");
         event.Type = type.value_or(GameEventType::None);
     }},
    {3, "PoolID", OptionalInt<&GameEventData::PoolID>},
    {4, "EventName", Text<&GameEventData::EventName>},
    {5, "EventNature",
     [](TableReader& in, int column, GameEventData& event) {
         // Cast first, so that the message can show the value that failed the test.
         event.Nature = static_cast<EventNature>(in.Int(column));
         if (!IsDefined(event.Nature)) in.Fail("Undefined Event Nature Type: {0}", {Name(event.Nature)});
     }},
    {6, "EventSummary", Text<&GameEventData::EventSummary>},
    {7, "RequirementInfo", Text<&GameEventData::RequirementInfo>},
    {8, "EncounterRate", Int<&GameEventData::EncounterRate>},
    {9, "MaxEncounter", Int<&GameEventData::MaxEncounter>},
    {10, "EventContents", Text<&GameEventData::EventContents>},
    {11, "EventBGM", Int<&GameEventData::EventBGM>},
    {12, "EventImage", Int<&GameEventData::EventImage>},
    {13, "RandomOptionOrder",
     [](TableReader& in, int column, GameEventData& event) { event.RandomOptionOrder = in.TryInt(column).value_or(0) != 0; }},
    {14, "IsRareEvent", [](TableReader& in, int column, GameEventData& event) { event.IsRareEvent = in.FilteredInt(column) > 0; }},
    {15, "CampaignOrder", FilteredInt<&GameEventData::CampaignOrder>},
    {21, "DataPart", FilteredInt<&GameEventData::DataPart, 1>},
};

// The battle of an option: without opponents there is none, whatever the other cells hold.
void ReadOpponents(TableReader& in, int column, EventOption& option) {
    // Cells 3 and 9 are fetched here and have no entries of their own, so they are read only when
    // there is a battle. Battleground 51 stands in for a missing number, and a requirement outside
    // the enum becomes Win.
    std::vector<int> opponents = in.IntList(column);
    if (opponents.empty()) return;
    option.OpponentList = std::move(opponents);
    option.BattlegroundID = in.TryInt(3).value_or(51);
    option.BattleRequirement = static_cast<EventBattleRequirement>(in.TryInt(9).value_or(-1));
    if (!IsDefined(option.BattleRequirement)) option.BattleRequirement = EventBattleRequirement::Win;
}

constexpr Column<EventOption> EventOptionColumn[] = {
    {4, "OptionText", Text<&EventOption::OptionText>},
    {10, "OptionResolution", Text<&EventOption::ResolutionTexts>},
    {8, "OpponentList", ReadOpponents},
    {5, "RequirementType",
     [](TableReader& in, int column, EventOption& option) { ParseEventRequirement(in, column, option.OptionRequirements); }},
    {11, "Reward1", Reward<&EventOption::Rewards>},
    {13, "Reward2", Reward<&EventOption::Rewards>},
    {15, "Reward3", Reward<&EventOption::Rewards>},
    {17, "Reward4", Reward<&EventOption::Rewards>},
    {19, "Reward5", Reward<&EventOption::Rewards>},
};

using EventDict = OrderedMap<int, GameEventData>;

void ReadMain(TableReader& in, int eventID, EventDict& events) {
    GameEventData event;
    event.EventID = eventID;
    if (events.contains(eventID)) return in.Fail("Duplicate Event ID {0} for Main data", {ToText(eventID)});
    // Stored only once the columns were read. The first stored record of an ID wins; one whose
    // columns failed does not take the ID, so a later main record may still use it.
    if (ReadColumns(in, EventColumn, event)) events[eventID] = std::move(event);
}

void ReadRequirement(TableReader& in, int eventID, EventDict& events) {
    // Points into the map, so what is parsed below lands in the stored event.
    GameEventData* event = Find(events, eventID);
    if (!event) return in.Fail("Event Requirement missing Main Data. [Event ID {0}]", {ToText(eventID)});
    in.At(5, "RequirementType");
    if (!ParseEventRequirement(in, 5, event->Requirements)) in.Fail("Event Requirement incomplete Data. [Event ID {0}]", {ToText(eventID)});
}

void ReadOption(TableReader& in, int eventID, EventDict& events) {
    GameEventData* event = Find(events, eventID);
    if (!event) return in.Fail("Event Option missing Main Data. [Event ID {0}]", {ToText(eventID)});
    in.At(2, "OptionID");
    // Read ahead of the table, so an option without an ID is refused before its other cells are
    // looked at. An option that fails later is left out alone; its event stays.
    std::optional<int> id = in.TryInt(2);
    if (!id) return in.Fail("Event Option incomplete Data.[{0}:{1}] [Event ID {2}]", {ToText(in.Row()), "2", ToText(eventID)});
    EventOption option;
    option.OptionID = *id;
    if (ReadColumns(in, EventOptionColumn, option)) event->Options.push_back(std::move(option));
}

// An event that offers nothing to choose cannot be played.
std::vector<GameEventData> VerifyEvents(EventDict& events, const DroppedRowSink& dropped) {
    std::vector<GameEventData> playable;
    for (GameEventData& event : TakeRows(events)) {
        // The sink may be unset, so it is tested first; the event is left out either way.
        if (!event.Options.empty())
            playable.push_back(std::move(event));
        else if (dropped)
            dropped({.Reason = "Event " + ToText(event.EventID) + " has no option",
                     .LogLine = "#### [Event " + ToText(event.EventID) + " <" + event.EventName +
                                ">] HAS NO EVENT OPTION <Removing Event> #####"});
    }
    return playable;
}

}  // namespace

std::vector<GameEventData> CSVReader::ParseGameEventCSV(std::string input, const DroppedRowSink& dropped) {
    EventDict events;
    // Declared outside the loop because the naming function below holds a reference to it: a
    // column is labelled by the kind of the current record, such as "Event Option <Reward1>".
    int dataType = kNoDataType;
    TableReader in(std::move(input), {"Error [{0}:{1}] {2} : "}, dropped);
    in.NameColumnsBy([&dataType](std::string_view name) {
        switch (dataType) {
            case kMainData: return "Event Main <" + std::string(name) + ">";
            case kRequirementData: return "Event Req <" + std::string(name) + ">";
            case kOptionData: return "Event Option <" + std::string(name) + ">";
            default: return "Undefined DataType [" + ToText(dataType) + "]";
        }
    });
    while (in.Next()) {
        in.At(0, "EventID");
        int eventID = in.Int(0);
        // Without a readable ID the record has no event to belong to, so its kind is not even
        // looked at.
        if (!in.IsSound()) continue;
        in.At(1, "DataType");
        std::optional<int> type = in.TryInt(1);
        dataType = type.value_or(kNoDataType);
        // A kind that yields no number is reported through Fail, while a number other than 0, 1 or
        // 2, say 7, takes the last branch and goes to Skip.
        if (!type)
            in.Fail("Invalid DataType");
        else if (dataType == kMainData)
            ReadMain(in, eventID, events);
        else if (dataType == kRequirementData)
            ReadRequirement(in, eventID, events);
        else if (dataType == kOptionData)
            ReadOption(in, eventID, events);
        else
            in.Skip("Undefined DataType");
    }
    return VerifyEvents(events, dropped);
}

std::vector<GameDateEvent> CSVReader::ParseGameCalendarCSV(std::string input, const DroppedRowSink& dropped) {
    using R = GameDateEvent;
    static constexpr Column<R> GameDateColumn[] = {
        {0, "ElapsedDay", Int<&R::ElapsedDay>},
        {1, "IsHoliday",
         [](TableReader& in, int column, R& day) {
             // Only "Y" and "y" mark a holiday; an empty cell or other text does not, and is not
             // reported.
             std::string_view flag = in.Text(column);
             day.IsHoliday = flag == "Y" || flag == "y";
         }},
        {2, "Notification", Text<&R::Notification>},
        {3, "EventID", OptionalInt<&R::EventID>},
    };
    return ReadRows(std::move(input), GameDateColumn, {"Error [{0}:{1}] {2} : "}, dropped);
}

}  // namespace sorvane
