/*
 * Tests the tools for developers: the log hub and its viewer, the controls and windows of the
 * debug pages, the record inspector, and two small tools for lines and clips. Controls hand back
 * their value from the draw call, so their tests go in turns: draw, tap or type, then draw again
 * to see the effect. The Debug fixture supplies the stage, the driver and a column to draw in;
 * tests reach the controls as children of that column, by position.
 */
#include "../screens/Stage.h"
#include "../ui/Pictures.h"
#include "debug/DebugKit.h"
#include "debug/DebugManager.h"
#include "debug/PostureEditors.h"
#include "debug/TestScenes.h"
#include "engine/Button.h"
#include "engine/ClipPlayer.h"
#include "engine/InputField.h"
#include "foundation/DebugHub.h"
#include "layouts/Debug/DebugManager.h"
#include "model/APIError.h"
#include "model/NetworkItem.h"
#include "tables/GameText.h"

namespace sorvane {
namespace {

struct Debug : testing::Test, GameStage {
    Debug() : GameStage([](SceneInitializer&) {}) {}

    // One frame of a page that is drawn in the ground of the stage.
    template <class Draw>
    void Frame(Draw draw) {
        driver.Frames(2);
        gui.Begin();
        draw();
        gui.End();
    }
    // Declared before gui, which is built from it. Ground::Instance must exist once the bases are
    // constructed.
    SceneObject& column = SceneObject::Create("Column", Ground::Instance->Object());
    Gui gui{column};
};

TEST_F(Debug, TheHubTellsOnlyOfWhatNobodyTakes) {
    std::vector<std::string> lines, heard;
    LogCapture capture([&](LogLevel, std::string_view line) { lines.emplace_back(line); });
    // Neither list gets this line: with no action registered yet the hub stays silent, whereas the
    // same id 123 is reported below, once id 5 has an action.
    DebugHub::Log(123, "before anybody registered");
    DebugHub::AddLogAction(5, [&](const std::string& line) { heard.push_back(line); });
    DebugHub::Log(5, "a roll");
    DebugHub::Log(123, "a blow");
    DebugHub::ClearLogAction(5);
    DebugHub::ClearLogAction(5);
    EXPECT_EQ(heard, std::vector<std::string>{"a roll"});
    EXPECT_EQ(lines, (std::vector<std::string>{"Unregistered Debug Hub Log [123]: a blow", "Log Action [5] removed",
                                               "Log Action [5] does not exist for Removal"}));
}

TEST_F(Debug, QuickTapsOpenTheLog) {
    DebugManager& viewer = DebugManager::Start();
    LogWarning("something odd");
    driver.Frames(2);
    const SceneObject& list = viewer.Panel[layouts::Debug::DebugManager::MainPanel];
    const auto taps = [&](int count, float pause) {
        for (int i = 0; i < count; ++i) {
            viewer.TogglePanel();
            driver.Wait(pause);
        }
        return list.Shown();
    };
    EXPECT_FALSE(taps(6, 0.2f)) << "not in internal test";
    manager().IsInternalTest = viewer.ToggleOn = true;
    EXPECT_EQ(GameText::GetAPIError(APIError::ServerBusy), "ServerBusy") << "texts speak to developers";
    driver.Wait(3);
    EXPECT_FALSE(taps(4, 0.2f));
    // By the seconds of the minute alone, this pause would pass for half a second; the next tap
    // shows that it is measured in full.
    driver.Wait(60.5f);
    EXPECT_FALSE(taps(1, 0.2f)) << "a minute is no quick tap";
    // The single tap before counts as the first, so these make five in quick succession; the four
    // taps further up were one too few.
    EXPECT_TRUE(taps(4, 0.2f));
    EXPECT_TRUE(driver.Sees("something odd"));
    TakePictures("DebugLog");
    driver.Wait(3);
    EXPECT_FALSE(taps(1, 0));
}

TEST_F(Debug, NumbersTakeWhatIsTypedBehindThem) {
    // The field shows 05, typing adds behind it, and the last two digits count: 057 gives 57 and
    // 051234 gives 34. Letters leave the 5 as it was.
    const struct {
        const char* Typed;
        int Value;
    } cases[] = {{"7", 57}, {"abc", 5}, {"1234", 34}};
    for (const auto& test : cases) {
        int value = 5;
        const auto draw = [&] { value = gui.TextField(value, 2, 2); };
        Frame(draw);
        auto& field = *column.Child(0)->Get<InputField>();
        EXPECT_EQ(field.Text(), "05");
        driver.Tap(field.Object());
        driver.Type(test.Typed);
        Frame(draw);
        EXPECT_EQ(value, test.Value) << test.Typed;
        // The next case needs a new field that starts from 05 again.
        column.Child(0)->Destroy();
    }
}

TEST_F(Debug, AListOpensBelowItsButton) {
    int chosen = 7;
    const auto draw = [&] { chosen = gui.DropDown("Kind", chosen, {"one", "two", "three"}); };
    Frame(draw);
    EXPECT_EQ(chosen, 2) << "the last for a number past the end";
    column.Child(0)->Child(1)->Get<Button>()->Click();
    Frame(draw);
    // While the list is open its entries follow in the column, so child 1 is the first choice.
    column.Child(1)->Get<Button>()->Click();
    Frame(draw);
    EXPECT_EQ(chosen, 0);
    Frame(draw);
    EXPECT_FALSE(column.Child(1)->Shown());
    Frame([&] { EXPECT_EQ(gui.DropDown("Kind", 0, {}), -1); });
}

TEST_F(Debug, AWindowKnowsTheWayBack) {
    struct Page : DebugKit::GUIBase {
        explicit Page(std::string title) { Title = std::move(title); }
        void Draw_InsidePanel(DebugKit::GUIWindow&, Gui& page) override { page.Label("inside " + Title); }
        void OnClose() override { ++closed; }
        int closed = 0;
    };
    texts.SetLanguage("EN");
    DebugKit::GUIWindow window(column);
    const auto sees = [&](const char* text) {
        window.Tick();
        window.Draw();
        driver.Frames(2);
        return driver.Sees(text);
    };
    window.Open([] { return std::make_shared<Page>("first"); });
    EXPECT_TRUE(sees("inside first"));
    EXPECT_EQ((MultiLanguageString{{"茶", "茶", "Tea"}}.GetString()), "Tea") << "the game's language stays";
    const auto second = std::make_shared<Page>("second");
    window.Switch(second, true);
    EXPECT_TRUE(sees("inside second"));
    // The flag tells whether the page being left is kept for GoBack: first was kept with true,
    // second is closed with false, so the way back from third leads to first.
    window.Switch(std::make_shared<Page>("third"), false);
    EXPECT_TRUE(sees("inside third"));
    EXPECT_EQ(second->closed, 1);
    window.GoBack();
    EXPECT_TRUE(sees("inside first"));
}

struct Account {
    std::string Name = "Ah Ming", PLY_Password = "open sesame";
};
const RecordInfo& RecordOf(const Account*) {
    static const RecordInfo info = Record<Account>("Account", {{"Name", &Account::Name}, {"PLY_Password", &Account::PLY_Password}});
    return info;
}

TEST_F(Debug, SecretsAreNotInspected) {
    Frame([&] { DebugKit::Inspect(gui, Account()); });
    driver.Frames(2);
    // Shows that the page was drawn at all; without this, the check for the password would pass on
    // an empty page.
    EXPECT_TRUE(driver.Sees("Ah Ming"));
    EXPECT_FALSE(driver.Sees("sesame"));
}

TEST(DebugTools, TheNearestPointOfALine) {
    const Vector3 start{0, 0, 0}, end{10, 0, 0}, point{14, 3, 0};
    EXPECT_EQ(TestVectorProject::Project(start, end, point, false), end);
    // The foot of the point lies at 14, past the end at 10: false holds it to the segment, true
    // lets it run on along the line.
    EXPECT_EQ(TestVectorProject::Project(start, end, point, true), (Vector3{14, 0, 0}));
}

TEST_F(Debug, AClipIsHeldInOneMoment) {
    SceneObject& object = SceneObject::Create("Held", column);
    auto& player = object.Add<ClipPlayer>();
    player.AddClip(std::make_shared<Clip>(
        Clip{.Name = "Turn",
             .Length = 2,
             .Tracks = {{.Value = ClipValue::Rotation, .Keys = {{0, 0, Easing::Linear}, {2, 90, Easing::Linear}}}}}));
    auto& editor = object.Add<AnimationPostureEditor>();
    editor.AnimationName = "Turn";
    // The clip turns 90 degrees in 2 seconds, so 1.0 gives 45 and 0.5 gives 22.5. Going back in
    // time, and waiting half a second before each check, shows that the clip is held instead of
    // playing on.
    for (const float time : {1.0f, 0.5f}) {
        editor.time = time;
        driver.Wait(0.5f);
        EXPECT_NEAR(object.Rotation(), time * 45, 0.1f);
    }
}

}  // namespace
}  // namespace sorvane
