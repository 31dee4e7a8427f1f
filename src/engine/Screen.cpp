/*
 * Fits a page of 1080 to 1440 by at least 1920 units into the screen's pixels, centred, and
 * converts points and the safe area to page units.
 */
#include "engine/Screen.h"

#include <algorithm>

namespace sorvane {

namespace {

constexpr float kWidth = 1080, kHeight = 1920, kWidest = kHeight * 3 / 4;

}  // namespace

void Screen::SetPixels(Vector2 size, Rect safeArea) {
    pixels_ = {std::max(size.x, 1.0f), std::max(size.y, 1.0f)};
    const float aspect = pixels_.x / pixels_.y;
    // 1080 x 2400 pixels give a page of 1080 x 2400; 1920 x 1080 give 1440 x 1920 at scale 0.5625,
    // with 555 pixels free on either side.
    size_ = {std::clamp(kHeight * aspect, kWidth, kWidest), std::max(kHeight, kWidth / aspect)};
    scale_ = std::min(pixels_.x / size_.x, pixels_.y / size_.y);
    corner_ = (pixels_ - size_ * scale_) * 0.5f;

    safeArea_ = {0, 0, size_.x, size_.y};
    if (safeArea == Rect{}) return;
    const auto toPage = [this](float pixel, float corner, float length) { return std::clamp((pixel - corner) / scale_, 0.0f, length); };
    const float left = toPage(safeArea.x, corner_.x, size_.x), right = toPage(safeArea.x + safeArea.width, corner_.x, size_.x);
    const float bottom = toPage(safeArea.y, corner_.y, size_.y), top = toPage(safeArea.y + safeArea.height, corner_.y, size_.y);
    safeArea_ = {left, bottom, right - left, top - bottom};
}

// Pixels count y from the top, the page from the bottom.
Vector2 Screen::FromPixels(Vector2 point) const { return {(point.x - corner_.x) / scale_, (pixels_.y - point.y - corner_.y) / scale_}; }

}  // namespace sorvane
