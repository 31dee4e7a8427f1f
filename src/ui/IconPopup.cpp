#include "ui/IconPopup.h"

#include "engine/Sprite.h"
#include "ui/Widgets.h"

namespace sorvane {

void IconPopup::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->SetOnClickAction([this](UIElement&) { LayerControl->ClosePage(this); });
}

void IconPopup::IconPopupMessage(const std::string& Header, const std::string& Content, Ref<Sprite> iconSprite, Done ExitAction) {
    if (!Instance) return Run(std::move(ExitAction));
    UIElement& panel = *Instance->Panel;
    panel.Images[0].SetSprite(iconSprite);
    panel.Labels[0].SetText(Header);
    panel.Labels[1].SetText(Content);
    Instance->confirmAction_ = std::move(ExitAction);
    LayerControl->OpenPopUpPage(*Instance);
}

void IconPopup::mClose() {
    UIControl::mClose();
    RunOnce(confirmAction_);
}

void IconPopup::ForceQuit() {
    UIControl::ForceQuit();
    confirmAction_ = nullptr;
}

}  // namespace sorvane
