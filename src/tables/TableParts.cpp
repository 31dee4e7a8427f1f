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

std::vector<GeneralActionData> ParseAllGeneralActions(std::string_view input, const DroppedRowSink& dropped) {
    return CSVReader::ParseGeneralActionsCSV(input, ActionType::None, dropped);
}

template <auto parse, auto id, auto table>
TableMerge Read(std::string raw, int part, int version, const DroppedRowSink& dropped) {
    auto rows = parse(StringExtension::Base64Decode(raw), dropped);
    using Row = typename decltype(rows)::value_type;
    auto parsed = std::make_shared<const CSVData<Row>>(std::move(rows), id, part, std::move(raw), version);
    return [parsed](VersionData& tables) { (tables.*table).Union(*parsed); };
}

// The downloaded tables: kind, parser, id of a row, and where the rows go.
constexpr struct {
    DATAPART_CSV kind;
    TableMerge (*read)(std::string raw, int part, int version, const DroppedRowSink& dropped);
} kTables[] = {
    {DATAPART_CSV::AIPreset, Read<CSVReader::ParseAIPresetCSV, &AIPreset::AIPresetID, &VersionData::AIPreset>},
    {DATAPART_CSV::Book, Read<CSVReader::ParseBookCSV, &BookData::BookID, &VersionData::Book>},
    {DATAPART_CSV::Company, Read<CSVReader::ParseCompanyCSV, &CompanyData::CompanyID, &VersionData::Company>},
    {DATAPART_CSV::Event, Read<CSVReader::ParseGameEventCSV, &GameEventData::EventID, &VersionData::Event>},
    {DATAPART_CSV::FoundationTech,
     Read<CSVReader::ParseFoundationTechCSV, &FoundationTechData::FoundationTechID, &VersionData::FoundationTech>},
    {DATAPART_CSV::GeneralAction, Read<ParseAllGeneralActions, &GeneralActionData::ActionID, &VersionData::GeneralAction>},
    {DATAPART_CSV::HomeItem, Read<CSVReader::ParseHomeItemsCSV, &HomeItemData::HomeItemID, &VersionData::HomeItem>},
    {DATAPART_CSV::JobRank, Read<CSVReader::ParseJobRanksCSV, &JobRankData::JobRank, &VersionData::JobRank>},
    {DATAPART_CSV::NPC, Read<CSVReader::ParseNPCCombatantCSV, &CombatCharData::CombatantID, &VersionData::NPC>},
    {DATAPART_CSV::Quest, Read<CSVReader::ParseQuestsCSV, &QuestData::QuestID, &VersionData::Quest>},
    {DATAPART_CSV::Region, Read<CSVReader::ParseRegionCSV, &RegionData::RegionID, &VersionData::Region>},
    {DATAPART_CSV::RomanceTarget, Read<CSVReader::ParseRomanceTargetsCSV, &RomanceTargetData::CharID, &VersionData::RomanceTarget>},
    {DATAPART_CSV::Talent, Read<CSVReader::ParseTalentCSV, &Talent::TalentID, &VersionData::Talent>},
    {DATAPART_CSV::Tournament, Read<CSVReader::ParseTournamentsCSV, &TournamentData::TournamentID, &VersionData::Tournament>},
    {DATAPART_CSV::WorkHard, Read<CSVReader::ParseWorkHardActionsCSV, &WorkHardAction::ActionID, &VersionData::WorkHard>},
    {DATAPART_CSV::GameDateEvent, Read<CSVReader::ParseGameCalendarCSV, &GameDateEvent::ElapsedDay, &VersionData::GameDateEvent>},
    {DATAPART_CSV::Ending, Read<CSVReader::ParseEndingCSV, &EndingData::EndingID, &VersionData::Ending>},
    {DATAPART_CSV::CharStatus, Read<CSVReader::ParseCharStatusCSV, &CharStatus::StatusID, &VersionData::CharStatus>},
    {DATAPART_CSV::SpecialStrike, Read<CSVReader::ParseSpecialStrikeCSV, &SpecialStrikeData::SpecialStrikeID, &VersionData::SpecialStrike>},
    {DATAPART_CSV::InnerStrength, Read<CSVReader::ParseInnerStrengthCSV, &InnerStrengthData::InnerStrengthID, &VersionData::InnerStrength>},
    {DATAPART_CSV::Expense, Read<CSVReader::ParseExpenseCSV, &ExpenseData::ExpenseID, &VersionData::Expense>},
    {DATAPART_CSV::CharTemplate, Read<CSVReader::ParseCharTemplateCSV, &CharTemplate::CharID, &VersionData::CharTemplate>},
    {DATAPART_CSV::BattleChatter, Read<CSVReader::ParseBattleChatterCSV, &BattleChatterData::BattleChatID, &VersionData::BattleChatter>},
    {DATAPART_CSV::BattleGround, Read<CSVReader::ParseBattlegroundCSV, &BattlegroundData::BattleGroundID, &VersionData::BattleGround>},
    {DATAPART_CSV::BattleStatus, Read<CSVReader::ParseBattleStatusCSV, &BattleStatusData::StatusID, &VersionData::BattleStatus>},
    {DATAPART_CSV::Character_Event, Read<CSVReader::ParseGameEventCSV, &GameEventData::EventID, &VersionData::CharacterEvent>},
};

}  // namespace

TableMerge ReadTablePart(DATAPART_CSV kind, std::string raw, int part, int version, const DroppedRowSink& dropped) {
    for (const auto& table : kTables)
        if (table.kind == kind) return table.read(std::move(raw), part, version, dropped);
    return [](VersionData&) {};
}

}  // namespace sorvane
