/*
 * Paints a sprite or a plain area into the rectangle of its object, whole or in part. The setters
 * store how it shall look and report the change; Paint reads that later and picks one way: a
 * backdrop once a blur was set, else clock triangles, nine stretched parts or a single piece. On
 * the page y goes up while in the sprite it goes down, so each way turns it over.
 */
#include "engine/Image.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/Painter.h"
#include "engine/SceneObject.h"

namespace sorvane {

void Image::SetSprite(Ref<sorvane::Sprite> sprite) {
    // The size wanted by the layout comes from the sprite, so only another sprite reports a new
    // size.
    if (sprite.Get() == sprite_.Get()) return;
    sprite_ = std::move(sprite);
    SizeChanged();
}

void Image::SetNeedsSprite(bool needs) {
    needsSprite_ = needs;
    Changed();
}

void Image::SetNativeSize() {
    if (sprite_) Object().SetSize(sprite_->Size());
}

void Image::SetFrame(float left, float top, float right, float bottom) {
    // Four zeros count too: they switch off the sprite's own border.
    frame_ = {left, top, right, bottom};
    Changed();
}

void Image::SetKeepsAspect(bool keeps) {
    keepsAspect_ = keeps;
    Changed();
}

void Image::SetFill(float part) {
    // Clamped before the comparison, so that 1.5 on a full image changes nothing.
    part = std::clamp(part, 0.0f, 1.0f);
    if (part == fill_) return;
    fill_ = part;
    Changed();
}

void Image::SetFillDirection(FillDirection direction) {
    direction_ = direction;
    Changed();
}

void Image::SetBlur(float strength) {
    // An unset blur equals no number, so a first 0 is stored as well and hides the image.
    if (strength == blur_) return;
    blur_ = strength;
    Changed();
}

float Image::PreferredWidth() const { return sprite_ ? sprite_->Size().x : Widget::PreferredWidth(); }

float Image::PreferredHeight(float width) const {
    if (!sprite_) return Widget::PreferredHeight(width);
    // A sprite of 200 by 100 at width 300 wants 100 * 300 / 200 = 150.
    return keepsAspect_ && sprite_->Size().x > 0 ? sprite_->Size().y * width / sprite_->Size().x : sprite_->Size().y;
}

Rect Image::Area() const {
    const Rect area = Object().LocalRect();
    if (!keepsAspect_ || !sprite_ || sprite_->Size().x <= 0 || sprite_->Size().y <= 0) return area;
    const Vector2 size = sprite_->Size();
    // The smaller ratio fits both ways: 200 by 100 in 300 by 300 takes min(1.5, 3) and leaves 75
    // above and below.
    const Vector2 fitted = size * std::min(area.width / size.x, area.height / size.y);
    return {area.x + (area.width - fitted.x) / 2, area.y + (area.height - fitted.y) / 2, fitted.x, fitted.y};
}

void Image::SetGlows(bool glows) {
    glows_ = glows;
    Changed();
}

void Image::Paint(Painter& painter) const {
    if (blur_) {
        if (*blur_ > 0) painter.DrawBackdrop(Object().LocalRect(), *blur_, Color());
        return;
    }
    painter.SetGlows(glows_);
    PaintPart(painter);
    // Reset here because PaintPart returns from several places and the painter goes on to other
    // widgets.
    painter.SetGlows(false);
}

void Image::PaintPart(Painter& painter) const {
    if (!sprite_ && needsSprite_) return;
    Rect area = Area();
    if (fill_ <= 0 || area.width <= 0 || area.height <= 0) return;
    // Comes before the border: while the clock is partly filled, a framed sprite is stretched
    // whole.
    if (fill_ < 1 && direction_ == FillDirection::Clockwise) return PaintClock(painter, area);
    if (sprite_)
        if (const auto& border = frame_ ? *frame_ : sprite_->Border(); border != std::array<float, 4>{})
            return PaintFrame(painter, area, border);

    Rect part{0, 0, 1, 1};
    switch (direction_) {
        case FillDirection::FromRight: part.x = 1 - fill_; [[fallthrough]];
        case FillDirection::FromLeft: part.width = fill_; break;
        case FillDirection::FromBottom: part.y = 1 - fill_; [[fallthrough]];
        case FillDirection::FromTop: part.height = fill_; break;
        default: break;
    }
    // FromBottom at 0.25 has part.y 0.75 and height 0.25, so the area starts at its lower edge.
    area = {area.x + part.x * area.width, area.y + (1 - part.y - part.height) * area.height, area.width * part.width,
            area.height * part.height};
    if (sprite_)
        painter.DrawSprite(*sprite_, part, area, Color());
    else
        painter.DrawArea(area, Color());
}

// Nine parts. A frame that is only partly filled is as long as that part, but never too short for its corners.
void Image::PaintFrame(Painter& painter, const Rect& whole, const std::array<float, 4>& border) const {
    const auto& [left, top, right, bottom] = border;
    Rect area = whole;
    // At fill 0.1, a length of 200 with corners of 60 together gives max(20, 60) = 60.
    const auto filled = [this](float length, float corners) { return std::max(length * fill_, std::min(length, corners)); };
    if (direction_ == FillDirection::FromLeft || direction_ == FillDirection::FromRight) area.width = filled(area.width, left + right);
    if (direction_ == FillDirection::FromTop || direction_ == FillDirection::FromBottom) area.height = filled(area.height, top + bottom);
    // The edge where the fill begins stays in place.
    if (direction_ == FillDirection::FromRight) area.x += whole.width - area.width;
    if (direction_ == FillDirection::FromTop) area.y += whole.height - area.height;

    const Vector2 size = sprite_->Size();
    // Corners of 30 and 30 in a width of 40 shrink to 2/3, by the same factor both ways. The 1
    // avoids a division by zero without a border.
    const float narrow = std::min({1.0f, area.width / std::max(left + right, 1.0f), area.height / std::max(top + bottom, 1.0f)});
    // From and to, on the page and in the sprite. The middle is at least one pixel of it, also where the border takes all.
    struct Strip {
        float From, To, SpriteFrom, SpriteTo;
    };
    const auto strips = [narrow](float length, float first, float last, float pixels) {
        // With 30 and 30 of 60 pixels the middle starts at 29 and ends at 30.
        const float middle = std::min(first, pixels - last - 1);
        return std::array{Strip{0, first * narrow, 0, first / pixels},
                          Strip{first * narrow, length - last * narrow, middle / pixels, std::max(middle + 1, pixels - last) / pixels},
                          Strip{length - last * narrow, length, 1 - last / pixels, 1}};
    };
    for (const Strip& row : strips(area.height, top, bottom, size.y))  // downwards
        for (const Strip& column : strips(area.width, left, right, size.x)) {
            const float width = column.To - column.From, height = row.To - row.From;
            // Sides without a border, and a middle squeezed out by the corners, have no size.
            if (width <= 0 || height <= 0) continue;
            painter.DrawSprite(*sprite_,
                               {column.SpriteFrom, row.SpriteFrom, column.SpriteTo - column.SpriteFrom, row.SpriteTo - row.SpriteFrom},
                               {area.x + column.From, area.y + area.height - row.To, width, height}, Color());
        }
}

// Triangles around the middle, clockwise from the top, up to the point where the fill ends.
void Image::PaintClock(Painter& painter, const Rect& area) const {
    const float end = fill_ * 2 * std::numbers::pi_v<float>;
    const auto corner = [&](float angle) {
        // Stretches the direction to the edge of a unit square: at 45 degrees both parts become
        // 0.5, its corner.
        const float x = std::sin(angle), y = std::cos(angle), reach = 0.5f / std::max(std::abs(x), std::abs(y));
        return Painter::Corner{{area.Center().x + x * reach * area.width, area.Center().y + y * reach * area.height},
                               {0.5f + x * reach, 0.5f - y * reach},
                               Color()};
    };
    const Painter::Corner middle{area.Center(), {0.5f, 0.5f}, Color()};
    std::vector<Painter::Corner> corners;
    constexpr float eighth = std::numbers::pi_v<float> / 4;
    // Steps of 45 degrees meet every corner, so the outer sides stay straight. Fill 0.3 ends at
    // 108 degrees, with a last step of 18.
    for (float angle = 0; angle < end; angle += eighth)
        corners.insert(corners.end(), {middle, corner(angle), corner(std::min(angle + eighth, end))});
    painter.DrawTriangles(sprite_, corners);
}

void RawImage::SetTexture(Ref<Sprite> texture) {
    texture_ = std::move(texture);
    Changed();
}

void RawImage::Paint(Painter& painter) const {
    // Without a texture nothing shows, not even a plain area.
    if (texture_) painter.DrawSprite(*texture_, {0, 0, 1, 1}, Object().LocalRect(), Color());
}

}  // namespace sorvane
