#pragma once

#include <string>
#include <string_view>

#include "model/CharData.h"
#include "model/CombatCharData.h"

namespace sorvane {

class GameData;

namespace GameSystem {

// The combat form of a character. Guild battles leave out the character's condition and most temporary changes.
// Its title stays empty: it is the text of GetAdventureRank(Veterancy) in the language of whoever shows the fighter.
// Throws RuleError when the character's template does not exist.
CombatCharData GenerateCombatCharData(const CharData& charData, const GameData& gameData, bool isGuildMode);

// The combat form for guild battles of a saved character, both as JSON.
std::string GetCharCombatantJson(const GameData& gameData, int starGrade, std::string_view charDataJson);
// A friend's fighter from the combat form, the star grade and the name that the server's record holds.
CombatCharData GetFriendRepCombatChar(std::string_view battleDataJson, int starGrade, std::string name);

// The level at which an equipped skill fights: the chosen one as far as it is learned, or the learned one when the
// choice is below lowestChoice. It is custom when the choice is another than the learned level.
void SetSkillLevel(int learned, int chosen, int lowestChoice, int& level, bool& isCustom);

// The single combat values. Each is a base and, outside guild battles, an addition by the character's condition.
// Client and server must reach the same numbers: the order of every float operation counts.
float GetCombatHPMax(const CharData& charData, bool forceHealthCap, bool isGuildMode);
float GetCombatHPBase(const CharData& charData, bool isGuildMode);
float GetCombatHPAddOn(const CharData& charData, float hpBase, bool forceCap);
float GetCombatManaMax(const CharData& charData, bool isGuildMode);
float GetCombatManaMaxBase(const CharData& charData, bool isGuildMode);
float GetCombatManaMaxAddOn(const CharData& charData, float manaBase);
float GetCombatManaStart(const CharData& charData, bool isGuildMode);
float GetCombatAttack(const CharData& charData, bool guildMode);
float GetCombatAttackBase(const CharData& charData, bool isGuildMode);
float GetCombatAttackAddOn(const CharData& charData, float attackBase);
float GetCombatAccuracy(const CharData& charData, bool isGuildMode);
float GetCombatAccuracyBase(const CharData& charData, bool isGuildMode);
float GetCombatAccuracyAddOn(const CharData& charData, float accuracyBase);
float GetCombatEvasion(const CharData& charData, bool isGuildMode);
float GetCombatEvasionBase(const CharData& charData, bool isGuildMode);
float GetCombatEvasionAddOn(const CharData& charData, float evasionBase);
int GetCombatInitiative(const CharData& charData, bool isGuildMode);
int GetCombatInitiativeBase(const CharData& charData, bool isGuildMode);
float GetCombatInitiativeAddOn(const CharData& charData, int initiativeBase);
int GetCombatDamageReduction(const CharData& charData, bool isGuildMode);
float GetCombatCritDamageMod(const CharData& charData, bool isGuildMode);
float GetCombatMeleeDefence(const CharData& charData, bool isGuildMode);
float GetCombatWeaponDefence(const CharData& charData, bool isGuildMode);
float GetLuckyAcc(const CharData& charData, bool isGuildMode);
float GetLuckyEvasion(const CharData& charData, bool isGuildMode);
float GetLuckyCrit(const CharData& charData, bool isGuildMode);

}  // namespace GameSystem

}  // namespace sorvane
