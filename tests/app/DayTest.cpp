// What office and home show while days, months and restarts go by.

#include "Days.h"
#include "engine/Button.h"
#include "engine/Label.h"
#include "foundation/Json.h"
#include "game/GameManagerCharData.h"
#include "game/GameManagerFlow.h"
#include "layouts/Common/TopPanel.h"
#include "layouts/Daily/ActionButton.h"
#include "layouts/Daily/DebtCrisis.h"
#include "layouts/Daily/Home.h"
#include "layouts/Daily/Office.h"
#include "layouts/Daily/SceneTag.h"
#include "localserver/Player.h"
#include "model/CharDataRaw.h"
#include "model/GameRewardType.h"
#include "model/GameValues.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/UIAdventurePanel.h"
#include "screens/daily/UIDebtCrisis.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/daily/UIOfficeScene.h"
#include "simulation/EventOptions.h"

namespace sorvane {

using layouts::Common::TopPanel, layouts::Daily::ActionButton, layouts::Daily::DebtCrisis, layouts::Daily::Home, layouts::Daily::Office,
    layouts::Daily::SceneTag;

namespace {

// Puts a stored life into a chosen state on the local server, loads it as a returning player would
// and plays on from there. The helpers assert inside themselves, and a failed ASSERT leaves only
// the helper, so the test that called it still runs on.
struct DayByDay : DaysOfPlay {
    // Somebody who has lived a hundred days, and what is different about him.
    void LiveAs(const std::function<void(CharDataRaw& life)>& change) {
        // The login only begins here. The wait is needed because the player's id, read just below,
        // comes with it.
        LogInWith("HUNDREDDAYS");
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 30));
        server.ChangePlayer(NetworkManager::Instance->serverData.playerInfo.PLY_ID, [&](localserver::Player& player) {
            std::string& saved = player.Characters.front().PCR_CharacterData;
            // The life is kept as JSON text inside the player's record, so it is read, changed and
            // written back whole.
            CharDataRaw life = FromJson<CharDataRaw>(saved).value();
            change(life);
            saved = ToJson(life);
        });
        // The client still holds the life as it was before the change, so the game is started
        // again to load the new one.
        GoOnLater();
    }
    void GoOnLater() {
        Start();
        driver.Tap("開始遊戲");
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 30));
        // LiveAs changes the first character on the server and this loads the first in the
        // client's list, so both have to be the same life.
        GameManagerFlow::Instance->StartLoadGame(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID);
    }
    // Ends either on a later day or at the debt panel. After the latter the day may not have
    // moved, so a test that can run into debt has to ask IsInDebt itself.
    void SpendADay() {
        const int day = Today().DayElapsed;
        ASSERT_TRUE(driver.WaitUntil([&] { return IsFree(); }, 60)) << testing::PrintToString(driver.Texts());
        Choose(driver.Reach("認真工作") ? "認真工作" : "休閒時光");
        // GoOn taps events away at each look, but it has no answer for the debt panel. Without the
        // second condition a day that ends in debt would run into the time limit.
        ASSERT_TRUE(driver.WaitUntil([&] { return GoOn(), Today().DayElapsed > day || IsInDebt(); }, 90))
            << testing::PrintToString(driver.Texts());
    }
    static bool IsInDebt() { return UIDebtCrisis::Instance && UIDebtCrisis::Instance->IsPanelShown(); }
    static bool IsOpen(const Slot<UIElement>& button) {
        return UIOfficeScene::Instance->Panel[button][ActionButton::Button].Interactable();
    }
};

// Two expenses rather than one, so that a page which shows 800 has added them up: 500 + 300.
constexpr auto kOwes800 = [](CharDataRaw& life) { life.Expenses = {{3, 500}, {1, 300}}; };

TEST_F(DayByDay, OpenWhatTheyUnlockInTheMorning) {
    // One day short of the unlock and two days of waiting left: after a single day leave can be
    // taken, and the job change shows 2 - 1 = 1 day.
    LiveAs([](CharDataRaw& life) { life.DayElapsed = GameValues::TakeLeaveUnlock_ElapseDay - 1, life.JobChangeCoolDown = 2; });
    ASSERT_TRUE(driver.WaitUntil([&] { return IsFree(); }, 60));
    EXPECT_FALSE(IsOpen(Office::TakeLeaveButton));
    SpendADay();
    ASSERT_TRUE(driver.WaitUntil([&] { return IsFree(); }, 60));
    EXPECT_TRUE(IsOpen(Office::TakeLeaveButton));
    EXPECT_EQ(UIOfficeScene::Instance->Panel[Office::JobChangeButton][ActionButton::DaysLeft].Text(), "1日");
    driver.Wait(3);
    EXPECT_EQ(UITopPanel::Instance->Panel[TopPanel::Money].Text(), std::to_string(Today().Cash()));
}

