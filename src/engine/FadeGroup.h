#pragma once

#include "engine/Behaviour.h"

namespace sorvane {

// The opacity of an object with all below it, and whether any of that answers to taps.
class FadeGroup : public Behaviour {
public:
    float Alpha() const { return alpha_; }
    void SetAlpha(float alpha);
    // Off: buttons and fields below do nothing, but still stand in the finger's way.
    bool Interactable() const { return interactable_; }
    void SetInteractable(bool interactable) { interactable_ = interactable; }
    // Off: a finger falls through all of it.
    bool BlocksTouches() const { return blocksTouches_; }
    void SetBlocksTouches(bool blocks) { blocksTouches_ = blocks; }

    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<FadeGroup>(*this); }

private:
    float alpha_ = 1;
    bool interactable_ = true, blocksTouches_ = true;
};

}  // namespace sorvane
