#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "model/ActionType.h"
#include "model/VersionData.h"  // names the rows of all downloaded tables

namespace sorvane {

struct AbilityData;
struct GuildDepartmentData;
struct ItemData;
struct PlayerNameDB;
struct SlideShowSequence;
struct StrikePatterns;

// A record that a parser left out. The game goes on without a word; those who write tables want to know.
struct DroppedRow {
    int Row = 0;     // the record, counted from 1; empty lines don't count
    int RawRow = 0;  // the text line on which it ends
    int Column = 0;  // where reading stopped
    std::string Reason;
    std::string LogLine;  // the table's error line; empty where the table leaves such records out silently
};
using DroppedRowSink = std::function<void(const DroppedRow&)>;

// The parsers of all game tables: the text of one part in, its rows out, in the order of the text. A
// record that cannot be read costs its row and nothing else. They keep no state and run on any thread,
// several at once.
namespace CSVReader {

std::vector<AIPreset> ParseAIPresetCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<BattleChatterData> ParseBattleChatterCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<BattlegroundData> ParseBattlegroundCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<BattleStatusData> ParseBattleStatusCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<BookData> ParseBookCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<CharStatus> ParseCharStatusCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<CharTemplate> ParseCharTemplateCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<CompanyData> ParseCompanyCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<EndingData> ParseEndingCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<ExpenseData> ParseExpenseCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<FoundationTechData> ParseFoundationTechCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<GameDateEvent> ParseGameCalendarCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<GameEventData> ParseGameEventCSV(std::string input, const DroppedRowSink& dropped = {});
// Only the actions of one type, or all of them with None.
std::vector<GeneralActionData> ParseGeneralActionsCSV(std::string input, ActionType type, const DroppedRowSink& dropped = {});
std::vector<HomeItemData> ParseHomeItemsCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<InnerStrengthData> ParseInnerStrengthCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<ItemData> ParseItemCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<JobRankData> ParseJobRanksCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<CombatCharData> ParseNPCCombatantCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<QuestData> ParseQuestsCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<RegionData> ParseRegionCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<RomanceTargetData> ParseRomanceTargetsCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<SpecialStrikeData> ParseSpecialStrikeCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<Talent> ParseTalentCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<TournamentData> ParseTournamentsCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<WorkHardAction> ParseWorkHardActionsCSV(std::string input, const DroppedRowSink& dropped = {});

// Tables that are never downloaded.
std::vector<AbilityData> ParseAbilityCSV(std::string input, const DroppedRowSink& dropped = {});
std::vector<GuildDepartmentData> ParseGuildDepartmentCSV(std::string input, const DroppedRowSink& dropped = {});
StrikePatterns ParseStrikePatternCSV(std::string input, const DroppedRowSink& dropped = {});
// The parts of random names, longest first.
PlayerNameDB ParseCharacterNameCSV(std::string input, bool skipFirstLine);
std::vector<SlideShowSequence> ReadSlideSequences(std::string input, const DroppedRowSink& dropped = {});
// The same, with a summary for the log.
std::vector<SlideShowSequence> ParseTutorialSlideCSV(std::string input, bool skipFirstLine);

}  // namespace CSVReader

}  // namespace sorvane
