#pragma once

#include "../Project.h"
#include "model/GameData.h"
#include "tables/TableFolder.h"

namespace sorvane {

// The game's own tables, as the client's registry.
inline const GameData& UseTables() {
    static const bool areLoaded = [] { return GameData::MakeInstance(LoadGameData(InProject("content/tables"))), true; }();
    (void)areLoaded;
    return *GameData::Instance();
}

}  // namespace sorvane
