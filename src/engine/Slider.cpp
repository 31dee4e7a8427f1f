/*
 * Keeps a value within a range and shows it in the child objects. SetValue rounds, clamps and
 * places for code and finger alike, but only Follow, which the pointer events lead to, reports a
 * change.
 */
#include "engine/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/Input.h"
#include "engine/PointerEvent.h"
#include "engine/SceneObject.h"

namespace sorvane {

void Slider::SetRange(float min, float max) {
    min_ = min;
    // std::clamp needs its ends in order, so a lower max is raised to min.
    max_ = std::max(min, max);
    SetValue(value_);
}

void Slider::SetValue(float value) {
    // Rounded before it is clamped: with whole numbers and a range up to 2.5, 2.6 becomes 3 and
    // then 2.5.
    value_ = std::clamp(whole_ ? std::round(value) : value, min_, max_);
    Place();
}

void Slider::SetWholeNumbers(bool whole) {
    whole_ = whole;
    SetValue(value_);
}

// The fill shows a part of itself; the handle's middle runs from one end to the other.
void Slider::Place() {
    const float part = max_ > min_ ? (value_ - min_) / (max_ - min_) : 0;
    if (SceneObject* fill = Object().Child("Fill"))
        if (auto* image = fill->Get<Image>()) image->SetFill(part);
    if (SceneObject* handle = Object().Child("Handle"))
        if (handle->AnchorMin().x != part || handle->AnchorMax().x != part)
            handle->SetAnchors({part, handle->AnchorMin().y}, {part, handle->AnchorMax().y});
}

// A finger that moves up or down is not for it but for the list that it may stand in.
bool Slider::OnPointer(const PointerEvent& event) {
    if (!Interactable()) return false;
    switch (event.Action) {
        case PointerAction::BeginDrag: {
            const Vector2 moved = TheEngine().Input.PointerPosition() - event.Position;
            return std::abs(moved.x) >= std::abs(moved.y);
        }
        case PointerAction::Drag:
        case PointerAction::Click: Follow(event.Position); return true;
        case PointerAction::Down:
        case PointerAction::EndDrag: return true;
        default: return false;
    }
}

void Slider::Follow(Vector2 finger) {
    const Rect area = Object().LocalRect();
    if (!Answers() || area.width <= 0) return;
    // A finger 300 units into an area 400 wide gives 0.75; between 0 and 10 that is 7.5, or 8 in
    // whole numbers.
    const float before = value_, part = (Object().ToPage().Inverse()(finger).x - area.x) / area.width;
    SetValue(min_ + (max_ - min_) * std::clamp(part, 0.0f, 1.0f));
    // Compared after rounding, so a drag within one whole step reports nothing.
    if (value_ != before) Report("a slider's change", onChange_, value_);
}

std::unique_ptr<Behaviour> Slider::Copy() const {
    auto copy = std::make_unique<Slider>(*this);
    copy->onChange_ = nullptr;
    return copy;
}

}  // namespace sorvane
