/*
 * Plays the app from its title screen through whole game days, using a driver that taps, waits and
 * reads the texts on screen, against a local server whose stored players a test can rewrite. Tests
 * mostly start the app, register and create a character, then act and compare what the panels show
 * with the character's data and the client's copy of the server data. Calling Start again in the
 * same test stands for opening the app anew, with the stored player still there. The screens
 * change over many frames, so checks sit behind waits, and most tests end by expecting an empty
 * list of errors.
 */
#include "Days.h"

#include "app/GameFlow.h"
#include "engine/Image.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "foundation/Json.h"
#include "game/GameManagerChoices.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerItems.h"
#include "game/GameManagerPlayback.h"
#include "game/GameManagerRecords.h"
#include "game/GameManagerRequests.h"
#include "layouts/Characters/CharStatusPanel.h"
#include "layouts/Common/MultiScenePanel.h"
#include "layouts/Common/StaminaRestoration.h"
#include "layouts/Common/TopPanel.h"
#include "layouts/Dialogs/GameAnnoucement.h"
#include "layouts/Menu/CharSelect.h"
#include "localserver/Player.h"
#include "model/CharacterSave.h"
#include "screens/characters/UICharStatusPanel.h"
#include "screens/common/UIMultiScenePanel.h"
#include "screens/common/UIStaminaRestoration.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/UIAdventurePanel.h"
#include "screens/daily/UIDebtCrisis.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/daily/UIOfficeScene.h"
#include "screens/menu/UIStartMenuCharSelect.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/GameAnnoucement.h"
#include "ui/Popup.h"
#include "ui/UINotification.h"

