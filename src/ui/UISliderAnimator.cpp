/*
 * Moves sliders at a steady speed and writes their rounded values into labels. Requests queue up
 * in requests_, and OnStep takes each one a step further until it arrives or its slider is gone,
 * then stops stepping when the list is empty.
 */
#include "ui/UISliderAnimator.h"

#include <algorithm>
#include <cmath>

#include "engine/Label.h"
#include "engine/Slider.h"
#include "foundation/NumberText.h"

namespace sorvane {

namespace {

void Show(Slider& slider, Label* label, float value) {
    slider.SetValue(value);
    if (label) label->SetText(ToText(static_cast<int>(std::lround(slider.Value()))));
}

}  // namespace

void UISliderAnimator::AddSliderAnimEntry(float valueDelta, Label* targetValueDisplay, Slider& targetSlider, float slideSpeed) {
    if (valueDelta == 0) return;
    requests_.push_back(
        {targetSlider, targetValueDisplay, targetSlider.Value() + valueDelta, slideSpeed > 0 ? slideSpeed : DefaultSlideSpeed});
    SetStepping(true);
}

void UISliderAnimator::ForceAbortSliderEntry(Slider& targetSlider) {
    std::erase_if(requests_, [&](const SliderAnimEntry& entry) { return entry.targetSlider == &targetSlider; });
}

void UISliderAnimator::ForceSliderTargetValue(float targetValue, Slider& targetSlider, Label* targetValueDisplay, bool animated,
                                              float animSpeed) {
    // Dropped first, or an older request would go on pulling the slider towards its own target.
    ForceAbortSliderEntry(targetSlider);
    if (animated) return AddSliderAnimEntry(targetValue - targetSlider.Value(), targetValueDisplay, targetSlider, animSpeed);
    Show(targetSlider, targetValueDisplay, targetValue);
}

void UISliderAnimator::OnStep(float seconds) {
    std::erase_if(requests_, [&](SliderAnimEntry& entry) {
        if (!entry.targetSlider) return true;
        const float way = entry.Target - entry.targetSlider->Value(), step = entry.SliderSpeed * seconds;
        // At speed 500 a frame of 0.02 seconds gives a step of 10: a slider 40 away moves by 10,
        // one 4 away lands on Target instead of passing it.
        const bool arrives = std::abs(way) <= step;
        Show(*entry.targetSlider, entry.targetText, arrives ? entry.Target : entry.targetSlider->Value() + std::copysign(step, way));
        return arrives;
    });
    SetStepping(!requests_.empty());
}

}  // namespace sorvane
