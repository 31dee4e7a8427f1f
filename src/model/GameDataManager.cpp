#include "model/GameDataManager.h"

#include "foundation/Log.h"
#include "model/GameData.h"

namespace sorvane {
namespace {

// Logs the message for every id it hears of; "{0}" becomes the id.
std::function<void(int)> LogRepeated(std::string_view message) {
    return [message](int id) {
        std::string line(message);
        LogError(line.replace(line.find("{0}"), 3, std::to_string(id)));
    };
}

template <class Row>
GameData::Table<Row> TableOf(const std::vector<Row>& rows, int Row::*id, std::string_view message) {
    return std::make_shared<GameTable<Row>>(ListToDict(rows, id, LogRepeated(message)));
}

GameData::Table<GeneralActionData> ActionsOf(const std::vector<GeneralActionData>& actions) {
    return TableOf(actions, &GeneralActionData::ActionID, "General Action Dict already contains Key: {0}");
}

void LoadServerTables(const GameDataManager& local, GameData& data) {
    data.CharTemplates = TableOf(local.CharTempList, &CharTemplate::CharID, "CharTemplate Dict already contains Key: {0}");
    data.NPCDict = TableOf(local.NPCCombatants, &CombatCharData::CombatantID, "NPC Dict already contains Key: {0}");
    data.BattleChatterDict =
        TableOf(local.BattleChatDatas, &BattleChatterData::BattleChatID, "Battle Chat Data entry already exist. ID {0}");
    data.RomanceTargetDict = TableOf(local.RomanceTargets, &RomanceTargetData::CharID, "RomanceTargetData Dict already contains Key: {0}");
    data.CharStatusList = TableOf(local.CharStatusList, &CharStatus::StatusID, "Char Status Dict already contains Key: {0}");
    data.ItemDict = TableOf(local.ItemList, &ItemData::ItemID, "Item Dict already contains Key: {0}");
    data.SetEventDicts(TableOf(local.EventList, &GameEventData::EventID, "Game Event Data Dict already contains Key: {0}"));
    data.GameDateEvents = TableOf(local.GameDateEvents, &GameDateEvent::ElapsedDay, "Game Date Event Dict already contains Key: {0}");
    data.CompanyDict = TableOf(local.CompanyList, &CompanyData::CompanyID, "Company Dict already contains Key: {0}");
    data.JobRankDict = TableOf(local.SalaryList, &JobRankData::JobRank, "JobRank Dict already contains Key: {0}");
    data.ExpenseDatas = TableOf(local.ExpenseDatas, &ExpenseData::ExpenseID, "Expense Dict already contains Key: {0}");
    data.WorkHardActions = TableOf(local.WorkHardActions, &WorkHardAction::ActionID, "Work Hard Action Dict already contains Key: {0}");
    data.SlackOffActions = ActionsOf(local.SlackOffActions);
    data.SocializeActions = ActionsOf(local.SocializeActions);
    data.MeditationActions = ActionsOf(local.MediationActions);
    data.TakeLeaveActions = ActionsOf(local.TakeLeaveActions);
    data.LeisureActions = ActionsOf(local.LeisureActions);
    data.QuestDict = TableOf(local.QuestList, &QuestData::QuestID, "Quest Dict already contains Key: {0}");
    data.TournamentDict = TableOf(local.TournamentList, &TournamentData::TournamentID, "Tournament Dict already contains Key: {0}");
    data.BookDict = TableOf(local.BookList, &BookData::BookID, "Book Dict already contains Key: {0}");
    data.HomeItemDict = TableOf(local.HomeItems, &HomeItemData::HomeItemID, "Home Item Dict already contains Key: {0}");
    data.TalentDict = TableOf(local.TalentList, &Talent::TalentID, "Talent Dict already contains Key: {0}");
    data.SpecialStrikeDict =
        TableOf(local.SpecialStrikes, &SpecialStrikeData::SpecialStrikeID, "Special Srike Dict already contains Key: {0}");
    data.InnerStrengthDict =
        TableOf(local.InnerStrengths, &InnerStrengthData::InnerStrengthID, "Inner STrength Dict already contains Key: {0}");
    data.FoundationTechDict =
        TableOf(local.FoundationTechDatas, &FoundationTechData::FoundationTechID, "Foundation Tech Dict already contains Key: {0}");
    data.BattleStatusDict =
        TableOf(local.BattleStatusList, &BattleStatusData::StatusID, "Battle Status Entry [Key : {0}] already exit in Dict");
    data.RegionDataDict = TableOf(local.RegionDataList, &RegionData::RegionID, "Region Dict already contains Key: {0}");
    data.AIPresetDict = TableOf(local.AIPresets, &AIPreset::AIPresetID, "AIPreset Dict already contains Key: {0}");
    data.EndingDict = TableOf(local.Endings, &EndingData::EndingID, "Ending Dict already contains Key: {0}");
    data.BattlegroundDict = TableOf(local.Battlegrounds, &BattlegroundData::BattleGroundID, "Battleground Dict already contains Key: {0}");
}

}  // namespace

void GameDataManager::LoadLocalDatabase(bool UseLocalGameData) const {
    LoadLocalDatabase(GameData::Instance() ? *GameData::Instance() : GameData::MakeInstance({}), UseLocalGameData);
}

void GameDataManager::LoadLocalDatabase(GameData& data, bool UseLocalGameData) const {
    if (UseLocalGameData) LoadServerTables(*this, data);
    data.SlideSequenceDict = std::make_shared<GameTable<SlideShowSequence>>(ListToDict(Slides, &SlideShowSequence::SequenceID));
    data.AbilityList = AbilityList;
    data.BasicCombos = StrikePatterns.BasicCombos;
    data.AddOnCombos = StrikePatterns.AddOnCombos;
}

}  // namespace sorvane
