// Widgets under a finger and a keyboard, as a player uses them.

#include <gtest/gtest.h>

#include <cmath>

#include "World.h"
#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/Driver.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/Input.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/LayoutGroup.h"
#include "engine/Particles.h"
#include "engine/ScrollView.h"
#include "engine/Sequence.h"
#include "engine/Slider.h"
#include "engine/TextLayout.h"
#include "engine/Toggle.h"
#include "engine/UIElement.h"

namespace sorvane {
namespace {

// Panel can be made in its initialiser because the World base, which holds Engine, is built before
// it. Tests hang their widgets below Panel and work them through Driver, as a player would.
struct Widgets : testing::Test, World {
    sorvane::Driver Driver;
    SceneObject& Panel = Make("Panel", Engine.Page(), {540, 960}, {1000, 1000});

    // The place is in world coordinates whatever the parent, so the numbers that place a widget
    // also serve as finger positions.
    static SceneObject& Make(const std::string& name, SceneObject& parent, Vector2 place, Vector2 size) {
        SceneObject& object = SceneObject::Create(name, parent);
        object.SetSize(size);
        object.SetWorldPosition({place.x, place.y});
        return object;
    }
    // Something to touch.
    SceneObject& Picture(const std::string& name, Vector2 place, Vector2 size, SceneObject* parent = nullptr) {
        SceneObject& object = Make(name, parent ? *parent : Panel, place, size);
        object.Add<Image>();
        return object;
    }
};

TEST_F(Widgets, ButtonsCallTheirElement) {
    auto& element = Panel.Add<UIElement>();
    std::string heard;
    element.AddAction(3, [&heard](UIElement&) { heard += "3"; });
    SceneObject& object = Picture("Button", {300, 300}, {200, 100});
    // The button's object has no UIElement of its own. Its id 3 reaches the one on Panel, its
    // parent.
    auto& button = object.Add<Button>(3);
    Driver.Tap(object);
    EXPECT_EQ(heard, "3");
    button.SetInteractable(false);
    Driver.Tap(object);
    EXPECT_EQ(heard, "3");
    // Not being interactable stops fingers only; a click from code still goes through.
    button.Click();
    EXPECT_EQ(heard, "33");
    button.SetInteractable(true);
    auto& group = Panel.Add<FadeGroup>();
    // A group above the button blocks it although the button's own flag is on.
    group.SetInteractable(false);
    Driver.Tap(object);
    EXPECT_EQ(heard, "33");
    group.SetInteractable(true);

    // A tap may destroy its own button; what code has set does not go into copies.
    button.SetOnClick([&] {
        object.Destroy();
        heard += "!";
    });
    // The copy is made before the tap that destroys the original. It keeps id 3 but not the action
    // set by code, so "33" is followed by "!" from the original and "3" from the copy.
    SceneObject& copy = object.Copy(Panel);
    copy.SetWorldPosition({700, 300});
    Driver.Tap(object);
    Driver.Tap(copy);
    EXPECT_EQ(heard, "33!3");
    EXPECT_TRUE(Logged.empty());
}

TEST_F(Widgets, TogglesAndSlidersTellOnlyWhatThePlayerDid) {
    SceneObject& box = Picture("Toggle", {300, 300}, {100, 100});
    SceneObject& mark = Picture("Mark", {300, 300}, {80, 80}, &box);
    auto& toggle = box.Add<Toggle>();
    EXPECT_FALSE(mark.Shown());
    std::string heard;
    toggle.SetOnChange([&](bool on) { heard += on ? "on " : "off "; });
    // Setting the toggle by code is silent. It is on from here, so the first tap reports "off" and
    // the second "on".
    toggle.SetOn(true);
    Driver.Tap(box);
    Driver.Tap(box);
    EXPECT_EQ(heard, "off on ");
    EXPECT_TRUE(mark.Shown());

    SceneObject& bar = Picture("Slider", {500, 500}, {400, 40});
    auto& fill = Picture("Fill", {500, 500}, {400, 40}, &bar).Add<Button>().Object();
    // The fill goes before the Slider is added, so the slider has to manage with a handle alone.
    fill.Destroy();
    SceneObject& handle = Picture("Handle", {500, 500}, {60, 60}, &bar);
    auto& slider = bar.Add<Slider>();
    slider.SetRange(0, 10);
    slider.SetWholeNumbers(true);
    std::vector<float> values;
    slider.SetOnChange([&](float value) { values.push_back(value); });
    // The value is held to the range, 12 becoming 10, and OnChange stays silent as it does for the
    // toggle: the list below holds only the tap's 5.
    slider.SetValue(12);
    EXPECT_EQ(slider.Value(), 10);
    Driver.Tap(Vector2{500, 500});
    EXPECT_EQ(values, (std::vector<float>{5}));
    EXPECT_EQ(handle.WorldPosition().x, 500);
    // The bar runs from x 300 to 700, so 620 gives (620 - 300) / 400 * 10 = 8.
    Driver.Drag({500, 500}, {620, 505});
    EXPECT_EQ(slider.Value(), 8);
    // The finger moves 400 up or down but only 220 sideways, so the slider lets it go. Had it
    // followed to x 400, the value would have dropped to about 2.5.
    Driver.Drag({620, 500}, {400, 900});  // for a list around it
    EXPECT_EQ(slider.Value(), 8);
    slider.SetInteractable(false);
    // At x 320 a working slider would go to about 0.5, so an unchanged 8 shows that the tap was
    // refused.
    Driver.Tap(Vector2{320, 500});
    EXPECT_EQ(slider.Value(), 8);
}

// A button keeps its words side by side while they can be read; a name that is much too long takes two lines.
TEST_F(Widgets, LabelsShrinkBeforeTheyBreak) {
    Label& label = Make("Label", Picture("Button", {400, 400}, {300, 80}), {400, 400}, {300, 80}).Add<Label>();
    label.SetFontSize(44);
    label.SetShrinks(true);
    const struct {
        const char* Text;
        size_t Lines;
    } cases[] = {{"Go", 1}, {"Stay where we are", 1}, {"The Hostile Takeover of the Year, Second Attempt", 2}};
    for (const auto& test : cases) {
        label.SetText(test.Text);
        EXPECT_EQ(label.Lines().Lines.size(), test.Lines) << test.Text;
        // Breaking does not end the shrinking: two lines must still fit the height of 80, which is
        // less than twice the font size of 44.
        EXPECT_LE(label.Lines().Size.y, 80) << test.Text;
    }
}

// Tabs: whichever is marked, the longest decides for all, and those without room for doubt keep their own size.
TEST_F(Widgets, LabelsOfARowAreAlike) {
    SceneObject& row = Picture("Row", {400, 400}, {600, 80});
    std::vector<Label*> labels;
    for (const char* text : {"All", "Inner strengths", "Items"}) {
        // The index comes from the labels made so far, which puts the tabs at x 100, 350 and 600,
        // edge to edge at 250 wide.
        const Vector2 place{250.f * static_cast<float>(labels.size()) + 100, 400};
        Label& label = *labels.emplace_back(&Make("Label", Make("Tab", row, place, {250, 80}), place, {230, 60}).Add<Label>());
        label.SetText(text);
        label.SetShrinks(true);
    }
    row.Add<TextFitter>();
    // Marks one tab with the larger font size, then runs frames so that the TextFitter on the row
    // can act before the line heights are read.
    const auto heights = [&](size_t marked) {
        std::vector<float> heights;
        for (size_t i = 0; i < labels.size(); ++i) labels[i]->SetFontSize(i == marked ? 50 : 45);
        Driver.Frames();
        for (const Label* label : labels) heights.push_back(label->Lines().Size.y);
        return heights;
    };
    const std::vector<float> first = heights(0);
    EXPECT_EQ(first, std::vector(3, first[0]));
    // Moving the mark to another tab must change no height, or the row would jump as the player
    // switches.
    EXPECT_EQ(heights(1), first);
    // With the long text gone there is more room, so the untouched "Items" grows as well.
    labels[1]->SetText("Arts");
    EXPECT_GT(heights(0)[2], first[2]);
}

TEST_F(Widgets, FieldsAreTypedInto) {
    SceneObject& box = Picture("Field", {400, 400}, {300, 80});
    auto& text = Make("Text", box, {400, 400}, {280, 80}).Add<Label>();
    SceneObject& placeholder = Make("Placeholder", box, {400, 400}, {280, 80});
    auto& field = box.Add<InputField>();
    std::string changes, ended;
    field.SetOnChange([&](const std::string& now) { changes += now + " "; });
    field.SetOnEnd([&](const std::string& now) { ended += now + ";"; });
    // No field has been tapped yet, so the typed text goes nowhere.
    Driver.Type("lost");
    EXPECT_TRUE(placeholder.Shown() && text.Text().empty());

    Driver.Tap(box);
    Driver.Type("劍客");
    // Something that looks like a tag is plain text to the field and reaches its label unchanged.
    Driver.Type("<b>");
    EXPECT_EQ(field.Text(), "劍客<b>");
    EXPECT_EQ(text.Text(), "劍客<b>");
    EXPECT_FALSE(placeholder.Shown());
    // All the keys are handed in before a frame runs, so the field must work through them in order
    // and lose none.
    const auto press = [&](std::initializer_list<Key> keys) {
        for (const Key key : keys) Engine.Input.TakeKey(key);
        Driver.Frames();
    };
    // From "劍客<b>" two Backspaces leave "劍客<". Home and Delete take 劍, a whole character and not
    // one byte. Right and Left return to the start, and the extra Left has nowhere to go.
    press({Key::Backspace, Key::Backspace, Key::Home, Key::Delete, Key::Right, Key::Left, Key::Left});
    EXPECT_EQ(field.Text(), "客<");
    field.SetLimit(3);
    // Two characters are there and the limit is 3, so only "a" fits, at the cursor in front. The
    // limit counts characters: "a客<" is already five bytes.
    Driver.Type("abc");
    EXPECT_EQ(field.Text(), "a客<");
    press({Key::Return});
    // Return ends the editing, so what is typed next is not taken.
    EXPECT_EQ(ended, "a客<;");
    Driver.Type("lost");
    EXPECT_EQ(field.Text(), "a客<");

    field.SetText("secret");
    field.SetSecret(true);
    // Only the label shows dots, one for each character; Text and the end action still give the
    // real words.
    EXPECT_EQ(text.Text(), "●●●●●●");
    field.SetLimit(40);
    Driver.Tap(box);
    Driver.Type("一二三四五六七八九十一二三四五六七八九十");
    // The 26 characters are too wide for the label of 280, yet what it shows must stay inside,
    // give or take one unit.
    EXPECT_LE(text.PreferredWidth(), 281);
    Driver.Tap(Vector2{800, 800});  // elsewhere
    EXPECT_EQ(ended, "a客<;secret一二三四五六七八九十一二三四五六七八九十;");
    // The first 13 bytes are "劍客 " with 7 and "劍客" with 6. So the first report has both characters
    // at once, and the second starts with them again.
    EXPECT_EQ(changes.substr(0, 13), "劍客 劍客");
    Driver.Tap(box);
    // The field is destroyed while it is being edited; typing afterwards must neither reach it nor
    // log anything.
    box.Destroy();
    Driver.Type("gone");
    EXPECT_TRUE(Logged.empty());
}

TEST_F(Widgets, FieldsTakeNoBookFromTheClipboard) {
    SceneObject& box = Picture("Field", {400, 400}, {300, 80});
    Make("Text", box, {400, 400}, {280, 80}).Add<Label>();
    auto& field = box.Add<InputField>();
    Driver.Tap(box);
    Driver.Type(std::string(200'000, 'x'));
    // No limit was set here, so the 100 is what a field allows by itself.
    EXPECT_EQ(field.Text().size(), 100u);
}

struct Lists : Widgets {
    // These three are built in the order they are declared, each needing the one before, and
    // Content is in place when the ScrollView is added.
    SceneObject& Window = Picture("List", {500, 500}, {600, 800});
    SceneObject& Content = Make("Content", Window, {500, 500}, {600, 100});
    ScrollView& View = Window.Add<ScrollView>(false, true);

    // Content hangs from the window's top edge at full width and grows downwards. Forty rows of
    // 100 make it 4000 high in a window of 800, so the position can run from 0 to 3200. The frames
    // at the end let the layout settle before a test begins.
    Lists() {
        Content.SetAnchors({0, 1}, {1, 1});
        Content.SetPivot({0.5f, 1});
        Content.SetSizeDelta({0, 0});
        Content.SetAnchoredPosition({0, 0});
        Content.Add<LayoutGroup>(LayoutSettings{});
        Content.Add<ContentFitter>(false, true);
        for (int i = 0; i < 40; ++i) Picture("Row", {0, 0}, {600, 100}, &Content);
        Driver.Frames();
    }
};

TEST_F(Lists, FollowTheFingerRunOnAndComeToRest) {
    int scrolls = 0;
    View.SetOnScroll([&] { ++scrolls; });
    Driver.Frames(5);
    EXPECT_EQ(scrolls, 0);

    Input& input = Engine.Input;
    input.TakeTouch(0, TouchPhase::Began, {500, 300});
    Driver.Frames();
    for (const float y : {350, 420, 500}) {
        input.TakeTouch(0, TouchPhase::Moved, {500, y});
        Driver.Frames();
    }
    // The finger went from 300 to 500, and moving up raises the position by the same 200. Each of
    // the three moves is reported once.
    EXPECT_EQ(View.Position().y, 200) << "the row stays under the finger";
    EXPECT_EQ(scrolls, 3);
    input.TakeTouch(0, TouchPhase::Ended, {500, 500});
    Driver.Frames(10);
    const float after = View.Position().y;
    EXPECT_GT(after, 250) << "it runs on";
    Driver.Wait(4);
    const float rest = View.Position().y;
    EXPECT_GT(rest, after);
    scrolls = 0;
    Driver.Frames(10);
    // Once the list has come to rest it must stop reporting, not go on with ever smaller steps.
    EXPECT_EQ(scrolls, 0);

    // A finger that rests before it lets go throws nothing, and one that comes down stops the list.
    Driver.Drag({500, 500}, {500, 300});
    input.TakeTouch(0, TouchPhase::Began, {500, 500});
    Driver.Frames(2);
    const float stopped = View.Position().y;
    // The finger is still down, so nothing may move in these frames.
    Driver.Frames(5);
    EXPECT_EQ(View.Position().y, stopped);
}

TEST_F(Lists, GiveWayBeyondTheirEnds) {
    Engine.Input.TakeTouch(0, TouchPhase::Began, {500, 800});
    Driver.Frames();
    Engine.Input.TakeTouch(0, TouchPhase::Moved, {500, 400});
    Driver.Frames();
    // At its top the list follows a pull of 400 only in part, somewhere between 80 and 250.
    EXPECT_LT(View.Position().y, -80);
    EXPECT_GT(View.Position().y, -250);
    Engine.Input.TakeTouch(0, TouchPhase::Ended, {500, 400});
    Driver.Wait(1);
    // After the release it returns to exactly 0, not merely close to it.
    EXPECT_EQ(View.Position().y, 0);

    View.SetPosition({0, 99999});
    EXPECT_EQ(View.Position().y, 4000 - 800);
    // The content is moved behind the view's back; the view must take over the new place and not
    // pull it back.
    Content.SetAnchoredPosition({0, 0});  // by code
    Driver.Frames(3);
    EXPECT_EQ(View.Position().y, 0);
    // Rows added in this frame count already.
    for (int i = 0; i < 10; ++i) Picture("Row", {0, 0}, {600, 100}, &Content);
    // No frame runs between adding the rows and this call, so the new height, 50 rows or 5000, has
    // to be worked out here.
    View.SetPosition({0, 99999});
    EXPECT_EQ(View.Position().y, 5000 - 800);
}

TEST_F(Lists, LetTapsThroughAndKeepDrags) {
    int taps = 0;
    SceneObject& row = *Content.Child(2);
    row.Add<Button>().SetOnClick([&] { ++taps; });
    Driver.Tap(row);
    EXPECT_EQ(taps, 1);
    // The third row's centre is at 650, so this drag starts on the button. It must scroll the list
    // and not count as a tap.
    Driver.Drag({500, 650}, {500, 700});
    EXPECT_EQ(taps, 1);
    EXPECT_GT(View.Position().y, 0);
    auto& bar = Make("Bar", Window, {780, 500}, {20, 800}).Add<ScrollBar>(true);
    SceneObject& handle = Make("Handle", bar.Object(), {780, 500}, {0, 0});
    View.SetPosition({0, 1600});
    Driver.Frames();
    // The window shows 800 of 4000, so the handle takes a fifth of the bar. Position 1600 is half
    // of 3200, which leaves 0.4 on either side of it.
    EXPECT_NEAR(handle.AnchorMax().y, 0.6f, 0.001f);
    EXPECT_NEAR(handle.AnchorMin().y, 0.4f, 0.001f);

    // However long the list, its handle can be seen, and ends where the list ends.
    for (int i = 0; i < 1000; ++i) Picture("Row", {0, 0}, {600, 100}, &Content);
    View.SetPosition({0, 1e9f});
    Driver.Frames();
    // With 1040 rows the true share would be 800 * 800 / 104000, about 6, too small to see; 60 is
    // the least. The end must be worked out with the enlarged handle, or it would run past the
    // bar.
    EXPECT_GE(handle.Size().y, 60);
    EXPECT_NEAR(handle.AnchorMin().y, 0, 0.001f);
}

// In a store the second tap would be a purchase.
TEST_F(Lists, AFingerThatStopsThemTapsNoRow) {
    int taps = 0;
    for (SceneObject* row : Content.Children()) row->Add<Button>().SetOnClick([&] { ++taps; });
    // A quick drag leaves the list still running three frames later, when the next finger comes
    // down.
    Driver.Drag({500, 300}, {500, 700}, 0.1f);
    Driver.Frames(3);
    Driver.Tap(Vector2{500, 500});
    EXPECT_EQ(taps, 0);
    const float stopped = View.Position().y;
    Driver.Wait(1);
    EXPECT_EQ(View.Position().y, stopped);
    // The list is at rest now, so the same tap at the same place counts.
    Driver.Tap(Vector2{500, 500});
    EXPECT_EQ(taps, 1);
}

TEST_F(Lists, RestAtTheirNewEndWhenTheyGetShorter) {
    View.SetPosition({0, 3000});
    Engine.Input.TakeTouch(0, TouchPhase::Began, {500, 300});
    Driver.Frames();
    Engine.Input.TakeTouch(0, TouchPhase::Moved, {500, 340});
    // Holding still for twenty frames uses up the finger's speed, so what follows comes from the
    // shorter content alone.
    Driver.Frames(20);
    // A destroyed row has to leave the children at once, since the next turn takes Child(0) again.
    // Twenty rows remain, and the new end is 2000 - 800 = 1200.
    for (int i = 0; i < 20; ++i) Content.Child(0)->Destroy();
    Driver.Frames(2);
    Engine.Input.TakeTouch(0, TouchPhase::Ended, {500, 340});
    float least = 2000;
    // The lowest position of each frame is kept, because the end value alone would hide a swing
    // far past 1200 on the way. The start value of 2000 lies above anything that matters here.
    for (int i = 0; i < 120; ++i) Driver.Frames(), least = std::min(least, View.Position().y);
    EXPECT_EQ(View.Position().y, 2000 - 800);
    EXPECT_GT(least, 1100);
}

TEST_F(Widgets, AButtonComesUpThoughItsTweensAreStopped) {
    SceneObject& object = Picture("Button", {300, 300}, {200, 100});
    auto& button = object.Add<Button>();
    button.SetOnClick([&] {
        // This stops every tween of the object in the middle of a click, including any that would
        // bring the button back up. It must still end at full scale and plain white.
        object.StopTweens();
        button.StartTween(PunchScale(object, 0.2f, 0.3f));
    });
    Driver.Tap(object);
    Driver.Wait(0.5f);
    EXPECT_EQ(button.PressScale(), 1);
    EXPECT_EQ(button.Tint(), (Color{1, 1, 1, 1}));
}

TEST_F(Widgets, ParticlesEndByThemselves) {
    SceneObject& object = Make("Sparks", Panel, {500, 500}, {0, 0});
    auto& below = Make("More", Make("Group", object, {500, 500}, {0, 0}), {500, 500}, {0, 0}).Add<Particles>();
    // New particles come for 0.5 seconds and live for 1, so the last are gone at about 1.5: still
    // playing after 1.3 seconds, over after 1.7.
    auto& sparks = object.Add<Particles>(ParticleSettings{.Burst = 5, .PerSecond = 20, .Length = 0.5f, .Life = 1});
    EXPECT_FALSE(sparks.IsPlaying());
    sparks.Play();
    Driver.Wait(1.3f);
    EXPECT_TRUE(sparks.IsPlaying());
    Driver.Wait(0.4f);
    EXPECT_FALSE(sparks.IsPlaying() || below.IsPlaying());
    sparks.Play();
    Driver.Frames();
    // Play also starts the particles further down, even through "Group", which has none of its
    // own.
    EXPECT_TRUE(below.IsPlaying());
    object.SetShown(false);
    // Hiding ends both, and showing them again does not restart what was started by hand.
    object.SetShown(true);
    EXPECT_FALSE(sparks.IsPlaying() || below.IsPlaying());
}

TEST_F(Widgets, ParticlesOfALayoutPlayWheneverTheyAreShown) {
    Panel.SetShown(false);
    // A negative length has no end. With Plays set, the particles start when they come into view,
    // but not while a parent is hidden.
    auto& glow = Make("Glow", Panel, {500, 500}, {0, 0}).Add<Particles>(ParticleSettings{.Length = -1, .Plays = true});
    Driver.Frames(2);
    EXPECT_FALSE(glow.IsPlaying());
    // The second round shows that they start again after having been hidden.
    for (int i = 0; i < 2; ++i) {
        Panel.SetShown(true);
        Driver.Wait(2);
        EXPECT_TRUE(glow.IsPlaying());
        Panel.SetShown(false);
    }
}

TEST_F(Widgets, CamerasSeeAndTouchTheirWorld) {
    SceneObject& world = Make("World", Panel, {0, 0}, {0, 0});
    auto& camera = Panel.Add<Camera>();
    // Without a world to look at, the camera hands the point back unchanged.
    EXPECT_EQ(camera.WorldToScreenPoint({3, 4}), (Vector3{3, 4}));
    RenderTexture picture("Map", Vector2{1080, 1920});
    camera.SetWorld(&world);
    camera.SetTarget(picture);
    camera.SetPosition({0, 10, -10});
    camera.LookAt({0, 0, 0});
    const Vector3 middle = camera.WorldToScreenPoint({0, 0, 0});
    EXPECT_NEAR(middle.x, 540, 0.1f);
    EXPECT_NEAR(middle.y, 960, 0.1f);
    // The z of a screen point is the distance from the camera: 10 up and 10 back give the root of
    // 200, about 14.1.
    EXPECT_NEAR(middle.z, std::sqrt(200.0f), 0.01f);
    EXPECT_GT(camera.WorldToScreenPoint({1, 0, 0}).x, 600);
    EXPECT_GT(camera.WorldToScreenPoint({0, 1, 0}).y, 1000);

    int near = 0, far = 0;
    const auto place = [&](Vector3 position, int& count) {
        SceneObject& object = SceneObject::Create("House", world);
        object.SetSize({2, 2});
        object.SetLocalPosition(position);
        object.Add<Image>();
        object.Add<Button>().SetOnClick([&count] { ++count; });
    };
    // The camera stands at z -10, so the house at -1 is the nearer one.
    place({0, 0, -1}, near);
    place({0, 0, 2}, far);
    // The picture at half its size.
    SceneObject& view = Make("View", Panel, {540, 960}, {540, 960});
    view.Add<RawImage>().SetTexture(picture);
    const auto tap = [&](Vector3 position) {
        const Vector3 point = camera.WorldToScreenPoint(position);
        // The view is 540 by 960 around (540, 960), so its corner is at (270, 480) and each
        // picture point counts half. The middle of the picture, 540, lands at 270 + 270 = 540.
        Driver.Tap(Vector2{270 + point.x / 2, 480 + point.y / 2});
    };
    tap({0, 0, -1});
    // A house reaches 1 above its centre, so 0.8 still hits the far one while passing clear of the
    // near one.
    tap({0, 0.8f, 2});
    tap({5, 0, 0});
    EXPECT_EQ(near, 1);
    EXPECT_EQ(far, 1);

    // Places of a map stand below a parent of their own, and each has its name on it.
    SceneObject& group = SceneObject::Create("LandMarkParent", world);
    group.SetLocalPosition({-3, 1, 0});
    SceneObject& town = SceneObject::Create("Town", group);
    town.SetLocalPosition({0.5f, -0.5f, 1});
    town.SetSize({1, 1});
    town.Add<Image>();
    int taps = 0;
    town.Add<Button>().SetOnClick([&taps] { ++taps; });
    SceneObject& name = SceneObject::Create("Name", town);
    name.SetLocalPosition({0, 0.3f});
    name.SetSize({1, 1});
    name.Add<Label>().SetText("Luoyang");
    // Positions add up through the parents: -3 + 0.5, 1 - 0.5 and 0 + 1 give the expected point.
    const Vector3 stands = camera.WorldToScreenPoint(town), expected = camera.WorldToScreenPoint({-2.5f, 0.5f, 1});
    EXPECT_NEAR(stands.x, expected.x, 0.1f);
    EXPECT_NEAR(stands.y, expected.y, 0.1f);
    EXPECT_GT(camera.WorldToScreenPoint(name).y, stands.y + 1);
    Driver.Tap(town);
    // The name has no button; a tap on it goes to the town it belongs to, which makes the second
    // count.
    Driver.Tap(name);
    EXPECT_EQ(taps, 2);
    EXPECT_TRUE(Driver.Sees("Luoyang"));
    group.SetLocalPosition({-300, 1, 0});
    Driver.Frames();
    EXPECT_FALSE(Driver.Sees("Luoyang"));
    // Out of the camera's sight the town cannot be touched, and the Driver throws rather than
    // tapping at nothing.
    EXPECT_THROW(Driver.Tap(town), std::runtime_error);
}

}  // namespace
}  // namespace sorvane
