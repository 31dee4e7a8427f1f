#pragma once

#include <algorithm>

#include "World.h"

namespace sorvane {

// One battle with everything around it: the game, and a player who watches or nobody.
struct Game {
    World& world;
    LogCapture Quiet{[](LogLevel, std::string_view) {}};
    UnseededRandom Unseeded{1};
    Host host;
    Screen screen;
    BattleModule Battle;

    Game(World& world, std::vector<CombatCharData> team, int seed = 1, bool isTutorial = false, bool isWatched = true)
        : world(world), Battle(world.Data, Unseeded, isWatched ? &screen : nullptr, &host) {
        screen.Battle = host.Battle = &Battle;
        host.Team = std::move(team);
        host.Stream = GameRandom(seed, 3);
        host.IsTutorial = isTutorial;
    }

    bool SetUp(BattleRequest request = {.Type = BattleType::DayEvent, .BattleID = World::kEvent, .EventSelection = World::kOption}) {
        return Battle.SinglePlayBattleSetup(host.Stream, host.Team, request);
    }

    void Start() {
        Battle.LoadNewBattleScene();
        screen.FinishTransitions();
        if (!Battle.IsWatched()) Battle.StartBattle();
    }

    // A digit takes that slot and "n" the next free one; "h", "k", "d" are a friend's strike: a hit, a kill, a double
    // kill; "r" and "b" are items: revival, boost; "R" starts the battle again.
    void Do(char input) {
        switch (input) {
            case 'n':
                Battle.MatrixSlotHit(
                    static_cast<int>(std::find(Battle.MatrixStateDict.begin(), Battle.MatrixStateDict.end(), MatrixState::Neutral) -
                                     Battle.MatrixStateDict.begin()));
                break;
            case 'h': Battle.CommenceReinforcementStrike(World::kHit, 1, 17, 18); break;
            case 'k': Battle.CommenceReinforcementStrike(World::kKill, 1, 17, 18); break;
            case 'd': Battle.CommenceReinforcementStrike(World::kDoubleKill, 1, 17, 18); break;
            case 'r':
                screen.HasEnded = false;
                Battle.UseItem(*world.Data->GetAccountItem(World::kRevival), 1);
                break;
            case 'b': Battle.UseItem(*world.Data->GetAccountItem(World::kBoost), 1); break;
            case 'R':
                Battle.RestartBattle();
                screen.FinishTransitions();
                if (!Battle.IsWatched()) Battle.StartBattle();
                break;
            default: Battle.MatrixSlotHit(input - '0'); break;
        }
    }
    void Do(const char* inputs) {
        while (*inputs) Do(*inputs++);
    }
};

}  // namespace sorvane
