#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

namespace sorvane {

// One text found in a source file: a line of the list that a translator fills. In DecodedString and
// Replace, "[NewLine]" and "[Comma]" stand for what would break the line, and "[Quote]" for a quote.
struct MatchInfo {
    std::string FileName;
    std::string FilePath;  // below the project's folder
    int Line = 0;
    std::string EncodeString;  // as the source holds it
    std::string DecodedString;
    std::string Replace;  // the translation; empty until there is one

    // The line without the running number that begins it.
    std::string ToCSV() const;
    // Reads a line with its running number. False when it is too short to be one.
    bool SetFromString(std::string_view str);
};

// Lists the encoded and the Chinese texts of the project's sources for translators, and writes copies of
// the sources with the translations in. Developers run it by hand, through the program texttool.
class RegexTool {
public:
    explicit RegexTool(std::filesystem::path projectRoot) : ProjectRoot(std::move(projectRoot)) {}

    // Each writes a list into the project's folder and gives the number of texts in it.
    int GenOutputCSV_B64() const;
    int GenOutputCSV_UTF8() const;
    int GenOutputCsv_Regular() const;
    // Each reads its list and writes the changed sources below "Translat"; the sources themselves stay.
    // Throws std::runtime_error for a missing list, a malformed line and a path that leads out of the project.
    void SetFromCSV_B64() const;
    void SetFromCSV_utf8() const;

private:
    struct Form;
    static const Form kB64, kUtf8, kChinese;

    int GenOutputCSV(const Form& form) const;
    void SetFromCSV(const Form& form) const;
    void GenNewFile(const std::string& path, const std::string& text) const;

    std::filesystem::path ProjectRoot;
};

}  // namespace sorvane
