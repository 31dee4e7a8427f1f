/*
 * Reads quests, regions and tournaments, one parser a table. Each parser is a column list given to
 * ReadRows, which makes the rows. What a plain cell reader cannot decide is done by small
 * functions inside the lists: they call Skip to drop a record with an unknown objective, no event
 * pool or no opponent.
 */
#include "model/QuestData.h"
#include "model/RegionData.h"
#include "model/TournamentData.h"
#include "tables/TableReader.h"

namespace sorvane {

using namespace cell;

std::vector<QuestData> CSVReader::ParseQuestsCSV(std::string input, const DroppedRowSink& dropped) {
    using R = QuestData;
    // Both requirements go to the same member and start four columns apart, at 9 and 13.
    // IsRepeatable takes any number but 0 as yes.
    static constexpr Column<R> QuestColumn[] = {
        {0, "QuestID", Int<&R::QuestID>},
        {1, "QuestType", FilteredInt<&R::Genre>},
        {2, "QuestName", Text<&R::QuestName>},
        {3, "StarGrade", Int<&R::StarGrade>},
        {4, "Description", Text<&R::Description>},
        {5, "ObjectiveTypeEnum",
         [](TableReader& in, int column, R& quest) {
             // The number is stored in the enum first and checked afterwards, since an enum can
             // hold a value that it does not define.
             Int<&R::QuestType>(in, column, quest);
             if (!IsDefined(quest.QuestType)) in.Skip("There is no such objective");
         }},
        {6, "ObjectiveValue", OptionalInt<&R::ObjectiveValue>},
        {7, "QuestTargetID", OptionalInt<&R::QuestTargetID>},
        {8, "CompletionMessage", Text<&R::CompletionMessage>},
        {9, "Requirements1", Requirement<&R::Requirements>},
        {13, "Requirements2", Requirement<&R::Requirements>},
        {17, "EncounterRate", Int<&R::EncounterRate>},
        {18, "IsRepeatable", [](TableReader& in, int column, R& quest) { quest.IsRepeatable = in.Int(column) != 0; }},
        {19, "ExpCost", Int<&R::ExpCost>},
        {20, "Rewards", Reward<&R::Rewards>},
        {22, "QuestTimeLimit", Int<&R::QuestTimeLimit>},
    };
    return ReadRows(std::move(input), QuestColumn, {"Error [{0}:{1}] {2} : "}, dropped);
}

std::vector<RegionData> CSVReader::ParseRegionCSV(std::string input, const DroppedRowSink& dropped) {
    using R = RegionData;
    // Columns 6 and 7 fill x and z of one map position; no column sets a height.
    static constexpr Column<R> RegionColumn[] = {
        {0, "RegionID", Int<&R::RegionID>},
        {1, "SpriteID", Int<&R::RegionSpriteID>},
        {2, "RegionName", Text<&R::RegionName>},
        {3, "FactionName", Text<&R::FactionName>},
        {4, "Sector", Text<&R::Sector>},
        {5, "CombatStyle", Int<&R::Style>},
        {6, "PosX", [](TableReader& in, int column, R& region) { region.MapPosition.x = in.Float(column); }},
        {7, "PosZ", [](TableReader& in, int column, R& region) { region.MapPosition.z = in.Float(column); }},
        {8, "GuildChallengePoolID", Int<&R::GuildChallengePoolID>},
        {9, "ExplorationEventPools",
         [](TableReader& in, int column, R& region) {
             region.ExplorationEventPoolID = in.IntList(column);
             // An unreadable cell may also leave the list empty, so the missing pool is reported
             // only while the record is still sound.
             if (region.ExplorationEventPoolID.empty() && in.IsSound()) in.Skip("There is no event pool");
         }},
        {10, "VeterancyRequirement", Int<&R::VeterancyRequirement>},
        {11, "StarGrade", Int<&R::StarGrade>},
        {12, "Description", Text<&R::Description>},
    };
    return ReadRows(std::move(input), RegionColumn, {"Error [{0}:{1}] {2}  : "}, dropped);
}

std::vector<TournamentData> CSVReader::ParseTournamentsCSV(std::string input, const DroppedRowSink& dropped) {
    using R = TournamentData;
    // The prize item at 8 is followed by 10, and the opponents take all columns from 11 to 16.
    // Moving any of these means changing the end of the loop below as well.
    static constexpr Column<R> TournamentColumn[] = {
        {0, "TournamentID", Int<&R::TournamentID>},
        {1, "SpriteID", Int<&R::SpriteID>},
        {2, "TournamentName", Text<&R::TournamentName>},
        {3, "StarGrade", Int<&R::StarGrade>},
        {4, "PrerequisteType", Int<&R::PrerequisiteType>},
        {5, "PrerequisiteValue", Int<&R::PrerequisiteValue>},
        {6, "DQValue", Int<&R::DQValue>},
        {7, "EntryFee", Int<&R::EntryFee>},
        {8, "PrizeItem", Reward<&R::TournamentPrizeItems>},
        {10, "PrizeMoney", Int<&R::TournamentPrizeMoney>},
        {11, "OpponentIDListStart",
         [](TableReader& in, int first, R& tournament) {
             // A cell that yields no number is passed over and leaves no gap: with 501 in column
             // 11, nothing in 12 and 503 in 13, the list is 501, 503. An opponent's place in the
             // list is therefore not its column.
             for (int column = first; column <= 16; ++column)
                 if (std::optional<int> opponent = in.TryInt(column)) tournament.OpponentIDList.push_back(*opponent);
             // One opponent is enough to keep the tournament.
             if (tournament.OpponentIDList.empty()) in.Skip("There is no opponent");
         }},
        {17, "Description", Text<&R::Description>},
        {18, "OnCompleteMessage", Text<&R::OnCompleteMessage>},
    };
    return ReadRows(std::move(input), TournamentColumn, {"Error [{0}:{1}]: {2}: ", "[{0}]: "}, dropped);
}

}  // namespace sorvane
