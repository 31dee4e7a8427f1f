#include "tables/TableFolder.h"

#include "foundation/Base64.h"
#include "foundation/Files.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/VersionData.h"
#include "tables/TableParts.h"

namespace sorvane {

LocalAssets LoadTableFolder(const std::filesystem::path& folder, VersionData& tables, const FileSink& dropped) {
    auto read = [&](const std::string& name, auto&& parse) {
        std::string file = name + ".csv";
        DroppedRowSink sink;
        if (dropped) sink = [&](const DroppedRow& row) { dropped(file, row); };
        return parse(ReadFile(folder / file).value_or(""), sink);
    };
    std::filesystem::directory_iterator{folder};  // throws without a folder

    for (DATAPART_CSV kind : ValuesOf<DATAPART_CSV>())
        read(Name(kind), [&](const std::string& text, const DroppedRowSink& sink) {
            if (!text.empty()) ReadTablePart(kind, ToBase64(text), 1, tables.Version, sink)(tables);
        });

    LocalAssets assets;
    assets.Items = read("Item", CSVReader::ParseItemCSV);
    assets.Slides = read("SlideSequence", CSVReader::ReadSlideSequences);
    assets.Abilities = read("Ability", CSVReader::ParseAbilityCSV);
    assets.StrikePatterns = read("StrikePattern", CSVReader::ParseStrikePatternCSV);
    assets.Names = read("PlayerName", [](const std::string& text, auto&&) { return CSVReader::ParseCharacterNameCSV(text, true); });
    return assets;
}

void SetLocalAssets(GameData& data, const LocalAssets& assets) {
    data.ItemDict = std::make_shared<GameTable<ItemData>>(
        ListToDict(assets.Items, &ItemData::ItemID, [](int id) { LogWarning("Item Dict already contains Key: " + ToText(id)); }));
    data.SlideSequenceDict = std::make_shared<GameTable<SlideShowSequence>>(ListToDict(assets.Slides, &SlideShowSequence::SequenceID));
    data.AbilityList = assets.Abilities;
    data.BasicCombos = assets.StrikePatterns.BasicCombos;
    data.AddOnCombos = assets.StrikePatterns.AddOnCombos;
}

GameData LoadGameData(const std::filesystem::path& folder) {
    VersionData tables;
    LocalAssets assets = LoadTableFolder(folder, tables);
    GameData data = GameData::Build(tables);
    SetLocalAssets(data, assets);
    return data;
}

}  // namespace sorvane
