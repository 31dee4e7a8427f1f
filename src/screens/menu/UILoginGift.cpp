/*
 * Shows the login calendars one at a time. StartLoginGiftPanel puts an action for each series into
 * PopUpQueue, and RunNextLoginGift takes them out, either from the button or when the page is
 * asked to close; once the queue is empty it closes the page. Closing then runs OnLoginGiftExit,
 * while ForceQuit drops it. The day tabs are borrowed from UIObjectPool and kept in LoginGiftTabs,
 * so they must go back before another calendar fills the list.
 */
#include "screens/menu/UILoginGift.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/ScrollView.h"
#include "engine/Sequence.h"
#include "foundation/DateTimeExtension.h"
#include "foundation/NumberText.h"
#include "game/GameManagerAdverts.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerStamina.h"
#include "game/GameManagerTutorial.h"
#include "layouts/Menu/LoginGift.h"
#include "layouts/UIPrefabs/ItemEntryBlock.h"
#include "screens/common/UITopPanel.h"
#include "screens/menu/UISettings.h"
#include "screens/store/UIGameStore.h"
#include "server/client/ClientData.h"
#include "server/records/PlayerRecords.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionItems.h"
#include "ui/UIItemInfo.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Menu::LoginGift, layouts::UIPrefabs::ItemEntryBlock;

namespace {

// The days stand four in a row, and more than so many rows scroll.
constexpr int kInARow = 4, kRowsSeen = 3;
// Used for both the window's height and the scroll position, so it has to match the height of a
// row in the layout.
constexpr float kRowHeight = 302;

// What came, or will come, on a day of a calendar: more while the player holds a month card. On the day that he bought it the gift
// had come already.
std::vector<NetworkItem> GiftsOf(const dbLoginGift& gift, DateTime day) {
    // A copy, so that the larger amounts never get into the calendar itself.
    std::vector<NetworkItem> items = gift.LGF_Attactment;
    const auto& held = Server().PlayerMonthCardLastActive;
    const auto& card = Server().MonthCardLastActive;
    // The start is compared by server date and the end by exact time. With a card activated on the
    // 3rd, the gift of the 3rd keeps its amount and that of the 4th is multiplied. A scale below 1
    // counts as 1, so a card never makes a gift smaller.
    if (gift.MonthCardScale() && held && card && ServerDay(held->MHC_ActiveDate).Date() < ServerDay(day).Date() && day <= held->MHC_EndDate)
        for (NetworkItem& item : items) item.Amount *= std::max(card->MHC_LoginBonusScale, 1);
    return items;
}

}  // namespace

void UILoginGift::OnSceneLoad() {
    Layer = UILayer::StartMenu;
    Panel->On(LoginGift::GoOn, [this] {
        UISoundPlayer::Play(UISound::GeneralButton);
        RunNextLoginGift();
    });
    Panel->On(LoginGift::BuyMonthCard, [this] { BuyMonthCardShortCut(); });
}

void UILoginGift::StartLoginGiftPanel(const OrderedMap<int, OrderedMap<int, dbLoginGift>>& loginSchedules,
                                      const OrderedMap<int, dbLoginGift_Player>& playerLogins, Done onExit) {
    // Calendars left from an earlier run must not show up among the new ones.
    PopUpQueue.clear();
    if (UITopPanel::Instance) {
        UITopPanel::Instance->UpdateDiamondTargetValue();
        UITopPanel::Instance->UpdateStaminaTargetValue(GameManagerStamina::GetCurrentStamina());
    }
    // A series without a calendar is passed over. Calendar and progress are copied into the
    // action, because it may run long after the caller's maps are gone.
    for (const auto& [group, progress] : playerLogins)
        if (const auto* schedule = Find(loginSchedules, group))
            PopUpQueue.push_back([=, this, days = *schedule, player = progress] { ShowLoginGiftScheduleAction(days, player); });
    if (PopUpQueue.empty()) return Run(std::move(onExit));
    // Kept only when a page will open, since it is mClose that runs it.
    OnLoginGiftExit = std::move(onExit);
    RunNextLoginGift();
}

void UILoginGift::RunNextLoginGift() {
    if (PopUpQueue.empty()) {
        LayerControl->ClosePage(this);
        return;
    }
    // The action leaves the queue before it runs, so while a calendar shows, the queue holds just
    // those still to come. CanBeClosePage relies on this to know the last one.
    const Done next = std::move(PopUpQueue.front());
    PopUpQueue.pop_front();
    Run(next);
}

// ---- one calendar ----

