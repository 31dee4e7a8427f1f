/*
 * Clips convex shapes to a stack of masks and lowers their alpha towards soft edges. Start lays
 * the bottom level and has to come first, since the other methods read the levels. Add pushes a
 * level with up to four edges, and Remove takes both off again. Cut sends the pieces through the
 * edges one by one, so what one edge leaves is the input of the next. Its result lives in a buffer
 * of the cutter and lasts until the next Cut.
 */
#include "engine/Cutter.h"

#include <algorithm>
#include <cmath>

#include "engine/Easing.h"

namespace sorvane {

namespace {

Painter::Corner Between(const Painter::Corner& a, const Painter::Corner& b, float part) {
    return {Between(a.Position, b.Position, part), Between(a.Texture, b.Texture, part), Between(a.Color, b.Color, part)};
}

// The part of a shape where the distance is above zero.
template <class Distance>
Cutter::Shape Above(const Cutter::Shape& shape, Distance distance) {
    // A corner at distance 0 is kept as it is, and a crossing is added only between strictly
    // opposite signs, so a corner on the line is not doubled. From 3 to -1 the crossing lies at 3
    // / (3 + 1), three quarters of the way.
    Cutter::Shape part;
    for (size_t i = 0; i < shape.size(); ++i) {
        const Painter::Corner &here = shape[i], &next = shape[(i + 1) % shape.size()];
        const float from = distance(here.Position), to = distance(next.Position);
        if (from >= 0) part.push_back(here);
        if ((from > 0 && to < 0) || (from < 0 && to > 0)) part.push_back(Between(here, next, from / (from - to)));
    }
    return part;
}

}  // namespace

void Cutter::Start(const Rect& area) {
    edges_.clear();
    constexpr float far = 1e6f;
    // Whole starts far larger than any picture, so that the first upright hard mask sets it to its
    // own box.
    levels_.assign(1, {area, {-far, -far, 2 * far, 2 * far}, 0});
}

void Cutter::Add(const Transform& toPixels, const Rect& area, const MaskSoftness& softness) {
    Vector2 corners[] = {toPixels({area.x, area.y}), toPixels({area.x + area.width, area.y}),
                         toPixels({area.x + area.width, area.y + area.height}), toPixels({area.x, area.y + area.height})};
    // Cut between whole pixels, a letter keeps its shape.
    const bool upright = toPixels.IsUpright();
    if (upright)
        for (Vector2& corner : corners) corner = {std::round(corner.x), std::round(corner.y)};
    const Rect box = BoxAround({corners[0], corners[1], corners[2], corners[3]});
    // For a turned or soft mask Whole stays empty. Keeps then turns down shapes of any size, and
    // they have to go through Cut.
    Level level{Overlap(levels_.back().Seen, box), {}, edges_.size()};
    if (upright && softness == MaskSoftness{}) level.Whole = Overlap(levels_.back().Whole, box);

    const Vector2 center = (corners[0] + corners[2]) * 0.5f;
    const float soft[] = {softness.Bottom, softness.Right, softness.Top, softness.Left};
    for (size_t i = 0; i < 4; ++i) {
        const Vector2 from = corners[i], along = corners[(i + 1) % 4] - from;
        const float length = std::sqrt(along.x * along.x + along.y * along.y);
        if (length == 0) continue;
        Vector2 normal{-along.y / length, along.x / length};
        float depth = normal.x * (center.x - from.x) + normal.y * (center.y - from.y);
        // The normal has to point to the middle of the mask, whichever way round the corners run
        // after a mirroring transform.
        if (depth < 0) normal = normal * -1, depth = -depth;
        float fade = depth * std::clamp(soft[i], 0.0f, 1.0f);
        if (upright) fade = std::round(fade);
        // The shorter normal makes the distance reach 1 just where the fade ends. In a mask 100
        // pixels wide, a left softness of 0.2 gives depth 50 and fade 10, so a point 5 pixels
        // inside has distance 0.5.
        if (fade > 0) normal = normal * (1 / fade);
        edges_.push_back({normal, -(normal.x * from.x + normal.y * from.y), fade > 0});
    }
    level.Edges = edges_.size();
    levels_.push_back(level);
}

void Cutter::Remove() {
    levels_.pop_back();
    // A level counts the edges of all levels up to it, so this drops those of the removed mask
    // alone. The level from Start has to stay.
    edges_.resize(levels_.back().Edges);
}

bool Cutter::Hides(const Rect& box) const {
    const Rect& seen = Seen();
    return box.x >= seen.x + seen.width || box.x + box.width <= seen.x || box.y >= seen.y + seen.height || box.y + box.height <= seen.y;
}

bool Cutter::IsAllBehind(const Rect& box) const {
    const Rect& all = levels_.front().Seen;
    return Overlap(all, box) == all && Keeps(all);
}

bool Cutter::Keeps(const Rect& box) const {
    const Rect& whole = levels_.back().Whole;
    return edges_.empty() || (box.x >= whole.x && box.x + box.width <= whole.x + whole.width && box.y >= whole.y &&
                              box.y + box.height <= whole.y + whole.height);
}

const std::vector<Cutter::Shape>& Cutter::Cut(std::span<const Painter::Corner> corners) {
    pieces_.assign(1, Shape(corners.begin(), corners.end()));
    for (const Edge& edge : edges_) {
        next_.clear();
        const auto keep = [this](Shape shape) {
            if (shape.size() >= 3) next_.push_back(std::move(shape));
        };
        for (const Shape& piece : pieces_) {
            Shape inside = Above(piece, [&edge](Vector2 point) { return edge.Distance(point); });
            if (!edge.IsSoft) {
                keep(std::move(inside));
                continue;
            }
            // Beyond distance 1 the shape keeps its alpha. Only the band from 0 to 1 is cut into
            // strips below.
            keep(Above(inside, [&edge](Vector2 point) { return edge.Distance(point) - 1; }));
            // Triangles fade evenly along one line only. Where two soft edges meet, strips come close.
            const float first = piece.front().Color.a;
            const bool isFaded = std::any_of(piece.begin(), piece.end(), [first](const Painter::Corner& c) { return c.Color.a != first; });
            const bool isStepped = inSteps_ && (edge.Normal.x == 0 || edge.Normal.y == 0);
            // The normal of an edge along an axis has one part, 1 / fade, so this gives the fade
            // back in pixels: 0.1 makes 10 strips. The lower bound holds it to 1000.
            const int pixels = static_cast<int>(std::lround(1 / std::max(std::abs(edge.Normal.x + edge.Normal.y), 1e-3f)));
            const int strips = isStepped ? pixels : isFaded ? 8 : 1;
            for (int i = 0; i < strips; ++i) {
                const float from = static_cast<float>(i) / static_cast<float>(strips),
                            to = static_cast<float>(i + 1) / static_cast<float>(strips);
                Shape fading = Above(Above(inside, [&](Vector2 point) { return edge.Distance(point) - from; }),
                                     [&](Vector2 point) { return to - edge.Distance(point); });
                // A stepped strip has one alpha throughout, the middle of its range: of 10 strips
                // the first gets 0.05 and the last 0.95. Otherwise the corners take their own
                // distance, and the triangles blend between them.
                for (Painter::Corner& corner : fading)
                    corner.Color.a *= isStepped ? (from + to) / 2 : std::clamp(edge.Distance(corner.Position), 0.0f, 1.0f);
                keep(std::move(fading));
            }
        }
        pieces_.swap(next_);
    }
    return pieces_;
}

}  // namespace sorvane
