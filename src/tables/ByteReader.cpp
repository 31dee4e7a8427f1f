/*
 * Cuts a text held in memory into lines, and those into table cells or dictionary entries. All
 * reading goes through ReadLine and moves one shared offset forward, so each call goes on where
 * the last one stopped.
 */
#include "tables/ByteReader.h"

#include <algorithm>
#include <string_view>

#include "foundation/Files.h"
#include "foundation/StringExtension.h"
#include "foundation/Utf8.h"

namespace sorvane {

namespace {

std::string WithLineBreaks(std::string text) { return StringExtension::Replace(std::move(text), "\\n", "\n"); }

}  // namespace

std::optional<ByteReader> ByteReader::Open(const std::filesystem::path& path) {
    std::optional<std::string> bytes = ReadFile(path);
    return bytes ? std::optional<ByteReader>(std::move(*bytes)) : std::nullopt;
}

std::optional<std::string> ByteReader::ReadLine(bool skipEmptyLines) {
    // The cast keeps bytes above 127, as in UTF-8 text, from counting as negative and being
    // skipped.
    if (skipEmptyLines)
        while (CanRead() && static_cast<unsigned char>(buffer_[offset_]) < 32) ++offset_;
    if (!CanRead()) return std::nullopt;
    size_t end = std::min(buffer_.find_first_of("\r\n", offset_), buffer_.size());
    std::string line = buffer_.substr(offset_, end - offset_);
    // CR LF must count as one break, or a quoted cell would gain an empty line. At the end of the
    // text the offset goes one past the size, which CanRead allows for.
    offset_ = end + (buffer_.compare(end, 2, "\r\n") == 0 ? 2 : 1);
    return line;
}

std::optional<std::vector<std::string>> ByteReader::ReadCSV() {
    std::optional<std::string> line = ReadLine();
    if (!line) return std::nullopt;
    line = WithLineBreaks(std::move(*line));
    std::vector<std::string> row;
    for (size_t at = 0;; ++at) {
        std::string& cell = row.emplace_back();
        if (at < line->size() && (*line)[at] == '"') {
            if (++at == line->size() || !ReadQuoted(cell, *line, at)) return row;
        }
        // Text between a closing quote and the comma still joins the cell. A comma at the end of
        // the line gives one more, empty cell.
        size_t comma = std::min(line->find(',', at), line->size());
        cell.append(*line, at, comma - at);
        if (comma == line->size()) return row;
        at = comma;
    }
}

bool ByteReader::ReadQuoted(std::string& cell, std::string& line, size_t& at) {
    for (;;) {
        if (at == line.size()) {
            // Empty lines are kept here, as they belong to the quoted text.
            std::optional<std::string> next = ReadLine(false);
            if (!next) return false;
            line = WithLineBreaks(std::move(*next));
            at = 0;
            cell += '\n';
            continue;
        }
        char c = line[at++];
        if (c == '"') {
            // A doubled quote stands for one: "a""b" becomes a"b.
            if (at == line.size() || line[at] != '"') return true;
            ++at;
        }
        cell += c;
    }
}

OrderedMap<std::string, std::string> ByteReader::ReadDictionary() {
    OrderedMap<std::string, std::string> texts;
    while (std::optional<std::string> line = ReadLine()) {
        size_t equals = line->find('=');
        if (line->starts_with("//") || equals == std::string::npos || equals == 0 || equals + 1 == line->size()) continue;
        std::string key(Trim(std::string_view(*line).substr(0, equals)));
        // Trimmed first, so that a written "\n" at the end survives as a line break.
        texts[key] = WithLineBreaks(std::string(Trim(std::string_view(*line).substr(equals + 1))));
    }
    return texts;
}

}  // namespace sorvane
