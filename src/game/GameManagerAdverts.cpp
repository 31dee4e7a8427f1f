#include "engine/Engine.h"
#include "foundation/NumberText.h"
#include "game/Requests.h"
#include "model/GameValues.h"
#include "server/client/ClientData.h"
#include "server/client/StoreReplies.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"

// Month cards, adverts in place of diamonds, and the reward that is on offer now and then.

namespace sorvane {

namespace {

// The reward on offer: it waits, is there for a while, and waits again. Begins anew with the game.
SORVANE_ENUM(RandomRewardState, Default, RewardReady, RewardDeclined, RewardAccepted)

constexpr double kRewardDefaultWaitTime = 600, kRewardAgaintWaitTime = 900, kRewardReadyWindow = 1800, kRewardDeclineWaitTime = 7200;

struct RandomRewardTime {
    RandomRewardState State = RandomRewardState::Default;
    double End = kRewardDefaultWaitTime, Now = 0;  // seconds of the engine's real time
};

RandomRewardTime& RewardTimeNow() {
    static RandomRewardTime time;
    const double now = TheEngine().RealTime();
    if (now < time.Now) time = {};
    time.Now = now;
    while (time.End <= now) {
        const bool wasReady = time.State == RandomRewardState::RewardReady;
        time.State = wasReady ? RandomRewardState::RewardDeclined : RandomRewardState::RewardReady;
        time.End += wasReady ? kRewardDeclineWaitTime : kRewardReadyWindow;
    }
    return time;
}

void SetRewardTime(RandomRewardState state, double seconds) {
    RandomRewardTime& time = RewardTimeNow();
    time.State = state;
    time.End = time.Now + seconds;
}

}  // namespace

// ---- month cards ----

double GameManager::MonthCardRemainTime() {
    NetworkManager& network = *NetworkManager::Instance;
    const auto& card = network.serverData.PlayerMonthCardLastActive;
    return card ? (card->MHC_EndDate - network.GetServerTimeAction()).TotalSeconds() : -1;
}

bool GameManager::HasActiveMonthCard() { return Server().GetActivingMonthCard(); }

bool GameManager::HasMonthCard90Day() {
    const dbMonthCard* card = Server().GetActivingMonthCard();
    return card && card->MHC_ID == GameValues::MonthCard90DayID;
}

// ---- diamonds ----

int GameManager::GetItemDiamondCost(int ItemCost, int Amount, bool& Affordable) const {
    const int total = ItemCost * Amount;
    Affordable = total == 0 || Server().playerInfo.CheckGold_WithFree(total);
    return total;
}

void GameManager::NotEnoughDiamondAction(int Cost, Done OnStoreStart) {
    const dbPlayerInfo& player = Server().playerInfo;
    const int missing = Cost - player.PLY_FreeGold - player.PLY_Gold;
    Confirmation::StartConfirmationWindow(Localization::Get("NotEnoughDiamonds"),
                                          GameText::InsertValues(Localization::Get("NoDiamondsGoStorePrompt"), {ToText(missing)}),
                                          [this, OnStoreStart] {
                                              Run(OnStoreStart);
                                              GameStoreShortCut(GameStorePage::Tribute, true);
                                          });
}

// ---- stamina ----

// What the player chose before goes to the server first.
void GameManager::DiamondStaminaRecovery(int StaminaRestore, Done OnSuccess, Fail OnFail) {
    ForceSyncGameSession([=, this] {
        NetworkManager::Instance->RecoverStamina_byGold(Ask<RecoverStamina_byGoldReplyObj>(
                                                            F::RecoverStamina_byGold, "恢復行動點",
                                                            [=, this](const auto&) {
                                                                Show(GameChange::Stamina);
                                                                Show(GameChange::Diamonds);
                                                                Run(OnSuccess);
                                                            },
                                                            OnFail),
                                                        StaminaRestore);
    });
}

void GameManager::GetAdRewardStamina(bool UseGold, Done OnSuccess, Fail OnFail) {
    NetworkManager::Instance->RecoverStamina_Ads(Ask<RecoverStamina_AdsReplyObj>(
                                                     F::RecoverStamina_Ads, "恢復行動點",
                                                     [=, this](const auto&) {
                                                         Show(GameChange::Stamina);
                                                         Show(GameChange::Diamonds);
                                                         Run(OnSuccess);
                                                     },
                                                     OnFail),
                                                 UseGold);
}

// ---- the random reward ----

void GameManager::GetAdRewardRandomItem(bool UseGold, Then<const RedeemRewardResult&> OnSuccess, Fail OnFail) {
    NetworkManager::Instance->RandomAds_RandomItem(Ask<RandomAds_RadnomItemReplyObj>(
                                                       F::RandomAds_RandomItem, "隨機獎勵",
                                                       [=, this](const auto& reply) {
                                                           Show(GameChange::Stamina);
                                                           Show(GameChange::Diamonds);
                                                           Run(OnSuccess, reply.redeemReward);
                                                       },
                                                       OnFail),
                                                   0, UseGold);
}

AdRewardType GameManager::HasRandomReward(int& SecondsRemain) const {
    SecondsRemain = -1;
    const RandomRewardTime& time = RewardTimeNow();
    if (time.State != RandomRewardState::RewardReady) return AdRewardType::None;
    int wait = 0;
    if (GetDailyAdsRemainCount(AdsUsage::RecoverStamina_Random_Item, -1, wait) <= 0) return AdRewardType::None;
    SecondsRemain = static_cast<int>(time.End - time.Now);
    return AdRewardType::RandomItem;
}

void GameManager::OnAcceptRandomReward() { SetRewardTime(RandomRewardState::RewardAccepted, kRewardAgaintWaitTime); }
void GameManager::ResetRandomRewardTime() { SetRewardTime(RandomRewardState::Default, kRewardDefaultWaitTime); }

}  // namespace sorvane
