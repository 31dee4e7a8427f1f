#include "model/CombatStats.h"

#include <algorithm>
#include <cstdlib>

#include "foundation/Json.h"
#include "foundation/Rounding.h"
#include "foundation/RuleError.h"
#include "model/CharTemplate.h"
#include "model/CharacterSave.h"
#include "model/GameData.h"
#include "model/GameValues.h"

namespace sorvane::GameSystem {

using namespace GameValues;

CombatCharData GenerateCombatCharData(const CharData& charData, const GameData& gameData, bool IsGuildMode) {
    const CharTemplate* charTemplate = gameData.GetCharTemplate(charData.CharTemplateID);
    if (!charTemplate) throw RuleError("Invalid char template id " + std::to_string(charData.CharTemplateID));

    CombatCharData fighter;
    fighter.IsPlayerChar = true;
    fighter.DisplayName = charData.CharacterName;
    fighter.CombatantID = charData.CharTemplateID;
    fighter.SpriteID = charTemplate->CharSpriteID;
    fighter.StarGrade = static_cast<float>(std::abs(charData.StarGrade));
    fighter.Description = charTemplate->Description;
    fighter.Veterancy = charData.Veterancy;
    fighter.CombatStyles = charData.CombatStyles;

    const bool G = IsGuildMode;
    fighter.Strength = static_cast<float>(G ? charData.StrengthGuildMode() : charData.StrengthCurrent());
    fighter.Dexerity = static_cast<float>(G ? charData.DexerityGuildMode() : charData.DexerityCurrent());
    fighter.Constitution = static_cast<float>(G ? charData.ConstitutionGuildMode() : charData.ConstitutionCurrent());
    fighter.Insight = static_cast<float>(G ? charData.InsightGuildMode() : charData.InsightCurrent());
    fighter.Fortune = static_cast<float>(G ? charData.FortuneGuildMode() : charData.FortuneCurrent());
    fighter.HealthMax = fighter.HealthCurrent = GetCombatHPMax(charData, G, G);
    fighter.ManaMax = GetCombatManaMax(charData, G);
    fighter.ManaCurrent = GetCombatManaStart(charData, G);
    fighter.Attack = GetCombatAttack(charData, G);
    fighter.Accuracy = GetCombatAccuracy(charData, G);
    fighter.Evasion = GetCombatEvasion(charData, G);
    fighter.CritDamageMod = GetCombatCritDamageMod(charData, G);
    fighter.Initiative = static_cast<float>(GetCombatInitiative(charData, G));
    fighter.MeleeDefence = GetCombatMeleeDefence(charData, G);
    fighter.WeaponDefence = GetCombatWeaponDefence(charData, G);
    fighter.DamageReduction = static_cast<float>(GetCombatDamageReduction(charData, G));
    fighter.LuckyAcc = GetLuckyAcc(charData, G);
    fighter.LuckyEva = GetLuckyEvasion(charData, G);
    fighter.LuckyCrit = GetLuckyCrit(charData, G);

    fighter.FoundationTechs = charData.FoundationTechs;
    fighter.InnerStrengthID = charData.InnerStrengthID;
    fighter.UltimateStrikeID = charData.UltimateStrikeID;
    fighter.SpecialStrike1_ID = charData.SpecialStrike1_ID;
    fighter.SpecialStrike2_ID = charData.SpecialStrike2_ID;
    fighter.SpecialStrike3_ID = charData.SpecialStrike3_ID;
    SetSkillLevel(charData.ISReal(), charData.ISLevel, 1, fighter.InnerStrengthLevel, fighter.ISCustom);
    SetSkillLevel(charData.USReal(), charData.USLevel, 1, fighter.UltimateStrikeLevel, fighter.USCustom);
    SetSkillLevel(charData.SS1Real(), charData.SS1Level, 0, fighter.SpecialStrike1_Level, fighter.SS1Custom);
    SetSkillLevel(charData.SS2Real(), charData.SS2Level, 0, fighter.SpecialStrike2_Level, fighter.SS2Custom);
    SetSkillLevel(charData.SS3Real(), charData.SS3Level, 0, fighter.SpecialStrike3_Level, fighter.SS3Custom);
    if (!G) fighter.HomeItems = charData.HomeItems;
    if (charData.CharProperty > 0) fighter.Talents.push_back(charData.CharProperty);
    fighter.Talents.insert(fighter.Talents.end(), charData.Talents.begin(), charData.Talents.end());
    return fighter;
}

std::string GetCharCombatantJson(const GameData& gameData, int StarGrade, std::string_view charDataJson) {
    const std::optional<CharDataRaw> rawData = FromJson<CharDataRaw>(charDataJson);
    if (!rawData) throw RuleError("no saved character");
    int statusAutoID = 0;
    const CharData charData =
        AssembleCharDataFromSave(*rawData, gameData.GetCharTemplate(rawData->CharTemplateID), StarGrade, gameData, statusAutoID, 0);
    return ToJson(GenerateCombatCharData(charData, gameData, true));
}

CombatCharData GetFriendRepCombatChar(std::string_view battleDataJson, int starGrade, std::string name) {
    CombatCharData fighter = FromJson<CombatCharData>(battleDataJson).value_or(CombatCharData{});
    fighter.StarGrade = static_cast<float>(starGrade);
    fighter.DisplayName = std::move(name);
    return fighter;
}

void SetSkillLevel(int learned, int chosen, int lowestChoice, int& level, bool& isCustom) {
    const bool isChosen = chosen >= lowestChoice;
    level = isChosen ? std::min(chosen, learned) : learned;
    isCustom = isChosen && chosen != learned;
}

// Most bases take the attributes with their temporary changes in guild battles too.

float GetCombatHPMax(const CharData& charData, bool ForceHealthCap, bool IsGuildMode) {
    const float base = GetCombatHPBase(charData, IsGuildMode);
    return IsGuildMode ? base : base + GetCombatHPAddOn(charData, base, ForceHealthCap);
}
float GetCombatHPBase(const CharData& charData, bool IsGuildMode) {
    const int pool = IsGuildMode ? charData.HPMaxGuildMode() : charData.HPMaxCurrent();
    return static_cast<float>(charData.ConstitutionCurrent()) * ConstitutionMaxHPMod + static_cast<float>(pool);
}
float GetCombatHPAddOn(const CharData& charData, float HPBase, bool ForceCap) {
    if (ForceCap) return 0;
    return HPMPMaxHeathMod(charData.CurrentHealth(), charData.HealthIndexCap) * 0.01f * HPBase;
}

float GetCombatManaMax(const CharData& charData, bool IsGuildMode) {
    const float base = GetCombatManaMaxBase(charData, false);  // in guild battles too
    return IsGuildMode ? base : base + GetCombatManaMaxAddOn(charData, base);
}
float GetCombatManaMaxBase(const CharData& charData, bool IsGuildMode) {
    const int pool = IsGuildMode ? charData.ManaMaxGuildMode() : charData.ManaMaxCurrent();
    return static_cast<float>(charData.InsightCurrent()) * InsightManaMaxMod + static_cast<float>(pool);
}
float GetCombatManaMaxAddOn(const CharData& charData, float ManaBase) {
    return HPMPMaxHeathMod(charData.CurrentHealth(), charData.HealthIndexCap) * 0.01f * ManaBase;
}
float GetCombatManaStart(const CharData& charData, bool IsGuildMode) {
    const int pool = IsGuildMode ? charData.StartManaGuildMode() : charData.StartManaCurrent();
    return static_cast<float>(charData.InsightCurrent()) * InsightManaStartMod + static_cast<float>(pool);
}

float GetCombatAttack(const CharData& charData, bool GuildMode) {
    const float base = GetCombatAttackBase(charData, false);  // in guild battles too
    return GuildMode ? base : base + GetCombatAttackAddOn(charData, base);
}
float GetCombatAttackBase(const CharData& charData, bool IsGuildMode) {
    const int attack = IsGuildMode ? charData.AttackGuildMode() : charData.AttackCurrent();
    return static_cast<float>(attack + charData.StrengthCurrent() * StrengthAttackMod);
}
float GetCombatAttackAddOn(const CharData& charData, float AttackBase) {
    return AttackInitiativeMoodMod(charData.CurrentMood(), charData.MoodIndexCap) * AttackBase * 0.01f;
}

float GetCombatAccuracy(const CharData& charData, bool IsGuildMode) {
    const float base = GetCombatAccuracyBase(charData, IsGuildMode);
    return IsGuildMode ? base : base + GetCombatAccuracyAddOn(charData, base);
}
float GetCombatAccuracyBase(const CharData& charData, bool IsGuildMode) {
    const int accuracy = IsGuildMode ? charData.AccuracyGuildMode() : charData.AccuracyCurrent();
    return static_cast<float>(accuracy + charData.DexerityCurrent() * DexAccuracyMod);
}
float GetCombatAccuracyAddOn(const CharData& charData, float AccuracyBase) {
    return EvasionAccuracySpiritMod(charData.CurrentSpirit(), charData.SpiritIndexCap) * 0.01f * AccuracyBase;
}

float GetCombatEvasion(const CharData& charData, bool IsGuildMode) {
    const float base = GetCombatEvasionBase(charData, IsGuildMode);
    return IsGuildMode ? base : base + GetCombatEvasionAddOn(charData, base);
}
float GetCombatEvasionBase(const CharData& charData, bool IsGuildMode) {
    const int evasion = IsGuildMode ? charData.EvasionGuildMode() : charData.EvasionCurrent();
    return static_cast<float>(evasion + charData.DexerityCurrent() * DexAccuracyMod);
}
float GetCombatEvasionAddOn(const CharData& charData, float EvasionBase) {
    return EvasionAccuracySpiritMod(charData.CurrentSpirit(), charData.SpiritIndexCap) * 0.01f * EvasionBase;
}

int GetCombatInitiative(const CharData& charData, bool IsGuildMode) {
    const int base = GetCombatInitiativeBase(charData, IsGuildMode);
    return IsGuildMode ? base : FloorToInt(GetCombatInitiativeAddOn(charData, base) + static_cast<float>(base));
}
int GetCombatInitiativeBase(const CharData& charData, bool IsGuildMode) {
    return (IsGuildMode ? charData.InitiativeGuildMode() : charData.InitiativeCurrent()) + charData.DexerityCurrent() * DexAccuracyMod;
}
float GetCombatInitiativeAddOn(const CharData& charData, int InitiativeBase) {
    return AttackInitiativeMoodMod(charData.CurrentMood(), charData.MoodIndexCap) * 0.01f * static_cast<float>(InitiativeBase);
}

int GetCombatDamageReduction(const CharData& charData, bool IsGuildMode) {
    return IsGuildMode ? charData.DamageReductionGuildMode() : charData.DamageReductionCurrent();
}

// The values below are without temporary changes altogether in guild battles.

float GetCombatCritDamageMod(const CharData& charData, bool IsGuildMode) {
    return static_cast<float>(IsGuildMode ? charData.CritDamageModGuildMode() + charData.StrengthGuildMode() * StrengthCritDamageMod
                                          : charData.CritDamageModCurrent() + charData.StrengthCurrent() * StrengthCritDamageMod);
}
float GetCombatMeleeDefence(const CharData& charData, bool IsGuildMode) {
    const int defence = IsGuildMode ? charData.MeleeDefenceGuildMode() : charData.MeleeDefenceCurrent();
    const int constitution = IsGuildMode ? charData.ConstitutionGuildMode() : charData.ConstitutionCurrent();
    return static_cast<float>(defence) + static_cast<float>(constitution) * ConstitutionMeleeDefMod;
}
float GetCombatWeaponDefence(const CharData& charData, bool IsGuildMode) {
    const int defence = IsGuildMode ? charData.WeaponDefenceGuildMode() : charData.WeaponDefenceCurrent();
    const int constitution = IsGuildMode ? charData.ConstitutionGuildMode() : charData.ConstitutionCurrent();
    return static_cast<float>(defence) + static_cast<float>(constitution) * ConstitutionMeleeDefMod;
}

float GetLuckyAcc(const CharData& charData, bool IsGuildMode) {
    return static_cast<float>(IsGuildMode ? charData.FortuneGuildMode() : charData.FortuneCurrent()) * FortuneLuckyStatMod;
}
float GetLuckyEvasion(const CharData& charData, bool IsGuildMode) { return GetLuckyAcc(charData, IsGuildMode); }
float GetLuckyCrit(const CharData& charData, bool IsGuildMode) { return GetLuckyAcc(charData, IsGuildMode); }

}  // namespace sorvane::GameSystem
