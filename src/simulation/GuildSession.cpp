#include "simulation/GuildSession.h"

#include "foundation/Json.h"
#include "foundation/Rounding.h"
#include "model/GameData.h"
#include "model/Rewards.h"
#include "simulation/ActionFailure.h"
#include "simulation/CombatSkillActions.h"

namespace sorvane::GuildSession {

namespace {

const CombatCharData& FindNPC(const GameData& data, int id, const char* message) {
    const CombatCharData* npc = data.GetNPCCombatant(id);
    if (!npc) Fail(message, id);
    return *npc;
}

std::string TrainingOf(const std::optional<GuildCharData>& guildChar, const char* message) {
    if (!guildChar) Fail(message);
    return ToJson(*guildChar);
}

}  // namespace

std::string GetGuildDataJsonWithPCRCharData(const GameData& Data, std::string_view CharDataRawJson, int StarGrade, int PCR_ID,
                                            std::string_view ExistingGuildCharJson) {
    return TrainingOf(CreateGuildChar_PCR(Data, CharDataRawJson, StarGrade, PCR_ID, ExistingGuildCharJson),
                      "Unable to create new guild char char from char data");
}

std::string GetNewGuildCharDataJson_MainCharacters(const GameData& Data, std::string_view CharDataRawJson, int StarGrade, int PCR_ID,
                                                   std::string_view GuildCharJson) {
    return TrainingOf(CreateGuildChar_PCR(Data, CharDataRawJson, StarGrade, PCR_ID, GuildCharJson),
                      "Unable to create new guild char char from CharDataRawJson");
}

std::string GetGuildDataJsonWithNPC_ID(const GameData& Data, int NPCTemplateID) {
    return ToJson(GuildCharData::CreateWithNPCChar(FindNPC(Data, NPCTemplateID, "Invalid NPC Template ID {0}"), {}, {}));
}

std::array<std::string, 2> GetNewGuildCharDatJson_NPC(const GameData& Data, int ID) {
    CharDataRaw saved;
    const GuildCharData guildChar = GuildCharData::CreateNewNPCCharacter(FindNPC(Data, ID, "Invalid NPC ID: {0}"), saved);
    return {ToJson(guildChar), ToJson(saved)};
}

std::optional<GuildCharData> CreateGuildChar_PCR(const GameData& Data, std::string_view CharDataRawJson, int StarGrade, int PCR_ID,
                                                 std::string_view GuildCharJson) {
    return GuildCharData::CreateWithCharDataRaw(CharDataRawJson, Data, StarGrade, PCR_ID, GuildCharJson);
}

GuildCharData CreateGuildChar_NPC(const GameData& Data, int ID, std::string_view GuildCharJson, std::string_view NPCCharDataRawJson) {
    return GuildCharData::CreateWithNPCChar(FindNPC(Data, ID, "Invalid NPC ID: {0}"), GuildCharJson, NPCCharDataRawJson);
}

void GuildMode_ItemUse(const GameData& Data, GuildCharData& guildChar, const ItemData& item) {
    if (!GameSystem::CanGuildCharUseItem(guildChar.BaseCharData, guildChar, item, Data)) Fail("Illegal Guild Item usage");
    std::vector<SystemAction> extras;  // tomes have none
    GameSystem::GuildMode_ApplyValueUpdate(guildChar, GameSystem::ProcessReward(item.CharRewards, extras));
}

void GuildMode_CombatSkillUp(GuildCharData& guildChar, int SkillID) {
    CharValues subject{};
    switch (GameSystem::GetCombatSkillTypeByID(SkillID)) {
        case CombatSkillType::InnerStrength: subject = CharValues::InnerStrength; break;
        case CombatSkillType::SpecialStrike: subject = CharValues::SpecialStrike; break;
        case CombatSkillType::FoundationTech: subject = CharValues::FoundationTech; break;
        default: Fail("Invalid Skill ID {0}", SkillID);
    }
    GameSystem::GuildMode_ApplyValueUpdate(guildChar, ValueUpdate{subject, SkillID, {}});
}

void ExecuteGuildModeGameSession(CharDataRaw& charDataRaw, const CharGameSession& charGameSession) {
    for (const GameAction& gameAction : charGameSession.AwaitSyncActions) ProcessGuildGameAction(charDataRaw, gameAction);
}

bool ProcessGuildGameAction(CharDataRaw& charDataRaw, const GameAction& gameAction) {
    if (gameAction.Type != GameActionType::MidTurnActions) return false;
    switch (gameAction.MidTurnActionType) {
        case MidTurnActionType::SetCombatSkill: SetCombatSkillAction(charDataRaw, gameAction); return true;
        case MidTurnActionType::SetCombatSkillLevel: SetCombatSkillLevel(charDataRaw, gameAction); return true;
        default: return false;
    }
}

std::vector<int> GetStageEnemiesFullHealth(const GameData& Data, const std::vector<int>& EnemyID) {
    std::vector<int> health;
    for (int id : EnemyID) {
        const CombatCharData* npc = Data.GetNPCCombatant(id);
        health.push_back(npc ? FloorToInt(npc->HealthMax) : 0);
    }
    return health;
}

}  // namespace sorvane::GuildSession
