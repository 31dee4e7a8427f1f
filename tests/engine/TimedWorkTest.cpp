// Timed tasks, tweens and sequences by the clock.

#include <gtest/gtest.h>

#include <cmath>

#include "World.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/Sequence.h"

namespace sorvane {
namespace {

// Drives tasks, tweens and sequences through frames of chosen length and checks in which frame
// each step falls. An Owner is an empty behaviour that the work is started on; the World around it
// supplies the clock and collects log lines. Coroutines note frame numbers through pointers, while
// the sequence tests write every value into a journal that is compared as a whole. Most steps
// therefore depend on the exact number and length of the frames before them.
class Owner : public Behaviour {};

// Takes the wait by value, so that it lives inside the coroutine; a reference would dangle after
// the first suspension. The target of endedIn must outlive the task.
Task After(Wait wait, int* endedIn) {
    co_await std::move(wait);
    *endedIn = static_cast<int>(TheEngine().Frame());
}

TEST(Task, WaitsEndInTheFirstFrameAtOrAfterTheirTime) {
    const struct {
        const char* Name;
        // A function and not a finished Wait, so that each one is made only once its World exists.
        Wait (*Make)();
        float FrameSeconds;
        // 0.25 seconds in steps of 0.1 end in frame 3, the first at or after that time. Thirty
        // frames of a sixtieth must make half a second in spite of rounding.
        int EndsIn;
    } cases[] = {
        {"next frame", NextFrame, 0.1f, 1},
        {"no time still waits a frame", [] { return Seconds(0); }, 0.1f, 1},
        {"three tenths", [] { return Seconds(0.3f); }, 0.1f, 3},
        {"between two frames", [] { return Seconds(0.25f); }, 0.1f, 3},
        {"half a second at 60 frames", [] { return Seconds(0.5f); }, 1 / 60.0f, 30},
        {"one long frame", [] { return Seconds(0.3f); }, 5, 1},
        {"real time runs twice as fast here", [] { return RealSeconds(0.4f); }, 0.1f, 2},
        {"a condition that holds already", [] { return Until([] { return true; }); }, 0.1f, 1},
        {"a condition", [] { return Until([] { return TheEngine().Frame() >= 4; }); }, 0.1f, 4},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        World world;
        int endedIn = 0;
        SceneObject::Create("Owner").Add<Owner>().StartTask(After(test.Make(), &endedIn));
        // The second argument is real time, here twice the game's: 0.4 real seconds pass in two
        // frames of 0.2. Forty frames exceed the longest case, which needs 30.
        for (int i = 0; i < 40; ++i) world.Engine.Advance(test.FrameSeconds, test.FrameSeconds * 2);
        EXPECT_EQ(endedIn, test.EndsIn);
    }
}

// The handle is assigned only after StartTask returns, and the first pass runs before that;
// stopping in the third pass finds it set. The stopped task still runs on to its next wait but is
// not resumed.
Task Counts(int* count, TaskHandle* self) {
    while (true) {
        if (++*count == 3) self->Stop();
        co_await NextFrame();
    }
}

TEST(Task, RunsAtOnceAndStopsByHandle) {
    World world;
    Owner& owner = SceneObject::Create("Owner").Add<Owner>();
    int first = 0, second = 0;
    TaskHandle firstTask, secondTask;
    firstTask = owner.StartTask(Counts(&first, &firstTask));
    secondTask = owner.StartTask(Counts(&second, &secondTask));
    EXPECT_EQ(first, 1) << "the piece up to the first wait runs inside the call";
    world.Tenths(1);
    secondTask.Stop();
    // Stopping twice must do no harm.
    secondTask.Stop();
    world.Tenths(5);
    EXPECT_EQ(first, 3) << "a task may stop itself";
    EXPECT_EQ(second, 2);
    EXPECT_FALSE(firstTask.Running() || secondTask.Running());
}

Task Fails(float after) {
    if (after > 0) co_await Seconds(after);
    throw std::runtime_error("no such page");
}

TEST(Task, FailureEndsTheTaskWithALogLine) {
    World world;
    Owner& owner = SceneObject::Create("Owner").Add<Owner>();
    int endedIn = 0;
    // With no wait before it, the exception is thrown inside StartTask and must not reach the
    // caller.
    EXPECT_FALSE(owner.StartTask(Fails(0)).Running());
    owner.StartTask(Fails(0.1f));
    // Here the condition throws, not the body of the task, so endedIn is left alone and the next
    // task can use it too.
    owner.StartTask(After(Until([]() -> bool { throw std::runtime_error("no such page"); }), &endedIn));
    owner.StartTask(After(Seconds(0.2f), &endedIn));
    world.Tenths(3);
    // The healthy task still ends in its frame while others fail around it.
    EXPECT_EQ(endedIn, 2);
    EXPECT_EQ(world.Logged, std::vector<std::string>(3, "a timed task of Kept/Owner failed: no such page"));
}

Task Inner(std::string* journal, float seconds) {
    *journal += "in ";
    // With 0 it does not wait at all and ends within the frame of its caller.
    if (seconds > 0) co_await Seconds(seconds);
    if (seconds > 1) throw std::runtime_error("no such page");
    *journal += std::to_string(TheEngine().Frame()) + " ";
}

// The first Inner ends in frame 2, the second in that same frame, and NextFrame leads to frame 3.
// The last one throws, and the exception passes through co_await, so "never" is not written.
Task Outer(std::string* journal) {
    co_await Inner(journal, 0.2f);
    co_await Inner(journal, 0);
    co_await NextFrame();
    *journal += "out" + std::to_string(TheEngine().Frame()) + " ";
    co_await Inner(journal, 1.1f);
    *journal += "never";
}

TEST(Task, WaitsForAnotherAsAPartOfItself) {
    World world;
    std::string journal;
    const TaskHandle task = SceneObject::Create("Owner").Add<Owner>().StartTask(Outer(&journal));
    world.Tenths(20);
    EXPECT_EQ(journal, "in 2 in 2 out3 in ");
    EXPECT_FALSE(task.Running());
    // One line only: the failure belongs to the task that was started, not once more to the inner
    // one.
    EXPECT_EQ(world.Logged, std::vector<std::string>{"a timed task of Kept/Owner failed: no such page"});
}

// A sequence whose every value is written down frame by frame.
struct Line : World {
    SceneObject& Object = SceneObject::Create("Object");
    Owner& Work = Object.Add<Owner>();
    std::string Journal;

