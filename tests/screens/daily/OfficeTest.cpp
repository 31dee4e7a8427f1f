/*
 * Walks through the working day and the evening at home: the buttons of both scenes, the list of
 * choices they open, home improvement and romance. A test usually changes the character first,
 * then starts a screen, because the screens read the character when they open, and finally taps or
 * clicks and looks at the actions the session would send. Most choices share the one
 * UIActionChoice screen, so tests that open it repeatedly close it in between. Stamina, money,
 * limits and unlocking are checked on both sides of their boundary.
 */
#include <gtest/gtest.h>

#include "../../ui/Pictures.h"
#include "../Stage.h"
#include "engine/Button.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/Layouts.h"
#include "layouts/Daily/ActionButton.h"
#include "layouts/Daily/ActionChoice.h"
#include "layouts/Daily/FurnitureTab.h"
#include "layouts/Daily/Home.h"
#include "layouts/Daily/HomeImprovement.h"
#include "layouts/Daily/Office.h"
#include "layouts/Daily/Romance.h"
#include "layouts/Daily/RomanceEntry.h"
#include "layouts/Daily/SceneTag.h"
#include "layouts/UIPrefabs/ActionEntry.h"
#include "layouts/UIPrefabs/CompanyTab.h"
#include "model/CompanyData.h"
#include "model/ExpenseData.h"
#include "model/GameValues.h"
#include "model/HomeItemData.h"
#include "model/QuestData.h"
#include "model/RomanceTargetData.h"
#include "model/WorkHardAction.h"
#include "screens/daily/UIActionChoice.h"
#include "screens/daily/UIHomeImprovement.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/daily/UIOfficeScene.h"
#include "screens/daily/UIRomance.h"
#include "screens/menu/UIStartMenu.h"
#include "simulation/Selections.h"
#include "ui/UIFunctionJobs.h"

