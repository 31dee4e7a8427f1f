/*
 * Connects each kind of downloaded table with its parser, the key of its rows and its member in
 * VersionData. ReadTablePart looks up the kind, decodes and parses the part straight away, and
 * returns a step that merges the rows later. Parsing touches no shared tables, so it can run on
 * many threads, while the merge steps change VersionData and must run one at a time. GetBaseData
 * uses the same lookup to reach a table without knowing its row type.
 */
#include "tables/TableParts.h"

#include "foundation/Log.h"
#include "foundation/NumberText.h"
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

// Brings ParseGeneralActionsCSV to the two arguments with which Read calls a parser, holding the
// action type at None.
std::vector<GeneralActionData> ParseAllGeneralActions(std::string input, const DroppedRowSink& dropped) {
    return CSVReader::ParseGeneralActionsCSV(std::move(input), ActionType::None, dropped);
}

// One instance is made for each entry of kTables. The row type comes from what the parser returns,
// so the parser, the id member and the table member must agree or the entry does not compile.
template <DATAPART_CSV kind, auto parse, auto id, auto table>
TableMerge Read(std::string raw, int part, int version, const DroppedRowSink& dropped) {
    // The Base64 text is decoded before it is moved into the CSVData below, which keeps it beside
    // the rows. Bad Base64 throws here, before there is any step to run.
    auto rows = parse(StringExtension::Base64Decode(raw), dropped);
    using Row = typename decltype(rows)::value_type;
    // Only logs, so a repeated key does not by itself stop the part.
    const auto repeated = [](int key) { LogError(Name(kind) + " Dict already contains Key: " + ToText(key)); };
    // Shared because a std::function must be copyable: copies of the step use the same rows
    // instead of duplicating them, and the rows live as long as the last copy.
    auto parsed = std::make_shared<const CSVData<Row>>(std::move(rows), id, part, std::move(raw), version, repeated);
    return [parsed](VersionData& tables) { (tables.*table).Union(*parsed); };
}

// Plain function pointers hide the row type, so that tables of different rows fit in one array.
struct Table {
    DATAPART_CSV kind;
    TableMerge (*read)(std::string raw, int part, int version, const DroppedRowSink& dropped);
    const CSVData_Base& (*base)(const VersionData& tables);
};

// A downloaded table: its parser, the id of its rows, and where they go.
template <DATAPART_CSV kind, auto parse, auto id, auto table>
constexpr Table Of() {
    // The written return type is needed: without it the lambda would return a copy of the table
    // and would not fit the pointer to a function that returns a reference.
    return {kind, Read<kind, parse, id, table>, [](const VersionData& tables) -> const CSVData_Base& { return tables.*table; }};
}

