#pragma once

#include <memory>
#include <vector>

#include "model/AbilityData.h"
#include "model/AbilityType.h"
#include "model/ActionType.h"
#include "model/GameEventType.h"
#include "model/GameTable.h"
#include "model/GuildDepartmentData.h"
#include "model/StrikePattern.h"

namespace sorvane {

struct GameEventData;
struct GeneralActionData;
struct ItemData;
struct SlideShowSequence;
struct VersionData;

// The registry of all game tables. Rules are handed one as an argument; the client also has one in use, its
// Instance. Lookups give none for an id without a row, unless they name a row that stands in. Rows found here
// stay good as long as the registry lives.
class GameData {
public:
    template <class Row>
    using Table = std::shared_ptr<const GameTable<Row>>;  // never null
    template <class Row>
    using Rows = std::vector<const Row*>;

    // Without any row.
    GameData();
    GameData(GameData&&) noexcept;
    GameData& operator=(GameData&&) noexcept;
    ~GameData();

    // A registry of the downloaded tables. It shares them, so rows of parts that arrive later are found at once,
    // while the event indexes and the general actions keep the rows they were built from. A registry for
    // another thread therefore needs downloaded tables of its own.
    static GameData Build(const VersionData& versionData);

    // The client's registry, for the main thread; none before the first log-in.
    static const std::shared_ptr<GameData>& Instance();
    static GameData& MakeInstance(GameData registry);

    int Version = 0;
    Table<struct CharTemplate> CharTemplates;
    Table<struct CombatCharData> NPCDict;
    Table<struct BattleChatterData> BattleChatterDict;
    Table<struct RomanceTargetData> RomanceTargetDict;
    Table<struct CharStatus> CharStatusList;
    Table<struct GameDateEvent> GameDateEvents;
    Table<struct ExpenseData> ExpenseDatas;
    Table<struct CompanyData> CompanyDict;
    Table<struct JobRankData> JobRankDict;
    Table<struct WorkHardAction> WorkHardActions;
    Table<struct QuestData> QuestDict;
    Table<struct TournamentData> TournamentDict;
    Table<struct BookData> BookDict;
    Table<struct HomeItemData> HomeItemDict;
    Table<struct Talent> TalentDict;
    Table<struct SpecialStrikeData> SpecialStrikeDict;
    Table<struct InnerStrengthData> InnerStrengthDict;
    Table<struct FoundationTechData> FoundationTechDict;
    Table<struct BattleStatusData> BattleStatusDict;
    Table<struct BattlegroundData> BattlegroundDict;
    Table<struct AIPreset> AIPresetDict;
    Table<struct RegionData> RegionDataDict;
    Table<struct EndingData> EndingDict;

    // Split by action type from one downloaded table.
    Table<GeneralActionData> SlackOffActions;
    Table<GeneralActionData> SocializeActions;
    Table<GeneralActionData> MeditationActions;
    Table<GeneralActionData> TakeLeaveActions;
    Table<GeneralActionData> LeisureActions;
    void SetGeneralActions(const GameTable<GeneralActionData>& generalActions);
    // These tables by type, in the order in which full lists and draws go through them.
    struct GeneralActionKind {
        ActionType Type;
        Table<GeneralActionData> GameData::*Actions;
    };
    static const GeneralActionKind GeneralActionKinds[5];

    // The events, and their indexes by pool and by type, in the order of the table.
    Table<GameEventData> EventDict;
    OrderedMap<int, Rows<GameEventData>> EventPoolDict;
    OrderedMap<GameEventType, Rows<GameEventData>> EventTypeDict;
    void SetEventDicts(Table<GameEventData> eventList);

    // Not downloaded as tables: the server's item list and the lists that come with the application.
    Table<ItemData> ItemDict;
    Table<SlideShowSequence> SlideSequenceDict;
    std::vector<AbilityData> AbilityList;
    std::vector<GuildDepartmentData> GuildDepartments;
    std::vector<StrikePattern> BasicCombos;
    std::vector<StrikePattern> AddOnCombos;

