/*
 * Checks how a fighter's stats are written and read. StatDelta() adds to the stored value and
 * GetStat() gives it back within its limits, or bare when its second argument is true. Each test
 * works on a new Duel, whose round starting values the expected numbers build on. The last test
 * goes through Battlef instead, where the invincible state bounds the damage.
 */
#include <gtest/gtest.h>

#include "Duel.h"

namespace sorvane {
namespace {

TEST(Combatant, CapsHoldWhenAStatIsRead) {
    const struct {
        const char* name;
        CombatStat stat;
        float current, capped, bare;
    } cases[] = {
        {"damage reduction", CombatStat::DamageReductionCurrent, 80, 66, 80},
        {"attack below 0", CombatStat::AttackCurrent, -5, 0, -5},
        {"weak crits", CombatStat::CritDamageModCurrent, 100, 120, 100},
        {"strong crits", CombatStat::CritDamageModCurrent, 350, 300, 350},
        {"initiative gives the base", CombatStat::InitiativeCurrent, 99, 10, 10},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Duel duel;
        // Starts from the bare value so that the stored one lands on c.current: crit damage goes
        // from 150 by -50 to 100 and is read as 120. Initiative is stored as 99, but both ways of
        // reading give the base of 10.
        duel.Player.StatDelta(c.stat, c.current - duel.Player.GetStat(c.stat, true));
        EXPECT_FLOAT_EQ(duel.Player.GetStat(c.stat), c.capped);
        EXPECT_FLOAT_EQ(duel.Player.GetStat(c.stat, true), c.bare);
    }
}

// Every stat that can change: the change is seen in it and in no other.
TEST(Combatant, AChangeReachesItsStat) {
    using enum CombatStat;
    const CombatStat stats[] = {HealthCurrent,
                                ManaCurrent,
                                DamageReductionCurrent,
                                AttackCurrent,
                                AccuracyCurrent,
                                EvasionCurrent,
                                LuckyCritRate,
                                CritDamageModCurrent,
                                MeleeDefenceCurrent,
                                WeaponDefenceCurrent,
                                Strength,
                                Constitution,
                                Dexerity,
                                Insight,
                                Fortune};
    for (CombatStat changed : stats) {
        Duel duel;
        // Leaves room to rise: from 50, fifteen gains of 3 end at 95, below the maxima of 1000 and
        // 200.
        duel.Player.HealthCurrent = duel.Player.ManaCurrent = 50;
        for (CombatStat stat : stats) {
            const float before = duel.Player.GetStat(stat);
            duel.Player.StatDelta(changed, 3);
            EXPECT_EQ(duel.Player.GetStat(stat) - before, stat == changed ? 3 : 0) << Name(changed) << " in " << Name(stat);
        }
    }
    Duel duel;
    duel.Player.StatDelta(InitiativeCurrent, 3);
    // GetStat() would give the base of 10 here, so the field is read directly.
    EXPECT_EQ(duel.Player.InitiativeCurrent, 13);
}

TEST(Combatant, OverkillCountsInTheStatistics) {
    Duel duel;
    duel.Player.HealthCurrent = 120;
    EXPECT_EQ(duel.Player.StatDelta(CombatStat::HealthCurrent, -500), 0);
    duel.Player.StatDelta(CombatStat::HealthCurrent, 40);
    EXPECT_EQ(duel.Player.DamageReceived, -500);
    EXPECT_EQ(duel.Player.DamageHealed, 40);
}

TEST(Combatant, HalfAPointOfHealthIsDead) {
    Duel duel;
    duel.Player.HealthCurrent = 0.5f;
    EXPECT_TRUE(duel.Player.IsDead());
    duel.Player.HealthCurrent = 1;
    EXPECT_FALSE(duel.Player.IsDead());
}

TEST(Battlef, InvincibleFightersKeepOneHealthUntilTheNextTurn) {
    Duel duel;
    duel.Player.HealthCurrent = 30;
    duel.Player.InvincibleState = duel.Opponent.InvincibleState = true;
    Battlef::ApplyHealthManaChange(&duel.Opponent, duel.Player, -50, 0, DamageType::SStrike);
    EXPECT_EQ(duel.Player.HealthCurrent, 1);
    // From 30 down to 1 is 29: what the invincible state holds back is not counted, whereas the
    // overkill above is.
    EXPECT_EQ(duel.Opponent.DamageInflicted, -29);
    duel.Battle.OnStartTurnStatusEvents();
    EXPECT_FALSE(duel.Player.InvincibleState || duel.Opponent.InvincibleState);
}

}  // namespace
}  // namespace sorvane
