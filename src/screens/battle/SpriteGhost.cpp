/*
 * Samples the position of the followed picture and draws four copies at its earlier places,
 * fainter the older they are. Follow has to come first, since without a picture no step does
 * anything.
 */
#include "screens/battle/SpriteGhost.h"

#include <algorithm>
#include <cmath>

#include "engine/Image.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"

namespace sorvane {

void SpriteGhost::Reinit() {
    // With all places equal to the present one, no copy is far enough away to be drawn, and the
    // step of zero seconds hides them immediately.
    if (picture_) places_.fill(picture_->Object().WorldPosition());
    OnLateStep(0);
}

void SpriteGhost::SetOn(bool isOn) {
    Object().SetShown(isOn);
    if (isOn) Reinit();
}

void SpriteGhost::OnLateStep(float seconds) {
    if (!picture_) return;
    constexpr float interval = 0.03f;
    const Vector3 now = picture_->Object().WorldPosition();
    wait_ += seconds;
    if (wait_ >= interval) {
        wait_ = 0;
        // The ranges overlap, so the copy runs from the back; the oldest place drops out.
        std::ranges::copy_backward(places_.begin(), places_.end() - 1, places_.end());
        places_[0] = now;
    }
    const Slots<Image>& copies = Object().Get<UIElement>()->Images;
    for (int i = 0; i < kCopies; ++i) {
        const Vector3& place = places_[i + 1];
        // The distance is the sum of both axes: 4 across and 3 up make 7, which is drawn. A
        // resting picture soon has no copies.
        const bool isApart = std::abs(place.x - now.x) + std::abs(place.y - now.y) > 6;
        Image& copy = copies[i];
        copy.SetDrawn(isApart);
        if (!isApart) continue;
        copy.SetSprite(picture_->Sprite());
        // From the nearest copy to the farthest: 0.34, 0.27, 0.20, 0.13.
        copy.SetAlpha(0.34f - 0.07f * static_cast<float>(i));
        copy.Object().SetSize(picture_->Object().Size());
        copy.Object().SetWorldPosition(place);
    }
}

}  // namespace sorvane
