#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManager.h"
#include "server/client/NetworkManager.h"

namespace sorvane {

int GameManager::GetDailyAdsRemainCount(AdsUsage adsUsage, int UsageID, int& SecondRemain) const {
    SecondRemain = -1;
    NetworkManager& network = *NetworkManager::Instance;
    ServerData& data = network.serverData;
    const std::string key = Name(adsUsage) + (UsageID > 0 ? ToText(UsageID) : "");
    const dbAdsSetting* setting = Find(data.adssetting, key);
    if (!setting) {
        LogInfo("Ad Usage " + Name(adsUsage) + " ID " + ToText(UsageID) + " not found");
        return 0;
    }
    const dbPlayerAdsDaily& today = data.GetPlayerAdsDaily(setting->ADS_ID);
    const int remains = setting->GetRemainCount(today, data.GetActivingMonthCard(), network.GetServerTimeAction(), SecondRemain);
    const bool isUsedUp = setting->ADS_dailyLimit != -1 && today.GetDailyCount_AdsType() >= setting->ADS_dailyLimit;
    return isUsedUp ? 0 : remains;
}

void GameManager::UpdateGachaMarker() {
    int seconds = 0;
    const bool isReady = GetDailyAdsRemainCount(AdsUsage::GachaCost_Once, FreeGachaAdsUsageID, seconds) > 0 && seconds <= 0;
    Show(GameChange::FreeGacha, isReady);
}

}  // namespace sorvane
