/*
 * Decides whether an item may be used and builds the actions for using items, reading books,
 * raising skills and buying home items. The checks compare the character with a table of limits
 * first and with special cases after it. The builders return lists of SystemAction and leave
 * payment and rewards to whoever executes them; a few also change the character directly, by
 * taking a book off the offers or resetting the chosen level of an equipped skill. None of the
 * builders checks whether the character can pay, so that has to be settled by the caller.
 */
#include "simulation/Upgrades.h"

#include <algorithm>

#include "foundation/NumberText.h"
#include "foundation/RuleError.h"
#include "model/CombatFormulas.h"
#include "model/CompanyData.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/Rewards.h"
#include "simulation/Economy.h"

namespace sorvane::GameSystem {

using namespace GameValues;

namespace {

using Reward = GameRewardType;
using Validity = ItemUseValidityStatus;

// From which value on a reward is refused. A cap of the character stands for the number where there is one.
const struct RewardLimit {
    // A type may have several rows, and the first one at its limit decides: AllFive is refused as
    // soon as a single one of its five attributes is full.
    Reward Type;
    int CharData::*Value;
    int Limit;
    Validity Refusal;
    // When set, the Limit of the row is not read, which is why those rows carry 0 there.
    int CharData::*Cap = nullptr;
} kRewardLimits[] = {
    {Reward::MoodIndex, &CharData::MoodIndex, 0, Validity::ExceedIndexCap, &CharData::MoodIndexCap},
    {Reward::SpiritIndex, &CharData::SpiritIndex, 0, Validity::ExceedIndexCap, &CharData::SpiritIndexCap},
    {Reward::EncounterIndex, &CharData::EncounterIndex, 0, Validity::ExceedIndexCap, &CharData::EncounterIndexCap},
    {Reward::EvaluationIndex, &CharData::EvaluationIndex, 0, Validity::ExceedIndexCap, &CharData::EvaluationIndexCap},
    {Reward::HealthIndex, &CharData::HealthIndex, 0, Validity::ExceedIndexCap, &CharData::HealthIndexCap},
    {Reward::Strength, &CharData::Strength, StrengthMax, Validity::ExceedIndexCap},
    {Reward::Constitution, &CharData::Constitution, ConstitutionMax, Validity::ExceedIndexCap},
    {Reward::Dexerity, &CharData::Dexerity, DexerityMax, Validity::ExceedIndexCap},
    {Reward::Insight, &CharData::Insight, InsightMax, Validity::ExceedIndexCap},
    {Reward::Fortune, &CharData::Fortune, FortuneMax, Validity::ExceedIndexCap},
    {Reward::AllFive, &CharData::Strength, StrengthMax, Validity::ExceedStatCap},
    {Reward::AllFive, &CharData::Constitution, ConstitutionMax, Validity::ExceedStatCap},
    {Reward::AllFive, &CharData::Dexerity, DexerityMax, Validity::ExceedStatCap},
    {Reward::AllFive, &CharData::Insight, InsightMax, Validity::ExceedStatCap},
    {Reward::AllFive, &CharData::Fortune, FortuneMax, Validity::ExceedStatCap},
    {Reward::Veterancy, &CharData::Veterancy, VeterancyMax, Validity::ExceedVeterancyCap},
    {Reward::AccuracyBase, &CharData::Accuracy, AccuracyBaseMax, Validity::ExceedStatCap},
    {Reward::AttackBase, &CharData::Attack, AttackBaseMax, Validity::ExceedStatCap},
    {Reward::DamageReduction, &CharData::DamageReduction, DamageReductionMax, Validity::ExceedStatCap},
    {Reward::CritDamageMod, &CharData::CritDamageMod, CritDamageModMax, Validity::ExceedStatCap},
    {Reward::Evasion, &CharData::Evasion, EvasionBaseMax, Validity::ExceedStatCap},
    {Reward::MeleeDefence, &CharData::MeleeDefence, MeleeDefenceMax, Validity::ExceedStatCap},
    {Reward::WeaponDefence, &CharData::WeaponDefence, WeaponDefenceMax, Validity::ExceedStatCap},
    {Reward::Initiative, &CharData::Initiative, InitiativeBaseMax, Validity::ExceedStatCap},
    {Reward::Smartness, &CharData::Smartness, SmartnessMax, Validity::ExceedSkillLevelCap},
    {Reward::Logic, &CharData::Logic, LogicMax, Validity::ExceedSkillLevelCap},
    {Reward::Creativity, &CharData::Creativity, CreativityMax, Validity::ExceedSkillLevelCap},
    {Reward::Solving, &CharData::Solving, SolvingMax, Validity::ExceedSkillLevelCap},
    {Reward::Communications, &CharData::Communications, CommunicationMax, Validity::ExceedSkillLevelCap},
    {Reward::Charisma, &CharData::Charisma, CharismaMax, Validity::ExceedSkillLevelCap},
    {Reward::Frugality, &CharData::Frugality, FrugalityMax, Validity::ExceedSkillLevelCap},
    {Reward::CombatLore, &CharData::CombatLore, CombatLoreMax, Validity::ExceedSkillLevelCap},
    {Reward::Hardiness, &CharData::Hardiness, HardinessMax, Validity::ExceedSkillLevelCap},
    {Reward::HealthAwareness, &CharData::HealthCare, HealthCareMax, Validity::ExceedSkillLevelCap},
    {Reward::JobHopper, &CharData::JobHopper, JobHopperMax, Validity::ExceedSkillLevelCap},
};

Validity RefuseIf(bool isRefused, Validity refusal) { return isRefused ? refusal : Validity::Valid; }

// Here the value of the reward is the id of a skill. A skill that the character has not learned,
// or that the game data doesn't have, is not refused.
template <class Skill>
Validity CheckSkillReward(const OrderedMap<int, int>& levels, int skillID, const Skill* skill) {
    const int* level = Find(levels, skillID);
    return RefuseIf(level && skill && *level >= skill->MaxLevel, Validity::ExceedSkillLevelCap);
}

Validity CheckJobRankReward(const GameData& gameData, const CharData& charData, int ranks) {
    // While a job change is pending the rank is locked, whatever the current rank is.
    if (charData.JobChange.SubjectID > 0 && charData.JobChange.Value > 0) return Validity::NaturalJobRankChangeLock;
    if (charData.JobRank >= JobRankMax) return Validity::ExceedJobRankMax;
    // The whole step has to fit. At rank 4 with a company maximum of 5, a reward of 1 rank passes,
    // but one of 2 is refused because 5 < 6.
    return RefuseIf(GetCurrentCompany(gameData, charData).MaxJobRank < charData.JobRank + ranks, Validity::ExceedCompanyJobRankMax);
}

Validity CheckRumourReward(const CharData& charData, bool isRumourPanelActive) {
    if (!isRumourPanelActive) return Validity::NotAtRumorPanel;
    // Also true for an empty forecast, so without any regions the reward is refused as well.
    const bool isAllKnown = std::ranges::all_of(charData.RegionExplorationForecast, [](const auto& region) { return region.second; });
    return RefuseIf(isAllKnown, Validity::AllRumorsAlreadyUnlocked);
}

Validity CheckReward(const GameData& gameData, const CharData& charData, const CharReward& reward, bool isRumourPanelActive) {
    // The table only ever refuses. A type that passes its rows goes on to the switch, where one
    // without a case of its own ends as valid. The test is against the current value, not the
    // value after the reward: 1 below the limit is still accepted, however large the reward.
    for (const RewardLimit& row : kRewardLimits) {
        const int limit = row.Cap ? charData.*row.Cap : row.Limit;
        if (row.Type == reward.Type && charData.*row.Value >= limit) return row.Refusal;
    }
    switch (reward.Type) {
        case Reward::Cash: return RefuseIf(charData.Cash() >= CashMax, Validity::ExceedCashCap);
        case Reward::Exp: return RefuseIf(charData.Exp() >= ExpMax, Validity::ExceedExpCap);
        case Reward::Performance: return RefuseIf(charData.Performance() >= charData.PerformanceCap, Validity::ExceedPerformanceCap);
        case Reward::JobRank: return CheckJobRankReward(gameData, charData, reward.Value);
        case Reward::HealthMax: return RefuseIf(charData.HPMax >= HPCapMax, Validity::ExceedStatCap);
        case Reward::ManaMax: return RefuseIf(charData.ManaMax >= ManaCapMax, Validity::ExceedStatCap);
        case Reward::FoundationTechLevel:
            return CheckSkillReward(charData.FoundationTechs, reward.Value, gameData.GetFoundationTech(reward.Value));
        case Reward::InnerStrengthLevel:
            return CheckSkillReward(charData.InnerStrengths, reward.Value, gameData.GetInnerStrength(reward.Value));
        case Reward::SpecialStrikeLevel:
            return CheckSkillReward(charData.SpecialStrikes, reward.Value, gameData.GetSpecialStrike(reward.Value));
        case Reward::UnvielAllRegionEvents: return CheckRumourReward(charData, isRumourPanelActive);
        case Reward::ClearExpense: return RefuseIf(charData.Expenses.empty(), Validity::NoExpenseToBeClear);
        default: return Validity::Valid;
    }
}

// The actions of one more level of a skill at a level, or none when it has no further one.
template <class Skill>
std::vector<SystemAction> UpgradeSkill(CharValues subject, int skillID, const Skill& skill, const OrderedMap<int, int>& levels) {
    // Only a skill already learned can be raised; an unknown one gives the same empty list as one
    // at its maximum.
    const int* level = Find(levels, skillID);
    if (!level || *level >= skill.MaxLevel) return {};
    // The price is that of the level to be reached: going from 3 to 4 asks for the requirement of
    // 4.
    const int cost = CombatFormulas::GetExpRequirement(skill.ExpBase, skill.ExpIncrement, *level + 1);
    std::vector<SystemAction> actions;
    // ProcessReward returns the permanent changes and puts the other actions into the list it is
    // given. The permanent ones travel in the same update as the new level and its cost, behind
    // those other actions.
    std::vector<ValueUpdate> rewards = ProcessReward({skill.SkillUpReward}, actions);
    actions.push_back(MultiPurposeUpgradeAction(subject, skillID, cost, std::move(rewards)));
    return actions;
}

// Lets an equipped skill follow its learned level again when the chosen one was no lower. False for another skill.
bool ForgetChosenLevel(int skillID, int equippedID, int& chosenLevel, int learnedLevel) {
    // With a learned level of 5, a chosen 5 becomes -1 and a chosen 3 stays, since the player
    // deliberately fights below the learned level there. One that is already -1 is lower than the
    // learned level and needs no change.
    if (skillID != equippedID || chosenLevel < learnedLevel) return false;
    chosenLevel = -1;
    return true;
}

// Indexes count from 0, so the first level of a home item is index 0. An index outside the list
// throws instead of reading past it.
const HomeItemLevel& LevelAt(const HomeItemData& homeItemData, int index) {
    if (index < 0 || index >= static_cast<int>(homeItemData.LevelData.size()))
        throw RuleError("Home item " + ToText(homeItemData.HomeItemID) + " has no level at index " + ToText(index));
    return homeItemData.LevelData[static_cast<size_t>(index)];
}

}  // namespace

ItemUseValidityStatus CanItemBeUsed(int amountHeld, const GameData& gameData, const CharData* charData, const ItemData& itemData,
                                    ItemUsagePoint usagePoint, bool isRumourPanelActive) {
    // The order of the checks decides which reason is reported when several apply: stock first,
    // then the missing character, the use limit, and last the rewards in their listed order.
    if (amountHeld <= 0) return Validity::NoInventory;
    // Without a character only the rewards of the account count.
    if (!charData) return RefuseIf(itemData.Usage == ItemUsagePoint::CharRaising, Validity::NoCharacterPresent);
    // A limit of 0 or less means unlimited use, and the limit counts only while raising a
    // character.
    if (usagePoint == ItemUsagePoint::CharRaising && itemData.MaxUsePerChar > 0) {
        const int* used = Find(charData->ItemUsed, itemData.ItemID);
        if (used && *used >= itemData.MaxUsePerChar) return Validity::MaxItemUseCount;
    }
    // One refused reward blocks the whole item, even when its other rewards would still have an
    // effect.
    for (const CharReward& reward : itemData.CharRewards) {
        const Validity validity = CheckReward(gameData, *charData, reward, isRumourPanelActive);
        if (validity != Validity::Valid) return validity;
    }
    return Validity::Valid;
}

std::vector<SystemAction> GetUseItemCharRewardActions(const ItemData& itemData) {
    // The pair is the item id and the amount to remove. This action comes first and is the only
    // one for an item without character rewards.
    std::vector<SystemAction> actions = {{SystemActionType::RemoveInventoryItem, std::vector<int>{itemData.ItemID, 1}}};
    if (itemData.CharRewards.empty()) return actions;
    std::vector<SystemAction> extras;
    std::vector<ValueUpdate> updates = ProcessReward(itemData.CharRewards, extras);
    // The use is recorded in the same update as the rewards, so items without character rewards
    // leave no record.
    updates.push_back({CharValues::ItemUseRecord, itemData.ItemID, {}});
    actions.push_back({SystemActionType::ValueUpdate, std::move(updates)});
    actions.insert(actions.end(), extras.begin(), extras.end());
    return actions;
}

// The lower bound itself is not part of the range, the upper one is.
bool IsOneTimeCharacterItem(int itemID) { return itemID > OneTimeCharTicketIDMin && itemID <= OneTimeCharTicketIDMax; }

// Splits a seven-digit item id: 1050123 gives star grade 5 (105 % 100) and template 123. For any
// other length both results are -1 and the answer is false, so the caller must not use them as
// ids.
bool GetTicketCharData(int itemID, int& templateID, int& starGrade) {
    templateID = starGrade = -1;
    if (itemID < 1000000 || itemID > 9999999) return false;
    // One digit for the ticket, two for the star grade, four for the template.
    starGrade = itemID / 10000 % 100;
    templateID = itemID % 10000;
    return true;
}

// Packs an upgrade into a single value update: first the record of the subject, then the rewards,
// last the cost as a negative change. Skills are paid with Exp, the other subjects with Cash. For
// a subject that can't be upgraded the result is an ErrorLog action, without cost or rewards.
SystemAction MultiPurposeUpgradeAction(CharValues subject, int subjectID, int cost, std::vector<ValueUpdate> rewards) {
    CharValues currency = CharValues::Cash;
    switch (subject) {
        case CharValues::HomeItems:
        case CharValues::Accessory:
        case CharValues::Book: break;
        case CharValues::FoundationTech:
        case CharValues::InnerStrength:
        case CharValues::SpecialStrike: currency = CharValues::Exp; break;
        default: return {SystemActionType::ErrorLog, {}};
    }
    // An id of -1 marks an accessory or a book that is paid for and rewarded but not recorded as
    // owned or read. For other subjects -1 gets no such treatment.
    const bool isUnrecorded = subjectID == -1 && (subject == CharValues::Accessory || subject == CharValues::Book);
    if (!isUnrecorded) rewards.insert(rewards.begin(), ValueUpdate{subject, subjectID, {}});
    rewards.push_back({currency, -cost, {}});
    return {SystemActionType::ValueUpdate, std::move(rewards)};
}

// The book leaves the offers right here, before the returned actions are executed, so call this
// only when the reading really takes place. A book that is not on offer still yields its actions.
std::vector<SystemAction> GetUpgradeBookReadingActions(CharData& charData, const BookData& bookData) {
    const auto offer = std::ranges::find(charData.BookSelections, bookData.BookID);
    if (offer != charData.BookSelections.end()) charData.BookSelections.erase(offer);
    std::vector<SystemAction> extras;
    std::vector<ValueUpdate> rewards = ProcessReward(bookData.Rewards, extras);
    // Only unique books are recorded by id; the others pass -1 and leave no trace of having been
    // read.
    const int recordedID = bookData.IsUnique ? bookData.BookID : -1;
    std::vector<SystemAction> actions = {MultiPurposeUpgradeAction(CharValues::Book, recordedID, bookData.Cost, std::move(rewards))};
    actions.insert(actions.end(), extras.begin(), extras.end());
    return actions;
}

std::vector<SystemAction> GetUpgradeFoundationTechActions(const CharData& charData, const FoundationTechData& ftData) {
    return UpgradeSkill(CharValues::FoundationTech, ftData.FoundationTechID, ftData, charData.FoundationTechs);
}

std::vector<SystemAction> GetUpgradeInnerStrengthActions(CharData& charData, const InnerStrengthData& isData) {
    const int id = isData.InnerStrengthID;
    std::vector<SystemAction> actions = UpgradeSkill(CharValues::InnerStrength, id, isData, charData.InnerStrengths);
    // The actions have not run yet, so this compares with the level before the upgrade: chosen 5
    // at learned 5 is reset to follow the coming 6. A list that isn't empty proves that the skill
    // was found, so at() can't throw.
    if (!actions.empty()) ForgetChosenLevel(id, charData.InnerStrengthID, charData.ISLevel, charData.InnerStrengths.at(id));
    return actions;
}

std::vector<SystemAction> GetUpgradeSpecialStrikeActions(CharData& charData, const SpecialStrikeData& ssData) {
    const int id = ssData.SpecialStrikeID;
    std::vector<SystemAction> actions = UpgradeSkill(CharValues::SpecialStrike, id, ssData, charData.SpecialStrikes);
    if (!actions.empty()) {
        // Pairs each equipped strike with its chosen level. The pointers lead into the character,
        // so the reset in the loop takes effect there.
        const std::pair<int, int*> slots[] = {{charData.UltimateStrikeID, &charData.USLevel},
                                              {charData.SpecialStrike1_ID, &charData.SS1Level},
                                              {charData.SpecialStrike2_ID, &charData.SS2Level},
                                              {charData.SpecialStrike3_ID, &charData.SS3Level}};
        for (const auto& [equippedID, chosenLevel] : slots)
            if (ForgetChosenLevel(id, equippedID, *chosenLevel, charData.SpecialStrikes.at(id))) break;
    }
    return actions;
}

// The level is an index into the level data. The returned list takes back the temporary effect of
// the level before, then brings the new one, and ends with the permanent changes: cost, monthly
// payment, the item itself and its permanent effects.
std::vector<SystemAction> GetHomeItemPurchaseActions(const HomeItemData& homeItemData, int purchseLevel) {
    const HomeItemLevel& level = LevelAt(homeItemData, purchseLevel);
    std::vector<SystemAction> actions;
    // Levels replace each other instead of adding up. If the level before gave a temporary 5 and
    // this one gives 8, the list holds -5 and +8, a net gain of 3. Index 0 has nothing to take
    // back.
    if (purchseLevel > 0) actions = GetUnequipHomeItemActions(homeItemData, purchseLevel - 1);
    std::vector<ValueUpdate> updates;
    if (level.ItemCost != 0) updates.push_back({CharValues::Cash, -level.ItemCost, {}});
    if (level.MonthlyPaymentID != 0) updates.push_back({CharValues::Payable, level.MonthlyPaymentID, {}});
    updates.push_back({CharValues::HomeItems, homeItemData.HomeItemID, {}});
    // The temporary part is appended to the actions here, behind the taken-back one; only the
    // permanent part is returned.
    const std::vector<ValueUpdate> effects = ProcessReward({level.HomeItemEffect}, actions);
    updates.insert(updates.end(), effects.begin(), effects.end());
    actions.push_back({SystemActionType::ValueUpdate, std::move(updates)});
    return actions;
}

std::vector<SystemAction> GetUnequipHomeItemActions(const HomeItemData& homeItemData, int unequipeLevel) {
    std::vector<SystemAction> actions;
    // The returned permanent changes are dropped on purpose; just the actions put into the list
    // are of use here.
    ProcessReward({LevelAt(homeItemData, unequipeLevel).HomeItemEffect}, actions);
    // Only temporary changes can be taken back, and the capacity of the home is set anew by the next level.
    std::erase_if(actions, [](SystemAction& action) {
        auto* changes = std::get_if<std::vector<ValueUpdateRT>>(&action.ObjectValue);
        // Actions that hold anything but temporary changes are thrown out. Of the rest, the
        // capacity entries go, the others change their sign, and an action left without entries is
        // removed too.
        if (!changes) return true;
        std::erase_if(*changes, [](const ValueUpdateRT& change) { return change.ValueType == CharValueRT::HomeItemCap; });
        for (ValueUpdateRT& change : *changes) change.Value = -change.Value;
        return changes->empty();
    });
    return actions;
}

}  // namespace sorvane::GameSystem
