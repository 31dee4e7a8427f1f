#pragma once

#include <memory>
#include <span>

#include "engine/Display.h"
#include "engine/Geometry.h"
#include "engine/Picture.h"
#include "foundation/Color.h"

struct SDL_Renderer;

namespace sorvane {

class Label;
class Outline;
class Sprite;

// Draws the page in few large batches through SDL's renderer: into a window, or into a picture.
// Widgets paint themselves with it.
class Painter : public Display {
public:
    // Without a renderer it draws in memory, for tests and for layouts written as a picture.
    explicit Painter(SDL_Renderer* renderer = nullptr);
    ~Painter() override;

    void Draw(SceneObject& page) override;
    double Calm() const override;
    float BreathingSteps(bool isTouched) const override;
    // The window has lost its last picture.
    void DrawAnew();
    // The page as it was drawn last.
    Picture Capture();

    // --- for widgets, in units as seen from their object's pivot ---
    // A part of the sprite, given 0..1 from its upper left, over a rectangle.
    void DrawSprite(Sprite& sprite, const Rect& part, const Rect& area, const Color& color);
    void DrawArea(const Rect& area, const Color& color);
    // Three corners a triangle.
    struct Corner {
        Vector2 Position;
        Vector2 Texture;
        sorvane::Color Color;
    };
    void DrawTriangles(Sprite* sprite, std::span<const Corner> corners);
    // What is drawn from here on adds its light to what lies beneath, or covers it again.
    void SetGlows(bool glows);
    // What was drawn so far, softened: a blur from 0 to 3.
    void DrawBackdrop(const Rect& area, float blur, const Color& color);
    void DrawLabel(const Label& label, const Rect& area, const Outline* outline);

private:
    struct Parts;
    std::unique_ptr<Parts> parts_;
};

}  // namespace sorvane
