#pragma once

#include <memory>
#include <vector>

#include "model/AbilityData.h"
#include "model/GuildDepartmentData.h"
#include "model/ItemData.h"
#include "model/SlideShowSequence.h"
#include "model/StrikePattern.h"

namespace sorvane {

class GameData;
struct VersionData;

// The tables that come with the application.
struct GameDataManager {
    std::vector<SlideShowSequence> Slides;
    std::vector<AbilityData> AbilityList;
    std::vector<GuildDepartmentData> GuildDepartments;
    sorvane::StrikePatterns StrikePatterns;

    // A local copy of what the server sends; none where only the lists above were asked for.
    std::vector<ItemData> ItemList;
    std::shared_ptr<const VersionData> ServerTables;

    // Completes the client's registry, or begins one, with what exists only here; with all tables when local
    // game data is in use. Of rows that share an id the first is taken and the others are logged.
    void LoadLocalDatabase(bool useLocalGameData) const;
    // The same for any registry.
    void LoadLocalDatabase(GameData& data, bool useLocalGameData) const;
};

}  // namespace sorvane
