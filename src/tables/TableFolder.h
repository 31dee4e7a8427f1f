#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "model/AbilityData.h"
#include "model/GameData.h"
#include "model/ItemData.h"
#include "model/PlayerNameDB.h"
#include "model/SlideShowSequence.h"
#include "model/StrikePattern.h"
#include "tables/CSVReader.h"

namespace sorvane {

// The lists that come with the application. The server sends none of them as a table.
struct LocalAssets {
    std::vector<ItemData> Items;  // the server has its own list
    std::vector<SlideShowSequence> Slides;
    std::vector<AbilityData> Abilities;
    sorvane::StrikePatterns StrikePatterns;
    PlayerNameDB Names;
};

// Hears of every row of a file that was left out.
using FileSink = std::function<void(const std::string& file, const DroppedRow&)>;

// Reads a folder of tables for whoever has no game server to ask: the local server, tests, benchmarks. A downloaded
// table is named as its kind ("AIPreset.csv") and becomes part 1 of that table; the others are "Item.csv",
// "SlideSequence.csv", "Ability.csv", "StrikePattern.csv" and "PlayerName.csv". A table without a file stays
// empty. Throws std::filesystem::filesystem_error when there is no such folder.
LocalAssets LoadTableFolder(const std::filesystem::path& folder, VersionData& tables, const FileSink& dropped = {});

// Gives a registry the lists that are not downloaded.
void SetLocalAssets(GameData& data, const LocalAssets& assets);

// A registry of everything in a folder of tables.
GameData LoadGameData(const std::filesystem::path& folder);

}  // namespace sorvane
