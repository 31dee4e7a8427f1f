#pragma once

#include <memory>
#include <vector>

#include "engine/Sequence.h"

namespace sorvane {

// All sequences, in order of their start: where two move the same thing, the later one decides.
class TweenList {
public:
    Sequence& Start(Behaviour& owner);
    void Step();
    void Stop(const SceneObject& object);

private:
    std::vector<std::unique_ptr<Sequence>> sequences_;
};

}  // namespace sorvane