TEST_F(DayByDay, ShowTheBillInOfficeAndHomeAlone) {
    LiveAs(kOwes800);
    ASSERT_TRUE(driver.WaitUntil([&] { return IsFree(); }, 60));
    driver.Wait(1);
    EXPECT_TRUE(driver.Reach("800"));
    // Not over the day's choices, whatever the server tells about the character meanwhile.
    UIActionChoice::Instance->StartWorkActionPanel();
    GameManagerCharData::Instance->ApplyCharDataCache(true);
    driver.Wait(1);
    EXPECT_FALSE(driver.Reach("800"));
    driver.Back();
    driver.Wait(1);
    UIOfficeScene::Instance->ForceQuit();
    UIHomeScene::Instance->StartHomeScene();
    driver.Wait(2);
    EXPECT_TRUE(driver.Reach("800"));
    driver.TapButton(UIHomeScene::Instance->GetAdventure());
    ASSERT_TRUE(driver.WaitUntil([] { return UIAdventurePanel::AllowAdventureMapMovement(); }));
    // The character's data is applied once more while the adventure is open, since that must not
    // bring the bill back here either.
    GameManagerCharData::Instance->ApplyCharDataCache(true);
    driver.Wait(1);
    EXPECT_FALSE(driver.Sees("800"));
}

TEST_F(DayByDay, LetWhoHasTheCashPayHisDebt) {
    // January to April have 31 + 28 + 31 + 30 = 120 days, so counted from 0 the last one is 119.
    constexpr int lastOfApril = 119;
    // The debt is paid once straight away and once after a restart, which has to bring the same
    // panel back. LiveAs sets the life up anew for each round.
    for (const bool hasRestarted : {false, true}) {
        SCOPED_TRACE(hasRestarted);
        LiveAs([](CharDataRaw& life) { kOwes800(life), life.DayElapsed = lastOfApril; });
        SpendADay();
        ASSERT_TRUE(IsInDebt());
        if (hasRestarted) {
            GoOnLater();
            ASSERT_TRUE(driver.WaitUntil([&] { return IsInDebt(); }, 60));
        }
        driver.Wait(1);
        const int cash = Today().Cash();
        EXPECT_EQ(UIDebtCrisis::Instance->Panel[DebtCrisis::Bill].Text(), "800");
        driver.Tap("用現金繳付");
        // Looked at right after the tap, without a wait: the panel has to close before the cash is
        // seen to change.
        EXPECT_FALSE(IsInDebt()) << "or he could pay twice";
        EXPECT_TRUE(driver.WaitUntil([&] { return Today().Cash() == cash - 800; })) << Today().Cash();
        bool isDue = false;
        // The warning may show only briefly, so each look is added to isDue. It comes before
        // IsFree, whose GoOn could tap the message away.
        ASSERT_TRUE(driver.WaitUntil([&] { return isDue |= driver.Sees("最後今天"), IsFree(); }, 60))
            << testing::PrintToString(driver.Texts());
        EXPECT_FALSE(isDue) << "it is paid";
        // The day spent before the debt is the only one that passes: 119 + 1 = 120. Paying doesn't
        // cost another.
        EXPECT_EQ(Today().DayElapsed, lastOfApril + 1);
        EXPECT_EQ(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_Status, PCRStatusEnum::None);
        EXPECT_EQ(errors, std::vector<std::string>());
    }
}

TEST_F(DayByDay, GoOnWhereTheyWereLeft) {
    const struct {
        GameDayPhase Phase;
        bool (*IsThere)();
    } places[] = {{GameDayPhase::OfficeStart, UIOfficeScene::IsOfficeSceneActive},
                  {GameDayPhase::HomeStart, UIHomeScene::IsHomeSceneActive},
                  {GameDayPhase::AdventureEvent, UIAdventurePanel::IsAdventureSceneActive}};
    for (const auto& [phase, isThere] : places) {
        SCOPED_TRACE(Name(phase));
        LiveAs([phase = phase](CharDataRaw& life) {
            life.CurrentGameDayPhase = phase;
            // Only the adventure needs an event under way to return to. Office and home are set by
            // their phase alone.
            if (phase == GameDayPhase::AdventureEvent)
                life.OngoingEvent = GameEventType::Exploration, life.OngoingEventID = GameValues::FirstExplorationEventID;
        });
        // Nothing calls GoOn here, so the scene has to come up by itself after loading.
        EXPECT_TRUE(driver.WaitUntil([&] { return isThere(); }, 30)) << testing::PrintToString(driver.Texts());
    }
}

TEST_F(DayByDay, AskAHappyPlayerToRateTheGame) {
    LiveAs([](CharDataRaw& life) {
        // Searches the game's own events for an option that rewards with the question, so no id is
        // fixed here. The search doesn't stop at a match: with several, the last one stays. The
        // option is saved as already picked.
        for (const auto& [id, event] : *GameData::Instance()->EventDict)
            for (const EventOption& option : event->Options) {
                if (!std::ranges::count(option.Rewards, GameRewardType::PromptInAppReview, &CharReward::Type)) continue;
                life.CurrentGameDayPhase = GameSystem::GetDayPhaseFromEventType(event->Type, true);
                life.OngoingEvent = event->Type;
                life.OngoingEventID = id;
                life.OngoingEventOptions = {option.OptionID};
            }
    });
    // The question is looked for before GoOn, which would answer it with the back key. The comma
    // makes GoOn count as "not yet", so the wait continues.
    EXPECT_TRUE(driver.WaitUntil([&] { return IsAskedToRate() || (GoOn(), false); }, 60)) << testing::PrintToString(driver.Texts());
}

}  // namespace
}  // namespace sorvane
