#pragma once

#include <vector>

#include "engine/Behaviour.h"
#include "foundation/Callback.h"

namespace sorvane {

// One frame of a slide: closes a growing part of the gap, and lands exactly when its time is over.
double EaseTowards(double current, double target, float& secondsLeft, float seconds);

// A number that slides towards a new target and reports every value on its way. It belongs to whoever shows it; one
// that goes while it slides drops out.
class ValueSlider : public Tracked {
public:
    int ValueID = -1;  // the user's own
    // Write both to set a value without a slide.
    float Current = 0, Target = 0;
    float t = 0;  // seconds left
    Then<float> ResultUpdate;

    // How far the new target is from the old one; 0 changes nothing. Without time it is there at once.
    float SlideNewValue(float newValue, float slideTime);
    // By so much more than the target.
    float ValueDelta(float newValue, float slideTime) { return SlideNewValue(Target + newValue, slideTime); }
};

// Moves all sliders that are on their way.
class ValueSlideUpdater : public Behaviour {
public:
    static inline Ref<ValueSlideUpdater> Instance;

    void AddValueDisplayUpdateEntry(ValueSlider& valueDisplay);

    void OnCreated() override { SetStepping(false); }
    void OnStep(float seconds) override;

private:
    std::vector<Ref<ValueSlider>> requests_;
};

}  // namespace sorvane
