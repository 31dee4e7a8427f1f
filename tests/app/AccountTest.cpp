// An account from its first device to the next one.

#include <algorithm>

#include "Play.h"
#include "engine/Mixer.h"
#include "engine/Slider.h"
#include "engine/services/Services.h"
#include "foundation/DataPathManager.h"
#include "foundation/Json.h"
#include "game/GameManagerAccount.h"
#include "game/GameManagerClock.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerTables.h"
#include "layouts/Common/LanguageOption.h"
#include "layouts/Menu/AccountSetting.h"
#include "layouts/Menu/AccountTab.h"
#include "layouts/Menu/RepCharSelection.h"
#include "layouts/Menu/Settings.h"
#include "model/GameData.h"
#include "screens/common/UILanguageOption.h"
#include "screens/common/UITopPanel.h"
#include "screens/menu/UIAccountSetting.h"
#include "screens/menu/UIRepCharSelection.h"
#include "screens/menu/UISettings.h"
#include "services/AdManager.h"
#include "services/FBcalling.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"

namespace sorvane {

using layouts::Menu::AccountSetting, layouts::Menu::AccountTab, layouts::Menu::RepCharSelection;

namespace {

// A social network with one user, who is signed in.
struct OneUser : SocialNetwork {
    bool IsInitialized() const override { return true; }
    bool IsLoggedIn() const override { return true; }
    std::optional<std::string> UserId() const override { return "user-1"; }
};

// It knows whoever signed in last, who may have lent the phone.
struct LentPhone : OneUser {
    // An empty User means that nobody is signed in. Both answers come from it, so they can't
    // disagree.
    bool IsLoggedIn() const override { return !User.empty(); }
    std::optional<std::string> UserId() const override { return User.empty() ? std::nullopt : std::optional(User); }
    void LogOut() override { User.clear(); }
    // Another user comes only after a LogOut: while user-1 is still signed in, LogIn changes
    // nothing, and the game meets user-1 again. The listener is called before LogIn returns.
    void LogIn(const std::vector<std::string>&, bool, Listener done) override {
        if (User.empty()) User = "user-2";
        done({.Json = "{}"});
    }
    std::string User = "user-1";
};

// Holds what the tests share: an account bound to user-1, and answers to dialogs and text fields.
// TearDown also fails a test whose own checks passed if errors holds anything.
struct Accounts : Play {
    // The id is static and outlives the game, so it is cleared to keep one test's user out of the
    // next.
    ~Accounts() { FBcalling::mFBID.clear(); }
    void BindTheFirstUser() {
        Start();
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("踏入江湖"); }));
        // Called directly, not through the screens, so no social network has to be put in place
        // for the first device.
        GameManagerAccount::Instance->RegisterAndBindSocialPlatform(
            "Ah Ming", SocialPlatformEnum::FACEBOOK, "user-1", [] { GameManagerFlow::Instance->StartGameLogin(); }, {}, "", "");
        ASSERT_TRUE(IsInStartMenu());
    }
    // Waits until the dialog is the current layer, gives it 20 frames, then taps its button. An
    // ASSERT that fails in here leaves only this helper; the test runs on with the failure noted.
    void Confirm(UIControl& dialog) {
        ASSERT_TRUE(driver.WaitUntil([&] { return UIControl::LayerControl->Current() == &dialog; }))
            << testing::PrintToString(driver.Texts());
        driver.Frames(20);
        driver.TapButton(*dialog.Panel);
    }
    // Unlike Confirm, this doesn't wait for its dialog to become current; 20 frames have to be
    // enough for it to open.
    void TypeIn(const std::string& text) {
        driver.Frames(20);
        driver.Type(text);
        driver.TapButton(*TextInput::Instance->Panel);
    }
    void TearDown() override { EXPECT_EQ(errors, std::vector<std::string>()); }
};

