/*
 * Builds the guild's view of a character from a saved character or an opponent's row, and answers
 * queries on its combat values and skills. Each creation path reads the stored training first,
 * then writes the identity, the base character and its combat values over it. The base values are
 * a rounded snapshot of the combatant taken at creation, and the trained levels are added only
 * when a value is asked for. Base and training therefore stay apart, and only the training goes
 * into the record's JSON.
 */
#include "model/GuildCharData.h"

#include <algorithm>

#include "foundation/Json.h"
#include "foundation/Log.h"
#include "foundation/Rounding.h"
#include "foundation/StringExtension.h"
#include "model/Capacities.h"
#include "model/CharacterSave.h"
#include "model/CombatStats.h"
#include "model/GameData.h"
#include "model/GameValues.h"

namespace sorvane {

namespace {

// Decides which combat values exist as base stats and where each is read from. A stat without a
// row has a base of 0 in GetStatCurrent. ManaStart comes from ManaCurrent, so the combatant must
// still hold its starting mana when the snapshot is taken.
const std::pair<CombatStat, float CombatCharData::*> kStats[] = {
    {CombatStat::Health, &CombatCharData::HealthMax},
    {CombatStat::Mana, &CombatCharData::ManaMax},
    {CombatStat::ManaStart, &CombatCharData::ManaCurrent},
    {CombatStat::AttackBase, &CombatCharData::Attack},
    {CombatStat::AccuracyBase, &CombatCharData::Accuracy},
    {CombatStat::EvasionBase, &CombatCharData::Evasion},
    {CombatStat::Initiative, &CombatCharData::Initiative},
    {CombatStat::MeleeDefenceBase, &CombatCharData::MeleeDefence},
    {CombatStat::WeaponDefenceBase, &CombatCharData::WeaponDefence},
    {CombatStat::DamageReductionBase, &CombatCharData::DamageReduction},
    {CombatStat::CritDamageModBase, &CombatCharData::CritDamageMod},
    {CombatStat::LuckyAccuracy, &CombatCharData::LuckyAcc},
    {CombatStat::LuckyEvasion, &CombatCharData::LuckyEva},
    {CombatStat::LuckyCritRate, &CombatCharData::LuckyCrit},
    {CombatStat::Strength, &CombatCharData::Strength},
    {CombatStat::Dexerity, &CombatCharData::Dexerity},
    {CombatStat::Constitution, &CombatCharData::Constitution},
    {CombatStat::Insight, &CombatCharData::Insight},
    {CombatStat::Fortune, &CombatCharData::Fortune},
};

// The order of the values is the order of the placeholders: the training flag fills {0}, and the
// five pairs of id and level fill {1} to {10}. A value added in the middle would shift all later
// ones.
void LogSkills(const CharDataRaw& skills, bool hasTraining) {
    std::vector<std::string> values = {hasTraining ? "True" : "False"};
    for (int value : {skills.InnerStrengthID, skills.ISLevel, skills.UltimateStrikeID, skills.USLevel, skills.SpecialStrike1_ID,
                      skills.SS1Level, skills.SpecialStrike2_ID, skills.SS2Level, skills.SpecialStrike3_ID, skills.SS3Level})
        values.push_back(ToText(value));
    LogInfo(StringExtension::Interpolate("[GCData {0}] [IS:{1}~{2}] [US:{3}~{4}] [S1:{5}~{6}] [{7}~{8}] [SE: {9}~{10}]", values));
}

}  // namespace

// The pointer only selects the overload and is never read. The keys are the stored form, so a
// member can be renamed freely while its key has to stay. The base members are left out on purpose
// of the record: whoever loads one must supply the base again.
const RecordInfo& RecordOf(const GuildCharData*) {
    using R = GuildCharData;
    using Levels = OrderedMap<int, int> R::*;  // members of a base, told as the record's own
    static const RecordInfo info = Record<R>(  //
        "GuildCharData", {
                             {"N", &R::IsNPC},
                             {"BC", &R::BaseCharTemplateID},
                             Member("CS", &R::StatLevels).KeysByName(),
                             {"SS", Levels(&R::SSLevels)},
                             {"IS", Levels(&R::ISLevels)},
                             {"FT", Levels(&R::FTLevels)},
                             {"AP", &R::APbonusLevel},
                         });
    return info;
}

std::optional<GuildCharData> GuildCharData::CreateWithCharDataRaw(std::string_view charDataRawJson, const GameData& data, int starGrade,
                                                                  int pcrID, std::string_view guildCharJson) {
    const std::optional<CharDataRaw> saved = FromJson<CharDataRaw>(charDataRawJson);
    // Without a saved character there is nothing to build on, so the training text isn't even
    // parsed.
    if (!saved) return std::nullopt;
    return CreateWithCharDataRaw(*saved, data, starGrade, pcrID, guildCharJson);
}

GuildCharData GuildCharData::CreateWithCharDataRaw(const CharDataRaw& charDataRaw, const GameData& data, int starGrade, int pcrID,
                                                   std::string_view guildCharJson) {
    int statusAutoID = 0;
    const CharData charData = GameSystem::AssembleCharDataFromSave(charDataRaw, data.GetCharTemplate(charDataRaw.CharTemplateID), starGrade,
                                                                   data, statusAutoID, pcrID);
    // Missing training becomes an empty record, a character with no trained levels. This must come
    // before the assignments below, because the text carries IsNPC and BaseCharTemplateID too, and
    // the values of the actual character have to win.
    GuildCharData guildChar = FromJson<GuildCharData>(guildCharJson).value_or(GuildCharData{});
    guildChar.IsNPC = false;
    guildChar.BaseCharTemplateID = charDataRaw.CharTemplateID;
    guildChar.BaseCharData = charDataRaw;
    guildChar.BaseCombatant = GameSystem::GenerateCombatCharData(charData, data, true);
    // Reads the combatant set one line above, so the two can't change places.
    guildChar.BaseStats = GetBaseCharStats(guildChar.BaseCombatant);
    LogSkills(charDataRaw, !guildCharJson.empty());
    return guildChar;
}

// The combat values come from the row even when a saved character is given; that one supplies the
// skills and the equipment. The caller must therefore pass a row and a saved text that belong
// together.
GuildCharData GuildCharData::CreateWithNPCChar(const CombatCharData& npc, std::string_view guildCharJson,
                                               std::string_view npcCharDataRawJson) {
    std::optional<CharDataRaw> saved = FromJson<CharDataRaw>(npcCharDataRawJson);
    GuildCharData guildChar = FromJson<GuildCharData>(guildCharJson).value_or(GuildCharData{});
    guildChar.IsNPC = true;
    guildChar.BaseCharTemplateID = npc.CombatantID;
    // Moves the parsed character out, so saved must not be used after this line.
    guildChar.BaseCharData = saved ? *std::move(saved) : CharDataRaw::CreateFromNPC(npc);
    guildChar.BaseCombatant = npc;
    guildChar.BaseStats = GetBaseCharStats(npc);
    return guildChar;
}

// With both texts empty the character is made from the row and has no training. It is also copied
// to newCharDataRaw, replacing whatever that held.
GuildCharData GuildCharData::CreateNewNPCCharacter(const CombatCharData& npc, CharDataRaw& newCharDataRaw) {
    GuildCharData guildChar = CreateWithNPCChar(npc, {}, {});
    newCharDataRaw = guildChar.BaseCharData;
    return guildChar;
}

// With a base Health of 200 and level 3, Base gives 200, AddOn 90 and Current 290. A stat missing
// from one of the maps counts as 0 there.
int GuildCharData::GetStatCurrent(CombatStat stat, StatType type) const {
    auto valueIn = [&](const OrderedMap<CombatStat, int>& stats) {
        const int* value = Find(stats, stat);
        return value ? *value : 0;
    };
    const int base = type == StatType::AddOn ? 0 : valueIn(BaseStats);
    const int addOn = type == StatType::Base ? 0 : valueIn(StatLevels) * GameValues::GuildCombatStatIncrement;
    return base + addOn;
}

OrderedMap<CombatStat, int> GuildCharData::GetBaseCharStats(const CombatCharData& baseChar) {
    OrderedMap<CombatStat, int> stats;
    // Rounds down, so an attack of 35.9 is kept as 35. Every listed stat gets an entry, even when
    // it is 0.
    for (const auto& [stat, value] : kStats) stats[stat] = FloorToInt(baseChar.*value);
    return stats;
}

// For a raised character the count follows from the combined foundation techs, so guild training
// can change it; an opponent's is fixed.
int GuildCharData::GetSStrikeSlot() const { return IsNPC ? NPCSStrikeSlot : GameSystem::GetSpecialStrikeSlotCount(GetFTSelection()); }

std::vector<int> GuildCharData::KnownIDs(const OrderedMap<int, int>& learned, const OrderedMap<int, int>& added) {
    std::vector<int> ids;
    // Learned ids come first, then those only the training adds. With 10 at level 2 and 20 at
    // level 0 learned, and both at level 1 in the training, the result is 10, 20: the learned 20
    // is skipped and the trained one taken, while the second 10 is a duplicate.
    for (const auto* levels : {&learned, &added})
        for (const auto& [id, level] : *levels)
            if (level > 0 && std::ranges::find(ids, id) == ids.end()) ids.push_back(id);
    return ids;
}

}  // namespace sorvane
