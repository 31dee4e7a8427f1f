#pragma once

#include <string>

#include "foundation/Callback.h"

namespace sorvane {

// The phone platform's games service: signing in, and the game's achievement.
class SocialManager {
public:
    static inline bool init = false;

    static void Init();
    static bool IsInitialized() { return init; }
    static bool InitStatus() { return init; }
    // The user's id, or false with an error.
    static void Login(Then<bool, const std::string&> obj);
    static void Logout();
    static void ReportAchievementProgress(const std::string& id);
    static void ProcessLoadedAchievements(int count);

private:
    static inline Then<bool, const std::string&> AuthenticationCallback;
};

}  // namespace sorvane
