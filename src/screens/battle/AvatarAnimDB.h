/*
 * Holds the table that tells how an avatar performs an attack: the trigger for its state machine,
 * the effects with their delays, and whether it teleports. Rows are found by their AnimID through
 * AvatarAnimDB, which owns them, and CheckContent compares them with the full list of animation
 * ids.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "model/AvatarAnimationID.h"
#include "model/BattleFxEnum.h"

namespace sorvane {

SORVANE_ENUM(WeaponType, None = 0, Sword = 1, Machete = 2, Polearm = 3, Spear = 4, SpearForward = 5)

// What an avatar's state machine is triggered with: the number, as text.
SORVANE_ENUM(AvatarAnimTriggerID, None = 0, WarriorPack_DoublePunch = 1, WarriorPack_HighKick = 2, WarriorPack_LeftSlash = 3,
             SetB_1H_SingleSlash = 1001, SetB_Hook, SetB_HookMirrored, SetB_Pose2, SetB_Eff6_1H_360Attack1, SetB_Eff6_1H_360Attack2,
             SetB_Jump, SetB_1H_360_Attack, SetB_1H_360_AttackWithPause, SetB_SlashComboFirst2, SetB_SlashComboLast2, SetB_1H_360Attack,
             SetB_Eff6_1H_Idle, SetB_SlashComboFirst2_1, SetB_SlashComboFirst2_2, SetB_360_Attack, SetB_ClawsAttack,
             SetC_MagicAttack = 2001, SetC_Throw, SetC_Kicking, SetC_Punching, SetC_2H_SwordSlash, SetC_GreatSwordSlash01,
             SetC_GreatSwordSlash02, SetC_UpwardThrust, SetC_MagicHeal01, SetC_MagicHeal02, SetC_MagicAttack02, SetC_Focus, SetC_NinjaIdle,
             SetC_Finger2, SetC_Finger3, Hammer_Attack_1 = 3001, Ninja_Attack_1 = 3101, Berserker_RangeAttack_2 = 3201,
             Berserker_SpecialAttack_1 = 3202, Berserker_SpecialAttack_2 = 3203, Heavy_LightHit = 3301, Heavy_RangeAttack_1 = 3302,
             Heavy_RangeAttack_2 = 3303, Heavy_SpecialAttack_2 = 3304, Heavy_Victory = 3305, Karate_Attack1 = 3401)

struct AvatarBattleFx {
    BattleFxEnum BattleFx{};
    // Each effect has its own delay, so one animation can stagger several.
    float StartDelay = 0;  // seconds
};

struct AvatarAnimData {
    std::string Name;
    AvatarAnimationID AnimID{};
    WeaponType WeaponEquiped{};
    // Enumerators without a number count on from the one before, so SetB_Hook is 1002. Inserting
    // one in the middle shifts those after it and changes the text their triggers send.
    AvatarAnimTriggerID AnimTriggerID{};
    bool UseTeleport = false;  // jumps towards the target and flies back
    // Unset means that nobody has filled it in, which CheckContent reports; an empty list is
    // accepted.
    std::optional<std::vector<AvatarBattleFx>> AvatarBattleFxs;
    float CallBackTime = 1;  // seconds
};

// How the avatars act out each attack.
struct AvatarAnimDB {
    // Searched from the front, so ids should be unique.
    std::vector<AvatarAnimData> AvatarAnimations;

    // Null if no row has the id, so callers must check.
    const AvatarAnimData* Find(AvatarAnimationID animID) const;
    // Tells authors in the log what is missing.
    void CheckContent() const;
};

}  // namespace sorvane
