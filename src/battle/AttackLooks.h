#pragma once

#include "model/AvatarAnimationID.h"
#include "model/BattleFxEnum.h"
#include "model/BattleSFX.h"
#include "model/CombatStyle.h"

// Which sound and picture belong to an attack.

namespace sorvane {

class UnseededRandom;

// The sound of the weapon that an attack animation swings.
BattleSFX GetCombatStyleSFX(AvatarAnimationID type);
// The sound of a landed hit.
BattleSFX GetOnHitSFX(CombatStyle style, bool isCritHit);
// The picture of a hit. Plain hits have two that take turns by chance.
BattleFxEnum GetHitFx(AvatarAnimationID iD, UnseededRandom& unseeded);
BattleFxEnum GetPlainHitFx(UnseededRandom& unseeded);

}  // namespace sorvane
