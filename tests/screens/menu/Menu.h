/*
 * Sets up a stage for the menu tests, with texts in ZH and a player 100234 in the server's data.
 * That data alone doesn't sign anybody in: the client learns of the account through HaveAccount,
 * and OpenTitle then hands the name and ID known at that moment to the title screen.
 */
#pragma once

#include <gtest/gtest.h>

#include "../../ui/Pictures.h"
#include "../Stage.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "screens/common/UILanguageOption.h"
#include "screens/common/UITopPanel.h"
#include "screens/menu/UIAccountInfo.h"
#include "screens/menu/UIAccountSetting.h"
#include "screens/menu/UIComicSlideShow.h"
#include "screens/menu/UILoginOptions.h"
#include "screens/menu/UILoginScreen.h"
#include "screens/menu/UISettings.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/menu/UIStartMenuGuildMode.h"
#include "ui/TextInput.h"

namespace sorvane {

// Title screen, start menu and what they open.
struct Menu : testing::Test, GameStage {
    Menu()
        : GameStage([](SceneInitializer& scene) {
              scene.AddScreen<UILoginScreen>("Menu/Login");
              scene.AddScreen<UIStartMenu>("Menu/StartMenu");
              scene.AddScreen<UIStartMenuGuildMode>("Menu/GuildMode");
              scene.AddScreen<UIComicSlideShow>("Menu/ComicSlideShow");
              scene.AddScreen<UISettings>("Menu/Settings");
              scene.AddScreen<UITopPanel>("Common/TopPanel");
              scene.AddScreen<UILoginOptions>("Menu/LoginOptions");
              scene.AddScreen<UIAccountSetting>("Menu/AccountSetting");
              scene.AddScreen<UIAccountInfo>("Menu/AccountInfo");
              scene.AddScreen<UILanguageOption>("Common/LanguageOption");
              scene.AddScreen<TextInput>("Dialogs/TextInput");
          }) {
        texts.SetLanguage("ZH");
        network.serverData.playerInfo.PLY_ID = 100234;
        network.serverData.playerInfo.PLY_Name = "Ah Ming";
    }
    // An error left in the list fails the test, even if every other check held. A test that
    // provokes one on purpose has to clear the list itself.
    void TearDown() override { EXPECT_EQ(errors, std::vector<std::string>()); }

    // As the server would have told it.
    void HaveAccount() { network.setUserData(100234, "secret", "Ah Ming", false); }
    void OpenTitle() { UILoginScreen::Instance->StartLoginScreen(network.user_name(), network.user_id(), false); }
    // Lets 20 frames pass before it looks, so it suits the first check after a tap or a change.
    // driver.Sees looks at once and does for further texts on the same page.
    bool Sees(const char* text) {
        driver.Frames(20);
        return driver.Sees(text);
    }
};

}  // namespace sorvane
