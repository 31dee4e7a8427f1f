#include "tables/TableParts.h"

#include "foundation/StringExtension.h"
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
#include "model/VersionData.h"
#include "model/WorkHardAction.h"

namespace sorvane {

namespace {

std::vector<GeneralActionData> ParseAllGeneralActions(std::string input, const DroppedRowSink& dropped) {
    return CSVReader::ParseGeneralActionsCSV(std::move(input), ActionType::None, dropped);
}

template <auto parse, auto id, auto table>
TableMerge Read(std::string raw, int part, int version, const DroppedRowSink& dropped) {
    auto rows = parse(StringExtension::Base64Decode(raw), dropped);
    using Row = typename decltype(rows)::value_type;
    auto parsed = std::make_shared<const CSVData<Row>>(std::move(rows), id, part, std::move(raw), version);
    return [parsed](VersionData& tables) { (tables.*table).Union(*parsed); };
}

struct Table {
    DATAPART_CSV kind;
    TableMerge (*read)(std::string raw, int part, int version, const DroppedRowSink& dropped);
    const CSVData_Base& (*base)(const VersionData& tables);
};

// A downloaded table: its parser, the id of its rows, and where they go.
template <auto parse, auto id, auto table>
constexpr Table Of(DATAPART_CSV kind) {
    return {kind, Read<parse, id, table>, [](const VersionData& tables) -> const CSVData_Base& { return tables.*table; }};
}

constexpr Table kTables[] = {
    Of<CSVReader::ParseAIPresetCSV, &AIPreset::AIPresetID, &VersionData::AIPreset>(DATAPART_CSV::AIPreset),
    Of<CSVReader::ParseBookCSV, &BookData::BookID, &VersionData::Book>(DATAPART_CSV::Book),
    Of<CSVReader::ParseCompanyCSV, &CompanyData::CompanyID, &VersionData::Company>(DATAPART_CSV::Company),
    Of<CSVReader::ParseGameEventCSV, &GameEventData::EventID, &VersionData::Event>(DATAPART_CSV::Event),
    Of<CSVReader::ParseFoundationTechCSV, &FoundationTechData::FoundationTechID, &VersionData::FoundationTech>(
        DATAPART_CSV::FoundationTech),
    Of<ParseAllGeneralActions, &GeneralActionData::ActionID, &VersionData::GeneralAction>(DATAPART_CSV::GeneralAction),
    Of<CSVReader::ParseHomeItemsCSV, &HomeItemData::HomeItemID, &VersionData::HomeItem>(DATAPART_CSV::HomeItem),
    Of<CSVReader::ParseJobRanksCSV, &JobRankData::JobRank, &VersionData::JobRank>(DATAPART_CSV::JobRank),
    Of<CSVReader::ParseNPCCombatantCSV, &CombatCharData::CombatantID, &VersionData::NPC>(DATAPART_CSV::NPC),
    Of<CSVReader::ParseQuestsCSV, &QuestData::QuestID, &VersionData::Quest>(DATAPART_CSV::Quest),
    Of<CSVReader::ParseRegionCSV, &RegionData::RegionID, &VersionData::Region>(DATAPART_CSV::Region),
    Of<CSVReader::ParseRomanceTargetsCSV, &RomanceTargetData::CharID, &VersionData::RomanceTarget>(DATAPART_CSV::RomanceTarget),
    Of<CSVReader::ParseTalentCSV, &Talent::TalentID, &VersionData::Talent>(DATAPART_CSV::Talent),
    Of<CSVReader::ParseTournamentsCSV, &TournamentData::TournamentID, &VersionData::Tournament>(DATAPART_CSV::Tournament),
    Of<CSVReader::ParseWorkHardActionsCSV, &WorkHardAction::ActionID, &VersionData::WorkHard>(DATAPART_CSV::WorkHard),
    Of<CSVReader::ParseGameCalendarCSV, &GameDateEvent::ElapsedDay, &VersionData::GameDateEvent>(DATAPART_CSV::GameDateEvent),
    Of<CSVReader::ParseEndingCSV, &EndingData::EndingID, &VersionData::Ending>(DATAPART_CSV::Ending),
    Of<CSVReader::ParseCharStatusCSV, &CharStatus::StatusID, &VersionData::CharStatus>(DATAPART_CSV::CharStatus),
    Of<CSVReader::ParseSpecialStrikeCSV, &SpecialStrikeData::SpecialStrikeID, &VersionData::SpecialStrike>(DATAPART_CSV::SpecialStrike),
    Of<CSVReader::ParseInnerStrengthCSV, &InnerStrengthData::InnerStrengthID, &VersionData::InnerStrength>(DATAPART_CSV::InnerStrength),
    Of<CSVReader::ParseExpenseCSV, &ExpenseData::ExpenseID, &VersionData::Expense>(DATAPART_CSV::Expense),
    Of<CSVReader::ParseCharTemplateCSV, &CharTemplate::CharID, &VersionData::CharTemplate>(DATAPART_CSV::CharTemplate),
    Of<CSVReader::ParseBattleChatterCSV, &BattleChatterData::BattleChatID, &VersionData::BattleChatter>(DATAPART_CSV::BattleChatter),
    Of<CSVReader::ParseBattlegroundCSV, &BattlegroundData::BattleGroundID, &VersionData::BattleGround>(DATAPART_CSV::BattleGround),
    Of<CSVReader::ParseBattleStatusCSV, &BattleStatusData::StatusID, &VersionData::BattleStatus>(DATAPART_CSV::BattleStatus),
    Of<CSVReader::ParseGameEventCSV, &GameEventData::EventID, &VersionData::CharacterEvent>(DATAPART_CSV::Character_Event),
};

const Table* Find(DATAPART_CSV kind) {
    for (const Table& table : kTables)
        if (table.kind == kind) return &table;
    return nullptr;
}

}  // namespace

TableMerge ReadTablePart(DATAPART_CSV kind, std::string raw, int part, int version, const DroppedRowSink& dropped) {
    if (const Table* table = Find(kind)) return table->read(std::move(raw), part, version, dropped);
    return [](VersionData&) {};
}

const CSVData_Base* GetBaseData(const VersionData& tables, DATAPART_CSV kind) {
    const Table* table = Find(kind);
    return table ? &table->base(tables) : nullptr;
}

}  // namespace sorvane
