/*
 * Answers the client's calls about buying, drawing and refilling. The table at the end ties each
 * API function to a handler and to the scope of data it touches, and StoreOperations hands that
 * table out. A handler typically looks up its row in the content, uses Require to refuse with an
 * APIError, takes the price or the advert, hands out goods through Grant and writes the reply with
 * the balances. Progress is kept in the requesting player: purchase counts, event points, the
 * random shop and the purchases for real money.
 */
#include <algorithm>

#include "foundation/DateTimeExtension.h"
#include "foundation/EnumExtension.h"
#include "localserver/Rewards.h"
#include "model/GameValues.h"
#include "model/TutorialStepManager.h"
#include "server/client/StoreReplies.h"
#include "server/records/RecordLists.h"

// The store, the gacha, adverts, stamina and purchases for real money.

namespace sorvane::localserver {

using F = APIRequestFunc;

namespace {

// Gives the first row whose key has the value, or fails with the error that the caller chose. The
// result refers into rows, so it must not outlive them.
template <class Row>
const Row& RowBy(const std::vector<Row>& rows, int Row::*key, int value, APIError error) {
    const auto row = std::ranges::find(rows, value, key);
    Require(row != rows.end(), error);
    return *row;
}

// ---- entries of the store ----

// The number bought in the period under way, ready to be raised.
PurchaseCount& CountOf(Request& request, const dbShopData& entry) {
    std::vector<PurchaseCount>& counts = request.Own().PurchaseCounts;
    PurchaseCount* count = FindBy(counts, &PurchaseCount::SHP_ID, entry.SHP_ID);
    // A new entry may move the vector, so a reference from an earlier call is not to be kept
    // across this one.
    if (!count) count = &counts.emplace_back(PurchaseCount{.SHP_ID = entry.SHP_ID});
    // Resets the count but leaves Last alone. Only CountPurchase sets Last, so merely looking does
    // not pass for a purchase.
    if (!IsSamePeriod(entry.LIMIT_PERIOD, count->Last, request.Now)) count->Count = 0;
    return *count;
}

void RequireRoom(Request& request, const dbShopData& entry) {
    // An entry without a limit passes before anything is counted. With a limit of 3, the third
    // purchase sees 2 and passes, and the fourth sees 3 and fails.
    Require(!entry.HaveLimit() || CountOf(request, entry).Count < entry.LIMIT_VAL, APIError::ShopLimit);
}

int CountPurchase(Request& request, const dbShopData& entry) {
    PurchaseCount& count = CountOf(request, entry);
    // Must follow CountOf, which compares the old Last with now. Set earlier, it would hide that a
    // new period has begun, and the old count would go on.
    count.Last = request.Now;
    Player& player = request.Own();
    // The steps of an event are rows with the same group, so the set makes a purchase count once
    // for each group: three open rows of group 7 and an entry worth 20 points add 20, not 60.
    OrderedSet<int> groups;
    for (const dbShopEvent& event : request.Content.ShopEvents)
        if (event.START_DATE <= request.Now && request.Now <= event.END_DATE) groups.insert(event.SPE_GROUPID);
    for (int group : groups) {
        dbShopEvent_Player* progress = FindBy(player.ShopEvents, &dbShopEvent_Player::SPE_GROUPID, group);
        if (!progress) progress = &player.ShopEvents.emplace_back(dbShopEvent_Player{.SPE_GROUPID = group, .PLY_ID = player.ID()});
        progress->SPE_TotalEventPoint += entry.SHP_EventPoint;
        progress->LastUpdateDate = request.Now;
    }
    // The reference is still good, since the loop adds to ShopEvents and not to PurchaseCounts.
    return ++count.Count;
}

// The week under way, as limits of a week count it: from Monday on.
void SetToThisWeek(DateTime now, DateTime& start, DateTime& end) {
    const TimeSpan week = TimeSpan::FromDays(7);
    // The week is cut in the time that ServerDay gives, and adding the difference leads back to
    // the time of now. If now is Wednesday 10:00 and ServerDay gives Wednesday 07:00, the cut
    // falls on Monday 00:00 and the start on Monday 03:00.
    start = DateTimeExtension::Truncate(ServerDay(now), week) + (now - ServerDay(now));
    end = start + week;
}

// Some offers are always about to end, or about to begin.
dbShopData WithDates(const Request& request, dbShopData entry) {
    const ServerRules& rules = request.Content.Rules;
    if (std::ranges::count(rules.OffersOfTheWeek, entry.SHP_ID)) SetToThisWeek(request.Now, entry.START_DATE, entry.END_DATE);
    if (std::ranges::count(rules.OffersOfNextMonth, entry.SHP_ID)) {
        // The bool adds 1 to the year in December: on 15 December 2030 the offer runs from 1
        // January 2031 to 15 January, and on 3 May it begins on 1 June.
        const bool isDecember = request.Now.Month() == 12;
        entry.START_DATE = DateTime::FromCivil(request.Now.Year() + isDecember, isDecember ? 1 : request.Now.Month() + 1, 1);
        entry.END_DATE = entry.START_DATE + TimeSpan::FromDays(14);
    }
    return entry;
}
// Takes a copy, as the one for the shop does, so the dates move in the answer and the shared
// content stays as it was loaded.
dbDrawSchedule WithDates(const Request& request, dbDrawSchedule schedule) {
    if (std::ranges::count(request.Content.Rules.DrawsOfTheWeek, schedule.DDS_ID))
        SetToThisWeek(request.Now, schedule.START_TIME, schedule.END_TIME);
    return schedule;
}

// The dates are moved before they are checked, so an offer of the week is open and one of next
// month is not yet. The end itself is already too late.
dbShopData EntryOf(Request& request, int id) {
    const dbShopData entry = WithDates(request, RowBy(request.Content.Shop, &dbShopData::SHP_ID, id, APIError::ShopNotExist));
    Require(entry.START_DATE <= request.Now && request.Now < entry.END_DATE, APIError::ItemNotOpenToBuy);
    return entry;
}

Reply ListShop(Request& request) {
    std::vector<dbShopPlayerPurchasedCount> counts;
    std::vector<dbShopData> entries;
    for (const dbShopData& entry : request.Content.Shop) {
        entries.push_back(WithDates(request, entry));
        // Entries at 0 are left out of the counts. The entries themselves are all sent, whatever
        // their dates.
        if (const int count = CountOf(request, entry).Count)
            counts.push_back({.SHP_ID = entry.SHP_ID, .PLY_ID = request.Own().ID(), .SHC_Count = count});
    }
    return GetShopItemListReplyObj::Write(
        {.ShopDatas = entries, .Counts = counts, .ShopEvents = request.Content.ShopEvents, .ShopEvents_player = request.Own().ShopEvents});
}

Reply Buy(Request& request) {
    Player& player = request.Own();
    const dbShopData entry = EntryOf(request, request.Int(0));
    // Entries for real money have to go through OpenPurchase and CompletePurchase.
    Require(!entry.IS_IAPITEM(), APIError::ItemNotOpenToBuy);
    Charge(player, entry.PRICE_OTHER);
    Charge(player, entry.PRICE_OTHER_2);
    // Gathered before the grant, so goods of the same kind as the price are not in these balances.
    std::vector<NetworkItem> left = Balances(player, entry.PRICE_OTHER);
    for (const NetworkItem& balance : Balances(player, entry.PRICE_OTHER_2)) left.push_back(balance);
    RequireRoom(request, entry);
    const int count = CountPurchase(request, entry);
    return BuyShopItemReplyObj::Write(
        {.SHP_ID = entry.SHP_ID, .ATTACHMENT = Grant(request, player, entry.ATTACHMENT), .PurchasedCount = count, .AfterCost = left});
}

// The steps of an event are taken one after the other.
Reply TakeEventReward(Request& request) {
    Player& player = request.Own();
    const int group = request.Int(0), step = request.Int(1);
    const auto event = std::ranges::find_if(
        request.Content.ShopEvents, [&](const dbShopEvent& each) { return each.SPE_GROUPID == group && each.SPE_SubIndex == step; });
    Require(event != request.Content.ShopEvents.end(), APIError::ShopEventNotExist);
    dbShopEvent_Player* progress = FindBy(player.ShopEvents, &dbShopEvent_Player::SPE_GROUPID, group);
    // Without progress the player has no points in this group, which gives the same error as too
    // few. Points are compared and not spent, so each step's requirement counts from the beginning
    // of the event.
    Require(progress && progress->SPE_TotalEventPoint >= event->SPE_EVENTPOINTREQUIREMENT, APIError::ShopEventPointNotEnough);
    // The order of these two decides which error is told. After step 2 was taken, asking for 2
    // again is refused as redeemed, 4 as skipping, and 3 goes through.
    Require(progress->SPE_Last_Redeem_SubIndex < step, APIError::ShopEventPointRewardRedeemed);
    Require(progress->SPE_Last_Redeem_SubIndex + 1 == step, APIError::ShopEventPointSkippingGroupSubIndex);
    progress->SPE_Last_Redeem_SubIndex = step;
    return RedeemShopEventPointRewardReplyObj::Write({.Current = *progress, .ATTACHMENT = Grant(request, player, event->ATTACHMENT)}, {});
}

Reply BuyRandomOffer(Request& request) {
    Player& player = request.Own();
    dbShopRandomItem_Player& shop = player.RandomShop;
    const auto asked = request.As<BuyShopRandomItemRequest>();
    const int index = asked.Index;
    // The index is checked before it is used. The offer's own number must match too, so a client
    // that still shows an older list can't buy something else that now stands in that place.
    Require(index >= 0 && index < std::ssize(shop.ShopItemList) && shop.ShopItemList[index].SRP_ID == asked.SRP_ID,
            APIError::ItemNotOpenToBuy);
    Require(!shop.isPurchased(index), APIError::ShopLimit);
    const dbShopRandomItemProportion& offer = shop.ShopItemList[index];
    Charge(player, {NetworkItemEnum::FreeGold, 0, offer.Price});
    shop.SetPurchased(index);
    // Values in braces are worked out from left to right: the grant comes first, and the balances
    // after it include any gold it gave.
    return BuyShopRandomItemReplyObj::Write({.ATTACHMENT = Grant(request, player, {offer.Item}),
                                             .AfterCost_Gold = player.Info.PLY_Gold,
                                             .AfterCost_FreeGold = player.Info.PLY_FreeGold,
                                             .PurchasedIndex = index});
}

ItemLeft LeftOf(Player& player, int item) { return {.Item_ID = item, .Item_RemainAmount = ItemAmount(player, item)}; }

Reply BuyItems(Request& request) {
    Player& player = request.Own();
    const int id = request.Int(0), amount = request.Int(1);
    const ItemData* item = request.Content.Tables->GetAccountItem(id);
    Require(item && item->DiamondPrice > 0, APIError::ItemNotOpenToBuy);
    // With a maximum of 99 and 95 owned, 4 may be bought and 5 may not. Checked before the price
    // is multiplied, so the amount in that product is bounded.
    Require(amount > 0 && amount <= item->MaxCount - ItemAmount(player, id), APIError::WillReachItemLimit);
    Charge(player, {NetworkItemEnum::FreeGold, 0, item->DiamondPrice * amount});
    // Added directly and not through Grant, as the check above has already made sure of the room.
    ItemAmount(player, id) += amount;
    return BuyItem_ItemBoxReplyObj::Write(LeftOf(player, id),
                                          {.RemainFreeGold = player.Info.PLY_FreeGold, .RemainGold = player.Info.PLY_Gold});
}

// ---- gacha ----

constexpr int kMulti = 10;  // draws in one

// Takes no price; the callers have charged or used an advert before. Everything drawn goes into a
// single Grant, so the client gets one result.
RedeemRewardResult Draw(Request& request, const dbDrawSchedule& schedule, bool isMulti) {
    std::vector<NetworkItem> drawn;
    // The bonus is multiplied as well: 1 draw with 1 bonus gives 2 lots, and 20 as a multi draw.
    for (int i = (schedule.NUMofDRAW + schedule.NUMofDRAWBonus) * (isMulti ? kMulti : 1); i > 0; --i) {
        const DrawLot lot = DrawOne(request, schedule.DDS_ID);
        drawn.insert(drawn.end(), lot.Items.begin(), lot.Items.end());
    }
    // The client reveals somebody new only when something else follows.
    std::ranges::stable_partition(drawn, [](const NetworkItem& item) { return item.Type == NetworkItemEnum::Gacha_NPC; });
    return Grant(request, request.Own(), drawn);
}

// The tutorial has a draw of its own, which is open for that step alone.
bool IsOpenTo(const Player& player, const dbDrawSchedule& schedule) {
    using namespace TutorialStepManager;
    return schedule.DDS_ID != TutorialGachaID ||
           GetSinglePlayerStepValue(player.Info.PLY_TUTO_STEP) == EnumExtension::ToInt(SinglePlayerSteps::TutorialGacha);
}

const dbDrawSchedule& ScheduleOf(Request& request, int id) {
    const dbDrawSchedule& schedule = RowBy(request.Content.Draws, &dbDrawSchedule::DDS_ID, id, APIError::DrawScheduleNotExist);
    Require(schedule.START_TIME <= request.Now && request.Now < schedule.END_TIME && IsOpenTo(request.Own(), schedule),
            APIError::DrawScheduleTimeOut);
    return schedule;
}

Reply ListDraws(Request& request) {
    std::vector<dbDrawSchedule> open;
    // Filters by the tutorial alone. A schedule outside its dates is still listed, with those
    // dates for the client to see.
    for (const dbDrawSchedule& schedule : request.Content.Draws)
        if (IsOpenTo(request.Own(), schedule)) open.push_back(WithDates(request, schedule));
    return GetGaChaScheduleReplyObj::Write({open});
}

Reply DrawGacha(Request& request) {
    Player& player = request.Own();
    const bool isMulti = request.Flag(1);
    const dbDrawSchedule& schedule = ScheduleOf(request, request.Int(0));
    // A copy, because a multi draw makes it ten times as much: a price of 30 becomes 300. The same
    // copy then tells which balances to report.
    NetworkItem price = schedule.PRICE;
    if (isMulti) price.Amount *= kMulti;
    Charge(player, price);
    const RedeemRewardResult result = Draw(request, schedule, isMulti);
    // The client grants first and then takes the balances.
    return GaChaReplyObj::Write({.AfterCost = Balances(player, price), .GachaResult = result});
}

Reply DrawGachaForAdvert(Request& request) {
    const auto asked = request.As<GaChaAdsRequest>();
    const dbDrawSchedule& schedule = ScheduleOf(request, asked.GaChaID);
    const AdsUsage usage = asked.Multi ? AdsUsage::GachaCost_Multi : AdsUsage::GachaCost_Once;
    // Not const: the balances are filled in by TellBalances, which has to wait until the draw has
    // been granted.
    GemeralAds_Replyobj advert = UseAdvert(request, usage, asked.UseGold, ToText(schedule.DDS_ID));
    const RedeemRewardResult result = Draw(request, schedule, asked.Multi);
    TellBalances(request.Own(), advert);
    return GaChaAdsReplyObj::Write({result}, {advert});
}

Reply TakeAdvertItem(Request& request) {
    GemeralAds_Replyobj advert = UseAdvert(request, AdsUsage::RecoverStamina_Random_Item, request.Flag(1));
    const std::vector<NetworkItem>& rewards = request.Content.Rules.RandomAdvertReward;
    // The checked access makes an empty list of rewards throw instead of reading beyond its end.
    const NetworkItem& reward = rewards.at(request.Random().Next(0, static_cast<int>(rewards.size())));
    const RedeemRewardResult result = Grant(request, request.Own(), {reward});
    TellBalances(request.Own(), advert);
    return RandomAds_RadnomItemReplyObj::Write({result}, {advert});
}

// ---- stamina ----

StaminaLeft StaminaOf(const dbPlayerInfo& player) {
    // Two values describe stamina: the moment at which it is full, as ticks, and the amount above
    // that.
    return {.NextFullStaminaTime = player.PLY_FullStaminaTime.Ticks, .overamount = player.PLY_StaminaValueAddon};
}

void Refill(Request& request, int stamina) {
    Require(stamina > 0, APIError::IncorrectData);
    Player& player = request.Own();
    // A whole copy, since ChangeStamina changes the player in place and its effect is judged by
    // comparing afterwards.
    const dbPlayerInfo before = player.Info;
    ChangeStamina(request.Content, player, stamina, request.Now);
    const bool hasRisen =
        player.Info.PLY_FullStaminaTime != before.PLY_FullStaminaTime || player.Info.PLY_StaminaValueAddon != before.PLY_StaminaValueAddon;
    // If neither value moved, there was no room for more, and the refill is refused instead of
    // passing without effect.
    Require(hasRisen, APIError::StaminaIsFull);
}

Reply RefillByItem(Request& request) {
    Player& player = request.Own();
    const int id = request.Int(0), amount = request.Int(1);
    const ItemData* item = request.Content.Tables->GetAccountItem(id);
    Require(item, APIError::ItemNotExist);
    Require(amount > 0, APIError::IncorrectData);
    // Takes the first stamina effect of the item and ignores others. With a value of 30, two items
    // give 60.
    const auto effect = std::ranges::find(item->AccountRewards, AccountRewardType::Stamina, &AccountReward::Type);
    Require(effect != item->AccountRewards.end(), APIError::ItemCantUse);
    Charge(player, {NetworkItemEnum::Item, id, amount});
    Refill(request, effect->Value * amount);
    return RecoverStamina_byItemReplyObj::Write(LeftOf(player, id), StaminaOf(player.Info));
}

Reply RefillByGold(Request& request) {
    dbPlayerInfo& info = request.Own().Info;
    const int stamina = request.Int(0);
    // The upper limit also bounds the product below: 20 stamina at 3 gold each cost 60, and no
    // request can ask for more than the configured maximum at once.
    Require(stamina > 0 && stamina <= request.Content.Configuration.MaxStaminaValue, APIError::IncorrectData);
    Charge(request.Own(), {NetworkItemEnum::FreeGold, 0, stamina * request.Content.Configuration.GoldPerStamina});
    Refill(request, stamina);
    return RecoverStamina_byGoldReplyObj::Write({.RemainGold = info.PLY_Gold, .RemainFreeGold = info.PLY_FreeGold}, StaminaOf(info));
}

Reply RefillForAdvert(Request& request) {
    const dbPlayerInfo& info = request.Own().Info;
    const GemeralAds_Replyobj advert = UseAdvert(request, AdsUsage::RecoverStamina_UserActive, request.Flag(0));
    Refill(request, GameValues::AdWatchRecoveryAmount);
    return RecoverStamina_AdsReplyObj::Write(StaminaOf(info), {advert});
}

// ---- purchases for real money: a sandbox in which no money moves ----

// The mark of a receipt that this sandbox takes. One receipt completes one session.
constexpr std::string_view kSandboxSignature = "sandbox";

// Null when nothing matches. The pointer leads into Purchases, so adding a purchase may make it
// invalid.
Purchase* FindPurchase(Player& player, auto matches) {
    const auto found = std::ranges::find_if(player.Purchases, matches);
    return found == player.Purchases.end() ? nullptr : &*found;
}

// Begins a purchase without giving anything or raising a count. Dates and limit are checked here,
// and the new secret becomes the session with which CompletePurchase finds this record again.
Reply OpenPurchase(Request& request) {
    Player& player = request.Own();
    const dbShopData entry = EntryOf(request, request.Int(0));
    Require(entry.IS_IAPITEM(), APIError::ShopNotExist);
    RequireRoom(request, entry);
    player.Purchases.push_back({{.AutoID = ++player.LastID,
                                 .PLY_ID = player.ID(),
                                 .Shop_ID = entry.SHP_ID,
                                 .CreateTime = request.Now,
                                 .Status = IAPSTATUS::NONE,
                                 .Platform = static_cast<IAPPlatformEnum>(request.Int(1))},
                                NewSecret()});
    return Field(player.Purchases.back().Session);
}

// What was open to buy when the player paid is his, however late the receipt comes.
Reply CompletePurchase(Request& request) {
    Player& player = request.Own();
    const auto paid = request.As<RedeemInAppProductRequest>();
    // Looked up without EntryOf, which would check the dates again.
    const dbShopData& entry = RowBy(request.Content.Shop, &dbShopData::SHP_ID, paid.SHP_ID, APIError::ShopNotExist);
    Purchase* purchase = FindPurchase(player, [&](const Purchase& each) { return each.Session == paid.Session; });
    // The session must belong to the product that is asked for, so one opened for a cheap entry
    // can't complete a dearer one.
    Require(purchase && purchase->Buy.Shop_ID == entry.SHP_ID, APIError::NoRecordFound);
    // The client asks until it hears that this was done.
    if (!paid.OrderID.empty() && purchase->Buy.Order_id == paid.OrderID) return Field(purchase->Buy.AutoID);
    // Follows the check for a repeated order: the same order gets its number again without a
    // second grant, while another order for a finished session fails here.
    Require(purchase->Buy.Status == IAPSTATUS::NONE, APIError::NoRecordFound);
    // Both platforms share this handler, so the product is compared with GOOGLE_PID for either.
    // The order must not be empty, since an empty Order_id is what marks an unfinished purchase.
    Require(paid.ProductID == entry.GOOGLE_PID && paid.Signature == kSandboxSignature && !paid.OrderID.empty(), APIError::VerifyFailed);
    // Searches all players, the asking one included, so that an order number is used for one
    // purchase on the whole server.
    for (const auto& [id, seat] : request.Everybody())
        for (const Purchase& each : seat.Player.Purchases) Require(each.Buy.Order_id != paid.OrderID, APIError::VerifyFailed);
    dbInappBuy& buy = purchase->Buy;
    buy.Product_id = paid.ProductID;
    buy.Order_id = CheckLength(paid.OrderID);
    buy.CustomParameter = CheckLength(paid.CustomData);
    // Raises the count but does not ask for room again. That was settled in OpenPurchase, and the
    // player has paid since.
    CountPurchase(request, entry);
    // Leaving NONE closes the session. The status also remembers whether part of the goods went to
    // the mail.
    buy.Status = Grant(request, player, entry.ATTACHMENT).AnySendToMail ? IAPSTATUS::REDEEMED_SendToMail : IAPSTATUS::REDEEMED;
    return Field(buy.AutoID);
}

Reply GetPurchase(Request& request) {
    const int id = request.Int(0);
    // Searches the player's own purchases alone, so the number of somebody else's is answered like
    // an unknown one.
    const Purchase* purchase = FindPurchase(request.Own(), [&](const Purchase& each) { return each.Buy.AutoID == id; });
    Require(purchase, APIError::NoRecordFound);
    const dbInappBuy& buy = purchase->Buy;
    return IAPProductReplyObj::Write({buy.Status}, {.SHP_ID = buy.Shop_ID, .CustomParameter = buy.CustomParameter});
}

Reply Reclaim(Request& request) {
    using Status = IAPRECLAIMSTATUS;
    // With an empty purchase the reply holds neither number nor session, so nothing of another
    // player's record is told.
    const auto answer = [](Status status, const Purchase& purchase) {
        return IAPRECLAIMSTATUSReplyObj::Write({.value = status, .buy_auto_id = purchase.Buy.AutoID, .SeverSession = purchase.Session});
    };
    const auto asked = request.As<ReclaimInAppProductRequest>();
    // Unfinished purchases have no order number, so an empty one would match the first of them.
    Require(!asked.OrderID.empty(), APIError::IncorrectData);
    const auto isIt = [&](const Purchase& each) { return each.Buy.Order_id == asked.OrderID; };
    // A purchase gets its order number only in CompletePurchase, which then sets one of the two
    // redeemed states, so whatever is not REDEEMED here went to the mail.
    if (const Purchase* known = FindPurchase(request.Own(), isIt))
        return answer(known->Buy.Status == IAPSTATUS::REDEEMED ? Status::Redeemed : Status::Redeemed_SendToMail, *known);
    // Another player of the same phone has the goods. The store may forget it.
    for (const auto& [id, seat] : request.Everybody())
        if (std::ranges::any_of(seat.Player.Purchases, isIt)) return answer(Status::Redeemed, {});
    // The receipt never came. With the session of the purchase that was begun, it can come now.
    const Purchase* begun = FindPurchase(
        request.Own(), [&](const Purchase& each) { return each.Buy.Shop_ID == asked.SHP_ID && each.Buy.Status == IAPSTATUS::NONE; });
    // Reached when nobody has the order. The session in the first answer lets the client send its
    // receipt to CompletePurchase; without a begun purchase of that entry there is nothing to
    // resume.
    return begun ? answer(Status::NoBuyRecordFoundButFoundBuyStart, *begun) : answer(Status::NoRecordFound, {});
}

// Lists products whatever their dates, since the dates are checked when a purchase is opened.
Reply ListProducts(Request& request) {
    std::vector<dbIAPList> products;
    for (const dbShopData& entry : request.Content.Shop)
        if (entry.IS_IAPITEM()) products.push_back({.PackageID = entry.GOOGLE_PID, .Enabled = 1});
    return Field(products);
}

Reply ListPurchases(Request& request) {
    std::vector<dbInappBuy> records;
    // Copies the Buy part and leaves out the session. Unfinished purchases are in the list too.
    for (const Purchase& purchase : request.Own().Purchases) records.push_back(purchase.Buy);
    return Field(records);
}

// The scope has to fit what the handler touches. CompletePurchase and Reclaim go through
// request.Everybody() and so have the scopes for all; a handler that begins to do so needs its
// scope changed here as well.
constexpr Operation kOperations[] = {
    {F::GetShopItemList, Scope::ReadsOwn, ListShop},
    {F::BuyShopItem, Scope::ChangesOwn, Buy},
    {F::RedeemShopEventPointReward, Scope::ChangesOwn, TakeEventReward},
    {F::BuyShopRandomItem, Scope::ChangesOwn, BuyRandomOffer},
    {F::BuyItem_ItemBox, Scope::ChangesOwn, BuyItems},
    {F::GetPlayerItemList, Scope::ReadsOwn, [](Request& r) { return Field(r.Own().Items); }},
    {F::GetGaChaSchedule, Scope::ReadsOwn, ListDraws},
    {F::GaCha, Scope::ChangesOwn, DrawGacha},
    {F::GaCha_Ads, Scope::ChangesOwn, DrawGachaForAdvert},
    {F::RandomAds_RandomItem, Scope::ChangesOwn, TakeAdvertItem},
    {F::RecoverStamina_byItem, Scope::ChangesOwn, RefillByItem},
    {F::RecoverStamina_byGold, Scope::ChangesOwn, RefillByGold},
    {F::RecoverStamina_Ads, Scope::ChangesOwn, RefillForAdvert},
    {F::GetIAPList, Scope::ReadsOwn, ListProducts},
    {F::GetIAPRecords, Scope::ReadsOwn, ListPurchases},
    {F::RequestInAppProductPurchase, Scope::ChangesOwn, OpenPurchase},
    {F::RedeemInAppProduct_Apple, Scope::ChangesAll, CompletePurchase},  // looks at everybody's orders
    {F::RedeemInAppProduct_Google, Scope::ChangesAll, CompletePurchase},
    {F::GetInAppProductBuyStatus, Scope::ReadsOwn, GetPurchase},
    {F::ReClaimInAppProduct, Scope::ReadsAll, Reclaim},
};

}  // namespace

// The span refers to a constant array that lasts as long as the program, so callers may keep it.
std::span<const Operation> StoreOperations() { return kOperations; }

}  // namespace sorvane::localserver
