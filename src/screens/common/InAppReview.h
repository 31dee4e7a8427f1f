#pragma once

#include "engine/Behaviour.h"

namespace sorvane {

// Asks the player now and then to rate the game in the phone's store.
class InAppReview : public Behaviour {
public:
    static inline Ref<InAppReview> Instance;

    // When the last time is long enough ago.
    static void RequestReview();

    // The store's dialog takes the focus: until it is back, nothing of the game hears of fingers.
    void OnPaused(bool paused) override;

private:
    static bool IsTimeToRequestReview();
    static void UpdateInAppReviewRecord();
    void RequestStoreReview();

    bool isRequested_ = false;
};

}  // namespace sorvane
