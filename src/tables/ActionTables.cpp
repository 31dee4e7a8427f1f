/*
 * Turns the text of the two action tables into rows. Both parsers describe their table as a list
 * of columns, each with an index, a name and the reader that fills a member. The work-hard table
 * hands its list to ReadRows, while the general one runs its own loop, because it must know an
 * action's type before it decides whether to keep the row.
 */
#include "model/GeneralActionData.h"
#include "model/WorkHardAction.h"
#include "tables/TableReader.h"

namespace sorvane {

using namespace cell;

std::vector<GeneralActionData> CSVReader::ParseGeneralActionsCSV(std::string input, ActionType type, const DroppedRowSink& dropped) {
    using R = GeneralActionData;
    // Column 2 is absent because the loop below reads it first. Readers may take several cells, so
    // the indexes have gaps: the requirement at 9 is followed by 13, and the rewards stand two
    // apart.
    static constexpr Column<R> GeneralActionColumn[] = {
        {0, "ActionID", Int<&R::ActionID>},
        {1, "SpriteID", Int<&R::SpriteID>},
        {3, "ActionName", Text<&R::ActionName>},
        {4, "StarGrade", Int<&R::StarGrade>},
        {5, "Description", Text<&R::Description>},
        {6, "RewardText", Text<&R::RewardText>},
        {7, "GreatSuccessText", Text<&R::GreatSuccessText>},
        {8, "RequirementText", Text<&R::RequriementText>},
        {9, "Requirement", Requirement<&R::Requirement>},
        {13, "GreatSuccessRate", Int<&R::GreatSuccessRate>},
        {14, "Reward1", Reward<&R::Reward>},
        {16, "Reward2", Reward<&R::Reward>},
        {18, "Reward3", Reward<&R::Reward>},
        {20, "Reward4", Reward<&R::Reward>},
        {22, "GreatReward1", Reward<&R::GreatReward>},
        {24, "GreatReward2", Reward<&R::GreatReward>},
        {26, "GreatReward3", Reward<&R::GreatReward>},
    };
    std::vector<R> actions;
    TableReader in(std::move(input), {"Error [{0}:{1}] {2} ", "[{0}]: "}, dropped);
    while (in.Next()) {
        R action;
        in.At(2, "ActionType");
        Int<&R::ActionType>(in, 2, action);
        // With None every type passes. A type cell that could not be read is not reported as a
        // mismatch.
        if (type != ActionType::None && action.ActionType != type && in.IsSound()) in.Skip("non matching action type");
        // The loop does not leave after a skip, so it relies on ReadColumns to return false for
        // such a record.
        if (ReadColumns(in, GeneralActionColumn, action)) actions.push_back(std::move(action));
    }
    return actions;
}

std::vector<WorkHardAction> CSVReader::ParseWorkHardActionsCSV(std::string input, const DroppedRowSink& dropped) {
    using R = WorkHardAction;
    // Close to the general layout but shifted: the requirement stands at 8 instead of 9, the first
    // reward at 15 instead of 14. Indexes cannot be copied between the two.
    static constexpr Column<R> WorkHardColumn[] = {
        {0, "ActionID", Int<&R::ActionID>},
        {1, "SpriteID", Int<&R::SpriteID>},
        {2, "WorkActionType", Int<&R::ActionType>},
        {3, "ActionName", Text<&R::ActionName>},
        {4, "Description", Text<&R::Description>},
        {5, "RewardText", Text<&R::RewardText>},
        {6, "GreatSuccessText", Text<&R::GreatSuccessText>},
        {7, "RequirementText", Text<&R::RequriementText>},
        {8, "Requirement", Requirement<&R::Requirement>},
        {12, "EncounterRate", Int<&R::EncounterRate>},
        {13, "AbilityType", OptionalInt<&R::AbilityBonusType>},
        {14, "GreatSuccessRate", Int<&R::GreatSuccessRate>},
        {15, "Reward1", Reward<&R::Rewards>},
        {17, "Reward2", Reward<&R::Rewards>},
        {19, "Reward3", Reward<&R::Rewards>},
        {21, "Reward4", Reward<&R::Rewards>},
        {23, "GreatReward1", Reward<&R::GreatRewards>},
        {25, "GreatReward2", Reward<&R::GreatRewards>},
        {27, "GreatReward3", Reward<&R::GreatRewards>},
    };
    return ReadRows(std::move(input), WorkHardColumn, {"Error [{0} : {1}] {2} ", "[{0}] "}, dropped);
}

}  // namespace sorvane
