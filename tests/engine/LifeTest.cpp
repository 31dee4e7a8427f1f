// What becomes of timed work when the objects around it are hidden, stopped or destroyed.

#include <gtest/gtest.h>

#include "World.h"
#include "engine/ClipPlayer.h"
#include "engine/Sequence.h"

namespace sorvane {
namespace {

// The screen that owns the work, the panel it works on, and what it reported and when.
struct Stage : World {
    class Owner : public Behaviour {
    public:
        bool OnCall(std::string_view operation, int) override { return operation == "End"; }
    };

    SceneObject& Screen = SceneObject::Create("Screen");
    SceneObject& Panel = SceneObject::Create("Panel", Screen);
    Owner& Work = Screen.Add<Owner>();
    std::string Journal;

    // Rounds to whole tenths by adding 0.5 before the cast: 0.4999 s gives 5.499 and so 5. Without
    // it, a time just short of 0.5 s would be written as 4.
    void Note(const std::string& what) {
        Journal += (Journal.empty() ? "" : ", ") + what + " " + std::to_string(static_cast<int>(Engine.Time() * 10 + 0.5));
    }
};

Task Waits(Stage* stage) {
    // Runs when the coroutine's frame goes, at the end of the body or while it still waits. A
    // finished task writes "done 5, left 5"; one whose owner is destroyed at 2 writes only "left
    // 2".
    AtExit left([stage] { stage->Note("left"); });
    co_await Seconds(0.5f);
    stage->Note("done");
}

Task AsksForPicture(Stage* stage, Ref<SceneObject> target) {
    // The limit lies between two tenths, so small errors in the time don't matter: waking anywhere
    // above 0.45 and below 0.55 is noted as 5. The handle is a copy in the coroutine's frame,
    // looked at only after the wait.
    co_await Until([stage] { return stage->Engine.Time() > 0.45; });
    stage->Note(target ? "shown" : "dropped");
}

using Act = void (*)(Stage&);

void Nothing(Stage&) {}
void HideOwner(Stage& stage) { stage.Screen.SetShown(false); }
void DestroyTarget(Stage& stage) { stage.Panel.Destroy(); }
void DestroyOwner(Stage& stage) { stage.Screen.Destroy(); }

void RunStepLater(Stage& stage) {
    stage.Work.RunLater(0.5f, [&stage] { stage.Note("done"); });
}
void RunTask(Stage& stage) { stage.Work.StartTask(Waits(&stage)); }
void RunLateAnswer(Stage& stage) { stage.Work.StartTask(AsksForPicture(&stage, stage.Panel)); }
void RunTween(Stage& stage) {
    // The tween belongs to Work but changes the panel, so the target can go while the owner stays.
    // Destroying the screen takes both.
    stage.Work.StartTween(ScaleTo(stage.Panel, 2, 0.5f)).OnComplete([&stage] { stage.Note("done"); });
}
void RunSequence(Stage& stage) {
    // 0.3 s of moving, the call, then 0.2 s of scaling give "call 3, done 5". An act at 2 falls
    // into the first part, so without the panel a running part and one yet to start must both
    // still take their full time.
    stage.Work.StartSequence()
        .Append(MoveTo(stage.Panel, {100, 0}, 0.3f))
        .AppendCall([&stage] { stage.Note("call"); })
        .Append(ScaleTo(stage.Panel, 2, 0.2f))
        .OnComplete([&stage] { stage.Note("done"); });
}

TEST(Life, WorkAndTheObjectsAroundIt) {
    // The work starts at 0, the act comes at 2 tenths of a second, and the work is due at 5.
    const struct {
        const char* Name;
        Act Start, Then;
        const char* Journal;
    } cases[] = {
        {"a task ends in its time", RunTask, Nothing, "done 5, left 5"},
        {"hiding does not stop a task", RunTask, HideOwner, "done 5, left 5"},
        {"a task outlives others", RunTask, DestroyTarget, "done 5, left 5"},
        {"a task ends with its owner, and cleans up", RunTask, DestroyOwner, "left 2"},
        {"a step for later", RunStepLater, HideOwner, "done 5"},
        {"a step for later goes with its owner", RunStepLater, DestroyOwner, ""},
        {"a late answer finds its target", RunLateAnswer, Nothing, "shown 5"},
        {"a late answer to a hidden screen counts", RunLateAnswer, HideOwner, "shown 5"},
        {"a late answer for a destroyed target is told so", RunLateAnswer, DestroyTarget, "dropped 5"},
        {"a late answer for a destroyed owner is silent", RunLateAnswer, DestroyOwner, ""},
        {"a tween reports", RunTween, Nothing, "done 5"},
        {"hiding does not stop a tween", RunTween, HideOwner, "done 5"},
        {"a tween without target reports on time", RunTween, DestroyTarget, "done 5"},
        {"a tween ends silently with its owner", RunTween, DestroyOwner, ""},
        {"a sequence reports", RunSequence, Nothing, "call 3, done 5"},
        {"hiding does not stop a sequence", RunSequence, HideOwner, "call 3, done 5"},
        {"a sequence without targets goes on", RunSequence, DestroyTarget, "call 3, done 5"},
        {"a sequence ends silently with its owner", RunSequence, DestroyOwner, ""},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        Stage stage;
        test.Start(stage);
        stage.Tenths(2);
        test.Then(stage);
        // Runs on to 8, past the due time of 5, so that a late or second report shows up as well.
        stage.Tenths(6);
        EXPECT_EQ(stage.Journal, test.Journal);
        EXPECT_EQ(stage.Logged, std::vector<std::string>{});
    }
}

// A row of a list that goes away in the middle of its own tap, in each of the ways that happen.
struct Row : Behaviour {
    // Must be set before the row is tapped or destroyed, since OnCall and OnDestroyed use it
    // unchecked.
    Stage* Around = nullptr;
    std::function<void(Row&)> Tap;

