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
    static int GetItemAmount(int ItemID);
    void UseItemProbe(int ItemID, int UseCount, ItemUsagePoint UsageMode, Done OnItemUseSuccess);
    void UseItem(int ItemID, int UseAmount, Done OnSuccess, Fail OnFail);
    void OnUseStaminaRecoveryItem(int ItemID, int UseCount, Done OnSuccess, Fail OnFail);
    void ExpandCharacterSlot(Then<int> OnSuccess, Fail OnFail);
    void GetItemInventory(Then<const std::vector<dbPlayerItem>&> OnSuccess, Fail OnFail);
    // Whether some would be too many. Those that are still to come count too, and items that fit join them.
    static bool HasItemsReachMaxCount(const std::vector<NetworkItem>& items, std::vector<NetworkItem>& exceedCapItems,
                                      std::vector<NetworkItem>* ToAddAmounts);
    void GenericItemToMailBoxReponse(const std::vector<NetworkItem>& mailItems, Done NextAction);
    void UISyncItemAmount(const std::vector<NetworkItem>& items);

    // --- nothing in the game calls these ---
    void ChangeCharacterNameByItem(int CharID, const std::string& NewName, Done OnSuccess, Fail OnFail);
    static ItemUseValidityStatus ProbeAccountItemUseValidity(const ItemData& itemData);
    // 0 when everything fits, 2 when nothing does, 1 between them.
    static int GetItemClaimInventoryStatus(const std::vector<NetworkItem>& items, std::vector<NetworkItem>& ExceedCapItems);
};

}  // namespace sorvane
