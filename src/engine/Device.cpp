/*
 * Asks SDL for the preferred language of the system and has it open addresses outside the game.
 */
#include "engine/Device.h"

#include <SDL.h>

#include <memory>

#include "foundation/Log.h"

namespace sorvane {

std::string Device::SystemLanguage() {
    // The list belongs to the caller and is freed on every return. An entry without a language
    // marks its end.
    const std::unique_ptr<SDL_Locale, decltype(&SDL_free)> preferred(SDL_GetPreferredLocales(), SDL_free);
    if (!preferred || !preferred->language) return "en";
    return preferred->country ? std::string(preferred->language) + "-" + preferred->country : preferred->language;
}

bool Device::OpenOutside(const std::string& address) {
    if (SDL_OpenURL(address.c_str()) == 0) return true;
    LogWarning("the address " + address + " cannot be opened: " + SDL_GetError());
    return false;
}

}  // namespace sorvane