    // The outer lambda runs when the tween begins and writes "[a"; the one it returns gets each
    // progress and writes it in percent, rounded because 0.1 of 0.2 seconds need not be exactly
    // half. Linear easing makes the numbers the plain share of time.
    Tween Goes(const char* name, float seconds) {
        return Tween(Object, seconds,
                     [this, name] {
                         Journal += std::string("[") + name;
                         return [this](float progress) { Journal += " " + std::to_string(static_cast<int>(std::lround(progress * 100))); };
                     })
            .Ease(Easing::Linear);
    }
    std::function<void()> Says(const char* name) {
        return [this, name] { Journal += std::string("(") + name + ")"; };
    }
};

TEST(Sequence, KeepsItsTimeLine) {
    const struct {
        const char* Name;
        void (*Fill)(Line&, Sequence&);
        // "[a 0| 50| 100[b 0| 100(end)|" reads: a begins in the frame without time, is halfway
        // after 0.1 seconds, and b begins in the very frame that ends a. Completing at once jumps
        // each tween to 100 and leaves out the calls between; a call that throws does not hold up
        // the rest.
        const char* Journal;  // a bar ends a frame
    } cases[] = {
        {"one after another", [](Line& l, Sequence& s) { s.Append(l.Goes("a", 0.2f)).Append(l.Goes("b", 0.1f)); },
         "[a 0| 50| 100[b 0| 100(end)|"},
        {"joined", [](Line& l, Sequence& s) { s.Append(l.Goes("a", 0.1f)).Append(l.Goes("b", 0.1f)).Join(l.Goes("c", 0.2f)); },
         "[a 0| 100[b 0[c 0| 100 50| 100(end)|"},
        {"joins into an empty one start together", [](Line& l, Sequence& s) { s.Join(l.Goes("a", 0.1f)).Join(l.Goes("b", 0.1f)); },
         "[a 0[b 0| 100 100(end)|"},
        {"a call waits for all before it",
         [](Line& l, Sequence& s) { s.Append(l.Goes("a", 0.1f)).Join(l.Goes("b", 0.2f)).AppendCall(l.Says("x")); },
         "[a 0[b 0| 100 50| 100(x)(end)|"},
        {"a pause, then joined to it", [](Line& l, Sequence& s) { s.AppendPause(0.2f).Join(l.Goes("a", 0.1f)).AppendCall(l.Says("x")); },
         "[a 0| 100|(x)(end)|"},
        {"a tween's own delay", [](Line& l, Sequence& s) { s.Join(l.Goes("a", 0.1f).Delay(0.2f)).Join(l.Goes("b", 0.1f)); },
         "[b 0| 100|[a 0| 100(end)|"},
        {"the delay of all", [](Line& l, Sequence& s) { s.Append(l.Goes("a", 0.1f)).StartDelay(0.5f).StartDelay(0.2f); },
         "||[a 0| 100(end)|"},
        {"only calls", [](Line& l, Sequence& s) { s.AppendCall(l.Says("x")).AppendCall(l.Says("y")); }, "(x)(y)(end)|"},
        {"nothing", [](Line&, Sequence&) {}, "(end)|"},
        {"stopped", [](Line& l, Sequence& s) { s.Append(l.Goes("a", 0.1f)).Stop(); }, "|"},
        {"completed at once",
         [](Line& l, Sequence& s) { s.Append(l.Goes("a", 0.5f)).AppendCall(l.Says("x")).Append(l.Goes("b", 0.5f)).Complete(); },
         "[a 100[b 100(end)|"},
        {"its target's tweens are stopped", [](Line& l, Sequence& s) { s.Append(l.Goes("a", 0.1f)), l.Object.StopTweens(); }, "|"},
        {"a failing call", [](Line& l, Sequence& s) { s.AppendCall([] { throw std::runtime_error("x"); }).Append(l.Goes("a", 0)); },
         "[a 100(end)|"},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        Line line;
        Ref<Sequence> sequence = line.Work.StartSequence().OnComplete(line.Says("end"));
        test.Fill(line, *sequence);
        // Runs one frame even if the sequence is already over, to show that nothing follows. The
        // reference turns false once it ends; eight frames are the limit if it never does.
        for (int frame = 0; frame < 8 && (sequence || frame == 0); ++frame) {
            // The first frame takes no time, so the start of a step is written apart from its
            // progress.
            line.Engine.Advance(frame == 0 ? 0 : 0.1f);
            line.Journal += "|";
        }
        EXPECT_EQ(line.Journal, test.Journal);
    }
}

TEST(Sequence, AStepMayDestroyWhatItBelongsTo) {
    World world;
    SceneObject &object = SceneObject::Create("Object"), &owner = SceneObject::Create("Owner");
    bool isOver = false;
    const auto ends = [&] { return [&](float) { owner.Destroy(); }; };
    const auto goesOn = [&] { return [&](float) { isOver = true; }; };
    // Both tweens move another object, so only the loss of their owner can end them. The first
    // destroys it, after which neither the one joined to it nor the completion may run.
    owner.Add<Owner>().StartSequence().Append(Tween(object, 1, ends)).Join(Tween(object, 1, goesOn)).OnComplete([&] { isOver = true; });
    world.Tenths(20);
    EXPECT_FALSE(isOver);
}

TEST(Sequence, ALongFramePassesThroughEveryStep) {
    World world;
    SceneObject& object = SceneObject::Create("Object");
    std::vector<float> heights;
    object.Add<Owner>()
        .StartSequence()
        .Append(MoveTo(object, {0, 100}, 1))
        .AppendCall([&] { heights.push_back(object.LocalPosition().y); })
        .Append(Tween(object, 1, [&] {
            heights.push_back(object.LocalPosition().y);
            return [](float) {};
        }));
    // Ten seconds in one frame cover both steps. The move must be at its end before the call, and
    // the last tween must begin from there, so both read 100.
    world.Engine.Advance(10);
    EXPECT_EQ(heights, (std::vector<float>{100, 100}));
}

// A page that is closed while it still comes up, and others like it.
TEST(Tween, EndsExactlyAndTheLaterOneDecides) {
    World world;
    SceneObject& object = SceneObject::Create("Object");
    FadeGroup& group = object.Add<FadeGroup>();
    Image& image = object.Add<Image>();
    Owner& owner = object.Add<Owner>();
    std::string ended;
    const auto start = [&](const char* name, Tween tween) {
        // The name is captured by value, since it is a parameter and gone by the time the tween
        // completes.
        owner.StartTween(std::move(tween)).OnComplete([&ended, name] { ended += name; });
    };
    start("in ", FadeTo(group, 1.0f / 3, 0.5f));
    start("red ", ColorTo(image, {1, 0, 0, 1}, 0.5f));
    start("up ", MoveTo(object, {0, 70}, 0.5f));
    // Begins after "small " does but was asked for before it, and both end at 0.3 seconds; the
    // size must still be that of the later request.
    owner.StartSequence().StartDelay(0.2f).Append(ScaleTo(object, 5, 0.1f));
    world.Tenths(1);
    // Overrules the fade to a third, which would run until 0.5 seconds and must not bring its own
    // value back.
    start("out ", FadeTo(group, 0.7f, 0.2f));
    start("away ", FadeTo(image, 0, 0.2f));
    start("small ", ScaleTo(object, 0.5f, 0.2f));
    world.Tenths(10);
    EXPECT_EQ(group.Alpha(), 0.7f);
    // Colour and fade share one image: the later fade decides over the opacity alone, and the red
    // still arrives.
    EXPECT_EQ(image.Color(), (Color{1, 0, 0, 0}));
    EXPECT_EQ(object.LocalPosition().y, 70);
    EXPECT_EQ(object.Scale().x, 0.5f);
    // Overruled tweens complete all the same, at their own time: three at 0.3 seconds, then the
    // older three at 0.5.
    EXPECT_EQ(ended, "out away small in red up ");
}

TEST(Tween, SpecialCurvesMoveAndEndWhereTheyBegan) {
    const struct {
        const char* Name;
        Tween (*Make)(SceneObject&);
    } cases[] = {
        {"punch", [](SceneObject& o) { return PunchScale(o, 0.7f, 1, 6, 0.3f); }},
        {"short punch", [](SceneObject& o) { return PunchScale(o, 0.5f, 0.2f); }},
        {"shake", [](SceneObject& o) { return Shake(o, 5, 1, 20); }},
        {"shorter than one jolt", [](SceneObject& o) { return Shake(o, 5, 0.08f); }},
        {"spiral", [](SceneObject& o) { return Spiral(o, 50, 3, 0.3f); }},
        {"full turn", [](SceneObject& o) { return Turn(o, 360, 0.5f); }},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        World world;
        SceneObject& object = SceneObject::Create("Object");
        object.SetAnchoredPosition({3.5f, -7});
        object.SetScale({1.5f, 0.5f});
        const Transform before = object.ToPage();
        Owner& owner = object.Add<Owner>();
        // All four ways run on the same object, so anything one leaves behind shows in the next.
        for (const char* how : {"once", "again before the end", "stopped and begun anew", "stopped"}) {
            SCOPED_TRACE(how);
            Ref<Sequence> tween = owner.StartTween(test.Make(object));
            bool moved = false;
            // At most three seconds, well beyond the longest tween of one second.
            for (int i = 0; i < 100 && tween; ++i) {
                world.Engine.Advance(0.03f);
                moved |= object.ToPage() != before;
                // Steps in after 0.06 seconds, before even the shortest tween of 0.08 is over. A
                // new one started here must return to the place of rest, not to where the object
                // happens to be.
                if (i != 1 || how == std::string_view("once")) continue;
                if (how != std::string_view("again before the end")) object.StopTweens();
                if (how != std::string_view("stopped")) tween = owner.StartTween(test.Make(object));
            }
            EXPECT_TRUE(moved);
            EXPECT_FALSE(tween);
            // A full turn ends at 360 degrees, which is the same position as 0 but not the same
            // number.
            object.SetRotation(std::fmod(object.Rotation(), 360.0f));
            EXPECT_EQ(object.ToPage(), before);
        }
    }
}

TEST(Easing, BeginsAndEndsExactly) {
    for (Easing easing : ValuesOf<Easing>()) {
        EXPECT_EQ(Eased(easing, 0), 0) << Name(easing);
        EXPECT_EQ(Eased(easing, 1), 1) << Name(easing);
        // No curve may run backwards; the bound keeps the second point from passing 1.
        for (float t = 0; t < 0.95f; t += 0.05f) EXPECT_LE(Eased(easing, t), Eased(easing, t + 0.05f)) << Name(easing);
    }
}

TEST(Gradient, RunsThroughItsKeys) {
    // Red fades from 1 to 0 between 0.2 and 0.6, so 0.4 gives one half. Outside the keys the
    // nearest one holds.
    const Gradient gradient{{{0.2f, {1, 0, 0, 1}}, {0.6f, {0, 0, 0, 1}}}};
    EXPECT_EQ(gradient.At(0).r, 1);
    EXPECT_FLOAT_EQ(gradient.At(0.4f).r, 0.5f);
    EXPECT_EQ(gradient.At(1).r, 0);
}

}  // namespace
}  // namespace sorvane
