// How a character of the whole game gets on, and that it is still so after the next start.

#include "Days.h"
#include "Deals.h"
#include "engine/Button.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/GameManagerChoices.h"
#include "game/GameManagerEvents.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerItems.h"
#include "game/GameManagerSession.h"
#include "game/GameManagerStamina.h"
#include "layouts/Characters/CombatTraining.h"
#include "layouts/Characters/SkillDetail.h"
#include "layouts/Characters/TalentSelector.h"
#include "layouts/Common/MultiScenePanel.h"
#include "layouts/Daily/ActionChoice.h"
#include "layouts/Daily/BookEntry.h"
#include "layouts/Daily/BookReading.h"
#include "layouts/Daily/FurnitureTab.h"
#include "layouts/Daily/Home.h"
#include "layouts/Daily/HomeImprovement.h"
#include "layouts/Daily/QuestEntry.h"
#include "layouts/Daily/SceneTag.h"
#include "layouts/Daily/Tournament.h"
#include "layouts/Daily/TournamentTab.h"
#include "layouts/Menu/CharDetail.h"
#include "layouts/Menu/CharSelect.h"
#include "layouts/Store/CharUpgrade.h"
#include "layouts/Store/UpgradeConfirm.h"
#include "layouts/UIPrefabs/CombatSkillBlock.h"
#include "layouts/UIPrefabs/TalentTab.h"
#include "localserver/Player.h"
#include "model/CharTemplate.h"
#include "model/GameValues.h"
#include "model/HomeItemData.h"
#include "screens/characters/UICombatTraining.h"
#include "screens/characters/UITalentSelector.h"
#include "screens/common/UIMultiScenePanel.h"
#include "screens/daily/UIBookReading.h"
#include "screens/daily/UIHomeImprovement.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/daily/UITournament.h"
#include "screens/menu/UIStartMenuCharSelect.h"
#include "screens/store/UICharUpgrade.h"
#include "screens/store/UIGameStore.h"
#include "screens/store/UIItemInventory.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/SceneController.h"

namespace sorvane {

using layouts::Characters::CombatTraining, layouts::Store::UpgradeConfirm, layouts::Store::CharUpgrade, layouts::Characters::TalentSelector,
    layouts::UIPrefabs::TalentTab, layouts::Daily::ActionChoice, layouts::Daily::QuestEntry, layouts::Daily::FurnitureTab,
    layouts::Daily::HomeImprovement, layouts::Common::MultiScenePanel, layouts::Menu::CharSelect, layouts::Menu::CharDetail,
    layouts::Daily::BookEntry, layouts::Daily::BookReading, layouts::Daily::Home, layouts::Daily::Tournament, layouts::Daily::TournamentTab,
    layouts::Characters::SkillDetail, layouts::UIPrefabs::CombatSkillBlock, layouts::Daily::SceneTag;

namespace {

// Each test starts from a saved account: Enter puts things in the bag on the server, ComeBack
// starts the game again and loads the character, and StayAtHome adds a day off. What a test reads
// after another ComeBack has therefore come through a new log-in and not from the memory of the
// last run.
struct Growth : DaysOfPlay {
    static ServerData& Data() { return NetworkManager::Instance->serverData; }

