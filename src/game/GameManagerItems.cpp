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
dbPlayerItem RecordOfItem(int ItemID) {
    const auto& items = Server().PlayerItems;
    const auto item = std::ranges::find(items, ItemID, &dbPlayerItem::ITM_ItemID);
    return item == items.end() ? dbPlayerItem{} : *item;
}

bool GivesStamina(const ItemData& item) {
    return std::ranges::find(item.AccountRewards, AccountRewardType::Stamina, &AccountReward::Type) != item.AccountRewards.end();
}

ItemUseValidityStatus ItemUseValidClientCheck(const ItemData& item, ItemUsagePoint UsageMode, bool IsRumourPanelActive) {
    if (GivesStamina(item) && GameManager::GetCurrentStamina() >= Server().configGame.MaxStaminaValue)
        return ItemUseValidityStatus::ExceedStaminaCap;
    const auto& character = SinglePlayerData::Instance->CharData;
    return GameSystem::CanItemBeUsed(RecordOfItem(item.ItemID).ITM_ItemAmount, Tables(), character ? &*character : nullptr, item, UsageMode,
                                     IsRumourPanelActive);
}

std::string ReasonOf(ItemUseValidityStatus validity) {
    using enum ItemUseValidityStatus;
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
    if (Game().CharacterSlotExpansionLimitCheck()) return Popup::PopupMessage("", Localization::Get("ItemUse_Invalid_MaxCharCountReach"));
    const dbPlayerItem record = RecordOfItem(GameValues::ExpandCharSlotLimitItemID);
    const ItemData* item = Tables().GetAccountItem(GameValues::ExpandCharSlotLimitItemID);
    const std::string name = item ? item->ItemName : Localization::Get("ItemUse_Raise_CharPopItem");
    if (record.ITM_ItemAmount <= 0) return Popup::PopupMessage("", Localization::Get("NoItemInInventory") + Localization::Get(":") + name);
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

void UseStaminaItem(const ItemData& item, int UseCount) {
    const Done tell = [id = item.ItemID, name = item.ItemName] {
        UINotification::AddNoficationRequest(Localization::Get("OnUseItemNote") + name);
        TouchParticle::PlayUseItemPS();
        Game().Show(GameChange::Items, id);
    };
    Game().OnUseStaminaRecoveryItem(item.ItemID, UseCount, tell, OnUseItemFail);
}

void ProcessAccountRewardItemUse(const ItemData& item, int UseCount) {
    switch (item.AccountRewards.front().Type) {
        case AccountRewardType::Stamina: return UseStaminaItem(item, UseCount);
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
void UseItemCharReward(const ItemData& item, int UseCount) {
    const Done play = [id = item.ItemID, name = item.ItemName] {
        UINotification::AddNoficationRequest(Localization::Get("OnUseItemNote") + name, NoteColor::System, false, CharValues::None, true);
        Game().Show(GameChange::Items, id);
        if (auto& session = SinglePlayerData::Instance->GameSession) ++session->ActionCompleted;
        Game().ClientActionExecuteSwitch();
    };
    Game().UseItem(item.ItemID, UseCount, play, OnUseItemFail);
}

}  // namespace

// ---- use ----

int GameManagerItems::GetItemAmount(int ItemID) {
    const std::vector<dbPlayerItem>& items = Server().PlayerItems;
    const auto item = std::ranges::find(items, ItemID, &dbPlayerItem::ITM_ItemID);
    return item == items.end() ? 0 : item->ITM_ItemAmount;
}

void GameManagerItems::UseItemProbe(int ItemID, int UseCount, ItemUsagePoint UsageMode, Done OnItemUseSuccess) {
    const ItemData* item = Tables().GetAccountItem(ItemID);
    if (!item) return Popup::PopupMessage("", Localization::Get(LocalizationKeys::MissingData));
    const ItemUseValidityStatus validity = ItemUseValidClientCheck(*item, UsageMode, Game().IsRumourPanelActive());
    if (validity != ItemUseValidityStatus::Valid) return UINotification::AddNoficationRequest(ReasonOf(validity));
    LogInfo("Using Item " + ToText(ItemID) + "  mode: " + Name(UsageMode));
    switch (item->Usage) {
        case ItemUsagePoint::System:
        case ItemUsagePoint::SystemCharRaise:
            if (ItemID == GameValues::ExpandCharSlotLimitItemID) return UseExpandCharacterSlotItem();
            if (!item->AccountRewards.empty()) return ProcessAccountRewardItemUse(*item, UseCount);
            LogInfo("No Account Reward present in Item Data ID: " + ToText(ItemID));
            return UINotification::AddNoficationRequest(Localization::Get("ItemUse_Invalid_UseInStore"));
        case ItemUsagePoint::CharRaising: {
            const Done use = [item = *item, UseCount] { UseItemCharReward(item, UseCount); };
            if (item->Type != ItemData::ItemType::SkillTome) return use();
            const std::string question =
                GameText::InsertValues(Localization::Get("Inventory_UseSkillTomeConfirmation"),
                                       {Character().CharacterName, GameText::GetRewardDescription(item->CharRewards)});
            return Confirmation::StartConfirmationWindow("", question, use);
        }
        case ItemUsagePoint::Combat: return Game().UseBattleItem(*item, UseCount, std::move(OnItemUseSuccess));
        default: return;
    }
}

void GameManagerItems::UseItem(int ItemID, int UseAmount, Done OnSuccess, Fail OnFail) {
    Game().ClearClientActoinQueue();
    Game().MarkInspectedItem(ItemID, true);
    Game().Show(GameChange::NewItems);
    const auto take = [=](const UseItem_RreedReplyObj& reply) {
        UISoundPlayer::Play(UISound::UseItem);
        if (!reply.breedData.PCR_ID)
            return Popup::PopupMessage("", Localization::Get(LocalizationKeys::MissingData), [] { Game().ForceReturnLoginScreen(); });
        Game().TakeBreedData(reply.breedData, OnSuccess);
    };
    NetworkManager& network = Network();
    const auto& character = SinglePlayerData::Instance->CharData;
    network.UseItem_Breed(Ask<UseItem_RreedReplyObj>(F::UseItem_Breed, "使用物品", take, OnFail), ItemID, UseAmount,
                          character ? character->CharID : -1, GameManager::GetCurrentCharActionCount(),
                          NetworkManager::GetClientLogicVersion(), network.IsOldLogicVersion());
}

void GameManagerItems::OnUseStaminaRecoveryItem(int ItemID, int UseCount, Done OnSuccess, Fail OnFail) {
    const auto take = [=](const RecoverStamina_byItemReplyObj&) {
        UISoundPlayer::Play(UISound::UseItem);
        Run(OnSuccess);
        Game().Show(GameChange::Items);
        Game().Show(GameChange::Stamina);
    };
    Network().RecoverStamina_byItem(Ask<RecoverStamina_byItemReplyObj>(F::RecoverStamina_byItem, "恢復行動點", take, OnFail), ItemID,
                                    UseCount);
}

void GameManagerItems::ExpandCharacterSlot(Then<int> OnSuccess, Fail OnFail) {
    const auto take = [=](const ExpandPlayerCharacterSlot_ByItemReplyObj& reply) {
        UISoundPlayer::Play(UISound::UseItem);
        Run(OnSuccess, reply.NewCompleteCharacterSlotAmount);
    };
    Network().ExpandPlayerCharacterSlot_ByItem(
        Ask<ExpandPlayerCharacterSlot_ByItemReplyObj>(F::ExpandPlayerCharacterSlot_ByItem, "Expand Char Slot", take, OnFail));
}

void GameManagerItems::ChangeCharacterNameByItem(int CharID, const std::string& NewName, Done OnSuccess, Fail OnFail) {
    Network().ChangePlayerCharacterName_ByItem(
        Ask<ChangePlayerCharacterName_ByItemReplyobj>(
            F::ChangePlayerCharacterName_ByItem, "改名換姓", [=](const auto&) { Run(OnSuccess); }, OnFail),
        CharID, NewName);
}

void GameManagerItems::GetItemInventory(Then<const std::vector<dbPlayerItem>&> OnSuccess, Fail OnFail) {
    Network().GetPlayerItemList(Ask<GetPlayerItemListReplyObj>(
        F::GetPlayerItemList, "物品存貨", [=](const auto& reply) { Run(OnSuccess, reply.dbPlayerItems); }, OnFail));
}

// ---- how much the player can hold ----

namespace {

struct Holding {
    int64_t Has = 0, Cap = INT64_MAX;
};

Holding HoldingOf(const NetworkItem& item) {
    const ServerData& data = Server();
    switch (item.Type) {
        case NetworkItemEnum::CharacterSlot: return {data.GetPlayingSaveCharacterMSlotCountLimit(), GameValues::MaxCharSlotCapacity};
        case NetworkItemEnum::Stamina: return {GameManager::GetCurrentStamina(), data.configGame.MaxStaminaValue};
        case NetworkItemEnum::Item:
            if (const ItemData* row = Tables().GetAccountItem(item.ID)) return {RecordOfItem(item.ID).ITM_ItemAmount, row->MaxCount};
            return {};
        default: return {};
    }
}

}  // namespace

bool GameManagerItems::HasItemsReachMaxCount(const std::vector<NetworkItem>& items, std::vector<NetworkItem>& exceedCapItems,
                                             std::vector<NetworkItem>* ToAddAmounts) {
    exceedCapItems.clear();
    for (const NetworkItem& item : items) {
        Holding held = HoldingOf(item);
        if (ToAddAmounts)
            for (const NetworkItem& pending : *ToAddAmounts)
                if (pending.Type == item.Type && pending.ID == item.ID) held.Has += pending.Amount;
        if (held.Has + item.Amount > held.Cap) exceedCapItems.push_back(item);
    }
    if (ToAddAmounts && exceedCapItems.empty()) ToAddAmounts->insert(ToAddAmounts->end(), items.begin(), items.end());
    return !exceedCapItems.empty();
}

// ---- after a grant ----

void GameManagerItems::GenericItemToMailBoxReponse(const std::vector<NetworkItem>& mailItems, Done NextAction) {
    if (mailItems.empty()) return Run(std::move(NextAction));
    std::string list;
    for (const NetworkItem& item : mailItems) list += (list.empty() ? "" : ", ") + GameText::GetNetworkItemNameAmount(item);
    Popup::PopupMessage("", list, std::move(NextAction));
}

void GameManagerItems::UISyncItemAmount(const std::vector<NetworkItem>& items) {
    for (const NetworkItem& item : items) {
        if (item.Type == NetworkItemEnum::Gold || item.Type == NetworkItemEnum::FreeGold) Game().Show(GameChange::Diamonds);
        if (item.Type == NetworkItemEnum::Stamina) Game().Show(GameChange::Stamina);
    }
}

// ---- what nothing asks yet ----

ItemUseValidityStatus GameManagerItems::ProbeAccountItemUseValidity(const ItemData& itemData) {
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

int GameManagerItems::GetItemClaimInventoryStatus(const std::vector<NetworkItem>& items, std::vector<NetworkItem>& ExceedCapItems) {
    const dbPlayerInfo& player = Server().playerInfo;
    const int64_t mostGold = Server().configGame.MaxGoldValue;
    ExceedCapItems.clear();
    for (const NetworkItem& item : items) {
        Holding held;
        if (item.Type == NetworkItemEnum::Gold)
            held = {player.PLY_Gold, mostGold};
        else if (item.Type == NetworkItemEnum::FreeGold)
            held = {int64_t{player.PLY_Gold} + player.PLY_FreeGold, mostGold};
        else if (item.Type != NetworkItemEnum::CharacterSlot)
            held = HoldingOf(item);
        if (held.Has + item.Amount > held.Cap) ExceedCapItems.push_back(item);
    }
    if (ExceedCapItems.empty()) return 0;
    return ExceedCapItems.size() == items.size() ? 2 : 1;
}

}  // namespace sorvane
