#pragma once

#include <filesystem>
#include <functional>
#include <string>

#include "model/GameData.h"
#include "model/LanguageE.h"
#include "tables/CSVReader.h"

// A folder that holds one file a game table, for whoever has no game server to ask: the local server, tests,
// benchmarks. A table that the server sends is named as its kind ("AIPreset.csv"); "Item.csv",
// "SlideSequence.csv", "Ability.csv", "StrikePattern.csv" and "PlayerName.csv" lie beside them. A table
// without a file is empty; without the folder all of these throw std::filesystem::filesystem_error.
//
// The tables are written in traditional Chinese. "words/Item.csv" holds the texts of "Item.csv" in the other languages:
// one line a text, one column a LanguageE.

namespace sorvane {

struct GameDataManager;

// Hears of the rows of a file that were left out.
using FileSink = std::function<void(const std::string& file, const DroppedRow&)>;

// The text of one table with its words in a language. What has no translation stays as it is.
std::string ReadTable(const std::filesystem::path& folder, const std::string& table, LanguageE language);

// The downloaded tables, each file as part 1 of its table, as if the server had sent them.
void LoadDownloadedTables(const std::filesystem::path& folder, VersionData& tables, const FileSink& dropped = {},
                          LanguageE language = LanguageE::ZH);

// Slides, abilities, strike patterns and items, which no server sends as tables.
GameDataManager LoadOwnTables(const std::filesystem::path& folder, const FileSink& dropped = {}, LanguageE language = LanguageE::ZH);
// These and the downloaded tables.
GameDataManager LoadLocalTables(const std::filesystem::path& folder, const FileSink& dropped = {}, LanguageE language = LanguageE::ZH);

// A registry of all tables, made as a client makes it from what the server sends.
GameData LoadGameData(const std::filesystem::path& folder, LanguageE language = LanguageE::ZH);

// In English, every language gets the English names.
PlayerNameDB LoadPlayerNames(const std::filesystem::path& folder, LanguageE language = LanguageE::ZH);

}  // namespace sorvane
