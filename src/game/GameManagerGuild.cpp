#include <algorithm>

#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManager.h"
#include "model/GameData.h"
#include "model/GuildCharData.h"
#include "server/client/NetworkManager.h"

namespace sorvane {

std::optional<GuildCharData> GameManager::GetGuildCharData(int PCR_ID) {
    ServerData& data = NetworkManager::Instance->serverData;
    const dbPlayerCharacter* character = data.FindCharacter(PCR_ID);
    if (!character) return LogError("Invalid PCR_ID " + ToText(PCR_ID)), std::nullopt;
    const auto plus = std::ranges::find(data.SectCharacterPlus, PCR_ID, &dbSectPlayerCharacterPlus::PCR_CharacterID);
    const std::string training = plus == data.SectCharacterPlus.end() ? "" : plus->SPC_Detail;
    const GameData& tables = *GameData::Instance();
    if (tables.GetCharTemplate(character->PCR_CharacterID))
        return GuildCharData::CreateWithCharDataRaw(character->PCR_CharacterData, tables, character->PCR_CurrentGrade, PCR_ID, training);
    const CombatCharData* npc = tables.GetNPCCombatant(character->PCR_CharacterID);
    return npc ? std::optional(GuildCharData::CreateWithNPCChar(*npc, training, "")) : std::nullopt;
}

// A day after it was made, and once it has rested from its last challenge.
bool GameManager::IsGuildCharAvaliable(int PCR_ID, int) const {
    ServerData& data = NetworkManager::Instance->serverData;
    const dbPlayerCharacter* character = data.FindCharacter(PCR_ID);
    if (!character || (ServerTimeRef() - character->PCR_CreateDate).TotalSeconds() < 24 * 60 * 60) return false;
    const auto& challenges = data.SectPlayerCharacterChallenge;
    const auto challenge = std::ranges::find(challenges, PCR_ID, &dbSectPlayerCharacterChallenge::PCR_CharacterID);
    return challenge == challenges.end() || challenge->PCC_ChallengeCount <= 0;
}

}  // namespace sorvane
