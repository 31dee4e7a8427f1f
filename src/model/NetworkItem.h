#pragma once

#include <compare>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Record.h"
#include "model/NetworkItemEnum.h"

namespace sorvane {

// An amount of something that the server grants, charges or offers. It travels as a short text:
// "gld100" is 100 gold, "itm104~5" five of item 104, "gld100|itm104~5" both.
struct NetworkItem {
    NetworkItemEnum Type = NetworkItemEnum::None;
    int ID = 0;
    int Amount = 0;

    bool IsNothing() const { return static_cast<int>(Type) <= 0; }
    bool HaveError() const { return Type == NetworkItemEnum::Error; }
    std::string ToString() const;

    auto operator<=>(const NetworkItem&) const = default;
};
const TextForm& TextFormOf(const NetworkItem*);

namespace NetworkItemFactory {

// What every unreadable text reads as.
inline constexpr NetworkItem ErrorItem{NetworkItemEnum::Error, INT32_MIN, 0};

NetworkItem ParseItem(std::string_view text);
std::vector<NetworkItem> ParseNetworkStringToArray(std::string_view text);
std::string ParseItemToString(const NetworkItem& item);
std::string ParseItemsToString(const std::vector<NetworkItem>& items);

// Character tickets are items whose id names the character and its star grade.
int GetCharacterUnlockItemID(int character, int star);
bool GetCharacterUnlockItemDetail(int itemID, int& character, int& star);
// Character chips, which the inventory hides.
bool ISCharacterChip(int itemID);
int GetCharacterChipID(int character);
int GetCharacterUnlockItemExchangeToChipCount(int star);

}  // namespace NetworkItemFactory

}  // namespace sorvane