namespace sorvane {

using layouts::Common::MultiScenePanel, layouts::Common::TopPanel, layouts::Characters::CharStatusPanel, layouts::Menu::CharSelect;

namespace {

using Days = DaysOfPlay;

TEST_F(Days, FromRegistrationToTheNextLogIn) {
    Start();
    Register();
    CreateCharacter();
    EXPECT_TRUE(SeesMorningOf("1日"));
    Work();
    // The picture has to hold a note, so the test waits until one is under way and gives it half a
    // second more to come into view.
    EXPECT_TRUE(driver.WaitUntil([&] { return UINotification::IsNotificationBusy(); }));
    driver.Wait(0.5f);
    TakePicture("notes.png");
    EXPECT_TRUE(SeesMorningOf("2日"));
    TakePicture("next-day.png");
    const UICharStatusPanel& status = *UICharStatusPanel::Instance;
    EXPECT_TRUE(status.IsPanelShown()) << "the gauges stay through the night";
    // Both numbers are cast before the division, because whole numbers would give 0 for each value
    // below its cap: 30 of 120 has to come out as 0.25.
    const auto share = [](int value, int cap) { return static_cast<float>(value) / static_cast<float>(cap); };
    const float performance = share(Today().Performance(), Today().PerformanceCap);
    // Without this check an empty bar and a day that brought no performance would agree at 0, and
    // the comparison below would pass for nothing.
    EXPECT_GT(performance, 0);
    EXPECT_FLOAT_EQ(status.Panel[CharStatusPanel::PerformanceBar].Fill(), performance) << "and show what the day has brought";
    // The gauges of the indices are found by offset, Fullness plus the number of the index type,
    // so the layout has to keep them in the order of that enum.
    const Image& mood = status.Panel[CharStatusPanel::Indices][CharStatusPanel::Fullness + static_cast<int>(IndexType::Mood)];
    EXPECT_FLOAT_EQ(mood.Fill(), share(Today().CurrentMood(), Today().MoodIndexCap));
    const UIElement& top = *UITopPanel::Instance->Panel;
    driver.Wait(1);
    EXPECT_EQ(top[TopPanel::Money].Text(), std::to_string(Today().Cash()));
    EXPECT_EQ(top[TopPanel::Exp].Text(), std::to_string(Today().Exp()));
    // The test does not open the tab by a tap, so it asks for the refresh itself before it reads
    // the labels.
    UIMultiScenePanel::UpdateFinanceTab();
    const UIElement& finance = UIMultiScenePanel::Instance->Panel[MultiScenePanel::Tabs][0];
    // stoi reads the digits at the front and throws if there are none, so these labels have to
    // begin with a plain number. With a salary of 900 and an expense of 250 shown, the balance
    // must read 650.
    const auto shown = [&](const auto& label) { return std::stoi(finance[label].Text()); };
    EXPECT_GT(shown(MultiScenePanel::Expense), 0);
    EXPECT_EQ(shown(MultiScenePanel::Balance), shown(MultiScenePanel::Salary) - shown(MultiScenePanel::Expense));
    const int character = NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID;
    EXPECT_FALSE(GameManagerRecords::Instance->LoadNotifcationLog(character).empty()) << "the log of the day is kept";
    driver.Wait(5);
    driver.Back();
    driver.Tap("確定");
    driver.Tap("角色");
    driver.Wait(1);
    // The account is new and has made one character, so the first row of the ongoing lives is the
    // one that was just left.
    driver.Tap(*UIStartMenuCharSelect::Instance->Panel[CharSelect::Ongoing].Child(0));
    driver.Tap("繼續");
    // Loading must lead to the same second morning, with the finished day neither played again nor
    // lost.
    EXPECT_TRUE(SeesMorningOf("2日"));
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Days, StaminaComesBackForDiamonds) {
    Start();
    Register();
    CreateCharacter();
    EXPECT_TRUE(SeesMorningOf("1日"));
    NetworkManager& network = *NetworkManager::Instance;
    ServerData& data = network.serverData;
    // Stamina has to start below its maximum. Otherwise there would be nothing to restore, and the
    // wait after the purchase would be satisfied at once. The assertion below makes sure of it.
    data.SyncStamina(network.GetServerTimeAction() + TimeSpan::FromSeconds(600), 0);
    // The price may be drawn from either balance, so only their sum is compared: 10 and 50 with a
    // price of 30 must leave 30, whichever is used first.
    const int diamonds = data.playerInfo.PLY_Gold + data.playerInfo.PLY_FreeGold;
    ASSERT_LT(data.GetCurrentStamina(), data.GetMaxStamina());
    driver.Tap(UITopPanel::Instance->GetStaminaBar());
    driver.Wait(0.5f);
    // The price is read from the panel before the purchase, so the test follows the table's price
    // and also proves that the amount shown is the amount taken.
    const int price = std::stoi(UIStaminaRestoration::Instance->Panel[layouts::Common::StaminaRestoration::Price].Text());
    driver.Tap(UIStaminaRestoration::Instance->Panel[layouts::Common::StaminaRestoration::Price].Object());
    driver.Tap("確定");
    EXPECT_TRUE(driver.WaitUntil([&] { return data.GetCurrentStamina() >= data.GetMaxStamina(); }));
    EXPECT_EQ(data.playerInfo.PLY_Gold + data.playerInfo.PLY_FreeGold, diamonds - price);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Days, ATicketBringsItsCharacterOnce) {
    constexpr int ticket = 8031001, person = 1001, stars = 3;
    Start();
    Register();
    // The player's ID in the next step comes from the log-in data, so the start menu has to be
    // reached before the stored player can be changed.
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }));
    server.ChangePlayer(NetworkManager::Instance->serverData.playerInfo.PLY_ID, [](localserver::Player& player) {
        player.Items.push_back({.PLY_ID = player.ID(), .ITM_ItemID = ticket, .ITM_ItemAmount = 1});
    });
    // The ticket was put into the server's store behind the client's back. Starting and logging in
    // again is what brings it into the client's inventory.
    Start();
    driver.Tap("開始遊戲");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }));
    driver.Wait(1);
    GameManagerFlow::Instance->StartTicketCharacterCreation(ticket, person, stars);
    driver.Wait(0.6f);
    // The texts follow the order of the pages, and 下一步 is tapped once before and once after 確定.
    // The pause after each tap lets the next page come up before its text is looked for.
    for (const char* text : {"就是你了", "暑期工老手", "下一步", "確定", "下一步", "出道！"}) {
        driver.Tap(text);
        driver.Wait(0.6f);
    }
    // Creation by ticket asks one more question than the ordinary way in the next test, which goes
    // straight from the last tap to the comic.
    driver.TapButton(*Confirmation::Instance->Panel);
    ASSERT_TRUE(driver.WaitUntil([] { return UIComicSlideShow::Instance->IsPanelShown(); }));
    UIComicSlideShow::Instance->EndSlides();
    EXPECT_TRUE(SeesMorningOf("1日"));
    // Only the size of the grade is compared, so -3 passes as three stars just as 3 does.
    EXPECT_EQ(std::abs(Today().StarGrade), stars);
    EXPECT_EQ(Today().Talents, std::vector{101});
    // One ticket was handed out, so a count of 0 shows that the creation used it up.
    EXPECT_EQ(GameManagerItems::GetItemAmount(ticket), 0);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Days, WhoIsNewHasTheTalentsThatWereChosen) {
    Start();
    Register();
    for (const char* text : {"角色", "新角色", "梁一拳", "就是你了", "暑期工老手", "下一步", "確定", "下一步", "出道！"}) {
        driver.Tap(text);
        driver.Wait(0.6f);
    }
    // The talents are read while the comic is still showing, before the first morning, so they
    // must have come with the creation itself.
    ASSERT_TRUE(driver.WaitUntil([] { return UIComicSlideShow::Instance->IsPanelShown(); }));
    EXPECT_EQ(Today().Talents, std::vector{101});
    EXPECT_EQ(errors, std::vector<std::string>());
}

