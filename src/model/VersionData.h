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
// anywhere and joined on the main thread.
template <class Row>
class CSVData : public CSVData_Base {
    const std::shared_ptr<GameTable<Row>> rows_ = std::make_shared<GameTable<Row>>();

public:
    CSVData() = default;
    // A table of one part. The first row with an id wins; `repeated` hears the id of each later one.
    CSVData(std::vector<Row> rows, int Row::*id, int part = 1, std::string raw = {}, int version = 0,
            const std::function<void(int)>& repeated = {}) {
        Version = version;
        Raws[part] = std::move(raw);
        *rows_ = ListToDict(std::move(rows), id, repeated);
    }
    CSVData(const CSVData&) = delete;
    CSVData& operator=(const CSVData&) = delete;

    // Joins a newly parsed part: its rows take the place of those with the same id. The version stays that of
    // the first part.
    void Union(const CSVData& data) {
        if (Raws.empty()) Version = data.Version;
        for (const auto& [part, raw] : data.Raws) Raws[part] = raw;
        rows_->Union(*data.rows_);
    }

    // Whoever shares this table sees joined parts at once.
    const std::shared_ptr<const GameTable<Row>> Datas = rows_;
};

// The downloaded game tables of one data version. Their parts arrive one by one.
struct VersionData {
    VersionData();
    ~VersionData();

    int Version = 0;
    CSVData<struct AIPreset> AIPreset;
    CSVData<struct BookData> Book;
    CSVData<struct CompanyData> Company;
    CSVData<struct GameEventData> Event;
    CSVData<struct FoundationTechData> FoundationTech;
    CSVData<struct GeneralActionData> GeneralAction;
    CSVData<struct HomeItemData> HomeItem;
    CSVData<struct JobRankData> JobRank;
    CSVData<struct CombatCharData> NPC;
    CSVData<struct QuestData> Quest;
    CSVData<struct RegionData> Region;
    CSVData<struct RomanceTargetData> RomanceTarget;
    CSVData<struct Talent> Talent;
    CSVData<struct TournamentData> Tournament;
    CSVData<struct WorkHardAction> WorkHard;
    CSVData<struct GameDateEvent> GameDateEvent;
    CSVData<struct CharStatus> CharStatus;
    CSVData<struct CharTemplate> CharTemplate;
    CSVData<struct EndingData> Ending;
    CSVData<struct ExpenseData> Expense;
    CSVData<struct InnerStrengthData> InnerStrength;
    CSVData<struct SpecialStrikeData> SpecialStrike;
    CSVData<struct BattleChatterData> BattleChatter;
    CSVData<struct BattlegroundData> BattleGround;
    CSVData<struct BattleStatusData> BattleStatus;
    CSVData<struct GameEventData> CharacterEvent;  // events of single characters; their part is the character's id
};

}  // namespace sorvane
