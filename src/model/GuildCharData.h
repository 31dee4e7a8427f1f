#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "model/CharDataRaw.h"
#include "model/CombatCharData.h"
#include "model/CombatStat.h"
#include "model/GuildTraining.h"

namespace sorvane {

// A character as the guild mode sees it: a raised character or an opponent from the tables, unchanged, and the guild's
// training on top. Only the training is its JSON; the base travels on its own.
struct GuildCharData : ICharCombatSkills, GuildSkillLevels {
    enum class StatType { Current, Base, AddOn };
    static constexpr int NPCSStrikeSlot = 3;

    bool IsNPC = false;
    int BaseCharTemplateID = 0;  // of the raised character, or the opponent's id
    OrderedMap<CombatStat, int> StatLevels;
    int APbonusLevel = 0;

    CharDataRaw BaseCharData;
    CombatCharData BaseCombatant;
    OrderedMap<CombatStat, int> BaseStats;

    // The stored training may be missing. None without a saved character; throws JsonError for a malformed text and
    // RuleError for a character that can't be loaded.
    static std::optional<GuildCharData> CreateWithCharDataRaw(std::string_view charDataRawJson, const GameData& data, int starGrade,
                                                              int pcrID, std::string_view guildCharJson);
    static GuildCharData CreateWithCharDataRaw(const CharDataRaw& charDataRaw, const GameData& data, int starGrade, int pcrID,
                                               std::string_view guildCharJson);
    // An opponent without a saved character gets one from its row.
    static GuildCharData CreateWithNPCChar(const CombatCharData& npc, std::string_view guildCharJson, std::string_view npcCharDataRawJson);
    static GuildCharData CreateNewNPCCharacter(const CombatCharData& npc, CharDataRaw& newCharDataRaw);

    // A combat value with its training. An unknown one is 0.
    int GetStatCurrent(CombatStat stat, StatType type) const;
    static OrderedMap<CombatStat, int> GetBaseCharStats(const CombatCharData& baseChar);

    // Levels of single skills: the base's own, those of the training, and both.
    int GetBaseSSLevel(int id) const { return LevelIn(BaseCharData.SpecialStrikes, id); }
    int GetBaseISLevel(int id) const { return LevelIn(BaseCharData.InnerStrengths, id); }
    int GetBaseFTLevel(int id) const { return LevelIn(BaseCharData.FoundationTechs, id); }
    int GetSSLevel(int id) const { return LevelIn(SSLevels, id); }
    int GetISLevel(int id) const { return LevelIn(ISLevels, id); }
    int GetFTLevel(int id) const { return LevelIn(FTLevels, id); }
    int GetSSComboLevel(int id) const override { return GetBaseSSLevel(id) + GetSSLevel(id); }
    int GetISComboLevel(int id) const override { return GetBaseISLevel(id) + GetISLevel(id); }
    int GetFTComboLevel(int id) const { return GetBaseFTLevel(id) + GetFTLevel(id); }

    // All skills of a kind with both levels summed, and the ids of those above level 0.
    OrderedMap<int, int> GetSSSelection() const override { return GameSystem::CombineSkillLevels(BaseCharData.SpecialStrikes, SSLevels); }
    OrderedMap<int, int> GetISSelection() const override { return GameSystem::CombineSkillLevels(BaseCharData.InnerStrengths, ISLevels); }
    OrderedMap<int, int> GetFTSelection() const { return GameSystem::CombineSkillLevels(BaseCharData.FoundationTechs, FTLevels); }
    std::vector<int> GetIDList_SS() const { return KnownIDs(BaseCharData.SpecialStrikes, SSLevels); }
    std::vector<int> GetIDList_IS() const { return KnownIDs(BaseCharData.InnerStrengths, ISLevels); }
    std::vector<int> GetIDList_FT() const { return KnownIDs(BaseCharData.FoundationTechs, FTLevels); }

    // The equipped skills are those of the base.
    using ICharCombatSkills::Own;
    CharCombatSkills& Own() override { return BaseCharData; }
    int GetSStrikeSlot() const;
    int SStrikeSlotCount() const override { return GetSStrikeSlot(); }

private:
    static int LevelIn(const OrderedMap<int, int>& levels, int id) {
        const int* level = Find(levels, id);
        return level ? *level : 0;
    }
    static std::vector<int> KnownIDs(const OrderedMap<int, int>& learned, const OrderedMap<int, int>& added);
};
const RecordInfo& RecordOf(const GuildCharData*);

}  // namespace sorvane
