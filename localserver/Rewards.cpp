/*
 * Changes what a player owns: rewards go in, prices come out, adverts and stamina are counted, and
 * mail takes what does not fit. Grant hands its list to Grants, which treats each entry by its
 * kind and reports those not given as they stand. Charge and Balances find the counter to work on
 * through Currency. The functions work directly on the player they are handed and store nothing,
 * so keeping or dropping the changes is left to the caller.
 */
#include "localserver/Rewards.h"

#include <algorithm>

#include "foundation/DateTimeExtension.h"
#include "foundation/NumberText.h"
#include "model/CharTemplate.h"
#include "model/CombatCharData.h"
#include "server/records/FieldGuideCount.h"
#include "server/records/RecordLists.h"

namespace sorvane::localserver {

namespace {

// Finds the counter for this kind, or null when there is none or the player has no sect. Asking
// for an item the player lacks adds a row through ItemAmount, so even a look at a balance can
// change the player.
int* Currency(Player& player, const NetworkItem& item) {
    dbPlayerInfo& info = player.Info;
    switch (item.Type) {
        case NetworkItemEnum::Coin: return &info.PLY_Coin;
        case NetworkItemEnum::Gold: return &info.PLY_Gold;
        case NetworkItemEnum::FreeGold: return &info.PLY_FreeGold;
        case NetworkItemEnum::Item: return &ItemAmount(player, item.ID);
        case NetworkItemEnum::TalentExchangePoint: return &info.PLY_TalentExchangePoint;
        case NetworkItemEnum::SectPoint: return player.Sect ? &player.Sect->SEC_PowerPoint : nullptr;
        case NetworkItemEnum::Soul: return player.Sect ? &player.Sect->SEC_Soul : nullptr;
        case NetworkItemEnum::SectCoin: return player.Sect ? &player.Sect->SEC_Coin : nullptr;
        default: return nullptr;
    }
}

// The kind of the month card that the player holds or held last.
const dbMonthCard* LastMonthCard(const ServerContent& content, const Player& player) {
    if (!player.MonthCard) return nullptr;
    const auto card = std::ranges::find(content.MonthCards, player.MonthCard->MHC_ID, &dbMonthCard::MHC_ID);
    return card == content.MonthCards.end() ? nullptr : &*card;
}

// The player's card goes in only together with its kind. The rules are given a pointer into the
// player, so gather them anew after the month card changes.
StaminaRules StaminaRulesFor(const ServerContent& content, const Player& player) {
    const dbMonthCard* card = LastMonthCard(content, player);
    return {content.Configuration, card ? &*player.MonthCard : nullptr, card};
}

class Grants {
public:
    Grants(Request& request, Player& player) : request_(request), player_(player) {}

    // Gives an entry as it stands, or returns what became of it.
    std::optional<NetworkItem_ProcessFail> Give(const NetworkItem& item) {
        dbPlayerInfo& info = player_.Info;
        switch (item.Type) {
            case NetworkItemEnum::CharacterUnlock: return Unlock(item);
            case NetworkItemEnum::Talent:
                if (FindBy(player_.UnlockedTalents, &dbPlayerUnlockTalent::PUT_TalentID, item.ID))
                    return Exchange({NetworkItemEnum::TalentExchangePoint, 0, 1}, ProcessFailEnum::TalentAlreadyUnlock);
                player_.UnlockedTalents.push_back({.PLY_ID = player_.ID(), .PUT_TalentID = item.ID, .PUT_Count = 1});
                return {};
            case NetworkItemEnum::Gacha_NPC: return Hire(item);
            case NetworkItemEnum::CharacterSlot: info.PLY_CharacterSlotLimit += item.Amount; return {};
            case NetworkItemEnum::CharacterSaveSlot: info.PLY_CharacterSaveSlotLimit += item.Amount; return {};
            case NetworkItemEnum::Stamina: ChangeStamina(request_.Content, player_, item.Amount, request_.Now); return {};
            case NetworkItemEnum::MonthCard: return GiveMonthCard(item);
            case NetworkItemEnum::Item: return GiveItem(item);
            // Sect currencies go through the sect's own methods here, not through the counters of
            // Currency. Without a sect nothing is added and no failure is reported.
            case NetworkItemEnum::SectPoint:
                if (player_.Sect) player_.Sect->AddPowerPoint(item.Amount);
                return {};
            case NetworkItemEnum::Soul:
                if (player_.Sect) player_.Sect->AddSoul(item.Amount);
                return {};
            case NetworkItemEnum::SectCoin:
                if (player_.Sect) player_.Sect->AddCoin(item.Amount);
                return {};
            default:
                if (int* currency = Currency(player_, item)) *currency += item.Amount;
                return {};
        }
    }

private:
    // Gives a replacement for what is already owned and reports the replacement. It calls Give
    // again, which ends after one step because points, free gold and character chips are not
    // exchanged in turn.
    std::optional<NetworkItem_ProcessFail> Exchange(const NetworkItem& instead, ProcessFailEnum reason) {
        Give(instead);
        return NetworkItem_ProcessFail{instead, reason, ProcessHandleEnum::Exchange};
    }

