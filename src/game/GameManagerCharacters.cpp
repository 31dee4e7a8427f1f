#include "foundation/Log.h"
#include "game/CharDataCache.h"
#include "game/DeviceRecords.h"
#include "game/Requests.h"
#include "model/CharTemplate.h"
#include "model/CharacterSave.h"
#include "model/GameData.h"
#include "server/client/CharacterReplies.h"
#include "server/client/ClientData.h"
#include "server/records/SavedCharacters.h"
#include "simulation/Events.h"
#include "simulation/Selections.h"
#include "tables/Localization.h"
#include "ui/Popup.h"

namespace sorvane {

void GameManager::GetCharList(Then<const std::vector<dbPlayerCharacter>&> SuccessAction, Fail FailAction) {
    NetworkManager::Instance->GetCharacterList(Ask<GetCharacterListReplyObj>(
        F::GetCharacterList, "角色資料", [=](const auto& reply) { Run(SuccessAction, reply.CharacterDatas); }, FailAction));
}

void GameManager::GetSinglePlayCharDatas(Then<std::vector<CharData>, int> OnSuccess, Fail OnFail, bool forceConnect) {
    const Done answer = [=] {
        const ServerData& data = Server();
        Run(OnSuccess, GameSystem::dbPlayerCharListToCharDatas(data.PlayerCharacters, Tables()),
            data.GetPlayingSaveCharacterMSlotCountLimit());
    };
    if (!forceConnect) return answer();
    GetCharList([=](const auto&) { answer(); }, OnFail);
}

void GameManager::GetUnlockedCharacter(Done SuccessAction, Fail FailAction) {
    NetworkManager::Instance->GetUnlockedCharacters(Ask<GetUnlockCharactersReplyObj>(
        F::GetUnlockedCharacters, "角色資料", [=](const auto&) { Run(SuccessAction); }, FailAction));
}

void GameManager::GetUnlockTalents(Done OnSuccess, Fail OnFail) {
    NetworkManager::Instance->GetUnlockedTalents(Ask<GetUnlockTalentsReplyObj>(
        F::GetUnlockedTalents, "天賦資料", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

// ---- the character being raised ----

GameManager::GameManager() = default;
GameManager::~GameManager() = default;

std::unique_ptr<GameManager::CharDataCache> GameManager::MakeCache(int PCR_ID) const {
    const dbPlayerCharacter* record = Server().FindCharacter(PCR_ID);
    if (!record) return nullptr;
    try {
        const std::optional<CharDataRaw> raw = GameSystem::dbPlayerCharacterToCharDataRaw(*record);
        if (!raw) return nullptr;
        const GameData& tables = Tables();
        const CharTemplate* charTemplate = tables.GetCharTemplate(raw->CharTemplateID);
        int CharStatusAutoID = 0;
        auto cache = std::make_unique<CharDataCache>(CharDataCache{
            record->PCR_ActionCount,
            GameSystem::AssembleCharDataFromSave(*raw, charTemplate, record->PCR_CurrentGrade, tables, CharStatusAutoID, PCR_ID),
            {raw->ActionResultSeed, raw->ActionResultSeedUse},
            {raw->ActionSelectionSeed, raw->ActionSelectionSeedUse},
            {raw->EventSelectionSeed, raw->EventSelectionSeedUse},
            {raw->BattleSeed, raw->BattleSeedUse}});
        cache->Character.CharacterName = LocalizePlayerName(record->PCR_CharacterName, charTemplate && charTemplate->IsMale);
        return cache;
    } catch (const std::exception& error) {
        LogError("Character " + ToText(PCR_ID) + " cannot be loaded: " + error.what());
        return nullptr;
    }
}

const CharData* GameManager::CharacterOf(const CharDataCache* cache) { return cache ? &cache->Character : nullptr; }

void GameManager::SetCurrentChar(std::unique_ptr<CharDataCache> cache) {
    ActionResultRandomer = cache->ActionResult;
    ActionSelectionRandomer = cache->ActionSelection;
    EventSelectionRandomer = cache->EventSelection;
    BattleRandomer = cache->Battle;
    CharGameSession session = CreateGameSession(cache->Character, cache->ActionCount);
    SinglePlayerData::Instance->SetCurrentChar(std::move(cache->Character), std::move(session));
    charDataCache = nullptr;
}

bool GameManager::LoadCharacter(int CharID) {
    auto cache = MakeCache(CharID);
    if (!cache) return false;
    SetCurrentChar(std::move(cache));
    return true;
}

void GameManager::DrawMissingSelections(CharData& charData) {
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
    GameRandom bookRandomer = ActionSelectionRandomer.Clone();
    charData.BookSelections = GameSystem::GetBookOptions(*tables.BookDict, charData, bookRandomer);
    charData.JobChangeSelections = GameSystem::GetJobChangeOptions(tables.GetCompanyFullList(), charData, ActionSelectionRandomer);
}

void GameManager::InstantReloadGameSession(int pcr_id, Done OnFail) {
    const auto isThere = [pcr_id] { return Server().FindCharacter(pcr_id) != nullptr; };
    if (!isThere()) return Run(std::move(OnFail));
    GetCharList([=, this](const auto&) { isThere() ? StartLoadGame(pcr_id) : Run(OnFail); },
                [=](APIRequestFunc, APIError) { Run(OnFail); });
}

bool GameManager::SessionReload() {
    if (const auto& character = SinglePlayerData::Instance->CharData)
        InstantReloadGameSession(character->CharID, [this] { ForceReturnStartMenu(); });
    else
        Popup::PopupMessage("", Localization::Get("網絡延誤，請重新登入"), [this] { ForceReturnStartMenu(); });
    return true;
}

std::optional<CharDataRaw> GameManager::ConvertCurrentCharToRaw() const {
    const auto& character = SinglePlayerData::Instance->CharData;
    if (!character) return {};
    const auto saved = [](const GameRandom& stream) { return GameSystem::SavedStream{stream.GetSeed(), stream.UsedCount()}; };
    return GameSystem::ConvertCharDataToRaw(*character, saved(ActionResultRandomer), saved(ActionSelectionRandomer),
                                            saved(EventSelectionRandomer), saved(BattleRandomer));
}

}  // namespace sorvane
