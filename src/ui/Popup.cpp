#include "ui/Popup.h"

#include "assets/UISoundPlayer.h"
#include "tables/GameText.h"
#include "ui/UIFunction.h"
#include "ui/Widgets.h"

namespace sorvane {

namespace {

// The dialog, the screen that takes all taps, and the dialog's place for long texts.
enum Part { Dialog, Block, DetailPanel };

}  // namespace

void Popup::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->SetOnClickAction(this, {&Popup::ExitPopupMessagePanel});
    ShowPanel(true);  // for the block screen, which belongs to it
    Panel->GameObjects[Dialog].SetShown(false);
    Panel->GameObjects[Block].SetShown(false);
}

void Popup::PopupMessage(const std::string& Header, const std::string& Content, Done ExitAction, bool playSound, bool UseDetailPanel) {
    if (!Instance) return Run(std::move(ExitAction));
    if (playSound) UISoundPlayer::Play(UISound::PopupMessage);
    UIElement& panel = *Instance->Panel;
    panel.Labels[0].SetText(Header);
    panel.Labels[0].Object().SetShown(!Header.empty());
    panel.Labels[UseDetailPanel ? 1 : 2].SetText(GameText::InsertFontColorSizeProperties(Content));
    panel.GameObjects[DetailPanel].SetShown(UseDetailPanel);
    if (UseDetailPanel) UIFunction::FitScrolledText(panel.GameObjects[DetailPanel], panel.Labels[1], 758, 860);
    panel.Labels[2].Object().SetShown(!UseDetailPanel);
    Instance->confirmAction_ = std::move(ExitAction);
    Instance->mShow();  // also when it is on top already
    LayerControl->OpenPopUpPage(*Instance);
}

void Popup::ExitPopupMessagePanel() {
    UISoundPlayer::Play(UISound::Confirm);
    LayerControl->ClosePage(this);
}

void Popup::mShow() { Panel->GameObjects[Dialog].SetShown(true); }

void Popup::mClose() {
    Panel->GameObjects[Dialog].SetShown(false);
    RunOnce(confirmAction_);
}

void Popup::ForceQuit() {
    Panel->GameObjects[Dialog].SetShown(false);
    confirmAction_ = nullptr;
}

void Popup::UniversalBlock(bool IsActive) {
    if (Instance && Instance->Panel) Instance->Panel->GameObjects[Block].SetShown(IsActive);
}

}  // namespace sorvane
