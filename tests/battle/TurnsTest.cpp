/*
 * Plays small made-up battles and checks the order of turns, the events shown, the opponent's
 * choice of slot and the report at the end. Tests with a Game fill a World first, make the Game
 * from it, call SetUp and Start, and then feed Do a string with one character for each input. They
 * judge by game.screen.Played, which holds the events in order, or by the battle itself. The
 * choice of slot is tested on a Duel instead, with the board laid out by hand and EnemyTurn called
 * directly.
 */
#include <gtest/gtest.h>

#include "Duel.h"
#include "Game.h"
#include "battle/effects/StatusEffectRuntime.h"
#include "battle/strikes/SpecialStrikeRuntime.h"
#include "model/InnerStrengthData.h"

namespace sorvane {
namespace {

// Never launches a strike, and takes 100 health from the other side with each slot of attack.
CombatCharData Plain(const char* name, float health, float initiative = 10) {
    CombatCharData fighter = Fighter(name, health, 100);
    // This ceiling lies below the 60 mana that a launched strike uses up in the case "a strike",
    // so the fighter can't save up for one.
    fighter.ManaMax = 50;
    fighter.Initiative = initiative;
    fighter.BattleChatID = 1;
    return fighter;
}

// With one of the inner strengths below.
CombatCharData With(int innerStrength, CombatCharData fighter) {
    // Changes its own copy and returns it, so a call can wrap Plain inside a list of fighters. The
    // row for the ID has to be put into InnerStrengthDict by the test.
    fighter.InnerStrengthID = innerStrength;
    return fighter;
}

// Has the mana for one strike.
CombatCharData Ready(const char* name, float health) {
    CombatCharData fighter = Fighter(name, health, 100);
    // One launch takes all of it: the event after the strike shows the player at 1900/0.
    fighter.ManaCurrent = 60;
    return fighter;
}

std::string TeamBar(const BattleModule& battle, bool isPlayer) {
    std::string text;
    // "A fell -1>0; " tells that A is down and that its place went from -1 to 0. Both places are
    // kept, so a wrong starting point shows as well as a wrong end.
    for (const TeamOrder& order : battle.TeamOrder(isPlayer))
        text += LogText(order.Combatant->DisplayName, order.IsDead ? " fell " : " ", order.Previous, ">", order.Current, "; ");
    return text;
}

TEST(BattleEvents, TellWhatHappened) {
    const struct {
        const char* name;
        // The first of a list begins the fight, and the next one enters when the fighter before it
        // falls.
        std::vector<CombatCharData> team, opponents;
        // before leads to the position wanted, and inputs is what the case is about. An n takes
        // the next free slot for the player, and the opponent's moves follow without an input of
        // their own; k fells the opponent, r revives the player's side.
        const char *before, *inputs;  // see Game::Do
        // In "fx opponent 500/16.5" the numbers are health and mana after the change; the 500 is
        // what one attack of 100 leaves of 600.
        const char *events, *teamBars;
    } cases[] = {
        {"plain moves",
         {Plain("Hero", 1000)},
         {Plain("A", 600)},
         "",
         "n",
         "player takes 0, fx opponent 500/0, delay 1, turn, opponent takes 4, fx opponent 500/16.5, delay 1, round 2, turn, ",
         "Hero -2>-3; A -2>-3; "},
        {"the last slot of a board",
         {Plain("Hero", 1000)},
         {Plain("A", 9000)},
         "nnnn",
         "n",
         "player takes 7, fx player 800/16.5, delay 1, round 6, board, turn, opponent takes 4, fx player 700/16.5, delay 1, turn, ",
         "Hero -2>-3; A -2>-3; "},
        {"two of a line show where the third goes",
         {Ready("Hero", 2000)},
         {Plain("A", 9000)},
         "n",
         "n",
         "player takes 1, fx opponent 8800/16.5, delay 1, turn, opponent takes 6, fx player 1900/60, delay 1, round 3, turn, hint 2 with 0 "
         "1, ",
         "Hero -2>-3; A -2>-3; "},
        {"a strike",
         {Ready("Hero", 2000)},
         {Plain("A", 9000)},
         "nn",
         "n",
         "player takes 2, player launches Strike 20101, fx player 1900/0, fx, fx opponent 8600/16.5, delay 1, turn, opponent takes 8, fx "
         "opponent 8600/33, delay 1, round 4, turn, ",
         "Hero -2>-3; A -2>-3; "},
        {"a friend's strike fells one of two",
         {Plain("Hero", 1000)},
         {Plain("A", 600), Plain("B", 600)},
         "n",
         "k",
         "fx, fx opponent 0/16.5, K.O. of 1, opponent falls 1, B enters, board, turn, ",
         "Hero -2>-3; A fell -1>0; B 0>-1; "},
        {"a fall begins the round anew",
         {Plain("Hero", 1000)},
         {Plain("A", 100), Plain("B", 600)},
         "",
         "nn",
         "player takes 0, fx opponent 0/0, A says Defeat, delay 1, K.O. of 1, opponent falls 1, B enters, board, turn, player takes 0, fx "
         "opponent 500/0, delay 1, turn, opponent takes 2, fx player 900/0, delay 1, round 2, turn, ",
         "Hero -2>-3; A fell -1>0; B 0>-1; "},
        {"who enters may bring down the fighter across",
         {Plain("Hero", 1000), Plain("Friend", 1000)},
         {Plain("A", 600), With(15016, Plain("B", 600))},
         "",
         "k",
         "fx, fx opponent 0/0, K.O. of 2, opponent falls 2, fx player 0/0, B enters, board, player falls 0, Friend enters, board, turn, ",
         "Hero fell -1>0; Friend 0>-1; A fell -1>0; B 0>-1; "},
        {"inner strengths act at each turn and each round",
         {With(15010, Plain("Hero", 1000))},
         {With(15009, Plain("A", 1000))},
         "",
         "nn",
         "player takes 0, fx opponent 900/0, delay 1, fx player 1000/0, turn, opponent takes 4, fx opponent 900/16.5, delay 1, fx "
         "opponent 900/15.5, delay 0.5, round 2, fx player 1000/0, turn, player takes 1, fx opponent 800/15.5, delay 1, fx player 1000/0, "
         "turn, opponent takes 6, fx player 900/0, delay 1, fx opponent 800/14.5, delay 0.5, round 3, fx player 910/0, turn, ",
         "Hero -2>-3; A -2>-3; "},
        {"both fall, then a revival, and the round goes on",
         {Plain("Hero", 100), Plain("Friend", 100)},
         {Plain("A", 9000, 30)},
         "",
         "nnnnrn",
         "player takes 0, fx opponent 8900/16.5, delay 1, round 2, turn, opponent takes 2, fx player 0/0, delay 1, player falls 0, Friend "
         "enters, board, turn, opponent takes 4, fx player 0/0, delay 1, player falls 1, lose, fx player 40/20, turn, player takes 0, fx "
         "player 40/36.5, delay 1, turn, opponent takes 8, fx player 0/36.5, delay 1, round 3, player falls 1, lose, ",
         "Hero fell -1>0; Friend fell 0>-1; A -2>-3; "},
    };
    // Some numbers traced: 2 percent of 50 mana takes A from 16.5 to 15.5 at the end of a round,
    // and 1 percent of 1000 health lifts Hero from 900 to 910. In the revival case the first n
    // already loses the battle; the next three leave no event, until r brings the fighter back
    // with 40 health and 20 mana.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        World world;
        // Heals by 1 percent each turn, loses 2 percent of mana each round, and takes all health of who stands across.
        for (const InnerStrengthData& row :
             {InnerStrengthData{.InnerStrengthID = 15010, .LibraryID = 1010, .Z = 1},
              {.InnerStrengthID = 15009, .LibraryID = 1009, .Y = 2},
              {.InnerStrengthID = 15016, .LibraryID = 1016, .X = -100, .S1 = CombatStat::HealthCurrent, .T1 = 1}})
            world.Put(world.Data->InnerStrengthDict, row.InnerStrengthID, row);
        // Opponents and rows are in place before the Game is made from the world. Each case has a
        // world of its own, so nothing carries over.
        world.SetOpponents(c.opponents);
        Game game(world, c.team);
        ASSERT_TRUE(game.SetUp());
        game.Start();
        game.Do(c.before);
        // Drops what Start and before have shown, so that a case lists the events of its inputs
        // alone.
        game.screen.Played.clear();
        game.Do(c.inputs);
        std::string events;
        // The last event gets its comma and blank too, which is why the expected texts end with
        // them.
        for (const std::string& event : game.screen.Played) events += event + ", ";
        EXPECT_EQ(events, c.events);
        EXPECT_EQ(TeamBar(game.Battle, true) + TeamBar(game.Battle, false), c.teamBars);
    }
}

TEST(BattleEvents, AnOpponentSpeaksOfHowItFares) {
    for (const bool isTutorial : {false, true}) {
        World world;
        // Five attacks of 100 use up this health, which falls within the eight inputs below.
        CombatCharData opponent = Plain("A", 500);
        opponent.ManaCurrent = 20;
        world.SetOpponents({opponent});
        Game game(world, {Plain("Hero", 1000)}, 1, isTutorial);
        ASSERT_TRUE(game.SetUp());
        game.Start();
        game.Do("nnnnnnnn");
        std::string said;
        // Cuts off the seven characters of "A says " and keeps the rest in order, so something
        // said twice appears twice.
        for (const std::string& event : game.screen.Played)
            if (event.starts_with("A says ")) said += event.substr(7) + ", ";
        // Who falls in the lesson gets up again.
        EXPECT_EQ(said, isTutorial ? "HighMana, LowHealth, HighMana, " : "HighMana, LowHealth, Defeat, ");
    }
}

TEST(BattleTurns, WhoMovesFirstOnEachBoard) {
    const struct {
        const char* name;
        // Initiative of the two sides. Both opponents get the same one, so the speeds stay as they
        // are when B takes over from A.
        float player, opponent;
        // movers has one letter for each board. The player makes five of the nine moves on a board
        // when first and four when second. Between equals five boards take 5 + 4 + 5 + 4 + 5 = 23
        // inputs, and the opponent then opens the sixth.
        const char *inputs, *movers;
    } cases[] = {
        {"equals take turns", 10, 10, "nnnnnnnnnnnnnnnnnnnnnnn", "POPOPO"},
        {"one is thrice as fast", 10, 30, "nnnnnnnnnnnnnnnnnnnnnnn", "OOPOOO"},
        {"a fall lets the counts begin anew", 10, 30, "nnnnnnnnnknnnnnnnnnnnnn", "OOPOOPO"},
    };
    // With 10 against 30 the undisturbed order is OOPOOO. In the last case the opponent falls on
    // the third board, and OOP starts over on the fourth.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        World world;
        world.SetOpponents({Plain("A", 9000, c.opponent), Plain("B", 9000, c.opponent)});
        Game game(world, {Plain("Hero", 9000, c.player)});
        ASSERT_TRUE(game.SetUp());
        game.Start();
        game.Do(c.inputs);
        std::string movers;
        bool isNew = false;
        for (const std::string& event : game.screen.Played) {
            if (event == "board") isNew = true;
            // The exchange runs only for an event with a move in it, so the mark stays set past
            // other events and the first move after a new board is the one recorded. The first
            // letter tells "player takes" from "opponent takes".
            if (event.find(" takes ") != std::string::npos && std::exchange(isNew, false)) movers += event[0] == 'p' ? 'P' : 'O';
        }
        EXPECT_EQ(movers, c.movers);
    }
}