namespace sorvane {

using layouts::Daily::ActionButton, layouts::Daily::ActionChoice, layouts::Daily::Home, layouts::Daily::HomeImprovement,
    layouts::Daily::Office, layouts::Daily::Romance, layouts::Daily::RomanceEntry, layouts::Daily::SceneTag,
    layouts::UIPrefabs::ActionEntry, layouts::UIPrefabs::CompanyTab, layouts::Daily::FurnitureTab;

namespace {

struct Daily : testing::Test, GameStage {
    Daily()
        : GameStage([](SceneInitializer& scene) {
              scene.AddScreen<UIStartMenu>("Menu/StartMenu");
              scene.AddScreen<UIOfficeScene>("Daily/Office");
              scene.AddScreen<UIHomeScene>("Daily/Home");
              scene.AddScreen<UIActionChoice>("Daily/ActionChoice");
              scene.AddScreen<UIHomeImprovement>("Daily/HomeImprovement");
              scene.AddScreen<UIRomance>("Daily/Romance");
          }) {}
    CharData& character() { return *player.CharData; }
    // Those that can be tapped, by the number of their place.
    static std::string Usable(const SceneObject& buttons) {
        std::string usable;
        // Each usable button adds its place as one digit, so "0127" means the first three and the
        // eighth. This reads clearly only for up to ten buttons, and each child must carry a
        // UIElement.
        for (int i = 0; i < buttons.ChildCount(); ++i)
            if ((*buttons.Child(i)->Get<UIElement>())[ActionButton::Button].Interactable()) usable += std::to_string(i);
        return usable;
    }
    std::vector<GameAction>& Sent() { return player.GameSession->AwaitSyncActions; }
};

TEST_F(Daily, AnActionIsChosenAndSent) {
    UIOfficeScene::Instance->StartOfficeScene();
    driver.Wait(2);
    EXPECT_TRUE(driver.Sees("旺記貿易行"));
    TakePictures("Office");
    // The place is measured before the first tap, so the second lands on the same spot even though
    // the choice page is already opening over the button.
    const Vector2 button = UIOfficeScene::Instance->GetWorkHard().Object().PageRect().Center();
    for (int i = 0; i < 2; ++i) driver.Tap(button);  // in haste
    driver.Wait(0.8f);
    TakePictures("WorkHard");
    ASSERT_FALSE(UIActionChoice::Instance->GetActiveChoice().empty()) << testing::PrintToString(errors);
    const std::string& effect = (*UIActionChoice::Instance->GetActiveChoice().front())[ActionEntry::Effect].Text();
    // The two checks together demand a plus, then the colour tag, then a minus. A find without
    // result gives the largest size_t, so a missing plus or a missing tag fails as well.
    EXPECT_LT(effect.find('+'), effect.find("<color=")) << "a gain isn't red: " << effect;
    EXPECT_LT(effect.find("<color="), effect.find('-'));
    driver.TapButton(*UIActionChoice::Instance->GetActiveChoice().front());
    // The hasty second tap must not have chosen anything, so the one action here belongs to the
    // tap on the row.
    ASSERT_EQ(Sent().size(), 1u);
    EXPECT_EQ(Sent()[0].ActionType, ActionType::WorkHard);
    EXPECT_TRUE(UIOfficeScene::IsOfficeSceneActive());
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Daily, EachButtonOpensWhatItsSignSays) {
    // High enough to unlock all the buttons visited below, whose limits are tested in
    // WhatIsLockedOpensAtItsTime.
    character().DayElapsed = 60;
    character().Veterancy = 60;
    character().JobRank = 5;
    const struct {
        Slot<UIElement> Button;
        const char* Title;
        bool IsNewEachMonth = false;
    } ways[] = {{Office::WorkHardButton, "認真工作"},        {Office::SlackOffButton, "休閒娛樂"},
                {Office::SocializeButton, "同事聯誼"},       {Office::MeditationButton, "冥想練武"},
                {Office::TakeLeaveButton, "請假離開"},       {Office::QuestButton, "QuestChallenge", true},
                {Office::JobChangeButton, "JobChange", true}};
    // Starts the scene again before looking, so that the mark reflects what the character has seen
    // up to now.
    const auto isNew = [](Slot<UIElement> button) {
        UIOfficeScene::Instance->StartOfficeScene();
        return UIOfficeScene::Instance->Panel[button][ActionButton::New].Object().Shown();
    };
    for (const auto& way : ways) {
        SCOPED_TRACE(way.Title);
        EXPECT_TRUE(!way.IsNewEachMonth || isNew(way.Button));
        UIOfficeScene::Instance->StartOfficeScene();
        driver.Wait(2);
        driver.Tap(UIOfficeScene::Instance->Panel[way.Button][ActionButton::Button].Object());
        driver.Wait(0.8f);
        EXPECT_EQ(UIActionChoice::Instance->Panel[ActionChoice::Title].Text(), Localization::Get(way.Title));
        // Compares addresses: only the first entry of the table, working hard, shows the part for
        // work. The loop must therefore take its entries by reference, because a copy would never
        // have the address of the array.
        EXPECT_EQ(UIActionChoice::Instance->Panel[ActionChoice::WorkPart].Shown(), &way == ways);
        EXPECT_EQ(UIActionChoice::Instance->Panel[ActionChoice::MonthlyPart].Shown(), way.IsNewEachMonth);
        driver.Back();
        driver.Wait(0.5f);
        // Opening the page and going back is enough to remove the mark, even if nothing was
        // chosen.
        EXPECT_FALSE(way.IsNewEachMonth && isNew(way.Button)) << "he has seen it";
    }
}

TEST_F(Daily, AQuickPlayerChoosesAnotherKindAtOnce) {
    UIOfficeScene::Instance->StartOfficeScene();
    const UIActionChoice& choice = *UIActionChoice::Instance;
    UIActionChoice::Instance->StartSlackOffActionPanel();
    driver.Wait(0.5f);
    driver.Back();
    // The office button must be within reach again in a quarter of a second. A page that has faded
    // but still catches taps would fail this.
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("同事聯誼"); }, 0.25f)) << "as soon as the page has faded";

    UIActionChoice::Instance->StartSlackOffActionPanel();
    driver.Wait(0.5f);
    driver.Back();
    // A tenth of a second falls in the middle of the fade. The next kind opens on the same screen
    // object, so the end of the old fade must not hide the new page.
    driver.Wait(0.1f);
    UIActionChoice::Instance->StartSocializeActionPanel();
    driver.Wait(1);
    EXPECT_TRUE(choice.IsPanelShown()) << "the page before doesn't take this one along";
    EXPECT_FALSE(choice.GetActiveChoice().empty());
}

