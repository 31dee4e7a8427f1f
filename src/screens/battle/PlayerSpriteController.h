#pragma once

#include "engine/Behaviour.h"
#include "foundation/Callback.h"

namespace sorvane {

class UIElement;

// The player's figure, which comes before a dimmed stage when a fighter enters or leaves.
class PlayerSpriteController : public Behaviour {
public:
    static inline Ref<PlayerSpriteController> Instance;

    void ResetPanel();
    // Both fade. Without an end this is no step of the battle's queue.
    void ToggleDimPanel(bool toggleOn, Done onEnd = {});
    void SetPlayerSprite(int playerSpriteID);
    void PlayerStageEntryAnim(int playerSpriteID, Done onEnd);
    void PlayerSpriteDamageAnim();
    void PlayerVanishAnim(Done onEnd);

    void OnCreated() override;

private:
    UIElement& Parts() const;
    void ToggleSprite(bool toggleOn);
    void ResetSprite();

    int fade_ = 0;  // the latest one decides what is seen in the end
};

}  // namespace sorvane
