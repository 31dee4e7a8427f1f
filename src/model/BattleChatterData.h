#pragma once

#include <string>
#include <vector>

#include "foundation/Enumeration.h"
#include "foundation/OrderedMap.h"

namespace sorvane {

SORVANE_ENUM(SpeechBubbleStyle, None = 0, Default = 1, Exclaim = 2)

// What one speaker says in battles.
struct BattleChatterData {
    // The occasions on which fighters speak.
    SORVANE_NESTED_ENUM(BattleChatterType, None = 0, StageEntry = 1, Defeat = 2, AttackedBySStrike = 3, UltimateStrike = 4,
                        SpecialStrike = 5, LowHealth = 6, HighMana = 7, EvadeAttack = 8)

    struct SpeechData {
        BattleChatterType Type{};
        sorvane::SpeechBubbleStyle SpeechBubbleStyle{};
        int PlayRate = 0;  // the chance of speaking, in percent
        std::vector<std::string> DialogueLines;
    };

    std::string notes;     // for authors; the table doesn't fill it
    int BattleChatID = 0;  // key
    OrderedMap<BattleChatterType, SpeechData> BattleChatters;
};

}  // namespace sorvane
