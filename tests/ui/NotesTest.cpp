/*
 * Plays the notifications, dialogs and small animations that run on the clock, and checks after
 * chosen waits what the player sees and which callbacks have run. The fixture sets up the managers
 * and screens once for each test, and a counter in it records how often a played queue has ended.
 * Moments are pinned from two sides: one check just before something is due and one just after, so
 * the waits in a test add up and can't be changed one at a time. The last test takes pictures of
 * the same dialogs.
 */
#include <gtest/gtest.h>

#include "Covered.h"
#include "Pictures.h"
#include "Stage.h"
#include "layouts/Dialogs/ActionAnimation.h"
#include "layouts/Dialogs/EventClicker.h"
#include "layouts/Dialogs/Notification.h"
#include "layouts/Dialogs/SlideShow.h"
#include "model/ActionAnimClip.h"
#include "model/ActionType.h"
#include "model/GameEventData.h"
#include "model/SlideShowSequence.h"
#include "ui/ActionAnimation.h"
#include "ui/BlockTyper.h"
#include "ui/SlideShow.h"
#include "ui/TouchParticle.h"
#include "ui/TypeWriter.h"
#include "ui/UIEventClicker.h"
#include "ui/UIMessageBox.h"
#include "ui/UISlidePanel.h"
#include "ui/ValueSlider.h"
#include "ui/Widgets.h"

namespace sorvane {
namespace {

// The screens keep a static Instance that the tests use directly, so a dialog used in a test has
// to be added here first.
struct Notes : testing::Test, Stage {
    Notes()
        : Stage([](SceneInitializer& scene) {
              scene.AddManager<ValueSlideUpdater>();
              scene.AddManager<BlockTyper>();
              scene.Object().Add<TypeWriter>();
              scene.AddManager<UISlidePanel>();
              scene.AddScreen<SlideShow>("Dialogs/SlideShow");
              scene.AddScreen<ActionAnimation>("Dialogs/ActionAnimation");
              scene.AddScreen<UIEventClicker>("Dialogs/EventClicker");
              scene.AddScreen<UIMessageBox>("Dialogs/MessageBox");
              scene.AddScreen<TouchParticle>("Dialogs/TouchParticle");
          }) {}

