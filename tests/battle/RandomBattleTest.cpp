/*
 * Plays battles in which the data tables, the fighters and the inputs are drawn by chance, and
 * checks that they finish without faults and can be rebuilt from their session. WildWorld fills
 * its tables in order of dependence: statuses first, then the passives, strikes and techniques
 * that refer to them, then fighters and events. Play feeds inputs to one battle until it ends or
 * is abandoned, and the test compares its final snapshot with that of a second module resumed from
 * the recorded session. One generator per world supplies tables, teams and inputs alike, so to
 * reach a failing battle again its world must be played from the first battle.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <random>

#include "World.h"
#include "model/BattleStatusData.h"
#include "model/FoundationTechData.h"
#include "model/InnerStrengthData.h"
#include "model/ItemData.h"
#include "model/SpecialStrikeData.h"

namespace sorvane {
namespace {

using GameState = BattleModule::GameState;

// Every strike, technique and effect with values that no author would combine.
struct WildWorld : World {
    static constexpr int kRows = 4, kFighters = 300, kEvents = 100;

    // Every draw moves this on, so adding, removing or reordering a draw changes everything that
    // the same seed produces afterwards.
    std::mt19937 Generator;
    // IDs already put into the tables. Each list must be filled before anything picks from it.
    std::vector<int> Statuses, InnerStrengths, Strikes, Techniques;

    template <class T>
    T Pick(const std::vector<T>& from) {
        // An empty list would mean a remainder by zero, so callers must pass at least one element.
        return from[Generator() % from.size()];
    }
    // Both ends are included: Number(-1, 20) takes a remainder from 0 to 21 and adds -1. max must
    // not be below min.
    int Number(int min, int max) { return min + static_cast<int>(Generator() % (max - min + 1)); }
    // 0 and 1 are listed twice, so each comes up in 2 of 18 draws.
    float Value() { return Pick<float>({-101, -20, -3, 0, 0, 0.05f, 0.4f, 1, 1, 2, 2.5f, 3, 3.5f, 5, 15, 30, 60, 100}); }
    // One draw in ten casts a raw number from 0 to 300, so code that receives a stat can't count
    // on a listed value.
    CombatStat Stat() { return Number(0, 9) == 0 ? CombatStat{Number(0, 300)} : Pick(ValuesOf<CombatStat>()); }
    // A quarter of the draws give 0 instead of the ID of a status in the table.
    int Status() { return Number(0, 3) == 0 ? 0 : Pick(Statuses); }

    explicit WildWorld(int seed) : Generator(seed) {
        // 8001 is listed twice and so gets eight rows, where the others get four.
        std::vector<int> archetypes = {8001, 8001, 8002, 9000, 9001, 9002, 9003, 9901};
        for (int i = 1; i <= 17; ++i) archetypes.push_back(i);
        for (int i = 101; i <= 108; ++i) archetypes.push_back(i);
        for (int i = 201; i <= 218; ++i) archetypes.push_back(i);
        for (int archetype : archetypes)
            for (int row = 0; row < kRows; ++row) {
                // Taken from the size before the push, so IDs run on without gaps and repeated
                // archetypes don't overwrite each other: 51 entries of four rows give 100000 to
                // 100203.
                const int ID = 100000 + static_cast<int>(Statuses.size());
                Statuses.push_back(ID);
                Put(Data->BattleStatusDict, ID,
                    {.StatusName = "Status",
                     .StatusID = ID,
                     .ArchTypeID = archetype,
                     .Nature = StatusEffectNature{Number(0, 3)},
                     .X = Value(),
                     .Y = Value(),
                     .Z = Value(),
                     .W = Value(),
                     .S1 = Stat(),
                     .S2 = Stat(),
                     .S3 = Stat(),
                     .S4 = Stat(),
                     .StackType = Number(0, 3)});
            }

        std::vector<int> passives = {1018, 1114, 4001, 4002, 4003, 5001, 5001, 5002, 5002};
        for (int i = 1001; i <= 1016; ++i) passives.push_back(i);
        for (int i = 1107; i <= 1111; ++i) passives.push_back(i);
        for (int i = 2001; i <= 2005; ++i) passives.push_back(i);
        for (int i = 3001; i <= 3010; ++i) passives.push_back(i);
        for (int archetype : passives)
            for (int row = 0; row < kRows; ++row) {
                // Counts rows, not archetypes, so the doubled 5001 and 5002 get eight separate
                // entries each.
                const int ID = 15001 + static_cast<int>(InnerStrengths.size());
                InnerStrengths.push_back(ID);
                Put(Data->InnerStrengthDict, ID,
                    {.InnerStrengthName = "Inner",
                     .InnerStrengthID = ID,
                     .LibraryID = archetype,
                     .X = Value(),
                     .Y = Value(),
                     .Z = Value(),
                     .W = Value(),
                     .S1 = Stat(),
                     .S2 = Stat(),
                     .S3 = Stat(),
                     .S4 = Stat(),
                     .T1 = Number(0, 3),
                     .T2 = Number(0, 3),
                     .SE1 = Status(),
                     .SE2 = Status()});
            }

        for (int library : {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 101, 102, 103, 201, 202, 203, 301, 302, 311, 312})
            for (int row = 0; row < kRows; ++row) {
                const int ID = 20101 + static_cast<int>(Strikes.size());
                Strikes.push_back(ID);
                Put(Data->SpecialStrikeDict, ID,
                    {.SpecialStrikeName = "Strike",
                     .SpecialStrikeID = ID,
                     .LibraryID = library,
                     .AnimationID = Number(0, 1200),
                     .SE1 = Status(),
                     .SE2 = Status(),
                     .CombatStyle = CombatStyle{Number(0, 8)},
                     .W = Value(),
                     .X = Value(),
                     .Y = Value(),
                     .Z = Value(),
                     .ManaCost = Number(0, 60),
                     .Stat1 = Stat(),
                     .Stat2 = Stat(),
                     .DamageType = DamageType{Number(0, 5)},
                     .T1 = Number(0, 3),
                     .T2 = Number(0, 3)});
            }

        for (int library = 1; library <= 22; ++library) {
            const int ID = 30000 + library;
            Techniques.push_back(ID);
            // Z carries a status ID in a float. The highest, 100203, is far below 2^24, so the
            // conversion is exact.
            Put(Data->FoundationTechDict, ID,
                {.TechniqueName = "Technique",
                 .FoundationTechID = ID,
                 .LibraryID = library,
                 .X = Value(),
                 .Y = Value(),
                 .Z = static_cast<float>(Status())});
        }

        std::vector<int> opponents;
        for (int i = 0; i < kFighters; ++i) {
            opponents.push_back(5001 + i);
            // Needs the passives, strikes and techniques above, which is why fighters come after
            // them.
            CombatCharData fighter = Anybody();
            fighter.CombatantID = opponents.back();
            Put(Data->NPCDict, fighter.CombatantID, fighter);
        }
        for (int i = 1; i <= kEvents; ++i) {
            // The list is reached through a pointer-like wrapper, so it has to hold an empty
            // vector before the first push.
            EventOption option{.OptionID = kOption, .OpponentList = std::vector<int>{}};
            // One to three opponents, and the same one may be drawn more than once.
            for (int count = Number(1, 3); count > 0; --count) option.OpponentList->push_back(Pick(opponents));
            Put(Data->EventDict, i, {.EventID = i, .Options = {option}});
        }
        // Play picks from exactly these IDs, 500 to 519, so the two ranges must change together.
        for (int i = 0; i < 20; ++i)
            Put(Data->ItemDict, 500 + i, {.ItemID = 500 + i, .BattleRewards = {{BattleItemType::MultiStatBoost, Status()}}});
    }

    CombatCharData Anybody() {
        CombatCharData c = Fighter("Anybody", static_cast<float>(Number(50, 3000)), static_cast<float>(Number(0, 400)));
        c.Accuracy = static_cast<float>(Number(0, 200));
        c.Evasion = static_cast<float>(Number(0, 200));
        c.DamageReduction = static_cast<float>(Number(0, 80));
        c.MeleeDefence = c.WeaponDefence = static_cast<float>(Number(0, 60));
        c.LuckyAcc = c.LuckyEva = c.LuckyCrit = static_cast<float>(Number(0, 20));
        c.Initiative = static_cast<float>(Number(0, 30));
        c.Strength = c.Constitution = c.Fortune = static_cast<float>(Number(0, 50));
        // Gives 0, 80, 160 or 240, so a quarter of the fighters have no mana at all.
        c.ManaMax = static_cast<float>(Number(0, 3) * 80);
        c.ManaCurrent = c.ManaMax / 2;
        c.InnerStrengthID = Pick(InnerStrengths);
        c.UltimateStrikeID = Pick(Strikes);
        c.SpecialStrike1_ID = Pick(Strikes);
        c.SpecialStrike2_ID = Number(0, 1) ? Pick(Strikes) : 0;
        c.SpecialStrike3_ID = Number(0, 1) ? Pick(Strikes) : 0;
        // A technique drawn twice keeps only its last number, so a fighter can end up with fewer
        // than were drawn.
        for (int i = Number(0, 3); i > 0; --i) c.FoundationTechs[Pick(Techniques)] = Number(1, 5);
        return c;
    }
};

// Plays one battle with inputs chosen by chance, at any moment at which the display takes them. The player gives up
// a battle that nobody wins.
void Play(WildWorld& world, BattleModule& battle, Screen& screen) {
    // Only player decisions count towards the 300, not display steps. What is still queued
    // afterwards is played out below the loop, so the caller sees a settled battle.
    for (int inputs = 0; inputs < 300;) {
        // One draw serves all the thresholds below. With the display idle, 51 calls the helper, or
        // uses item 511 if no helper is available.
        const int choice = world.Number(0, 99);
        const bool hasLost = battle.CurrentGameState == GameState::LoseGame;
        // After a loss, or while input is blocked, the display must run on before a decision is
        // possible. Otherwise half the passes step it and the rest act in the middle of playback.
        if (screen.IsPlaying && (hasLost || screen.IsBlocked || choice < 50)) {
            screen.Step();
            continue;
        }
        ++inputs;
        if (hasLost) {
            // Seven losses in ten are accepted, and the others are answered with a revival.
            if (choice >= 30) break;
            screen.HasEnded = false;
            battle.UseItem(*world.Data->GetAccountItem(World::kRevival), 1);
        } else if (battle.CurrentGameState != GameState::Ongoing) {
            break;
        } else if (screen.IsBlocked) {
            // Reached only when nothing is left to play and input is still blocked, so no further
            // step could give the player a turn.
            screen.Faults.push_back("the queue stopped before the player's turn");
            break;
        } else if (choice < 53 && battle.CanUseHelper()) {
            battle.CommenceReinforcementStrike(world.Pick(world.Strikes), world.Number(-1, 20), 17, 18);
        } else if (choice < 56) {
            battle.UseItem(*world.Data->GetAccountItem(500 + choice % 20), 1);
        } else {
            std::vector<int> free;
            for (int slot = 0; slot < 9; ++slot)
                if (battle.MatrixStateDict[slot] == MatrixState::Neutral) free.push_back(slot);
            // Relies on an ongoing, unblocked battle having at least one neutral slot, since Pick
            // can't take an empty list.
            battle.MatrixSlotHit(world.Pick(free));
        }
    }
    while (screen.IsPlaying) screen.Step();
}

// SORVANE_BATTLES in the environment sets how many are played; before a release it is 100000, in the sanitizer build.
TEST(RandomBattles, EndAndResume) {
    const char* asked = std::getenv("SORVANE_BATTLES");
    // Text that isn't a number gives 0: no battle is played and the win and loss checks at the end
    // fail.
    const int count = asked ? std::atoi(asked) : 1500;
    LogCapture quiet([](LogLevel, std::string_view) {});
    int won = 0, lost = 0, givenUp = 0;
    // The total is checked only between worlds of 100 battles, so a request for 1550 plays 1600.
    for (int seed = 0; won + lost + givenUp < count; ++seed) {
        // Two worlds of three are watched, one of them event by event.
        const bool isWatched = seed % 3 != 0;
        WildWorld world(seed);
        UnseededRandom unseeded(seed);
        Host host, other;
        Screen screen;
        // Both modules serve all the battles of a world, so state left over from one battle would
        // show in the next.
        BattleModule battle(world.Data, unseeded, isWatched ? &screen : nullptr, &host), resumed(world.Data, unseeded, nullptr, &other);
        screen.Battle = &battle;
        // Remainder 0 is unwatched, 1 is stepwise and 2 is watched without stepping.
        screen.IsStepwise = seed % 3 == 1;
        for (int i = 0; i < 100; ++i) {
            SCOPED_TRACE(testing::Message() << "world " << seed << " battle " << i);
            std::vector<CombatCharData> team = {world.Anybody()};
            while (world.Number(0, 2) == 0) team.push_back(world.Anybody());
            host.Stream = GameRandom(world.Number(0, 1 << 30), world.Number(0, 100));
            ASSERT_TRUE(battle.SinglePlayBattleSetup(
                host.Stream, team,
                {.Type = BattleType::DayEvent, .BattleID = world.Number(1, WildWorld::kEvents), .EventSelection = World::kOption}));
            // The screen is shared by the whole world, so leftovers must go before the new scene
            // loads.
            screen.Queue.clear();
            if (isWatched) {
                battle.LoadNewBattleScene();
                screen.FinishTransitions();
            } else {
                // Without a screen there are no transitions to finish, so the battle is started
                // directly.
                battle.StartBattle();
            }
            Play(world, battle, screen);
            // Taken before the battle is concluded, because the resumed one is compared as it
            // stood at the end of play.
            const std::string end = Snapshot(battle);
            // Must come before Reported is read below. It also closes battles that the player
            // abandoned.
            battle.OnBattleConcluded();
            ++(host.Reported->Resolution == BattleResolution::Win    ? won
               : host.Reported->Resolution == BattleResolution::Lose ? lost
                                                                     : givenUp);
            // Comparing with an empty list makes a failure print the faults themselves.
            ASSERT_EQ(screen.Faults, std::vector<std::string>{});
            resumed.ResumeSinglePlayerBattleSession(*battle.CurrentSession, team, host.Stream, false);
            ASSERT_EQ(Snapshot(resumed), end);
        }
    }
    std::cout << won << " won, " << lost << " lost, " << givenUp << " given up\n";
    // Guards against data so lopsided that one outcome hardly occurs: of 1500 battles, at least
    // 151 must be won and 151 lost.
    EXPECT_GT(won, count / 10);
    EXPECT_GT(lost, count / 10);
}

}  // namespace
}  // namespace sorvane
