#pragma once

#include <cstddef>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "foundation/OrderedMap.h"

namespace sorvane {

// Reads the two text formats of the localisation: rows of comma-separated cells, and lines of
// "key = text". Lines end with LF, CR or both; "\n" written as two characters is a line break in a text.
class ByteReader {
public:
    explicit ByteReader(std::string bytes) : buffer_(std::move(bytes)) {}
    // None when there is no such file.
    static std::optional<ByteReader> Open(const std::filesystem::path& path);

    bool CanRead() const { return offset_ < buffer_.size(); }
    // The next line; with skipEmptyLines, control characters before it are passed over. None at the end.
    std::optional<std::string> ReadLine(bool skipEmptyLines = true);
    // The cells of the next row. A cell in double quotes may hold commas, line breaks and doubled
    // quotes, but cannot begin with a line break: such a text writes it as "\n". None at the end.
    std::optional<std::vector<std::string>> ReadCSV();
    // All remaining "key = text" lines; "//" begins a comment and a later line replaces an earlier one.
    OrderedMap<std::string, std::string> ReadDictionary();

private:
    // Reads a cell on from behind its opening quote to behind its closing one, over as many lines as it
    // takes. False when the text ends first.
    bool ReadQuoted(std::string& cell, std::string& line, size_t& at);

    std::string buffer_;
    size_t offset_ = 0;
};

}  // namespace sorvane
