#pragma once

#include "server/client/AccountReplies.h"

namespace sorvane {

// The gifts for logging in each day, and how far the player has come with them.
struct LoginGiftRecords {
    LoginGifts LoginGiftSchedule;
    PlayerLoginGifts player_currentlogingift;
};

}  // namespace sorvane
