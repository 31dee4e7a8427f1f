#pragma once

// The formulas of combat skills and health that hold outside battles too.

namespace sorvane::CombatFormulas {

// What a special strike costs at a level.
inline float GetManaCost(float baseCost, float levelIncrement, int skillLevel) { return (skillLevel - 1) * levelIncrement + baseCost; }

// The experience that raises a skill to expLevel; the first level is free.
int GetExpRequirement(int expBase, int expIncrement, int expLevel);

inline float GetStartHPCurrent(float hpBase, float constitution, float veterancy, int ftLevel) {
    return veterancy * 10 + (constitution * 50 + hpBase + 2 * ftLevel);
}

}  // namespace sorvane::CombatFormulas