void UILoginGift::ShowLoginGiftScheduleAction(const OrderedMap<int, dbLoginGift>& loginSchedule, const dbLoginGift_Player& playerLogin) {
    // The previous calendar's tabs are still in the list and would stand before the new ones.
    UIFunction::RecycleElements(LoginGiftTabs);
    // Hidden until the delayed action below shows it again, so a quick second press can't skip
    // this calendar.
    Panel[LoginGift::GoOnButton].SetShown(false);
    ShowPanel(false);  // so that each calendar pops up anew
    ShowPanel(true);
    if (!loginSchedule.empty()) Panel[LoginGift::Title].SetText(loginSchedule.begin()->second.LGF_Title.GetString());
    ToggleMonthCardText(std::ranges::any_of(loginSchedule, [](const auto& day) { return day.second.MonthCardScale(); }));

    SceneObject& list = Panel[LoginGift::Days];
    int place = 0, today = 0;
    for (const auto& [day, gift] : loginSchedule) {
        UIElement& tab = UIObjectPool::GetUIObject(UIPrefabType::ItemEntryBlock, list);
        // Above 0 for past days, 0 for today and below 0 for days to come: with LGP_Day at 5, day
        // 3 gives 2 and day 7 gives -2. Taken from the last update, this also gives the date of
        // each tab, and so each gift is held against the month card on its own day.
        const int daysAgo = playerLogin.LGP_Day - day;
        SetupLoginInGiftItemTab(tab, GiftsOf(gift, playerLogin.LGP_LastUpdate - TimeSpan::FromDays(daysAgo)),
                                Localization::Format("第{0}日", {ToText(gift.LGF_Day)}), daysAgo);
        LoginGiftTabs.emplace_back(tab);
        // The place in the list is kept, not the day's number, because the rows are counted from
        // it. If today isn't in the calendar it stays 0, and the list starts at the top.
        if (day == playerLogin.LGP_Day) today = place;
        ++place;
    }
    // Rounded up, so 8 days take two rows and 9 take three. Two rows make the window 624 high; 30
    // days have eight rows, but the height stops at three, which is 926.
    const int rows = (place + kInARow - 1) / kInARow;
    Panel[LoginGift::Window].SetHeight(static_cast<float>(std::min(rows, kRowsSeen)) * kRowHeight + 20);
    StartTask(ScrollToRow(today / kInARow));

    DelayAction(WhileHere([this] { Panel[LoginGift::GoOnButton].SetShown(true); }), 1);
    LayerControl->OpenPopUpPage(*this);
}

// Once the days have their places. The row above it stays in sight.
Task UILoginGift::ScrollToRow(int row) {
    auto* view = Panel[LoginGift::Days].Parent()->Get<ScrollView>();
    view->ScrollToTop();
    co_await NextFrame();
    // Row 5 scrolls by four rows, to 1208. Rows 0 and 1 both leave the list at the top.
    view->SetPosition({0, static_cast<float>(std::max(0, row - 1)) * kRowHeight});
}

void UILoginGift::SetupLoginInGiftItemTab(UIElement& tab, const std::vector<NetworkItem>& gifts, const std::string& giftName,
                                          int dayInterval) {
    if (gifts.empty()) return;
    // A tab has room for one item, so a day with several shows just the first.
    const NetworkItem& gift = gifts.front();
    UIFunction::SetupNetworkItemTab(tab, gift, false, nullptr, UIItemInfo::ShowItemTabInfo);
    tab.StringValue = NetworkItemFactory::ParseItemsToString({gift});
    tab[ItemEntryBlock::Name].SetText(GameText::GetNetworkItemNameOnly(gift));
    tab[ItemEntryBlock::Tag].SetText(giftName);
    tab[ItemEntryBlock::TagPlate].SetShown(true);
    tab[ItemEntryBlock::Paper].SetSprite(
        SpriteMaster::GetGeneralSprite(dayInterval == 0 ? GeneralSprite::TabBlockGlow : GeneralSprite::TabBlock));
    // Today and the days before it are checked, and those to come are shaded. Today alone also has
    // the glowing paper and the moving check mark.
    tab[ItemEntryBlock::Checked].SetShown(dayInterval >= 0);
    tab[ItemEntryBlock::Shade].SetShown(dayInterval < 0);
    if (dayInterval == 0) StartSequence().Append(PunchScale(tab[ItemEntryBlock::Checked], 0.3f, 1));
}

// ---- the month card makes more of it ----

void UILoginGift::ToggleMonthCardText(bool makesMore) {
    const bool isActive = GameManagerAdverts::MonthCardRemainTime() > 0;
    Panel[LoginGift::MonthCardNote].Object().SetShown(makesMore);
    Panel[LoginGift::MonthCardNote].SetText(Localization::Get(isActive ? "LoginGift_MonthCardActive" : "LoginGift_MonthCardPromo"));
    // The way to the store. A battle that was cut off comes first, and so does the guide.
    const bool isFree = Server().playerInfo.PLY_BattleFlag == dbPlayerInfo::BattleFlag::Empty;
    Panel[LoginGift::MonthCardButton].SetShown(!isActive && isFree && GameManagerTutorial::Instance->HasCompletedNewPlayerTutorialStep());
}

void UILoginGift::BuyMonthCardShortCut() {
    // This page, and the settings page where it is open, are closed before the store is asked to
    // show the card.
    LayerControl->ClosePage(this);
    if (UISettings::IsSettingsPanelActive()) LayerControl->ClosePage(UISettings::Instance);
    constexpr int monthCard = 1002;
    UIGameStore::GameStoreShortCutSelect(GameStorePage::Tribute, monthCard);
}

// ---- as a page ----

bool UILoginGift::CanBeClosePage() {
    // More than a question: each call with calendars waiting takes one from the queue and opens
    // it. With two waiting, the first two calls answer false and the third lets the page close.
    if (PopUpQueue.empty()) return true;
    RunNextLoginGift();
    return false;
}

void UILoginGift::mClose() {
    // The tabs go back first, since the exit action may open something that needs the pool or even
    // this panel.
    Clear();
    RunOnce(OnLoginGiftExit);
}

void UILoginGift::ForceQuit() {
    // Dropped without being run, so whoever waits for the end of the calendars isn't told.
    OnLoginGiftExit = nullptr;
    PopUpQueue.clear();
    Clear();
}

void UILoginGift::Clear() {
    ShowPanel(false);
    UIFunction::RecycleElements(LoginGiftTabs);
    // Their marks of the day are of no use to others.
    UIObjectPool::ClearSpawnsByType(UIPrefabType::ItemEntryBlock, false);
}

}  // namespace sorvane