    // Only puts a note in the queue for Play below. The subject matters for the pace: a note about
    // JobRank stays longer than others.
    static void Queue(const char* text, CharValues subject = CharValues::None) {
        UINotification::AddNoficationRequest(text, NoteColor::System, false, subject);
    }
    // Notes for the queue have to be added first. With nothing waiting, the end callback comes
    // within two frames, unless an action's animation still has to run its least time.
    void Play() {
        UINotification::StartBlockScreenNotifications([this] { ++ends; });
        UINotification::PlayNextMessage("test");
    }
    int ends = 0;
};

// The waits add up: "first" is seen at 0.3 s, "second" at 1.8 s and "third" at 3.3 s. The empty
// note between the first two would push "second" past 1.8 s if it took a turn of its own. The last
// note is about a rank and ends between 5.3 and 5.9 s. The 3 s after that show that the end isn't
// reported twice.
TEST_F(Notes, AQueuePlaysAtItsPaceAndEndsOnce) {
    Queue("first"), Queue("", CharValues::Mood), Queue("second"), Queue("third", CharValues::JobRank);
    Play();
    driver.Wait(0.3f);
    EXPECT_TRUE(driver.Sees("first"));
    EXPECT_FALSE(driver.Sees("second"));
    driver.Wait(1.5f);
    EXPECT_TRUE(driver.Sees("second")) << "a note without text costs no time";
    driver.Wait(1.5f);
    EXPECT_TRUE(driver.Sees("third"));
    driver.Wait(2);
    EXPECT_EQ(ends, 0) << "a new rank is shown for longer";
    driver.Wait(0.6f);
    EXPECT_EQ(ends, 1);
    driver.Wait(3);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(UINotification::IsNotificationBusy());
}

// The note is out for 0.5 s when the cover comes, and the 4 covered seconds would be more than
// enough to use it up. They don't count: it can still be read 1 s after the cover lifts and is
// gone 1.5 s later.
TEST_F(Notes, WhatACoverHidesIsReadAfterwards) {
    UINotification::AddNoficationRequest("note");
    driver.Wait(0.5f);
    Transition::SetTransitionScreen(true);
    driver.Wait(4);
    Transition::SetTransitionScreen(false);
    driver.Wait(1);
    EXPECT_TRUE(driver.Sees("note"));
    driver.Wait(1.5f);
    EXPECT_FALSE(driver.Sees("note"));
}

// The taps come long before a note's own time is up, so only they can have moved the queue on. The
// second tap finds no further note and ends the queue, which must also take away the cover that
// blocks the screen.
TEST_F(Notes, ATapBringsTheNextNoteAndFreesTheScreenAtTheEnd) {
    SceneObject& block = UINotification::Instance->Panel[layouts::Dialogs::Notification::Cover];
    Queue("first"), Queue("second");
    Play();
    driver.Wait(0.2f);
    driver.Tap({540, 500});
    driver.Frames(2);
    EXPECT_TRUE(driver.Sees("second"));
    driver.Tap({540, 500});
    driver.Frames(2);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(block.Shown());
    // An empty queue has to report its end as well and must not leave the cover up, or the screen
    // would stay blocked with no note to tap away.
    Play();  // nothing waits
    driver.Frames(2);
    EXPECT_EQ(ends, 2);
    EXPECT_FALSE(block.Shown());
}

// One note is added before the picture starts and one after, since both have to move out of its
// way: "early" is already placed when the picture comes, "late" is placed beside it from the
// start.
TEST_F(Notes, LieBesideWhatThePlayerLooksAt) {
    const auto act = [] { ActionAnimation::PlayActionAnimLoop(ActionType::WorkHard, false); };
    act();
    driver.Wait(2);
    EXPECT_TRUE(ActionAnimation::IsActionAnimEndReady({}));
    driver.Wait(0.3f);
    UINotification::AddNoficationRequest("early");
    act();
    UINotification::AddNoficationRequest("late");
    // A single frame, so that a note which only slides aside over time would still be caught
    // covering the picture.
    driver.Frames();
    const SceneObject& picture = ActionAnimation::Instance->Panel[layouts::Dialogs::ActionAnimation::Scene];
    EXPECT_FALSE(IsCovered(picture)) << "from its first moment on";
    driver.Wait(0.4f);
    EXPECT_TRUE(driver.Sees("early") && driver.Sees("late"));
    EXPECT_FALSE(IsCovered(picture));
    // Ending the animation takes its notes along, while a note added afterwards stays. That one is
    // then still on screen when the event's alert opens, which is the next thing it must not
    // cover.
    ActionAnimation::Instance->ForceAnimEnd();
    UINotification::AddNoficationRequest("next");
    driver.Wait(0.5f);
    EXPECT_FALSE(driver.Sees("late")) << "it goes with the picture";
    EXPECT_TRUE(driver.Sees("next"));
    for (const char* note : {"one", "two"}) UINotification::AddNoficationRequest(note);
    UIEventClicker::StartEventClicker(EventNature::Positive, {});
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Sees("next"));
    EXPECT_FALSE(IsCovered(UIEventClicker::Instance->Panel[layouts::Dialogs::EventClicker::Alert]));
}

// Both notes are added at the same moment under the same setting. After 3 s the ordinary one is
// gone, but the guide's stays, because the player still has to do what it says.
TEST_F(Notes, WhatTheGuideAsksForCanAlwaysBeRead) {
    engine.Settings.Set("Notification", 0.5f);
    UINotification::AddNoficationRequest("note");
    UINotification::AddGuideNote("Tap here");
    driver.Wait(3);
    EXPECT_FALSE(driver.Sees("note"));
    EXPECT_TRUE(driver.Sees("Tap here"));
}

// The stamps mean done, refused and not chosen. The GS clips here end in success, while leave and
// a job change without it fail; plain work is simply done. Each round ends its animation so that
// the next one starts with none running.
TEST_F(Notes, AStampSaysHowItWent) {
    const std::pair<sorvane::ActionAnimClip, const char*> cases[] = {{ActionAnimClip::WorkHard, "完成"},
                                                                     {ActionAnimClip::TakeLeave, "不准"},
                                                                     {ActionAnimClip::TakeLeaveGS, "完成"},
                                                                     {ActionAnimClip::JobChange, "落選"},
                                                                     {ActionAnimClip::JobChangeGS, "完成"}};
    for (const auto& [clip, stamp] : cases) {
        ActionAnimation::PlayActionAnimLoop(clip, {});
        EXPECT_EQ(ActionAnimation::Instance->Panel[layouts::Dialogs::ActionAnimation::Stamp].Text(), stamp);
        ActionAnimation::Instance->ForceAnimEnd();
    }
}

// Without notes a queue would end within two frames, but a running animation holds the end back
// until its least time has passed, here between 1 and 1.6 s. The begin callback is called before
// PlayActionAnimLoop returns.
TEST_F(Notes, TheActionsAnimationLastsAsLongAsItsNotes) {
    int begins = 0;
    ActionAnimation::PlayActionAnimLoop(sorvane::ActionAnimClip::LeisureGS, [&] { ++begins; });
    EXPECT_EQ(begins, 1);
    Play();
    driver.Wait(1);
    EXPECT_EQ(ends, 0) << "its least time isn't over";
    EXPECT_TRUE(ActionAnimation::IsActionAnimBusy());
    driver.Wait(0.6f);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(ActionAnimation::IsActionAnimBusy());

    ActionAnimation::PlayActionAnimLoop(ActionType::WorkHard, false);
    Play();
    driver.Wait(0.3f);
    // A tap cuts the least time short: the end comes at about 0.3 s instead of after a second or
    // more.
    driver.Tap({540, 500});  // seen enough
    driver.Frames(2);
    EXPECT_EQ(ends, 2);

    ActionAnimation::PlayActionAnimLoop(ActionType::WorkHard, false);
    Queue("one"), Queue("two");
    Play();
    driver.Wait(3.5f);
    EXPECT_EQ(ends, 3);
    EXPECT_FALSE(ActionAnimation::IsActionAnimBusy());
    EXPECT_EQ(errors, std::vector<std::string>());
    // A number that names no clip logs one error and still calls the callback, so whatever waits
    // for it can go on. The check just before makes sure that this error is the first.
    ActionAnimation::PlayActionAnimLoop(static_cast<sorvane::ActionAnimClip>(106), [&] { ++begins; });
    EXPECT_EQ(begins, 2);
    EXPECT_EQ(errors, std::vector<std::string>{"Undefined Action Anim type: None"});
}

// Taps are ignored until the box has been up for more than a second. The next one completes the
// text and calls the last callback. Then the hint has to stand for a while: 1 s after the text a
// tap does nothing, 2.1 s after it does. Two taps in a row still count once.
TEST_F(Notes, TheGuideIsHeardOut) {
    UIMessageBox& box = *UIMessageBox::Instance;
    int taps = 0, texts = 0;
    box.DisplayText(
        "Sit down and have some tea, young hero.", [&] { ++taps; }, "Tap here", 700, [&] { ++texts; });
    const auto tap = [&] { driver.Tap({540, 300}); };
    driver.Wait(1);
    tap();
    EXPECT_EQ(texts, 0) << "too early";
    driver.Wait(0.3f);
    tap();
    EXPECT_EQ(texts, 1);
    EXPECT_TRUE(driver.Sees("Sit down and have some tea, young hero."));
    driver.Wait(1), tap();
    EXPECT_EQ(taps, 0) << "the hint wants to be read";
    driver.Wait(1.1f), tap(), tap();
    EXPECT_EQ(taps, 1);
    // With an empty text there is nothing to type or tap away, so the box is completed at once.
    box.DisplayText("", {});
    EXPECT_EQ(box.State, UIMessageBox::PlayState::Completed);
}

// The event opens between 0.9 and 1.2 s after the tap, not with it. In the second part the player
// leaves inside that gap, and the 2 s wait is long enough to show that the pending callback was
// dropped.
TEST_F(Notes, AnEventOpensAfterATap) {
    int opens = 0;
    UIEventClicker::StartEventClicker(EventNature::Positive, [&] { ++opens; });
    driver.Wait(1);
    driver.Tap({540, 500});
    driver.Wait(0.9f);
    EXPECT_EQ(opens, 0);
    driver.Wait(0.3f);
    EXPECT_EQ(opens, 1);
    EXPECT_FALSE(UIEventClicker::IsPanelActive());

    UIEventClicker::StartEventClicker(EventNature::Positive, [&] { ++opens; });
    driver.Wait(1);
    driver.Tap({540, 500});
    UIEventClicker::Instance->ForceQuit();
    driver.Wait(2);
    EXPECT_EQ(opens, 1) << "the player has left before it opened";
}

// The close button appears only with the last page. The second tap falls into the turning of the
// page and has to be ignored: there are only two pages, so counting it would go past the last one.
TEST_F(Notes, HelpTurnsItsPagesAndCloses) {
    const SlideShowSequence help{"", 1, {{{"One"}, {"The first text"}, 1}, {{"Two"}, {"The second text"}, 2}}};
    int closes = 0;
    SlideShow& show = *SlideShow::Instance;
    show.StartSlideShowPanel(
        help, [&] { ++closes; }, true);
    driver.Wait(0.5f);
    SceneObject& exit = show.Panel[layouts::Dialogs::SlideShow::CloseButton];
    EXPECT_FALSE(exit.Shown());
    driver.Tap({540, 700});
    driver.Tap({540, 700});  // while the page still turns
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Sees("Two"));
    EXPECT_TRUE(exit.Shown());
    driver.Back();
    EXPECT_EQ(closes, 1);
}

