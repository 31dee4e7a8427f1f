/*
 * Measures how fast the text of a table part becomes rows, for three kinds of table, on one thread
 * and on a thread for every processor. PartText makes about 4 MB of records in the layout of a
 * kind. ScanBytes only looks at each byte of it and sets the bound, while ReadPart takes the same
 * text as Base64 through ReadTablePart into empty tables. Both count the bytes of the plain text,
 * so their rates compare.
 */
#include <benchmark/benchmark.h>

#include "foundation/Base64.h"
#include "foundation/NumberText.h"
#include "model/VersionData.h"
#include "tables/TableParts.h"

// Reading table parts, against a bare scan of the same bytes for commas and line ends.

namespace sorvane {

namespace {

const std::string kText = "她把傘收好，笑著說：「今晚的風很大，你確定要走屋頂？」";

// The text of one part of about 4 MB: records of a kind with ids of their own.
std::string PartText(DATAPART_CSV kind) {
    std::string record;
    switch (kind) {
        // An event spans three lines, one main line and two options, and all three get the same id
        // below.
        case DATAPART_CSV::Event: {
            std::string main = ",0,Office,7," + kText + ",1," + kText + ",,10,-1," + kText + kText + kText + ",3,4,1,0,2,,,,,,1\n";
            std::string option = ",2,1,51," + kText + ",Strength,4,30,101~102,1," + kText + kText + ",101,500,102,30,,,,,,\n";
            record = main + option + option;
            break;
        }
        case DATAPART_CSV::NPC:
            record = ",101," + kText + ",劍客,3,400,2.5,M," + kText + kText +
                     ",5,15001,3,20101,4,20102,2,20103,1,,,7,350,90,40,62.5,31,12,88,15,10,150,5,3,2,1,9,-150,-100,1024\n";
            break;
        default:
            record = ",101,4,2,101,3," + kText + "," + kText + "," + kText +
                     ",10,603,1,100,50,20,3,10,1.5,5,0.5,,,7,,11,12,,,1,5,301,,1,2,9,8\n";
    }
    std::string text;
    // The size is checked only between records, so the last one is always whole and the text ends
    // slightly above 4 MB.
    for (int id = 1; text.size() < 4'000'000; ++id)
        for (size_t start = 0, end; start < record.size(); start = end + 1) {
            // Each record ends with a line end, so the search always finds one. After the last
            // line, start equals the record's size and the loop stops.
            end = record.find('\n', start);
            text += ToText(id) + record.substr(start, end + 1 - start);
        }
    return text;
}

void ScanBytes(benchmark::State& state, DATAPART_CSV kind) {
    const std::string text = PartText(kind);
    for (auto _ : state) {
        size_t cells = 0;
        for (char c : text) {
            if (c == ',' || c == '\n') ++cells;
            // Handing over the counter at each byte forces a real step per byte; otherwise the
            // compiler could merge the whole scan.
            benchmark::DoNotOptimize(cells);
        }
    }
    state.SetBytesProcessed(state.iterations() * text.size());
}

void ReadPart(benchmark::State& state, DATAPART_CSV kind) {
    const std::string text = PartText(kind), raw = ToBase64(text);
    for (auto _ : state) {
        VersionData tables;
        // ReadTablePart consumes its input, so every round needs a fresh copy, made while the
        // clock stands still.
        state.PauseTiming();
        std::string reply = raw;
        state.ResumeTiming();
        // The call gives back a function, which then puts the rows into the tables; both halves
        // are timed.
        ReadTablePart(kind, std::move(reply), 1, 1)(tables);
    }
    // Counts the plain text and not the Base64, which is a third longer.
    state.SetBytesProcessed(state.iterations() * text.size());
}

BENCHMARK_CAPTURE(ScanBytes, Event, DATAPART_CSV::Event);
BENCHMARK_CAPTURE(ReadPart, Event, DATAPART_CSV::Event);
// Wall-clock time shows what the threads achieve together.
BENCHMARK_CAPTURE(ReadPart, Event, DATAPART_CSV::Event)->ThreadPerCpu()->UseRealTime();
BENCHMARK_CAPTURE(ScanBytes, NPC, DATAPART_CSV::NPC);
BENCHMARK_CAPTURE(ReadPart, NPC, DATAPART_CSV::NPC);
BENCHMARK_CAPTURE(ReadPart, NPC, DATAPART_CSV::NPC)->ThreadPerCpu()->UseRealTime();
BENCHMARK_CAPTURE(ScanBytes, SpecialStrike, DATAPART_CSV::SpecialStrike);
BENCHMARK_CAPTURE(ReadPart, SpecialStrike, DATAPART_CSV::SpecialStrike);
BENCHMARK_CAPTURE(ReadPart, SpecialStrike, DATAPART_CSV::SpecialStrike)->ThreadPerCpu()->UseRealTime();

}  // namespace

}  // namespace sorvane
