#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Serialization.h"
#include "game/CharDataCache.h"
#include "model/SinglePlayerData.h"
#include "server/client/ClientData.h"
#include "tables/Localization.h"

namespace sorvane {

void GameManager::ParseClientActionJson(const std::string& input) {
    if (input.empty()) return;
    std::optional<std::vector<std::string>> texts;
    try {
        texts = FromJson<std::vector<std::string>>(input);
    } catch (const JsonError&) {
    }
    if (!texts) return LogWarning("Client Action Json DataStrings failed to pass");
    for (size_t i = 0; i < texts->size(); ++i) {
        try {
            if (auto action = ClientAction::ParseDataString((*texts)[i])) {
                clientActionQueue.push_back(std::move(*action));
                continue;
            }
        } catch (const JsonError&) {
        }
        LogError("Client action " + ToText(static_cast<int>(i)) + " of an answer cannot be read");
    }
    if (const auto& character = SinglePlayerData::Instance->CharData) charDataCache = MakeCache(character->CharID);
}

const CharData* GameManager::GetCacheCharData() { return GetCharDataCache(true); }

const CharData* GameManager::GetCharDataCache(bool SaveCache) {
    const SinglePlayerData* player = SinglePlayerData::Instance;
    if (!player || !player->CharData) return nullptr;
    if (SaveCache) {
        if (!charDataCache) charDataCache = MakeCache(player->CharData->CharID);
        return CharacterOf(charDataCache.get());
    }
    shownCharData = MakeCache(player->CharData->CharID);
    return CharacterOf(shownCharData.get());
}

const CharData& GameManager::ApplyCharDataCache(bool ForceLoad) {
    CharData& current = SinglePlayerData::Instance->CharData.value();
    if (!charDataCache || ForceLoad) charDataCache = MakeCache(current.CharID);
    if (!charDataCache) return current;
    SetCurrentChar(std::move(charDataCache));
    Show(GameChange::Character);
    return current;
}

const CharData& GameManager::NewestCharData() const {
    const CharData* cached = CharacterOf(charDataCache.get());
    return cached ? *cached : Character();
}

std::string GameManager::ContentBlockMessage() {
    return Localization::Get("ContentBlock_Line1") + "\n" + Localization::Get("ContentBlock_Line2");
}

}  // namespace sorvane
