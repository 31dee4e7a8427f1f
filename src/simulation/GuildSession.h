#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "model/BattleResult.h"
#include "model/CharGameSession.h"
#include "model/GuildCharData.h"

// What the game server does with guild characters. Their training is stored as a text of its own, which may be missing.
// All throw RuleError where an answer can't be given.

namespace sorvane::GuildSession {

// The training of a raised character, as it is stored: new, or that of an existing text.
std::string GetGuildDataJsonWithPCRCharData(const GameData& data, std::string_view charDataRawJson, int starGrade, int pcrID,
                                            std::string_view existingGuildCharJson);
std::string GetNewGuildCharDataJson_MainCharacters(const GameData& data, std::string_view charDataRawJson, int starGrade, int pcrID,
                                                   std::string_view guildCharJson);
// The same of an opponent from the tables, and with it the saved character made for it.
std::string GetGuildDataJsonWithNPC_ID(const GameData& data, int npcTemplateID);
std::array<std::string, 2> GetNewGuildCharDatJson_NPC(const GameData& data, int id);

// The guild characters themselves.
std::optional<GuildCharData> CreateGuildChar_PCR(const GameData& data, std::string_view charDataRawJson, int starGrade, int pcrID,
                                                 std::string_view guildCharJson);
GuildCharData CreateGuildChar_NPC(const GameData& data, int id, std::string_view guildCharJson, std::string_view npcCharDataRawJson);

// Training. Single combat values can't be trained so far.
void GuildMode_ItemUse(const GameData& data, GuildCharData& guildChar, const ItemData& item);
void GuildMode_CombatSkillUp(GuildCharData& guildChar, int skillID);
inline void GuildMode_CombatStatUpdate(GuildCharData& /*guildChar*/, CombatStat /*stat*/, int /*Amount*/) {}

// Replays the choices of combat skills on the saved character itself. Other actions change nothing.
void ExecuteGuildModeGameSession(CharDataRaw& charDataRaw, const CharGameSession& charGameSession);
bool ProcessGuildGameAction(CharDataRaw& charDataRaw, const GameAction& gameAction);

// The health with which the opponents of a stage begin; 0 for an unknown one.
std::vector<int> GetStageEnemiesFullHealth(const GameData& data, const std::vector<int>& enemyID);
// Changes nothing: what a battle leaves of that health is for the guild mode to record.
inline void GuildMode_BattleResolution(const BattleResult& /*battleResult*/) {}

}  // namespace sorvane::GuildSession
