#pragma once

#include <string>
#include <vector>

#include "foundation/OrderedMap.h"
#include "services/BannerDownloadManager.h"
#include "ui/UIControl.h"

namespace sorvane {

class Sprite;
class UIElement;
class UIElementTimer;
enum class GameStorePage : int32_t;
enum class RewardClaimStatus : int32_t;
enum class TalentType2 : int32_t;
enum class UIPrefabType : int32_t;
struct ItemData;
struct NetworkItem;
struct Talent;
struct dbDrawSchedule;
struct dbShopData;
struct dbShopEvent;
struct dbShopRandomItemProportion;

// The store: packs and diamonds, draws and the player's own offers, the bag, and the collections of talents and
// characters. It asks the server for all that it shows whenever it opens. Who opens it first loads its scene.
class UIGameStore : public UIControl {
public:
    static inline Ref<UIGameStore> Instance;
    static constexpr int TributeRebateID = 1;  // the shop event above the packs

    // ---- from elsewhere, whether or not the store is loaded ----
    static void StartGameStore(GameStorePage page) { GameStoreShortCut(page); }
    // The action runs once, when the page is there. Without one, one that was set before stays.
    static void GameStoreShortCut(GameStorePage page, Done onStorePageLoaded = {});
    // Shows a product, as if the player had asked about it.
    static void GameStoreShortCutSelect(GameStorePage page, int shopID);
    static bool IsStoreOpened() { return Instance && Instance->IsPanelShown(); }
    static void SetInventoryAlert(bool isActive);
    static void UpdateGachaRedDot(bool isFreeGachaReady);
    static void RefreshGameStorePage();
    // After a purchase or an upgrade of a character.
    static void RefreshCharListCheck();
    static void SelectCharTab(int charTemplateID);
    static void ScrollToDiamondSplitter();

    void RefreshTabControlTalentAlert();
    void SelectItem(int itemID);
    // Every second: what is left of the month card.
    void UpdateMonthCardTimer();
    // Runs an action of a product's tab; that of id 0 where it has no such one.
    void SystemSelectShopItemTab(int shopID, int actionID);

    // ---- for the guide ----
    void SetOnGameStoreLoad(Done action) { onGameStorePageLoad_ = std::move(action); }
    void SetOnGachaPageLoad(Done action) { onRandomShopPageLoadAction_ = std::move(action); }
    UIElement& GetTabControl() const;
    UIElement& GetTutorialGachaTab() const;
    void ToggleTutorialGachaTab(bool toggleOn);
    void RunTutorialGacha(UIElement& entry);

    // The step that a shop event shows: the first that can be claimed, or the next one, or the last when all are claimed.
    static int GetCurrentSubIndex(int progress, int lastClaimIndex, const std::vector<dbShopEvent>& shopEventGroup);

    void OnSceneLoad() override;
    void Open() override { ShowPanel(true); }
    void mShow() override { ShowPanel(true); }
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override;

private:
    using Tabs = OrderedMap<int, Ref<UIElement>>;
    enum Page { Tribute, RandomShop, Items, Talents, Characters };  // tabs and panels, from left to right
    static constexpr int kPages = 5;

    // ---- opening and turning pages: UIGameStore.cpp ----
    void StartGameStore_Init(GameStorePage page);
    void LoadShopData(GameStorePage page);
    void LoadProducts(GameStorePage page);
    void StartGameStore_Final(GameStorePage page);
    UIElement& PanelOf(Page page) const;
    bool IsPageShown(Page page) const;
    void SelectPage(Page page);
    void RecycleTabs();
    UIElement& AddTab(Tabs& tabs, int id, UIPrefabType type, SceneObject& parent);
    void LoadImages(BannerDownloadManager::BannerFolder imageFolder);

    // ---- packs, diamonds and month cards: UIGameStoreTribute.cpp ----
    void InitTributePage();
    void StartGameStoreTributePage();
    void AddShopItem(const dbShopData& shopData);
    void AddPackage(const dbShopData& shopData, bool isTimeLimited);
    void ShowPackSplitter();
    void StartPackInfoPanel(UIElement& shopItemTab, const dbShopData& shopData);
    void ClosePackageInfoPanel();
    void OnShopItemBuy(const dbShopData& shopData);
    void BuyForMoney(const dbShopData& shopData);
    void OnBought();
    void TogglePromoCode(bool isOn);

    // ---- the reward above a list: UIGameStoreMilestones.cpp ----
    void SetTributeMileStone();
    void SetFieldGuideMileStone(Page page);
    void ShowMileStone(const std::string& title, int progress, int requirement, const char* slash);
    void SetRewardClaimButton(RewardClaimStatus status, const std::vector<NetworkItem>& rewards, Done onClaim);

    // ---- draws: UIGameStoreGacha.cpp ----
    void InitGacha();
    void SetupGachaTabs();
    void SetGachaTabTimer(UIElementTimer& gachaTab);
    void ToggleFreeTimerGachaTabLabel(UIElementTimer& tab, int usageCount, bool forceSet);
    void OnGachaTimerPanelUpdate(UIElementTimer& panel);
    void OnRegularGachaTabClicked(int gachaID);
    void OnAdsGachaClicked(int gachaID);

    // ---- the player's own offers: UIGameStoreRandomShop.cpp ----
    void InitRandomShop();
    void StartRandomShop();
    void ListRandomTalentSale();
    void SetRandomTalentTab(UIElement& tab, const dbShopRandomItemProportion& offer, const Talent& talent, bool isBought);
    void SetRandomItemTab(UIElement& tab, const dbShopRandomItemProportion& offer, const ItemData& item, bool isBought);
    void StartRandomItemDetail(const ItemData& item, int price, int offerIndex);
    void OnPurchaseRandomShop(int offerIndex);

    // ---- talents and characters: UIGameStoreCollections.cpp ----
    void InitTalentPage();
    void ListTalents(TalentType2 viewType);
    void OnTalentTabClicked(UIElement& entry);
    void RefreshCharacterList();
    void OnCharTabClicked(int charTemplateID);

    Tabs shopItemTabs_, gachaTabs_, randomShopTabs_;  // by SHP_ID, by DDS_ID, by the place of the offer
    std::vector<Ref<UIElement>> packageInfoItemTabs_;
    Ref<UIElement> currentExpandedTalent_, currentExpandedRandomTalent_;
    Done onGameStorePageLoad_, onRandomShopPageLoadAction_;
};

}  // namespace sorvane
