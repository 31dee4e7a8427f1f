#pragma once

#include <array>
#include <map>
#include <memory>

#include "battle/BattleFxEntry.h"
#include "engine/Behaviour.h"
#include "foundation/Callback.h"
#include "foundation/Vector.h"
#include "screens/battle/AvatarAnimDB.h"

namespace sorvane {

class Animator;

// A fighter's figure that can act out an attack. The battle itself doesn't start it. Its model stands below this
// object, its home beside it.
class BattleAvatar : public Behaviour {
public:
    SORVANE_NESTED_ENUM(AvatarState, Default = 0, TeleportStartCountdown = 1, TeleportBlinked = 2)

    bool IsPlayerAvatar = false;
    Ref<Animator> AvatarAnimator;  // on the model
    std::shared_ptr<const sorvane::AvatarAnimDB> AvatarAnimDB;
    Ref<SceneObject> Highlight, AvatarBase;
    std::array<Ref<SceneObject>, 4> Weapons;  // sword, machete, polearm or spear, forward spear

    // Without such an animation it is over at once.
    void PlayAvatarAnimation(AvatarAnimationID animID, Done onEnd);
    static std::vector<BattleFxEntry> GetAvatarBattleFxEntries(const std::optional<std::vector<AvatarBattleFx>>& effects);
    void ToggleAvatar(bool isActive);
    void SetAvatarWeapon(WeaponType weapon);
    void SetAvatarAnimatorSpeed(float speedFactor);

    void SetAction(int actionID, Done action);
    void CallAction(int actionID);
    void SetOnAnimEndAction(Done action) { OnAnimEnd = std::move(action); }
    void OnAnimationEnd() { Run(OnAnimEnd); }

    void OnStep(float seconds) override;
    void OnAnimate(float seconds) override;
    // From the model's state machine: "OnAnimationEnd", "CallAction" and "HideAvatar".
    bool OnCall(std::string_view operation, int argument) override;

private:
    std::map<int, Done> ActionDict;
    Done OnAnimEnd;
    AvatarState CurrentAvatarState{};
    bool isTeleporting_ = false;
    float t = 0, speed_ = 1;
    Vector3 StartPos;
};

// The avatars of both sides, hidden until one plays.
class BattleAvatarModule : public Behaviour {
public:
    static inline Ref<BattleAvatarModule> Instance;

    BattleAvatarModule(BattleAvatar& player, BattleAvatar& opponent) : PlayerAvatar(player), OpponentAvatar(opponent) {}
    const Ref<BattleAvatar> PlayerAvatar, OpponentAvatar;

    void InitBattleAvatarModule();
    void OnCreated() override;
};

}  // namespace sorvane
