/*
 * Opens the store, switches between its five pages and closes it again. Opening is a chain of
 * callbacks: the phone's store plugin, then the draw schedule and the shop list, then the product
 * data, and last StartGameStore_Final, which picks the page and runs the waiting load action.
 * Failures of the phone's store can be passed over, while a failure of the game's own data stops
 * the chain. The item tabs come from a pool and are kept by ID in three maps, which SelectPage and
 * ForceQuit empty through RecycleTabs.
 */
#include "screens/store/UIGameStore.h"

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Resources.h"
#include "engine/ScrollView.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerLanguage.h"
#include "game/GameManagerRecords.h"
#include "game/GameManagerStore.h"
#include "layouts/Menu/StartMenuTab.h"
#include "layouts/Store/GameStore.h"
#include "layouts/UIPrefabs/ShopItem_430x450.h"
#include "layouts/UIPrefabs/ShopItem_Rect220.h"
#include "model/ItemData.h"
#include "screens/common/AdWatchOption.h"
#include "screens/common/UITopPanel.h"
#include "screens/store/IAPManager.h"
#include "screens/store/UIItemInventory.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "services/AdManager.h"
#include "services/CustomIAP.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/SceneController.h"
#include "ui/SlideShow.h"
#include "ui/TutorialManager.h"
#include "ui/UIFunction.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Menu::StartMenuTab, layouts::Store::GameStore, layouts::UIPrefabs::ShopItem_Rect220;

namespace {

// The phone's store is out of reach. Some phones have none, and most of what is here costs no money.
void AskForRetry(Done retry, Done goOn) {
    Confirmation::StartConfirmationWindow(
        "", Localization::Get(LocalizationKeys::IAP_BadConnection) + "\n" + Localization::Get(LocalizationKeys::PleaseRetry),
        std::move(retry), std::move(goOn), Localization::Get("重試"), Localization::Get("繼續"));
}

}  // namespace

void UIGameStore::OnSceneLoad() {
    Layer = UILayer::TopPanelSubPages;
    Panel->On(GameStore::Back, [this] { LayerControl->ClosePage(this); });
    Panel->On(GameStore::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Store); });
    const std::pair<int, Page> tabs[] = {{GameStore::ShowPacks, Tribute},
                                         {GameStore::ShowDraws, RandomShop},
                                         {GameStore::ShowItems, Items},
                                         {GameStore::ShowTalents, Talents},
                                         {GameStore::ShowCharacters, Characters}};
    for (const auto& [tap, page] : tabs)
        GetTabControl().On(tap, [page, this] {
            UISoundPlayer::Play(UISound::GeneralButton);
            SelectPage(page);
        });
    InitTributePage();
    InitRandomShop();
    InitGacha();
    InitTalentPage();
}

UIElement& UIGameStore::GetTabControl() const { return Panel[GameStore::Tabs]; }
// Page values serve directly as indexes of the page panels and, in SelectPage, of the tab buttons,
// so the layout must keep the same order.
UIElement& UIGameStore::PanelOf(Page page) const { return Panel[GameStore::Pages][page]; }
// Asks for visibility in the whole tree, so a page counts as hidden once the store around it is.
bool UIGameStore::IsPageShown(Page page) const { return PanelOf(page).Object().ShownInTree(); }

// ---- opening: each step waits for the one before ----

void UIGameStore::GameStoreShortCut(GameStorePage page, Done onStorePageLoaded) {
    const Done start = [=] {
        if (!Instance) return LogError("the store's scene has no store");
        if (onStorePageLoaded) Instance->onGameStorePageLoad_ = onStorePageLoaded;
        Instance->StartGameStore_Init(page);
    };
    Instance ? start() : SceneController::Instance->LoadScene(GameScene::GameStoreScene, start);
}

// The tab is selected in the load action, since the shop tabs do not exist before their page has
// been built.
void UIGameStore::GameStoreShortCutSelect(GameStorePage page, int shopID) {
    GameStoreShortCut(page, [shopID] {
        if (Instance) Instance->SystemSelectShopItemTab(shopID, layouts::UIPrefabs::ShopItem_430x450::Info);
    });
}

