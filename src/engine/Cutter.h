#pragma once

#include <span>
#include <vector>

#include "engine/Mask.h"
#include "engine/Painter.h"

namespace sorvane {

// Cuts what is drawn down to the masks around it, and fades it towards their soft edges. Everything
// here is in pixels of the picture that is drawn into.
class Cutter {
public:
    // Fades pixel by pixel: SDL draws triangles of changing colour in memory only roughly, but rectangles exactly.
    void SetInSteps(bool inSteps) { inSteps_ = inSteps; }
    // Only what lies in this rectangle is seen at all.
    void Start(const Rect& area);
    // Counts until it is removed again, in reverse order.
    void Add(const Transform& toPixels, const Rect& area, const MaskSoftness& softness);
    void Remove();

    // What may be seen at all, and what is seen as it is.
    const Rect& Seen() const { return levels_.back().Seen; }
    bool Hides(const Rect& box) const;
    bool Keeps(const Rect& box) const;
    // Whether a shape of this size leaves nothing of the picture in sight.
    bool IsAllBehind(const Rect& box) const;

    // What remains of a convex shape: pieces of some corners each, one after another.
    using Shape = std::vector<Painter::Corner>;
    const std::vector<Shape>& Cut(std::span<const Painter::Corner> corners);

private:
    struct Level {
        Rect Seen, Whole;
        size_t Edges;  // how many count
    };
    // The distance from an edge is 0 on it, and 1 where a soft edge ends.
    struct Edge {
        Vector2 Normal;
        float Offset;
        bool IsSoft;

        float Distance(Vector2 point) const { return Normal.x * point.x + Normal.y * point.y + Offset; }
    };

    std::vector<Level> levels_;
    std::vector<Edge> edges_;
    std::vector<Shape> pieces_, next_;
    bool inSteps_ = false;
};

}  // namespace sorvane