// The first device draws a code, the tablet logs in with it, and the first device is then told
// that its account is elsewhere.
TEST_F(Accounts, ACodeMovesAnAccountToAnotherDevice) {
    Start();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    UIAccountSetting::Instance->StartAccountSettingPanel();
    driver.Tap("取得轉移碼");
    Confirm(*Confirmation::Instance);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("你的轉移碼"); }));
    // A reference, so that it shows the new code when one arrives, while first and code are copies
    // that can be compared and typed in later.
    std::optional<dbTransferCode>& known = NetworkManager::Instance->serverData.dbtransfercode;
    const std::string first = known->TransferCode;
    EXPECT_TRUE(driver.Sees(first));
    // By the player's clock, not by the server's, which is hours ahead.
    const DateTime end = TheEngine().Clock.LocalNow() + (known->ExpireDate - GameManagerClock::ServerTimeRef());
    // The first ten characters are the date and the two at position 11 the hour; minutes aren't
    // compared.
    EXPECT_TRUE(driver.Sees(end.ToText().substr(0, 10) + " " + end.ToText().substr(11, 2))) << testing::PrintToString(driver.Texts());
    Confirm(*Popup::Instance);
    // With its end set to the server's present time, the code counts as expired at the next tap,
    // which has to fetch another one instead of showing the first.
    known->ExpireDate = GameManagerClock::ServerTimeRef();
    driver.Tap("取得轉移碼");
    Confirm(*Confirmation::Instance);
    ASSERT_TRUE(driver.WaitUntil([&] { return known->TransferCode != first; })) << "the first one has expired";
    const std::string code = known->TransferCode;
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees(code); }));
    TakePicture("transfer-code.png");

    Start("tablet");
    driver.Tap("踏入江湖");
    driver.Tap("以轉移碼登入");
    // A wrong code has to end in a message that leaves the title usable, as the right one is
    // entered from the same button.
    TypeIn("no such code");
    Confirm(*Popup::Instance);
    driver.Tap("以轉移碼登入");
    TypeIn(code);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("開始遊戲"); }));
    EXPECT_TRUE(driver.Sees("玩家：Ah Ming"));
    driver.Tap("開始遊戲");
    EXPECT_TRUE(IsInStartMenu());

    Start();  // the device that had it
    driver.Tap("開始遊戲");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("已在另一部裝置上"); }, 20)) << testing::PrintToString(driver.Texts());
    driver.Wait(0.5f);
    TakePicture("account-elsewhere.png");
    Confirm(*Popup::Instance);
    // Once the message is confirmed, the device offers the ways to log in again, not the account
    // that it has lost.
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("以轉移碼登入"); })) << testing::PrintToString(driver.Texts());
    driver.Wait(0.5f);
    TakePicture("account-options.png");
}

TEST_F(Accounts, APlatformOpensTheAccountThatIsBoundToIt) {
    Start();
    // Put in place after Start and before the log-in is tapped, here and on the tablet, so that
    // both devices meet the same user-1.
    TheEngine().Services.Social = std::make_unique<OneUser>();
    driver.Tap("踏入江湖");
    driver.Tap("Facebook 登入");
    Confirm(*Confirmation::Instance);  // try it?
    driver.Frames(5);
    Confirm(*Confirmation::Instance);  // there is no account yet: make one?
    TypeIn("A");
    Confirm(*Popup::Instance);  // that is no name
    TypeIn("h Ming");
    ASSERT_TRUE(IsInStartMenu());
    EXPECT_TRUE(GameManagerAccount::IsSocialPlatformBinded(SocialPlatformEnum::FACEBOOK));
    const std::string player = NetworkManager::Instance->user_id();

    Start("tablet");
    TheEngine().Services.Social = std::make_unique<OneUser>();
    driver.Tap("踏入江湖");
    driver.Tap("Facebook 登入");
    Confirm(*Confirmation::Instance);
    // The tablet has to name the first device's player before it takes the account over, hence the
    // id that was kept from there.
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("UID: " + player); }));
    Confirm(*Confirmation::Instance);
    ASSERT_TRUE(IsInStartMenu());
    EXPECT_EQ(NetworkManager::Instance->user_id(), player);
}

