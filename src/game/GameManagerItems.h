#pragma once

#include <string>
#include <vector>

#include "game/GameManagerChapter.h"

namespace sorvane {

enum class ItemUsagePoint : int32_t;
enum class ItemUseValidityStatus : int32_t;
struct ItemData;
struct NetworkItem;
struct dbPlayerItem;

// The player's items, and their use.
class GameManagerItems {
public:
    static inline Ref<GameManagerItems> Instance;

    // How many the player has of an item.
    static int GetItemAmount(int itemID);
    void UseItemProbe(int itemID, int useCount, ItemUsagePoint usageMode, Done onItemUseSuccess);
    void UseItem(int itemID, int useAmount, Done onSuccess, Fail onFail);
    void OnUseStaminaRecoveryItem(int itemID, int useCount, Done onSuccess, Fail onFail);
    void ExpandCharacterSlot(Then<int> onSuccess, Fail onFail);
    void GetItemInventory(Then<const std::vector<dbPlayerItem>&> onSuccess, Fail onFail);
    // Whether some would be too many. Those that are still to come count too, and items that fit join them.
    static bool HasItemsReachMaxCount(const std::vector<NetworkItem>& items, std::vector<NetworkItem>& exceedCapItems,
                                      std::vector<NetworkItem>* toAddAmounts);
    void GenericItemToMailBoxReponse(const std::vector<NetworkItem>& mailItems, Done nextAction);
    void UISyncItemAmount(const std::vector<NetworkItem>& items);

    // --- nothing in the game calls these ---
    void ChangeCharacterNameByItem(int charID, const std::string& newName, Done onSuccess, Fail onFail);
    static ItemUseValidityStatus ProbeAccountItemUseValidity(const ItemData& itemData);
    // 0 when everything fits, 2 when nothing does, 1 between them.
    static int GetItemClaimInventoryStatus(const std::vector<NetworkItem>& items, std::vector<NetworkItem>& exceedCapItems);
};

}  // namespace sorvane
