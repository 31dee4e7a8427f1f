/*
 * Asks for a text and hands it to the caller's action once it passes the checks. These apply only
 * with checkLength, which treats the text as a name; other text goes through as typed, even when
 * empty. A failed check opens a message and keeps both the page and the action, so the player can
 * correct the text and confirm again.
 */
#include "ui/TextInput.h"

#include "assets/UISoundPlayer.h"
#include "engine/Font.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/UIElement.h"
#include "foundation/NumberText.h"
#include "foundation/Utf8.h"
#include "layouts/Dialogs/TextInput.h"
#include "model/NameLetters.h"
#include "tables/Localization.h"
#include "ui/Popup.h"

namespace sorvane {

using Parts = layouts::Dialogs::TextInput;

void TextInput::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(Parts::Confirm, [this] { OnConfirmTextInputClick(); });
    Panel->On(Parts::Close, [this] {
        UISoundPlayer::Play(UISound::GeneralButton);
        LayerControl->ClosePage(this);
    });
}

void TextInput::StartTextInputPanel(const std::string& header, const std::string& content, const std::string& placeholder,
                                    Then<const std::string&> onInputConfirmAction, bool checkLength) {
    if (!Instance) return;
    UIElement& panel = *Instance->Panel;
    panel[Parts::Title].SetText(header);
    panel[Parts::Placeholder].SetText(placeholder);
    // For a name, the content may have places for the shortest and longest length. If it can't be
    // composed, it shows unchanged.
    panel[Parts::Message].SetText(checkLength ? Localization::Compose(content, Instance->NameLengths()).value_or(content) : content);
    panel[Parts::Input].SetProposal(placeholder);
    Instance->checkLength_ = checkLength;
    Instance->onTextInputConfirm_ = std::move(onInputConfirmAction);
    Instance->mShow();  // also when it is on top already
    LayerControl->OpenPopUpPage(*Instance);
}

// Ready to type, also when a message about the text has closed.
void TextInput::mShow() {
    ShowPanel(true);
    Panel[Parts::Input].Enter();
}

std::vector<std::string> TextInput::NameLengths() const { return {ToText(NameLengthMin), ToText(NameLengthMax)}; }

// A name of blanks alone has no letters at all.
bool TextInput::VerifyNameLength(const std::string& input) const {
    // Counted in UTF-16 units: a common Chinese character is 1, like a Latin letter, while an
    // emoji outside the basic plane is 2.
    const auto length = HasVisibleLetters(input) ? static_cast<int>(Utf16Length(input)) : 0;
    // Both limits are themselves allowed.
    return length >= NameLengthMin && length <= NameLengthMax;
}

void TextInput::OnConfirmTextInputClick() {
    const std::string text = Panel[Parts::Input].Text();
    // Tested before the letters, so that a blank name is told about its length and not about
    // letters that can't be written.
    if (checkLength_ && !VerifyNameLength(text))
        return Popup::PopupMessage(Localization::Get("名字長度不合規定"), Localization::Format("請輸入{0}至{1}字", NameLengths()));
    // A name must pass both tests: letters that names may have, and letters that the shared font
    // can draw.
    if (checkLength_ && !(IsWritable(text) && Font::Shared().HasAll(text)))
        return Popup::PopupMessage(Localization::Get("名字有寫不出的字"),
                                   Localization::Get("遊戲寫不出其中一些字。請用中文、英文字母或數字。"));
    // Moved out first, since mClose empties the member; after ClosePage there would be nothing
    // left to run.
    auto onConfirm = std::move(onTextInputConfirm_);
    LayerControl->ClosePage(this);
    Run(std::move(onConfirm), text);
}

void TextInput::mClose() {
    UIControl::mClose();
    // Leaving without confirming drops the action, so the caller hears nothing.
    onTextInputConfirm_ = nullptr;
}

}  // namespace sorvane
