/*
 * Runs the debug console inside the whole game, with a local server behind it, and presses its
 * buttons by their labels. A test starts the game, registers and creates a character, then opens
 * the console and goes to a page; PressAll tries the page's buttons and gathers logged errors in
 * faults, while other steps follow single tools into the game's own screens. Tab both shows and
 * hides the console, so a test has to keep track of which it is, and hides it before it taps what
 * lies in the game.
 */
#include <set>

#include "../app/Play.h"
#include "app/GameFlow.h"
#include "debug/DebugConsole.h"
#include "debug/Tools.h"
#include "engine/Button.h"
#include "engine/Input.h"
#include "engine/Label.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerItems.h"
#include "layouts/Store/PointExchange.h"
#include "layouts/UIPrefabs/PointExchangeTab.h"
#include "localserver/Player.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/store/UIPointExchange.h"
#include "ui/Confirmation.h"
#include "ui/TutorialManager.h"

namespace sorvane {

using layouts::Store::PointExchange, layouts::UIPrefabs::PointExchangeTab;

namespace {

struct Tools : Play {
    void OpenConsole() {
        StartDebugConsole();
        driver.Frames(3);
        ToggleConsole();
    }
    void ToggleConsole() {
        TheEngine().Input.TakeKey(Key::Tab);
        driver.Frames(3);
    }
    // Those in sight, in their order.
    std::vector<std::pair<std::string, Button*>> Buttons() {
        std::vector<std::pair<std::string, Button*>> found;
        const auto add = [&](const auto& self, SceneObject& object) -> void {
            // Leaves out the whole subtree, so a button below a hidden object is not found.
            if (!object.Shown()) return;
            if (auto* button = object.Get<Button>())
                if (const auto* label = object.Find<Label>()) found.emplace_back(label->Text(), button);
            for (SceneObject* child : object.Children()) self(self, *child);
        };
        add(add, driver.Find("DebugConsole/Console"));
        return found;
    }
    bool Press(const std::string& name) {
        for (const auto& [text, button] : Buttons())
            if (text == name) {
                // The click may rebuild the page and leave the pointers in the list stale, so the
                // search ends here.
                button->Click();
                driver.Frames(3);
                return true;
            }
        return false;
    }
    // Each button once, also those that come with another.
    void PressAll(const std::string& page) {
        // Counted as pressed from the start, so that the loop leaves out the ways off the page,
        // the languages and the log.
        std::set<std::string> pressed{"Back", "Log", "ZH", "CN", "EN", "Close"};
        // A click can bring new buttons or replace old ones, so the list is read anew after each
        // one. If pressing A brings up B, the next pass finds B; a pass without a new name ends
        // the loop. Two buttons with the same label count as one.
        for (bool isNew = true; isNew;) {
            isNew = false;
            for (const auto& [name, button] : Buttons()) {
                if (!pressed.insert(name).second) continue;
                isNew = true;
                // Lives until the end of this turn, through both waits, so an error that arrives
                // up to about three seconds after the click is still put down to this button.
                LogCapture log([&, name = name](LogLevel level, std::string_view line) {
                    const std::lock_guard lock(logGate);
                    if (level == LogLevel::Error) faults.push_back(page + ", " + name + ": " + std::string(line));
                });
                button->Click();
                driver.Wait(1.5f);
                ToggleConsole();
                TakePicture(("tool-" + page + "-" + name + ".png").c_str());
                driver.Wait(1.5f);
                // With the console shown again, Back is pressed until its first label is the
                // page's name, or until there is no Back to press.
                ToggleConsole();
                while (driver.Find("DebugConsole/Console").Find<Label>()->Text() != page && Press("Back")) continue;
                break;
            }
        }
    }
    std::vector<std::string> faults;
};

TEST_F(Tools, EachButtonOfEachPageWorks) {
    for (const char* page : {"Battle's looks", "Day", "Character", "Dialogs", "Animations", "Store", "Guild", "Field guide", "Rules",
                             "Server", "Player", "Adverts", "Engine", "Widgets", "Battle"}) {
        SCOPED_TRACE(page);
        Start(page);  // a new player, for some buttons change who plays and where
        Register();
        CreateCharacter();
        // An ASSERT inside a helper leaves only the helper, so the test itself has to ask and
        // stop.
        if (HasFatalFailure()) return;
        OpenConsole();
        // This page is visited with a battle already begun, so one is started from the Battle page
        // first. The conversion to a string makes == compare the text and not the pointers.
        if (page == std::string("Battle's looks")) {
            ASSERT_TRUE(Press("Battle") && Press("Begin"));
            driver.Wait(10);
            ASSERT_TRUE(Press("Back"));
        }
        ASSERT_TRUE(Press(page)) << page;
        TakePicture((std::string("console-") + page + ".png").c_str());
        PressAll(page);
    }
    // The server refuses what the guild's tools make up.
    EXPECT_EQ(faults, (std::vector<std::string>{
                          "Guild, Begin stage: Fail SectDepartmentNotMeetActionReqestment", "Guild, Report it: Report Failed IncorrectData",
                          "Guild, Ask for help: Request failed WrongPlayerId", "Guild, Help: Start Battle Assist Failed WrongPlayerId",
                          "Guild, Report help: Report Failed WrongPlayerId"}));
}

TEST_F(Tools, ShowTheGuidesCopies) {
    Start();
    Register();
    CreateCharacter();
    hasGuide = true;
    // The player was made without the guide; the second start takes the same player in with it.
    Start();
    driver.Tap("開始遊戲");
    ASSERT_TRUE(driver.WaitUntil([] { return UIStartMenu::IsMainPageActive(); }, 30));
    TutorialManager::Instance->ForceClose();
    GameFlow::Get().StartLoadGame(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID, nullptr);
    ASSERT_TRUE(driver.WaitUntil([] { return UIOfficeScene::Instance && UIOfficeScene::Instance->IsPanelShown(); }, 60));
    OpenConsole();
    ASSERT_TRUE(Press("Guide") && Press("No guide"));
    PressAll("Guide");
    EXPECT_EQ(faults, std::vector<std::string>());

    // The gift of day 10 goes on without a server, up to the bag that the guide points at.
    TutorialManager::Instance->ForceClose();
    ASSERT_TRUE(Press("Gift of day 10"));
    ToggleConsole();
    driver.Tap("確定");
    ASSERT_TRUE(driver.WaitUntil([] { return UIRewardPanel::Instance->IsPanelShown(); }));
    driver.Wait(2);
    driver.Back();
    // The guides opened by PressAll were closed before the gift, so one that is ongoing here was
    // started by the gift.
    EXPECT_TRUE(driver.WaitUntil([] { return TutorialManager::Instance->IsTutorialOngoing(); }));
}

TEST_F(Tools, OpenPagesOfTheGuild) {
    Start();
    Register();
    CreateCharacter();
    // The points are written on the server before the second start, so that the game finds them
    // when it loads the player again.
    server.ChangePlayer(NetworkManager::Instance->serverData.playerInfo.PLY_ID, [](localserver::Player& player) {
        if (!player.Sect) player.Sect.emplace();
        player.Sect->SEC_PowerPoint = 100;
    });
    Start();
    driver.Tap("開始遊戲");
    ASSERT_TRUE(IsInStartMenu());
    OpenConsole();
    ASSERT_TRUE(Press("Guild") && Press("Point exchange"));
    ToggleConsole();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("貢獻兌換"); }, 20));
    driver.Wait(1);
    TakePicture("guild-points.png");
    constexpr int insightTea = 111, price = 40;
    const int owned = GameManagerItems::GetItemAmount(insightTea);
    UIPointExchange::Instance->Panel[PointExchange::Offers].Child(0)->Get<UIElement>()->OnClick(PointExchangeTab::Buy);
    driver.Wait(0.5f);
    driver.TapButton(*Confirmation::Instance->Panel);
    ASSERT_TRUE(driver.WaitUntil([] { return UIRewardPanel::Instance->IsPanelShown(); }));
    EXPECT_EQ(GameManagerItems::GetItemAmount(insightTea), owned + 1);
    driver.Wait(1);
    driver.Back();
    // One piece from the first offer costs 40, so 60 of the 100 points are left.
    EXPECT_EQ(NetworkManager::Instance->serverData.Sect->SEC_PowerPoint, 100 - price);
    driver.Wait(1);
    driver.Back();

    const dbPlayerCharacter character = NetworkManager::Instance->serverData.PlayerCharacters.front();
    ToggleConsole();
    // The tool takes the character's id from here, so it is set before the button is pressed.
    ToolInput::Number = character.PCR_ID;
    ASSERT_TRUE(Press("Character"));
    ToggleConsole();
    driver.Wait(1);
    EXPECT_TRUE(driver.Sees(character.PCR_CharacterName));
    TakePicture("guild-character.png");
    driver.Back();

    ToggleConsole();
    ASSERT_TRUE(Press("Company"));
    ToggleConsole();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("確定"); }, 20));
    driver.Tap("確定");
    driver.Wait(1);
    EXPECT_TRUE(driver.Reach("籌集資本"));
    TakePicture("guild-company.png");
    GameManagerFlow::Instance->GuildModeToStartMenu();
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("練武場"); }, 20));
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
}  // namespace sorvane
