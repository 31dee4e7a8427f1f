#pragma once

#include <memory>
#include <vector>

#include "engine/Behaviour.h"

namespace sorvane {

// Lifts its object with all below it out of the order of the tree: canvases are drawn from the lowest
// order to the highest, equal ones as they stand in the tree, and the topmost takes the tap. What
// lies in no canvas has order 0 and is drawn before canvases of that order.
class Canvas : public Behaviour {
public:
    explicit Canvas(int order = 0) : order_(order) {}

    int Order() const { return order_; }
    void SetOrder(int order);

    // The page and the objects of all canvases in sight, in the order in which they are drawn. Each
    // stands for what is below it without the canvases there. Painter and taps both go by it.
    static std::vector<SceneObject*> Layers();

    void OnShown() override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<Canvas>(*this); }

private:
    int order_;
};

}  // namespace sorvane
