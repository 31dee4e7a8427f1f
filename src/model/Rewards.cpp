/*
 * Translates rewards into changes of a character's values, driven by tables that pair a reward
 * type with the value it changes. ProcessReward runs each reward through all the tables: permanent
 * changes come back as updates, while temporary ones and statuses go out as system actions.
 * ExtractTempValueRewards serves skill upgrades, scales by levels and reads the temporary table
 * without the capacities. A type that no table holds changes nothing and raises no error.
 */
#include "model/Rewards.h"

#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/ItemData.h"

namespace sorvane::GameSystem {

namespace {

using Reward = GameRewardType;

// The permanent value that a reward changes by its amount.
const struct PermanentReward {
    // A type may stand in several rows, and each one gives its own update. AllFive relies on this
    // to raise five attributes by the same amount.
    Reward Type;
    CharValues Value;
} kPermanent[] = {
    {Reward::MoodIndex, CharValues::Mood},
    {Reward::SpiritIndex, CharValues::Spirit},
    {Reward::EncounterIndex, CharValues::Encounter},
    {Reward::EvaluationIndex, CharValues::Evaluation},
    {Reward::HealthIndex, CharValues::Health},
    {Reward::Strength, CharValues::Strength},
    {Reward::Constitution, CharValues::Constitution},
    {Reward::Dexerity, CharValues::Dexerity},
    {Reward::Insight, CharValues::Insight},
    {Reward::Fortune, CharValues::Fortune},
    {Reward::AllFive, CharValues::Strength},
    {Reward::AllFive, CharValues::Constitution},
    {Reward::AllFive, CharValues::Dexerity},
    {Reward::AllFive, CharValues::Insight},
    {Reward::AllFive, CharValues::Fortune},
    {Reward::Cash, CharValues::Cash},
    {Reward::Exp, CharValues::Exp},
    {Reward::Performance, CharValues::Performance},
    {Reward::Veterancy, CharValues::Veterancy},
    {Reward::JobRank, CharValues::JobRank},
    {Reward::AccuracyBase, CharValues::Accuracy},
    {Reward::AttackBase, CharValues::Attack},
    {Reward::DamageReduction, CharValues::DamageReduction},
    {Reward::CritDamageMod, CharValues::CritMod},
    {Reward::Evasion, CharValues::Evasion},
    {Reward::MeleeDefence, CharValues::MeleeDefence},
    {Reward::WeaponDefence, CharValues::WeaponDefence},
    {Reward::Initiative, CharValues::Initiative},
    {Reward::HealthMax, CharValues::HPMax},
    {Reward::ManaMax, CharValues::ManaMax},
    {Reward::StartMana, CharValues::ManaStart},
    {Reward::Smartness, CharValues::Smartness},
    {Reward::Logic, CharValues::Logic},
    {Reward::Creativity, CharValues::Creativity},
    {Reward::Solving, CharValues::Solving},
    {Reward::Communications, CharValues::Communications},
    {Reward::Charisma, CharValues::Charisma},
    {Reward::Frugality, CharValues::Frugality},
    {Reward::CombatLore, CharValues::CombatLore},
    {Reward::Hardiness, CharValues::Hardiness},
    {Reward::HealthAwareness, CharValues::HealthCare},
    {Reward::JobHopper, CharValues::JobHopper},
    {Reward::FoundationTechLevel, CharValues::FoundationTech},
    {Reward::InnerStrengthLevel, CharValues::InnerStrength},
    {Reward::SpecialStrikeLevel, CharValues::SpecialStrike},
    {Reward::Homeequipiement, CharValues::HomeItems},
    {Reward::Expense, CharValues::Payable},
    {Reward::StatusEffect, CharValues::CharStatusAddNote},
    {Reward::UnvielAllRegionEvents, CharValues::UnvielAllRegionEvents},
    {Reward::ClearExpense, CharValues::ClearExpenses},
    {Reward::GreateStatusNote, CharValues::GreatSucessRewards},
};

// The permanent value that a reward changes for the subject it names.
const struct SubjectReward {
    // These rows carry no amount: both numbers of the reward travel in the update's list instead.
    Reward Type;
    CharValues Value;
} kOfSubject[] = {
    {Reward::UnlockKey, CharValues::UnlockKey},
    {Reward::Affection, CharValues::Affection},
    {Reward::UnlockKeySet, CharValues::UnlockKeySet},
};

// The temporary value that a reward changes.
const struct TemporaryReward {
    // ProcessReward and ExtractTempValueRewards share these rows, so a new one takes effect in
    // both. A row in kCapacities reaches ProcessReward alone.
    Reward Type;
    CharValueRT Value;
} kTemporary[] = {
    {Reward::TempStrength, CharValueRT::Strength},         {Reward::TempDexerity, CharValueRT::Dexerity},
    {Reward::TempConstitution, CharValueRT::Constitution}, {Reward::TempInsight, CharValueRT::Insight},
    {Reward::TempFortune, CharValueRT::Fortune},           {Reward::TempHpMax, CharValueRT::HPMax},
    {Reward::TempManaMax, CharValueRT::ManaMax},           {Reward::TempAttack, CharValueRT::Attack},
    {Reward::TempInitiative, CharValueRT::Initiative},     {Reward::TempEvasion, CharValueRT::Evasion},
    {Reward::TempAccuracy, CharValueRT::Accuracy},         {Reward::TempMeleeDef, CharValueRT::MeleeDefence},
    {Reward::TempWeaponDef, CharValueRT::WeaponDefence},   {Reward::TempCritMod, CharValueRT::CritDamageMod},
    {Reward::TempManaStart, CharValueRT::ManaStart},       {Reward::TempDamageReduction, CharValueRT::DamageReduction},
};

// The capacities count only as rewards of their own, not as upgrades of a skill. A strike slot is strength
// here: the game server's rules have it so.
const TemporaryReward kCapacities[] = {
    {Reward::AbilityCapacity, CharValueRT::AbilityCap},
    {Reward::FoundationCapacity, CharValueRT::FoundationCap},
    {Reward::SpecialStrikeCapacity, CharValueRT::SpecialStrikeCap},
    {Reward::InnerStrengthCapacity, CharValueRT::InnerStrengthCap},
    {Reward::HomeItemsCapacity, CharValueRT::HomeItemCap},
    {Reward::ActiveSStrikeSlot, CharValueRT::Strength},
};

}  // namespace

// Appends to the system actions and leaves what they already hold. For example, AllFive with 2
// followed by TempAttack with 3 returns six updates, five of 2 and an empty one, and adds a single
// TempValueUpdate action holding Attack 3.
std::vector<ValueUpdate> ProcessReward(const std::vector<CharReward>& rewards, std::vector<SystemAction>& systemActions) {
    std::vector<ValueUpdate> updates;
    // Gathered over all rewards, so that one action can carry every temporary change of the call.
    std::vector<ValueUpdateRT> temporary;
    // Each temporary change leaves an empty update in its place.
    auto addTemporary = [&](CharValueRT type, int value) {
        temporary.push_back({type, value});
        // Keeps the updates in step with the rewards; a caller has to expect entries that change
        // nothing.
        updates.push_back({});
    };
    for (const CharReward& reward : rewards) {
        for (const PermanentReward& row : kPermanent)
            if (row.Type == reward.Type) updates.push_back({row.Value, reward.Value, {}});
        // The amount stays 0. Value and Value2 go into the list in this order, so a reader must
        // take them by position.
        for (const SubjectReward& row : kOfSubject)
            if (row.Type == reward.Type) updates.push_back({row.Value, 0, std::vector<int>{reward.Value, reward.Value2}});
        for (const TemporaryReward& row : kTemporary)
            if (row.Type == reward.Type) addTemporary(row.Value, reward.Value);
        for (const TemporaryReward& row : kCapacities)
            if (row.Type == reward.Type) addTemporary(row.Value, reward.Value);
        // A status is granted twice over: kPermanent has already given its CharStatusAddNote
        // update, and this action comes on top, with the reward's value as its argument.
        if (reward.Type == Reward::StatusEffect) systemActions.push_back({SystemActionType::AddStatusEffect, reward.Value});
    }
    // Added after the loop, so it follows the status actions of the same call. Without temporary
    // changes no action is added.
    if (!temporary.empty()) systemActions.push_back({SystemActionType::TempValueUpdate, std::move(temporary)});
    return updates;
}

// TempAttack with 3 at a multiplier of 2 appends Attack 6 and returns 1 if the list was empty
// before.
int ExtractTempValueRewards(const CharReward& reward, int multiplier, std::vector<ValueUpdateRT>& tempValueUpdates) {
    // Returns 0 even if the list already holds entries, and leaves them alone.
    if (multiplier <= 0) return 0;
    // The slot count itself changes here, whereas ProcessReward turns the same reward into
    // strength through kCapacities.
    if (reward.Type == Reward::ActiveSStrikeSlot) tempValueUpdates.push_back({CharValueRT::SStrikeSlot, multiplier * reward.Value});
    for (const TemporaryReward& row : kTemporary)
        if (row.Type == reward.Type) tempValueUpdates.push_back({row.Value, multiplier * reward.Value});
    // Counts earlier entries too, so a result above 0 doesn't prove that this reward added
    // something.
    return static_cast<int>(tempValueUpdates.size());
}

bool IsCombatSkillTomb(const ItemData* item, int& skillID) {
    // Only the first reward decides; a skill further down the list goes unnoticed. A null item or
    // one without rewards falls back to a default reward, so neither is read from.
    const CharReward reward = item && !item->CharRewards.empty() ? item->CharRewards[0] : CharReward{};
    // Inner strengths and special strikes count, but FoundationTechLevel does not.
    const bool isTomb = reward.Type == Reward::InnerStrengthLevel || reward.Type == Reward::SpecialStrikeLevel;
    // Written on both paths, so the caller's earlier value never survives.
    skillID = isTomb ? reward.Value : -1;
    return isTomb;
}

// Writes the name of the value in brackets and then the amount, in list order. An empty list logs
// nothing.
void LogCombatSkillRewards(const std::vector<ValueUpdateRT>& valueUpdates) {
    for (const ValueUpdateRT& update : valueUpdates) LogInfo("[" + std::string(Name(update.ValueType)) + "] " + ToText(update.Value));
}

}  // namespace sorvane::GameSystem
