/*
 * Slides numbers to their targets over time and reports the values on the way. SlideNewValue sets
 * the target and the time, then enters the slider with the updater, whose OnStep eases it until
 * its time is over.
 */
#include "ui/ValueSlider.h"

#include <algorithm>

#include "engine/Easing.h"

namespace sorvane {

double EaseTowards(double current, double target, float& secondsLeft, float seconds) {
    secondsLeft -= seconds;
    // With 0.25 seconds left the share is 0.75 of the gap that still remains, not of the whole
    // way.
    return secondsLeft > 0 ? Between(current, target, static_cast<double>(std::max(1 - secondsLeft, 0.0f))) : target;
}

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
    // Listed twice, a slider would lose its time twice as fast.
    if (std::ranges::find(requests_, &valueDisplay, &Ref<ValueSlider>::Get) == requests_.end()) requests_.emplace_back(valueDisplay);
    SetStepping(true);
}

void ValueSlideUpdater::OnStep(float seconds) {
    // Over a copy: a report may start other slides.
    for (const Ref<ValueSlider>& slider : std::vector(requests_)) {
        if (!slider || slider->t <= 0) continue;
        slider->Current = static_cast<float>(EaseTowards(slider->Current, slider->Target, slider->t, seconds));
        Run(slider->ResultUpdate, slider->Current);
    }
    // Tested after the reports, so a slider that its own report sent off again stays.
    std::erase_if(requests_, [](const Ref<ValueSlider>& slider) { return !slider || slider->t <= 0; });
    SetStepping(!requests_.empty());
}

}  // namespace sorvane
