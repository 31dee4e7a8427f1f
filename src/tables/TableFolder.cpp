/*
 * Loads game tables from a folder of CSV files, translating their cells on the way if another
 * language is asked for. Folder ties path, language and sink together, and its Read passes the
 * text of one file to a parser. Tables of the server kinds take the same path as a download,
 * through Base64 and ReadTablePart, while the others are parsed directly into a GameDataManager.
 * LoadLocalTables joins the two, and LoadGameData builds the registry from that.
 */
#include "tables/TableFolder.h"

#include <unordered_map>

#include "foundation/Base64.h"
#include "foundation/Files.h"
#include "model/GameDataManager.h"
#include "model/PlayerNameDB.h"
#include "model/VersionData.h"
#include "tables/CsvRecords.h"
#include "tables/TableParts.h"
#include "tables/TextGrid.h"

namespace sorvane {

namespace {

// Keeps references to the path and the sink, so both must outlive it.
class Folder {
public:
    Folder(const std::filesystem::path& path, const FileSink& dropped, LanguageE language = LanguageE::ZH)
        : path_(path), dropped_(dropped), language_(language) {
        // A missing file reads as an empty table, so without this check a wrong path would look
        // like a folder of empty tables.
        std::filesystem::directory_iterator exists(path);  // or throws
    }

    // What the parser makes of the file of one table.
    auto Read(const std::string& table, auto&& parse) const {
        const std::string file = table + ".csv";
        DroppedRowSink sink;
        // Stays empty when nobody listens, which spares the parser the work of describing dropped
        // rows. It refers to locals of this call, so a parser must not keep it.
        if (dropped_) sink = [&](const DroppedRow& row) { dropped_(file, row); };
        return parse(ReadTable(path_, table, language_), sink);
    }

private:
    const std::filesystem::path& path_;
    const FileSink& dropped_;
    LanguageE language_;
};

}  // namespace

std::string ReadTable(const std::filesystem::path& folder, const std::string& table, LanguageE language) {
    const std::string file = table + ".csv";
    std::string text = ReadFile(folder / file).value_or("");
    if (language == LanguageE::ZH) return text;
    std::unordered_map<std::string, std::string> words;
    // The language's number is its column: for language 2, column 2 translates the text in column
    // 0. Empty translations are left out so that the original stays, and of two lines for the same
    // text the later one wins.
    for (const GridRow& row : CSVReader::SplitCsvGrid(ReadFile(folder / "words" / file).value_or("")))
        if (std::string word = row.Text(static_cast<size_t>(language)); !word.empty()) words[row.Text(0)] = std::move(word);
    if (words.empty()) return text;

    std::string translated;
    CsvRecords records(std::move(text));
    while (records.Next()) {
        for (const std::string_view cell : records.Cells()) {
            // Only a whole cell is looked up; a known text inside a longer cell is not replaced.
            const auto found = words.find(std::string(cell));
            translated += QuotedCell(found == words.end() ? cell : found->second) + ',';
        }
        // The comma after the last cell becomes the end of the record, so two cells keep one comma
        // between them.
        translated.back() = '\n';
    }
    return translated;
}

void LoadDownloadedTables(const std::filesystem::path& path, VersionData& tables, const FileSink& dropped, LanguageE language) {
    const Folder folder(path, dropped, language);
    for (DATAPART_CSV kind : ValuesOf<DATAPART_CSV>())
        folder.Read(Name(kind), [&](const std::string& text, const DroppedRowSink& sink) {
            // Encoded because ReadTablePart expects a part as it is sent. The step it returns is
            // run at once, and an empty table adds no part at all.
            if (!text.empty()) ReadTablePart(kind, ToBase64(text), 1, tables.Version, sink)(tables);
        });
}

GameDataManager LoadOwnTables(const std::filesystem::path& path, const FileSink& dropped, LanguageE language) {
    const Folder folder(path, dropped, language);
    GameDataManager tables;
    tables.Slides = folder.Read("SlideSequence", CSVReader::ReadSlideSequences);
    tables.AbilityList = folder.Read("Ability", CSVReader::ParseAbilityCSV);
    tables.GuildDepartments = folder.Read("GuildDepartment", CSVReader::ParseGuildDepartmentCSV);
    tables.StrikePatterns = folder.Read("StrikePattern", CSVReader::ParseStrikePatternCSV);
    tables.ItemList = folder.Read("Item", CSVReader::ParseItemCSV);
    return tables;
}

GameDataManager LoadLocalTables(const std::filesystem::path& path, const FileSink& dropped, LanguageE language) {
    GameDataManager tables = LoadOwnTables(path, dropped, language);
    const auto server = std::make_shared<VersionData>();
    LoadDownloadedTables(path, *server, dropped, language);
    // The server tables are complete by now; from here on the manager shares them.
    tables.ServerTables = server;
    return tables;
}

GameData LoadGameData(const std::filesystem::path& path, LanguageE language) {
    GameData data;
    LoadLocalTables(path, {}, language).LoadLocalDatabase(data, true);
    return data;
}

PlayerNameDB LoadPlayerNames(const std::filesystem::path& path, LanguageE language) {
    // The Folder and the empty sink it refers to are temporaries that last until the end of this
    // statement, long enough for Read.
    PlayerNameDB names = Folder(path, {}, language).Read("PlayerName", [](const std::string& text, const DroppedRowSink&) {
        return CSVReader::ParseCharacterNameCSV(text, true);
    });
    if (language != LanguageE::EN) return names;
    // Keeps a surname apart from a given name put right behind it: "Lee" becomes "Lee ". This must
    // come before the copies below, which then have the space too.
    for (std::string& surname : names.Surnames) surname += ' ';
    names.Surnames_CN = names.Surnames;
    names.MaleNames_CN = names.MaleNames;
    names.FemaleNames_CN = names.FemaleNames;
    return names;
}

}  // namespace sorvane
