#pragma once

#include <memory>
#include <vector>

#include "model/AbilityData.h"
#include "model/GuildDepartmentData.h"
#include "model/AbilityType.h"
#include "model/ActionType.h"
#include "model/GameEventType.h"
#include "model/GameTable.h"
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

    const CharTemplate* GetCharTemplate(int ID) const { return CharTemplates->Find(ID); }
    // An unknown id gives the stand-in 9990 when asked for it.
    const CombatCharData* GetNPCCombatant(int CombatantID, bool UseBackupID = false) const;
    Rows<CombatCharData> GetNPCFullList() const;
    std::vector<int> GetNPCFullListID() const;
    bool NPCExist(int OpponentID) const;
    const BattleChatterData* GetCombatDialogue(int ID) const { return BattleChatterDict->Find(ID); }
    const RomanceTargetData* GetRomanceTargetData(int ID) const { return RomanceTargetDict->Find(ID); }
    Rows<RomanceTargetData> GetRomanceTargetFullList() const;
    const CharStatus* GetCharStatus(int ID) const { return CharStatusList->Find(ID); }
    const ItemData* GetAccountItem(int ID) const { return ItemDict->Find(ID); }
    const GameDateEvent* GetGameDateEvent(int Day) const { return GameDateEvents->Find(Day); }
    const ExpenseData* GetExpenseData(int ID) const { return ExpenseDatas->Find(ID); }
    const CompanyData* GetCompanyData(int ID) const { return CompanyDict->Find(ID); }
    Rows<CompanyData> GetCompanyFullList() const;
    const JobRankData* GetJobRankdData(int Rank) const { return JobRankDict->Find(Rank); }
    // 0 for an unknown rank.
    int GetBaseDaySalary(int JobRank) const;
    int GetBasePerformanceRequirement(int JobRank) const;
    const QuestData* GetQuestData(int ID) const { return QuestDict->Find(ID); }
    const TournamentData* GetTournament(int ID) const { return TournamentDict->Find(ID); }
    const BookData* GetBookData(int ID) const { return BookDict->Find(ID); }
    const HomeItemData* GetHomeItemByID(int ID) const { return HomeItemDict->Find(ID); }
    const Talent* GetTalent(int ID) const { return TalentDict->Find(ID); }
    // An unknown id gives the strike 20101 when asked for a stand-in, and the inner strength 15001.
    const SpecialStrikeData* GetSpecialStrike(int SStrikeID, bool UseBackupID = false) const;
    const InnerStrengthData* GetInnerStrength(int InnerStrengthID, bool UseBackupID = false) const;
    const FoundationTechData* GetFoundationTech(int ID) const { return FoundationTechDict->Find(ID); }
    const BattleStatusData* GetBattleStatus(int ID) const { return BattleStatusDict->Find(ID); }
    const BattlegroundData* GetBattleground(int ID) const { return BattlegroundDict->Find(ID); }
    const AIPreset* GetAIPreset(int ID) const { return AIPresetDict->Find(ID); }
    const RegionData* GetRegionData(int regionID) const { return RegionDataDict->Find(regionID); }
    // The ending 999 stands in for an unknown one.
    const EndingData* GetEndingData(int EndingID) const;
    Rows<EndingData> GetEndingFullList() const;
    // The sequence 1 stands in for an unknown one.
    const SlideShowSequence* GetSlideSeqeunceData(int EntryID) const;
    const AbilityData* GetAbilityData(AbilityType type) const;

    const WorkHardAction* GetWorkHardAction(int ID) const { return WorkHardActions->Find(ID); }
    const GeneralActionData* GetSlackOffAction(int ID) const { return SlackOffActions->Find(ID); }
    const GeneralActionData* GetSocializeAction(int ID) const { return SocializeActions->Find(ID); }
    const GeneralActionData* GetMeditationAction(int ID) const { return MeditationActions->Find(ID); }
    const GeneralActionData* GetTakeLeaveAction(int ID) const { return TakeLeaveActions->Find(ID); }
    const GeneralActionData* GetLeisureAction(int ID) const { return LeisureActions->Find(ID); }
    const GeneralActionData* GetGeneralActionByTypeID(ActionType actionType, int ActionID) const;
    Rows<GeneralActionData> GetGeneralActionFullList() const;

    const GameEventData* GetEventData(int ID) const { return EventDict->Find(ID); }
    Rows<GameEventData> GetEventsByPoolID(int PoolID) const;
    // The events of each pool in the order given; a pool named twice comes twice.
    Rows<GameEventData> GetEventsByPoolIDs(const std::vector<int>& EventPoolIDs) const;
    const Rows<GameEventData>& GetEventsByType(GameEventType type) const;
    static Rows<GameEventData> FilterEventsByType(const Rows<GameEventData>& events, GameEventType type);
    // Of one pool, or of all for -1.
    Rows<GameEventData> GetMainCampaignEvents(int PoolID) const;
    Rows<GameEventData> GetOfficeEvents() const;
    Rows<GameEventData> GetRareEvents() const;

private:
    explicit GameData(const VersionData& versionData);
};

}  // namespace sorvane
