#pragma once

#include "localserver/Request.h"

namespace sorvane::localserver {

// The player's character that an argument names.
dbPlayerCharacter& OwnCharacter(Request& request, size_t argument);

void ChangeSkill(Player& player, dbPlayerCharacter& character, const std::string& skill);

}  // namespace sorvane::localserver
