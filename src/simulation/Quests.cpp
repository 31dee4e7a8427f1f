/*
 * Follows a character's quests from acceptance to reward or failure. Progress sits in the records
 * of OngoingQuest: the update functions add to it as actions, battles, leaves and value changes
 * are reported, and the check at the end of a day reads it. Two tables tie objectives to the
 * values that they count or must keep up. Completion and failure are not carried out here but
 * returned as value updates that hold the quest's ID, for the caller to execute.
 */
#include "simulation/Quests.h"

#include <algorithm>

#include "foundation/NumberText.h"
#include "foundation/RuleError.h"
#include "model/CombatCharData.h"
#include "model/GameData.h"
#include "model/Rewards.h"
#include "model/SystemErrorType.h"

namespace sorvane::GameSystem {

namespace {

using Objective = QuestObjectiveType;

// The changes of a value that an objective counts, and on which of its counters.
const struct CountedValue {
    // An objective may have two rows, as GainMoodHealth does; the update applies each row that
    // matches.
    Objective Type;
    CharValues Value;
    // Gains count by default, so a loss does not undo progress: +5 and then -3 leaves 5.
    ValueFilterType Filter = ValueFilterType::PositiveOnly;
    // The slot of QuestProgress that the row adds to. Slot 1 belongs to the second value of a
    // pair.
    size_t Counter = 0;
} kCountedValues[] = {
    {Objective::GainPerformance, CharValues::Performance},
    {Objective::GainCash, CharValues::Cash},
    {Objective::GainVeterancy, CharValues::Veterancy},
    {Objective::GainExp, CharValues::Exp},
    {Objective::SpendCash, CharValues::Cash, ValueFilterType::NegativeOnly},
    {Objective::SpendExp, CharValues::Exp, ValueFilterType::NegativeOnly},
    {Objective::GainMood, CharValues::Mood},
    {Objective::GainSpirit, CharValues::Spirit},
    {Objective::GainEncounter, CharValues::Encounter},
    {Objective::GainEvaluation, CharValues::Evaluation},
    {Objective::GainHealth, CharValues::Health},
    {Objective::GainMoodHealth, CharValues::Mood},
    {Objective::GainMoodHealth, CharValues::Health, ValueFilterType::PositiveOnly, 1},
    {Objective::GainMoodSpirit, CharValues::Mood},
    {Objective::GainMoodSpirit, CharValues::Spirit, ValueFilterType::PositiveOnly, 1},
    {Objective::GainSpiritHealth, CharValues::Spirit},
    {Objective::GainSpiritHealth, CharValues::Health, ValueFilterType::PositiveOnly, 1},
};

// The index that an objective wants to stay up.
const struct MaintainedIndex {
    // IsFullDurationQuest reads this table as well, so a new row also makes its objective one that
    // is won by lasting.
    Objective Type;
    // The reading is held against the quest's ObjectiveValue, the lowest one that is allowed.
    int (CharData::*Current)() const;
} kMaintainedIndices[] = {
    {Objective::MaintainMood, &CharData::CurrentMood},
    {Objective::MaintainHealth, &CharData::CurrentHealth},
    {Objective::MaintainSpirit, &CharData::CurrentSpirit},
    {Objective::MaintainEncounter, &CharData::CurrentEncounter},
};

// Has to agree with the rows of kCountedValues that use slot 1, because it sets how many counters
// a new record gets.
bool HasTwoCounters(Objective type) {
    return type == Objective::GainMoodHealth || type == Objective::GainMoodSpirit || type == Objective::GainSpiritHealth;
}

const QuestData& QuestOf(const GameData& gameData, const QuestRecord& record) {
    const QuestData* quest = gameData.GetQuestData(record.QuestID);
    if (!quest) throw RuleError("Invalid ongoing Quest ID " + ToText(record.QuestID));
    return *quest;
}

// Adds the slot, filled with zero, when the record does not have it yet.
void Count(QuestRecord& record, int amount, size_t counter = 0) {
    if (record.QuestProgress.size() <= counter) record.QuestProgress.resize(counter + 1);
    record.QuestProgress[counter] += amount;
}

// A missing slot reads as 0, in step with Count, which creates slots on demand.
int ProgressOf(const QuestRecord& record, size_t counter = 0) {
    return counter < record.QuestProgress.size() ? record.QuestProgress[counter] : 0;
}

SystemAction OneUpdate(CharValues type, int value) { return {SystemActionType::ValueUpdate, std::vector<ValueUpdate>{{type, value, {}}}}; }

}  // namespace

// Changes the character's lists at once but leaves the price as an action for the caller. The
// number of quests is not tested here, so ErrorCheckPartakeQuest has to be asked first.
std::vector<SystemAction> GetPartakeQuestActions(CharData& charData, const QuestData& quest) {
    const auto offer = std::ranges::find(charData.QuestSelection, quest.QuestID);
    if (offer != charData.QuestSelection.end()) charData.QuestSelection.erase(offer);
    // The counters start at zero. The day stored here is the one from which the time limit runs.
    charData.OngoingQuest.push_back({quest.QuestID, charData.DayElapsed, std::vector<int>(HasTwoCounters(quest.QuestType) ? 2 : 1)});
    return {OneUpdate(CharValues::Exp, -quest.ExpCost)};
}

std::optional<SystemAction> ErrorCheckPartakeQuest(const CharData& charData) {
    // Two ongoing quests leave room for one more; at three the error is returned.
    if (charData.OngoingQuest.size() < 3) return std::nullopt;
    return SystemAction{SystemActionType::ErrorLog, static_cast<int>(SystemErrorType::Exceed_QuestCount)};
}

std::vector<SystemAction> ActionTakenQuestUpdate(const GameData& gameData, CharData& charData, ActionType actionType) {
    std::vector<SystemAction> actions;
    for (QuestRecord& record : charData.OngoingQuest) {
        const QuestData& quest = QuestOf(gameData, record);
        // The target is an action type only for the two objectives below. Others can get past this
        // test when their target is the same number, so the type still has to be checked.
        if (quest.QuestTargetID != static_cast<int>(actionType)) continue;
        if (quest.QuestType == Objective::AvoidActionTypeForDuration) actions.push_back(GetFailQuestAction(record.QuestID));
        if (quest.QuestType == Objective::PerformActionTypeCount) Count(record, 1);
    }
    return actions;
}

void TakeLeaveSuccessQuestUpdate(const GameData& gameData, CharData& charData) {
    for (QuestRecord& record : charData.OngoingQuest)
        if (QuestOf(gameData, record).QuestType == Objective::SuccessfulTakeLeaveCount) Count(record, 1);
}

void BattleResolutionQuestUpdate(const GameData& gameData, CharData& charData, const std::vector<EnemyKillRecord>& opponentsDefeated) {
    for (QuestRecord& record : charData.OngoingQuest) {
        const QuestData& quest = QuestOf(gameData, record);
        switch (quest.QuestType) {
            case Objective::BattleParticipationCount: Count(record, 1); break;
            case Objective::DefeatOpponentID:
                // Adds one per battle at most, however often the opponent is in the list. The
                // star-grade objective below adds one for each entry that qualifies.
                if (std::ranges::count(opponentsDefeated, quest.QuestTargetID, &EnemyKillRecord::ID) > 0) Count(record, 1);
                break;
            case Objective::DefeatOpponent_TargetStarGrade:
                for (const EnemyKillRecord& defeated : opponentsDefeated) {
                    const CombatCharData* opponent = gameData.GetNPCCombatant(defeated.ID);
                    // A target of 3 takes opponents of 3 stars and more. An ID without combat data
                    // is passed over.
                    if (opponent && opponent->StarGrade >= static_cast<float>(quest.QuestTargetID)) Count(record, 1);
                }
                break;
            default: break;
        }
    }
}

// Expects the values to be changed already: the counters go by the list of updates, but the upkeep
// test reads the character's current values.
std::vector<SystemAction> OnEndOfValueChangeQuestUpdates(const GameData& gameData, CharData& charData,
                                                         const std::vector<ValueUpdate>& valueUpdates) {
    std::vector<SystemAction> actions;
    for (QuestRecord& record : charData.OngoingQuest) {
        const QuestData& quest = QuestOf(gameData, record);
        // For GainMoodHealth, mood +4 and health +2 add 4 to slot 0 and 2 to slot 1.
        for (const CountedValue& counted : kCountedValues)
            if (counted.Type == quest.QuestType)
                Count(record, FilterValueUpdates(valueUpdates, counted.Value, counted.Filter), counted.Counter);
        // A reading equal to ObjectiveValue still holds; the quest fails only below it.
        for (const MaintainedIndex& index : kMaintainedIndices)
            if (index.Type == quest.QuestType && (charData.*index.Current)() < quest.ObjectiveValue)
                actions.push_back(GetFailQuestAction(record.QuestID));
    }
    return actions;
}

// Only reads the character, so the records stay as they are until the caller executes the actions.
std::vector<SystemAction> DayConclusionQuestUpdate(const GameData& gameData, const CharData& charData) {
    std::vector<SystemAction> actions;
    for (const QuestRecord& record : charData.OngoingQuest) {
        const QuestData& quest = QuestOf(gameData, record);
        const bool isFullDuration = IsFullDurationQuest(quest);
        // A quest taken on day 10 with a limit of 7 runs out at the conclusion of day 17.
        const bool isTimeUp = charData.DayElapsed - record.DayAcquired == quest.QuestTimeLimit;
        // The last day wins a quest of lasting. For the others the objective is tested before the
        // time, so reaching it on the last day still earns the reward.
        const bool isComplete =
            isFullDuration ? isTimeUp : HasFulfilQuestObjective(charData, quest.QuestType, quest.ObjectiveValue, record);
        if (isComplete) {
            const std::vector<SystemAction> rewards = GetQuestRewardActions(record.QuestID, quest.Rewards);
            actions.insert(actions.end(), rewards.begin(), rewards.end());
        } else if (isTimeUp) {
            actions.push_back(GetFailQuestAction(record.QuestID));
        }
    }
    return actions;
}

bool HasFulfilQuestObjective(const CharData& charData, QuestObjectiveType objectiveType, int objectiveValue,
                             const QuestRecord& questRecord) {
    switch (objectiveType) {
        case Objective::None: return true;
        case Objective::BattleParticipationCount:
        case Objective::DefeatOpponent_TargetStarGrade:
        case Objective::DefeatOpponentID:
        case Objective::ExploreSpecificRegionCount:
        case Objective::PerformActionTypeCount:
        case Objective::SuccessfulTakeLeaveCount:
        case Objective::MaintainMood:
        case Objective::MaintainHealth:
        case Objective::MaintainSpirit:
        case Objective::MaintainEncounter:
        case Objective::GainPerformance:
        case Objective::GainCash:
        case Objective::GainVeterancy:
        case Objective::GainExp:
        case Objective::SpendCash:
        case Objective::SpendExp:
        case Objective::GainMood:
        case Objective::GainSpirit:
        case Objective::GainEncounter:
        case Objective::GainEvaluation:
        case Objective::GainHealth: return ProgressOf(questRecord) >= objectiveValue;
        case Objective::GainMoodHealth:
        case Objective::GainMoodSpirit:
        // Both counters have to reach the goal, so the lower one decides: 8 and 3 are not enough
        // for a goal of 5.
        case Objective::GainSpiritHealth: return std::min(ProgressOf(questRecord), ProgressOf(questRecord, 1)) >= objectiveValue;
        // This and the next objective go by the character's usage at the moment of asking, not by
        // a counter.
        case Objective::AbilityCapacityUsage: return charData.AbilityUsageCurrent() >= objectiveValue;
        case Objective::CombatSkillCapacityUsage: return charData.CombatSkillUsage() >= objectiveValue;
        // AvoidActionTypeForDuration ends up here; DayConclusionQuestUpdate settles it by time
        // instead.
        default: return false;
    }
}

// The avoided action is named apart because it watches no index and so has no row in the table.
bool IsFullDurationQuest(const QuestData& quest) {
    return quest.QuestType == Objective::AvoidActionTypeForDuration ||
           std::ranges::count(kMaintainedIndices, quest.QuestType, &MaintainedIndex::Type) > 0;
}

// The value of the update is the quest's ID, not an amount. ExtractFailQuestActions finds these
// entries by their type.
SystemAction GetFailQuestAction(int questID) { return OneUpdate(CharValues::QuestExpired, questID); }

std::vector<SystemAction> GetQuestRewardActions(int questID, const std::vector<CharReward>& rewards) {
    std::vector<SystemAction> extras;
    // Also fills extras with the rewards that are not value updates, so it must run before the
    // list is put together.
    std::vector<ValueUpdate> updates = ProcessReward(rewards, extras);
    // The completion goes ahead of the rewards that it earns.
    std::vector<SystemAction> actions = {OneUpdate(CharValues::QuestCompleted, questID),
                                         {SystemActionType::ValueUpdate, std::move(updates)}};
    actions.insert(actions.end(), extras.begin(), extras.end());
    return actions;
}

std::vector<ValueUpdate> ExtractFailQuestActions(std::vector<ValueUpdate>& input) {
    std::vector<ValueUpdate> failures;
    // Goes backwards, so an erase moves only entries that were already looked at. From mood,
    // failure 7, cash, failure 9 it returns failures 9 and 7 and leaves mood and cash in their
    // order.
    for (size_t i = input.size(); i-- > 0;) {
        if (input[i].Type != CharValues::QuestExpired) continue;
        failures.push_back(std::move(input[i]));
        input.erase(input.begin() + static_cast<std::ptrdiff_t>(i));
    }
    return failures;
}

int FilterValueUpdates(const std::vector<ValueUpdate>& valueUpdates, CharValues targetValueType, ValueFilterType filterType) {
    int sum = 0;
    for (const ValueUpdate& update : valueUpdates) {
        if (update.Type != targetValueType) continue;
        // For +5, -3 and +2, Any gives 4, PositiveOnly 7 and NegativeOnly 3. Spending can thus
        // count upwards like a gain.
        switch (filterType) {
            case ValueFilterType::Any: sum += update.Value; break;
            case ValueFilterType::PositiveOnly: sum += std::max(0, update.Value); break;
            case ValueFilterType::NegativeOnly: sum += std::max(0, -update.Value); break;
        }
    }
    return sum;
}

}  // namespace sorvane::GameSystem
