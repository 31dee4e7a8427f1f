#pragma once

#include <functional>
#include <string>

#include "foundation/Enumeration.h"

namespace sorvane {

SORVANE_ENUM(DevicePlatform, Other, Android, IPhone)

// The machine the game runs on.
struct Device {
    DevicePlatform Platform = DevicePlatform::Other;
    std::string AppVersion = "1.0.0";
    std::string Model = "Unkown", Manufacturer = "Unkown";
    bool IsTv = false;

    // Of the system, as "zh-CN" or "en".
    std::string Language = SystemLanguage();

    // Opens an address in the browser or in the application it belongs to; false when nothing can.
    // Tests put their own in its place.
    std::function<bool(const std::string& address)> OpenAddress = OpenOutside;

    static std::string SystemLanguage();
    static bool OpenOutside(const std::string& address);
};

}  // namespace sorvane
