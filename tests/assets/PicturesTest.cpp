// Whatever a game table, an enumeration or the store names by its number has its picture.

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <set>
#include <tuple>

#include "../Project.h"
#include "assets/SpriteIds.h"
#include "foundation/Files.h"
#include "foundation/NumberText.h"
#include "foundation/Utf8.h"
#include "server/records/SectRecords.h"
#include "tables/CsvRecords.h"

namespace sorvane {
namespace {

namespace fs = std::filesystem;
// Built when the program starts, before any test runs.
const fs::path kContent = InProject("content");

// Paths below content/ without ending, as pictures are found: in any letter case.
std::set<std::string> Pictures() {
    // Holds entries such as "pictures/itemicons/405": relative to content/, with forward slashes
    // on each platform and without the ending, so a png and a jpg count alike.
    std::set<std::string> pictures;
    for (const char* folder : {"pictures", "bundles"})
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(kContent / folder))
            if (entry.is_regular_file())
                pictures.insert(LowerCase(fs::relative(entry.path(), kContent).replace_extension().generic_string()));
    return pictures;
}

// The numbers above 0 in a column. Of the events only the main rows count.
std::set<std::string> Column(const std::string& table, std::string_view title) {
    CsvRecords records(ReadFile(kContent / "tables" / (table + ".csv")).value());
    // The first row holds the titles. Each further call moves on by a row, and the reference to
    // the cells below is read again for each of them.
    records.Next();
    const std::vector<std::string_view>& cells = records.Cells();
    // A title that isn't found gives the number of cells, one past the last.
    const size_t column = std::find(cells.begin(), cells.end(), title) - cells.begin();
    // This reports a missing column but doesn't stop. The loop therefore checks the index again,
    // which also skips rows that are too short. Text that is no number counts as 0 and is left
    // out.
    EXPECT_LT(column, cells.size()) << table << " has no column " << title;
    std::set<std::string> ids;
    while (records.Next())
        if (column < cells.size() && ParseInt(cells[column]).value_or(0) > 0 && (table != "Event" || cells[1] == "0"))
            ids.emplace(cells[column]);
    // A set, so a picture that many rows share is looked up once.
    return ids;
}

TEST(Pictures, NoNumberLacksIts) {
    const std::set<std::string> pictures = Pictures();
    // Gathers what is missing, one path a line, so a single run names all of it rather than the
    // first.
    std::string missing;
    // The path is lowered like the entries of the set, so PlaceHolder and Placeholder in the lists
    // below mean the same folder.
    const auto expect = [&](const std::string& path) {
        if (!pictures.contains(LowerCase(path))) missing += path + "\n";
    };

    // The number is put straight after the last column. Most entries there end in a slash, but
    // "Test" doesn't: number 3 gives the file Test3. A table stands here once for each folder that
    // needs its pictures.
    const struct {
        const char *Table, *Column, *Folder;
    } columns[] = {
        {"Item", "SpriteID", "pictures/ItemIcons/"},
        {"Talent", "SpriteID", "pictures/TalentIcons/"},
        {"BattleStatus", "SpriteID", "pictures/BattleStatusIcons/"},
        {"CharStatus", "SpriteID", "pictures/BattleStatusIcons/"},
        {"WorkHard", "SpriteID", "pictures/ActionIcon/"},
        {"GeneralAction", "SpriteID", "pictures/ActionIcon/"},
        {"Book", "SpriteID", "pictures/PlaceHolder/TempResources/Test"},
        {"HomeItem", "SpriteID", "pictures/PlaceHolder/TempResources/Test"},
        {"Region", "SpriteID", "pictures/RegionIcons/"},
        {"SlideSequence", "SpriteID", "pictures/Placeholder/TutorialImages/"},
        {"SpecialStrike", "SStrikeID", "pictures/SkillName/"},
        {"SpecialStrike", "SStrikeID", "pictures/CN/SkillName/"},
        {"SpecialStrike", "SStrikeID", "pictures/EN/SkillName/"},
        {"SpecialStrike", "SpriteID", "bundles/combatskillicon/"},
        {"FoundationTech", "SpriteID", "bundles/combatskillicon/"},
        {"InnerStrength", "SpriteID", "bundles/combatskillicon/"},
        {"Company", "BGImageID", "bundles/bgimages_office/"},
        {"BattleGround", "SpriteID", "bundles/bgimages_battle/"},
        {"Event", "Image", "bundles/eventimages/"},
        {"Ending", "ImageID", "bundles/endingimages/"},
    };
    // A table that can't be matched to its column yields an empty set and so adds nothing to the
    // missing paths; the check in Column reports it.
    for (const auto& [table, column, folder] : columns)
        for (const std::string& id : Column(table, column)) expect(folder + id);

    // Each character of the player begins with three pages of a comic, and somebody without a story with five.
    for (const std::string& id : Column("CharTemplate", "SpriteID"))
        for (const char* page : {"1", "2", "3"}) expect("bundles/comicslides/" + id + page);
    // Pages are named by the character's number with the page behind it: 1001 and page 2 give
    // 10012. These five are written out because their pages go up to 5.
    for (const char* id : {"10001", "10002", "10003", "10004", "10005"}) expect(std::string("bundles/comicslides/") + id);
    for (const char* level : {"11", "12", "13", "14", "15"}) expect(std::string("bundles/bgimages_home/") + level);

    // What stands in for others.
    for (const char* path : {"BattleStatusIcons/10", "ItemIcons/405", "ActionIcon/1111", "GachaIcons/100000",
                             "PlaceHolder/TempResources/Test3", "PlaceHolder/TempResources/Test4"})
        expect(std::string("pictures/") + path);

    // Departments are found by their number, and the member with value 0 needs no picture.
    for (const EnumNames::Entry& member : NamesOf(GuildDepartmentID{}).Entries())
        if (member.Value) expect("pictures/GuildMode/Departments/" + std::to_string(member.Value));
    // Here the picture bears the member's name instead of its number, and a member with value 0
    // needs one too.
    for (const EnumNames::Entry& member : NamesOf(BattleUIImage{}).Entries()) expect("pictures/BattleUI/" + member.Name);
    for (const char* end : {"Win", "Lose"})
        for (const char* language : {"CN", "EN"}) expect(std::string("pictures/") + language + "/BattleUI/Battle" + end + "_Text");
    // Five marks with five grades each, so 25 pictures such as mark_mood3.
    for (const char* mark : {"performance", "encounter", "mood", "spirit", "health"})
        for (const char* grade : {"1", "2", "3", "4", "5"}) expect(std::string("pictures/IndexIcons/mark_") + mark + grade);

    for (const auto& [file, key, folder] :
         {std::tuple{"Shop.json", "SHP_ID", "bundles/gamestoreicons/"}, {"Draws.json", "DDS_ID", "pictures/GachaIcons/"}}) {
        // The files are searched as plain text, not parsed. The quotes and the colon belong to the
        // mark, so a longer key that merely contains this one isn't taken for it.
        const std::string text = ReadFile(kContent / "server" / file).value(), mark = std::string("\"") + key + "\":";
        // Starts one further on each time, or it would find the same place for ever. The number is
        // read from just behind the colon: atoi skips blanks and stops at the first character that
        // is no digit, so "SHP_ID": 5, gives 5.
        for (size_t at = text.find(mark); at != text.npos; at = text.find(mark, at + 1))
            expect(folder + std::to_string(std::atoi(text.c_str() + at + mark.size())));
    }
    // Compared with an empty text so that a failure prints the whole list.
    EXPECT_EQ(missing, "");
}

}  // namespace
}  // namespace sorvane
