#pragma once

#include "model/LanguageE.h"

namespace sorvane {

// Display settings of the running process, for the main thread. What the player chooses is kept in the stored settings.
struct GameSettings {
    static inline float NotificatonSpeed = 0;
    static inline float SFXVolume = 0;
    static inline float BGMVolume = 0;
    static inline float BattleSpeed = 1;
    static inline LanguageE Language = LanguageE::ZH;
};

}  // namespace sorvane
