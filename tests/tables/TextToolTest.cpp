/*
 * Runs the text tool on a small throwaway project and compares the lists and copies it writes with
 * exact texts. The two halves meet in files alone: a Gen call writes a list into the project's
 * root and returns the number of its rows, and a Set call reads such a list back and puts
 * translated copies under Translat, leaving the sources as they were. The tests of the second half
 * mostly write the list by hand, so they don't depend on the first.
 */
#include "tables/TextTool.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include "foundation/Files.h"
#include "foundation/Log.h"

namespace sorvane {

namespace {

// A small project in a folder of its own.
class TextTool : public testing::Test {
protected:
    // The process id keeps runs side by side out of each other's folder; removing the folder first
    // clears what a run that broke off may have left.
    TextTool() : root(std::filesystem::path(testing::TempDir()) / ("texttool-" + std::to_string(::getpid()))), tool(root) {
        std::filesystem::remove_all(root);
        WriteFile(root / "src/game/Shop.cpp",
                  "a = StringExtension::UTF8Decode(\"E4-BD-A0-2C-0A\");\n"
                  "b = \"作幣\" + \"abc\" + StringExtension::Base64Decode(\"aGk=\");\n");
        // Chinese text outside a source file, which the count of 1 in the regular list shows to be
        // passed over.
        WriteFile(root / "notes.txt", "\"作幣\"");
    }
    ~TextTool() override { std::filesystem::remove_all(root); }

    // Declared before the tool, since members are initialised in this order and the tool is built
    // from it.
    std::filesystem::path root;
    RegexTool tool;
    LogCapture quiet{[](LogLevel, std::string_view) {}};
};

}  // namespace

TEST_F(TextTool, ListsTextsOfSources) {
    EXPECT_EQ(tool.GenOutputCSV_UTF8(), 1);
    // E4 BD A0 is 你, 2C a comma and 0A a line feed. The last two become marks, as they would
    // otherwise split the row.
    EXPECT_EQ(ReadFile(root / "Utf8.txt"), "1,Shop.cpp,src/game/Shop.cpp,1,E4-BD-A0-2C-0A,你[Comma][NewLine],\n");
    EXPECT_EQ(tool.GenOutputCSV_B64(), 1);
    EXPECT_EQ(ReadFile(root / "B64.txt"), "1,Shop.cpp,src/game/Shop.cpp,2,aGk=,hi,\n");
    EXPECT_EQ(tool.GenOutputCsv_Regular(), 1);
    EXPECT_EQ(ReadFile(root / "TestChineseTextSearch.txt"), "1,Shop.cpp,src/game/Shop.cpp,2,\"作幣\",\"作幣\",\n");
}

TEST_F(TextTool, WritesTranslatedCopies) {
    WriteFile(root / "Utf8.txt",
              "0,NAME,PATH,LINE,ENCODED,DECODED,TRANSLATION\n"
              "1,Shop.cpp,src/game/Shop.cpp,1,E4-BD-A0-2C-0A,x,say [Quote]hi[Quote][Comma] \"you\"\\[NewLine]\n");
    tool.SetFromCSV_utf8();
    std::string copy = ReadFile(root / "Translat/src/game/Shop.cpp").value_or("");
    // Marks and plain characters alike end up as C++ escapes: [Quote] and a typed quote both give
    // \", the backslash is doubled and [NewLine] gives \n.
    EXPECT_EQ(copy.substr(0, copy.find('\n')), R"(a = "say \"hi\", \"you\"\\\n";)");
    EXPECT_TRUE(ReadFile(root / "src/game/Shop.cpp")->starts_with("a = StringExtension"));
}

TEST_F(TextTool, NamesTheListThatIsMissing) {
    try {
        tool.SetFromCSV_B64();
        FAIL();
    } catch (const std::runtime_error& error) {
        EXPECT_EQ(error.what(), "there is no list " + (root / "B64.txt").string());
    }
}

TEST_F(TextTool, LeavesUntranslatedTextsAlone) {
    tool.GenOutputCSV_B64();
    // The list just generated has an empty last cell, so there is nothing to put in and no folder
    // is made.
    tool.SetFromCSV_B64();
    EXPECT_FALSE(std::filesystem::exists(root / "Translat"));
}

// A list comes from outside.
TEST_F(TextTool, RefusesPathsOutOfTheProject) {
    for (const char* path : {"../other/a.cpp", "/etc/hosts", "src/../../a.cpp", "src/missing.cpp"}) {
        WriteFile(root / "B64.txt", std::string("1,a.cpp,") + path + ",1,aGk=,hi,hello\n");
        EXPECT_THROW(tool.SetFromCSV_B64(), std::runtime_error) << path;
    }
    WriteFile(root / "B64.txt", "1,a.cpp,too,short\n");
    EXPECT_THROW(tool.SetFromCSV_B64(), std::runtime_error);
    EXPECT_FALSE(std::filesystem::exists(root / "Translat"));
}

}  // namespace sorvane