    // The hundredth day, with one of each of these in the bag.
    void Enter(const std::vector<int>& things) {
        // The log-in has to be through before the change below, because ChangePlayer needs the
        // player's id, and that comes with the server's data.
        LogInWith("HUNDREDDAYS");
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 30));
        // The things go into the server's record, of which the running game hears nothing. Only
        // the restart in ComeBack brings them into its bag. Each comes with an amount of 1, which
        // Use relies on.
        server.ChangePlayer(Data().playerInfo.PLY_ID, [&](localserver::Player& player) {
            for (const int thing : things) player.Items.push_back({.PLY_ID = player.ID(), .ITM_ItemID = thing, .ITM_ItemAmount = 1});
        });
        ComeBack();
    }
    // Ends when the character can act again, so a caller may open pages at once. A failed
    // ASSERT_TRUE in a helper like this one leaves only the helper; the test that called it runs
    // on.
    void ComeBack() {
        Start();
        driver.Tap("開始遊戲");
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 30));
        // Skips the roster and loads the first character of the account directly, so the tests
        // that use this helper are about that one.
        GameManagerFlow::Instance->StartLoadGame(Data().PlayerCharacters.front().PCR_ID);
        ASSERT_TRUE(driver.WaitUntil([&] { return IsFree(); }, 60)) << testing::PrintToString(driver.Texts());
        driver.Wait(1);
    }
    // Goes through the bag's own page and its button. The wait ends when none is left, so the
    // thing must be there exactly once; with two of them the amount would stay at 1 and the
    // expectation would fail.
    void Use(int thing) {
        UIItemInventory::StartRaisingInventory();
        driver.Wait(0.5f);
        UIItemInventory::Instance->SelectItemBySystem(thing);
        driver.Wait(0.5f);
        driver.Tap(UIItemInventory::Instance->GetUseItemButton().Object());
        EXPECT_TRUE(driver.WaitUntil([&] { return GameManagerItems::GetItemAmount(thing) == 0; }))
            << testing::PrintToString(driver.Texts());
        driver.Wait(1);
        // Using a thing may have closed the bag already, so it is left only if it still shows.
        if (UIItemInventory::Instance->IsPanelShown()) UIItemInventory::Instance->ExitItemInventory();
    }
    // A day off, wherever the hundredth one begins.
    void StayAtHome() {
        constexpr int signedBlankPaper = 301;
        Enter({signedBlankPaper});
        // The work button can be reached only at the office, and then the paper is used to get the
        // day off. Without the button the day is taken to be free already, and the paper stays in
        // the bag.
        if (driver.Reach("認真工作")) Use(signedBlankPaper);
        ASSERT_TRUE(driver.WaitUntil([&] { return UIHomeScene::IsHomeSceneActive() && IsFree(); }, 30))
            << testing::PrintToString(driver.Texts());
        driver.Wait(1);
    }
    // For the character whose next one is offered.
    void BuyStar() {
        // The upgrade page must be open before this is called. The question is an element inside
        // that page and not the common Confirmation, which is why it is answered through the
        // page's own slot after half a second.
        UIElement& page = *UICharUpgrade::Instance->Panel;
        page.OnClick(CharUpgrade::StarUp);
        driver.Wait(0.5f);
        page[CharUpgrade::Question].OnClick(UpgradeConfirm::Confirm);
    }
    void EndDay(int day) {
        // The comma runs GoOn on every poll and takes only the comparison as the result. The day
        // must be the one read before the choice: from 100 on, the wait ends at 101 or later.
        ASSERT_TRUE(driver.WaitUntil([&] { return GoOn(), Today().DayElapsed > day; }, 90)) << testing::PrintToString(driver.Texts());
    }
    // Runs after each test of this fixture, so an error that was noted along the way fails a test
    // whose own expectations all held.
    void TearDown() override { EXPECT_EQ(errors, std::vector<std::string>()); }
};

TEST_F(Growth, AThingOfTheBagWorksAtOnce) {
    constexpr int redPacket = 311, worth = 600;
    Enter({redPacket});
    const int cash = Today().Cash();
    Use(redPacket);
    // Use waits only for the thing to leave the bag. The money is awaited by itself, as it need
    // not change in the same frame.
    EXPECT_TRUE(driver.WaitUntil([&] { return Today().Cash() == cash + worth; }));
    ComeBack();
    EXPECT_EQ(Today().Cash(), cash + worth);
    EXPECT_EQ(GameManagerItems::GetItemAmount(redPacket), 0);
}

TEST_F(Growth, ADayOffIsForTraining) {
    StayAtHome();
    driver.TapButton(UIHomeScene::Instance->GetTraining());
    driver.Wait(0.6f);
    UICombatTraining& page = *UICombatTraining::Instance;
    page.GetTabControl().OnClick(CombatTraining::ShowTechniques);
    driver.Wait(0.5f);
    const SceneObject& row = *page.Panel[CombatTraining::Skills].Child(0);
    // All three are read before the training is chosen, since the row and the day are gone
    // afterwards. The row's EntryID is the key into FoundationTechs.
    const int skill = row.Get<UIElement>()->EntryID, level = Today().FoundationTechs[skill], day = Today().DayElapsed;
    driver.Tap(row);
    driver.Wait(0.5f);
    driver.Tap("修練一級");
    // The new level is looked at only after the day has ended, and must then be exactly one
    // higher.
    EndDay(day);
    EXPECT_EQ(Today().FoundationTechs[skill], level + 1);
}

