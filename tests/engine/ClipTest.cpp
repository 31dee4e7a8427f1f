/*
 * Plays short clips and a small state machine on an object and checks, tenth by tenth, the poses
 * they leave and the calls they make. Tests build a fresh Tab, or a Cover on top of it, whose
 * Element writes each operation it accepts, with its argument and the time, into one string. Time
 * moves only through Tenths or Advance, so a pose expected right after Play must come from Play
 * itself. The tables act once on a new fixture, let time run on, and then compare the end state
 * and that string.
 */
#include <gtest/gtest.h>

#include "World.h"
#include "engine/Animator.h"
#include "engine/ClipPlayer.h"
#include "engine/FadeGroup.h"
#include "engine/LayoutGroup.h"
#include "engine/Widget.h"

namespace sorvane {
namespace {

// A tab whose body has clips, and the calls that reach the element above it.
struct Tab : World {
    struct Element : Behaviour {
        std::string Calls;
        std::function<void()> Then;
        bool OnCall(std::string_view operation, int argument) override {
            // Refusing this one name leaves the call without a taker, which FaultsAreLogLines
            // needs for its second log line.
            if (operation == "Unknown") return false;
            // Adding 0.5 before the cut rounds to the nearest tenth, so a time of 0.39999 is still
            // written as 4.
            const int tenth = static_cast<int>(TheEngine().Time() * 10 + 0.5);
            Calls += std::string(operation) + std::to_string(argument) + "@" + std::to_string(tenth) + " ";
            // Then is emptied before it runs, so it acts on one call only, even if it plays a clip
            // that calls back here.
            if (Then) std::exchange(Then, nullptr)();
            return true;
        }
    };

    // The order of these members matters: Body needs Object, and Above and Player need the objects
    // they are added to.
    SceneObject& Object = SceneObject::Create("Tab");
    SceneObject& Body = SceneObject::Create("Body", Object);
    Element& Above = Object.Add<Element>();
    ClipPlayer& Player = Body.Add<ClipPlayer>();

