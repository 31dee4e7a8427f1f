#include <algorithm>

#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "game/Requests.h"
#include "model/GameData.h"
#include "server/client/ClientData.h"
#include "server/client/StoreReplies.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"

namespace sorvane {

namespace {

// False, and the player reads what is missing, when there is some.
bool PassPurchaseCheck(int64_t missing, const std::string& of, Done OnFailAction) {
    if (missing <= 0) return true;
    Popup::PopupMessage(Localization::Get("UnableToPurchaseItem"),
                        GameText::InsertValues(Localization::Get("CostRequired"), {ToText(missing), of}), std::move(OnFailAction));
    return false;
}

// They are characters of the player's, whom only the server can number.
void CallHiredFighters(const RedeemRewardResult& drawn) {
    if (std::ranges::find(drawn.OriginalRedeemItems, NetworkItemEnum::Gacha_NPC, &NetworkItem::Type) != drawn.OriginalRedeemItems.end())
        Network().GetCharacterList([](const auto&) {});
}

}  // namespace

// ---- the store ----

void GameManagerStore::GetShopItemList(Then<const std::vector<dbShopData>&, const std::vector<dbShopEvent>&,
                                            const std::vector<dbShopEvent_Player>&, const OrderedMap<int, dbShopPlayerPurchasedCount>&>
                                           OnSuccess,
                                       Fail OnFail) {
    const auto take = [=](const GetShopItemListReplyObj& reply) {
        Run(OnSuccess, reply.ShopDatas, reply.ShopEvents, reply.ShopEvents_player, reply.PurchasedCounts());
    };
    Network().GetShopItemList(Ask<GetShopItemListReplyObj>(F::GetShopItemList, "商店資料", take, OnFail));
}

void GameManagerStore::OnBuyShopItem(int ShopItemID, Then<const RedeemRewardResult&, int> OnSuccess, Fail OnFail) {
    const auto take = [=](const BuyShopItemReplyObj& reply) {
        Game().Show(GameChange::Diamonds);
        Run(OnSuccess, reply.ATTACHMENT, reply.PurchasedCount);
    };
    Network().BuyShopItem(Ask<BuyShopItemReplyObj>(F::BuyShopItem, "商店物品", take, OnFail), ShopItemID);
}

void GameManagerStore::ClaimShopRebateReward(
    int GroupID, int GroupIndex, Then<const dbShopEvent_Player&, const RedeemRewardResult&, const std::vector<NetworkItem>&> OnSuccess,
    Fail OnFail) {
    const auto take = [=](const RedeemShopEventPointRewardReplyObj& reply) {
        Run(OnSuccess, reply.Current, reply.ATTACHMENT, reply.ATTACHMENT.ItemSentToMail());
    };
    Network().RedeemShopEventPointReward(Ask<RedeemShopEventPointRewardReplyObj>(F::RedeemShopEventPointReward, "領取回贈中", take, OnFail),
                                         GroupID, GroupIndex);
}

void GameManagerStore::BuyShopRandomItem(const dbShopRandomItem_Player& record, int ShopIndex,
                                         Then<int, const RedeemRewardResult&, const std::vector<NetworkItem>&> OnSuccess, Fail OnFail) {
    const auto take = [=](const BuyShopRandomItemReplyObj& reply) {
        Game().Show(GameChange::Diamonds);
        Run(OnSuccess, reply.PurchasedIndex, reply.ATTACHMENT, reply.ATTACHMENT.ItemSentToMail());
    };
    Network().BuyShopRandomItem(Ask<BuyShopRandomItemReplyObj>(F::BuyShopRandomItem, "購買物品", take, OnFail), record, ShopIndex);
}

void GameManagerStore::GetIAPStatus(int ItemProductID, Then<IAPSTATUS, int, const dbShopData&, const std::string&> OnSuccess, Fail OnFail) {
    const auto take = [=](const IAPProductReplyObj& reply) {
        Run(OnSuccess, reply.status, reply.SHP_ID, reply.dbShopData, reply.CustomParameter);
    };
    Network().GetInAppProductBuyStatus_X(Ask<IAPProductReplyObj>(F::GetInAppProductBuyStatus, "商品狀態", take, OnFail), ItemProductID);
}

void GameManagerStore::BuyItemShortCut(int ItemID, int BuyCount, Done OnSuccess, Fail OnFail, Done OnStoreStart) {
    const ItemData* item = Tables().GetAccountItem(ItemID);
    bool isAffordable = false;
    const int cost = GetItemDiamondCost(item ? item->DiamondPrice : 0, BuyCount, isAffordable);
    if (!isAffordable) return NotEnoughDiamondAction(cost, std::move(OnStoreStart));
    const auto take = [=](const BuyItem_ItemBoxReplyObj&) {
        Game().Show(GameChange::Diamonds);
        Game().Show(GameChange::Items);
        Run(OnSuccess);
    };
    Network().BuyItem_ItemBox(Ask<BuyItem_ItemBoxReplyObj>(F::BuyItem_ItemBox, "購買物品", take, OnFail), ItemID, BuyCount);
}

int GameManagerStore::GetItemDiamondCost(int ItemCost, int Amount, bool& Affordable) const {
    const int total = ItemCost * Amount;
    Affordable = total == 0 || Server().playerInfo.CheckGold_WithFree(total);
    return total;
}

void GameManagerStore::NotEnoughDiamondAction(int Cost, Done OnStoreStart) {
    const dbPlayerInfo& player = Server().playerInfo;
    const int missing = Cost - player.PLY_FreeGold - player.PLY_Gold;
    Confirmation::StartConfirmationWindow(Localization::Get("NotEnoughDiamonds"),
                                          GameText::InsertValues(Localization::Get("NoDiamondsGoStorePrompt"), {ToText(missing)}),
                                          [OnStoreStart] {
                                              Run(OnStoreStart);
                                              Game().GameStoreShortCut(GameStorePage::Tribute, true);
                                          });
}

int GameManagerStore::GetItemPurchasableCount(const ItemData& itemData) const {
    return itemData.MaxCount - GameManager::GetItemAmount(itemData.ItemID);
}

bool GameManagerStore::ItemCostPurchaseCheck(int ItemID, int Cost, Done OnFailAction) {
    const ItemData* item = Tables().GetAccountItem(ItemID);
    if (!item) {
        Popup::PopupMessage("", Localization::Get(LocalizationKeys::MissingData) + " ID: " + ToText(ItemID));
        return false;
    }
    return PassPurchaseCheck(int64_t{Cost} - GameManager::GetItemAmount(ItemID), item->ItemName, std::move(OnFailAction));
}

bool GameManagerStore::FreeGoldPurchaseCheck(int Cost, Done OnFailAction) {
    const dbPlayerInfo& player = Server().playerInfo;
    return PassPurchaseCheck(int64_t{Cost} - player.PLY_Gold - player.PLY_FreeGold, Localization::Get("Diamond"), std::move(OnFailAction));
}

bool GameManagerStore::PaidGoldPurchaseCheck(int Cost, Done OnFailAction) {
    return PassPurchaseCheck(int64_t{Cost} - Server().playerInfo.PLY_Gold, Localization::Get("PaidDiamond"), std::move(OnFailAction));
}

// ---- draws ----

void GameManagerStore::GetGachaSchedule(Then<const std::vector<dbDrawSchedule>&> OnSuccess, Fail OnFail) {
    Network().GetGaChaSchedule(Ask<GetGaChaScheduleReplyObj>(
        F::GetGaChaSchedule, "抽抽抽Schedule", [=](const auto& reply) { Run(OnSuccess, reply.Schedule); }, OnFail));
}

void GameManagerStore::GachaDraw(
    int GachaID, bool IsMultiDraw,
    Then<const RedeemRewardResult&, const std::vector<NetworkItem>&, const std::vector<NetworkItem>&> OnSuccess, Fail OnFail) {
    const auto take = [=](const GaChaReplyObj& reply) {
        LogInfo("Gacha After cost: [" + NetworkItemFactory::ParseItemsToString(reply.AfterCost) + "]");
        UISoundPlayer::Play(UISound::Gacha);
        CallHiredFighters(reply.GachaResult);
        Run(OnSuccess, reply.GachaResult, reply.GachaResult.ItemSentToMail(), reply.AfterCost);
    };
    Network().GaCha(Ask<GaChaReplyObj>(F::GaCha, "抽抽抽[" + ToText(GachaID) + "]", take, OnFail), GachaID, IsMultiDraw);
}

void GameManagerStore::GachaAds(int GachaID, bool IsMulti, bool PayGold,
                                Then<const dbPlayerAdsDaily&, const RedeemRewardResult&, const std::vector<NetworkItem>&> OnSuccess,
                                Fail OnFail) {
    const auto take = [=](const GaChaAdsReplyObj& reply) {
        Game().Show(GameChange::Diamonds);
        CallHiredFighters(reply.GachaResult);
        Run(OnSuccess, reply.adsReplyObj.playerAdsDaily.value_or(dbPlayerAdsDaily()), reply.GachaResult,
            reply.GachaResult.ItemSentToMail());
    };
    Network().GaCha_Ads(Ask<GaChaAdsReplyObj>(F::GaCha_Ads, "廣告抽", take, OnFail), GachaID, IsMulti, PayGold);
}

void GameManagerStore::LogShopItems(const std::vector<dbShopData>& shopItems) {
    for (const dbShopData& item : shopItems) LogInfo("Shop item " + ToText(item.SHP_ID) + ": " + item.SHP_NAME.GetString());
}

}  // namespace sorvane
