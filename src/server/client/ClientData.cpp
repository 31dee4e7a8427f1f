/*
 * Reaches through the program's singletons to the tables, the cache and the raised character.
 */
#include "server/client/ClientData.h"

#include "model/GameData.h"
#include "model/SinglePlayerData.h"
#include "server/client/NetworkManager.h"

namespace sorvane {

const GameData& Tables() { return *GameData::Instance(); }

ServerData& Server() { return NetworkManager::Instance->serverData; }

// With a player but no character, value() throws; a missing player is not checked.
CharData& Character() { return SinglePlayerData::Instance->CharData.value(); }

const CharData* CharacterIfAny() {
    const SinglePlayerData* player = SinglePlayerData::Instance;
    return player && player->CharData ? &*player->CharData : nullptr;
}

}  // namespace sorvane
