#include "ui/ValueSlider.h"

#include <algorithm>

#include "engine/Easing.h"

namespace sorvane {

float ValueSlider::SlideNewValue(float newValue, float slideTime) {
    const float change = newValue - Target;
    if (change == 0) return 0;
    Target = newValue;
    t = slideTime;
    if (slideTime <= 0) {
        Current = Target;
        Run(ResultUpdate, Current);
    } else if (ValueSlideUpdater::Instance) {
        ValueSlideUpdater::Instance->AddValueDisplayUpdateEntry(*this);
    }
    return change;
}

void ValueSlideUpdater::AddValueDisplayUpdateEntry(ValueSlider& valueDisplay) {
    if (std::ranges::find(requests_, &valueDisplay, &Ref<ValueSlider>::Get) == requests_.end()) requests_.emplace_back(valueDisplay);
    SetStepping(true);
}

void ValueSlideUpdater::OnStep(float seconds) {
    // Over a copy: a report may start other slides.
    for (const Ref<ValueSlider>& slider : std::vector(requests_)) {
        if (!slider || slider->t <= 0) continue;
        slider->t -= seconds;
        slider->Current = slider->t > 0 ? Between(slider->Current, slider->Target, std::clamp(1 - slider->t, 0.0f, 1.0f)) : slider->Target;
        Run(slider->ResultUpdate, slider->Current);
    }
    std::erase_if(requests_, [](const Ref<ValueSlider>& slider) { return !slider || slider->t <= 0; });
    SetStepping(!requests_.empty());
}

}  // namespace sorvane
