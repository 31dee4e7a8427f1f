#pragma once

#include <memory>
#include <span>
#include <string_view>

#include "engine/Display.h"
#include "engine/Geometry.h"
#include "engine/Picture.h"
#include "foundation/Color.h"

struct SDL_Renderer;

namespace sorvane {

class Sprite;

// Draws the page in few large batches through SDL's renderer: into a window, or into a picture.
// Widgets paint themselves with it.
class Painter : public Display {
public:
    // Without a renderer it draws in memory, for tests and for layouts written as a picture.
    explicit Painter(SDL_Renderer* renderer = nullptr);
    ~Painter() override;

    void Draw(SceneObject& page) override;
    // What was drawn last.
    Picture Capture() const;

    // --- for widgets, in units as seen from their object's pivot ---
    // A part of the sprite, given 0..1 from its upper left, over a rectangle.
    void DrawSprite(const Sprite& sprite, const Rect& part, const Rect& area, const Color& color);
    void DrawArea(const Rect& area, const Color& color);
    // Three corners a triangle.
    struct Corner {
        Vector2 Position;
        Vector2 Texture;
        sorvane::Color Color;
    };
    void DrawTriangles(const Sprite* sprite, std::span<const Corner> corners);
    void DrawBackdrop(const Rect& area, float blur, const Color& color);
    void DrawLabel(const class Label& label, const Rect& area, const class Outline* outline);

private:
    struct Batches;
    std::unique_ptr<Batches> batches_;
};

}  // namespace sorvane