// At four in the morning offers, gifts and limits are new. The day that was begun is finished first.
TEST_F(Days, ANewDayOfTheServerAsksForANewLogIn) {
    Start();
    Register();
    CreateCharacter();
    ASSERT_TRUE(SeesMorningOf("1日"));
    ServerData& data = NetworkManager::Instance->serverData;
    // Only the client's idea of the server's time moves a day ahead; the local server is not told.
    // The two seconds that follow let the running game notice it before the choice is made.
    data.mServerTime = data.Now() + TimeSpan::FromDays(1);
    driver.Wait(2);
    Work();
    const auto isAsked = [&] { return driver.Sees(Localization::Get("OnServerDayChange")); };
    // The comma makes the right side false, so each poll taps on through whatever the day shows,
    // while only the question itself can end the wait.
    ASSERT_TRUE(driver.WaitUntil([&] { return isAsked() || (GoOn(), false); }, 60)) << testing::PrintToString(driver.Texts());
    // One elapsed day means that the choice was played out and counted before the question came.
    EXPECT_EQ(Today().DayElapsed, 1);
    driver.Wait(0.5f);
    driver.TapButton(*Popup::Instance->Panel);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 30)) << testing::PrintToString(driver.Texts());
    // A log-in that did not bring the client's time back in step would make the question return,
    // so the test looks again after two seconds.
    driver.Wait(2);
    EXPECT_FALSE(isAsked());
    EXPECT_EQ(errors, std::vector<std::string>());

    // Shows where the day turns by setting the clock and reading the day's number: 0:05 and 3:55
    // share one, and 4:05 has the next, so midnight plays no part.
    const auto dayAt = [&](int hour, int minute) {
        data.mServerTime = DateTime::FromCivil(2030, 1, 2, hour, minute);
        return GameFlow::GetElapseDay();
    };
    EXPECT_EQ(dayAt(3, 55), dayAt(0, 5));
    EXPECT_EQ(dayAt(4, 5), dayAt(3, 55) + 1);
}

// What he was shown may not hold any more: the choice is refused, and the next log-in brings the tables.
TEST_F(Days, NewTablesAskForANewLogIn) {
    server.OwnContent();
    Start();
    Register();
    CreateCharacter();
    ASSERT_TRUE(SeesMorningOf("1日"));
    // The tables change after the log-in and before the choice, so the client still plays by the
    // ones it started with, and its choice is what brings the difference to light.
    server.BringOutNewTables();
    Work();
    const std::string reason = Localization::Get(LocalizationKeys::Error_WrongDataVersion);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees(reason); }, 60)) << testing::PrintToString(driver.Texts());
    driver.Wait(0.5f);
    driver.TapButton(*Popup::Instance->Panel);
    driver.Tap("開始遊戲");
    ASSERT_TRUE(IsInStartMenu());
    driver.Tap("角色");
}

