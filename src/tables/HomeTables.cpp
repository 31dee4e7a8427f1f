/*
 * Reads the tables of books and of home items. A book is one row, read through ReadRows. A home
 * item spans several rows with the same id, so each row is read in up to two passes, one for the
 * item and one for a level, and the items grow in a map until the input ends.
 */
#include "model/BookData.h"
#include "model/HomeItemData.h"
#include "tables/TableReader.h"

namespace sorvane {

using namespace cell;

std::vector<BookData> CSVReader::ParseBookCSV(std::string input, const DroppedRowSink& dropped) {
    using R = BookData;
    // IsUnique is true for the number 1 alone; 0 and 2 both give false. The entries at 11 and 13
    // both fill the one Rewards field.
    static constexpr Column<R> BookColumn[] = {
        {0, "BookID", Int<&R::BookID>},
        {1, "SpriteID", Int<&R::SpriteID>},
        {2, "BookName", Text<&R::BookName>},
        {3, "BookType", Int<&R::BookType>},
        {4, "StarGrade", Int<&R::StarGrade>},
        {5, "EncounterRate", Int<&R::EncounterRate>},
        {6, "IsUnique", [](TableReader& in, int column, R& book) { book.IsUnique = in.Int(column) == 1; }},
        {7, "Cost", Int<&R::Cost>},
        {8, "EffectText", Text<&R::Effect>},
        {9, "Description", Text<&R::Description>},
        {10, "SortOrder", Int<&R::SortOrder>},
        {11, "Reward1", Reward<&R::Rewards>},
        {13, "Reward2", Reward<&R::Rewards>},
    };
    return ReadRows(std::move(input), BookColumn, {}, dropped);
}

// The first record of an id defines the item and its level 1; each further one adds a level.
std::vector<HomeItemData> CSVReader::ParseHomeItemsCSV(std::string input, const DroppedRowSink& dropped) {
    // These columns are read only while the id is not in the map yet, so later rows cannot change
    // the item's type or sprite.
    static constexpr Column<HomeItemData> itemColumns[] = {
        {0, "", Int<&HomeItemData::HomeItemID>},
        {1, "", Int<&HomeItemData::SpriteID>},
        {2, "", Int<&HomeItemData::Type>},
    };
    using L = HomeItemLevel;
    // Column 1 serves twice: in the first row it is the sprite of the item, and in each row it may
    // also be the sprite of the level.
    static constexpr Column<L> levelColumns[] = {
        {1, "", OptionalInt<&L::SpriteID>},
        {4, "", Text<&L::LevelName>},
        {5, "", OptionalInt<&L::ItemCost>},
        {6, "", OptionalInt<&L::MonthlyPaymentID>},
        {7, "",
         [](TableReader& in, int column, L& level) {
             if (!ParseCharReward(in, column, level.HomeItemEffect) && in.IsSound()) in.Skip("The effect needs a type and one value");
         }},
        {9, "", Text<&L::EffectInfo>},
        {10, "", Text<&L::StoryInfo>},
    };
    OrderedMap<int, HomeItemData> items;
    TableReader in(std::move(input), {"Error [{0}:{1}]: ", "[{0}]: "}, dropped);
    while (in.Next()) {
        HomeItemData item;
        HomeItemLevel level;
        std::optional<int> id = in.TryInt(0);
        HomeItemData* known = id ? Find(items, *id) : nullptr;
        if (!known && !ReadColumns(in, itemColumns, item)) continue;
        // The level is read before the item enters the map. A first row with a bad level therefore
        // leaves no item without levels behind.
        if (!ReadColumns(in, levelColumns, level)) continue;
        if (!known) {
            // The item takes the name of its first level as category name, which must be copied
            // before the level is moved away below.
            item.HomeItemCategoryName = level.LevelName;
            known = &(items[*id] = std::move(item));
        }
        // A level sprite of 0 stands for none. With an item sprite of 40, a level read as 0 gets
        // 40, while one read as 41 keeps its own.
        if (level.SpriteID == 0) level.SpriteID = known->SpriteID;
        known->LevelData.push_back(std::move(level));
    }
    return TakeRows(items);
}

}  // namespace sorvane
