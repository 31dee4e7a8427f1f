// What the days at home offer for reading and for fighting in public.

#include <gtest/gtest.h>

#include "../../ui/Pictures.h"
#include "../Stage.h"
#include "engine/Button.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "layouts/Daily/BookEntry.h"
#include "layouts/Daily/BookReading.h"
#include "layouts/Daily/OpponentTab.h"
#include "layouts/Daily/Tournament.h"
#include "layouts/Daily/TournamentTab.h"
#include "model/BookData.h"
#include "model/TournamentData.h"
#include "screens/daily/UIBookReading.h"
#include "screens/daily/UITournament.h"
#include "tables/GameText.h"
#include "ui/CombatSkillViewer.h"
#include "ui/UICombatantInfo.h"

namespace sorvane {

using layouts::Daily::BookEntry, layouts::Daily::BookReading, layouts::Daily::Tournament, layouts::Daily::TournamentTab,
    layouts::Daily::OpponentTab;

namespace {

// The scene is built once per test by the GameStage constructor, which runs the lambda before the
// rest of a derived fixture exists. Both the book tests and the tournament tests start from it.
struct AtHome : testing::Test, GameStage {
    AtHome()
        : GameStage([](SceneInitializer& scene) {
              scene.AddScreen<UIBookReading>("Daily/BookReading");
              scene.AddScreen<UITournament>("Daily/Tournament");
              scene.AddScreen<CombatSkillViewer>("Dialogs/CombatSkillViewer");
              scene.AddScreen<UICombatantInfo>("Dialogs/CombatantInfo");
          }) {}
    CharData& character() { return *player.CharData; }
    // Returns the session's own list, not a copy, so a test can look at what was sent and also
    // clear it.
    std::vector<GameAction>& Sent() { return player.GameSession->AwaitSyncActions; }
    // Both steps belong together. A choice made while an answer is on its way goes to GameActions
    // instead of this list, so clearing the list alone could leave the next case counting nothing.
    void ForgetSent() {
        Sent().clear();
        manager().DropRequests();
    }
    // Hidden rows and children without a UIElement are skipped, so an index into the result counts
    // visible entries and not children of the list.
    static std::vector<UIElement*> RowsOf(SceneObject& list) {
        std::vector<UIElement*> rows;
        for (const SceneObject* row : list.Children())
            if (row->Shown() && row->Get<UIElement>()) rows.push_back(row->Get<UIElement>());
        return rows;
    }
};

// ---- books ----

struct Books : AtHome {
    static constexpr int readingRoom = 15;  // its first level has room for 8 levels of abilities
    // The reference can be bound here because base classes are constructed before members, so the
    // scene has already made the screen.
    UIBookReading& page = *UIBookReading::Instance;

