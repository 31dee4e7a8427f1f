#pragma once

#include "foundation/DateTime.h"

namespace sorvane {

// The two clocks of a device. Code that needs one is handed it; tests hand in one they set.
class Clock {
public:
    virtual ~Clock() = default;

    virtual DateTime UtcNow() const;
    // The same moment in the device's time zone.
    DateTime LocalNow() const;
    // Seconds since some start; never goes back and is not moved by setting the device's time.
    virtual double Seconds() const;
};

// A clock that stands still until it is told otherwise.
class ManualClock : public Clock {
public:
    explicit ManualClock(DateTime now) : now_(now) {}

    DateTime UtcNow() const override { return now_; }
    double Seconds() const override { return seconds_; }
    void Advance(double seconds) {
        now_ = now_ + TimeSpan::FromSeconds(seconds);
        seconds_ += seconds;
    }

private:
    DateTime now_;
    double seconds_ = 0;
};

}  // namespace sorvane
