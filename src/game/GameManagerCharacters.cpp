#include "engine/Engine.h"
#include "foundation/Log.h"
#include "game/DeviceRecords.h"
#include "game/Requests.h"
#include "model/CharacterSave.h"
#include "model/GameData.h"
#include "server/client/CharacterReplies.h"
#include "server/records/SavedCharacters.h"

namespace sorvane {

void GameManager::GetCharList(Then<const std::vector<dbPlayerCharacter>&> SuccessAction, Fail FailAction) {
    NetworkManager::Instance->GetCharacterList(Ask<GetCharacterListReplyObj>(
        F::GetCharacterList, "角色資料", [=](const auto& reply) { Run(SuccessAction, reply.CharacterDatas); }, FailAction));
}

void GameManager::GetSinglePlayCharDatas(Then<std::vector<CharData>, int> OnSuccess, Fail OnFail, bool forceConnect) {
    const Done answer = [=] {
        const ServerData& data = NetworkManager::Instance->serverData;
        Run(OnSuccess, GameSystem::dbPlayerCharListToCharDatas(data.PlayerCharacters, *GameData::Instance()),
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

struct GameManager::CharDataCache {
    int ActionCount;
    CharData Character;
    GameRandom ActionResult, ActionSelection, EventSelection, Battle;
};

GameManager::GameManager() = default;
GameManager::~GameManager() = default;

std::unique_ptr<GameManager::CharDataCache> GameManager::MakeCache(int PCR_ID) const {
    const dbPlayerCharacter* record = NetworkManager::Instance->serverData.FindCharacter(PCR_ID);
    const std::optional<CharDataRaw> raw = record ? GameSystem::dbPlayerCharacterToCharDataRaw(*record) : std::nullopt;
    if (!raw) return nullptr;
    int statusID = 0;
    const GameData& tables = *GameData::Instance();
    auto cache = std::make_unique<CharDataCache>(
        CharDataCache{record->PCR_ActionCount,
                      GameSystem::AssembleCharDataFromSave(*raw, tables.GetCharTemplate(raw->CharTemplateID), record->PCR_CurrentGrade,
                                                           tables, statusID, PCR_ID),
                      {raw->ActionResultSeed, raw->ActionResultSeedUse},
                      {raw->ActionSelectionSeed, raw->ActionSelectionSeedUse},
                      {raw->EventSelectionSeed, raw->EventSelectionSeedUse},
                      {raw->BattleSeed, raw->BattleSeedUse}});
    cache->Character.CharacterName = record->PCR_CharacterName;
    return cache;
}

void GameManager::SetCurrentChar(std::unique_ptr<CharDataCache> cache) {
    ActionResultRandomer = cache->ActionResult;
    ActionSelectionRandomer = cache->ActionSelection;
    EventSelectionRandomer = cache->EventSelection;
    BattleRandomer = cache->Battle;
    CharGameSession session = CreateGameSession(cache->Character, cache->ActionCount);
    SinglePlayerData::Instance->SetCurrentChar(std::move(cache->Character), std::move(session));
    Show(GameChange::Character);
}

bool GameManager::LoadCharacter(int CharID) {
    auto cache = MakeCache(CharID);
    if (!cache) return false;
    SetCurrentChar(std::move(cache));
    return true;
}

const CharData* GameManager::GetCharDataCache(bool SaveCache) {
    const SinglePlayerData* player = SinglePlayerData::Instance;
    if (!player || !player->CharData) return nullptr;
    if (!charDataCache || !SaveCache) charDataCache = MakeCache(player->CharData->CharID);
    return charDataCache ? &charDataCache->Character : nullptr;
}

const CharData& GameManager::ApplyCharDataCache(bool ForceLoad) {
    CharData& current = SinglePlayerData::Instance->CharData.value();
    if (!charDataCache || ForceLoad) charDataCache = MakeCache(current.CharID);
    if (charDataCache) SetCurrentChar(std::move(charDataCache));
    return current;
}

}  // namespace sorvane
