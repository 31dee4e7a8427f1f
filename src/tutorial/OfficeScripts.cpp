/*
 * Holds the office lessons of days 1 to 3 and 6 to 9, with the helpers they share. The first three
 * days each teach one action through FirstAction; days 6 and 7 let the player pick any of the
 * three through HighlightActionButtons; days 8 and 9 only explain parts of the screen and end in
 * FreeAction. Lessons that ask for an action run StaminaActionCheck first or, on day 7, look at
 * the stamina just before the choice. Pictures and copies stay until ClearCopies, so a lesson
 * clears one before it shows the next.
 */
#include "engine/Button.h"
#include "engine/FadeGroup.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "foundation/StringExtension.h"
#include "game/GameManagerStamina.h"
#include "layouts/Common/MultiScenePanel.h"
#include "layouts/Daily/ActionButton.h"
#include "model/CharData.h"
#include "model/GameDayPhase.h"
#include "screens/characters/UICharStatusPanel.h"
#include "screens/common/UIMultiScenePanel.h"
#include "screens/daily/UIActionChoice.h"
#include "screens/daily/UIOfficeScene.h"
#include "server/client/ClientData.h"
#include "tables/Localization.h"
#include "tutorial/TutorialScripts.h"
#include "ui/UIMessageBox.h"

