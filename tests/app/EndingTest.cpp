/*
 * Plays lives to their end and follows what comes after: the ending's story, the draw it grants,
 * the way back to the menu and a new life. Saved players are entered by transfer code, and the
 * last days are lived by the same taps as other days. Debt has two ways out here, giving up or
 * buying a waiver, and failing requests are tried on the reward. Other tests remove or replay
 * finished lives, or open endings and the comic directly. Some hang a check on every frame,
 * because what they look for may last only a moment.
 */
#include <map>
#include <tuple>

#include "BadLine.h"
#include "Days.h"
#include "engine/Image.h"
#include "engine/Sprite.h"
#include "game/GameManagerAccount.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerItems.h"
#include "game/GameManagerLanguage.h"
#include "layouts/Daily/DebtCrisis.h"
#include "layouts/Menu/CharDetail.h"
#include "layouts/Menu/CharSelect.h"
#include "layouts/Menu/EndingPanel.h"
#include "layouts/Store/Bag.h"
#include "layouts/Store/GameStore.h"
#include "localserver/Player.h"
#include "model/EndingData.h"
#include "model/GameValues.h"
#include "model/LanguageE.h"
#include "model/PCRStatusEnum.h"
#include "screens/daily/UIDebtCrisis.h"
#include "screens/menu/UIComicSlideShow.h"
#include "screens/menu/UIEndingPanel.h"
#include "screens/menu/UIStartMenuCharSelect.h"
#include "screens/store/UIGachaPanel.h"
#include "screens/store/UIGameStore.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/SliderValueInput.h"
#include "ui/UINotification.h"

namespace sorvane {

using layouts::Daily::DebtCrisis, layouts::Menu::CharDetail, layouts::Menu::CharSelect, layouts::Menu::EndingPanel, layouts::Store::Bag,
    layouts::Store::GameStore;

namespace {

struct Endings : DaysOfPlay {
    // Takes the rewards on the way.
    bool GoBackToTheMenu() {
        // Meant to be polled: a call that doesn't find the menu yet makes one tap and says no, so
        // the caller repeats it until the rewards are gone.
        if (driver.Reach("角色")) return true;
        driver.Tap(Vector2{540, 200});  // beside the things, which tell about themselves
        return false;
    }
    bool SeesEnding() {
        // The ending counts as seen only when the transition is over too, so that pictures taken
        // next aren't covered by it.
        return driver.WaitUntil([&] { return GoOn(), UIEndingPanel::IsEndingActive() && !Transition::IsTransitionBusy(); }, 60);
    }
    // Lives at most five days, as the saved life is close to its end. If the ending isn't up by
    // then, the last check still gives it a minute before it fails.
    void LiveToTheEnd() {
        TakeOver("LASTDAYS");
        for (int day = 0; day < 5 && !UIEndingPanel::IsEndingActive(); ++day) {
            ASSERT_TRUE(driver.WaitUntil([&] { return IsFree() || UIEndingPanel::IsEndingActive(); }, 60))
                << testing::PrintToString(driver.Texts());
            // IsFree taps events away while it waits, and that may lead straight into the ending.
            // Then there is no day left to choose for.
            if (UIEndingPanel::IsEndingActive()) break;
            const int before = Today().DayElapsed;
            Choose(driver.Reach("休閒時光") ? "休閒時光" : "認真工作");
            // The last day may end in the ending without the day count rising, so either one
            // finishes the wait.
            driver.Await(
                "the next day", [&] { return GoOn(), UIEndingPanel::IsEndingActive() || Today().DayElapsed > before; }, 60);
        }
        ASSERT_TRUE(SeesEnding()) << testing::PrintToString(driver.Texts());
    }
};

TEST_F(Endings, ALifeEndsWithItsStoryAndAReward) {
    LiveToTheEnd();
    EXPECT_FALSE(UINotification::IsNotificationBusy()) << "the last day's notes don't lie on its picture";
    driver.Wait(8);
    TakePicture("ending-1.png");
    // The back key must not cut the story short.
    driver.Back();
    EXPECT_TRUE(UIEndingPanel::IsEndingActive());
    driver.Wait(15);
    TakePicture("ending-2.png");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("你的角色已完成5年"); }, 300));
    TakePicture("ending-3.png");
    driver.Tap("確定");
    bool wasBackInLife = false;
    // Looks at every frame from the tap on, since a single uncovered frame between the ending and
    // the draw would slip past an ordinary wait.
    driver.AfterFrame = [&] {
        const bool isDark = Transition::IsTransitionBusy() || UIEndingPanel::IsEndingActive();
        // Once set it stays set: one frame that is neither dark nor covered by the draw is enough
        // to fail.
        wasBackInLife = wasBackInLife || (!isDark && !(UIGachaPanel::Instance && UIGachaPanel::Instance->IsPanelShown()));
    };
    ASSERT_TRUE(driver.WaitUntil([&] { return !UIEndingPanel::IsEndingActive(); }, 20));
    driver.Wait(3);
    // Taken off before the draw is left, which the hook would count as being back in life. It also
    // refers to locals of this test.
    driver.AfterFrame = {};
    EXPECT_FALSE(wasBackInLife) << "it stays dark until the draw is there";
    TakePicture("ending-4.png");
    ASSERT_TRUE(driver.WaitUntil([&] { return GoBackToTheMenu(); }, 60)) << testing::PrintToString(driver.Texts());
    TakePicture("ending-5.png");
    // The finished life must not stand in the way of a new one, which begins on day 1.
    CreateCharacter();
    EXPECT_TRUE(SeesMorningOf("1日")) << testing::PrintToString(driver.Texts());
    TakePicture("ending-6.png");
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Endings, ARewardThatDoesntComeIsAskedForAgain) {
    Trouble trouble;
    // Set before LiveToTheEnd, whose login starts the game. The test changes trouble later, while
    // this client is in use.
    newClient = [&] { return std::make_unique<BadClient>(trouble); };
    LiveToTheEnd();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("你的角色已完成5年"); }, 300));
    driver.Wait(1);
    // The trouble begins only now, so the days before were lived with a working server and just
    // the request for the reward fails.
    trouble.IsServerGone = true;
    driver.Tap("確定");
    const std::string question = Localization::Get("OnCharRaisingEndingFailRetry");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach(question); }, 60)) << testing::PrintToString(driver.Texts());
    driver.Wait(1);
    EXPECT_TRUE(Transition::IsTransitionBusy()) << "the life that is over stays covered";
    TakePicture("ending-lost.png");
    trouble.IsServerGone = false;
    // Now the server is back but its answers get lost, so the client can't know whether the reward
    // was given. That calls for another question than a server which was never reached.
    trouble.LostAnswers = 2;
    driver.Tap("確定");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("要再試一次嗎？"); }, 60)) << "the server may have given it already";
    driver.Wait(1);
    TakePicture("ending-doubt.png");
    driver.Tap("確定");
    EXPECT_TRUE(driver.WaitUntil([&] { return UIGachaPanel::Instance && UIGachaPanel::Instance->IsPanelShown(); }, 20))
        << testing::PrintToString(driver.Texts());
    EXPECT_TRUE(driver.WaitUntil([&] { return GoBackToTheMenu(); }, 60)) << testing::PrintToString(driver.Texts());
}

