/*
 * Turns guild training into combat strength: levels that training adds are kept apart in
 * GuildSkillLevels and are summed with a character's learned levels when a skill is checked or a
 * fighter is built. A tome is first tested by CanGuildCharUseItem, and GuildMode_ApplyValueUpdate
 * counts the levels gained. ApplyGuildCharData then copies the combat form, sets skills and
 * trained values on it and lets ApplyGuildFTBonus add to them last. The functions at the end serve
 * departments instead, reading and raising saved attributes through one table of members and caps.
 */
#include "model/GuildTraining.h"

#include <algorithm>

#include "foundation/ListExtension.h"
#include "model/CombatStats.h"
#include "model/FoundationTechData.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/InnerStrengthData.h"
#include "model/SpecialStrikeData.h"

namespace sorvane::GameSystem {

namespace {

// What a character has learned of a skill and what the guild's training adds.
int ComboLevel(const OrderedMap<int, int>& learned, const OrderedMap<int, int>& added, int id) {
    return ListExtension::GetValue(learned, id) + ListExtension::GetValue(added, id);
}

// The combat value that a foundation technique raises, by its upgrade reward.
const struct TechniqueBonus {
    // Both reward kinds lead to the same member, so a permanent and a temporary reward count alike
    // here.
    GameRewardType Base, Temporary;
    float CombatCharData::*Member;
} kTechniqueBonuses[] = {
    {GameRewardType::AccuracyBase, GameRewardType::TempAccuracy, &CombatCharData::Accuracy},
    {GameRewardType::AttackBase, GameRewardType::TempAttack, &CombatCharData::Attack},
    {GameRewardType::Evasion, GameRewardType::TempEvasion, &CombatCharData::Evasion},
    {GameRewardType::MeleeDefence, GameRewardType::TempMeleeDef, &CombatCharData::MeleeDefence},
    {GameRewardType::WeaponDefence, GameRewardType::TempWeaponDef, &CombatCharData::WeaponDefence},
    {GameRewardType::Initiative, GameRewardType::TempInitiative, &CombatCharData::Initiative},
    {GameRewardType::HealthMax, GameRewardType::TempHpMax, &CombatCharData::HealthMax},
    {GameRewardType::ManaMax, GameRewardType::TempManaMax, &CombatCharData::ManaMax},
};

// The saved attributes and abilities that departments can raise, each up to its cap.
const struct RaisableStat {
    CharValues Type;
    // A pointer to member lets one row serve both the cap check, which reads the value, and
    // ApplyBonus, which writes it.
    int CharDataRaw::*Member;
    int Cap;
} kRaisableStats[] = {
    {CharValues::Strength, &CharDataRaw::Strength, GameValues::StrengthMax},
    {CharValues::Constitution, &CharDataRaw::Constitution, GameValues::ConstitutionMax},
    {CharValues::Dexerity, &CharDataRaw::Dexerity, GameValues::DexerityMax},
    {CharValues::Insight, &CharDataRaw::Insight, GameValues::InsightMax},
    {CharValues::Fortune, &CharDataRaw::Fortune, GameValues::FortuneMax},
    {CharValues::Smartness, &CharDataRaw::Smartness, GameValues::SmartnessMax},
    {CharValues::Logic, &CharDataRaw::Logic, GameValues::LogicMax},
    {CharValues::Creativity, &CharDataRaw::Creativity, GameValues::CreativityMax},
    {CharValues::Solving, &CharDataRaw::Solving, GameValues::SolvingMax},
    {CharValues::Communications, &CharDataRaw::Communications, GameValues::CommunicationMax},
    {CharValues::Charisma, &CharDataRaw::Charisma, GameValues::CharismaMax},
    {CharValues::Frugality, &CharDataRaw::Frugality, GameValues::FrugalityMax},
    {CharValues::CombatLore, &CharDataRaw::CombatLore, GameValues::CombatLoreMax},
    {CharValues::Hardiness, &CharDataRaw::Hardiness, GameValues::HardinessMax},
    {CharValues::HealthCare, &CharDataRaw::HealthCare, GameValues::HealthCareMax},
    {CharValues::JobHopper, &CharDataRaw::JobHopper, GameValues::JobHopperMax},
};

// Null for a type that has no row in the table; both callers test for it before they touch the
// member.
const RaisableStat* FindRaisableStat(CharValues type) {
    const auto* stat = std::ranges::find(kRaisableStats, type, &RaisableStat::Type);
    return stat == std::end(kRaisableStats) ? nullptr : stat;
}

}  // namespace

// Both ends of each range belong to it. An id outside all three ranges gives Invalid.
CombatSkillType GetCombatSkillTypeByID(int id) {
    using namespace GameValues;
    if (id >= InnerStrIDMin && id <= InnerStrIDMax) return CombatSkillType::InnerStrength;
    if (id >= SStrikeIDMin && id <= SStrikeIDMax) return CombatSkillType::SpecialStrike;
    if (id >= FTechIDMin && id <= FTechIDMax) return CombatSkillType::FoundationTech;
    return CombatSkillType::Invalid;
}

// Works on a copy, so the learned levels stay as they were. A skill learned to 3 with 2 added
// levels comes out at 5.
OrderedMap<int, int> CombineSkillLevels(const OrderedMap<int, int>& learned, const OrderedMap<int, int>& added) {
    OrderedMap<int, int> combined = learned;
    for (const auto& [id, level] : added) combined[id] += level;
    return combined;
}

bool CanGuildCharUseItem(const CharCombatSkills& base, const GuildSkillLevels& training, const ItemData& itemData,
                         const GameData& gameData) {
    if (itemData.Type != ItemData::ItemType::SkillTome) return false;
    // An id without a row in the game data can't be raised. The comparison is strict because a
    // level must still be free: with a MaxLevel of 10, a combined 9 passes and 10 does not.
    auto canRaise = [](const auto* row, int comboLevel) { return row && comboLevel < row->MaxLevel; };
    // Every reward has to pass, so one finished skill, or one reward that is not a skill level,
    // blocks the whole tome. A tome without rewards passes, as all_of is true for an empty list.
    return std::ranges::all_of(itemData.CharRewards, [&](const CharReward& reward) {
        const int id = reward.Value;
        switch (reward.Type) {
            case GameRewardType::FoundationTechLevel:
                return canRaise(gameData.GetFoundationTech(id), ComboLevel(base.FoundationTechs, training.FTLevels, id));
            case GameRewardType::InnerStrengthLevel:
                return canRaise(gameData.GetInnerStrength(id), ComboLevel(base.InnerStrengths, training.ISLevels, id));
            case GameRewardType::SpecialStrikeLevel:
                return canRaise(gameData.GetSpecialStrike(id), ComboLevel(base.SpecialStrikes, training.SSLevels, id));
            default: return false;
        }
    });
}

void GuildMode_ApplyValueUpdate(GuildSkillLevels& training, const std::vector<ValueUpdate>& valueUpdates) {
    for (const ValueUpdate& update : valueUpdates) GuildMode_ApplyValueUpdate(training, update);
}

// Value holds the skill's id, not an amount: each update is worth exactly one level. MaxLevel is
// not looked at here; CanGuildCharUseItem is where it is compared. Other kinds of update leave the
// training as it is.
void GuildMode_ApplyValueUpdate(GuildSkillLevels& training, const ValueUpdate& valueUpdate) {
    switch (valueUpdate.Type) {
        case CharValues::FoundationTech: ++training.FTLevels[valueUpdate.Value]; break;
        case CharValues::InnerStrength: ++training.ISLevels[valueUpdate.Value]; break;
        case CharValues::SpecialStrike: ++training.SSLevels[valueUpdate.Value]; break;
        default: break;
    }
}

CombatCharData ApplyGuildCharData(const CombatCharData& combatCharData, const CharCombatSkills& base, const GuildSkillLevels& training,
                                  const std::function<int(CombatStat)>& statCurrent, const GameData& gameData) {
    // The caller's combat form stays untouched; whatever is not set below carries over from it.
    CombatCharData fighter = combatCharData;
    fighter.IsPlayerChar = false;
    // Ultimate strikes share the maps of the special strikes, so this one lookup serves the
    // ultimate and the three slots.
    auto strikeLevel = [&](int id) { return ComboLevel(base.SpecialStrikes, training.SSLevels, id); };

    fighter.InnerStrengthID = base.InnerStrengthID;
    SetSkillLevel(ComboLevel(base.InnerStrengths, training.ISLevels, base.InnerStrengthID), base.ISLevel, 1, fighter.InnerStrengthLevel,
                  fighter.ISCustom);
    fighter.UltimateStrikeID = base.UltimateStrikeID;
    SetSkillLevel(strikeLevel(base.UltimateStrikeID), base.USLevel, 1, fighter.UltimateStrikeLevel, fighter.USCustom);
    auto setStrike = [&](int id, int chosen, int& fighterID, int& level, bool& isCustom) {
        fighterID = id;
        // An empty slot still gets its id copied, but its level and custom flag stay as they came
        // with the combat form.
        if (id > 0) SetSkillLevel(strikeLevel(id), chosen, 1, level, isCustom);
    };
    setStrike(base.SpecialStrike1_ID, base.SS1Level, fighter.SpecialStrike1_ID, fighter.SpecialStrike1_Level, fighter.SS1Custom);
    setStrike(base.SpecialStrike2_ID, base.SS2Level, fighter.SpecialStrike2_ID, fighter.SpecialStrike2_Level, fighter.SS2Custom);
    setStrike(base.SpecialStrike3_ID, base.SS3Level, fighter.SpecialStrike3_ID, fighter.SpecialStrike3_Level, fighter.SS3Custom);

    // These assignments replace the values of the combat form rather than add to them. They have
    // to come before ApplyGuildFTBonus, or its additions to attack, accuracy, evasion, initiative
    // and the defences would be lost.
    auto trained = [&](CombatStat stat) { return static_cast<float>(statCurrent(stat)); };
    fighter.Attack = trained(CombatStat::AttackBase);
    fighter.Accuracy = trained(CombatStat::AccuracyBase);
    fighter.Evasion = trained(CombatStat::EvasionBase);
    fighter.Initiative = trained(CombatStat::Initiative);
    fighter.MeleeDefence = trained(CombatStat::MeleeDefenceBase);
    fighter.WeaponDefence = trained(CombatStat::WeaponDefenceBase);
    fighter.Strength = trained(CombatStat::Strength);
    fighter.Dexerity = trained(CombatStat::Dexerity);
    fighter.Constitution = trained(CombatStat::Constitution);
    fighter.Insight = trained(CombatStat::Insight);
    fighter.Fortune = trained(CombatStat::Fortune);

    fighter.FoundationTechs = CombineSkillLevels(base.FoundationTechs, training.FTLevels);
    // Takes the added levels alone, not the sums stored just above, so learned levels bring no
    // bonus at this point. HealthMax and ManaMax are not set above, so their bonuses go on top of
    // what the combat form brought.
    ApplyGuildFTBonus(fighter, training.FTLevels, gameData);
    return fighter;
}

void ApplyGuildFTBonus(CombatCharData& gc, const OrderedMap<int, int>& addOnLevels, const GameData& gameData) {
    for (const auto& [id, level] : addOnLevels) {
        const FoundationTechData* technique = gameData.GetFoundationTech(id);
        // An added level may name a technique that the game data lacks; it is passed over and the
        // others still count.
        if (!technique) continue;
        const CharReward& reward = technique->SkillUpReward;
        // The bonus grows with the added levels: a reward of 3 at 2 added levels gives 6. A
        // negative product counts as 0, so a technique can't lower a value, and a reward type
        // without a row gives nothing.
        for (const TechniqueBonus& bonus : kTechniqueBonuses)
            if (reward.Type == bonus.Base || reward.Type == bonus.Temporary)
                gc.*bonus.Member += static_cast<float>(std::max(0, reward.Value * level));
    }
}

bool RemoveInvalidStat(const CharDataRaw& data, std::vector<CharValues>& statList, const std::vector<CharValues>& checkList) {
    // Having no candidates from the start counts as success, unlike a list that the loop below
    // empties.
    if (statList.empty()) return true;
    // Only types on the check list can be struck; a candidate missing from it stays even at its
    // cap. With Strength and Insight in both lists and Strength at its cap, Insight remains and
    // the result is true. The two lists must be separate vectors, since erasing while walking the
    // same one would break the loop.
    for (CharValues type : checkList) {
        auto stat = std::ranges::find(statList, type);
        if (stat != statList.end() && HasStatReachCap(type, data)) statList.erase(stat);
    }
    return !statList.empty();
}

// A value above the cap counts as reached too. A type without a row never does, so
// RemoveInvalidStat leaves it among the candidates.
bool HasStatReachCap(CharValues type, const CharDataRaw& charData) {
    const RaisableStat* stat = FindRaisableStat(type);
    return stat && charData.*stat->Member >= stat->Cap;
}

// Types without a row change nothing.
void ApplyBonus(CharValues value, CharDataRaw& data, int bonusAmount) {
    if (const RaisableStat* stat = FindRaisableStat(value)) data.*stat->Member += bonusAmount;
}

}  // namespace sorvane::GameSystem
