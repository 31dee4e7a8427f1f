#pragma once

#include <gtest/gtest.h>

#include "../model/CharacterTables.h"
#include "model/CharData.h"
#include "model/GameRandom.h"
#include "model/SystemAction.h"

namespace sorvane {

// The tables of the character tests and one of their characters, for the rules of its days.
class DayRules : public testing::Test, protected CharacterTables {
protected:
    DayRules() {
        charData.CharTemplateID = 100;
        charData.CompanyID = 10;
        charData.JobRank = 1;
    }

    template <class Row>
    static void Add(CSVData<Row>& table, int Row::*id, std::vector<std::type_identity_t<Row>> rows) {
        table.Union({std::move(rows), id});
    }

    // Each has its own, from this one on, so that no two can be taken for each other unseen.
    void SetAbilitiesFrom(int value) {
        for (int* ability :
             {&charData.Smartness, &charData.Logic, &charData.Creativity, &charData.Solving, &charData.Communications, &charData.Charisma,
              &charData.Frugality, &charData.CombatLore, &charData.Hardiness, &charData.HealthCare, &charData.JobHopper})
            *ability = value++;
    }

    CharData charData;
    int autoID = 0;
};

// The changes that a list of results holds for values, in their order.
inline std::vector<ValueUpdate> UpdatesIn(const std::vector<SystemAction>& actions) {
    std::vector<ValueUpdate> found;
    for (const SystemAction& action : actions)
        if (const auto* updates = std::get_if<std::vector<ValueUpdate>>(&action.ObjectValue))
            found.insert(found.end(), updates->begin(), updates->end());
    return found;
}

inline std::vector<SystemActionType> KindsOf(const std::vector<SystemAction>& actions) {
    std::vector<SystemActionType> kinds;
    for (const SystemAction& action : actions) kinds.push_back(action.Type);
    return kinds;
}

inline void PrintTo(const ValueUpdate& update, std::ostream* out) { *out << Name(update.Type) << " " << update.Value; }
inline void PrintTo(const ValuePair& pair, std::ostream* out) { *out << pair.SubjectID << ": " << pair.Value; }

}  // namespace sorvane
