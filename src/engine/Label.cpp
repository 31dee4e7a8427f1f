#include "engine/Label.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/Painter.h"
#include "engine/SceneObject.h"
#include "engine/TextLayout.h"

namespace sorvane {

namespace {

constexpr float kUnlimited = std::numeric_limits<float>::infinity();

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
void Label::SetAlike(bool alike) {
    if (Change(alike_, alike)) TextChanged();
}
void Label::SetTags(bool tags) {
    if (Change(tags_, tags)) TextChanged();
}

void Label::SetAlign(TextAlign across, TextAlign up) {
    if (Change(across_, across)) lines_.reset();
    up_ = up;
    Changed();
}

void Label::TextChanged() {
    lines_.reset();
    ownSize_ = 0;
    SizeChanged();
}

// A little more than the text measures, so that it still fits when it gets exactly this width.
float Label::PreferredWidth() const { return text_.empty() ? 0 : LayOut({kUnlimited, kUnlimited}, fontSize_).Size.x + 0.1f; }
float Label::PreferredHeight(float width) const { return text_.empty() ? 0 : LayOut({width, kUnlimited}, fontSize_).Size.y; }

const TextLayout& Label::Lines() const { return LayOut(Object().Size(), alike_ ? SizeInRow() : fontSize_); }

const TextLayout& Label::LayOut(Vector2 room, float largest) const {
    if (!wrapping_ && !shrinks_) room = {kUnlimited, kUnlimited};
    if (!shrinks_) room.y = kUnlimited;
    if (!lines_ || linesRoom_ != room || linesSize_ != largest) {
        lines_ = Fit(room, largest, alike_ ? largest : largest / 2).Lines;
        linesRoom_ = room;
        linesSize_ = largest;
    }
    return *lines_;
}

void Label::AddAlike(const SceneObject& around, int depth, std::vector<const Label*>& row) {
    if (depth > 0) {
        for (const SceneObject* part : around.Children()) AddAlike(*part, depth - 1, row);
    } else if (const auto* label = around.Get<Label>(); label && label->alike_) {
        row.push_back(label);
    }
}

// Whichever of them is marked by larger letters, the size stays.
float Label::SizeInRow() const {
    std::vector<const Label*> row;
    int depth = 0;
    for (const SceneObject* around = Object().Parent(); depth < 3 && row.size() < 2; around = around->Parent()) {
        row.clear();
        AddAlike(*around, ++depth, row);
    }
    float largest = fontSize_;
    for (const Label* label : row) largest = std::max(largest, label->fontSize_);
    float size = largest;
    for (const Label* label : row) {
        const Vector2 room = label->Object().Size();
        if (label->ownSize_ == 0 || label->ownRoom_ != room || label->ownLargest_ != largest) {
            label->ownSize_ = label->Fit(room, largest, largest / 2).Size;
            label->ownRoom_ = room;
            label->ownLargest_ = largest;
        }
        size = std::min(size, label->ownSize_);
    }
    return std::min(size, fontSize_);
}

Label::Fitted Label::Fit(Vector2 room, float largest, float smallest) const {
    const auto fits = [&](const TextLayout& lines) { return lines.Size.x <= room.x && lines.Size.y <= room.y; };
    const bool isEven = across_ == TextAlign::Middle;
    const auto shrink = [&](float width) {
        float size = largest;
        TextLayout lines = LayOutText(text_, {size, bold_, tags_, width, isEven});
        while (!fits(lines) && size > smallest) {
            size *= 0.94f;
            lines = LayOutText(text_, {size, bold_, tags_, width, isEven});
        }
        return std::pair(std::move(lines), size);
    };
    auto [lines, size] = shrink(wrapping_ ? room.x : kUnlimited);
    // What must shrink anyway stays on one line where its letters are nearly as large there.
    if (wrapping_ && size < largest)
        if (auto [line, itsSize] = shrink(kUnlimited); fits(line) && itsSize >= size * 0.85f) lines = std::move(line), size = itsSize;
    return {std::make_shared<TextLayout>(std::move(lines)), size};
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
