#include "game/Requests.h"
#include "server/client/CollectionReplies.h"
#include "server/client/StoreReplies.h"

namespace sorvane {

void GameManager::GetItemInventory(Then<const std::vector<dbPlayerItem>&> OnSuccess, Fail OnFail) {
    NetworkManager::Instance->GetPlayerItemList(Ask<GetPlayerItemListReplyObj>(
        F::GetPlayerItemList, "物品存貨", [=](const auto& reply) { Run(OnSuccess, reply.dbPlayerItems); }, OnFail));
}

}  // namespace sorvane