TEST_F(Accounts, APlatformIsBoundAndUnboundInTheSettings) {
    Start();
    TheEngine().Services.Social = std::make_unique<OneUser>();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    UIAccountSetting::Instance->StartAccountSettingPanel();
    // The same button is clicked in both rounds: the first binds the platform, the second undoes
    // it. Each ends in a message that has to be confirmed before the next click.
    for (const bool isBound : {true, false}) {
        driver.Wait(0.5f);
        UIAccountSetting::Instance->Panel[AccountSetting::Facebook].OnClick(AccountTab::Choose);
        EXPECT_TRUE(driver.WaitUntil([&] { return GameManagerAccount::IsSocialPlatformBinded(SocialPlatformEnum::FACEBOOK) == isBound; }));
        Confirm(*Popup::Instance);
    }
}

TEST_F(Accounts, ADeviceForgetsItsPlayer) {
    Start();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    UIAccountSetting::Instance->StartAccountSettingPanel();
    driver.Wait(0.5f);
    UIAccountSetting::Instance->Panel->OnClick(AccountSetting::ClearData);
    Confirm(*Confirmation::Instance);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("踏入江湖"); })) << testing::PrintToString(driver.Texts());
    // A second start shows that the player is gone from the device's storage too, not just from
    // the running game. A device that still knew him would offer 開始遊戲 instead.
    Start();
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("踏入江湖"); }));

    // And from the title.
    Register();
    ASSERT_TRUE(IsInStartMenu());
    Start();
    driver.Tap("帳戶");
    driver.Tap("清除登入資料");
    Confirm(*Confirmation::Instance);
    Start();
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("踏入江湖"); })) << testing::PrintToString(driver.Texts());
}

// Tries the choice first without a connection, then with one, and at last looks whether it
// survives a new start and log-in.
TEST_F(Accounts, WhoStandsForThePlayerIsChosen) {
    Start();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("踏入江湖"); }));
    GameManagerAccount::Instance->TransferCodeLogin("LASTDAYS", [] { GameManagerFlow::Instance->StartGameLogin(); }, {});
    ASSERT_TRUE(IsInStartMenu());
    // Goes through Instance at each call, so it can still be used after the game has been started
    // anew.
    const auto chosen = [] { return NetworkManager::Instance->serverData.playerInfo.PLY_RepresentativeID; };
    const int before = chosen();
    UIRepCharSelection::Instance->StartRepCharSelection();
    driver.Wait(0.5f);
    const auto& rows = UIRepCharSelection::Instance->Panel[RepCharSelection::Characters].Children();
    // The account behind LASTDAYS must have a second character to choose, because the row that is
    // found is dereferenced at once.
    const SceneObject& other =
        **std::ranges::find_if(rows, [&](const SceneObject* row) { return row->Get<UIElement>()->EntryID != before; });
    // Cut before the tap, so the choice can't reach the server and the error has to be shown. The
    // wait of up to 60 seconds leaves the request time to fail.
    CutLine();
    driver.Tap(other);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees(Localization::Get("Error_NoError")); }, 60))
        << testing::PrintToString(driver.Texts());
    MendLine();
    driver.Wait(0.5f);
    driver.TapButton(*Popup::Instance->Panel);
    // The same row is tapped again: the failed try must not have left it chosen or locked.
    driver.Tap(other);
    EXPECT_TRUE(driver.WaitUntil([&] { return chosen() != before; })) << testing::PrintToString(driver.Texts());
    const int now = chosen();
    Start();
    driver.Tap("開始遊戲");
    ASSERT_TRUE(IsInStartMenu());
    EXPECT_EQ(chosen(), now);
}

// User-1 is bound to the first device's account, so the tablet can't bind him to its own. Only the
// binding is lost: once the message is confirmed, the new account still gets to the menu.
TEST_F(Accounts, ABindingThatFailsIsToldAndTheLogInGoesOn) {
    const auto registerAndBind = [](const char* name) {
        GameManagerAccount::Instance->RegisterAndBindSocialPlatform(
            name, SocialPlatformEnum::FACEBOOK, "user-1", [] { GameManagerFlow::Instance->StartGameLogin(); }, {}, "", "");
    };
    Start();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("踏入江湖"); }));
    registerAndBind("Ah Ming");
    ASSERT_TRUE(IsInStartMenu());
    Start("tablet");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("踏入江湖"); }));
    registerAndBind("Siu Fa");  // the platform's user has an account already
    Confirm(*Popup::Instance);
    EXPECT_TRUE(IsInStartMenu());
}

