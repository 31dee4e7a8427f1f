#pragma once

#include "engine/Behaviour.h"

namespace sorvane {

// Lifts its object with all below it out of the order of the tree: canvases are drawn from the lowest
// order to the highest, equal ones as they stand in the tree, and the topmost takes the tap. What
// lies in no canvas has order 0.
class Canvas : public Behaviour {
public:
    explicit Canvas(int order = 0) : order_(order) {}

    int Order() const { return order_; }
    void SetOrder(int order);

    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<Canvas>(*this); }

private:
    int order_;
};

}  // namespace sorvane
