/*
 * Reads the player's stamina from the server data and asks the server for more, paid with diamonds
 * or earned by an ad. Both requests share one callback, which announces the changes before the
 * caller's action runs.
 */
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
Then<const Reply&> AskForStamina(F func, Done onSuccess, Fail onFail) {
    // The reply's content is not needed here, so one body serves both reply types.
    const auto done = [onSuccess](const Reply&) {
        Game().Show(GameChange::Stamina);
        Game().Show(GameChange::Diamonds);
        Run(onSuccess);
    };
    return Ask<Reply>(func, "恢復行動點", done, std::move(onFail));
}

}  // namespace

// What the player chose before goes to the server first.
void GameManagerStamina::DiamondStaminaRecovery(int staminaRestore, Done onSuccess, Fail onFail) {
    // The request is built inside the action, so it leaves only after the sync has succeeded.
    // onFail belongs to the recovery alone, as the sync takes no failure action.
    Game().ForceSyncGameSession([=] {
        Network().RecoverStamina_byGold(AskForStamina<RecoverStamina_byGoldReplyObj>(F::RecoverStamina_byGold, onSuccess, onFail),
                                        staminaRestore);
    });
}

void GameManagerStamina::GetAdRewardStamina(bool useGold, Done onSuccess, Fail onFail) {
    Network().RecoverStamina_Ads(AskForStamina<RecoverStamina_AdsReplyObj>(F::RecoverStamina_Ads, onSuccess, onFail), useGold);
}

bool GameManagerStamina::HasStamina(int valueNeeded) {
    // Having exactly the amount needed is enough: 5 passes for 5.
    if (GetCurrentStamina() >= valueNeeded) return true;
    UINotification::Refuse(Localization::Get(SystemText::System_NotEnoughStamina));
    return false;
}

}  // namespace sorvane
