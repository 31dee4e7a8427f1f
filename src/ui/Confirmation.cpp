#include "ui/Confirmation.h"

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Resources.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/UIFunction.h"
#include "ui/Widgets.h"

namespace sorvane {

namespace {

enum Part { Character, DetailPanel };

}  // namespace

void Confirmation::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->SetOnClickAction(this, {&Confirmation::OnConfirm, &Confirmation::OnCancel});
}

void Confirmation::StartConfirmationWindow(const std::string& header, const std::string& content, Done confirmAction, Done cancelAction,
                                           const std::string& confirmText, const std::string& cancelText, std::optional<int> charSpriteID,
                                           bool UseDetailMode) {
    if (!Instance) return Run(std::move(cancelAction));
    UISoundPlayer::Play(UISound::PopupMessage);
    UIElement& panel = *Instance->Panel;
    panel.GameObjects[Character].SetShown(charSpriteID.has_value());
    if (charSpriteID) SpriteMaster::GetCharacterSprite(panel.Images[1], *charSpriteID, CharSpriteType::Full);
    panel.Labels[0].Object().SetShown(!header.empty());
    panel.Labels[1].Object().SetShown(!UseDetailMode);
    panel.GameObjects[DetailPanel].SetShown(UseDetailMode);
    panel.Labels[0].SetText(header);
    panel.Labels[UseDetailMode ? 4 : 1].SetText(GameText::InsertFontColorSizeProperties(content));
    if (UseDetailMode) UIFunction::FitScrolledText(panel.GameObjects[DetailPanel], panel.Labels[4], 758, 760);
    panel.Labels[2].SetText(confirmText.empty() ? Localization::Get("UI_OK") : confirmText);
    panel.Labels[3].SetText(cancelText.empty() ? Localization::Get("UI_Cancel") : cancelText);
    Instance->confirmAction_ = std::move(confirmAction);
    Instance->cancelAction_ = std::move(cancelAction);
    Instance->mShow();  // also when it is on top already
    LayerControl->OpenPopUpPage(*Instance);
}

void Confirmation::OnConfirm() {
    UISoundPlayer::Play(UISound::Confirm);
    // The dialog is free again before the action runs, which may ask the next question.
    Done action = std::move(confirmAction_);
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

void Confirmation::ForceQuit() {
    UIControl::ForceQuit();
    HideCharacter();
    confirmAction_ = cancelAction_ = nullptr;
}

void Confirmation::HideCharacter() {
    Panel->GameObjects[Character].SetShown(false);
    Image& picture = Panel->Images[1];
    SpriteMaster::CancelOrder(picture.Object().InstanceId());
    if (!picture.Sprite()) return;
    picture.SetSprite(nullptr);
    TheEngine().Resources.FreeUnused();
}

void Confirmation::ForceClose() {
    if (!Instance || !LayerControl->IsPageOpen(*Instance)) return;
    Instance->cancelAction_ = nullptr;
    LayerControl->ClosePage(Instance);
}

}  // namespace sorvane
