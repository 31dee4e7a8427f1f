#include "ui/Popup.h"

#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"

namespace sorvane {

void Popup::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->SetOnClickAction([this](UIElement&) { LayerControl->ClosePage(this); });
    Panel->Object().SetShown(true);  // with the block screen, which belongs to it
    Panel->GameObjects[0].SetShown(false);
    Panel->GameObjects[1].SetShown(false);
}

void Popup::PopupMessage(const std::string& Header, const std::string& Content, Done ExitAction, bool, bool) {
    if (!Instance) return Run(std::move(ExitAction));
    UIElement& panel = *Instance->Panel;
    panel.Labels[0].SetText(Header.empty() ? "注意" : Header);
    panel.Labels[1].SetText(Content);
    panel.GameObjects[0].SetShown(true);
    Instance->confirmAction_ = std::move(ExitAction);
    LayerControl->OpenPopUpPage(*Instance);
}

void Popup::mClose() {
    Panel->GameObjects[0].SetShown(false);
    RunOnce(confirmAction_);
}

void Popup::ForceQuit() {
    Panel->GameObjects[0].SetShown(false);
    confirmAction_ = nullptr;
}

void Popup::UniversalBlock(bool IsActive) {
    if (Instance && Instance->Panel) Instance->Panel->GameObjects[1].SetShown(IsActive);
}

}  // namespace sorvane
