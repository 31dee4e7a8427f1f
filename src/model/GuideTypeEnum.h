#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The kind of a field-guide entry.
SORVANE_ENUM(GuideTypeEnum, CharacterGrade = 0, NPC = 1, MartialArts = 2, Events = 3, Endings = 4, TalentExchangePoint = 5, Region = 6,
             Events_Failed = 30)

}  // namespace sorvane
