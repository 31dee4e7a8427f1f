/*
 * Holds the game tables behind one registry and answers lookups by id, type or pool. Construction
 * takes the tables from a VersionData, then splits the general actions by type and indexes the
 * events by pool and type. MakeInstance publishes a finished registry, which Instance then hands
 * out. Lookups return pointers to the rows in the tables, not copies, and a lookup by id may fall
 * back to a backup row.
 */
#include "model/GameData.h"

#include <optional>

#include "foundation/Log.h"
#include "model/GameEventData.h"
#include "model/GeneralActionData.h"
#include "model/JobRankData.h"
#include "model/VersionData.h"

namespace sorvane {
namespace {

// Null until the first MakeInstance.
std::shared_ptr<GameData> currentInstance;

// The row under an id, or under the backup id where that has none.
template <class Row>
const Row* GetDataEntry(const GameData::Table<Row>& table, int id, std::optional<int> backupID = {}) {
    // Returns null when neither id has a row, so a backup id doesn't spare the caller the check.
    const Row* row = table->Find(id);
    return row || !backupID ? row : table->Find(*backupID);
}

template <class Row, class Condition>
GameData::Rows<Row> RowsWhere(const GameData::Table<Row>& table, Condition holds) {
    GameData::Rows<Row> rows;
    for (const auto& [id, row] : *table) {
        if (holds(*row)) rows.push_back(row);
    }
    return rows;
}

template <class Row>
GameData::Rows<Row> FullList(const GameData::Table<Row>& table) {
    return RowsWhere(table, [](const Row&) { return true; });
}

}  // namespace

// Ties an action type to the member that holds its table. Splitting, lookup and the full list all
// loop over this array, so a new type needs only its table and an entry here; the order here is
// also the order of the full list.
const GameData::GeneralActionKind GameData::GeneralActionKinds[] = {
    {ActionType::Slackoff, &GameData::SlackOffActions},    {ActionType::Socialize, &GameData::SocializeActions},
    {ActionType::Mediation, &GameData::MeditationActions}, {ActionType::TakeLeave, &GameData::TakeLeaveActions},
    {ActionType::Leisure, &GameData::LeisureActions},
};

// Goes through the same constructor as Build, so the split tables and the event indexes are set up
// here too.
GameData::GameData() : GameData(VersionData{}) {}
GameData::GameData(GameData&&) noexcept = default;
GameData& GameData::operator=(GameData&&) noexcept = default;
GameData::~GameData() = default;

GameData GameData::Build(const VersionData& versionData) { return GameData(versionData); }

// The tables are shared with the version data by pointer. Items and slide sequences don't come
// from it and start as empty tables, so that lookups in them find no row instead of following a
// null pointer.
GameData::GameData(const VersionData& versionData)
    : Version(versionData.Version),
      CharTemplates(versionData.CharTemplate.Datas),
      NPCDict(versionData.NPC.Datas),
      BattleChatterDict(versionData.BattleChatter.Datas),
      RomanceTargetDict(versionData.RomanceTarget.Datas),
      CharStatusList(versionData.CharStatus.Datas),
      GameDateEvents(versionData.GameDateEvent.Datas),
      ExpenseDatas(versionData.Expense.Datas),
      CompanyDict(versionData.Company.Datas),
      JobRankDict(versionData.JobRank.Datas),
      WorkHardActions(versionData.WorkHard.Datas),
      QuestDict(versionData.Quest.Datas),
      TournamentDict(versionData.Tournament.Datas),
      BookDict(versionData.Book.Datas),
      HomeItemDict(versionData.HomeItem.Datas),
      TalentDict(versionData.Talent.Datas),
      SpecialStrikeDict(versionData.SpecialStrike.Datas),
      InnerStrengthDict(versionData.InnerStrength.Datas),
      FoundationTechDict(versionData.FoundationTech.Datas),
      BattleStatusDict(versionData.BattleStatus.Datas),
      BattlegroundDict(versionData.BattleGround.Datas),
      AIPresetDict(versionData.AIPreset.Datas),
      RegionDataDict(versionData.Region.Datas),
      EndingDict(versionData.Ending.Datas),
      ItemDict(std::make_shared<GameTable<ItemData>>()),
      SlideSequenceDict(std::make_shared<GameTable<SlideShowSequence>>()) {
    SetGeneralActions(*versionData.GeneralAction.Datas);
    SetEventDicts(versionData.Event.Datas);
}

const std::shared_ptr<GameData>& GameData::Instance() { return currentInstance; }

// Replaces the registry as a whole. Whoever copied the old shared pointer keeps the old tables
// alive, but a plain reference to the old registry, or the one returned here, doesn't.
GameData& GameData::MakeInstance(GameData registry) {
    currentInstance = std::make_shared<GameData>(std::move(registry));
    return *currentInstance;
}

// Actions whose type isn't in GeneralActionKinds end up in no table and can't be found later.
void GameData::SetGeneralActions(const GameTable<GeneralActionData>& generalActions) {
    for (const auto& [type, actions] : GeneralActionKinds)
        this->*actions = std::make_shared<GameTable<GeneralActionData>>(
            generalActions.Where([type = type](const GeneralActionData& action) { return action.ActionType == type; }));
}

// The indexes point at rows of EventDict, so they are cleared and refilled whenever the table
// changes. Within a pool or type the events keep the order in which the table is walked.
void GameData::SetEventDicts(Table<GameEventData> eventList) {
    EventDict = std::move(eventList);
    EventPoolDict.clear();
    EventTypeDict.clear();
    for (const auto& [id, event] : *EventDict) {
        EventPoolDict[event->PoolID].push_back(event);
        EventTypeDict[event->Type].push_back(event);
    }
}

// An unknown fighter becomes row 9990 if a backup is wanted. Otherwise -1 is tried, which gives
// null unless the table has a row of that number.
const CombatCharData* GameData::GetNPCCombatant(int combatantID, bool useBackupID) const {
    return GetDataEntry(NPCDict, combatantID, useBackupID ? 9990 : -1);
}
GameData::Rows<CombatCharData> GameData::GetNPCFullList() const { return FullList(NPCDict); }
std::vector<int> GameData::GetNPCFullListID() const {
    std::vector<int> ids;
    for (const auto& [id, row] : *NPCDict) ids.push_back(id);
    return ids;
}
bool GameData::NPCExist(int opponentID) const { return NPCDict->contains(opponentID); }
GameData::Rows<RomanceTargetData> GameData::GetRomanceTargetFullList() const { return FullList(RomanceTargetDict); }
GameData::Rows<CompanyData> GameData::GetCompanyFullList() const { return FullList(CompanyDict); }
int GameData::GetBaseDaySalary(int jobRank) const {
    const JobRankData* rank = GetJobRankdData(jobRank);
    return rank ? rank->DailySalary : 0;
}
// An unknown rank gives 0, which also makes the performance cap 0 in SetCharDataTempValues.
int GameData::GetBasePerformanceRequirement(int jobRank) const {
    const JobRankData* rank = GetJobRankdData(jobRank);
    return rank ? rank->PerformanceRequirement : 0;
}
// Without the backup an unknown id gives null; ApplyCombatSkillRewards relies on such a null to
// skip the skill.
const SpecialStrikeData* GameData::GetSpecialStrike(int sStrikeID, bool useBackupID) const {
    return GetDataEntry(SpecialStrikeDict, sStrikeID, useBackupID ? std::optional(20101) : std::nullopt);
}
const InnerStrengthData* GameData::GetInnerStrength(int innerStrengthID, bool useBackupID) const {
    return GetDataEntry(InnerStrengthDict, innerStrengthID, useBackupID ? std::optional(15001) : std::nullopt);
}
// The backup is not optional here: an unknown id gives ending 999, so a result doesn't prove that
// the id exists.
const EndingData* GameData::GetEndingData(int endingID) const { return GetDataEntry(EndingDict, endingID, 999); }
GameData::Rows<EndingData> GameData::GetEndingFullList() const { return FullList(EndingDict); }

// An unknown id is logged but still answered with sequence 1, or with null if that is missing too.
const SlideShowSequence* GameData::GetSlideSeqeunceData(int entryID) const {
    if (!SlideSequenceDict->contains(entryID)) LogError("Invalid Tutoral ID " + std::to_string(entryID));
    return GetDataEntry(SlideSequenceDict, entryID, 1);
}

// Abilities are kept in a plain list, so this walks it and returns the first match, or null.
const AbilityData* GameData::GetAbilityData(AbilityType type) const {
    for (const AbilityData& ability : AbilityList) {
        if (ability.AbilityID == static_cast<int>(type)) return &ability;
    }
    return nullptr;
}

// Searches only the table of the given type: an id that belongs to another type gives null, as
// does a type without an entry in GeneralActionKinds.
const GeneralActionData* GameData::GetGeneralActionByTypeID(ActionType actionType, int actionID) const {
    for (const auto& [type, actions] : GeneralActionKinds) {
        if (type == actionType) return GetDataEntry(this->*actions, actionID);
    }
    return nullptr;
}

GameData::Rows<GeneralActionData> GameData::GetGeneralActionFullList() const {
    Rows<GeneralActionData> rows;
    for (const auto& [type, actions] : GeneralActionKinds) {
        for (const auto& [id, row] : *(this->*actions)) rows.push_back(row);
    }
    return rows;
}

GameData::Rows<GameEventData> GameData::GetEventsByPoolID(int poolID) const { return GetEventsByPoolIDs({poolID}); }

// The result follows the order of the given ids. A pool without events adds nothing, and a pool
// named twice brings its events twice.
GameData::Rows<GameEventData> GameData::GetEventsByPoolIDs(const std::vector<int>& eventPoolIDs) const {
    Rows<GameEventData> events;
    for (int pool : eventPoolIDs) {
        if (const auto* pooled = Find(EventPoolDict, pool)) events.insert(events.end(), pooled->begin(), pooled->end());
    }
    return events;
}

// Returns the index's own list and not a copy, so it holds only until the events are set again.
// The static empty list gives a type without events something to refer to.
const GameData::Rows<GameEventData>& GameData::GetEventsByType(GameEventType type) const {
    static const Rows<GameEventData> none;
    const auto* events = Find(EventTypeDict, type);
    return events ? *events : none;
}

// Needs no registry: it narrows a list already at hand, such as the events of some pools, and
// keeps its order.
GameData::Rows<GameEventData> GameData::FilterEventsByType(const Rows<GameEventData>& events, GameEventType type) {
    Rows<GameEventData> filtered;
    for (const GameEventData* event : events) {
        if (event->Type == type) filtered.push_back(event);
    }
    return filtered;
}

// Pool -1 stands for all pools. With any other number both the type and the pool must match.
GameData::Rows<GameEventData> GameData::GetMainCampaignEvents(int poolID) const {
    return RowsWhere(EventDict, [poolID](const GameEventData& event) {
        return event.Type == GameEventType::MainCampaign && (poolID == -1 || event.PoolID == poolID);
    });
}

GameData::Rows<GameEventData> GameData::GetOfficeEvents() const {
    return RowsWhere(EventDict, [](const GameEventData& event) { return event.Type == GameEventType::Office; });
}

// Goes by the event's flag alone, so the result can mix types.
GameData::Rows<GameEventData> GameData::GetRareEvents() const {
    return RowsWhere(EventDict, [](const GameEventData& event) { return event.IsRareEvent; });
}

}  // namespace sorvane
