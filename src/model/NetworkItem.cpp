/*
 * Converts network items to and from compact text, and computes the item ids of character tickets
 * and chips. An item is a three-letter code followed by numbers, with '~' between id and amount;
 * lists join items with '|'. Text that can't be read becomes ErrorItem instead of stopping the
 * reading, so callers have to look at the items they get.
 */
#include "model/NetworkItem.h"

#include "foundation/NumberText.h"

namespace sorvane {

namespace {

constexpr int kTicketBase = 8'000'000;
constexpr int kChipBase = 20'000;

struct Code {
    NetworkItemEnum type;
    std::string_view text;
    bool isShort;  // written without an id
};

// The Error row must stay first, as ParseItemToString falls back to it. Each text must have three
// letters, because ParseItem compares exactly that many.
constexpr Code kCodes[] = {
    {NetworkItemEnum::Error, "err", false},
    {NetworkItemEnum::None, "non", false},
    {NetworkItemEnum::Coin, "con", true},
    {NetworkItemEnum::Gold, "gld", true},
    {NetworkItemEnum::FreeGold, "fgd", true},
    {NetworkItemEnum::CharacterUnlock, "chu", false},
    {NetworkItemEnum::Gacha_NPC, "npc", false},
    {NetworkItemEnum::CharacterSlot, "chs", false},
    {NetworkItemEnum::CharacterSaveSlot, "css", false},
    {NetworkItemEnum::TalentExchangePoint, "tep", false},
    {NetworkItemEnum::Item, "itm", false},
    {NetworkItemEnum::MonthCard, "mth", false},
    {NetworkItemEnum::Talent, "tln", false},
    {NetworkItemEnum::SectPoint, "spt", false},
    {NetworkItemEnum::Soul, "sol", true},
    {NetworkItemEnum::SectCoin, "scn", true},
    {NetworkItemEnum::Dollar, "dol", true},
};

}  // namespace

std::string NetworkItem::ToString() const { return NetworkItemFactory::ParseItemToString(*this); }

const TextForm& TextFormOf(const NetworkItem*) {
    static const TextForm form{
        [](const void* item) { return static_cast<const NetworkItem*>(item)->ToString(); },
        [](std::optional<std::string_view> text, void* item) {
            *static_cast<NetworkItem*>(item) = text ? NetworkItemFactory::ParseItem(*text) : NetworkItemFactory::ErrorItem;
            // Reports success even for absent or unreadable text; the failure shows only in the
            // item itself.
            return true;
        },
    };
    return form;
}

namespace NetworkItemFactory {

// Reads "itm101~5" as 5 of item 101 and "gld50" as 50 gold. The '~' decides which form it is, not
// the isShort of the code.
NetworkItem ParseItem(std::string_view text) {
    size_t mark = text.find('~');
    std::string_view head = text.substr(0, mark);
    if (head.size() < 3) return ErrorItem;
    // A bare code counts as number 0.
    std::optional<int> number = head.size() == 3 ? 0 : ParseInt(head.substr(3));
    if (!number) return ErrorItem;
    NetworkItem item;
    // An unknown code is no error here: the item keeps its default Type and the numbers are still
    // read.
    for (const Code& code : kCodes)
        if (code.text == head.substr(0, 3)) item.Type = code.type;
    if (mark == std::string_view::npos) {
        item.Amount = *number;
        return item;
    }
    std::string_view second = text.substr(mark + 1);
    // Anything after a second '~' is ignored.
    std::optional<int> amount = ParseInt(second.substr(0, second.find('~')));
    if (!amount) return ErrorItem;
    item.ID = *number;
    item.Amount = *amount;
    return item;
}

std::vector<NetworkItem> ParseNetworkStringToArray(std::string_view text) {
    std::vector<NetworkItem> items;
    while (!text.empty()) {
        size_t end = text.find('|');
        items.push_back(ParseItem(text.substr(0, end)));
        if (end == std::string_view::npos) break;
        text.remove_prefix(end + 1);
        // A closing '|' announces one more item, so "gld5|" gives the gold and an ErrorItem. Empty
        // text gives an empty list.
        if (text.empty()) items.push_back(ErrorItem);
    }
    return items;
}

std::string ParseItemToString(const NetworkItem& item) {
    const Code* found = &kCodes[0];  // kinds without a code are written as errors
    for (const Code& code : kCodes)
        if (code.type == item.Type) found = &code;
    std::string text(found->text);
    if (!found->isShort) text += ToText(item.ID) + "~";
    return text + ToText(item.Amount);
}

std::string ParseItemsToString(const std::vector<NetworkItem>& items) {
    std::string text;
    for (const NetworkItem& item : items) {
        if (!text.empty()) text += '|';
        text += ParseItemToString(item);
    }
    return text;
}

// Star 3 of character 12 gives 8030012. The character must stay below 10000, or it would run into
// the digits of the star.
int GetCharacterUnlockItemID(int character, int star) { return kTicketBase + star * 10'000 + character; }

// Undoes GetCharacterUnlockItemID: 8030012 leaves 30012, which splits into character 12 and star
// 3. Both outputs are set to 0 for an id outside the ticket range.
bool GetCharacterUnlockItemDetail(int itemID, int& character, int& star) {
    bool isTicket = itemID > kTicketBase && itemID < kTicketBase + 1'000'000;
    character = isTicket ? (itemID - kTicketBase) % 10'000 : 0;
    star = isTicket ? (itemID - kTicketBase) / 10'000 : 0;
    return isTicket;
}

// Both bounds are excluded, so chips run from 20001 to 29999, for characters 1 to 9999.
bool ISCharacterChip(int itemID) { return itemID > kChipBase && itemID < kChipBase + 10'000; }
int GetCharacterChipID(int character) { return character + kChipBase; }
// One chip per star from 1 to 4; other stars give none.
int GetCharacterUnlockItemExchangeToChipCount(int star) { return star >= 1 && star <= 4 ? star : 0; }

}  // namespace NetworkItemFactory

}  // namespace sorvane
