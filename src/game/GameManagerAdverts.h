#pragma once

#include "foundation/Enumeration.h"
#include "game/GameManagerChapter.h"

namespace sorvane {

enum class AdsUsage : int32_t;
struct RedeemRewardResult;

SORVANE_ENUM(AdRewardType, None = 0, Gacha = 1, RestartBattle = 2, RefreshEvent = 3, RefreshActionChoice = 4, RecoverStamina = 5,
             RandomItem = 6)

// Month cards, adverts in place of diamonds, and the reward that is on offer now and then.
class GameManagerAdverts {
public:
    static inline Ref<GameManagerAdverts> Instance;

    int GetDailyAdsRemainCount(AdsUsage adsUsage, int usageID, int& secondRemain) const;
    void UpdateGachaMarker();
    void GetAdRewardRandomItem(bool useGold, Then<const RedeemRewardResult&> onSuccess, Fail onFail);
    AdRewardType HasRandomReward(int& secondsRemain) const;
    void OnAcceptRandomReward();
    // The first one comes a while after the guide has said all.
    void ResetRandomRewardTime();
    static double MonthCardRemainTime();
    static bool HasActiveMonthCard();
    static bool HasMonthCard90Day();

    // --- for the other chapters ---
    static constexpr int FreeGachaAdsUsageID = 100000;
};

}  // namespace sorvane
