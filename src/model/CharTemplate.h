#pragma once

#include <string>
#include <vector>

#include "model/CombatStyle.h"
#include "model/ValuePair.h"

namespace sorvane {

// A character that players can recruit and raise. Presets pair a skill's id with its level; (0, 0) is none.
struct CharTemplate {
    // What one star grade costs and gives.
    struct LevelData {
        int Cost = 0;  // character chips to reach the grade
        int TalentMax = 0;
        int Strength = 0;
        int Constitution = 0;
        int Dexerity = 0;
        int Insight = 0;
        int Fortune = 0;
        int PropertyID = 0;  // the talent every character of this grade has; 0 for none
    };

    std::vector<LevelData> LevelDatas;  // star grade g stands at g - 1
    std::string CharName;
    int CharID = 0;  // key
    int CharSpriteID = 0;
    int StarGradeMax = 0;
    int Age = 0;
    bool IsMale = false;
    CombatStyle CombatProficency1{};
    CombatStyle CombatProficency2{};  // always None in the table
    int ShopID = 0;                   // the store entry that sells it; 0 for none
    int DescriptionID = 0;            // unused: the table doesn't fill it
    ValuePair InnerStrengthPreset;
    ValuePair UltimatePreset;
    ValuePair SStrike1Preset;
    ValuePair SStrike2Preset;
    std::string Description;
    float PortraitOffSetX = 0;
    float PortraitOffSetY = 0;
    float PortraitSize = 0;
};

}  // namespace sorvane
