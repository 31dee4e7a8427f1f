#pragma once

#include "engine/Geometry.h"
#include "foundation/Enumeration.h"

namespace sorvane {

SORVANE_ENUM(Orientation, Portrait, Landscape)

// The page that the game draws on, whatever the window's pixels. It is 1080 x 1920 units at the
// least; narrower screens make it higher, wider ones wider, up to 3 : 4. Positions anywhere in the
// engine are in these units, from the lower left corner of the page.
class Screen {
public:
    Vector2 Size() const { return size_; }
    // What no notch, camera or rounded corner covers.
    Rect SafeArea() const { return safeArea_; }
    sorvane::Orientation Orientation() const { return pixels_.x > pixels_.y ? Orientation::Landscape : Orientation::Portrait; }

    // The window tells its size and safe area in pixels, y up. Without a safe area all of it is safe.
    void SetPixels(Vector2 size, Rect safeArea = {});
    Vector2 Pixels() const { return pixels_; }
    // From the window's pixels, y down as they come, to the page.
    Vector2 FromPixels(Vector2 point) const;
    // Pixels a unit, and where the page's lower left corner lies, y up.
    float PixelsPerUnit() const { return scale_; }
    Vector2 Corner() const { return corner_; }

    // How many frames a second are drawn at the most.
    int FrameRate = 60;

private:
    Vector2 size_{1080, 1920}, pixels_{1080, 1920}, corner_;
    Rect safeArea_{0, 0, 1080, 1920};
    float scale_ = 1;
};

}  // namespace sorvane