    // If Tap throws, the note after it is skipped and the exception also ends the task that made
    // the call, so "by a failing action" has neither "gone" nor "went on".
    bool OnCall(std::string_view, int) override {
        const Ref<Row> self = this;
        Tap(*this);
        // The memory lasts until the frame ends; handles are empty at once.
        Around->Note(self ? "there" : "gone");
        return true;
    }
    void OnDestroyed() override { Around->Note("destroyed"); }
};

Task TapsItself(Stage* stage, Ref<Row> row) {
    co_await NextFrame();
    // The row owns the task that taps it, so it is destroyed while that very task runs. The task
    // still gets to its next co_await, hence "went on", but is not resumed after it.
    row->Object().Call("OnClick");
    stage->Note("went on");
    co_await NextFrame();
    stage->Note("never");
}

TEST(Life, DestroyedInItsOwnTap) {
    const struct {
        const char* Name;
        void (*Tap)(Row&);
        const char* Journal;
    } cases[] = {
        {"itself", [](Row& row) { row.Object().Destroy(); }, "destroyed 1, gone 1, went on 1"},
        {"twice", [](Row& row) { row.Object().Destroy(), row.Object().Destroy(); }, "destroyed 1, gone 1, went on 1"},
        {"with its list", [](Row& row) { row.Object().Parent()->Destroy(); }, "destroyed 1, gone 1, went on 1"},
        {"with its screen", [](Row& row) { row.Around->Screen.Destroy(); }, "destroyed 1, gone 1, went on 1"},
        {"by a failing action", [](Row& row) { row.Object().Destroy(), throw std::runtime_error("too late"); }, "destroyed 1"},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        Stage stage;
        Row& row = SceneObject::Create("Row", stage.Panel).Add<Row>();
        row.Around = &stage;
        row.Tap = test.Tap;
        row.StartTask(TapsItself(&stage, row));
        // Two of the cases destroy the panel too. The handle is then empty and 0 stands for its
        // children; in the others the panel must have let go of the row.
        const Ref<SceneObject> panel = stage.Panel;
        stage.Tenths(4);
        EXPECT_EQ(stage.Journal, test.Journal);
        EXPECT_EQ(panel ? panel->ChildCount() : 0, 0);
    }
}

TEST(Life, AHandleThatIsEmptyEndsOnlyItsStep) {
    Stage stage;
    Ref<SceneObject> panel = stage.Panel;
    stage.Panel.Destroy();
    // Using the empty handle fails this step, which is logged; the step posted after it must still
    // run.
    stage.Engine.Post([panel] { panel->SetShown(true); });
    stage.Engine.Post([&stage] { stage.Note("next"); });
    stage.Tenths(1);
    EXPECT_EQ(stage.Journal, "next 1");
    EXPECT_EQ(stage.Logged, std::vector<std::string>{"a posted step failed: a handle was used whose object is gone"});
}

TEST(Life, LateCallsFallSilentWithWhoAsked) {
    Stage stage;
    std::function<void(int)> answer = stage.Work.WhileHere([&stage](int value) { stage.Note(std::to_string(value)); });
    answer(7);
    stage.Screen.Destroy();
    // No time passes after the destruction, so the wrapped call must fall silent at once. "7 0" is
    // the value 7 noted at time 0.
    answer(8);
    EXPECT_EQ(stage.Journal, "7 0");
}

TEST(Life, NothingStartsOnWhatIsGone) {
    Stage stage;
    stage.Screen.Destroy();
    // These calls come before a frame ends, while the memory of the destroyed screen and its
    // behaviour still lasts. Task and tween are turned away without an exception; creating a child
    // throws.
    stage.Work.StartTask(Waits(&stage));
    stage.Work.StartTween(ScaleTo(stage.Panel, 2, 0.1f)).OnComplete([&stage] { stage.Note("done"); });
    EXPECT_THROW(SceneObject::Create("Row", stage.Panel), GoneError);
    stage.Tenths(8);
    EXPECT_EQ(stage.Journal, "");
    EXPECT_EQ(stage.Logged.size(), 1u);
}

}  // namespace
}  // namespace sorvane
