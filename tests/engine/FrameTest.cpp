// What happens in a frame, and in which order; scenes coming and going.

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "World.h"
#include "engine/ClipPlayer.h"
#include "engine/Display.h"
#include "engine/Image.h"
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "engine/Screen.h"
#include "engine/Sequence.h"

namespace sorvane {
namespace {

// Shared by all actors of a test, so that one string shows the order among them and not just
// within each.
std::string journal;

// Empties the journal as it reads it, so each check sees only what happened since the one before.
std::string TakeJournal() { return std::exchange(journal, {}); }

class Actor : public Behaviour {
public:
    // Public because tasks, tweens and posted functions write through it too, which places them
    // among the actor's own notes.
    void Note(const char* what) { journal += Object().Name() + ":" + what + " "; }

private:
    void OnCreated() override { Note("created"); }
    void OnFirstFrame() override { Note("first"); }
    void OnShown() override { Note("shown"); }
    void OnHidden() override { Note("hidden"); }
    void OnStep(float) override { Note("step"); }
    void OnAnimate(float) override { Note("animate"); }
    void OnLateStep(float) override { Note("late"); }
    void OnPaused(bool paused) override { Note(paused ? "paused" : "back"); }
    void OnDestroyed() override { Note("destroyed"); }
};

// Waits before its first note, so starting the task writes nothing by itself. The loop has no end
// of its own, and the actor must live as long as the task runs.
Task Steps(Actor* actor) {
    while (true) {
        co_await NextFrame();
        actor->Note("task");
    }
}

struct Frame : testing::Test, World {
    // Drops what an earlier test may have left in the journal, which outlives the fixtures.
    Frame() { journal.clear(); }
};

TEST_F(Frame, RunsInItsOrder) {
    Actor& a = SceneObject::Create("a").Add<Actor>();
    Actor& b = SceneObject::Create("b").Add<Actor>();
    b.StartTask(Steps(&b));
    a.StartTween(Tween(a, 1, [&] { return [&](float) { a.Note("tween"); }; }));
    Engine.Post([&a] { a.Note("posted"); });
    // Being created and shown is told at once, inside Add. What was posted and the first-frame
    // notes wait for a frame.
    EXPECT_EQ(TakeJournal(), "a:created a:shown b:created b:shown ");
    Tenths(1);
    EXPECT_EQ(TakeJournal(), "a:posted a:first b:first a:step b:step b:task a:tween a:animate b:animate a:late b:late ");

    // This silences the step, animate and late notes of a, but its tween goes on. Likewise b keeps
    // its task while it is hidden.
    a.SetStepping(false);
    b.Object().SetShown(false);
    Tenths(1);
    EXPECT_EQ(TakeJournal(), "b:hidden b:task a:tween ");

    // Pausing is told at once, to the hidden b as well. It does not stop the frames that the test
    // itself asks for, so b steps again below.
    Engine.SetPaused(true);
    a.Object().Destroy();
    b.Object().SetShown(true);
    EXPECT_EQ(TakeJournal(), "a:paused b:paused a:destroyed b:shown ");
    Tenths(1);
    EXPECT_EQ(TakeJournal(), "b:step b:task b:animate b:late ");
}

TEST_F(Frame, HiddenObjectsBeginWhenTheyAreFirstShown) {
    SceneObject& page = SceneObject::Create("page");
    page.SetShown(false);
    page.Add<Actor>();
    Tenths(2);
    EXPECT_EQ(TakeJournal(), "page:created ");
    page.SetShown(true);
    Tenths(1);
    EXPECT_EQ(TakeJournal(), "page:shown page:first page:step page:animate page:late ");
}

// Runs with no worker threads and with three, because the answers must arrive in the same way:
// during Advance and not before.
TEST(Background, AnswersBetweenFrames) {
    for (int workers : {0, 3}) {
        SCOPED_TRACE(workers);
        World world({.Workers = workers});
        // Atomic because the error may be logged on a worker's thread.
        std::atomic<int> errors = 0;
        const LogCapture capture([&errors](LogLevel, std::string_view) { ++errors; });
        int sum = 0;
        // The outer function is the background work, and the function it returns is run by
        // Advance. That is why sum can be a plain int. The squares of 1 to 100 add up to 100 * 101
        // * 201 / 6 = 338350.
        for (int i = 1; i <= 100; ++i) world.Engine.InBackground([&sum, i] { return [&sum, square = i * i] { sum += square; }; });
        // Work that throws has no answer to give; it must end as one logged error and leave the
        // other hundred answers alone.
        world.Engine.InBackground([]() -> std::function<void()> { throw std::runtime_error("damaged"); });
        EXPECT_EQ(sum, 0);
        // Ends as soon as both results are in. The bound keeps a lost answer from hanging the
        // test, and the sleep gives real workers time to finish.
        for (int i = 0; i < 10000 && (sum < 338350 || errors == 0); ++i) {
            world.Engine.Advance(0.01f);
            if (workers) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_EQ(sum, 338350);
        EXPECT_EQ(errors, 1);
    }
}

// Counts the pictures asked for in place of drawing them, and lets a test choose how long the
// display wants to rest and how many breathing steps it allows.
struct Painted : Display {
    int Times = 0;
    double Pause = 0;
    void Draw(SceneObject&) override { ++Times; }
    double Calm() const override { return Pause; }
    float Steps = 60;
    float BreathingSteps(bool isTouched) const override { return isTouched ? 60 : Steps; }
};

TEST_F(Frame, DrawsOnlyWhatChanged) {
    SceneObject &page = SceneObject::Create("page"), &hidden = SceneObject::Create("hidden");
    hidden.SetShown(false);
    SceneObject& mark = SceneObject::Create("mark that waits to be drawn");
    auto& picture = mark.Add<Image>();
    picture.SetDrawn(false);
    // Each round changes the values for real, since the scale grows and the alpha halves. A
    // missing picture is therefore due to the objects being unseen, not to equal values.
    const auto moveWhatIsUnseen = [&] {
        hidden.SetScale(hidden.Scale().x + 1);
        mark.SetScale(mark.Scale().x + 1);
        picture.SetAlpha(picture.Color().a / 2);
    };
    Painted display;
    Engine.SetDisplay(&display);
    Tenths(3);
    // Three frames, one picture: the first shows the new page, and nothing changes after it.
    EXPECT_EQ(std::exchange(display.Times, 0), 1);
    // The order counts: "shown" undoes "hidden", "reordered" needs the second object beside the
    // page, and "destroyed" has to be last.
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"moved", [&] { page.SetLocalPosition({5, 5}); }}, {"hidden", [&] { page.SetShown(false); }},
        {"shown", [&] { page.SetShown(true); }},           {"new", [&] { SceneObject::Create("row", page); }},
        {"reordered", [&] { page.SetSiblingIndex(1); }},   {"destroyed", [&] { page.Destroy(); }},
    };
    for (const auto& [name, change] : changes) {
        SCOPED_TRACE(name);
        change();
        moveWhatIsUnseen();
        Tenths(1);
        EXPECT_EQ(std::exchange(display.Times, 0), 1);
        moveWhatIsUnseen();
        Tenths(1);
        EXPECT_EQ(display.Times, 0);
    }
    // The display is a local of the test while the engine belongs to the fixture, so the engine
    // must let go of it first.
    Engine.SetDisplay(nullptr);
}

TEST_F(Frame, DrawsWhatGoesRoundLessOftenWithoutAChip) {
    SceneObject& arrow = SceneObject::Create("arrow");
    Painted display;
    Engine.SetDisplay(&display);
    Tenths(1);
    const auto drawnInASecond = [&] {
        display.Times = 0;
        for (int i = 0; i < 60; ++i) {
            // A change made inside Repeat counts as one that goes round and may wait for the
            // display. The places run from 1 to 9 and start over, so each frame differs from the
            // last.
            Engine.Repeat([&] { arrow.SetLocalPosition({static_cast<float>(i % 9 + 1), 0}); });
            Engine.Advance(1.0f / 60);
        }
        return display.Times;
    };
    EXPECT_EQ(drawnInASecond(), 60);
    display.Pause = 0.15;
    // One picture per 0.15 seconds is one in nine frames, and 60 / 9 is about 6.7.
    EXPECT_NEAR(drawnInASecond(), 6, 1);
    display.Times = 0;
    // Made outside Repeat, so it is drawn in the next frame although 0.15 seconds have not passed.
    arrow.SetScale(2);
    Tenths(1);
    EXPECT_EQ(display.Times, 1) << "what the player does is seen at once";
    Engine.SetDisplay(nullptr);
}

TEST_F(Frame, AFigureBreathesInFewPicturesAndOnlyWhereTheyAreCheap) {
    SceneObject& figure = SceneObject::Create("figure");
    const auto breath = std::make_shared<Clip>();
    *breath = {.Name = "Breathe", .Length = 2, .Loop = true, .Rate = 8};
    breath->Tracks = {{.Value = ClipValue::ScaleY, .Keys = {{0, 1}, {1, 1.1f}, {2, 1}}}};
    auto& player = figure.Add<ClipPlayer>();
    player.AddClip(breath);
    Painted display;
    Engine.SetDisplay(&display);
    player.Play();
    Tenths(1);
    const auto drawnInASecond = [&] {
        display.Times = 0;
        for (int i = 0; i < 60; ++i) Engine.Advance(1.0f / 60);
        return display.Times;
    };
    // Gives the clip no time but lets 31 seconds go by, after which an earlier touch no longer
    // counts as somebody playing.
    const auto rest = [&] { Engine.Advance(0, 31); };
    // The clip's own rate of 8 is the upper limit, so 60 allowed steps still give 8 pictures. The
    // last pair checks that the figure breathes again after standing still.
    for (const auto& [allowed, seen] : {std::pair{60, 8}, {2, 2}, {0, 0}, {60, 8}}) {
        rest();
        display.Steps = static_cast<float>(allowed);
        EXPECT_NEAR(drawnInASecond(), seen, seen > 2 ? 1 : 0) << allowed << " allowed";
    }
    display.Steps = 0;
    // The display allows no steps untouched but 60 while touched, so the touch brings the clip
    // back to its rate of 8.
    Engine.Input.TakeTouch(1, TouchPhase::Began, {5, 5});
    EXPECT_NEAR(drawnInASecond(), 8, 1) << "somebody plays";
    rest();
    EXPECT_EQ(drawnInASecond(), 0);
    Engine.SetDisplay(nullptr);
}

struct SceneChange : Frame {
    SceneChange() {
        for (const char* name : {"Title", "Home"})
            Engine.Scenes.Define(name, [name](SceneObject& scene) {
                scene.Add<Actor>();
                // Made without a parent, yet it lands in the scene being built, as the name
                // Title/TitlePanel shows further down.
                SceneObject::Create(std::string(name) + "Panel").Add<Actor>();
            });
    }
    // Gives up after ten frames, so a result of 10 may mean that the load has not finished.
    int FramesUntilDone(const SceneLoad& load) {
        int frames = 0;
        while (!load.IsDone() && frames < 10) Tenths(1), ++frames;
        return frames;
    }
};

TEST_F(SceneChange, CreatesAllBeforeTheFirstFrameOfAny) {
    auto load = Engine.Scenes.Load("Title", LoadMode::Single);
    EXPECT_LT(FramesUntilDone(*load), 5);
    EXPECT_EQ(TakeJournal(),
              "Title:created TitlePanel:created Title:shown TitlePanel:shown Title:first TitlePanel:first "
              "Title:step TitlePanel:step Title:animate TitlePanel:animate Title:late TitlePanel:late ");
    EXPECT_EQ(Engine.Scenes.Find("Title")->Size(), Engine.Screen.Size());
    EXPECT_EQ(Engine.Scenes.Find("Title")->Child(0)->FullName(), "Title/TitlePanel");
}

TEST_F(SceneChange, AHeldLoadWaitsAloneAndStopsAtNineTenths) {
    auto held = Engine.Scenes.Load("Title", LoadMode::Single);
    // Progress then stops at 0.9 and the scene is not built until this is set again. The load of
    // Home, asked for later, passes it.
    held->AllowActivation = false;
    auto other = Engine.Scenes.Load("Home", LoadMode::Additive);
    Tenths(5);
    EXPECT_EQ(held->Progress, 0.9f);
    EXPECT_TRUE(other->IsDone() && Engine.Scenes.IsLoaded("Home") && !Engine.Scenes.IsLoaded("Title"));
    held->AllowActivation = true;
    FramesUntilDone(*held);
    EXPECT_TRUE(Engine.Scenes.IsLoaded("Title") && !Engine.Scenes.IsLoaded("Home"));
}

TEST_F(SceneChange, SingleLoadsLeaveOnlyWhatIsKept) {
    Ref<SceneObject> kept = SceneObject::Create("Camera", SceneObject::Create("First", Engine.Page()));
    Ref<SceneObject> first = kept->Parent();
    // Keeping lifts the camera out of First, so it survives although its former parent goes with
    // the single load.
    Engine.Scenes.Keep(*kept);
    FramesUntilDone(*Engine.Scenes.Load("Title", LoadMode::Single));
    EXPECT_TRUE(kept && !first);
    FramesUntilDone(*Engine.Scenes.Load("Home", LoadMode::Additive));
    EXPECT_TRUE(Engine.Scenes.IsLoaded("Title") && Engine.Scenes.IsLoaded("Home"));

    Ref<SceneObject> panel = Engine.Scenes.Find("Home")->Child(0);
    auto unload = Engine.Scenes.Unload("Home");
    // Unloading is put off to a later frame; until then the panel is still there.
    EXPECT_TRUE(panel && !unload->IsDone());
    FramesUntilDone(*unload);
    EXPECT_FALSE(panel || Engine.Scenes.IsLoaded("Home"));
    EXPECT_EQ(SceneObject::Create("toast").FullName(), "Title/toast");
    EXPECT_TRUE(Engine.Scenes.Unload("Home")->IsDone());
    EXPECT_THROW(Engine.Scenes.Load("Hom", LoadMode::Additive), std::invalid_argument);
    SceneObject::Create("popup");
    EXPECT_FALSE(Engine.Page().Child("popup"));
}

TEST_F(SceneChange, ScenesStandOnceOrNotAtAll) {
    FramesUntilDone(*Engine.Scenes.Load("Title", LoadMode::Single));
    FramesUntilDone(*Engine.Scenes.Load("Home", LoadMode::Additive));
    FramesUntilDone(*Engine.Scenes.Load("Home", LoadMode::Additive));
    // The second load of Home is done as well but adds no second scene: the page holds Title and
    // one Home.
    EXPECT_EQ(Engine.Page().ChildCount(), 2);
    EXPECT_EQ(SceneObject::Create("pooled").FullName(), "Title/pooled") << "it outlives the scene beside the main one";
    FramesUntilDone(*Engine.Scenes.Unload("Home"));

    const auto early = Engine.Scenes.Load("Home", LoadMode::Additive);
    // Unloading a scene whose load is still under way calls that load off. It then reports itself
    // done and failed, so nobody waits for it forever.
    EXPECT_TRUE(Engine.Scenes.Unload("Home")->IsDone());
    Tenths(5);
    EXPECT_TRUE(early->IsDone() && early->Failed && !Engine.Scenes.IsLoaded("Home"));

    // Throws when half of the scene exists. The load must still come to an end, marked as failed,
    // and leave no scene behind.
    Engine.Scenes.Define("Faulty", [](SceneObject& scene) {
        SceneObject::Create("Half", scene);
        throw std::runtime_error("unknown tag");
    });
    const auto faulty = Engine.Scenes.Load("Faulty", LoadMode::Additive);
    EXPECT_LT(FramesUntilDone(*faulty), 5);
    EXPECT_TRUE(faulty->Failed && !Engine.Scenes.IsLoaded("Faulty"));
}

}  // namespace
}  // namespace sorvane
