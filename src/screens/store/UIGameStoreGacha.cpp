/*
 * Lists the draws whose time has come, keeps each tab's free or paid state up to date and carries
 * out the draw. SetupGachaTabs builds the tabs, and SetGachaTabTimer gives those with an advert
 * allowance an action that counts their free draws as time passes. A paid draw goes through a
 * confirmation and a free one through the advert panel; both then send a request to
 * GameManagerStore, and the answer refreshes the player's own offers before the animation starts.
 * The guide's draw has a fixed tab outside this list.
 */
#include "assets/SpriteMaster.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerAdverts.h"
#include "game/GameManagerClock.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerItems.h"
#include "game/GameManagerRequests.h"
#include "game/GameManagerStore.h"
#include "layouts/Store/GameStore.h"
#include "layouts/Store/RandomShop.h"
#include "layouts/UIPrefabs/ShopItem_430x250_Gacha.h"
#include "model/TutorialStepManager.h"
#include "screens/common/AdWatchOption.h"
#include "screens/store/UIGachaPanel.h"
#include "screens/store/UIGameStore.h"
#include "screens/store/UIItemInventory.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionStore.h"
#include "ui/UINotification.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

// The draws that run now. One that has a free draw left turns from paid to free by itself.

namespace sorvane {

using layouts::Store::GameStore, layouts::Store::RandomShop;
using DrawTab = layouts::UIPrefabs::ShopItem_430x250_Gacha;

namespace {

constexpr TimeSpan kAlways{INT64_MAX};  // as an end, for what only needs its turn in each frame

// The result points into the server's schedule, so it is for use at once. Handlers that run later
// keep the ID and search again.
const dbDrawSchedule* FindDraw(int gachaID) {
    for (const dbDrawSchedule& draw : Server().GachaSchedule)
        if (draw.DDS_ID == gachaID) return &draw;
    return nullptr;
}

// The tab's StringValue is the key, so SetGachaTabTimer has to set it before this is called. The
// result is null for a draw without an allowance.
const dbAdsSetting* AllowanceOf(const UIElement& tab) { return Find(Server().adssetting, tab.StringValue); }

// How many free draws are left, and the seconds that the wait for the next one has lasted.
int FreeDraws(const dbAdsSetting& setting, int& seconds) {
    // ADS_Property is text; one that does not read as a number is passed on as -1.
    return GameManagerAdverts::Instance->GetDailyAdsRemainCount(AdsUsage::GachaCost_Once, ParseInt(setting.ADS_Property).value_or(-1),
                                                                seconds);
}

}  // namespace

void UIGameStore::InitGacha() {
    UIElement& tab = GetTutorialGachaTab();
    tab.Object().SetShown(false);
    if (SceneObject* details = tab.Object().Child("RoundButton")) details->SetShown(false);  // the guide tells them
    // Keeping a reference to the tab works because it belongs to the page's layout and is not
    // among the tabs that are recycled.
    tab.On(DrawTab::Open, [this, &tab] { RunTutorialGacha(tab); });
}

// ---- the tabs ----

void UIGameStore::SetupGachaTabs() {
    UIFunction::RecycleElements(gachaTabs_);
    const UIElement& page = PanelOf(RandomShop);
    // Hidden first, and shown again by SetGachaTabTimer if one of the draws has an allowance.
    // Without such a draw it stays hidden.
    page[RandomShop::Timer].Object().SetShown(false);
    const DateTime now = GameManagerClock::ServerTimeRef();
    for (const dbDrawSchedule& draw : Server().GachaSchedule) {
        // The start belongs to the window and the end does not: a draw from 10:00 to 12:00 is
        // listed at 10:00 sharp and no longer at 12:00. The guide's draw is left out because it
        // has its own tab.
        if (draw.DDS_ID == TutorialStepManager::TutorialGachaID || draw.START_TIME > now || draw.END_TIME <= now) continue;
        // The cast holds only as long as this prefab type is built as a UIElementTimer.
        auto& tab =
            static_cast<UIElementTimer&>(AddTab(gachaTabs_, draw.DDS_ID, UIPrefabType::ShopItem_430x250_Gacha, page[RandomShop::Draws]));
        UIFunction::SetupGachaTab(tab, draw, draw.DDS_ID, false, [this](UIElement& entry) { OnRegularGachaTabClicked(entry.EntryID); });
        tab[DrawTab::Free].SetText(Localization::Get("Store_FreeGachaAvaliable"));
        // Comes after the setup, since it reads the tab's EntryID and may set another action for
        // Open.
        SetGachaTabTimer(tab);
    }
    LoadImages(BannerDownloadManager::BannerFolder::draw);
}

void UIGameStore::SetGachaTabTimer(UIElementTimer& gachaTab) {
    // The key is the name of the advert usage followed by the draw's ID, so that of draw 12 ends
    // in 12.
    gachaTab.StringValue = Name(AdsUsage::GachaCost_Once) + ToText(gachaTab.EntryID);
    const dbAdsSetting* setting = AllowanceOf(gachaTab);
    // The empty action matters for a tab that was used before: it must not go on counting for its
    // former draw.
    if (!setting) return gachaTab.SetTimerUpdateAction({}, {});
    // The allowance is looked up at each update instead of being captured, so the action keeps no
    // pointer into the server's records and does nothing once the allowance is gone.
    gachaTab.SetTimerUpdateAction(
        [this](UIElementTimer& tab, TimeSpan) {
            int seconds = 0;
            if (const dbAdsSetting* allowance = AllowanceOf(tab)) ToggleFreeTimerGachaTabLabel(tab, FreeDraws(*allowance, seconds), false);
        },
        kAlways);
    int seconds = 0;
    // Forced, because a tab may already look the way it should while its Open action still belongs
    // to an earlier setup.
    ToggleFreeTimerGachaTabLabel(gachaTab, FreeDraws(*setting, seconds), true);

    // The page has a single timer panel. Each draw with an allowance writes its key there, so with
    // several of them the panel follows the last one set up.
    auto& panel = static_cast<UIElementTimer&>(PanelOf(RandomShop)[RandomShop::Timer]);
    const int used = Server().GetPlayerAdsDaily(setting->ADS_ID).GetDailyCount_AllType();
    panel.StringValue = gachaTab.StringValue;
    panel[RandomShop::Caption].SetText(Localization::Format("Store_RefreshGacha", {ToText(used), ToText(setting->ADS_dailyLimit)}));
    panel.Object().SetShown(true);
    panel.SetTimerUpdateAction([this](UIElementTimer& timer, TimeSpan) { OnGachaTimerPanelUpdate(timer); }, kAlways);
}

// A tab that has turned free stays so until the page is built anew.
void UIGameStore::ToggleFreeTimerGachaTabLabel(UIElementTimer& tab, int usageCount, bool forceSet) {
    // The visible label is itself the record of the present state; no other flag exists. When the
    // wait ends and usageCount goes from 0 to 1, isFree is true and wasFree false, so label, price
    // plate and action change together.
    const bool isFree = usageCount > 0, wasFree = tab[DrawTab::Free].Object().Shown();
    if (isFree != wasFree || forceSet) {
        tab[DrawTab::Free].Object().SetShown(isFree);
        tab[DrawTab::PricePlate].SetShown(!isFree);
        // The action holds isFree as it is now, so it has to be set again at each change of state.
        tab.On(DrawTab::Open, [=, this, id = tab.EntryID] { isFree ? OnAdsGachaClicked(id) : OnRegularGachaTabClicked(id); });
    }
    // A paid tab keeps stepping, as this is how it notices that the wait is over.
    tab.SetStepping(!isFree);
}

void UIGameStore::OnGachaTimerPanelUpdate(UIElementTimer& panel) {
    const dbAdsSetting* setting = AllowanceOf(panel);
    if (!setting) return panel.Object().SetShown(false);
    int seconds = 0;
    const bool isFree = FreeDraws(*setting, seconds) > 0;
    // A daily limit of -1 means no limit. With a limit of 3, a player who has used 2 is told the
    // wait for the next, and one who has used 3 that none are left today.
    const bool comesAgain =
        setting->ADS_dailyLimit == -1 || Server().GetPlayerAdsDaily(setting->ADS_ID).GetDailyCount_AllType() < setting->ADS_dailyLimit;
    // The seconds count up from the start of the wait, so a period of 600 with 150 seconds gone
    // leaves 450.
    const std::string wait = GameText::SecondsToTimeString(setting->ADS_Period - seconds);
    panel[RandomShop::TimeLeft].SetText(isFree       ? Localization::Get("Store_FreeDrawReady")
                                        : comesAgain ? Localization::Format("Store_FreeDrawNext", {wait})
                                                     : Localization::Get("Store_FreeGachaDepleted"));
}

// ---- drawing. The result is the player's before its show begins ----

void UIGameStore::OnRegularGachaTabClicked(int gachaID) {
    const dbDrawSchedule* draw = FindDraw(gachaID);
    if (!draw) return LogInfo("Invalid Gacha ID " + ToText(gachaID));
    // Expired draws are left out only when the tabs are built, so a tab that stayed on screen can
    // outlive its draw and the time is checked again here.
    if (draw->END_TIME < GameManagerClock::ServerTimeRef())
        return UINotification::AddNoficationRequest(Localization::Get("Store_DateExpired"));
    // Asked before the confirmation, so that the player only confirms a draw that can be paid for.
    if (!GameManagerStore::Instance->CanPay(draw->PRICE)) return;
    // Copied as text, because the failure message may be needed long after the pointer to the draw
    // has served its turn.
    const std::string title = draw->TITLE.GetString();
    // The mailed items are copied into the last action, which runs later than this answer. That
    // action uses no member of the store, only other screens and managers, so unlike the one for
    // free draws it goes without WhileHere.
    const auto show = [this](const RedeemRewardResult& result, const std::vector<NetworkItem>& mailed,
                             const std::vector<NetworkItem>& left) {
        ListRandomTalentSale();
        GameManagerItems::Instance->UISyncItemAmount(left);
        UIGachaPanel::Instance->StartGachaAnimSequence(UIGachaPanel::GachaAnimType::Default, result, [mailed] {
            if (UIItemInventory::Instance) UIItemInventory::Instance->RefreshInventoryPanel();
            if (!mailed.empty()) GameManagerItems::Instance->GenericItemToMailBoxReponse(mailed, {});
        });
    };
    const Fail refuse = [title](APIRequestFunc func, APIError error) {
        Popup::PopupMessage(Localization::Get(LocalizationKeys::AlertTitle_GeneralError),
                            Localization::Get("Store_GachaFailed") + "[" + title + "]\n" + GameText::APIFuncError(func, error));
    };
    // A price in Gold is written with the text for paid diamonds, any other with the item's own
    // name and amount.
    Confirmation::StartConfirmationWindow(
        title,
        Localization::Get("Store_GachaCost") + ": " +
            (draw->PRICE.Type == NetworkItemEnum::Gold ? ToText(draw->PRICE.Amount) + " " + Localization::Get("PaidDiamond")
                                                       : GameText::GetNetworkItemNameAmount(draw->PRICE)),
        WhileHere([=, this] { GameManagerStore::Instance->GachaDraw(gachaID, false, WhileHere(show), refuse); }));
}

void UIGameStore::OnAdsGachaClicked(int gachaID) {
    const auto show = [this](const dbPlayerAdsDaily&, const RedeemRewardResult& result, const std::vector<NetworkItem>& mailed) {
        ListRandomTalentSale();
        UIGachaPanel::Instance->StartGachaAnimSequence(UIGachaPanel::GachaAnimType::Default, result, WhileHere([this, mailed] {
                                                           // Setting up the page again is what turns a tab that
                                                           // became free back to paid when no free draw is
                                                           // left. It is skipped if the player has moved to
                                                           // another page meanwhile.
                                                           if (IsPageShown(RandomShop)) StartRandomShop();
                                                           if (!mailed.empty())
                                                               GameManagerItems::Instance->GenericItemToMailBoxReponse(mailed, {});
                                                       }));
    };
    AdWatchOption::StartAdWatchPanel(AdRewardType::Gacha, gachaID, WhileHere([=, this](bool payGold) {
                                         GameManagerStore::Instance->GachaAds(gachaID, false, payGold, WhileHere(show),
                                                                              GameManagerRequests::FailMessage("Store_AdGachaFailed"));
                                     }));
}

void UIGameStore::UpdateGachaRedDot(bool isFreeGachaReady) {
    if (Instance) Instance->Panel[GameStore::FreeDrawDot].SetShown(isFreeGachaReady);
}

// ---- the guide's draw ----

UIElement& UIGameStore::GetTutorialGachaTab() const { return PanelOf(RandomShop)[RandomShop::TutorialDraw]; }

void UIGameStore::ToggleTutorialGachaTab(bool toggleOn) {
    UIElement& tab = GetTutorialGachaTab();
    tab.Object().SetShown(toggleOn);
    if (!toggleOn) return;
    // The schedule need not contain the guide's draw; the name then comes from the localized
    // texts.
    const dbDrawSchedule* draw = FindDraw(TutorialStepManager::TutorialGachaID);
    tab[DrawTab::Name].SetText(draw ? draw->TITLE.GetString() : Localization::Get("Store_TutorialGacha"));
    tab[DrawTab::Icon].SetSprite(SpriteMaster::GetGachaSprite(TutorialStepManager::TutorialGachaID));
    tab[DrawTab::Free].SetText(Localization::Get("Store_FreeGachaAvaliable"));
    tab[DrawTab::PricePlate].SetShown(false);
}

void UIGameStore::RunTutorialGacha(UIElement& entry) {
    // Hidden before the guide takes over, so that the same tab cannot be tapped a second time.
    entry.Object().SetShown(false);
    GameManagerFlow::Instance->StartTutorialGacha();
}

}  // namespace sorvane