TEST_F(Daily, TheBackKeyAsksBeforeItLeaves) {
    UIOfficeScene::Instance->StartOfficeScene();
    driver.Frames();
    driver.Back();
    // The back key alone only opens the question; returning to the menu takes this second tap.
    driver.TapButton(*Confirmation::Instance->Panel);
    EXPECT_EQ(manager().calls, std::vector<std::string>{"ForceReturnStartMenu"});
}

TEST_F(Daily, WhatIsLockedOpensAtItsTime) {
    // Each string lists the places Usable finds. From day 14 to 15 the office gains 3, 4 and 6,
    // and a step later 5; at home 1 and 4 come only with the last row. Day, renown and rank rise
    // together, so the table shows when a button opens but not which of the three opened it.
    const struct {
        int Day, Veterancy, JobRank;
        const char *Office, *Home;
    } cases[] = {
        {14, 4, 1, "0127", "02367"}, {15, 5, 2, "0123467", "02367"}, {29, 29, 3, "01234567", "02367"}, {30, 30, 3, "01234567", "0123467"}};
    for (const auto& test : cases) {
        character().DayElapsed = test.Day;
        character().Veterancy = test.Veterancy;
        character().JobRank = test.JobRank;
        UIOfficeScene::Instance->StartOfficeScene();
        EXPECT_EQ(Usable(UIOfficeScene::Instance->Panel[Office::Buttons]), test.Office) << test.Day;
        // Closes the office before the home scene starts, so that neither lies over the other or
        // lingers into the next case.
        UIOfficeScene::Instance->ForceQuit();
        UIHomeScene::Instance->StartHomeScene();
        EXPECT_EQ(Usable(UIHomeScene::Instance->Panel[Home::Buttons]), test.Home) << test.Day;
        UIHomeScene::Instance->ForceQuit();
    }
}

TEST_F(Daily, TheSignTellsTheJobOfToday) {
    UIOfficeScene::Instance->StartOfficeScene();
    const Label& sign = UIOfficeScene::Instance->Panel[Office::Sign][SceneTag::Place];
    for (const CompanyData* company : GameData::Instance()->GetCompanyFullList()) {
        character().CompanyID = company->CompanyID;
        // The sign must follow the job without the scene being started again.
        UIOfficeScene::Instance->RefreshOfficeJob(character());
        EXPECT_EQ(sign.Text(), company->CompanyName);
    }
}

TEST_F(Daily, ForcedLabourAndAnEarlierTryLockTheLeave) {
    // Late enough that the leave isn't locked by the calendar; only the reasons set below can lock
    // it.
    character().DayElapsed = 20;
    UIOfficeScene::Instance->StartOfficeScene();
    const UIElement& leave = UIOfficeScene::Instance->Panel[Office::TakeLeaveButton];
    // Works on a copy, because UpdateTakeLeaveLock takes the character as an argument and the
    // player's own one stays as it was.
    CharData worker = character();
    // Empty when the leave can be taken, otherwise the days written on the button.
    const auto days = [&] {
        UIOfficeScene::UpdateTakeLeaveLock(worker);
        return leave[ActionButton::Button].Interactable() ? "" : leave[ActionButton::DaysLeft].Text();
    };
    EXPECT_EQ(days(), "");
    worker.AttemptedTakeLeave = true;
    EXPECT_EQ(days(), "1日");
    // The lock has no status with a duration behind it yet, so a single day is shown.
    worker.LabourLock = LabourStatus::ForceWork;
    EXPECT_EQ(days(), "1日");
    CharStatusEntry status;
    status.TurnRemain = 3;
    status.LabourLock = LabourStatus::ForceWork;
    // An empty status comes first, so the days must be taken from the entry that holds the lock
    // and not just from the first one.
    worker.CharStatus = {{}, status};
    EXPECT_EQ(days(), "3日");
    // A negative count stands for a status without end. It must not appear as a number of days, so
    // the button falls back to one.
    worker.CharStatus[1].TurnRemain = -1;
    EXPECT_EQ(days(), "1日") << "it never runs out";
}