    // The amount is the grade, and less than 1 counts as 1. A character already owned becomes 10
    // chips for each grade: a second one at grade 3 gives 30.
    std::optional<NetworkItem_ProcessFail> Unlock(const NetworkItem& item) {
        const int grade = std::max(item.Amount, 1);
        if (FindBy(player_.UnlockedCharacters, &dbPlayerUnlockCharacter::PUC_CharacterID, item.ID))
            return Exchange({NetworkItemEnum::Item, NetworkItemFactory::GetCharacterChipID(item.ID), 10 * grade},
                            ProcessFailEnum::CharacterAlreadyUnlock);
        player_.UnlockedCharacters.push_back({.PLY_ID = player_.ID(), .PUC_CharacterID = item.ID, .PUC_CharacterGrade = grade});
        player_.Info.PLY_UnlockCharacterTotalGrade += grade;
        return {};
    }

    // An opponent who fights for the player's guild from now on. They have no days to live.
    std::optional<NetworkItem_ProcessFail> Hire(const NetworkItem& item) {
        const CombatCharData* opponent = request_.Content.Tables->GetNPCCombatant(item.ID, false);
        if (!opponent) return NetworkItem_ProcessFail{{}, ProcessFailEnum::ItemNotExist, ProcessHandleEnum::Normal};
        // Both checks come before the first change, so an unknown or repeated opponent leaves no
        // half-made character.
        if (FindBy(player_.Characters, &dbPlayerCharacter::PCR_CharacterID, item.ID))
            return Exchange({NetworkItemEnum::FreeGold, 0, 10 * item.Amount}, ProcessFailEnum::CharacterAlreadyUnlock);
        AddUnlockedNPCCount(player_.NPCs, player_.ID(), item.ID, 0, 0, 0);
        // The character carries its own copy of the opponent's battle data. The skill joins strike
        // and level, so strike 12 at level 3 reads 12~3.
        player_.Characters.push_back(
            {.PLY_ID = player_.ID(),
             .PCR_ID = ++player_.LastCharacterID,
             .PCR_CharacterID = item.ID,
             .PCR_CharacterName = opponent->DisplayName,
             .PCR_CharacterSkill = ToText(opponent->UltimateStrikeID) + "~" + ToText(opponent->UltimateStrikeLevel),
             .PCR_CharacterBattleData = ToJson(*opponent),
             .PCR_Status = PCRStatusEnum::JiangHuCharacter,
             .PCR_CreateDate = request_.Now,
             .PCR_LastUpdate = request_.Now,
             .PCR_CurrentGrade = item.Amount});
        return {};
    }

