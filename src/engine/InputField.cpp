/*
 * Lets the player edit one line of UTF-8 text and keeps its child labels in step. Enter takes the
 * keyboard from whichever field has it and hands Input a receiver; what is typed then reaches
 * OnTyped, which edits the text through Insert and Press, while OnStep blinks the cursor and ends
 * typing at a touch outside. The cursor is a byte offset that must stay at the start of a
 * character. Show works out all that is seen from this state, so changes to it are followed by a
 * call to Show. Leave stops typing silently, and End also tells the action.
 */
#include "engine/InputField.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/Input.h"
#include "engine/Label.h"
#include "engine/RunStep.h"
#include "engine/SceneObject.h"
#include "engine/TextLayout.h"

namespace sorvane {

namespace {

constexpr float kBlink = 0.5f;  // seconds that the cursor shows, and hides

// The one that has the keyboard.
Ref<InputField> typingField;

// Bytes of the form 10xxxxxx continue a UTF-8 character: of C3 A9, which is "é", only A9 passes.
bool IsInsideCharacter(char byte) { return (byte & 0xC0) == 0x80; }

// Goes one byte on and then over continuation bytes, so in "é!" it leads from 0 to 2. At the end
// it stays there.
size_t NextCharacter(std::string_view text, size_t at) {
    if (at < text.size()) ++at;
    while (at < text.size() && IsInsideCharacter(text[at])) ++at;
    return at;
}

size_t CharacterBefore(std::string_view text, size_t at) {
    if (at > 0) --at;
    while (at > 0 && IsInsideCharacter(text[at])) --at;
    return at;
}

// Counts code points by their first bytes. A letter followed by a combining accent is two of them.
int CountCharacters(std::string_view text) {
    return static_cast<int>(std::count_if(text.begin(), text.end(), [](char byte) { return !IsInsideCharacter(byte); }));
}

std::string Dots(std::string_view text) {
    std::string dots;
    for (int i = CountCharacters(text); i > 0; --i) dots += "●";
    return dots;
}

// To the pen behind the last letter, blanks included.
float WidthOf(const std::string& text, const Label& label) {
    // The bar's own X is the width of what stands before it, and it gives back() a letter to read
    // when the text is empty. Tags are off, so a typed "<b>" is measured as three letters.
    return LayOutText(text + "|", {.Size = label.FontSize(), .Bold = label.Bold(), .Tags = false}).Letters.back().X;
}

}  // namespace

void InputField::OnCreated() {
    if (Label* label = TextLabel()) {
        label->SetTags(false);
        label->SetWrapping(false);
    }
    Show();
}

void InputField::SetText(std::string text) {
    // Line breaks and tabs go, which keeps the field to one line. Without the cast, bytes from
    // 0x80 up would be negative where char is signed, and letters outside ASCII would be lost.
    std::erase_if(text, [](char byte) { return static_cast<uint8_t>(byte) < ' '; });
    text_ = std::move(text);
    composition_.clear();
    cursor_ = text_.size();
    proposed_ = false;
    Show();
}

void InputField::SetProposal(std::string text) {
    SetText(std::move(text));
    // SetText clears this mark, so it can only be set afterwards, and Show must run again to see
    // it.
    proposed_ = true;
    Show();
}

void InputField::SetSecret(bool secret) {
    secret_ = secret;
    Show();
}

bool InputField::OnPointer(const PointerEvent& event) {
    if (event.Action == PointerAction::Click && Answers()) Enter();
    return event.Action == PointerAction::Down || event.Action == PointerAction::Click;
}

void InputField::Enter() {
    if (typing_) return;
    // Must come before this field puts itself into typingField, because Leave in the other field
    // sets that to null.
    if (typingField) typingField->End();
    typingField = this;
    typing_ = true;
    cursor_ = text_.size();
    blink_ = 0;
    // The receiver holds a Ref and not a bare pointer, so that typing which comes in after the
    // field is gone is dropped.
    TheEngine().Input.StartTyping(Object().PageRect(), [field = Ref(this)](const TypedText& typed) {
        if (field) field->OnTyped(typed);
    });
    Show();
}

void InputField::Leave() {
    if (!typing_) return;
    typing_ = false;
    composition_.clear();
    typingField = nullptr;
    TheEngine().Input.StopTyping();
    if (!IsGone()) Show();
}

void InputField::End() {
    Leave();
    // Typing has stopped before the action runs, so it may enter this field again or another one.
    // The local copy keeps the running function alive if the action calls SetOnEnd.
    if (const auto action = onEnd_) RunStep("the end of typing", &Object(), [&] { action(text_); });
}

void InputField::OnStep(float seconds) {
    // room_ is the label's width at the last Show. Another width lets another part of the text
    // fit.
    if (const Label* label = TextLabel(); label && label->Object().Size().x != room_) Show();
    if (!typing_) return;
    const Rect area = Object().PageRect();
    for (const Touch& touch : TheEngine().Input.Touches())
        if (touch.Phase == TouchPhase::Began && !area.Contains(touch.Position)) return End();

    const bool wasShown = blink_ < kBlink;
    // Runs from 0 to 1 second: the cursor shows in the first half and hides in the second. Labels
    // are laid out again only when it passes from one half to the other.
    blink_ = blink_ + seconds < 2 * kBlink ? blink_ + seconds : 0;
    if (wasShown != (blink_ < kBlink)) Show();
}

void InputField::OnTyped(const TypedText& typed) {
    const std::string before = text_;
    // Input methods also tell that nothing is being composed, first of all when the keyboard opens.
    const bool isSomething = !typed.Text.empty() || !typed.Composition.empty() || !typed.Keys.empty();
    // An empty batch leaves the proposal standing. The first real one ends it: letters or an
    // erasing key clear the whole text, while Left or Home keeps it as ordinary text to edit.
    if (isSomething && std::exchange(proposed_, false)) {
        const auto erases = [](Key key) { return key == Key::Backspace || key == Key::Delete; };
        if (!typed.Text.empty() || !typed.Composition.empty() || std::ranges::any_of(typed.Keys, erases)) text_.clear(), cursor_ = 0;
    }
    composition_ = typed.Composition;
    // Letters go in before the keys that were pressed after them: "ab" with one Backspace leaves
    // "a".
    Insert(typed.Text);
    for (const Key key : typed.Keys) Press(key);
    blink_ = 0;
    Show();
    // The action may destroy this field, so self is asked before End touches it.
    const Ref<InputField> self = this;
    if (text_ != before) Report("a field's change", onChange_, text_);
    const auto ends = [](Key key) { return key == Key::Return || key == Key::Back; };
    if (self && std::any_of(typed.Keys.begin(), typed.Keys.end(), ends)) End();
}

void InputField::Press(Key key) {
    const size_t before = CharacterBefore(text_, cursor_), next = NextCharacter(text_, cursor_);
    switch (key) {
        // The exchange moves the cursor back and yields its old place, from which the byte count
        // comes. In "aé" with the cursor at 3, before is 1 and two bytes go. At 0 nothing is
        // erased.
        case Key::Backspace: text_.erase(before, std::exchange(cursor_, before) - before); break;
        case Key::Delete: text_.erase(cursor_, next - cursor_); break;
        case Key::Left: cursor_ = before; break;
        case Key::Right: cursor_ = next; break;
        case Key::Home: cursor_ = 0; break;
        case Key::End: cursor_ = text_.size(); break;
        default: break;
    }
}

void InputField::Insert(std::string_view letters) {
    // Negative when SetText brought in more than the limit; then nothing is added, but nothing is
    // cut either. With a limit of 5 and "abcd" in the field, "xyz" adds only "x".
    int room = limit_ - CountCharacters(text_);
    for (size_t at = 0, next = 0; at < letters.size() && room > 0; at = next) {
        next = NextCharacter(letters, at);
        if (static_cast<uint8_t>(letters[at]) < ' ') continue;
        --room;
        text_.insert(cursor_, letters.substr(at, next - at));
        cursor_ += next - at;
    }
}

Label* InputField::TextLabel() const {
    const SceneObject* child = Object().Child("Text");
    return child ? child->Get<Label>() : nullptr;
}

// A text too long for its label is shown around the cursor. A proposal that says what the placeholder says looks like it.
void InputField::Show() {
    SceneObject* placeholder = Object().Child("Placeholder");
    const Label* hint = placeholder ? placeholder->Get<Label>() : nullptr;
    const bool isHint = proposed_ && hint && hint->Text() == text_;
    if (placeholder) placeholder->SetShown(isHint || (text_.empty() && composition_.empty()));
    Label* label = TextLabel();
    if (!label) return;
    label->SetDrawn(!isHint);
    // What is being composed is shown at the cursor but is not yet part of text_.
    std::string before = text_.substr(0, cursor_) + composition_, after = text_.substr(cursor_);
    if (secret_) before = Dots(before), after = Dots(after);
    // First letters go from the front until what is before the cursor fits, then from the end
    // until the rest does, so the cursor stays in view. Dots are put in earlier, so that the
    // widths measured are those shown.
    const float room = room_ = label->Object().Size().x;
    while (!before.empty() && WidthOf(before, *label) > room) before.erase(0, NextCharacter(before, 0));
    while (!after.empty() && WidthOf(before + after, *label) > room) after.resize(CharacterBefore(after, after.size()));
    label->SetText(before + after);

    SceneObject* cursor = label->Object().Child("Cursor");
    if (!cursor && typing_) {
        cursor = &SceneObject::Create("Cursor", label->Object());
        cursor->SetSize({4, label->FontSize() * 1.2f});
        cursor->Add<Image>().SetTakesTouches(false);
    }
    if (!cursor) return;
    const float width = WidthOf(before + after, *label);
    // Where the aligned text begins. In a room of 200, a centred text 120 wide begins at 40; with
    // 50 of it before the cursor, the cursor goes to 92.
    const float left = label->Across() == TextAlign::Start ? 0 : label->Across() == TextAlign::Middle ? (room - width) / 2 : room - width;
    cursor->SetAnchors({0, 0.5f}, {0, 0.5f});
    cursor->SetAnchoredPosition({left + (isHint ? 0 : WidthOf(before, *label)) + 2, 0});
    cursor->SetShown(typing_ && blink_ < kBlink);
    cursor->Get<Image>()->SetColor(label->Color());
}

std::unique_ptr<Behaviour> InputField::Copy() const {
    auto copy = std::make_unique<InputField>(*this);
    copy->onChange_ = copy->onEnd_ = nullptr;
    // Input's receiver and typingField still mean the original. A copy that believed it was typing
    // would return from Enter at once.
    copy->typing_ = false;
    copy->composition_.clear();
    return copy;
}

}  // namespace sorvane
