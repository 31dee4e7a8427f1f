/*
 * Offers developers shortcuts into battles, character changes, pages and guild requests without
 * playing up to them. The instant battles all meet in StartTestBattle, which checks both teams,
 * changes the scene and runs with a fixed seed. The guild tests send requests for one fixed event,
 * stage and character, and mostly write the outcome to the log. Tests that change the character do
 * nothing when none is loaded.
 */
#include <algorithm>

#include "app/GameFlow.h"
#include "battle/BattleModule.h"
#include "foundation/Json.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/APIError.h"
#include "model/BattleResult.h"
#include "model/CharData.h"
#include "model/CharGameSession.h"
#include "model/CombatCharData.h"
#include "model/CombatStats.h"
#include "model/GameData.h"
#include "model/GuildCharData.h"
#include "model/SinglePlayerData.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/characters/CharacterTeamSelect.h"
#include "screens/characters/UICharacterInfo.h"
#include "screens/guild/UIGuildMode_Homepage.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/menu/UIStartMenuCharSelect.h"
#include "screens/store/UIPointExchange.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "simulation/Events.h"
#include "simulation/SystemActions.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/TextInput.h"
#include "ui/Transition.h"
#include "ui/UINotification.h"

namespace sorvane {

namespace {

// The seed is fixed so that instant battles start from the same random stream each time.
constexpr int kTestSeed = 1234, kTestBattleground = 1;
// Of the guild's requests: an event, the first of its stages, and the player's first character.
constexpr int kTestEvent = 1, kTestStage = 0, kTestCharacter = 1;

// Numbers that the table lacks are left out.
std::vector<CombatCharData> Fighters(const std::vector<int>& ids) {
    // The order is kept, and an ID given twice yields two separate copies. The result can be
    // shorter than ids, or empty, which StartTestBattle checks for.
    std::vector<CombatCharData> fighters;
    for (const int id : ids)
        if (const CombatCharData* fighter = Tables().GetNPCCombatant(id))
            fighters.push_back(*fighter);
        else
            LogError("Invalid combatant ID " + ToText(id));
    return fighters;
}

// Only the pointer is captured, so text must outlive the callback. String literals do.
Done Log(const char* text) {
    return [text] { LogInfo(text); };
}
// The error's name is joined directly to text, so text should end with a space. Which request
// failed isn't logged.
Fail LogFailure(const char* text) {
    return [text](APIRequestFunc, APIError error) { LogError(text + Name(error)); };
}

// A made-up win after one round with 1 of 2 HP left. BattleID is the same event that the report
// tests send beside it, so the two agree.
BattleResult FakeBattleResult() {
    return {.BattleID = kTestEvent,
            .Resolution = BattleResolution::Win,
            .RandomUsed = 1,
            .NPCStatistics = {{.ID = 88020, ._HasEntryStage = 1, .RoundFought = 1, .DamageInflicted = -1, .DamageReceived = -1}},
            .RoundElapsed = 1,
            .HPRemain = 1,
            .HPMax = 2};
}

// Starts with a line break, so records can be appended one after another. A request that has no
// response yet shows an empty R.Time.
std::string LogGuildBattleRequestRecord(const dbSectPlayerFriendRequestRecord& record) {
    return "\nSender" + ToText(record.PLY_ID) + " >> " + ToText(record.PLY_ID_Friend) + " STE:" + ToText(record.STE_ID) +
           " StageIndex:" + ToText(record.STE_StageIndex) + " S.Time:" + record.PSR_DateTime.ToText() +
           " R.Time:" + (record.PSR_ResponeDateTime ? record.PSR_ResponeDateTime->ToText() : "") + " Day:" + ToText(record.PSR_Day);
}

}  // namespace

// ---- battles ----

void GameFlow::StartInstantBattleMode(const std::vector<int>& PlayerTeam, const std::vector<int>& OpponentTeam) {
    StartTestBattle(Fighters(PlayerTeam), OpponentTeam, true);
}

// One against one: the character as it stands now against a single combatant from the table.
void GameFlow::SetupInstaBattle(const CharData& charData, int OpponentID) {
    StartTestBattle({GameSystem::GenerateCombatCharData(charData, Tables(), false)}, {OpponentID}, false);
}

void GameFlow::StartTestBattle(std::vector<CombatCharData> players, const std::vector<int>& OpponentTeam, bool TellsWho) {
    // The players arrive as finished fighters, but the opponents are still IDs. Unknown ones drop
    // out here, so a list of bad IDs ends as an empty team and the battle is refused with both
    // sizes shown, such as [Player 1] [Opponent 0].
    const std::vector<CombatCharData> opponents = Fighters(OpponentTeam);
    if (players.empty() || opponents.empty())
        return Popup::PopupMessage("Insta Battle Failed", "Incomplete battle teams [Player " + ToText(static_cast<int>(players.size())) +
                                                              "] [Opponent " + ToText(static_cast<int>(opponents.size())) + "]");
    // Both teams are held by the callback because the scene changes after this method has
    // returned. players is moved from here on, so the size check above has to come first.
    HomeToBattleScene([=, this, players = std::move(players)] {
        if (UIStartMenu::Instance) UIStartMenu::Instance->ExitStartMenu();
        BattleModule& battle = BattleEventManager::Instance->Battle();
        // When the setup is refused, the battle scene isn't loaded.
        if (!battle.TestBattleSetup(GameRandom::Create(kTestSeed, 0), kTestBattleground, players, opponents)) return;
        battle.LoadNewBattleScene();
        if (!TellsWho) return;
        // Over the battle, which comes to the front when it begins.
        const std::string names = GetCombantNameList(players) + "--大戰-- " + GetCombantNameList(opponents);
        // Waits until the transition is no longer busy, as a message shown at once would end up
        // behind the battle.
        RunWhen([] { return !Transition::IsTransitionBusy(); }, [names] { Popup::PopupMessage("Insta Battle Test", names); });
    });
}

void GameFlow::PromptTestBattle(const CharData& charData) {
    constexpr int mostTries = 3;
    // Counted from zero, inputs one to three raise the count to 3 and prompt again. The fourth
    // raises it to 4, so the next prompt cancels and sets the count back to 0.
    if (TestBattleTryCount > mostTries) {
        TestBattleTryCount = 0;
        return Popup::PopupMessage("", "Invalid input. Test cancelled");
    }
    // charData is copied into the callbacks, since the input arrives after this method has
    // returned and a failed try passes it on to the next prompt.
    TextInput::StartTextInputPanel("快速戰鬥測試", "請輸入NPC ID", "9990", [this, charData](const std::string& input) {
        const std::optional<int> id = ParseInt(input);
        // The ID is looked up first so that a wrong one leads to another try instead of an
        // incomplete team. Below, an empty id means that the text wasn't a number, which gets a
        // different message from an unknown NPC.
        if (id && Tables().NPCExist(*id)) return SetupInstaBattle(charData, *id);
        ++TestBattleTryCount;
        Popup::PopupMessage("", id ? "NPC not found [ID: " + ToText(*id) + "]" : "Invalid input: " + input,
                            [this, charData] { PromptTestBattle(charData); });
    });
}

void GameFlow::ExitTestBattle() {
    UINotification::AddNoficationRequest("Test Battle End");
    BattleEventManager::Instance->Battle().ExitBattle();
    ForceReturnStartMenu({});
}

// Each name is followed by a space, the last one too, so the text can be joined to more.
std::string GameFlow::GetCombantNameList(const std::vector<CombatCharData>& combatants) {
    std::string names;
    for (const CombatCharData& combatant : combatants) names += combatant.DisplayName + " ";
    return names;
}

// ---- the character ----

void GameFlow::TestAddStatusEffect(int StatusID) {
    const sorvane::CharStatus* status = Tables().GetCharStatus(StatusID);
    if (!status || !CharacterIfAny()) return;
    int autoID = 0;
    // The new entry's AutoID is one above the highest in use: entries 0, 3 and 1 give 4, and no
    // entries give 0. Counting the entries would give 3, which is taken.
    for (const CharStatusEntry& entry : Character().CharStatus) autoID = std::max(autoID, entry.AutoID + 1);
    // The display is refreshed only if the effect was applied.
    if (GameSystem::ApplyNewStatusEffect(Character(), *status, autoID, Tables(), ActionSelectionRandomer)) Show(GameChange::Character, 0);
}

void GameFlow::TestRegionEventSelection() {
    // Replaces the events on offer with a new draw from the game's own event randomer, not from
    // the test seed. The guild events below work the same way.
    if (CharacterIfAny())
        Character().RegionExplorationEvents = GameSystem::GetNewTurnExplorationEvent(Character(), EventSelectionRandomer, Tables());
}

void GameFlow::TestRegionGuildEventSelection() {
    if (CharacterIfAny())
        Character().RegionGuildEvents = GameSystem::GetNewTurnRegionGuildEvent(Character(), EventSelectionRandomer, Tables());
}

void GameFlow::TestInstantReload() {
    // The character's ID is read before the reload begins, and the callback leads back to the
    // start menu.
    if (CharacterIfAny()) InstantReloadGameSession(Character().CharID, [this] { ForceReturnStartMenu({}); });
}

void GameFlow::PromptSetRepresentiveChar() { Confirmation::StartConfirmationWindow("", "Must Set Representivate Char", {}); }

// Writes a session to JSON and reads it back, so the text should show 123, 12345 and 99 again. If
// the parsing fails, a default session takes its place and the text shows default values instead
// of an error.
std::string GameFlow::TestGameActionJson() {
    const CharGameSession session{.CharID = 123, .VersionID = "12345", .AwaitSyncActions = {{}}, .ActionCompleted = 99};
    const CharGameSession read = FromJson<CharGameSession>(ToJson(session)).value_or(CharGameSession());
    return "Parse Result\n[Char ID] " + ToText(read.CharID) + "\n[Ver ID] " + read.VersionID + "\n[Action Complete] " +
           ToText(read.ActionCompleted) + "\n[Await Sync] " + ToText(static_cast<int>(read.AwaitSyncActions.size())) + "\n[Game Action] " +
           ToText(static_cast<int>(read.GameActions.size()));
}

// ---- pages ----

void GameFlow::TestLoadGuildModeScene() {
    StartMenuToGuildModeHomePage([] {
        if (UIGuildMode_Homepage::Instance) UIGuildMode_Homepage::Instance->StartCompanyPanel();
        // The callback uncovers the screen itself, and the message is held until that is done.
        Transition::SetTransitionScreen(false, [] { Popup::PopupMessage("", "Test Guild Mode Scene Load"); });
    });
}

void GameFlow::TestGetGuildPointEx() {
    // The panel opens from the success callback, after both the guild's data and its exchange list
    // were asked for.
    StartMultiRequests([] { UIPointExchange::Instance->StartPointExchangePanel(); }, LogFailure("Get Guild Point Exchange Failed "),
                       {APIRequestFunc::GetSectData, APIRequestFunc::GetSectExChangeList});
}

void GameFlow::TestCharInfoGuildCharacter(int PCR_ID) {
    // The panel needs both the server's record and the guild data made from it. Each can be
    // lacking, and the log tells which one was.
    const dbPlayerCharacter* character = Server().FindCharacter(PCR_ID);
    if (!character) return LogError("Player Char not found ID:" + ToText(PCR_ID));
    std::optional<GuildCharData> guildChar = GetGuildCharData(PCR_ID);
    if (!guildChar) return LogError("Unable to create GuildCharData");
    UICharacterInfo::Instance->StartCharInfo_GuildMode(std::move(*guildChar), *character);
}

void GameFlow::TestCharCreationInvitation() {
    ForceReturnStartMenu([] { UIStartMenuCharSelect::Instance->SetCharCreationInvitation(); });
}

// ---- the guild ----

void GameFlow::TestInitGuildName(const std::string& GuildName) {
    // An empty name is stopped here, so no request is sent for it.
    if (GuildName.empty()) return LogError("Input empty or null");
    SetPlayerGuildName(GuildName, Log("Name Success"), LogFailure("Name Failed "));
}

void GameFlow::TestStartGuildBattleSequence() {
    constexpr int mostFighters = 3;
    UINotification::AddNoficationRequest("Fake Boss Fight");
    // The chosen roster, of up to three, goes straight to TestStartGuildModeBattle.
    CharacterTeamSelect::Instance->StartGuildCharSelection(
        mostFighters, {}, [this](const std::vector<int>& roster) { TestStartGuildModeBattle(roster); }, "Fake Boss Fight");
}

// Against a boss that the server never heard of.
void GameFlow::TestStartGuildModeBattle(const std::vector<int>& Roster) {
    // One character with guild data is enough to go on. TeamOf leaves out the others when the
    // battle is set up.
    if (std::ranges::none_of(Roster, [](int id) { return GetGuildCharData(id).has_value(); })) return LogError("Fail");
    const StageDetail stage{.ID = kTestEvent, .StageIndex = kTestStage, .EnemyID = {88020}, .bg = kTestBattleground, .Point = 123};
    // Calls the battle directly and skips the start request, so there is no stage record to take
    // the remaining HP from. The text "[2345]" stands in its place.
    StartGuildModeBattle_NPC(kTestEvent, stage, kTestStage, Roster, "[2345]", Log("Success"));
}

void GameFlow::TestCreateStartGuildBattleEntry() {
    // Sends the start request alone: on success the stage record is logged and no battle opens.
    GuildMode_Event_StartBattle(
        kTestEvent, kTestStage, {kTestCharacter},
        [](const dbSectPlayerStage& stage) {
            LogWarning("Start Battle Success " + ToText(stage.AutoId) + " " + ToText(stage.PLY_ID) + " " + ToText(stage.STE_ID) + "-" +
                       ToText(stage.STE_StageIndex) + " " + stage.STE_LastUpdate.ToText());
        },
        LogFailure("Fail "));
}

void GameFlow::TestGuildBattleReport() {
    // Names the same event, stage and character as TestCreateStartGuildBattleEntry, so the two
    // requests describe one battle.
    GuildMode_Event_BattleReport(
        FakeBattleResult(), kTestEvent, kTestStage, {kTestCharacter}, [](const auto&...) { LogWarning("Success"); },
        LogFailure("Report Failed "));
}

void GameFlow::TestGetGuildHelpRequests() {
    GuildMode_Event_GetHelpRequestList(
        [] {
            // The answer carries no list of its own. The callback reads the requests from the
            // server data, so this has to wait for the success.
            const ServerData& data = Server();
            const auto &in = data.SectPlayerFriendRequestRecord_Receive, &out = data.SectPlayerFriendRequestRecord_Sender;
            std::string lines =
                "Help Request <In: " + ToText(static_cast<int>(in.size())) + "> <Out:" + ToText(static_cast<int>(out.size())) + ">";
            for (const auto& record : in) lines += LogGuildBattleRequestRecord(record);
            // A line of 46 dashes parts the received requests from the sent ones. It brings its
            // own line break, as each record does.
            lines += "\n" + std::string(46, '-');
            for (const auto& record : out) lines += LogGuildBattleRequestRecord(record);
            LogWarning(lines);
        },
        LogFailure("Get Guild Help Request Failed "));
}

void GameFlow::TestSendHelpRequest(int FRD_PLY_ID) {
    GuildMode_Event_SendHelpRequest(kTestEvent, kTestStage, FRD_PLY_ID, Log("Request Success"), LogFailure("Request failed "));
}

void GameFlow::TestStartBattleAssist(int AssistTargetPLY_ID) {
    // Fights for another player with the same character that TestReportBattleAsset reports, so the
    // two can be tried in turn on one target.
    GuildMode_Event_StartBattleAssist(AssistTargetPLY_ID, {kTestCharacter}, Log("Start Battle Assist Success"),
                                      LogFailure("Start Battle Assist Failed "));
}

void GameFlow::TestReportBattleAsset(int Assist_PLY_ID) {
    GuildMode_Event_BattleAssistReport(
        Assist_PLY_ID, {kTestCharacter}, FakeBattleResult(), [](const auto&...) { LogWarning("Success"); }, LogFailure("Report Failed "));
}

}  // namespace sorvane
