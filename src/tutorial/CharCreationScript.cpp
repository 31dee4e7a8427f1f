/*
 * Leads a new player through making a character: a template, then the settings with a name and up
 * to two talents, then the last confirmation. One coroutine runs it from top to bottom, showing
 * copies of the real controls with pointers at them and sleeping until a Signal is given. Copies
 * and pointers gather in copies_, so a stage clears them before the next one shows its own.
 * Callbacks for a page that is about to load are set before the tap that leads there, or the page
 * could be open before the script listens.
 */
#include "engine/Button.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "foundation/Log.h"
#include "layouts/Dialogs/NameGeneration.h"
#include "layouts/Menu/CharTempInfo.h"
#include "screens/menu/UICharCreation.h"
#include "tables/Localization.h"
#include "tutorial/TutorialScripts.h"
#include "ui/NameGeneration.h"
#include "ui/UINotification.h"

namespace sorvane {

using layouts::Menu::CharTempInfo;
using Names = layouts::Dialogs::NameGeneration;

// Who, what they can do, a name, two talents, and off they go.
Task TutorialScripts::BeginTutorial_CharCreation() {
    UICharCreation& creation = *UICharCreation::Instance;
    co_await Enter(2);
    co_await Say("CharCreation_Msg1");
    co_await Say("CharCreation_Msg2");
    co_await AnyManExit();

    // The player may look at one, go back and take the other.
    const Signal settingOpen;
    creation.SetOnCharSettingLoaded(settingOpen.Set());
    // A round ends with a yes or a no. If the player opens a template and goes back, isChosen
    // stays false and another round starts with fresh signals; if they then choose, it turns true
    // and the loop ends.
    for (bool isChosen = false; !isChosen;) {
        const Signal tapped, infoOpen, answered;
        creation.SetOnTemplateInfoLoadedAction(infoOpen.Set());
        // The tabs share one signal, so whichever is tapped first moves the script on.
        for (UIElement* tab : creation.GetCharCreationTab()) SetPointer(DuplicateUIElement(*tab, tapped.Set()).Object(), -90);
        UINotification::ClearDisplayNotificationQueue();
        SetHintKey("CharCreation_HighlightCharTemplates");
        co_await tapped.Given();
        ClearCopies();
        ClearHint();
        co_await infoOpen.Given();

        UIElement& info = DuplicateUIElement(creation.GetCharCreationInfoPanel(), {});
        const auto confirmed = std::make_shared<bool>(false);
        // Both ways out of the copy give answered, but choosing sets the flag first. In the other
        // order the script could wake and read false after a yes.
        creation.SetTutorialCharTemplateInfo(
            info, [answered, confirmed] { *confirmed = true, answered.Set()(); }, answered.Set());
        SetPointer(info[CharTempInfo::ChooseButton].Object(), -90);
        creation.CloseCharTempInfo();
        co_await answered.Given();
        ClearCopies();
        isChosen = *confirmed;
    }
    co_await TutorialPanelTransition(false, false, 0.2f);
    // Its callback was set before the loop, so settings that load during the last round or the
    // transition above are not missed.
    co_await settingOpen.Given();

    co_await Enter(2);
    for (const char* step : {"CharCreation_Setting_Msg1", "CharCreation_Setting_Msg2", "CharCreation_Setting_Msg3",
                             "CharCreation_Setting_Msg4", "CharCreation_Setting_Msg5"})
        co_await Say(step);
    co_await AnyManExit();
    const Signal nameTapped;
    SetPointer(DuplicateButton(creation.GetNameGenerationPanel(), nameTapped.Set()), -90);
    SetHintKey("CharCreation_HighlightNameGeneration");
    co_await nameTapped.Given();

    ClearCopies();
    const Signal drawn, named;
    UIElement& names = DuplicateUIElement(NameGeneration::Instance->GetMainPanel(), {});
    NameGeneration::Instance->SetTutorialClone(names, drawn.Set(), named.Set());
    SetPointer(names[Names::DrawButton].Object(), 90);  // the name is above
    SetHintKey("CharCreation_OnNameInputClicked");
    co_await drawn.Given();
    // SetPointer added the pointer last, so it is at the back of copies_. ClearCopies would also
    // take the copy of the name panel, which has to stay until named is given.
    copies_.back()->Destroy();  // the pointer moves on
    copies_.pop_back();
    ClearHint();
    SetPointer(names[Names::Button].Object(), 90);
    Notice(Localization::Get("CharCreation_OnNameGenerationDiceHit"));
    co_await named.Given();
    ClearCopies();
    co_await AnyManEntry();
    co_await Say("CharCreation_Setting_Msg6");
    co_await AnyManExit();

    // A missing talent is passed over. After the first one the panel goes and comes back, so that
    // the second is copied from the list as it then stands.
    for (const bool isFirst : {true, false}) {
        UIElement* talent = isFirst ? creation.GetTutorialTalent1() : creation.GetTutorialTalent2();
        if (!talent) continue;
        const Signal selected;
        UIElement& copy = DuplicateUIElement(*talent, {});
        if (isFirst)
            creation.SetTutorialTalentClone1(copy, selected.Set(), selected.Set());
        else
            creation.SetTutorialTalentClone2(copy, selected.Set());
        SetPointer(copy.Object(), -90);
        SetHintKey("CharCreation_TalentSelection");
        co_await selected.Given();
        ClearCopies();
        ClearHint();
        if (isFirst) {
            co_await TutorialPanelTransition(false, false, 0.2f);  // the list shows what was taken
            co_await TutorialPanelTransition(true, false, 1.2f);
        }
    }

    const Signal confirmed, lastPage;
    creation.SetOnCharFinalizeLoaded(lastPage.Set());
    SetPointer(DuplicateButton(creation.GetConfirmSettingButton(), confirmed.Set()), -90);
    UINotification::ClearDisplayNotificationQueue();
    SetHintKey("CharCreation_PromptConfirmSettings");
    co_await confirmed.Given();
    co_await Clicked();
    co_await lastPage.Given();

    co_await Enter(2);
    co_await Say("CharCreation_Finalize_Msg1");
    co_await Say("CharCreation_Finalize_Msg2");
    co_await AnyManExit();
    // This copy has no signal: a tap alone proves nothing, so the script watches for the creation
    // panel to be gone instead.
    SetPointer(DuplicateButton(creation.GetStartGameButton(), {}), -90);
    SetHintKey("CharCreation_Finalize_PromptConfirm");
    // Whose character isn't made tries again: the guide stays until the life begins.
    co_await Until([] { return !UICharCreation::Instance || !UICharCreation::Instance->IsPanelShown(); });
    // Logged after the wait, so an attempt that leaves the panel open doesn't count as finished.
    LogEvent_Tutorial("CharCreation_Final");
    ClearCopies();
    ClearHint();
    HidePanel();
    LogInfo("End of Char Creation Tutorial");
}

}  // namespace sorvane
