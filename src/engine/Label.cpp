/*
 * Keeps a text with its look and lays it out only when somebody asks for lines or sizes. A setter
 * that really changes something drops the stored layout and reports the change. LayOut stores a
 * single layout together with the room it was made for, and Fit finds the letter size for it.
 * Preferred sizes and Lines share that one store, so a reference from Lines may not outlive the
 * next question or change.
 */
#include "engine/Label.h"

#include <algorithm>

#include "engine/Painter.h"
#include "engine/SceneObject.h"
#include "engine/TextLayout.h"

namespace sorvane {

namespace {

constexpr float kUnlimited = std::numeric_limits<float>::infinity();

// Tells whether the value differed. Setting the same again costs no layout, which matters to an
// input field that sets its text at each blink.
template <class T>
bool Change(T& value, const T& to) {
    if (value == to) return false;
    value = to;
    return true;
}

}  // namespace

void Label::SetText(std::string text) {
    if (Change(text_, text)) TextChanged();
}
void Label::SetFontSize(float size) {
    if (Change(fontSize_, size)) TextChanged();
}
void Label::SetBold(bool bold) {
    if (Change(bold_, bold)) TextChanged();
}
void Label::SetWrapping(bool wrapping) {
    if (Change(wrapping_, wrapping)) TextChanged();
}
void Label::SetShrinks(bool shrinks) {
    if (Change(shrinks_, shrinks)) TextChanged();
}
void Label::SetTags(bool tags) {
    if (Change(tags_, tags)) TextChanged();
}

void Label::SetAlign(TextAlign across, TextAlign up) {
    // Only the alignment across enters the layout, through isEven in Fit. Moving the text up or
    // down leaves the lines as they are.
    if (Change(across_, across)) lines_.reset();
    up_ = up;
    Changed();
}

void Label::TextChanged() {
    lines_.reset();
    SizeChanged();
}

// A little more than the text measures, so that it still fits when it gets exactly this width.
float Label::PreferredWidth() const { return text_.empty() ? 0 : LayOut({kUnlimited, kUnlimited}).Size.x + 0.1f; }
float Label::PreferredHeight(float width) const { return text_.empty() ? 0 : LayOut({width, kUnlimited}).Size.y; }

const TextLayout& Label::Lines() const { return LayOut(Object().Size()); }

// Measures afresh without touching the stored layout. A label that does not shrink answers with
// the size it was given.
float Label::SizeFrom(float largest) const { return shrinks_ ? Fit(Object().Size(), largest).second : largest; }

void Label::SetLargest(float size) {
    if (!Change(largest_, size)) return;
    // Preferred sizes are worked out for unlimited height, where largest_ is ignored, so they stay
    // as they were.
    lines_.reset();
    Changed();
}

const TextLayout& Label::LayOut(Vector2 room) const {
    // A measure that cannot alter the result becomes infinite, so that a change in it does not
    // discard the stored layout.
    if (!wrapping_ && !shrinks_) room = {kUnlimited, kUnlimited};
    if (!shrinks_) room.y = kUnlimited;
    if (!lines_ || linesRoom_ != room) {
        // What it would like depends on nobody else.
        const float largest = room.y < kUnlimited ? std::min(fontSize_, largest_) : fontSize_;
        lines_ = std::make_shared<TextLayout>(Fit(room, largest).first);
        linesRoom_ = room;
    }
    return *lines_;
}

std::pair<TextLayout, float> Label::Fit(Vector2 room, float largest) const {
    const auto fits = [&](const TextLayout& lines) { return lines.Size.x <= room.x && lines.Size.y <= room.y; };
    const bool isEven = across_ == TextAlign::Middle;
    // Tries sizes 6 percent apart until the text fits or the size is no more than half of
    // fontSize_. The last step may go a little below: 40 ends at about 19. What comes back may
    // still be too large for the room.
    const auto shrink = [&](float width) {
        float size = largest;
        TextLayout lines = LayOutText(text_, {size, bold_, tags_, width, isEven});
        while (!fits(lines) && size > fontSize_ / 2) {
            size *= 0.94f;
            lines = LayOutText(text_, {size, bold_, tags_, width, isEven});
        }
        return std::pair(std::move(lines), size);
    };
    // If the wrapped text had to shrink to 24, one line is preferred where it fits at 20.4 or
    // more.
    auto [lines, size] = shrink(wrapping_ ? room.x : kUnlimited);
    // What must shrink anyway stays on one line where its letters are nearly as large there.
    if (wrapping_ && size < largest)
        if (auto [line, itsSize] = shrink(kUnlimited); fits(line) && itsSize >= size * 0.85f) lines = std::move(line), size = itsSize;
    return {std::move(lines), size};
}

void Label::Paint(Painter& painter) const {
    if (!text_.empty() && Color().a > 0) painter.DrawLabel(*this, Object().LocalRect(), Object().Get<Outline>());
}

void Outline::SetEnabled(bool enabled) {
    enabled_ = enabled;
    Changed();
}

void Outline::SetColor(const sorvane::Color& color) {
    color_ = color;
    Changed();
}

}  // namespace sorvane
