#pragma once

#include <functional>

#include "foundation/Enumeration.h"

namespace sorvane {

SORVANE_ENUM(ReviewError, NoError = 0, ErrorRequestingFlow = 1, ErrorLaunchingFlow = 2, PlayStoreNotFound = 3)

// The store's own dialog for rating the game. A desktop has no store.
class ReviewService {
public:
    virtual ~ReviewService() = default;

    virtual void Request(std::function<void(ReviewError)> done);
    // After a request that went well; answers when the dialog closes.
    virtual void Launch(std::function<void(ReviewError)> done);
};

}  // namespace sorvane
