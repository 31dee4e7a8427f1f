#pragma once

namespace sorvane {

class SceneObject;

// Whoever shows the page. The engine asks it to draw in frames in which something changed.
class Display {
public:
    virtual ~Display() = default;
    virtual void Draw(SceneObject& page) = 0;
    // Seconds between two pictures of what only moves for ever. Without a graphics chip each costs the machine's own time.
    virtual double Calm() const { return 0; }
    // How many steps a second a figure may take at most that only breathes. A page that nobody touches is to cost next to nothing.
    virtual float BreathingSteps(bool /*isTouched*/) const { return 60; }
};

}  // namespace sorvane
