/*
 * Offers debug tools that open the guild's screens, send its requests with fixed numbers, or put
 * made-up events in place of those the client holds. Requests go out through GameManagerGuild and
 * GameFlow, mostly with Log and LogFailure as callbacks, so that the outcome can be read in the
 * log. The Fake functions build the records that requests and pages need, and the Log functions
 * that return a string turn records into text. GuildTools ties them to buttons; what is typed in
 * is read from ToolInput at the press, not when the list is built.
 */
#include <algorithm>

#include "app/GameFlow.h"
#include "debug/Tools.h"
#include "foundation/Json.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/APIError.h"
#include "model/APIRequestFunc.h"
#include "model/BattleResult.h"
#include "model/GuildCharData.h"
#include "screens/characters/CharacterTeamSelect.h"
#include "screens/characters/UICharacterInfo.h"
#include "screens/guild/UIGuildMode_Event.h"
#include "screens/guild/UIGuildMode_Homepage.h"
#include "screens/store/UIPointExchange.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "ui/Popup.h"
#include "ui/Transition.h"
#include "ui/UINotification.h"

// The guild's pages to which nothing else leads, and what the server makes of its requests: the log tells.

namespace sorvane {

namespace {

// Of the guild's requests: an event, the first of its stages, and the player's first character.
constexpr int kTestEvent = 1, kTestStage = 0, kTestCharacter = 1;

// The callback keeps the pointer and not a copy of the text, so the text must outlive the request.
// String literals do.
Done Log(const char* text) {
    return [text] { LogInfo(text); };
}
// The error's name follows the text directly, which is why the texts passed in end with a space.
// Which request failed is not logged, so the text has to say it.
Fail LogFailure(const char* text) {
    return [text](APIRequestFunc, APIError error) { LogError(text + Name(error)); };
}

// A win in one round with 1 of 2 HP left. Its only enemy has the ID that FakeStage puts into
// EnemyID; change both together, or the report names an enemy that the stage does not have.
BattleResult FakeBattleResult() {
    return {.BattleID = kTestEvent,
            .Resolution = BattleResolution::Win,
            .RandomUsed = 1,
            .NPCStatistics = {{.ID = 88020, ._HasEntryStage = 1, .RoundFought = 1, .DamageInflicted = -1, .DamageReceived = -1}},
            .RoundElapsed = 1,
            .HPRemain = 1,
            .HPMax = 2};
}

// Begins with a line break, so that records can be appended one after the other. A request without
// an answer has no PSR_ResponeDateTime; its R.Time stays blank, as the empty optional must not be
// read.
std::string LogGuildBattleRequestRecord(const dbSectPlayerFriendRequestRecord& record) {
    return "\nSender" + ToText(record.PLY_ID) + " >> " + ToText(record.PLY_ID_Friend) + " STE:" + ToText(record.STE_ID) +
           " StageIndex:" + ToText(record.STE_StageIndex) + " S.Time:" + record.PSR_DateTime.ToText() +
           " R.Time:" + (record.PSR_ResponeDateTime ? record.PSR_ResponeDateTime->ToText() : "") + " Day:" + ToText(record.PSR_Day);
}

// ---- events ----

StageDetail FakeStage(int id) { return {.ID = id, .StageIndex = 1, .EnemyID = {88020}, .bg = 1, .Point = 123}; }

// The event starts in 2000 and ends 3650 days after the server's present time, so it is running
// whenever it is made. Its one stage carries the same number as the event.
dbSectEvent FakeSectEvent(int id) {
    dbSectEvent event;
    event.STE_ID = id;
    event.STE_Type = "Boss";
    event.STE_Title = "Event[ID:" + ToText(id) + "]";
    event.STE_Descrpition = "Description[" + ToText(id) + "]";
    event.STE_StageDetailObj = {FakeStage(id)};
    event.STE_StartTime = DateTime::FromCivil(2000, 1, 1);
    event.STE_EndTime = GameManagerClock::ServerTimeRef() + TimeSpan::FromDays(3650);
    return event;
}

// IDs count from 1: a count of 3 gives events 1, 2 and 3. Zero or a negative count gives an empty
// list.
std::vector<dbSectEvent> FakeSectEvents(int count) {
    std::vector<dbSectEvent> events;
    for (int id = 1; id <= count; ++id) events.push_back(FakeSectEvent(id));
    return events;
}

// The record belongs to the player who is logged in. STE_RemainHP is a string that holds a JSON
// list, here with one number; TestStartGuildModeBattle takes only this field from the record.
dbSectPlayerStage FakePlayerStage(int id) {
    dbSectPlayerStage stage;
    stage.AutoId = 1;
    stage.PLY_ID = Server().playerInfo.PLY_ID;
    stage.STE_ID = id;
    stage.STE_RemainHP = "[2345]";
    stage.STE_LastUpdate = GameManagerClock::ServerTimeRef();
    return stage;
}

// Stages are numbered from 1 in the text, so index 0 reads "[Stage 1]". A stage without rewards
// gives "<Reward: > ID: " and then its enemies.
std::string LogStages(const std::vector<StageDetail>& stages) {
    std::string text;
    for (size_t i = 0; i < stages.size(); ++i) {
        text += "\n[Stage " + ToText(static_cast<int>(i) + 1) + "] <Reward: ";
        for (const NetworkItem& reward : stages[i].rewards) text += GameText::GetNetworkItemNameAmount(reward) + " ";
        text += "> ID: " + GameText::IntList(stages[i].EnemyID);
    }
    return text;
}

// Parsing can fail in two ways, with an empty optional or with a JsonError. Both end as an empty
// list, so the caller cannot tell them from JSON that holds no stages.
std::vector<StageDetail> TestGetStageDetails(const std::string& json) {
    try {
        return FromJson<std::vector<StageDetail>>(json).value_or(std::vector<StageDetail>());
    } catch (const JsonError&) {
        return {};
    }
}

// Only empty input gives "Parse Stage failed". Broken JSON reaches TestGetStageDetails, comes back
// as an empty list and reads "Zero Stage parsed".
std::string LogStageDetail(const std::string& input) {
    if (input.empty()) return "Parse Stage failed";
    const std::vector<StageDetail> stages = TestGetStageDetails(input);
    return stages.empty() ? "Zero Stage parsed" : LogStages(stages);
}

void TestGetGuildEvent() {
    const std::vector<dbSectEvent>& events = Server().SectEvent;
    std::string text = "Listing " + ToText(static_cast<int>(events.size())) + " events";
    for (const dbSectEvent& event : events) {
        text += "\nID " + ToText(event.STE_ID) + " Type:" + event.STE_Type +
                " Detail:" + (event.STE_StageDetailObj.empty() ? "False" : "True") +
                " CD:" + ToText(static_cast<int>(event.STE_CharacterCoolDown.TotalSeconds())) + " Title:" + event.STE_Title +
                " Desc:" + event.STE_Descrpition + " ";
        for (const NetworkItem& reward : event.STE_CompleteReward) text += GameText::GetNetworkItemNameAmount(reward) + " ";
        text += "Date:" + event.STE_StartTime.ToText() + "~" + event.STE_EndTime.ToText() + LogStages(event.STE_StageDetailObj);
    }
    LogWarning(text);
    // The list above was logged before this call, so it shows what the client held until now.
    // Press again to see what the call has changed.
    GameFlow::Get().TestGetGuildEvent();
}

// They are there until the events are asked for again.
void ShowFakeSectEvents() {
    // The number typed in is the count of events. The list must be replaced before the panel
    // starts, and the former events are not kept.
    Server().SectEvent = FakeSectEvents(ToolInput::Number);
    UIGuildMode_Event::Instance->TestStartGuildEventPanel();
}

// ---- pages ----

void TestListGuildCharacters() { CharacterTeamSelect::Instance->StartGuildCharSelection(3, {}, {}, ""); }

void TestLoadGuildModeScene() {
    GameFlow::Get().StartMenuToGuildModeHomePage([] {
        // The company panel is opened before the transition screen is taken away, and only if the
        // homepage exists after loading. The popup waits for the transition's own callback.
        if (UIGuildMode_Homepage::Instance) UIGuildMode_Homepage::Instance->StartCompanyPanel();
        Transition::SetTransitionScreen(false, [] { Popup::PopupMessage("", "Test Guild Mode Scene Load"); });
    });
}

void TestGetGuildPointEx() {
    // The panel opens only in the success callback of the two requests, for the guild's data and
    // its exchange list; otherwise the failure is logged.
    GameFlow::Get().StartMultiRequests([] { UIPointExchange::Instance->StartPointExchangePanel(); },
                                       LogFailure("Get Guild Point Exchange Failed "),
                                       {APIRequestFunc::GetSectData, APIRequestFunc::GetSectExChangeList});
}

// Two lookups must succeed: the player's character, then the guild data made from the same ID.
// Each miss has its own warning, so the log tells which one it was. The guild data is moved into
// the page, so guildChar must not be read after that call.
void TestCharInfoGuildCharacter(int pcrID) {
    const dbPlayerCharacter* character = Server().FindCharacter(pcrID);
    if (!character) return LogWarning("Player Char not found ID:" + ToText(pcrID));
    std::optional<GuildCharData> guildChar = GameManagerGuild::GetGuildCharData(pcrID);
    if (!guildChar) return LogWarning("Unable to create GuildCharData");
    UICharacterInfo::Instance->StartCharInfo_GuildMode(std::move(*guildChar), *character);
}

// ---- requests. A friend is the number of a player ----

void TestInitGuildName(const std::string& guildName) {
    // An empty name ends here and no request is sent. Any other text goes on as it was typed.
    if (guildName.empty()) return LogWarning("Input empty or null");
    GameManagerGuild::Instance->SetPlayerGuildName(guildName, Log("Name Success"), LogFailure("Name Failed "));
}

// Against a boss that the server never heard of.
void TestStartGuildModeBattle(const std::vector<int>& roster) {
    // One character with guild data is enough to go on, even if others in the roster have none. An
    // empty roster ends here too, since none_of is true for an empty range.
    if (std::ranges::none_of(roster, [](int id) { return GameManagerGuild::GetGuildCharData(id).has_value(); })) return LogWarning("Fail");
    GameFlow::Get().StartGuildModeBattle_NPC(kTestEvent, FakeStage(kTestEvent), kTestStage, roster,
                                             FakePlayerStage(kTestEvent).STE_RemainHP, Log("Success"));
}

// The battle starts from the callback of the selection page, with the roster chosen there, and not
// in this function. At most three can be chosen.
void TestStartGuildBattleSequence() {
    constexpr int mostFighters = 3;
    UINotification::AddNoficationRequest("Fake Boss Fight");
    CharacterTeamSelect::Instance->StartGuildCharSelection(
        mostFighters, {}, [](const std::vector<int>& roster) { TestStartGuildModeBattle(roster); }, "Fake Boss Fight");
}

// Event, stage and character are those that TestGuildBattleReport uses, so "Begin stage" and
// "Report it" speak of the same battle.
void TestCreateStartGuildBattleEntry() {
    GameManagerGuild::Instance->GuildMode_Event_StartBattle(
        kTestEvent, kTestStage, {kTestCharacter},
        [](const dbSectPlayerStage& stage) {
            LogWarning("Start Battle Success " + ToText(stage.AutoId) + " " + ToText(stage.PLY_ID) + " " + ToText(stage.STE_ID) + "-" +
                       ToText(stage.STE_StageIndex) + " " + stage.STE_LastUpdate.ToText());
        },
        LogFailure("Fail "));
}

void TestGuildBattleReport() {
    // The generic lambda accepts whatever the success callback is given and ignores it, so it need
    // not change when the reply's types do.
    GameManagerGuild::Instance->GuildMode_Event_BattleReport(
        FakeBattleResult(), kTestEvent, kTestStage, {kTestCharacter}, [](const auto&...) { LogWarning("Success"); },
        LogFailure("Report Failed "));
}

// The callback gets no arguments, so the lists are read from Server(), and only once the request
// has succeeded. Received requests stand above the line of 46 dashes, sent ones below it.
void TestGetGuildHelpRequests() {
    GameManagerGuild::Instance->GuildMode_Event_GetHelpRequestList(
        [] {
            const ServerData& data = Server();
            const auto &in = data.SectPlayerFriendRequestRecord_Receive, &out = data.SectPlayerFriendRequestRecord_Sender;
            std::string lines =
                "Help Request <In: " + ToText(static_cast<int>(in.size())) + "> <Out:" + ToText(static_cast<int>(out.size())) + ">";
            for (const auto& record : in) lines += LogGuildBattleRequestRecord(record);
            lines += "\n" + std::string(46, '-');
            for (const auto& record : out) lines += LogGuildBattleRequestRecord(record);
            LogWarning(lines);
        },
        LogFailure("Get Guild Help Request Failed "));
}

// The number is not looked up here. If there is no such player, only the reply can tell, and its
// error is logged by name.
void TestSendHelpRequest(int frdPlyID) {
    GameManagerGuild::Instance->GuildMode_Event_SendHelpRequest(kTestEvent, kTestStage, frdPlyID, Log("Request Success"),
                                                                LogFailure("Request failed "));
}

void TestStartBattleAssist(int assistTargetID) {
    GameManagerGuild::Instance->GuildMode_Event_StartBattleAssist(assistTargetID, {kTestCharacter}, Log("Start Battle Assist Success"),
                                                                  LogFailure("Start Battle Assist Failed "));
}

// Event and stage are no arguments of this call. The event is named only inside the result, where
// FakeBattleResult sets BattleID to kTestEvent.
void TestReportBattleAsset(int assistPlyID) {
    GameManagerGuild::Instance->GuildMode_Event_BattleAssistReport(
        assistPlyID, {kTestCharacter}, FakeBattleResult(), [](const auto&...) { LogWarning("Success"); }, LogFailure("Report Failed "));
}

}  // namespace

// Functions without parameters are listed as they are. The others are wrapped in lambdas that read
// ToolInput at each press, so the one number serves as a count of events, a character or a player,
// depending on the button.
std::vector<Tool> GuildTools() {
    return {
        {"Characters", TestListGuildCharacters},
        {"Character", [] { TestCharInfoGuildCharacter(ToolInput::Number); }},
        {"Point exchange", TestGetGuildPointEx},
        {"Name it", [] { TestInitGuildName(ToolInput::Text); }},
        {"Stages' JSON", [] { LogInfo(LogStageDetail(ToolInput::Text)); }},
        {"Events", TestGetGuildEvent},
        {"Made-up events", ShowFakeSectEvents},
        {"Begin stage", TestCreateStartGuildBattleEntry},
        {"Report it", TestGuildBattleReport},
        {"Help requests", TestGetGuildHelpRequests},
        {"Ask for help", [] { TestSendHelpRequest(ToolInput::Number); }},
        {"Help", [] { TestStartBattleAssist(ToolInput::Number); }},
        {"Report help", [] { TestReportBattleAsset(ToolInput::Number); }},
        {"Company", TestLoadGuildModeScene},
        {"Boss", TestStartGuildBattleSequence},
    };
}

}  // namespace sorvane
