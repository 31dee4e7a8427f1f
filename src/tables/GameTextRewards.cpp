/*
 * Builds the texts for rewards, server items, prices and failed requests. Three constant tables
 * carry most of the knowledge: one leads from a reward type to the stat that names it, one from an
 * error to its message, one from a server item to its key and the place of its amount. Small
 * search helpers scan them, and the public functions handle what a table cannot express, such as
 * names that depend on an id, which come from the look-ups by id in GameText. A type missing from
 * a table is no failure but selects the fallback, so adding or removing a row changes which branch
 * the callers take.
 */
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/APIError.h"
#include "model/APIRequestFunc.h"
#include "model/CharReward.h"
#include "model/NetworkItem.h"
#include "tables/GameStat.h"
#include "tables/GameText.h"
#include "tables/Localization.h"

namespace sorvane::GameText {

namespace {

// A permanent reward and its Temp counterpart lead to the same stat, so their texts are equal and
// do not tell how long the effect lasts. RewardText takes the first row that matches, and a type
// without a row or a case of its own there yields an empty text.
const struct {
    GameRewardType type;
    GameStat stat;
} kRewardStats[] = {
    {GameRewardType::MoodIndex, GameStat::Mood},
    {GameRewardType::SpiritIndex, GameStat::Spirit},
    {GameRewardType::EncounterIndex, GameStat::Encounter},
    {GameRewardType::EvaluationIndex, GameStat::Evaluation},
    {GameRewardType::HealthIndex, GameStat::Health},
    {GameRewardType::Strength, GameStat::Strength},
    {GameRewardType::TempStrength, GameStat::Strength},
    {GameRewardType::Constitution, GameStat::Constitution},
    {GameRewardType::TempConstitution, GameStat::Constitution},
    {GameRewardType::Dexerity, GameStat::Dexerity},
    {GameRewardType::TempDexerity, GameStat::Dexerity},
    {GameRewardType::Insight, GameStat::Insight},
    {GameRewardType::TempInsight, GameStat::Insight},
    {GameRewardType::Fortune, GameStat::Fortune},
    {GameRewardType::TempFortune, GameStat::Fortune},
    {GameRewardType::AllFive, GameStat::TheFive},
    {GameRewardType::Cash, GameStat::Cash},
    {GameRewardType::Exp, GameStat::Exp},
    {GameRewardType::Performance, GameStat::Performance},
    {GameRewardType::Veterancy, GameStat::Veterancy},
    {GameRewardType::AccuracyBase, GameStat::Accuracy},
    {GameRewardType::TempAccuracy, GameStat::Accuracy},
    {GameRewardType::AttackBase, GameStat::Attack},
    {GameRewardType::TempAttack, GameStat::Attack},
    {GameRewardType::DamageReduction, GameStat::DamageReduction},
    {GameRewardType::TempDamageReduction, GameStat::DamageReduction},
    {GameRewardType::CritDamageMod, GameStat::CritMod},
    {GameRewardType::TempCritMod, GameStat::CritMod},
    {GameRewardType::Evasion, GameStat::Evasion},
    {GameRewardType::TempEvasion, GameStat::Evasion},
    {GameRewardType::MeleeDefence, GameStat::MeleeDefence},
    {GameRewardType::TempMeleeDef, GameStat::MeleeDefence},
    {GameRewardType::WeaponDefence, GameStat::WeaponDefence},
    {GameRewardType::TempWeaponDef, GameStat::WeaponDefence},
    {GameRewardType::Initiative, GameStat::Initiative},
    {GameRewardType::TempInitiative, GameStat::Initiative},
    {GameRewardType::HealthMax, GameStat::HPMax},
    {GameRewardType::TempHpMax, GameStat::HPMax},
    {GameRewardType::ManaMax, GameStat::ManaMax},
    {GameRewardType::TempManaMax, GameStat::ManaMax},
    {GameRewardType::StartMana, GameStat::ManaStart},
    {GameRewardType::TempManaStart, GameStat::ManaStart},
    {GameRewardType::Smartness, GameStat::Smartness},
    {GameRewardType::Logic, GameStat::Logic},
    {GameRewardType::Creativity, GameStat::Creativity},
    {GameRewardType::Solving, GameStat::Solving},
    {GameRewardType::Communications, GameStat::Communications},
    {GameRewardType::Charisma, GameStat::Charisma},
    {GameRewardType::Frugality, GameStat::Frugality},
    {GameRewardType::CombatLore, GameStat::CombatLore},
    {GameRewardType::Hardiness, GameStat::Hardiness},
    {GameRewardType::HealthAwareness, GameStat::HealthCare},
    {GameRewardType::JobHopper, GameStat::JobHopper},
};

// The errors that explain themselves to a player.
const struct {
    // Having a row here also steers APIFuncError: a listed error is usually shown by its message
    // alone, an unlisted one by the numbers of request and error.
    APIError error;
    // Several errors may share a key, as FriendShipNotExist and FriendShipNotAgree do, so the
    // message cannot be traced back to a single error.
    LocalizationKeys key;
} kErrors[] = {
    {APIError::NoError, LocalizationKeys::Error_NoError},
    {APIError::WrongApplicationVersion, LocalizationKeys::Error_WrongApplicationVersion},
    {APIError::WrongDataVersion, LocalizationKeys::Error_WrongDataVersion},
    {APIError::WrongPlayerId, LocalizationKeys::Error_WrongPlayerID},
    {APIError::PlayerIdIsBan, LocalizationKeys::Error_PlayerIdIsBan},
    {APIError::WrongPassword, LocalizationKeys::Error_WrongPassword},
    {APIError::WrongSessionKey, LocalizationKeys::Error_WrongSessionKey},
    {APIError::ServerBusy, LocalizationKeys::Error_ServerBusy},
    {APIError::SocialIdAlreadyBind, LocalizationKeys::Error_SocialIdAlreadyBind},
    {APIError::SocialIdNotExist, LocalizationKeys::Error_SocialIdNotExist},
    {APIError::SocialAlreadyBindOtherID, LocalizationKeys::Error_SocialAlreadyBindOtherID},
    {APIError::TransferCodeNotExist, LocalizationKeys::Error_TransferCodeNotExist},
    {APIError::NotEnoughItem, LocalizationKeys::Error_NotEnoughItem},
    {APIError::ReachItemLimit, LocalizationKeys::Error_ReachItemLimit},
    {APIError::WillReachItemLimit, LocalizationKeys::Error_WillReachItemLimit},
    {APIError::ItemCantUse, LocalizationKeys::Error_ItemCantUse},
    {APIError::ItemNotOpenToBuy, LocalizationKeys::Error_ItemNotOpenToBuy},
    {APIError::WrongItem, LocalizationKeys::Error_WrongItem},
    {APIError::ShopEventPointRewardRedeemed, LocalizationKeys::Error_ShopEventPointRewardRedeemed},
    {APIError::ItemUsedAmountLimit, LocalizationKeys::Error_ItemUsedAmountLimit},
    {APIError::ShopEventPointNotEnough, LocalizationKeys::Error_ShopEventPointNotEnough},
    {APIError::FriendShipNotExist, LocalizationKeys::Error_NoFriends},
    {APIError::FriendShipNotAgree, LocalizationKeys::Error_NoFriends},
    {APIError::FriendRedeemed, LocalizationKeys::NoGiftRedeem},
    {APIError::OtherPlayerCharacterNotExist, LocalizationKeys::Error_OtherChampion},
    {APIError::ShopWillOverLimit, LocalizationKeys::Guild_PointEx_CountLimitReached},
    {APIError::SectDepartmentCantAction, LocalizationKeys::Guild_NotOpen},
    {APIError::SectDepartmentCapactiyRearch, LocalizationKeys::Guild_NoRoom},
    {APIError::SectDepartmentMaxLevelRearch, LocalizationKeys::Guild_MaxDeptLevelReached},
    {APIError::SectDepartmentTotalLevelLimitRearch, LocalizationKeys::Guild_MaxDeptLevelSumReached},
    {APIError::SectDepartmentNotMeetActionReqestment, LocalizationKeys::Guild_CharTooNew},
    {APIError::SectDepartmentBuilderLimit, LocalizationKeys::Guild_MaxUpgradeSlotUsageReached},
    {APIError::SectDepartmentLevelCantUnlockYet, LocalizationKeys::Guild_PleaseLevelUpHQ},
    {APIError::SectStageIndexIsFinish, LocalizationKeys::Guild_Event_Won},
    {APIError::SectFriendAsisstanceDailyRequestLimit, LocalizationKeys::Guild_Event_HelpRequest_DailyLimitReached},
    {APIError::SectCharacterDailyChallangeLimit, LocalizationKeys::Guild_CharGuildModeUsed},
    {APIError::NotEnoughCardItem, LocalizationKeys::Error_NotEnoughItem},
    {APIError::NotEnoughCardPiece, LocalizationKeys::Error_NotEnoughItem},
    {APIError::OverBuyLimit, LocalizationKeys::Error_OverBuyLimit},
    {APIError::NotEnoughStamina, LocalizationKeys::Error_NotEnoughStamina},
    {APIError::CharacterCountReachLimit, LocalizationKeys::Error_CharacterCountReachLimit},
    {APIError::CharacterNotUnlockYet, LocalizationKeys::Error_CharacterNotUnlockYet},
    {APIError::CharacterSaveSlotRereachLimit, LocalizationKeys::Error_CharacterSaveSlotRereachLimit},
    {APIError::CharacterGradeAlreadyMax, LocalizationKeys::Error_CharacterGradeAlreadyMax},
    {APIError::RepresentativeCharacterCantBeEmpty, LocalizationKeys::Error_CannotDeleteLastCharacter},
    {APIError::DrawScheduleNotExist, LocalizationKeys::Error_DrawScheduleNotExist},
    {APIError::AdsSettingReachDailyLimit, LocalizationKeys::Error_AdsSettingReachDailyLimit},
    {APIError::ForceRelogin, LocalizationKeys::Error_ForceRelogin},
};

// Items of the server that have a text of their own, and where their amount stands. The guild's currencies
// have no kind to name.
const struct NetworkItemName {
    // At most one row per type is of use, since Find stops at the first match. Coin, Gold and
    // FreeGold have separate rows with equal content, so the player sees one currency.
    NetworkItemEnum type;
    // The key is for localized text; kind is the fixed name that GetNetworkItemType returns
    // without localization. A null kind makes that function return an empty string in both modes,
    // while the key still serves the functions that name a concrete item.
    const char *key, *kind;
    // For an amount of 5, Before gives 5 and then the name, Behind the name and then 5, and Times
    // puts the localized x between name and 5. Nowhere hands the item on to
    // GetNetworkItemNameOnly, where the id or the star grade matters more.
    enum { Before, Behind, Times, Nowhere } amount;
} kNetworkItems[] = {
    {NetworkItemEnum::Coin, "NetworkItemEnum_FreeGold", "作幣", NetworkItemName::Before},
    {NetworkItemEnum::Gold, "NetworkItemEnum_FreeGold", "作幣", NetworkItemName::Before},
    {NetworkItemEnum::FreeGold, "NetworkItemEnum_FreeGold", "作幣", NetworkItemName::Before},
    {NetworkItemEnum::CharacterUnlock, "NetworkItemEnum_CharacterUnlock", "角色", NetworkItemName::Nowhere},
    {NetworkItemEnum::Gacha_NPC, "NetworkItemEnum_NPC", "NPC角色", NetworkItemName::Nowhere},
    {NetworkItemEnum::CharacterSlot, "NetworkItemEnum_CharacterSlot", "角色欄位", NetworkItemName::Times},
    {NetworkItemEnum::CharacterSaveSlot, "NetworkItemEnum_CharacterSaveSlot", "SAVE欄位", NetworkItemName::Times},
    {NetworkItemEnum::TalentExchangePoint, "NetworkItemEnum_TalentExchangePoint", "履歷積分", NetworkItemName::Behind},
    {NetworkItemEnum::Talent, "NetworkItemEnum_Talent", "履歷", NetworkItemName::Nowhere},
    {NetworkItemEnum::Stamina, "NetworkItemEnum_Stamina", "行動點", NetworkItemName::Before},
    {NetworkItemEnum::SectPoint, "Guild_ExchangePoints", nullptr, NetworkItemName::Times},
    {NetworkItemEnum::Soul, "Guild_Soul", nullptr, NetworkItemName::Times},
    {NetworkItemEnum::SectCoin, "Guild_Capital", nullptr, NetworkItemName::Times},
};

// The result points into the constant table, so it stays valid and must not be freed. Null is a
// normal answer, for example for Item, Dollar and MonthCard, and callers must test for it before
// reading a key.
const NetworkItemName* Find(NetworkItemEnum type) {
    for (const NetworkItemName& item : kNetworkItems)
        if (item.type == type) return &item;
    return nullptr;
}

std::string RewardText(const CharReward& reward, int multiplyier, bool localize) {
    // The multiplier applies to amounts only. The cases below that read reward.Value directly
    // treat it as an id, and a multiplied id would name another record.
    std::string value = ValuePlus(reward.Value * multiplyier);
    switch (reward.Type) {
        // These names come from the data rows as they stand, so localize has no influence on them.
        // In the StatusEffect case it affects only the word behind the name.
        case GameRewardType::FoundationTechLevel: return GetFoundationTechName(reward.Value);
        case GameRewardType::InnerStrengthLevel: return GetInnerStrengthName(reward.Value);
        case GameRewardType::SpecialStrikeLevel: return GetSpecialStrikeName(reward.Value);
        case GameRewardType::StatusEffect: return GetCharStatusName(reward.Value) + GetGameStat(GameStat::StatusEffect, localize);
        case GameRewardType::ActiveSStrikeSlot: return GetGameStat(GameStat::ActiveSStrikeSlot, localize) + "[" + value + "]";
        default: break;
    }
    // The long names of abilities stand apart from their figure in every language.
    const bool isAbility = reward.Type >= GameRewardType::Smartness && reward.Type <= GameRewardType::JobHopper;
    for (const auto& [type, stat] : kRewardStats)
        if (type == reward.Type) return Apart(GetGameStat(stat, localize) + (isAbility ? "\u00A0" : "")) + value;
    // The caller sees an empty string for a reward type without a row, and no error is logged.
    return {};
}

// The message for an error that the player can understand without numbers.
const LocalizationKeys* KeyOf(APIError error) {
    // The address of the key inside the table is returned, so that null can mean "show the number
    // instead" without reserving one of the keys for it.
    for (const auto& row : kErrors)
        if (row.error == error) return &row.key;
    return nullptr;
}

// The tags are rich text for the display, so the result is meant for a label that interprets them
// and not for a log.
std::string Yellow(const std::string& text) { return "<color=yellow>" + text + "</color>"; }

}  // namespace

std::string GetRewardDescription(const std::vector<CharReward>& rewards, int multiplyier, bool localize) {
    std::string text;
    // The separator goes in front of each reward but the first, by position. One multiplier holds
    // for the whole list.
    for (size_t i = 0; i < rewards.size(); ++i)
        text += (i > 0 ? Localization::Get(", ") : "") + RewardText(rewards[i], multiplyier, localize);
    // An empty list ends here, and so does a single reward without a text, so the caller gets the
    // default wording instead of a blank label.
    return text.empty() ? Localization::Get("CombatStyle_Default") : text;
}

std::string GetRewardDescription(const CharReward& reward, int multiplyier, bool localize) {
    // Wrapping the reward in a list of one selects the overload above, so both share the default
    // wording for an empty result.
    return GetRewardDescription(std::vector{reward}, multiplyier, localize);
}

// Names the kind of an item without looking at an id or amount. Types with neither a case nor a
// row, such as MonthCard, give an empty string, as do the guild's currencies.
std::string GetNetworkItemType(NetworkItemEnum itemEnum, bool localize) {
    switch (itemEnum) {
        case NetworkItemEnum::None: return "null";
        case NetworkItemEnum::Error: return "Err";
        case NetworkItemEnum::Item: return localize ? Localization::Get("物品") : "物品";
        // This call also writes an error to the log, since the label for real money is not known
        // here.
        case NetworkItemEnum::Dollar: return GetRMTCurrencyLabel();
        default: break;
    }
    const NetworkItemName* item = Find(itemEnum);
    if (!item || !item->kind) return {};
    return localize ? Localization::Get(item->key) : item->kind;
}

std::string GetNetworkItemNameAmount(const NetworkItem& networkItem) {
    std::string amount = ToText(networkItem.Amount);
    const NetworkItemName* item = Find(networkItem.Type);
    // Without a row the item counts as Nowhere. The three cases that read item->key can therefore
    // only be reached with a valid pointer.
    switch (item ? item->amount : NetworkItemName::Nowhere) {
        case NetworkItemName::Before: return amount + Localization::Get(item->key);
        case NetworkItemName::Behind: return Localization::Get(item->key) + amount;
        case NetworkItemName::Times: return Localization::Get(item->key) + Localization::Get("x") + amount;
        default: break;
    }
    // Ordinary items have no row because their name depends on the id: three of an item are shown
    // as its name, the localized x and 3.
    if (networkItem.Type == NetworkItemEnum::Item) return GetItemName(networkItem.ID) + Localization::Get("x") + amount;
    // The id is printed because the type alone does not tell what was received. This test must
    // come before the last line, whose fallback words the same case with other spacing.
    if (networkItem.Type == NetworkItemEnum::MonthCard || !IsDefined(networkItem.Type))
        return Localization::Get("UnknownItem") + "[ID " + ToText(networkItem.ID) + "]x" + amount;
    // What remains has its amount left out or worked into the name: an unlocked character, an NPC,
    // a talent, and the types None, Error and Dollar.
    return GetNetworkItemNameOnly(networkItem);
}

// Types whose name needs the id are handled in the switch, the others by their row in the table.
// The amount is ignored except for the star grade of a character and in the fallback for unknown
// items.
std::string GetNetworkItemNameOnly(const NetworkItem& networkItem) {
    switch (networkItem.Type) {
        case NetworkItemEnum::None: return "null";
        case NetworkItemEnum::Error: return "Err";
        case NetworkItemEnum::Dollar: return GetRMTCurrencyLabel();
        case NetworkItemEnum::Item: return GetItemName(networkItem.ID);
        // The amount of an unlocked character is its star grade.
        case NetworkItemEnum::CharacterUnlock:
            // An amount of 3 fills the first place and the character's name the second, so a
            // translation can put grade and name in another order.
            return Localization::Format("{0}星{1}", {ToText(networkItem.Amount), GetCharacterName(networkItem.ID)});
        case NetworkItemEnum::Gacha_NPC: return Localization::Get("NetworkItemEnum_NPC") + " " + GetNPCName(networkItem.ID);
        case NetworkItemEnum::Talent:
            return Localization::Get("NetworkItemEnum_Talent") + Localization::Get(":") + GetTalentName(networkItem.ID);
        default: break;
    }
    // The types with a row that also have a case above never get here, so for CharacterUnlock,
    // Gacha_NPC and Talent the table's key is used only by GetNetworkItemType.
    if (const NetworkItemName* item = Find(networkItem.Type)) return Localization::Get(item->key);
    return Localization::Get("UnknownItem") + "[ID " + ToText(networkItem.ID) + "] x " + ToText(networkItem.Amount);
}

std::string ListNetworkItems(const std::vector<NetworkItem>& networkItems) {
    std::string text;
    // One item per line, without a line break at the end; an empty list gives an empty string.
    // Items for which IsNothing holds are not filtered here, unlike in GetNetworkItemNames.
    for (size_t i = 0; i < networkItems.size(); ++i) text += (i > 0 ? "\n" : "") + GetNetworkItemNameAmount(networkItems[i]);
    return text;
}

std::string GetNetworkItemNames(const std::vector<NetworkItem>& networkItems) {
    std::string text;
    // The names follow each other without a separator, so the result reads well mainly for a list
    // with one real item.
    for (const NetworkItem& item : networkItems)
        if (!item.IsNothing()) text += GetNetworkItemNameOnly(item);
    return text;
}

std::string GetGameStorePriceString(const NetworkItem& price) {
    std::string amount = ToText(price.Amount);
    // The coin currencies return the bare number, so the caller has to show which currency is
    // meant. The guild's currencies carry their name because the number alone would not tell them
    // apart.
    switch (price.Type) {
        case NetworkItemEnum::Coin:
        case NetworkItemEnum::Gold:
        case NetworkItemEnum::FreeGold: return amount;
        case NetworkItemEnum::Item: return amount + "物品[ID " + ToText(price.ID) + "]";
        case NetworkItemEnum::SectPoint:
        case NetworkItemEnum::Soul:
        case NetworkItemEnum::SectCoin: return amount + GetNetworkItemNameOnly(price);
        // Dollar ends here as well, since this function only words prices paid in items or game
        // currencies. The text names the type to make a wrong price entry easy to find.
        default: return "Undefined price type " + Name(price.Type) + " " + amount;
    }
}

std::string GetRMTCurrencyLabel() {
    // Each call logs, so a Dollar item that reaches the naming functions above leaves a trace, and
    // the player sees only the placeholder.
    LogError("Costs in real money are shown by the purchase service");
    return "###";
}

std::string GetAPIError(APIError error) {
    // Internal tests get the bare member name without colour or reason, so testers see the exact
    // error even where several share one message.
    if (IsInternalTest()) return Name(error);
    const LocalizationKeys* key = KeyOf(error);
    // An error without a row still gives a message, with its number inserted into the general
    // text.
    std::string text = key ? Localization::Get(*key)
                           : InsertValues(Localization::Get(LocalizationKeys::Error_APIError), {ToText(static_cast<int>(error))});
    return Yellow(Localization::Get("原因： ") + text);
}

// The function has the same name as the enum and hides it inside this namespace, which is why the
// type is written with sorvane:: in front. Outside internal tests the player sees only the
// request's number.
std::string APIRequestFunc(sorvane::APIRequestFunc request) {
    if (IsInternalTest()) return IsDefined(request) ? Name(request) : std::string();
    return InsertValues(Localization::Get(LocalizationKeys::Error_APIFunc), {ToText(static_cast<int>(request))});
}

std::string APIFuncError(sorvane::APIRequestFunc request, APIError error) {
    // In internal tests both names are shown, the request on the first line and the error on the
    // second, before any of the special cases below can replace them.
    if (IsInternalTest()) return APIRequestFunc(request) + "\n" + GetAPIError(error);
    // A friend too many is refused by the same code as a gift too many.
    using F = sorvane::APIRequestFunc;
    // This must come before the table look-up: FriendRedeemLimit has no row there, so without this
    // branch a full friend list would be reported by numbers only. For other requests the same
    // error still takes that path.
    if (error == APIError::FriendRedeemLimit && (request == F::InviteFriendship || request == F::AcceptFriendship))
        return Yellow(Localization::Get("原因： ") + Localization::Get(LocalizationKeys::Error_FriendListFull));
    // A wrong player id is the client's own fault: the numbers help more than the text.
    if (KeyOf(error) && error != APIError::WrongPlayerId) return GetAPIError(error);
    // The order of the values matters: the request's number fills the first place in the text and
    // the error's number the second.
    return Yellow(Localization::Get("原因：") + InsertValues(Localization::Get(LocalizationKeys::Error_APIFuncError),
                                                             {ToText(static_cast<int>(request)), ToText(static_cast<int>(error))}));
}

}  // namespace sorvane::GameText