TEST_F(Daily, TodaysChoicesComeFirstThenOthersThenWhatIsLocked) {
    // Leaves a single choice for today, which is why exactly one 't' is expected below.
    character().ActionSelection[ActionType::Slackoff] = {character().ActionSelection[ActionType::Slackoff].front()};
    UIActionChoice::Instance->StartSlackOffActionPanel();
    driver.Wait(0.5f);
    TakePictures("SlackOff");
    // Writes the list as letters: '-' for a divider, which has no UIElement, 't' for what can be
    // taken today, 'l' for what is locked and 'o' for the others.
    std::string order;
    for (const SceneObject* row : UIActionChoice::Instance->Panel[ActionChoice::List].Children()) {
        if (!row->Shown()) continue;
        const UIElement* tab = row->Get<UIElement>();
        order += !tab ? '-' : (*tab)[ActionEntry::Button].Interactable() ? 't' : (*tab)[ActionEntry::Lock].Object().Shown() ? 'l' : 'o';
    }
    EXPECT_TRUE(order.starts_with("t-")) << order;
    EXPECT_EQ(std::ranges::count(order, 't'), 1) << order;
    const size_t locked = order.find('l');
    // In "t-ooll" the last 'o' is at 3 and the first 'l' at 4, so 4 < 5 holds. Adding 1 turns npos
    // into 0: without any 'o' the check passes, but without any 'l' it fails, so the list must
    // contain something locked.
    EXPECT_LT(order.rfind('o') + 1, locked + 1) << order;

    const auto isNew = [] { return (*UIActionChoice::Instance->GetActiveChoice().front())[ActionEntry::New].Shown(); };
    EXPECT_TRUE(isNew());
    driver.TapButton(*UIActionChoice::Instance->GetActiveChoice().front());
    driver.Wait(0.5f);
    UIActionChoice::Instance->StartSlackOffActionPanel();
    EXPECT_FALSE(isNew()) << "who has taken it knows it";
}

TEST_F(Daily, OthersAreOfferedWhileThereAreSome) {
    // Creativity adds choices to the first one, a slot for each full factor. For 4 slots it is
    // raised by 3 factors.
    const auto open = [&](size_t slots) {
        character().TempCreativity = static_cast<int>(slots - 1) * GameValues::GeneralActionSelectionAccountAbilityFactor;
        UIActionChoice::Instance->StartSlackOffActionPanel();
        return UIActionChoice::Instance->Panel[ActionChoice::RefreshDivider].Shown();
    };
    // With one slot fewer than there are valid actions, something is left to draw and the divider
    // for new choices appears. With as many slots as actions nothing is left, and it must go.
    const size_t valid = GameSystem::GetActionOption(*GameData::Instance(), character(), ActionType::Slackoff).size();
    ASSERT_GT(valid, 1u);
    EXPECT_TRUE(open(valid - 1));
    EXPECT_FALSE(open(valid)) << "all are there today";
}

TEST_F(Daily, EachChanceCountsWhatTalentsAddToIt) {
    UIActionChoice& choice = *UIActionChoice::Instance;
    // Pairs the method that opens each kind with the talent that should raise its chance. Pointers
    // to members let the same steps run for each pair, and a screen that used the talent of
    // another kind would show no change.
    const std::pair<void (UIActionChoice::*)(), float TalentMods::*> kinds[] = {
        {&UIActionChoice::StartSlackOffActionPanel, &TalentMods::SlackOffSuccessMod},
        {&UIActionChoice::StartSocializeActionPanel, &TalentMods::SocializeSuccessMod},
        {&UIActionChoice::StartOfficeMeditationPanel, &TalentMods::MediationSuccessMod},
        {&UIActionChoice::StartOfficeTakeLeavePanel, &TalentMods::TakeLeaveSuccessMod},
        {&UIActionChoice::StartLeisureActionPanel, &TalentMods::LeisureSuccessMod},
        {&UIActionChoice::StartWorkActionPanel, &TalentMods::HardLabourSuccessMod},
    };
    // Opens the page, reads the chance of the first row and closes the page again, so that the
    // next call builds the rows anew.
    const auto chance = [&](auto start) {
        (choice.*start)();
        driver.Wait(0.5f);
        const std::string text = (*choice.GetActiveChoice().front())[ActionEntry::Chance].Text();
        choice.ForceQuit();
        // The number follows the first tag, and stoi stops at the percent sign. If there is no
        // '>', npos + 1 is 0 and the text is read from its beginning.
        return std::stoi(text.substr(text.find('>') + 1));
    };
    // The talent for hard labour concerns only work of that type, so the choice for today is
    // narrowed down to one such action before its page is opened.
    for (const auto& [id, work] : *GameData::Instance()->WorkHardActions)
        if (work->ActionType == WorkActionType::HardLabour) character().ActionSelection[ActionType::WorkHard] = {id};
    for (const auto& [start, mod] : kinds) {
        const int before = chance(start);
        // The difference is exactly 7 only as long as the result stays below the upper limit,
        // which the next test examines.
        character().TalentMods.*mod += 7;
        EXPECT_EQ(chance(start), before + 7) << choice.Panel[ActionChoice::Title].Text();
    }
}