TEST_F(Growth, ADayOffIsForABetterHome) {
    StayAtHome();
    UIHomeImprovement& page = *UIHomeImprovement::Instance;
    page.StartHomeImprovementPanel();
    driver.Wait(0.6f);
    const int day = Today().DayElapsed;
    // Clicks buy on one row after the other until the page closes, which is the sign that
    // something was bought. The id is noted before the click, so after the loop it is that of the
    // row which closed the page; the check at the top of the loop keeps later rows from
    // overwriting it.
    int bought = 0;
    for (const auto list : {HomeImprovement::Furniture, HomeImprovement::Accessories})
        for (const SceneObject* row : page.Panel[list].Children()) {
            if (!page.IsPanelShown()) break;
            bought = row->Get<UIElement>()->EntryID;
            row->Get<UIElement>()->OnClick(FurnitureTab::Buy);
        }
    ASSERT_FALSE(page.IsPanelShown()) << "none that the character can pay and house";
    // Read after the purchase but before the day's end. The expectation below thus says that the
    // level rises with the end of the day, and by one.
    const int level = Today().HomeItems[bought];
    EndDay(day);
    EXPECT_EQ(Today().HomeItems[bought], level + 1);
}

TEST_F(Growth, WhoMovesSeesTheNewHome) {
    StayAtHome();
    // The sprite's name, the level and the expense are kept from before the move, because the
    // checks below compare the home with what it was.
    const UIElement& home = *UIHomeScene::Instance->Panel;
    const HomeItemData& house = *GameData::Instance()->GetHomeItemByID(GameValues::HomeItem_HouseID);
    const int level = Today().HomeItems[house.HomeItemID], day = Today().DayElapsed, expense = GameManagerEvents::GetNextMonthExpense();
    const std::string room = home[Home::Room].Sprite()->Name();
    UIHomeImprovement& page = *UIHomeImprovement::Instance;
    page.StartHomeImprovementPanel();
    driver.Wait(0.6f);
    const auto& offers = page.Panel[HomeImprovement::Furniture].Children();
    // The house is looked up by its id among the furniture, as its place in the list is not fixed.
    // The ASSERT_NE guards the dereference that follows.
    const auto offer = std::ranges::find(offers, house.HomeItemID, [](const SceneObject* row) { return row->Get<UIElement>()->EntryID; });
    ASSERT_NE(offer, offers.end());
    (*offer)->Get<UIElement>()->OnClick(FurnitureTab::Buy);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees(house.GetLevel(level + 1)->LevelName); })) << "the note, or the sign";
    // The same three checks run twice: first on the day of the purchase, then after EndDay. From
    // level 1, for instance, the sign has to bear the name of level 2 both times.
    for (const bool isNextDay : {false, true}) {
        EXPECT_EQ(home[Home::Sign][SceneTag::Place].Text(), house.GetLevel(level + 1)->LevelName);
        EXPECT_NE(home[Home::Room].Sprite()->Name(), room);
        EXPECT_GT(GameManagerEvents::GetNextMonthExpense(), expense) << "the rent";
        if (!isNextDay) EndDay(day);
    }
}

