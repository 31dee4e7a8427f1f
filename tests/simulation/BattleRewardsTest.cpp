/*
 * Checks what battles and tournaments give and cost, and when a tournament is open. The tests add
 * rows to Tables, turn them into a GameData with Build, and pass that to the rule functions,
 * together with charData for battles. The resulting actions are reduced to value updates and
 * compared as whole lists, so the order of updates counts as well as their amounts.
 */
#include "simulation/BattleRewards.h"

#include "DayTables.h"
#include "foundation/RuleError.h"
#include "model/CombatCharData.h"
#include "model/TournamentData.h"

namespace sorvane {

using namespace GameSystem;
using Operation = CharStatus::Operation;

class BattleRewards : public DayRules {};

TEST_F(BattleRewards, OfABattle) {
    CombatCharData hundred, two;
    hundred.CombatantID = 1;
    hundred.Exp = 100;
    two.CombatantID = 2;
    two.Exp = 2;
    Add(Tables.NPC, &CombatCharData::CombatantID, {hundred, two});
    constexpr int exp = static_cast<int>(CharValues::Exp), health = static_cast<int>(CharValues::Health);
    // The two entries for experience add up to 20. The health entry belongs to gains, so it must
    // leave the loss of health in the last row alone.
    AddStatus(5, Operation::StatNextGainMod, {{exp, 10}, {exp, 10}, {health, 50}});
    AddStatus(6, Operation::StatNextLossMod, {{health, 50}});
    const GameData gameData = Build();

    // Bonuses to experience are added together before they apply: on 100, insight 10 and combat
    // lore 40 give 130, and a talent of 0.2 makes it 150, not 156. Fractions are dropped, so 2
    // with insight 25 is 2.5 and gives 2. Enemy 99 isn't among the combatants added above and
    // brings nothing. Status 6 raises a loss of 20 health by half, to 30.
    const struct {
        const char* name;
        std::vector<EnemyKillRecord> defeated;
        int insight, combatLore;
        float expMod;
        int healthLeft;
        std::vector<CharStatusEntry> statuses;
        float moodMod;
        bool hasWon;
        int mood, health, exp;
    } cases[] = {
        {"lost", {{.ID = 1}}, 5, 0, 0, 0, {}, 0, false, 20, -50, 0},
        // 105 in double precision.
        {"single precision", {{.ID = 1}, {.ID = 99}}, 5, 0, 0, 100, {}, 0, true, 40, 0, 104},
        {"half an experience", {{.ID = 2}}, 25, 0, 0, 50, {}, 0.25f, true, 50, -20, 2},
        {"with combat lore", {{.ID = 1}}, 10, 40, 0, 100, {}, 0, true, 40, 0, 130},
        {"with a talent for it", {{.ID = 1}}, 10, 40, 0.2f, 100, {}, 0, true, 40, 0, 150},
        {"with statuses",
         {{.ID = 1}},
         5,
         0,
         0,
         50,
         {{.StatusID = 5, .Operation = Operation::StatNextGainMod}, {.StatusID = 6, .Operation = Operation::StatNextLossMod}},
         0,
         true,
         40,
         -30,
         125},
    };
    for (const auto& c : cases) {
        // Every field that the rows vary is set anew each time, as charData is shared by all of
        // them.
        charData.Insight = c.insight;
        charData.CombatLore = c.combatLore;
        charData.TalentMods.BattleExpRewardMod = c.expMod;
        charData.CharStatus = c.statuses;
        charData.TalentMods.BattleMoodRewardMod = c.moodMod;
        BattleResult result;
        result.HPRemain = c.healthLeft;
        result.HPMax = 100;
        std::vector<ValueUpdate> expected = {
            {CharValues::Veterancy, 1, {}}, {CharValues::Mood, c.mood, {}}, {CharValues::Health, c.health, {}}};
        // A lost battle still gives veterancy and mood, but has no experience entry at all, not
        // even one of 0.
        if (c.hasWon) expected.push_back({CharValues::Exp, c.exp, {}});
        EXPECT_EQ(UpdatesIn(GetSinglePlayerBattleRewards(gameData, charData, c.defeated, c.hasWon, result)), expected) << c.name;
    }
}

TEST_F(BattleRewards, OfATournament) {
    TournamentData cup;
    cup.TournamentID = 4;
    cup.EntryFee = 300;
    cup.TournamentPrizeMoney = 2000;
    cup.TournamentPrizeItems = {{GameRewardType::TempAttack, 5, 0}, {GameRewardType::Exp, 50, 0}};
    Add(Tables.Tournament, &TournamentData::TournamentID, {cup});
    const GameData gameData = Build();
    // The entry fee comes back as a negative change of cash, and an unknown tournament is an error
    // rather than free.
    EXPECT_EQ(UpdatesIn(GetTournamentStartActions(gameData, 4)), (std::vector<ValueUpdate>{{CharValues::Cash, -300, {}}}));
    EXPECT_THROW(GetTournamentStartActions(gameData, 5), RuleError);
    EXPECT_EQ(UpdatesIn(GetTournamentWinningResolution(gameData, 4, false)), (std::vector<ValueUpdate>{{CharValues::Veterancy, 1, {}}}));
    const std::vector<SystemAction> won = GetTournamentWinningResolution(gameData, 4, true);
    EXPECT_EQ(KindsOf(won), (std::vector{SystemActionType::TempValueUpdate, SystemActionType::ValueUpdate}));
    // The empty update stands where TempAttack is in the list of prizes, since that prize goes
    // into the separate TempValueUpdate action. The entries after it keep their places.
    EXPECT_EQ(UpdatesIn(won), (std::vector<ValueUpdate>{{CharValues::Veterancy, 1, {}},
                                                        {CharValues::TournamentRecord, 4, {}},
                                                        {CharValues::Cash, 2000, {}},
                                                        {},
                                                        {CharValues::Exp, 50, {}}}));
}

TEST_F(BattleRewards, TournamentsOpenAndClose) {
    using Type = TournamentPrerequisiteType;
    // Both limits are inclusive: with 10 and 30, rank 10 opens the tournament, rank 30 is still in
    // time and 31 is too late. A tournament that has closed still counts as begun, so callers need
    // both answers. An end of -1 means no end, None ignores the limits, and an unknown type never
    // opens.
    const struct {
        Type type;
        int from, until, jobRank;
        bool isOpen, isClosed;
    } cases[] = {
        {Type::JobRank, 10, 30, 9, false, false},      {Type::JobRank, 10, 30, 10, true, false}, {Type::JobRank, 10, 30, 30, true, false},
        {Type::JobRank, 10, 30, 31, true, true},       {Type::JobRank, 10, -1, 31, true, false}, {Type::None, 10, 5, 9, true, false},
        {static_cast<Type>(9), 0, 0, 9, false, false},
    };
    for (const auto& c : cases) {
        charData.JobRank = c.jobRank;
        const TournamentData tournament{.PrerequisiteType = c.type, .PrerequisiteValue = c.from, .DQValue = c.until};
        EXPECT_EQ(HasTournamentBegin(charData, tournament), c.isOpen) << c.jobRank;
        EXPECT_EQ(HasTournamentExpired(charData, tournament), c.isClosed) << c.jobRank;
    }
}

}  // namespace sorvane
