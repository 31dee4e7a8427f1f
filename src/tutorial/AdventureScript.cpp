/*
 * Leads the player through the map lesson of day 4 with coroutines that speak, point at a copy of
 * a button and wait for a tap. The first one ends by leaving a handler with the event panel, and
 * that handler plays the second one when the choices have loaded. Between them a plain callback
 * clears copies and hint once exploration is clicked. The copies, the hint and the character's day
 * phase carry the state from step to step.
 */
#include "engine/Button.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "foundation/Log.h"
#include "layouts/Daily/ActionButton.h"
#include "model/CharData.h"
#include "model/GameDayPhase.h"
#include "screens/daily/AdventureLandmarkModule.h"
#include "screens/daily/AdventureModule.h"
#include "screens/daily/UIAdventureCampaign.h"
#include "screens/daily/UIAdventurePanel.h"
#include "screens/daily/UIEventPanel.h"
#include "server/client/ClientData.h"
#include "tutorial/TutorialScripts.h"

namespace sorvane {

using layouts::Daily::ActionButton;

// Day 4 on the map: the character's own story, the first region, and what waits there.
Task TutorialScripts::AdventureDay4_OnTransitionFromHome() {
    AdventureModule::Instance->SnapToKowloonCity();
    co_await Enter(2);
    co_await Say("Adventure_Day4_Msg1");
    co_await Say("Adventure_Day4_Msg2");
    co_await AnyManExit();
    // A tap on a copy sets its signal, and the script stays suspended at Given until then.
    const Signal campaignTapped, landmarkTapped;
    SetPointer(DuplicateButton(UIAdventurePanel::Instance->GetCampaign()[ActionButton::Button].Object(), campaignTapped.Set()), -90);
    SetHintKey("Adventure_Day4_PromptOnMainCampaignButton");
    co_await campaignTapped.Given();
    co_await Clicked();
    co_await Enter(2);
    co_await Say("Adventure_Day4_Msg3");
    co_await Say("Adventure_Day4_Msg4");
    UIAdventureCampaign::Instance->ExitCampaignPanel(nullptr);
    ToFront();
    co_await Say("Adventure_Day4_Msg5");
    co_await AnyManExit();

    UIElement* landmark = AdventureLandmarkModule::Instance->GetKowloonCity();
    if (!landmark) co_return EndLesson();
    SetPointer(DuplicateMapUIElement(*landmark, landmarkTapped.Set()).Object(), -90);
    SetHintKey("Adventure_Day4_HighlightKowloonCity");
    co_await landmarkTapped.Given();
    co_await Clicked();
    co_await Enter(2);
    co_await Say("Adventure_Day4_Msg6");
    co_await Say("Adventure_Day4_Msg7");
    co_await StaminaActionCheck(1);

    GameDayPhase& phase = Character().CurrentDayPhase;
    // The lesson goes on just from HomeStart; in another phase it hides the panel and stops. As
    // phase is a reference, the assignment below changes the character itself.
    if (phase != GameDayPhase::HomeStart) co_return HidePanel();
    phase = GameDayPhase::AdventureEvent;
    co_await AnyManExit();
    // Set before the exploration button is pointed out, so the handler is in place whatever the
    // tap sets off.
    UIEventPanel::Instance->SetOnEventChoiceLoaded([this] { Play(Adventure_Day4_OnEventChoicePrompted()); }, false);
    SetPointer(DuplicateButton(AdventureLandmarkModule::Instance->GetExplorationButton().Object(), [this] { HidePanel(); }), 90);
    SetHintKey("Adventure_Day4_HighlightRegionExploration");
}

void TutorialScripts::Adventure_Day4_OnExplorationClicked() {
    if (!IsTutorialOngoing()) return;
    ClearCopies();
    // DayElapsed is one less than the number of the day: 3 on day 4.
    constexpr int dayOfLesson = 3;
    if (Character().DayElapsed != dayOfLesson) return LogInfo("not day 4 tutorial exploration");
    LogInfo("Adventure_Day4_OnExplorationClicked");
    ClearHint();
}

// The event that waited there: one of its options leads to the first battle.
Task TutorialScripts::Adventure_Day4_OnEventChoicePrompted() {
    ClearHint();
    // Emptied first, so that copies_ tells below whether a choice was copied.
    ClearCopies();
    co_await TutorialPanelTransition(false, false, 0.2f);  // the question stays readable
    if (!UIEventPanel::Instance) co_return HidePanel();    // the player was quicker, and is in the battle
    const Signal chosen;
    // The copies share one signal, so a tap on whichever option continues the lesson.
    for (const Ref<UIElement>& choice : UIEventPanel::Instance->GetEventChoice().All())
        if (choice && choice->IsInUse && choice->Object().ShownInTree()) SetPointer(DuplicateUIElement(*choice, chosen.Set()).Object(), 0);
    // Without a copy nothing could give the signal, and the wait would not end.
    if (copies_.empty()) co_return HidePanel();
    co_await chosen.Given();
    LogEvent_Tutorial("Day4_AdvEvent_Completed");
    co_await Clicked();
    LogInfo("End of Tutorial");
    HidePanel();
}

}  // namespace sorvane
