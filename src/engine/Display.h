#pragma once

namespace sorvane {

class SceneObject;

// Whoever shows the page. The engine asks it to draw in frames in which something changed.
class Display {
public:
    virtual ~Display() = default;
    virtual void Draw(SceneObject& page) = 0;
    // As without a graphics chip. What only moves for ever is then drawn less often.
    virtual bool IsSlow() const { return false; }
};

}  // namespace sorvane
