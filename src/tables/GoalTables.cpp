/*
 * Reads two CSV tables, one of romance targets and one of endings, into lists of records. Each
 * table is described by a constant list that ties a column index and a name to the function
 * filling one field. Romance targets pass straight through ReadRows. Endings are read in a loop of
 * their own, because several rows may share an id and are gathered in a map before they are handed
 * out.
 */
#include "model/EndingData.h"
#include "model/RomanceTargetData.h"
#include "tables/TableReader.h"

namespace sorvane {

using namespace cell;

std::vector<RomanceTargetData> CSVReader::ParseRomanceTargetsCSV(std::string input, const DroppedRowSink& dropped) {
    using R = RomanceTargetData;
    // Requirement is entered at index 4 and the next entry is at 8, so 5 to 7 have no entry of
    // their own.
    static constexpr Column<R> RomanceColumn[] = {
        {0, "CharID", Int<&R::CharID>},
        {1, "SpriteID", Int<&R::SpriteID>},
        {2, "CharName",
         [](TableReader& in, int column, R& target) {
             target.CharName = in.Text(column);
             if (target.CharName.empty() && in.IsSound()) in.Skip("The name is empty");
         }},
        {3, "Difficulty", Int<&R::Difficulty>},
        {4, "Requirement", Requirement<&R::Requirement>},
        {8, "EventIDPool",
         [](TableReader& in, int column, R& target) {
             target.EventIDPool = in.IntList(column);
             if (target.EventIDPool.empty() && in.IsSound()) in.Skip("There is no event pool");
         }},
        {9, "Description", Text<&R::Description>},
        {10, "StoryInfo", Text<&R::StoryInfo>},
        {11, "UnlockCondition", Text<&R::UnlockCondition>},
    };
    return ReadRows(std::move(input), RomanceColumn, {"Error [{0}:{1}]: {2} ", "[{0}]: "}, dropped);
}

// The first record of an id defines the ending; each further one adds a requirement.
std::vector<EndingData> CSVReader::ParseEndingCSV(std::string input, const DroppedRowSink& dropped) {
    using R = EndingData;
    static constexpr Column<R> EndingColumn[] = {
        {0, "EndingID", Int<&R::EndingID>},  // key
        {1, "ImageID", Int<&R::EndingImageID>},
        {2, "SortOrder", Int<&R::SortOrder>},
        {3, "EndingType", Int<&R::Type>},
        {4, "TitleText", Text<&R::EndingTitle>},
        {5, "Requirement", Requirement<&R::Requirements>},
        {9, "Content", Text<&R::StoryInfo>},
    };
    OrderedMap<int, R> endings;
    TableReader in(std::move(input), {"Error [{0}:{1}] {2} : "}, dropped);
    while (in.Next()) {
        R ending;
        // The id is read ahead of the other columns because it decides which way the row goes. It
        // is dereferenced once ReadColumns succeeds, so that call must refuse a row without an id.
        std::optional<int> id = in.TryInt(0);
        if (R* known = id ? Find(endings, *id) : nullptr) {
            // The other cells of a further row are not read. Rows with the ids 7, 7 and 8 give two
            // endings, the first with the requirements of two rows.
            in.At(5, "Requirement");
            ParseRequirement(in, 5, known->Requirements);
        } else if (ReadColumns(in, EndingColumn, ending)) {
            // Stored only after all columns were read, so a refused first row leaves no entry and
            // the next row with that id defines the ending instead.
            endings[*id] = std::move(ending);
        }
    }
    return TakeRows(endings);
}

}  // namespace sorvane
