/*
 * Builds characters from the server's saved records, together with their four random streams, and
 * decides which of them the game sees. MakeCache does the building; SetCurrentChar makes the
 * result the current character and empties the kept cache. In between, charDataCache can hold a
 * newer state back while a playback still shows the older one. Character and streams are replaced
 * together, so that later draws match the state they belong to.
 */
#include "foundation/Log.h"
#include "game/CharDataCache.h"
#include "game/Requests.h"
#include "model/CharTemplate.h"
#include "model/CharacterSave.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "server/client/ClientData.h"
#include "server/records/SavedCharacters.h"
#include "simulation/Events.h"
#include "simulation/Selections.h"

namespace sorvane {

GameManagerCharData::GameManagerCharData() : CurrentGameDate(GameValues::GetGameDateStart()) {}
// Defined here because the header only declares CharDataCache, and unique_ptr needs the whole type
// to delete it.
GameManagerCharData::~GameManagerCharData() = default;

// Gives null for an unknown ID, for a record that can't be converted, and for an exception on the
// way, so callers have one kind of failure to check.
std::unique_ptr<GameManagerCharData::CharDataCache> GameManagerCharData::MakeCache(int pcrID) const {
    const dbPlayerCharacter* record = Server().FindCharacter(pcrID);
    if (!record) return nullptr;
    try {
        const std::optional<CharDataRaw> raw = GameSystem::dbPlayerCharacterToCharDataRaw(*record);
        if (!raw) return nullptr;
        const GameData& tables = Tables();
        const CharTemplate* charTemplate = tables.GetCharTemplate(raw->CharTemplateID);
        int CharStatusAutoID = 0;
        // Filled by position, so the order must follow the members of CharDataCache. Each stream
        // is rebuilt from its seed and the number of draws already used.
        auto cache = std::make_unique<CharDataCache>(CharDataCache{
            record->PCR_ActionCount,
            GameSystem::AssembleCharDataFromSave(*raw, charTemplate, record->PCR_CurrentGrade, tables, CharStatusAutoID, pcrID),
            {raw->ActionResultSeed, raw->ActionResultSeedUse},
            {raw->ActionSelectionSeed, raw->ActionSelectionSeedUse},
            {raw->EventSelectionSeed, raw->EventSelectionSeedUse},
            {raw->BattleSeed, raw->BattleSeedUse}});
        // Without a template the name is localized as for a character who isn't male.
        cache->Character.CharacterName = Game().LocalizePlayerName(record->PCR_CharacterName, charTemplate && charTemplate->IsMale);
        return cache;
    } catch (const std::exception& error) {
        LogError("Character " + ToText(pcrID) + " cannot be loaded: " + error.what());
        return nullptr;
    }
}

const CharData* GameManagerCharData::CharacterOf(const CharDataCache* cache) { return cache ? &cache->Character : nullptr; }

// The cache must not be null: callers check that first.
void GameManagerCharData::SetCurrentChar(std::unique_ptr<CharDataCache> cache) {
    ActionResultRandomer = cache->ActionResult;
    ActionSelectionRandomer = cache->ActionSelection;
    EventSelectionRandomer = cache->EventSelection;
    BattleRandomer = cache->Battle;
    // Must come before the next line, which moves the character out of the cache.
    CharGameSession session = Game().CreateGameSession(cache->Character, cache->ActionCount);
    SinglePlayerData::Instance->SetCurrentChar(std::move(cache->Character), std::move(session));
    // Drops a kept state too when the new character came by another way, as in LoadCharacter; it
    // would otherwise pass for the newest.
    charDataCache = nullptr;
}

bool GameManagerCharData::LoadCharacter(int charID) {
    auto cache = MakeCache(charID);
    // On failure the current character and its streams stay as they were.
    if (!cache) return false;
    SetCurrentChar(std::move(cache));
    return true;
}

void GameManagerCharData::DrawMissingSelections(CharData& charData) {
    const GameData& tables = Tables();
    // In the server's order: each draw moves the streams on.
    charData.ActionSelection = GameSystem::GetNewTurnActionSelection(GameSystem::GetNewTurnActionOptions(charData, tables), charData,
                                                                     ActionSelectionRandomer, tables);
    GameSystem::CheckForNewRomanceTarget(charData, tables);
    charData.QuestSelection = GameSystem::GetQuestSelections(charData, ActionSelectionRandomer, tables);
    charData.RomanceEvents = GameSystem::GetRomanceEventSelections(charData, ActionSelectionRandomer, tables);
    charData.RegionGuildEvents = GameSystem::GetNewTurnRegionGuildEvent(charData, EventSelectionRandomer, tables);
    charData.RegionExplorationEvents = GameSystem::GetNewTurnExplorationEvent(charData, EventSelectionRandomer, tables);
    charData.RegionExplorationForecast = GameSystem::GetNewTurnAdventureEventForcast();
    // Books draw from a copy, so their draws don't move the real stream on, and the job changes
    // below continue where the romance events left it.
    GameRandom bookRandomer = ActionSelectionRandomer.Clone();
    charData.BookSelections = GameSystem::GetBookOptions(*tables.BookDict, charData, bookRandomer);
    charData.JobChangeSelections = GameSystem::GetJobChangeOptions(tables.GetCompanyFullList(), charData, ActionSelectionRandomer);
}

std::optional<CharDataRaw> GameManagerCharData::ConvertCurrentCharToRaw() const {
    const auto& character = SinglePlayerData::Instance->CharData;
    if (!character) return {};
    // Seed and used count are the two values from which MakeCache rebuilds a stream.
    const auto saved = [](const GameRandom& stream) { return GameSystem::SavedStream{stream.GetSeed(), stream.UsedCount()}; };
    return GameSystem::ConvertCharDataToRaw(*character, saved(ActionResultRandomer), saved(ActionSelectionRandomer),
                                            saved(EventSelectionRandomer), saved(BattleRandomer));
}

const CharData* GameManagerCharData::GetCharDataCache(bool saveCache) {
    const SinglePlayerData* player = SinglePlayerData::Instance;
    if (!player || !player->CharData) return nullptr;
    if (saveCache) {
        // Once kept, the same state is given out until it is applied or replaced, even if the
        // server's record has changed since.
        if (!charDataCache) charDataCache = MakeCache(player->CharData->CharID);
        return CharacterOf(charDataCache.get());
    }
    // Built anew at each call, which ends the life of the character that the previous such call
    // returned.
    shownCharData = MakeCache(player->CharData->CharID);
    return CharacterOf(shownCharData.get());
}

const CharData& GameManagerCharData::ApplyCharDataCache(bool forceLoad) {
    // Needs a current character.
    CharData& current = SinglePlayerData::Instance->CharData.value();
    if (!charDataCache || forceLoad) charDataCache = MakeCache(current.CharID);
    // Nothing could be built: the shown character stays, and no change is announced.
    if (!charDataCache) return current;
    SetCurrentChar(std::move(charDataCache));
    Game().Show(GameChange::Character);
    return current;
}

void GameManagerCharData::KeepNewestCharData() {
    // Replaces a kept state. If the build fails nothing is kept, and NewestCharData falls back on
    // the shown character.
    if (const auto& character = SinglePlayerData::Instance->CharData) charDataCache = MakeCache(character->CharID);
}

const CharData& GameManagerCharData::NewestCharData() const {
    const CharData* cached = CharacterOf(charDataCache.get());
    return cached ? *cached : Character();
}

}  // namespace sorvane
