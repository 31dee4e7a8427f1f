#pragma once

#include "engine/Behaviour.h"

namespace sorvane {

// Softens the ends of a scroll window, each as far as there is more to see beyond it.
class ScrollWindowFadeControl : public Behaviour {
public:
    float SoftnessMax = 0.03f;
    float FactorY = 0.01f;  // of that, for each unit out of sight

    // Now, without waiting for the end of the frame.
    void OnScrollValueChange();

    void OnLateStep(float) override { OnScrollValueChange(); }
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<ScrollWindowFadeControl>(*this); }
};

}  // namespace sorvane
