/*
 * Handles buying in the store and drawing characters or items, from the check of what the player
 * can pay to the reply that reports what was gained. Price checks work on the amounts held locally
 * and tell the player what is missing, either in a popup or in a window that leads to the store.
 * Requests go out through Network(), and their replies announce changed amounts, where they do so,
 * before the caller's action runs. A draw that brings a hired fighter also fetches the character
 * list, which is tried again until it arrives.
 */
#include <algorithm>

#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "foundation/Log.h"
#include "game/Requests.h"
#include "model/GameData.h"
#include "server/client/CharacterReplies.h"
#include "server/client/ClientData.h"
#include "server/client/StoreReplies.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"

namespace sorvane {

namespace {

// False, and the player reads what is missing, when there is some.
bool PassPurchaseCheck(int64_t missing, const std::string& of, Done onFailAction) {
    // The callers pass cost minus holdings, so zero or less means enough, and onFailAction is then
    // dropped. A cost of 300 with 120 held gives 180, which is the number the popup shows.
    if (missing <= 0) return true;
    Popup::PopupMessage(Localization::Get("UnableToPurchaseItem"),
                        GameText::InsertValues(Localization::Get("CostRequired"), {ToText(missing), of}), std::move(onFailAction));
    return false;
}

}  // namespace

// ---- the store ----

void GameManagerStore::GetShopItemList(Then<const std::vector<dbShopData>&, const std::vector<dbShopEvent>&,
                                            const std::vector<dbShopEvent_Player>&, const OrderedMap<int, dbShopPlayerPurchasedCount>&>
                                           onSuccess,
                                       Fail onFail) {
    // The action gets references into the reply, so whatever it wants to keep for later has to be
    // copied.
    const auto take = [=](const GetShopItemListReplyObj& reply) {
        Run(onSuccess, reply.ShopDatas, reply.ShopEvents, reply.ShopEvents_player, reply.PurchasedCounts());
    };
    Network().GetShopItemList(Ask<GetShopItemListReplyObj>(F::GetShopItemList, "商店資料", take, onFail));
}

void GameManagerStore::OnBuyShopItem(int shopItemID, Then<const RedeemRewardResult&, int> onSuccess, Fail onFail) {
    const auto take = [=](const BuyShopItemReplyObj& reply) {
        Game().Show(GameChange::Diamonds);
        Run(onSuccess, reply.ATTACHMENT, reply.PurchasedCount);
    };
    Network().BuyShopItem(Ask<BuyShopItemReplyObj>(F::BuyShopItem, "商店物品", take, onFail), shopItemID);
}

void GameManagerStore::ClaimShopRebateReward(
    int groupID, int groupIndex, Then<const dbShopEvent_Player&, const RedeemRewardResult&, const std::vector<NetworkItem>&> onSuccess,
    Fail onFail) {
    const auto take = [=](const RedeemShopEventPointRewardReplyObj& reply) {
        // The full result comes with a separate list of what went to the mailbox, so the caller
        // can mention those items apart from the rest.
        Run(onSuccess, reply.Current, reply.ATTACHMENT, reply.ATTACHMENT.ItemSentToMail());
    };
    Network().RedeemShopEventPointReward(Ask<RedeemShopEventPointRewardReplyObj>(F::RedeemShopEventPointReward, "領取回贈中", take, onFail),
                                         groupID, groupIndex);
}

void GameManagerStore::BuyShopRandomItem(const dbShopRandomItem_Player& record, int shopIndex,
                                         Then<int, const RedeemRewardResult&, const std::vector<NetworkItem>&> onSuccess, Fail onFail) {
    const auto take = [=](const BuyShopRandomItemReplyObj& reply) {
        Game().Show(GameChange::Diamonds);
        // The index comes from the reply and not from shopIndex, so the caller marks the entry
        // that the server says was bought.
        Run(onSuccess, reply.PurchasedIndex, reply.ATTACHMENT, reply.ATTACHMENT.ItemSentToMail());
    };
    Network().BuyShopRandomItem(Ask<BuyShopRandomItemReplyObj>(F::BuyShopRandomItem, "購買物品", take, onFail), record, shopIndex);
}

void GameManagerStore::GetIAPStatus(int itemProductID, Then<IAPSTATUS, int, const dbShopData&, const std::string&> onSuccess, Fail onFail) {
    const auto take = [=](const IAPProductReplyObj& reply) {
        Run(onSuccess, reply.status, reply.SHP_ID, reply.dbShopData, reply.CustomParameter);
    };
    Network().GetInAppProductBuyStatus_X(Ask<IAPProductReplyObj>(F::GetInAppProductBuyStatus, "商品狀態", take, onFail), itemProductID);
}

void GameManagerStore::BuyItemShortCut(int itemID, int buyCount, Done onSuccess, Fail onFail, Done onStoreStart) {
    const ItemData* item = Tables().GetAccountItem(itemID);
    bool isAffordable = false;
    const int cost = GetItemDiamondCost(item ? item->DiamondPrice : 0, buyCount, isAffordable);
    // When diamonds are short no request is sent, and neither onSuccess nor onFail runs. The
    // player gets the window that leads to the store, and onStoreStart runs only if its action is
    // taken.
    if (!isAffordable) return NotEnoughDiamondAction(cost, std::move(onStoreStart));
    const auto take = [=](const BuyItem_ItemBoxReplyObj&) {
        Game().Show(GameChange::Diamonds);
        Game().Show(GameChange::Items);
        Run(onSuccess);
    };
    Network().BuyItem_ItemBox(Ask<BuyItem_ItemBoxReplyObj>(F::BuyItem_ItemBox, "購買物品", take, onFail), itemID, buyCount);
}

// Returns the total even when the player can't pay it, because BuyItemShortCut needs it to work
// out what is missing. The answer itself comes back through affordable. Four items at 30 cost 120,
// and a total of 0 is affordable without a look at the player's diamonds.
int GameManagerStore::GetItemDiamondCost(int itemCost, int amount, bool& affordable) const {
    const int total = itemCost * amount;
    affordable = total == 0 || Server().playerInfo.CheckGold_WithFree(total);
    return total;
}

// The two diamond prices differ in what counts: Gold takes paid diamonds only, while FreeGold
// accepts free ones as well. A shortage of Gold or of an item ends in a popup, but a shortage of
// FreeGold opens the window that leads to the store. The player has been told by the time this
// returns false, so the caller need not do it again.
bool GameManagerStore::CanPay(const NetworkItem& price) {
    switch (price.Type) {
        case NetworkItemEnum::Gold: return PaidGoldPurchaseCheck(price.Amount, {});
        case NetworkItemEnum::Item: return ItemCostPurchaseCheck(price.ID, price.Amount, {});
        case NetworkItemEnum::FreeGold:
            if (Server().playerInfo.CheckGold_WithFree(price.Amount)) return true;
            NotEnoughDiamondAction(price.Amount, {});
            return false;
        default: LogInfo("Irregular cost: " + GameText::GetNetworkItemNameAmount(price)); return true;
    }
}

void GameManagerStore::NotEnoughDiamondAction(int cost, Done onStoreStart) {
    const dbPlayerInfo& player = Server().playerInfo;
    // Free and paid diamonds both count. A cost of 500 with 120 free and 200 paid leaves 180 to
    // get.
    const int missing = cost - player.PLY_FreeGold - player.PLY_Gold;
    Confirmation::StartConfirmationWindow(Localization::Get("NotEnoughDiamonds"),
                                          GameText::InsertValues(Localization::Get("NoDiamondsGoStorePrompt"), {ToText(missing)}),
                                          [onStoreStart] {
                                              // The caller's action runs before the store opens,
                                              // which lets it finish with its own page first.
                                              Run(onStoreStart);
                                              Game().GameStoreShortCut(GameStorePage::Tribute, true);
                                          });
}

// A limit of 10 with 7 held leaves 3. The result isn't clamped, so holding more than MaxCount
// gives a number below zero.
int GameManagerStore::GetItemPurchasableCount(const ItemData& itemData) const {
    return itemData.MaxCount - GameManager::GetItemAmount(itemData.ItemID);
}

bool GameManagerStore::ItemCostPurchaseCheck(int itemID, int cost, Done onFailAction) {
    const ItemData* item = Tables().GetAccountItem(itemID);
    // An unknown ID is refused here, before the item's name is read through the pointer below.
    if (!item) {
        Popup::PopupMessage("", Localization::Get(LocalizationKeys::MissingData) + " ID: " + ToText(itemID));
        return false;
    }
    return PassPurchaseCheck(int64_t{cost} - GameManager::GetItemAmount(itemID), item->ItemName, std::move(onFailAction));
}

bool GameManagerStore::FreeGoldPurchaseCheck(int cost, Done onFailAction) {
    const dbPlayerInfo& player = Server().playerInfo;
    // Widening the cost to 64 bits first keeps the subtractions from overflowing an int. A cost of
    // 300 with 100 paid and 50 free leaves 150 missing.
    return PassPurchaseCheck(int64_t{cost} - player.PLY_Gold - player.PLY_FreeGold, Localization::Get("Diamond"), std::move(onFailAction));
}

bool GameManagerStore::PaidGoldPurchaseCheck(int cost, Done onFailAction) {
    // Free diamonds don't help here: a cost of 120 with 100 paid is 20 short, however many free
    // ones there are.
    return PassPurchaseCheck(int64_t{cost} - Server().playerInfo.PLY_Gold, Localization::Get("PaidDiamond"), std::move(onFailAction));
}

// ---- draws ----

void GameManagerStore::GetGachaSchedule(Then<const std::vector<dbDrawSchedule>&> onSuccess, Fail onFail) {
    Network().GetGaChaSchedule(Ask<GetGaChaScheduleReplyObj>(
        F::GetGaChaSchedule, "抽抽抽Schedule", [=](const auto& reply) { Run(onSuccess, reply.Schedule); }, onFail));
}

void GameManagerStore::GachaDraw(
    int gachaID, bool isMultiDraw,
    Then<const RedeemRewardResult&, const std::vector<NetworkItem>&, const std::vector<NetworkItem>&> onSuccess, Fail onFail) {
    const auto take = [=, this](const GaChaReplyObj& reply) {
        LogInfo("Gacha After cost: [" + NetworkItemFactory::ParseItemsToString(reply.AfterCost) + "]");
        UISoundPlayer::Play(UISound::Gacha);
        // Called before the caller's action, so the request for the character list is already made
        // when the result is shown.
        CallHiredFighters(reply.GachaResult);
        Run(onSuccess, reply.GachaResult, reply.GachaResult.ItemSentToMail(), reply.AfterCost);
    };
    Network().GaCha(Ask<GaChaReplyObj>(F::GaCha, "抽抽抽[" + ToText(gachaID) + "]", take, onFail), gachaID, isMultiDraw);
}

void GameManagerStore::GachaAds(int gachaID, bool isMulti, bool payGold,
                                Then<const dbPlayerAdsDaily&, const RedeemRewardResult&, const std::vector<NetworkItem>&> onSuccess,
                                Fail onFail) {
    const auto take = [=, this](const GaChaAdsReplyObj& reply) {
        Game().Show(GameChange::Diamonds);
        CallHiredFighters(reply.GachaResult);
        // The daily ad record is optional in the reply, and the action gets a default one when it
        // is absent.
        Run(onSuccess, reply.adsReplyObj.playerAdsDaily.value_or(dbPlayerAdsDaily()), reply.GachaResult,
            reply.GachaResult.ItemSentToMail());
    };
    Network().GaCha_Ads(Ask<GaChaAdsReplyObj>(F::GaCha_Ads, "廣告抽", take, onFail), gachaID, isMulti, payGold);
}

// They are characters of the player's, whom only the server can number.
void GameManagerStore::CallHiredFighters(const RedeemRewardResult& drawn) {
    // One match is enough, since the list brings all characters at once: a draw with three of them
    // still makes one request.
    if (std::ranges::find(drawn.OriginalRedeemItems, NetworkItemEnum::Gacha_NPC, &NetworkItem::Type) != drawn.OriginalRedeemItems.end())
        CallFighters();
}

// Nobody waits for them, so without reception they are called again, until they come. But while a character lives his days,
// the list could come after a newer answer, and undo it.
void GameManagerStore::CallFighters() {
    // The reply is used here only for its status. On Complete the chain ends, and on anything else
    // a new try is set up.
    Network().GetCharacterList([this](const GetCharacterListReplyObj& reply) {
        if (reply.NetClientStatus == NetClientStatus::Complete) return;
        const double next = TheEngine().Time() + 10;
        // A wait left from an earlier failure is stopped before the new one takes its place, so
        // two failed calls don't leave two waits running.
        fightersToCome_.Stop();
        // Both conditions must hold. After a failure at time 100 the next try comes no earlier
        // than just past 110, and if a character is being raised until 400, it waits until then.
        fightersToCome_ = Game().RunWhen([=] { return TheEngine().Time() > next && !SinglePlayerData::Instance->CharData; },
                                         [this] { CallFighters(); });
    });
}

void GameManagerStore::LogShopItems(const std::vector<dbShopData>& shopItems) {
    for (const dbShopData& item : shopItems) LogInfo("Shop item " + ToText(item.SHP_ID) + ": " + item.SHP_NAME.GetString());
}

}  // namespace sorvane