    const CharTemplate* GetCharTemplate(int id) const { return CharTemplates->Find(id); }
    // An unknown id gives the stand-in 9990 when asked for it.
    const CombatCharData* GetNPCCombatant(int combatantID, bool useBackupID = false) const;
    Rows<CombatCharData> GetNPCFullList() const;
    std::vector<int> GetNPCFullListID() const;
    bool NPCExist(int opponentID) const;
    const BattleChatterData* GetCombatDialogue(int id) const { return BattleChatterDict->Find(id); }
    const RomanceTargetData* GetRomanceTargetData(int id) const { return RomanceTargetDict->Find(id); }
    Rows<RomanceTargetData> GetRomanceTargetFullList() const;
    const CharStatus* GetCharStatus(int id) const { return CharStatusList->Find(id); }
    const ItemData* GetAccountItem(int id) const { return ItemDict->Find(id); }
    const GameDateEvent* GetGameDateEvent(int day) const { return GameDateEvents->Find(day); }
    const ExpenseData* GetExpenseData(int id) const { return ExpenseDatas->Find(id); }
    const CompanyData* GetCompanyData(int id) const { return CompanyDict->Find(id); }
    Rows<CompanyData> GetCompanyFullList() const;
    const JobRankData* GetJobRankdData(int rank) const { return JobRankDict->Find(rank); }
    // 0 for an unknown rank.
    int GetBaseDaySalary(int jobRank) const;
    int GetBasePerformanceRequirement(int jobRank) const;
    const QuestData* GetQuestData(int id) const { return QuestDict->Find(id); }
    const TournamentData* GetTournament(int id) const { return TournamentDict->Find(id); }
    const BookData* GetBookData(int id) const { return BookDict->Find(id); }
    const HomeItemData* GetHomeItemByID(int id) const { return HomeItemDict->Find(id); }
    const Talent* GetTalent(int id) const { return TalentDict->Find(id); }
    // An unknown id gives the strike 20101 when asked for a stand-in, and the inner strength 15001.
    const SpecialStrikeData* GetSpecialStrike(int sStrikeID, bool useBackupID = false) const;
    const InnerStrengthData* GetInnerStrength(int innerStrengthID, bool useBackupID = false) const;
    const FoundationTechData* GetFoundationTech(int id) const { return FoundationTechDict->Find(id); }
    const BattleStatusData* GetBattleStatus(int id) const { return BattleStatusDict->Find(id); }
    const BattlegroundData* GetBattleground(int id) const { return BattlegroundDict->Find(id); }
    const AIPreset* GetAIPreset(int id) const { return AIPresetDict->Find(id); }
    const RegionData* GetRegionData(int regionID) const { return RegionDataDict->Find(regionID); }
    // The ending 999 stands in for an unknown one.
    const EndingData* GetEndingData(int endingID) const;
    Rows<EndingData> GetEndingFullList() const;
    // The sequence 1 stands in for an unknown one.
    const SlideShowSequence* GetSlideSeqeunceData(int entryID) const;
    const AbilityData* GetAbilityData(AbilityType type) const;

    const WorkHardAction* GetWorkHardAction(int id) const { return WorkHardActions->Find(id); }
    const GeneralActionData* GetSlackOffAction(int id) const { return SlackOffActions->Find(id); }
    const GeneralActionData* GetSocializeAction(int id) const { return SocializeActions->Find(id); }
    const GeneralActionData* GetMeditationAction(int id) const { return MeditationActions->Find(id); }
    const GeneralActionData* GetTakeLeaveAction(int id) const { return TakeLeaveActions->Find(id); }
    const GeneralActionData* GetLeisureAction(int id) const { return LeisureActions->Find(id); }
    const GeneralActionData* GetGeneralActionByTypeID(ActionType actionType, int actionID) const;
    Rows<GeneralActionData> GetGeneralActionFullList() const;

    const GameEventData* GetEventData(int id) const { return EventDict->Find(id); }
    Rows<GameEventData> GetEventsByPoolID(int poolID) const;
    // The events of each pool in the order given; a pool named twice comes twice.
    Rows<GameEventData> GetEventsByPoolIDs(const std::vector<int>& eventPoolIDs) const;
    const Rows<GameEventData>& GetEventsByType(GameEventType type) const;
    static Rows<GameEventData> FilterEventsByType(const Rows<GameEventData>& events, GameEventType type);
    // Of one pool, or of all for -1.
    Rows<GameEventData> GetMainCampaignEvents(int poolID) const;
    Rows<GameEventData> GetOfficeEvents() const;
    Rows<GameEventData> GetRareEvents() const;

private:
    explicit GameData(const VersionData& versionData);
};

}  // namespace sorvane