// The first round leaves while the page is turning, with the texts pushed aside. The second opens
// the same help and waits, and the texts have to be back at x = 0.
TEST_F(Notes, AHelpThatWasLeftInAHurryBeginsAnew) {
    const SlideShowSequence help{"", 1, {{{"One"}, {"The first text"}, 1}, {{"Two"}, {"The second text"}, 2}}};
    for (const bool isHurried : {true, false}) {
        SlideShow::Instance->StartSlideShowPanel(help, {}, false);
        driver.Wait(0.5f);
        if (isHurried) driver.Tap({540, 700}), driver.Back();
    }
    EXPECT_EQ(SlideShow::Instance->Panel[layouts::Dialogs::SlideShow::Texts].AnchoredPosition().x, 0);
}

TEST_F(Notes, ASliderReportsItsWayAndLandsExactly) {
    std::vector<float> values;
    ValueSlider slider;
    slider.Current = slider.Target = 100;
    slider.ResultUpdate = [&](float value) { values.push_back(value); };
    // The return value is the distance from the old target, not from the value shown: 40 - 100 =
    // -60, and then 0 for the same target, although the slider hasn't moved yet.
    EXPECT_EQ(slider.SlideNewValue(40, 1), -60);
    EXPECT_EQ(slider.SlideNewValue(40, 1), 0);
    driver.Wait(1.1f);
    ASSERT_FALSE(values.empty());
    // The first report is still close to 100, so the slider travels and doesn't jump. The last is
    // compared exactly, because a sum of small steps could stop just beside 40.
    EXPECT_GT(values.front(), 98);
    EXPECT_EQ(values.back(), 40);
    // A duration of 0 reports the new value during the call, without waiting for a frame.
    slider.SlideNewValue(7, 0);
    EXPECT_EQ(values.back(), 7);
}

