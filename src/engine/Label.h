#pragma once

#include <limits>
#include <memory>
#include <string>
#include <utility>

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
    // Off: tags are letters like any others, as in what a player typed.
    void SetTags(bool tags);

    float PreferredWidth() const override;
    float PreferredHeight(float width) const override;
    void Paint(Painter& painter) const override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<Label>(*this); }

    // The text as it stands in the rectangle now.
    const TextLayout& Lines() const;
    // Of a text among others that have its size: what this one would shrink to from there, and how large all may be.
    float SizeFrom(float largest) const;
    void SetLargest(float size);

private:
    // With its size: this one, or what it shrinks to.
    std::pair<TextLayout, float> Fit(Vector2 room, float largest) const;
    const TextLayout& LayOut(Vector2 room) const;
    void TextChanged();

    std::string text_;
    float fontSize_ = 40, largest_ = std::numeric_limits<float>::infinity();
    bool bold_ = false, wrapping_ = true, shrinks_ = false, tags_ = true;
    TextAlign across_ = TextAlign::Middle, up_ = TextAlign::Middle;
    // What was laid out last, and for how much room.
    mutable std::shared_ptr<const TextLayout> lines_;
    mutable Vector2 linesRoom_;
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
