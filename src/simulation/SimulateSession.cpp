/*
 * Holds the parts of a replay's state that need code: the four random streams are picked up from
 * the seeds and use counts of the saved character, gains are merged list by list, and results
 * become JSON texts on request. The getters are const and leave the session as it is.
 */
#include "simulation/SimulateSession.h"

#include <iterator>

#include "foundation/Json.h"

namespace sorvane {

// The braces fill the members by position, so their order must follow the declaration.
DayRandomers DayRandomers::Of(const CharDataRaw& saved) {
    return {{saved.ActionResultSeed, saved.ActionResultSeedUse},
            {saved.ActionSelectionSeed, saved.ActionSelectionSeedUse},
            {saved.EventSelectionSeed, saved.EventSelectionSeedUse},
            {saved.BattleSeed, saved.BattleSeedUse}};
}

// Taken by value, so the elements can be moved out; new ones go behind the existing ones.
void ActionGains::Append(ActionGains more) {
    auto append = [&](auto ActionGains::*list) {
        auto& items = more.*list;
        (this->*list).insert((this->*list).end(), std::make_move_iterator(items.begin()), std::make_move_iterator(items.end()));
    };
    append(&ActionGains::ClientActions);
    append(&ActionGains::FieldGuideEntries);
    append(&ActionGains::ActionChoiceRefreshUses);
    append(&ActionGains::EventRefreshUses);
}

std::string SimulateSession::GetClienActionJson() const {
    std::vector<std::string> texts;
    for (const ClientAction& action : ClientActions) texts.push_back(action.ToDataString());
    return ToJson(texts);
}

std::string SimulateSession::GetProcessedGameActionJson() const { return ToJson(ProcessedActions); }

std::string SimulateSession::GetUnfinishedGameActionJson() const { return ToJson(UnfinishedActions); }

std::optional<std::string> SimulateSession::GetBattleResultJson() const {
    // Without a battle the answer is no text at all, not a JSON null.
    return BattleResult ? std::optional(ToJson(*BattleResult)) : std::nullopt;
}

void SimulateSession::AddDataPart(DATAPART_CSV type, int value) {
    if (value > 0) DataParts[type].insert(value);
}

void SimulateSession::AddDataPart(DATAPART_CSV type, const std::set<int>& values) {
    std::set<int>& parts = DataParts[type];
    for (int value : values)
        if (value > 0) parts.insert(value);
}

}  // namespace sorvane
