/*
 * Makes guild characters from saved characters or from opponents in the tables, writes their
 * training as text, trains them, and replays skill choices on a saved character. The functions
 * that return text add the failure message and the conversion to Json. Both kinds of training
 * build value updates and leave the change to GuildMode_ApplyValueUpdate, whereas the replay works
 * on the CharDataRaw alone. Nothing is kept between calls.
 */
#include "simulation/GuildSession.h"

#include "foundation/Json.h"
#include "foundation/Rounding.h"
#include "model/GameData.h"
#include "model/Rewards.h"
#include "simulation/ActionFailure.h"
#include "simulation/CombatSkillActions.h"

namespace sorvane::GuildSession {

namespace {

// Turns the null of an unknown id into a failure, so the callers can go on with a reference. The
// message needs a {0} for the id.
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

// Differs from GetNewGuildCharDataJson_MainCharacters in its failure message alone, so a change to
// CreateGuildChar_PCR reaches both.
std::string GetGuildDataJsonWithPCRCharData(const GameData& data, std::string_view charDataRawJson, int starGrade, int pcrID,
                                            std::string_view existingGuildCharJson) {
    return TrainingOf(CreateGuildChar_PCR(data, charDataRawJson, starGrade, pcrID, existingGuildCharJson),
                      "Unable to create new guild char char from char data");
}

std::string GetNewGuildCharDataJson_MainCharacters(const GameData& data, std::string_view charDataRawJson, int starGrade, int pcrID,
                                                   std::string_view guildCharJson) {
    return TrainingOf(CreateGuildChar_PCR(data, charDataRawJson, starGrade, pcrID, guildCharJson),
                      "Unable to create new guild char char from CharDataRawJson");
}

std::string GetGuildDataJsonWithNPC_ID(const GameData& data, int npcTemplateID) {
    return ToJson(GuildCharData::CreateWithNPCChar(FindNPC(data, npcTemplateID, "Invalid NPC Template ID {0}"), {}, {}));
}

std::array<std::string, 2> GetNewGuildCharDatJson_NPC(const GameData& data, int id) {
    CharDataRaw saved;
    // Fills saved as well, so it has to run before the texts are made. The training comes first in
    // the result, the saved character second.
    const GuildCharData guildChar = GuildCharData::CreateNewNPCCharacter(FindNPC(data, id, "Invalid NPC ID: {0}"), saved);
    return {ToJson(guildChar), ToJson(saved)};
}

std::optional<GuildCharData> CreateGuildChar_PCR(const GameData& data, std::string_view charDataRawJson, int starGrade, int pcrID,
                                                 std::string_view guildCharJson) {
    return GuildCharData::CreateWithCharDataRaw(charDataRawJson, data, starGrade, pcrID, guildCharJson);
}

GuildCharData CreateGuildChar_NPC(const GameData& data, int id, std::string_view guildCharJson, std::string_view npcCharDataRawJson) {
    return GuildCharData::CreateWithNPCChar(FindNPC(data, id, "Invalid NPC ID: {0}"), guildCharJson, npcCharDataRawJson);
}

void GuildMode_ItemUse(const GameData& data, GuildCharData& guildChar, const ItemData& item) {
    // Checked before anything is changed, so a refused item leaves the guild character as it was.
    if (!GameSystem::CanGuildCharUseItem(guildChar.BaseCharData, guildChar, item, data)) Fail("Illegal Guild Item usage");
    std::vector<SystemAction> extras;  // tomes have none
    GameSystem::GuildMode_ApplyValueUpdate(guildChar, GameSystem::ProcessReward(item.CharRewards, extras));
}

void GuildMode_CombatSkillUp(GuildCharData& guildChar, int skillID) {
    CharValues subject{};
    // The update needs the kind of skill, which is found from the id alone. The default branch
    // relies on Fail to throw; otherwise an update with an unset subject would be applied.
    switch (GameSystem::GetCombatSkillTypeByID(skillID)) {
        case CombatSkillType::InnerStrength: subject = CharValues::InnerStrength; break;
        case CombatSkillType::SpecialStrike: subject = CharValues::SpecialStrike; break;
        case CombatSkillType::FoundationTech: subject = CharValues::FoundationTech; break;
        default: Fail("Invalid Skill ID {0}", skillID);
    }
    GameSystem::GuildMode_ApplyValueUpdate(guildChar, ValueUpdate{subject, skillID, {}});
}

// The answer of each call is ignored, so an action of another kind is skipped and the rest still
// run.
void ExecuteGuildModeGameSession(CharDataRaw& charDataRaw, const CharGameSession& charGameSession) {
    for (const GameAction& gameAction : charGameSession.AwaitSyncActions) ProcessGuildGameAction(charDataRaw, gameAction);
}

// True means that the action was one of the two skill choices and was carried out.
bool ProcessGuildGameAction(CharDataRaw& charDataRaw, const GameAction& gameAction) {
    if (gameAction.Type != GameActionType::MidTurnActions) return false;
    switch (gameAction.MidTurnActionType) {
        case MidTurnActionType::SetCombatSkill: SetCombatSkillAction(charDataRaw, gameAction); return true;
        case MidTurnActionType::SetCombatSkillLevel: SetCombatSkillLevel(charDataRaw, gameAction); return true;
        default: return false;
    }
}

// Gives one number for each id in the same order, so an unknown id has to fill its place with 0.
// If opponent 4 has 250.7 health and 99 is unknown, {4, 99} gives {250, 0}.
std::vector<int> GetStageEnemiesFullHealth(const GameData& data, const std::vector<int>& enemyID) {
    std::vector<int> health;
    for (int id : enemyID) {
        const CombatCharData* npc = data.GetNPCCombatant(id);
        health.push_back(npc ? FloorToInt(npc->HealthMax) : 0);
    }
    return health;
}

}  // namespace sorvane::GuildSession
