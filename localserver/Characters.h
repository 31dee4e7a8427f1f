#pragma once

#include "localserver/Request.h"
#include "server/client/CharacterReplies.h"

namespace sorvane {
struct SimulateSession;
}

namespace sorvane::localserver {

// A character of the player who asks.
dbPlayerCharacter& OwnCharacter(Request& request, int id);

// Refuses talents that the player hasn't unlocked, that the character has already, or for which its grade has no room.
void RequireTalents(Request& request, int templateID, int grade, std::vector<int> talents, const std::vector<int>& added);

// Makes a character for the player who asks, and returns the martial arts that it brings.
std::vector<int> MakeCharacter(Request& request, int templateID, int grade, bool isGradeFixed, std::string name, std::string_view talents,
                               bool hasGuide);

// Stores what a replay made of a character and of its player.
Reply_CharacterBreedData StoreDays(Request& request, dbPlayerCharacter& character, const SimulateSession& session);

void ChangeSkill(Player& player, dbPlayerCharacter& character, const std::string& skill);

// What an older server has stored becomes what this one would have written.
void BringUpToDate(Player& player);

// Writes down which strike each character lends to friends, as its saved days have it.
void WriteStrikes(Player& player);

}  // namespace sorvane::localserver