TEST_F(Accounts, WhoIsNotThatPlayerIsAskedForHisOwnAccount) {
    BindTheFirstUser();
    Start("tablet");
    TheEngine().Services.Social = std::make_unique<LentPhone>();
    driver.Tap("踏入江湖");
    // In the first round the phone knows user-1, whose account exists, so the question names Ah
    // Ming. Cancelling signs him out, the next log-in brings user-2, and as he has no account the
    // question offers to make one and bind it.
    for (const char* question : {"Ah Ming", "並立即綁定"}) {
        driver.Tap("Facebook 登入");
        Confirm(*Confirmation::Instance);
        EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees(question) && driver.Reach("取消"); }))
            << testing::PrintToString(driver.Texts());
        driver.Wait(0.5f);
        driver.Tap("取消");
        // Without this log-out, LentPhone would keep user-1 and the second round would ask about
        // Ah Ming again.
        EXPECT_FALSE(TheEngine().Services.Social->IsLoggedIn());
    }
}

TEST_F(Accounts, WhoCannotBindThatPlayersAccountIsAskedForHisOwn) {
    BindTheFirstUser();
    Start("tablet");
    TheEngine().Services.Social = std::make_unique<LentPhone>();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    UIAccountSetting::Instance->StartAccountSettingPanel();
    // The first click finds user-1, who belongs to the other account, and the binding fails. The
    // second succeeds only if that failure signed him out, since LentPhone gives user-2 to nobody
    // but a signed-out phone.
    for (const bool isBound : {false, true}) {
        driver.Wait(0.5f);
        UIAccountSetting::Instance->Panel[AccountSetting::Facebook].OnClick(AccountTab::Choose);
        Confirm(*Popup::Instance);
        EXPECT_EQ(GameManagerAccount::IsSocialPlatformBinded(SocialPlatformEnum::FACEBOOK), isBound);
    }
}

// The log-in that would have bound it never came.
TEST_F(Accounts, APlatformWaitsForItsOwnAccountAlone) {
    Start();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("踏入江湖"); }));
    // The callback sets a flag where other tests start the log-in, so the registration ends with
    // its binding still open. The transfer code then opens a different account, which must not
    // receive user-1.
    bool isRegistered = false;
    GameManagerAccount::Instance->RegisterAndBindSocialPlatform(
        "Ah Ming", SocialPlatformEnum::FACEBOOK, "user-1", [&] { isRegistered = true; }, {}, "", "");
    ASSERT_TRUE(driver.WaitUntil([&] { return isRegistered; }));
    GameManagerAccount::Instance->TransferCodeLogin("HUNDREDDAYS", [] { GameManagerFlow::Instance->StartGameLogin(); }, {});
    ASSERT_TRUE(IsInStartMenu());
    EXPECT_FALSE(GameManagerAccount::IsSocialPlatformBinded(SocialPlatformEnum::FACEBOOK));
}

// Who can't read the first page never sees the second.
TEST_F(Accounts, AnEnglishPhoneBeginsInEnglish) {
    // Set before Start, so that the very first page is already in the phone's language.
    language = "en-GB";
    Start();
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("Begin"); })) << testing::PrintToString(driver.Texts());
}

TEST_F(Accounts, AnotherLanguageIsChosenInTheSettings) {
    Start();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    UISettings::Instance->StartSettingPanel(false);
    driver.Wait(0.5f);
    UISettings::Instance->Panel->OnClick(layouts::Menu::Settings::ChooseLanguage);
    driver.Wait(0.5f);
    UILanguageOption::Instance->Panel->OnClick(layouts::Common::LanguageOption::TakeEnglish);
    Confirm(*Confirmation::Instance);
    // Looked at twice: in the running game after the change, and after a new start, which shows
    // that the choice was kept.
    for (const bool isNewStart : {false, true}) {
        if (isNewStart) Start();
        EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("Play"); }, 20)) << testing::PrintToString(driver.Texts());
    }
    driver.Tap("Play");
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("Characters"); }, 20)) << testing::PrintToString(driver.Texts());
}

