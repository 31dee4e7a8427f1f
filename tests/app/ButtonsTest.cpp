// What a finger can reach does something: the game is explored from button to button, and each is tapped once.

#include <deque>
#include <map>
#include <set>

#include "Battles.h"
#include "Days.h"
#include "engine/Button.h"
#include "engine/Image.h"
#include "game/GameManagerBattle.h"
#include "screens/daily/AdventureLandmarkModule.h"
#include "screens/daily/UIAdventurePanel.h"
#include "screens/daily/UIHomeScene.h"

namespace sorvane {

namespace {

// These have nothing to do where they are found.
constexpr std::string_view kIdle[] = {
    "/FieldGuide/HelpPage/Page/Safe/Contents/TabControls/row/object/Tab",  // the first one is open
    "/ReinforcementEntry/object/button",                                   // who stands for the player does so already
    "/ReinforcementEntry/object/button/button",
    "/TestGroupBattle/column/row/SmallButton",                                     // no team to clear
    "/TestGroupBattle/column/row/SmallButton2",                                    // draws teams at the second of two taps
    "/CharSetting/HelpPage/Page/Safe/Contents/row2/RoundButton",                   // no talents to clear
    "/Talent/column/object/button",                                                // adds talents to whoever is being raised
    "/Campaign/HelpPage/Page/Safe/Contents/object/scroll/column/EventTab/button",  // a chapter that isn't open
    "/Banners/object/row/Page1",                                                   // the banners may have turned there by themselves
    "/Banners/object/row/Page2",
};

struct Buttons : DaysOfPlay {
    // Each object in sight, and how it looks.
    using Sight = std::map<int64_t, std::string>;
    static void Look(const SceneObject& object, Sight& sight) {
        if (!object.Shown() || object.Name() == "TouchParticle") return;
        const auto place = [](float x) { return std::to_string(static_cast<int>(x)) + " "; };
        std::string& look = sight[object.InstanceId()];
        look = place(object.AnchoredPosition().x) + place(object.AnchoredPosition().y);
        if (const auto* label = object.Get<Label>()) look += label->Text();
        if (const auto* image = object.Get<Image>(); image && image->Sprite()) look += image->Sprite()->Name();
        for (const SceneObject* child : object.Children()) Look(*child, sight);
    }
    Sight Look() const {
        Sight sight;
        Look(TheEngine().Page(), sight);
        sight[-1] = std::to_string(pagesOfTheWeb);
        return sight;
    }
    // Whether something else has changed than what moves by itself.
    static bool HasChanged(const Sight& earlier, const Sight& before, const Sight& after) {
        const auto lookOf = [](const Sight& sight, int64_t object) {
            const auto found = sight.find(object);
            return found == sight.end() ? "" : found->second;
        };
        for (const Sight* sight : {&before, &after})
            for (const auto& [object, look] : *sight)
                if (lookOf(before, object) != lookOf(after, object) && lookOf(earlier, object) == lookOf(before, object)) return true;
        return false;
    }