    // Play() without a name starts Expand, the clip added first. Its two calls at 0.4 fall
    // together with its end, so a test can interfere between them.
    Tab() {
        Add({"Expand",
             0.4f,
             false,
             {{"", ClipValue::Height, {{0, 160}, {0.4f, 320, Easing::Linear}}}},
             {{0, "Start", 0}, {0.4f, "OnClick", 1}, {0.4f, "OnClick", 2}}});
        Add({"Slide", 0.2f, false, {{"", ClipValue::X, {{0, 500}, {0.2f, 0}}}}, {}});
        Add({"SlideAway", 0.2f, false, {{"", ClipValue::X, {{0, 0}, {0.2f, 500}}}}, {}});
        Add({"Pulse", 0.2f, true, {{"", ClipValue::Scale, {{0, 1}, {0.1f, 2}, {0.2f, 1}}}}, {{0.1f, "Beat", 0}}});
        Add({"Odd", 0.1f, false, {{"Missing/Icon", ClipValue::Alpha, {{0, 1}}}}, {{0.1f, "Unknown", 0}}});
    }
    void Add(Clip clip) { Player.AddClip(std::make_shared<Clip>(std::move(clip))); }
};

TEST(Clip, PlaysFromItsFirstPoseToItsLastCall) {
    Tab tab;
    tab.Player.Play();
    // No frame has passed yet: Play sets the pose of time 0 at once, while the call at 0 waits for
    // the first frame and is noted as @1.
    EXPECT_EQ(tab.Body.Size().y, 160);
    tab.Tenths(2);
    // Halfway on a linear key: 160 + (320 - 160) * 0.2 / 0.4 = 240.
    EXPECT_FLOAT_EQ(tab.Body.Size().y, 240);
    tab.Tenths(3);
    EXPECT_EQ(tab.Body.Size().y, 320);
    EXPECT_FALSE(tab.Player.IsPlaying());
    EXPECT_EQ(tab.Above.Calls, "Start0@1 OnClick1@4 OnClick2@4 ");
}

TEST(Clip, IsInterrupted) {
    const struct {
        const char* Name;
        void (*Act)(Tab&);  // halfway
        // The height after eight more tenths, where 0 stands for a body that is gone. Hiding jumps
        // to the last pose, 320, but drops the calls still due; stopping and holding keep 240.
        float Height;
        const char* Calls;
    } cases[] = {
        {"stopped", [](Tab& tab) { tab.Player.Stop(); }, 240, "Start0@1 "},
        {"rewound", [](Tab& tab) { tab.Player.Rewind(); }, 160, "Start0@1 "},
        {"hidden for a moment", [](Tab& tab) { tab.Object.SetShown(false), tab.Object.SetShown(true); }, 320, "Start0@1 "},
        {"played while hidden", [](Tab& tab) { tab.Object.SetShown(false), tab.Player.Play(); }, 320, "Start0@1 "},
        {"held", [](Tab& tab) { tab.Player.SetStepping(false); }, 240, "Start0@1 "},
        {"played anew", [](Tab& tab) { tab.Player.Play("Expand"); }, 320, "Start0@1 Start0@3 OnClick1@6 OnClick2@6 "},
        {"another is asked for that does not exist", [](Tab& tab) { tab.Player.Play("x"); }, 320, "Start0@1 OnClick1@4 OnClick2@4 "},
        {"played anew by its own last call", [](Tab& tab) { tab.Above.Then = [&tab] { tab.Player.Play(); }; }, 320,
         "Start0@1 OnClick1@4 Start0@5 OnClick1@8 OnClick2@8 "},
        {"destroyed by its own last call", [](Tab& tab) { tab.Above.Then = [&tab] { tab.Body.Destroy(); }; }, 0, "Start0@1 OnClick1@4 "},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        Tab tab;
        tab.Player.Play();
        tab.Tenths(2);
        test.Act(tab);
        // The body may be destroyed during the next tenths, so it is held by a Ref that can be
        // asked whether it still exists.
        const Ref<SceneObject> body = tab.Body;
        tab.Tenths(8);
        EXPECT_FLOAT_EQ(body ? body->Size().y : 0, test.Height);
        EXPECT_EQ(tab.Above.Calls, test.Calls);
    }
}

TEST(Clip, OffsetsLeaveTheObjectWhereOthersPutIt) {
    Tab tab;
    const auto place = [&tab] { return tab.Body.AnchoredPosition().x; };
    tab.Body.SetAnchoredPosition({20, 0});
    tab.Player.Play("Slide");
    // X keys are added to the place the object has: 20 + 500 = 520.
    EXPECT_EQ(place(), 520);
    tab.Tenths(1);
    // Moving the body in mid-slide sets its resting place and not its momentary one, so the slide
    // ends at 27 + 0.
    tab.Body.SetAnchoredPosition({27, 0});
    tab.Tenths(1);
    EXPECT_EQ(place(), 27);

    // A row that has slid away is put back and used again.
    tab.Player.Play("SlideAway");
    tab.Tenths(3);
    EXPECT_EQ(place(), 527);
    // Placing the body by hand must also forget the 500 left over from SlideAway. If that were
    // still counted, the next Slide would end at -500.
    tab.Body.SetLocalPosition({0, 0});
    EXPECT_EQ(place(), 0);
    tab.Player.Play("Slide");
    tab.Tenths(3);
    EXPECT_EQ(place(), 0);

    // A list may place its rows anew while one of them moves.
    tab.Object.Add<LayoutGroup>(LayoutSettings{.Left = 30, .Align = {0, 0}});
    tab.Tenths(1);
    const float rest = place();
    tab.Player.Play("Slide");
    tab.Tenths(1);
    // The new first row makes the list place the body again while Slide still shifts it. The shift
    // must not be taken for part of its place.
    SceneObject::Create("Row", tab.Object).SetSiblingIndex(0);
    tab.Tenths(2);
    EXPECT_EQ(place(), rest);
}

TEST(Clip, HidingItsObjectIsNotUndoneByTheLastPose) {
    Tab tab;
    SceneObject& icon = SceneObject::Create("Icon", tab.Body);
    icon.SetShown(false);
    tab.Add({"Enter", 0.4f, false, {{"", ClipValue::Shown, {{0, 1}}}, {"Icon", ClipValue::Shown, {{0, 0}, {0.4f, 1}}}}, {}});
    tab.Player.Play("Enter");
    tab.Tenths(1);
    // Hiding jumps to the last pose, which shows the icon but also holds a key that shows the body
    // itself. That key must not undo the hiding.
    tab.Body.SetShown(false);
    EXPECT_FALSE(tab.Body.Shown());
    EXPECT_TRUE(icon.Shown());
}

TEST(Clip, LoopsAndCallsOncePerRound) {
    Tab tab;
    tab.Player.Play("Pulse");
    tab.Tenths(4);
    EXPECT_EQ(tab.Above.Calls, "Beat0@1 Beat0@3 ");
    // One long frame covers three rounds of 0.2, so Beat is called three times, each noted at the
    // time the frame ends: 0.4 + 0.6 = 1.0, hence @10.
    tab.Engine.Advance(0.6f);
    EXPECT_EQ(tab.Above.Calls, "Beat0@1 Beat0@3 Beat0@10 Beat0@10 Beat0@10 ");
    EXPECT_TRUE(tab.Player.IsPlaying());
}

TEST(Clip, FaultsAreLogLines) {
    Tab tab;
    tab.Player.Play("Odd");
    tab.Tenths(1);
    EXPECT_EQ(tab.Logged, (std::vector<std::string>{"clip Odd finds no Missing/Icon in Kept/Tab/Body",
                                                    "nobody at Kept/Tab/Body knows the operation Unknown"}));
}

// The cover of a screen change: fades in, stays, fades out.
struct Cover : Tab {
    Animator& Machine = Body.Add<Animator>();