// A retry calls this step again from the start, so it can be repeated as often as the player
// likes.
void UIGameStore::StartGameStore_Init(GameStorePage page) {
    const Done goOn = WhileHere([=, this] { LoadShopData(page); });
    IAPManager::Instance->ForceInitStorePlugin(
        goOn, WhileHere([=, this] { AskForRetry(WhileHere([=, this] { StartGameStore_Init(page); }), goOn); }));
}

void UIGameStore::LoadShopData(GameStorePage page) {
    UITopPanel::Instance->SetTopPanelMode(TopPanelMode::SystemPanels, SystemPanelType::Store);
    // The bar's way back leads nowhere while the store is closed.
    const Fail refuse = WhileHere([this](APIRequestFunc func, APIError error) {
        // Read when the request fails and not when the message is closed. If the store was already
        // open the player stays in it; if not, the top bar is sent back from the mode set above.
        const bool isOpen = IsPanelShown();
        Popup::PopupMessage(Localization::Get(LocalizationKeys::AlertTitle_GeneralError),
                            Localization::Get("Store_GetShopDataFail") + "\n" + GameText::APIFuncError(func, error), [isOpen] {
                                if (!isOpen && UITopPanel::Instance) UITopPanel::Instance->OnClickReturnBtn(nullptr);
                            });
    });
    // Takes and ignores whatever the shop list request hands over, as the later steps read the
    // list from the server data.
    const auto open = WhileHere([=, this](const auto&...) {
        LayerControl->OpenPopUpPage(*this);
        ShowPanel(true);
        LoadProducts(page);
    });
    // One after the other: the shop list is requested once the schedule has arrived, and either
    // failure ends in the same message.
    GameManagerStore::Instance->GetGachaSchedule(
        WhileHere([=](const std::vector<dbDrawSchedule>&) { GameManagerStore::Instance->GetShopItemList(open, refuse); }), refuse);
}

void UIGameStore::LoadProducts(GameStorePage page) {
    const Done goOn = WhileHere([=, this] { StartGameStore_Final(page); });
    // Without an initialised purchase plugin there is nothing to ask for prices, and the store
    // opens without them.
    if (!CustomIAP::init) return goOn();
    IAPManager::Instance->ForceRequestProductData(
        Server().ShopDatas, goOn, WhileHere([=, this] { AskForRetry(WhileHere([=, this] { LoadProducts(page); }), goOn); }));
}

void UIGameStore::StartGameStore_Final(GameStorePage page) {
    const OrderedMap<GameStorePage, Page> pages = {{GameStorePage::Items, Items},
                                                   {GameStorePage::Talents, Talents},
                                                   {GameStorePage::Characters, Characters},
                                                   {GameStorePage::Gacha, RandomShop}};
    // A page that is not in the map, such as Tribute, falls back to Tribute.
    const Page* shown = Find(pages, page);
    SelectPage(shown ? *shown : Tribute);
    if (!TutorialManager::IsCharRaisingTutorialOngoing() && AdManager::Instance)
        AdManager::Instance->PreloadAd(AdManager::RewardAdType::Gacha);
    UIItemInventory::RefreshNewItemAlert(false);
    RefreshTabControlTalentAlert();
    // Comes last, when the page and its tabs are in place for an action that selects one of them.
    RunOnce(onGameStorePageLoad_);
}

// ---- pages ----

void UIGameStore::SelectPage(Page page) {
    if (UIItemInventory::Instance) UIItemInventory::Instance->CloseItemDetailPanel();
    RecycleTabs();
    const Slots<UIElement>& tabs = GetTabControl()[GameStore::Buttons];
    for (int i = 0; i < kPages; ++i) {
        tabs[i][StartMenuTab::Glow].SetShown(i == page);
        PanelOf(static_cast<Page>(i)).Object().SetShown(i == page);
    }
    Panel[GameStore::MileStone].Object().SetShown(page != RandomShop && page != Items);
    TogglePromoCode(false);
    if (ScrollView* view = PanelOf(page).Object().Find<ScrollView>()) view->ScrollToTop();
    switch (page) {
        case Tribute: SetTributeMileStone(); return StartGameStoreTributePage();
        case RandomShop: return StartRandomShop();
        case Items:
            if (!UIItemInventory::Instance) return;
            UIItemInventory::Instance->SetGameStoreInventory(PanelOf(Items)[GameStore::Bag]);
            return UIItemInventory::Instance->StartInventoryPanel(ItemUsagePoint::System, 0, UIItemInventory::InventoryPage::GameStore);
        case Talents: SetFieldGuideMileStone(Talents); return ListTalents({});
        case Characters: SetFieldGuideMileStone(Characters); return RefreshCharacterList();
    }
}

