/*
 * Works out what battles and tournaments give and take, as lists of system actions. The character
 * is only read here, so nothing happens until the caller executes the actions. Battle rewards
 * scale fixed amounts from GameValues by talents and statuses, while entry fees and prizes come
 * from the tournament's row in the tables. Whether a tournament is open or over depends on one
 * value of the character, chosen by the prerequisite type.
 */
#include "simulation/BattleRewards.h"

#include <optional>

#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "foundation/RuleError.h"
#include "model/CombatCharData.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/Rewards.h"
#include "model/TournamentData.h"
#include "simulation/SystemActions.h"

namespace sorvane::GameSystem {

namespace {

const TournamentData& TournamentOf(const GameData& gameData, int tournamentID) {
    const TournamentData* tournament = gameData.GetTournament(tournamentID);
    if (!tournament) throw RuleError("Invalid tournament ID: " + ToText(tournamentID));
    return *tournament;
}

// What statuses of an operation add to the next change of a value, as a fraction.
float StatusBonus(const GameData& gameData, const CharData& charData, CharStatus::Operation operation, CharValues value) {
    float bonus = 0;
    for (const CharStatusEntry& entry : charData.CharStatus) {
        // The operation compared is the one stored with the character's entry. An entry whose
        // status is not in the tables adds nothing.
        const CharStatus* status = entry.Operation == operation ? gameData.GetCharStatus(entry.StatusID) : nullptr;
        if (!status) continue;
        // Effects are percent points and add up: 15 and 10 on the same value give 0.25.
        for (const ValuePair& effect : status->EffectValues)
            if (effect.SubjectID == static_cast<int>(value)) bonus += static_cast<float>(effect.Value) * 0.01f;
    }
    return bonus;
}

// Adds up the experience of the opponents, where a repeated ID counts each time and an unknown one
// not at all, and scales the sum by one common factor.
int BattleExp(const GameData& gameData, const CharData& charData, const std::vector<EnemyKillRecord>& defeated) {
    int exp = 0;
    for (const EnemyKillRecord& record : defeated)
        if (const CombatCharData* opponent = gameData.GetNPCCombatant(record.ID)) exp += opponent->Exp;
    const float status = StatusBonus(gameData, charData, CharStatus::Operation::StatNextGainMod, CharValues::Exp);
    const float lore = GameValues::GetBattleExpCombatLoreMod(charData.CombatLoreCurrent()) * 0.01f;
    const float insight = static_cast<float>(charData.InsightCurrent()) * 0.01f;
    // The bonuses are added, not multiplied with each other. The order of the additions can change
    // the last bit of the float, which the floor below can turn into a whole hundredth.
    const float factor = status + (lore + ((charData.TalentMods.BattleExpRewardMod + 1.f) + insight));
    // The factor is cut to whole hundredths before it is applied: 1.357 counts as 1.35, so 200
    // experience become 270.
    return RoundHalfToEven(std::floor(factor * 100.f) * 0.01f * static_cast<float>(exp));
}

// The value of the character that opens and closes a tournament. None is below every number.
std::optional<int> PrerequisiteOf(const CharData& charData, TournamentPrerequisiteType type) {
    switch (type) {
        case TournamentPrerequisiteType::DayElapsed: return charData.DayElapsed;
        case TournamentPrerequisiteType::JobRank: return charData.JobRank;
        case TournamentPrerequisiteType::Veterancy: return charData.Veterancy;
        default: return std::nullopt;
    }
}

}  // namespace

std::vector<SystemAction> GetSinglePlayerBattleRewards(const GameData& gameData, const CharData& charData,
                                                       const std::vector<EnemyKillRecord>& enemyKillRecords, bool hasWinGame,
                                                       const BattleResult& battleResult) {
    const int mood = hasWinGame ? GameValues::BattleWinGameMoodReward : GameValues::BattleLoseGameMoodReward;
    // Statuses and talents act as one sum: 0.2 from statuses and -0.1 from talents scale the
    // penalty by 1.1.
    const float healthFactor = StatusBonus(gameData, charData, CharStatus::Operation::StatNextLossMod, CharValues::Health) +
                               (charData.TalentMods.BattleHealthPenaltyMod + 1.f);
    const int healthPenalty =
        GameValues::BattleEndHealthPenalty(static_cast<float>(battleResult.HPRemain), static_cast<float>(battleResult.HPMax));

    // Fractions are rounded down, not towards zero, so 7.5 becomes 7 and -7.5 becomes -8.
    std::vector<ValueUpdate> updates = {
        {CharValues::Veterancy, GameValues::BattleVeterancyReward, {}},
        {CharValues::Mood, FloorToInt(static_cast<float>(mood) * (charData.TalentMods.BattleMoodRewardMod + 1.f)), {}},
        {CharValues::Health, FloorToInt(healthFactor * static_cast<float>(healthPenalty)), {}},
    };
    if (hasWinGame) updates.push_back({CharValues::Exp, BattleExp(gameData, charData, enemyKillRecords), {}});
    return {{SystemActionType::ValueUpdate, std::move(updates)}};
}

std::vector<SystemAction> GetTournamentStartActions(const GameData& gameData, int tournamentID) {
    return {UpdateCashAction(-TournamentOf(gameData, tournamentID).EntryFee)};
}

std::vector<SystemAction> GetTournamentWinningResolution(const GameData& gameData, int tournamentID, bool isWin) {
    std::vector<SystemAction> actions;
    std::vector<ValueUpdate> updates = {{CharValues::Veterancy, GameValues::BattleVeterancyReward, {}}};
    // A loss brings the veterancy alone and does not look the tournament up, so here an unknown ID
    // throws only after a win.
    if (isWin) {
        const TournamentData& tournament = TournamentOf(gameData, tournamentID);
        updates.push_back({CharValues::TournamentRecord, tournamentID, {}});
        updates.push_back({CharValues::Cash, tournament.TournamentPrizeMoney, {}});
        // ProcessReward also gets the action list, so anything it adds there stands ahead of the
        // value update that is appended last.
        const std::vector<ValueUpdate> prizes = ProcessReward(tournament.TournamentPrizeItems, actions);
        updates.insert(updates.end(), prizes.begin(), prizes.end());
    }
    actions.push_back({SystemActionType::ValueUpdate, std::move(updates)});
    return actions;
}

// A prerequisite type that PrerequisiteOf does not handle, other than None, gives an empty value,
// so such a tournament never begins.
bool HasTournamentBegin(const CharData& charData, const TournamentData& tournament) {
    return tournament.PrerequisiteType == TournamentPrerequisiteType::None ||
           PrerequisiteOf(charData, tournament.PrerequisiteType) >= tournament.PrerequisiteValue;
}

// The limit itself is still in time: with a DQValue of 30 on DayElapsed, day 30 is open and day 31
// is closed. A DQValue of -1 means no limit, and without a prerequisite there is no value to
// compare, so the tournament never expires.
bool HasTournamentExpired(const CharData& charData, const TournamentData& tournament) {
    return tournament.DQValue != -1 && PrerequisiteOf(charData, tournament.PrerequisiteType) > tournament.DQValue;
}

}  // namespace sorvane::GameSystem