// Order does not matter, since Find compares kinds, but a kind listed twice would only ever reach
// its first entry. The key need not be called an id: calendar events go by ElapsedDay, so two
// events on one day share a key. Event and Character_Event have the same parser and key but fill
// separate tables.
constexpr Table kTables[] = {
    Of<DATAPART_CSV::AIPreset, CSVReader::ParseAIPresetCSV, &AIPreset::AIPresetID, &VersionData::AIPreset>(),
    Of<DATAPART_CSV::Book, CSVReader::ParseBookCSV, &BookData::BookID, &VersionData::Book>(),
    Of<DATAPART_CSV::Company, CSVReader::ParseCompanyCSV, &CompanyData::CompanyID, &VersionData::Company>(),
    Of<DATAPART_CSV::Event, CSVReader::ParseGameEventCSV, &GameEventData::EventID, &VersionData::Event>(),
    Of<DATAPART_CSV::FoundationTech, CSVReader::ParseFoundationTechCSV, &FoundationTechData::FoundationTechID,
       &VersionData::FoundationTech>(),
    Of<DATAPART_CSV::GeneralAction, ParseAllGeneralActions, &GeneralActionData::ActionID, &VersionData::GeneralAction>(),
    Of<DATAPART_CSV::HomeItem, CSVReader::ParseHomeItemsCSV, &HomeItemData::HomeItemID, &VersionData::HomeItem>(),
    Of<DATAPART_CSV::JobRank, CSVReader::ParseJobRanksCSV, &JobRankData::JobRank, &VersionData::JobRank>(),
    Of<DATAPART_CSV::NPC, CSVReader::ParseNPCCombatantCSV, &CombatCharData::CombatantID, &VersionData::NPC>(),
    Of<DATAPART_CSV::Quest, CSVReader::ParseQuestsCSV, &QuestData::QuestID, &VersionData::Quest>(),
    Of<DATAPART_CSV::Region, CSVReader::ParseRegionCSV, &RegionData::RegionID, &VersionData::Region>(),
    Of<DATAPART_CSV::RomanceTarget, CSVReader::ParseRomanceTargetsCSV, &RomanceTargetData::CharID, &VersionData::RomanceTarget>(),
    Of<DATAPART_CSV::Talent, CSVReader::ParseTalentCSV, &Talent::TalentID, &VersionData::Talent>(),
    Of<DATAPART_CSV::Tournament, CSVReader::ParseTournamentsCSV, &TournamentData::TournamentID, &VersionData::Tournament>(),
    Of<DATAPART_CSV::WorkHard, CSVReader::ParseWorkHardActionsCSV, &WorkHardAction::ActionID, &VersionData::WorkHard>(),
    Of<DATAPART_CSV::GameDateEvent, CSVReader::ParseGameCalendarCSV, &GameDateEvent::ElapsedDay, &VersionData::GameDateEvent>(),
    Of<DATAPART_CSV::Ending, CSVReader::ParseEndingCSV, &EndingData::EndingID, &VersionData::Ending>(),
    Of<DATAPART_CSV::CharStatus, CSVReader::ParseCharStatusCSV, &CharStatus::StatusID, &VersionData::CharStatus>(),
    Of<DATAPART_CSV::SpecialStrike, CSVReader::ParseSpecialStrikeCSV, &SpecialStrikeData::SpecialStrikeID, &VersionData::SpecialStrike>(),
    Of<DATAPART_CSV::InnerStrength, CSVReader::ParseInnerStrengthCSV, &InnerStrengthData::InnerStrengthID, &VersionData::InnerStrength>(),
    Of<DATAPART_CSV::Expense, CSVReader::ParseExpenseCSV, &ExpenseData::ExpenseID, &VersionData::Expense>(),
    Of<DATAPART_CSV::CharTemplate, CSVReader::ParseCharTemplateCSV, &CharTemplate::CharID, &VersionData::CharTemplate>(),
    Of<DATAPART_CSV::BattleChatter, CSVReader::ParseBattleChatterCSV, &BattleChatterData::BattleChatID, &VersionData::BattleChatter>(),
    Of<DATAPART_CSV::BattleGround, CSVReader::ParseBattlegroundCSV, &BattlegroundData::BattleGroundID, &VersionData::BattleGround>(),
    Of<DATAPART_CSV::BattleStatus, CSVReader::ParseBattleStatusCSV, &BattleStatusData::StatusID, &VersionData::BattleStatus>(),
    Of<DATAPART_CSV::Character_Event, CSVReader::ParseGameEventCSV, &GameEventData::EventID, &VersionData::CharacterEvent>(),
};

// Gives null for a kind without an entry, which both callers have to handle.
const Table* Find(DATAPART_CSV kind) {
    for (const Table& table : kTables)
        if (table.kind == kind) return &table;
    return nullptr;
}

}  // namespace

TableMerge ReadTablePart(DATAPART_CSV kind, std::string raw, int part, int version, const DroppedRowSink& dropped) {
    if (const Table* table = Find(kind)) return table->read(std::move(raw), part, version, dropped);
    // The part is not even decoded here, so a kind without a table never throws for bad Base64.
    return [](VersionData&) {};
}

const CSVData_Base* GetBaseData(const VersionData& tables, DATAPART_CSV kind) {
    const Table* table = Find(kind);
    // Points into the given tables and is valid only as long as they are.
    return table ? &table->base(tables) : nullptr;
}

}  // namespace sorvane
