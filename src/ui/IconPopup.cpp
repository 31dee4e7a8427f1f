/*
 * Fills one shared popup with a title, a message and a picture, and keeps the caller's action
 * until the page closes.
 */
#include "ui/IconPopup.h"

#include "engine/Sprite.h"
#include "layouts/Dialogs/IconPopup.h"
#include "ui/Widgets.h"

namespace sorvane {

using Parts = layouts::Dialogs::IconPopup;

void IconPopup::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(Parts::Confirm, [this] { LayerControl->ClosePage(this); });
}

void IconPopup::IconPopupMessage(const std::string& header, const std::string& content, Ref<Sprite> iconSprite, Done exitAction) {
    // Without a popup the action runs at once, so a caller that waits for it still goes on.
    if (!Instance) return Run(std::move(exitAction));
    UIElement& panel = *Instance->Panel;
    panel[Parts::Icon].SetSprite(iconSprite);
    panel[Parts::Title].SetText(header);
    panel[Parts::Message].SetText(content);
    Instance->confirmAction_ = std::move(exitAction);
    LayerControl->OpenPopUpPage(*Instance);
}

void IconPopup::mClose() {
    UIControl::mClose();
    RunOnce(confirmAction_);
}

void IconPopup::ForceQuit() {
    UIControl::ForceQuit();
    // Dropped without running, unlike in mClose.
    confirmAction_ = nullptr;
}

}  // namespace sorvane
