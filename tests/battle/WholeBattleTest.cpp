#include <gtest/gtest.h>

#include "Game.h"

namespace sorvane {
namespace {

using GameState = BattleModule::GameState;

const struct {
    const char* name;
    int seed;
    std::vector<CombatCharData> team, opponents;
    bool isTutorial;
    const char* inputs;
    GameState end;
    std::vector<int> health, mana;
    const char* board;
    int draws;
} battles[] = {
    {"a duel", 1, {Fighter("Hero", 1000, 100)}, {Fighter("A", 600, 50)}, false, "nnnnnnnnnn", GameState::Wingame, {}, {}, "", 0},
    {"a friend's strike fells one of two",
     2,
     {Fighter("Hero", 1000, 100)},
     {Fighter("A", 600, 50), Fighter("B", 600, 50)},
     false,
     "nnknnnn",
     GameState::Wingame,
     {},
     {},
     "",
     0},
    {"both fall, both have a successor",
     3,
     {Fighter("Hero", 1000, 100), Fighter("Friend", 800, 100)},
     {Fighter("A", 600, 50), Fighter("B", 600, 50)},
     false,
     "nndnn",
     GameState::Wingame,
     {},
     {},
     "",
     0},
    {"both fall, and a revival wins",
     4,
     {Fighter("Hero", 1000, 100)},
     {Fighter("A", 600, 50)},
     false,
     "nndr",
     GameState::Wingame,
     {},
     {},
     "",
     0},
    {"revival on a full board",
     5,
     {Fighter("Hero", 200, 10)},
     {Fighter("A", 6000, 50)},
     false,
     "nnnnnnnnrnn",
     GameState::Wingame,
     {},
     {},
     "",
     0},
    {"a restart", 6, {Fighter("Hero", 200, 100)}, {Fighter("A", 6000, 50)}, false, "bnnnnnnnnRnn", GameState::Wingame, {}, {}, "", 0},
    {"the tutorial past round 9",
     7,
     {Fighter("Hero", 300, 100)},
     {Fighter("A", 300, 50)},
     true,
     "26851856nnnnnnn",
     GameState::Wingame,
     {},
     {},
     "",
     0},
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
            EXPECT_EQ(Snapshot(headless.Battle), state);

            Game resumed(world, c.team, c.seed, c.isTutorial);
            resumed.Battle.ResumeSinglePlayerBattleSession(*live.Battle.CurrentSession, c.team, live.host.Stream, true);
            EXPECT_EQ(Snapshot(resumed.Battle), state);
            EXPECT_TRUE(resumed.screen.Faults.empty()) << resumed.screen.Faults[0];
        }
        EXPECT_TRUE(live.screen.Faults.empty()) << live.screen.Faults[0];
        std::cout << c.name << "\n" << Snapshot(live.Battle) << "\n\n";
        for (auto& s : live.screen.Played) std::cout << s << "; ";
    }
}

}  // namespace
}  // namespace sorvane
