#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Widget.h"
#include "foundation/Enumeration.h"

namespace sorvane {

struct TextLayout;

// Where a text stands in its rectangle: across from the left, up and down from the top.
SORVANE_ENUM(TextAlign, Start, Middle, End)

// A text in Chinese or Latin letters, wrapped to its rectangle. It understands the tags <b>,
// <color=red>, <color=#RRGGBBAA> and <size=50>, each closed by its own end tag.
class Label : public Widget {
public:
    Label() : Widget(false) {}

    const std::string& Text() const { return text_; }
    void SetText(std::string text);
    float FontSize() const { return fontSize_; }
    void SetFontSize(float size);
    bool Bold() const { return bold_; }
    void SetBold(bool bold);
    TextAlign Across() const { return across_; }
    TextAlign Up() const { return up_; }
    void SetAlign(TextAlign across, TextAlign up);
    // Off: one line for each line of the text, however long.
    void SetWrapping(bool wrapping);
    // A text too long for its rectangle is set smaller, down to half.
    void SetShrinks(bool shrinks);
    // One of a row, each in a place of its own: all are set as small as the longest text needs.
    void SetAlike(bool alike);
    // Off: tags are letters like any others, as in what a player typed.
    void SetTags(bool tags);

    float PreferredWidth() const override;
    float PreferredHeight(float width) const override;
    void Paint(Painter& painter) const override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<Label>(*this); }

    // The text as it stands in the rectangle now.
    const TextLayout& Lines() const;

private:
    struct Fitted {
        std::shared_ptr<const TextLayout> Lines;
        float Size = 0;
    };
    Fitted Fit(Vector2 room, float largest, float smallest) const;
    const TextLayout& LayOut(Vector2 room, float largest) const;
    // Those of its kind that lie as deep as itself below what holds the row.
    static void AddAlike(const SceneObject& around, int depth, std::vector<const Label*>& row);
    float SizeInRow() const;
    void TextChanged();

    std::string text_;
    float fontSize_ = 40;
    bool bold_ = false, wrapping_ = true, shrinks_ = false, tags_ = true, alike_ = false;
    TextAlign across_ = TextAlign::Middle, up_ = TextAlign::Middle;
    // What was laid out last, for how much room, and from which size on.
    mutable std::shared_ptr<const TextLayout> lines_;
    mutable Vector2 linesRoom_;
    mutable float linesSize_ = 0;
    // The same for the size that it needs among those of its row.
    mutable float ownSize_ = 0, ownLargest_ = 0;
    mutable Vector2 ownRoom_;
};

// Draws a rim around the letters of the label on the same object.
class Outline : public Behaviour {
public:
    bool Enabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    sorvane::Color Color() const { return color_; }
    void SetColor(const sorvane::Color& color);

    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<Outline>(*this); }

private:
    sorvane::Color color_{0, 0, 0, 1};
    bool enabled_ = true;
};

}  // namespace sorvane
