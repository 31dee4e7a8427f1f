#pragma once

#include <memory>

#include "battle/effects/StatusEffectRuntime.h"

// The families of status effects, one source file each. A family is a table with one line per effect over the few
// behaviours that its members share, and each line begins with the effect's class name:
//
//     constexpr Row rows[] = {
//         // class    id    at creation   on cycle
//         {"IS1108", 1108, {},           {Climb(S1 | S2 | S3, Y, Z), Climb(S4, X, Z)}},
//
// An effect that no line can tell is a class with that name. The hub asks each family in turn for the effect of an
// archetype; a family answers none for archetypes that are not its own.

namespace sorvane {

using EffectFamily = std::unique_ptr<StatusEffectRuntime> (*)(int archTypeID);

}  // namespace sorvane
