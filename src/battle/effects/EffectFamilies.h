#pragma once

#include <memory>

#include "battle/effects/StatusEffectRuntime.h"

// The families of status effects, one source file each. A family is a table with one line per effect over the few
// behaviours that its members share, and each line begins with the effect's class name:
//
//     constexpr Row kRows[] = {
//         // class, archetype, at creation, on cycle
//         {"IS1108", 1108, {}, {Climb(S1 | S2 | S3, Y, Z), Climb(S4, X, Z)}},
//
// An effect that no line can tell is a class with that name. The hub asks each family in turn for the effect of an
// archetype; a family answers none for archetypes that are not its own.

namespace sorvane {

std::unique_ptr<StatusEffectRuntime> MakeStatStatus(int archTypeID);
std::unique_ptr<StatusEffectRuntime> MakeSingleStatus(int archTypeID);
std::unique_ptr<StatusEffectRuntime> MakePeriodicStatus(int archTypeID);
std::unique_ptr<StatusEffectRuntime> MakeCountedStatus(int archTypeID);
std::unique_ptr<StatusEffectRuntime> MakeSteppedInnerStrength(int archTypeID);
std::unique_ptr<StatusEffectRuntime> MakeThresholdInnerStrength(int archTypeID);
std::unique_ptr<StatusEffectRuntime> MakeHeldInnerStrength(int archTypeID);
std::unique_ptr<StatusEffectRuntime> MakeGrowingInnerStrength(int archTypeID);

// The effect of the family's line for an archetype, if there is one.
template <class Effect, class Row, size_t N>
std::unique_ptr<StatusEffectRuntime> MakeFromRow(const Row (&rows)[N], int archTypeID) {
    for (const Row& row : rows)
        if (row.ArchTypeID == archTypeID) return std::make_unique<Effect>(row);
    return nullptr;
}

// How lines name the values of an effect.
namespace effect_values {

using Value = float BattleParam::*;
inline constexpr Value X = &BattleParam::X, Y = &BattleParam::Y, Z = &BattleParam::Z, W = &BattleParam::W;

// Whom a change goes to.
using Selector = int BattleParam::*;
inline constexpr Selector T1 = &BattleParam::T1, T2 = &BattleParam::T2;

// Some of the four stats, as in S1 | S2.
inline constexpr unsigned S1 = 1, S2 = 2, S3 = 4, S4 = 8;
inline CombatStats StatsOf(const BattleParam& values, unsigned slots) {
    CombatStats stats;
    for (int number = 1; number <= 4; ++number)
        if ((slots & 1u << (number - 1)) && values.S(number) != CombatStat::None) stats.push_back(values.S(number));
    return stats;
}

}  // namespace effect_values

}  // namespace sorvane
