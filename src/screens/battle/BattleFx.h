#pragma once

#include "engine/Behaviour.h"
#include "foundation/Vector.h"
#include "model/BattleFxEnum.h"

namespace sorvane {

struct BattleFxLook;

// One effect on the stage: it places itself, plays, and rests in its pool again when its time is over.
class BattleFx : public Behaviour {
public:
    explicit BattleFx(BattleFxEnum kind) : BattleFxType(kind) {}

    const BattleFxEnum BattleFxType;
    bool IsInUse = false;

    // With an offset it appears a little beside its place.
    void PlayBattleFx(SceneObject& parent, bool addOffset, Vector2 offset = {});
    void PlayBattleFx(Vector3 position, bool addOffset);
    // On an avatar; projectiles fly from there.
    void PlayerAvatarFx(SceneObject& target);
    void EffectEnd();

    void OnCreated() override;
    void OnStep(float seconds) override;

private:
    void Begin(float scale);
    Vector2 RandomOffset() const;

    const BattleFxLook* look_ = nullptr;
    float t = 0;
};

}  // namespace sorvane
