#include "tables/TableFolder.h"

#include "foundation/Base64.h"
#include "foundation/Files.h"
#include "model/GameDataManager.h"
#include "model/PlayerNameDB.h"
#include "model/VersionData.h"
#include "tables/TableParts.h"

namespace sorvane {

namespace {

class Folder {
public:
    Folder(const std::filesystem::path& path, const FileSink& dropped) : path_(path), dropped_(dropped) {
        std::filesystem::directory_iterator exists(path);  // or throws
    }

    // What the parser makes of the file of one table.
    auto Read(const std::string& table, auto&& parse) const {
        const std::string file = table + ".csv";
        DroppedRowSink sink;
        if (dropped_) sink = [&](const DroppedRow& row) { dropped_(file, row); };
        return parse(ReadFile(path_ / file).value_or(""), sink);
    }

private:
    const std::filesystem::path& path_;
    const FileSink& dropped_;
};

}  // namespace

void LoadDownloadedTables(const std::filesystem::path& path, VersionData& tables, const FileSink& dropped) {
    const Folder folder(path, dropped);
    for (DATAPART_CSV kind : ValuesOf<DATAPART_CSV>())
        folder.Read(Name(kind), [&](const std::string& text, const DroppedRowSink& sink) {
            if (!text.empty()) ReadTablePart(kind, ToBase64(text), 1, tables.Version, sink)(tables);
        });
}

GameDataManager LoadLocalTables(const std::filesystem::path& path, const FileSink& dropped) {
    const Folder folder(path, dropped);
    GameDataManager tables;
    tables.Slides = folder.Read("SlideSequence", CSVReader::ReadSlideSequences);
    tables.AbilityList = folder.Read("Ability", CSVReader::ParseAbilityCSV);
    tables.StrikePatterns = folder.Read("StrikePattern", CSVReader::ParseStrikePatternCSV);
    tables.CharTempList = folder.Read("CharTemplate", CSVReader::ParseCharTemplateCSV);
    tables.NPCCombatants = folder.Read("NPC", CSVReader::ParseNPCCombatantCSV);
    tables.BattleChatDatas = folder.Read("BattleChatter", CSVReader::ParseBattleChatterCSV);
    tables.RomanceTargets = folder.Read("RomanceTarget", CSVReader::ParseRomanceTargetsCSV);
    tables.CharStatusList = folder.Read("CharStatus", CSVReader::ParseCharStatusCSV);
    tables.ItemList = folder.Read("Item", CSVReader::ParseItemCSV);
    tables.EventList = folder.Read("Event", CSVReader::ParseGameEventCSV);
    tables.GameDateEvents = folder.Read("GameDateEvent", CSVReader::ParseGameCalendarCSV);
    tables.CompanyList = folder.Read("Company", CSVReader::ParseCompanyCSV);
    tables.SalaryList = folder.Read("JobRank", CSVReader::ParseJobRanksCSV);
    tables.ExpenseDatas = folder.Read("Expense", CSVReader::ParseExpenseCSV);
    tables.WorkHardActions = folder.Read("WorkHard", CSVReader::ParseWorkHardActionsCSV);
    tables.QuestList = folder.Read("Quest", CSVReader::ParseQuestsCSV);
    tables.TournamentList = folder.Read("Tournament", CSVReader::ParseTournamentsCSV);
    tables.BookList = folder.Read("Book", CSVReader::ParseBookCSV);
    tables.HomeItems = folder.Read("HomeItem", CSVReader::ParseHomeItemsCSV);
    tables.TalentList = folder.Read("Talent", CSVReader::ParseTalentCSV);
    tables.SpecialStrikes = folder.Read("SpecialStrike", CSVReader::ParseSpecialStrikeCSV);
    tables.InnerStrengths = folder.Read("InnerStrength", CSVReader::ParseInnerStrengthCSV);
    tables.FoundationTechDatas = folder.Read("FoundationTech", CSVReader::ParseFoundationTechCSV);
    tables.BattleStatusList = folder.Read("BattleStatus", CSVReader::ParseBattleStatusCSV);
    tables.RegionDataList = folder.Read("Region", CSVReader::ParseRegionCSV);
    tables.AIPresets = folder.Read("AIPreset", CSVReader::ParseAIPresetCSV);
    tables.Endings = folder.Read("Ending", CSVReader::ParseEndingCSV);
    tables.Battlegrounds = folder.Read("BattleGround", CSVReader::ParseBattlegroundCSV);

    const auto generalActions = folder.Read("GeneralAction", [](const std::string& text, const DroppedRowSink& sink) {
        return CSVReader::ParseGeneralActionsCSV(text, ActionType::None, sink);
    });
    const std::pair<ActionType, std::vector<GeneralActionData>&> byType[] = {
        {ActionType::Slackoff, tables.SlackOffActions},   {ActionType::Socialize, tables.SocializeActions},
        {ActionType::Mediation, tables.MediationActions}, {ActionType::TakeLeave, tables.TakeLeaveActions},
        {ActionType::Leisure, tables.LeisureActions},
    };
    for (const auto& [type, actions] : byType)
        for (const GeneralActionData& action : generalActions)
            if (action.ActionType == type) actions.push_back(action);
    return tables;
}

GameData LoadGameData(const std::filesystem::path& path) {
    GameData data;
    LoadLocalTables(path).LoadLocalDatabase(data, true);
    return data;
}

PlayerNameDB LoadPlayerNames(const std::filesystem::path& path) {
    return Folder(path, {}).Read(
        "PlayerName", [](const std::string& text, const DroppedRowSink&) { return CSVReader::ParseCharacterNameCSV(text, true); });
}

}  // namespace sorvane
