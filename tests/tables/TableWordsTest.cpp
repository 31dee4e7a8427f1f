// The words of the game tables in the other languages.

#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <regex>
#include <set>

#include "../Project.h"
#include "foundation/Files.h"
#include "model/PlayerNameDB.h"
#include "tables/CsvRecords.h"
#include "tables/TableFolder.h"
#include "tables/TextGrid.h"

namespace sorvane {

namespace {

const std::filesystem::path kTables = InProject("content/tables");

// Chinese characters take three bytes that begin so.
bool IsChinese(std::string_view text) {
    // In UTF-8 the lead bytes E4 to E9 cover U+4000 to U+9FFF. Bytes inside a character run from
    // 80 to BF and cannot match, and Chinese punctuation such as the wide comma begins with E3 or
    // EF, so it does not count. A single byte can therefore be tested too.
    return std::ranges::any_of(text, [](char c) { return static_cast<unsigned char>(c) >= 0xE4 && static_cast<unsigned char>(c) <= 0xE9; });
}

// What a translation keeps: places for values, and tags.
std::multiset<std::string> Marks(const std::string& text) {
    // Keeps repeats but not order: "[b]$1$~$1$" gives [b], ~ and $1$ twice, and a translation may
    // only rearrange them.
    static const std::regex mark(R"(\[[^\]]*\]|\$\d\$|\{\d\}|<[^>]*>|~)");
    std::multiset<std::string> marks;
    for (std::sregex_iterator at(text.begin(), text.end(), mark), end; at != end; ++at) marks.insert(at->str());
    return marks;
}

std::set<std::string> Numbers(std::string_view text) {
    // Takes bare runs of digits, so signs and points fall away: "-20%" gives 20, and "1.5" gives 1
    // and 5.
    static const std::regex number(R"(\d+)");
    std::set<std::string> numbers;
    for (std::cregex_iterator at(text.data(), text.data() + text.size(), number), end; at != end; ++at) numbers.insert(at->str());
    return numbers;
}

// A comma of the Latin letters beside a Chinese one.
bool HasNarrowPunctuation(const std::string& text) {
    // A Chinese character before the mark begins three bytes back, one after it begins at the next
    // byte. In "好," the comma is byte 3 and byte 0 is the lead byte. The test for i >= 3 keeps the
    // subtraction from wrapping round; at the end of the text substr gives an empty piece, which
    // is not Chinese.
    for (size_t i = 0; (i = text.find_first_of(".,;:!?()", i)) != text.npos; ++i)
        if ((i >= 3 && IsChinese(text.substr(i - 3, 1))) || IsChinese(text.substr(i + 1, 1))) return true;
    return false;
}

// All texts with their translations.
std::vector<std::filesystem::path> FilesOfWords() {
    std::vector<std::filesystem::path> files{InProject("content/text/Localization.csv")};
    for (const auto& file : std::filesystem::directory_iterator(kTables / "words")) files.push_back(file.path());
    return files;
}

}  // namespace

TEST(TableWords, EveryTextHasThem) {
    for (const auto& file : std::filesystem::directory_iterator(kTables)) {
        const std::string table = file.path().stem();
        if (file.path().extension() != ".csv") continue;
        std::map<std::string, GridRow> words;
        // The words are held by their Chinese text in column 0, with CN in column 1 and EN in
        // column 2. A table without a file of words reads as empty, so each Chinese text in it is
        // reported as lacking.
        for (GridRow& row : CSVReader::SplitCsvGrid(ReadFile(kTables / "words" / (table + ".csv")).value_or("")))
            if (!row.Text(0).empty()) words[row.Text(0)] = row;
        words.erase("ZH");

        std::set<std::string> texts;
        std::vector<std::string> titles;
        CsvRecords records(*ReadFile(file.path()));
        while (records.Next()) {
            const auto& cells = records.Cells();
            // The titles are copied once, from the first record, because Next moves on to other
            // cells.
            if (titles.empty()) titles.assign(cells.begin(), cells.end());
            // Some tables have columns in simplified Chinese beside the others.
            for (size_t i = 0; i < cells.size(); ++i)
                if (IsChinese(cells[i]) && !(i < titles.size() && titles[i].ends_with("_CN"))) texts.emplace(cells[i]);
        }
        const bool hasSimplified = std::ranges::any_of(titles, [](const std::string& title) { return title.ends_with("_CN"); });
        for (const std::string& text : texts) {
            const auto found = words.find(text);
            if (found == words.end()) {
                ADD_FAILURE() << table << " lacks a translation of " << text;
                continue;
            }
            for (size_t language : {1, 2}) {
                // A table with _CN columns brings its own simplified texts, so its words need only
                // the English one.
                if (language == 1 && hasSimplified) continue;
                EXPECT_FALSE(found->second.Text(language).empty()) << table << ": " << text;
                EXPECT_EQ(Marks(found->second.Text(language)), Marks(text)) << table << ": " << text;
            }
        }
        // The other direction: words whose text has left the table are reported as well.
        for (const auto& [text, row] : words) EXPECT_TRUE(texts.contains(text)) << table << " no longer has the text " << text;
    }
}

// Whoever changes what a thing does has its sentence to change as well, in each language.
TEST(TableWords, TellTheFiguresOfTheirRow) {
    struct Sentence {
        const char *Table, *Text, *Figures;
    };
    for (const auto& [table, text, figures] : {
             Sentence{"HomeItem", "EffectInfo", "EffectValue"},
             Sentence{"Talent", "TalentEffectInfo", R"(EffectValue\d)"},
             Sentence{"Item", "EffectDescription", R"(EffectValue\d)"},
             Sentence{"Book", "EffectText", R"(Value\d)"},
             Sentence{"GeneralAction", "RequirementText", "Value"},
             Sentence{"WorkHard", "RequirementText", "Value"},
         }) {
        for (const LanguageE language : {LanguageE::ZH, LanguageE::CN, LanguageE::EN}) {
            CsvRecords records(ReadTable(kTables, table, language));
            ASSERT_TRUE(records.Next());
            const std::vector<std::string> titles(records.Cells().begin(), records.Cells().end());
            while (records.Next()) {
                std::set<std::string> told, held;
                // A record may have fewer or more cells than there are titles, so only the columns
                // that both have are read.
                for (size_t i = 0; i < std::min(titles.size(), records.Cells().size()); ++i) {
                    if (titles[i] == text) told = Numbers(records.Cells()[i]);
                    // The whole title has to match: EffectValue\d takes EffectValue1 but not
                    // EffectValue.
                    if (std::regex_match(titles[i], std::regex(figures))) held.merge(Numbers(records.Cells()[i]));
                }
                if (held.contains("9901") || held.contains("9902")) continue;  // a battle status, which holds the figures itself
                // The figures in the sentence must all be held by the row, but the row may hold
                // more: told {20} passes with held {1, 20}, and told {25} fails. Both sets are
                // sorted, as includes requires. A sentence without figures passes.
                EXPECT_TRUE(std::ranges::includes(held, told))
                    << table << " " << records.Cells()[0] << " tells another figure than it holds";
            }
        }
    }
}

// A comma without quotes around its text would cut that text short.
TEST(TableWords, CommasStandInQuotes) {
    for (const auto& file : FilesOfWords()) {
        const TextGrid rows = CSVReader::SplitCsvGrid(*ReadFile(file));
        ASSERT_FALSE(rows.empty()) << file;
        // An unquoted comma splits one text into two cells and makes the row longer than the title
        // row. Shorter rows are allowed.
        for (const GridRow& row : rows) EXPECT_LE(row.Cells.size(), rows.front().Cells.size()) << file << ": " << row.Text(0);
    }
}

TEST(TableWords, ChineseHasPunctuationOfItsOwn) {
    for (const auto& file : FilesOfWords()) {
        const TextGrid rows = CSVReader::SplitCsvGrid(*ReadFile(file));
        for (size_t column = 0; column < rows.front().Cells.size(); ++column) {
            const std::string title = rows.front().Text(column);
            if (title != "ZH" && title != "CN") continue;
            for (const GridRow& row : rows) {
                const bool isItsOwnKey = rows.front().Text(0) == "KEY" && row.Text(column) == row.Text(0);  // as the system words it
                EXPECT_TRUE(isItsOwnKey || !HasNarrowPunctuation(row.Text(column))) << file << ": " << row.Text(column);
            }
        }
    }
}

TEST(TableWords, NamesToChooseFromAreEnglishInEnglish) {
    const PlayerNameDB names = LoadPlayerNames(kTables, LanguageE::EN);
    // With English chosen, the _CN lists hold the English names. The blank at the end belongs to
    // the entry, and the count of 1 also rules out a name that stands twice.
    EXPECT_EQ(std::ranges::count(names.Surnames_CN, "Au-yeung "), 1);
    EXPECT_EQ(std::ranges::count(names.MaleNames_CN, "Tai-yung"), 1);
    EXPECT_EQ(std::ranges::count(LoadPlayerNames(kTables).Surnames_CN, "欧阳"), 1);
}

TEST(TableWords, ChangeNothingButTexts) {
    const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / ("sorvane-words-" + std::to_string(::getpid()));
    // The second name has a comma and therefore stands between ¡ marks. In English, Books,
    // "plural" gains these marks because of its comma, while A needs none. An empty CN cell leaves
    // the Chinese text with its marks, and the third name, which has no row of words, stays in
    // every language.
    WriteFile(folder / "Book.csv", "BookID,Name\n1,書\n2,¡甲,乙¡\n3,舊\n");
    WriteFile(folder / "words/Book.csv", "ZH,CN,EN\n書,书,\"Books, \"\"plural\"\"\"\n\"甲,乙\",,A\n");
    EXPECT_EQ(ReadTable(folder, "Book", LanguageE::ZH), *ReadFile(folder / "Book.csv"));
    EXPECT_EQ(ReadTable(folder, "Book", LanguageE::CN), "BookID,Name\n1,书\n2,¡甲,乙¡\n3,舊\n");
    EXPECT_EQ(ReadTable(folder, "Book", LanguageE::EN), "BookID,Name\n1,¡Books, \"plural\"¡\n2,A\n3,舊\n");
    std::filesystem::remove_all(folder);
}

}  // namespace sorvane
