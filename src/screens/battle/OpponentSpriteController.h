#pragma once

#include "engine/Behaviour.h"
#include "foundation/Callback.h"
#include "model/DamageType.h"

namespace sorvane {

class SpriteGhost;
class UIElement;

// The opponent's figure on the stage.
class OpponentSpriteController : public Behaviour {
public:
    static inline Ref<OpponentSpriteController> Instance;

    bool DodgeLeft = true;  // where to next

    void LoadOpponentCharacterSprite(int spriteID);
    void OpponentStageEntry(Done onEnd);
    bool IsEntering() const;
    // After a defeat and at a retreat.
    void OpponentDeathVanishAnim(Done onEnd);
    void ForceDamageAnim();
    void PlayDodge();
    // The figure answers, and the number flies.
    void PlayHPMPChange(float valueChange, DamageType damageType, bool forceDamage);
    void ClearSpriteGhost();
    void ClearSprite();

    void OnCreated() override;

private:
    UIElement& Parts() const;
    // How the figure answers a blow or a gift. One who is still coming in first arrives.
    void React(const char* clip);

    Ref<SpriteGhost> Ghost;
    bool isEntering_ = false;
};

// A teammate of the opponent comes to its side.
class OpponentTeammate : public Behaviour {
public:
    void Deploy();
    void Emerge() {}
};

}  // namespace sorvane
