/*
 * Starts test battles and acts on the running one. BattleTools collects the buttons: team setup is
 * offered at any time, battles of the raised character when there is one, and commands while a
 * battle is on the page. A command that changes a fighter gathers the results in BattleFxEntries,
 * hands them to QueueFx and then either runs the queue or goes on with the turn. The chosen side,
 * the two teams and the count of failed prompts are kept between presses.
 */
#include <array>

#include "app/GameFlow.h"
#include "battle/BattleModule.h"
#include "battle/BattlePresentation.h"
#include "battle/Battlef.h"
#include "battle/effects/StatusEffectHub.h"
#include "battle/strikes/SpecialStrikeRuntime.h"
#include "debug/DebugManager.h"
#include "debug/Tools.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/CharData.h"
#include "model/CombatStats.h"
#include "model/GameData.h"
#include "model/SinglePlayerData.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/battle/BattleSceneUI.h"
#include "server/client/ClientData.h"
#include "ui/Popup.h"
#include "ui/TextInput.h"

// Battles that nobody hears of, and commands with which developers act on the one that runs.

namespace sorvane {

namespace {

std::vector<int> TestPlayerTeam{2011, 2012}, TestOpponentTeam{2013};
int TestBattleTryCount = 0;
bool isForPlayer = true;  // whom the commands are for

BattleModule& Battle() { return BattleEventManager::Instance->Battle(); }
// Looked up anew for each command, so it follows the battle when another member of the team takes
// over.
CombatantRuntime& Fighter() { return Battle().CurrentCombatant(isForPlayer); }
void RunQueue() { Battle().Presentation().RunQueue(); }

// ---- battles ----

void SetupInstaBattle(const CharData& charData, int opponentID) {
    GameFlow::Get().StartTestBattle({GameSystem::GenerateCombatCharData(charData, Tables(), false)}, {opponentID}, false);
}

// Asks for an opponent's id and calls itself again after a wrong one. Starting from a count of 0,
// wrong inputs raise it to 1, 2, 3 and 4; the first three lead to another prompt, and at 4 the
// test is cancelled and the count set back to 0.
void PromptTestBattle(const CharData& charData) {
    constexpr int mostTries = 3;
    if (TestBattleTryCount > mostTries) {
        TestBattleTryCount = 0;
        return Popup::PopupMessage("", "Invalid input. Test cancelled");
    }
    // The callback may run after this function has returned, so it holds its own copy of charData
    // instead of the reference.
    TextInput::StartTextInputPanel("快速戰鬥測試", "請輸入NPC ID", "9990", [charData](const std::string& input) {
        const std::optional<int> id = ParseInt(input);
        if (id && Tables().NPCExist(*id)) return SetupInstaBattle(charData, *id);
        ++TestBattleTryCount;
        Popup::PopupMessage("", id ? "NPC not found [ID: " + ToText(*id) + "]" : "Invalid input: " + input,
                            [charData] { PromptTestBattle(charData); });
    });
}

// ---- commands ----

void TestDamageExecution() { Battle().GoOnWithTurn(); }

// Queues a change of health and mana, with the same fighter passed for both combatants, and plays
// nothing yet; the caller decides whether to run the queue or go on with the turn. Negative
// amounts take, positive ones give.
void TestChange(CombatantRuntime& combatant, DamageType type, float hp, float mp) {
    BattleFxEntries fx = Battle().NewFxEntries();
    fx.Add(Battlef::ApplyHealthManaChange(&combatant, combatant, hp, mp, type));
    Battle().QueueFx(fx);
}

// Goes on with the turn after the change, while healing and mana merely run the queue. The Damage
// button negates the number, so 50 becomes a change of -50.
void TestDamageCombatant(CombatantRuntime& combatant, DamageType type, float hp, float mp) {
    TestChange(combatant, type, hp, mp);
    TestDamageExecution();
}

void TestHealCombatant(CombatantRuntime& combatant) {
    TestChange(combatant, DamageType::None, 100, 0);
    RunQueue();
}

void TestAddMana(CombatantRuntime& combatant) {
    TestChange(combatant, DamageType::ManaChange, 0, 100);
    RunQueue();
}

void TestReduceMana(CombatantRuntime& combatant) {
    TestChange(combatant, DamageType::None, 0, -100);
    RunQueue();
}

void TestAddBattleStatus(CombatantRuntime& combatant, int inflictStatusID) {
    // Without an id, a status of its own: ten points more of every attribute for two rounds.
    static const BattleStatusData trial{.StatusID = 99999, .ArchTypeID = 8002, .X = 10, .Y = 2};
    // 0 or less in the number field means the trial status, so its own id 99999 goes to the hub
    // together with its row.
    const bool isTrial = inflictStatusID <= 0;
    BattleFxEntries fx = Battle().NewFxEntries();
    // The trial is static, so the pointer handed over here stays valid after this function has
    // returned.
    StatusEffectHub::AddBattleStatus(combatant, combatant, isTrial ? trial.StatusID : inflictStatusID, nullptr, fx,
                                     isTrial ? &trial : nullptr);
    Battle().QueueFx(fx);
    RunQueue();
}

// An effect by its class, with values of its own.
struct StatusEffectTest {
    static void AddStatusEffect(CombatantRuntime& host, int statusEffectID) {
        BattleFxEntries fx = Battle().NewFxEntries();
        const BattleParam values{.Giver = &host,
                                 .SpriteID = 1,
                                 .StatusEffectName = "Test" + ToText(statusEffectID),
                                 .ArchTypeID = statusEffectID,
                                 .X = 10,
                                 .Y = 2,
                                 .Z = 1,
                                 .W = 1,
                                 .S1 = CombatStat::AttackBase,
                                 .S2 = CombatStat::AccuracyBase,
                                 .S3 = CombatStat::EvasionBase};
        // On a refusal the function ends before QueueFx, so entries gathered so far are dropped.
        if (!StatusEffectHub::AddStatusEffect(host, statusEffectID, values, fx)) return LogWarning("Invalid ID:" + ToText(statusEffectID));
        Battle().QueueFx(fx);
        RunQueue();
    }
};

void TestAddBattleStatusIcon(bool isPlayerFaction) {
    Battle().Presentation().AddStatusEffectIcon(isPlayerFaction, "TestIcon", StatusEffectNature::Neutral, 1, 5, true);
    RunQueue();
}

// 0 is the ultimate strike.
void TestPerformSStrike(CombatantRuntime& combatant, int type) {
    if (type < 0 || type > 3) return;
    // Strikes 1 to 3 become indexes 0 to 2. For 0 the subtraction wraps to the largest size_t,
    // which is never used as an index because the ultimate strike is chosen before number is read.
    const size_t number = type - 1;
    SpecialStrikeRuntime* strike = type == 0                                  ? combatant.UltimateStrike.get()
                                   : number < combatant.SpecialStrikes.size() ? combatant.SpecialStrikes[number].get()
                                                                              : nullptr;
    // Null here means a fighter without an ultimate strike or with fewer special strikes than the
    // number asks for.
    if (!strike) return LogWarning(combatant.DisplayName + (type == 0 ? " Ultimate is null" : " SStrike1 not avaliable"));
    const std::array slots = combatant.IsPlayerFaction ? std::array{0, 4, 8} : std::array{2, 4, 6};
    Battle().Presentation().AddMatrixComboFx(combatant.IsPlayerFaction, "Test", slots,
                                             std::array{strike->SpecialStrikeID, combatant.CharacterSpriteID});
    BattleFxEntries fx = Battle().NewFxEntries();
    strike->PerformSStrike(Battle().GetCurrentOpponent(combatant.IsPlayerFaction), fx, false);
    if (fx.IsEmpty()) LogWarning("Null BFX Entries");
    Battle().QueueFx(fx);
    TestDamageExecution();
}

// Leaves both events in the queue without running it, so they can be tried along with whatever
// command runs it next. It acts on the player's side whichever side is chosen.
void TestPlayerDeathPlusNewMember() {
    Battle().Presentation().AddPlayerSpritePanelOnEvent();
    Battle().Presentation().AddPlayerDeathAnimEvent(Battle().CurrentPlayerCombatantID);
}

void TestPlayerDeathAnim() {
    TestPlayerDeathPlusNewMember();
    RunQueue();
}

// ---- logs ----

void LogTeamOrder(bool isPlayer) {
    std::string text;
    // A place can be without a combatant and then shows no name; with one, a line reads like
    // [2011]Name <0/1>, current before previous.
    for (const TeamOrder& place : Battle().TeamOrder(isPlayer))
        text += "[" + ToText(place.CombatantID) + "]" + (place.Combatant ? place.Combatant->DisplayName : "") + " <" +
                ToText(place.Current) + "/" + ToText(place.Previous) + ">\n";
    LogWarning(text);
}

// What was rolled since the player's last move.
void ShowBattleLog() {
    std::string text;
    for (const std::string& line : Battle().BattleLog) text += line + "\n\n";
    DebugManager::Instance->BattleLog(text, {});
}

}  // namespace

std::vector<Tool> BattleTools() {
    std::vector<Tool> tools{
        {"Begin", [] { GameFlow::Get().StartInstantBattleMode(TestPlayerTeam, TestOpponentTeam); }},
        {"Add player", [] { TestPlayerTeam.push_back(ToolInput::Number); }},
        {"Add opponent", [] { TestOpponentTeam.push_back(ToolInput::Number); }},
        {"Empty teams", [] { TestPlayerTeam = TestOpponentTeam = {}; }},
    };
    if (SinglePlayerData::Instance->CharData) {
        tools.push_back({"Against...", [] { PromptTestBattle(Character()); }});
        tools.push_back({"Tournament", [] { GameFlow::Get().StartTournamentBattle(ToolInput::Number); }});
    }
    // The commands below reach through BattleEventManager::Instance, so without it or without an
    // active battle page the list ends here.
    if (!BattleEventManager::Instance || !BattleSceneUI::IsBattleUIActive()) return tools;
    // ToolPage asks for the list at each drawing, so the first button's name shows the side in
    // force.
    const std::vector<Tool> commands{
        {isForPlayer ? "For: player" : "For: opponent", [] { isForPlayer = !isForPlayer; }},
        {"Damage", [] { TestDamageCombatant(Fighter(), DamageType::Fixed, -static_cast<float>(ToolInput::Number), 0); }},
        {"Next turn", TestDamageExecution},
        {"Heal", [] { TestHealCombatant(Fighter()); }},
        {"Add mana", [] { TestAddMana(Fighter()); }},
        {"Take mana", [] { TestReduceMana(Fighter()); }},
        {"Status", [] { TestAddBattleStatus(Fighter(), ToolInput::Number); }},
        {"Status effect", [] { StatusEffectTest::AddStatusEffect(Fighter(), ToolInput::Number); }},
        {"Status icon", [] { TestAddBattleStatusIcon(isForPlayer); }},
        {"Strike", [] { TestPerformSStrike(Fighter(), ToolInput::Number); }},
        {"Death", TestPlayerDeathAnim},
        {"Death, queued", TestPlayerDeathPlusNewMember},
        {"Guide's boards", [] { Battle().ResetTutorialCounters(); }},
        {"Battle's log", ShowBattleLog},
        {"Log queue", [] { BattleEventManager::Instance->LogEventQueue(); }},
        {"Log steps", [] { BattleEventManager::Instance->LogCurrentBattlEvents("Now"); }},
        {"Log icons", [] { BattleSceneUI::Instance->LogStatusIcons(); }},
        {"Log teams", [] { LogTeamOrder(isForPlayer); }},
        {"Leave", [] { GameFlow::Get().ExitTestBattle(); }},
    };
    tools.insert(tools.end(), commands.begin(), commands.end());
    return tools;
}

}  // namespace sorvane