// Whoever closes the game finds himself where he was.
TEST_F(Days, OpenWhereTheyStand) {
    Start();
    Register();
    CreateCharacter();
    // A screen whose scene is not loaded may have no instance, so the pointer is tested before it
    // is asked.
    const auto isShown = [](const auto& screen) { return screen && screen->IsPanelShown(); };
    // Whichever exploration event the table has will do. The loop keeps the last one it meets, and
    // the ID stays 0 if there is none.
    int exploration = 0;
    for (const auto& [id, event] : *GameData::Instance()->EventDict)
        if (event->Type == GameEventType::Exploration) exploration = id;
    const struct {
        GameDayPhase Phase;
        std::function<bool()> IsOpen;
    } cases[] = {
        {GameDayPhase::HomeStart, [&] { return isShown(UIHomeScene::Instance) && !isShown(UIOfficeScene::Instance); }},
        {GameDayPhase::OfficeStart, [&] { return isShown(UIOfficeScene::Instance) && !isShown(UIHomeScene::Instance); }},
        {GameDayPhase::AdventureEvent, [&] { return isShown(UIAdventurePanel::Instance) && !isShown(UIHomeScene::Instance); }},
        {GameDayPhase::DebtCrisis, [&] { return isShown(UIDebtCrisis::Instance); }},
    };
    for (const auto& test : cases) {
        // Rewrites the stored save, not the client's copy. The event and the expense are the same
        // in each case, so the phase alone decides which screen has to open.
        server.ChangePlayer(NetworkManager::Instance->serverData.playerInfo.PLY_ID, [&](localserver::Player& player) {
            std::string& data = player.Characters.front().PCR_CharacterData;
            CharDataRaw character = FromJson<CharDataRaw>(data).value();
            character.CurrentGameDayPhase = test.Phase;
            character.OngoingEvent = GameEventType::Exploration;
            character.OngoingEventID = exploration;
            character.Expenses = {{1, 1'000'000}};
            data = ToJson(character);
        });
        // The client has to fetch the changed save, so the app is opened and the character loaded
        // anew for each phase.
        Start();
        driver.Tap("開始遊戲");
        driver.Await(
            "the start menu", [&] { return driver.Reach("角色"); }, 30);
        GameManagerFlow::Instance->StartLoadGame(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID);
        EXPECT_TRUE(driver.WaitUntil(test.IsOpen)) << Name(test.Phase) << testing::PrintToString(driver.Texts());
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Days, BeginWithTheNewsUntilThePlayerHasHadEnough) {
    wantsNews = true;
    Start();
    const auto sees = [&](const char* text) {
        // The news travels over a connection in real time, so each poll sleeps five real
        // milliseconds to let it arrive. The comma drops the sleep's result and hands back what is
        // seen.
        return driver.WaitUntil([&] { return std::this_thread::sleep_for(std::chrono::milliseconds(5)), driver.Sees(text); });
    };
    ASSERT_TRUE(sees("踏入江湖"));
    EXPECT_TRUE(GameAnnoucement::Instance->IsPanelShown()) << "or whoever taps on at once would miss them";
    ASSERT_TRUE(sees("茶水間扭蛋機到貨")) << "the page comes from the web";
    driver.Wait(0.5f);  // it stands still
    TakePicture("news.png");
    driver.Tap(GameAnnoucement::Instance->Panel[layouts::Dialogs::GameAnnoucement::SkipToday]);
    driver.Back();
    EXPECT_TRUE(driver.Reach("踏入江湖"));
    // The choice to skip has to outlast the closing of the app: the title comes up again, this
    // time without the news.
    Start();
    ASSERT_TRUE(sees("踏入江湖"));
    EXPECT_FALSE(GameAnnoucement::Instance->IsPanelShown());
}

TEST_F(Days, ADeadLineIsAskedAbout) {
    CutLine();
    Start();
    // The first question is answered while the line is still cut, so it must come back. The line
    // is mended before the second answer, and that attempt gets through.
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(driver.WaitUntil([&] { return Popup::Instance && Popup::Instance->IsPanelShown(); }, 30));
        if (i == 1) MendLine();
        driver.TapButton(*Popup::Instance->Panel);
        // Two frames let the answered question close, so the next round does not take it for a new
        // one.
        driver.Frames(2);
    }
    Register();
    CreateCharacter();
    driver.Tap("認真工作");
    driver.Wait(0.8f);
    // The line is cut between opening the page and picking a row, so it is the sending of the
    // choice that fails, not the way to it.
    CutLine();
    driver.Tap(UIActionChoice::Instance->GetActiveChoice().front()->Object());
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("要再試一次嗎？"); }, 30));
    // The question stays when the phone's store gets ready.
    GameManagerRequests::Instance->NewLoopProccess([](const Done& ready, const FailText&) { ready(); }, {}, {}, {}, false);
    MendLine();
    driver.Tap("確定");
    ASSERT_TRUE(SeesMorningOf("2日"));
    // Another question takes its place: whoever chooses again tries again, and both choices count.
    CutLine();
    Choose("認真工作");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("要再試一次嗎？"); }, 30));
    // Takes the place of the question about the retry, so that one is never answered and the
    // choice made before it is left waiting.
    Confirmation::StartConfirmationWindow("", "另一問題", {});
    MendLine();
    driver.Wait(1);
    driver.Tap("取消");
    driver.Wait(1);
    Work();
    // One day had elapsed on the second morning. The choice that was waiting and the one made by
    // Work add a day each, which makes 3.
    EXPECT_TRUE(driver.WaitUntil([&] { return IsFree() && Today().DayElapsed == 3; }, 60)) << Today().DayElapsed;
    EXPECT_EQ(errors, std::vector<std::string>());
}

