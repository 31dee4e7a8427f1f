#pragma once

// The formulas of combat skills and health that hold outside battles too.

namespace sorvane::CombatFormulas {

// What a special strike costs at a level.
inline float GetManaCost(float BaseCost, float levelIncrement, int skillLevel) { return (skillLevel - 1) * levelIncrement + BaseCost; }

// The experience that raises a skill to expLevel; the first level is free.
int GetExpRequirement(int expBase, int expIncrement, int expLevel);

inline float GetStartHPCurrent(float HPBase, float Constitution, float Veterancy, int FTLevel) {
    return Veterancy * 10 + (Constitution * 50 + HPBase + 2 * FTLevel);
}

}  // namespace sorvane::CombatFormulas
