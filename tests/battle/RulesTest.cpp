/*
 * Checks the rules that decide a hit, its damage, the open patterns on the board and the
 * opponent's choice of slot, mostly with tables of cases that run on a fresh Duel or Script.
 * Several tests compare the number of draws as well as the outcome, because one draw more or fewer
 * shifts the results that follow from the same seed. Chances are made certain or impossible, or a
 * seed is searched that yields the wanted number. A rule that draws in another order can therefore
 * fail here although its outcomes look right.
 */
#include <gtest/gtest.h>

#include "Script.h"
#include "battle/Matrixf.h"
#include "battle/strikes/SpecialStrikeRuntime.h"
#include "battle/techniques/FTRuntime.h"

namespace sorvane {
namespace {

// Chances of 0 and of 100 and more, so that no draw decides.
TEST(HitRules, OutcomeAndDrawsOfAnAttack) {
    // The draws come in this order: hit, critical hit, critical hit by luck, hit by luck, evasion
    // by luck. A certain critical hit spares the third, NonCrit spares one as well, and any hit
    // spares the last. So equal stats take 4 draws and a plain miss takes 5.
    const struct {
        const char* name;
        DamageType type;
        float accuracy, evasion, luckyAccuracy, luckyEvasion, luckyCrit;
        HitEvadeType outcome;
        bool isCrit;
        int draws;
    } cases[] = {
        {"fixed damage asks nobody", DamageType::Fixed, 0, 1e9f, 0, 100, 100, HitEvadeType::RegularHit, false, 0},
        {"equal stats hit", DamageType::SStrike, 50, 50, 0, 0, 0, HitEvadeType::RegularHit, false, 4},
        {"twice the ratio always crits, no lucky crit needed", DamageType::SStrike, 150, 50, 0, 0, 0, HitEvadeType::RegularHit, true, 3},
        {"lucky crit", DamageType::MatrixAttack, 50, 50, 0, 0, 100, HitEvadeType::RegularHit, true, 4},
        {"no lucky crit for NonCrit", DamageType::NonCrit, 50, 50, 0, 0, 100, HitEvadeType::RegularHit, false, 3},
        {"a miss", DamageType::SStrike, 0, 1e9f, 0, 0, 0, HitEvadeType::RegularEvade, false, 5},
        {"a miss that luck turns", DamageType::SStrike, 0, 1e9f, 100, 0, 0, HitEvadeType::LuckyHit, false, 4},
        {"a miss by luck", DamageType::SStrike, 0, 1e9f, 0, 100, 0, HitEvadeType::LuckyEvade, false, 5},
        {"lucky evasion doesn't undo a regular hit", DamageType::SStrike, 50, 50, 0, 100, 0, HitEvadeType::RegularHit, false, 4},
        {"equal luck cancels out", DamageType::SStrike, 0, 1e9f, 100, 100, 0, HitEvadeType::RegularEvade, false, 5},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Duel duel;
        duel.Player.AccuracyCurrent = c.accuracy;
        duel.Player.LuckyAccuracy = c.luckyAccuracy;
        duel.Player.LuckyCritRate = c.luckyCrit;
        duel.Opponent.EvasionCurrent = c.evasion;
        duel.Opponent.LuckyEvasion = c.luckyEvasion;
        // Starts as true, so that a rule which forgets to clear the flag fails the rows without a
        // critical hit.
        bool isCrit = true;
        EXPECT_EQ(Battlef::IsAttackEvaded(c.type, duel.Player, duel.Opponent, isCrit, {}), c.outcome);
        EXPECT_EQ(isCrit, c.isCrit);
        EXPECT_EQ(duel.Battle.BattleRandom.UsedCount(), c.draws);
    }
}

// Attack base 100 against 20 points of either defence and half the damage reduced.
TEST(HitRules, DamageOfAStrike) {
    // The critical factor of 1.5 comes first, then defence, talent and reduction. A blade's
    // critical hit gives (150 - 30) * 0.5 = 60, where defence first would give 52.5. A talent of
    // 50 gives (100 - 30) * 1.5 * 0.5 = 52.5.
    const struct {
        const char* name;
        DamageType type;
        CombatStyle style;
        // Universal and technique shares multiply: 100 * 1.5 * 2 = 300, halved to 150, while added
        // shares would end at 125. Penetration is taken off the reduction, so 30 of 50 leaves 20
        // percent and 80 damage.
        InstanceAttackModifiers modifiers;
        int talent;
        bool isCrit;
        float damage;
    } cases[] = {
        {"unarmed meets defence and reduction", DamageType::SStrike, CombatStyle::KickBox, {}, 0, false, 40},
        {"chi meets no defence", DamageType::SStrike, CombatStyle::Chi, {}, 0, false, 50},
        {"defence ignored", DamageType::IgnoreDefence, CombatStyle::Blade, {}, 0, false, 50},
        {"fixed damage keeps the universal share only",
         DamageType::Fixed,
         CombatStyle::Blade,
         {.UniversalDamageMod = 0.1f, .FTDamageMod = 1},
         0,
         true,
         110},
        {"technique on top of universal",
         DamageType::SStrike,
         CombatStyle::Chi,
         {.UniversalDamageMod = 0.5f, .FTDamageMod = 1},
         0,
         false,
         150},
        {"penetration", DamageType::SStrike, CombatStyle::Chi, {.Penetration = 30}, 0, false, 80},
        {"a weapon meets the other defence", DamageType::SStrike, CombatStyle::Blade, {}, 0, false, 35},
        {"talent after defence", DamageType::SStrike, CombatStyle::Blade, {}, 50, false, 52.5f},
        {"critical hit before defence", DamageType::SStrike, CombatStyle::Blade, {}, 0, true, 60},
        {"the board's attacks know neither defence nor technique",
         DamageType::MatrixAttack,
         CombatStyle::Blade,
         {.FTDamageMod = 1},
         0,
         false,
         50},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Duel duel;
        // Differs from the 20 points of melee defence, so that 35 for a blade and 40 for a kick
        // show which of the two was subtracted.
        duel.Opponent.WeaponDefenceCurrent = 30;
        duel.Opponent.DamageReductionCurrent = 50;
        if (c.talent) duel.Player.TalentBonus[c.style] = c.talent;
        if (c.isCrit) duel.Player.LuckyCritRate = 100;
        const auto hit =
            Battlef::PerformAttack(duel.Player, duel.Opponent, {.DamageBase = 100, .Style = c.style, .Type = c.type}, c.modifiers);
        // The lines below read through hit, so a miss has to end the test here.
        ASSERT_TRUE(HasHit(hit));
        EXPECT_FLOAT_EQ(hit->HealthDamage, c.damage);
        // Fixed damage asks for no chances at all, hence it isn't critical even at a rate of 100.
        EXPECT_EQ(hit->IsCritHit, c.isCrit && c.type != DamageType::Fixed);
        EXPECT_EQ(duel.Opponent.HealthCurrent, 1000) << "the caller applies the damage";
    }
}

// The base of 100 times 1.5 for the heavy attack and 1.5 for the critical hit makes 225, and the
// reduction of 50 percent leaves 112.5.
TEST(HitRules, AHeavyCriticalAttackFromTheBoard) {
    Duel duel;
    duel.Player.LuckyCritRate = 100;
    duel.Opponent.DamageReductionCurrent = 50;
    duel.Battle.PerformMatrixAttack(duel.Player, duel.Fx, true);
    EXPECT_FLOAT_EQ(duel.Opponent.HealthCurrent, 1000 - 112.5f);
    // Statuses may double the damage or take more than all of it away, but no attack heals.
    for (float percent : {100.0f, -150.0f}) {
        // Doubled damage is 225, which brings the total loss to 337.5. The second status must
        // bring the next attack to nothing, but not below, so both passes expect the same health.
        StatusEffectHub::AddStatusEffect(duel.Opponent, 215, {.Y = percent, .Z = 1, .W = 9}, duel.Fx);
        duel.Battle.PerformMatrixAttack(duel.Player, duel.Fx, true);
        EXPECT_FLOAT_EQ(duel.Opponent.HealthCurrent, 1000 - 337.5f);
    }
}

// Most chances have to be above the number drawn, and some only as high.
TEST(HitRules, AChanceOf50AgainstItsDraw) {
    // Equal stats hit anyway, yet a won draw for luck turns the reported outcome into LuckyHit.
    // That is how the case "hit by luck" can tell the two apart.
    auto attack = [](Script& s, HitEvadeType outcome) {
        bool isCrit = false;
        return Battlef::IsAttackEvaded(DamageType::SStrike, s.Player, s.Opponent, isCrit, {}) == outcome;
    };
    // Fixed damage needs no draws for the hit, so the strike's own chance of 50 meets the first
    // number. Strength starts at 30, and a lowered stat as well as the curse brings it below that.
    auto launch = [](Script& s, int libraryID) {
        const auto strike = SpecialStrikeLibrary::GetSpecialStrikeRuntime(libraryID);
        strike->InitSpecialStrike(
            s.Player,
            {.DMG = DamageType::Fixed, .W = 50, .Y = -10, .Z = 1, .S1 = CombatStat::Strength, .SE1 = Script::kCurse, .T1 = 1, .T2 = 1});
        strike->PerformSStrike(s.Opponent, s.Fx, false);
        return s.Opponent.StrengthCurrent < 30;
    };
    const struct {
        const char* name;
        int draw;  // from 0: the one that decides
        // Whether a chance of 50 succeeds on a draw of exactly 50.
        bool isEnough;
        std::function<bool(Script&)> happens;
    } cases[] = {
        {"hit", 0, false, [&](Script& s) { return s.Player.AccuracyCurrent = 0, attack(s, HitEvadeType::RegularHit); }},
        {"critical hit", 1, false,
         [&](Script& s) {
             // Accuracy 100 against evasion 50 gives a critical chance of 50. The hit itself has
             // used draw 0 by then.
             bool isCrit = false;
             Battlef::CanHitRegularCheck(s.Player, s.Opponent, 100, 50, isCrit);
             return isCrit;
         }},
        {"critical hit by luck", 2, false,
         [&](Script& s) {
             // Accuracy equal to evasion leaves no regular critical chance, so the flag can come
             // from luck only.
             s.Player.LuckyCritRate = 50;
             bool isCrit = false;
             Battlef::IsAttackEvaded(DamageType::SStrike, s.Player, s.Opponent, isCrit, {});
             return isCrit;
         }},
        {"hit by luck", 3, false, [&](Script& s) { return s.Player.LuckyAccuracy = 50, attack(s, HitEvadeType::LuckyHit); }},
        {"evasion by luck", 4, false,
         [&](Script& s) {
             // The regular hit has to fail first, since evasion by luck isn't drawn for after a
             // hit.
             s.Opponent.EvasionCurrent = 1e9f;
             s.Opponent.LuckyEvasion = 50;
             return attack(s, HitEvadeType::LuckyEvade);
         }},
        {"technique", 0, false,
         [&](Script& s) {
             FoundationTechLibrary::SetupFoundationTechnique(s.Player, {.LibraryID = 2, .X = 50, .Y = 10}, 1);
             Battlef::ProcessSStrikeFTMod(s.Player, CombatStyle::HandToHand, s.Modifiers, s.Fx);
             return s.Modifiers.FTDamageMod > 0;
         }},
        {"change by a hit", 0, true, [&](Script& s) { return launch(s, 4); }},
        {"status by a hit", 0, true, [&](Script& s) { return launch(s, 102); }},
        {"status without a hit", 0, true, [&](Script& s) { return launch(s, 302); }},
        {"attack before an attack", 0, true,
         [&](Script& s) {
             StatusEffectHub::AddStatusEffect(s.Player, 206, {.X = 1, .Y = 50, .Z = 1, .W = 9}, s.Fx);
             s.Player.OnAttackPreHit(s.Modifiers, s.Fx);
             return s.Opponent.HealthCurrent < 1000;
         }},
        {"critical rebound", 0, true,
         [&](Script& s) {
             // The attacker takes 100 * 1.5 less its reduction of 10 percent, which is 135. Only
             // the exact value proves the critical hit.
             s.Player.LuckyCritRate = 50;
             Battlef::ApplyReboundDamage(100, s.Player, {.attacker = &s.Opponent}, s.Fx);
             return s.Opponent.HealthCurrent == 1000 - 135;
         }},
        {"the opponent takes its best slot", 0, true,
         [&](Script& s) {
             return Battlef::AIFinalChoice({4, 3, 2, 1}, {0, 1, 2, 3}, {.ExecuteProbability = 50}, s.Battle.BattleRandom) == 0;
         }},
    };
    for (const auto& c : cases) {
        for (int drawn : {49, 50, 51}) {
            // Looks for a seed whose number at the deciding position is the wanted one, and leaves
            // the draws before it to chance. The range of 0 to 100 has to be the one that the
            // rules draw from.
            int seed = 0;
            while (GameRandom(seed, 0).GetRandomAtUsedCount(0, 100, c.draw) != drawn) ++seed;
            Script script;
            // Set after the script is built, so that nothing drawn while building it can shift the
            // position.
            script.Battle.BattleRandom = GameRandom(seed, 0);
            // The flag adds 0 or 1 to the limit: 49 succeeds in all cases, 50 only where isEnough
            // is set, and 51 in none.
            EXPECT_EQ(c.happens(script), drawn < 50 + c.isEnough) << c.name << " with " << drawn;
        }
    }
}

// A pattern is open while the other side holds none of its slots and at least one is still free,
// so a completed one counts as closed too.
TEST(Board, PatternsThatASideCanStillComplete) {
    const struct {
        const char* name;
        std::vector<int> own, taken;
        bool isOpen;
    } cases[] = {
        {"untouched", {}, {}, true}, {"one short", {3, 5}, {}, true}, {"blocked", {3, 5}, {4}, false}, {"complete", {3, 4, 5}, {}, false}};
    for (const auto& c : cases) {
        Duel duel;
        for (int slot : c.own) duel.Battle.MatrixStateDict[slot] = MatrixState::Player;
        for (int slot : c.taken) duel.Battle.MatrixStateDict[slot] = MatrixState::Enemy;
        EXPECT_EQ(duel.Battle.IsSStrikeAvaliable(std::array{3, 4, 5}, MatrixState::Player), c.isOpen) << c.name;
    }
}

// A pattern gives its score to all three of its slots, held ones included. The first held slot
// makes it 2, the second 8, and a blocked or complete pattern is worth nothing. The return value
// says that one more move completes it.
TEST(OpponentChoice, PatternProgress) {
    const StrikePattern row{"row", 1, {3, 4, 5}};
    const struct {
        const char* name;
        std::vector<int> own, taken;
        float score;
        bool isOneShort;
    } cases[] = {
        {"untouched", {}, {}, 0, false},    {"one held", {3}, {}, 2, false},       {"one short", {3, 5}, {}, 8, true},
        {"blocked", {3, 5}, {4}, 0, false}, {"complete", {3, 4, 5}, {}, 0, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        std::array<MatrixState, 9> board{};
        for (int slot : c.own) board[slot] = MatrixState::Enemy;
        for (int slot : c.taken) board[slot] = MatrixState::Player;
        Matrixf::Scores scores{};
        EXPECT_EQ(Matrixf::SpecialStrikeMatrixScore(board, MatrixState::Enemy, scores, {&row, 1}, 2), c.isOneShort);
        for (int slot = 0; slot < 9; ++slot) EXPECT_EQ(scores[slot], slot / 3 == 1 ? c.score : 0) << slot;
    }
}

// Corners so heavy that what one pattern adds is lost on them, and only the sum of two counts.
TEST(OpponentChoice, PatternsAreSummedBeforeTheyJoinOtherScores) {
    // Floats near 1e8 are 8 apart. A pattern with one held slot is worth 4 at the weight of 4, and
    // 1e8 + 4 rounds back to 1e8. Slot 0 lies on both patterns, and their sum of 8 is just enough
    // to register.
    Duel duel;
    duel.Data->BasicCombos = {{"row", 1, {0, 1, 2}}, {"column", 2, {0, 3, 6}}};
    const AIPreset ai{.UltimateStrike = 4, .ExecuteProbability = 100, .CornerMod = 1e8f};
    duel.Opponent.EnemyAISetting = &ai;
    duel.Opponent.UltimateStrike = SpecialStrikeLibrary::GetSpecialStrikeRuntime(1);
    duel.Opponent.UltimateStrike->InitSpecialStrike(duel.Opponent, {});
    duel.Battle.MatrixStateDict[1] = duel.Battle.MatrixStateDict[3] = MatrixState::Enemy;
    EXPECT_EQ(duel.Battle.EnemyTurn(), 0);
    EXPECT_EQ(duel.Battle.BattleRandom.UsedCount(), 1) << "no tie to draw for";
}

// The opponent goes from the best free slot downwards and draws whether to take it. In the row
// with four slots the chance can't be met: 0 and 1 are passed over, the third draw fails too, and
// 2 is taken because only 3 would be left.
TEST(OpponentChoice, FinalPick) {
    using Slots = ShortList<int, 9>;
    const struct {
        const char* name;
        Matrixf::Scores scores;
        Slots available;
        // Minus 1 lies below the lowest draw, whereas a chance of 0 would still be met by a draw
        // of 0.
        float probability;
        int slot, draws;
    } cases[] = {
        {"the best", {1, 5, 2}, {0, 1, 2}, 100, 1, 1},
        {"the best that is free", {1, 5, 2}, {0, 2}, 100, 2, 1},
        {"the centre wins a tie", {5, 0, 0, 0, 5}, {0, 4}, 100, 4, 1},
        {"forgoing never reaches a lone last one", {4, 3, 2, 1}, {0, 1, 2, 3}, -1, 2, 3},
        {"one left", {0, 7}, {1}, -1, 1, 1},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        GameRandom random(1, 0);
        EXPECT_EQ(Battlef::AIFinalChoice(c.scores, c.available, {.ExecuteProbability = c.probability}, random), c.slot);
        EXPECT_EQ(random.UsedCount(), c.draws);
    }

    // A last tie is drawn.
    GameRandom random(1, 0);
    // Neither slot is the centre, so the tie costs a second draw. Which one wins is left open.
    const int slot = Battlef::AIFinalChoice({0, 0, 0, 10, 0, 10}, {3, 5}, {}, random);
    EXPECT_TRUE(slot == 3 || slot == 5);
    EXPECT_EQ(random.UsedCount(), 2);
}

}  // namespace
}  // namespace sorvane