// Each slider is heard while it moves, and stands there again the next time.
TEST_F(Accounts, TheSoundFollowsTheFinger) {
    Start();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    using Parts = layouts::Menu::Settings;
    const Mixer& mixer = TheEngine().Mixer;
    // Pairs a slider with the mixer group that it moves and with the one that has to stay as it
    // is.
    const struct {
        Slot<Slider> Moved;
        const char *Group, *Other;
    } sliders[] = {{Parts::Sound, "UISound", "BGM"}, {Parts::Music, "BGM", "UISound"}};
    for (const auto& test : sliders) {
        // Opens the panel and looks the slider up anew each time. The return type is written out
        // because the lambda would otherwise return a Slider by value.
        const auto open = [&]() -> Slider& {
            UISettings::Instance->StartSettingPanel(false);
            driver.Wait(0.5f);
            return UISettings::Instance->Panel[test.Moved];
        };
        const Rect place = open().Object().PageRect();
        const float other = mixer.Volume(test.Other);
        // To the right end first, so that there is a loud value to compare with, then back to a
        // quarter of the width: on a slider 400 wide, 100 from its left edge.
        driver.Drag(place.Center(), {place.x + place.width, place.Center().y});
        const float loud = mixer.Volume(test.Group);
        driver.Drag({place.x + place.width, place.Center().y}, {place.x + place.width / 4, place.Center().y});
        EXPECT_LT(mixer.Volume(test.Group), loud - 10) << test.Group;
        EXPECT_EQ(mixer.Volume(test.Other), other) << test.Group;
        const float quiet = mixer.Volume(test.Group);
        driver.Back();
        driver.Wait(0.5f);
        // A quarter of the way should read 0.25. The tolerance accepts 0.15 to 0.35, as a finger's
        // place needn't match the value exactly.
        EXPECT_NEAR(open().Value(), 0.25f, 0.1f);
        EXPECT_EQ(mixer.Volume(test.Group), quiet);
        driver.Back();
        driver.Wait(0.5f);
    }
}

TEST_F(Accounts, WhoseGameIsTooOldIsTold) {
    const std::filesystem::path file = server.OwnContent() / "Configuration.json";
    Start();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    // A copy of what the server sent, so that the file written from it differs in the least
    // version alone.
    dbConfigGame newer = NetworkManager::Instance->serverData.configGame;
    newer.MinAndroidVersion = "9.87";
    WriteFile(file, ToJson(newer));
    // The file is written before the restart, so the server comes up with the new version in its
    // configuration.
    server.Restart();
    Start();
    // Answers that the address couldn't be opened, so the game has to show the store's link as
    // text.
    TheEngine().Device.OpenAddress = [](const std::string&) { return false; };
    driver.Tap("開始遊戲");
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees("9.87"); })) << testing::PrintToString(driver.Texts());
    Confirm(*Popup::Instance);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees(Localization::Get("Link_Store")); })) << testing::PrintToString(driver.Texts());
}

TEST_F(Accounts, WhatWasMissingAtTheStartIsAskedForAgain) {
    Start();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    Start();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("開始遊戲"); }));
    // Changed once the title is there, so the tap finds its data missing and says so. The second
    // tap has to fetch it again and get in without a new start.
    NetworkManager::Instance->serverData.configGame.DataVersion = 0;
    driver.Tap("開始遊戲");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees(Localization::Get("MissingData")); })) << testing::PrintToString(driver.Texts());
    Confirm(*Popup::Instance);
    driver.Tap("開始遊戲");
    EXPECT_TRUE(IsInStartMenu());
}