void UIGameStore::RecycleTabs() {
    for (Tabs* tabs : {&shopItemTabs_, &gachaTabs_, &randomShopTabs_}) UIFunction::RecycleElements(*tabs);
    // Both point to expanded tabs that have just gone back to the pool.
    currentExpandedTalent_ = currentExpandedRandomTalent_ = nullptr;
}

// The ID is the key by which LoadImages finds the tab later; a second tab with the same ID in one
// map would take the place of the first there.
UIElement& UIGameStore::AddTab(Tabs& tabs, int id, UIPrefabType type, SceneObject& parent) {
    UIElement& tab = UIObjectPool::GetUIObject(type, parent);
    tabs[id] = tab;
    return tab;
}

void UIGameStore::SetInventoryAlert(bool isActive) {
    if (Instance) Instance->Panel[GameStore::ItemsDot].SetShown(isActive);
}

void UIGameStore::RefreshTabControlTalentAlert() {
    Panel[GameStore::TalentsDot].SetShown(GameManagerRecords::Instance->HasNewTalentAlert());
}

void UIGameStore::SelectItem(int itemID) {
    // The inventory is looked up when the delay is over, as it may have gone by then.
    DelayAction(
        [itemID] {
            if (UIItemInventory::Instance) UIItemInventory::Instance->SelectItemBySystem(itemID);
        },
        0.3f);
}

// ---- pictures of what is on: they take the place of those that come with the game ----

void UIGameStore::LoadImages(BannerDownloadManager::BannerFolder imageFolder) {
    using Banners = BannerDownloadManager;
    // The pictures arrive later, when the page may have changed. Each is therefore matched by
    // folder and ID against the tabs that exist at that moment, and one with an unreadable ID or
    // no tab is ignored.
    Banners::Share().GetLink(imageFolder, GameManagerLanguage::GetCurrentLauguage(), {},
                             WhileHere([this](const Banners::BannerInfo& info, Sprite& picture) {
                                 const std::optional<int> id = ParseInt(info.ID);
                                 const Tabs& tabs = info.Folder == Banners::BannerFolder::shop ? shopItemTabs_ : gachaTabs_;
                                 const Ref<UIElement>* tab = id ? Find(tabs, *id) : nullptr;
                                 if (tab && *tab) (*tab)[ShopItem_Rect220::Icon].SetSprite(picture);
                             }),
                             true);
}

// ---- closing: what lies over a page first ----

bool UIGameStore::CanBeClosePage() {
    if (Panel[GameStore::PackInfo].Object().Shown()) {
        UISoundPlayer::Play(UISound::PanelMidExit);
        ClosePackageInfoPanel();
        return false;
    }
    if (SceneObject& detail = Panel[GameStore::RandomItem].Object(); detail.Shown()) {
        UISoundPlayer::Play(UISound::PanelMidExit);
        detail.SetShown(false);
        return false;
    }
    if (IsPageShown(Items) && UIItemInventory::Instance && !UIItemInventory::Instance->BackButtonReadyToClose()) return false;
    if (!AdWatchOption::IsPanelActive()) return true;
    AdWatchOption::ClosePanel();
    return false;
}

void UIGameStore::mClose() {
    UISoundPlayer::Play(UISound::PanelFullExit);
    // Recycles the tabs before the pool is cleared of their types below.
    ForceQuit();
    for (const UIPrefabType type : {UIPrefabType::TalentTab, UIPrefabType::ShopItem_430x450, UIPrefabType::ShopItem_Rect220})
        UIObjectPool::ClearSpawnsByType(type, false);
    SpriteMaster::ClearShoreItemCache();
    UITopPanel::Instance->OnClickReturnBtn(nullptr);
}

void UIGameStore::ForceQuit() {
    // Has to come before ShowPanel(false), after which IsPageShown would say no and the inventory
    // would not be told to leave.
    if (IsPageShown(Items) && UIItemInventory::Instance) UIItemInventory::Instance->ForceExitItemInventory();
    ClosePackageInfoPanel();
    Panel[GameStore::RandomItem].Object().SetShown(false);
    RecycleTabs();
    ShowPanel(false);
}

}  // namespace sorvane
