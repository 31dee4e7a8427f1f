#include "tables/TableFolder.h"

#include "foundation/Base64.h"
#include "foundation/Files.h"
#include "model/GameDataManager.h"
#include "model/PlayerNameDB.h"
#include "model/VersionData.h"
#include "tables/TableParts.h"

namespace sorvane {

namespace {

class Folder {
public:
    Folder(const std::filesystem::path& path, const FileSink& dropped) : path_(path), dropped_(dropped) {
        std::filesystem::directory_iterator exists(path);  // or throws
    }

    // What the parser makes of the file of one table.
    auto Read(const std::string& table, auto&& parse) const {
        const std::string file = table + ".csv";
        DroppedRowSink sink;
        if (dropped_) sink = [&](const DroppedRow& row) { dropped_(file, row); };
        return parse(ReadFile(path_ / file).value_or(""), sink);
    }

private:
    const std::filesystem::path& path_;
    const FileSink& dropped_;
};

}  // namespace

void LoadDownloadedTables(const std::filesystem::path& path, VersionData& tables, const FileSink& dropped) {
    const Folder folder(path, dropped);
    for (DATAPART_CSV kind : ValuesOf<DATAPART_CSV>())
        folder.Read(Name(kind), [&](const std::string& text, const DroppedRowSink& sink) {
            if (!text.empty()) ReadTablePart(kind, ToBase64(text), 1, tables.Version, sink)(tables);
        });
}

GameDataManager LoadOwnTables(const std::filesystem::path& path, const FileSink& dropped) {
    const Folder folder(path, dropped);
    GameDataManager tables;
    tables.Slides = folder.Read("SlideSequence", CSVReader::ReadSlideSequences);
    tables.AbilityList = folder.Read("Ability", CSVReader::ParseAbilityCSV);
    tables.StrikePatterns = folder.Read("StrikePattern", CSVReader::ParseStrikePatternCSV);
    tables.ItemList = folder.Read("Item", CSVReader::ParseItemCSV);
    return tables;
}

GameDataManager LoadLocalTables(const std::filesystem::path& path, const FileSink& dropped) {
    const Folder folder(path, dropped);
    GameDataManager tables = LoadOwnTables(path, dropped);
    for (DATAPART_CSV kind : ValuesOf<DATAPART_CSV>())
        folder.Read(Name(kind), [&](const std::string& text, const DroppedRowSink& sink) { ReadLocalTable(kind, text, tables, sink); });
    return tables;
}

GameData LoadGameData(const std::filesystem::path& path) {
    VersionData downloaded;
    LoadDownloadedTables(path, downloaded);
    GameData data = GameData::Build(downloaded);
    const GameDataManager own = LoadOwnTables(path);
    own.LoadLocalDatabase(data, false);
    data.ItemDict = std::make_shared<GameTable<ItemData>>(ListToDict(own.ItemList, &ItemData::ItemID));
    return data;
}

PlayerNameDB LoadPlayerNames(const std::filesystem::path& path) {
    return Folder(path, {}).Read(
        "PlayerName", [](const std::string& text, const DroppedRowSink&) { return CSVReader::ParseCharacterNameCSV(text, true); });
}

}  // namespace sorvane
