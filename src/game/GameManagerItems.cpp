/*
 * Checks, confirms and sends the use of items, and measures whether a grant would go over what the
 * player can hold. UseItemProbe is the way in: it finds the item's row, runs the client check, and
 * picks a helper by the item's usage. The helpers prepare messages and redraws as callbacks and
 * hand them through Game() to the request methods, which run them once a reply has come. Amounts
 * are read from the server data at each call, so nothing is cached here.
 */
#include <algorithm>

#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "game/Requests.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "server/client/CharacterReplies.h"
#include "server/client/ClientData.h"
#include "server/client/CollectionReplies.h"
#include "server/client/StoreReplies.h"
#include "simulation/Upgrades.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/TouchParticle.h"
#include "ui/UINotification.h"

namespace sorvane {

namespace {

// Empty for what the player never had.
dbPlayerItem RecordOfItem(int itemID) {
    const auto& items = Server().PlayerItems;
    const auto item = std::ranges::find(items, itemID, &dbPlayerItem::ITM_ItemID);
    // Returned by value, so a caller can keep the record while the list itself changes.
    return item == items.end() ? dbPlayerItem{} : *item;
}

bool GivesStamina(const ItemData& item) {
    return std::ranges::find(item.AccountRewards, AccountRewardType::Stamina, &AccountReward::Type) != item.AccountRewards.end();
}

// The stamina cap is tested before everything else, so at the cap that is the reason given, even
// if the player has none of the item. With a cap of 100, a stamina of 100 is refused and 99 goes
// on, however much the item would add.
ItemUseValidityStatus ItemUseValidClientCheck(const ItemData& item, ItemUsagePoint usageMode, bool isRumourPanelActive) {
    if (GivesStamina(item) && GameManager::GetCurrentStamina() >= Server().configGame.MaxStaminaValue)
        return ItemUseValidityStatus::ExceedStaminaCap;
    // There may be no character in play; the check then gets a null pointer and has to judge
    // without one.
    const auto& character = SinglePlayerData::Instance->CharData;
    return GameSystem::CanItemBeUsed(RecordOfItem(item.ItemID).ITM_ItemAmount, Tables(), character ? &*character : nullptr, item, usageMode,
                                     isRumourPanelActive);
}

std::string ReasonOf(ItemUseValidityStatus validity) {
    using enum ItemUseValidityStatus;
    // The first two have texts under their own names. The others get a prefix, so ExceedStaminaCap
    // is looked up as ItemUse_Invalid_ExceedStaminaCap. A number outside the enum has no text, so
    // its bare name is shown instead.
    switch (validity) {
        case NoCharacterPresent:
        case ExceedMaxCharSlotCapacity: return Localization::Get(Name(validity));
        case NoInventory: return Localization::Get("NoItemInInventory");
        default: return IsDefined(validity) ? Localization::Get("ItemUse_Invalid_" + Name(validity)) : Name(validity);
    }
}

void OnUseItemFail(APIRequestFunc func, APIError error) {
    Popup::PopupMessage(Localization::Get("OnUseItemFail"), GameText::APIFuncError(func, error));
}

void UseExpandCharacterSlotItem() {
    // The slot limit comes before the stock: a player who can't get more slots is told so, whether
    // or not an item is left.
    if (Game().CharacterSlotExpansionLimitCheck()) return Popup::PopupMessage("", Localization::Get("ItemUse_Invalid_MaxCharCountReach"));
    const dbPlayerItem record = RecordOfItem(GameValues::ExpandCharSlotLimitItemID);
    const ItemData* item = Tables().GetAccountItem(GameValues::ExpandCharSlotLimitItemID);
    // The table may lack this row. The question can still be asked then, with a general name and 0
    // as the most uses.
    const std::string name = item ? item->ItemName : Localization::Get("ItemUse_Raise_CharPopItem");
    if (record.ITM_ItemAmount <= 0) return Popup::PopupMessage("", Localization::Get("NoItemInInventory") + Localization::Get(":") + name);
    // The values fill the text in this order: name, times used, most uses.
    const std::string question = GameText::InsertValues(Localization::Get("ItemUse_CharPopExpansionMessage"),
                                                        {name, ToText(record.ITM_ItemUsedAmount), ToText(item ? item->MaxUsePerChar : 0)});
    Confirmation::StartConfirmationWindow(Localization::Get("ItemUse_Raise_CharPop"), question, [] {
        Game().ExpandCharacterSlot(
            [](int) {
                UINotification::AddNoficationRequest(Localization::Get("ItemUse_CharPopExpansionSuccess"));
                Game().Show(GameChange::CharacterSlots);
                Game().Show(GameChange::Items);
            },
            [](APIRequestFunc func, APIError error) { Popup::PopupMessage("", GameText::APIFuncError(func, error)); });
    });
}

void UseStaminaItem(const ItemData& item, int useCount) {
    // The ID and name are copied, because the reply may come after the item reference has ended.
    const Done tell = [id = item.ItemID, name = item.ItemName] {
        UINotification::AddNoficationRequest(Localization::Get("OnUseItemNote") + name);
        TouchParticle::PlayUseItemPS();
        Game().Show(GameChange::Items, id);
    };
    Game().OnUseStaminaRecoveryItem(item.ItemID, useCount, tell, OnUseItemFail);
}

void ProcessAccountRewardItemUse(const ItemData& item, int useCount) {
    // Only the first reward decides what is done. front() needs a list that isn't empty, which
    // UseItemProbe makes sure of before it calls.
    switch (item.AccountRewards.front().Type) {
        case AccountRewardType::Stamina: return UseStaminaItem(item, useCount);
        case AccountRewardType::CharSlotExpansion:
            return Game().ExpandCharacterSlot(
                [](int) {
                    TouchParticle::PlayUseItemPS();
                    UINotification::AddNoficationRequest(Localization::Get("ItemUse_CharPopExpansionSuccess"));
                    Game().Show(GameChange::CharacterSlots);
                },
                OnUseItemFail);
        default: LogInfo("Undefined reward type: " + Name(item.AccountRewards.front().Type));
    }
}

// What the item does comes with the playback.
void UseItemCharReward(const ItemData& item, int useCount) {
    // Handed to UseItem as its success callback, so it waits until the character data of the reply
    // has been given to TakeBreedData.
    const Done play = [id = item.ItemID, name = item.ItemName] {
        UINotification::AddNoficationRequest(Localization::Get("OnUseItemNote") + name, NoteColor::System, false, CharValues::ItemUseRecord,
                                             true);
        Game().Show(GameChange::Items, id);
        // Counted before the actions are set going, so that they start with this use already
        // included. Without a session there is nothing to count.
        if (auto& session = SinglePlayerData::Instance->GameSession) ++session->ActionCompleted;
        Game().ClientActionExecuteSwitch();
    };
    Game().UseItem(item.ItemID, useCount, play, OnUseItemFail);
}

}  // namespace

// ---- use ----

int GameManagerItems::GetItemAmount(int itemID) {
    const std::vector<dbPlayerItem>& items = Server().PlayerItems;
    const auto item = std::ranges::find(items, itemID, &dbPlayerItem::ITM_ItemID);
    // An item without a record counts as 0, the same as one that has been used up.
    return item == items.end() ? 0 : item->ITM_ItemAmount;
}

// Each refusal ends here with a message and no request. onItemUseSuccess matters for combat items
// alone; the other usages announce their result themselves.
void GameManagerItems::UseItemProbe(int itemID, int useCount, ItemUsagePoint usageMode, Done onItemUseSuccess) {
    const ItemData* item = Tables().GetAccountItem(itemID);
    if (!item) return Popup::PopupMessage("", Localization::Get(LocalizationKeys::MissingData));
    const ItemUseValidityStatus validity = ItemUseValidClientCheck(*item, usageMode, Game().IsRumourPanelActive());
    if (validity != ItemUseValidityStatus::Valid) return UINotification::AddNoficationRequest(ReasonOf(validity));
    LogInfo("Using Item " + ToText(itemID) + "  mode: " + Name(usageMode));
    switch (item->Usage) {
        case ItemUsagePoint::System:
        case ItemUsagePoint::SystemCharRaise:
            // This has to come before the test for account rewards. The slot item asks for
            // confirmation first, while the reward route would send the request at once.
            if (itemID == GameValues::ExpandCharSlotLimitItemID) return UseExpandCharacterSlotItem();
            if (!item->AccountRewards.empty()) return ProcessAccountRewardItemUse(*item, useCount);
            LogInfo("No Account Reward present in Item Data ID: " + ToText(itemID));
            return UINotification::AddNoficationRequest(Localization::Get("ItemUse_Invalid_UseInStore"));
        case ItemUsagePoint::CharRaising: {
            // The item is copied into the callback, since a confirmation is answered after this
            // method has returned. Only a skill tome asks first; other items are used straight
            // away.
            const Done use = [item = *item, useCount] { UseItemCharReward(item, useCount); };
            if (item->Type != ItemData::ItemType::SkillTome) return use();
            const std::string question =
                GameText::InsertValues(Localization::Get("Inventory_UseSkillTomeConfirmation"),
                                       {Character().CharacterName, GameText::GetRewardDescription(item->CharRewards)});
            return Confirmation::StartConfirmationWindow("", question, use);
        }
        case ItemUsagePoint::Combat: return Game().UseBattleItem(*item, useCount, std::move(onItemUseSuccess));
        default: return;
    }
}

void GameManagerItems::UseItem(int itemID, int useAmount, Done onSuccess, Fail onFail) {
    // These three steps come before the request, so they stay done even if it fails.
    Game().ClearClientActoinQueue();
    Game().MarkInspectedItem(itemID, true);
    Game().Show(GameChange::NewItems);
    const auto take = [=](const UseItem_RreedReplyObj& reply) {
        UISoundPlayer::Play(UISound::UseItem);
        // A reply without a character can't be played on. The player is sent back to the login
        // screen when the message closes, and onSuccess doesn't run.
        if (!reply.breedData.PCR_ID)
            return Popup::PopupMessage("", Localization::Get(LocalizationKeys::MissingData), [] { Game().ForceReturnLoginScreen(); });
        Game().TakeBreedData(reply.breedData, onSuccess);
    };
    NetworkManager& network = Network();
    // With no character in play, -1 goes out as the character's ID. The action count and logic
    // version go with it, so the server can tell what state the client was in.
    const auto& character = SinglePlayerData::Instance->CharData;
    network.UseItem_Breed(Ask<UseItem_RreedReplyObj>(F::UseItem_Breed, "使用物品", take, onFail), itemID, useAmount,
                          character ? character->CharID : -1, GameManager::GetCurrentCharActionCount(),
                          NetworkManager::GetClientLogicVersion(), network.IsOldLogicVersion());
}

void GameManagerItems::OnUseStaminaRecoveryItem(int itemID, int useCount, Done onSuccess, Fail onFail) {
    const auto take = [=](const RecoverStamina_byItemReplyObj&) {
        UISoundPlayer::Play(UISound::UseItem);
        // The caller's callback runs before the redraws, so its message doesn't wait for them.
        Run(onSuccess);
        Game().Show(GameChange::Items);
        Game().Show(GameChange::Stamina);
    };
    Network().RecoverStamina_byItem(Ask<RecoverStamina_byItemReplyObj>(F::RecoverStamina_byItem, "恢復行動點", take, onFail), itemID,
                                    useCount);
}

// Passes on the new number of slots. Redrawing is left to the callers, which differ in what they
// show: the confirmed route also refreshes the items.
void GameManagerItems::ExpandCharacterSlot(Then<int> onSuccess, Fail onFail) {
    const auto take = [=](const ExpandPlayerCharacterSlot_ByItemReplyObj& reply) {
        UISoundPlayer::Play(UISound::UseItem);
        Run(onSuccess, reply.NewCompleteCharacterSlotAmount);
    };
    Network().ExpandPlayerCharacterSlot_ByItem(
        Ask<ExpandPlayerCharacterSlot_ByItemReplyObj>(F::ExpandPlayerCharacterSlot_ByItem, "Expand Char Slot", take, onFail));
}

void GameManagerItems::ChangeCharacterNameByItem(int charID, const std::string& newName, Done onSuccess, Fail onFail) {
    Network().ChangePlayerCharacterName_ByItem(
        Ask<ChangePlayerCharacterName_ByItemReplyobj>(
            F::ChangePlayerCharacterName_ByItem, "改名換姓", [=](const auto&) { Run(onSuccess); }, onFail),
        charID, newName);
}

void GameManagerItems::GetItemInventory(Then<const std::vector<dbPlayerItem>&> onSuccess, Fail onFail) {
    // The list belongs to the reply, so a callback that needs it later must copy it.
    Network().GetPlayerItemList(Ask<GetPlayerItemListReplyObj>(
        F::GetPlayerItemList, "物品存貨", [=](const auto& reply) { Run(onSuccess, reply.dbPlayerItems); }, onFail));
}

// ---- how much the player can hold ----

namespace {

// The defaults mean nothing held and no limit, so whatever has no rule of its own always fits. 64
// bits keep sums of int amounts from overflowing.
struct Holding {
    int64_t Has = 0, Cap = INT64_MAX;
};

Holding HoldingOf(const NetworkItem& item) {
    const ServerData& data = Server();
    switch (item.Type) {
        case NetworkItemEnum::CharacterSlot: return {data.GetPlayingSaveCharacterMSlotCountLimit(), GameValues::MaxCharSlotCapacity};
        case NetworkItemEnum::Stamina: return {GameManager::GetCurrentStamina(), data.configGame.MaxStaminaValue};
        case NetworkItemEnum::Item:
            // An item missing from the tables has no known limit and falls back to the defaults.
            if (const ItemData* row = Tables().GetAccountItem(item.ID)) return {RecordOfItem(item.ID).ITM_ItemAmount, row->MaxCount};
            return {};
        default: return {};
    }
}

}  // namespace

// Reaching the limit is allowed, passing it isn't. With a limit of 99, 90 held and 5 still to
// come, 4 more make 99 and fit, while 5 more make 100 and are reported. toAddAmounts may be null,
// and then only what is held counts.
bool GameManagerItems::HasItemsReachMaxCount(const std::vector<NetworkItem>& items, std::vector<NetworkItem>& exceedCapItems,
                                             std::vector<NetworkItem>* toAddAmounts) {
    // Cleared before items is read, so the two must not be the same vector.
    exceedCapItems.clear();
    for (const NetworkItem& item : items) {
        Holding held = HoldingOf(item);
        if (toAddAmounts)
            for (const NetworkItem& pending : *toAddAmounts)
                if (pending.Type == item.Type && pending.ID == item.ID) held.Has += pending.Amount;
        if (held.Has + item.Amount > held.Cap) exceedCapItems.push_back(item);
    }
    // All or nothing: one item too many keeps the whole batch from joining. The batch must not be
    // toAddAmounts itself, since a vector can't insert its own range.
    if (toAddAmounts && exceedCapItems.empty()) toAddAmounts->insert(toAddAmounts->end(), items.begin(), items.end());
    return !exceedCapItems.empty();
}

// ---- after a grant ----

void GameManagerItems::GenericItemToMailBoxReponse(const std::vector<NetworkItem>& mailItems, Done nextAction) {
    // nextAction runs either way: at once when nothing went to the mailbox, otherwise it is given
    // to the popup.
    if (mailItems.empty()) return Run(std::move(nextAction));
    std::string list;
    for (const NetworkItem& item : mailItems)
        list += (list.empty() ? "" : Localization::Get(", ")) + GameText::GetNetworkItemNameAmount(item);
    Popup::PopupMessage(Localization::Get("請往信箱領取"), list, std::move(nextAction));
}

void GameManagerItems::UISyncItemAmount(const std::vector<NetworkItem>& items) {
    for (const NetworkItem& item : items) {
        // Both kinds of gold redraw the same display. Types not named here cause no redraw.
        if (item.Type == NetworkItemEnum::Gold || item.Type == NetworkItemEnum::FreeGold) Game().Show(GameChange::Diamonds);
        if (item.Type == NetworkItemEnum::Stamina) Game().Show(GameChange::Stamina);
    }
}

// ---- what nothing asks yet ----

ItemUseValidityStatus GameManagerItems::ProbeAccountItemUseValidity(const ItemData& itemData) {
    // Goes through the rewards in order and returns the first obstacle. Stock and earlier uses are
    // looked at for slot expansion only: with at most 5 uses, a fifth is still valid and a sixth
    // gives MaxItemUseCount. An item without account rewards is valid.
    const dbPlayerItem held = RecordOfItem(itemData.ItemID);
    for (const AccountReward& reward : itemData.AccountRewards) {
        if (reward.Type == AccountRewardType::Stamina && GameManager::GetCurrentStamina() >= Server().configGame.MaxStaminaValue)
            return ItemUseValidityStatus::ExceedStaminaCap;
        if (reward.Type != AccountRewardType::CharSlotExpansion) continue;
        if (Game().CharacterSlotExpansionLimitCheck()) return ItemUseValidityStatus::ExceedMaxCharSlotCapacity;
        if (held.ITM_ItemAmount <= 0) return ItemUseValidityStatus::NoInventory;
        if (held.ITM_ItemUsedAmount >= itemData.MaxUsePerChar) return ItemUseValidityStatus::MaxItemUseCount;
    }
    return ItemUseValidityStatus::Valid;
}

// Unlike HasItemsReachMaxCount, this limits gold too, ignores what is still to come, and leaves
// character slots without a limit.
int GameManagerItems::GetItemClaimInventoryStatus(const std::vector<NetworkItem>& items, std::vector<NetworkItem>& exceedCapItems) {
    const dbPlayerInfo& player = Server().playerInfo;
    const int64_t mostGold = Server().configGame.MaxGoldValue;
    exceedCapItems.clear();
    for (const NetworkItem& item : items) {
        Holding held;
        if (item.Type == NetworkItemEnum::Gold)
            held = {player.PLY_Gold, mostGold};
        else if (item.Type == NetworkItemEnum::FreeGold)
            held = {int64_t{player.PLY_Gold} + player.PLY_FreeGold, mostGold};
        else if (item.Type != NetworkItemEnum::CharacterSlot)
            held = HoldingOf(item);
        if (held.Has + item.Amount > held.Cap) exceedCapItems.push_back(item);
    }
    // Must come before the sizes are compared: for an empty list both are 0, and it would
    // otherwise be reported as nothing fitting.
    if (exceedCapItems.empty()) return 0;
    return exceedCapItems.size() == items.size() ? 2 : 1;
}

}  // namespace sorvane
