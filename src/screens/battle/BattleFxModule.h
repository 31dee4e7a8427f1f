#pragma once

#include <vector>

#include "battle/BattleFxEntry.h"
#include "engine/Behaviour.h"
#include "foundation/Callback.h"

namespace sorvane {

class DamageDisplay;
class UIElement;

SORVANE_ENUM(CombatantAnimTarget, None = 0, Player = 1, Opponent = 2)

// Plays what an action looks like: a list of effects, sounds, new values and movements, each at its own time. Also
// lends out the flying numbers, and shakes the stage when the player is hit.
class BattleFxModule : public Behaviour {
public:
    static inline Ref<BattleFxModule> Instance;

    // An entry also waits for those before it. With a fighter to vanish, its vanishing is the end.
    void AddBattleFxEntries(std::vector<BattleFxEntry> entries, CombatantAnimTarget combatantDeathAnim, Done onEnd);
    void AddOpponentDeathAnimEvent(Done onEnd);
    void AddPlayerDeathAnimEvent(Done onEnd);
    // On an avatar. A time of 0 or less counts from the sum of the delays.
    void AddAvatarFx(std::vector<BattleFxEntry> entries, bool isPlayer, float callBackTime, Done onEnd);
    static float AutoCallBackTime(const std::vector<BattleFxEntry>& entries);

    void PlayBattleFX(BattleFxEnum kind, BattleFxPlacement placement);
    void PlayerDamageFx();
    void PlayerHPRecoveryFx();
    void PlayerMPRecoveryFx();
    void OpponentHPRecoveryFx();
    void OpponentMPRecoveryFx();
    void SpriteBattleFx(BattleFxEnum kind);
    // A free one, over the fighter of that side.
    DamageDisplay& GetDisplayDisplay(bool isOpponentDamage);
    void ClearDamageDisplays();
    // What runs is dropped; nothing that waits for it goes on.
    void Clear();

    void OnCreated() override;
    void OnStep(float seconds) override;

private:
    struct BattleFxPlayEntry {
        std::vector<BattleFxEntry> BattleFxEntries;
        CombatantAnimTarget CombatantDeathAnim{};
        BattleFxPlacement PlacementType{};
        Done OnEnd;
        size_t counter = 0;
        float ElapseTime = 0;
    };
    UIElement& Parts() const;
    void Add(BattleFxPlayEntry list);
    void Play(const BattleFxEntry& entry, BattleFxPlacement placement);
    void EndList(BattleFxPlayEntry& list);

    std::vector<BattleFxPlayEntry> BattleFXPlayEntries;
    std::vector<Done> ended_;  // in the frame after the last entry
    std::vector<Ref<DamageDisplay>> DamageDisplayPool;
};

}  // namespace sorvane
