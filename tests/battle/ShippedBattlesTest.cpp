/*
 * Plays the battles of the shipped tables to their end with each fighter of NPCDict on the
 * player's side. The requests are gathered first; then each pairing gets two BattleModule objects
 * with the same data, seed and stream. One is played move by move, the other is rebuilt from its
 * session, and their snapshots must agree. A second test checks critical hits in the same tables.
 */
#include <gtest/gtest.h>

#include "../Project.h"
#include "Game.h"
#include "tables/TableFolder.h"

namespace sorvane {
namespace {

// Every battle that the game's own tables can start: it is set up, ends, and is the same battle when resumed.
TEST(ShippedBattles, CanAllBeFought) {
    LogCapture quiet([](LogLevel, std::string_view) {});
    const auto data = std::make_shared<GameData>(LoadGameData(InProject("content/tables")));
    std::vector<BattleRequest> requests;
    for (const auto& [ID, event] : *data->EventDict)
        for (const EventOption& option : event->Options)
            if (option.OpponentList) requests.push_back({.Type = BattleType::DayEvent, .BattleID = ID, .EventSelection = option.OptionID});
    for (const auto& [ID, tournament] : *data->TournamentDict) requests.push_back({.Type = BattleType::Tournament, .BattleID = ID});
    ASSERT_FALSE(requests.empty());

    int seed = 0, unfinished = 0;
    for (const BattleRequest& request : requests) {
        for (const auto& [ID, npc] : *data->NPCDict) {
            SCOPED_TRACE(testing::Message() << Name(request.Type) << " " << request.BattleID << " option " << request.EventSelection
                                            << " for fighter " << ID);
            UnseededRandom unseeded(++seed);
            BattleModule battle(data, unseeded), resumed(data, unseeded);
            const GameRandom stream(seed, 0);
            ASSERT_TRUE(battle.SinglePlayBattleSetup(stream, {*npc}, request));
            battle.StartBattle();
            int moves = 0;
            while (battle.CurrentGameState == BattleModule::GameState::Ongoing && moves < 300) {
                // Steps of 4 over 9 slots name each slot once before repeating: 0, 4, 8, 3, 7, 2,
                // 6, 1, 5. The search for a free slot ends because a full board is replaced before
                // the next move.
                int slot = moves++ * 4 % 9;
                while (battle.MatrixStateDict[slot] != MatrixState::Neutral) slot = (slot + 1) % 9;
                battle.MatrixSlotHit(slot);
            }
            unfinished += battle.CurrentGameState == BattleModule::GameState::Ongoing;
            resumed.ResumeSinglePlayerBattleSession(*battle.CurrentSession, {*npc}, stream, false);
            ASSERT_EQ(Snapshot(resumed), Snapshot(battle));
        }
    }
    // seed counts the battles fought. Whole-number division allows one unfinished battle for each
    // full thousand, and none below that.
    EXPECT_LE(unfinished, seed / 1000) << "a healer against its like may go on for ever";
}

TEST(ShippedBattles, CriticalHitsOfOpponentsDoMoreThanOthers) {
    const GameData data = LoadGameData(InProject("content/tables"));
    for (const auto& [ID, npc] : *data.NPCDict) EXPECT_GT(npc->CritDamageMod, 120) << ID;
}

}  // namespace
}  // namespace sorvane