// The third character lies outside the basic Unicode plane and takes four bytes in UTF-8, so
// typing by bytes or by 16-bit units would tear it apart. Three letters and the cursor stand after
// 0.17 s; the cursor is gone once all five are typed.
TEST_F(Notes, ATextIsTypedLetterByLetter) {
    Label& label = SlideShow::Instance->Panel[layouts::Dialogs::SlideShow::Title];
    // The label is borrowed from a slide show that was not started, so its panel has to be shown
    // by hand.
    SlideShow::Instance->Panel->Object().SetShown(true);
    label.SetText("俠客𠮷ab");
    TypeWriter::current->addRequest(label);
    driver.Wait(0.17f);
    EXPECT_EQ(label.Text(), "俠客𠮷▋");
    driver.Wait(0.3f);
    EXPECT_EQ(label.Text(), "俠客𠮷ab");
}

// Each dialog is closed before the next opens, so that no picture has two of them on top of each
// other.
TEST_F(Notes, Looks) {
    UIMessageBox::Instance->DisplayText("少俠，江湖路遠，先坐下喝杯茶。公司的規矩和江湖一樣，誰先動手，誰就輸了一半。", {}, "點擊這裏",
                                        700);
    driver.Wait(2.5f);
    TakePictures("MessageBox");
    UIMessageBox::Instance->CloseMessageBox();
    UIEventClicker::StartEventClicker(EventNature::Negative, {});
    TakePictures("EventClicker");
    UIEventClicker::Instance->ForceQuit();
    const SlideShowSequence help{
        "", 1, {{{"工作與假期"}, {"每天上班，做好本份，月底有薪。心情不好，事倍功半，別忘了休息。"}, 1}, {{""}, {""}, 2}}};
    SlideShow::Instance->StartSlideShowPanel(help, {}, false);
    TakePictures("SlideShow");
    driver.Back();
    // The callback sets up what the picture shows. It empties the queue first, so running it again
    // gives the same four notes and not a longer pile.
    TakePictures("Toasts", [&] {
        UINotification::ClearDisplayNotificationQueue();
        UINotification::AddNoficationRequest(Localization::Get("TopPanel_StaminaRestoreSuccess"));
        UINotification::AddNoficationRequest(Localization::Get("MailBox_AttachmentExceedItemCapacity"));
        UINotification::AddNotificationStatChange(Localization::Get("GameStat_CritMod"), 12, true, CharValues::CritMod);
        UINotification::AddNotificationStatChange(Localization::Get("GameStat_Cash"), -123456, true, CharValues::Cash);
    });
    // Ends the animation of the clip before, then waits 0.8 s, which is still inside the least
    // time, so the picture is taken while the action is on screen.
    for (const auto clip : {ActionAnimClip::WorkHard, ActionAnimClip::LeisureGS, ActionAnimClip::SkillUp, ActionAnimClip::Romance})
        TakePictures("Action" + Name(clip), [&] {
            ActionAnimation::Instance->ForceAnimEnd();
            ActionAnimation::PlayActionAnimLoop(clip, {});
            driver.Wait(0.8f);
        });
}

}  // namespace
}  // namespace sorvane
