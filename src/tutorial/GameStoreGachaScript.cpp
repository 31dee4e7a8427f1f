/*
 * Walks the player from the top bar's menu to the store and its draw page, then closes the lesson
 * once the draw has been shown. It runs as two separate tasks. The first ends with the tap on the
 * draw, and GameStoreGacha_OnTutorialGachaClaimed later plays the second, so nothing local
 * survives between them.
 */
#include "engine/Button.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "layouts/Store/GameStore.h"
#include "model/TutorialStepManager.h"
#include "screens/common/UITopPanel.h"
#include "screens/store/UIGameStore.h"
#include "tables/Localization.h"
#include "tutorial/TutorialScripts.h"
#include "ui/SceneController.h"
#include "ui/UIMessageBox.h"

namespace sorvane {

using layouts::Store::GameStore;

// The store, and a first draw that costs nothing.
Task TutorialScripts::BeginTutorialGameStoreGacha() {
    LogEvent_Tutorial("Day10_GameStore_Start");
    co_await Enter(2);
    co_await Say("GameStoreGacha_Msg1");
    co_await AnyManExit();
    // The ticket.
    co_await CompleteStep(static_cast<int>(TutorialStepManager::SinglePlayerSteps::TutorialGacha), "", Localization::Get("重試?"), true);
    // Office_Day10_StartSwitch also enters here directly when the step is done and the ticket is
    // still unused. What this routine needs, it therefore has to fetch itself.
    co_await GameStoreGacha_HighlightTopPanelSystemButton();
}

Task TutorialScripts::GameStoreGacha_HighlightTopPanelSystemButton() {
    // Instance is null until the store scene is loaded, so the reference to it may be taken only
    // after this wait.
    if (!UIGameStore::Instance) {
        const Signal loaded;
        SceneController::Instance->LoadScene(GameScene::GameStoreScene, loaded.Set());
        co_await loaded.Given();
    }
    UITopPanel& top = *UITopPanel::Instance;
    UIGameStore& store = *UIGameStore::Instance;
    // They mostly come in pairs, one for the tap and one for what it opens. The second is hung up
    // before the tap can happen.
    const Signal menuTapped, menuOpen, storeTapped, storeOpen, tabTapped, drawsOpen, drawTapped;
    top.SetOnDropDownPanelExpanded(menuOpen.Set());
    SetPointer(DuplicateButton(top.GetSystemButton(), menuTapped.Set()), -90);
    SetHintKey("GameStoreGacha_HighlightTopPanelSystemButton");
    co_await menuTapped.Given();
    ClearCopies();
    co_await TutorialPanelTransition(false, false, 0.2f);
    co_await menuOpen.Given();

    co_await TutorialPanelTransition(true, false, 0.5f);
    store.SetOnGameStoreLoad(storeOpen.Set());
    SetPointer(DuplicateButton(top.GetGameStoreButton(), storeTapped.Set()), -90);
    co_await storeTapped.Given();
    co_await Clicked();
    co_await storeOpen.Given();

    co_await TutorialPanelTransition(true, false, 2);
    store.ToggleTutorialGachaTab(true);
    store.SetOnGachaPageLoad(drawsOpen.Set());
    // Index 1 is the second tab. Nobody waits for tabTapped: the copy and the hint stay up until
    // the draw page itself reports that it has loaded.
    SetPointer(DuplicateButton(store.GetTabControl()[GameStore::Buttons][1].Object(), tabTapped.Set()), -90);
    SetHintKey("GameStoreGacha_HighlightGachaPage");
    co_await drawsOpen.Given();

    ClearCopies();
    ClearHint();
    co_await DelayAction(0.5f);
    SetPointer(DuplicateUIElement(store.GetTutorialGachaTab(), drawTapped.Set()).Object(), -90);
    co_await drawTapped.Given();
    co_await Clicked();
}

// The draw's animation has ended.
void TutorialScripts::GameStoreGacha_OnTutorialGachaClaimed() { Play(GameStoreGacha_End()); }

// Starts from nothing but the singletons, because the task that led to the draw is over by now.
Task TutorialScripts::GameStoreGacha_End() {
    co_await Enter(2);
    co_await Say("GameStoreGacha_Msg5");
    SetPointer(PictureOf(UITopPanel::Instance->GetDiamondBar()), 90, Pointer::White, 80);
    co_await Say("GameStoreGacha_Msg7");
    LogEvent_Tutorial("Day10_GameStore_Complete");
    ClearCopies();
    UITopPanel::Instance->OnClickReturnBtn(Panel);
    co_await AnyManExit();
    Notice(Localization::Get("FreeAction"));
    co_await TutorialPanelTransition(false, false, 0.2f);
    // Comes last, after the panel has gone, so the lesson still counts as running while it is
    // being taken down.
    EndLesson();
}

}  // namespace sorvane
