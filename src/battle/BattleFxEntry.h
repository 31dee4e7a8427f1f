#pragma once

#include <array>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "model/BattleFxEnum.h"
#include "model/BattleSFX.h"
#include "model/DamageType.h"

namespace sorvane {

SORVANE_ENUM(BattleFxPlacement, DefautPos = 0, PlayerAvatar = 1, OpponentAvatar = 2, OpponentSprite = 3, PlayHUD = 4)

// One step of what the player sees of an action: an effect, a sound, new health and mana, a dodge.
struct BattleFxEntry {
    using HPMP = std::array<float, 2>;

    sorvane::BattleFxEnum BattleFxEnum{};
    sorvane::BattleSFX BattleSFX{};
    BattleFxPlacement Placement{};
    sorvane::DamageType DamageType{};  // how the change of health or mana is shown
    float StartDelay = 0;              // seconds after the action began
    std::optional<HPMP> PlayerHPMP;    // health and mana as they stand after the step
    std::optional<HPMP> OpponentHPMP;
    bool EnemyDodge = false;
    bool PlayerDodge = false;
    bool ForceEnemyDamageAnim = false;
    bool ForcePlayerDamageAnim = false;
    bool AttackRebounded = false;
    bool PlayOpponentDeathVanish = false;
    std::string Notification;

    // Nothing in it that would show by itself.
    bool IsEmpty() const {
        return BattleFxEnum == sorvane::BattleFxEnum::None && !PlayerHPMP && !OpponentHPMP && !EnemyDodge && !ForceEnemyDamageAnim &&
               !ForcePlayerDamageAnim && !AttackRebounded && !PlayOpponentDeathVanish && Notification.empty();
    }
};

// The steps that one action collects; they are queued together at its end (BattleModule::QueueFx). While
// nobody watches the battle the list takes nothing in, so that the rules need not ask.
class BattleFxEntries {
public:
    explicit BattleFxEntries(bool isWatched) : isWatched_(isWatched) {}

    void Add(BattleFxEntry entry) {
        if (isWatched_) entries_.push_back(std::move(entry));
    }
    void AddUnlessEmpty(BattleFxEntry entry) {
        if (isWatched_ && !entry.IsEmpty()) entries_.push_back(std::move(entry));
    }

    bool IsEmpty() const { return entries_.empty(); }
    std::vector<BattleFxEntry> Take() { return std::exchange(entries_, {}); }

private:
    bool isWatched_;
    std::vector<BattleFxEntry> entries_;
};

}  // namespace sorvane
