/*
 * Asks one question at a time in a shared dialog and keeps an action for each answer. Cancelling
 * only closes the page: mClose is what runs the cancel action, so that another way of closing
 * counts as a refusal too. Confirming therefore empties both actions before it closes, and
 * ForceClose drops the cancel action first to close without an answer.
 */
#include "ui/Confirmation.h"

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Resources.h"
#include "layouts/Dialogs/Confirmation.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/UIFunction.h"
#include "ui/Widgets.h"

namespace sorvane {

using Parts = layouts::Dialogs::Confirmation;

void Confirmation::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(Parts::Confirm, [this] { OnConfirm(); });
    Panel->On(Parts::Cancel, [this] { OnCancel(); });
}

void Confirmation::StartConfirmationWindow(const std::string& header, const std::string& content, Done confirmAction, Done cancelAction,
                                           const std::string& confirmText, const std::string& cancelText, std::optional<int> charSpriteID,
                                           bool useDetailMode) {
    // Without a dialog the question counts as refused, so that the caller isn't left waiting.
    if (!Instance) return Run(std::move(cancelAction));
    UISoundPlayer::Play(UISound::PopupMessage);
    UIElement& panel = *Instance->Panel;
    panel[Parts::Character].Object().SetShown(charSpriteID.has_value());
    if (charSpriteID) SpriteMaster::GetCharacterSprite(panel[Parts::Character], *charSpriteID, CharSpriteType::Full);
    panel[Parts::Title].Object().SetShown(!header.empty());
    panel[Parts::Message].Object().SetShown(!useDetailMode);
    panel[Parts::LongScroll].SetShown(useDetailMode);
    panel[Parts::Title].SetText(header);
    panel[useDetailMode ? Parts::LongMessage : Parts::Message].SetText(GameText::InsertFontColorSizeProperties(content));
    // Has to follow SetText, as it fits the scroll to the words that the label now holds.
    if (useDetailMode) UIFunction::FitScrolledText(panel[Parts::LongScroll], panel[Parts::LongMessage], 758, 760);
    panel[Parts::YesText].SetText(confirmText.empty() ? Localization::Get("UI_OK") : confirmText);
    panel[Parts::NoText].SetText(cancelText.empty() ? Localization::Get("UI_Cancel") : cancelText);
    Instance->confirmAction_ = std::move(confirmAction);
    Instance->cancelAction_ = std::move(cancelAction);
    Instance->OpenDialog();
}

void Confirmation::OnConfirm() {
    UISoundPlayer::Play(UISound::Confirm);
    // The dialog is free again before the action runs, which may ask the next question.
    Done action = std::move(confirmAction_);
    // Before ClosePage, or mClose would run the cancel action of a question that was just
    // confirmed.
    confirmAction_ = cancelAction_ = nullptr;
    LayerControl->ClosePage(this);
    Run(std::move(action));
}

void Confirmation::OnCancel() {
    UISoundPlayer::Play(UISound::GeneralButton);
    LayerControl->ClosePage(this);
}

void Confirmation::mClose() {
    UIControl::mClose();
    HideCharacter();
    confirmAction_ = nullptr;
    RunOnce(cancelAction_);
}

// Unlike mClose, drops both actions without running either.
void Confirmation::ForceQuit() {
    UIControl::ForceQuit();
    HideCharacter();
    confirmAction_ = cancelAction_ = nullptr;
}

void Confirmation::HideCharacter() {
    Image& picture = Panel[Parts::Character];
    picture.Object().SetShown(false);
    // Calls off a picture that is still on order, so that it doesn't turn up in a later question
    // that has none.
    SpriteMaster::CancelOrder(picture.Object().InstanceId());
    if (!picture.Sprite()) return;
    // The image lets go of the sprite first; while it holds it, FreeUnused would find it in use.
    // Without a sprite that call is spared.
    picture.SetSprite(nullptr);
    TheEngine().Resources.FreeUnused();
}

void Confirmation::ForceClose() {
    if (!Instance || !LayerControl->IsPageOpen(*Instance)) return;
    Instance->cancelAction_ = nullptr;
    LayerControl->ClosePage(Instance);
}

}  // namespace sorvane
