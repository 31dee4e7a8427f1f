/*
 * Signs the player in and out of the platform's games service and reports achievements to it.
 * Login and Logout configure the service first through Init, which does its work once; the
 * achievement methods don't, so they rely on an earlier call.
 */
#include "services/SocialManager.h"

#include "engine/Engine.h"
#include "engine/services/Services.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"

namespace sorvane {

namespace {

GamesService& Games() { return *TheEngine().Services.Games; }

}  // namespace

void SocialManager::Init() {
    if (init) return;
    Games().Configure(true, false);  // its log would hold what proves who the player is
    init = true;
}

void SocialManager::Login(Then<bool, const std::string&> obj) {
    Init();
    // Kept in a static, so a second login before the first answer replaces the callback, and both
    // answers then go to the newer one.
    AuthenticationCallback = std::move(obj);
    Games().Authenticate([](bool ok, const std::string& idOrError) { Run(AuthenticationCallback, ok, idOrError); });
}

void SocialManager::Logout() {
    Init();
    Games().SignOut();
}

void SocialManager::ReportAchievementProgress(const std::string& id) {
    Games().ReportProgress(id, 100, [](bool ok) { LogInfo(ok ? "Achievement reported" : "Achievement not reported"); });
}

// The count affects only the log. The achievement is reported even for 0, and the list opens only
// if that report succeeds.
void SocialManager::ProcessLoadedAchievements(int count) {
    LogInfo(count ? "Got " + ToText(count) + " achievements" : "Error: no achievements found");
    Games().ReportProgress(TheEngine().Settings.GetString("games.achievement"), 100, [](bool ok) {
        if (ok) Games().ShowAchievements();
    });
}

}  // namespace sorvane
