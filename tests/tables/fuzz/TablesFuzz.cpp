/*
 * A libFuzzer entry point that turns the bytes after the first into a text and runs one parser on
 * it. First bytes below the number of DATAPART_CSV values read and merge that table part; the ten
 * values after them pick the quoting check or a single parser. Results are mostly thrown away, so
 * a failure is a crash, an escaped exception or a failed Check.
 */
#include <cstdint>
#include <cstdlib>

#include "foundation/Base64.h"
#include "foundation/Log.h"
#include "model/AbilityData.h"
#include "model/ItemData.h"
#include "model/PlayerNameDB.h"
#include "model/SlideShowSequence.h"
#include "model/StrikePattern.h"
#include "model/Talent.h"
#include "model/VersionData.h"
#include "tables/CsvRecords.h"
#include "tables/TableParts.h"
#include "tables/TableText.h"
#include "tables/TextGrid.h"

// Feeds arbitrary texts to every parser of game tables. The first byte chooses the parser.

using namespace sorvane;

namespace {

// Aborts instead of using assert, which a build with NDEBUG would drop.
void Check(bool holds) {
    if (!holds) std::abort();
}

// Whatever cells a text has, they read back from a table in which they are quoted.
void CheckQuoting(const std::string& text) {
    CsvRecords records(text);
    while (records.Next()) {
        // The extra first cell keeps the line from being empty when a record has one empty cell.
        // It is also why the sizes differ by one and the cells are compared at i + 1.
        std::string line = "start";
        for (std::string_view cell : records.Cells()) line += "," + QuotedCell(cell);
        CsvRecords again(line);
        Check(again.Next() && again.Cells().size() == records.Cells().size() + 1);
        for (size_t i = 0; i < records.Cells().size(); ++i) Check(again.Cells()[i + 1] == records.Cells()[i]);
        Check(!again.Next());
    }
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    static LogCapture silence([](LogLevel, std::string_view) {});
    static const std::vector<DATAPART_CSV> kinds = ValuesOf<DATAPART_CSV>();
    // Without a first byte there is no choice to make, and size - 1 would wrap round.
    if (size == 0) return 0;
    const std::string text(reinterpret_cast<const char*>(data) + 1, size - 1);
    size_t dropped = 0;
    const DroppedRowSink sink = [&](const DroppedRow& row) { dropped += row.Reason.size() + row.LogLine.size(); };

    if (data[0] < kinds.size()) {
        VersionData tables;
        TableMerge merge = ReadTablePart(kinds[data[0]], ToBase64(text), 1, 1, sink);
        merge(tables);
        // The same merge runs again on tables that already hold its rows, so it has to bear
        // repeating.
        merge(tables);
        return 0;
    }
    switch (data[0] - kinds.size()) {
        case 0: CheckQuoting(text); break;
        case 1: CSVReader::ParseItemCSV(text, sink); break;
        case 2: CSVReader::ParseTutorialSlideCSV(text, false); break;
        case 3: CSVReader::ParseCharacterNameCSV(text, false); break;
        case 4: CSVReader::ParseAbilityCSV(text, sink); break;
        case 5: CSVReader::ParseStrikePatternCSV(text, sink); break;
        case 6: CSVReader::CSVFilter(text); break;
        case 7: CSVReader::ParseItemGrid(CSVReader::SplitCsvGrid(text)); break;
        case 8: CSVReader::ParseTalentGrid(CSVReader::SplitCsvGrid(text)); break;
        case 9: CSVReader::DebugOutputGrid(CSVReader::SplitCsvGrid(text)); break;
        // Tells libFuzzer to keep the input out of its corpus.
        default: return -1;
    }
    return 0;
}
