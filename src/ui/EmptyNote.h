#pragma once

#include "engine/Behaviour.h"

namespace sorvane {

// Of a panel with a list whose rows come and go: shows the panel's "Empty" once the list has been empty for a moment.
class EmptyNote : public Behaviour {
public:
    void OnLateStep(float seconds) override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<EmptyNote>(*this); }

private:
    float emptyFor_ = 0;
};

}  // namespace sorvane
