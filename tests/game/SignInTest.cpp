// Signing in by an account that the phone has.

#include <gtest/gtest.h>

#include "../screens/Stage.h"
#include "engine/services/Services.h"
#include "server/records/PlayerRecords.h"
#include "services/AppleAuthHelper.h"
#include "services/FBcalling.h"
#include "tables/Localization.h"

namespace sorvane {
namespace {

// Each platform's service, where the phone's user agrees or not, or nobody ever answers.
struct Agreement {
    // The services below hold this by reference, so a test can change the user's mind after they
    // are installed.
    bool Agrees = true, IsSilent = false;
};

struct Network : SocialNetwork {
    explicit Network(const Agreement& user) : User(user) {}
    bool IsInitialized() const override { return isReady; }
    bool IsLoggedIn() const override { return isLoggedIn; }
    // There is an ID only while somebody is logged in.
    std::optional<std::string> UserId() const override { return isLoggedIn ? std::optional<std::string>("77") : std::nullopt; }
    void Init(std::function<void()> done) override { isReady = true, done(); }
    void LogIn(const std::vector<std::string>&, bool, Listener done) override {
        // The listener is dropped without a call, so whoever asked has to give up by a time out.
        if (User.IsSilent) return;
        isLoggedIn = User.Agrees;
        done(User.Agrees ? SocialReply{.Json = "{}"} : SocialReply{.Cancelled = true});
    }
    void LogOut() override { isLoggedIn = false; }
    const Agreement& User;
    bool isReady = false, isLoggedIn = false;
};

struct PlatformGames : GamesService {
    explicit PlatformGames(const Agreement& user) : User(user) {}
    void Authenticate(std::function<void(bool, const std::string&)> done) override {
        if (User.IsSilent) return;
        isLoggedIn = User.Agrees;
        // The one text is the ID on success and the reason on failure; "no" turns up again at the
        // end of the message expected for this platform.
        done(User.Agrees, User.Agrees ? "g-12" : "no");
    }
    void SignOut() override { isLoggedIn = false; }
    const Agreement& User;
    bool isLoggedIn = false;
};

// Who signed in once is known from then on.
struct Ids : AppleSignIn {
    explicit Ids(const Agreement& user) : User(user) {}
    bool IsSupported() const override { return true; }
    // Answers without asking the user, so it succeeds only after an earlier consent and isn't
    // affected by silence.
    void QuickLogin(std::function<void(const Reply&)> done) override { done(isKnown ? Credential() : Refusal()); }
    void SignIn(std::function<void(const Reply&)> done) override {
        if (User.IsSilent) return;
        // Counts only the questions that get an answer, as the silent ones have returned before.
        ++questions;
        isKnown = User.Agrees;
        done(isKnown ? Credential() : Refusal());
    }
    static Reply Credential() { return {.Credential = AppleCredential{"a-9", "proof", "code"}}; }
    static Reply Refusal() { return {.Error = AppleSignInError::Canceled, .ErrorText = "closed"}; }
    const Agreement& User;
    bool isKnown = false;
    int questions = 0;
};

struct SignIn : testing::Test, GameStage {
    // The Apple sign-in goes through a manager of its own, which has to be in the scene.
    SignIn() : GameStage([](SceneInitializer& scene) { scene.AddManager<AppleAuthHelper>(); }) {
        engine.Services.Social = std::make_unique<Network>(user);
        engine.Services.Games = std::make_unique<PlatformGames>(user);
        engine.Services.Apple = std::make_unique<Ids>(user);
    }
    // The ID is static and would otherwise still be there for the next test.
    ~SignIn() { FBcalling::mFBID.clear(); }

    // Who the platform says that the player is, with its proofs; or why it doesn't.
    std::string Ask(SocialPlatformEnum platform) {
        // Both callbacks append, so a platform that answered twice would be noticed.
        std::string outcome;
        manager().GetSocialID(
            platform,
            [&](const std::string& id, const std::string& token, const std::string& code) { outcome += id + "," + token + "," + code; },
            [&](const std::string& why) { outcome += "! " + why; });
        driver.Frames(2);
        // Two frames are enough for a service that answers. The panel may still be up only when
        // nobody does.
        EXPECT_EQ(LoadPanel::IsPanelActive(), user.IsSilent);
        // Frames of a whole second make the long wait short to run. After 310 of them even the
        // silent case must have timed out and closed the panel.
        driver.FrameTime = 1;
        driver.Wait(310);
        EXPECT_FALSE(LoadPanel::IsPanelActive()) << Name(platform);
        return outcome;
    }

    Agreement user;
};

TEST_F(SignIn, EachPlatformTellsOnceWhoThePlayerIs) {
    // In the order in which the platforms are asked below, since the loop picks the entry by
    // position.
    const std::string refused[] = {"! " + Localization::Get(LocalizationKeys::SignInFail_Facebook),
                                   "! " + Localization::Get(LocalizationKeys::SignInFail_GooglePlay) + " no",
                                   "! " + Localization::Get(LocalizationKeys::SignInFail_AppleID) + " Canceled closed"};
    const std::string silent = "! " + Localization::Get(LocalizationKeys::TimeOut);
    // Only Apple hands over a token and a code; the other two leave those places empty.
    const std::string agreed[] = {"77,,", "g-12,,", "a-9,proof,code"};
    // Silence has to come before any consent: once the Apple user is known, the quick login would
    // answer in spite of it.
    user.IsSilent = true;
    for (const auto platform : {SocialPlatformEnum::FACEBOOK, SocialPlatformEnum::GOOGLEPLAY, SocialPlatformEnum::APPLEID})
        EXPECT_EQ(Ask(platform), silent) << Name(platform);
    user.IsSilent = false;
    // Refusal comes before consent for the same reason.
    for (const bool agrees : {false, true}) {
        user.Agrees = agrees;
        int i = 0;
        for (const auto platform : {SocialPlatformEnum::FACEBOOK, SocialPlatformEnum::GOOGLEPLAY, SocialPlatformEnum::APPLEID})
            EXPECT_EQ(Ask(platform), (agrees ? agreed : refused)[i++]) << Name(platform) << agrees;
    }
    // The concrete types are needed to look at the log-in state, which is changed here by the real
    // sign-out calls.
    const auto& network = static_cast<Network&>(*engine.Services.Social);
    const auto& games = static_cast<PlatformGames&>(*engine.Services.Games);
    GameManagerAccount::SignOut(SocialPlatformEnum::FACEBOOK);
    // Signing out of one platform leaves the other logged in.
    EXPECT_TRUE(!network.isLoggedIn && games.isLoggedIn);
    GameManagerAccount::SignOut(SocialPlatformEnum::GOOGLEPLAY);
    EXPECT_FALSE(games.isLoggedIn);
    // The second time the phone asks nobody.
    EXPECT_EQ(AppleAuthHelper::AppleUserId(), "a-9");
    EXPECT_EQ(Ask(SocialPlatformEnum::APPLEID), "a-9,proof,code");
    // One question was refused and one agreed to. The silent one wasn't counted, and the last
    // request was answered by the quick login.
    EXPECT_EQ(static_cast<Ids&>(*engine.Services.Apple).questions, 2);
}

}  // namespace
}  // namespace sorvane