// Each in a day of its own.
TEST_F(Growth, AtHomeThePriceIsWhatThePageSays) {
    const auto cash = [] { return Today().Cash(); };
    const auto of = [](const SceneObject& list, int index) { return list.Child(index)->Get<UIElement>(); };
    // The pause lets a page or a row finish opening before the next step reads from it.
    const auto tap = [this](const Behaviour& widget) {
        driver.Tap(widget.Object());
        driver.Wait(0.6f);
    };
    struct Offer {
        const char* Name;
        Slot<UIElement> Way;
        // A function and not a pointer, because the table below is built before any of the pages
        // is open, and the row is then fetched afresh for every use.
        std::function<UIElement*()> Row;
        std::vector<Slot<Label>> Prices;  // the last one stands on the button
    };
    // A new offer needs the button that leads there from home, a row of its list, and its price
    // labels with the one on the button at the end, since that is the one tapped to pay.
    const Offer offers[] = {
        {"a novel",
         Home::ReadingButton,
         [&] { return of(UIBookReading::Instance->Panel[BookReading::List], 2); },
         {BookEntry::Price, BookEntry::BuyPrice}},
        {"furniture",
         Home::ShoppingButton,
         [&] { return of(UIHomeImprovement::Instance->Panel[HomeImprovement::Furniture], 0); },
         {FurnitureTab::Price, FurnitureTab::BuyPrice}},
        {"a tournament",
         Home::TournamentButton,
         [&] { return of(UITournament::Instance->Panel[Tournament::List], 0); },
         {TournamentTab::Fee}},
    };
    // StayAtHome starts the game again for every offer, so what the last one cost or changed on
    // the screen has no part in the next.
    for (const Offer& offer : offers) {
        StayAtHome();
        const auto open = [&] {
            driver.TapButton(UIHomeScene::Instance->Panel[offer.Way]);
            driver.Wait(0.6f);
            // The slot BookEntry::Name is used for the rows of all three lists, so the three row
            // layouts have to keep a widget that can be tapped in that place.
            tap((*offer.Row())[BookEntry::Name]);
        };
        // Joins the prices with a space after each, so a novel gives two numbers in one text. In
        // the call below the vector repeats the cash reading once for each price, here twice, to
        // match.
        const auto says = [&] {
            std::string said;
            for (const Slot<Label> price : offer.Prices) said += (*offer.Row())[price].Text() + " ";
            return said;
        };
        Keep(driver, {offer.Name, open, says, std::vector<std::function<int()>>(offer.Prices.size(), cash),
                      [&] { tap((*offer.Row())[offer.Prices.back()]); }});
    }

    StayAtHome();
    const auto detail = []() -> UIElement& { return UICombatTraining::Instance->Panel[CombatTraining::Detail]; };
    // A lesson is paid with experience and not with cash, so the reading is Exp. Its price stands
    // in the detail page, which fills only after a tap on the skill's row.
    Keep(driver, {"a lesson",
                  [&] {
                      driver.TapButton(UIHomeScene::Instance->GetTraining());
                      driver.Wait(0.6f);
                      tap((*of(UICombatTraining::Instance->Panel[CombatTraining::Skills], 0))[CombatSkillBlock::Name]);
                  },
                  [&] { return detail()[SkillDetail::Price].Text(); },
                  {[] { return Today().Exp(); }},
                  [&] { tap(detail()[SkillDetail::TrainButton]); }});

    StayAtHome();
    // One label is both the price and what is tapped to pay, so there is no row to open first and
    // the deal is about stamina.
    const auto redraw = []() -> Label& { return UIBookReading::Instance->Panel[BookReading::Price]; };
    Keep(driver, {"other books",
                  [&] { driver.TapButton(UIHomeScene::Instance->GetReading()); },
                  [&] { return redraw().Text(); },
                  {GameManagerStamina::GetCurrentStamina},
                  [&] { tap(redraw()); }});
}

// The game draws them by itself, and the server has to draw the same.
TEST_F(Growth, OtherOffersOfTheMonthCostStamina) {
    Enter({});
    const int stamina = GameManagerStamina::GetCurrentStamina();
    int drawn = 0;
    // Takes any kind of argument, so the one lambda can serve as the callback of all three draws.
    const auto count = [&](const auto&) { ++drawn; };
    GameManagerChoices::Instance->RefreshQuestSelection(count);
    // Each draw waits for the answer to the one before, so the three reach the server one at a
    // time and in this order.
    ASSERT_TRUE(driver.WaitUntil([&] { return drawn == 1; }));
    GameManagerChoices::Instance->RefreshBookSelection(count);
    ASSERT_TRUE(driver.WaitUntil([&] { return drawn == 2; }));
    GameManagerChoices::Instance->RefreshJobSelection(count);
    // The last wait also asks for an idle session, so the restart below doesn't cut off anything
    // that is still on its way to the server.
    ASSERT_TRUE(driver.WaitUntil([&] { return drawn == 3 && GameManagerSession::Instance->IsSessionSyncIdle(); }));
    EXPECT_LT(GameManagerStamina::GetCurrentStamina(), stamina);
    // A copy, because ComeBack loads the character anew and the old offers are needed for
    // comparison.
    const CharData shown = Today();
    ComeBack();
    EXPECT_EQ(Today().QuestSelection, shown.QuestSelection);
    EXPECT_EQ(Today().BookSelections, shown.BookSelections);
    EXPECT_EQ(Today().JobChangeSelections, shown.JobChangeSelections);
}

