#pragma once

#include <functional>

#include "engine/Control.h"
#include "foundation/Vector.h"

namespace sorvane {

// A value that a finger sets by dragging, or a bar that only shows one. Its children "Fill" and
// "Handle", where there are any, follow the value.
class Slider : public Control {
public:
    float Min() const { return min_; }
    float Max() const { return max_; }
    void SetRange(float min, float max);
    float Value() const { return value_; }
    // Kept within the range. Does not count as a change by the player.
    void SetValue(float value);
    void SetWholeNumbers(bool whole);

    // The player moved it.
    void SetOnChange(std::function<void(float value)> action) { onChange_ = std::move(action); }

    void OnCreated() override { Place(); }
    bool OnPointer(const PointerEvent& event) override;
    // The copy has the layout's action, not that of code.
    std::unique_ptr<Behaviour> Copy() const override;

private:
    void Place();
    void Follow(Vector2 finger);

    float min_ = 0, max_ = 1, value_ = 0;
    bool whole_ = false;
    std::function<void(float)> onChange_;
};

}  // namespace sorvane
