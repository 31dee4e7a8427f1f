// The first scene on a phone that keeps the game from its data.

#include "../ui/Pictures.h"
#include "Play.h"
#include "engine/Device.h"
#include "engine/Scenes.h"
#include "engine/services/Services.h"
#include "tables/Localization.h"

namespace sorvane {

namespace {

// The engine asks this object and the test plays the player. StateOf and HasGameData read plain
// fields, so a test can change them between two frames. Request decides nothing: it notes the
// permission and keeps the callback, and the answer comes when the test calls answer().
struct Phone : Permissions {
    bool HasGameData() const override { return hasData; }
    PermissionState StateOf(const std::string&) const override { return state; }
    void Request(const std::string& permission, std::function<void()> done) override { asked = permission, answer = std::move(done); }

    PermissionState state = PermissionState::ShouldAsk;
    bool hasData = false;
    std::string asked;
    std::function<void()> answer;
};

struct StartUp : Play {
    // The game begins on a phone in this state.
    Phone& Begin(PermissionState state) {
        // Start comes first, because the phone is put into the engine's services afterwards. The
        // engine then owns it, so the returned reference holds until Services.Permissions is
        // replaced.
        Start();
        auto made = std::make_unique<Phone>();
        Phone& phone = *made;
        phone.state = state;
        TheEngine().Services.Permissions = std::move(made);
        driver.Wait(1);
        return phone;
    }
    bool Sees(const char* key) { return driver.Sees(Localization::Get(key)); }
    bool ReachesTitle() {
        return driver.WaitUntil([] { return TheEngine().Scenes.IsLoaded("LoginScene"); }, 5);
    }
};

}  // namespace

TEST_F(StartUp, AsksForItsDataUntilThePlayerDecides) {
    Phone& phone = Begin(PermissionState::ShouldAsk);
    EXPECT_TRUE(Sees("DataError_NeedPermission"));
    EXPECT_FALSE(Sees("DataError_Report"));

    driver.Tap("給予權限");
    EXPECT_EQ(phone.asked, "android.permission.READ_EXTERNAL_STORAGE");
    driver.Wait(2);
    EXPECT_FALSE(Sees("DataError_NeedPermission")) << "while the phone asks";
    // The state is still ShouldAsk when the callback runs, which is how a plain refusal looks
    // here, so the same notice has to come back.
    phone.answer();  // refused, but it may be asked again
    driver.Wait(1);
    EXPECT_TRUE(Sees("DataError_NeedPermission"));

    driver.Tap("給予權限");
    // Pausing and resuming imitates the trip to the system's dialog and back. answer() is not
    // called, so the notice must return without it.
    for (const bool isAway : {true, false}) TheEngine().SetPaused(isAway);
    driver.Wait(1);
    EXPECT_TRUE(Sees("DataError_NeedPermission")) << "the phone has no answer";

    driver.Tap("給予權限");
    // The state changes before the callback, so that whoever reads it in answer to the callback
    // already finds Denied.
    phone.state = PermissionState::Denied;
    phone.answer();
    driver.Wait(1);
    EXPECT_TRUE(Sees("DataError_PermissionDenied"));
    EXPECT_FALSE(Sees("DataError_Allow"));
    std::string opened;
    TheEngine().Device.OpenAddress = [&](const std::string& address) { return opened = address, true; };
    driver.Tap("回報問題");
    EXPECT_EQ(opened, Localization::Get("Link_Feedback"));

    driver.Tap("繼續");
    EXPECT_TRUE(ReachesTitle());
}

TEST_F(StartUp, GoesOnOnceItsDataCanBeRead) {
    Phone& phone = Begin(PermissionState::ShouldAsk);
    driver.Tap("給予權限");
    // The callback is not called in this test. The title has to be reached from the granted state
    // and the readable data alone.
    phone.state = PermissionState::Granted;
    phone.hasData = true;
    EXPECT_TRUE(ReachesTitle());
}

TEST_F(StartUp, SaysWhatIsWrongAndGoesOnAllTheSame) {
    const struct {
        PermissionState state;
        const char *notice, *button, *otherButton;
    } cases[] = {
        {PermissionState::ShouldAsk, "DataError_NeedPermission", "DataError_Allow", "DataError_Report"},
        {PermissionState::Denied, "DataError_PermissionDenied", "DataError_Report", "DataError_Allow"},
        {PermissionState::Granted, "DataError_NeedReinstall", "DataError_Report", "DataError_Allow"},
    };
    for (const std::string& language : LanguagesOfPictures())
        for (const auto& each : cases) {
            SCOPED_TRACE(Name(each.state) + language);
            // Each case starts out as ShouldAsk and is switched once the language is set, so the
            // notice has to follow a state that changes while the scene is showing.
            Phone& phone = Begin(PermissionState::ShouldAsk);
            Localization::Current()->SetLanguage(language);
            phone.state = each.state;
            driver.Wait(1);
            EXPECT_TRUE(Sees(each.notice) && Sees(each.button) && !Sees(each.otherButton));
            TakeShapes("StartUp-" + Name(each.state) + "-" + language);
            driver.Tap(Localization::Get("DataError_Continue"));
            EXPECT_TRUE(ReachesTitle());
        }
}

}  // namespace sorvane
