#pragma once

#include <string>

#include "engine/Widget.h"
#include "foundation/Enumeration.h"

namespace sorvane {

// Where a text stands in its rectangle, across and up.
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
    void SetAlign(TextAlign across, TextAlign up);
    // Off: one line for each line of the text, however long.
    void SetWrapping(bool wrapping);

    float PreferredWidth() const override;
    float PreferredHeight(float width) const override;
    void Paint(Painter& painter) const override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<Label>(*this); }

private:
    std::string text_;
    float fontSize_ = 40;
    bool bold_ = false, wrapping_ = true;
    TextAlign across_ = TextAlign::Middle, up_ = TextAlign::Middle;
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
