/*
 * Plays office events and the debt crisis through their screens and checks what the player sees,
 * what can be tapped and what is sent. The fixture holds one sample event, which a test adjusts
 * before handing it to the panel with a list of offered options. From there the story is turned
 * page by page, the options fade in on the last page, and a tap puts an action into the session's
 * list. Time matters throughout: the waits decide whether a check falls during an animation or
 * after it.
 */
#include <gtest/gtest.h>

#include "../../ui/Pictures.h"
#include "../Stage.h"
#include "engine/FadeGroup.h"
#include "engine/Label.h"
#include "game/GameManagerStamina.h"
#include "layouts/Daily/EventOption.h"
#include "layouts/Daily/EventPanel.h"
#include "model/GameEventData.h"
#include "screens/daily/UIDebtCrisis.h"
#include "screens/daily/UIEventPanel.h"
#include "screens/menu/UIStartMenu.h"
#include "ui/UISlidePanel.h"

namespace sorvane {

using Choice = layouts::Daily::EventOption;
using EventPage = layouts::Daily::EventPanel;

namespace {

// The sample event covers the kinds of option the panel must handle: one with a long ending, one
// with a single page, and one that leads to a fight and has no ending text. The tilde separates
// pages, so the story has two and the ending of option 1 has three. Googletest builds a new
// fixture for each test, so changes to the event don't carry over.
struct EventPanel : testing::Test, GameStage {
    EventPanel()
        : GameStage([](SceneInitializer& scene) {
              scene.AddManager<UISlidePanel>();
              scene.AddScreen<UIStartMenu>("Menu/StartMenu");
              scene.AddScreen<UIEventPanel>("Daily/EventPanel");
              scene.AddScreen<UIDebtCrisis>("Daily/DebtCrisis");
          }) {
        event.EventID = 7;
        event.EventName = "茶水間的決鬥";
        event.Type = GameEventType::DayEvent;
        event.EventContents = "最後一包即溶咖啡。~兩隻手。一個陰影籠罩了茶水間。";
        event.Options = {{.OptionID = 1, .OptionText = "讓給他", .ResolutionTexts = "他記住了你。~你睡着了。~醒來時桌上有杯奶茶。"},
                         {.OptionID = 2, .OptionText = "先喝為敬", .ResolutionTexts = "燙。"},
                         {.OptionID = 3, .OptionText = "出招！", .OpponentList = std::vector{1}}};
    }
    UIEventPanel& panel() { return *UIEventPanel::Instance; }
    bool CanLeave() { return panel().Panel[EventPage::ContinueButton].Shown(); }
    // A slot counts only if it has begun to fade in and no parent hides it. Checking one of the
    // two alone would count slots that are still transparent, or those of a hidden part.
    int Options() {
        int shown = 0;
        for (const auto& slot : panel().GetEventChoice().All()) shown += (*slot)[Choice::Fade].Alpha() > 0 && slot->Object().ShownInTree();
        return shown;
    }
    // Waits for the page to slide. Tests about hasty players click the story directly instead.
    void TurnPage() {
        panel().Panel[EventPage::Story].OnClick(EventPage::ShowNext);
        driver.Wait(0.5f);
    }
    GameEventData event;
};

TEST_F(EventPanel, AnEnglishPageHoldsMoreLetters) {
    event.EventContents =
        "By the steps sits a shoeshine man. He doesn't look at people, only at shoes. Yours, he says, have kicked somebody.";
    panel().NewStartEventPanel(event, {1, 2}, -1);
    driver.Wait(2.5f);
    EXPECT_EQ(Options(), 2) << "the story has one page";
}

TEST_F(EventPanel, OptionsComeWithTheLastPageOfTheStory) {
    int loaded = 0;
    // Counts the calls, so the check below shows that the callback ran, and ran only once.
    panel().SetOnEventChoiceLoaded([&] { ++loaded; }, false);
    panel().NewStartEventPanel(event, {1, 99, 2}, -1);
    // Long enough for the panel to appear, but the first of two pages is still open, so there is
    // nothing to choose yet.
    driver.Wait(1);
    EXPECT_EQ(Options(), 0);
    TurnPage();
    driver.Wait(1.5f);
    EXPECT_EQ(Options(), 2) << "the event has no option 99";
    EXPECT_EQ(loaded, 1);
    TakePictures("Event");
    EXPECT_FALSE(UIEventPanel::IsEventPanelActive());
    // An event has to be answered; the back key must not close it.
    driver.Back();
    EXPECT_TRUE(panel().IsPanelShown());
}

TEST_F(EventPanel, AChoiceInHasteComesAfterWhatWaitsForTheOptions) {
    event.EventContents = "一";
    // The 99 can't come from the callback here, so a callback that never ran would fail the test
    // as surely as one that ran after the choice was sent.
    size_t sentBefore = 99;
    panel().SetOnEventChoiceLoaded([&] { sentBefore = player.GameSession->AwaitSyncActions.size(); }, false);
    panel().NewStartEventPanel(event, {1, 2, 3}, -1);
    // Taps at the first moment the option is fully visible instead of after a fixed wait, which is
    // where the callback and the choice could change places.
    ASSERT_TRUE(driver.WaitUntil([&] { return panel().GetEventChoice()[0][Choice::Fade].Alpha() == 1; }));
    driver.Tap(panel().GetEventChoice()[0].Object());
    EXPECT_EQ(sentBefore, 0u);
}

TEST_F(EventPanel, APageTurnedInHasteIsReachedAllTheSame) {
    event.EventContents = "一~二~三";
    panel().NewStartEventPanel(event, {1}, -1);
    driver.Wait(1);
    // The second click falls while the first page is still sliding. Both must count: the third
    // page lies at -1800, two steps of 900.
    panel().Panel[EventPage::Story].OnClick(EventPage::ShowNext);
    panel().Panel[EventPage::Story].OnClick(EventPage::ShowNext);
    driver.Wait(1.5f);
    EXPECT_EQ(panel().Panel[EventPage::Story][EventPage::Pages].AnchoredPosition().x, -1800);
}

TEST_F(EventPanel, EachBeginsOnItsFirstPage) {
    event.EventContents = "一~二~三";
    panel().NewStartEventPanel(event, {1}, -1);
    driver.Wait(1);
    TurnPage();
    // Starts the event again while the second page is open. The position has to be back at 0 right
    // away and not only when the opening animation is done.
    panel().NewStartEventPanel(event, {1}, -1);
    driver.Frames();
    EXPECT_EQ(panel().Panel[EventPage::Story][EventPage::Pages].AnchoredPosition().x, 0) << "before its animation ends, too";
    // Two turns do reach the last of the three pages, but the opening animation is still running,
    // so the options must stay hidden.
    for (int page = 0; page < 2; ++page) panel().Panel[EventPage::Story].OnClick(EventPage::ShowNext);
    driver.Wait(0.2f);
    EXPECT_EQ(Options(), 0) << "whoever chose before the animation ends could choose twice";
}

TEST_F(EventPanel, AChoiceIsSentWithItsEvent) {
    event.EventContents = "一";
    // Pairs the place of a slot, counted from 0, with the option number expected in Value2. The
    // first slot sends 1 and the third sends 3.
    for (const auto& [option, last] : {std::pair{0, 1}, {2, 3}}) {
        panel().NewStartEventPanel(event, {1, 2, 3}, -1);
        // Empties both the list and the pending requests, so that the tap is the only thing
        // counted in each pass.
        player.GameSession->AwaitSyncActions.clear();
        manager().DropRequests();
        driver.Wait(2);
        driver.Tap(panel().GetEventChoice()[option].Object());
        ASSERT_EQ(player.GameSession->AwaitSyncActions.size(), 1u);
        const GameAction& action = player.GameSession->AwaitSyncActions[0];
        EXPECT_EQ(action.ActionType, ActionType::DayEventOffice);
        EXPECT_EQ(action.Value1, 7);
        EXPECT_EQ(action.Value2, last);
        UINotification::StartBlockScreenNotifications({});
        UINotification::PlayNextMessage("");
        driver.Frames(5);
    }
    // Option 3 was chosen last and has an opponent, so it is also remembered for the fight.
    EXPECT_EQ(player.CharData->EventCombatSelection, 3);
}

TEST_F(EventPanel, AnotherOneIsOfferedWhereThereIsOne) {
    for (const auto& [type, hasOthers] :
         {std::pair{GameEventType::Office, true}, {GameEventType::Romance, false}, {GameEventType::DayEvent, false}}) {
        event.Type = type;
        panel().NewStartEventPanel(event, {1}, -1);
        EXPECT_EQ(panel().Panel[EventPage::RefreshButton].Shown(), hasOthers) << Name(type);
    }
}

TEST_F(EventPanel, AnotherEventCostsMoreEachTimeUpToALimit) {
    event.Type = GameEventType::Office;
    panel().NewStartEventPanel(event, {1}, -1);
    // Sets how many points are missing, at one a minute, by moving the time when stamina is full.
    const auto setStamina = [this](int missing) {
        network.serverData.SyncStamina(network.GetServerTimeAction() + TimeSpan::FromSeconds(missing * 60), 0);
    };
    // Seven changes are the limit, even with full stamina. After six, 95 missing leaves 5 points,
    // which is too few, and 92 missing leaves 8, which is enough. A null Refusal means that the
    // request is sent.
    const struct {
        int Count, Missing;
        const char* Refusal;
    } cases[] = {{7, 0, "本遊戲日重刷次數已滿"}, {6, 95, "System_NotEnoughStamina"}, {6, 92, nullptr}};
    for (const auto& test : cases) {
        driver.Wait(5);  // the note goes first
        player.CharData->EventRefreshCount = test.Count;
        setStamina(test.Missing);
        panel().Panel->OnClick(EventPage::Refresh);
        driver.Wait(0.2f);
        // The one case that succeeds comes last, so the list needs no clearing between cases: it
        // holds 0, 0 and then 1.
        EXPECT_EQ(player.GameSession->AwaitSyncActions.size(), !test.Refusal)
            << test.Count << " " << GameManagerStamina::GetCurrentStamina();
        EXPECT_TRUE(!test.Refusal || driver.Sees(Localization::Get(test.Refusal))) << testing::PrintToString(driver.Texts());
    }
    EXPECT_EQ(player.CharData->EventRefreshCount, 7);
}

TEST_F(EventPanel, AfterABattleTheEndCanBeReadAndLeft) {
    // Option 2 ends on one page and can be left at once; option 1 has three pages and can't. The
    // options appear only if the chosen one is among those offered and there is more than an
    // unknown number beside it: {1} and {2, 99} after option 2 show none. Option 3 has no ending
    // text and can still be left.
    const struct {
        int Option;
        std::vector<int> Offered;
        bool CanLeave;
        int Shown;
    } cases[] = {{2, {1, 2, 3}, true, 3}, {1, {1, 2}, false, 2}, {2, {1}, true, 0}, {2, {2, 99}, true, 0}, {3, {3}, true, 1}};
    for (const auto& test : cases) {
        panel().SetupBattleEventResolution(event, test.Option, test.Offered);
        driver.Wait(2);
        EXPECT_EQ(CanLeave(), test.CanLeave) << test.Option;
        EXPECT_EQ(Options(), test.Shown) << test.Option;
        // The slot is looked at only when something is shown, since otherwise it says nothing
        // about this case.
        EXPECT_TRUE(!test.Shown || panel().GetEventChoice()[0].EntryID == test.Option) << "the choice comes first";
    }
    TakePictures("EventResolution");
    // Three pages need two turns, and the button to go on may appear only after the second.
    panel().SetupBattleEventResolution(event, 1, {1});
    driver.Wait(1);
    TurnPage();
    EXPECT_FALSE(CanLeave());
    TurnPage();
    EXPECT_TRUE(CanLeave());
    driver.Tap("繼續");
    EXPECT_EQ(manager().calls, std::vector<std::string>{"ClientActionExecuteSwitch"});
}

TEST_F(EventPanel, ADebtLeavesTwoWaysOut) {
    network.serverData.SetPlayerItems({});
    UIDebtCrisis::Instance->StartLatePaymentPanel();
    driver.Wait(0.5f);
    TakePictures("DebtCrisis");
    // The crisis can't be dismissed; one of its ways out has to be taken.
    driver.Back();
    EXPECT_TRUE(UIDebtCrisis::Instance->IsPanelShown());
    player.CharData->Expenses = {{1, 800}};
    // With a bill of 800, Reach must find nothing to tap at 799 and the button at 800.
    for (const int cash : {799, 800}) {
        player.CharData->SetCash(cash);
        UIDebtCrisis::Instance->RefreshDebCrisisOptions();
        driver.Frames(2);
        EXPECT_EQ(driver.Reach("用現金繳付") != nullptr, cash == 800) << cash;
    }
    driver.Tap("放棄人生");
    EXPECT_FALSE(UIDebtCrisis::Instance->IsPanelShown());
}

}  // namespace
}  // namespace sorvane
