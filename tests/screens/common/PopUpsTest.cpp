/*
 * Plays the common pop-up screens on a stage and checks what a player would see, tap and wait for.
 * A test sets the player's or the server's data, starts a panel through a static entry point, lets
 * time run with the driver, and then reads the panel's parts or counts callbacks. Data is set
 * before the start or update that should show it, and animations need driver.Wait before their end
 * can be checked. Limits are tried from both sides, such as 799 and 800 in cash, and the last test
 * takes pictures of several panels.
 */
#include <gtest/gtest.h>

#include "../../ui/Pictures.h"
#include "../Stage.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "engine/services/Services.h"
#include "game/AppReviewRec.h"
#include "game/GameManagerAdverts.h"
#include "layouts/Common/AdWatchOption.h"
#include "layouts/Common/AdWatchOptionRandom.h"
#include "layouts/Common/BillPayment.h"
#include "layouts/Common/BillTab.h"
#include "layouts/Common/MultiScenePanel.h"
#include "layouts/Common/QuestEntry.h"
#include "layouts/Common/RewardPanel.h"
#include "layouts/Common/StaminaRestoration.h"
#include "model/ExpenseData.h"
#include "model/QuestData.h"
#include "model/ValuePair.h"
#include "screens/common/AdWatchOption.h"
#include "screens/common/AdWatchOptionRandom.h"
#include "screens/common/InAppReview.h"
#include "screens/common/UIBillPayment.h"
#include "screens/common/UIMultiScenePanel.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/common/UIStaminaRestoration.h"
#include "ui/UICombatantInfo.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Common::BillPayment, layouts::Common::MultiScenePanel, layouts::Common::QuestEntry, layouts::Common::RewardPanel,
    layouts::Common::StaminaRestoration;
using layouts::Common::BillTab;

namespace {

// The screens are handed to the GameStage base, which is constructed before a test body runs, so
// tests may use the Instance pointers from their first line.
struct PopUps : testing::Test, GameStage {
    PopUps()
        : GameStage([](SceneInitializer& scene) {
              scene.AddScreen<UIMultiScenePanel>("Common/MultiScenePanel");
              scene.AddScreen<UIBillPayment>("Common/BillPayment");
              scene.AddScreen<AdWatchOptionRandom>("Common/AdWatchOptionRandom");
              scene.AddScreen<UIStaminaRestoration>("Common/StaminaRestoration");
              scene.AddScreen<AdWatchOption>("Common/AdWatchOption");
              scene.AddScreen<UICombatantInfo>("Dialogs/CombatantInfo");
              scene.AddScreen<UIRewardPanel>("Common/RewardPanel");
              scene.AddManager<InAppReview>();
          }) {}

