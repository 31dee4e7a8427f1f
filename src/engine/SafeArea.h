#pragma once

#include <array>

#include "engine/Behaviour.h"

namespace sorvane {

// Keeps its object, which is stretched over the whole page, where no notch or rounded corner covers it.
class SafeArea : public Behaviour {
public:
    void OnCreated() override { OnStep(0); }
    void OnStep(float) override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<SafeArea>(*this); }

private:
    std::array<float, 4> kept_{};  // left, top, right, bottom
};

}  // namespace sorvane
