#pragma once

#include <string>

namespace sorvane {

// How an opponent chooses its moves: the weight of each kind of slot and strike, and how often it succeeds.
struct AIPreset {
    std::string AIName;
    int AIPresetID = 0;  // key
    float MatrixAttack = 2;
    float MatrixHeavyAttack = 2;
    float MatrixMana = 1.5f;
    float MatrixEvasion = 1;  // the table doesn't set it
    float MatrixRest = 1;
    float UltimateStrike = 2;
    float SStrike1 = 1.5f;
    float SStrike2 = 1.5f;
    float SStrike3 = 1.5f;
    float BlockUltimateStrike = 1.5f;
    float BlockSStrike1 = 1.5f;
    float BlockSStrike2 = 1.5f;
    float BlockSStrike3 = 1.5f;
    float ExecuteProbability = 75;  // percent
    float CenterMod = 3;
    float CornerMod = 1;
    float PatternMod = 0;
};

}  // namespace sorvane
