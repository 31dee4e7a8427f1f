#pragma once

#include "engine/Behaviour.h"

namespace sorvane {

// How a mask's edges fade: each from 0, a hard edge, to 1, over half of the rectangle.
struct MaskSoftness {
    float Left = 0, Top = 0, Right = 0, Bottom = 0;

    bool operator==(const MaskSoftness&) const = default;
};

// Cuts off what lies below its object where it leaves the rectangle, for eyes and fingers alike.
class Mask : public Behaviour {
public:
    const MaskSoftness& Softness() const { return softness_; }
    void SetSoftness(const MaskSoftness& softness);

    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<Mask>(*this); }

private:
    MaskSoftness softness_;
};

}  // namespace sorvane
