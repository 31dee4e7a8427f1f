/*
 * Builds item records from two kinds of source: CSV text through a column list, and an already
 * split grid through ReadItem. Both ways end in AddEffect, which sorts an effect into one of three
 * reward lists by the size of its type number. They differ in strictness and in reach: the CSV way
 * reports to the sink it is given and reads an expiration, while the grid way drops rows silently
 * and reads none.
 */
#include "foundation/StringExtension.h"
#include "model/ItemData.h"
#include "tables/TableReader.h"
#include "tables/TextGrid.h"

namespace sorvane {

using namespace cell;

namespace {

// The type of an effect says by its size what the effect is for.
bool IsForBattles(int type) { return type > 8'999'999; }
// The three ranges do not overlap: 999,999 is for characters, 1,000,000 and 8,999,999 are for
// accounts, and 9,000,000 is for battles.
bool IsForAccounts(int type) { return type > 999'999 && !IsForBattles(type); }

// Only character rewards keep value2; for the other two lists it is dropped.
void AddEffect(ItemData& item, int type, int value, int value2) {
    if (IsForBattles(type))
        item.BattleRewards.push_back({static_cast<BattleItemType>(type), value});
    else if (IsForAccounts(type))
        item.AccountRewards.push_back({static_cast<AccountRewardType>(type), value});
    else
        item.CharRewards.push_back({static_cast<GameRewardType>(type), value, value2});
}

// The pair is parsed into a temporary list first, because its type may turn out to belong to
// another enum than GameRewardType. Reading effect[0] relies on ParseCharReward leaving an entry
// whenever it returns true. When it returns false the item gains no effect.
void Effect(TableReader& in, int column, ItemData& item) {
    std::vector<CharReward> effect;
    if (ParseCharReward(in, column, effect)) AddEffect(item, static_cast<int>(effect[0].Type), effect[0].Value, effect[0].Value2);
}

// A date and time, or a number of days from the day the item was got.
void Expiration(TableReader& in, int column, ItemData& item) {
    std::string_view text = in.Text(column);
    // A default DateTime means that the text was no date. Only then is it tried as a number, so
    // "30" becomes 30 days. A text that is neither leaves the expiration fields as they were.
    if (DateTime moment = StringExtension::ToDateTime(text); moment != DateTime{}) {
        item.ItemExpirationType = ItemData::ExpirationType::ServerDateTime;
        item.ExpireDateTime = moment;
    } else if (std::optional<int> days = ParseInt(text)) {
        item.ItemExpirationType = ItemData::ExpirationType::DaySinceAcquisition;
        item.ExpirationDay = *days;
    }
}

}  // namespace

std::vector<ItemData> CSVReader::ParseItemCSV(std::string input, const DroppedRowSink& dropped) {
    using R = ItemData;
    // Each Effect entry names the column of the type, so 11 and 13 have no entries of their own.
    // MaxUsePerChar falls back to -1, as it does in ReadItem.
    static constexpr Column<R> ItemColumn[] = {
        {0, "ItemID", Int<&R::ItemID>},
        {1, "SpriteID", FilteredInt<&R::SpriteID>},
        {2, "ItemTypeEnum", Int<&R::Type>},
        {3, "ItemName", Text<&R::ItemName>},
        {4, "DiamondPrice", OptionalInt<&R::DiamondPrice>},
        {5, "MaxCount", Int<&R::MaxCount>},
        {6, "MaxUsePerChar", OptionalInt<&R::MaxUsePerChar, -1>},
        {7, "UsagePoint", Int<&R::Usage>},
        {8, "ItemDescription", Text<&R::ItemDescription>},
        {9, "EffectDescription", Text<&R::EffectDescription>},
        {10, "EffectType1", Effect},
        {12, "EffectType2", Effect},
        {14, "ExpirationDate", Expiration},
    };
    return ReadRows(std::move(input), ItemColumn, {"Error[{0}:{1}] {2}: "}, dropped);
}

namespace {

// The enum asked must be the one AddEffect casts to for the same range, so both rest on the same
// two size tests.
bool IsDefinedEffect(int type) {
    if (IsForBattles(type)) return IsDefined(static_cast<BattleItemType>(type));
    if (IsForAccounts(type)) return IsDefined(static_cast<AccountRewardType>(type));
    return IsDefined(static_cast<GameRewardType>(type));
}

std::optional<ItemData> ReadItem(const GridRow& row) {
    auto id = row.Int(0), sprite = row.Int(1), price = row.Int(4), maxCount = row.Int(5);
    auto type = row.Member<ItemData::ItemType>(2);
    auto usage = row.Member<ItemUsagePoint>(7);
    // All six must be present, the price too, although the CSV way treats that one as optional.
    if (!id || !sprite || !type || !price || !maxCount || !usage) return std::nullopt;
    ItemData item;
    item.ItemID = *id;
    item.SpriteID = *sprite;
    item.Type = *type;
    item.ItemName = row.Text(3);
    item.DiamondPrice = *price;
    item.MaxCount = *maxCount;
    item.MaxUsePerChar = row.Int(6).value_or(-1);
    item.Usage = *usage;
    item.ItemDescription = row.Text(8);
    item.EffectDescription = row.Text(9);
    // A first effect without a value gives up the item, a second one only itself.
    if (row.Int(10) && !row.Int(11)) return std::nullopt;
    for (size_t column : {10, 12}) {
        auto effect = row.Int(column), value = row.Int(column + 1);
        // An effect needs a type, a value and a member of the matching enum. If one is lacking,
        // the effect is left out and the item stays. The grid gives no second value, hence the 0.
        if (effect && value && IsDefinedEffect(*effect)) AddEffect(item, *effect, *value, 0);
    }
    return item;
}

}  // namespace

std::vector<ItemData> CSVReader::ParseItemGrid(const TextGrid& grid) {
    std::vector<ItemData> items;
    for (const GridRow& row : grid)
        if (std::optional<ItemData> item = ReadItem(row)) items.push_back(std::move(*item));
    return items;
}

}  // namespace sorvane