TEST_F(Daily, AChanceIsNeverLessThanNoneOrMoreThanCertain) {
    // The modifiers lie far outside the range, so whatever the base chance is, the result has to
    // be cut off. The '>' in front matters: "0%" alone would also be found in "100%".
    for (const auto& [mod, shown] : {std::pair{-300.f, "0%"}, {300.f, "100%"}}) {
        character().TalentMods.SlackOffSuccessMod = mod;
        UIActionChoice::Instance->StartSlackOffActionPanel();
        const std::string chance = (*UIActionChoice::Instance->GetActiveChoice().front())[ActionEntry::Chance].Text();
        EXPECT_NE(chance.find(std::string(">") + shown), std::string::npos) << chance;
        UIActionChoice::Instance->ForceQuit();

        // A copy, so the extreme rate doesn't remain in the tables.
        CompanyData company = *GameData::Instance()->GetCompanyFullList().front();
        company.ApplicationSuccessRate = static_cast<int>(mod);
        // Builds a single job tab straight from its layout, without the page around it. No screen
        // owns it, so it is destroyed by hand at the end of each pass.
        UIElement& offer = *TheEngine().Layouts.Load("UIPrefabs/CompanyTab")->Build(TheEngine().Page()).Get<UIElement>();
        UIFunction::SetupJobApplicationTab(offer, company, character().JobRank, character().JobRank, 0, {});
        EXPECT_NE(offer[CompanyTab::Chance].Text().find(std::string(">") + shown), std::string::npos) << offer[CompanyTab::Chance].Text();
        offer.Object().Destroy();
    }
}

// A status of the same morning may ask for more than the draw did.
TEST_F(Daily, WhatTheMorningHasDrawnCanBeTaken) {
    const std::vector<int> valid = GameSystem::GetActionOption(*GameData::Instance(), character(), ActionType::Slackoff);
    int locked = 0;
    // Looks for an action the character doesn't qualify for at the moment. If there are several,
    // the last one found is used.
    for (const auto& [id, action] : *GameData::Instance()->SlackOffActions)
        if (std::ranges::find(valid, id) == valid.end()) locked = id;
    ASSERT_GT(locked, 0);
    // Places it among today's draws although it isn't valid now. A draw counts for more than the
    // conditions, so it must look open and be accepted.
    character().ActionSelection[ActionType::Slackoff] = {locked};
    UIActionChoice::Instance->StartSlackOffActionPanel();
    driver.Wait(0.5f);
    ASSERT_EQ(UIActionChoice::Instance->GetActiveChoice().size(), 1u);
    EXPECT_FALSE((*UIActionChoice::Instance->GetActiveChoice().front())[ActionEntry::Shade].Shown()) << "it looks open too";
    driver.TapButton(*UIActionChoice::Instance->GetActiveChoice().front());
    ASSERT_EQ(Sent().size(), 1u);
    EXPECT_EQ(Sent()[0].Value1, locked);
}

