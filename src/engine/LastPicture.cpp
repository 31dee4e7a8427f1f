/*
 * Compares the triangles of a picture with those of the one before and gives the box around
 * whatever differs. Both old and new triangles count, since the place that something left looks
 * different too.
 */
#include "engine/LastPicture.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace sorvane {

std::optional<Rect> LastPicture::Change(std::vector<Triangle> next) {
    const std::vector<Triangle> last = std::exchange(triangles_, std::move(next));
    if (last.empty()) return std::nullopt;

    // The box starts inside out, so if nothing is added low stays above high and the result is an
    // empty Rect, unlike the nullopt for no last picture.
    constexpr float far = 1e6f;
    Vector2 low{far, far}, high{-far, -far};
    const auto add = [&](const Triangle& triangle) {
        for (const SDL_Vertex& corner : triangle.Corners) {
            low = {std::min(low.x, corner.position.x), std::min(low.y, corner.position.y)};
            high = {std::max(high.x, corner.position.x), std::max(high.y, corner.position.y)};
        }
    };
    if (last.size() == triangles_.size()) {
        for (size_t i = 0; i < last.size(); ++i)
            if (last[i] != triangles_[i]) add(last[i]), add(triangles_[i]);
    } else {  // where some came or went, those before and after them are the same
        // From A B C to A X B C, A matches from the front and B C from the back, so only X counts.
        // The backward search stops at from and fromNow, so no triangle is matched twice.
        const auto [from, fromNow] = std::ranges::mismatch(last, triangles_);
        const auto [end, endNow] =
            std::mismatch(last.rbegin(), std::make_reverse_iterator(from), triangles_.rbegin(), std::make_reverse_iterator(fromNow));
        std::for_each(from, end.base(), add);
        std::for_each(fromNow, endNow.base(), add);
    }
    return low.x > high.x ? Rect{} : Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace sorvane
