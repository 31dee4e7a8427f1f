/*
 * Turns a character into the fighter that a battle uses, and holds the formulas for its values.
 * Many values have a base, made of the character's own value and a share of an attribute, and an
 * add-on, which is a percentage of that base set by health, mood or spirit. In guild battles the
 * add-ons fall away, and temporary changes are left out for some values but not for others.
 * GenerateCombatCharData calls the formulas and copies the skills; two more functions exchange
 * fighters as JSON.
 */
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

CombatCharData GenerateCombatCharData(const CharData& charData, const GameData& gameData, bool isGuildMode) {
    const CharTemplate* charTemplate = gameData.GetCharTemplate(charData.CharTemplateID);
    // The sprite and description come from the template, so no fighter can be made without one.
    if (!charTemplate) throw RuleError("Invalid char template id " + std::to_string(charData.CharTemplateID));

    CombatCharData fighter;
    fighter.IsPlayerChar = true;
    fighter.DisplayName = charData.CharacterName;
    fighter.CombatantID = charData.CharTemplateID;
    fighter.SpriteID = charTemplate->CharSpriteID;
    // Only the size of the grade reaches the fighter; its sign is dropped.
    fighter.StarGrade = static_cast<float>(std::abs(charData.StarGrade));
    fighter.Description = charTemplate->Description;
    fighter.Veterancy = charData.Veterancy;
    fighter.CombatStyles = charData.CombatStyles;

    const bool G = isGuildMode;
    // In guild battles the fighter carries attributes without temporary changes, although several
    // formulas below still use the current ones. Its derived values therefore cannot always be
    // recomputed from these attributes.
    fighter.Strength = static_cast<float>(G ? charData.StrengthGuildMode() : charData.StrengthCurrent());
    fighter.Dexerity = static_cast<float>(G ? charData.DexerityGuildMode() : charData.DexerityCurrent());
    fighter.Constitution = static_cast<float>(G ? charData.ConstitutionGuildMode() : charData.ConstitutionCurrent());
    fighter.Insight = static_cast<float>(G ? charData.InsightGuildMode() : charData.InsightCurrent());
    fighter.Fortune = static_cast<float>(G ? charData.FortuneGuildMode() : charData.FortuneCurrent());
    // A fighter starts at full health, whatever the character's HealthCurrent is. Mana instead
    // starts at a value of its own.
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
    // The third argument is the lowest choice that counts. Here and for the ultimate strike a
    // chosen 0 means the learned level; for special strikes 0 is a choice in itself, and only a
    // negative number means the learned level.
    SetSkillLevel(charData.ISReal(), charData.ISLevel, 1, fighter.InnerStrengthLevel, fighter.ISCustom);
    SetSkillLevel(charData.USReal(), charData.USLevel, 1, fighter.UltimateStrikeLevel, fighter.USCustom);
    SetSkillLevel(charData.SS1Real(), charData.SS1Level, 0, fighter.SpecialStrike1_Level, fighter.SS1Custom);
    SetSkillLevel(charData.SS2Real(), charData.SS2Level, 0, fighter.SpecialStrike2_Level, fighter.SS2Custom);
    SetSkillLevel(charData.SS3Real(), charData.SS3Level, 0, fighter.SpecialStrike3_Level, fighter.SS3Custom);
    // Home items have no part in guild battles, where the list stays empty.
    if (!G) fighter.HomeItems = charData.HomeItems;
    // A positive CharProperty travels as the first talent, ahead of the character's own.
    if (charData.CharProperty > 0) fighter.Talents.push_back(charData.CharProperty);
    fighter.Talents.insert(fighter.Talents.end(), charData.Talents.begin(), charData.Talents.end());
    return fighter;
}

// Rebuilds the character from its save and gives it the guild values, as the last argument of
// GenerateCombatCharData is true. Throws RuleError when the text holds no character.
std::string GetCharCombatantJson(const GameData& gameData, int starGrade, std::string_view charDataJson) {
    const std::optional<CharDataRaw> rawData = FromJson<CharDataRaw>(charDataJson);
    if (!rawData) throw RuleError("no saved character");
    int statusAutoID = 0;
    const CharData charData =
        AssembleCharDataFromSave(*rawData, gameData.GetCharTemplate(rawData->CharTemplateID), starGrade, gameData, statusAutoID, 0);
    return ToJson(GenerateCombatCharData(charData, gameData, true));
}

