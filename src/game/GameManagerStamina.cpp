#include "game/Requests.h"
#include "server/client/ClientData.h"
#include "server/client/StoreReplies.h"
#include "tables/Localization.h"
#include "ui/UINotification.h"

namespace sorvane {

int GameManagerStamina::GetCurrentStamina() { return Server().GetCurrentStamina(); }
int GameManagerStamina::GetCurrentStaminaMax() { return Server().GetMaxStamina(); }
std::array<int, 3> GameManagerStamina::RefreshStaminValues() {
    return {GetCurrentStamina(), GetCurrentStaminaMax(), Server().GetRecoverStaminaPeriod()};
}

namespace {

// Whatever brought it may have cost diamonds.
template <class Reply>
Then<const Reply&> AskForStamina(F func, Done OnSuccess, Fail OnFail) {
    const auto done = [OnSuccess](const Reply&) {
        Game().Show(GameChange::Stamina);
        Game().Show(GameChange::Diamonds);
        Run(OnSuccess);
    };
    return Ask<Reply>(func, "恢復行動點", done, std::move(OnFail));
}

}  // namespace

// What the player chose before goes to the server first.
void GameManagerStamina::DiamondStaminaRecovery(int StaminaRestore, Done OnSuccess, Fail OnFail) {
    Game().ForceSyncGameSession([=] {
        Network().RecoverStamina_byGold(AskForStamina<RecoverStamina_byGoldReplyObj>(F::RecoverStamina_byGold, OnSuccess, OnFail),
                                        StaminaRestore);
    });
}

void GameManagerStamina::GetAdRewardStamina(bool UseGold, Done OnSuccess, Fail OnFail) {
    Network().RecoverStamina_Ads(AskForStamina<RecoverStamina_AdsReplyObj>(F::RecoverStamina_Ads, OnSuccess, OnFail), UseGold);
}

bool GameManagerStamina::HasStamina(int valueNeeded) {
    if (GetCurrentStamina() >= valueNeeded) return true;
    UINotification::Refuse(Localization::Get(SystemText::System_NotEnoughStamina));
    return false;
}

}  // namespace sorvane
