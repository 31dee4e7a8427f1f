#pragma once

#include "engine/Behaviour.h"

namespace sorvane {

// Asks the player now and then to rate the game in the phone's store.
class InAppReview : public Behaviour {
public:
    static inline Ref<InAppReview> Instance;

    // When the last time is long enough ago.
    static void RequestReview();
};

}  // namespace sorvane