// It was for the player who has left.
TEST_F(Days, WhatWaitsIsDroppedAtTheLogOut) {
    Start();
    Register();
    CreateCharacter();
    ASSERT_TRUE(driver.WaitUntil([&] { return IsFree(); }, 60));
    std::vector<std::string> ran;
    // Makes a callback that takes whatever arguments its caller passes and only writes down its
    // name. It refers to the list above, which therefore has to outlive each callback still
    // waiting somewhere.
    const auto note = [&](const char* what) { return [&ran, what](auto&&...) { ran.emplace_back(what); }; };
    // Three kinds of waiting work are set up: a step of the day, an answer to a request and the
    // end of an upload. No frame is driven before the log-out, so they are all still open when it
    // comes.
    GameManagerPlayback::Instance->SetOnActionPhaseStart(note("what the next phase of the day brings"));
    GameManagerItems::Instance->GetItemInventory(note("an answer"), note("a failure"));
    GameManagerChoices::Instance->SetBookMarkCombatSkill(11001, note("what follows an upload"));
    GameManagerFlow::Instance->ForceReturnLoginScreen();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("開始遊戲"); }, 20));
    driver.Tap("開始遊戲");
    ASSERT_TRUE(IsInStartMenu());
    GameManagerFlow::Instance->StartLoadGame(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID);
    ASSERT_TRUE(driver.WaitUntil([&] { return IsFree(); }, 60)) << testing::PrintToString(driver.Texts());
    const int day = Today().DayElapsed;
    // A whole day is played after the new log-in, so a callback left over from before would have
    // its occasion to run and show up in the list.
    Work();
    ASSERT_TRUE(driver.WaitUntil([&] { return IsFree() && Today().DayElapsed > day; }, 60)) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(ran, std::vector<std::string>());
    EXPECT_EQ(errors, std::vector<std::string>());
}

// Every kind of choice, through the events that come in between.
TEST_F(Days, AMonthIsLivedByTaps) {
    Start();
    Register();
    CreateCharacter();
    const char* office[] = {"認真工作", "休閒娛樂", "同事聯誼", "認真工作", "冥想練武"};
    // The longest month has 31 days, so 32 rounds carry the life across a month's end.
    for (int i = 0; i < 32; ++i) {
        ASSERT_TRUE(driver.WaitUntil([&] { return IsFree(); }, 60)) << testing::PrintToString(driver.Texts());
        const int day = Today().DayElapsed;
        // Days off offer 休閒時光 and take it. On the others the round's number picks the choice, so
        // rounds 0 and 3 work and round 4 asks for 冥想練武.
        const char* kind = driver.Reach("休閒時光") ? "休閒時光" : office[i % 5];
        // 冥想練武 is replaced by ordinary work below veterancy 5. The comparison is one of pointers,
        // which holds because kind was copied from the same array.
        Choose(Today().Veterancy < 5 && kind == office[4] ? office[0] : kind);
        // Checked right after the choice, so an event page left over from the day before would be
        // caught here.
        EXPECT_FALSE(UIEventPanel::Instance->IsPanelShown()) << "day " << day;
        ASSERT_TRUE(driver.WaitUntil([&] { return GoOn(), Today().DayElapsed > day; }, 90)) << testing::PrintToString(driver.Texts());
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Days, TheOfficeGoesAndComesBack) {
    Start();
    Register();
    CreateCharacter();
    driver.Tap("認真工作");
    driver.Wait(0.8f);
    // The scene goes with the page on top and its rows from the pool.
    bool isGone = false;
    // The unloading takes several frames and reports its end through the callback. The flag lives
    // in this test, so the wait below must come before the test goes on.
    GameFlow::Get().UnloadHomeScene([&] { isGone = true; });
    ASSERT_TRUE(driver.WaitUntil([&] { return isGone; }));
    EXPECT_FALSE(UIOfficeScene::Instance);
    driver.Back();
    EXPECT_TRUE(driver.Reach("角色"));
    // Loading has to build the scene again after it was taken down. Work then depends on its fresh
    // page and rows, so a second morning proves that both came back.
    GameManagerFlow::Instance->StartLoadGame(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID);
    Work();
    EXPECT_TRUE(SeesMorningOf("2日")) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
}  // namespace sorvane
