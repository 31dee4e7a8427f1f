#pragma once

#include <string>
#include <utility>

#include "model/GameTable.h"

namespace sorvane {

struct AIPreset;
struct BattleChatterData;
struct BattleStatusData;
struct BattlegroundData;
struct BookData;
struct CharStatus;
struct CharTemplate;
struct CombatCharData;
struct CompanyData;
struct EndingData;
struct ExpenseData;
struct FoundationTechData;
struct GameDateEvent;
struct GameEventData;
struct GeneralActionData;
struct HomeItemData;
struct InnerStrengthData;
struct JobRankData;
struct QuestData;
struct RegionData;
struct RomanceTargetData;
struct SpecialStrikeData;
struct Talent;
struct TournamentData;
struct WorkHardAction;

// What every downloaded game table has, whatever its rows.
struct CSVData_Base {
    int Version = 0;
    OrderedMap<int, std::string> Raws;  // each part's text as received, by part number
};

// One downloaded game table: the rows of all parts received, and each part's raw text. Parts are parsed
// anywhere and joined on the main thread.
template <class Row>
class CSVData : public CSVData_Base {
    // Rows that were replaced live on beside the table, so that pointers to them stay good.
    struct Held {
        GameTable<Row> Rows;
        std::vector<std::shared_ptr<const Row>> Replaced;
    };
    std::shared_ptr<Held> held_ = std::make_shared<Held>();

public:
    CSVData() = default;
    // A table of one part. The first row with an id wins.
    CSVData(std::vector<Row> rows, int Row::*id, int part = 1, std::string raw = {}, int version = 0) {
        Version = version;
        Raws[part] = std::move(raw);
        held_->Rows = ListToDict(std::move(rows), id);
    }
    CSVData(const CSVData&) = delete;
    CSVData& operator=(const CSVData&) = delete;

    // Joins a newly parsed part: its rows take the place of those with the same id. The version stays that of
    // the first part.
    void Union(const CSVData& data) {
        if (Raws.empty()) Version = data.Version;
        for (const auto& [part, raw] : data.Raws) Raws[part] = raw;
        for (const auto& [id, row] : *data.Datas) {
            std::shared_ptr<const Row>& place = held_->Rows[id];
            if (place && place != row) held_->Replaced.push_back(std::move(place));
            place = row;
        }
    }

    // Whoever shares this table sees joined parts at once.
    const std::shared_ptr<const GameTable<Row>> Datas{held_, &held_->Rows};
};

// The downloaded game tables of one data version. Their parts arrive one by one.
struct VersionData {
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