TEST_F(Daily, OtherChoicesCostMoreEachTimeUpToALimit) {
    // Price and request go together: from 1 to 6 the price equals the count, while at 0 and at 7
    // there is neither a price nor a request.
    const struct {
        int Count;
        const char* Price;
        size_t Sent;
    } cases[] = {{0, "", 0}, {1, "1", 1}, {6, "6", 1}, {7, "", 0}};
    for (const auto& test : cases) {
        character().ActionChoiceRefreshCount = test.Count;
        UIActionChoice::Instance->StartSlackOffActionPanel();
        driver.Wait(0.5f);
        EXPECT_EQ(UIActionChoice::Instance->Panel[ActionChoice::Price].Text(), test.Price);
        // Without this the request of an earlier case would be counted again, or would hold back
        // the new one.
        Sent().clear();
        manager().DropRequests();
        UIActionChoice::Instance->Panel->OnClick(ActionChoice::Refresh);
        EXPECT_EQ(Sent().size(), test.Sent) << test.Count;
        UIActionChoice::Instance->ForceQuit();
    }
}

TEST_F(Daily, WithoutStaminaNothingIsSent) {
    const auto sendsWith = [&](int stamina, const std::function<void()>& choose) {
        // The same measure as in the game, a minute a point up to 100, less half a minute. For 2
        // stamina it is 98 * 60 - 30 = 5850 seconds until full.
        network.serverData.playerInfo.PLY_FullStaminaTime =
            network.GetServerTimeAction() + TimeSpan::FromSeconds((100 - stamina) * 60 - 30);
        UIActionChoice::Instance->StartSlackOffActionPanel();
        driver.Wait(0.5f);
        // Cleared after the page is open, so that only the choice itself is measured.
        Sent().clear();
        manager().DropRequests();
        choose();
        UIActionChoice::Instance->ForceQuit();
        return !Sent().empty();
    };
    const auto refresh = [] { UIActionChoice::Instance->Panel->OnClick(ActionChoice::Refresh); };
    const auto take = [] { UIActionChoice::Instance->GetActiveChoice().front()->OnClick(ActionEntry::Open); };
    // At this count new choices cost 3, so 2 stamina fails and 3 is enough. Taking an action costs
    // 1.
    character().ActionChoiceRefreshCount = 3;
    EXPECT_FALSE(sendsWith(2, refresh));
    EXPECT_TRUE(sendsWith(3, refresh));
    EXPECT_FALSE(sendsWith(0, take));
    EXPECT_TRUE(sendsWith(1, take));
}

TEST_F(Daily, TwoQuestsAreTheMost) {
    const auto& quests = *GameData::Instance()->QuestDict;
    const int first = (*quests.begin()).first;
    // The unknown quest is left out, so a single offer remains.
    character().QuestSelection = {first, 999999};
    // Two quests under way reach the limit. Both began on day 0, so on day 3 the time limit less 3
    // days is left, which is the number looked for below.
    character().OngoingQuest = {{first, 0, {}}, {first, 0, {}}};
    character().SetExp(100000);
    character().DayElapsed = 3;
    UIActionChoice::Instance->StartOfficeChallenge();
    driver.Wait(0.5f);
    TakePictures("Quests");
    EXPECT_TRUE(driver.Sees(std::to_string((*quests.begin()).second->QuestTimeLimit - 3) + "天")) << "of those that are under way";
    const auto offered = UIActionChoice::Instance->GetActiveChoice();
    ASSERT_EQ(offered.size(), 1u);
    driver.TapButton(*offered[0]);
    EXPECT_TRUE(Sent().empty());
    // The page isn't opened again from here on. The same row must obey the new number of quests
    // and the new experience, so both are checked when it is tapped.
    character().OngoingQuest.pop_back();
    const int price = (*quests.begin()).second->ExpCost;
    // One point below the price sends nothing and the exact price sends the quest. The bool
    // compares as 0 or 1 with the number of actions.
    for (const int exp : {price - 1, price}) {
        character().SetExp(exp);
        driver.TapButton(*offered[0]);
        ASSERT_EQ(Sent().size(), exp == price) << exp;
    }
    EXPECT_EQ(Sent()[0].Value1, first);
}