TEST_F(Accounts, ThePhoneTellsWhenThereIsStaminaAgain) {
    // Writes down the titles of the notes instead of showing them. It keeps a reference to the
    // test's vector, which therefore has to outlive it.
    struct Notes : Notifications {
        explicit Notes(std::vector<std::string>& titles) : titles(titles) {}
        void Schedule(const Note& note) override { titles.push_back(note.Title); }
        std::vector<std::string>& titles;
    };
    std::vector<std::string> titles;
    Start();
    TheEngine().Services.Notifications = std::make_unique<Notes>(titles);
    Register();
    ASSERT_TRUE(IsInStartMenu());
    TheEngine().SetPaused(true);
    const std::string expected = Localization::Get("FullStaminaTitle");
    EXPECT_EQ(std::ranges::count(titles, expected), 0) << "there is enough";
    TheEngine().SetPaused(false);
    NetworkManager& network = *NetworkManager::Instance;
    // Moves the time 60000 seconds, or 16 hours and 40 minutes, ahead of the server's, so the next
    // pause has something to announce.
    network.serverData.SyncStamina(network.GetServerTimeAction() + TimeSpan::FromSeconds(60000), 0);
    TheEngine().SetPaused(true);
    EXPECT_EQ(std::ranges::count(titles, expected), 1) << testing::PrintToString(titles);
    TheEngine().SetPaused(false);
    AdManager::AllowLocalNotification = false;  // an advert leaves the game too, and comes back; who quits doesn't
    TheEngine().SetPaused(true);
    TheEngine().Quit();
    // Static, so it has to be true again for the tests that follow.
    AdManager::AllowLocalNotification = true;
    // One more than before: the pause stays silent while notes aren't allowed, and quitting
    // schedules its note all the same.
    EXPECT_EQ(std::ranges::count(titles, expected), 2) << testing::PrintToString(titles);
    // The engine's services own Notes, which refers to titles, so the game goes while the vector
    // is still there.
    game.reset();
}

TEST_F(Accounts, TheTitleIsThereWithinASecond) {
    Start();
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("踏入江湖"); }, 1));
}

TEST_F(Accounts, TheMenuLeadsToTheSettingsAndBackToTheTitle) {
    Start();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    // The first round leaves the settings with Back and has to find the menu, the second shows
    // that they open again and stops inside them, where the way to the title is.
    for (int i = 0; i < 2; ++i) {
        driver.Tap(UITopPanel::Instance->GetSystemButton());
        driver.Frames(30);
        driver.Tap("設定");
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("音效"); }));
        TakePicture("settings.png");
        if (i == 1) break;
        driver.Back();
        ASSERT_TRUE(IsInStartMenu());
    }
    driver.Tap("返回標題");
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("開始遊戲"); }));
    TakePicture("title-again.png");
}

TEST_F(Accounts, BackFromTheMenuAsksWhetherToLeave) {
    Start();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    driver.Back();
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("離開遊戲?"); })) << testing::PrintToString(driver.Texts());
    // A second Back answers the question with no: the player is in the menu again.
    driver.Back();
    EXPECT_TRUE(IsInStartMenu()) << testing::PrintToString(driver.Texts());
}

TEST_F(Accounts, WhoLeavesAsTheDayOpensFindsTheTitle) {
    Start();
    Register();
    CreateCharacter();
    GameManagerFlow::Instance->ForceReturnLoginScreen();
    // Called right after the return to the title, with no frame between them, so the loading
    // begins while the game is already leaving.
    GameManagerFlow::Instance->StartLoadGame(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("開始遊戲"); }));
    // A load that was merely late would cover the title in this time, so it is looked for once
    // more.
    driver.Wait(2);
    EXPECT_TRUE(driver.Reach("開始遊戲")) << "nothing comes over it";
}

// One table is damaged and another left whole: the next log-in has to replace the first and leave
// the second alone.
TEST_F(Accounts, TablesAreDownloadedOnce) {
    Start();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    const std::filesystem::path folder = NetworkManager::Instance->Paths().persistentDataPath();
    // "Event_1" and "Talent_1".
    const std::filesystem::path event = folder / "RXZlbnRfMQ==.dat", talent = folder / "VGFsZW50XzE=.dat";
    const size_t size = std::filesystem::file_size(event);
    const auto written = std::filesystem::last_write_time(talent);
    // The game is closed before the file is damaged, so that nothing running can write it again in
    // between.
    game.reset();
    WriteFile(event, "damaged");
    Start();
    driver.Tap("開始遊戲");
    ASSERT_TRUE(IsInStartMenu());
    EXPECT_EQ(std::filesystem::file_size(event), size);
    // The same time of writing means that the whole table wasn't downloaded a second time.
    EXPECT_EQ(std::filesystem::last_write_time(talent), written);
    EXPECT_GT(GameData::Instance()->TalentDict->size(), 10u);
}

