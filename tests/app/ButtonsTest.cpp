// What a finger can reach does something: the game is explored from button to button, and each is tapped once.

#include <deque>
#include <map>
#include <set>

#include "Battles.h"
#include "Days.h"
#include "app/GameFlow.h"
#include "engine/Button.h"
#include "engine/Image.h"
#include "game/GameManagerBattle.h"
#include "layouts/Menu/FieldGuide.h"
#include "screens/characters/UICharSpritePanel.h"
#include "screens/characters/UICharacterTrainingSelector.h"
#include "screens/common/AdWatchOption.h"
#include "screens/common/UIBillPayment.h"
#include "screens/daily/AdventureLandmarkModule.h"
#include "screens/daily/UIAdventurePanel.h"
#include "screens/daily/UIAdventureRumor.h"
#include "screens/daily/UIDebtCrisis.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/daily/UIRomance.h"
#include "screens/guild/UIGuildMode_Homepage.h"
#include "screens/menu/UIAccountInfo.h"
#include "screens/menu/UIAccountSetting.h"
#include "screens/menu/UICharCreation.h"
#include "screens/menu/UIFieldGuide.h"
#include "screens/menu/UILoginGift.h"
#include "screens/store/UIPointExchange.h"
#include "ui/UINotification.h"

namespace sorvane {

using layouts::Menu::FieldGuide;

namespace {

// These have nothing to do where they are found.
constexpr std::string_view kIdle[] = {
    "/AccountInfo/Window/Contents/Contents/IconButton",  // tells only the log
    "/EndingPanel/EndingPanel",                          // goes faster while it is held
    "/ReinforcementEntry/object/button",                 // who stands for the player does so already
    "/ReinforcementEntry/object/button/button",
    "/TestGroupBattle/column/row/SmallButton",                                     // no team to clear
    "/TestGroupBattle/column/row/SmallButton2",                                    // draws teams at the second of two taps
    "/CharSetting/HelpPage/Page/Safe/Contents/row2/RoundButton",                   // no talents to clear
    "/Talent/column/object/button",                                                // adds talents to whoever is being raised
    "/Campaign/HelpPage/Page/Safe/Contents/object/scroll/column/EventTab/button",  // a chapter that isn't open
    "/Banners/object/row/Page",                                                    // the banners may have turned there by themselves
    "/Banners/object/row/Page2",
};

// Explores breadth first. A page is known by the way to it, the list of button places to tap from
// the start, and Explore walks that way anew for each button because a tap may lead anywhere.
// Whether a tap did something is judged by comparing two Sights, less whatever Moving saw changing
// by itself. Begin has to run before Explore, since it sets begin, isAtStart and first, which GoTo
// relies on.
struct Buttons : DaysOfPlay {
    // Banners turn away from the finger by themselves: they have a test of their own.
    static bool IsSeen(const SceneObject& object) {
        // Both Look and FindButtons stop at an object that fails this, so its whole subtree is
        // neither compared nor tapped.
        return object.Shown() && object.Name() != "TouchParticle" && object.Name() != "Banners";
    }
    // Each object in sight, and how it looks.
    using Sight = std::map<int64_t, std::string>;
    static void Look(const SceneObject& object, Sight& sight) {
        // A hidden object leaves no entry at all, so showing or hiding one counts as a change just
        // as a new text does.
        if (!IsSeen(object)) return;
        const auto place = [](float x) { return std::to_string(static_cast<int>(x)) + " "; };
        std::string& look = sight[object.InstanceId()];
        // Places are cut to whole units, so a drift from 10.2 to 10.8 is no change, while one from
        // 10.8 to 11.1 is.
        look = place(object.AnchoredPosition().x) + place(object.AnchoredPosition().y);
        if (const auto* label = object.Get<Label>()) look += label->Text();
        if (const auto* image = object.Get<Image>(); image && image->Sprite()) look += image->Sprite()->Name();
        for (const SceneObject* child : object.Children()) Look(*child, sight);
    }
    Sight Look() const {
        Sight sight;
        Look(TheEngine().Page(), sight);
        // A button that only opens a web address changes nothing on the page, so the count of
        // opened addresses goes in under a key of its own.
        sight[-1] = std::to_string(pagesOfTheWeb);
        return sight;
    }
    // The ids of objects that came, went or look different. A Sight is sorted by id, as the
    // symmetric difference requires. If object 5 goes from "10 20 Off" to "10 20 On", both pairs
    // are in the difference, and the set makes one id of them.
    static std::set<int64_t> Changes(const Sight& before, const Sight& after) {
        std::vector<std::pair<int64_t, std::string>> different;
        std::ranges::set_symmetric_difference(before, after, std::back_inserter(different));
        std::set<int64_t> changes;
        for (const auto& [object, look] : different) changes.insert(object);
        return changes;
    }
    // What changes by itself, as clocks do, and pages that still open: watched until nothing else begins to.
    std::set<int64_t> Moving() {
        std::set<int64_t> moving;
        // Ends when a round adds nothing, or after ten rounds of 1.1 seconds each. Starting known
        // at 1 while moving is empty lets the first round run. If that round finds three objects,
        // 3 differs from 0 and another follows; if it finds none, 0 equals 0 and the watch is
        // over.
        for (size_t round = 0, known = 1; round < 10 && moving.size() != known; ++round) {
            known = moving.size();
            for (const float seconds : {0.4f, 0.7f}) {  // what swings may be back after a longer look
                const Sight before = Look();
                driver.Wait(seconds);
                moving.merge(Changes(before, Look()));
            }
        }
        return moving;
    }

