#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "model/CharData.h"
#include "model/CharDataRaw.h"
#include "model/CombatCharData.h"
#include "model/GuildCharData.h"
#include "server/records/CharacterRecords.h"

namespace sorvane {

class GameData;

// The characters that lie inside the server's records of them.
namespace GameSystem {

// The saved character; none without a text. Throws JsonError for a malformed one.
std::optional<CharDataRaw> dbPlayerCharacterToCharDataRaw(const dbPlayerCharacter& playerCharInfo);

// The character loaded, with the name and time of its record; none without a text. Throws RuleError for a star
// grade, template or company that does not exist.
std::optional<CharData> dbPlayerCharacterToCharData(const dbPlayerCharacter& playerChar, const GameData& gameData);

// All characters that can be loaded, in their order. Opponents are left out, and so is a record that is damaged,
// with an error line.
std::vector<CharData> dbPlayerCharListToCharDatas(const std::vector<dbPlayerCharacter>& charList, const GameData& gameData);

// The character as the guild sees it, a raised one or an opponent, with the training that was stored for it. None without a
// text, and for an opponent that the tables don't know.
std::optional<GuildCharData> dbPlayerCharacterToGuildCharData(const dbPlayerCharacter& character, std::string_view training,
                                                              const GameData& gameData);

// What the character is called: an opponent who was hired has the name of the tables, which is in the player's language.
const std::string& NameOf(const dbPlayerCharacter& character, const GameData& gameData);

// The character as a fighter, as a friend's representative is one. What the tables say of the person replaces what was saved,
// maybe in another language.
CombatCharData GetFriendRepCombatChar(const dbPlayerCharacter& playerCharInfo, const GameData& gameData);

}  // namespace GameSystem

}  // namespace sorvane
