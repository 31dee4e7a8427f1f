/*
 * Plays the days of a new character at home: work, free time, books, events, and what diamonds
 * buy. The tests share the fixture DaysOfPlay, whose helpers tell whether the day is free, make a
 * choice and carry the day on. A day is followed by noting DayElapsed, making the choice and
 * calling GoOn until the number has grown. Payments are proved by the fall in PLY_Gold and
 * PLY_FreeGold taken together. Where hours or minutes must pass, the test moves the clocks itself.
 */
#include "Days.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "foundation/DateTimeExtension.h"
#include "game/GameManagerFlow.h"
#include "layouts/Common/AdWatchOption.h"
#include "layouts/Common/AdWatchOptionRandom.h"
#include "layouts/Daily/ActionChoice.h"
#include "layouts/Daily/BookEntry.h"
#include "layouts/Daily/BookReading.h"
#include "layouts/Daily/EventPanel.h"
#include "layouts/Daily/Home.h"
#include "localserver/Player.h"
#include "model/BookData.h"
#include "screens/characters/UICharacterInfo.h"
#include "screens/characters/UICombatTraining.h"
#include "screens/common/AdWatchOption.h"
#include "screens/common/AdWatchOptionRandom.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/daily/UIBookReading.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/store/UIItemInventory.h"