TEST(BattleMoves, WhatACompletedPatternLaunches) {
    const struct {
        const char* name;
        // The two strikes need different amounts: 100 is enough for the ultimate, 50 for the
        // special strike, 30 for neither.
        float mana;
        bool isBanned;
        const char* launched;
    } cases[] = {
        {"the ultimate strike comes first", 100, false, "player launches Strike 20101"},
        {"the special strike, when the ultimate lacks mana", 50, false, "player launches Strike 20011"},
        {"nothing without mana", 30, false, "player takes 2"},
        {"nothing under a ban", 100, true, "player takes 2"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        World world;
        world.SetOpponents({Plain("A", 9000)});
        CombatCharData hero = Fighter("Hero", 9000, 0);
        hero.SpecialStrike1_ID = World::kLesson;
        // One pattern only, which is a line too.
        world.Data->AddOnCombos = {{"line", 9, {0, 1, 2}}};
        Game game(world, {hero});
        ASSERT_TRUE(game.SetUp());
        game.Start();
        CombatantRuntime& player = game.Battle.CurrentCombatant(true);
        // Replaces the whole board. The slots not listed get the zero value of MatrixState, which
        // leaves slot 2 free to complete the line.
        game.Battle.MatrixStateDict = {MatrixState::Player, MatrixState::Player};
        player.ManaCurrent = c.mana;
        // An entry counts as a ban even when it names no strike: the 100 mana that launch Strike
        // 20101 in the first case launch nothing here.
        if (c.isBanned) player.SStrikeBan.push_back(nullptr);
        game.screen.Played.clear();
        // A digit names the slot to take, where n would look for the next free one.
        game.Do("2");
        auto launch = std::find_if(game.screen.Played.begin(), game.screen.Played.end(),
                                   [](const std::string& event) { return event.starts_with("player launches"); });
        // Without a launch the first event stands in, so the cases that expect none compare
        // against the plain move.
        EXPECT_EQ(launch == game.screen.Played.end() ? game.screen.Played.front() : *launch, c.launched);
    }
}

// Nothing in the game asks for it yet.
TEST(BattleTurns, WhoRetreatsChangesPlacesWithTheNext) {
    for (bool isPlayer : {true, false}) {
        World world;
        world.SetOpponents({Plain("A", 9000), Plain("B", 9000)});
        Game game(world, {Plain("Hero", 9000), Plain("Friend", 9000)});
        ASSERT_TRUE(game.SetUp());
        game.Start();
        CombatantRuntime& leaving = game.Battle.CurrentCombatant(isPlayer);
        // The flag changes nothing by itself; the change of places comes with the move that
        // follows.
        leaving.IsRetreating = true;
        game.Do("n");
        // The opening board counts as the first, and the change of fighters brings the second.
        EXPECT_EQ(game.Battle.MatrixResetCount, 2);
        EXPECT_EQ(game.Battle.CurrentCombatant(isPlayer).DisplayName, isPlayer ? "Friend" : "B");
        // The inner strength of a fighter who has left must not go on acting from the bench.
        EXPECT_FALSE(leaving.InnerStrength->IsActive);
        EXPECT_EQ(TeamBar(game.Battle, isPlayer), isPlayer ? "Hero -1>0; Friend 0>-1; " : "A -1>0; B 0>-1; ");

        game.Battle.CurrentCombatant(isPlayer).IsRetreating = true;
        game.Do("n");
        // With two in the team, a second retreat brings back the first fighter. Addresses are
        // compared to show that it is the same object, not a new one made from the same data.
        EXPECT_EQ(&game.Battle.CurrentCombatant(isPlayer), &leaving);
        EXPECT_TRUE(leaving.InnerStrength->IsActive);
    }
}

// Attacks lie in slot 1, mana in 3, rest in 5; nothing anywhere else.
TEST(OpponentChoice, WeighsTheBoard) {
    const std::vector<int> row = {6, 7, 8};
    const struct {
        const char* name;
        // Pointers to members let a case name the few weights that matter to it.
        std::vector<std::pair<float AIPreset::*, float>> weights;  // all others are 0
        // Cases come in pairs on both sides of a limit, such as 34 and 36 or 84 and 86 for mana
        // and 94 and 96 for health. At 34 the weight of 3 counts as 6 and beats the attack's 5; at
        // 36 it stays 3 and loses.
        float health, mana;                                        // of the opponent, in percent
        // With the player in 7 and the opponent in 6, neither can complete the row any more, so
        // PatternMod has nothing to favour and attack wins. With 6 and 7 both the opponent's, the
        // row is still open and 8 is chosen.
        std::vector<int> player, opponent;                         // their slots; both have a strike with the top row as its pattern
        int slot;
    } cases[] = {
        {"little mana doubles the weight of mana", {{&AIPreset::MatrixAttack, 5}, {&AIPreset::MatrixMana, 3}}, 100, 34, {}, {}, 3},
        {"some mana doesn't", {{&AIPreset::MatrixAttack, 5}, {&AIPreset::MatrixMana, 3}}, 100, 36, {}, {}, 1},
        {"enough mana", {{&AIPreset::MatrixAttack, 5}, {&AIPreset::MatrixMana, 9}}, 100, 86, {}, {}, 1},
        {"not quite enough", {{&AIPreset::MatrixAttack, 5}, {&AIPreset::MatrixMana, 9}}, 100, 84, {}, {}, 3},
        {"hurt", {{&AIPreset::MatrixAttack, 5}, {&AIPreset::MatrixRest, 9}}, 94, 100, {}, {}, 5},
        {"hardly hurt", {{&AIPreset::MatrixAttack, 5}, {&AIPreset::MatrixRest, 9}}, 96, 100, {}, {}, 1},
        {"goes on with its own strike", {{&AIPreset::MatrixAttack, 5}, {&AIPreset::SStrike1, 3}}, 100, 100, {}, {6, 7}, 8},
        {"without weight it doesn't", {{&AIPreset::MatrixAttack, 5}, {&AIPreset::SStrike2, 3}}, 100, 100, {}, {6, 7}, 1},
        {"stands in the way of the player's", {{&AIPreset::MatrixAttack, 5}, {&AIPreset::BlockSStrike1, 3}}, 100, 100, {6, 8}, {}, 7},
        {"without weight it lets pass", {{&AIPreset::MatrixAttack, 5}, {&AIPreset::BlockSStrike2, 3}}, 100, 100, {6, 8}, {}, 1},
        {"favours open patterns", {{&AIPreset::MatrixAttack, 5}, {&AIPreset::PatternMod, 6}}, 100, 100, {7}, {6}, 1},
        {"while they are open", {{&AIPreset::MatrixAttack, 5}, {&AIPreset::PatternMod, 6}}, 100, 100, {}, {6, 7}, 8},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Duel duel;
        const StrikePattern pattern{"row", 1, row};
        // Both sides get the same strike and pattern, so the cases differ by weights, levels and
        // slots alone. The strikes hold the address of pattern, which has to live until EnemyTurn
        // has run.
        for (CombatantRuntime* f : {&duel.Player, &duel.Opponent}) {
            f->SpecialStrikes.push_back(SpecialStrikeLibrary::GetSpecialStrikeRuntime(2));
            f->SpecialStrikes.back()->InitSpecialStrike(*f, {});
            f->SpecialStrikes.back()->CurrentStrikePattern = &pattern;
        }
        // The values go by position, so a field added to AIPreset ahead of the 100 would hand that
        // number to another member.
        AIPreset ai{"", 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 100, 0, 0, 0};
        for (const auto& [weight, value] : c.weights) ai.*weight = value;
        duel.Opponent.EnemyAISetting = &ai;
        // One percent is 10 points of health and, in the next line, 2 of mana: 34 percent becomes
        // 68 mana.
        duel.Opponent.HealthCurrent = c.health * 10;
        duel.Opponent.ManaCurrent = c.mana * 2;
        duel.Battle.MatrixEffectDict[1] = MatrixEffect::Attack;
        duel.Battle.MatrixEffectDict[3] = MatrixEffect::Mana;
        duel.Battle.MatrixEffectDict[5] = MatrixEffect::Rest;
        for (int slot : c.player) duel.Battle.MatrixStateDict[slot] = MatrixState::Player;
        for (int slot : c.opponent) duel.Battle.MatrixStateDict[slot] = MatrixState::Enemy;
        EXPECT_EQ(duel.Battle.EnemyTurn(), c.slot);
    }
}

// Given up or fought to its end: one report, with the health that is left.
TEST(BattleResult, IsReportedOnce) {
    // Giving up after one move reports 0 health, whatever is left. In the second battle the
    // opponent lands one attack of 100 in two moves before it is felled, so 900 of 1000 remain.
    for (const auto& [inputs, health] : {std::pair{"n", 0}, {"nnk", 900}}) {
        World world;
        world.SetOpponents({Plain("A", 600)});
        Game game(world, {Plain("Hero", 1000)});
        ASSERT_TRUE(game.SetUp());
        game.Start();
        game.Do(inputs);
        // Called while the battle is still going on, as after "n", this ends it as given up, so
        // the state is no longer Ongoing.
        game.Battle.OnBattleConcluded();
        ASSERT_TRUE(game.host.Reported);
        EXPECT_EQ(game.host.Reported->HPRemain, health);
        EXPECT_NE(game.Battle.CurrentGameState, BattleModule::GameState::Ongoing);
        // Emptied so that a second report, if one came, couldn't be mistaken for the first.
        game.host.Reported.reset();
        game.Battle.OnBattleConcluded();
        EXPECT_FALSE(game.host.Reported);
    }
}

}  // namespace
}  // namespace sorvane
