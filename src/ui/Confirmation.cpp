#include "ui/Confirmation.h"

#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"

namespace sorvane {

void Confirmation::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->SetOnClickAction({
        [this](UIElement&) { OnConfirm(); },
        [this](UIElement&) { LayerControl->ClosePage(this); },
    });
}

void Confirmation::StartConfirmationWindow(const std::string& header, const std::string& content, Done confirmAction, Done cancelAction,
                                           const std::string& confirmText, const std::string& cancelText, std::optional<int>, bool) {
    if (!Instance) return Run(std::move(cancelAction));
    UIElement& panel = *Instance->Panel;
    panel.Labels[0].SetText(header);
    panel.Labels[1].SetText(content);
    panel.Labels[2].SetText(confirmText.empty() ? "確定" : confirmText);
    panel.Labels[3].SetText(cancelText.empty() ? "取消" : cancelText);
    Instance->confirmAction_ = std::move(confirmAction);
    Instance->cancelAction_ = std::move(cancelAction);
    LayerControl->OpenPopUpPage(*Instance);
}

void Confirmation::OnConfirm() {
    // The dialog is free again before the action runs, which may ask the next question.
    Done action = std::move(confirmAction_);
    confirmAction_ = cancelAction_ = nullptr;
    LayerControl->ClosePage(this);
    Run(std::move(action));
}

void Confirmation::mClose() {
    UIControl::mClose();
    confirmAction_ = nullptr;
    RunOnce(cancelAction_);
}

void Confirmation::ForceQuit() {
    UIControl::ForceQuit();
    confirmAction_ = cancelAction_ = nullptr;
}

void Confirmation::ForceClose() {
    if (!Instance || !LayerControl->IsPageOpen(*Instance)) return;
    Instance->cancelAction_ = nullptr;
    LayerControl->ClosePage(Instance);
}

}  // namespace sorvane