TEST_F(Endings, WhoGivesUpInDebtIsBackAtTheMenu) {
    TakeOver("DEBTCRISIS");
    ASSERT_TRUE(driver.WaitUntil([&] { return UIDebtCrisis::Instance && UIDebtCrisis::Instance->IsPanelShown(); }, 30))
        << testing::PrintToString(driver.Texts());
    driver.Wait(1);
    TakePicture("debt.png");
    driver.Tap("放棄人生");
    ASSERT_TRUE(SeesEnding()) << testing::PrintToString(driver.Texts());
    // Unlike a completed life, this one has no reward to confirm, so the ending has to close
    // without a tap.
    ASSERT_TRUE(driver.WaitUntil([&] { return !UIEndingPanel::IsEndingActive(); }, 300));
    EXPECT_FALSE(driver.Sees("抽獎")) << "nobody grants one";
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }));
    EXPECT_FALSE(SinglePlayerData::Instance->CharData) << "who loses a fight for practice was offered to revive with pills";
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Endings, AThingOfTheStoreWaivesADebt) {
    TakeOver("DEBTCRISIS");
    server.ChangePlayer(NetworkManager::Instance->serverData.playerInfo.PLY_ID, [](localserver::Player& player) {
        // The character starts without the waiver but with gold for one, so the thing has to be
        // bought on the way.
        std::erase_if(player.Items, [](const dbPlayerItem& item) { return item.ITM_ItemID == GameValues::ExpenseWaiveItemID; });
        player.Info.PLY_Gold = 10000;
    });
    // A new start, so that the client loads the changed items and gold.
    Start();
    driver.Tap("開始遊戲");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 30));
    GameManagerFlow::Instance->StartLoadGame(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID);
    ASSERT_TRUE(driver.WaitUntil([&] { return UIDebtCrisis::Instance && UIDebtCrisis::Instance->IsPanelShown(); }, 30));
    driver.Wait(1);
    const auto owned = [] { return GameManagerItems::GetItemAmount(GameValues::ExpenseWaiveItemID); };
    // The same button does two things: with no waiver owned it leads to the store, and further
    // down, with one owned, it uses it up.
    UIDebtCrisis::Instance->Panel->OnClick(DebtCrisis::BailOut);
    driver.Await(
        "the store", [] { return UIGameStore::Instance && UIGameStore::Instance->IsPanelShown(); }, 20);
    driver.Wait(1);
    // Nothing is picked from the bag first, so the store has to open with the waiver already
    // chosen.
    driver.Tap(UIGameStore::Instance->Panel[GameStore::Items][GameStore::Bag][Bag::Detail][Bag::Price].Object());
    driver.Wait(0.5f);
    driver.TapButton(*SliderValueInput::Instance->Panel);
    ASSERT_TRUE(driver.WaitUntil([&] { return owned() == 1; })) << testing::PrintToString(driver.Texts());
    // Goes back until the debt panel can be reached again, at most four times, as several panels
    // may lie over it. The check comes before each step, so the debt panel itself gets no back
    // key.
    for (int i = 0; i < 4 && !driver.Reach("放棄人生"); ++i) driver.Wait(1), driver.Back();
    UIDebtCrisis::Instance->Panel->OnClick(DebtCrisis::BailOut);
    ASSERT_TRUE(driver.WaitUntil([&] { return owned() == 0; }));
    bool isDue = false;
    EXPECT_TRUE(driver.WaitUntil([&] { return isDue |= driver.Sees("最後今天"), IsFree(); }, 60)) << testing::PrintToString(driver.Texts());
    EXPECT_FALSE(isDue) << "nothing is owed any more";

    // One more day is lived to show that the life really goes on after the waiver.
    const int day = Today().DayElapsed;
    Choose(driver.Reach("休閒時光") ? "休閒時光" : "認真工作");
    driver.Await(
        "the next day", [&] { return GoOn(), Today().DayElapsed > day; }, 60);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Endings, WhoIsRemovedIsTheOneThatWasChosen) {
    LogInWith("LASTDAYS");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 30));
    // Reads the client's list afresh at each call, so the same function serves before and after
    // the removal.
    const auto all = [] {
        std::vector<int> ids;
        for (const dbPlayerCharacter& character : NetworkManager::Instance->serverData.PlayerCharacters) ids.push_back(character.PCR_ID);
        return ids;
    };
    std::vector<int> left = all();
    driver.Tap("角色");
    driver.Wait(1);
    UIElement& roster = *UIStartMenuCharSelect::Instance->Panel;
    const SceneObject& lastOfThePast = *roster[CharSelect::Completed].Children().back();
    const int chosen = lastOfThePast.Get<UIElement>()->EntryID;
    // If the chosen one were also the first, removing the first by mistake would go unnoticed.
    ASSERT_NE(chosen, left.front());
    driver.Tap(lastOfThePast);
    driver.Wait(0.5f);
    roster[CharSelect::Detail].OnClick(CharDetail::Delete);
    driver.Wait(0.5f);
    driver.TapButton(*Confirmation::Instance->Panel);
    driver.Wait(1);
    std::erase(left, chosen);
    // Compares order as well as content: the others have to stay where they were.
    EXPECT_EQ(all(), left);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Endings, ALifeThatIsOverCanBeSeenAgain) {
    LogInWith("LASTDAYS");
    driver.Tap("角色");
    driver.Wait(1);
    for (const dbPlayerCharacter& character : NetworkManager::Instance->serverData.PlayerCharacters)
        if (character.PCR_Status == PCRStatusEnum::FailEnd) driver.Tap(character.PCR_CharacterName);
    driver.Wait(0.5f);
    driver.Tap("重溫結局");
    // This is the title of the debt ending, so the replay shows how this very life ended.
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("債台高築"); }, 30)) << testing::PrintToString(driver.Texts());
    ASSERT_TRUE(driver.WaitUntil([&] { return !UIEndingPanel::IsEndingActive(); }, 300));
    // The replay returns to the character's page it was started from, not to the menu.
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("重溫結局"); }, 20)) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Endings, EachStandsBelowItsOwnPicture) {
    LogInWith("LASTDAYS");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 30));
    // Both map an ending's title to the name of its picture: expected from the game's tables, seen
    // from the page while it plays.
    std::map<std::string, std::string> expected, seen;
    const std::vector endings = {801, 201, 208};
    for (const int id : endings) {
        const EndingData& ending = *GameData::Instance()->GetEndingData(id);
        expected[ending.EndingTitle] = std::to_string(ending.EndingImageID);
    }
    UIEndingPanel& page = *UIEndingPanel::Instance;
    page.SetEndingList(
        endings, [] {}, true);
    page.LoadEndings(true);
    driver.FrameTime = 0.1f;
    const SceneObject& window = page.Panel[EndingPanel::Window];
    // Runs after every frame, because the endings follow each other without a tap. The place of
    // the words is checked only until a picture is noted for their title, so the loop has to come
    // before the line that fills seen.
    driver.AfterFrame = [&] {
        const std::string& title = page.Panel[EndingPanel::Title].Text();
        for (const SceneObject* part : page.Panel[EndingPanel::Story].Children())
            if (const UIElement* story = part->Get<UIElement>();
                story && !title.empty() && story->StringValue == title && !seen.contains(title)) {
                const Rect place = part->PageRect();
                // The far edge of the words, measured from the window's start, has to be below
                // 250. With a window at 100, words from 180 to 300 reach 200 and pass.
                EXPECT_LT(place.y + place.height - window.PageRect().y, 250) << "the picture comes with the words of " << title;
            }
        if (const Sprite* picture = page.Panel[EndingPanel::Picture].Sprite(); picture && !title.empty())
            seen[title] = std::filesystem::path(picture->Name()).stem().string();
    };
    driver.Await(
        "the last ending", [&] { return !UIEndingPanel::IsEndingActive(); }, 300);
    // Equal maps mean that all three endings were shown, each with its own picture, and no other
    // title came up.
    EXPECT_EQ(seen, expected);
}