// In whatever frame of the download.
TEST_F(Accounts, WhoLeavesWhileTablesComeHasThemAfterTheNextLogIn) {
    Start();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    const std::filesystem::path event = NetworkManager::Instance->Paths().persistentDataPath() / "RXZlbnRfMQ==.dat";  // "Event_1"
    // What a complete download leaves, to compare with after each broken one.
    const std::string whole = ReadFile(event).value();
    const auto logIn = [&] {
        GameManagerFlow::Instance->ForceReturnLoginScreen();
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("開始遊戲"); }, 20)) << testing::PrintToString(driver.Texts());
        driver.Tap("開始遊戲");
    };
    bool isThere = false;
    // Leaves after 0 frames, then after 1, then 2 and so on, with the tables deleted before each
    // round. It ends with the round that reaches the main page before leaving, as the download was
    // over by then.
    for (int frames = 0; !isThere; ++frames) {
        // Names the number of frames in a failure, without which nobody could tell at which point
        // of the download it happened.
        SCOPED_TRACE(frames);
        GameManagerTables::DeleteLocalDataBase();
        logIn();
        driver.Frames(frames);
        isThere = driver.Reach("主頁");
        logIn();
        ASSERT_TRUE(IsInStartMenu());
        // An ASSERT, so the first table that differs ends the test rather than letting the rounds
        // go on.
        ASSERT_EQ(ReadFile(event), whole);
        ASSERT_GT(GameData::Instance()->TalentDict->size(), 10u);
    }
}

TEST_F(Accounts, ALostRequestIsAskedAboutAndTheNextLogInIsWhole) {
    Start();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    GameManagerFlow::Instance->ForceReturnLoginScreen();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("開始遊戲"); }));
    // Cut once the title is there, so that what gets lost is the log-in and not something the
    // start needs.
    CutLine();
    driver.Tap("開始遊戲");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("登入失敗"); }, 60));
    // Mended before the dialog is confirmed, because confirming tries the log-in again: 開始遊戲 isn't
    // tapped a second time.
    MendLine();
    Confirm(*Confirmation::Instance);
    EXPECT_TRUE(IsInStartMenu());
}

TEST_F(Accounts, AClosedServerSaysWhy) {
    const std::filesystem::path file = server.OwnContent() / "BusyNotice.json";
    const std::string notice = ReadFile(file).value();
    Start();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    GameManagerFlow::Instance->ForceReturnLoginScreen();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("開始遊戲"); }));
    // Puts Closed in front of the file's own fields. substr(1) drops the opening brace, so {"A":
    // 1} becomes {"Closed": true,"A": 1}; the file therefore has to begin with its brace and hold
    // at least one field. The server isn't restarted for it.
    WriteFile(file, "{\"Closed\": true," + notice.substr(1));
    driver.Tap("開始遊戲");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("江湖維修中") && driver.Sees("師傅的十分鐘"); }, 20))
        << testing::PrintToString(driver.Texts());
    Start("tablet");  // who comes meanwhile reads it too
    driver.Tap("踏入江湖");
    driver.Tap("以轉移碼登入");
    TypeIn("HUNDREDDAYS");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("師傅的十分鐘"); }, 20)) << testing::PrintToString(driver.Texts());
    // Started anew while the server is closed, the first device still gets to its title; the
    // notice comes with the log-in.
    Start();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("開始遊戲"); })) << testing::PrintToString(driver.Texts());
    driver.Tap("開始遊戲");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("師傅的十分鐘"); }, 20)) << testing::PrintToString(driver.Texts());
    // Put back while the message is still open, so the next tap finds the server open and the same
    // run gets in.
    WriteFile(file, notice);
    Confirm(*Popup::Instance);
    driver.Tap("開始遊戲");
    EXPECT_TRUE(IsInStartMenu());
}

}  // namespace
}  // namespace sorvane
