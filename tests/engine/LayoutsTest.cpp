// Layout files: what they become, and what is said about faulty ones.

#include <gtest/gtest.h>

#include "Samples.h"
#include "World.h"
#include "engine/Animator.h"
#include "engine/Button.h"
#include "engine/ClipPlayer.h"
#include "engine/Driver.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/LayoutGroup.h"
#include "engine/Layouts.h"
#include "engine/Picture.h"
#include "engine/Resources.h"
#include "engine/Screen.h"
#include "engine/ScrollView.h"
#include "engine/Slider.h"
#include "engine/UIElement.h"

namespace sorvane {
namespace {

// Content comes before Game because the engine is set up on its folder, which must exist first and
// outlast it. Game is optional so that a test can build the world anew once it has written
// pictures.
struct LayoutFiles : testing::Test {
    SampleFolder Content;
    std::optional<World> Game;
    std::filesystem::file_time_type Now = std::filesystem::file_time_type::clock::now();

    LayoutFiles() { Game.emplace(Engine::Setup{.Content = Content.Root}); }

    // Files written one after another differ in their times, however fast that goes.
    bool Write(const std::string& name, const std::string& text) {
        Content.Write("layouts/" + name, text);
        std::filesystem::last_write_time(Content.Root / "layouts" / name, Now += std::chrono::seconds(1));
        // Tells whether Reload found a change in what was read before, which the tests on
        // rereading rely on.
        return Game->Engine.Layouts.Reload();
    }
    // The layout must exist, since Load gives nothing for an unknown name instead of throwing.
    SceneObject& Build(std::string_view name) { return Game->Engine.Layouts.Load(name)->Build(); }
    // Gives the text of a LayoutError from loading or from building, or an empty string if neither
    // throws. Other exceptions pass through and fail the test.
    std::string FaultOf(std::string_view name) {
        try {
            Build(name);
        } catch (const LayoutError& fault) {
            return fault.what();
        }
        return "";
    }
};

// An attribute named after a kind of slot, such as label="0", registers the widget with the
// nearest element above it. The names of layouts are found whatever their case: Kit/Round is
// included as kit/round.
TEST_F(LayoutFiles, BecomeObjectsWithWidgetsInTheirSlots) {
    Write("Kit/Round.xml", R"(<button size="200 80"><label font="30">OK</label></button>)");
    Write("Rows/Item.xml", R"(
<element name="Item" size="600 200" rect="0">
  <!-- a note -->
  <row stretch="all" margin="10 20 30 40" spacing="5" layoutgroup="0">
    <image image="1" size="50 60" color="#FF0000"/>
    <column grow="1" spread="true">
      <label label="0" outline="0" font="40">Name\nand
         more</label>
    </column>
    <include layout="kit/round" button="0" label="1" action="7">Take</include>
  </row>
  <slider slider="0" min="2" max="9" value="5" stretch="width" at="bottom" height="10" fadegroup="0" alpha="0.5"/>
  <element name="Star" list="0"><label label="0"/></element>
  <element name="Star" list="0"/>
</element>)");
    SceneObject& item = Build("rows/ITEM");
    EXPECT_EQ(item.Size(), (Vector2{600, 200}));
    UIElement& element = *item.Get<UIElement>();
    EXPECT_EQ(&element.RectTrans[0], &item);
    EXPECT_EQ(element.Images[1].Color(), (Color{1, 0, 0, 1}));
    // Only Images[1] is filled, so the count goes by the highest number and not by how many there
    // are.
    EXPECT_EQ(element.Images.Count(), 2);
    // The written \n becomes a line break, while the real line break and the indent after it
    // shrink to one space.
    EXPECT_EQ(element.Labels[0].Text(), "Name\nand more");
    // The text and the label slot given on the include reach the label inside the button and
    // replace its OK.
    EXPECT_EQ(element.Labels[1].Text(), "Take");
    EXPECT_EQ(element.Sliders[0].Value(), 5);
    EXPECT_EQ(element.Sliders[0].Object().Size(), (Vector2{600, 10}));
    EXPECT_EQ(element.CanvasGroups[0].Alpha(), 0.5f);
    // Elements with the same list number are added to it one after another.
    EXPECT_EQ(element.SubLists[0].Count(), 2);
    EXPECT_EQ(element.SubLists[0][1].Object().Name(), "Star");
    Game->Tenths(1);
    // The margins are left, top, right and bottom: 600 - 10 - 30 wide and 200 - 20 - 40 high.
    EXPECT_EQ(element.LayoutGroups[0].Object().Size(), (Vector2{560, 140}));
    // The growing column gets what the image, the button and two gaps of 5 leave: 300.
    EXPECT_EQ(element.Labels[0].Object().Size().x, 560 - 50 - 200 - 10);
    const UIElement* clicked = nullptr;
    const auto note = [&clicked](UIElement& which) { clicked = &which; };
    element.AddAction(7, note);
    element.Buttons[0].Click();
    EXPECT_EQ(clicked, &element);
    EXPECT_TRUE(Game->Logged.empty());

    // A copy's slots lead into the copy.
    UIElement& copy = *item.Copy(*item.Parent()).Get<UIElement>();
    // Were the slots copied as they are, the copy would write into the labels of the original.
    EXPECT_EQ(&copy.Labels[0], copy.Object().Find<Label>());
    copy.AddAction(7, note);
    copy.Buttons[0].Click();
    EXPECT_EQ(clicked, &copy);
}

// The constants are as the build writes them into the layout's header.
TEST_F(LayoutFiles, GiveNamesToWhatCodeTouches) {
    // A slot can go by name instead of number. The constant knows its kind from the member
    // pointer, so row[Title] is a label without a cast.
    constexpr Slot Title{&UIElement::Labels, "Title"}, Note{&UIElement::Labels, "Note"};
    constexpr Slot Star{&UIElement::Images, "Star"};
    constexpr Slot Detail{&UIElement::Elements, "Detail"};
    constexpr ListSlot Lines{"Lines"};
    // Worked out at compile time, and it must come to the same number as action="Open" in the
    // layout.
    constexpr int Open = NumberOfName("Open");
    // The count fills Star, Star + 1 and Star + 2 with one tag. "2 Note" fills number 2 and the
    // name Note with the same label. Title occurs twice without a clash, because names belong to
    // the element around them.
    Write("Row.xml", R"(
<element name="Row">
  <image image="Star" count="3" size="10 10"/>
  <label label="2 Note"/>
  <label label="Title"/>
  <element element="Detail"><label label="Title"/><button button="0" action="Open"/></element>
  <element list="Lines" count="2"/>
</element>)");
    SceneObject& object = Build("Row");
    // The copy goes through the same checks as the original, so its named slots must lead into
    // itself too.
    for (SceneObject* made : {&object, &object.Copy(*object.Parent())}) {
        const Ref row = made->Get<UIElement>();
        EXPECT_EQ(row[Title].Object().Parent(), made);
        EXPECT_EQ(&row[Note], &row->Labels[2]);
        EXPECT_EQ(&row[Star + 2].Object(), made->Children()[2]);
        EXPECT_EQ(row->Images.Count(), 0) << "none is counted";
        EXPECT_EQ(row[Detail][Title].Object().Parent(), &row[Detail].Object());
        EXPECT_EQ(row[Lines].Count(), 2);
        int taps = 0;
        row[Detail].On(Open, [&] { taps += 10; });
        // A second handler for the same action replaces the first. If both ran, taps would be 11.
        row[Detail].On(Open, [&] { ++taps; });
        row[Detail].Buttons[0].Click();
        EXPECT_EQ(taps, 1);
    }
    EXPECT_TRUE(Game->Logged.empty());
    const Ref row = object.Get<UIElement>();
    row->ResetActions();
    row->OnClick(Open);
    row[Star + 3].SetFill(1);
    // After ResetActions nobody listens to Open. Both messages give the name from the layout and
    // not the number behind it.
    EXPECT_EQ(Game->Logged, (std::vector<std::string>{"Row: invalid Action ID Open", "Row has no Images[Star+3]"}));
}

// An action goes to the nearest element above its control, unless calls names one further up.
// Start therefore reaches Office although it stands in Desk, and Lock reaches Desk.
TEST_F(LayoutFiles, TellElementsWhatTheirControlsDo) {
    Write("Office.xml", R"(
<element name="Office" size="1000 1000">
  <element name="Desk" list="0">
    <button name="Start" sprite="None" size="200 100" offset="0 400" color="white" action="1" calls="Office"/>
    <button name="Lock" size="200 100" offset="0 200" action="2"><label>Closed</label></button>
    <button name="Lost" size="200 100" offset="0 -400" color="white" action="9" calls="Home"/>
  </element>
  <toggle name="Quiet" size="200 100" color="white" action="3"/>
  <scroll name="List" size="400 200" offset="0 -200" action="4">
    <column name="Rows" height="900"/>
    <object name="Cover" stretch="all"/>
  </scroll>
  <input name="Off" size="200 100" offset="300 0" color="white" action="5" interactable="false"/>
</element>)");
    UIElement& office = *Build("Office").Get<UIElement>();
    std::string heard;
    // Office and Desk both listen to every action from 0 to 5, so the name in the text shows which
    // of them was told.
    for (int i = 0; i < 6; ++i)
        for (UIElement* element : {&office, &office.SubLists[0][0]})
            element->AddAction(i, [&heard, i](UIElement& which) { heard += which.Object().Name() + std::to_string(i) + " "; });
    Driver driver;
    for (const char* name : {"Start", "Lock", "Quiet", "Off"}) driver.Tap(driver.Find(name));
    // Off adds nothing, because it is not interactable.
    EXPECT_EQ(heard, "Office1 Desk2 Office3 ");
    auto& list = *driver.Find("List").Get<ScrollView>();
    // The first child is what scrolls. Cover comes after it and keeps the size of the view, 400 by
    // 200, not the 900 of the rows.
    EXPECT_EQ(list.Content().Name(), "Rows");
    EXPECT_EQ(driver.Find("Cover").Size(), (Vector2{400, 200}));
    const Vector2 middle = driver.Find("List").PageRect().Center();
    driver.Drag(middle, middle + Vector2{0, 100}, 0.02f);
    // The list may glide on after the drag, so 100 is only the least it must have moved. For the
    // same reason action 4 may be heard more than once, and only the beginning of the text is
    // compared.
    EXPECT_GE(list.Position().y, 100);
    EXPECT_TRUE(heard.starts_with("Office1 Desk2 Office3 Office4 ")) << heard;
    // No element called Home stands above the button, so the tap ends in a message with the whole
    // path.
    driver.Tap(driver.Find("Lost"));
    EXPECT_EQ(Game->Logged.back(), "no Home is above Kept/Office/Desk/Lost");
}

TEST_F(LayoutFiles, StandInForWhatTheyLack) {
    Write("Tab.xml", "<element><label label=\"1\"/></element>");
    for (int i = 0; i < 3; ++i) {
        const UIElement& tab = *Build("Tab").Get<UIElement>();
        tab.Labels[0].SetText("nowhere");
        tab.Images[4].SetFill(0.5f);
        tab.SubLists[1][0].Labels[3].SetText("nowhere");
        tab.GameObjects[0].SetShown(true);
        tab.InputFields[0].SetText("nowhere");
        tab.Labels[1].SetText("here");
        EXPECT_EQ(tab.Labels[1].Object().Parent(), &tab.Object());
        tab.Labels[1].Object().Destroy();
        tab.Labels[1].SetText("gone");
    }
    EXPECT_EQ(Game->Logged, (std::vector<std::string>{"Tab has no Labels[0]", "Tab has no Images[4]", "Tab has no SubLists[0]",
                                                      "Tab has no GameObjects[0]", "Tab has no InputFields[0]", "Tab has no Labels[1]"}));
}

// Each message begins with the file and the line of the fault, counted from 1. A slot takes a
// number, a name, or a number and then a name, so "Title 2" is refused while "2 Note" is not.
TEST_F(LayoutFiles, SayWhereTheFaultIs) {
    const struct {
        const char *Text, *Fault;
    } cases[] = {
        {"<element>\n <label labl=\"0\"/>\n</element>", "Bad.xml:2: <label> knows no attribute labl"},
        {"<element>\n <lable/>\n</element>", "Bad.xml:2: there is no tag <lable>"},
        {"<element>\n\n <label></element>", "Bad.xml:3: Start-end tags mismatch"},
        {"<object size=\"10 x\"/>", "Bad.xml:1: size=\"10 x\" should be numbers"},
        {"<object at=\"upper\"/>", "Bad.xml:1: at=\"upper\" should be made of left, right, top, bottom, center"},
        {"<object stretch=\"both\"/>", "Bad.xml:1: stretch=\"both\" should be one of None, Width, Height, All, Safe"},
        {"<label color=\"reddish\"/>", "Bad.xml:1: color=\"reddish\" should be a colour such as #FFD800 or white"},
        {"<element>\n<label label=\"0\"/>\n<label label=\"0\"/></element>", "Bad.xml:3: label=\"0\" is filled already, at Bad.xml:2"},
        {"<element><label label=\"Title 2\"/></element>", "Bad.xml:1: label=\"Title 2\" should be a number or a name"},
        {"<element>\n<label label=\"A\"/>\n<label label=\"A\"/></element>", "Bad.xml:3: label=\"A\" is filled already, at Bad.xml:2"},
        {"<element><image label=\"0\"/></element>", "Bad.xml:1: <image> has no label to fill a slot with"},
        {"<row><label label=\"0\"/></row>", "Bad.xml:1: label=\"0\" has no element above it"},
        {"<row>\n<include layout=\"None\"/></row>", "Bad.xml:2: there is no layout None"},
        {"<row>\n<include layout=\"Bad\"/></row>", "Bad.xml:1: it includes itself"},
        {"<label sprite=\"Star\">OK</label>", "Bad.xml:1: <label> knows no attribute sprite"},
        {"<element><image action=\"1\"/></element>", "Bad.xml:1: <image> has nothing that a finger could work"},
        {"<scroll>\n<scrollbar/></scroll>", "Bad.xml:2: the first tag in a <scroll> is what it scrolls"},
        {"<element><button calls=\"Office\"/></element>", "Bad.xml:1: calls=\"Office\" needs an action"},
        {"<object>\n<button>OK</button></object>", "Bad.xml:2: <button> has no use for the text \"OK\""},
        {"<object clips=\"None\"/>", "Bad.xml:1: there are no clips None"},
        {"", "Bad.xml:1: No document element found"},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Text);
        // The same file is written over for each case. Its later time makes the engine read it
        // again.
        Write("Bad.xml", test.Text);
        EXPECT_EQ(FaultOf("Bad"), test.Fault);
    }
    EXPECT_FALSE(Game->Engine.Layouts.Load("Missing"));
    Write("Plain.xml", "<image sprite=\"None\" behaviour=\"Unknown\"/>");
    // An unknown picture or behaviour does not stop the building. It is logged, and only once for
    // the two builds.
    Build("Plain"), Build("Plain");
    EXPECT_EQ(Game->Logged,
              (std::vector<std::string>{"Plain.xml:1: there is no picture None", "Plain.xml:1: there is no behaviour Unknown"}));
}

TEST_F(LayoutFiles, AreReadAgainWhenTheyChange) {
    Write("Part.xml", "<label>one</label>");
    Write("Whole.xml", "<row><include layout=\"Part\"/></row>");
    // Held across the change on purpose: the template stays the same object and takes on the new
    // contents, so whoever keeps a Ref need not load it again.
    const Ref<Template> whole = Game->Engine.Layouts.Load("Whole");
    EXPECT_EQ(whole->Build().Find<Label>()->Text(), "one");
    // Nothing was written since the last reload, so there is nothing to report.
    EXPECT_FALSE(Game->Engine.Layouts.Reload());
    // Only the included part changes, yet the whole must build with the new text.
    EXPECT_TRUE(Write("Part.xml", "<label>two</label>"));
    EXPECT_EQ(Game->Engine.Layouts.Load("Whole"), whole);
    EXPECT_EQ(whole->Build().Find<Label>()->Text(), "two");
}

TEST_F(LayoutFiles, MayBeReadAhead) {
    Write("Kit/Round.xml", R"(<button size="200 80"/>)");
    Write("Page.xml", R"(<element name="Page"><include layout="Kit/Round" button="0"/></element>)");
    Write("Torn.xml", "<element");
    // Must not throw for the torn file. Its fault waits until that layout is asked for, and the
    // page is not affected.
    Game->Engine.Layouts.ReadAhead();
    EXPECT_EQ(Build("Page").Get<UIElement>()->Buttons.Count(), 1);
    EXPECT_NE(FaultOf("Torn"), "") << "told to whoever needs it";
}

// Look.xml holds what the other layouts share: colours by name, frames for certain sprites, and
// styles, which are sets of attributes for a tag.
TEST_F(LayoutFiles, ShareOneLook) {
    // 40 by 40 pixels of four bytes make the 6400.
    Content.Write("pictures/Frames/Panel.png", EncodePng({40, 40, std::vector<uint8_t>(6400, 255)}));
    Game.reset(), Game.emplace(Engine::Setup{.Content = Content.Root});
    Write("Look.xml", R"(
<look>
  <color name="Ink">#0000FF</color>
  <frame sprites="Frames/Panel Frames/Other" border="10 11 12 13" inside="20 30" closed="#00FF00"/>
  <style name="RowTitle" font="38" color="Ink" bold="true"/>
</look>)");
    Write("Page.xml", R"(
<element size="1000 800">
  <column size="600 400" sprite="Frames/Panel" spread="true"><object name="First" height="50"/></column>
  <object size="600 400" sprite="frames/panel"><object name="Inner" stretch="all"/><object name="Edge" stretch="all" margin="0"/></object>
  <label label="0" style="RowTitle" font="50">Name</label>
  <button name="Row" sprite="Frames/Panel"/>
</element>)");
    SceneObject& page = Build("Page");
    Game->Tenths(1);
    Driver driver;
    const Label& title = page.Get<UIElement>()->Labels[0];
    // What stands on the tag itself goes before its style, which says 38. Colour and boldness are
    // not given there and come from the style.
    EXPECT_EQ(title.FontSize(), 50);
    EXPECT_EQ(title.Color(), (Color{0, 0, 1, 1}));
    EXPECT_TRUE(title.Bold());
    EXPECT_EQ(title.Object().Name(), "label");
    // The frame's inside of 20 and 30 keeps the contents off each side: 600 - 40 is 560, and 400 -
    // 60 is 340. Edge gives a margin of its own, 0, and so fills the whole frame.
    EXPECT_EQ(driver.Find("First").Size(), (Vector2{560, 50}));
    EXPECT_EQ(driver.Find("Inner").Size(), (Vector2{560, 340}));
    EXPECT_EQ(driver.Find("Edge").Size(), (Vector2{600, 400}));
    Button& row = *driver.Find("Row").Get<Button>();
    row.SetInteractable(false);
    // The colour given as closed in the frame is the tint of a button that cannot be pressed.
    EXPECT_EQ(row.Tint(), (Color{0, 1, 0, 1}));
    EXPECT_EQ(Game->Engine.Resources.LoadSprite("Frames/Panel")->Border(), (std::array<float, 4>{10, 11, 12, 13}));

    EXPECT_TRUE(Write("Look.xml", "<look><style name=\"RowTitle\" spacing=\"3\"/></look>"));
    // A style's attributes are checked against the tag that uses it, so the fault is placed at the
    // label in the page and not in the look.
    EXPECT_EQ(FaultOf("Page"), "Page.xml:5: <label> knows no attribute spacing");
    Write("Look.xml", "<look/>");
    EXPECT_EQ(FaultOf("Page"), "Page.xml:5: there is no style \"RowTitle\"");
    Write("Look.xml", "<look><color name=\"Ink\">inky</color></look>");
    // The page also asks for a style that is gone, but the fault in the look itself is told first.
    EXPECT_EQ(FaultOf("Page"), "Look.xml:1: a colour is <color name=\"Ink\">#4B2F18</color>");
}

// Attributes on an include reach into the included layout, and tags within it go into the object
// called Contents.
TEST_F(LayoutFiles, ChangeAndRepeatWhatTheyInclude) {
    for (const char* name : {"Gold", "Red", "Bag"})
        Content.Write("pictures/" + std::string(name) + ".png", EncodePng({1, 1, {9, 9, 9, 255}}));
    Game.reset(), Game.emplace(Engine::Setup{.Content = Content.Root});
    // Marks each text with its key, so the checks below can tell which label got which.
    Game->Engine.Layouts.SetTexts([](Label& label, const std::string& key) { label.SetText("text of " + key); });
    Write("Button.xml", R"(<button sprite="Gold" size="200 80"><image name="Icon"/><label>OK</label></button>)");
    Write("Frame.xml", R"(<object stretch="all"><label/><column name="Contents" stretch="all" margin="50" spread="true"/></object>)");
    // The outermost tag may itself be Contents. It takes the name First from the include and still
    // receives the label.
    Write("Row.xml", R"(<row name="Contents"/>)");
    // The count of 3 moves each number on by one per copy: buttons and labels 1 to 3, actions 4 to
    // 6. The sprite replaces that of the button, while icon sets the picture of its child Icon.
    Write("Page.xml", R"(
<element size="1000 800">
  <include layout="Frame" key="Title" label="0">
    <include layout="Button" sprite="Red" icon="Bag" key="Cancel" count="3" button="1" label="1" action="4"/>
    <label key="Note" label="7"/>
  </include>
  <include layout="Row" name="First"><label label="8">inside</label></include>
</element>)");

    UIElement& page = *Build("Page").Get<UIElement>();
    Game->Tenths(1);
    EXPECT_EQ(page.Labels[0].Text(), "text of Title");
    EXPECT_EQ(page.Labels[7].Text(), "text of Note");
    EXPECT_EQ(page.Labels[8].Object().Parent()->Name(), "First");
    std::string heard;
    for (int i = 4; i < 7; ++i) page.AddAction(i, [&heard, i](UIElement&) { heard += std::to_string(i); });
    for (int i = 1; i < 4; ++i) {
        page.Buttons[i].Click();
        EXPECT_EQ(page.Labels[i].Text(), "text of Cancel");
        EXPECT_EQ(page.Buttons[i].Object().Get<Image>()->Sprite()->Name(), "Red");
        EXPECT_EQ(page.Buttons[i].Object().Child("Icon")->Get<Image>()->Sprite()->Name(), "Bag");
        // The column is 1000 less a margin of 50 on both sides, and spread makes the buttons that
        // broad instead of their own 200.
        EXPECT_EQ(page.Buttons[i].Object().Size().x, 900);
    }
    EXPECT_EQ(heard, "456");
}

TEST_F(LayoutFiles, KeepClearOfNotches) {
    Write("Page.xml", R"(<object stretch="all"><object name="Safe" stretch="safe" margin="10 20 30 40"/></object>)");
    Game->Engine.Screen.SetPixels({1080, 2400}, {0, 60, 1080, 2200});
    Game->Tenths(1);
    const SceneObject& safe = *Build("Page").Child("Safe");
    // Heights count from below: the clear area begins at 60, and the bottom margin of 40 makes
    // 100. Its 2200 less 20 and 40 leave 2140.
    EXPECT_EQ(safe.PageRect(), (Rect{10, 100, 1040, 2140}));
    Game->Engine.Screen.SetPixels({1080, 1920});
    Game->Tenths(2);
    // Without a clear area the whole screen counts, and only the margins remain: 1920 - 60 is
    // 1860. The object built earlier follows by itself.
    EXPECT_EQ(safe.PageRect(), (Rect{10, 40, 1040, 1860}));
}

TEST_F(LayoutFiles, BringClipsAndStateMachines) {
    // Each entry is a time in seconds and a value. A track works on the object with the clips, or
    // on the child it names.
    Write("Moves.xml", R"(
<clips>
  <clip name="Expand160_320"><height easing="Linear">0:160 0.4:320</height><alpha child="Body">0:0 0.2:1</alpha><call argument="3"/></clip>
  <clip name="Blink" loop="true" length="1"><scale>0:1 0.5:2</scale></clip>
  <clip name="Pop"><alpha>0:0 1:1</alpha></clip>
</clips>)");
    // A go without a trigger is taken when its state has run out: In lasts 0.2 seconds and then
    // gives way to Idle.
    Write("Cover.xml", R"(
<machine>
  <state name="Idle" length="0"/>
  <state name="In"><alpha>0:0 0.2:1</alpha><go state="Idle"/></state>
  <go trigger="FadeIn" state="In"/>
</machine>)");
    Write("Tab.xml", R"(<element height="160" clips="Moves" animation="0" machine="Cover"><label name="Body"/></element>)");
    SceneObject& tab = Build("Tab");
    int calls = 0;
    tab.Get<UIElement>()->AddAction(3, [&calls](UIElement&) { ++calls; });
    tab.Get<UIElement>()->Animations[0].Play("Expand160_320");
    Game->Tenths(3);
    // Three quarters of the way from 160 to 320, as 0.3 of 0.4 seconds have passed.
    EXPECT_NEAR(tab.Size().y, 280, 1);
    Game->Tenths(2);
    EXPECT_EQ(tab.Size().y, 320);
    // The call in the clip reaches the element as action 3, and once only.
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(tab.Child("Body")->Get<Label>()->Color().a, 1);
    tab.Get<Animator>()->Trigger("FadeIn");
    Game->Tenths(1);
    EXPECT_EQ(tab.Get<Animator>()->StateName(), "In");
    Game->Tenths(3);
    EXPECT_EQ(tab.Get<Animator>()->StateName(), "Idle");

    // What appears fades with all that is in it.
    Write("Box.xml", R"(<object color="#FFFFFF" clips="Moves" opening="Pop"><label/></object>)");
    const SceneObject& box = Build("Box");
    Game->Tenths(5);
    // Halfway through Pop, which is given as the opening and so plays without being asked. The
    // wide margin allows for easing, as this track is not marked Linear.
    EXPECT_NEAR(box.Get<FadeGroup>()->Alpha(), 0.5f, 0.2f);

    const std::pair<const char*, const char*> faults[] = {
        {"<clips><clip/></clips>", "Moves.xml:1: <clip> needs a name"},
        {"<clips><clip name=\"a\"><alpha>0:0 0:1</alpha></clip></clips>",
         "Moves.xml:1: \"0:1\" should come later than what stands before it"},
        {"<clips>\n<clip name=\"a\"><alpha>soon</alpha></clip></clips>",
         "Moves.xml:2: \"soon\" should be a time and a value, such as 0.5:100"},
        {"<clips><clip name=\"a\"><blur>0:0</blur></clip></clips>", "Moves.xml:1: a clip cannot change <blur>"},
    };
    for (const auto& [text, fault] : faults) {
        Write("Moves.xml", text);
        // Only the clips were rewritten, yet the layout that uses them fails, with the file and
        // line of the clips in the message.
        EXPECT_EQ(FaultOf("Tab"), fault);
    }
    // State a leads to b, which the machine does not have.
    Write("Cover.xml", "<machine>\n<state name=\"a\"><go state=\"b\"/></state></machine>");
    EXPECT_THROW(Game->Engine.Layouts.LoadMachine("Cover"), LayoutError);
}

}  // namespace
}  // namespace sorvane
