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
    // A dialog softens what lies beneath it, which costs more than the rest of the picture unless that stays as it is.
    virtual bool IsSoftened() const { return false; }
};

}  // namespace sorvane
