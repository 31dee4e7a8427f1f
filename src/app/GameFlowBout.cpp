/*
 * Takes the player into a fight with another player's character and back to where the bout was
 * started. PlayFriendBattle fetches the opponent's record, notes the opponent and the starting
 * page in CurrentBout, and sets up the battle. OnFriendBattleConcluded reports the result with the
 * IDs from CurrentBout, and ReturnFromFriendBattle picks the way back from its From, so
 * CurrentBout must stay untouched while the bout lasts.
 */
#include "app/GameFlow.h"
#include "battle/BattleModule.h"
#include "engine/Engine.h"
#include "model/BattleResult.h"
#include "model/CombatCharData.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/battle/UILoseBattle.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/menu/UIFriends.h"
#include "screens/menu/UIStartMenu.h"
#include "server/client/ClientData.h"
#include "server/records/SavedCharacters.h"
#include "server/records/ServerData.h"
#include "ui/Transition.h"

// A friendly bout between those who stand for two players. It changes nothing for either of them.

namespace sorvane {

void GameFlow::PlayFriendBattle(int opponentPlayerID, int opponentCharID, int playerCharID) {
    const dbPlayerCharacter* own = Server().FindCharacter(playerCharID);
    if (!own) return;
    // The player's own fighter is built now and held by value, so the callback doesn't need the
    // record behind own when the answer arrives.
    const auto fight = [=, this, player = GameSystem::GetFriendRepCombatChar(*own, Tables())](const dbPlayerCharacter& character) {
        CurrentBout = {.PlayerID = opponentPlayerID, .CharID = opponentCharID};
        // From is set only when the start menu's main page isn't showing. ReturnFromFriendBattle
        // takes None to mean that the start menu has to be launched again.
        if (!UIStartMenu::IsMainPageActive())
            CurrentBout.From = UIHomeScene::IsHomeSceneActive() ? SceneChangeAction::Home : SceneChangeAction::Office;
        HomeToBattleScene([this, player, opponent = GameSystem::GetFriendRepCombatChar(character, Tables())] {
            UIControl::LayerControl->ClosePage(UIFriends::Instance);
            UIStartMenu::Instance->ExitStartMenu();
            BattleModule& battle = BattleEventManager::Instance->Battle();
            const GameRandom random = GameRandom::Create(TheEngine().Random.Next(0, 1'000'000), 0);
            BattleRequest request{.Type = BattleType::FriendPVP, .HasRestartBattle = true};
            request.HelperAvaliable = GetHelperStrikeFriendIDList(request.DailyHelperUsed);
            battle.GuildModeBattleSetup_PVP(random, {player}, {opponent}, request);
            battle.LoadNewBattleScene();
        });
    };
    GetOtherPlayerCharacter(opponentPlayerID, opponentCharID, fight, FailMessage(""));
}

void GameFlow::OnFriendBattleConcluded(const BattleResult& battleResult) {
    // OnBattleNotificationEnd must be in place before the exit is prompted. The same leave goes to
    // both callbacks of the report, so the player gets out of the battle whichever one runs.
    const Done leave = [this] {
        OnBattleNotificationEnd = [this] { ReturnFromFriendBattle(); };
        UILoseBattle::Instance->PromptBattleSceneExit();
    };
    BattleReport_FriendPVP(CurrentBout.PlayerID, CurrentBout.CharID, battleResult, leave, leave);
}

void GameFlow::ReturnFromFriendBattle() {
    if (CurrentBout.From != SceneChangeAction::None)
        return ReturnFromGenericBattleResolution(CurrentBout.From,
                                                 [] { UITopPanel::Instance->SetTopPanelMode(TopPanelMode::CharGeneral); });
    Transition::SetTransitionScreen(true, [this] {
        UnloadBattleScene([] {
            UIStartMenu::Instance->LaunchStartMenu();
            Transition::SetTransitionScreen(false, {});
        });
    });
}

}  // namespace sorvane
