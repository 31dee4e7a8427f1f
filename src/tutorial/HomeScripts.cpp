/*
 * Holds the home lessons of days 4, 5 and 11. Days 4 and 11 are plain coroutines, the first
 * handing over to the adventure map and the last making sure the server has the final step. Day 5
 * starts as a coroutine but goes on in callbacks from the training page: the list loads, a skill
 * is clicked, a skill is upgraded. These share isTraining_, home_Day5_HasUpgradedSkill_ and
 * copies_, and the upgrade ends the lesson.
 */
#include "engine/Button.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "layouts/Characters/CombatTraining.h"
#include "layouts/Characters/SkillDetail.h"
#include "layouts/Daily/ActionButton.h"
#include "screens/characters/UICombatTraining.h"
#include "screens/common/UIMultiScenePanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/UIAdventurePanel.h"
#include "screens/daily/UIHomeScene.h"
#include "tables/Localization.h"
#include "tutorial/TutorialScripts.h"
#include "ui/UIMessageBox.h"

namespace sorvane {

using layouts::Characters::CombatTraining, layouts::Characters::SkillDetail;
using layouts::Daily::ActionButton;

// Day 4: out into the city, where AdventureScript.cpp goes on.
Task TutorialScripts::BeginTutorialHome_Day4() {
    co_await Enter(2);
    // The highlighted copy stays up through two messages and is cleared before the third.
    HighlightMultiPanel();
    co_await Say("Home_Day4_Msg1");
    co_await Say("Home_Day4_Msg2");
    ClearCopies();
    co_await Say("Home_Day4_Msg3");
    co_await AnyManExit();
    const Signal tapped, mapOpen;
    UIAdventurePanel::Instance->SetOnSceneLoadAction(mapOpen.Set());
    SetPointer(DuplicateButton(UIHomeScene::Instance->GetAdventure()[ActionButton::Button].Object(), tapped.Set()), -90);
    SetHintKey("Home_Day4_HighlightAdventure");
    co_await tapped.Given();
    LogEvent_Tutorial("Day4_Home_Completed");
    co_await Clicked();
    co_await mapOpen.Given();
    // The adventure part is awaited here, so this task isn't finished until that one is.
    co_await AdventureDay4_OnTransitionFromHome();
}

// Day 5: a technique is trained, on the training page itself.
Task TutorialScripts::BeginTutorialHome_Day5() {
    // Home_Day5_OnFTListLoad does nothing while this is true, so a repeated lesson has to start
    // from false.
    home_Day5_HasUpgradedSkill_ = false;
    co_await Enter(0.5f, false);
    co_await Say("Home_Day5_Msg1");
    co_await Say("Home_Day5_Msg2");
    co_await AnyManExit();
    const Signal tapped, tabTapped;
    SetPointer(DuplicateButton(UIHomeScene::Instance->GetTraining()[ActionButton::Button].Object(), tapped.Set()), -90);
    SetHintKey("Home_Day5_HighlightTraining");
    co_await tapped.Given();
    ClearHint();
    ClearCopies();
    co_await Until([] { return UICombatTraining::Instance->IsPanelShown(); });  // it comes over the shade
    co_await TutorialPanelTransition(true, true, 2);
    co_await AnyManEntry();
    for (const char* step : {"Home_Day5_Msg3", "Home_Day5_Msg4", "Home_Day5_Msg5"}) co_await Say(step);
    co_await StaminaActionCheck(1);
    co_await AnyManExit();

    UICombatTraining& training = *UICombatTraining::Instance;
    // Set before the tab can be tapped, since that tap may load the list at once.
    training.SetOnFTListLoad([this] { Home_Day5_OnFTListLoad(); });
    SetPointer(DuplicateButton(training.GetTabControl().Images.All().front()->Object(), tabTapped.Set()), -90);
    SetHintKey("Home_Day5_HighlightFoundationTab");
    co_await tabTapped.Given();
    // The list may have loaded before this line is reached. Then Home_Day5_OnFTListLoad has
    // cleared the tab's copy already, and clearing again could remove the pointer it has set
    // since.
    if (!isTraining_) ClearCopies();
}

// The page lies above the shade and takes the taps, but for its tabs. The top bar above it shows the experience that is spent.
void TutorialScripts::SetTrainingLesson(bool isOn) {
    // A part without a FadeGroup gets one on first use. Turning the lesson on makes the part deaf
    // to taps, and turning it off makes it listen again.
    const auto setTaps = [=](SceneObject& part) {
        FadeGroup* group = part.Get<FadeGroup>();
        (group ? *group : part.Add<FadeGroup>()).SetInteractable(!isOn);
    };
    // These two lines need the old value of isTraining_, so they come before it is changed.
    // Cleared first, a call with false would leave the tabs and the top bar locked.
    if (isTraining_ && UICombatTraining::Instance) setTaps(UICombatTraining::Instance->GetTabControl().Object());
    if (isTraining_ && UITopPanel::Instance) setTaps(UITopPanel::Instance->Panel->Object());
    // It can keep or end the lesson but not start one: on with a running lesson stays true, on
    // without one stays false, and off is false either way.
    isTraining_ = isOn && isTraining_;
}

void TutorialScripts::Home_Day5_OnFTListLoad() {
    if (!IsTutorialOngoing() || home_Day5_HasUpgradedSkill_) return;
    // Must precede SetTrainingLesson(true), which does nothing while this is false.
    isTraining_ = true;
    ClearCopies();
    SetHintKey("Home_Day5_OnFTListLoad");
    UICombatTraining& training = *UICombatTraining::Instance;
    training.SetOnSkillUpgradeAction([this] { Home_Day5_OnSkillUpgrade(); });
    SetTrainingLesson(true);
    // The page is raised first and the top bar after it, so the bar ends up above the page.
    training.ToFront();
    if (UITopPanel* top = UITopPanel::Instance) {
        top->ForceCloseDropDownMenu();  // nobody could fold it now
        top->ToFront();
    }
    // The list has its places by the next frame.
    training.RunLater(0, [this] {
        UIElement* target = UICombatTraining::Instance->GetTutorialUpgradeTarget();
        // Things may have changed within that frame: the lesson may be over, or another call may
        // have set a pointer. Then this one is dropped rather than shown twice.
        if (!target || !isTraining_ || !copies_.empty()) return;
        SetPointer(target->Object(), 90);  // the notes come from above
        // The page was brought in front of the shade, so the pointer moves into the page to be
        // seen above it.
        copies_.back()->SetParent(UICombatTraining::Instance->Panel->Object(), true);
    });
}

// The argument is ignored: whichever skill is clicked, the pointer moves on to the button that
// trains it.
void TutorialScripts::Home_Day5_OnSkillClicked(int) {
    if (!IsTrainingLesson()) return;
    ClearCopies();
    SceneObject& target =
        UICombatTraining::Instance->GetTrainingPanel()[CombatTraining::Detail][SkillDetail::TrainButton].Object();  // where it is confirmed
    SetPointer(target, -90);
    copies_.back()->SetParent(target, true);
}

void TutorialScripts::Home_Day5_OnSkillUpgrade() {
    LogEvent_Tutorial("Day5_Home_Complete");
    // Set before the page closes, so a list that reloads because of the upgrade doesn't begin the
    // lesson again. The taps are given back next, while the page is still there.
    home_Day5_HasUpgradedSkill_ = true;
    SetTrainingLesson(false);
    UICombatTraining::Instance->ForceQuit();
    Play(TutorialPanelFadeExit(true));
}

// Day 11: what else an evening is for, and goodbye.
Task TutorialScripts::BeginTutorialHome_Day11() {
    constexpr float height = 850;
    ClearHint();
    ClearCopies();
    co_await TutorialPanelTransition(true, true, 2);
    co_await AnyManEntry(false, 250);
    for (const char* step : {"Home_Day11_Msg1", "Home_Day11_Msg2", "Home_Day11_Msg3", "Home_Day11_Msg4"}) co_await Say(step, height);
    SetPointer(PictureOf(UIHomeScene::Instance->GetLeisure().Object()), -90, Pointer::White);
    co_await Say("Home_Day11_Msg5", height);
    ClearCopies();
    for (const char* step : {"Home_Day11_Msg6", "Home_Day11_Msg7", "Home_Day11_Msg8", "Home_Day11_Msg9", "Home_Day11_Msg10"})
        co_await Say(step, height);
    // Awaited before the log entry, so the day isn't recorded as complete ahead of the step.
    co_await TutorialEndStepUpdate();
    LogEvent_Tutorial("Day11_Home_Complete");
    co_await AnyManExit();
    co_await TutorialPanelTransition(false, false, 1);
    Notice(Localization::Get("FreeAction"));
    EndLesson();
}

// Until the server knows that the first days are over.
Task TutorialScripts::TutorialEndStepUpdate() {
    UIMessageBox::Instance->CloseMessageBox();
    constexpr int completed = 5;
    // An account at step 4 sends the request; one at 5 or beyond passes without a call, so
    // repeating the day is harmless.
    if (CurrentSinglePlayerStep() < completed)
        co_await CompleteStep(completed, "", Localization::Get("Office_Day10FT_RequestTutorialItem_OnFailContent"), false);
}

}  // namespace sorvane