TEST_F(Daily, OffersOfOtherCompaniesCompareWithTodaysJob) {
    const GameData& tables = *GameData::Instance();
    const CompanyData* other = nullptr;
    // Requires a minimum rank above 0, so that the character can be given a rank at which this
    // company takes people in.
    for (const CompanyData* company : tables.GetCompanyFullList())
        if (company->CompanyID != character().CompanyID && company->EntryJobRankMin > 0) other = company;
    ASSERT_TRUE(other);
    character().JobRank = other->EntryJobRankMin;
    // The character's own company, another one and an unknown one. The last is dropped, so two
    // rows remain and the other company is the second.
    character().JobChangeSelections = {{character().CompanyID, 2}, {other->CompanyID, other->EntryJobRankMin}, {999999, 1}};
    const auto open = [&] {
        UIActionChoice::Instance->StartCareerSwitchPanel();
        driver.Wait(0.5f);
        std::vector<UIElement*> jobs;
        for (const SceneObject* row : UIActionChoice::Instance->Panel[ActionChoice::List].Children())
            if (row->Shown() && row->Get<UIElement>()) jobs.push_back(row->Get<UIElement>());
        return jobs;
    };
    const auto jobs = open();
    TakePictures("Jobs");
    ASSERT_EQ(jobs.size(), 2u);
    EXPECT_EQ(jobs[1]->EntryID, other->CompanyID);
    EXPECT_GT(jobs[1]->FloatValue, 0) << "there is a chance";
    // The row keeps its chance in FloatValue, and the click reads it from there. Setting it by
    // hand tests the refusal at 0 without looking for a company that offers none.
    jobs[1]->FloatValue = 0;
    jobs[1]->OnClick(CompanyTab::Apply);
    EXPECT_TRUE(Sent().empty());
    jobs[1]->FloatValue = 20;
    jobs[1]->OnClick(CompanyTab::Apply);
    ASSERT_EQ(Sent().size(), 1u);
    EXPECT_EQ(Sent()[0].Value2, other->EntryJobRankMin);
    // Only the request under way is dropped, since what follows looks at the rows and no longer at
    // what was sent.
    manager().DropRequests();
    // One rank above the highest this company hires for, so its offer disappears and only the
    // character's own company is left.
    character().JobRank = other->EntryJobRankMax + 1;
    EXPECT_EQ(open().size(), 1u) << "no way back down";
}

