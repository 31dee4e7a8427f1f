#pragma once

#include "model/BattleSession.h"

namespace sorvane {

// What a battle asks of the game around it. This class itself is the answer when there is none: nothing is
// stored or reported, and no tutorial runs.
class BattleHost {
public:
    virtual ~BattleHost() = default;

    virtual bool IsInternalTest() const { return false; }
    virtual bool IsTutorialBattle() const { return false; }

    virtual void SaveBattleSession(const BattleSession&) {}
    virtual void DeleteBattleSession() {}
};

}  // namespace sorvane
