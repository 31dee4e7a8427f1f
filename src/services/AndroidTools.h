#pragma once

#include <string>

#include "engine/Behaviour.h"

namespace sorvane {

// What the game can ask the phone about itself.
struct AndroidTools {
    static bool isAndroidTv();
    static std::string GetDeviceModel();
    static std::string GetDeviceMANUFACTURER();
};

// Switches the phone's local notifications on or off when its scene starts: off when the stored number under its key
// is not 0.
class LocalNotificationManager : public Behaviour {
public:
    std::string key = "Key";

    void OnFirstFrame() override;
};

}  // namespace sorvane
