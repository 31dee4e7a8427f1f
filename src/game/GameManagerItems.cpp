#include "assets/UISoundPlayer.h"
#include "game/Requests.h"
#include "server/client/CharacterReplies.h"
#include "server/client/CollectionReplies.h"
#include "server/client/StoreReplies.h"

namespace sorvane {

void GameManager::GetItemInventory(Then<const std::vector<dbPlayerItem>&> OnSuccess, Fail OnFail) {
    NetworkManager::Instance->GetPlayerItemList(Ask<GetPlayerItemListReplyObj>(
        F::GetPlayerItemList, "物品存貨", [=](const auto& reply) { Run(OnSuccess, reply.dbPlayerItems); }, OnFail));
}

void GameManager::UseItem(int ItemID, int UseAmount, Done OnSuccess, Fail OnFail) {
    clientActionQueue = {};
    MarkInspectedItem(ItemID, true);
    const CharData& character = *SinglePlayerData::Instance->CharData;
    NetworkManager::Instance->UseItem_Breed(
        Ask<UseItem_RreedReplyObj>(
            F::UseItem_Breed, "使用物品",
            [=, this](const UseItem_RreedReplyObj& reply) {
                UISoundPlayer::Play(UISound::UseItem);
                SetFieldGuideObtainMessage(reply.breedData.UpdatedFieldGuide);
                GetFieldGuideClaimable();
                UpdateCSVPart(reply.breedData.PartUpdate, [=, this, actions = reply.breedData.clientActionsJson] {
                    ParseClientActionJson(actions);
                    Run(OnSuccess);
                });
            },
            OnFail),
        ItemID, UseAmount, character.CharID, GetCurrentCharActionCount(), NetworkManager::GetClientLogicVersion(),
        NetworkManager::Instance->IsOldLogicVersion());
}

}  // namespace sorvane
