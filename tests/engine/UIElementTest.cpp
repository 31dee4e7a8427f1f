// Elements as screens use them: actions by id, fingers, countdowns.

#include "engine/UIElement.h"

#include <gtest/gtest.h>

#include "World.h"
#include "engine/Driver.h"
#include "engine/Image.h"
#include "engine/UIElementTimer.h"
#include "engine/UIElementTouch.h"

namespace sorvane {
namespace {

// Bases are built before members and GoogleTest makes a new fixture for each test, so Heard starts
// empty. Actions write into it, and the tests compare the text to learn which ones ran and in what
// order.
struct Elements : testing::Test, World {
    sorvane::Driver Driver;
    std::string Heard;

    // Both anchors sit in the page's (0, 0) corner, so a place given here is the same number the
    // tests hand to the Driver as a finger position.
    SceneObject& Make(const char* name, Vector2 place) {
        SceneObject& object = SceneObject::Create(name, Engine.Page());
        object.SetAnchors({0, 0}, {0, 0});
        object.SetAnchoredPosition(place);
        object.Add<Image>();
        return object;
    }
    // The closure keeps the text pointer, not a copy, so pass string literals. The name comes from
    // the element handed in: "tab" with "a" is heard as "taba ".
    UIElement::Action Says(const char* text) {
        return [this, text](UIElement& element) { Heard += element.Object().Name() + text + " "; };
    }
};

TEST_F(Elements, RunTheActionOfTheId) {
    auto& tab = Make("tab", {0, 0}).Add<UIElement>();
    // Taking Heard out with std::exchange empties it, so each expectation sees its own clicks
    // alone.
    const auto click = [&](std::initializer_list<int> ids) {
        for (int id : ids) tab.OnClick(id);
        return std::exchange(Heard, "");
    };
    EXPECT_EQ(click({0}), "");
    tab.SetOnClickAction({Says("a"), nullptr});
    tab.AddAction(4, Says("e"));
    EXPECT_EQ(click({0, 1, 4}), "taba tabe ");
    // A list replaces the ids it covers, here 0 and 1, and leaves id 4 as it was. The log below
    // has no overriding line for this, only for AddAction on a taken id.
    tab.SetOnClickAction({Says("A"), Says("B")});
    EXPECT_EQ(click({0, 1, 4}), "tabA tabB tabe ");
    tab.AddAction(4, Says("E"));
    // A single action goes to id 0; B and E stay.
    tab.SetOnClickAction(Says("1"));
    EXPECT_EQ(click({0, 1, 4}), "tab1 tabB tabE ");
    // An empty list is not a list that covers nothing: it clears every id.
    tab.SetOnClickAction(std::vector<UIElement::Action>());
    EXPECT_EQ(click({0}), "");
    // An action may replace the table or destroy the element.
    tab.SetOnClickAction([&](UIElement& element) {
        // The action removes itself and its element while it runs, yet Says still reads the
        // element's name afterwards. Both must stay alive until the call returns.
        element.ResetActions();
        element.Object().Destroy();
        Says("gone")(element);
    });
    EXPECT_EQ(click({0}), "tabgone ");
    EXPECT_EQ(Logged, (std::vector<std::string>{"tab: OnClickAction is null", "Overriding existing Action on [tab] Action ID: 4",
                                                "tab loses all its actions", "tab: invalid Action ID 0"}));
}

TEST_F(Elements, TellWhatAFingerDoes) {
    auto& card = Make("card", {200, 200}).Add<UIElementTouch>();
    SceneObject &shelf = Make("shelf", {600, 200}), &bin = Make("bin", {900, 200});
    const auto note = [this](UIElement&, const PointerEvent& event) {
        const std::string name = std::string(Name(event.Action)) + " ";
        // A drag has many steps, so a repeated name is written once. The leading space matters:
        // "BeginDrag " ends with "Drag " but not with " Drag ", so the first Drag after it still
        // counts.
        if (!Heard.ends_with(" " + name)) Heard += name;
    };
    card.SetOnPointerDownAction(note);
    card.SetOnPointerUpAction(note);
    card.SetOnPointerClickAction(note);
    card.SetOnBeginDragAction(note);
    card.SetOnDragAction(note);
    Driver.Tap(card.Object());
    EXPECT_EQ(std::exchange(Heard, ""), "Down Up Click ");

    int overShelf = 0, elsewhere = 0;
    // This adds to the general drag action above rather than replacing it, as "Drag" is still
    // heard below. For one object the first action stays and a second is ignored.
    card.SetOnDragAction(shelf, [&] { ++overShelf; });
    card.SetOnDragAction(shelf, [&] { FAIL() << "the first one stays"; });
    card.SetDragDefault([&] { ++elsewhere; });
    // The path starts away from the shelf and ends on it, so both counters must move. No Click
    // follows a drag.
    Driver.Drag({200, 200}, {600, 200});
    EXPECT_EQ(std::exchange(Heard, ""), "Down BeginDrag Drag Up ");
    EXPECT_TRUE(overShelf > 0 && elsewhere > 0);

    auto& target = bin.Add<UIElementTouch>();
    target.SetOnDropAction(note);
    target.SetOnDropAction(bin, [&] { Heard += "in the bin"; });
    // The drop is heard by the element on the bin, not by the dragged card, and comes before the
    // card's Up.
    Driver.Drag({200, 200}, {900, 200});
    EXPECT_EQ(Heard, "Down BeginDrag Drag Drop in the binUp ");
}

TEST_F(Elements, CountDownToAMoment) {
    auto& offer = Make("offer", {0, 0}).Add<UIElementTimer>();
    std::vector<double> left;
    Tenths(2);
    EXPECT_FALSE(offer.Stepping());
    offer.SetTimerUpdateAction([&](UIElementTimer&, TimeSpan remaining) { left.push_back(remaining.TotalSeconds()); },
                               TimeSpan::FromSeconds(60));
    // A long absence gives one call with the time that is left, not one call for each moment
    // missed.
    Engine.Advance(0.1f, 30);  // the player was away
    ASSERT_EQ(left.size(), 1u);
    EXPECT_NEAR(left[0], 29.8, 0.001);
    offer.SetStepping(false);
    Tenths(1);
    EXPECT_EQ(left.size(), 1u);
    // The timer was already stopped. Taking its action away must not set it going again.
    offer.SetTimerUpdateAction(nullptr, {});
    Tenths(1);
    EXPECT_FALSE(offer.Stepping());
}

// A lesson shows a copy of a live element: as it looks, without what it does.
TEST_F(Elements, CopiesHaveNoActions) {
    SceneObject& card = Make("card", {200, 200});
    auto& touch = card.Add<UIElementTouch>();
    touch.EntryID = 7;
    touch.SetOnClickAction(Says("a"));
    touch.SetOnPointerClickAction([this](UIElement&, const PointerEvent&) { Heard += "tap "; });
    // The copy is moved aside so that each tap can reach only one of the two.
    SceneObject& copy = card.Copy(Engine.Page());
    copy.SetAnchoredPosition({600, 200});
    Driver.Tap(copy);
    EXPECT_EQ(Heard, "");
    EXPECT_EQ(copy.Get<UIElement>()->EntryID, 7);
    EXPECT_FALSE(copy.Get<UIElement>()->OnClickActions);
    // The original keeps its pointer action. The action under id 0 stays silent, because a tap
    // alone does not call OnClick.
    Driver.Tap(card);
    EXPECT_EQ(Heard, "tap ");
}

}  // namespace
}  // namespace sorvane
