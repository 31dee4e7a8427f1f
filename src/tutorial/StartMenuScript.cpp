/*
 * Takes a new player from the start menu through the character list to the creation page, and then
 * awaits the creation lesson as its last step. A page's load callback is set before the button
 * leading there is offered. The script stops early if the list has no idle slot.
 */
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "game/GameManagerAccount.h"
#include "game/GameManagerTutorial.h"
#include "screens/menu/UICharCreation.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/menu/UIStartMenuCharSelect.h"
#include "tables/Localization.h"
#include "tutorial/TutorialScripts.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/UIMessageBox.h"
#include "ui/UINotification.h"

namespace sorvane {

// The first thing a new player sees: the way from the start menu to the first character.
Task TutorialScripts::BeginTutorial_StartMenu() {
    ClearHint();
    ClearCopies();
    // The hero is hidden while the guide speaks and comes back before the menu is pointed at.
    UIStartMenu::Instance->ShowHero(false);
    co_await TutorialPanelTransition(true, true, 1);
    co_await AnyManEntry(true);
    co_await Say("StartMenu_Msg1");
    co_await Say("StartMenu_Msg2");
    if (GameManagerAccount::Instance->IsInternalTest) {
        UIMessageBox::Instance->CloseMessageBox();
        // Carrying on gives the signal at once. Skipping hands it to SkipTutorialNoGift, so the
        // script waits for that to finish.
        const Signal goOn;
        Confirmation::StartConfirmationWindow(
            "", Localization::Get("建議所有新玩家觀看教學(可獲得額外獎勵)，過程約5分鐘，你要跳過嗎？"), goOn.Set(),
            [goOn] { GameManagerTutorial::Instance->SkipTutorialNoGift(goOn.Set()); }, Localization::Get("繼續"),
            Localization::Get("跳過"));
        co_await goOn.Given();
    }

    CloseSpeech();
    UIStartMenu& menu = *UIStartMenu::Instance;
    menu.ShowHero(true);
    // The highlight and the copied button below both use index 1, so they have to be changed
    // together.
    menu.SetHighlight(1);
    const Signal rosterOpen, tapped;
    UIStartMenuCharSelect::Instance->SetOnLoadCompleteAction(rosterOpen.Set());
    SetPointer(DuplicateButton(*menu.BottomPanelButtons()[1], tapped.Set()), -90);
    SetHintKey("StartMenu_HighlightSinglePlay");
    co_await tapped.Given();
    co_await Clicked();
    co_await rosterOpen.Given();

    co_await Enter(2);
    co_await Say("StartMenuCharSelect_Msg1");
    co_await Say("StartMenuCharSelect_Msg2");
    co_await AnyManExit();
    UIElement* slot = UIStartMenuCharSelect::Instance->GetIdleSlot();
    // Without a free slot no character can be made. The panel is hidden before the message
    // appears, and the creation page isn't touched.
    if (!slot) {
        HidePanel();
        Popup::PopupMessage(Localization::Get("創角教學測試中止"), Localization::Get("請先刪除現有各色"));
        co_return;
    }
    const Signal slotTapped, creationOpen;
    // Set before the slot is offered, since the tap on it opens the creation page.
    UICharCreation::Instance->SetOnLoadCompleteAction(creationOpen.Set());
    SetPointer(DuplicateUIElement(*slot, slotTapped.Set()).Object(), -90);
    SetHintKey("StartMenuCharSelect_HighlightCreateChar");
    co_await slotTapped.Given();
    LogEvent_Tutorial("CharCreation_Start");
    UINotification::ClearDisplayNotificationQueue();
    co_await Clicked();
    // The creation lesson begins by copying that page's tabs, so it must not start before the page
    // is loaded.
    co_await creationOpen.Given();
    co_await BeginTutorial_CharCreation();
}

}  // namespace sorvane