TEST_F(Growth, AQuestIsGivenUpForAnother) {
    Enter({});
    const size_t quests = Today().OngoingQuest.size();
    ASSERT_GT(quests, 0u);
    // Opens the list afresh on each call, since giving up or taking a quest changes it. Rows
    // without an element are passed over, the first one with this id gets the action, and if there
    // is none nothing is clicked.
    const auto click = [&](int id, int action) {
        UIActionChoice::Instance->StartOfficeChallenge();
        driver.Wait(0.5f);
        for (const SceneObject* row : UIActionChoice::Instance->Panel[ActionChoice::List].Children())
            if (auto* quest = row->Get<UIElement>(); quest && quest->EntryID == id) return quest->OnClick(action);
    };
    click(Today().OngoingQuest.front().QuestID, QuestEntry::Abort);
    driver.Wait(0.5f);
    driver.TapButton(*Confirmation::Instance->Panel);
    EXPECT_TRUE(driver.WaitUntil([&] { return Today().OngoingQuest.size() == quests - 1; })) << testing::PrintToString(driver.Texts());
    ComeBack();
    EXPECT_EQ(Today().OngoingQuest.size(), quests - 1);

    // Chosen only after the restart, so it is an offer that the server has kept.
    const int next = Today().QuestSelection.front();
    click(next, QuestEntry::Take);
    driver.Wait(0.5f);
    // The third tab of the corner holds the running quests. With 3 at first, 2 remain after the
    // one given up, and the one now taken brings them back to 3, as the last in the list.
    const UIElement& corner = UIMultiScenePanel::Instance->Panel[MultiScenePanel::Tabs][2];
    EXPECT_TRUE(corner.Object().ShownInTree());
    const std::vector<SceneObject*> shown = corner[MultiScenePanel::List].Children();
    ASSERT_EQ(shown.size(), quests);
    EXPECT_EQ(shown.back()->Get<UIElement>()->EntryID, next);
}

TEST_F(Growth, ATalentIsAddedToThoseOfTheFirstDay) {
    Enter({});
    // The order counts, since the two vectors are compared element by element: the new talent has
    // to come after all the earlier ones, and none of those may be lost.
    const std::vector<int> before = Today().Talents;
    UITalentSelector& page = *UITalentSelector::Instance;
    page.StartTalentSelection(Today());
    driver.Wait(1);
    const SceneObject& row = *page.Panel[TalentSelector::Talents].Child(0);
    const int talent = row.Get<UIElement>()->EntryID;
    row.Get<UIElement>()->OnClick(TalentTab::Open);
    page.Panel->OnClick(TalentSelector::Confirm);
    driver.Wait(0.5f);
    driver.TapButton(*Confirmation::Instance->Panel);
    std::vector<int> expected = before;
    expected.push_back(talent);
    EXPECT_TRUE(driver.WaitUntil([&] { return Today().Talents == expected; })) << testing::PrintToString(driver.Texts());
    ComeBack();
    EXPECT_EQ(Today().Talents, expected);
}

TEST_F(Growth, TheCornerOfTheDayTellsOfMoneyAndGoals) {
    using layouts::Common::MultiScenePanel;
    Enter({});
    UIElement& corner = *UIMultiScenePanel::Instance->Panel;
    const CharData character = Today();
    // One figure for each tab, by its index. The second tab has none and isn't checked. The slash
    // belongs to the rank: "1/" doesn't match a text that begins with "12/", as a bare "1" would.
    const std::string figures[] = {std::to_string(character.SalaryToDate), "", std::to_string(character.OngoingQuest.size()),
                                   std::to_string(character.JobRank) + "/"};
    // Four turns for four tabs. After each one only the pages that are shown are compared, and the
    // hidden ones are skipped.
    for (int i = 0; i < 4; ++i) {
        corner.OnClick(MultiScenePanel::Turn);
        driver.Wait(0.5f);
        for (int tab = 0; tab < 4; ++tab) {
            const UIElement& page = corner[MultiScenePanel::Tabs][tab];
            if (!page.Object().ShownInTree()) continue;
            if (tab == 2) {
                EXPECT_EQ(std::to_string(page[MultiScenePanel::List].ChildCount()), figures[tab]);
            } else if (tab != 1) {
                EXPECT_TRUE(page[tab == 0 ? MultiScenePanel::Salary : MultiScenePanel::JobRank].Text().starts_with(figures[tab]))
                    << page[tab == 0 ? MultiScenePanel::Salary : MultiScenePanel::JobRank].Text();
            }
        }
    }
}

