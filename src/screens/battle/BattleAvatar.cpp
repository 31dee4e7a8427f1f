/*
 * Plays one animation on a fighter's model and brings the model back to its place after a
 * teleport. PlayAvatarAnimation looks up a table row, sets the weapon and trigger from it, and
 * leaves the end callback to the battle effects. If the row asks for a teleport, OnStep carries it
 * out over the following frames through CurrentAvatarState and t. Calls from the model's state
 * machine arrive in OnCall and run the actions set beforehand. The module at the end hides both
 * avatars when it is created.
 */
#include "screens/battle/BattleAvatar.h"

#include <algorithm>

#include "engine/Animator.h"
#include "engine/SceneObject.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "screens/battle/BattleFxModule.h"

namespace sorvane {

namespace {

// The delay is in seconds. The speed is the share of the way per second, so the return takes 1/8 =
// 0.125 s whatever the distance.
constexpr float TeleportStartDelay = 1, TeleportReturnSpeed = 8;
constexpr Vector3 kJump{0, 0, 5};  // forward

}  // namespace

void BattleAvatar::PlayAvatarAnimation(AvatarAnimationID animID, Done onEnd) {
    ToggleAvatar(true);
    const AvatarAnimData* row = AvatarAnimDB ? AvatarAnimDB->Find(animID) : nullptr;
    if (!row) return Run(std::move(onEnd));
    LogInfo("Player " + Name(animID) + " " + Name(row->AnimTriggerID));
    SetAvatarWeapon(row->WeaponEquiped);
    // Hidden first, so that showing it is a change even when it is still shown from the animation
    // before.
    if (Highlight) {
        Highlight->SetShown(false);
        Highlight->SetShown(true);
    }
    // The animator knows its triggers by the enum's number written as text, not by its name.
    AvatarAnimator->Trigger(ToText(static_cast<int>(row->AnimTriggerID)));
    if (row->UseTeleport) {
        CurrentAvatarState = AvatarState::TeleportStartCountdown;
        isTeleporting_ = true;
        t = 0;
    }
    // The end callback belongs to the effects from here on. OnAnimationEnd runs a different one,
    // set through SetOnAnimEndAction.
    BattleFxModule::Instance->AddAvatarFx(GetAvatarBattleFxEntries(row->AvatarBattleFxs), IsPlayerAvatar, row->CallBackTime,
                                          std::move(onEnd));
}

std::vector<BattleFxEntry> BattleAvatar::GetAvatarBattleFxEntries(const std::optional<std::vector<AvatarBattleFx>>& effects) {
    std::vector<BattleFxEntry> entries;
    if (effects)
        for (const AvatarBattleFx& effect : *effects) entries.push_back({.BattleFxEnum = effect.BattleFx, .StartDelay = effect.StartDelay});
    return entries;
}

void BattleAvatar::ToggleAvatar(bool isActive) { AvatarAnimator->Object().SetShown(isActive); }

// Maps a weapon to an index in Weapons, where -1 matches no index and so hides them all. Types 3
// and 4 share model 2, type 5 shows model 3, and a type beyond the table counts as no weapon.
void BattleAvatar::SetAvatarWeapon(WeaponType weapon) {
    constexpr std::array models{-1, 0, 1, 2, 2, 3};
    const auto type = static_cast<size_t>(weapon);
    const int shown = type < models.size() ? models[type] : -1;
    for (int i = 0; i < static_cast<int>(Weapons.size()); ++i)
        if (Weapons[i]) Weapons[i]->SetShown(i == shown);
}

// From then on the model's time is this object's.
void BattleAvatar::SetAvatarAnimatorSpeed(float speedFactor) {
    // At speed 1 the animator steps itself. At any other speed OnAnimate drives it: at 0.5, a
    // frame of 0.02 s moves the model on by 0.01 s.
    speed_ = speedFactor;
    AvatarAnimator->SetStepping(speedFactor == 1);
}

// Stays out while the animator steps itself, or the model's time would advance twice per frame.
void BattleAvatar::OnAnimate(float seconds) {
    if (AvatarAnimator && !AvatarAnimator->Stepping() && AvatarAnimator->Object().ShownInTree())
        AvatarAnimator->OnAnimate(seconds * speed_);
}

void BattleAvatar::SetAction(int actionID, Done action) {
    if (ActionDict.contains(actionID)) LogInfo("Overriding existing action. ID " + ToText(actionID));
    ActionDict[actionID] = std::move(action);
}

// With no actions set at all it returns silently; an unknown ID among others is logged. The entry
// stays in the dictionary, so the same ID can be called again.
void BattleAvatar::CallAction(int actionID) {
    if (ActionDict.empty()) return;
    const auto action = ActionDict.find(actionID);
    if (action == ActionDict.end()) return LogInfo(Object().Name() + " Action Not found: " + ToText(actionID));
    Run(action->second);
}

bool BattleAvatar::OnCall(std::string_view operation, int argument) {
    if (operation == "OnAnimationEnd")
        OnAnimationEnd();
    else if (operation == "CallAction")
        CallAction(argument);
    else if (operation == "HideAvatar")
        ToggleAvatar(false);
    else
        return false;
    return true;
}

// Goes through three stages: wait one second, jump forward, then glide to the base. Each stage
// resets t for the next, and does nothing more in its own frame.
void BattleAvatar::OnStep(float seconds) {
    if (!isTeleporting_) return;
    SceneObject& model = AvatarAnimator->Object();
    switch (CurrentAvatarState) {
        case AvatarState::TeleportStartCountdown:
            t += seconds;
            if (t < TeleportStartDelay) return;
            StartPos = model.WorldPosition() + kJump;
            model.SetWorldPosition(StartPos);
            t = 0;
            CurrentAvatarState = AvatarState::TeleportBlinked;
            return;
        case AvatarState::TeleportBlinked:
            // With frames of 0.05 s, t runs 0.4, 0.8, 1.0; the cap keeps the glide from passing
            // the base. At 0.4 the position is 0.6 of the start plus 0.4 of the base.
            t = std::min(t + TeleportReturnSpeed * seconds, 1.0f);
            Object().SetWorldPosition(StartPos * (1 - t) + AvatarBase->WorldPosition() * t);
            if (t < 1) return;
            t = 0;
            CurrentAvatarState = AvatarState::Default;
            return;
        // Reached one step after the glide ends. It sets the model itself exactly on the base,
        // rotation included, and ends the teleport.
        default:
            model.SetWorldPosition(AvatarBase->WorldPosition());
            model.SetRotation(AvatarBase->Rotation());
            isTeleporting_ = false;
    }
}

void BattleAvatarModule::OnCreated() {
    Instance = *this;
    InitBattleAvatarModule();
}

// Both avatars need their animator by now, as ToggleAvatar reaches the model through it.
void BattleAvatarModule::InitBattleAvatarModule() {
    for (const Ref<BattleAvatar>& avatar : {PlayerAvatar, OpponentAvatar}) {
        avatar->SetAvatarWeapon(WeaponType::None);
        avatar->ToggleAvatar(false);
    }
}

}  // namespace sorvane
