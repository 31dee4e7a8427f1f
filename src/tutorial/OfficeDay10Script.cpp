/*
 * Runs the day 10 lesson at the office: a free item is granted, found in the inventory and used,
 * and then the store lesson follows. The usual path is BeginTutorialOffice_Day10, the request for
 * the item, the inventory and BeginTutorialGameStoreGacha, with each routine awaiting the next.
 * Office_Day10_StartSwitch picks the point of entry from the account's step and the amounts owned,
 * so a later routine must not count on an earlier one having run.
 */
#include "engine/Button.h"
#include "engine/ClipPlayer.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "game/GameManagerItems.h"
#include "layouts/Daily/ActionButton.h"
#include "model/GameData.h"
#include "model/ItemData.h"
#include "model/NetworkItem.h"
#include "model/TutorialStepManager.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/UIOfficeScene.h"
#include "screens/store/UIItemInventory.h"
#include "server/client/ClientData.h"
#include "server/records/RedeemRewardResult.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "tutorial/TutorialScripts.h"
#include "ui/Confirmation.h"
#include "ui/LoadPanel.h"
#include "ui/Popup.h"
#include "ui/UIMessageBox.h"

namespace sorvane {

using layouts::Daily::ActionButton;

namespace {

using Steps = TutorialStepManager::SinglePlayerSteps;

// Gives the first record with this id, or null if there is none. The pointer leads into the
// server's list, so it shouldn't be kept across anything that may change that list.
const dbPlayerItem* Owned(int itemID) {
    for (const dbPlayerItem& item : Server().PlayerItems)
        if (item.ITM_ItemID == itemID) return &item;
    return nullptr;
}

std::string ItemText(const char* key) {
    // If the table has no such item, a fixed name is put into the text instead.
    const ItemData* item = Tables().GetAccountItem(TutorialStepManager::TutorialFreeItemID);
    return GameText::InsertValues(Localization::Get(key), {item ? item->ItemName : "行動點法寶"});
}

}  // namespace

// Day 10 goes on where an earlier run of the game left it: the account's step and the items say where.
Task TutorialScripts::Office_Day10_StartSwitch() {
    const Steps step{CurrentSinglePlayerStep()};
    // Both are read before the first co_await below, while the list can't have changed. A record
    // may exist with amount 0, which means something other than no record.
    const dbPlayerItem *gift = Owned(TutorialStepManager::TutorialFreeItemID), *ticket = Owned(TutorialStepManager::TutorialGachaItemID);
    if (step == Steps::TutorialGacha && ticket && ticket->ITM_ItemAmount > 0) {
        co_await TutorialPanelTransition(true, true, 0.5f);
        co_await GameStoreGacha_HighlightTopPanelSystemButton();
    } else if (step == Steps::TutorialItemGet && gift) {
        // With the item step done, an amount of 1 leads to the inventory, while 0 means it was
        // used and the store is next. Without any record the lesson starts from the beginning.
        if (gift->ITM_ItemAmount > 0) {
            co_await TutorialPanelTransition(true, true, 0.5f);
            co_await Office_Day10FT_HighlightItemInventory();
        } else {
            co_await BeginTutorialGameStoreGacha();
        }
    } else {
        co_await BeginTutorialOffice_Day10();
    }
}

Task TutorialScripts::BeginTutorialOffice_Day10() {
    co_await Enter(0.5f);
    SetPointer(PictureOf(UITopPanel::Instance->GetStaminaBar()), 90, Pointer::White);
    co_await Say("Office_Day10_Msg1");
    UIMessageBox::Instance->CloseMessageBox();
    // The stamina message is for everybody; an account already past the item step is let go here
    // and gets nothing twice.
    if (CurrentSinglePlayerStep() > static_cast<int>(Steps::TutorialItemGet)) {
        co_await TutorialPanelFadeExit(true);
        EndLesson();
        co_return;
    }
    LogEvent_Tutorial("Day10_Office_FirstTimer");
    co_await Enter(0.5f);
    co_await Say("Office_Day10FT_Msg1");
    co_await Say("Office_Day10FT_Msg2");
    co_await Office_Day10FT_RequestTutorialItem();
}

Task TutorialScripts::Office_Day10FT_RequestTutorialItem() {
    CloseSpeech();
    // Shared with CompleteStep, which can fill it with the item granted. It stays empty if the
    // answer brought none, and the branch below depends on that.
    const auto gift = std::make_shared<std::optional<NetworkItem>>();
    co_await CompleteStep(static_cast<int>(Steps::TutorialItemGet), Localization::Get("Office_Day10FT_RequestTutorialItem_OnFailHeader"),
                          Localization::Get("Office_Day10FT_RequestTutorialItem_OnFailContent"), true, gift);
    if (*gift) {
        const Signal seen;
        RedeemRewardResult result;
        // The single item is wrapped as a redeem result so that the ordinary reward panel can show
        // it. The lesson waits until that panel is closed.
        result.OriginalRedeemItems = {**gift};
        UIRewardPanel::StartRewardPanel(result, seen.Set());
        co_await seen.Given();
    } else {
        // It was given before, and the answer that told so was lost.
        const Signal counted;
        // Success and failure give the same signal, so a failed request doesn't hold up the
        // lesson. The amount checked afterwards is then whatever was known before.
        GameManagerItems::Instance->GetItemInventory([counted](const auto&) { counted.Set()(); },
                                                     [counted](APIRequestFunc, APIError) { counted.Set()(); });
        co_await counted.Given();
    }
    // An amount of 0 here means there is nothing left to use, so the inventory part is skipped.
    if (GameManagerItems::GetItemAmount(TutorialStepManager::TutorialFreeItemID) > 0)
        co_await Office_Day10FT_HighlightItemInventory();
    else
        co_await BeginTutorialGameStoreGacha();
}

Task TutorialScripts::Office_Day10FT_HighlightItemInventory() {
    const Signal tapped, bagOpen, itemTapped, used;
    UIItemInventory& bag = *UIItemInventory::Instance;
    bag.SetOnInventoryLoadAction(bagOpen.Set());
    // After a new start the buttons still come up, this one last.
    const Ref<UIElement> button = UIOfficeScene::Instance->GetItemInventory();
    // It has to exist, be visible and have finished moving. A copy taken in mid-flight would sit
    // in the wrong place.
    std::function<bool()> isThere = [=] { return button && button->Object().Shown() && !(*button)[ActionButton::Moves].IsPlaying(); };
    co_await Until(std::move(isThere));
    SetPointer(DuplicateButton((*button)[ActionButton::Button].Object(), tapped.Set()), -90);
    SetHintKey("Office_Day10FT_HighlightItemInventory");
    co_await tapped.Given();
    co_await Clicked();
    co_await bagOpen.Given();

    co_await Enter(2);
    // The item's name goes into the text first, so the finished text is passed along with the key.
    co_await Say("Office_Day10FT_Msg3", 600, ItemText("Office_Day10FT_Msg3"));
    co_await Say("Office_Day10FT_Msg4");
    co_await AnyManExit();
    const Ref<UIElement> item = bag.GetTutorialItem();
    // Without the item in the bag there is nothing to point at, and the lesson goes straight on to
    // closing the bag.
    if (item) {
        SetPointer(DuplicateUIElement(*item, itemTapped.Set()).Object(), -90);
        SetHint(ItemText("Office_Day10FT_HighlightItem"));
        co_await itemTapped.Given();
        co_await Clicked();
        co_await TutorialPanelTransition(true, false, 1);
        SetPointer(DuplicateButton(bag.GetUseItemButton().Object(), used.Set()), -90);
        SetHintKey("Office_Day10FT_OnItemClicked");
        co_await used.Given();
        ClearCopies();
        ClearHint();
        // The check below would pass at once if neither the loading panel nor a message had come
        // up yet, so they get a moment to appear.
        co_await DelayAction(1.5f);
        // Without a line to the server there is a message to read first, or a question whether to try again.
        std::function<bool()> isAnswered = [] {
            // Goes on when nothing is loading and the topmost layer is neither a message nor a
            // question.
            const UIControl* top = UIControl::LayerControl->Current();
            return !LoadPanel::IsPanelActive() && top != Popup::Instance.Get() && top != Confirmation::Instance.Get();
        };
        co_await Until(std::move(isAnswered));
    }
    LogEvent_Tutorial("Day10_Office_Completed");
    // The bag is closed before the store lesson begins, since that one points at the top bar.
    bag.TutorialClosePanel();
    co_await BeginTutorialGameStoreGacha();
}

}  // namespace sorvane
