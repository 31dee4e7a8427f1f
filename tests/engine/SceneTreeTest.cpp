/*
 * Builds small trees of scene objects and checks where they are placed, who is shown, what a copy
 * takes along, when handles go empty and in which order canvases lie. The SceneTree fixture starts
 * an engine for each of its tests with one object below the page, and the tests hang their own
 * objects under it. Small behaviours note the calls they get or hold handles, so that what the
 * tree does to them can be read afterwards. Tenths moves time on where a timer has to run or
 * destroyed objects have to leave memory. The last test has no tree and turns window pixels into
 * page points.
 */
#include <gtest/gtest.h>

#include "World.h"
#include "engine/Canvas.h"
#include "engine/CopiedObjects.h"
#include "engine/Image.h"
#include "engine/LayoutGroup.h"
#include "engine/SceneObjectExtensions.h"
#include "engine/Scenes.h"
#include "engine/Screen.h"

namespace sorvane {

using namespace CustomExtension;

namespace {

struct SceneTree : testing::Test, World {
    // Made after the World base, whose engine owns the page it is put under.
    SceneObject& Scene = SceneObject::Create("Scene", Engine.Page());

    SceneObject& Make(std::string name, SceneObject& parent) { return SceneObject::Create(std::move(name), parent); }
    // The names run together in sibling order, so a whole order can be compared as one word.
    std::string Names(const SceneObject& parent) {
        std::string names;
        for (SceneObject* child : parent.Children()) names += child->Name();
        return names;
    }
};

// The size is the part of the parent between the anchors plus the delta: 400 - 20 = 380 for the
// one with a margin. The position counts from the pivot's share of that part: 0.5 of 400, plus 10,
// is 210 for a centre moved by 10.
TEST_F(SceneTree, AnchorsPlaceAndStretch) {
    SceneObject& panel = Make("Panel", Scene);
    // With the pivot in the lower left corner, the panel's local points count from there.
    panel.SetPivot({0, 0});
    panel.SetSize({400, 200});
    SceneObject& box = Make("Box", panel);
    const struct {
        const char* Name;
        Vector2 Min, Max, Pivot, Position, Delta;
        Vector2 Size, Local;
    } cases[] = {
        {"centre", {0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {10, 0}, {100, 50}, {100, 50}, {210, 100}},
        {"upper right corner", {1, 1}, {1, 1}, {1, 1}, {-10, -10}, {100, 50}, {100, 50}, {390, 190}},
        {"fills with a margin", {0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {-20, -20}, {380, 180}, {200, 100}},
        {"strip along the top", {0, 1}, {1, 1}, {0.5f, 1}, {0, 0}, {0, 60}, {400, 60}, {200, 200}},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        box.SetAnchors(test.Min, test.Max);
        box.SetPivot(test.Pivot);
        box.SetAnchoredPosition(test.Position);
        box.SetSizeDelta(test.Delta);
        EXPECT_EQ(box.Size(), test.Size);
        EXPECT_EQ(box.LocalPosition(), (Vector3{test.Local.x, test.Local.y}));
        // SetSize and SetLocalPosition mean what they say whatever the anchors are. In a panel 500
        // wide, a box stretched across it needs a delta of 70 - 500 = -430 to be 70 wide.
        panel.SetWidth(500);
        box.SetSize({70, 70});
        EXPECT_EQ(box.Size(), (Vector2{70, 70}));
        box.SetLocalPosition({1, 2});
        EXPECT_EQ(box.LocalPosition(), (Vector3{1, 2}));
        // The next row uses the same panel and counts on 400.
        panel.SetWidth(400);
    }
}

TEST_F(SceneTree, PagePointsThroughTurnedAndScaledParents) {
    Scene.SetPivot({0, 0});
    SceneObject& hand = Make("Hand", Scene);
    hand.SetWorldPosition({300, 100});
    hand.SetRotation(90);
    hand.SetScale(2);
    SceneObject& finger = Make("Finger", hand);
    // 10 to the right is doubled to 20 and turned by 90 degrees to point up, so the finger is at
    // 300, 100 + 20. The depth is neither turned nor scaled.
    finger.SetLocalPosition({10, 0, 5});
    EXPECT_NEAR(finger.WorldPosition().x, 300, 1e-3);
    EXPECT_NEAR(finger.WorldPosition().y, 120, 1e-3);
    EXPECT_EQ(finger.WorldPosition().z, 5);

    // With true, the object stays where it is seen, and its local position is worked out anew.
    finger.SetParent(Scene, true);
    EXPECT_NEAR(finger.WorldPosition().y, 120, 1e-3);
    finger.SetParent(hand);
    finger.SetWorldPosition({300, 120});
    // The same way back: 20 up is turned to the right and halved, which gives 10.
    EXPECT_NEAR(finger.LocalPosition().x, 10, 1e-3);
    // Going back would divide by the scale, so a scale of 0 must give 0 and not an endless number.
    hand.SetScale(0);
    finger.SetWorldPosition({1, 1});
    EXPECT_EQ(finger.LocalPosition().x, 0) << "a parent of no size has no way back";
}

// As the guide does, who lifts a button above the shade.
TEST_F(SceneTree, KeepTheirLookAboveTheShade) {
    SceneObject &panel = Make("Panel", Scene), &overlay = Make("Overlay", Scene);
    panel.SetSize({380, 180});
    panel.SetScale(0.5f);
    overlay.SetSize({1060, 1900});
    SceneObject& button = Make("Button", panel);
    button.SetAnchors({0, 0}, {1, 1});
    // The button fills the panel less 20, so it is 360 by 180. With the same anchors and delta in
    // the overlay it would be 1040 by 1900, so a copy has to take over the size itself.
    button.SetSizeDelta({-20, 0});
    button.SetSwell(0.3f);
    const Rect seen{button.PageRect()};
    SceneObject& copy = button.CopyOnto(overlay);
    EXPECT_EQ(copy.Size(), (Vector2{360, 180}));
    // The panel's scale of 0.5 is no longer above the copy, which therefore has to carry it.
    EXPECT_EQ(copy.Scale(), (Vector2{0.5f, 0.5f})) << "a punch on its way is no part of it";
    EXPECT_NEAR(copy.PageRect().Center().x, seen.Center().x, 0.01f);
    button.Add<ContentFitter>(true, true);
    SceneObject& second = button.CopyOnto(overlay);
    Tenths(1);
    EXPECT_EQ(second.Size(), (Vector2{360, 180})) << "it has its size from the original";
    // The original is moved next and must keep its size too, so the fitter goes first.
    button.Remove(*button.Get<ContentFitter>());
    button.SetRotation(30);
    // Keeping the place means keeping size, scale and rotation as seen as well.
    button.SetParent(overlay, true);
    EXPECT_EQ(button.Size(), (Vector2{360, 180}));
    EXPECT_NEAR(button.Scale().x, 0.5f, 1e-4f);
    EXPECT_NEAR(button.Rotation(), 30, 1e-3f);
}

TEST_F(SceneTree, OrderAndPlaceInTheTree) {
    SceneObject &a = Make("a", Scene), &b = Make("b", Scene), &c = Make("c", Scene);
    a.SetSiblingIndex(1);
    EXPECT_EQ(Names(Scene), "bac");
    // An index beyond the end means the last place.
    a.SetSiblingIndex(99);
    EXPECT_EQ(Names(Scene), "bca");
    a.SetSiblingIndex(0);
    EXPECT_EQ(Names(Scene), "abc");
    b.SetParent(c);
    EXPECT_EQ(b.FullName(), "Scene/c/b");
    // An object can't go below its own child, as the two would then hang on nothing but each
    // other. The refusal leaves the tree as it was.
    EXPECT_THROW(c.SetParent(b), std::logic_error);
    EXPECT_EQ(Names(Scene), "ac");
    // The object is gone for the tree at once, but its memory stays until time moves on, so the
    // reference may still be used on the next line.
    b.Destroy();
    EXPECT_THROW(a.SetParent(b), GoneError);
    EXPECT_EQ(Names(Scene), "ac") << "it stays where it was";
    a.Destroy();
    EXPECT_EQ(Names(Scene), "c") << "a destroyed child leaves at once";
    EXPECT_GT(Make("d", Scene).InstanceId(), c.InstanceId());
}

// Writes down its calls: + for shown, - for hidden, x for destroyed. It has no Copy, so it doesn't
// go along when its object is copied.
struct Eye : Behaviour {
    std::string Seen;
    // Lets a test step in while the tree is still telling others that they are shown.
    std::function<void()> Then;
    void OnShown() override {
        Seen += "+";
        if (Then) Then();
    }
    void OnHidden() override { Seen += "-"; }
    void OnDestroyed() override { Seen += "x"; }
};

// Only a change of what is really seen is told. Adding gives +, hiding the page -, and hiding the
// row then nothing. Showing the page gives nothing either, as the row itself is hidden. Showing
// the row gives +, and moving it under a hidden parent -.
TEST_F(SceneTree, ShownIsInherited) {
    SceneObject &page = Make("page", Scene), &row = Make("row", page);
    Eye& eye = row.Add<Eye>();
    page.SetShown(false);
    row.SetShown(false);
    page.SetShown(true);
    EXPECT_TRUE(!row.ShownInTree() && page.ShownInTree());
    row.SetShown(true);
    SceneObject& hidden = Make("hidden", Scene);
    hidden.SetShown(false);
    row.SetParent(hidden);
    // Shown is the object's own setting and survives the move; ShownInTree asks the parents too.
    EXPECT_TRUE(row.Shown() && !row.ShownInTree());
    EXPECT_EQ(eye.Seen, "+-+-");
    EXPECT_EQ(Make("new", hidden).Add<Eye>().Seen, "");

    SceneObject& next = Make("next", hidden);
    Eye& last = next.Add<Eye>();
    // The row comes before next below hidden, so its Eye is told first and destroys next before
    // its turn.
    eye.Then = [&next] { next.Destroy(); };
    hidden.SetShown(true);
    EXPECT_EQ(last.Seen, "x") << "what a neighbour has destroyed is not shown";
}

TEST_F(SceneTree, BehavioursGoOneByOne) {
    SceneObject& page = Make("page", Scene);
    Eye &first = EnsureCompo<Eye>(page), &second = page.Add<Eye>();
    const Ref<Eye> handle = first;
    // Adds only if there is none, and otherwise returns the first.
    EXPECT_EQ(&EnsureCompo<Eye>(page), &first);
    EXPECT_EQ(GetInterfaceComponents<Eye>(page), (std::vector{&first, &second}));
    // Gives the last of several, unlike EnsureCompo.
    EXPECT_EQ(GetInterfaceComponent<Eye>(page), &second);
    // Takes one at a time, the first one first. Its notes are read before time moves on, while its
    // memory is still there.
    EXPECT_TRUE(KillCompo<Eye>(page));
    EXPECT_EQ(first.Seen, "+x");
    EXPECT_FALSE(handle);
    Tenths(1);
    page.SetShown(false);
    EXPECT_EQ(second.Seen, "+-");
    EXPECT_TRUE(KillCompo<Eye>(page));
    EXPECT_FALSE(KillCompo<Eye>(page));
}

struct Link : Behaviour {
    Ref<SceneObject> Inside, Outside;
    int Value = 0;
    // The copied handles still point at the original's objects until Relink is called.
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<Link>(*this); }
    // Turns a handle to something that was copied along into one to its copy. Others stay: Inside
    // moves to the new icon, Outside remains with Scene.
    void Relink(const CopiedObjects& copied) override {
        copied.Relink(Inside);
        copied.Relink(Outside);
    }
};

TEST_F(SceneTree, CopiesAsItStands) {
    SceneObject &button = Make("button", Scene), &icon = Make("icon", button);
    Link& link = button.Add<Link>();
    link.Inside = icon, link.Outside = Scene, link.Value = 7;
    button.Add<Eye>();
    icon.SetShown(false);
    icon.SetSize({30, 40});
    button.SetRotation(15);

    // Below itself, too.
    SceneObject& copy = button.Copy(icon);
    // The copy hangs below the icon, which is itself being copied. It must hold the icon as it was
    // before, without a copy inside the copy.
    ASSERT_EQ(copy.ChildCount(), 1);
    SceneObject& copiedIcon = *copy.Child(0);
    EXPECT_EQ(copiedIcon.Size(), (Vector2{30, 40}));
    EXPECT_FALSE(copiedIcon.Shown());
    EXPECT_EQ(copiedIcon.ChildCount(), 0);
    EXPECT_EQ(copy.Rotation(), 15);
    EXPECT_FALSE(copy.Get<Eye>()) << "what has no copy of its own stays behind";
    EXPECT_EQ(copy.Get<Link>()->Inside, &copiedIcon);
    EXPECT_EQ(copy.Get<Link>()->Outside, &Scene);
    EXPECT_EQ(copy.Get<Link>()->Value, 7);
    // The copy is a child of the original icon and goes with it.
    icon.Destroy();
    EXPECT_TRUE(copy.IsGone());
}

TEST_F(SceneTree, CanvasesAreLayersByOrderAndThenByTree) {
    SceneObject &popup = Make("popup", Scene), &map = Make("map", Scene), &guide = Make("guide", map), &hidden = Make("hidden", Scene);
    hidden.SetShown(false);
    // Added in another order than that of the tree, which must make no difference. The page is a
    // layer too, and the hidden one is left out.
    for (SceneObject* object : {&guide, &map, &popup, &hidden}) object->Add<Canvas>();
    const auto layers = [] {
        std::string names;
        for (SceneObject* layer : Canvas::Layers()) names += layer->Name() + " ";
        return names;
    };
    EXPECT_EQ(layers(), "Page popup map guide ");
    // The number counts before the tree, and a child doesn't follow its parent: map goes to the
    // top with 1100 and guide stays with the others.
    map.Get<Canvas>()->SetOrder(1100);
    popup.Get<Canvas>()->SetOrder(-1);
    hidden.SetShown(true);
    EXPECT_EQ(layers(), "popup Page guide hidden map ");
    // Among equal numbers the place in the tree decides, so hidden now comes before guide. Hiding
    // and showing map again must not lose its 1100.
    hidden.SetSiblingIndex(0);
    map.SetShown(false);
    map.SetShown(true);
    popup.Destroy();
    EXPECT_EQ(layers(), "Page hidden guide map ");
}

TEST_F(SceneTree, HandlesFollowTheObjectAndNothingElse) {
    Ref<SceneObject> first, second;
    first = Make("row", Scene), second = first;
    // A handle to the base class counts as one more on the same object, so there are three.
    Ref<Tracked> base = first;
    EXPECT_TRUE(first && second == first && base);
    EXPECT_EQ(first->HandleCount(), 3);
    first->Destroy();
    EXPECT_FALSE(first || second || base);
    // A handle that has gone empty throws when used.
    EXPECT_THROW(second->Name(), GoneError);
    Tenths(1);
    EXPECT_FALSE(second) << "also after its memory is gone";
}

TEST_F(SceneTree, WalksAndPaths) {
    SceneObject &a = Make("A", Scene), &b = Make("B", Scene), &a1 = Make("A1", a);
    Make("A1", a);
    a.SetShown(false);
    std::string level, deep;
    // After the name come depth and index: "A10" is A at depth 1, first child, and "A120" is A1 at
    // depth 2, first child.
    const auto write = [](std::string& to) {
        return
            [&to](SceneObject& object, int depth, int index) { to += object.Name() + std::to_string(depth) + std::to_string(index) + " "; };
    };
    // Leaves out the object it starts from, where the depth-first walk begins with it. Both go
    // through the hidden A.
    BreathFirstSearch(Scene, write(level));
    EXPECT_EQ(level, "A10 B11 A120 A121 ");
    DepthFirstSearch(&Scene, write(deep));
    EXPECT_EQ(deep, "Scene00 A10 A120 A121 B11 ");

    // Two children are called A1, and the first is found.
    EXPECT_EQ(FindDescendant(&Scene, "A/A1"), &a1);
    EXPECT_EQ(FindDescendant(&Scene, "A/x/A1"), nullptr);
    EXPECT_EQ(FindDescendant(&Scene, ""), nullptr);
    EXPECT_EQ(FindSceneObject_FullPath("Scene/A/A1"), &a1);
    EXPECT_EQ(FindSceneObject_FullPath("A/A1"), nullptr) << "A is hidden";
    EXPECT_EQ(FindSceneObject_FullPath("Scene"), nullptr);
    EXPECT_EQ(RelativePath(a1, Scene), "A/A1");
    // Empty text is the path to the object itself; no value at all means that it isn't below the
    // other.
    EXPECT_EQ(RelativePath(a, a), "");
    EXPECT_EQ(RelativePath(a1, b), std::nullopt);
    EXPECT_EQ(FindAncestor(&a1, "Scene"), &Scene);
    // The search starts at the parent, so an object isn't its own ancestor.
    EXPECT_EQ(FindAncestor(&a1, "A1"), nullptr);
    EXPECT_EQ(&GetAncestor(a1, 1), &a);
    // Too many steps end at the page.
    EXPECT_EQ(&GetAncestor(a1, 99), &Engine.Page());
    EXPECT_EQ(GetAncestors(a1), (std::vector{&a, &Scene, &Engine.Page()}));
    // A path that leads nowhere changes nothing, and the object it starts from keeps its setting
    // too.
    TransformExtensions::SetActive(&Scene, false, "A/x");
    EXPECT_TRUE(Scene.Shown());
    TransformExtensions::SetActive(&Scene, true, "A");
    EXPECT_TRUE(a.Shown());
}

TEST_F(SceneTree, GroupsBelowAnObject) {
    SceneObject &near = Make("near", Scene), &far = Make("far", Scene), &deep = Make("deep", far);
    for (SceneObject* object : {&near, &far, &deep}) object->Add<Image>();
    SetLocal_Z(near, 5);
    SetLocal_Z(far, 5);
    EXPECT_EQ(GetFrontMostCollider(Scene), near.Get<Image>()) << "of equals the first";
    // The smaller depth is in front: deep is now at 5 - 1 = 4, before the two at 5.
    ShiftLocal_Z(deep, -1);
    EXPECT_EQ(GetFrontMostCollider(Scene), deep.Get<Image>());
    SetDescendantCollider(far, false);
    // Goes to what is below far and leaves far itself drawn.
    SetDescendantRenderer(far, false);
    EXPECT_EQ(GetFrontMostCollider(Scene), near.Get<Image>());
    EXPECT_TRUE(far.Get<Image>()->Drawn() && !deep.Get<Image>()->Drawn());
    EXPECT_EQ(GetComponentFromTree<Image>(Scene), deep.Get<Image>());

    far.SetScale(2);
    // Sets the scale as seen on the page: below a parent of 2, the object's own becomes 0.5. With
    // a parent of 0 it can't be worked out, and the answer is false.
    EXPECT_TRUE(SetLossyScale(deep, {1, 1}));
    EXPECT_EQ(deep.Scale(), (Vector2{0.5f, 0.5f}));
    far.SetScale(0);
    EXPECT_FALSE(SetLossyScale(deep, {0, 0}));
    far.SetScale(1);
    far.SetRotation(30);
    Set_X(far, 100);
    Shift_Y(far, 20);
    const Vector3 place = far.WorldPosition();
    EXPECT_EQ(place.x, 100);
    // The copy stands in the same place with its child and its name, but its rotation is back to
    // 0.
    SceneObject& copy = Instantiate(far);
    EXPECT_TRUE(copy.Name() == "far" && copy.Rotation() == 0 && copy.ChildCount() == 1);
    EXPECT_EQ(copy.WorldPosition(), place);
}

TEST_F(SceneTree, DestroysItselfInTime) {
    Ref<SceneObject> spark = Make("spark", Scene), flag = Make("flag", Scene);
    spark->Add<SelfDestruct>(0.3f);
    // A time of 0 means that it stays.
    flag->Add<SelfDestruct>(0.0f);
    Tenths(3);
    EXPECT_TRUE(spark);
    Tenths(2);
    EXPECT_FALSE(spark);
    EXPECT_TRUE(flag);
}

TEST(Screen, FitsThePageIntoAnyWindow) {
    // The page is 1920 high, or 1080 wide and higher on a long phone, and at most 1440 wide. On
    // the desktop one pixel is two units, so 3840 would fit across; the 1200 left over make two
    // bars of 600 units or 300 pixels each...
    const struct {
        const char* Name;
        Vector2 Pixels;
        // In pixels. Left empty, it stands for the whole page.
        Rect Safe;
        Vector2 Size;
        Rect SafeArea;
        Vector2 Pixel, Point;  // y down, and on the page
    } cases[] = {
        {"phone of old", {1080, 1920}, {}, {1080, 1920}, {0, 0, 1080, 1920}, {0, 0}, {0, 1920}},
        {"long phone with a notch", {540, 1200}, {0, 20, 540, 1130}, {1080, 2400}, {0, 40, 1080, 2260}, {270, 1200}, {540, 0}},
        {"tablet", {1536, 2048}, {}, {1440, 1920}, {0, 0, 1440, 1920}, {768, 1024}, {720, 960}},
        {"desktop, with bars", {1920, 960}, {}, {1440, 1920}, {0, 0, 1440, 1920}, {600, 960}, {0, 0}},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        class Screen screen;
        screen.SetPixels(test.Pixels, test.Safe);
        EXPECT_EQ(screen.Size(), test.Size);
        EXPECT_EQ(screen.SafeArea(), test.SafeArea);
        EXPECT_NEAR(screen.FromPixels(test.Pixel).x, test.Point.x, 1e-3);
        EXPECT_NEAR(screen.FromPixels(test.Pixel).y, test.Point.y, 1e-3);
    }
}

}  // namespace
}  // namespace sorvane