TEST_F(Daily, AHomeItemNeedsMoneyAndRoom) {
    constexpr int house = 11;
    character().HomeItems = {{house, 1}};
    // Usage equals capacity, so no room is left for anything that needs some.
    character().HomeItemCap = character().HomeItemUsage = 5;
    UIHomeImprovement::Instance->StartHomeImprovementPanel();
    driver.Wait(0.5f);
    SceneObject& furniture = UIHomeImprovement::Instance->Panel[HomeImprovement::Furniture];
    driver.Tap(*furniture.Child(0));
    driver.Wait(0.5f);
    TakePictures("HomeImprovement");
    // Unfolding the last row makes it taller than the space below it. The list must scroll until
    // the lower edge of the row is inside the visible part.
    const SceneObject& last = *furniture.Child(furniture.ChildCount() - 1);
    driver.Tap(last);
    driver.Wait(0.5f);
    EXPECT_GE(last.PageRect().y, furniture.Parent()->PageRect().y) << "its price and the button to buy it are in sight";
    // Clicks the buy button of an item in either list and returns how many actions that sent. The
    // comma runs the click first and then reads the size. A 9 means that the item has no row, so
    // it can't be mistaken for a refusal.
    const auto buy = [&](int id, int cash) {
        character().SetCash(cash);
        Sent().clear();
        manager().DropRequests();
        for (const auto list : {HomeImprovement::Furniture, HomeImprovement::Accessories})
            for (const SceneObject* row : UIHomeImprovement::Instance->Panel[list].Children())
                if (row->Get<UIElement>()->EntryID == id) return row->Get<UIElement>()->OnClick(FurnitureTab::Buy), Sent().size();
        return size_t{9};
    };
    int other = 0;
    for (const auto& [id, item] : *GameData::Instance()->HomeItemDict)
        if (id != house) other = id;
    // The other item fails first for lack of money and then, with plenty of it, for lack of room.
    // The house passes with the same money, so a full home doesn't stop it.
    EXPECT_EQ(buy(other, 0), 0u);
    EXPECT_EQ(buy(other, 10'000'000), 0u);
    EXPECT_EQ(buy(house, 0), 0u);
    EXPECT_EQ(buy(house, 10'000'000), 1u);
    EXPECT_EQ(Sent()[0].Value2, 1);
    manager().DropRequests();

    // What makes the bills of all months dearer says so: the room by its rent, all else by living costs.
    const auto upkeep = [](SceneObject& list) { return (*list.Child(0)->Get<UIElement>())[FurnitureTab::Upkeep].Text(); };
    EXPECT_EQ(upkeep(UIHomeImprovement::Instance->Panel[HomeImprovement::Furniture]),
              Localization::Format("HomeImprovement_Upkeep", {"200"}));
    EXPECT_EQ(upkeep(UIHomeImprovement::Instance->Panel[HomeImprovement::Accessories]),
              Localization::Format("HomeImprovement_Upkeep", {"50"}));

    // Its instalments come on top.
    const HomeItemData& home = *GameData::Instance()->GetHomeItemByID(house);
    // Finds the first level that is paid by the month instead of relying on a fixed one.
    const auto mortgaged = std::ranges::find_if(home.LevelData, [](const HomeItemLevel& level) { return level.MonthlyPaymentID > 0; });
    // Levels count from 1 and LevelData from 0, so the index of a level is also the level before
    // it. If the mortgage is at index 2, the character owns level 2 and is offered the third,
    // which is the mortgaged one.
    character().HomeItems = {{house, static_cast<int>(mortgaged - home.LevelData.begin())}};
    UIHomeImprovement::Instance->StartHomeImprovementPanel();
    driver.Wait(0.5f);
    const ExpenseData& instalment = *GameData::Instance()->GetExpenseData(mortgaged->MonthlyPaymentID);
    const UIElement& flat = *UIHomeImprovement::Instance->Panel[HomeImprovement::Furniture].Child(0)->Get<UIElement>();
    // The text must name the price, the amount of one instalment and how many there are, taken
    // from the level and from its expense.
    EXPECT_EQ(flat[FurnitureTab::BuyPrice].Text(),
              Localization::Format("InstallmentPay", {std::to_string(mortgaged->ItemCost), std::to_string(instalment.PaymentAmount),
                                                      std::to_string(instalment.PayCount)}));
    // Closes and reopens the page and unfolds the first row, so that each picture starts from the
    // same state.
    TakePictures("HomeMortgage", [this] {
        driver.Back();
        UIHomeImprovement::Instance->StartHomeImprovementPanel();
        UIHomeImprovement::Instance->Panel[HomeImprovement::Furniture].Child(0)->Get<UIElement>()->OnClick(FurnitureTab::Open);
    });
}

TEST_F(Daily, ThoseWhomTheCharacterHasMetComeFirst) {
    const auto targets = GameData::Instance()->GetRomanceTargetFullList();
    ASSERT_GE(targets.size(), 2u);
    // The target chosen is the last in the tables, so it can be first on the page only because the
    // character has met them.
    character().RomanceProgress = {{targets.back()->CharID, 45}};
    UIRomance::Instance->StartRomancePanel();
    driver.Wait(0.5f);
    TakePictures("Romance", [this] { driver.Back(), UIRomance::Instance->StartRomancePanel(); });
    const SceneObject& list = UIRomance::Instance->Panel[Romance::List];
    const UIElement& met = *list.Child(0)->Get<UIElement>();
    EXPECT_EQ(met.EntryID, targets.back()->CharID);
    EXPECT_EQ(met[RomanceEntry::Affection].Text(), "好感度: 45%");
    // Only one has been met, so the divider must follow directly as the second child. Comparing
    // addresses makes sure it is the divider itself.
    EXPECT_EQ(list.Child(1), &UIRomance::Instance->Panel[Romance::NotMetDivider]);
    met[RomanceEntry::Button].Click();
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Sees("食檸檬"));
}

TEST_F(Daily, TheHomeShowsWhoLivesThere) {
    character().HomeItems = {{11, 1}};
    UIHomeScene::Instance->StartHomeScene();
    driver.Wait(2);
    TakePictures("Home");
    EXPECT_FALSE(UIHomeScene::Instance->Panel[Home::Sign][SceneTag::Title].Text().empty());
}

}  // namespace
}  // namespace sorvane
