#pragma once

#include <string>
#include <vector>

#include "foundation/DateTime.h"
#include "foundation/OrderedMap.h"
#include "services/BannerDownloadManager.h"
#include "ui/UIControl.h"

namespace sorvane {

class ClipPlayer;
class Label;
class Sprite;
class UIElement;
class UIElementTimer;
enum class GameStorePage : int32_t;
enum class GuideTypeEnum : int32_t;
enum class RewardClaimStatus : int32_t;
enum class TalentType2 : int32_t;
struct ItemData;
struct NetworkItem;
struct Talent;
struct dbDrawSchedule;
struct dbShopData;
struct dbShopEvent;
struct dbShopRandomItemProportion;

// The store: packs and diamonds, draws and the random shop, the bag, and the collections of talents and characters. It
// asks the server for all that it shows whenever it opens. Its scene is loaded by the first who opens it.
class UIGameStore : public UIControl {
public:
    static inline Ref<UIGameStore> Instance;
    static constexpr int TributeRebateID = 1;        // the shop event above the packs
    static constexpr int TutorialGachaID = 2000001;  // the guide's draw, which has a tab of its own

    // ---- from elsewhere, whether or not the store is loaded ----
    static void StartGameStore(GameStorePage page);
    // The action runs once, when the page is there. Without one, one that was set before stays.
    static void GameStoreShortCut(GameStorePage page, Done OnStorePageLoaded = {});
    // Shows an entry of the page, as if the player had asked about it.
    static void GameStoreShortCutSelect(GameStorePage page, int ShopID);
    static bool IsStoreOpened();
    static void SetInventoryAlert(bool IsActive);
    static void UpdateGachaRedDot(bool IsFreeGachaReady);
    static void RefreshGameStorePage();
    // After a purchase or an upgrade of a character.
    static void RefreshCharListCheck();
    static void SelectCharTab(int charTemplateID);
    static void ScrollToDiamondSplitter();

    // Its end is that of the page: TopMenu calls it on the way back.
    void ExitGameStore();
    void RefreshTabControlTalentAlert();
    void SelectItem(int ItemID);
    // Every second: what is left of the month card.
    void UpdateMonthCardTimer();
    // Runs an action of an entry; that of id 0 where it has no such one.
    void SystemSelectShopItemTab(int ShopID, int ActionID);

    // ---- for the guide ----
    void SetOnGameStoreLoad(Done action) { onGameStorePageLoad_ = std::move(action); }
    void SetOnGachaPageLoad(Done action) { onRandomShopPageLoadAction_ = std::move(action); }
    UIElement& GetTabControl() const;
    UIElement& GetTutorialGachaTab() const;
    void ToggleTutorialGachaTab(bool ToggleOn);
    void RunTutorialGacha(UIElement& entry);

    // The step that a shop event shows: the first that can be claimed, or the next one, or the last when all are claimed.
    static int GetCurrentSubIndex(int progress, int LastClaimIndex, const std::vector<dbShopEvent>& ShopEventGroup);

    void OnSceneLoad() override;
    void Open() override {}
    void mShow() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override;
    void UpdateBGScreenSize(Vector2 ScreenArea) override;

private:
    using Tabs = OrderedMap<int, Ref<UIElement>>;
    enum Page { Tribute, RandomShop, Items, Talents, Characters };  // tabs and panels, from left to right

    // ---- opening and turning pages: UIGameStore.cpp ----
    void StartGameStore_Init(GameStorePage page);
    void LoadSchedule(GameStorePage page);
    void LoadProducts(GameStorePage page);
    void StartGameStore_Final(GameStorePage page);
    UIElement& PanelOf(Page page) const;
    bool IsPageShown(Page page) const;
    void SelectPage(Page page);
    void OnCloseCleanUp();
    void LoadImages(BannerDownloadManager::BannerFolder imageFolder);
    void ShowImage(BannerDownloadManager::BannerFolder imageFolder, int id, Sprite& picture);
    Ref<Sprite> GetTributeSpriteImage(UIElement& tab, const dbShopData& shopData);

    // ---- packs, diamonds and month cards: UIGameStoreTribute.cpp ----
    void InitTributePage();
    void StartGameStoreTributePage();
    Task ListShopItems(std::vector<dbShopData> shopDatas);
    void AddShopItem(const dbShopData& shopData);
    void AddPackageInfoAction(UIElement& tab);
    void StartPackInfoPanel(UIElement& ShopItemTab);
    void ClosePackageInfoPanel();
    void OnShopItemBuy(UIElement& entry);
    void BuyForMoney(const dbShopData& shopData);
    void BuyForDiamonds(const dbShopData& shopData);
    static bool IsPromoCodeEnable();
    void TogglePromoCode(bool isOn);

    // ---- the reward above a list: UIGameStoreMilestones.cpp ----
    void SetTributeMileStone();
    void ClaimMilestoneReward();
    void SetFieldGuideMileStone(Page page);
    void OnMileStoneClaim(Page page, int FGR_ID);
    void ShowMileStone(const std::string& title, int progress, int requirement, const char* slash);
    void SetRewardClaimButton(RewardClaimStatus status, const std::vector<NetworkItem>& rewards, Done OnClaim);

    // ---- draws: UIGameStoreGacha.cpp ----
    void SetupGachaTabs();
    void SetGachaTabTimer(UIElementTimer& GachaTab, const dbDrawSchedule& drawSchedule);
    void ToggleFreeTimerGachaTabLabel(UIElementTimer& tab, int UsageCount, bool ForceSet);
    void SetGachaTimerPanel(const std::string& ADSKey);
    void OnGachaTimerPanelUpdate(UIElementTimer& tab);
    void OnRegularGachaTabClicked(UIElement& entry);
    void OnAdsGachaClicked(UIElement& entry);
    void OnGachaWatchAdComplete(int GachaID, bool PayGold);

    // ---- the player's own offers: UIGameStoreRandomShop.cpp ----
    void InitRandomShop();
    void StartRandomShop();
    void ListRandomTalentSale();
    void SetRandomTalentTab(UIElement& tab, const dbShopRandomItemProportion& offer, const Talent& talent, bool isBought);
    void SetRandomItemTab(UIElement& tab, const dbShopRandomItemProportion& offer, const ItemData& item, bool isBought);
    void StartRandomItemDetail(const ItemData& item, int price, int offerIndex);
    void OnPurchaseRandomShop(int offerIndex);
    Task LayOutRandomShop();

    // ---- talents and characters: UIGameStoreCollections.cpp ----
    void InitTalentPage();
    void StartGameStoreTalentPage();
    Task ListTalents();
    void OnTalentTabClicked(UIElement& entry);
    void TalentFilter(TalentType2 viewType);
    void RefreshTalentTabDisplayToggle();
    void RefreshCharacterList();
    void OnCharTabClicked(UIElement& entry);

    Tabs shopItemTabs_, gachaTabs_, randomShopTabs_, talentTabs_, characterTabs_;
    std::vector<Ref<UIElement>> packageInfoItemTabs_;
    OrderedMap<int, Ref<Sprite>> tributeSprites_, gachaSprites_;
    Ref<UIElement> currentExpandedTalent_, currentExpandedRandomTalent_;
    TaskHandle shopList_, talentList_, randomShopLayout_;
    TalentType2 talentFilter_{};
    bool isGettingLink_ = false;
    Done onGameStorePageLoad_, onRandomShopPageLoadAction_;
};

}  // namespace sorvane
