#pragma once

#include <string>
#include <vector>

#include "foundation/OrderedMap.h"
#include "ui/UIControl.h"

namespace sorvane {

class Button;
class UIElement;
enum class ItemUsagePoint : int32_t;
struct ItemData;

// The bag: what the player owns, and what can be bought. The start menu and the store hold it as a page of theirs; office,
// home, map and battle open it over themselves. Where it was opened from decides what can be used.
class UIItemInventory : public UIControl {
public:
    static inline Ref<UIItemInventory> Instance;
    SORVANE_NESTED_ENUM(InventoryPage, StartMenu = 0, CharacterMode = 1, GameStore = 2)

    // InventoryType is the tab: 1 for raising, 2 for battles, 3 for the account, others for all.
    void StartInventoryPanel(ItemUsagePoint itemMode, int InventoryType, InventoryPage inventoryPage);
    // Tickets that become characters, and nothing else.
    void ShowCharTicketInventory();
    void InitInventoryPanel(InventoryPage inventoryPage, bool IsStartingPage);
    // The pages that hold a bag of their own lend it while they are there.
    void SetMainPageInventory(UIElement& inventory);
    void SetGameStoreInventory(UIElement& inventory);

    void RefreshInventoryPanel();
    void UpdateInventoryCount(int ItemID, int ItemCount);
    void SelectItemBySystem(int ItemID);
    // Tells every screen with a bag whether there is something new in it.
    static bool RefreshNewItemAlert(bool SetTabControl);
    static bool IsItemValidInCurrentViewMode(ItemUsagePoint CurrentMode, const ItemData& itemData);

    void ExitItemInventory(bool isTap = false);
    void ForceExitItemInventory();
    void CloseItemDetailPanel();
    // Closes the detail first, where one is open.
    bool BackButtonReadyToClose();

    // ---- for the guide ----
    void SetOnInventoryLoadAction(Done action) { onInventoryLoad_ = std::move(action); }
    Ref<UIElement> GetTutorialItem() const;
    Button& GetUseItemButton() const;
    void TutorialClosePanel();

    void OnSceneLoad() override;
    void Open() override {}
    void mShow() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override { return BackButtonReadyToClose(); }

private:
    UIElement& Inventory() const { return *inventory_; }
    UIElement& TabControls() const;
    UIElement& ItemDetail() const;
    bool IsInventoryShown() const;
    void SelectTab(int tab);
    void ShowCategory(int tab);
    void RefreshInventoryList(ItemUsagePoint ViewCategory, int SelectedItem, bool CharTicketOnly = false);
    Task ListItems(std::vector<std::function<void()>> entries);
    Task LayOut();
    UIElement& AddEntry(int ItemID, bool isOwned);
    void RecycleItems();
    void ItemSelected(UIElement* entry);
    void StartItemDetailPanel(int ItemID, int count);
    void LoadTicketCharItemDetail(int ItemID, int count);
    void OnScroll();

    void BuyItem();
    void UseItem();
    void InvalidUsagePoint();
    void TicketCharBreakDown();

    Ref<UIElement> mainPageInventory_, gameStoreInventory_, inventory_;
    OrderedMap<int, Ref<UIElement>> itemTabs_;
    ItemUsagePoint itemMode_{}, currentCategory_{};
    int currentItemID_ = -1;
    float scrollRectLastPos_ = 0;
    TaskHandle layout_;
    Done onInventoryLoad_;
};

}  // namespace sorvane
