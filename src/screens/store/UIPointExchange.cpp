/*
 * Lists what guild points can be exchanged for and takes one purchase at a time from offer to
 * reward. Starting the panel shows it, opens it as a popup page and fills the list from the cached
 * server data. A tab's buy button then leads through the limit check, a question and the request
 * to the reward panel, which is handed a refresh of the list. The expanded tab is shared state: it
 * is forgotten whenever the tabs are refilled or recycled.
 */
#include "screens/store/UIPointExchange.h"

#include <algorithm>

#include "foundation/NumberText.h"
#include "game/GameManagerGuild.h"
#include "layouts/Store/PointExchange.h"
#include "layouts/UIPrefabs/PointExchangeTab.h"
#include "model/GameData.h"
#include "model/ItemData.h"
#include "screens/common/UIRewardPanel.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Lists.h"
#include "ui/Popup.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionItems.h"
#include "ui/UIItemInfo.h"
#include "ui/UINotification.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Store::PointExchange, layouts::UIPrefabs::PointExchangeTab;

namespace {

// An offer without a record counts as taken zero times, so callers need no case of their own for a
// first purchase.
int PlayerExchangeRecord(int sedID) {
    const auto& records = Server().SectExchangePlayerData;
    const auto record = std::ranges::find(records, sedID, &dbSectExchangePlayerData::SED_ID);
    return record == records.end() ? 0 : record->SED_Count;
}

}  // namespace

void UIPointExchange::OnSceneLoad() {
    Layer = UILayer::UICommon;
    // Closing goes through the layer control because the page was opened there; calling mClose
    // alone would hide the panel without telling it.
    Panel->On(PointExchange::Back, [this] { LayerControl->ClosePage(this); });
    Panel->On(PointExchange::Help, [] { SlideShow::StartSlideShowByID(HelpPage::PointExchange); });
}

void UIPointExchange::StartPointExchangePanel() {
    ShowPanel(true);
    LayerControl->OpenPopUpPage(*this);
    RefreshPointExchangeList();
}

void UIPointExchange::RefreshPointExchangeList() {
    // Forgotten before the refill, or the next tap could treat a tab of the former list as the
    // open one.
    currentExpandedTab_ = nullptr;
    // A copy, because the filter below would otherwise erase offers from the cached server data.
    std::vector<dbSectExchangeData> offers = Server().SectExchangeData;
    // SetupTab and OnPointExPurchase both take the front of the attachment, which must not be done
    // on an empty one.
    std::erase_if(offers, [](const dbSectExchangeData& data) { return data.SED_Attachment.empty(); });
    FillList(Panel[PointExchange::Offers], UIPrefabType::PointExchangeTab, std::move(offers),
             [this](UIElement& tab, const dbSectExchangeData& data) { SetupTab(tab, data); });
    // A player without a guild sees 0 points.
    Panel[PointExchange::Points].SetText(ToText(Server().Sect ? Server().Sect->SEC_PowerPoint : 0));
}

void UIPointExchange::SetupTab(UIElement& tab, const dbSectExchangeData& data) {
    const NetworkItem& item = data.SED_Attachment.front();
    auto kind = UIFunction::ItemInfoType::None;
    if (UIFunction::GetNetworkItemViewInfo(tab, item, kind)) {
        // For these two types the amount is passed as stars: a CharacterUnlock with amount 3 hands
        // over 3, an Item with amount 3 hands over -1.
        const bool hasStars = item.Type == NetworkItemEnum::CharacterUnlock || item.Type == NetworkItemEnum::Gacha_NPC;
        // Only the Item type is looked up in the item table; other types, and IDs without a row,
        // get an empty description.
        const ItemData* row = item.Type == NetworkItemEnum::Item ? Tables().GetAccountItem(item.ID) : nullptr;
        UIFunction::SetPointExItemData(tab, GameText::GetNetworkItemNameAmount(item), hasStars ? item.Amount : -1, -1, "",
                                       row ? row->ItemDescription + "\n" + row->EffectDescription : "");
    }
    UIFunction::SetupPointExData(tab, data, PlayerExchangeRecord(data.SED_ID));
    const bool hasInfo = kind != UIFunction::ItemInfoType::None;
    tab[PointExchangeTab::InfoPlate].SetShown(hasInfo);
    tab[PointExchangeTab::InfoButton].SetInteractable(hasInfo);
    tab.StringValue = item.ToString();
    tab.ToggleValue = false;
    tab.On(PointExchangeTab::Open,
           [this, &tab] { UIFunction::OnExpandibleTabHit(tab, currentExpandedTab_, "BookTabExpand220_500", "BookTabMinimize500_220"); });
    // The offer is captured by copy, since data refers to an element of the list given to FillList
    // and the button can be tapped after that list is gone.
    tab.On(PointExchangeTab::Buy, [this, data] { OnPointExPurchase(data); });
    tab.On(PointExchangeTab::Info, [&tab] { UIItemInfo::ShowItemTabInfo(tab); });
}

void UIPointExchange::OnPointExPurchase(const dbSectExchangeData& data) {
    // With a limit of 3, a record of 2 goes on to the question and a record of 3 ends here with a
    // notice. FOREVER offers skip the count.
    if (data.LIMIT_PERIOD != ShopLimitPeriod::FOREVER && PlayerExchangeRecord(data.SED_ID) >= data.LIMIT_VAL)
        return UINotification::AddNoficationRequest(Localization::Get(LocalizationKeys::Guild_PointEx_CountLimitReached));
    const std::string question = GameText::InsertValues(
        Localization::Get(LocalizationKeys::Guild_PointEx_Confirmation),
        {GameText::GetGameStorePriceString(data.SED_Price), GameText::GetNetworkItemNameOnly(data.SED_Attachment.front())});
    const auto tell = [this](const RedeemRewardResult& goods) {
        UIRewardPanel::StartRewardPanel(goods, WhileHere([this] { RefreshPointExchangeList(); }), Localization::Get("兌換"));
    };
    // Uses nothing of this panel, so it is passed on without WhileHere, unlike the other
    // callbacks.
    const Fail refuse = [](APIRequestFunc func, APIError error) {
        Popup::PopupMessage("", Localization::Get(LocalizationKeys::Guild_PointEx_Failure) + "\n" + GameText::APIFuncError(func, error));
    };
    // Only the ID is kept from data, because the answer comes after this call has returned. Each
    // confirmation buys exactly one.
    Confirmation::StartConfirmationWindow("", question, WhileHere([=, this, id = data.SED_ID] {
                                              GameManagerGuild::Instance->Guild_OnPointExchangePurchase(id, 1, WhileHere(tell), refuse);
                                          }));
}

void UIPointExchange::mClose() {
    ShowPanel(false);
    currentExpandedTab_ = nullptr;
    UIFunction::RecycleElements(Panel[PointExchange::Offers]);
}

// Closing comes first, so that the tabs are recycled before the spawns of their type are cleared.
void UIPointExchange::OnSceneUnload() {
    mClose();
    UIObjectPool::ClearSpawnsByType(UIPrefabType::PointExchangeTab, true);
}

}  // namespace sorvane
