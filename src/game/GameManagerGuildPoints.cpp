/*
 * Tells whether a fighter is new to the player, and sends the two requests on guild points: one
 * for the exchange list, one for a purchase. Ask ties each reply type to the callback that passes
 * it on.
 */
#include <algorithm>

#include "game/Requests.h"
#include "server/client/ClientData.h"
#include "server/client/GuildReplies.h"

// Fighters won by draws, and what the guild's points buy.

namespace sorvane {

bool GameManager::IsNewObtainNPC(int ID) {
    const auto& known = Server().UnlockedNPC;
    // True when no unlock record holds the ID, so with no records every fighter is new.
    return std::ranges::find(known, ID, &dbPlayerUnlockNPC::PUN_CharacterID) == known.end();
}

void GameManager::GetGuildPointExchangeList(Done OnSuccess, Fail OnFail) {
    NetworkManager::Instance->GenericNetworkConnection_GetSectExChangeList(
        0, 0, 0,
        Ask<GetSectExChangeListReplyObj>(
            F::GetSectExChangeList, "GetGuildPointExchangeList", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

// The cost isn't checked here; the caller gets the reply's rewardResult as it came.
void GameManager::Guild_OnPointExchangePurchase(int SED_ID, int Amount, Then<const RedeemRewardResult&> OnSuccess, Fail OnFail) {
    NetworkManager::Instance->GenericNetworkConnection_ExchangeSectExchangeItem(
        SED_ID, Amount,
        Ask<ExchangeSectExchangeItemReplyObj>(
            F::ExchangeSectExchangeItem, "GuildPointExchangeItem", [=](const auto& reply) { Run(OnSuccess, reply.rewardResult); }, OnFail));
}

}  // namespace sorvane
