/*
 * Picks what is put before the player: actions, job offers, books and quests. It works in two
 * stages, first gathering everything the character is eligible for and then drawing a limited
 * number from it. Work, books and quests are drawn by weight, general actions with equal chances.
 * The draws take their numbers from the generator passed in, so adding, dropping or reordering one
 * changes all that follow from the same generator. The lists hold ids, not rows, except that a job
 * offer pairs a company with a rank.
 */
#include "simulation/Selections.h"

#include <algorithm>
#include <numeric>

#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "foundation/RuleError.h"
#include "model/BookData.h"
#include "model/CompanyData.h"
#include "model/GameData.h"
#include "model/GameRandom.h"
#include "model/GameValues.h"
#include "model/GeneralActionData.h"
#include "model/QuestData.h"
#include "model/WorkHardAction.h"
#include "simulation/Events.h"
#include "simulation/Requirements.h"

namespace sorvane::GameSystem {

namespace {

// Work and general actions are different row types, and the template needs nothing of them but a
// Requirement. The ids keep the order of the table.
template <class Action>
std::vector<int> EligibleActions(const GameData& gameData, const GameTable<Action>& actions, const CharData& charData) {
    std::vector<int> ids;
    for (const auto& [id, action] : actions)
        if (PassGeneralEventRequirement(gameData, charData, action->Requirement)) ids.push_back(id);
    return ids;
}

int TotalOf(const std::vector<ObjWeight>& weights) {
    return std::accumulate(weights.begin(), weights.end(), 0, [](int sum, const ObjWeight& entry) { return sum + entry.Weight; });
}

// So many draws by weight; what is drawn leaves the list. The last unit of weight is never drawn, and a list
// without any makes the draw fail.
std::vector<int> DrawByWeight(std::vector<ObjWeight> weights, int count, GameRandom& random) {
    // Kept in step with the list by hand: each entry drawn takes its weight off, so the next draw
    // covers just what is left.
    int total = TotalOf(weights);
    std::vector<int> drawn;
    drawn.reserve(static_cast<size_t>(count));
    for (int draw = 0; draw < count; ++draw) {
        // The number is walked down through the entries. With weights 5, 3 and 2, a 6 passes the
        // first, leaves 1 and lands on the second.
        int rest = random.Next(0, total - 1);
        for (auto entry = weights.begin(); entry != weights.end(); ++entry) {
            if (rest < entry->Weight) {
                drawn.push_back(entry->ObjID);
                // The weight has to be read before the entry is erased. Erasing also ends the use
                // of the iterator, so the break must follow at once.
                total -= entry->Weight;
                weights.erase(entry);
                break;
            }
            rest -= entry->Weight;
        }
    }
    return drawn;
}

// From rank 3 on, the industry of the company decides which work comes up.
int WorkHardWeight(const WorkHardAction& action, const CompanyData& company, int jobRank) {
    if (jobRank < 3) return action.EncounterRate;
    const int mod = GameValues::GetHardWorkActionWeightMod(company.Industry, action.ActionType);
    // This comes to the modifier times the encounter rate, so 150 and 10 give about 1500, where
    // below rank 3 the weight would be 10. The different scale does no harm, since one list is
    // weighted for a single rank. Rounding up keeps a small positive weight from becoming 0.
    return CeilToInt(static_cast<float>(mod) * 0.01f * static_cast<float>(action.EncounterRate) * 100.f);
}

std::vector<ObjWeight> QuestWeights(const GameData& gameData, const CharData& charData) {
    std::vector<ObjWeight> weights;
    for (const auto& [id, quest] : *gameData.QuestDict) {
        // Quests under way are left out. Completed ones are not, unless their own requirements
        // rule them out.
        const bool isOngoing = std::ranges::count(charData.OngoingQuest, id, &QuestRecord::QuestID) > 0;
        if (!isOngoing && PassGeneralEventRequirements(gameData, charData, quest->Requirements))
            weights.push_back({id, quest->EncounterRate});
    }
    return weights;
}

std::vector<int> IdsOf(const std::vector<ObjWeight>& weights) {
    std::vector<int> ids;
    for (const ObjWeight& entry : weights) ids.push_back(entry.ObjID);
    return ids;
}

// The rank that a company offers: most often the applicant's own.
int DrawOfferedRank(const CompanyData& company, int jobRank, GameRandom& random) {
    // An applicant at rank 4, with a company that spans ranks 3 to 5, gets ranks 3, 4 and 5 with
    // weights 20, 50 and 20, out of a total of 90.
    std::vector<ObjWeight> ranks;
    if (jobRank - 2 >= company.StartJobRank) ranks.push_back({jobRank - 2, 5});
    if (jobRank - 1 >= company.StartJobRank) ranks.push_back({jobRank - 1, 20});
    // The rank held goes in without a check against the company's range, so the list cannot be
    // empty.
    ranks.push_back({jobRank, 50});
    if (jobRank + 1 <= company.MaxJobRank) ranks.push_back({jobRank + 1, 20});
    if (jobRank + 2 <= company.MaxJobRank) ranks.push_back({jobRank + 2, 5});
    // With a single rank there is nothing to decide, and no number is taken from the generator.
    return ranks.size() == 1 ? jobRank : SelectEventFromWeightList(ranks, TotalOf(ranks), random);
}

}  // namespace

OrderedMap<ActionType, std::vector<int>> GetNewTurnActionOptions(const CharData& charData, const GameData& gameData) {
    OrderedMap<ActionType, std::vector<int>> options;
    options[ActionType::WorkHard] = GetWorkHardOptions(gameData, *gameData.WorkHardActions, charData);
    // Each entry pairs an action type with a member pointer to its table in the game data. Work
    // isn't among them, because its rows have another type, and so is handled on its own.
    for (const auto& [type, actions] : GameData::GeneralActionKinds)
        options[type] = GetGeneralActionOptions(gameData, *(gameData.*actions), charData);
    return options;
}

std::vector<int> GetActionOption(const GameData& gameData, const CharData& charData, ActionType actionType) {
    if (actionType == ActionType::WorkHard) return GetWorkHardOptions(gameData, *gameData.WorkHardActions, charData);
    for (const auto& [type, actions] : GameData::GeneralActionKinds)
        if (type == actionType) return GetGeneralActionOptions(gameData, *(gameData.*actions), charData);
    // A type without a table of its own has no options.
    return {};
}

std::vector<int> GetWorkHardOptions(const GameData& gameData, const GameTable<WorkHardAction>& actionList, const CharData& charData) {
    return EligibleActions(gameData, actionList, charData);
}

std::vector<int> GetGeneralActionOptions(const GameData& gameData, const GameTable<GeneralActionData>& actionList,
                                         const CharData& charData) {
    return EligibleActions(gameData, actionList, charData);
}

OrderedMap<ActionType, std::vector<int>> GetNewTurnActionSelection(const OrderedMap<ActionType, std::vector<int>>& actionOptionDict,
                                                                   const CharData& charData, GameRandom& actionSelectionRandomer,
                                                                   const GameData& gameData) {
    OrderedMap<ActionType, std::vector<int>> selection;
    // The options must hold a list for work and for each general kind, as GetNewTurnActionOptions
    // provides, since they are fetched with at. Work draws first and the others follow in the
    // order of the kinds, all from one generator.
    selection[ActionType::WorkHard] =
        GetWorkHardSelection(gameData, actionOptionDict.at(ActionType::WorkHard), charData, actionSelectionRandomer);
    for (const auto& [type, actions] : GameData::GeneralActionKinds)
        selection[type] = RandomSelection(actionOptionDict.at(type), GetSelectableActionCount(type, charData), actionSelectionRandomer);
    return selection;
}

std::vector<int> GetWorkHardSelection(const GameData& data, const std::vector<int>& workhardOptions, const CharData& charData,
                                      GameRandom& actionRandomer, std::vector<int>* previousSelection) {
    const CompanyData* company = data.GetCompanyData(charData.CompanyID);
    // The industry of the company enters the weights, so without a valid company there is nothing
    // to draw by.
    if (!company) throw RuleError("Workhard selection failed: Invalid Company ID: " + ToText(charData.CompanyID));

    std::vector<ObjWeight> weights;
    weights.reserve(workhardOptions.size());
    // An id without a row in the table is passed over.
    for (int id : workhardOptions)
        if (const WorkHardAction* action = data.GetWorkHardAction(id))
            weights.push_back({id, WorkHardWeight(*action, *company, charData.JobRank)});

    // On a refresh one of the earlier choices is barred, so that the new selection can't repeat
    // the old one in full. This is done only with more candidates than slots, so enough remain
    // after the removal.
    if (previousSelection && !previousSelection->empty() && weights.size() > GameValues::WorkHardSelectionCount) {
        const int count = static_cast<int>(previousSelection->size());
        const auto excluded = previousSelection->begin() + (count == 1 ? 0 : actionRandomer.Next(0, count));
        const auto entry = std::ranges::find(weights, *excluded, &ObjWeight::ObjID);
        if (entry != weights.end()) weights.erase(entry);
        // The barred id also leaves the caller's list, so a further refresh with that list bars a
        // different one. The new selection isn't written back to it. This comes last because
        // erasing invalidates the iterator read above.
        previousSelection->erase(excluded);
    }
    return DrawByWeight(std::move(weights), GameValues::WorkHardSelectionCount, actionRandomer);
}

std::vector<int> RandomSelection(const std::vector<int>& sourceList, int selectionCount, GameRandom& randomer,
                                 const std::vector<int>& previousSelection) {
    // If everything fits, the list is returned whole and in its order, without touching the
    // generator. The previous selection has no effect then.
    if (selectionCount >= static_cast<int>(sourceList.size())) return sourceList;
    std::vector<int> left = sourceList;
    // One earlier choice is barred here too, but the previous selection is left unchanged: with 4
    // choices for 3 slots, the other 3 make up the result.
    if (!previousSelection.empty() && IsRefreshAvaliable(left, selectionCount, 1)) {
        const int count = static_cast<int>(previousSelection.size());
        const int excluded = previousSelection[count == 1 ? 0 : randomer.Next(0, count)];
        const auto entry = std::ranges::find(left, excluded);
        if (entry != left.end()) left.erase(entry);
    }
    std::vector<int> selection;
    for (int draw = 0; draw < selectionCount; ++draw) {
        // The upper bound is exclusive and the list shrinks with each draw, so an entry comes up
        // once at most, and those left have equal chances.
        const auto drawn = left.begin() + randomer.Next(0, static_cast<int>(left.size()));
        selection.push_back(*drawn);
        left.erase(drawn);
    }
    return selection;
}

int GetSelectableActionCount(ActionType type, const CharData& charData) {
    switch (type) {
        case ActionType::WorkHard: return GameValues::WorkHardSelectionCount;
        // Each general kind starts from one choice, and a different ability adds more to each.
        case ActionType::Slackoff: return GetAbilityBonusSelectionCount(charData.CreativityCurrent()) + 1;
        case ActionType::Socialize: return GetAbilityBonusSelectionCount(charData.CommunicationsCurrent()) + 1;
        case ActionType::Mediation: return GetAbilityBonusSelectionCount(charData.LogicCurrent()) + 1;
        case ActionType::TakeLeave: return GetAbilityBonusSelectionCount(charData.SmartnessCurrent()) + 1;
        case ActionType::Leisure: return GetAbilityBonusSelectionCount(charData.SolvingCurrent()) + 1;
        default: return 1;
    }
}

// Whole division, so only full multiples of the factor count: if it were 50, levels 0 to 49 would
// add nothing and 120 would add 2.
int GetAbilityBonusSelectionCount(int ability) { return ability / GameValues::GeneralActionSelectionAccountAbilityFactor; }

// With 4 slots and a minimum difference of 1, 5 choices are enough and 4 are not.
bool IsRefreshAvaliable(const std::vector<int>& validChoices, int slotCount, int minimumDifference) {
    return static_cast<int>(validChoices.size()) >= slotCount + minimumDifference;
}

int GetOfficeValidActions(const CharData& /*charData*/, int /*Progress*/, bool& needTutorial) {
    needTutorial = false;
    return 7;
}

std::vector<ValuePair> GetJobChangeOptions(const std::vector<const CompanyData*>& companyList, const CharData& charData,
                                           GameRandom& selectionRandomer) {
    // One offer is always possible, and every 30 levels of job hopper allow another, up to four:
    // level 65 gives 3.
    const size_t capacity = static_cast<size_t>(Clamp(charData.JobHopperCurrent() / 30, 0, 3)) + 1;
    std::vector<ValuePair> offers;
    for (const CompanyData* company : companyList) {
        // The current company is left out, and so is one whose entry ranks don't include the rank
        // held now. It is this rank that is tested, not the one offered.
        if (company->CompanyID == charData.CompanyID || charData.JobRank < company->EntryJobRankMin ||
            charData.JobRank > company->EntryJobRankMax)
            continue;
        // The rank is drawn for each suitable company, even if its offer is dropped below.
        offers.push_back({company->CompanyID, DrawOfferedRank(*company, charData.JobRank, selectionRandomer)});
    }
    if (offers.size() <= capacity) return offers;

    std::vector<ValuePair> selection;
    // There are more offers than places at this point, so at least two are left at every draw and
    // the range below is never empty.
    while (selection.size() < capacity) {
        // The offer that stands last is never taken.
        const auto drawn = offers.begin() + selectionRandomer.Next(0, static_cast<int>(offers.size()) - 1);
        selection.push_back(*drawn);
        offers.erase(drawn);
    }
    return selection;
}

std::vector<int> GetBookOptions(const GameTable<BookData>& bookList, const CharData& charData, GameRandom& actionRandomer) {
    std::vector<ObjWeight> weights;
    for (const auto& [id, book] : bookList)
        if (!book->IsUnique || !charData.UniqueBooks.contains(id)) weights.push_back({id, book->EncounterRate});
    return DrawByWeight(std::move(weights), GameValues::BookSelectionCount, actionRandomer);
}

std::vector<int> GetQuestSelections(const CharData& charData, GameRandom& actionRandomer, const GameData& gameData) {
    std::vector<ObjWeight> weights = QuestWeights(gameData, charData);
    // When the quests fit, all are offered in table order. This also keeps the weighted draw from
    // running out of entries.
    if (weights.size() <= GameValues::QuestSelectionCount) return IdsOf(weights);
    return DrawByWeight(std::move(weights), GameValues::QuestSelectionCount, actionRandomer);
}

// All quests open to the character, without any limit or draw.
std::vector<int> GetQuestOption(const GameData& gameData, const CharData& charData) { return IdsOf(QuestWeights(gameData, charData)); }

}  // namespace sorvane::GameSystem
