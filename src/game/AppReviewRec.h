#pragma once

#include <string>

#include "foundation/Record.h"

namespace sorvane {

// When this user was last asked to rate the game.
struct AppReviewRec {
    std::string UserID, LastRequestTime;
    int TotalRequestCount = 0;
};
const RecordInfo& RecordOf(const AppReviewRec*);

}  // namespace sorvane
