/*
 * Plays the title screen, the sign-in options and the language choice as a player meets them: open
 * a screen, tap a text on it, let frames pass, then look for the texts that should have come or
 * gone. Whether the network knows an account decides most results, so a test calls HaveAccount
 * before OpenTitle when it wants someone who comes back, and leaves it out for a new player.
 */
#include "Menu.h"
#include "engine/Button.h"
#include "game/GameManagerLanguage.h"
#include "layouts/Dialogs/Confirmation.h"

namespace sorvane {

using Question = layouts::Dialogs::Confirmation;

namespace {

TEST_F(Menu, TheTitleKnowsWhoComesBack) {
    OpenTitle();
    EXPECT_TRUE(Sees("踏入江湖"));
    EXPECT_FALSE(driver.Sees("開始遊戲"));
    TakePictures("Title-new");

    HaveAccount();
    OpenTitle();
    EXPECT_TRUE(Sees("開始遊戲"));
    EXPECT_TRUE(driver.Sees("玩家：Ah Ming"));
    EXPECT_TRUE(driver.Sees("UID: 100234"));
    EXPECT_FALSE(driver.Sees("踏入江湖"));
    TakePictures("Title", [] { UILoginScreen::Instance->OnLocalize(); });
    texts.SetLanguage("CN");
    UILoginScreen::Instance->OnLocalize();
    EXPECT_TRUE(driver.Sees("玩家：Ah Ming"));
}

TEST_F(Menu, SignInOptionsFitTheDevice) {
    network.serverData.configGame.AccTransferOnOff = 20000;
    // The round without an account has to come first, since nothing in the loop takes the account
    // away again once HaveAccount has run.
    for (const bool hasAccount : {false, true}) {
        if (hasAccount) HaveAccount();
        OpenTitle();
        driver.Tap(hasAccount ? "帳戶" : "踏入江湖");
        EXPECT_TRUE(Sees(hasAccount ? "帳戶" : "選擇登入方式"));
        EXPECT_EQ(driver.Sees("建立新帳戶"), !hasAccount);
        EXPECT_EQ(driver.Sees("清除登入資料"), hasAccount);
        EXPECT_TRUE(driver.Sees("以轉移碼登入"));
        EXPECT_FALSE(driver.Sees("Apple"));
        TakePictures(hasAccount ? "LoginOptions" : "LoginOptions-new", [] { UILoginOptions::Instance->StartLoginOptions(); });
        driver.Back();
        EXPECT_FALSE(Sees("以轉移碼登入"));
    }
    network.serverData.configGame.AccTransferOnOff = 10000;
    UILoginOptions::Instance->StartLoginOptions();
    EXPECT_FALSE(Sees("以轉移碼登入"));
}

TEST_F(Menu, ForgettingTheAccountChangesTheOptionsAtOnce) {
    HaveAccount();
    OpenTitle();
    UILoginOptions::Instance->StartLoginOptions();
    driver.Frames(20);
    driver.Tap("清除登入資料");
    driver.Frames(30);
    driver.Tap(Confirmation::Instance->Panel[Question::Button].Object());
    EXPECT_TRUE(Sees("建立新帳戶"));
    EXPECT_EQ(network.user_id(), "");
    errors.clear();  // the stage has no place to store that
    driver.Back();
    EXPECT_TRUE(Sees("踏入江湖"));
}

TEST_F(Menu, TheLanguageOfANewAccountIsChosenFirst) {
    OpenTitle();
    UILoginScreen::Instance->StartNewAccount();
    EXPECT_TRUE(Sees("選擇語言"));
    TakePictures("LanguageOption-new");
    driver.Tap("简体中文");
    EXPECT_TRUE(Sees("选择语言"));
    EXPECT_EQ(GameManagerLanguage::GetCurrentLauguage(), LanguageE::CN);
    driver.Tap("继续");
    EXPECT_TRUE(Sees("报上名来！"));
    EXPECT_TRUE(driver.Sees("请输入6至12字")) << "the limits are told before a mistake";
    driver.Type("阿明");
    EXPECT_TRUE(Sees("阿明")) << "the field waits for a name";
}

TEST_F(Menu, AnotherLanguageIsAskedAbout) {
    OpenTitle();
    driver.Tap("語言");
    EXPECT_TRUE(Sees("選擇語言"));
    TakePictures("LanguageOption");
    driver.Tap("简体中文");
    driver.Frames(30);
    // A refusal must leave both the language and the list of languages as they were; the next tap
    // needs that list still open. The second answer, given with Button, is the one that brings CN.
    driver.Tap(Confirmation::Instance->Panel[Question::NoButton].Object());
    EXPECT_EQ(GameManagerLanguage::GetCurrentLauguage(), LanguageE::ZH);
    driver.Tap("简体中文");
    driver.Frames(30);
    driver.Tap(Confirmation::Instance->Panel[Question::Button].Object());
    EXPECT_EQ(GameManagerLanguage::GetCurrentLauguage(), LanguageE::CN);
    EXPECT_FALSE(Sees("选择语言"));
    // These words are written alike in ZH and CN, so this tells that the title is back in view,
    // not which language it has.
    EXPECT_TRUE(driver.Sees("踏入江湖"));
}

}  // namespace
}  // namespace sorvane
