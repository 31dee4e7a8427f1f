/*
 * Fills a registry from the tables held here: with local game data it is first rebuilt whole from
 * the server copy, and the application's own lists are then set in either case.
 */
#include "model/GameDataManager.h"

#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/GameData.h"
#include "model/VersionData.h"

namespace sorvane {

void GameDataManager::LoadLocalDatabase(bool useLocalGameData) const {
    LoadLocalDatabase(GameData::Instance() ? *GameData::Instance() : GameData::MakeInstance({}), useLocalGameData);
}

void GameDataManager::LoadLocalDatabase(GameData& data, bool useLocalGameData) const {
    if (useLocalGameData) {
        // The assignment below replaces the whole registry, so its version is saved first and put
        // back; ServerTables must be set by then.
        const int version = data.Version;
        data = GameData::Build(*ServerTables);
        data.Version = version;
        const auto repeated = [](int id) { LogError("Item Dict already contains Key: " + ToText(id)); };
        data.ItemDict = std::make_shared<GameTable<ItemData>>(ListToDict(ItemList, &ItemData::ItemID, repeated));
    }
    data.SlideSequenceDict = std::make_shared<GameTable<SlideShowSequence>>(ListToDict(Slides, &SlideShowSequence::SequenceID));
    data.AbilityList = AbilityList;
    data.GuildDepartments = GuildDepartments;
    data.BasicCombos = StrikePatterns.BasicCombos;
    data.AddOnCombos = StrikePatterns.AddOnCombos;
}

}  // namespace sorvane
