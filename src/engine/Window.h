#pragma once

#include <memory>
#include <string>

#include "foundation/Vector.h"

namespace sorvane {

class Painter;

// The game's window on a desktop, or the whole screen of a phone. It draws the page, brings the
// player's input to the engine and turns its frames.
class Window {
public:
    explicit Window(const std::string& title, Vector2 pixels = {540, 960});
    ~Window();

    // One frame after another until the engine is told to quit. A page at rest only waits for input.
    void Run();
    // One frame with the input since the last; false once the window was closed.
    bool Frame();

private:
    struct Device;
    std::unique_ptr<Device> device_;
};

}  // namespace sorvane
