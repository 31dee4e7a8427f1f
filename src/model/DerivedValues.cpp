/*
 * Works out what a character's home items, talents, skills and employer do to its numbers, by
 * looking up its ids in the game tables and writing the results back into the same CharData. The
 * home item step adds to what is already there, so running it again on the same data counts the
 * items twice. The caps, capacities and usages at the end are assigned instead and replace the
 * earlier values.
 */
#include "model/DerivedValues.h"

#include <algorithm>

#include "foundation/Rounding.h"
#include "foundation/RuleError.h"
#include "model/Capacities.h"
#include "model/CharacterValues.h"
#include "model/CompanyData.h"
#include "model/FoundationTechData.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/HomeItemData.h"
#include "model/InnerStrengthData.h"
#include "model/Rewards.h"
#include "model/SpecialStrikeData.h"
#include "model/Talent.h"
#include "model/Talents.h"

namespace sorvane::GameSystem {

// Levels count from 1 and the rows from 0, so level 3 reads LevelData[2]. An unknown item, or a
// level outside the item's list, adds nothing, and so does an effect of a type that the switch
// doesn't name.
void ApplyHomeItemsStats(CharData& charData, const GameData& gameData) {
    for (const auto& [id, level] : charData.HomeItems) {
        const HomeItemData* item = gameData.GetHomeItemByID(id);
        if (!item || level < 1 || level > static_cast<int>(item->LevelData.size())) continue;
        const CharReward& effect = item->LevelData[level - 1].HomeItemEffect;
        switch (effect.Type) {
            case GameRewardType::TempStrength: charData.TempStrength += effect.Value; break;
            case GameRewardType::TempDexerity: charData.TempDexerity += effect.Value; break;
            case GameRewardType::TempConstitution: charData.TempConstitution += effect.Value; break;
            case GameRewardType::TempInsight: charData.TempInsight += effect.Value; break;
            case GameRewardType::TempFortune: charData.TempFortune += effect.Value; break;
            default: break;
        }
    }
}

void ApplyCharInitTalentBonus(CharData& charData, const std::vector<int>& talents, const GameData& gameData,
                              bool includeCharCreationOneTimeBonus) {
    for (int talent : talents) ApplyTalentBonus(charData, talent, gameData, includeCharCreationOneTimeBonus);
}

void ApplyCombatSkillRewards(CharData& charData, const GameData& gameData) {
    std::vector<ValueUpdateRT> strikeSlots, addOns;
    auto extract = [](const auto* row, int level, std::vector<ValueUpdateRT>& changes) {
        // A level above the row's maximum counts as the maximum: level 12 of a skill that ends at
        // 10 passes index 9. A skill without a row is skipped.
        if (row) ExtractTempValueRewards(row->SkillUpReward, std::min(level, row->MaxLevel) - 1, changes);
    };
    for (const auto& [id, level] : charData.FoundationTechs) {
        const FoundationTechData* row = gameData.GetFoundationTech(id);
        // The row is tested here as well because this argument is evaluated before extract makes
        // its own test. Only foundation techniques are sorted this way; rewards of the other two
        // skill kinds go to addOns whatever their type.
        extract(row, level, row && row->SkillUpReward.Type == GameRewardType::ActiveSStrikeSlot ? strikeSlots : addOns);
    }
    for (const auto& [id, level] : charData.InnerStrengths) extract(gameData.GetInnerStrength(id), level, addOns);
    for (const auto& [id, level] : charData.SpecialStrikes) extract(gameData.GetSpecialStrike(id), level, addOns);
    UpdateTemporaryCharStat(charData, strikeSlots);
    UpdateSkillRewardAddOnStats(charData, addOns);
}

// The company is checked before the first write, so a character whose company is unknown is left
// unchanged by the throw.
void SetCharDataTempValues(CharData& charData, const GameData& gameData) {
    const CompanyData* company = gameData.GetCompanyData(charData.CompanyID);
    if (!company) throw RuleError("Invalid Company ID: " + std::to_string(charData.CompanyID));

    const float competition = static_cast<float>(GameValues::CompanyCompetitionMod(company->Competition));
    const float requirement = static_cast<float>(gameData.GetBasePerformanceRequirement(charData.JobRank));
    // The modifier is a percentage on top of the rank's requirement, rounded down: 50 on 101 gives
    // 151.5 and a cap of 151. An unknown job rank has requirement 0 and so cap 0.
    charData.PerformanceCap = FloorToInt((competition * 0.01f + 1.f) * requirement);
    const int scale = GameValues::CompanyScaleMod(company->CompanyScale);
    charData.EvaluationIndexCap = scale + GameValues::EvaluationBaseCap;
    charData.EncounterIndexCap = scale + GameValues::EncounterBaseCap;
    charData.MoodIndexCap = GameValues::MoodBaseCap;
    charData.SpiritIndexCap = GameValues::SpiritBaseCap;
    charData.HealthIndexCap = GameValues::HealthBaseCap;
    const std::vector<int> talents = GetTalentList(charData);
    // Must follow the base caps above, which would otherwise overwrite what a talent sets. Ids
    // without a talent row are passed over.
    for (int id : talents)
        if (const Talent* talent = gameData.GetTalent(id)) ApplyTalentIndexCapOverride(charData, *talent);

    charData.AbilityCap = GetCharAbilityCapacity(charData, gameData);
    charData.FoundationCap = GetCharFoundationCapacity(charData, gameData);
    charData.SpecialStrikeCap = GetCharSpecialStrikeCapacity(charData, gameData);
    charData.InnerStrengthCap = GetCharInnerStrengthCapacity(charData, gameData);
    charData.HomeItemCap = GetCharHomeItemCapacity(charData, gameData);
    charData.FoundationUsage = GetCharFoundationUsage(charData, gameData);
    charData.SpecialStrikeUsage = GetCharSpecialStrikeUsage(charData);
    charData.InnerStrengthUsage = GetCharInnerStrengthUsage(charData);
    charData.HomeItemUsage = GetCharHomeItemUsage(charData);
    charData.TalentMods = GetCharTalentMods(gameData, talents);
}

}  // namespace sorvane::GameSystem
