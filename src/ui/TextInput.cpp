#include "ui/TextInput.h"

#include "assets/UISoundPlayer.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/UIElement.h"
#include "foundation/NumberText.h"
#include "foundation/Utf8.h"
#include "tables/Localization.h"
#include "ui/Popup.h"

namespace sorvane {

void TextInput::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->SetOnClickAction({
        [this](UIElement&) { OnConfirmTextInputClick(); },
        [this](UIElement&) {
            UISoundPlayer::Play(UISound::GeneralButton);
            LayerControl->ClosePage(this);
        },
    });
}

void TextInput::StartTextInputPanel(const std::string& Header, const std::string& content, const std::string& Placeholder,
                                    Then<const std::string&> OnInputConfirmAction, bool checkLength) {
    if (!Instance) return;
    UIElement& panel = *Instance->Panel;
    panel.Labels[0].SetText(Header);
    panel.Labels[1].SetText(Placeholder);
    panel.Labels[3].SetText(content);
    panel.InputFields[0].SetProposal(Placeholder);
    Instance->checkLength_ = checkLength;
    Instance->onTextInputConfirm_ = std::move(OnInputConfirmAction);
    Instance->mShow();  // also when it is on top already
    LayerControl->OpenPopUpPage(*Instance);
}

void TextInput::OnConfirmTextInputClick() {
    const std::string text = Panel->InputFields[0].Text();
    const auto length = static_cast<int>(Utf16Length(text));
    if (checkLength_ && (length < NameLengthMin || length > NameLengthMax))
        return Popup::PopupMessage(Localization::Get("名字長度不合規定"),
                                   Localization::Format("請輸入{0}至{1}字", {ToText(NameLengthMin), ToText(NameLengthMax)}));
    auto onConfirm = std::move(onTextInputConfirm_);
    LayerControl->ClosePage(this);
    Run(std::move(onConfirm), text);
}

void TextInput::mClose() {
    UIControl::mClose();
    onTextInputConfirm_ = nullptr;
}

}  // namespace sorvane
