#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "model/CharData.h"
#include "model/GameRandom.h"

namespace sorvane {

struct CharTemplate;
class GameData;

// The seeds of a character's four random streams.
struct CharacterSeeds {
    int ActionResult = 0, ActionSelection = 0, EventSelection = 0, Battle = 0;
};

// A new character as the game server stores it.
struct NewCharacterTexts {
    std::string SavedCharacter;       // JSON
    std::string CombatForm;           // JSON, for guild battles
    std::string RepresentativeSkill;  // id and level of its ultimate strike
};

namespace GameSystem {

// Creates a character. setting is the choice of talents as a JSON list of ids. martialArtFieldGuide receives the
// skills that it reveals. None for an unknown template; throws RuleError for a star grade that the template lacks.
std::optional<NewCharacterTexts> GetNewCharacterJson(const GameData& gameData, int charTemplateID, int starGrade, std::string_view setting,
                                                     const CharacterSeeds& seeds, std::vector<int>& martialArtFieldGuide,
                                                     bool enableTutorial);

// Creates the working character on its first day. What follows from its skills and home is worked out when it is
// next loaded.
CharData CreateNewCharData(const CharTemplate& charTemplate, int starLevel, const std::vector<int>& talentSelection,
                           const std::string& charName, GameRandom& actionSelectionRandomer, GameRandom& eventSelectionRandomer,
                           const GameData& gameData, std::vector<int>& martialArtFieldGuide, bool enableTutorial);

}  // namespace GameSystem

}  // namespace sorvane
