#pragma once

#include "battle/MatrixState.h"
#include "engine/Behaviour.h"
#include "foundation/Vector.h"
#include "model/MatrixEffect.h"

namespace sorvane {

class UIElement;

// One slot of the board: its effect, the circle of the player or the cross of the opponent, and the hints for the
// next move.
class BattleMatrixSlot : public Behaviour {
public:
    int SlotID = 0;

    void InitMatrixSlot();
    sorvane::MatrixEffect MatrixEffectType() const { return effect_; }
    void SetMatrixEffectType(sorvane::MatrixEffect effect);
    void SetMatrixState(MatrixState state, bool playAnimation);
    // 0 for the slot that finishes a strike, 1 for the others of its pattern.
    void ShowHint(int number, bool shown);
    void SetAlpha(float alpha);
    // Where effects on this slot appear.
    Vector3 FXSpawnPoint() const;

    // It flies off, and comes back from somewhere else; a start of 0.5 is half the way.
    void Scatter();
    void SetRandomStartPos();
    void MatrixSlotReset(float tstart);
    void Blink();

    void OnCreated() override;
    void OnStep(float seconds) override;

private:
    UIElement& Parts() const;
    static float RandomNum(float min, float max);

    sorvane::MatrixEffect effect_{};
    Vector2 DefaultPos, StartPos, velocity_;
    float StartRotation = 0, spin_ = 0;
    float t = 1;  // of the flight in; beyond it the slot is flying off
    bool scatters_ = false;
};

}  // namespace sorvane
