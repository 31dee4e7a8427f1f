#pragma once

#include <functional>

#include "engine/Control.h"

namespace sorvane {

// On or off; a tap changes it. Its child "Mark" shows while it is on.
class Toggle : public Control {
public:
    bool IsOn() const { return on_; }
    // Does not count as a change by the player.
    void SetOn(bool on);

    // The player changed it.
    void SetOnChange(std::function<void(bool on)> action) { onChange_ = std::move(action); }

    void OnCreated() override { SetOn(on_); }
    bool OnPointer(const PointerEvent& event) override;
    // The copy has the layout's action, not that of code.
    std::unique_ptr<Behaviour> Copy() const override;

private:
    bool on_ = false;
    std::function<void(bool)> onChange_;
};

}  // namespace sorvane
