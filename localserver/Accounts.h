#pragma once

#include "localserver/Request.h"

namespace sorvane::localserver {

// A new player with all that a newcomer gets. They become the request's own.
Player& Enrol(Request& request, std::string name);

}  // namespace sorvane::localserver
