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
std::string GetGuildDataJsonWithPCRCharData(const GameData& Data, std::string_view CharDataRawJson, int StarGrade, int PCR_ID,
                                            std::string_view ExistingGuildCharJson);
std::string GetNewGuildCharDataJson_MainCharacters(const GameData& Data, std::string_view CharDataRawJson, int StarGrade, int PCR_ID,
                                                   std::string_view GuildCharJson);
// The same of an opponent from the tables, and with it the saved character made for it.
std::string GetGuildDataJsonWithNPC_ID(const GameData& Data, int NPCTemplateID);
std::array<std::string, 2> GetNewGuildCharDatJson_NPC(const GameData& Data, int ID);

// The guild characters themselves.
std::optional<GuildCharData> CreateGuildChar_PCR(const GameData& Data, std::string_view CharDataRawJson, int StarGrade, int PCR_ID,
                                                 std::string_view GuildCharJson);
GuildCharData CreateGuildChar_NPC(const GameData& Data, int ID, std::string_view GuildCharJson, std::string_view NPCCharDataRawJson);

// Training. Single combat values can't be trained so far.
void GuildMode_ItemUse(const GameData& Data, GuildCharData& guildChar, const ItemData& item);
void GuildMode_CombatSkillUp(GuildCharData& guildChar, int SkillID);
inline void GuildMode_CombatStatUpdate(GuildCharData& /*guildChar*/, CombatStat /*stat*/, int /*Amount*/) {}

// Replays the choices of combat skills on the saved character itself. Other actions change nothing.
void ExecuteGuildModeGameSession(CharDataRaw& charDataRaw, const CharGameSession& charGameSession);
bool ProcessGuildGameAction(CharDataRaw& charDataRaw, const GameAction& gameAction);

// The health with which the opponents of a stage begin; 0 for an unknown one.
std::vector<int> GetStageEnemiesFullHealth(const GameData& Data, const std::vector<int>& EnemyID);
// Changes nothing: what a battle leaves of that health is for the guild mode to record.
inline void GuildMode_BattleResolution(const BattleResult& /*battleResult*/) {}

}  // namespace sorvane::GuildSession
