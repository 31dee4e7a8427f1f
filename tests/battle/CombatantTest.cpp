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
        duel.Player.StatDelta(c.stat, c.current - duel.Player.GetStat(c.stat, true));
        EXPECT_FLOAT_EQ(duel.Player.GetStat(c.stat), c.capped);
        EXPECT_FLOAT_EQ(duel.Player.GetStat(c.stat, true), c.bare);
    }
}

TEST(Combatant, OverkillCountsInTheStatistics) {
    Duel duel;
    duel.Player.HealthCurrent = 120;
    EXPECT_EQ(duel.Player.StatDelta(CombatStat::HealthCurrent, -500), 0);
    EXPECT_EQ(duel.Player.DamageReceived, -500);
}

TEST(Combatant, HalfAPointOfHealthIsDead) {
    Duel duel;
    duel.Player.HealthCurrent = 0.5f;
    EXPECT_TRUE(duel.Player.IsDead());
    duel.Player.HealthCurrent = 1;
    EXPECT_FALSE(duel.Player.IsDead());
}

TEST(Battlef, InvincibleFightersKeepOneHealth) {
    Duel duel;
    duel.Player.HealthCurrent = 30;
    duel.Player.InvincibleState = true;
    Battlef::ApplyHealthManaChange(&duel.Opponent, duel.Player, -50, 0, DamageType::SStrike);
    EXPECT_EQ(duel.Player.HealthCurrent, 1);
    EXPECT_EQ(duel.Opponent.DamageInflicted, -29);
}

}  // namespace
}  // namespace sorvane
