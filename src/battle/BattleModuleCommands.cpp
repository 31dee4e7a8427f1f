/*
 * Lets developers change health, mana, statuses and strikes of a running battle through the same
 * calls and effect queue that real moves use. TestChange and the death events only queue their
 * effects, so a caller has to play them. Damage and strikes do so by going on with the turn;
 * healing, mana and statuses just run the queue and leave the turn where it is.
 */
#include <array>

#include "battle/BattleModule.h"
#include "battle/BattlePresentation.h"
#include "battle/Battlef.h"
#include "battle/effects/StatusEffectHub.h"
#include "battle/strikes/SpecialStrikeRuntime.h"

// Commands with which developers act on a running battle.

namespace sorvane {

// HP and MP are passed on with their signs, so damage needs negative numbers, as in the calls
// below that take mana away.
void BattleModule::TestDamageCombatant(CombatantRuntime& combatant, DamageType type, float HP, float MP) {
    TestChange(combatant, type, HP, MP);
    TestDamageExecution();
}

void BattleModule::TestDamageExecution() { GoOnWithTurn(); }

void BattleModule::TestHealCombatant(CombatantRuntime& combatant) {
    TestChange(combatant, DamageType::None, 100, 0);
    Presentation().RunQueue();
}

void BattleModule::TestAddMana(CombatantRuntime& combatant) {
    TestChange(combatant, DamageType::ManaChange, 0, 100);
    Presentation().RunQueue();
}

void BattleModule::TestReduceMana(CombatantRuntime& combatant) {
    TestChange(combatant, DamageType::None, 0, -100);
    Presentation().RunQueue();
}

// The fighter is both source and target of the change.
void BattleModule::TestChange(CombatantRuntime& combatant, DamageType type, float HP, float MP) {
    BattleFxEntries fx = NewFxEntries();
    fx.Add(Battlef::ApplyHealthManaChange(&combatant, combatant, HP, MP, type));
    QueueFx(fx);
}

void BattleModule::TestAddBattleStatus(CombatantRuntime& combatant, int InflictStatusID) {
    // Without an id, a status of its own: ten points more of every attribute for two rounds.
    static const BattleStatusData trial{.StatusID = 99999, .ArchTypeID = 8002, .X = 10, .Y = 2};
    // Zero and negative IDs choose the trial status; any other goes by its ID alone, with a null
    // row.
    const bool isTrial = InflictStatusID <= 0;
    BattleFxEntries fx = NewFxEntries();
    StatusEffectHub::AddBattleStatus(combatant, combatant, isTrial ? trial.StatusID : InflictStatusID, nullptr, fx,
                                     isTrial ? &trial : nullptr);
    QueueFx(fx);
    Presentation().RunQueue();
}

void BattleModule::TestAddBattleStatusIcon(bool IsPlayerFaction) {
    // Shows an icon only; no status is added to the fighter.
    Presentation().AddStatusEffectIcon(IsPlayerFaction, "TestIcon", StatusEffectNature::Neutral, 1, 5, true);
    Presentation().RunQueue();
}

void BattleModule::TestPerformSStrike(CombatantRuntime& combatant, int Type) {
    if (Type < 0 || Type > 3) return;
    // For type 0 this wraps round to a huge number, which does no harm because the ultimate is
    // chosen before the number is read. Types 1 to 3 become the indexes 0 to 2.
    const size_t number = Type - 1;
    SpecialStrikeRuntime* strike = Type == 0                                  ? combatant.UltimateStrike.get()
                                   : number < combatant.SpecialStrikes.size() ? combatant.SpecialStrikes[number].get()
                                                                              : nullptr;
    if (!strike) {
        LogError(combatant.DisplayName + (Type == 0 ? " Ultimate is null" : " SStrike1 not avaliable"));
        return;
    }
    // The slots serve the animation alone. Neither the marks on the board nor the fighter's mana
    // are checked, so a strike can be tried at any time.
    const std::array slots = combatant.IsPlayerFaction ? std::array{0, 4, 8} : std::array{2, 4, 6};
    Presentation().AddMatrixComboFx(combatant.IsPlayerFaction, "Test", slots,
                                    std::array{strike->SpecialStrikeID, combatant.CharacterSpriteID});
    BattleFxEntries fx = NewFxEntries();
    strike->PerformSStrike(GetCurrentOpponent(combatant.IsPlayerFaction), fx, false);
    if (fx.IsEmpty()) LogWarning("Null BFX Entries");
    QueueFx(fx);
    TestDamageExecution();
}

void BattleModule::TestPlayerDeathAnim() {
    TestPlayerDeathPlusNewMember();
    Presentation().RunQueue();
}

void BattleModule::TestPlayerDeathPlusNewMember() {
    // The panel event is queued ahead of the death, and nothing plays until the queue is run.
    Presentation().AddPlayerSpritePanelOnEvent();
    Presentation().AddPlayerDeathAnimEvent(CurrentPlayerCombatantID);
}

// After this the next tutorial deal starts again with the first fixed board.
void BattleModule::ResetTutorialCounters() { MatrixResetCounter = EnemyMoveCounter = 0; }

}  // namespace sorvane
