#pragma once

#include <string>
#include <utility>

#include "model/GameTable.h"

namespace sorvane {

// What every downloaded game table has, whatever its rows.
struct CSVData_Base {
    int Version = 0;
    OrderedMap<int, std::string> Raws;  // each part's text as received, by part number
};

// One downloaded game table: the rows of all parts received, and each part's raw text. Parts are parsed
// anywhere and joined on the main thread. VersionData.cpp names all kinds of rows, so that each is compiled once.
template <class Row>
class CSVData : public CSVData_Base {
    const std::shared_ptr<GameTable<Row>> rows_;

public:
    CSVData();
    // A table of one part. The first row with an id wins.
    CSVData(std::vector<Row> rows, int Row::*id, int part = 1, std::string raw = {}, int version = 0);
    CSVData(const CSVData&) = delete;
    CSVData& operator=(const CSVData&) = delete;
    ~CSVData();

    // Joins a newly parsed part: its rows take the place of those with the same id. The version stays that of
    // the first part.
    void Union(const CSVData& data);

    // Whoever shares this table sees joined parts at once.
    const std::shared_ptr<const GameTable<Row>> Datas;
};

// The downloaded game tables of one data version. Their parts arrive one by one.
struct VersionData {
    VersionData();
    ~VersionData();

    int Version = 0;
    CSVData<sorvane::AIPreset> AIPreset;
    CSVData<BookData> Book;
    CSVData<CompanyData> Company;
    CSVData<GameEventData> Event;
    CSVData<FoundationTechData> FoundationTech;
    CSVData<GeneralActionData> GeneralAction;
    CSVData<HomeItemData> HomeItem;
    CSVData<JobRankData> JobRank;
    CSVData<CombatCharData> NPC;
    CSVData<QuestData> Quest;
    CSVData<RegionData> Region;
    CSVData<RomanceTargetData> RomanceTarget;
    CSVData<sorvane::Talent> Talent;
    CSVData<TournamentData> Tournament;
    CSVData<WorkHardAction> WorkHard;
    CSVData<sorvane::GameDateEvent> GameDateEvent;
    CSVData<sorvane::CharStatus> CharStatus;
    CSVData<sorvane::CharTemplate> CharTemplate;
    CSVData<EndingData> Ending;
    CSVData<ExpenseData> Expense;
    CSVData<InnerStrengthData> InnerStrength;
    CSVData<SpecialStrikeData> SpecialStrike;
    CSVData<BattleChatterData> BattleChatter;
    CSVData<BattlegroundData> BattleGround;
    CSVData<BattleStatusData> BattleStatus;
    CSVData<GameEventData> CharacterEvent;  // events of single characters; their part is the character's id
};

}  // namespace sorvane