CombatCharData GetFriendRepCombatChar(std::string_view battleDataJson, int starGrade, std::string name) {
    // A text without a fighter gives one with the default values. The caller's grade and name
    // replace the stored ones in either case.
    CombatCharData fighter = FromJson<CombatCharData>(battleDataJson).value_or(CombatCharData{});
    fighter.StarGrade = static_cast<float>(starGrade);
    fighter.DisplayName = std::move(name);
    return fighter;
}

// With a learned level of 5 and a lowest choice of 1, choosing 3 gives level 3 and marks it as
// custom, while choosing 0 gives level 5 without the mark.
void SetSkillLevel(int learned, int chosen, int lowestChoice, int& level, bool& isCustom) {
    const bool isChosen = chosen >= lowestChoice;
    level = isChosen ? std::min(chosen, learned) : learned;
    isCustom = isChosen && chosen != learned;
}

// Most bases take the attributes with their temporary changes in guild battles too.

float GetCombatHPMax(const CharData& charData, bool forceHealthCap, bool isGuildMode) {
    const float base = GetCombatHPBase(charData, isGuildMode);
    // The guild value is the bare base, so forceHealthCap matters only outside guild battles.
    return isGuildMode ? base : base + GetCombatHPAddOn(charData, base, forceHealthCap);
}
float GetCombatHPBase(const CharData& charData, bool isGuildMode) {
    // Only the pool depends on the mode; the share of constitution is the same in both.
    const int pool = isGuildMode ? charData.HPMaxGuildMode() : charData.HPMaxCurrent();
    return static_cast<float>(charData.ConstitutionCurrent()) * ConstitutionMaxHPMod + static_cast<float>(pool);
}
float GetCombatHPAddOn(const CharData& charData, float hpBase, bool forceCap) {
    // Leaves out the share that depends on the character's health, so the maximum is the bare
    // base.
    if (forceCap) return 0;
    // The modifier is a percentage: -10 on a base of 500 gives -50, and so a maximum of 450.
    return HPMPMaxHeathMod(charData.CurrentHealth(), charData.HealthIndexCap) * 0.01f * hpBase;
}

float GetCombatManaMax(const CharData& charData, bool isGuildMode) {
    const float base = GetCombatManaMaxBase(charData, false);  // in guild battles too
    // Guild battles drop only the health share here; the base is the same in both modes.
    return isGuildMode ? base : base + GetCombatManaMaxAddOn(charData, base);
}
float GetCombatManaMaxBase(const CharData& charData, bool isGuildMode) {
    const int pool = isGuildMode ? charData.ManaMaxGuildMode() : charData.ManaMaxCurrent();
    return static_cast<float>(charData.InsightCurrent()) * InsightManaMaxMod + static_cast<float>(pool);
}
float GetCombatManaMaxAddOn(const CharData& charData, float manaBase) {
    return HPMPMaxHeathMod(charData.CurrentHealth(), charData.HealthIndexCap) * 0.01f * manaBase;
}
float GetCombatManaStart(const CharData& charData, bool isGuildMode) {
    const int pool = isGuildMode ? charData.StartManaGuildMode() : charData.StartManaCurrent();
    // Starting mana is worked out apart from the maximum and has no add-on, so the character's
    // health does not change it.
    return static_cast<float>(charData.InsightCurrent()) * InsightManaStartMod + static_cast<float>(pool);
}

float GetCombatAttack(const CharData& charData, bool guildMode) {
    const float base = GetCombatAttackBase(charData, false);  // in guild battles too
    // The mode decides only about the mood share, since the base above is taken with temporary
    // changes in both.
    return guildMode ? base : base + GetCombatAttackAddOn(charData, base);
}
float GetCombatAttackBase(const CharData& charData, bool isGuildMode) {
    const int attack = isGuildMode ? charData.AttackGuildMode() : charData.AttackCurrent();
    return static_cast<float>(attack + charData.StrengthCurrent() * StrengthAttackMod);
}
float GetCombatAttackAddOn(const CharData& charData, float attackBase) {
    // A percentage set by mood against its cap: a modifier of 5 on a base of 80 adds 4.
    return AttackInitiativeMoodMod(charData.CurrentMood(), charData.MoodIndexCap) * attackBase * 0.01f;
}