    Cover() {
        const auto fade = [](const char* name, float from, float to) {
            return Clip{name, 0.2f, false, {{"", ClipValue::Alpha, {{0, from}, {0.2f, to}}}}, {}};
        };
        // The Alpha tracks have an empty path and so aim at Body, which has no picture; the group
        // gives them something to fade.
        Body.Add<FadeGroup>();
        // A transition with an empty trigger is taken when the state's clip has ended, one with a
        // name when that trigger is set. The pair after the states, Reset to Idle, holds in any
        // state.
        Machine.SetMachine(std::make_shared<StateMachine>(StateMachine{{
                                                                           {"Idle", {}, "Rest", "", {{"FadeIn", "In"}}},
                                                                           {"In", fade("In", 0, 1), "", "", {{"", "Covered"}}},
                                                                           {"Covered", {}, "End", "", {{"FadeOut", "Out"}}},
                                                                           {"Out", fade("Out", 1, 0), "", "Gone", {{"", "Idle"}}},
                                                                       },
                                                                       {{"Reset", "Idle"}}}));
    }
};

// A trigger that comes too early waits for a state that uses it: FadeOut, set together with
// FadeIn, takes effect in Covered. Hiding starts the machine again at Idle, and a trigger set
// while hidden is lost.
TEST(Animator, FollowsTriggersAndReportsEachState) {
    const struct {
        const char* Name;
        void (*Act)(Cover&);
        int Tenths;
        const char *State, *Calls;
    } cases[] = {
        {"both fades asked for at once", [](Cover& c) { c.Machine.Trigger("FadeIn"), c.Machine.Trigger("FadeOut"); }, 9, "Idle",
         "Rest0@1 End0@3 Gone0@6 Rest0@6 "},
        {"asked for while hidden", [](Cover& c) { c.Body.SetShown(false), c.Machine.Trigger("FadeIn"), c.Body.SetShown(true); }, 5, "Idle",
         "Rest0@1 "},
        {"hidden on the way", [](Cover& c) { c.Machine.Trigger("FadeIn"), c.Tenths(1), c.Body.SetShown(false), c.Body.SetShown(true); }, 5,
         "Idle", "Rest0@1 Rest0@2 "},
        {"from any state", [](Cover& c) { c.Machine.Trigger("FadeIn"), c.Tenths(4), c.Machine.Trigger("Reset"); }, 1, "Idle",
         "Rest0@1 End0@3 Rest0@5 "},
        {"taken away by its own call", [](Cover& c) { c.Above.Then = [&c] { c.Machine.SetMachine(nullptr); }; }, 3, "", "Rest0@1 "},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        Cover cover;
        test.Act(cover);
        cover.Tenths(test.Tenths);
        EXPECT_EQ(cover.Machine.StateName(), test.State);
        EXPECT_EQ(cover.Above.Calls, test.Calls);
        EXPECT_EQ(cover.Logged, std::vector<std::string>{});
    }
}

}  // namespace
}  // namespace sorvane