    CharData& character() { return *player.CharData; }
    // Each of these things so many times.
    static RedeemRewardResult Reward(int kinds) {
        // Items alternate and amounts count up, so neighbours differ: Reward(3) holds item 301
        // once, item 241 twice and item 301 three times. The number of entries, not of distinct
        // items, decides between grid and list.
        RedeemRewardResult result;
        for (int i = 0; i < kinds; ++i) result.OriginalRedeemItems.push_back({NetworkItemEnum::Item, i % 2 ? 241 : 301, i + 1});
        return result;
    }
};

// At most once in thirty days, counted from the first time that the player did.
TEST_F(PopUps, ThePlayerIsAskedToRateTheGame) {
    // Answers at once, inside the call, so no time has to pass for the store. Request succeeds
    // whatever the row says; the row's result comes from Launch, which puts the failure in the
    // second step.
    struct Store : ReviewService {
        void Request(std::function<void(ReviewError)> done) override { done(ReviewError::NoError); }
        void Launch(std::function<void(ReviewError)> done) override { done(result); }
        ReviewError result = ReviewError::NoError;
    };
    auto owned = std::make_unique<Store>();
    // The reference is taken before the pointer moves into the services, since the rows change the
    // result afterwards. It holds as long as the services keep this object.
    Store& store = *owned;
    engine.Services.Review = std::move(owned);
    const std::string question = Localization::Get("請為我們的遊戲評分，感謝！");
    const struct {
        const char* name;
        int lastDaysAgo;  // none: -1
        bool isAsked, agrees;
        ReviewError result;
        int count;  // of finished ones
    } cases[] = {
        {"never before, and not now", -1, true, false, ReviewError::NoError, 0},
        {"the store can't", -1, true, true, ReviewError::ErrorLaunchingFlow, 0},
        {"the first time", -1, true, true, ReviewError::NoError, 1},
        {"too soon", 29, false, true, ReviewError::NoError, 1},
        {"again", 30, true, true, ReviewError::NoError, 2},
    };
    // The rows share one manager, so their order matters. Declining and a failing store leave no
    // record, the first success makes the count 1, and the rows with days put their own record
    // with count 1 in place before asking.
    for (const auto& row : cases) {
        SCOPED_TRACE(row.name);
        // For -1 this gives a time one day ahead, which does no harm because the next line saves
        // it only from 0 days upwards.
        const std::string last = (engine.Clock.LocalNow() - TimeSpan::FromSeconds(row.lastDaysAgo * 86400.0)).ToText();
        if (row.lastDaysAgo >= 0) manager().SaveInAppReviewRecord({"1", last, 1});
        store.result = row.result;
        InAppReview::RequestReview();
        driver.Wait(0.5f);
        // Asserted, because the tap that follows needs the question on screen.
        ASSERT_EQ(driver.Sees(question), row.isAsked);
        if (row.isAsked) driver.Tap(Localization::Get(row.agrees ? "UI_OK" : "UI_Cancel"));
        driver.Wait(0.5f);
        if (row.result != ReviewError::NoError) {
            EXPECT_TRUE(driver.Sees(Localization::Get("未能完成評語")));
            // The message has to go before the next row, which looks for the question again.
            driver.Back();
            driver.Wait(0.5f);
        }
        const std::optional<AppReviewRec> record = manager().LoadInApReviewRecord();
        EXPECT_EQ(record ? record->TotalRequestCount : 0, row.count);
        // The left side guards the empty record of the first rows from being dereferenced. At 30
        // days the count rises from 1 to 2 while the stored time stays as it was.
        EXPECT_TRUE(row.lastDaysAgo < 0 || record->LastRequestTime == last);
    }
}

TEST_F(PopUps, EachRewardIsSeenBeforeTheNext) {
    int ends = 0;
    // The sizes sit on the boundary between the two views: 3 and 16 entries fit the grid, 17 go to
    // the scrolling list. The callback belongs to the whole series, so it runs once, after the
    // third reward is tapped away.
    UIRewardPanel::StartMultiRewardPanel(
        {Reward(3), Reward(16), Reward(17)}, [&] { ++ends; }, "Spoils");
    const UIElement& panel = *UIRewardPanel::Instance->Panel;
    SceneObject &grid = panel[RewardPanel::Grid], &list = panel[RewardPanel::Scroll];
    for (const bool isGrid : {true, true, false}) {
        driver.Wait(0.5f);
        EXPECT_TRUE(driver.Sees("Spoils"));
        EXPECT_EQ(grid.Shown(), isGrid);
        EXPECT_EQ(list.Shown(), !isGrid);
        EXPECT_EQ(ends, 0);
        driver.Tap({20, 900});
    }
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(driver.Sees("Spoils"));
    // An empty reward opens nothing and runs its callback before the call returns, as there is no
    // wait before the check. Without that, whoever waits for the callback would be stuck.
    UIRewardPanel::StartRewardPanel(RedeemRewardResult(), [&] { ++ends; });
    EXPECT_EQ(ends, 2) << "nothing to see";
}

TEST_F(PopUps, ARewardSaysWhatBecameOfIt) {
    using Fail = NetworkItem_ProcessFail;
    const Fail knownTalent{{NetworkItemEnum::TalentExchangePoint, 0, 1}, ProcessFailEnum::TalentAlreadyUnlock, ProcessHandleEnum::Exchange},
        knownFighter{{NetworkItemEnum::FreeGold, 0, 10}, ProcessFailEnum::CharacterAlreadyUnlock, ProcessHandleEnum::Exchange},
        noRoom{{NetworkItemEnum::Item, 301, 1}, ProcessFailEnum::WillReachItemLimit, ProcessHandleEnum::SendToMail_Single};
    // Entries 0 and 2 have the same kind and are added up, 10 + 10 = 20, on one line at the place
    // of the first. The item without room gets a general sentence at the end that names neither
    // item nor amount.
    const OrderedMap<int, Fail> all = {{0, knownFighter}, {1, knownTalent}, {2, knownFighter}, {3, noRoom}};
    const std::tuple<const char*, OrderedMap<int, Fail>, const char*> cases[] = {
        {"EN", all, "Cheat Gems +20\nRésumé points +1\nWhat didn't fit is in your mailbox."},
        {"ZH", all, "作幣 +20\n履歷積分 +1\n背包放不下的，已送到信箱。"},
        {"ZH", {{1, knownFighter}}, "作幣 +10"},
        {"ZH", {}, ""},
    };
    const Label& message = UIRewardPanel::Instance->Panel[RewardPanel::Message];
    for (const auto& [language, fails, text] : cases) {
        // The language is switched before the panel starts, because the message is composed during
        // the start and read straight after it.
        Localization::Current()->SetLanguage(language);
        RedeemRewardResult reward = Reward(4);
        reward.NormalProcessFailItems = fails;
        UIRewardPanel::StartRewardPanel(reward);
        EXPECT_EQ(message.Text(), text);
        // With no failed items the label is hidden as well as empty.
        EXPECT_EQ(message.Object().Shown(), !fails.empty());
    }
}

TEST_F(PopUps, WhoWaitsForARewardGoesOnWhenAnotherOneCovers) {
    std::string ends;
    UIRewardPanel::StartRewardPanel(Reward(1), [&] { ends += "first "; });
    // The second start replaces the first panel without running its callback. One tap then closes
    // what is visible and runs both, in the order they were given, which the joined string shows.
    UIRewardPanel::StartRewardPanel(Reward(2), [&] { ends += "second"; });
    driver.Wait(0.5f);
    EXPECT_EQ(ends, "");
    driver.Tap({20, 900});
    EXPECT_EQ(ends, "first second");
}

TEST_F(PopUps, ANewDayIsStampedOnTheCalendar) {
    int ends = 0;
    // A month that begins on a Saturday; days off are Saturday and Sunday.
    UIMultiScenePanel::DaySwitchAnimation(58, DateTime::FromCivil(1975, 3, 28), {6, 7}, [&] { ++ends; });
    // The stamp is still moving after 0.3 seconds and has finished by 1.3, so the callback must
    // come in between, and once.
    driver.Wait(0.3f);
    EXPECT_EQ(ends, 0);
    driver.Wait(1);
    EXPECT_EQ(ends, 1);
    // The tabs are found by index: 0 is the finances, 1 the calendar and 2 the quests.
    UIElement& days = UIMultiScenePanel::Instance->Panel[MultiScenePanel::Tabs][1];
    // Weeks start on Sunday at cell 0, so a first day on Saturday lies in cell 6 and a date d in
    // cell d + 5. The 28th is cell 33 (current), Saturday the 29th cell 34 (off) and Monday the
    // 31st cell 36 (future). Cells 5 and 37 lie just outside the month and stay empty.
    EXPECT_FALSE(days[MultiScenePanel::Day + 5].Drawn());
    EXPECT_EQ(days[MultiScenePanel::Date + 6].Text(), "1");
    EXPECT_EQ(days[MultiScenePanel::Day + 33].Sprite()->Name(), "Icon_DayCurrent");
    EXPECT_EQ(days[MultiScenePanel::Day + 34].Sprite()->Name(), "Icon_DayOff");
    EXPECT_EQ(days[MultiScenePanel::Day + 36].Sprite()->Name(), "Icon_DayFuture");
    EXPECT_FALSE(days[MultiScenePanel::Day + 37].Drawn());
}

TEST_F(PopUps, AQuestLeavesItsList) {
    const int id = (*GameData::Instance()->QuestDict->begin()).first;
    // The 2 is the day on which the quest began. With 5 days elapsed, 5 - 2 = 3 are used up, hence
    // the limit minus 3 below.
    character().OngoingQuest = {{id, 2, {1}}};
    character().DayElapsed = 5;
    UIMultiScenePanel::UpdateQuestPanel(character());
    const UIElement& quest =
        *UIMultiScenePanel::Instance->Panel[MultiScenePanel::Tabs][2][MultiScenePanel::List].Child(0)->Get<UIElement>();
    EXPECT_EQ(quest[QuestEntry::TimeLeft].Text(), std::to_string(GameData::Instance()->GetQuestData(id)->QuestTimeLimit - 3) + "天");
    int ends = 0;
    UIMultiScenePanel::PlayQuestMultiPanelAnim(id, false, [&] { ++ends; });
    // The entry takes between 1.2 and 1.5 seconds to leave, and the callback waits for that.
    driver.Wait(1.2f);
    EXPECT_EQ(ends, 0);
    driver.Wait(0.3f);
    EXPECT_EQ(ends, 1);
    // For a quest no longer in the list there is nothing to animate, so the callback runs within
    // the call and the caller can go on.
    UIMultiScenePanel::PlayQuestMultiPanelAnim(id, false, [&] { ++ends; });
    EXPECT_EQ(ends, 2) << "it is gone already";
}

TEST_F(PopUps, OnlyACompletedQuestGetsItsMark) {
    const int id = (*GameData::Instance()->QuestDict->begin()).first;
    character().OngoingQuest = {{id, 2, {1}}};
    for (const bool hasFailed : {false, true}) {
        // Builds the entry again in both passes, since the animation of the first takes it off the
        // list. The reference to it is therefore fetched inside the loop too.
        UIMultiScenePanel::UpdateQuestPanel(character());
        const UIElement& quest =
            *UIMultiScenePanel::Instance->Panel[MultiScenePanel::Tabs][2][MultiScenePanel::List].Child(0)->Get<UIElement>();
        UIMultiScenePanel::PlayQuestMultiPanelAnim(id, hasFailed);
        driver.Wait(0.6f);
        EXPECT_EQ(quest[QuestEntry::Done].Object().Shown(), !hasFailed);
        // Together with the 0.6 seconds above this outlasts the animation, so the second pass
        // starts from a settled list.
        driver.Wait(1);
    }
}

TEST_F(PopUps, WhatIsLeftOfTheSalaryIsTheBalance) {
    character().SalaryToDate = 5000;
    UIMultiScenePanel::UpdateFinanceTab();
    const UIElement& money = UIMultiScenePanel::Instance->Panel[MultiScenePanel::Tabs][0];
    // The regular expense is read from the panel instead of being written here, so the sums below
    // hold whatever the tables say. It must be above zero, or the balance check would prove
    // little.
    const int expense = std::stoi(money[MultiScenePanel::Expense].Text());
    EXPECT_GT(expense, 0);
    EXPECT_EQ(money[MultiScenePanel::Salary].Text(), "5000");
    EXPECT_EQ(money[MultiScenePanel::Balance].Text(), std::to_string(5000 - expense));
    const auto& [id, instalment] = *GameData::Instance()->ExpenseDatas->begin();
    // One open instalment adds its payment once to the expense and takes it from the balance; the
    // 3 doesn't multiply it.
    character().Payables = {{id, 3}};
    UIMultiScenePanel::UpdateFinanceTab();
    EXPECT_EQ(money[MultiScenePanel::Instalments].Text(), std::to_string(instalment->PaymentAmount));
    EXPECT_EQ(money[MultiScenePanel::Expense].Text(), std::to_string(expense + instalment->PaymentAmount));
    EXPECT_EQ(money[MultiScenePanel::Balance].Text(), std::to_string(5000 - expense - instalment->PaymentAmount));
}

TEST_F(PopUps, ABillWaitsBesideTheOffice) {
    // The tab isn't one of the fixture's screens, so it is built from its layout here and handed
    // over before the first update.
    UIElement& tab = *TheEngine().Layouts.Load("Common/BillTab")->Build(engine.Page()).Get<UIElement>();
    UIBillPayment::AddMiniTab(tab);
    UIBillPayment::UpdateMiniTab();
    EXPECT_FALSE(driver.Sees("800"));
    character().Expenses = {{3, 500}, {0, 0}, {201, 300}};
    character().Payables = {{201, 11}};
    // Copies the expenses, so it has to come after they are set.
    character().ExpenseRecords = {character().Expenses, {{3, 400}}};
    character().DayElapsed = 86;  // 28 March
    UIBillPayment::UpdateMiniTab();
    driver.Wait(0.5f);
    // From 28 March to the end of the month on the 31st there are 3 days left.
    EXPECT_TRUE(driver.Sees("3天"));
    tab.OnClick(BillTab::Open);
    driver.Wait(0.4f);
    EXPECT_TRUE(driver.Sees("2. "));
    EXPECT_TRUE(driver.Sees("[1/12]")) << "the first instalment";
    EXPECT_FALSE(driver.Sees("3. "));
    TakePictures("Bill");
    UIElement& page = *UIBillPayment::Instance->Panel;
    EXPECT_EQ(page[BillPayment::Total].Text(), "800");
    EXPECT_TRUE(page[BillPayment::PayButton].Shown());
    driver.Tap(page[BillPayment::PreviousButton]);
    EXPECT_TRUE(driver.Sees("經已繳付"));
    EXPECT_EQ(page[BillPayment::Month].Text(), Localization::Get("Month_2"));
    driver.Tap(page[BillPayment::NextButton]);
    for (const int cash : {799, 800}) {
        character().SetCash(cash);
        page.OnClick(BillPayment::Pay);
        // The comparison turns into 0 or 1: with 799 nothing is queued and the page stays open,
        // with exactly 800 one action is queued and the page closes.
        EXPECT_EQ(player.GameSession->AwaitSyncActions.size(), cash == 800) << cash;
        EXPECT_EQ(page.Object().Shown(), cash < 800);
    }
    character().Expenses.clear();
    tab.OnClick(BillTab::Open);
    EXPECT_FALSE(page[BillPayment::PayButton].Shown()) << "it is paid";
}

TEST_F(PopUps, AnAdvertOrDiamonds) {
    int answers = 0;
    network.serverData.configGame.VideoReward_Gold = 20;
    network.serverData.playerInfo.PLY_Gold = 25;
    // A paid answer counts 10 and an unpaid one 1, so the final 10 means one paid answer and no
    // unpaid one.
    AdWatchOption::StartAdWatchPanel(AdRewardType::Gacha, 7, [&](bool hasPaid) { answers += hasPaid ? 10 : 1; });
    driver.Wait(0.4f);
    UIElement& panel = *AdWatchOption::Instance->Panel;
    EXPECT_FALSE(panel[layouts::Common::AdWatchOption::WatchButton].Interactable()) << "none left today";
    TakePictures("AdWatch");
    // Changed while the panel is open: the balance is looked up at the tap, not remembered from
    // the start. With 19 the price of 20 is refused and the callback stays silent.
    network.serverData.playerInfo.PLY_Gold = 19;
    driver.Tap("20");
    EXPECT_EQ(answers, 0);
    driver.Wait(0.4f);
    EXPECT_TRUE(driver.Sees(Localization::Get("NotEnoughDiamonds")));
    // Closes the message; the offer below it stays, and can be tapped again once there are 20.
    driver.Back();
    network.serverData.playerInfo.PLY_Gold = 20;
    driver.Wait(0.4f);
    driver.Tap("20");
    EXPECT_EQ(answers, 10);
    EXPECT_FALSE(AdWatchOption::IsPanelActive());
}

TEST_F(PopUps, ARewardIsOnOfferForAWhile) {
    using RandomParts = layouts::Common::AdWatchOptionRandom;
    dbAdsSetting& setting = network.serverData.adssetting["RecoverStamina_Random_Item"];
    setting.ADS_dailyLimit = 3, setting.ADS_PeroidLimit = 3, setting.ADS_Period = 1;
    // One probe moves the clock, updates the tab, gives it time to appear and looks for it. Probes
    // add up: 590 seconds are too few, and 20 more pass the 600 at which the first offer comes.
    const auto isOffered = [&](float seconds) {
        engine.Advance(seconds);
        AdWatchOptionRandom::UpdateMiniTab(true);
        driver.Wait(0.5f);
        return driver.Sees("隨機獎勵");
    };
    EXPECT_FALSE(isOffered(590));
    ASSERT_TRUE(isOffered(20));
    driver.Tap("隨機獎勵");
    driver.Wait(0.5f);
    EXPECT_TRUE(AdWatchOptionRandom::IsPanelActive());
    TakePictures("RandomReward");
    driver.Back();
    EXPECT_TRUE(AdWatchOptionRandom::IsPanelActive()) << "only its own button closes it";
    AdWatchOptionRandom::Instance->Panel[RandomParts::Page].OnClick(RandomParts::Close);
    // The panel was closed without accepting. Half an hour later the offer has lapsed, and this is
    // where the first row starts counting.
    EXPECT_FALSE(isOffered(1800));
    GameManagerAdverts& adverts = *GameManagerAdverts::Instance;
    const struct {
        const char* Name;
        std::function<void()> Happens;
        float Wait;
    } cases[] = {
        {"it was declined", [] {}, 7200},
        {"it was accepted", [&] { adverts.OnAcceptRandomReward(); }, 900},
        {"another account", [&] { adverts.ResetRandomRewardTime(); }, 600},
    };
    // A row probes 20 seconds before its time and then 30 seconds further on, for example at 7180
    // and about 7210 for 7200. The second probe leaves the tab on offer, which is the state the
    // next row's event starts from.
    for (const auto& test : cases) {
        test.Happens();
        EXPECT_FALSE(isOffered(test.Wait - 20)) << test.Name;
        EXPECT_TRUE(isOffered(30)) << test.Name;
    }
}

TEST_F(PopUps, StaminaHasItsPrice) {
    network.serverData.configGame.GoldPerStamina = 5;
    network.serverData.adssetting["RecoverStamina_UserActive"].ADS_dailyLimit = 5;
    // 69.5 minutes to full stamina cost 350, which is 70 points at 5 each: a point takes a minute,
    // and a minute that has begun is paid in full.
    network.serverData.playerInfo.PLY_FullStaminaTime = network.GetServerTimeAction() + TimeSpan::FromSeconds(69 * 60 + 30);
    UIStaminaRestoration::StartStaminaRestorationPanel();
    driver.Wait(0.4f);
    UIElement& panel = *UIStaminaRestoration::Instance->Panel;
    EXPECT_EQ(panel[StaminaRestoration::Price].Text(), "350");
    EXPECT_TRUE(panel[StaminaRestoration::WatchButton].Interactable());
    TakePictures("Stamina");
    // The count of 5 reaches the daily limit set above. The open panel notices this by itself
    // within the wait.
    network.serverData.UpdatePlayerAds({.ADS_LastTime = network.GetServerTimeAction(), .ADS_DailyCount = 5});
    // A time in the past means the stamina is full already, so paying is answered with a message.
    network.serverData.playerInfo.PLY_FullStaminaTime = network.GetServerTimeAction() - TimeSpan::FromSeconds(30);
    driver.Wait(1.2f);
    EXPECT_FALSE(panel[StaminaRestoration::WatchButton].Interactable()) << "no adverts are left today";
    panel.OnClick(StaminaRestoration::Pay);
    driver.Wait(0.3f);
    EXPECT_TRUE(driver.Sees(Localization::Get("TopPanel_StaminaFull")));
}

TEST_F(PopUps, Looks) {
    TakePictures("RewardOne", [&] { UIRewardPanel::StartRewardPanel(Reward(1)); });
    driver.Back();
    TakePictures("Reward", [&] { UIRewardPanel::StartRewardPanel(Reward(7)); });
    driver.Back();
    // Thirty entries are past the 16 of the grid, so this picture shows the list.
    TakePictures("RewardList", [&] { UIRewardPanel::StartRewardPanel(Reward(30)); });
    driver.Back();
    TakePictures("Fighter", [] { UICombatantInfo::StartCombatantInfo_NPC((*GameData::Instance()->NPCDict->begin()).first); });
    driver.Back();
    character().OngoingQuest = {{(*GameData::Instance()->QuestDict->begin()).first, 0, {1}}};
    for (const auto start : {&UIMultiScenePanel::StartFinanceTab, &UIMultiScenePanel::StartCalenderTab, &UIMultiScenePanel::StartQuestTab,
                             &UIMultiScenePanel::StartProgressTab}) {
        // Being static, the counter outlives a pass of the loop and numbers the four tabs Side0 to
        // Side3 in the order above.
        static int number = 0;
        TakePictures("Side" + std::to_string(number++), [&] {
            // The quests and the calendar are refreshed before the tab opens, so that it shows the
            // data set above.
            UIMultiScenePanel::UpdateQuestPanel(character());
            UIMultiScenePanel::ForceUpdateCalender();
            start();
        });
    }
}

}  // namespace
}  // namespace sorvane