    // On the board of a battle, by either side. It lies there while the fighters still talk, and waits for the player's move.
    static bool IsTaken(const SceneObject& object) {
        const auto* slot = object.Get<BattleMatrixSlot>();
        // The order matters: IsPlayersMove checks that there is a BattleEventManager, so Battle()
        // is only reached when one exists. Outside the player's move each slot counts as taken,
        // whatever its state.
        return slot && (!IsPlayersMove() || Battle().MatrixStateDict.at(static_cast<size_t>(slot->SlotID)) != MatrixState::Neutral);
    }

    // By their places in the tree. Of the rows of a list the first two are enough.
    using Ways = std::map<std::string, SceneObject*>;
    static void FindButtons(SceneObject& object, const std::string& place, bool isInList, Ways& found) {
        // Leaving here drops the children too, so nothing inside a faded-out group or a taken slot
        // is found.
        if (const auto* group = object.Get<FadeGroup>(); !IsSeen(object) || (group && group->Alpha() == 0) || IsTaken(object)) return;
        const auto* button = object.Get<Button>();
        // Where there is a Button, it alone decides: one that isn't interactable is left out even
        // if it also has a UIElementTouch. Its children are still searched.
        if (button ? button->Interactable() : object.Get<UIElementTouch>() != nullptr) found.emplace(place, &object);
        // The flag is passed by value, so it holds for everything below the ScrollView but not for
        // its siblings.
        isInList |= object.Get<ScrollView>() != nullptr;
        // Siblings of one name are numbered from the second on: three called Row become Row, Row2
        // and Row3, and in a list Row3 is left out. Hidden siblings are counted as well, so a
        // place keeps its name when one before it is hidden.
        std::map<std::string, int> count;
        for (SceneObject* child : object.Children())
            if (const int same = count[child->Name()]++; !isInList || same < 2)
                FindButtons(*child, place + "/" + child->Name() + (same ? std::to_string(same + 1) : ""), isInList, found);
    }
    static Ways InSight() {
        Ways found;
        FindButtons(TheEngine().Page(), "", false, found);
        return found;
    }
    static bool Offers(const std::string& name) {
        const Ways ways = InSight();
        const auto way = ways.find(name);
        return way != ways.end() && Reaches(*way->second);
    }
    // Looks the button up afresh, because the pointers in Ways are only good for the page as it
    // was when they were gathered. Returns false without a tap if the button is out of sight or
    // can't be reached.
    bool Follow(const std::string& name) {
        const Ways ways = InSight();
        const auto way = ways.find(name);
        if (way == ways.end() || !Reaches(*way->second)) return false;
        driver.Tap(way->second->PageRect().Center());
        driver.Wait(0.6f);
        return true;
    }
    // From the start, which the back key leads to, or else a new game.
    bool GoTo(const std::vector<std::string>& way) {
        // Being at the start isn't enough: the first button has to be reachable too, or something
        // may still lie over the page.
        const auto isFree = [&] { return isAtStart() && Offers(first); };
        for (int i = 0; i < 6 && !isFree(); ++i) {
            driver.Back();
            driver.Wait(0.5f);
        }
        // Six back keys haven't helped, so everything starts over with the function given to
        // Begin.
        if (!isFree()) begin();
        if (openPage) {
            openPage();
            driver.Wait(0.6f);
            if (!driver.WaitUntil([] { return !Transition::IsTransitionBusy(); })) return false;
        }
        // Stops at the first button that can't be followed, and Explore then gives up this page.
        // An empty way is the start itself, or the page just opened.
        return std::ranges::all_of(way, [&](const std::string& name) { return Follow(name); });
    }
    // What is chosen already can be chosen after another one.
    bool Works(const std::string& name, const std::string& other = "") {
        // Comes before anything is looked at, so that what the other button changes isn't credited
        // to this one. Whether it could be tapped at all doesn't matter.
        Follow(other);
        UINotification::ClearDisplayNotificationQueue();
        const std::set<int64_t> moving = Moving();
        const Sight before = Look();
        // Works if at least one changed object isn't among the moving ones. With 4 and 9 moving, a
        // change of 4 alone proves nothing, but changes of 4 and 12 do. Follow has already waited
        // 0.6 seconds, and slower answers get 0.8 more.
        return Follow(name) && driver.WaitUntil([&] { return !std::ranges::includes(moving, Changes(before, Look())); }, 0.8f);
    }
    // The next one of the same name beside it.
    static std::string OtherLike(const std::string& name, const Ways& ways) {
        // Drops the digits from the whole place, not just its end, so the same button in another
        // row, such as /Row/Button and /Row2/Button, counts as alike.
        const auto plain = [](std::string place) {
            return std::erase_if(place, [](unsigned char letter) { return std::isdigit(letter); }), place;
        };
        const auto other =
            std::ranges::find_if(ways, [&](const auto& way) { return way.first != name && plain(way.first) == plain(name); });
        return other == ways.end() ? "" : other->first;
    }
    // Page by page, the nearest first, from the start or from a page that opens there.
    void Explore(size_t steps, std::function<void()> page = {}) {
        // Replaced on every call, so an Explore without a page goes back to exploring the start
        // itself.
        openPage = std::move(page);
        const size_t known = tapped.size();
        // One empty way, the start. New ways are added at the back and taken from the front, which
        // puts the nearest pages first.
        std::deque<std::vector<std::string>> pages = {{}};
        for (; !pages.empty(); pages.pop_front())
            while (GoTo(pages.front())) {
                const Ways ways = InSight();
                const auto next =
                    std::ranges::find_if(ways, [&](const auto& each) { return !tapped.contains(each.first) && Reaches(*each.second); });
                if (next == ways.end()) break;
                const std::string name = next->first;
                // Noted before the tap and whatever comes of it. Each turn of the loop thus uses
                // up a name, and a button that does nothing isn't tried for ever.
                tapped.insert(name);
                const std::string other = OtherLike(name, ways);
                if (!Works(name) && !Works(name, other) && !Works(name, other)) {
                    EXPECT_TRUE(std::ranges::any_of(kIdle, [&](std::string_view idle) { return name.ends_with(idle); }))
                        << "nothing happens at " << name << " on the way " << testing::PrintToString(pages.front());
                } else if (pages.front().size() < steps) {
                    // A way grows only while it is shorter than steps. With steps at 1, a working
                    // button on the start page gives a way of one tap; the buttons found there are
                    // tapped too, but lead no further.
                    pages.push_back(pages.front());
                    pages.back().push_back(name);
                }
            }
        EXPECT_GT(tapped.size(), known) << "no button is new";
    }
    void Begin(std::function<void()> start, std::function<bool()> isThere) {
        driver.FrameTime = 0.05f;
        isAtStart = std::move(isThere);
        // Kept for GoTo, which calls it again whenever the start is lost. OpenAddress is set
        // inside it so that every new game counts its web pages, too.
        begin = [this, start] {
            start();
            TheEngine().Device.OpenAddress = [this](const std::string&) { return ++pagesOfTheWeb > 0; };
        };
        begin();
        driver.Wait(0.5f);
        driver.Await("a button", [&] {
            const Ways ways = InSight();
            const auto way = std::ranges::find_if(ways, [](const auto& each) { return Reaches(*each.second); });
            // The first reachable button in the order of places, by which GoTo later tells that
            // the start is free.
            if (way != ways.end()) first = way->first;
            return way != ways.end();
        });
    }
    void TapAll(std::function<void()> start, std::function<bool()> isThere) {
        Begin(std::move(start), std::move(isThere));
        Explore(5);
        EXPECT_GT(tapped.size(), 100u);
    }
    // Of pages that no button opens there, or only on a rare day.
    void TapPages(std::function<void()> start, std::function<bool()> isThere, const std::vector<std::function<void()>>& pages) {
        Begin(std::move(start), std::move(isThere));
        // Buttons of the start page count as tapped, so each page is explored only for what it
        // adds. A page that adds no button fails in Explore.
        for (const auto& [name, button] : InSight()) tapped.insert(name);
        for (const auto& page : pages) Explore(1, page);
    }
    void BeginDay() {
        TakeOver("HUNDREDDAYS");
        driver.Await(
            "a free day", [&] { return IsFree(); }, 60);
    }
    void EnterMenu() {
        LogInWith("HUNDREDDAYS");
        driver.Await(
            "the start menu", [] { return UIStartMenu::IsMainPageActive() && !Transition::IsTransitionBusy(); }, 60);
        driver.Wait(1);
    }
    template <class Screen>
    static bool IsOnTop() {
        // Without the check of Instance, a missing screen could equal a missing layer.
        return Screen::Instance && UIControl::LayerControl->Current() == Screen::Instance.Get();
    }
    static bool IsInMenu() { return UIStartMenu::IsMainPageActive() && UIControl::LayerControl->Current() == UIStartMenu::Instance.Get(); }

