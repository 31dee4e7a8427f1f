/*
 * Plays scripted battles from fixed seeds and compares how each stands at the end with an expected
 * line. One input string drives two games that differ in one constructor argument, and their
 * snapshots must agree after each input. At the same points a third game is built and resumed from
 * the first one's current session; it must land on the same snapshot, so a session has to hold
 * whatever a snapshot shows. At the end the first game and a resumed one are concluded and must
 * report the same result.
 */
#include <gtest/gtest.h>

#include "Game.h"

namespace sorvane {
namespace {

// How a battle stands: the draws it took, the board from slot 0 to 8 (attack, heavy attack, mana, rest; taken by
// the player + or the opponent -), and every fighter's health and mana.
std::string Summary(const BattleModule& battle) {
    std::string text = LogText(battle.CurrentGameState, " after ", battle.BattleRandom.UsedCount() - battle.RandomUseStart, " draws,");
    for (int slot = 0; slot < 9; ++slot) {
        text += ' ';
        // The enum's number picks the letter: kind 2 gives M and state 1 gives +, hence M+. A new
        // order in either enum changes the expected lines.
        text += "-AMDHR"[static_cast<int>(battle.MatrixEffectDict[slot])];
        text += ".+-"[static_cast<int>(battle.MatrixStateDict[slot])];
    }
    for (const auto& fighter : battle.CombatantDict)
        text += LogText(", ", fighter->DisplayName, " ", fighter->HealthCurrent, "/", fighter->ManaCurrent);
    return text;
}

// Too little mana for any strike: every slot of attack costs the other side this fighter's attack.
CombatCharData Plain(const char* name, float health, float attack, float initiative = 10) {
    // The ultimate strike that Fighter sets costs 60 mana, so a maximum of 50 keeps it out of
    // reach.
    CombatCharData fighter = Fighter(name, health, attack);
    fighter.ManaMax = 50;
    fighter.Initiative = initiative;
    return fighter;
}

// The number of draws is part of the expected line, so code that draws once more or less fails a
// row even when the outcome is the same. In the first row Hero's loss of 200 is four hits of 50,
// and A's 600 are six of 100.
const struct {
    const char* name;
    int seed;
    std::vector<CombatCharData> team, opponents;
    bool isTutorial;
    const char* inputs;  // see Game::Do
    const char* end;
} battles[] = {
    {"a duel of plain attacks",
     1,
     {Plain("Hero", 1000, 100)},
     {Plain("A", 600, 50)},
     false,
     "nnnnnnnnn",
     "Wingame after 83 draws, M+ A+ A- A+ A- A+ R- M. M-, Hero 800/33, A 0/49.5"},
    {"a duel with strikes",
     1,
     {Fighter("Hero", 2000, 100)},
     {Fighter("A", 1500, 50)},
     false,
     "nnnnnnnnnnnnnnnnnnnnnn",
     "Wingame after 194 draws, M+ M+ A- A+ M- A+ A. A. A-, Hero 1000/100, A 0/100"},
    {"a friend's strike fells one of two",
     2,
     {Plain("Hero", 1000, 100)},
     {Plain("A", 600, 50), Plain("B", 600, 50, 30)},
     false,
     "nnknnnn",
     "Ongoing after 82 draws, A. A. M. A. A. M. A. A. A-, Hero 700/50, A 0/33, B 500/0"},
    {"both fall, both have a successor",
     3,
     {Plain("Hero", 1000, 100), Plain("Friend", 800, 100)},
     {Plain("A", 600, 50), Plain("B", 600, 50, 30)},
     false,
     "nndnn",
     "Ongoing after 59 draws, M+ M+ A. A. M- A. M- A. A-, Hero 0/16.5, Friend 750/33, A 0/16.5, B 600/33"},
    {"both fall, and a revival wins",
     4,
     {Plain("Hero", 1000, 100)},
     {Plain("A", 600, 50)},
     false,
     "nndr",
     "Wingame after 28 draws, A+ A+ M. A. A- M. M- A. M., Hero 400/20, A 0/16.5"},
    {"a revival on a full board",
     4,
     {Plain("Hero", 150, 100)},
     {Plain("A", 2000, 50, 20)},
     false,
     "nnnnrnn",
     "Ongoing after 69 draws, A+ A+ M- A. A- A. A. A. M., Hero 10/50, A 1600/49.5"},
    {"a restart",
     6,
     {Plain("Hero", 200, 100)},
     {Plain("A", 6000, 50)},
     false,
     "bnnnnnnnnRnn",
     "Ongoing after 18 draws, A+ M+ A. A. M- A. M- A. A., Hero 200/16.5, A 5900/33"},
    {"the tutorial past round 9",
     7,
     {Fighter("Hero", 600, 100)},
     {Fighter("A", 300, 50)},
     true,
     "26851856nn",
     "Wingame after 80 draws, A+ A. A. M. M. A. A. A. M., Hero 160/198, A 0/100"},
};

TEST(WholeBattle, EndsAsExpectedAndResumesAfterEveryInput) {
    for (const auto& c : battles) {
        SCOPED_TRACE(c.name);
        World world;
        world.SetOpponents(c.opponents);
        Game live(world, c.team, c.seed, c.isTutorial), headless(world, c.team, c.seed, c.isTutorial, false);
        for (Game* game : {&live, &headless}) {
            ASSERT_TRUE(game->SetUp());
            game->Start();
        }
        for (const char* input = c.inputs; *input; ++input) {
            // Shows the inputs so far: a failure at the third input of nndr is traced as nnd.
            SCOPED_TRACE(std::string(c.inputs, input + 1));
            // A script that goes on after the win fails here.
            ASSERT_NE(live.Battle.CurrentGameState, BattleModule::GameState::Wingame);
            live.Do(*input);
            headless.Do(*input);
            const std::string state = Snapshot(live.Battle);
            ASSERT_EQ(Snapshot(headless.Battle), state);

            Game resumed(world, c.team, c.seed, c.isTutorial);
            // SetUp and Start are not called for this game: resuming takes their place.
            resumed.Battle.ResumeSinglePlayerBattleSession(*live.Battle.CurrentSession, c.team, live.host.Stream, true);
            ASSERT_EQ(Snapshot(resumed.Battle), state);
            EXPECT_EQ(resumed.screen.Faults, std::vector<std::string>{});
        }
        EXPECT_EQ(live.screen.Faults, std::vector<std::string>{});
        EXPECT_EQ(Summary(live.Battle), c.end);

        Game resumed(world, c.team, c.seed, c.isTutorial);
        resumed.Battle.ResumeSinglePlayerBattleSession(*live.Battle.CurrentSession, c.team, live.host.Stream, true);
        // Rows that end as Ongoing are concluded too. The comparison dereferences Reported, so
        // each Host must have been given a result by then.
        for (Game* game : {&live, &resumed}) game->Battle.OnBattleConcluded();
        EXPECT_EQ(*resumed.host.Reported, *live.host.Reported);
    }
}

}  // namespace
}  // namespace sorvane