namespace sorvane {

using layouts::Daily::ActionChoice, layouts::Daily::BookReading, layouts::Daily::EventPanel, layouts::Daily::Home,
    layouts::Daily::BookEntry;
using Advert = layouts::Common::AdWatchOption;
using RandomAdvert = layouts::Common::AdWatchOptionRandom;

namespace {

TEST_F(DaysOfPlay, AFreeDayAtHomeGoesIntoABook) {
    Start();
    Register();
    CreateCharacter();
    // Works through up to eight days until one offers free time. Running out of days does not fail
    // here, but at the check for the home scene after the loop.
    for (int i = 0; i < 8; ++i) {
        ASSERT_TRUE(driver.WaitUntil([&] { return IsFree(); }, 60)) << testing::PrintToString(driver.Texts());
        if (driver.Reach("休閒時光")) break;
        const int day = Today().DayElapsed;
        Work();
        // The comma runs GoOn at every poll and then compares the day, so whatever waits for a tap
        // is passed until the next day begins.
        ASSERT_TRUE(driver.WaitUntil([&] { return GoOn(), Today().DayElapsed > day; }, 90));
    }
    ASSERT_TRUE(UIHomeScene::IsHomeSceneActive());
    driver.Wait(3);
    TakePicture("home.png");

    // What else the house offers opens, and leads back.
    const auto opens = [&](const UIElement& button, const UIControl& page) {
        // A full round trip: the page has to open, and Back has to close it again, because the
        // next call starts from the house.
        driver.TapButton(button);
        EXPECT_TRUE(driver.WaitUntil([&] { return page.IsPanelShown(); }, 5));
        driver.Wait(0.5f);
        driver.Back();
        EXPECT_TRUE(driver.WaitUntil([&] { return !page.IsPanelShown(); }, 5));
    };
    opens(UIHomeScene::Instance->GetTraining(), *UICombatTraining::Instance);
    opens(UIHomeScene::Instance->Panel[Home::BagButton], *UIItemInventory::Instance);
    UIHomeScene::Instance->Panel->OnClick(Home::ShowCharacter);
    EXPECT_TRUE(UICharacterInfo::Instance->IsPanelShown());
    driver.Back();

    driver.TapButton(UIHomeScene::Instance->GetReading());
    ASSERT_TRUE(driver.WaitUntil([] { return UIBookReading::Instance->IsPanelShown(); }, 5));
    driver.Wait(0.5f);
    TakePicture("books.png");
    const int day = Today().DayElapsed;
    int bought = 0;
    // Tries the books in turn. A refused purchase leaves the page open and the loop goes on, while
    // a successful one closes it. The loop stops right there, and bought stays 0 if no book could
    // be had.
    for (const SceneObject* row : UIBookReading::Instance->Panel[BookReading::List].Children()) {
        row->Get<UIElement>()->OnClick(BookEntry::Buy);
        if (UIBookReading::Instance->IsPanelShown()) continue;
        bought = row->Get<UIElement>()->EntryID;
        break;
    }
    ASSERT_NE(bought, 0) << "none that the character can pay and take in";
    ASSERT_TRUE(driver.WaitUntil([&] { return GoOn(), Today().DayElapsed > day; }, 90)) << testing::PrintToString(driver.Texts());
    ASSERT_TRUE(driver.WaitUntil([&] { return IsFree(); }, 60));
    // A book that was bought must be missing from the selection of the following day.
    EXPECT_FALSE(std::ranges::count(Today().BookSelections, bought));
    EXPECT_EQ(errors, std::vector<std::string>());
}

// The first time each day for an advert or diamonds.
TEST_F(DaysOfPlay, OtherChoicesAndAnotherEventAreForSale) {
    Start();
    Register();
    CreateCharacter();
    ASSERT_TRUE(driver.WaitUntil([&] { return IsFree() && driver.Reach("認真工作"); }, 60));
    // Adds both kinds of diamonds, so a payment shows whichever of the two it is taken from.
    const auto diamonds = [] {
        const dbPlayerInfo& player = NetworkManager::Instance->serverData.playerInfo;
        return player.PLY_Gold + player.PLY_FreeGold;
    };
    // Expects the choice between advert and diamonds to open, and takes the diamonds. The balance
    // is noted before the tap, so the wait ends once it has really dropped.
    const auto pay = [&] {
        const int before = diamonds();
        ASSERT_TRUE(driver.WaitUntil([] { return AdWatchOption::IsPanelActive(); }, 5));
        driver.Tap(AdWatchOption::Instance->Panel[Advert::Price].Object());
        EXPECT_TRUE(driver.WaitUntil([&] { return diamonds() < before; }, 10));
        driver.Wait(1);
    };
    driver.Tap("認真工作");
    ASSERT_TRUE(driver.WaitUntil([] { return UIActionChoice::Instance->IsPanelShown(); }));
    driver.Wait(0.5f);
    UIActionChoice::Instance->Panel->OnClick(ActionChoice::Refresh);
    pay();
    EXPECT_EQ(Today().ActionChoiceRefreshCount, 1);
    // Takes the first of the new choices, which uses up the free day and sets the search for an
    // event going.
    driver.Tap(UIActionChoice::Instance->GetActiveChoice().front()->Object());

    const SceneObject& refresh = UIEventPanel::Instance->Panel[EventPanel::RefreshButton];
    // Each pass waits for an event or a free day. An event ends the search, and a free day is
    // spent on work or, where work is not offered, on leisure.
    for (int i = 0; i < 20 && !Reaches(refresh); ++i) {
        ASSERT_TRUE(driver.WaitUntil([&] { return Reaches(refresh) || IsFree(); }, 90)) << testing::PrintToString(driver.Texts());
        if (Reaches(refresh)) break;
        driver.Reach("認真工作") ? Work() : Choose("休閒時光");
        driver.Wait(1);
    }
    ASSERT_TRUE(Reaches(refresh)) << "no event in three weeks";
    driver.Wait(2);
    driver.Tap(refresh);
    pay();
    EXPECT_EQ(Today().EventRefreshCount, 1);
    // The new event is told from its beginning: the clicker covers the panel until GoOn has passed
    // it, and then the refresh button can be reached again.
    ASSERT_TRUE(driver.WaitUntil([&] { return UIEventClicker::IsPanelActive(); }, 20));
    GoOn();
    ASSERT_TRUE(driver.WaitUntil([&] { return !UIEventClicker::IsPanelActive() && Reaches(refresh); }, 20));
    // A point near the left edge. What lies there must still belong to the event panel, so that a
    // tap beside the event does not reach the day behind.
    const SceneObject* beside = TheEngine().Input.ObjectAt({5, 1000});
    EXPECT_TRUE(CustomExtension::IsWithin(beside, UIEventPanel::Instance->Object())) << "the day waits behind it";
    const int day = Today().DayElapsed;
    EXPECT_TRUE(driver.WaitUntil([&] { return GoOn(), Today().DayElapsed > day; }, 90));
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(DaysOfPlay, WhoComesBackAfterHoursHasRested) {
    Start();
    Register();
    CreateCharacter();
    const int id = NetworkManager::Instance->serverData.playerInfo.PLY_ID;
    // The game is closed before the server's record changes, and the ID was copied beforehand
    // because it came from the running client. The next Start loads the new stamina.
    game.reset();
    server.ChangePlayer(id, [&](localserver::Player& player) {
        // Full stamina is still ten hours off, so the character starts out tired. The two hours
        // away below leave eight to go, and that partial rest must be enough for a day's work.
        player.Info.PLY_FullStaminaTime = DateTimeWithZoneHK::Now(server.clock) + TimeSpan::FromSeconds(10 * 3600);
        player.Info.PLY_StaminaValueAddon = 0;
    });
    Start();
    driver.Tap("開始遊戲");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 30));
    GameManagerFlow::Instance->StartLoadGame(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID);
    ASSERT_TRUE(driver.WaitUntil([&] { return IsFree(); }, 60));
    constexpr float away = 2 * 3600;  // the server counts it too
    // The engine is paused while the server's clock moves, and is then told the same 7200 seconds,
    // so both sides agree on how long the player was gone.
    TheEngine().SetPaused(true);
    server.clock.Advance(away);
    TheEngine().SetPaused(false, away);
    Work();
    EXPECT_TRUE(SeesMorningOf("2日")) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(DaysOfPlay, AfterAWhileThereIsARewardForDiamonds) {
    Start();
    Register();
    CreateCharacter();
    ASSERT_TRUE(driver.WaitUntil([&] { return IsFree(); }, 60));
    // A reference to the client's live record, so the balance read after the payment is the
    // current one.
    dbPlayerInfo& player = NetworkManager::Instance->serverData.playerInfo;
    player.PLY_TUTO_STEP = 5;  // the guide has said all
    EXPECT_FALSE(driver.Reach("隨機獎勵"));
    // Passes a little over ten minutes in steps of one second, so the game updates all along the
    // way instead of making one leap.
    for (int second = 0; second < 610; ++second) TheEngine().Advance(1);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("隨機獎勵"); }, 5));
    TakePicture("random-tab.png");
    driver.Tap("隨機獎勵");
    driver.Wait(0.5f);
    TakePicture("random-wheel.png");
    const int before = player.PLY_Gold + player.PLY_FreeGold;
    const UIElement& page = AdWatchOptionRandom::Instance->Panel[RandomAdvert::Page];
    driver.Tap(page[RandomAdvert::Price].Object());
    ASSERT_TRUE(driver.WaitUntil([] { return UIRewardPanel::Instance->IsPanelShown(); }, 30));
    EXPECT_LT(player.PLY_Gold + player.PLY_FreeGold, before);
    driver.Wait(1);
    // Back closes the reward, and the wheel must be gone with it. The tab stays away too, since
    // its waiting time has begun anew.
    driver.Back();
    driver.Wait(2);
    EXPECT_FALSE(AdWatchOptionRandom::IsPanelActive());
    EXPECT_FALSE(driver.Reach("隨機獎勵")) << "the next one takes its time";
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
}  // namespace sorvane
