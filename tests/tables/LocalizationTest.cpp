/*
 * Checks how texts are found by key and language, how values are filled into them, and how the
 * reader under the tables cuts rows into cells. The fixture hands Localization a loader over a map
 * in memory, so a test can swap a resource and load again, and it gathers the log lines for
 * comparison. Text asks the object directly, while the static Get and Format go to the current
 * object and need MakeCurrent first.
 */
#include "../Project.h"
#include "tables/Localization.h"

#include <gtest/gtest.h>

#include "foundation/Log.h"
#include "foundation/Settings.h"
#include "tables/ByteReader.h"

namespace sorvane {

namespace {

// A localisation over resources in memory, with the log lines that it wrote.
struct Fixture {
    // The loader looks into this map each time it is called, so a change made later shows at the
    // next load.
    std::map<std::string, std::string> resources;
    Settings settings;
    Localization texts{[this](const std::string& name) -> std::optional<std::string> {
                           auto at = resources.find(name);
                           return at == resources.end() ? std::nullopt : std::optional(at->second);
                       },
                       settings};
    std::vector<std::string> log;
    LogCapture capture{[this](LogLevel, std::string_view line) { log.emplace_back(line); }};

    // The table goes in after texts is built, so the tests count on Localization loading at first
    // use and not in its constructor. An empty argument leaves the resource out altogether.
    explicit Fixture(const std::string& table = "key,ZH,CN,EN\nPayDay,出糧,出粮,Pay day\nPlain,淨\n") {
        if (!table.empty()) resources["Localization"] = table;
    }
};

}  // namespace

TEST(ByteReader, CutsRowsIntoCells) {
    // A quote opens a quoted cell only at the start of that cell, so 5" wide keeps its mark. Blank
    // lines give no row, yet stay when they are inside quotes. Blanks around a cell are kept, and
    // a written \n becomes a real line break.
    const struct {
        const char* name;
        std::string text;
        std::vector<std::vector<std::string>> rows;
    } cases[] = {
        {"plain", "a,b c, d \n", {{"a", "b c", " d "}}},
        {"quoted comma and quotes", R"(k,"say ""hi"", you",x)", {{"k", "say \"hi\", you", "x"}}},
        {"quoted cell over lines", "k,\"one\ntwo\n\nfour\",x\nnext", {{"k", "one\ntwo\n\nfour", "x"}, {"next"}}},
        {"both line ends together", "k,\"one\r\ntwo\"\r\n\r\nnext\r\n", {{"k", "one\ntwo"}, {"next"}}},
        {"written line break", "k,one\\ntwo", {{"k", "one\ntwo"}}},
        {"comma at the end", "k,\n", {{"k", ""}}},
        {"quote at the end of a line", "k,\"\nnext", {{"k", ""}, {"next"}}},
        {"quote inside a cell", "k,5\" wide", {{"k", "5\" wide"}}},
        {"quote that never closes", "k,\"open\n", {{"k", "open"}}},
        {"nothing but blank lines", "\n\r\n", {}},
    };
    for (const auto& c : cases) {
        ByteReader reader(c.text);
        std::vector<std::vector<std::string>> rows;
        while (auto row = reader.ReadCSV()) rows.push_back(*row);
        EXPECT_EQ(rows, c.rows) << c.name;
    }
}

TEST(Localization, GivesTheTextOfTheLanguage) {
    Fixture f;
    f.texts.SetLanguage("EN");
    EXPECT_EQ(f.texts.Text("PayDay"), "Pay day");
    EXPECT_EQ(f.texts.Text("Plain"), "淨") << "an empty cell shows the first column";
    EXPECT_EQ(f.texts.Text("Nowhere"), "Nowhere");
    EXPECT_EQ(f.texts.Text(""), "");
    EXPECT_EQ(f.settings.GetString("Language"), "EN");
    EXPECT_TRUE(f.log.empty());
}

TEST(Localization, FallsBackToTheFirstColumn) {
    Fixture stored;
    stored.settings.Set("Language", "English");
    EXPECT_EQ(stored.texts.Text("PayDay"), "出糧");
    // Asked twice on purpose: the log below must hold the complaint about the language only once.
    EXPECT_EQ(stored.texts.Text("PayDay"), "出糧");
    EXPECT_EQ(stored.log, std::vector<std::string>{"Language not found: English"});

    Fixture first;
    EXPECT_EQ(first.texts.Language(), "ZH");
    EXPECT_EQ(first.texts.Text("PayDay"), "出糧");
}

TEST(Localization, KeepsItsTextsWhenALanguageIsUnknown) {
    Fixture f;
    f.texts.SetLanguage("EN");
    EXPECT_FALSE(f.texts.SetLanguage("FR"));
    EXPECT_EQ(f.texts.Text("PayDay"), "Pay day");
    EXPECT_EQ(f.settings.GetString("Language"), "EN");
}

TEST(Localization, StaysSafeWithoutItsResource) {
    Fixture f("");
    EXPECT_EQ(f.texts.Text("PayDay"), "");
    EXPECT_FALSE(f.texts.Reload());
    // Holds only while no Localization that another test made current is still in that role.
    EXPECT_EQ(Localization::Get("PayDay"), "") << "no current object";

    // A broken table is no list of single texts.
    Fixture broken("only one cell\nPayDay=broken\n");
    EXPECT_FALSE(broken.texts.LoadAndSelect("EN"));
    // A resource named after the language holds lines of key = text instead of columns. The blanks
    // around the equals sign go, and neither the comment nor the line without an equals sign stops
    // the load.
    broken.resources["EN"] = "// texts\nPayDay = Pay\\nday\nbroken\n";
    EXPECT_TRUE(broken.texts.LoadAndSelect("EN"));
    EXPECT_EQ(broken.texts.Text("PayDay"), "Pay\nday");
}

TEST(Localization, ChangesEveryTextAtOnce) {
    Fixture f;
    f.texts.SetLanguage("ZH");
    f.texts.MakeCurrent();
    std::vector<std::string> labels;
    // Captured by reference, because the number of the second listener is known only after the
    // first one has been added. The first listener then removes the second in the middle of the
    // round.
    int gone = 0;
    f.texts.AddListener([&] {
        labels.push_back(Localization::Get("PayDay"));
        f.texts.RemoveListener(gone);
    });
    gone = f.texts.AddListener([&] { ADD_FAILURE() << "a listener that was removed in the meantime is told"; });
    EXPECT_EQ(Localization::Get(SystemText::PayDay), "出糧");
    f.texts.SetLanguage("CN");
    // Choosing the same language again tells nobody, so labels holds one entry.
    f.texts.SetLanguage("CN");
    EXPECT_EQ(labels, std::vector<std::string>{"出粮"});
    EXPECT_EQ(Localization::Get(SystemText::PayDay), "出粮");
    EXPECT_EQ(Localization::Get(LocalizationKeys::PayDay), "出粮");
    EXPECT_EQ(Localization::Get(LocalizationKeys{310}), "出粮") << "by its number";
    EXPECT_EQ(Localization::Get(SystemText::Stat_StarMana), "Stat_StartMana");
}

TEST(Localization, ReloadsIntoWhatIsThere) {
    Fixture f;
    f.texts.SetLanguage("EN");
    // Loading again merges: PayDay takes new texts for EN and JP but keeps its ZH text, and Plain,
    // which has no row here, stays.
    f.resources["Localization"] = "key,EN,JP\nPayDay,Payday!,給料日\nNew,new,新\n";
    ASSERT_TRUE(f.texts.Reload());
    EXPECT_EQ(f.texts.Text("PayDay"), "Payday!");
    f.texts.SetLanguage("JP");
    EXPECT_EQ(f.texts.Text("PayDay"), "給料日");
    EXPECT_EQ(f.texts.Text("Plain"), "淨") << "a new language begins with the first one's texts";
    f.texts.SetLanguage("ZH");
    EXPECT_EQ(f.texts.Text("PayDay"), "出糧");
}

TEST(Localization, TakesTheLaterOfTwoRows) {
    // For a column that stands twice the first one counts, for a row the later one: uno and due
    // are passed over, and two replaces one.
    Fixture f("key,ZH,EN,EN\nA,一,one,uno\nA,二,two,due\n");
    f.texts.SetLanguage("EN");
    EXPECT_EQ(f.texts.Text("A"), "two");
    EXPECT_EQ(f.log,
              (std::vector<std::string>{"[Localization] Duplicate Language Index Key: <EN>", "Localization key 'A' is already present"}));
}

TEST(Localization, PutsSingleTextsOnTop) {
    Fixture f;
    f.texts.SetLanguage("EN");
    f.texts.Set("FR", "PayDay", "Jour de paie");
    f.texts.Set("Lone", "alone");
    f.texts.ReplaceKey("Plain", "over");
    EXPECT_EQ(f.texts.Text("Plain"), "over");
    // An empty replacement takes the earlier one away, so the text of the table shows again.
    f.texts.ReplaceKey("Plain", "");
    EXPECT_EQ(f.texts.Text("Plain"), "淨");
    EXPECT_EQ(f.texts.Text("Lone"), "alone");
    EXPECT_TRUE(f.texts.Has("Lone") && f.texts.Exists("Plain") && !f.texts.Has("Nowhere"));
    f.texts.SetLanguage("FR");
    EXPECT_EQ(f.texts.Text("PayDay"), "Jour de paie");
}

TEST(Localization, FillsPlaces) {
    // The number picks the form, counted from 1: 2 gives Feb. With day|days, 1 gives day, while 0,
    // 2 and 31 give the last form. Doubled braces stand for single ones.
    Fixture f("key,EN\nTwo,{1} before {0} {{x}}\nBad,{0\nFar,{2}\nDays,{0} {0:day|days}\nDate,{0:Jan|Feb|Mar} {1}\n");
    f.texts.MakeCurrent();
    EXPECT_EQ(Localization::Format("Two", {"a", "b"}), "b before a {x}");
    for (const auto& [count, text] : {std::pair{"0", "0 days"}, {"1", "1 day"}, {"2", "2 days"}, {"31", "31 days"}})
        EXPECT_EQ(Localization::Format("Days", {count}), text);
    EXPECT_EQ(Localization::Format("Date", {"2", "14"}), "Feb 14");
    // A text that cannot be filled gives its key back and logs how many values came with it; Far
    // asks for a third value and gets two.
    EXPECT_EQ(Localization::Format("Bad", {"a"}), "Bad");
    EXPECT_EQ(Localization::Format("Far", {"a", "b"}), "Far");
    EXPECT_EQ(f.log, (std::vector<std::string>{"string.Format(1): Bad", "string.Format(2): Far"}));
}

TEST(Localization, ShipsOnlyItsOwnResources) {
    Localization::Loader load = Localization::ResourcesIn(InProject("content/text"));
    EXPECT_FALSE(load("../../CMakeLists.txt"));
    EXPECT_FALSE(load("Localization.csv"));
}

}  // namespace sorvane
