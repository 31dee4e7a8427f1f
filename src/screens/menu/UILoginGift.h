#pragma once

#include <deque>
#include <string>
#include <vector>

#include "foundation/OrderedMap.h"
#include "ui/UIControl.h"

namespace sorvane {

class UIElement;
struct NetworkItem;
struct dbLoginGift;
struct dbLoginGift_Player;

// What logging in brings day by day: a calendar for each series that the player takes part in, one after the other. The
// server has granted the gifts already.
class UILoginGift : public UIControl {
public:
    static inline Ref<UILoginGift> Instance;

    // The action runs once after the last calendar, or at once when there is none.
    void StartLoginGiftPanel(const OrderedMap<int, OrderedMap<int, dbLoginGift>>& loginSchedules,
                             const OrderedMap<int, dbLoginGift_Player>& playerLogins, Done onExit);

    void OnSceneLoad() override;
    void mClose() override;
    void ForceQuit() override;
    // With another calendar to come, that one opens instead.
    bool CanBeClosePage() override;

private:
    void RunNextLoginGift();
    void ShowLoginGiftScheduleAction(const OrderedMap<int, dbLoginGift>& loginSchedule, const dbLoginGift_Player& playerLogin);
    Task ScrollToRow(int row);
    void SetupLoginInGiftItemTab(UIElement& tab, const std::vector<NetworkItem>& gifts, const std::string& giftName, int dayInterval);
    void ToggleMonthCardText(bool makesMore);
    void BuyMonthCardShortCut();
    void Clear();

    std::deque<Done> PopUpQueue;
    std::vector<Ref<UIElement>> LoginGiftTabs;
    Done OnLoginGiftExit;
};

}  // namespace sorvane
