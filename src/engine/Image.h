#pragma once

#include <array>
#include <optional>

#include "engine/Sprite.h"
#include "engine/Widget.h"
#include "foundation/Enumeration.h"

namespace sorvane {

// How an image shows a part of itself.
SORVANE_ENUM(FillDirection, FromLeft, FromRight, FromBottom, FromTop, Clockwise)

// A sprite over the whole rectangle; without one, a plain area of its colour.
class Image : public Widget {
public:
    Image() : Widget(true) {}

    const Ref<sorvane::Sprite>& Sprite() const { return sprite_; }
    void SetSprite(Ref<sorvane::Sprite> sprite);
    // Without a sprite it shows nothing, in place of a plain area.
    void SetNeedsSprite(bool needs);
    // Takes the sprite's own size.
    void SetNativeSize();
    // In place of the sprite's own border, in its pixels: corners keep their size and the rest stretches.
    void SetFrame(float left, float top, float right, float bottom);
    // Keeps the sprite's proportions inside the rectangle.
    void SetKeepsAspect(bool keeps);

    // The part 0..1 that shows.
    float Fill() const { return fill_; }
    void SetFill(float part);
    void SetFillDirection(FillDirection direction);

    // From 0 to 3: instead of the sprite, a softened copy of what lies beneath, in this colour; at 0, nothing.
    float Blur() const { return blur_.value_or(0); }
    void SetBlur(float strength);
    // Adds its light to what lies beneath.
    void SetGlows(bool glows);

    float PreferredWidth() const override;
    float PreferredHeight(float width) const override;
    void Paint(Painter& painter) const override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<Image>(*this); }

private:
    // Where the sprite stands in the rectangle.
    Rect Area() const;
    void PaintPart(Painter& painter) const;
    void PaintFrame(Painter& painter, const Rect& area, const std::array<float, 4>& border) const;
    void PaintClock(Painter& painter, const Rect& area) const;

    Ref<sorvane::Sprite> sprite_;
    std::optional<std::array<float, 4>> frame_;
    float fill_ = 1;
    std::optional<float> blur_;
    FillDirection direction_ = FillDirection::FromLeft;
    bool keepsAspect_ = false, needsSprite_ = false, glows_ = false;
};

// Shows a picture that is made while the game runs: what a camera sees, or one from the web. Taps on
// what a camera sees go to the objects there.
class RawImage : public Widget {
public:
    RawImage() : Widget(true) {}

    const Ref<Sprite>& Texture() const { return texture_; }
    void SetTexture(Ref<Sprite> texture);

    void Paint(Painter& painter) const override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<RawImage>(*this); }

private:
    Ref<Sprite> texture_;
};

}  // namespace sorvane
