/*
 * Follows battles from set-up through moves, items, tutorial and replay to the final report, on a
 * World of data tables and a Game that joins the battle to a host and a screen. The usual path is
 * SetUp, Start and then Do with a string of inputs, after which a test reads the battle, the
 * session that the host saved or the result it was given. Snapshot makes two states comparable, to
 * show that different paths lead to the same place. Some tests leave Game out and make fighters
 * straight from records.
 */
#include <gtest/gtest.h>

#include "Game.h"
#include "battle/EditorTables.h"
#include "battle/effects/StatusEffectRuntime.h"
#include "battle/strikes/SpecialStrikeRuntime.h"
#include "foundation/Settings.h"
#include "model/InnerStrengthData.h"
#include "model/SpecialStrikeData.h"
#include "model/Talent.h"
#include "model/TournamentData.h"
#include "tables/Localization.h"

namespace sorvane {
namespace {

using GameState = BattleModule::GameState;

// Two games on one world must reach the same state. The hero's three equal strikes meet exactly
// three add-on patterns, so they can all differ only if none is handed out twice.
TEST(BattleSetup, BeginsTheSameFromTheSameStream) {
    World world;
    world.SetOpponents({Fighter("A", 600, 50)});
    CombatCharData hero = Fighter("Hero", 1000, 100);
    hero.SpecialStrike1_ID = hero.SpecialStrike2_ID = hero.SpecialStrike3_ID = World::kHit;
    // Without an ultimate strike in the record, set-up has to supply one itself.
    hero.UltimateStrikeID = 0;
    world.Data->AddOnCombos.resize(3);
    Game first(world, {hero}), second(world, {hero});
    for (Game* game : {&first, &second}) {
        ASSERT_TRUE(game->SetUp());
        game->Start();
    }
    EXPECT_EQ(Snapshot(first.Battle), Snapshot(second.Battle));
    // The stream had already given 3 numbers before the battle. The battle counts on in its own
    // BattleRandom, so this count must not move.
    EXPECT_EQ(first.host.Stream.UsedCount(), 3) << "the character's own stream stays";

    EXPECT_EQ(first.Battle.CurrentCombatant(true).UltimateStrike->SpecialStrikeID, World::kHit) << "everybody has one";
    const auto& strikes = first.Battle.CurrentCombatant(true).SpecialStrikes;
    ASSERT_EQ(strikes.size(), 3u);
    EXPECT_NE(strikes[0]->CurrentStrikePattern, strikes[1]->CurrentStrikePattern);
    EXPECT_NE(strikes[1]->CurrentStrikePattern, strikes[2]->CurrentStrikePattern);
    EXPECT_NE(strikes[0]->CurrentStrikePattern, strikes[2]->CurrentStrikePattern);
}

// Whatever the reason for having no opponents, set-up fails, Start changes nothing, and the player
// gets a message whose closing leaves no saved battle behind.
TEST(BattleSetup, WithoutOpponentsThePlayerReadsWhyAndNothingStarts) {
    World world;
    world.SetOpponents({});
    // The tournament itself exists, but 777 has no row among the opponents, so its list comes to
    // nothing.
    world.Put(world.Data->TournamentDict, 3, {.TournamentID = 3, .OpponentIDList = {777}});
    const struct {
        const char* name;
        BattleRequest request;
    } cases[] = {
        {"unknown event", {.Type = BattleType::DayEvent, .BattleID = 99, .EventSelection = 1}},
        {"unknown option", {.Type = BattleType::DayEvent, .BattleID = World::kEvent, .EventSelection = 99}},
        {"an option without opponents", {.Type = BattleType::DayEvent, .BattleID = World::kEvent, .EventSelection = World::kOption}},
        {"a tournament of unknown opponents", {.Type = BattleType::Tournament, .BattleID = 3}},
        {"a type without a set-up", {.Type = BattleType::FriendPVP, .BattleID = World::kEvent}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Game game(world, {Fighter("Hero", 1000, 100)});
        EXPECT_FALSE(game.SetUp(c.request));
        game.Start();
        EXPECT_EQ(game.Battle.CurrentGameState, GameState::Inactive);
        // The handler is called next, so a missing one has to end the test here.
        ASSERT_TRUE(game.screen.OnClose);
        game.screen.OnClose();
        EXPECT_FALSE(game.host.Saved);
        EXPECT_EQ(game.host.Logins, 1);
    }
}

// Health is matched by position in EnemyID, ids without a row included: 250 goes to the first
// 5001, 9 is dropped along with 777, and 400 goes to the second 5001. Matching after the gap was
// closed would give the second one 9.
TEST(BattleSetup, GuildOpponentsGoOnWithTheirOwnHealth) {
    World world;
    world.SetOpponents({Fighter("A", 600, 50)});
    Game game(world, {Fighter("Hero", 1000, 100)});
    // The same opponent twice, and one that the table lacks between them.
    const GuildStage stage{.EnemyID = {5001, 777, 5001}, .bg = 1, .STE_RemainHP = "[250, 9, 400]"};
    ASSERT_TRUE(game.Battle.GuildModeBattleSetup_NPC(game.host.Stream, game.host.Team, {.Type = BattleType::Guild_SelfBattle}, stage));
    ASSERT_EQ(game.Battle.OpponentIDList.size(), 2u);
    EXPECT_EQ(game.Battle.GetCombatant(1)->HealthCurrent, 250);
    EXPECT_EQ(game.Battle.GetCombatant(2)->HealthCurrent, 400);
    // Both opponents are made from this one row. Health written into it would pass from one to the
    // other and on to later battles.
    EXPECT_EQ(world.Data->GetNPCCombatant(5001)->HealthCurrent, -1) << "the table's row stays";

    // A list that is too short for the opponents, or no list at all, is dropped as a whole. Even
    // the readable 250 isn't used then, and the fighter has the full 600.
    for (const char* unreadable : {"[250, 9]", "no list", ""}) {
        GuildStage other = stage;
        other.STE_RemainHP = unreadable;
        ASSERT_TRUE(game.Battle.GuildModeBattleSetup_NPC(game.host.Stream, game.host.Team, {}, other));
        EXPECT_EQ(game.Battle.GetCombatant(1)->HealthCurrent, 600) << unreadable;
    }

    GuildStage begun = stage;
    // A health of 0 is a real value and not a missing one: the first opponent counts as fallen,
    // and the fight starts with the second.
    begun.STE_RemainHP = "[0, 9, 400]";
    ASSERT_TRUE(game.Battle.GuildModeBattleSetup_NPC(game.host.Stream, game.host.Team, {}, begun));
    game.Start();
    EXPECT_EQ(game.Battle.CurrentOpponentCombatantID, 2) << "who fell before doesn't stand there";
}

// Pairs a field of the record with the stat that must show it, so a new stat needs only a new row.
TEST(BattleSetup, FightersHaveTheValuesOfTheirRecords) {
    using C = CombatCharData;
    const struct {
        float C::*value;
        CombatStat stat;
    } stats[] = {
        {&C::HealthMax, CombatStat::Health},
        {&C::HealthMax, CombatStat::HealthCurrent},
        {&C::ManaMax, CombatStat::Mana},
        {&C::ManaCurrent, CombatStat::ManaCurrent},
        {&C::Attack, CombatStat::AttackCurrent},
        {&C::DamageReduction, CombatStat::DamageReductionCurrent},
        {&C::Evasion, CombatStat::EvasionCurrent},
        {&C::Accuracy, CombatStat::AccuracyCurrent},
        {&C::CritDamageMod, CombatStat::CritDamageModCurrent},
        {&C::WeaponDefence, CombatStat::WeaponDefenceCurrent},
        {&C::MeleeDefence, CombatStat::MeleeDefenceCurrent},
        {&C::Initiative, CombatStat::InitiativeCurrent},
        {&C::LuckyAcc, CombatStat::LuckyAccuracy},
        {&C::LuckyCrit, CombatStat::LuckyCritRate},
        {&C::LuckyEva, CombatStat::LuckyEvasion},
        {&C::Strength, CombatStat::Strength},
        {&C::Dexerity, CombatStat::Dexerity},
        {&C::Constitution, CombatStat::Constitution},
        {&C::Fortune, CombatStat::Fortune},
        {&C::Insight, CombatStat::Insight},
    };
    World world;
    CombatCharData record = Fighter("Hero", 0, 0);
    // A fighter made with these arguments starts with full health, so this 5 must not show up
    // anywhere. Current mana is taken from the record instead.
    record.HealthCurrent = 5;
    float value = 10;
    // Running numbers from 11 make the fields differ, so that two swapped ones are noticed.
    // HealthMax stands there twice and ends as 12, which both of its rows expect. ManaCurrent gets
    // 14, one more than ManaMax, and isn't cut down to it.
    for (const auto& s : stats) record.*s.value = ++value;
    UnseededRandom unseeded(1);
    BattleModule battle(world.Data, unseeded);
    const auto fighter = battle.CreateCombatantRuntime(record, true, false);
    for (const auto& s : stats) {
        EXPECT_EQ(fighter->GetStat(s.stat, true), record.*s.value) << Name(s.stat);
    }
}

// The rank's name fills in only where the record has no title of its own. A veterancy of 60
// reaches rank 3 here.
TEST(BattleSetup, RaisedFightersCarryTheTitleOfTheirVeterancy) {
    Settings settings;
    Localization texts([](const std::string&) { return "key,EN\nAdventureRank_3,Night Watch\n"; }, settings);
    // Titles are looked up in the current texts, so this has to happen before a fighter is made.
    texts.MakeCurrent();
    World world;
    UnseededRandom unseeded(1);
    BattleModule battle(world.Data, unseeded);
    CombatCharData fighter = Fighter("Ah Fai", 700, 50);
    fighter.Veterancy = 60;
    // A friend's fighter came over the wire and no longer says that a player raised it.
    fighter.IsPlayerChar = false;
    EXPECT_EQ(battle.CreateCombatantRuntime(fighter, true, false)->Title, "Night Watch");
    fighter.Title = "Champion";
    EXPECT_EQ(battle.CreateCombatantRuntime(fighter, true, false)->Title, "Champion");
}

// A battleground changes fighters in two places: attack and mana costs once at set-up, damage and
// accuracy with each strike through OnSStrikeBGEffect. Talents are summed by combat style when the
// fighter is made.
TEST(BattleSetup, BattlegroundAndTalents) {
    World world;
    CombatCharData hero = Fighter("Hero", 1000, 100);
    hero.SpecialStrike1_ID = World::kHit;
    hero.InnerStrengthID = 15001;
    hero.Talents = {1, 404};
    world.SetOpponents({hero});
    // The two fist bonuses add up to 15 under one style. The effect of type 3 leaves no entry in
    // TalentBonus, and neither does talent 404, which has no row.
    world.Put(world.Data->TalentDict, 1,
              {.TalentID = 1,
               .Effects = {{TalentEffectType::DamageBonusFist, 10}, {TalentEffectType::DamageBonusFist, 5}, {TalentEffectType{3}, 7}}});
    // The change is made on a copy, which then replaces the row in the table.
    InnerStrengthData calm = *world.Data->GetInnerStrength(15001);
    calm.InnerStrengthType1 = ISType1::Hybrid;
    world.Put(world.Data->InnerStrengthDict, 15001, calm);
    world.Put(world.Data->BattlegroundDict, 1,
              {.BattleGroundID = 1,
               .ArenaEffects = {{ArenaEffectType::AttackBaseMod, ArenaEffectRequirementType::InnerStrengthType1, 5, 20},
                                {ArenaEffectType::ManaCostMod, ArenaEffectRequirementType::CombatStyle, 7, -20},
                                {ArenaEffectType::ManaCostMod, ArenaEffectRequirementType::CombatStyle, 99, -50},
                                {ArenaEffectType::CombatStyleAccuracyMod, ArenaEffectRequirementType::CombatStyle, 99, 6},
                                {ArenaEffectType::CombatStyleDamageMod, ArenaEffectRequirementType::CombatStyle, 100, 30}}});
    Game game(world, {hero});
    ASSERT_TRUE(game.Battle.TestBattleSetup(game.host.Stream, 1, {hero}, {hero}));
    const CombatantRuntime& fighter = game.Battle.CurrentCombatant(true);
    // The 20 percent goes to the current attack only: 100 becomes 120, while the base stays as it
    // was.
    EXPECT_EQ(fighter.AttackCurrent, 120);
    EXPECT_EQ(fighter.AttackBase, 100);
    // 60 less 20 percent is 48. If chi also met the requirement of 99, the cost would fall
    // further.
    EXPECT_EQ(fighter.SpecialStrikes[0]->ManaCost, 48) << "chi is style 7, and none of the unarmed ones";
    EXPECT_EQ(fighter.UltimateStrike->ManaCost, 60);
    EXPECT_EQ(fighter.TalentBonus.at(CombatStyle::HandToHand), 15);
    EXPECT_EQ(fighter.TalentBonus.size(), 1u);
    // One set of modifiers goes through the three calls and gathers what they add, so their order
    // matters. Chi adds nothing, the polearm 30 percent damage and the kick 6 points of accuracy
    // by luck.
    InstanceAttackModifiers modifiers;
    game.Battle.OnSStrikeBGEffect(CombatStyle::Chi, modifiers);
    EXPECT_EQ(modifiers.UniversalDamageMod, 0);
    game.Battle.OnSStrikeBGEffect(CombatStyle::Polearm, modifiers);
    EXPECT_FLOAT_EQ(modifiers.UniversalDamageMod, 0.3f);
    EXPECT_EQ(modifiers.LuckyAccMod, 0);
    game.Battle.OnSStrikeBGEffect(CombatStyle::KickBox, modifiers);
    EXPECT_EQ(modifiers.LuckyAccMod, 6);

    // The second set-up runs on the same battle, so it has to clear the battleground that the
    // first one left.
    ASSERT_TRUE(game.SetUp());
    EXPECT_EQ(game.Battle.CurrentBattleGround, nullptr) << "the event names none";
}

// An id without a row is replaced, one that exists is kept, and an empty slot is filled. Only one
// inner strength is on offer, so that result is certain, while the strike is drawn from two and
// gets just a lower bound.
TEST(EditorTables, OpponentsGetSkillsThatExist) {
    std::vector<CombatCharData> npcs(1);
    npcs[0].InnerStrengthID = 3;
    npcs[0].UltimateStrikeID = 20102;
    UnseededRandom unseeded(1);
    AutoSetup(npcs, {{.InnerStrengthID = 15001}}, {{.SpecialStrikeID = 20101}, {.SpecialStrikeID = 20102}}, unseeded);
    EXPECT_EQ(npcs[0].InnerStrengthID, 15001);
    EXPECT_EQ(npcs[0].UltimateStrikeID, 20102);
    EXPECT_GE(npcs[0].SpecialStrike1_ID, 20101) << "an empty slot is filled too";
}

// One battle object serves several set-ups in a row, so what a tutorial keeps of its progress must
// not reach into the next battle, be it a lesson or a plain one.
TEST(BattleSetup, TheTutorialEndsWithItsBattle) {
    World world;
    world.SetOpponents({Fighter("A", 600, 50)});
    Game game(world, {Fighter("Hero", 1000, 100)}, 1, true);
    ASSERT_TRUE(game.SetUp());
    game.Start();
    game.Do("26");
    EXPECT_TRUE(game.Battle.IsTutorialMode);
    const std::string after2 = Snapshot(game.Battle);

    // The same lesson again begins its lists of boards and moves anew.
    ASSERT_TRUE(game.SetUp());
    game.Start();
    game.Do("26");
    // Equal only if the second lesson starts from its first board and move again instead of going
    // on where the other stopped.
    EXPECT_EQ(Snapshot(game.Battle), after2);

    // Another character's battle is a plain one.
    game.host.IsTutorial = false;
    ASSERT_TRUE(game.SetUp());
    EXPECT_FALSE(game.Battle.IsTutorialMode);
}

// A record that fails halfway must not leave a half-played battle. The player is told, and after
// closing the message fights the same battle from round 1 with an empty list of actions.
TEST(BattleResume, ARecordThatCannotBeReplayedStartsTheBattleAgain) {
    World world;
    world.SetOpponents({Fighter("A", 600, 50)});
    Game game(world, {Fighter("Hero", 1000, 100)});
    ASSERT_TRUE(game.SetUp());
    game.Start();
    game.Do("n");
    BattleSession session = *game.Battle.CurrentSession;
    // Slots run from 0 to 8, so a move to 9 can't be played. The session is a copy, which leaves
    // the first game's own record as it was.
    session.GameActions.push_back({.Type = GameActionType::BattleMatrixMove, .Value1 = 9});

    Game resumed(world, game.host.Team);
    resumed.Battle.ResumeSinglePlayerBattleSession(session, game.host.Team, game.host.Stream, true);
    ASSERT_EQ(resumed.screen.Messages, std::vector<std::string>{"未能重載戰鬥:重啟戰鬥"});
    resumed.screen.OnClose();
    // The restart waits for the screen's transitions, so the state is read only after they are
    // done.
    resumed.screen.FinishTransitions();
    EXPECT_EQ(resumed.Battle.CurrentGameState, GameState::Ongoing);
    EXPECT_EQ(resumed.Battle.RoundNumber, 1);
    EXPECT_TRUE(resumed.Battle.HasRestartedBattle());
    EXPECT_TRUE(resumed.Battle.CurrentSession->GameActions.empty());
}

// The first opponent falls, the second has too much health to fall, and the third doesn't get his
// turn. The three rows of statistics must show that difference.
TEST(BattleResult, CountsEveryOpponentAndDraw) {
    World world;
    world.SetOpponents({Fighter("A", 300, 50), Fighter("B", 100000, 500), Fighter("C", 300, 50)});
    Game game(world, {Fighter("Hero", 1000.8f, 100)});
    ASSERT_TRUE(game.SetUp());
    game.Start();
    game.Do("kn");
    EXPECT_FALSE(game.Battle.CanUseHelper()) << "one friend a battle";
    // The battle's count goes on from the 3 numbers that the stream had used before, and the
    // report wants only the battle's own. It is read before the end is reported.
    const int draws = game.Battle.BattleRandom.UsedCount() - 3;
    game.Battle.OnBattleConcluded();  // given up
    ASSERT_TRUE(game.host.Reported);
    const BattleResult& result = *game.host.Reported;
    EXPECT_EQ(result.BattleID, World::kEvent);
    EXPECT_EQ(result.Resolution, BattleResolution::None);
    EXPECT_EQ(result.RandomUsed, draws);
    EXPECT_EQ(result.HelperID, 17);
    EXPECT_EQ(result.HPRemain, 0);
    // Health is reported in whole numbers, with the fraction cut off: 1000.8 becomes 1000, not
    // 1001.
    EXPECT_EQ(result.HPMax, 1000);
    ASSERT_EQ(result.KillRecords.size(), 1u);
    EXPECT_EQ(result.KillRecords[0].ID, 5001);
    EXPECT_TRUE(result.KillRecords[0].IsFieldGuileNPC);
    EXPECT_TRUE(result.KillRecords[0].IsKOKill());
    // Opponents who didn't enter are listed as well, hence 3 rows beside 1 kill. HasEntryStage
    // tells them apart.
    ASSERT_EQ(result.NPCStatistics.size(), 3u);
    EXPECT_EQ(result.NPCStatistics[0].EndHP, 0);
    EXPECT_EQ(result.RoundElapsed, 2);
    // Of the 2 rounds that passed, the second opponent was there for 1.
    EXPECT_EQ(result.NPCStatistics[1].RoundFought, 1);
    EXPECT_TRUE(result.NPCStatistics[1].HasEntryStage());
    EXPECT_FALSE(result.NPCStatistics[2].HasEntryStage());
}

// The list of recorded actions shows whether an item was accepted: a refused one isn't recorded,
// so a replay won't use it either.
TEST(BattleItems, RefusedWhereTheyWouldBeWasted) {
    World world;
    world.SetOpponents({Fighter("A", 600, 50)});
    Game game(world, {Fighter("Hero", 1000, 100)});
    ASSERT_TRUE(game.SetUp());
    game.Start();
    game.Do("r");
    EXPECT_TRUE(game.Battle.CurrentSession->GameActions.empty()) << "nobody has fallen";
    game.Do("b");
    EXPECT_EQ(game.Battle.CurrentSession->GameActions.size(), 1u);
    game.Do("b");
    EXPECT_EQ(game.Battle.CurrentSession->GameActions.size(), 1u) << "already in effect";
}

// Losing puts the inner strength to sleep, so a revival has to wake it besides restoring the
// fighter. The turn then goes to the player and not to the opponent.
TEST(BattleItems, ARevivalWakesTheInnerStrengthAndGivesTheTurn) {
    World world;
    world.SetOpponents({Fighter("A", 9000, 50)});
    Game game(world, {Fighter("Hero", 1000, 100)});
    ASSERT_TRUE(game.SetUp());
    game.Start();
    CombatantRuntime& hero = game.Battle.CurrentCombatant(true);
    hero.HealthCurrent = 0;  // so that his own move ends the battle
    game.Do("n");
    ASSERT_EQ(game.Battle.CurrentGameState, GameState::LoseGame);
    EXPECT_FALSE(hero.InnerStrength->IsActive);
    game.Do("r");
    EXPECT_TRUE(hero.InnerStrength->IsActive);
    // Nine slots less the one that the hero took with his last move.
    EXPECT_EQ(game.Battle.RemainingSlot(), 8) << "the opponent hasn't moved";
}

// The opponent's 9000 health keeps the battle going, so the taps are refused because of the slots
// and not because the battle is over.
TEST(BattleMoves, TapsOnTakenSlotsAreIgnored) {
    World world;
    world.SetOpponents({Fighter("A", 9000, 50)});
    Game game(world, {Fighter("Hero", 1000, 100)});
    ASSERT_TRUE(game.SetUp());
    game.Start();
    game.Do("n");
    const std::string state = Snapshot(game.Battle);
    // Tries the slots of both sides, since the player's own are just as taken as the opponent's.
    for (int slot = 0; slot < 9; ++slot)
        if (game.Battle.MatrixStateDict[slot] != MatrixState::Neutral) game.Battle.MatrixSlotHit(slot);
    EXPECT_EQ(Snapshot(game.Battle), state);
}

// What the host holds must be complete after each input, or a battle broken off at that moment
// would resume without its last action.
TEST(BattleSession, IsStoredWithEveryInput) {
    World world;
    world.SetOpponents({Fighter("A", 9000, 50)});
    Game game(world, {Fighter("Hero", 1000, 100)});
    ASSERT_TRUE(game.SetUp());
    game.Start();
    for (size_t inputs = 1; inputs <= 3; ++inputs) {
        // Picks one input from the string: n first, then h, then b.
        game.Do("nhb"[inputs - 1]);
        EXPECT_EQ(game.host.Saved->GameActions.size(), inputs);
    }
    // A new list of helpers is stored at once too, without waiting for the next input.
    game.Battle.BattleSession_SetHelperList({17, 18}, 2);
    EXPECT_EQ(game.host.Saved->HelperIDs.size(), 2u);
}

// Further inputs must neither count the beaten opponent a second time nor report a fault to the
// screen.
TEST(BattleMoves, TapsAfterTheEndAreIgnored) {
    World world;
    world.SetOpponents({Fighter("A", 600, 50)});
    Game game(world, {Fighter("Hero", 1000, 100)});
    ASSERT_TRUE(game.SetUp());
    game.Start();
    game.Do("k");
    ASSERT_EQ(game.Battle.CurrentGameState, GameState::Wingame);
    game.Do("nnh");
    EXPECT_EQ(game.Battle.DefeatedOpponents.size(), 1u);
    EXPECT_TRUE(game.screen.Faults.empty());
}

// With the rules of a newer version a battle that is played again may end earlier.
TEST(BattleResume, RecordedMovesAfterTheEndAreIgnored) {
    World world;
    world.SetOpponents({Fighter("A", 600, 50)});
    Game game(world, {Fighter("Hero", 1000, 100)});
    ASSERT_TRUE(game.SetUp());
    game.Start();
    game.Do("k");
    BattleSession session = *game.Battle.CurrentSession;
    // Slot 4 is on the board, so the move could be played in a running battle. It has to be passed
    // over because the battle is won, and must not lead to a restart as a slot outside the board
    // does.
    session.GameActions.push_back({.Type = GameActionType::BattleMatrixMove, .Value1 = 4});
    game.Battle.ResumeSinglePlayerBattleSession(session, game.host.Team, game.host.Stream, true);
    EXPECT_EQ(game.Battle.CurrentGameState, GameState::Wingame);
    EXPECT_EQ(game.Battle.DefeatedOpponents.size(), 1u);
}

}  // namespace
}  // namespace sorvane
