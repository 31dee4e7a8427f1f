#include "tables/TableParts.h"

#include "foundation/StringExtension.h"
#include "model/GameDataManager.h"
#include "model/VersionData.h"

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

template <auto parse, auto list>
void ReadList(std::string text, GameDataManager& tables, const DroppedRowSink& dropped) {
    if constexpr (list != nullptr) tables.*list = parse(std::move(text), dropped);
}

void ReadGeneralActions(std::string text, GameDataManager& tables, const DroppedRowSink& dropped) {
    const std::pair<ActionType, std::vector<GeneralActionData>&> byType[] = {
        {ActionType::Slackoff, tables.SlackOffActions},   {ActionType::Socialize, tables.SocializeActions},
        {ActionType::Mediation, tables.MediationActions}, {ActionType::TakeLeave, tables.TakeLeaveActions},
        {ActionType::Leisure, tables.LeisureActions},
    };
    for (const GeneralActionData& action : ParseAllGeneralActions(std::move(text), dropped))
        for (const auto& [type, actions] : byType)
            if (action.ActionType == type) actions.push_back(action);
}

struct Table {
    DATAPART_CSV kind;
    TableMerge (*read)(std::string raw, int part, int version, const DroppedRowSink& dropped);
    const CSVData_Base& (*base)(const VersionData& tables);
    void (*readList)(std::string text, GameDataManager& tables, const DroppedRowSink& dropped);
};

// A downloaded table: its parser, the id of its rows, where they go, and the local copy's list of them.
template <auto parse, auto id, auto table, auto list = nullptr>
constexpr Table Of(DATAPART_CSV kind) {
    return {kind, Read<parse, id, table>, [](const VersionData& tables) -> const CSVData_Base& { return tables.*table; },
            ReadList<parse, list>};
}

constexpr Table kTables[] = {
    Of<CSVReader::ParseAIPresetCSV, &AIPreset::AIPresetID, &VersionData::AIPreset, &GameDataManager::AIPresets>(DATAPART_CSV::AIPreset),
    Of<CSVReader::ParseBookCSV, &BookData::BookID, &VersionData::Book, &GameDataManager::BookList>(DATAPART_CSV::Book),
    Of<CSVReader::ParseCompanyCSV, &CompanyData::CompanyID, &VersionData::Company, &GameDataManager::CompanyList>(DATAPART_CSV::Company),
    Of<CSVReader::ParseGameEventCSV, &GameEventData::EventID, &VersionData::Event, &GameDataManager::EventList>(DATAPART_CSV::Event),
    Of<CSVReader::ParseFoundationTechCSV, &FoundationTechData::FoundationTechID, &VersionData::FoundationTech,
       &GameDataManager::FoundationTechDatas>(DATAPART_CSV::FoundationTech),
    {DATAPART_CSV::GeneralAction, Read<ParseAllGeneralActions, &GeneralActionData::ActionID, &VersionData::GeneralAction>,
     [](const VersionData& tables) -> const CSVData_Base& { return tables.GeneralAction; }, ReadGeneralActions},
    Of<CSVReader::ParseHomeItemsCSV, &HomeItemData::HomeItemID, &VersionData::HomeItem, &GameDataManager::HomeItems>(
        DATAPART_CSV::HomeItem),
    Of<CSVReader::ParseJobRanksCSV, &JobRankData::JobRank, &VersionData::JobRank, &GameDataManager::SalaryList>(DATAPART_CSV::JobRank),
    Of<CSVReader::ParseNPCCombatantCSV, &CombatCharData::CombatantID, &VersionData::NPC, &GameDataManager::NPCCombatants>(
        DATAPART_CSV::NPC),
    Of<CSVReader::ParseQuestsCSV, &QuestData::QuestID, &VersionData::Quest, &GameDataManager::QuestList>(DATAPART_CSV::Quest),
    Of<CSVReader::ParseRegionCSV, &RegionData::RegionID, &VersionData::Region, &GameDataManager::RegionDataList>(DATAPART_CSV::Region),
    Of<CSVReader::ParseRomanceTargetsCSV, &RomanceTargetData::CharID, &VersionData::RomanceTarget, &GameDataManager::RomanceTargets>(
        DATAPART_CSV::RomanceTarget),
    Of<CSVReader::ParseTalentCSV, &Talent::TalentID, &VersionData::Talent, &GameDataManager::TalentList>(DATAPART_CSV::Talent),
    Of<CSVReader::ParseTournamentsCSV, &TournamentData::TournamentID, &VersionData::Tournament, &GameDataManager::TournamentList>(
        DATAPART_CSV::Tournament),
    Of<CSVReader::ParseWorkHardActionsCSV, &WorkHardAction::ActionID, &VersionData::WorkHard, &GameDataManager::WorkHardActions>(
        DATAPART_CSV::WorkHard),
    Of<CSVReader::ParseGameCalendarCSV, &GameDateEvent::ElapsedDay, &VersionData::GameDateEvent, &GameDataManager::GameDateEvents>(
        DATAPART_CSV::GameDateEvent),
    Of<CSVReader::ParseEndingCSV, &EndingData::EndingID, &VersionData::Ending, &GameDataManager::Endings>(DATAPART_CSV::Ending),
    Of<CSVReader::ParseCharStatusCSV, &CharStatus::StatusID, &VersionData::CharStatus, &GameDataManager::CharStatusList>(
        DATAPART_CSV::CharStatus),
    Of<CSVReader::ParseSpecialStrikeCSV, &SpecialStrikeData::SpecialStrikeID, &VersionData::SpecialStrike,
       &GameDataManager::SpecialStrikes>(DATAPART_CSV::SpecialStrike),
    Of<CSVReader::ParseInnerStrengthCSV, &InnerStrengthData::InnerStrengthID, &VersionData::InnerStrength,
       &GameDataManager::InnerStrengths>(DATAPART_CSV::InnerStrength),
    Of<CSVReader::ParseExpenseCSV, &ExpenseData::ExpenseID, &VersionData::Expense, &GameDataManager::ExpenseDatas>(DATAPART_CSV::Expense),
    Of<CSVReader::ParseCharTemplateCSV, &CharTemplate::CharID, &VersionData::CharTemplate, &GameDataManager::CharTempList>(
        DATAPART_CSV::CharTemplate),
    Of<CSVReader::ParseBattleChatterCSV, &BattleChatterData::BattleChatID, &VersionData::BattleChatter, &GameDataManager::BattleChatDatas>(
        DATAPART_CSV::BattleChatter),
    Of<CSVReader::ParseBattlegroundCSV, &BattlegroundData::BattleGroundID, &VersionData::BattleGround, &GameDataManager::Battlegrounds>(
        DATAPART_CSV::BattleGround),
    Of<CSVReader::ParseBattleStatusCSV, &BattleStatusData::StatusID, &VersionData::BattleStatus, &GameDataManager::BattleStatusList>(
        DATAPART_CSV::BattleStatus),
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

void ReadLocalTable(DATAPART_CSV kind, std::string text, GameDataManager& tables, const DroppedRowSink& dropped) {
    if (const Table* table = Find(kind)) table->readList(std::move(text), tables, dropped);
}

const CSVData_Base* GetBaseData(const VersionData& tables, DATAPART_CSV kind) {
    const Table* table = Find(kind);
    return table ? &table->base(tables) : nullptr;
}

}  // namespace sorvane
