#pragma once

#include <functional>
#include <vector>

#include "localserver/Request.h"
#include "server/records/RedeemRewardResult.h"

// What players own: giving it, charging it, and what adverts and month cards allow.
namespace sorvane::localserver {

int& ItemAmount(Player& player, int itemID);

// Gives what can be held. The rest goes to the mailbox, and what is owned already is exchanged.
RedeemRewardResult Grant(Request& request, Player& player, const std::vector<NetworkItem>& items);

// One of a gacha's lots by its weight, of those that are open. Refuses when there is none.
const DrawLot& DrawOne(Request& request, int drawID, const std::function<bool(const DrawLot&)>& isOpen = {});

// Refuses when the player has too little. A price in free gold may be paid with both kinds of gold.
void Charge(Player& player, const NetworkItem& price);
// What the player has left of the currency of a price.
std::vector<NetworkItem> Balances(Player& player, const NetworkItem& price);

// Whether a purchase still counts against the limit of a period.
bool IsSamePeriod(ShopLimitPeriod period, DateTime a, DateTime b);

void AddMail(Player& player, dbplayermail mail);
// One of the shared texts with items attached, which the text names.
enum class GiftText { Gift = 2, BagIsFull = 3 };
void AddGiftMail(Player& player, GiftText text, const std::vector<NetworkItem>& items, DateTime now);

// Uses up one allowance of this usage: an advert watched, waived by a month card, or paid with gold.
GemeralAds_Replyobj UseAdvert(Request& request, AdsUsage usage, bool paysGold, const std::string& property = "");
// Once more after a grant: the client takes these balances last.
void TellBalances(const Player& player, GemeralAds_Replyobj& advert);

const dbMonthCard* ActiveMonthCard(const ServerContent& content, const Player& player, DateTime now);
// False when there is too little stamina.
bool ChangeStamina(const ServerContent& content, Player& player, int change, DateTime when);
// No refill takes longer than one from nothing, whatever a clock that was ahead has left.
void LimitRefill(const ServerContent& content, Player& player, DateTime now);

}  // namespace sorvane::localserver