    // By their places in the tree. Of the rows of a list the first two are enough.
    using Ways = std::map<std::string, SceneObject*>;
    static void FindButtons(SceneObject& object, const std::string& place, bool isInList, Ways& found) {
        if (const auto* group = object.Get<FadeGroup>(); !object.Shown() || (group && group->Alpha() == 0)) return;
        const auto* button = object.Get<Button>();
        if (button ? button->Interactable() : object.Get<UIElementTouch>() != nullptr) found.emplace(place, &object);
        isInList |= object.Get<ScrollView>() != nullptr;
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
        const auto isFree = [&] { return isAtStart() && Offers(first); };
        for (int i = 0; i < 6 && !isFree(); ++i) {
            driver.Back();
            driver.Wait(0.5f);
        }
        if (!isFree()) begin();
        return std::ranges::all_of(way, [&](const std::string& name) { return Follow(name); });
    }
    // What is chosen already can be chosen after another one.
    bool Works(const std::string& name, const std::string& other = "") {
        Follow(other);
        const Sight earlier = Look();
        driver.Wait(0.6f);
        const Sight before = Look();
        Follow(name);
        return HasChanged(earlier, before, Look());
    }
    // The next one of the same name beside it.
    static std::string OtherLike(const std::string& name, const Ways& ways) {
        const auto plain = [](std::string place) { return place.erase(place.find_last_not_of("0123456789") + 1); };
        const auto other =
            std::ranges::find_if(ways, [&](const auto& way) { return way.first != name && plain(way.first) == plain(name); });
        return other == ways.end() ? "" : other->first;
    }
    // Page by page, the nearest first.
    void Explore() {
        std::deque<std::vector<std::string>> pages = {{}};
        for (; !pages.empty(); pages.pop_front())
            while (GoTo(pages.front())) {
                const Ways ways = InSight();
                const auto next =
                    std::ranges::find_if(ways, [&](const auto& each) { return !tapped.contains(each.first) && Reaches(*each.second); });
                if (next == ways.end()) break;
                const std::string name = next->first;
                tapped.insert(name);
                const std::string other = OtherLike(name, ways);
                if (!Works(name) && !Works(name, other) && !Works(name, other)) {
                    EXPECT_TRUE(std::ranges::any_of(kIdle, [&](std::string_view idle) { return name.ends_with(idle); }))
                        << "nothing happens at " << name << " on the way " << testing::PrintToString(pages.front());
                } else if (pages.front().size() < 5) {
                    pages.push_back(pages.front());
                    pages.back().push_back(name);
                }
            }
    }
    void TapAll(std::function<void()> start, std::function<bool()> isThere) {
        driver.FrameTime = 0.05f;
        isAtStart = std::move(isThere);
        begin = [this, start] {
            start();
            TheEngine().Device.OpenAddress = [this](const std::string&) { return ++pagesOfTheWeb > 0; };
        };
        begin();
        isAtStart();
        driver.Wait(0.5f);
        const Ways ways = InSight();
        first = std::ranges::find_if(ways, [](const auto& way) { return Reaches(*way.second); })->first;
        Explore();
        EXPECT_GT(tapped.size(), 100u);
    }

    std::function<void()> begin;
    std::function<bool()> isAtStart;
    std::string first;  // of the buttons there
    std::set<std::string> tapped;
    int pagesOfTheWeb = 0;
};

TEST_F(Buttons, OfTheStartMenu) {
    TapAll(
        [&] {
            LogInWith("HUNDREDDAYS");
            driver.Await(
                "the start menu", [] { return UIStartMenu::IsMainPageActive() && !Transition::IsTransitionBusy(); }, 60);
            driver.Wait(1);
        },
        [] { return UIStartMenu::IsMainPageActive() && UIControl::LayerControl->Current() == UIStartMenu::Instance.Get(); });
}

TEST_F(Buttons, OfABattle) {
    TapAll(
        [&] {
            TakeOver("HUNDREDDAYS");
            driver.Await(
                "a free day", [&] { return IsFree(); }, 60);
            GameManagerBattle::Instance->StartTournamentBattle(9);
            ASSERT_TRUE(ReachMoveOrEnd(driver));
        },
        [] { return IsPlayersMove(); });
}

TEST_F(Buttons, OfTheDay) {
    const auto begin = [&] {
        TakeOver("HUNDREDDAYS");
        driver.Await(
            "a free day", [&] { return IsFree(); }, 60);
        UIOfficeScene::Instance->ForceQuit();
        UIHomeScene::Instance->ForceQuit();
    };
    TapAll([&] { begin(), UIOfficeScene::Instance->StartOfficeScene(), driver.Wait(2); },
           [] { return UIControl::LayerControl->Current() == UIOfficeScene::Instance.Get(); });
    TapAll([&] { begin(), UIHomeScene::Instance->StartHomeScene(), driver.Wait(2); },
           [] { return UIControl::LayerControl->Current() == UIHomeScene::Instance.Get(); });
    // A region, which lies in the world of the map.
    TapAll([&] { begin(), UIAdventurePanel::Instance->StartAdventurePanel(), driver.Wait(2); },
           [] {
               if (UIControl::LayerControl->Current() == UIAdventurePanel::Instance.Get())
                   AdventureLandmarkModule::Instance->StartRegionInfoPanel(1);
               return UIControl::LayerControl->Current() == AdventureLandmarkModule::Instance.Get();
           });
}

}  // namespace
}  // namespace sorvane
