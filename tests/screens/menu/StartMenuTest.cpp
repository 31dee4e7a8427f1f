/*
 * Tests the start menu and the screens it leads to: the guild page, comics, banners, settings and
 * account panels. Most tests launch the menu first, open a panel over it, and check both what the
 * panel shows and what is left behind when it closes. Outside effects are caught on the stage:
 * addresses go to a function put into engine.Device, and stored values are read back from
 * engine.Settings.
 */
#include "Menu.h"
#include "engine/Device.h"
#include "layouts/Menu/Settings.h"
#include "layouts/Menu/StartMenu.h"

namespace sorvane {

using layouts::Menu::StartMenu;
using Parts = layouts::Menu::Settings;

namespace {

TEST_F(Menu, TheStartMenuRunsWhatWaitsForItOnce) {
    int calls = 0;
    UIStartMenu::Instance->SetOnStartMenuLoadAction([&] { calls += 100; });
    // The second action replaces the first, and the first launch uses it up. Were both kept, calls
    // would come to 101; were the action run at each launch, it would be 2.
    UIStartMenu::Instance->SetOnStartMenuLoadAction([&] { ++calls; });
    UIStartMenu::Instance->LaunchStartMenu();
    UIStartMenu::Instance->LaunchStartMenu();
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(Sees("主頁"));
    driver.Wait(1);
    UITopPanel::Instance->SetUserName("茶水間打工仔江湖第一高手");
    UITopPanel::Instance->SetStaminaDiamondInstant(1284, 1200, 5, 123456789);
    TakePictures("StartMenu");
}

TEST_F(Menu, TheGuildIsAPageOfTheStartMenu) {
    network.serverData.playerInfo.PLY_CharacterSlotLimit = 290;
    // Fighter 1 has the default status and takes a place; fighter 2 is of the JiangHu kind and
    // takes none. So two fighters show as 1 of 290.
    network.serverData.PlayerCharacters = {{.PCR_ID = 1}, {.PCR_ID = 2, .PCR_Status = PCRStatusEnum::JiangHuCharacter}};
    UIStartMenu::Instance->LaunchStartMenu();
    UIStartMenu::Instance->Panel->OnClick(StartMenu::ShowGuild);
    EXPECT_TRUE(Sees("練武場"));
    EXPECT_TRUE(Sees("1/290")) << "a drawn fighter needs no place" << testing::PrintToString(driver.Texts());
    TakePictures("GuildPage", [] { UIStartMenuGuildMode::Instance->StartGuildMode(); });
}

TEST_F(Menu, AComicIsLeftByItsLastLines) {
    UIComicSlideShow::Instance->PlaySlideSetup(4242, {});
    driver.Wait(2);
    EXPECT_TRUE(Sees("資料不完整")) << "someone whom this version of the game can't draw";
    driver.TapButton(*Popup::Instance->Panel);
    // The missing figure is reported as an error too, which TearDown would otherwise count against
    // the test.
    errors.clear();

    int ended = 0;
    const auto play = [&] {
        UIComicSlideShow::Instance->PlaySlideSetup(1001, [&] { ++ended; });
        driver.Wait(2);
    };
    play();
    TakePictures("Comic", play);
    int begun = 0;
    // TakePictures may call this again while an earlier comic is still ending. So it first waits
    // until as many comics have ended as were begun here, then plays one more and sends it to its
    // last lines. The end is reported some time after EndSlides, not by it.
    const auto leave = [&] {
        EXPECT_TRUE(driver.WaitUntil([&] { return ended == begun; }, 60));
        play();
        ++begun;
        UIComicSlideShow::Instance->EndSlides();
        driver.Wait(13);
    };
    leave();
    TakePictures("ComicEnd", leave);
    EXPECT_TRUE(driver.WaitUntil([&] { return ended == begun; }, 60));
}

TEST_F(Menu, BannersLeadWhereTheirCodeSays) {
    std::vector<std::string> opened;
    // Keeps the address and answers true, as if a browser had opened it.
    engine.Device.OpenAddress = [&](const std::string& address) { return opened.push_back(address), true; };
    UIStartMenu::Instance->OnBannerClick("U1");
    UIStartMenu::Instance->OnBannerClick("u2");  // too soon
    UIStartMenu::GoURLLink(9);
    UIStartMenu::GoURLLink(2);
    // U1 and link 2 get through, so a capital letter is as good as a small one. The second banner
    // click is dropped for coming too soon, link 9 leads nowhere, and GoURLLink itself has no such
    // waiting time.
    EXPECT_EQ(opened, (std::vector{Localization::Get("Link_Feedback"), Localization::Get("Link_Download")}));
    engine.Device.OpenAddress = [](const std::string&) { return false; };
    UIStartMenu::GoURLLink(3);
    driver.Frames(5);
    const std::string told = Localization::Get("Link_NoBrowser") + "\n" + Localization::Get("Link_Partner");
    EXPECT_TRUE(driver.Sees(told)) << "where no browser comes, the address can at least be read";
    const struct {
        const char *Text, *Letters;
        int Number;
    } cases[] = {{"u2", "u", 2}, {"s1002", "s", 1002}, {"-5u", "u", -5}, {"u", "u", 7}, {"a1b2", "ab", 1}, {"9999999999u", "u", 7}};
    for (const auto& test : cases) {
        EXPECT_EQ(UIStartMenu::CharFilter(test.Text), test.Letters);
        EXPECT_EQ(UIStartMenu::IntFilter(test.Text, 7), test.Number) << test.Text;
    }
}

TEST_F(Menu, SettingsAreStoredWhenTheyClose) {
    UIStartMenu::Instance->LaunchStartMenu();
    UISettings::Instance->StartSettingPanel(false);
    EXPECT_TRUE(Sees("100234"));
    TakePictures("Settings");
    Slider& music = UISettings::Instance->Panel[Parts::Music];
    const Rect bar = music.Object().PageRect();
    // A tap at nine tenths of the bar should set the slider to about 0.9. The value is used at
    // once but is not stored before the panel closes.
    driver.Tap({bar.x + bar.width * 0.9f, bar.y + bar.height / 2});
    EXPECT_NEAR(music.Value(), 0.9f, 0.05f);
    EXPECT_FALSE(engine.Settings.Has("Vol_BGM"));
    driver.Back();
    EXPECT_FALSE(UISettings::IsSettingsPanelActive());
    EXPECT_NEAR(engine.Settings.GetFloat("Vol_BGM"), 0.9f, 0.05f);
    EXPECT_EQ(engine.Settings.GetFloat("Vol_SFX"), 0.5f);
    EXPECT_TRUE(Sees("主頁"));
}

TEST_F(Menu, OnlyAnotherPaceOfNotesIsTold) {
    UIStartMenu::Instance->LaunchStartMenu();
    UISettings::Instance->StartSettingPanel(false);
    driver.Frames(10);
    const struct {
        float Seconds;
        const char* Note;
    } steps[] = {{1.4f, nullptr}, {1.1f, "訊息速度：快"}, {1, nullptr}, {1.3f, "訊息速度：中"}, {3, "訊息速度：慢"}};
    for (const auto& step : steps) {
        UISettings::Instance->Panel[Parts::NoteTime].SetValue(step.Seconds);
        UISettings::Instance->Panel->OnClick(Parts::SetNoteTime);
        driver.Frames(5);
        EXPECT_EQ(driver.Sees("訊息速度"), step.Note != nullptr) << step.Seconds;
        EXPECT_TRUE(!step.Note || driver.Sees(step.Note));
        // The old note must be gone before the next step, or it would be taken for a new one.
        driver.Await("the note to go", [&] { return !driver.Sees("訊息速度"); });
    }
}

TEST_F(Menu, WhatTheGameNeverOpensWorks) {
    HaveAccount();
    UIStartMenu::Instance->LaunchStartMenu();
    UIAccountInfo::Instance->StartAccountInfoPanel();
    EXPECT_TRUE(Sees("UID: 100234"));
    driver.Back();
    EXPECT_FALSE(Sees("UID: 100234"));
    for (const int stored : {0, 1}) {
        UISettings::ToggleAnimFrameRate();
        EXPECT_EQ(engine.Settings.GetInt("DefaultAnimFrameRate"), stored);
    }
}

TEST_F(Menu, AccountsShowWhatTheyAreBoundTo) {
    UIStartMenu::Instance->LaunchStartMenu();
    network.serverData.configGame.AccTransferOnOff = 20000;
    // One platform is bound, so Google Play offers to undo this while Facebook still offers to
    // bind.
    network.serverData.SetloginPlatformInfos({{.PLY_SocialPlatform = SocialPlatformEnum::GOOGLEPLAY}});
    UIAccountSetting::Instance->StartAccountSettingPanel();
    EXPECT_TRUE(Sees("綁定 Facebook"));
    EXPECT_TRUE(driver.Sees("解除綁定 Google Play"));
    TakePictures("AccountSetting", [] { UIAccountSetting::Instance->StartAccountSettingPanel(); });
    driver.Back();
    EXPECT_FALSE(Sees("綁定 Facebook"));
}

}  // namespace
}  // namespace sorvane
