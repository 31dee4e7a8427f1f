// The pages of the day and of a battle as a player of each language has them: with the tables of the server, everything around them, and
// a character who has lived a hundred days.

#include "../ui/Pictures.h"
#include "Battles.h"
#include "Days.h"
#include "engine/Button.h"
#include "game/GameManagerAccount.h"
#include "game/GameManagerBattle.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerLanguage.h"
#include "layouts/Daily/ActionButton.h"
#include "layouts/Daily/Adventure.h"
#include "layouts/Daily/EventPanel.h"
#include "layouts/Daily/Home.h"
#include "layouts/Daily/Office.h"
#include "model/ActionAnimClip.h"
#include "model/GameEventData.h"
#include "screens/daily/AdventureLandmarkModule.h"
#include "screens/daily/UIAdventureCampaign.h"
#include "screens/daily/UIAdventurePanel.h"
#include "screens/daily/UIAdventureRumor.h"
#include "screens/daily/UIDebtCrisis.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/menu/UIEndingPanel.h"
#include "screens/menu/UIStartMenu.h"
#include "ui/ActionAnimation.h"

namespace sorvane {

using layouts::Daily::Adventure, layouts::Daily::EventPanel, layouts::Daily::Office, layouts::Daily::Home, layouts::Daily::ActionButton;

namespace {

// Each test below runs once for every language in kLanguages, and GetParam tells which one it is.
struct Looks : DaysOfPlay, testing::WithParamInterface<LanguageE> {
    // The page that is in sight now. Nobody who chose English reads Chinese, but for the signs in pictures.
    void Look(const std::string& name) {
        // Gives the page time to settle before its texts and shapes are taken.
        driver.Wait(0.8f);
        SCOPED_TRACE(name);
        if (GetParam() == LanguageE::EN)
            for (const std::string& text : driver.Texts()) {
                // In UTF-8 these lead bytes begin the characters U+3000 to U+9FFF, where the
                // common Chinese ones lie. The bytes after a lead byte are between 0x80 and 0xBF
                // and cannot be mistaken for one. The letter is taken as unsigned char, because a
                // plain char may be negative and would then never reach 0xE3.
                const bool isChinese = std::ranges::any_of(text, [](unsigned char letter) { return letter >= 0xE3 && letter <= 0xE9; });
                const std::string& player = NetworkManager::Instance->serverData.playerInfo.PLY_Name;
                // Names keep the script they were given in, but a text passes only if it is the
                // whole name and nothing more.
                EXPECT_TRUE(!isChinese || text == Today().CharacterName || text == player) << text;
            }
        TakeShapes("Day" + name + "-" + Name(GetParam()));
    }
    // A page that a button opens, and the way back.
    void LookBehind(const UIElement& button, const std::string& name) {
        // The control on top before the tap is the measure both ways: a different one means that
        // the page is open, the same one again that it is closed. A button that brings no new
        // control to the top cannot be used here.
        const UIControl* before = UIControl::LayerControl->Current();
        driver.TapButton(button);
        ASSERT_TRUE(driver.WaitUntil([&] { return UIControl::LayerControl->Current() != before; }, 5)) << name;
        Look(name);
        driver.Back();
        ASSERT_TRUE(driver.WaitUntil([&] { return UIControl::LayerControl->Current() == before; }, 5)) << name;
        driver.Wait(0.5f);
    }
    void LogIn(const char* code) {
        Start();
        // The title is recognised by its Chinese label, so this wait has to come before the
        // language is changed.
        driver.Await("the title", [&] { return driver.Reach("踏入江湖"); });
        GameManagerLanguage::Instance->SetLanguage(GetParam(), false);
        // The login starts from the callback, so that it follows the transfer of the account
        // instead of racing it.
        GameManagerAccount::Instance->TransferCodeLogin(code, [] { GameManagerFlow::Instance->StartGameLogin(); }, {});
        ASSERT_TRUE(driver.WaitUntil([&] { return UIStartMenu::IsMainPageActive() && !Transition::IsTransitionBusy(); }, 60));
    }
    // Loads the first character whose status is None or Fail and passes over the others. If there
    // is none, nothing is loaded and the caller's own wait runs out.
    void Enter(const char* code) {
        LogIn(code);
        for (const dbPlayerCharacter& character : NetworkManager::Instance->serverData.PlayerCharacters)
            if (character.PCR_Status == PCRStatusEnum::None || character.PCR_Status == PCRStatusEnum::Fail)
                return GameManagerFlow::Instance->StartLoadGame(character.PCR_ID);
    }
};

// The event with the longest of something.
template <class Measure>
const GameEventData& Longest(Measure measure) {
    // Null only until the first event is seen. Of equals the first stays, since only a greater
    // measure replaces it. EventDict must hold at least one event, because the result is returned
    // by reference.
    const GameEventData* longest = nullptr;
    for (const auto& [id, event] : *GameData::Instance()->EventDict)
        if (!longest || measure(*event) > measure(*longest)) longest = &*event;
    return *longest;
}

// The Chinese ones only for people to look at.
const std::vector<LanguageE> kLanguages = std::getenv("SORVANE_PICTURES") ? ValuesOf<LanguageE>() : std::vector{LanguageE::EN};

// The language's name becomes part of the test's name, so it has to be unique and fit for one.
INSTANTIATE_TEST_SUITE_P(Languages, Looks, testing::ValuesIn(kLanguages), [](const auto& test) { return Name(test.param); });

// Goes through the office, the action pictures and two events, then the home and the map. Each
// part closes what it opened, because the next one starts from the scene below.
TEST_P(Looks, OfADay) {
    Enter("HUNDREDDAYS");
    ASSERT_TRUE(driver.WaitUntil([] { return UIOfficeScene::IsOfficeSceneActive() || UIHomeScene::IsHomeSceneActive(); }, 30));
    driver.Wait(4);
    // The saved day may open at home, but the tour starts in the office either way.
    if (UIHomeScene::IsHomeSceneActive()) {
        UIHomeScene::Instance->ForceQuit();
        UIOfficeScene::Instance->StartOfficeScene();
        driver.Wait(4);
    }
    Look("Office");
    // Names for the pictures, in the order of the buttons in the panel: child 2 is Socialise. A
    // button that cannot be pressed is passed over.
    const char* office[] = {"Work", "SlackOff", "Socialise", "Meditate", "Quests", "Jobs", "Leave"};
    for (int i = 0; i < 7; ++i)
        if (const UIElement& button = *UIOfficeScene::Instance->Panel[Office::Buttons].Child(i)->Get<UIElement>();
            button[ActionButton::Button].Interactable())
            LookBehind(button, office[i]);

    using enum ActionAnimClip;
    for (const auto clip : {WorkHard, SlackOff, Socialize, Mediation, TakeLeave, TakeLeaveGS, GetQuest, JobChange, Tournament, SkillUp,
                            BookPurchase, HomeImprovement, LeisureGS, Romance}) {
        ActionAnimation::PlayActionAnimLoop(clip, {});
        Look("Action" + Name(clip));
        ActionAnimation::Instance->ForceAnimEnd();
    }

    // Shows an event outside the course of the day, with its first three options at most, and
    // turns its pages before the picture is taken.
    const auto lookAt = [&](const GameEventData& event, const char* name) {
        std::vector<int> options;
        for (const EventOption& option : event.Options)
            if (options.size() < 3) options.push_back(option.OptionID);
        UIEventPanel::Instance->NewStartEventPanel(event, options, -1);
        driver.Wait(1.5f);
        // Presses only while the next button is there; after that the remaining rounds just wait.
        // The twelve waits add up to 7.2 seconds, however short the story is.
        for (int page = 0; page < 12; ++page, driver.Wait(0.6f))
            if (UIEventPanel::Instance->Panel[EventPanel::Story][EventPanel::NextButton].ShownInTree())
                UIEventPanel::Instance->Panel[EventPanel::Story].OnClick(EventPanel::ShowNext);
        driver.Wait(1.5f);
        Look(name);
        UIEventPanel::Instance->ForceQuit();
    };
    lookAt(Longest([](const GameEventData& event) {
               size_t letters = 0;
               for (const EventOption& option : event.Options) letters = std::max(letters, option.OptionText.size());
               return letters;
           }),
           "EventOptions");
    // A ~ begins a new page, and the longest single page counts, not the whole story: abc~abcde~a
    // gives 5.
    lookAt(Longest([](const GameEventData& event) {
               size_t letters = 0, page = 0;
               for (const char letter : event.EventContents) page = letter == '~' ? 0 : page + 1, letters = std::max(letters, page);
               return letters;
           }),
           "EventStory");

    UIOfficeScene::Instance->ForceQuit();
    UIHomeScene::Instance->StartHomeScene();
    driver.Wait(4);
    Look("Home");
    // Child 0 is left out, and the blank keeps names and indices in step: child 1 is Tournaments.
    const char* home[] = {"", "Tournaments", "Training", "Reading", "Improvement", "Romance", "FreeTime"};
    for (int i = 1; i < 7; ++i)
        if (const UIElement& button = *UIHomeScene::Instance->Panel[Home::Buttons].Child(i)->Get<UIElement>();
            button[ActionButton::Button].Interactable())
            LookBehind(button, home[i]);

    driver.TapButton(UIHomeScene::Instance->GetAdventure());
    // The map takes a while to open, and the steps below need it to be ready.
    ASSERT_TRUE(driver.WaitUntil([] { return UIAdventurePanel::AllowAdventureMapMovement(); }));
    driver.Wait(1);
    Look("Map");
    AdventureLandmarkModule::Instance->StartRegionInfoPanel(2);
    Look("Region");
    driver.Tap(Localization::Get("Region_Events"));
    Look("RegionEvents");
    // One step back for the events and one for the region, so that the rumour button of the map is
    // free again.
    driver.Back();
    driver.Wait(0.5f);
    driver.Back();
    driver.Wait(0.5f);
    LookBehind(*UIAdventurePanel::Instance->Rumor, "Rumours");
    UIAdventurePanel::Instance->Panel->OnClick(Adventure::ShowStory);
    Look("Story");
    driver.Tap(Localization::Get("UI_Start"));  // its first chapter is open
    // GoOn is called until the chapter's event shows, to get past whatever comes before it.
    EXPECT_TRUE(driver.WaitUntil([&] { return GoOn(), UIEventPanel::Instance->IsPanelShown(); }, 20));
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_P(Looks, OfABattle) {
    Enter("HUNDREDDAYS");
    ASSERT_TRUE(driver.WaitUntil([] { return UIOfficeScene::IsOfficeSceneActive() || UIHomeScene::IsHomeSceneActive(); }, 30));
    driver.Wait(2);
    GameManagerBattle::Instance->StartTournamentBattle(9);
    ASSERT_TRUE(ReachMoveOrEnd(driver));
    Look("Battle");
    // Takes the picture at once, without the wait and the text check of Look, since a moment of an
    // animation would be over by then.
    const auto take = [&](const std::string& name) { TakePicture((name + "-" + Name(GetParam()) + ".png").c_str()); };
    // Started directly, without a move in the battle, and caught after 0.9 seconds. The two
    // seconds that follow let it pass before a slot is taken.
    BattleSceneUI::Instance->StartCombatSkillAnim(true, 20604, 1001, {});  // the longest name
    driver.Wait(0.9f);
    take("battle-banner");
    driver.Wait(2);
    // Four turns at most, fewer if the battle ends. Only the second is photographed, 0.7 and 1.4
    // seconds after its slot was taken.
    for (int turn = 0; turn < 4 && !UILoseBattle::IsShown(); ++turn) {
        TakeFreeSlot(driver);
        driver.Wait(0.7f);
        if (turn == 1) take("battle-strike");
        driver.Wait(0.7f);
        if (turn == 1) take("battle-struck");
        ASSERT_TRUE(ReachMoveOrEnd(driver));
    }
    Look("BattleLater");
    // The items and details are opened from a running battle, so they are left out once it has
    // ended.
    if (UILoseBattle::IsShown()) return;
    // The key finds the button's text in the player's language and also names the picture.
    for (const char* key : {"BattleScene_Items", "BattleScene_Details"}) {
        driver.Tap(Localization::Get(key));
        driver.Wait(1);
        Look(key);
        driver.Back();
        driver.Wait(1);
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_P(Looks, OfTheStoriesOfALife) {
    // No character is loaded here: the slides and the endings are started straight from the start
    // menu.
    LogIn("HUNDREDDAYS");
    bool isTold = false;
    UIComicSlideShow::Instance->PlaySlideSetup(1003, [&] { isTold = true; });
    driver.Wait(1);
    Look("Comic");
    UIComicSlideShow::Instance->EndSlides();
    driver.Wait(11);
    Look("ComicEnd");
    // The panel is closed only after the show has reported its end through the callback.
    ASSERT_TRUE(driver.WaitUntil([&] { return isTold; }, 60));
    UIComicSlideShow::Instance->CloseSlideShowPanel();
    UIEndingPanel::Instance->SetEndingList({804, 301}, {}, true);
    UIEndingPanel::Instance->LoadEndings(true);
    driver.Wait(7);
    Look("Ending");
}

TEST_P(Looks, OfADebt) {
    Enter("DEBTCRISIS");
    // Instance is asked first, because the panel may not exist yet while the character is loading.
    ASSERT_TRUE(driver.WaitUntil([&] { return UIDebtCrisis::Instance && UIDebtCrisis::Instance->IsPanelShown(); }, 30));
    driver.Wait(1);
    Look("Debt");
}

}  // namespace
}  // namespace sorvane