TEST_F(Growth, TheRosterLeadsToTheNextStar) {
    LogInWith("HUNDREDDAYS");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 30));
    // The gold is added on the server between two starts, so the second log-in brings it along
    // with everything else.
    server.ChangePlayer(Data().playerInfo.PLY_ID, [](localserver::Player& player) { player.Info.PLY_Gold += 5000; });
    Start();
    driver.Tap("開始遊戲");
    driver.Tap("角色");
    driver.Wait(1);
    driver.Tap(*UIStartMenuCharSelect::Instance->Panel[CharSelect::Ongoing].Child(0));
    driver.Wait(0.5f);
    // Whether a star is won is told by its picture: two stars with the same sprite are in the same
    // state. With one star the first two differ; with two they are alike and the third differs.
    const auto star = [](int i) {
        return UIStartMenuCharSelect::Instance->Panel[CharSelect::Detail][CharDetail::Stars].Images[i].Sprite();
    };
    EXPECT_NE(star(0), star(1)) << "one so far";
    driver.Tap("升星");
    // The instance is asked for first, because it doesn't exist until the store's scene has been
    // loaded.
    ASSERT_TRUE(driver.WaitUntil([] { return UICharUpgrade::Instance && UICharUpgrade::Instance->IsPanelShown(); }, 20))
        << testing::PrintToString(driver.Texts());
    driver.Wait(1);
    BuyStar();
    // Goes back once on every poll, however many pages the store has opened, until the roster's
    // button can be reached and the store is closed.
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Back(), driver.Reach("升星") && !UIGameStore::IsStoreOpened(); }, 30))
        << testing::PrintToString(driver.Texts());
    EXPECT_EQ(star(0), star(1)) << "and the new one";
    EXPECT_NE(star(1), star(2));
}

// With the third star comes a martial art, which the day under way doesn't know.
TEST_F(Growth, AStarThatTeachesEndsTheDayUnderWay) {
    Enter({});
    const int person = Today().CharTemplateID;
    server.ChangePlayer(Data().playerInfo.PLY_ID, [&](localserver::Player& player) {
        player.Info.PLY_Gold += 5000;
        // Sets the grade of this character alone to 2, so that the star bought below is the third.
        // This needs a restart, as the running game still has the old grade.
        for (dbPlayerUnlockCharacter& each : player.UnlockedCharacters)
            if (each.PUC_CharacterID == person) each.PUC_CharacterGrade = 2;
    });
    ComeBack();
    SceneController::Instance->LoadScene(GameScene::GameStoreScene, {});
    ASSERT_TRUE(driver.WaitUntil([] { return UICharUpgrade::Instance != nullptr; }, 20));
    UICharUpgrade::Instance->StartCharUpgradePanel(*GameData::Instance()->GetCharTemplate(person), 2);
    driver.Wait(0.5f);
    BuyStar();
    // Both texts are put together as the game does it, with 3 as the number of the star, so they
    // can be looked for word by word on the screen.
    const std::string reason = GameText::InsertValues(Localization::Get("UpgradeNeedRelogin"), {"3", "\n"});
    const int strike = GameData::Instance()->GetCharTemplate(person)->SStrike1Preset.SubjectID;
    const std::string lesson =
        GameText::InsertValues(Localization::Get(SystemText::NewSkillAcquisition), {GameText::GetSpecialStrikeName(strike)});
    bool isNamed = false;
    ASSERT_TRUE(driver.WaitUntil(
        [&] {
            // Remembered once seen, because the lesson may be gone from the screen by the time the
            // reason appears. The reason is looked for before the tap, so the tap can't close it
            // unseen.
            isNamed |= driver.Sees(lesson);
            if (driver.Sees(reason)) return true;
            driver.Tap(Vector2{540, 960});  // the show of the new star goes by taps
            return false;
        },
        30))
        << testing::PrintToString(driver.Texts());
    EXPECT_TRUE(isNamed) << lesson;
    driver.Wait(0.5f);
    driver.TapButton(*Popup::Instance->Panel);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 60)) << testing::PrintToString(driver.Texts());
}

}  // namespace
}  // namespace sorvane
