/*
 * Lists texts found in the project's sources and puts their translations into copies of those
 * sources. A Form says what surrounds a text, how to decode it and which list holds it, so one
 * scanner and one writer serve the different kinds. The scan turns each match into a numbered line
 * of comma-separated fields. The way back reads the list in order, gathers the replacements for
 * one source in memory, and writes its copy when the path changes or the list ends.
 */
#include "tables/TextTool.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "foundation/FileExtension.h"
#include "foundation/Files.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/StringExtension.h"
#include "foundation/Utf8.h"

namespace sorvane {

namespace {

using StringExtension::Replace;

// The translation as a literal of the source language. Its own quotes and backslashes must not end it.
std::string Literal(std::string text) {
    // Backslashes go first, or those put before quotes would be doubled in turn. The marks go last
    // for the same reason: a"b[NewLine] becomes "a\"b\n".
    text = Replace(Replace(std::move(text), "\\", "\\\\"), "\"", "\\\"");
    text = Replace(Replace(Replace(std::move(text), "[Quote]", "\\\""), "[Comma]", ","), "[NewLine]", "\\n");
    return "\"" + text + "\"";
}

// True when all characters lie from U+4E00 to U+9FFF, and there are some.
bool IsChinese(std::string_view text) {
    // Characters of this range take three bytes each in UTF-8, and byte order follows code order,
    // so whole triples can be compared with the first and the last one. A single Latin letter or
    // ASCII comma makes the text fail.
    for (size_t i = 0; i < text.size(); i += 3)
        if (i + 3 > text.size() || text.substr(i, 3) < "\xE4\xB8\x80" || text.substr(i, 3) > "\xE9\xBF\xBF") return false;
    return !text.empty();
}

}  // namespace

// How a text stands in the sources: what surrounds it, and what it says.
struct RegexTool::Form {
    const char* listFile;
    std::string_view before, after;
    std::string (*decode)(std::string_view text);
    // Bare literals: listed with their quotes, and only when they pass.
    bool (*accepts)(std::string_view text) = nullptr;
};

// Dashes and spaces are trimmed just for decoding. The list keeps the text as the source has it,
// because SetFromCSV searches for exactly that. Text that FromBase64 turns down is still listed,
// with nothing in the decoded column.
const RegexTool::Form RegexTool::kB64 = {"B64.txt", "StringExtension::Base64Decode(\"", "\")",
                                         [](std::string_view text) { return FromBase64(Trim(text, "- ")).value_or(""); }};
const RegexTool::Form RegexTool::kUtf8 = {"Utf8.txt", "StringExtension::UTF8Decode(\"", "\")",
                                          [](std::string_view text) { return StringExtension::UTF8Decode(Trim(text, "- ")); }};
const RegexTool::Form RegexTool::kChinese = {"TestChineseTextSearch.txt", "\"", "\"",
                                             [](std::string_view text) { return std::string(text); }, IsChinese};

std::string MatchInfo::ToCSV() const {
    std::string decoded = DecodedString;
    for (auto [sign, mark] : {std::pair{"\r", "[NewLine]"}, {"\n", "[NewLine]"}, {",", "[Comma]"}})
        decoded = StringExtension::Replace(std::move(decoded), sign, mark);
    return FileName + "," + FilePath + "," + ToText(Line) + "," + EncodeString + "," + decoded + "," + Replace;
}

bool MatchInfo::SetFromString(std::string_view str) {
    std::vector<std::string_view> parts = StringExtension::SplitAt(str, ',');
    // Seven parts are the running number and the six fields; an eighth passes without a warning.
    // Part 6 alone becomes the translation, so a comma in it has to be written "[Comma]".
    if (parts.size() < 7) return false;
    if (parts.size() > 8) LogWarning("Split = " + std::to_string(parts.size()) + " :: " + std::string(str));
    auto text = [&](size_t part) { return std::string(parts[part]); };
    *this = {text(1), text(2), ParseInt(parts[3]).value_or(0), text(4), text(5), text(6)};
    return true;
}

int RegexTool::GenOutputCSV_B64() const { return GenOutputCSV(kB64); }
int RegexTool::GenOutputCSV_UTF8() const { return GenOutputCSV(kUtf8); }
int RegexTool::GenOutputCsv_Regular() const { return GenOutputCSV(kChinese); }
void RegexTool::SetFromCSV_B64() const { SetFromCSV(kB64); }
void RegexTool::SetFromCSV_utf8() const { SetFromCSV(kUtf8); }

int RegexTool::GenOutputCSV(const Form& form) const {
    std::vector<std::filesystem::path> files = FileExtension::GetAllFiles(ProjectRoot / "src", [](const std::filesystem::path& file) {
        // This tool's own sources hold the search patterns and would be listed too.
        return (file.extension() == ".cpp" || file.extension() == ".h") && file.stem() != "TextTool";
    });
    // A folder walk has no fixed order; sorting keeps the running numbers steady while the sources
    // are unchanged.
    std::ranges::sort(files);
    std::string list;
    int count = 0;
    for (const std::filesystem::path& file : files) {
        const std::string source = ReadFile(file).value_or("");
        std::vector<std::string_view> lines = StringExtension::SplitAt(source, '\n');
        for (size_t i = 0; i < lines.size(); ++i) {
            std::string_view line = lines[i];
            for (size_t at = 0; (at = line.find(form.before, at)) != std::string_view::npos;) {
                size_t begin = at + form.before.size(), end = line.find('"', begin);
                if (end == std::string_view::npos) break;
                // The search goes on from the closing quote, not behind it, because after a
                // rejected text that quote may open the next try. In f("a", "b") the bare form
                // tries a, then the comma and space, then b.
                at = end;
                std::string_view text = line.substr(begin, end - begin);
                if (!line.substr(end).starts_with(form.after) || (form.accepts && !form.accepts(text))) continue;
                // Takes in both quotes: the opening one is at begin - 1, hence two characters
                // more.
                if (form.accepts) text = line.substr(begin - 1, end - begin + 2);
                at += form.after.size();
                MatchInfo match{file.filename(),         file.lexically_relative(ProjectRoot).generic_string(),
                                static_cast<int>(i) + 1, std::string(text),
                                form.decode(text),       ""};
                list += ToText(++count) + "," + match.ToCSV() + "\n";
            }
        }
    }
    LogInfo("Matches: " + ToText(count));
    WriteFile(ProjectRoot / form.listFile, list);
    return count;
}

void RegexTool::SetFromCSV(const Form& form) const {
    std::string path, text;
    const std::optional<std::string> list = ReadFile(ProjectRoot / form.listFile);
    if (!list) throw std::runtime_error("there is no list " + (ProjectRoot / form.listFile).string());
    for (std::string_view line : StringExtension::SplitAt(*list, '\n')) {
        if (line.ends_with('\r')) line.remove_suffix(1);
        if (line.empty()) continue;
        MatchInfo match;
        if (!match.SetFromString(line)) throw std::runtime_error("not a line of the list: " + std::string(line));
        // Skipped before the source is read, so a file without translations gets no copy.
        if (match.FileName == "NAME" || match.Replace.empty()) continue;
        // Lines of one source must stand together. A path that came back later would be read
        // afresh from the source, and its copy written over the earlier one.
        if (match.FilePath != path) {
            GenNewFile(path, text);
            path = match.FilePath;
            // Normalizing folds the inner steps, so "src/../../a.h" becomes "../a.h" and its first
            // part gives it away.
            std::filesystem::path normal = std::filesystem::path(path).lexically_normal();
            if (normal.is_absolute() || normal.empty() || *normal.begin() == "..")
                throw std::runtime_error("not a path of the project: " + path);
            std::optional<std::string> source = ReadFile(ProjectRoot / normal);
            if (!source) throw std::runtime_error("no such source file: " + path);
            text = std::move(*source);
        }
        // The decoding call goes along with its argument: StringExtension::UTF8Decode("x") with
        // the translation Hi becomes just "Hi". The line number plays no part in the search.
        std::string old = std::string(form.before) + match.EncodeString + std::string(form.after), translated = Literal(match.Replace);
        text = Replace(std::move(text), old, translated);
        LogInfo(old + " ==> " + translated);
    }
    // No path change follows the last source, so it is written here.
    GenNewFile(path, text);
}

void RegexTool::GenNewFile(const std::string& path, const std::string& text) const {
    if (!path.empty()) WriteFile(ProjectRoot / "Translat" / path, text);
}

}  // namespace sorvane
