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

    // inventoryType is the tab: 1 for raising, 2 for battles, 3 for the account, others for all.
    void StartInventoryPanel(ItemUsagePoint itemMode, int inventoryType, InventoryPage inventoryPage);
    // Over the day's work, with what helps there.
    static void StartRaisingInventory();
    // Tickets that become characters, and nothing else.
    void ShowCharTicketInventory();
    void InitInventoryPanel(InventoryPage inventoryPage, bool isStartingPage);
    // Pages that hold a bag of their own lend it while they are there: Store/Bag.
    void SetMainPageInventory(UIElement& inventory);
    void SetGameStoreInventory(UIElement& inventory);

    void RefreshInventoryPanel();
    void UpdateInventoryCount(int itemID, int itemCount);
    void SelectItemBySystem(int itemID);
    // Tells every screen with a bag whether there is something new in it.
    static bool RefreshNewItemAlert(bool setTabControl);
    static bool IsItemValidInCurrentViewMode(ItemUsagePoint currentMode, const ItemData& itemData);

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
    void ForceQuit() override { ForceExitItemInventory(); }
    bool CanBeClosePage() override { return BackButtonReadyToClose(); }

private:
    // One thing in a list.
    struct Entry {
        int ItemID;
        int Count;  // 0 for what can be bought
    };
    UIElement& TabControls() const;
    UIElement& ItemDetail() const;
    bool IsInventoryShown() const;
    bool IsDetailShown() const;
    void OnTab(int tab, bool isTap);
    void RefreshInventoryList(ItemUsagePoint viewCategory, int selectedItem, bool charTicketOnly = false);
    void Fill(SceneObject& list, std::vector<Entry> entries);
    void SetupEntry(UIElement& tab, const Entry& entry);
    void RecycleItems();
    void Highlight(int itemID, bool isOn);
    void ItemSelected(int itemID);
    void StartItemDetailPanel(int itemID, int count);
    void ShowDetail(const std::string& name, const std::string& description, const std::string& effect, const std::string& type, int count);
    void LoadTicketCharItemDetail(int itemID, int count);
    void OnScroll();

    void BuyItem();
    void BuyItems(const ItemData& item, int count);
    void UseItem();
    void InvalidUsagePoint();
    void TicketCharBreakDown();

    Ref<UIElement> mainPageInventory_, gameStoreInventory_, inventory_;
    OrderedMap<int, Ref<UIElement>> itemTabs_;  // as far as they stand already
    std::vector<int> listedItems_;
    ItemUsagePoint itemMode_{}, currentCategory_{};
    bool isTicketsOnly_ = false;
    int currentItemID_ = -1;
    float scrollRectLastPos_ = 0;
    Done onInventoryLoad_;
};

}  // namespace sorvane
