#pragma once

#include <vector>

#include "engine/Behaviour.h"

namespace sorvane {

class Label;
class Slider;

// Moves sliders by an amount at a speed, with a label that shows the value.
class UISliderAnimator : public Behaviour {
public:
    static inline Ref<UISliderAnimator> Instance;

    static constexpr float DefaultSlideSpeed = 500;  // units a second

    void AddSliderAnimEntry(float valueDelta, Label* targetValueDisplay, Slider& targetSlider, float slideSpeed = DefaultSlideSpeed);
    // What still moves the slider stops where it is.
    void ForceAbortSliderEntry(Slider& targetSlider);
    void ForceSliderTargetValue(float targetValue, Slider& targetSlider, Label* targetValueDisplay, bool animated,
                                float animSpeed = DefaultSlideSpeed);

    void OnCreated() override { SetStepping(false); }
    void OnStep(float seconds) override;

private:
    struct SliderAnimEntry {
        Ref<Slider> targetSlider;
        Ref<Label> targetText;
        float Target = 0, SliderSpeed = 0;
    };
    std::vector<SliderAnimEntry> requests_;
};

}  // namespace sorvane