    Books() {
        // With each of these abilities at zero, the room taken up in the head depends only on what
        // a test sets afterwards. The limit between 28 and 29 in the purchase cases rests on this.
        for (int CharData::*ability : {&CharData::Smartness, &CharData::Logic, &CharData::Creativity, &CharData::Solving,
                                       &CharData::Communications, &CharData::Charisma, &CharData::Frugality, &CharData::CombatLore,
                                       &CharData::Hardiness, &CharData::HealthCare, &CharData::JobHopper})
            character().*ability = 0;
        // Pairs an item with its level; the purchase cases put level 0 here for a character
        // without a reading room.
        character().HomeItems = {{readingRoom, 1}};
    }
    // Sets the books on offer before the panel starts, since the list is filled from the
    // character, then lets the panel open and returns its visible rows.
    std::vector<UIElement*> Open(std::vector<int> books) {
        character().BookSelections = std::move(books);
        page.StartBookReadingPanel();
        driver.Wait(0.4f);
        return RowsOf(page.Panel[BookReading::List]);
    }
};

TEST_F(Books, AreOnOfferWithWhatTheyTeach) {
    character().Communications = 35;
    // Six numbers go in and 999999 has no book, so five rows come out. The ASSERT stops the test
    // before a row is indexed.
    ASSERT_EQ(Open({202, 403, 999999, 502, 101, 303}).size(), 5u) << "one that does not exist is left out";
    driver.Tap("《細水長流訣》手抄本");
    driver.Wait(0.5f);
    TakePictures("Books", [&] {
        page.UpdateBookList(character().BookSelections);
        RowsOf(page.Panel[BookReading::List])[1]->OnClick(BookEntry::Open);
    });
    // The rows are fetched only now because the picture callback has filled the list again with
    // UpdateBookList.
    const auto books = RowsOf(page.Panel[BookReading::List]);
    // The callback last opened row 1, so tapping a different title has to fold that row up again.
    driver.Tap("如何令客戶點頭");
    driver.Wait(0.5f);
    EXPECT_FALSE(books[1]->ToggleValue) << "one stands open at a time";
    EXPECT_FALSE((*books[0])[BookEntry::SkillButton].Shown());
    EXPECT_TRUE((*books[1])[BookEntry::SkillButton].Shown()) << "it teaches a martial art";
    books[1]->OnClick(BookEntry::ShowSkill);
    driver.Wait(0.5f);
    EXPECT_TRUE(CombatSkillViewer::Instance->IsPanelShown());
    driver.Back();

    page.Panel[BookReading::Tabs].OnClick(BookReading::ShowAbilities);
    driver.Wait(0.3f);
    // The 35 is the Communications value set at the start of the test.
    EXPECT_TRUE(driver.Sees("LV.35/100"));
    TakePictures("BookAbilities", [&] { page.Panel[BookReading::Tabs].OnClick(BookReading::ShowAbilities); });
    // Each filling of the list reports the unknown book again, so the number of messages isn't
    // fixed. Comparing the first with the last shows that both are this message.
    EXPECT_EQ(errors.front(), "There is no book 999999");
    EXPECT_EQ(errors.front(), errors.back());
}

TEST_F(Books, AreBoughtWhenMoneyAndHeadAllowIt) {
    // An empty Refusal stands for a purchase that goes through; otherwise it is the key of the
    // text shown. The cases come in pairs around a limit: book 202 sells at 180 but not at 179,
    // and with 28 in Communications but not with 29. Where two reasons apply, as with 100 in
    // Communications and no reading room, the row fixes which one is told.
    const struct {
        const char* Name;
        int Book, Cash, Room, Communications, Smartness;
        const char* Refusal;
    } cases[] = {
        {"the money is just enough", 202, 180, 1, 28, 0, ""},
        {"a dollar short", 202, 179, 1, 28, 0, "System_NotEnoughMoney"},
        {"no room left", 202, 180, 1, 29, 0, "Home_ReadingRoomCapacityBlock"},
        {"no reading room", 202, 180, 0, 0, 0, "Home_ReadingRoomCapacityBlock"},
        {"nothing more to learn comes first", 202, 180, 0, 100, 0, "Ability_MaxBlock"},
        {"two abilities, each with room alone", 201, 120, 1, 29, 0, ""},
        {"the first of two can't rise", 201, 120, 1, 0, 100, "Ability_MaxBlock"},
        {"no ability needs no room", 101, 30, 0, 0, 0, ""},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        character().SetCash(test.Cash);
        character().Communications = test.Communications;
        character().Smartness = test.Smartness;
        // For Room 0 the item stays in the map at level 0, which must count the same as having no
        // room at all.
        character().HomeItems = {{readingRoom, test.Room}};
        const auto books = Open({test.Book});
        ASSERT_EQ(books.size(), 1u);
        books[0]->OnClick(BookEntry::Buy);
        // The first character of an empty string is the terminating zero, so this is true exactly
        // for the rows without a refusal.
        const bool isBought = !*test.Refusal;
        ASSERT_EQ(Sent().size(), isBought ? 1u : 0u);
        // A purchase closes the page and a refusal leaves it open, which is why Back is pressed
        // below only after a refusal.
        EXPECT_EQ(page.IsPanelShown(), !isBought);
        if (isBought) {
            EXPECT_EQ(Sent()[0].ActionType, ActionType::BookPurchase);
            EXPECT_EQ(Sent()[0].Value1, test.Book);
        } else {
            driver.Wait(0.3f);
            EXPECT_TRUE(driver.Sees(Localization::Get(test.Refusal)));
        }
        // Two neighbouring cases expect the same refusal. The long wait lets the earlier note
        // disappear, so that the next case can't pass by seeing the old one.
        driver.Wait(8);
        ForgetSent();
        if (!isBought) driver.Back();
    }
}

// The configured 3 reaches only the label. The loop shows that 4 stamina is refused and 5 is
// enough.
TEST_F(Books, OthersComeForFiveStaminaWhateverTheLabelSays) {
    network.serverData.configGame.ActionEventRefershStamina = 3;
    Open({101});
    EXPECT_EQ(page.Panel[BookReading::Price].Text(), "3");
    for (const int stamina : {4, 5}) {
        // Stamina is set through the moment it will be full, at a minute a point up to 100. For 4
        // that is 96 * 60 - 30 = 5730 seconds ahead, or 95.5 points missing, which counts as 4.
        // The half minute keeps the value from tipping over while the test runs.
        network.serverData.playerInfo.PLY_FullStaminaTime =
            network.GetServerTimeAction() + TimeSpan::FromSeconds((100 - stamina) * 60 - 30);
        ASSERT_EQ(manager().GetCurrentStamina(), stamina);
        page.Panel->OnClick(BookReading::Refresh);
        EXPECT_EQ(Sent().size(), stamina == 5 ? 1u : 0u);
        driver.Wait(1);
    }
    // One request is left from the pass with 5 stamina. These two taps may add just one more,
    // which gives the total of 2 over both lists.
    page.Panel->OnClick(BookReading::Refresh);
    page.Panel->OnClick(BookReading::Refresh);
    // What is chosen while an answer is on its way waits beside what was sent.
    EXPECT_EQ(Sent().size() + player.GameSession->GameActions.size(), 2u) << "the second of two quick taps costs nothing";
    EXPECT_EQ(Sent()[0].MidTurnActionType, MidTurnActionType::RefreshActionSelection);
}

// ---- tournaments ----

struct Tournaments : AtHome {
    UITournament& page = *UITournament::Instance;

