#pragma once

#include "localserver/Request.h"

// People who live on the server and play themselves, so that a lone player finds friends: each has a character that lends a
// strike, accepts every invitation and sends a gift a day.
namespace sorvane::localserver {

// Makes the resident the request's own player.
void MoveIn(Request& request, const Resident& resident);

// A resident's character knows the strike that it lends.
void LearnStrike(const ServerContent& content, Player& player, const Resident& resident);

// Some residents invite whoever is new.
void InviteNewcomer(Request& request);

// Makes friends with a resident at once.
void Befriend(Request& request, int resident);

// What friends who live here do for a player each day, and when they become friends.
void BeFriendly(const Request& request, Player& player);

// A player as others see them. Residents have always just been here.
dbPlayerInfo Introduce(const Request& request, const Player& player);

}  // namespace sorvane::localserver
