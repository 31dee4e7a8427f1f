/*
 * Gathers slide records into sequences by id and keeps the slides in file order. Both entry points
 * set up a TableReader and hand it to ReadSequences; one passes dropped rows on to its caller, the
 * other ignores them and logs a summary of the result.
 */
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/SlideShowSequence.h"
#include "tables/TableReader.h"

namespace sorvane {

using namespace cell;

namespace {

// One record a slide. A sequence gathers the slides of its id, wherever they stand.
std::vector<SlideShowSequence> ReadSequences(TableReader& in) {
    using Slide = SlideShowSequence::SlideEntry;
    // The text stands first in the list, so a record without one is given up before its other
    // columns are read. Each text takes two neighbouring columns, one a language, and both must
    // exist.
    static constexpr Column<Slide> SlideSequenceColumn[] = {
        {5, "Content",
         [](TableReader& in, int column, Slide& slide) {
             slide.Content_MultiLang = {std::string(in.Text(column)), std::string(in.Text(column + 1))};
             if (slide.Content_MultiLang[0].empty()) in.Skip("The text is empty");
         }},
        {2, "SpriteID", OptionalInt<&Slide::ImageID, -1>},
        {3, "Header",
         [](TableReader& in, int column, Slide& slide) {
             slide.Header_MultiLang = {std::string(in.Text(column)), std::string(in.Text(column + 1))};
         }},
    };
    OrderedMap<int, SlideShowSequence> sequences;
    while (in.Next()) {
        in.At(0, "SlideID");
        int id = in.Int(0);
        if (!in.IsSound()) continue;
        // Made before the slide is read, so the first record with a readable id fixes the place of
        // its sequence even if that slide is dropped.
        SlideShowSequence& sequence = sequences[id];
        sequence.SequenceID = id;
        Slide slide;
        if (!ReadColumns(in, SlideSequenceColumn, slide)) continue;
        // The first header that is not empty in the first language becomes the note; later ones do
        // not replace it.
        if (sequence.Notes.empty()) sequence.Notes = slide.Header_MultiLang[0];
        sequence.Entries.push_back(std::move(slide));
    }
    std::vector<SlideShowSequence> filled = TakeRows(sequences);
    // Ids whose slides were all dropped have left empty sequences behind.
    std::erase_if(filled, [](const SlideShowSequence& sequence) { return sequence.Entries.empty(); });
    return filled;
}

}  // namespace

std::vector<SlideShowSequence> CSVReader::ReadSlideSequences(std::string input, const DroppedRowSink& dropped) {
    TableReader in(std::move(input), {}, dropped);
    return ReadSequences(in);
}

std::vector<SlideShowSequence> CSVReader::ParseTutorialSlideCSV(std::string input, bool skipFirstLine) {
    // Needs a name: the reader keeps only a reference, and a temporary would be gone before the
    // first record.
    const DroppedRowSink nobody;
    TableReader in(std::move(input), {}, nobody);
    if (skipFirstLine) in.Next();
    std::vector<SlideShowSequence> sequences = ReadSequences(in);
    std::string summary = std::to_string(sequences.size()) + " Slide Sequence parsed";
    for (const SlideShowSequence& sequence : sequences) {
        summary += "[ID " + ToText(sequence.SequenceID) + "] " + sequence.Notes + "\n";
        for (const auto& slide : sequence.Entries) summary += "[" + slide.Header().GetString() + "]-" + slide.Content().GetString() + "\n";
    }
    LogWarning(summary);
    return sequences;
}

}  // namespace sorvane