float GetCombatAccuracy(const CharData& charData, bool isGuildMode) {
    const float base = GetCombatAccuracyBase(charData, isGuildMode);
    return isGuildMode ? base : base + GetCombatAccuracyAddOn(charData, base);
}
float GetCombatAccuracyBase(const CharData& charData, bool isGuildMode) {
    const int accuracy = isGuildMode ? charData.AccuracyGuildMode() : charData.AccuracyCurrent();
    // Accuracy, evasion and initiative all weigh dexterity with DexAccuracyMod, so changing it
    // moves the three together.
    return static_cast<float>(accuracy + charData.DexerityCurrent() * DexAccuracyMod);
}
float GetCombatAccuracyAddOn(const CharData& charData, float accuracyBase) {
    // Spirit drives accuracy and evasion through the same modifier, as mood does for attack and
    // initiative.
    return EvasionAccuracySpiritMod(charData.CurrentSpirit(), charData.SpiritIndexCap) * 0.01f * accuracyBase;
}

float GetCombatEvasion(const CharData& charData, bool isGuildMode) {
    const float base = GetCombatEvasionBase(charData, isGuildMode);
    return isGuildMode ? base : base + GetCombatEvasionAddOn(charData, base);
}
float GetCombatEvasionBase(const CharData& charData, bool isGuildMode) {
    const int evasion = isGuildMode ? charData.EvasionGuildMode() : charData.EvasionCurrent();
    return static_cast<float>(evasion + charData.DexerityCurrent() * DexAccuracyMod);
}
float GetCombatEvasionAddOn(const CharData& charData, float evasionBase) {
    return EvasionAccuracySpiritMod(charData.CurrentSpirit(), charData.SpiritIndexCap) * 0.01f * evasionBase;
}

int GetCombatInitiative(const CharData& charData, bool isGuildMode) {
    const int base = GetCombatInitiativeBase(charData, isGuildMode);
    // Initiative stays a whole number, so the sum is rounded down: a base of 33 with a modifier of
    // 10 gives 36.3 and ends at 36.
    return isGuildMode ? base : FloorToInt(GetCombatInitiativeAddOn(charData, base) + static_cast<float>(base));
}
int GetCombatInitiativeBase(const CharData& charData, bool isGuildMode) {
    return (isGuildMode ? charData.InitiativeGuildMode() : charData.InitiativeCurrent()) + charData.DexerityCurrent() * DexAccuracyMod;
}
float GetCombatInitiativeAddOn(const CharData& charData, int initiativeBase) {
    return AttackInitiativeMoodMod(charData.CurrentMood(), charData.MoodIndexCap) * 0.01f * static_cast<float>(initiativeBase);
}

int GetCombatDamageReduction(const CharData& charData, bool isGuildMode) {
    // The one combat value here with neither a share of an attribute nor an add-on.
    return isGuildMode ? charData.DamageReductionGuildMode() : charData.DamageReductionCurrent();
}

// The values below are without temporary changes altogether in guild battles.

float GetCombatCritDamageMod(const CharData& charData, bool isGuildMode) {
    // The value and the strength must come from the same mode, or temporary strength would slip
    // into guild battles.
    return static_cast<float>(isGuildMode ? charData.CritDamageModGuildMode() + charData.StrengthGuildMode() * StrengthCritDamageMod
                                          : charData.CritDamageModCurrent() + charData.StrengthCurrent() * StrengthCritDamageMod);
}
float GetCombatMeleeDefence(const CharData& charData, bool isGuildMode) {
    const int defence = isGuildMode ? charData.MeleeDefenceGuildMode() : charData.MeleeDefenceCurrent();
    const int constitution = isGuildMode ? charData.ConstitutionGuildMode() : charData.ConstitutionCurrent();
    return static_cast<float>(defence) + static_cast<float>(constitution) * ConstitutionMeleeDefMod;
}
float GetCombatWeaponDefence(const CharData& charData, bool isGuildMode) {
    const int defence = isGuildMode ? charData.WeaponDefenceGuildMode() : charData.WeaponDefenceCurrent();
    const int constitution = isGuildMode ? charData.ConstitutionGuildMode() : charData.ConstitutionCurrent();
    // Weapon defence weighs constitution with the melee modifier, so changing that constant moves
    // both defences.
    return static_cast<float>(defence) + static_cast<float>(constitution) * ConstitutionMeleeDefMod;
}

float GetLuckyAcc(const CharData& charData, bool isGuildMode) {
    // Fortune is the only source of the lucky values. Evasion and critical hits below return this
    // same number, so a change here reaches all three.
    return static_cast<float>(isGuildMode ? charData.FortuneGuildMode() : charData.FortuneCurrent()) * FortuneLuckyStatMod;
}
float GetLuckyEvasion(const CharData& charData, bool isGuildMode) { return GetLuckyAcc(charData, isGuildMode); }
float GetLuckyCrit(const CharData& charData, bool isGuildMode) { return GetLuckyAcc(charData, isGuildMode); }

}  // namespace sorvane::GameSystem
