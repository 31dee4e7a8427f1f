#pragma once

#include <vector>

namespace sorvane {

class UnseededRandom;
struct CombatCharData;
struct InnerStrengthData;
struct SpecialStrikeData;

// For authors of the tables that ship with the application: gives every opponent whose inner strength or special
// strike isn't in the tables, or who lacks a strike, one of those that are.
void AutoSetup(std::vector<CombatCharData>& opponents, const std::vector<InnerStrengthData>& innerStrengths,
               const std::vector<SpecialStrikeData>& strikes, UnseededRandom& unseeded);

}  // namespace sorvane