    std::function<void()> begin;
    std::function<bool()> isAtStart;
    std::function<void()> openPage;  // from there, where one is explored by itself
    std::string first;               // of the buttons there
    // Kept through all the explorations of one test, so a button met again at the same place isn't
    // tapped twice, and the count in TapAll includes earlier calls.
    std::set<std::string> tapped;
    int pagesOfTheWeb = 0;
};

TEST_F(Buttons, OfTheStartMenu) {
    TapAll([&] { EnterMenu(); }, IsInMenu);
}

TEST_F(Buttons, OfABattle) {
    const auto begin = [&] {
        BeginDay();
        GameManagerBattle::Instance->StartTournamentBattle(9);
        ASSERT_TRUE(ReachMoveOrEnd(driver));
    };
    TapAll(begin, IsPlayersMove);
    // The losing panel is now opened over the battle on purpose. Closing it here, each time GoTo
    // asks, leads back to the same battle instead of beginning a new one.
    isAtStart = [] {
        if (UILoseBattle::IsShown()) UILoseBattle::Instance->ClosePanel();
        return IsPlayersMove();
    };
    Explore(1, [&] { UILoseBattle::Instance->StartLoseBattlePanel(false), driver.Wait(3); });
}

TEST_F(Buttons, OfTheDay) {
    TapAll([&] { BeginDay(); }, IsOnTop<UIOfficeScene>);
    // Goes on with the buttons tapped in the office already noted, so only places new to the home
    // scene are tried.
    TapAll([&] { BeginDay(), UIOfficeScene::Instance->ForceQuit(), UIHomeScene::Instance->StartHomeScene(), driver.Wait(2); },
           IsOnTop<UIHomeScene>);
}

TEST_F(Buttons, OfPagesApart) {
    const auto openGroup = [&](int tab) {
        // Runs later, and again for every button tapped on the page, so tab is captured by value
        // and the guide is looked up anew each time.
        return [this, tab] {
            const UIElement& guide = *UIFieldGuide::Instance->Panel;
            UIFieldGuide::Instance->StartFieldGuidePanel();
            guide[FieldGuide::Tabs].OnClick(tab);
            driver.Wait(0.6f);
            driver.Tap(*guide[FieldGuide::Groups].Child(0));
        };
    };
    TapPages([&] { EnterMenu(); }, IsInMenu,
             {
                 [] { UIAccountInfo::Instance->StartAccountInfoPanel(); },
                 [] { UIAccountSetting::Instance->StartAccountSettingPanel(); },
                 [] {
                     GameFlow::Get().StartMultiRequests([] { UIPointExchange::Instance->StartPointExchangePanel(); }, {},
                                                        {APIRequestFunc::GetSectData, APIRequestFunc::GetSectExChangeList});
                 },
                 [] {
                     GameFlow::Get().StartMenuToGuildModeHomePage([] {
                         UIGuildMode_Homepage::Instance->StartCompanyPanel();
                         Transition::SetTransitionScreen(false, [] {});
                     });
                 },
                 [&] {
                     UICharCreation::Instance->StartCharCreationPanel();
                     // Walks through the creation by the words on its buttons, in this order; 下一步
                     // is needed twice, once after the choice and once after 確定.
                     for (const char* text : {"梁一拳", "就是你了", "下一步", "確定", "下一步"}) driver.Tap(text), driver.Wait(0.6f);
                 },
                 openGroup(FieldGuide::ShowPeople),
                 openGroup(FieldGuide::ShowSkills),
                 openGroup(FieldGuide::ShowEvents),
                 [&] { UICharSpritePanel::Instance->StartCharSpritePanel(1001, 3, {}, {}, true), driver.Wait(5); },
                 [] {
                     UICharacterTrainingSelector::Instance->StartCombatSkillSelection(
                         NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID, {});
                 },
             });
    TapPages([&] { BeginDay(); }, IsOnTop<UIOfficeScene>,
             {
                 [] { UIBillPayment::Instance->StartBillPaymentPanel(); },
                 [] { UIRomance::Instance->StartRomancePanel(); },
                 [] {
                     // Any event will do, so the first is taken, with only its first option on
                     // offer. It must have at least one.
                     const GameEventData& event = *(*GameData::Instance()->EventDict->begin()).second;
                     UIEventPanel::Instance->NewStartEventPanel(event, {event.Options.front().OptionID}, -1);
                 },
             });
    TapPages([&] { BeginDay(), UIAdventurePanel::Instance->StartAdventurePanel(), driver.Wait(2); }, IsOnTop<UIAdventurePanel>,
             {
                 [] { AdventureLandmarkModule::Instance->StartRegionInfoPanel(1); },
                 [] { UIAdventureRumor::Instance->StartRumorPanel(); },
             });
    Begin([&] { TakeOver("DEBTCRISIS"), driver.Await("the crisis", IsOnTop<UIDebtCrisis>, 30), driver.Wait(1); }, IsOnTop<UIDebtCrisis>);
    Explore(1);
    Explore(1, [] { AdWatchOption::StartAdWatchPanel(AdRewardType::RecoverStamina, -1, {}); });
    Explore(1, [] { UIBillPayment::Instance->StartBillPaymentPanel(); });
    Begin([&] { Start("new"), driver.Await("the title", [&] { return IsAtTitle(); }); }, [&] { return IsAtTitle(); });
    Explore(1);
    // Has to be set before Begin, which logs in at once.
    wantsGifts = true;
    Begin([&] { LogInWith("HUNDREDDAYS"), driver.Await("the gifts", IsOnTop<UILoginGift>, 60); }, IsOnTop<UILoginGift>);
    Explore(1);
}

}  // namespace
}  // namespace sorvane
