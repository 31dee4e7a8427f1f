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
        text += "-AMDHR"[static_cast<int>(battle.MatrixEffectDict[slot])];
        text += ".+-"[static_cast<int>(battle.MatrixStateDict[slot])];
    }
    for (const auto& fighter : battle.CombatantDict)
        text += LogText(", ", fighter->DisplayName, " ", fighter->HealthCurrent, "/", fighter->ManaCurrent);
    return text;
}

// Too little mana for any strike: every slot of attack costs the other side this fighter's attack.
CombatCharData Plain(const char* name, float health, float attack, float initiative = 10) {
    CombatCharData fighter = Fighter(name, health, attack);
    fighter.ManaMax = 50;
    fighter.Initiative = initiative;
    return fighter;
}

const struct {
    const char* name;
    int seed;
    std::vector<CombatCharData> team, opponents;
    bool isTutorial;
    const char* inputs;  // see Game::Do
    const char* end;
} battles[] = {
    {"a duel of plain attacks", 1, {Plain("Hero", 1000, 100)}, {Plain("A", 600, 50)}, false, "nnnnnnnnnn", ""},
    {"a duel with strikes", 1, {Fighter("Hero", 2000, 100)}, {Fighter("A", 1500, 50)}, false, "nnnnnnnnnnnnnnnnnnnn", ""},
    {"a friend's strike fells one of two",
     2,
     {Plain("Hero", 1000, 100)},
     {Plain("A", 600, 50), Plain("B", 600, 50, 30)},
     false,
     "nnknnnn",
     ""},
    {"both fall, both have a successor",
     3,
     {Plain("Hero", 1000, 100), Plain("Friend", 800, 100)},
     {Plain("A", 600, 50), Plain("B", 600, 50, 30)},
     false,
     "nndnn",
     ""},
    {"both fall, and a revival wins", 4, {Plain("Hero", 1000, 100)}, {Plain("A", 600, 50)}, false, "nndr", ""},
    {"a revival on a full board", 4, {Plain("Hero", 150, 100)}, {Plain("A", 2000, 50, 20)}, false, "nnnnrnn", ""},
    {"a restart", 6, {Plain("Hero", 200, 100)}, {Plain("A", 6000, 50)}, false, "bnnnnnnnnRnn", ""},
    {"the tutorial past round 9", 7, {Fighter("Hero", 600, 100)}, {Fighter("A", 300, 50)}, true, "26851856nnnnnnn", ""},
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
            SCOPED_TRACE(std::string(c.inputs, input + 1));
            live.Do(*input);
            headless.Do(*input);
            const std::string state = Snapshot(live.Battle);
            ASSERT_EQ(Snapshot(headless.Battle), state);

            Game resumed(world, c.team, c.seed, c.isTutorial);
            resumed.Battle.ResumeSinglePlayerBattleSession(*live.Battle.CurrentSession, c.team, live.host.Stream, true);
            ASSERT_EQ(Snapshot(resumed.Battle), state);
            EXPECT_EQ(resumed.screen.Faults, std::vector<std::string>{});
        }
        EXPECT_EQ(live.screen.Faults, std::vector<std::string>{});
        EXPECT_EQ(Summary(live.Battle), c.end);
    }
}

}  // namespace
}  // namespace sorvane
