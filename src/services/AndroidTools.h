#pragma once

#include <string>
#include <vector>

#include "engine/Behaviour.h"
#include "foundation/DateTime.h"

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

// ---- without a caller ----

struct CommonVariable {
    static inline const DateTime MaxDateTime = DateTime::FromCivil(2050, 12, 30, 23, 59, 59);
    static constexpr const char* DateFormat = "yyyy/MM/dd HH:mm:ss";

    std::vector<std::string> skin_atlas = {"normal", "western"};
};

}  // namespace sorvane