    std::optional<NetworkItem_ProcessFail> GiveItem(const NetworkItem& item) {
        const ItemData* data = request_.Content.Tables->GetAccountItem(item.ID);
        if (!data) return NetworkItem_ProcessFail{{}, ProcessFailEnum::ItemNotExist, ProcessHandleEnum::Normal};
        int& amount = ItemAmount(player_, item.ID);
        // All or nothing: with 95 held and a limit of 99, a gift of 4 fits, while a gift of 5 is
        // mailed whole. The sum is made in 64 bits, since two large amounts could overflow an int.
        if (amount + int64_t{item.Amount} > data->MaxCount) {
            AddGiftMail(player_, GiftText::BagIsFull, {item}, request_.Now);
            return NetworkItem_ProcessFail{item, ProcessFailEnum::WillReachItemLimit, ProcessHandleEnum::SendToMail_Single};
        }
        amount += item.Amount;
        return {};
    }

    std::optional<NetworkItem_ProcessFail> GiveMonthCard(const NetworkItem& item) {
        const auto card = std::ranges::find(request_.Content.MonthCards, item.ID, &dbMonthCard::MHC_ID);
        // An unknown card refuses the whole request, where an unknown item is only reported and
        // the other entries go on.
        Require(card != request_.Content.MonthCards.end(), APIError::ItemNotExist);
        // The old addon must be read before the purchase replaces the card that it is looked up
        // by.
        const dbMonthCard* last = LastMonthCard(request_.Content, player_);
        const int addonBefore = last ? last->MHC_StaminaAddon : 0;
        player_.MonthCard = dbPlayerMonthCard::Purchase(player_.MonthCard, player_.ID(), *card, request_.Now);
        // Only the difference counts: from an addon of 20 to one of 50 the change is 30, and an
        // equal or smaller addon changes nothing.
        if (card->MHC_StaminaAddon > addonBefore)
            player_.Info.UpdatePlayerMaxNaturalStamina(card->MHC_StaminaAddon - addonBefore, request_.Now,
                                                       StaminaRulesFor(request_.Content, player_));
        return {};
    }

