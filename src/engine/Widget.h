#pragma once

#include "engine/Behaviour.h"
#include "engine/Geometry.h"
#include "foundation/Color.h"

namespace sorvane {

class Painter;

// What is painted: labels, pictures, effects. An object carries at most one.
class Widget : public Behaviour {
public:
    // A widget that is not drawn keeps its place in the layout and takes no touches.
    bool Drawn() const { return drawn_; }
    void SetDrawn(bool drawn);
    sorvane::Color Color() const { return color_; }
    void SetColor(const sorvane::Color& color);
    void SetAlpha(float alpha);
    // Whether a finger lands on it or falls through to what lies below.
    bool TakesTouches() const { return takesTouches_; }
    void SetTakesTouches(bool takes) { takesTouches_ = takes; }

    // The size it would like: the width first, then the height at the width it got.
    virtual float PreferredWidth() const;
    virtual float PreferredHeight(float width) const;

    // In units as seen from the object's pivot; colour and opacity of all above are the painter's.
    virtual void Paint(Painter& painter) const;

    Widget* AsWidget() override { return this; }

protected:
    explicit Widget(bool takesTouches) : takesTouches_(takesTouches) {}
    // Its preferred size changed, and its look.
    void SizeChanged() const;

private:
    sorvane::Color color_{1, 1, 1, 1};
    bool drawn_ = true, takesTouches_;
};

}  // namespace sorvane
