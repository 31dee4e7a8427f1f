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
    static std::optional<GuildCharData> CreateWithCharDataRaw(std::string_view CharDataRawJson, const GameData& data, int starGrade,
                                                              int PCR_ID, std::string_view GuildCharJson);
    static GuildCharData CreateWithCharDataRaw(const CharDataRaw& charDataRaw, const GameData& data, int starGrade, int PCR_ID,
                                               std::string_view GuildCharJson);
    // An opponent without a saved character gets one from its row.
    static GuildCharData CreateWithNPCChar(const CombatCharData& npc, std::string_view GuildCharJson, std::string_view NPCCharDataRawJson);
    static GuildCharData CreateNewNPCCharacter(const CombatCharData& npc, CharDataRaw& NewCharDataRaw);

    // A combat value with its training. An unknown one is 0.
    int GetStatCurrent(CombatStat stat, StatType type) const;
    static OrderedMap<CombatStat, int> GetBaseCharStats(const CombatCharData& baseChar);

    // Levels of single skills: the base's own, those of the training, and both.
    int GetBaseSSLevel(int ID) const { return LevelIn(BaseCharData.SpecialStrikes, ID); }
    int GetBaseISLevel(int ID) const { return LevelIn(BaseCharData.InnerStrengths, ID); }
    int GetBaseFTLevel(int ID) const { return LevelIn(BaseCharData.FoundationTechs, ID); }
    int GetSSLevel(int ID) const { return LevelIn(SSLevels, ID); }
    int GetISLevel(int ID) const { return LevelIn(ISLevels, ID); }
    int GetFTLevel(int ID) const { return LevelIn(FTLevels, ID); }
    int GetSSComboLevel(int ID) const override { return GetBaseSSLevel(ID) + GetSSLevel(ID); }
    int GetISComboLevel(int ID) const override { return GetBaseISLevel(ID) + GetISLevel(ID); }
    int GetFTComboLevel(int ID) const { return GetBaseFTLevel(ID) + GetFTLevel(ID); }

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
