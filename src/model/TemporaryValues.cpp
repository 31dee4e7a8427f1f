/*
 * Applies lists of short-lived changes to a character. One table names, for each kind of value,
 * the field for temporary changes and the field for skill additions, and the two public functions
 * differ mainly in which of these columns they fill. Plain values are summed, so the opposite
 * change takes one back. Locks and the home item cap are overwritten instead, and only
 * UpdateTemporaryCharStat handles them.
 */
#include <algorithm>

#include "model/CharacterValues.h"

namespace sorvane::GameSystem {

namespace {

// Where a change of a value is kept: while its cause lasts, and for good as the addition of a skill.
struct TemporaryValue {
    CharValueRT Type;
    int CharData::*Temporary;
    // Null for values that a skill can't raise for good; Add then skips the row.
    int CharData::*AddOn = nullptr;
};

// The rows from MoodIndex on have no AddOn field. From AbilityCap on, the temporary column names
// the character's working field itself, so a change acts on it directly and no separate Temp part
// is kept.
const TemporaryValue kValues[] = {
    {CharValueRT::Strength, &CharData::TempStrength, &CharData::AddOnStrength},
    {CharValueRT::Constitution, &CharData::TempConstitution, &CharData::AddOnConstitution},
    {CharValueRT::Dexerity, &CharData::TempDexerity, &CharData::AddOnDexerity},
    {CharValueRT::Insight, &CharData::TempInsight, &CharData::AddOnInsight},
    {CharValueRT::Fortune, &CharData::TempFortune, &CharData::AddOnFortune},
    {CharValueRT::HPMax, &CharData::TempHPMax, &CharData::AddOnHPMax},
    {CharValueRT::ManaMax, &CharData::TempManaMax, &CharData::AddOnManaMax},
    {CharValueRT::ManaStart, &CharData::TempStartMana, &CharData::AddOnStartMana},
    {CharValueRT::Attack, &CharData::TempAttack, &CharData::AddOnAttack},
    {CharValueRT::Initiative, &CharData::TempInitiative, &CharData::AddOnInitiative},
    {CharValueRT::Evasion, &CharData::TempEvasion, &CharData::AddOnEvasion},
    {CharValueRT::Accuracy, &CharData::TempAccuracy, &CharData::AddOnAccuracy},
    {CharValueRT::MeleeDefence, &CharData::TempMeleeDefence, &CharData::AddOnMeleeDefence},
    {CharValueRT::WeaponDefence, &CharData::TempWeaponDefence, &CharData::AddOnWeaponDefence},
    {CharValueRT::CritDamageMod, &CharData::TempCritDamageMod, &CharData::AddOnCritDamageMod},
    {CharValueRT::DamageReduction, &CharData::TempDamageReduction, &CharData::AddOnDamageReduction},
    {CharValueRT::MoodIndex, &CharData::TempMoodIndex},
    {CharValueRT::SpiritIndex, &CharData::TempSpiritIndex},
    {CharValueRT::EncounterIndex, &CharData::TempEncounterIndex},
    {CharValueRT::HealthIndex, &CharData::TempHealthIndex},
    {CharValueRT::EvaluationIndex, &CharData::TempEvaluationIndex},
    {CharValueRT::AbilityCap, &CharData::AbilityCap},
    {CharValueRT::FoundationCap, &CharData::FoundationCap},
    {CharValueRT::SpecialStrikeCap, &CharData::SpecialStrikeCap},
    {CharValueRT::InnerStrengthCap, &CharData::InnerStrengthCap},
    {CharValueRT::SStrikeSlot, &CharData::ActiveSStrikeSlots},
    {CharValueRT::HomeItemUsage, &CharData::HomeItemUsage},
};

// TheFive stands for all five attributes.
bool Concerns(const ValueUpdateRT& change, CharValueRT type) {
    // The range check relies on CharValueRT keeping the five attributes together, from Strength to
    // Fortune, with nothing else in between.
    return change.ValueType == type ||
           (change.ValueType == CharValueRT::TheFive && type >= CharValueRT::Strength && type <= CharValueRT::Fortune);
}

// The last parameter points to a column of the table, which in turn holds a pointer to a field of
// CharData; hence the two steps of dereferencing. TheFive with value 2 matches five rows and adds
// 2 to each attribute, and a type without a row changes nothing.
void Add(CharData& charData, const ValueUpdateRT& change, int CharData::*TemporaryValue::*place) {
    for (const TemporaryValue& value : kValues)
        if (Concerns(change, value.Type) && value.*place) charData.*(value.*place) += change.Value;
}

}  // namespace

// Changes take effect in list order, which matters for the values that are set: of two changes to
// the same lock, the later one stands.
void UpdateTemporaryCharStat(CharData& charData, const std::vector<ValueUpdateRT>& statChanges) {
    for (const ValueUpdateRT& change : statChanges) {
        switch (change.ValueType) {
            // For locks, Value is the number of an IndexLock state, not an amount. Adding it up
            // would produce meaningless states, and a negated change doesn't release the lock.
            case CharValueRT::MoodIndexLock: charData.MoodIndexLock = static_cast<IndexLock>(change.Value); break;
            case CharValueRT::SpiritIndexLock: charData.SpiritIndexLock = static_cast<IndexLock>(change.Value); break;
            case CharValueRT::EncounterIndexLock: charData.EncounterIndexLock = static_cast<IndexLock>(change.Value); break;
            case CharValueRT::HealthIndexLock: charData.HealthIndexLock = static_cast<IndexLock>(change.Value); break;
            case CharValueRT::EvaluationIndexLock: charData.EvaluationIndexLock = static_cast<IndexLock>(change.Value); break;
            // Set outright, unlike the other caps, which are added to through the table.
            case CharValueRT::HomeItemCap: charData.HomeItemCap = change.Value; break;
            default: Add(charData, change, &TemporaryValue::Temporary); break;
        }
    }
}

// Locks and the home item cap have no row in the table, so such changes are ignored here, as are
// values without an AddOn field.
void UpdateSkillRewardAddOnStats(CharData& charData, const std::vector<ValueUpdateRT>& statChanges) {
    for (const ValueUpdateRT& change : statChanges) Add(charData, change, &TemporaryValue::AddOn);
}

}  // namespace sorvane::GameSystem
