#pragma once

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
                                  const GameData& gameData, int& StatusAutoID, int CharID);

// A random stream as it is saved.
struct SavedStream {
    int Seed = 0;
    int UsedCount = 0;
};

// Saves a character with the streams of its days.
CharDataRaw ConvertCharDataToRaw(const CharData& charData, SavedStream actionResult, SavedStream actionSelection,
                                 SavedStream eventSelection, SavedStream battle);

}  // namespace GameSystem

}  // namespace sorvane
