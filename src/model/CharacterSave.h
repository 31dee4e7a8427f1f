#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "model/CharData.h"
#include "model/CharDataRaw.h"

namespace sorvane {

struct CharTemplate;
class GameData;

namespace GameSystem {

// Loads a saved character: copies what was saved, repairs what the tables no longer allow, restores its
// statuses and derives the rest from the tables. The counter numbers its status entries. Throws RuleError
// for a star level, template or company that does not exist.
CharData AssembleCharDataFromSave(const CharDataRaw& rawData, const CharTemplate* charTemplate, int charTemplateStarLevel,
                                  const GameData& gameData, int& statusAutoID, int charID);

// Loads a character from what the server's record of it holds: the saved text, its star grade, its id, and the
// name and time that the text lacks. None, with an error line, when there is no text. Throws JsonError for a
// malformed one, and RuleError as above.
std::optional<CharData> AssembleCharDataFromRecord(std::string_view savedText, int starGrade, int charID, std::string name,
                                                   DateTime lastUpdate, const GameData& gameData);

// A random stream as it is saved.
struct SavedStream {
    int Seed = 0;
    int UsedCount = 0;
};

// Saves a character with the streams of its days.
CharDataRaw ConvertCharDataToRaw(const CharData& charData, SavedStream actionResult, SavedStream actionSelection,
                                 SavedStream eventSelection, SavedStream battle);

// Whether an id is none of a raised character's templates.
bool IsCharacterNPC(int templateID, const GameData& gameData);

}  // namespace GameSystem

}  // namespace sorvane
