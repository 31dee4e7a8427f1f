#include <algorithm>

#include "app/GameFlow.h"
#include "battle/BattleModule.h"
#include "foundation/Json.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/CharData.h"
#include "model/CharGameSession.h"
#include "model/CombatCharData.h"
#include "model/CombatStats.h"
#include "model/GameData.h"
#include "model/SinglePlayerData.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/menu/UIStartMenu.h"
#include "simulation/Events.h"
#include "simulation/SystemActions.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/TextInput.h"
#include "ui/Transition.h"
#include "ui/UINotification.h"

namespace sorvane {

namespace {

constexpr int testSeed = 1234, testBattleground = 1;

std::optional<CharData>& Character() { return SinglePlayerData::Instance->CharData; }

// Numbers that the table lacks are left out.
std::vector<CombatCharData> Fighters(const std::vector<int>& ids) {
    std::vector<CombatCharData> fighters;
    for (const int id : ids)
        if (const CombatCharData* fighter = GameData::Instance()->GetNPCCombatant(id))
            fighters.push_back(*fighter);
        else
            LogError("Invalid combatant ID " + ToText(id));
    return fighters;
}

}  // namespace

// ---- battles ----

void GameFlow::StartInstantBattleMode(const std::vector<int>& PlayerTeam, const std::vector<int>& OpponentTeam) {
    StartTestBattle(Fighters(PlayerTeam), OpponentTeam, true);
}

void GameFlow::SetupInstaBattle(const CharData& charData, int OpponentID) {
    StartTestBattle({GameSystem::GenerateCombatCharData(charData, *GameData::Instance(), false)}, {OpponentID}, false);
}

void GameFlow::StartTestBattle(std::vector<CombatCharData> players, const std::vector<int>& OpponentTeam, bool TellsWho) {
    const std::vector<CombatCharData> opponents = Fighters(OpponentTeam);
    if (players.empty() || opponents.empty())
        return Popup::PopupMessage("Insta Battle Failed", "Incomplete battle teams [Player " + ToText(static_cast<int>(players.size())) +
                                                              "] [Opponent " + ToText(static_cast<int>(opponents.size())) + "]");
    HomeToBattleScene([=, this, players = std::move(players)] {
        if (UIStartMenu::Instance) UIStartMenu::Instance->ExitStartMenu();
        BattleModule& battle = BattleEventManager::Instance->Battle();
        if (!battle.TestBattleSetup(GameRandom::Create(testSeed, 0), testBattleground, players, opponents)) return;
        battle.LoadNewBattleScene();
        if (!TellsWho) return;
        // Over the battle, which comes to the front when it begins.
        const std::string names = GetCombantNameList(players) + "--大戰-- " + GetCombantNameList(opponents);
        RunWhen([] { return !Transition::IsTransitionBusy(); }, [names] { Popup::PopupMessage("Insta Battle Test", names); });
    });
}

void GameFlow::PromptTestBattle(const CharData& charData) {
    constexpr int mostTries = 3;
    if (TestBattleTryCount > mostTries) {
        TestBattleTryCount = 0;
        return Popup::PopupMessage("", "Invalid input. Test cancelled");
    }
    TextInput::StartTextInputPanel("快速戰鬥測試", "請輸入NPC ID", "9990", [this, charData](const std::string& input) {
        const std::optional<int> id = ParseInt(input);
        if (id && GameData::Instance()->NPCExist(*id)) return SetupInstaBattle(charData, *id);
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

std::string GameFlow::GetCombantNameList(const std::vector<CombatCharData>& combatants) {
    std::string names;
    for (const CombatCharData& combatant : combatants) names += combatant.DisplayName + " ";
    return names;
}

// ---- the character ----

void GameFlow::TestAddStatusEffect(int StatusID) {
    const sorvane::CharStatus* status = GameData::Instance()->GetCharStatus(StatusID);
    if (!status || !Character()) return;
    int autoID = 0;
    for (const CharStatusEntry& entry : Character()->CharStatus) autoID = std::max(autoID, entry.AutoID + 1);
    if (GameSystem::ApplyNewStatusEffect(*Character(), *status, autoID, *GameData::Instance(), ActionSelectionRandomer))
        Show(GameChange::Character, 0);
}

void GameFlow::TestRegionEventSelection() {
    if (Character())
        Character()->RegionExplorationEvents =
            GameSystem::GetNewTurnExplorationEvent(*Character(), EventSelectionRandomer, *GameData::Instance());
}

void GameFlow::TestRegionGuildEventSelection() {
    if (Character())
        Character()->RegionGuildEvents =
            GameSystem::GetNewTurnRegionGuildEvent(*Character(), EventSelectionRandomer, *GameData::Instance());
}

void GameFlow::TestInstantReload() {
    if (Character()) InstantReloadGameSession(Character()->CharID, [this] { ForceReturnStartMenu({}); });
}

void GameFlow::PromptSetRepresentiveChar() { Confirmation::StartConfirmationWindow("", "Must Set Representivate Char", {}); }

std::string GameFlow::TestGameActionJson() {
    const CharGameSession session{.CharID = 123, .VersionID = "12345", .AwaitSyncActions = {{}}, .ActionCompleted = 99};
    const CharGameSession read = FromJson<CharGameSession>(ToJson(session)).value_or(CharGameSession());
    return "Parse Result\n[Char ID] " + ToText(read.CharID) + "\n[Ver ID] " + read.VersionID + "\n[Action Complete] " +
           ToText(read.ActionCompleted) + "\n[Await Sync] " + ToText(static_cast<int>(read.AwaitSyncActions.size())) + "\n[Game Action] " +
           ToText(static_cast<int>(read.GameActions.size()));
}

}  // namespace sorvane