namespace sorvane {

using layouts::Daily::ActionButton, layouts::Common::MultiScenePanel;

// One of the three things to do at the office, for the first time: its button, what it means, one of its offers.
Task TutorialScripts::FirstAction(UIElement* button, std::string highlight, std::string choiceText, std::string messages,
                                  std::string event) {
    // Checked before the button is shown, because the lesson can't go on unless the action can be
    // taken.
    co_await StaminaActionCheck(1);
    co_await AnyManExit();
    const Signal tapped, chosen;
    SetPointer(DuplicateButton((*button)[ActionButton::Button].Object(), tapped.Set()), -90);
    SetHintKey(highlight);
    co_await tapped.Given();
    ClearCopies();
    ClearHint();
    // The tap only asks for the choices. Speaking before their panel is up would put the messages
    // over the old screen.
    co_await ActionChoicesOpen();
    co_await AnyManEntry();
    // The keys are separated by single spaces, so "Office_Day1_Msg3 Office_Day1_Msg4" is spoken as
    // two messages. The pieces point into messages, which is a parameter held by value and so
    // lives through the waits.
    for (const std::string_view message : StringExtension::SplitAt(messages, ' ')) co_await Say(std::string(message));
    co_await HighlightActionChoices(Localization::Get(choiceText), chosen);
    // Logged once the choice has been made, so a lesson broken off earlier doesn't count as
    // completed.
    LogEvent_Tutorial(event);
    co_await Clicked();
    HidePanel();
}

Task TutorialScripts::BeginTutorialOffice_Day1() {
    co_await Enter(2);
    co_await Say("Office_Day1_Msg1");
    co_await Say("Office_Day1_Msg2");
    co_await FirstAction(&UIOfficeScene::Instance->GetWorkHard(), "Office_Day1_HighlightWorkHard", "Office_Day1_HighlightWorkhardAction",
                         "Office_Day1_Msg3 Office_Day1_Msg4", "Day1_Office_Completed");
}

Task TutorialScripts::BeginTutorialOffice_Day2() {
    co_await Enter(0.5f);
    co_await Say("Office_Day2_Msg1");
    co_await FirstAction(&UIOfficeScene::Instance->GetSlackOff(), "Office_Day2_HighlightSlackOff", "Office_Day2_HighlightSlackOffAction",
                         "Office_Day2_Msg3 Office_Day2_Msg4", "Day2_Office_Completed");
}

// There is one message here after the button; a key without a space comes out of the split as a
// single piece.
Task TutorialScripts::BeginTutorialOffice_Day3() {
    co_await Enter(0.5f);
    co_await Say("Office_Day3_Msg1");
    co_await FirstAction(&UIOfficeScene::Instance->GetSocialize(), "Office_Day3_HighlightSocialize", "Office_Day3_HighlightSocializeAction",
                         "Office_Day3_Msg4", "Day3_Office_Completed");
}

Task TutorialScripts::ActionChoicesOpen() {
    // Instance may still be null when this is first asked, so it is tested before the panel.
    co_await Until([] { return UIActionChoice::Instance && UIActionChoice::Instance->IsPanelShown(); });
}

// Any of the three, and one of its offers.
Task TutorialScripts::HighlightActionButtons(std::string key, Done beforeChoice) {
    // The three buttons give one signal, so any of them moves the lesson on. The same key serves
    // for the hint on the buttons and for the text at the choices, and beforeChoice is handed on
    // to the latter.
    const UIOfficeScene& office = *UIOfficeScene::Instance;
    co_await AnyManExit();
    ClearCopies();
    const Signal tapped, chosen;
    for (UIElement* button : {&office.GetWorkHard(), &office.GetSlackOff(), &office.GetSocialize()})
        SetPointer(DuplicateButton((*button)[ActionButton::Button].Object(), tapped.Set()), -90);
    SetHintKey(key);
    co_await tapped.Given();
    co_await Clicked();
    co_await ActionChoicesOpen();
    co_await TutorialPanelTransition(true, false, 1);
    co_await HighlightActionChoices(Localization::Get(key), chosen, beforeChoice);
}

Task TutorialScripts::BeginTutorialOffice_Day6() {
    co_await Enter(2, false);
    co_await Say("Office_Day6_Msg1");
    co_await AnyManExit();  // she stands where the job is written
    SetPointer(PictureOf(UIOfficeScene::Instance->GetJobRankLabel()), 180, Pointer::White);
    co_await Say("Office_Day6_Msg2");
    // The job label's picture goes before the performance bar's comes, so that one thing is lit at
    // a time.
    ClearCopies();
    SetPointer(PictureOf(UICharStatusPanel::Instance->GetPerformanceBar()), -90, Pointer::White);
    co_await Say("Office_Day6_Msg3", 300);
    co_await StaminaActionCheck(1);
    // No beforeChoice is given: day 6 changes nothing ahead of the choice, unlike day 7.
    co_await HighlightActionButtons("Office_Day6_HighlightActionButtons");
    LogEvent_Tutorial("Day6_Office_Completed");
    co_await TutorialPanelFadeExit(true);
}

Task TutorialScripts::BeginTutorialOffice_Day7() {
    co_await Enter(0.5f, false);
    co_await Say("Office_Day7_Msg1");
    co_await Say("Office_Day7_Msg2");
    // The first event at work follows this choice, and game servers are told so with it. Without stamina it is refused.
    const Done expectEvent = [] {
        // Looks at the stamina when it is called, not when the lesson starts. With 1 left the
        // phase becomes OfficeEvent; with 0 it stays as it was, or the game would expect an event
        // after a refused action.
        if (GameManagerStamina::GetCurrentStamina() > 0) Character().CurrentDayPhase = GameDayPhase::OfficeEvent;
    };
    co_await HighlightActionButtons("Office_Day7_HighlightActionButtons", expectEvent);
    LogEvent_Tutorial("Day7_Office_Completed");
    co_await TutorialPanelFadeExit(true);
}

Task TutorialScripts::BeginTutorialOffice_Day8() {
    co_await Enter(0.5f);
    co_await Say("Office_Day8_Msg1");
    co_await Say("Office_Day8_Msg2");
    co_await AnyManExit();
    const UICharStatusPanel& status = *UICharStatusPanel::Instance;
    // A row pairs a gauge with what is said about it, in the order they are explained. The array
    // takes its size from the rows, so another gauge needs just another row.
    const struct {
        SceneObject* Gauge;
        const char* Text;
    } guides[] = {
        {&status.GetHealthIndexButton(), "Office_Day8_HealthIndexGuide"},
        {&status.GetSpiritIndexButton(), "Office_Day8_SpiritIndexGuide"},
        {&status.GetMoodIndexButton(), "「心情」影響際遇增減、行動的成功率、戰鬥時的攻擊值及先攻值。"},
        {&status.GetEncounterIndexButton(), "Office_Day8_EncounterIndexGuide"},
        {&status.GetEvaluationIndexButton(), "Office_Day8_EvaluationIndexGuide"},
    };
    for (const auto& guide : guides) {
        // The returned picture is the pointer's target, so the arrow sits on the copy and not on
        // the gauge beneath it.
        SceneObject& gauge = PictureOf(*guide.Gauge);
        // A gauge is drawn from several parts, and these are pictured too, or it would show
        // incomplete. ClearCopies takes them all down before the next gauge.
        for (SceneObject* part : status.GetIndexPictures(*guide.Gauge)) PictureOf(*part);
        SetPointer(gauge, -90, Pointer::White);
        co_await Say(guide.Text, 300);
        ClearCopies();
    }
    co_await Say("Office_Day8_Msg3", 300);
    // This picture isn't cleared here, as FreeAction does that on the way out. Day 9 leaves its
    // last picture in the same way.
    SetPointer(PictureOf(UIOfficeScene::Instance->GetHelpButton()), -90, Pointer::White);
    co_await Say("Office_Day8_Msg4", 300);
    LogEvent_Tutorial("Day8_Office_Completed");
    co_await FreeAction();
}

Task TutorialScripts::BeginTutorialOffice_Day9() {
    co_await Enter(0.5f);
    co_await Say("Office_Day9_Msg1");
    co_await Say("Office_Day9_Msg2");
    co_await AnyManExit();
    // The calendar tip is spoken while this copy is up. It is cleared before the character button
    // is pictured.
    HighlightMultiPanel();
    co_await Say("Office_Day9_CalenderTip", 300);
    ClearCopies();
    SetPointer(PictureOf(UICharStatusPanel::Instance->GetCharInfoButtonObj()), 180, Pointer::White);
    co_await Say("Office_Day9_CharInfoTip", 300);
    LogEvent_Tutorial("Day9_Office_Complete");
    co_await FreeAction();
}

// The copy slides in, so the arrow takes its place from the panel itself.
void TutorialScripts::HighlightMultiPanel() {
    // Leaves the copy and its arrow in place: the caller says what it has to say and then calls
    // ClearCopies, as days 4 and 9 do.
    UIElement& panel = UIMultiScenePanel::Instance->GetMultiPanel();
    DuplicateUIElement(panel, {});
    SetPointer(panel[MultiScenePanel::Side], 180, Pointer::White);
}

// From here on the player plays alone.
Task TutorialScripts::FreeAction() {
    // Speech and copies go first, so nothing is left hanging while the panel fades. EndLesson
    // comes after the fade, when the screen is free.
    CloseSpeech();
    ClearCopies();
    Notice(Localization::Get("FreeAction"));
    co_await TutorialPanelTransition(false, false, 0.2f);
    EndLesson();
}

}  // namespace sorvane
