#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/SceneObject.h"

namespace sorvane {

enum class LanguageE : int32_t;
struct MultiLanguageString;

// Widgets that a page asks for anew in every frame, and that answer at once:
//
//     gui.Begin();
//     if (gui.Button("Again")) Repeat();
//     gui.End();
//
// The objects behind them stay for as long as the page asks for the same ones in the same order.
class Gui {
public:
    // They stand one below the other in this column.
    explicit Gui(SceneObject& column) : column_(column) {}

    void Begin();
    void End();
    void BeginRow();
    void EndRow();

    void Label(const std::string& text);
    // A heading.
    void Line(const std::string& title);
    void TitleAndValueLabel(const std::string& label, const std::string& value);
    void Space(int pixels);
    // Whether it was pressed since the last frame.
    bool Button(const std::string& label);
    // The new state.
    bool Toggle(const std::string& title, bool value);
    // Whether the player changed the text.
    bool TextField(std::string& text);
    // A whole number with leading zeros. What is no number leaves it as it was; an empty text gives 0.
    int TextField(int value, int minstringlength = 1, int maxstringlength = 10);
    bool LabelAndTextField(const std::string& label, std::string& text);
    int LabelAndTextField(const std::string& title, int value, int minstringlength = 1, int maxstringlength = 10);
    // A field for each language.
    void LabelAndTextField_MultiLanguageString(const std::vector<LanguageE>& languages, MultiLanguageString& multiLanguageString);
    // A field for each line.
    bool TextArea(std::string& text);
    bool LabelAndTextArea(const std::string& label, std::string& text);
    // The chosen option; the last for a number past the end, -1 when there are none.
    int DropDown(const std::string& label, int selectedindex, const std::vector<std::string>& options);

    // A finger came down on none of these widgets.
    bool IsPressedBeside() const;

private:
    // The next widget, from content/layouts/Debug/.
    SceneObject& Next(const std::string& layout);
    void HideRest();

    struct Level {
        Ref<SceneObject> Parent;
        int Next = 0;
    };
    Ref<SceneObject> column_;
    std::vector<Level> levels_;
    std::set<int64_t> touched_;  // objects that the player pressed or typed into
    int64_t openDropDown_ = 0;
};

}  // namespace sorvane
