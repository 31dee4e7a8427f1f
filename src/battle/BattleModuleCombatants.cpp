/*
 * Turns character data into the fighters of a battle and fits them to the battleground.
 * CombatantsSetup is the way in: it builds the fighter with its talents, techniques and strikes,
 * applies the arena's lasting bonuses, gives the special strikes their patterns and enters the
 * fighter in the lists of its side. The order matters, since each step works on what the one
 * before has left in the fighter. Arena bonuses on single strikes and the inner strength's status
 * effect have methods of their own, outside this chain.
 */
#include <algorithm>

#include "battle/BattleModule.h"
#include "battle/Battlef.h"
#include "battle/effects/StatusEffectHub.h"
#include "battle/strikes/SpecialStrikeRuntime.h"
#include "battle/techniques/FTRuntime.h"
#include "model/Capacities.h"
#include "model/GameData.h"
#include "model/Talent.h"
#include "tables/GameText.h"
#include "tables/SkillValues.h"

// Building fighters: everything about them that holds for the whole battle.

namespace sorvane {

namespace {

// A battleground's bonus names one style, or 99 or 100 for all unarmed or armed ones.
bool IsStyleMet(int requirement, CombatStyle style) {
    if (requirement == static_cast<int>(CombatStyle::MeleeTypes)) return Battlef::IsMelee(style);
    if (requirement == static_cast<int>(CombatStyle::WeaponTypes)) return Battlef::IsWeapon(style);
    // A requirement of 0 matches no style, not even one that has the number 0 itself.
    return requirement != 0 && requirement == static_cast<int>(style);
}

// The patterns that the tutorial's lesson needs for the first special strike of each side.
constexpr int kTutorialPlayerPattern = 28, kTutorialOpponentPattern = 19;

}  // namespace

void BattleModule::CombatantsSetup(bool isPlayerFaction, const CombatCharData& data, int teamMemberOrder, bool hasHPOverride) {
    // The dictionary owns the fighters through unique_ptr. It may grow later without moving them,
    // so the reference below and the pointer kept in the team order stay valid.
    CombatantDict.push_back(CreateCombatantRuntime(data, isPlayerFaction, hasHPOverride));
    CombatantRuntime& combatant = *CombatantDict.back();
    // The ID is the fighter's index in CombatantDict, while CharacterID keeps the number from the
    // data. Removing or reordering entries would make the IDs point to others.
    combatant.CombatantID = static_cast<int>(CombatantDict.size()) - 1;
    combatant.TeamMemberOrder = teamMemberOrder;
    // Has to follow the creation, because it changes the mana costs of strikes that must exist by
    // then, and precede the tutorial's sum below, which reads those costs.
    SetupCombatantBGEffect(combatant, data);
    SetStrikePatterns(combatant,
                      IsTutorialMode ? std::optional(isPlayerFaction ? kTutorialPlayerPattern : kTutorialOpponentPattern) : std::nullopt);
    IDList(isPlayerFaction).push_back(combatant.CombatantID);
    (isPlayerFaction ? PlayerTeamOrders : OpponentTeamOrders)
        .push_back(
            {.CombatantID = combatant.CombatantID, .IsPlayer = isPlayerFaction, .Combatant = &combatant, .Current = teamMemberOrder - 2});

    if (IsTutorialMode) {
        // Enough mana for every strike of the lesson.
        float cost = combatant.UltimateStrike ? combatant.UltimateStrike->ManaCost : 0;
        if (!combatant.SpecialStrikes.empty()) cost += combatant.SpecialStrikes.front()->ManaCost;
        // Costs of 120 and 80 against a mana of 150 give a current mana of 200 and a maximum of
        // 300. A fighter who already has enough keeps its own values.
        if (cost > combatant.ManaCurrent) {
            combatant.ManaMax = cost + 100;
            combatant.ManaCurrent = cost;
        }
    }
}

std::unique_ptr<CombatantRuntime> BattleModule::CreateCombatantRuntime(const CombatCharData& inputData, bool isPlayerFaction,
                                                                       bool hasHPOverride) {
    auto created = std::make_unique<CombatantRuntime>();
    CombatantRuntime& c = *created;
    c.Battle = this;
    c.DisplayName = inputData.DisplayName;
    c.Title = GameText::GetFighterTitle(inputData);
    c.IsPlayerFaction = isPlayerFaction;
    c.CharacterID = inputData.CombatantID;
    c.CharacterSpriteID = inputData.SpriteID;
    c.StarGrade = inputData.StarGrade;
    c.HealthMax = inputData.HealthMax;
    // Only opponents can enter with the health given in the data; players start full even when the
    // override is set.
    c.HealthCurrent = hasHPOverride && !isPlayerFaction ? inputData.HealthCurrent : inputData.HealthMax;
    c.ManaMax = inputData.ManaMax;
    c.ManaCurrent = c.StartMana = inputData.ManaCurrent;
    c.AttackBase = c.AttackCurrent = inputData.Attack;
    c.DamageReductionBase = c.DamageReductionCurrent = inputData.DamageReduction;
    c.EvasionBase = c.EvasionCurrent = inputData.Evasion;
    c.AccuracyBase = c.AccuracyCurrent = inputData.Accuracy;
    c.CritDamageModBase = c.CritDamageModCurrent = inputData.CritDamageMod;
    c.WeaponDefenceBase = c.WeaponDefenceCurrent = inputData.WeaponDefence;
    c.MeleeDefenceBase = c.MeleeDefenceCurrent = inputData.MeleeDefence;
    c.InitiativeBase = c.InitiativeCurrent = inputData.Initiative;
    c.Strength = c.StrengthCurrent = inputData.Strength;
    c.Dexerity = c.DexerityCurrent = inputData.Dexerity;
    c.Constitution = c.ConstitutionCurrent = inputData.Constitution;
    c.Fortune = c.FortuneCurrent = inputData.Fortune;
    c.Insight = c.InsightCurrent = inputData.Insight;
    c.LuckyAccuracy = inputData.LuckyAcc;
    c.LuckyCritRate = inputData.LuckyCrit;
    c.LuckyEvasion = inputData.LuckyEva;
    c.BattleChatID = inputData.BattleChatID;

    static const AIPreset nullAI{.AIName = "Null AI"};
    const AIPreset* preset = Data->GetAIPreset(inputData.AIPreset);
    c.EnemyAISetting = preset ? preset : &nullAI;

    // From here on the helpers are handed the fighter itself, so the plain stats above must be
    // filled in first. An unknown inner strength leaves ISValues empty, which
    // SetupInnerStrengthStatusEffect takes as having none.
    SetupTalentCombatStyleDMGBonus(inputData, c);
    if (const InnerStrengthData* row = Data->GetInnerStrength(inputData.InnerStrengthID, true))
        c.ISValues = GetISValues(*row, inputData.InnerStrengthLevel, &c);
    SetupFoundationTechPermaBuff(inputData, c);

    c.UltimateStrike = SetupSpecialStrikeRuntime(c, inputData.UltimateStrikeID, inputData.UltimateStrikeLevel);
    const std::pair<int, int> strikes[] = {{inputData.SpecialStrike1_ID, inputData.SpecialStrike1_Level},
                                           {inputData.SpecialStrike2_ID, inputData.SpecialStrike2_Level},
                                           {inputData.SpecialStrike3_ID, inputData.SpecialStrike3_Level}};
    for (const auto& [ID, level] : strikes) {
        // Empty places and unknown strikes leave no gap: the IDs 12, 0 and 7 give two strikes,
        // with 7 at index 1. An index into SpecialStrikes is therefore not the place number in the
        // data.
        if (ID <= 0) continue;
        if (auto strike = SetupSpecialStrikeRuntime(c, ID, level)) c.SpecialStrikes.push_back(std::move(strike));
    }
    return created;
}

// Adds up the style bonuses of all talents, so two talents for the same style both count. The
// style is the effect's code minus 400, which holds only while both enums keep the same order.
void BattleModule::SetupTalentCombatStyleDMGBonus(const CombatCharData& inputData, CombatantRuntime& combatant) const {
    for (int ID : inputData.Talents) {
        const Talent* talent = Data->GetTalent(ID);
        if (!talent) continue;
        // Their codes follow the order of the styles.
        for (const TalentEffect& effect : talent->Effects)
            if (effect.Type >= TalentEffectType::DamageBonusFist && effect.Type <= TalentEffectType::DamageBonusChi)
                combatant.TalentBonus[CombatStyle{static_cast<int>(effect.Type) - 400}] += effect.Value;
    }
}

void BattleModule::SetupFoundationTechPermaBuff(const CombatCharData& inputData, CombatantRuntime& combatant) const {
    for (const auto& [ID, level] : inputData.FoundationTechs)
        if (const FoundationTechData* row = Data->GetFoundationTech(ID))
            FoundationTechLibrary::SetupFoundationTechnique(combatant, *row, level);
}

// Gives null if the table has no such row or the library no runtime for it. Callers have to check,
// for the ultimate and a friend's strike as well as for the special ones.
std::unique_ptr<SpecialStrikeRuntime> BattleModule::SetupSpecialStrikeRuntime(CombatantRuntime& combatant, int skillID, int level) {
    const SpecialStrikeData* row = Data->GetSpecialStrike(skillID, true);
    if (!row) return nullptr;
    auto strike = SpecialStrikeLibrary::GetSpecialStrikeRuntime(row->LibraryID);
    if (strike) strike->InitSpecialStrike(combatant, GetSSValues(*row, level));
    return strike;
}

void BattleModule::SetStrikePatterns(CombatantRuntime& combatant, std::optional<int> tutorialOverride) {
    if (combatant.SpecialStrikes.empty()) return;
    // The strikes keep pointers into Data->AddOnCombos, so that table must not change while the
    // battle lasts. Each pattern used is taken off this list, so two strikes of one fighter do not
    // share one; fighters on both sides may.
    std::vector<const StrikePattern*> left;
    left.reserve(Data->AddOnCombos.size());
    for (const StrikePattern& pattern : Data->AddOnCombos) left.push_back(&pattern);
    for (const auto& strike : combatant.SpecialStrikes) {
        // Drawn also where the tutorial decides, so that the draws that follow stay the same.
        size_t pick = BattleRandom.Next(0, static_cast<int>(left.size()));
        // The exchange empties the override, so it serves the first strike alone. At that point
        // the list is still whole, and the number is the pattern's index in the table.
        if (tutorialOverride) pick = *std::exchange(tutorialOverride, std::nullopt);
        // Reached when the patterns have run out or the override lies beyond the table. The strike
        // then has no pattern, and no move can complete it.
        if (pick >= left.size()) continue;
        strike->CurrentStrikePattern = left[pick];
        left.erase(left.begin() + pick);
    }
}

// Meant to run once for each fighter, as the changes are written into its stats and costs. A
// ModValue of 10 turns an attack base of 200 into a gain of 20; one of -20 lowers a cost of 50 to
// 40. A second cost effect works on the already changed cost.
void BattleModule::SetupCombatantBGEffect(CombatantRuntime& combatant, const CombatCharData& data) const {
    if (!CurrentBattleGround) return;
    for (const ArenaEffectData& effect : CurrentBattleGround->ArenaEffects) {
        if (effect.Type == ArenaEffectType::AttackBaseMod) {
            const InnerStrengthData* row = Data->GetInnerStrength(data.InnerStrengthID, true);
            if (row && effect.Requirement == ArenaEffectRequirementType::InnerStrengthType1 &&
                effect.RequirementValue == static_cast<int>(row->InnerStrengthType1))
                combatant.StatDelta(CombatStat::AttackBase, combatant.AttackBase * effect.ModValue / 100);
        }
        if (effect.Type == ArenaEffectType::ManaCostMod)
            for (const auto& strike : combatant.SpecialStrikes)
                if (IsStyleMet(effect.RequirementValue, strike->SStrikeValues.Style))
                    strike->ManaCost += strike->ManaCost * effect.ModValue / 100;
    }
}

void BattleModule::OnSStrikeBGEffect(CombatStyle strikeStyle, InstanceAttackModifiers& modifiers) const {
    if (!CurrentBattleGround) return;
    for (const ArenaEffectData& effect : CurrentBattleGround->ArenaEffects) {
        if (!IsStyleMet(effect.RequirementValue, strikeStyle)) continue;
        // The two values differ in scale: a ModValue of 15 adds 0.15 to the damage modifier but a
        // full 15 to the accuracy. Several matching effects add up.
        if (effect.Type == ArenaEffectType::CombatStyleDamageMod) modifiers.UniversalDamageMod += effect.ModValue / 100.0f;
        if (effect.Type == ArenaEffectType::CombatStyleAccuracyMod) modifiers.LuckyAccMod += effect.ModValue;
    }
}

void BattleModule::SetupInnerStrengthStatusEffect(CombatantRuntime& combatant) {
    // Can be called again without stacking, since either the pointer or a flagged status stops it.
    // The flag set below is what this search looks for; if no effect came back, a later call tries
    // again.
    const bool hasOne = combatant.InnerStrength || std::any_of(combatant.BattleStatus.begin(), combatant.BattleStatus.end(),
                                                               [](const StatusEffectRuntime* effect) { return effect->IsInnerStrength; });
    if (!combatant.ISValues || hasOne) return;
    BattleFxEntries fx = NewFxEntries();
    combatant.InnerStrength = StatusEffectHub::AddStatusEffect(combatant, combatant.ISValues->ArchTypeID, *combatant.ISValues, fx);
    if (combatant.InnerStrength) combatant.InnerStrength->IsInnerStrength = true;
    QueueFx(fx);
}

}  // namespace sorvane
