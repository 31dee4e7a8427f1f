#pragma once

#include <string>

#include "game/GameManagerChapter.h"

namespace sorvane {

enum class LanguageE : int32_t;

// The language of the texts.
class GameManagerLanguage {
public:
    static inline Ref<GameManagerLanguage> Instance;

    // That of the texts on screen.
    static LanguageE GetCurrentLauguage();
    static LanguageE CurrentLanguage() { return GetCurrentLauguage(); }
    // The one chosen on this device, or else the device's own.
    static LanguageE LoadLanguageSetting();
    static bool HasLanguageSettings();
    void SetLanguage(LanguageE language, bool returnLoginScreen);
    // For this run alone.
    static void ApplyLanguage(LanguageE language);
    std::string LocalizePlayerName(const std::string& input, bool isMale) const;

    // --- nothing in the game calls this ---
    static void ForceReloadLocalization();
};

}  // namespace sorvane
