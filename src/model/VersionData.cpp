#include "model/VersionData.h"

#include "model/AIPreset.h"
#include "model/BattleChatterData.h"
#include "model/BattleStatusData.h"
#include "model/BattlegroundData.h"
#include "model/BookData.h"
#include "model/CharStatus.h"
#include "model/CharTemplate.h"
#include "model/CombatCharData.h"
#include "model/CompanyData.h"
#include "model/EndingData.h"
#include "model/ExpenseData.h"
#include "model/FoundationTechData.h"
#include "model/GameDateEvent.h"
#include "model/GameEventData.h"
#include "model/GeneralActionData.h"
#include "model/HomeItemData.h"
#include "model/InnerStrengthData.h"
#include "model/JobRankData.h"
#include "model/QuestData.h"
#include "model/RegionData.h"
#include "model/RomanceTargetData.h"
#include "model/SpecialStrikeData.h"
#include "model/Talent.h"
#include "model/TournamentData.h"
#include "model/WorkHardAction.h"

namespace sorvane {

template <class Row>
struct CSVData<Row>::Held {
    GameTable<Row> Rows;
    // Rows that were replaced live on beside the table, so that pointers to them stay good.
    std::vector<std::shared_ptr<const Row>> Replaced;
};

template <class Row>
CSVData<Row>::CSVData() : held_(std::make_shared<Held>()), Datas(held_, &held_->Rows) {}

template <class Row>
CSVData<Row>::CSVData(std::vector<Row> rows, int Row::*id, int part, std::string raw, int version) : CSVData() {
    Version = version;
    Raws[part] = std::move(raw);
    held_->Rows = ListToDict(std::move(rows), id);
}

template <class Row>
CSVData<Row>::~CSVData() = default;

template <class Row>
void CSVData<Row>::Union(const CSVData& data) {
    if (Raws.empty()) Version = data.Version;
    for (const auto& [part, raw] : data.Raws) Raws[part] = raw;
    for (const auto& [id, row] : *data.Datas) {
        std::shared_ptr<const Row>& place = held_->Rows[id];
        if (place && place != row) held_->Replaced.push_back(std::move(place));
        place = row;
    }
}

template class CSVData<AIPreset>;
template class CSVData<BattleChatterData>;
template class CSVData<BattleStatusData>;
template class CSVData<BattlegroundData>;
template class CSVData<BookData>;
template class CSVData<CharStatus>;
template class CSVData<CharTemplate>;
template class CSVData<CombatCharData>;
template class CSVData<CompanyData>;
template class CSVData<EndingData>;
template class CSVData<ExpenseData>;
template class CSVData<FoundationTechData>;
template class CSVData<GameDateEvent>;
template class CSVData<GameEventData>;
template class CSVData<GeneralActionData>;
template class CSVData<HomeItemData>;
template class CSVData<InnerStrengthData>;
template class CSVData<JobRankData>;
template class CSVData<QuestData>;
template class CSVData<RegionData>;
template class CSVData<RomanceTargetData>;
template class CSVData<SpecialStrikeData>;
template class CSVData<Talent>;
template class CSVData<TournamentData>;
template class CSVData<WorkHardAction>;

VersionData::VersionData() = default;
VersionData::~VersionData() = default;

}  // namespace sorvane
