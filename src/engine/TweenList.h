#pragma once

#include <memory>
#include <vector>

#include "engine/Sequence.h"

namespace sorvane {

// All sequences, in order of their start.
class TweenList {
public:
    Sequence& Start(Behaviour& owner);
    void Step();
    void Stop(const SceneObject& object);
    // A tween begins: where two change the same value, the one that stands later in the list goes on.
    void Settle(Sequence::Item& beginning);

private:
    std::vector<std::unique_ptr<Sequence>> sequences_;
};

}  // namespace sorvane
