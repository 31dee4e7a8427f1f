/*
 * Checks how rewards turn into changes of a character. ProcessReward splits them in two: lasting
 * changes come back as value updates, while temporary ones and status effects are appended to the
 * caller's list of actions. The other tests cover the skill a tome teaches and the temporary
 * changes that a skill gives by level. One test walks all reward types, so that a mapping cannot
 * change unnoticed.
 */
#include "model/Rewards.h"

#include <gtest/gtest.h>

#include "model/ItemData.h"

namespace sorvane {

TEST(Rewards, BecomeUpdatesAndActions) {
    using enum GameRewardType;
    // Filled by the call as an output, beside the updates that it returns.
    std::vector<SystemAction> actions;
    const std::vector<ValueUpdate> updates = GameSystem::ProcessReward({{Cash, 500},
                                                                        {TempAttack, 5},
                                                                        {StatusEffect, 1203},
                                                                        {Affection, 3, 10},
                                                                        {AllFive, 1},
                                                                        {ActiveSStrikeSlot, 2},
                                                                        {SpecialtyCapacity, 4}},
                                                                       actions);
    // The order follows the rewards. TempAttack leaves an empty update in its place because its
    // change travels in an action, and AllFive unfolds into five updates. Affection needs two
    // numbers, so both go into the object and the plain value stays 0.
    EXPECT_EQ(updates, (std::vector<ValueUpdate>{{CharValues::Cash, 500, {}},
                                                 {},
                                                 {CharValues::CharStatusAddNote, 1203, {}},
                                                 {CharValues::Affection, 0, std::vector{3, 10}},
                                                 {CharValues::Strength, 1, {}},
                                                 {CharValues::Constitution, 1, {}},
                                                 {CharValues::Dexerity, 1, {}},
                                                 {CharValues::Insight, 1, {}},
                                                 {CharValues::Fortune, 1, {}},
                                                 {}}));
    // The status effect comes first with an action of its own, besides its update above. The
    // temporary changes share the second action, however many rewards brought them.
    ASSERT_EQ(actions.size(), 2u);
    EXPECT_EQ(actions[0].Type, SystemActionType::AddStatusEffect);
    EXPECT_EQ(std::get<int>(actions[0].ObjectValue), 1203);
    EXPECT_EQ(std::get<std::vector<ValueUpdateRT>>(actions[1].ObjectValue),
              (std::vector<ValueUpdateRT>{{CharValueRT::Attack, 5}, {CharValueRT::Strength, 2}}));
}

TEST(Rewards, EachChangesItsOwnValue) {
    std::string text;
    // One line of text for each type, in the order of the enumeration. A new reward type therefore
    // fails the comparison below until its line is added.
    for (GameRewardType type : ValuesOf<GameRewardType>()) {
        std::vector<SystemAction> actions;
        text += Name(type) + ":";
        // Empty updates are left out, so a reward whose change is temporary shows nothing before
        // its "for now" part.
        for (const ValueUpdate& update : GameSystem::ProcessReward({{type, 7, 8}}, actions))
            if (update.Type != CharValues::None) text += " " + Name(update.Type);
        // Actions that hold something other than a list of temporary changes, such as the number
        // of a status effect, are passed over by get_if.
        for (const SystemAction& action : actions)
            if (const auto* changes = std::get_if<std::vector<ValueUpdateRT>>(&action.ObjectValue))
                for (const ValueUpdateRT& change : *changes) text += " for now " + Name(change.ValueType);
        text += "\n";
    }
    // The text names the values but not the amounts. The raw string opens on the same line as its
    // first entry because a line break there would count as part of the text, as the one before
    // the closing bracket does.
    EXPECT_EQ(text, R"(None:
MoodIndex: Mood
SpiritIndex: Spirit
EncounterIndex: Encounter
EvaluationIndex: Evaluation
HealthIndex: Health
Strength: Strength
Constitution: Constitution
Dexerity: Dexerity
Insight: Insight
Fortune: Fortune
AllFive: Strength Constitution Dexerity Insight Fortune
Cash: Cash
Exp: Exp
Performance: Performance
Veterancy: Veterancy
JobRank: JobRank
AccuracyBase: Accuracy
AttackBase: Attack
DamageReduction: DamageReduction
CritDamageMod: CritMod
Evasion: Evasion
MeleeDefence: MeleeDefence
WeaponDefence: WeaponDefence
Initiative: Initiative
HealthMax: HPMax
ManaMax: ManaMax
StartMana: ManaStart
Smartness: Smartness
Logic: Logic
Creativity: Creativity
Solving: Solving
Communications: Communications
Charisma: Charisma
Frugality: Frugality
CombatLore: CombatLore
Hardiness: Hardiness
HealthAwareness: HealthCare
JobHopper: JobHopper
FoundationTechLevel: FoundationTech
InnerStrengthLevel: InnerStrength
SpecialStrikeLevel: SpecialStrike
Homeequipiement: HomeItems
Accessory:
Expense: Payable
StatusEffect: CharStatusAddNote
UnlockKey: UnlockKey
Affection: Affection
UnlockKeySet: UnlockKeySet
AbilityCapacity: for now AbilityCap
FoundationCapacity: for now FoundationCap
SpecialtyCapacity:
SpecialStrikeCapacity: for now SpecialStrikeCap
InnerStrengthCapacity: for now InnerStrengthCap
HomeItemsCapacity: for now HomeItemCap
ActiveSStrikeSlot: for now Strength
TempStrength: for now Strength
TempDexerity: for now Dexerity
TempConstitution: for now Constitution
TempInsight: for now Insight
TempFortune: for now Fortune
TempHpMax: for now HPMax
TempManaMax: for now ManaMax
TempAttack: for now Attack
TempInitiative: for now Initiative
TempEvasion: for now Evasion
TempAccuracy: for now Accuracy
TempMeleeDef: for now MeleeDefence
TempWeaponDef: for now WeaponDefence
TempCritMod: for now CritDamageMod
TempManaStart: for now ManaStart
TempDamageReduction: for now DamageReduction
UnvielAllRegionEvents: UnvielAllRegionEvents
ClearExpense: ClearExpenses
PromptInAppReview:
GreateStatusNote: GreatSucessRewards
)");
}

TEST(Rewards, NameTheSkillOfATome) {
    using enum GameRewardType;
    const struct {
        // The first reward alone decides: a strike followed by Cash names the strike, but Cash
        // followed by a strike names nothing. A technique does not count as a combat skill here.
        std::vector<CharReward> rewards;
        int skill;
    } cases[] = {{{}, -1},
                 {{{InnerStrengthLevel, 15001}}, 15001},
                 {{{SpecialStrikeLevel, 20101}, {Cash, 5}}, 20101},
                 {{{Cash, 5}, {SpecialStrikeLevel, 20101}}, -1},
                 {{{FoundationTechLevel, 30001}}, -1}};
    // Starts at 0, so the expected -1 proves that a refusal writes the output too instead of
    // leaving it alone.
    int skill = 0;
    for (const auto& c : cases) {
        ItemData item;
        item.CharRewards = c.rewards;
        EXPECT_EQ(GameSystem::IsCombatSkillTomb(&item, skill), c.skill > 0);
        EXPECT_EQ(skill, c.skill);
    }
    // A null item is answered with false.
    EXPECT_FALSE(GameSystem::IsCombatSkillTomb(nullptr, skill));
}

// The amount is multiplied by the level: 4 at level 3 adds 12 Attack, and one slot at level 2 adds
// 2.
TEST(Rewards, OfSkillUpgradesCountByLevel) {
    std::vector<ValueUpdateRT> changes;
    EXPECT_EQ(GameSystem::ExtractTempValueRewards({GameRewardType::TempAttack, 4}, 3, changes), 1);
    EXPECT_EQ(GameSystem::ExtractTempValueRewards({GameRewardType::ActiveSStrikeSlot, 1}, 2, changes), 2);
    // Level 0 adds nothing and returns 0, although the list already holds two changes.
    EXPECT_EQ(GameSystem::ExtractTempValueRewards({GameRewardType::TempAttack, 4}, 0, changes), 0);
    // Cash is no temporary value, so the list stays as it is and its size, 2, comes back. The
    // results above, 1 and 2, are also the size after each call.
    EXPECT_EQ(GameSystem::ExtractTempValueRewards({GameRewardType::Cash, 4}, 1, changes), 2);
    EXPECT_EQ(changes, (std::vector<ValueUpdateRT>{{CharValueRT::Attack, 12}, {CharValueRT::SStrikeSlot, 2}}));
}

}  // namespace sorvane
