// The stand-ins of a desktop: whoever asks hears, once and between frames, that there is no such service.

#include <SDL.h>
#include <gtest/gtest.h>

#include "World.h"
#include "engine/Device.h"
#include "engine/services/Services.h"

namespace sorvane {
namespace {

TEST(Services, AnswerOnceThatTheyAreNotThere) {
    // Static, so it outlives a run of the test; hence the clear, which keeps a repeated run from
    // starting with old words.
    static std::string journal;
    journal.clear();
    static const auto note = [](const std::string& what) { journal += what; };
    static const auto social = [](const SocialReply& reply) { note(reply.Error.empty() || reply.Cancelled ? "?" : "error"); };
    // Error is read only where there is no credential, so a reply has to carry one of the two.
    static const auto apple = [](const AppleSignIn::Reply& reply) { note(reply.Credential ? "?" : std::string(Name(*reply.Error))); };

    const struct {
        const char* Name;
        void (*Ask)(Services&);
        const char* Answer;
    } cases[] = {
        {"the store starts, or the game's shop stays shut",
         [](Services& s) { s.Store->Init("key", [](bool ok, const std::string& error) { note(ok ? "ok" + error : "?"); }); }, "ok"},
        {"it has an empty list, not none",
         [](Services& s) {
             // A missing list gives "?", an empty one "0": both hold no products, but only the
             // second passes.
             s.Store->RequestProducts({}, {"pack"}, [](auto products) { note(products ? std::to_string(products->size()) : "?"); });
         },
         "0"},
        {"a purchase is refused, but not as owned already",
         [](Services& s) {
             s.Store->Buy("pack", [](auto purchase, int code) { note(purchase || code == 7 || code == 0 ? "?" : "refused"); });
         },
         "refused"},
        {"nothing is left to consume",
         [](Services& s) { s.Store->Consume("pack", [](bool ok, const std::string& message) { note(ok ? "?" : message.substr(0, 1)); }); },
         "8"},
        {"adverts never load",
         [](Services& s) {
             // Static because the answer comes frames after this lambda has returned: the advert
             // must live until then, and the handler below reaches it without a capture.
             static std::shared_ptr<RewardedAd> ad;
             ad = s.Ads->Create("unit");
             // One handler for all four events, so whichever of them fires spoils the journal.
             ad->OnLoaded = ad->OnOpening = ad->OnClosed = ad->OnRewardEarned = [] { note("?"); };
             ad->OnFailedToLoad = [] { note(ad->IsLoaded() ? "?" : "failed"); };
             ad->Load();
             // Called before the failure is reported; it must neither open anything nor add a
             // second "failed".
             ad->Show();
         },
         "failed"},
        {"the social network never gets ready",
         [](Services& s) { s.Social->Init([&s] { note(s.Social->IsInitialized() ? "?" : "not ready"); }); }, "not ready"},
        {"signing in to it", [](Services& s) { s.Social->LogIn({"public_profile"}, false, social); }, "error"},
        {"asking it", [](Services& s) { s.Social->Ask("GET", "/me/picture", {}, social); }, "error"},
        {"its link",
         [](Services& s) {
             s.Social->GetAppLink([](const std::string& error, const std::string&) { note(error.empty() ? "?" : "error"); });
         },
         "error"},
        {"the games service",
         [](Services& s) { s.Games->Authenticate([](bool ok, const std::string& error) { note(ok || error.empty() ? "?" : "error"); }); },
         "error"},
        {"an achievement", [](Services& s) { s.Games->ReportProgress("id", 100, [](bool ok) { note(ok ? "?" : "no"); }); }, "no"},
        {"an Apple id", [](Services& s) { s.Apple->IsSupported() ? note("?") : s.Apple->SignIn(apple); }, "NotHandled"},
        {"an Apple id in short", [](Services& s) { s.Apple->QuickLogin(apple); }, "NotHandled"},
        {"the state of an Apple id",
         [](Services& s) { s.Apple->GetCredentialState("id", [](auto state, const auto& error) { state ? note("?") : apple(error); }); },
         "NotHandled"},
        {"a bundle to deliver",
         [](Services& s) { s.Delivery->GetDownloadSize("bgm", [](auto bytes, int error) { note(bytes || !error ? "?" : "none"); }); },
         "none"},
        {"a review", [](Services& s) { s.Review->Request([](ReviewError error) { note(std::string(Name(error))); }); },
         "PlayStoreNotFound"},
        {"nobody listens", [](Services& s) { s.Store->Init("key", nullptr), s.Social->RefreshToken(nullptr); }, ""},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        World world;
        test.Ask(world.Engine.Services);
        // The exchange empties the journal while reading it, so an answer given too early is not
        // counted again below.
        EXPECT_EQ(std::exchange(journal, {}), "");
        world.Tenths(3);
        EXPECT_EQ(std::exchange(journal, {}), test.Answer);
        EXPECT_EQ(world.Logged, std::vector<std::string>{});
    }
}

// Newer libraries read the environment once, and then know only what was changed through them.
TEST(Device, KnowsTheSystemsLanguage) {
    // Copied at once, since setting LANG may invalidate the pointer from getenv; the test for null
    // is needed because a string cannot be made from it.
    const std::string before = getenv("LANG") ? getenv("LANG") : "";
    SDL_setenv("LANGUAGE", "", 1);
    for (const auto& [lang, language] : {std::pair{"zh_CN.UTF-8", "zh-CN"}, {"zh_TW", "zh-TW"}, {"fr", "fr"}}) {
        // Set before a new Device is built. "zh_CN.UTF-8" must lose its encoding and turn the
        // underscore into a hyphen.
        SDL_setenv("LANG", lang, 1);
        EXPECT_EQ(Device().Language, language);
    }
    SDL_setenv("LANG", before.c_str(), 1);
}

}  // namespace
}  // namespace sorvane
