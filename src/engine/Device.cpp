#include "engine/Device.h"

#include <SDL.h>

#include "foundation/Log.h"

namespace sorvane {

bool Device::OpenOutside(const std::string& address) {
    if (SDL_OpenURL(address.c_str()) == 0) return true;
    LogWarning("the address " + address + " cannot be opened: " + SDL_GetError());
    return false;
}

}  // namespace sorvane
