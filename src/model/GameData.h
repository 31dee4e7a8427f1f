#pragma once

#include <memory>
#include <vector>

#include "model/AbilityData.h"
#include "model/AbilityType.h"
#include "model/ActionType.h"
#include "model/GameEventType.h"
#include "model/GameTable.h"
#include "model/StrikePattern.h"

namespace sorvane {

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
    Table<CharTemplate> CharTemplates;
    Table<CombatCharData> NPCDict;
    Table<BattleChatterData> BattleChatterDict;
    Table<RomanceTargetData> RomanceTargetDict;
    Table<CharStatus> CharStatusList;
    Table<GameDateEvent> GameDateEvents;
    Table<ExpenseData> ExpenseDatas;
    Table<CompanyData> CompanyDict;
    Table<JobRankData> JobRankDict;
    Table<WorkHardAction> WorkHardActions;
    Table<QuestData> QuestDict;
    Table<TournamentData> TournamentDict;
    Table<BookData> BookDict;
    Table<HomeItemData> HomeItemDict;
    Table<Talent> TalentDict;
    Table<SpecialStrikeData> SpecialStrikeDict;
    Table<InnerStrengthData> InnerStrengthDict;
    Table<FoundationTechData> FoundationTechDict;
    Table<BattleStatusData> BattleStatusDict;
    Table<BattlegroundData> BattlegroundDict;
    Table<AIPreset> AIPresetDict;
    Table<RegionData> RegionDataDict;
    Table<EndingData> EndingDict;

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
    std::vector<StrikePattern> BasicCombos;
    std::vector<StrikePattern> AddOnCombos;

    const CharTemplate* GetCharTemplate(int ID) const;
    // An unknown id gives the stand-in 9990 when asked for it.
    const CombatCharData* GetNPCCombatant(int CombatantID, bool UseBackupID = false) const;
    Rows<CombatCharData> GetNPCFullList() const;
    std::vector<int> GetNPCFullListID() const;
    bool NPCExist(int OpponentID) const;
    const BattleChatterData* GetCombatDialogue(int ID) const;
    const RomanceTargetData* GetRomanceTargetData(int ID) const;
    Rows<RomanceTargetData> GetRomanceTargetFullList() const;
    const CharStatus* GetCharStatus(int ID) const;
    const ItemData* GetAccountItem(int ID) const;
    const GameDateEvent* GetGameDateEvent(int Day) const;
    const ExpenseData* GetExpenseData(int ID) const;
    const CompanyData* GetCompanyData(int ID) const;
    Rows<CompanyData> GetCompanyFullList() const;
    const JobRankData* GetJobRankdData(int Rank) const;
    // 0 for an unknown rank.
    int GetBaseDaySalary(int JobRank) const;
    int GetBasePerformanceRequirement(int JobRank) const;
    const QuestData* GetQuestData(int ID) const;
    const TournamentData* GetTournament(int ID) const;
    const BookData* GetBookData(int ID) const;
    const HomeItemData* GetHomeItemByID(int ID) const;
    const Talent* GetTalent(int ID) const;
    // An unknown id gives the strike 20101 when asked for a stand-in, and the inner strength 15001.
    const SpecialStrikeData* GetSpecialStrike(int SStrikeID, bool UseBackupID = false) const;
    const InnerStrengthData* GetInnerStrength(int InnerStrengthID, bool UseBackupID = false) const;
    const FoundationTechData* GetFoundationTech(int ID) const;
    const BattleStatusData* GetBattleStatus(int ID) const;
    const BattlegroundData* GetBattleground(int ID) const;
    const AIPreset* GetAIPreset(int ID) const;
    const RegionData* GetRegionData(int regionID) const;
    // The ending 999 stands in for an unknown one.
    const EndingData* GetEndingData(int EndingID) const;
    Rows<EndingData> GetEndingFullList() const;
    // The sequence 1 stands in for an unknown one.
    const SlideShowSequence* GetSlideSeqeunceData(int EntryID) const;
    const AbilityData* GetAbilityData(AbilityType type) const;

    const WorkHardAction* GetWorkHardAction(int ID) const;
    const GeneralActionData* GetSlackOffAction(int ID) const;
    const GeneralActionData* GetSocializeAction(int ID) const;
    const GeneralActionData* GetMeditationAction(int ID) const;
    const GeneralActionData* GetTakeLeaveAction(int ID) const;
    const GeneralActionData* GetLeisureAction(int ID) const;
    const GeneralActionData* GetGeneralActionByTypeID(ActionType actionType, int ActionID) const;
    Rows<GeneralActionData> GetGeneralActionFullList() const;

    const GameEventData* GetEventData(int ID) const;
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