    Request& request_;
    Player& player_;
};

}  // namespace

// Finds the player's row for the item or adds one. Use the reference before another item is added,
// because a growing list may move its rows.
int& ItemAmount(Player& player, int itemID) {
    if (dbPlayerItem* item = FindBy(player.Items, &dbPlayerItem::ITM_ItemID, itemID)) return item->ITM_ItemAmount;
    return player.Items.emplace_back(dbPlayerItem{.PLY_ID = player.ID(), .ITM_ItemID = itemID}).ITM_ItemAmount;
}

RedeemRewardResult Grant(Request& request, Player& player, const std::vector<NetworkItem>& items) {
    RedeemRewardResult result{.OriginalRedeemItems = items};
    Grants grants(request, player);
    // Entries see what earlier ones did: a character listed twice is unlocked by the first and
    // exchanged by the second. Reports are filed by position from 0, so the position advances for
    // entries without a report too.
    for (int position = 0; const NetworkItem& item : items) {
        if (auto fail = grants.Give(item)) {
            result.AnySendToMail |= fail->IsSentToMail();
            result.NormalProcessFailItems[position] = *fail;
        }
        ++position;
    }
    return result;
}

const DrawLot& DrawOne(Request& request, int drawID, const std::function<bool(const DrawLot&)>& isOpen) {
    std::vector<const DrawLot*> lots;
    int total = 0;
    for (const DrawLot& lot : request.Content.DrawLots)
        if (lot.DDS_ID == drawID && (!isOpen || isOpen(lot))) lots.push_back(&lot), total += lot.Weight;
    Require(total > 0, APIError::DrawSchedule_DrawNumberZero);
    int roll = request.Random().Next(0, total);
    // Takes each weight off the roll until it falls below zero. With weights 5, 3 and 2, a roll of
    // 6 leaves 1 and then -2, which picks the second lot. The roll must start below the total, or
    // no lot would be found.
    return **std::ranges::find_if(lots, [&](const DrawLot* each) { return (roll -= each->Weight) < 0; });
}

void Charge(Player& player, const NetworkItem& price) {
    if (price.IsNothing()) return;
    dbPlayerInfo& info = player.Info;
    if (price.Type == NetworkItemEnum::FreeGold) {
        Require(info.CheckGold_WithFree(price.Amount), APIError::CurrencyNotEnough);
        // Free gold goes first: a price of 100 with 30 free takes those 30 and 70 of the other
        // gold.
        const int free = std::min(info.PLY_FreeGold, price.Amount);
        info.PLY_FreeGold -= free;
        info.PLY_Gold -= price.Amount - free;
        return;
    }
    int* held = Currency(player, price);
    Require(held && *held >= price.Amount, price.Type == NetworkItemEnum::Item ? APIError::NotEnoughItem : APIError::CurrencyNotEnough);
    *held -= price.Amount;
}

// A price in free gold gives two entries, because Charge may have taken from both. Call it after
// Charge to get what is left.
std::vector<NetworkItem> Balances(Player& player, const NetworkItem& price) {
    if (price.IsNothing()) return {};
    if (price.Type == NetworkItemEnum::FreeGold)
        return {{NetworkItemEnum::FreeGold, 0, player.Info.PLY_FreeGold}, {NetworkItemEnum::Gold, 0, player.Info.PLY_Gold}};
    const int* held = Currency(player, price);
    return {{price.Type, price.ID, held ? *held : 0}};
}

bool IsSamePeriod(ShopLimitPeriod period, DateTime a, DateTime b) {
    constexpr int64_t week = 7 * TimeSpan::kTicksPerDay;  // from Monday on, as the year 1 began
    a = ServerDay(a), b = ServerDay(b);
    switch (period) {
        case ShopLimitPeriod::YEARLY: return a.Year() == b.Year();
        case ShopLimitPeriod::MONTHLY: return a.Year() == b.Year() && a.Month() == b.Month();
        // Days 0 to 6 give week 0 and day 7 begins week 1, so a week that spans the new year stays
        // one week.
        case ShopLimitPeriod::WEEKLY: return a.Ticks / week == b.Ticks / week;
        case ShopLimitPeriod::DAILY: return a.Date() == b.Date();
        default: return true;
    }
}

void AddMail(Player& player, dbplayermail mail) {
    mail.PMA_PLYMAIL_ID = ++player.LastID;
    player.Mails.push_back(std::move(mail));
}

void AddGiftMail(Player& player, GiftText text, const std::vector<NetworkItem>& items, DateTime now) {
    // The value of GiftText is the number of the mail template, so the enum and the templates must
    // agree.
    dbplayermail mail = dbplayermail::FromTemplate(player.ID(), static_cast<int>(text), MailType::Normal,
                                                   NetworkItemFactory::ParseItemsToString(items), now);
    mail.PMA_Tag = MailTag::Present;
    mail.PMA_MailBody.SetStringToAllLanguage("AT");  // stands for the attachments
    AddMail(player, std::move(mail));
}

const dbMonthCard* ActiveMonthCard(const ServerContent& content, const Player& player, DateTime now) {
    return player.MonthCard && player.MonthCard->IsActive(now) ? LastMonthCard(content, player) : nullptr;
}

bool ChangeStamina(const ServerContent& content, Player& player, int change, DateTime when) {
    return player.Info.UpdatePlayerStamina(change, when, StaminaRulesFor(content, player));
}

void LimitRefill(const ServerContent& content, Player& player, DateTime now) {
    const StaminaRules rules = StaminaRulesFor(content, player);
    const TimeSpan whole =
        TimeSpan::FromSeconds(dbPlayerInfo::GetNaturalMaxStamina(now, rules) * dbPlayerInfo::GetRecoverStaminaPeriod(now, rules));
    // The earlier time wins. With a maximum of 100 and 300 seconds a point, the limit is 30000
    // seconds from now; a time sooner than that stays.
    player.Info.PLY_FullStaminaTime = std::min(player.Info.PLY_FullStaminaTime, now + whole);
}

// Checks the schedule and the allowance and takes payment before it counts the use, so a refusal
// on the way leaves the counters as they were.
GemeralAds_Replyobj UseAdvert(Request& request, AdsUsage usage, bool paysGold, const std::string& property) {
    const ServerContent& content = request.Content;
    const auto setting = std::ranges::find_if(
        content.Adverts, [&](const dbAdsSetting& each) { return each.ADS_Usage == usage && each.ADS_Property == property; });
    Require(setting != content.Adverts.end(), APIError::AdsSettingNotExist);
    Require(setting->START_TIME <= request.Now && request.Now < setting->END_TIME, APIError::AdsSettingScheduleTimeOut);

    Player& player = request.Own();
    dbPlayerAdsDaily* uses = FindBy(player.Adverts, &dbPlayerAdsDaily::ADS_ID, setting->ADS_ID);
    // The first use makes the player's row. The pointer is used until the function ends, so
    // nothing in between may add another row.
    if (!uses) uses = &player.Adverts.emplace_back(setting->GetNewPlayerAdsDaily(player.ID(), request.Now));
    const dbMonthCard* card = ActiveMonthCard(content, player, request.Now);
    int remainingSeconds = 0;
    if (!paysGold && setting->GetRemainCount(*uses, card, request.Now, remainingSeconds) <= 0) {
        // Tells the two reasons apart: with a limit of 5, 5 uses today mean the limit and 3 mean
        // the waiting time. A limit of 0 is no daily limit.
        const bool isLimitReached = setting->ADS_dailyLimit > 0 && uses->GetDailyCount_AllType() >= setting->ADS_dailyLimit;
        Refuse(isLimitReached ? APIError::AdsSettingReachDailyLimit : APIError::AdsSettingCoolDownPeriod);
    }

    // Which privilege of a month card stands in for which advert. A usage that is not listed has
    // no waiver.
    const std::pair<AdsUsage, bool dbMonthCard::*> waivers[] = {
        {AdsUsage::GachaCost_Once, &dbMonthCard::MHC_SkipAds_FreeGacha},
        {AdsUsage::GachaCost_Multi, &dbMonthCard::MHC_SkipAds_FreeGacha},
        {AdsUsage::RecoverStamina_Random_Item, &dbMonthCard::MHC_SkipAds_RecoverStamina_Random_Item},
        {AdsUsage::RecoverStamina_UserActive, &dbMonthCard::MHC_SkipAds_RecoverStamina_Random_Item},
        {AdsUsage::RestartBattle, &dbMonthCard::MHC_SkipAds_RestartBattle},
        {AdsUsage::RefreshEvent, &dbMonthCard::MHC_SkipAds_ResetEvent},
        {AdsUsage::RefreshEventSelection, &dbMonthCard::MHC_SkipAds_ResetEventSelection},
    };
    const bool isWaived = card && std::ranges::any_of(waivers, [&](const auto& each) { return each.first == usage && card->*each.second; });
    GemeralAds_Replyobj reply;
    // Who chooses gold is charged even with a card that would waive the advert.
    if (paysGold) {
        const NetworkItem price{NetworkItemEnum::FreeGold, 0, content.Configuration.VideoReward_Gold};
        Charge(player, price);
        reply.ConsumeGold = price.Amount;
        ++uses->ADS_DailyUseGoldCount, ++uses->ADS_TotalUseGoldCount;
    } else if (isWaived) {
        ++uses->ADS_DailyMonthCardSkipCount, ++uses->ADS_TotalMonthCardSkipCount;
    } else {
        ++uses->ADS_DailyCount, ++uses->ADS_TotalAdsCount;
    }
    ++uses->ADS_TotalCount;
    uses->ADS_LastTime = request.Now;
    reply.playerAdsDaily = *uses;
    TellBalances(player, reply);
    return reply;
}

void TellBalances(const Player& player, GemeralAds_Replyobj& advert) {
    if (!advert.UsedGold()) return;
    advert.AfterCostGold = player.Info.PLY_Gold;
    advert.AfterCostFreeGold = player.Info.PLY_FreeGold;
}

}  // namespace sorvane::localserver
