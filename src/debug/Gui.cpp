/*
 * Lets pages describe their widgets anew in each frame while the scene objects behind them live
 * on. Between Begin and End each call takes the next child of the current level by its position,
 * reuses it if the kind matches and builds it otherwise; End hides what wasn't asked for. Presses
 * and typing arrive through handlers that only note the widget's id in touched_, and the next call
 * for that widget takes the note and reports it. Each BeginRow needs its EndRow, or later widgets
 * land in the wrong parent.
 */
#include "debug/Gui.h"

#include <algorithm>

#include "engine/Button.h"
#include "engine/Engine.h"
#include "engine/Input.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Layouts.h"
#include "foundation/NumberText.h"
#include "model/MultiLanguageString.h"

namespace sorvane {

void Gui::Begin() { levels_ = {{column_}}; }

void Gui::End() {
    HideRest();
    levels_.clear();
}

// The row takes its own place in the level above before its level is opened.
void Gui::BeginRow() { levels_.push_back({Next("Row")}); }

void Gui::EndRow() {
    HideRest();
    levels_.pop_back();
}

// Children left over from a longer frame are hidden and not destroyed, so they can be used again
// when the page grows.
void Gui::HideRest() {
    const Level& level = levels_.back();
    for (int i = level.Next; i < level.Parent->ChildCount(); ++i) level.Parent->Child(i)->SetShown(false);
}

SceneObject& Gui::Next(const std::string& layout) {
    Level& level = levels_.back();
    const int index = level.Next++;
    // If the last frame had label, button, label and this one asks for two labels, the button at
    // index 1 doesn't fit. It and all children behind it are destroyed, and the second label is
    // built at the end, which is index 1 again.
    if (SceneObject* child = level.Parent->Child(index)) {
        if (child->Name() == layout) return child->SetShown(true), *child;
        while (SceneObject* other = level.Parent->Child(index)) other->Destroy();
    }
    SceneObject& made = TheEngine().Layouts.Load("Debug/" + layout)->Build(*level.Parent);
    // The name is what the comparison above checks in the next frame.
    made.SetName(layout);
    // The handlers run outside the drawing, so they leave only an id. As it is a set, two presses
    // before the next frame count as one.
    const auto touch = [this, id = made.InstanceId()] { touched_.insert(id); };
    if (auto* button = made.Get<sorvane::Button>()) button->SetOnClick(touch);
    if (auto* field = made.Get<InputField>()) field->SetOnChange([touch](const std::string&) { touch(); });
    return made;
}

void Gui::Label(const std::string& text) {
    auto& label = *Next("Label").Get<sorvane::Label>();
    label.SetTags(false);
    label.SetText(text);
}

void Gui::Line(const std::string& title) {
    const std::string run(67, '=');
    Next("Line").Find<sorvane::Label>()->SetText(run + title + run);
}

void Gui::TitleAndValueLabel(const std::string& label, const std::string& value) {
    BeginRow();
    Label(label);
    Label(value);
    EndRow();
}

void Gui::Space(int pixels) { Next("Space").SetHeight(static_cast<float>(pixels)); }

bool Gui::IsPressedBeside() const {
    return TheEngine().Input.ButtonPressed(0) && !column_->PageRect().Contains(TheEngine().Input.PointerPosition());
}

bool Gui::Button(const std::string& label) {
    SceneObject& button = Next("Button");
    button.Find<sorvane::Label>()->SetText(label);
    // Erasing reports a press exactly once. It goes by the object's id, so a changed label doesn't
    // lose it.
    return touched_.erase(button.InstanceId()) > 0;
}

// Returns the new value and keeps none itself, so the caller has to store it or the box falls back
// in the next frame.
bool Gui::Toggle(const std::string& title, bool value) { return Button((value ? "[x] " : "[ ] ") + title) ? !value : value; }

bool Gui::TextField(std::string& text) {
    SceneObject& object = Next("Field");
    auto& field = *object.Get<InputField>();
    // After typing, the field's text goes to the caller; otherwise the caller's text goes to the
    // field. Without this order, the old value would overwrite what was just typed.
    const bool isChanged = touched_.erase(object.InstanceId()) > 0;
    if (isChanged)
        text = field.Text();
    else if (field.Text() != text)
        field.SetText(text);
    return isChanged;
}

int Gui::TextField(int value, int minstringlength, int maxstringlength) {
    const std::string number = ToText(value);
    const std::string shown =
        std::string(static_cast<size_t>(std::max(0, minstringlength - static_cast<int>(number.size()))), '0') + number;
    std::string text = shown;
    if (!TextField(text)) return value;
    // An emptied field means 0, while text that is no number leaves the old value.
    if (text.empty()) return 0;
    // What is typed behind the number pushes its first digits out.
    const size_t most = static_cast<size_t>(maxstringlength);
    // With 7 shown as "0007" and a limit of 4, a 5 typed behind it gives "00075", which keeps its
    // last four digits and becomes 75. Typed in front it gives "50007", which keeps the first four
    // and becomes 5000.
    if (text.size() > most) text = text.starts_with(shown) ? text.substr(text.size() - most) : text.substr(0, most);
    return ParseInt(text).value_or(value);
}

bool Gui::LabelAndTextField(const std::string& label, std::string& text) {
    BeginRow();
    Label(label);
    const bool isChanged = TextField(text);
    EndRow();
    return isChanged;
}

int Gui::LabelAndTextField(const std::string& title, int value, int minstringlength, int maxstringlength) {
    BeginRow();
    Label(title);
    const int typed = TextField(value, minstringlength, maxstringlength);
    EndRow();
    return typed;
}

void Gui::LabelAndTextField_MultiLanguageString(const std::vector<LanguageE>& languages, MultiLanguageString& multiLanguageString) {
    for (const LanguageE language : languages) {
        const std::string* own = multiLanguageString.GetStringSource(language);
        std::string text = own ? *own : "";
        // Stored only after typing, so a language without a text is shown empty but doesn't
        // receive an empty string.
        if (LabelAndTextField(Name(language), text)) multiLanguageString.SetString(language, text);
    }
}

bool Gui::TextArea(std::string& text) {
    // Starts with one line, so an empty text still gets a field to type in.
    std::vector<std::string> lines(1);
    for (const char c : text) c == '\n' ? lines.emplace_back() : lines.back() += c;
    bool isChanged = false;
    // The |= calls TextField for every line. A short-circuiting or would skip the fields behind
    // the first changed one for that frame.
    for (std::string& line : lines) isChanged |= TextField(line);
    if (Button("New line")) {
        lines.emplace_back();
        isChanged = true;
    }
    if (!isChanged) return false;
    text = lines.front();
    for (size_t i = 1; i < lines.size(); ++i) text += "\n" + lines[i];
    return true;
}

bool Gui::LabelAndTextArea(const std::string& label, std::string& text) {
    Label(label);
    return TextArea(text);
}

int Gui::DropDown(const std::string& label, int selectedindex, const std::vector<std::string>& options) {
    BeginRow();
    Label(label);
    // The row is closed on this way out too, to keep the levels in balance.
    if (options.empty()) return EndRow(), -1;
    // Only the upper end is limited; a negative index stays and stands for no choice.
    int selected = std::min(selectedindex, static_cast<int>(options.size()) - 1);
    // This is the id of the row just begun, so it must be read before EndRow.
    const int64_t id = levels_.back().Parent->InstanceId();
    const bool isPressed = Button(selected < 0 ? "-" : options[static_cast<size_t>(selected)]);
    EndRow();
    // One id is remembered for the whole Gui, so opening a list closes the one before; 0 means
    // that none is open.
    if (isPressed) openDropDown_ = openDropDown_ == id ? 0 : id;
    if (openDropDown_ != id) return selected;
    for (int i = 0; i < static_cast<int>(options.size()); ++i)
        if (Button(options[static_cast<size_t>(i)])) {
            // The loop goes on after a choice, so the remaining options are still drawn in this
            // frame and the list folds up in the next.
            selected = i;
            openDropDown_ = 0;
        }
    return selected;
}

}  // namespace sorvane
