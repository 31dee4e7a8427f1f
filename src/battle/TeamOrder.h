#pragma once

namespace sorvane {

class CombatantRuntime;

// The place of one fighter in its side's team bar.
struct TeamOrder {
    int CombatantID = 0;
    bool IsPlayer = false;
    CombatantRuntime* Combatant = nullptr;
    int Current = 0;  // -1 on stage, from 0 up in the waiting line
    int Previous = -2;
    bool IsDead = false;
};

}  // namespace sorvane
