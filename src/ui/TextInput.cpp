#include "ui/TextInput.h"

#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/UIElement.h"

namespace sorvane {

void TextInput::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->SetOnClickAction({
        [this](UIElement& panel) {
            const std::string text = panel.InputFields[0].Text();
            if (text.empty()) return;
            auto onConfirm = std::move(onConfirm_);
            LayerControl->ClosePage(this);
            Run(std::move(onConfirm), text);
        },
        [this](UIElement&) { LayerControl->ClosePage(this); },
    });
}

void TextInput::StartTextInputPanel(const std::string& Header, const std::string& Instructions, const std::string& Placeholder,
                                    Then<const std::string&> OnConfirm) {
    if (!Instance) return;
    UIElement& panel = *Instance->Panel;
    panel.Labels[0].SetText(Header);
    panel.Labels[1].SetText(Instructions);
    panel.Labels[2].SetText(Placeholder);
    panel.InputFields[0].SetText("");
    Instance->onConfirm_ = std::move(OnConfirm);
    LayerControl->OpenPopUpPage(*Instance);
}

void TextInput::mClose() {
    UIControl::mClose();
    onConfirm_ = nullptr;
}

}  // namespace sorvane
