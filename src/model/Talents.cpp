/*
 * Turns the effects of a talent into changes of a character. ApplyTalentBonus looks the talent up
 * and runs the parts one after the other: one-time resources if asked for, abilities, base stats,
 * techniques and index caps. The tables below map effect types to fields, so a new effect that
 * merely adds needs only a row. Stats and abilities are added to what the character already has,
 * so applying a talent twice counts it twice, while the talent modifiers are worked out from the
 * whole list each time.
 */
#include "model/Talents.h"

#include "model/FoundationTechData.h"
#include "model/GameData.h"
#include "model/Talent.h"

namespace sorvane::GameSystem {

namespace {

using Type = TalentEffectType;

// A value to which effects of one type add.
struct EffectTarget {
    // May occur in several rows of one table, and then each of those rows takes effect.
    Type Effect;
    int CharData::*Member;
};

// Ability effects go to the Temp fields, whereas the base stats below go to the AddOn fields.
const EffectTarget kAbilities[] = {
    {Type::Smartness, &CharData::TempSmartness},           {Type::Logic, &CharData::TempLogic},
    {Type::Creativity, &CharData::TempCreativity},         {Type::Solving, &CharData::TempSolving},
    {Type::Communications, &CharData::TempCommunications}, {Type::Charisma, &CharData::TempCharisma},
    {Type::Frugality, &CharData::TempFrugality},           {Type::CombatLore, &CharData::TempCombatLore},
    {Type::Hardiness, &CharData::TempHardiness},           {Type::HealthAwareness, &CharData::TempHealthCare},
    {Type::JobHopper, &CharData::TempJobHopper},
};

// AllFive has one row for each of the five attributes, so a single effect raises them all by its
// full value.
const EffectTarget kBaseStats[] = {
    {Type::Strength, &CharData::AddOnStrength},
    {Type::Constitution, &CharData::AddOnConstitution},
    {Type::Dexerity, &CharData::AddOnDexerity},
    {Type::Insight, &CharData::AddOnInsight},
    {Type::Fortune, &CharData::AddOnFortune},
    {Type::AllFive, &CharData::AddOnStrength},
    {Type::AllFive, &CharData::AddOnConstitution},
    {Type::AllFive, &CharData::AddOnDexerity},
    {Type::AllFive, &CharData::AddOnInsight},
    {Type::AllFive, &CharData::AddOnFortune},
    {Type::HealthMax, &CharData::AddOnHPMax},
    {Type::ManaMax, &CharData::AddOnManaMax},
    {Type::StartMana, &CharData::AddOnStartMana},
    {Type::AttackBase, &CharData::AddOnAttack},
    {Type::InitiativeBase, &CharData::AddOnInitiative},
    {Type::EvasionBase, &CharData::AddOnEvasion},
    {Type::AccuracyBase, &CharData::AddOnAccuracy},
    {Type::CritDamageMod, &CharData::AddOnCritDamageMod},
    {Type::MeleeDefence, &CharData::AddOnMeleeDefence},
    {Type::WeaponDefence, &CharData::AddOnWeaponDefence},
    {Type::DamageReduction, &CharData::AddOnDamageReduction},
};

// Compares every effect with every row and doesn't stop at the first match, since AllFive needs
// all five of its rows. An effect of AllFive with value 3 adds 3 to each attribute. Types that
// aren't in the table are passed over, which lets each part run over the same talent.
template <size_t N>
void AddEffects(CharData& charData, const Talent& talent, const EffectTarget (&targets)[N]) {
    for (const TalentEffect& effect : talent.Effects)
        for (const EffectTarget& target : targets)
            if (target.Effect == effect.Type) charData.*target.Member += effect.Value;
}

// A modifier that sums up the effects of one type, each scaled.
struct ModTarget {
    Type Effect;
    float TalentMods::*Member;
    // Turns the whole number of the effect into the unit of the member: 0.01 for fractions, 1 for
    // percentage points.
    float Scale;
};

// A FamilyExpenseMod of 10 becomes 0.1 here, while a SuccessRateSocialize of 10 stays 10
// percentage points.
const ModTarget kMods[] = {
    {Type::PerformanceReward, &TalentMods::WorkHardPerformanceBonus, 0.01f},
    {Type::FamilyExpenseMod, &TalentMods::FamilyExpenseMod, 0.01f},
    {Type::LivingExpenseMod, &TalentMods::LivingExpenseMod, 0.01f},
    {Type::ExpRewardMod, &TalentMods::BattleExpRewardMod, 0.01f},
    {Type::HealthPenaltyMod, &TalentMods::BattleHealthPenaltyMod, 0.01f},
    {Type::MoodRewardMod, &TalentMods::BattleMoodRewardMod, 0.01f},
    {Type::SuccessRateSocialize, &TalentMods::SocializeSuccessMod, 1},
    {Type::SuccessRateSlackOff, &TalentMods::SlackOffSuccessMod, 1},
    {Type::SuccessRateMeditation, &TalentMods::MediationSuccessMod, 1},
    {Type::SuccessRateTakeLeave, &TalentMods::TakeLeaveSuccessMod, 1},
    {Type::SuccessRateLeisure, &TalentMods::LeisureSuccessMod, 1},
    {Type::SuccessRateHardLabour, &TalentMods::HardLabourSuccessMod, 1},
    {Type::SuccessRateClerical, &TalentMods::ClericalSuccessMod, 1},
    {Type::SuccessRateCreative, &TalentMods::CreativeSuccessMod, 1},
    {Type::SuccessRatePlanning, &TalentMods::PlanningSuccessMod, 1},
    {Type::SuccessRateMeetClient, &TalentMods::MeetClientSuccessMod, 1},
    {Type::SuccessRateManagement, &TalentMods::ManagementSuccessMod, 1},
};

}  // namespace

std::vector<int> GetTalentList(const CharData& charData) {
    // A copy, so that the talent of the star grade can be appended without changing the
    // character's own list.
    std::vector<int> talents = charData.Talents;
    // A CharProperty of zero or less means that there is no such talent.
    if (charData.CharProperty > 0) talents.push_back(charData.CharProperty);
    return talents;
}

// The talent modifiers come from the character's own list, not from talentID. A talent must
// therefore be in Talents or CharProperty before this call, or its modifiers will be left out
// although its stats are added.
void ApplyTalentBonus(CharData& charData, int talentID, const GameData& gameData, bool includeCharCreationOneTimeBonus) {
    const Talent* talent = gameData.GetTalent(talentID);
    if (!talent) return;
    if (includeCharCreationOneTimeBonus) ApplyTalentResourceBonus(charData, *talent);
    ApplyTalentAbilityBonus(charData, *talent);
    ApplyTalentBaseStatBonus(charData, *talent);
    UnlockSpecialty(gameData, charData, *talent);
    ApplyTalentIndexCapOverride(charData, *talent);
    // Assigned rather than added, so repeated calls don't pile the modifiers up.
    charData.TalentMods = GetCharTalentMods(gameData, GetTalentList(charData));
}

// Each amount is added to what the character holds, so a second call would grant it again. Cash
// and experience go through their setters, while rank and veterancy are changed directly.
void ApplyTalentResourceBonus(CharData& charData, const Talent& talent) {
    for (const TalentEffect& effect : talent.Effects) {
        switch (effect.Type) {
            case Type::StartMoney: charData.SetCash(charData.Cash() + effect.Value); break;
            case Type::StartExp: charData.SetExp(charData.Exp() + effect.Value); break;
            case Type::StartJobRank: charData.JobRank += effect.Value; break;
            case Type::Veterancy: charData.Veterancy += effect.Value; break;
            default: break;
        }
    }
}

void ApplyTalentAbilityBonus(CharData& charData, const Talent& talent) { AddEffects(charData, talent, kAbilities); }

void ApplyTalentBaseStatBonus(CharData& charData, const Talent& talent) { AddEffects(charData, talent, kBaseStats); }

// Finds the one style that the talent opens, then gives the character each technique of that
// style. With several unlocking effects, the last decides.
void UnlockSpecialty(const GameData& gameData, CharData& charData, const Talent& talent) {
    CombatStyle style = CombatStyle::None;
    for (const TalentEffect& effect : talent.Effects)
        if (effect.Type >= Type::UnlockSpecialtyFist && effect.Type <= Type::UnlockSpecialtyChi)
            style = static_cast<CombatStyle>(static_cast<int>(effect.Type) - static_cast<int>(Type::UnlockSpecialtyFist) + 1);
    if (style == CombatStyle::None) return;
    // The dictionary must be loaded by now, because it is dereferenced without a check. Each
    // technique is entered under its id with the value 1.
    for (const auto& [id, technique] : *gameData.FoundationTechDict)
        if (technique->CombatStyle == style) charData.FoundationTechs.insert({id, 1});
}

// Caps are replaced, not added to, so the result depends on order: the talent applied last sets
// the cap.
void ApplyTalentIndexCapOverride(CharData& charData, const Talent& talent) {
    for (const TalentEffect& effect : talent.Effects) {
        switch (effect.Type) {
            case Type::MoodCapOverride: charData.MoodIndexCap = effect.Value; break;
            case Type::SpiritCapOverride: charData.SpiritIndexCap = effect.Value; break;
            case Type::HealthCapOverride: charData.HealthIndexCap = effect.Value; break;
            default: break;
        }
    }
}

// Starts from neutral modifiers and sums over all the talents, so the order of the list doesn't
// matter. An id that occurs twice counts twice, and an unknown id is skipped.
TalentMods GetCharTalentMods(const GameData& gameData, const std::vector<int>& talentList) {
    TalentMods mods;
    for (int id : talentList) {
        const Talent* talent = gameData.GetTalent(id);
        if (!talent) continue;
        for (const TalentEffect& effect : talent->Effects) {
            // The waivers are switches: one talent that has the effect is enough, whatever its
            // value.
            if (effect.Type == Type::WeeklyEvalPenaltyWaiver) mods.WeeklyEvalPenaltyWaive = true;
            if (effect.Type == Type::WeeklyEncounterPenaltyWaiver) mods.WeeklyEncounterPenaltyWaive = true;
            for (const ModTarget& target : kMods)
                if (target.Effect == effect.Type) mods.*target.Member += static_cast<float>(effect.Value) * target.Scale;
        }
    }
    return mods;
}

}  // namespace sorvane::GameSystem