    // Clicking the tab fills the list from the character as it is now, so a test can change the
    // character and call this again without reopening the page. The order of the rows is kept and
    // is part of what is compared.
    std::vector<int> Listed(int showTab) {
        page.Panel[Tournament::Tabs].OnClick(showTab);
        driver.Frames(2);
        std::vector<int> ids;
        for (const UIElement* row : RowsOf(page.Panel[Tournament::List])) ids.push_back(row->EntryID);
        return ids;
    }
    // Finds rows only on the tab opened last. Throwing makes a missing row fail the test with a
    // message instead of going on with a null pointer.
    UIElement& Row(int id) {
        for (UIElement* row : RowsOf(page.Panel[Tournament::List]))
            if (row->EntryID == id) return *row;
        throw std::runtime_error("not in the list");
    }
};

TEST_F(Tournaments, AreListedByWhatTheCharacterMayDo) {
    // By day: the fourth from 20 to 545, the fifth from 100 to 730, the seventh from 330 to 400. By renown: the first always, the tenth
    // from 75, the ninth from 90.
    const struct {
        // Current holds those that can be entered first and then those still closed, each group by
        // rising number. On day 545 with renown 90 that gives 1, 4, 5, 9, 10 and then 2, 3, 6, 8.
        // Past takes what is over or already won, so a win moves a tournament there even while its
        // days last.
        const char* Name;
        int Day, Veterancy;
        OrderedMap<int, int> Won;
        std::vector<int> Current, Past;
    } cases[] = {
        {"too early", 19, 0, {}, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10}, {}},
        {"the last day is still in time", 545, 90, {}, {1, 4, 5, 9, 10, 2, 3, 6, 8}, {7}},
        {"a day late", 546, 0, {}, {1, 5, 2, 3, 6, 8, 9, 10}, {4, 7}},
        {"won while it is open", 60, 0, {{1, 1}}, {4, 2, 3, 5, 6, 7, 8, 9, 10}, {1}},
        {"won, then closed", 731, 0, {{4, 1}}, {1, 2, 3, 6, 8, 9, 10}, {4, 5, 7}},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        character().DayElapsed = test.Day;
        character().Veterancy = test.Veterancy;
        // The rank stays low in each case, so that tournaments which ask for a higher one remain
        // among the closed.
        character().JobRank = 1;
        character().TournamentData = test.Won;
        EXPECT_EQ(Listed(Tournament::ShowCurrent), test.Current);
        EXPECT_EQ(Listed(Tournament::ShowPast), test.Past);
        // The past tab was opened last, so its rows are the ones found. In the last case 4 carries
        // the badge, while 5 and 7 ran out without a win and don't.
        for (const int id : test.Past) EXPECT_EQ(Row(id)[TournamentTab::Won].Shown(), test.Won.contains(id)) << id;
    }
}

TEST_F(Tournaments, AreLookedAtAndEntered) {
    character().DayElapsed = 60;
    character().Veterancy = 90;
    character().JobRank = 4;
    character().TournamentData = {{1, 1}};
    page.StartTournamentPanel();
    driver.Wait(0.4f);
    EXPECT_TRUE(Row(9)[TournamentTab::New].Shown());
    EXPECT_EQ(Row(4)[TournamentTab::Deadline].Text(), "結束：" + GameText::DayElaseToYYMMDD(545)) << "the last day in time";
    EXPECT_NE(Row(2)[TournamentTab::Deadline].Text().find("職級6"), std::string::npos) << "what opens it";
    driver.Tap("六合擂台");
    driver.Wait(0.5f);
    EXPECT_FALSE(Row(9)[TournamentTab::New].Shown()) << "no longer new";
    // The callback reloads the list and unfolds the row again, so the picture doesn't depend on
    // the state left before it.
    TakePictures("Tournaments", [&] {
        page.LoadTournamentList(true);
        Row(9).OnClick(TournamentTab::Open);
    });
    TakePictures("TournamentsPast", [&] { page.Panel[Tournament::Tabs].OnClick(Tournament::ShowPast); });

    // Opens the opponents of one tournament and counts the drawn check marks, each adding 1.
    // Tournament 1 has been won and shows two, while 9 is untouched and shows none.
    const auto defeated = [&](int id) {
        page.StartOpponentPanel(id);
        driver.Frames(2);
        int count = 0;
        for (const UIElement* row : RowsOf(page.Panel[Tournament::Opponents][Tournament::List]))
            count += (*row)[OpponentTab::Check].Drawn();
        return count;
    };
    EXPECT_EQ(defeated(1), 2);
    EXPECT_EQ(defeated(9), 0);
    TakePictures("TournamentOpponents", [&] { page.StartOpponentPanel(9); });
    driver.Back();
    EXPECT_TRUE(page.IsPanelShown()) << "only the opponents close";

    // The pictures left the past tab open, and Row finds 9 only among the current ones.
    Listed(Tournament::ShowCurrent);
    // The fee is 1500. The check inside the loop shows that a dollar less sends nothing, so the
    // one request examined below comes from the second pass.
    for (const int cash : {1499, 1500}) {
        character().SetCash(cash);
        Row(9).OnClick(TournamentTab::Enter);
        ASSERT_EQ(Sent().size(), cash == 1500 ? 1u : 0u);
    }
    EXPECT_EQ(Sent()[0].MidTurnActionType, MidTurnActionType::InitTournamentBattle);
    EXPECT_EQ(Sent()[0].Value1, 9);
    EXPECT_FALSE(page.IsPanelShown());
}

}  // namespace
}  // namespace sorvane
