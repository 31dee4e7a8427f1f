/*
 * Runs a trial battle between two teams given by combatant numbers or, for the players, as ready
 * fighters. StartTestBattle checks both teams first, then changes the scene and sets the battle up
 * in the callback, once the battle scene is loaded. ExitTestBattle ends the battle and goes back
 * to the start menu.
 */
#include "app/GameFlow.h"
#include "battle/BattleModule.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/CombatCharData.h"
#include "model/GameData.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/menu/UIStartMenu.h"
#include "server/client/ClientData.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/Transition.h"
#include "ui/UINotification.h"

namespace sorvane {

namespace {

// With a fixed seed, each test battle is set up from the same random start.
constexpr int kTestSeed = 1234, kTestBattleground = 1;

// Numbers that the table lacks are left out.
std::vector<CombatCharData> Fighters(const std::vector<int>& ids) {
    // Keeps the order and any duplicates: {3, 99, 3} with 99 unknown gives fighter 3 twice and one
    // line in the log.
    std::vector<CombatCharData> fighters;
    for (const int id : ids)
        if (const CombatCharData* fighter = Tables().GetNPCCombatant(id))
            fighters.push_back(*fighter);
        else
            LogError("Invalid combatant ID " + ToText(id));
    return fighters;
}

}  // namespace

void GameFlow::StartInstantBattleMode(const std::vector<int>& playerTeam, const std::vector<int>& opponentTeam) {
    StartTestBattle(Fighters(playerTeam), opponentTeam, true);
}

void GameFlow::StartTestBattle(std::vector<CombatCharData> players, const std::vector<int>& opponentTeam, bool tellsWho) {
    const std::vector<CombatCharData> opponents = Fighters(opponentTeam);
    // Tested before the scene changes, so a refused start leaves the player in place. The message
    // counts the fighters found, not the numbers asked for.
    if (players.empty() || opponents.empty())
        return Popup::PopupMessage("Insta Battle Failed", "Incomplete battle teams [Player " + ToText(static_cast<int>(players.size())) +
                                                              "] [Opponent " + ToText(static_cast<int>(opponents.size())) + "]");
    // Both teams live on in the closure, players by move and opponents by copy, because the scene
    // loads after this call has returned.
    HomeToBattleScene([=, this, players = std::move(players)] {
        if (UIStartMenu::Instance) UIStartMenu::Instance->ExitStartMenu();
        BattleModule& battle = BattleEventManager::Instance->Battle();
        // The battle is loaded only after a set-up that reports success.
        if (!battle.TestBattleSetup(GameRandom::Create(kTestSeed, 0), kTestBattleground, players, opponents)) return;
        battle.LoadNewBattleScene();
        if (!tellsWho) return;
        // Over the battle, which comes to the front when it begins.
        const std::string names = GetCombantNameList(players) + "--大戰-- " + GetCombantNameList(opponents);
        RunWhen([] { return !Transition::IsTransitionBusy(); }, [names] { Popup::PopupMessage("Insta Battle Test", names); });
    });
}

void GameFlow::ExitTestBattle() {
    BattleEventManager::Instance->Battle().ExitBattle();
    ForceReturnStartMenu([] { UINotification::AddNoficationRequest(Localization::Get("Guild_TrainingOver")); });
}

std::string GameFlow::GetCombantNameList(const std::vector<CombatCharData>& combatants) {
    std::string names;
    // The last name gets a space too. It parts the name from the sign between the teams: "A B "
    // and "C " become "A B --大戰-- C ".
    for (const CombatCharData& combatant : combatants) names += combatant.DisplayName + " ";
    return names;
}

}  // namespace sorvane
