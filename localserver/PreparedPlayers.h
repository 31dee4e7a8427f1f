#pragma once

#include <string_view>

#include "localserver/Request.h"

// Players who stand where a real one comes only after days or years: whoever works on such a page, or tests it, logs in with
// the transfer code of one. Every use of a code makes a new player, always the same one.
namespace sorvane::localserver {

// Makes the player of a code the request's own. False when no player is prepared for it.
//
// HUNDREDDAYS  day 100, well off: quests, friends, a good job, a month pass, chips of every character
// LASTDAYS     two days before the end, beside a character who has finished and one who has failed
// DEBTCRISIS   bills were left unpaid, no item helps, and the month pass ran out yesterday
// INBATTLE     cut off in the middle of a battle
// STORELESSON  the ninth day of the tutorial, before the lesson in the store
bool PreparePlayer(Request& request, std::string_view code);

}  // namespace sorvane::localserver