// The same device keeps its tables from one language to the next.
TEST_F(Endings, AreToldInThePlayersLanguage) {
    for (const auto& [language, title, story] :
         {std::tuple{LanguageE::EN, "Up to the Neck", "the bills got home before you did"},
          std::tuple{LanguageE::CN, "债台高筑", "账单比人先回家"}, std::tuple{LanguageE::ZH, "債台高築", "帳單比人先回家"}}) {
        Start();
        driver.Wait(1);
        // Chosen before the login, and in every round, as the round before left another language
        // behind.
        GameManagerLanguage::Instance->SetLanguage(language, false);
        GameManagerAccount::Instance->TransferCodeLogin("LASTDAYS", [] { GameManagerFlow::Instance->StartGameLogin(); }, {});
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach(Localization::Get("StartMenu_Campaign")); }, 30))
            << testing::PrintToString(driver.Texts());
        UIEndingPanel::Instance->SetEndingList(
            {1}, [] {}, true);
        UIEndingPanel::Instance->LoadEndings(true);
        // Title and story have to be seen at the same time, so a title in one language over a
        // story in another doesn't pass.
        EXPECT_TRUE(driver.WaitUntil([&, title = title, story = story] { return driver.Sees(title) && driver.Sees(story); }, 20))
            << testing::PrintToString(driver.Texts());
        driver.Wait(8);
        TakePicture(("ending-" + Name(language) + ".png").c_str());
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Endings, ALifeBeginsWithAComic) {
    Start();
    Register();
    driver.Await("the start menu", [&] { return driver.Reach("角色"); });
    int ended = 0;
    // Counts the calls instead of keeping a flag, so a comic that reports its end twice fails as
    // well.
    UIComicSlideShow::Instance->PlaySlideSetup(1001, [&] { ++ended; });
    const Vector2 middle = UIComicSlideShow::Instance->Panel->Object().PageRect().Center();
    driver.Wait(1.5f);
    TakePicture("comic-1.png");
    driver.Back();
    driver.Wait(0.3f);
    EXPECT_FALSE(driver.Sees("離開遊戲?")) << "the back key waits";
    driver.Tap(middle);
    driver.Wait(2.5f);
    TakePicture("comic-2.png");
    driver.Wait(21);  // it turns by itself
    driver.Tap(middle);
    driver.Wait(13);
    TakePicture("comic-3.png");
    driver.Tap(middle);
    driver.Wait(14);
    TakePicture("comic-4.png");
    // After the last tap nothing more is touched: the comic has 14 + 6 = 20 seconds to end by
    // itself.
    driver.Wait(6);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
}  // namespace sorvane
