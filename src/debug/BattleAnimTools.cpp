/*
 * Plays single battle animations from buttons by calling the controllers of the battle page
 * directly. BattleAnimTools gives out the list while that page is active and an empty one
 * otherwise, because the functions behind the buttons use the Instance pointers without testing
 * them. Where an animation takes a callback for its end, it gets an empty one, so no further step
 * is started from here.
 */
#include "debug/Tools.h"
#include "engine/Engine.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/battle/MatrixFxModule.h"
#include "screens/battle/OpponentSpriteController.h"
#include "screens/battle/PlayerSpriteController.h"
#include "screens/battle/SeedExplosion.h"
#include "screens/battle/UILoseBattle.h"
#include "ui/UINotification.h"

// What a battle shows, one animation at a time. Its queue doesn't hear of them.

namespace sorvane {

namespace {

int AnySprite() { return TheEngine().Random.Next(1001, 1007); }

void TestPlayerStageEntryAnim() {
    PlayerSpriteController::Instance->PlayerStageEntryAnim(AnySprite(), [] {});
}
void TestPlayerDeathAnim() {
    PlayerSpriteController& figure = *PlayerSpriteController::Instance;
    figure.SetPlayerSprite(AnySprite());
    // The new sprite stays for 0.8 seconds before it vanishes; started at once, the two steps
    // would fall together and the figure would hardly be seen.
    figure.RunLater(0.8f, [&figure] { figure.PlayerVanishAnim([] {}); });
}
void TestOpponentDeath() {
    OpponentSpriteController::Instance->OpponentDeathVanishAnim([] {});
}
void TestOppoentOnStage() {
    OpponentSpriteController::Instance->OpponentStageEntry([] {});
}

void TestCombatSkillAnim(bool isGroup1) { BattleSceneUI::Instance->StartCombatSkillAnim(isGroup1, 1, 1, {}); }
void TestKOAnim() { BattleSceneUI::Instance->StartCombatantKOAnim({}); }
void TestOutro() { SeedExplosion::Instance->SeedExplosionOutro(); }

void TestLoseGamePanel() { UILoseBattle::Instance->StartLoseBattlePanel(false); }
void TestWinGamePanel() { UILoseBattle::Instance->StartWinGamePanel(); }
void TestNotification() { UINotification::AddNoficationRequest("Battle Rewards"); }

}  // namespace

std::vector<Tool> BattleAnimTools() {
    if (!BattleSceneUI::Instance || !BattleSceneUI::IsBattleUIActive()) return {};
    // The entry for the player's slot reads ToolInput::Number when it is pressed, not when the
    // list is built, so the number typed last counts.
    return {
        {"Player enters", TestPlayerStageEntryAnim},
        {"Player falls", TestPlayerDeathAnim},
        {"Opponent falls", TestOpponentDeath},
        {"Opponent enters", TestOppoentOnStage},
        {"Player's strike", [] { TestCombatSkillAnim(true); }},
        {"Opp.'s strike", [] { TestCombatSkillAnim(false); }},
        {"Strike leaves", TestOutro},
        {"K.O.", TestKOAnim},
        {"Pattern", [] { MatrixFxModule::Instance->TextMatrixFx(); }},
        {"Player's slot", [] { MatrixFxModule::Instance->TestSetMatrixState(ToolInput::Number, MatrixState::Player); }},
        {"Note", TestNotification},
        {"Defeat", TestLoseGamePanel},
        {"Victory", TestWinGamePanel},
        {"No end", [] { UILoseBattle::Instance->ClosePanel(); }},
    };
}

}  // namespace sorvane
