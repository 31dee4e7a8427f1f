/*
 * Calls the local server's operations directly and compares one figure of the player before and
 * after each call. Each case of the table gives an operation, its arguments and the results
 * expected in a row, either a difference or the name of a refusal, so asking again shows the limit
 * as well as the price. Every case starts from the same well-supplied player and may then alter it
 * to reach one particular rule. The second test gives every operation numbers that fit nothing and
 * only asks that the process survives.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "SingleRequest.h"
#include "foundation/Base64.h"
#include "foundation/NumberText.h"
#include "localserver/Rewards.h"
#include "localserver/Server.h"
#include "model/CharDataRaw.h"
#include "model/GameData.h"
#include "model/TutorialStepManager.h"

// The server takes each price and keeps each limit by itself, whatever the pages of a client allow.

namespace sorvane {

namespace {

using localserver::Player, localserver::ItemAmount;
using F = APIRequestFunc;

// The fighter's 7 is the ID of the player's own copy; the character it is a copy of has the ID
// 1001. Arguments use one or the other, depending on the operation.
constexpr int kPill = 201, kFighter = 7, kLetter = 5;

// These readers share one signature, so a case can name the figure it watches by a plain function
// pointer.
int Diamonds(Player& player) { return player.Info.PLY_FreeGold; }
int PaidDiamonds(Player& player) { return player.Info.PLY_Gold; }
// The guild must exist before this is read, which the furnishing sees to.
int Capital(Player& player) { return player.Sect->SEC_Coin; }
int GuildPoints(Player& player) { return player.Sect->SEC_PowerPoint; }
int Pills(Player& player) { return ItemAmount(player, kPill); }
// The chips of a character are an item too, with an ID derived from the character's.
int Chips(Player& player) { return ItemAmount(player, NetworkItemFactory::GetCharacterChipID(1001)); }
int Gifts(Player& player) { return ItemAmount(player, TutorialStepManager::TutorialFreeItemID); }
int Stars(Player& player) { return player.Characters.front().PCR_CurrentGrade; }
int Representative(Player& player) { return player.Info.PLY_RepresentativeID; }
int Letters(Player& player) { return static_cast<int>(player.Mails.size()); }
// Counted from a fixed day. The cases look only at the change: a letter kept for 7 days that gets
// a star stays for 365, which is 358 more.
int DaysOfALetter(Player& player) { return (player.Mails.front().PMA_MailExpireDate - DateTime::FromCivil(2026, 1, 5)).Days(); }

// Somebody who can pay, and has something of each kind.
void Furnish(Player& player, const localserver::ServerContent& content, DateTime now) {
    // Long past for every case, so no department is still being built when a case begins.
    const DateTime longAgo = DateTime::FromCivil(2000, 1, 1);
    player.Login.PLY_RegisterDate = longAgo;
    // Given and bought diamonds are kept in separate figures, so a case can tell which of them
    // paid.
    player.Info.PLY_FreeGold = 10'000;
    player.Info.PLY_Gold = 1'000;
    player.Items = {{.ITM_ItemID = kPill, .ITM_ItemAmount = 50}};
    // A single builder, so one department under construction is enough to hold up the next. The
    // chest holds 10,000, twice what is in it.
    player.Sect = dbSectPlayer{.SEC_Coin = 5'000, .SEC_CoinLimit = 10'000, .SEC_PowerPoint = 5'000, .SEC_BuildSlotCount = 1};
    player.SectDepartments = {{.SPD_ID = GuildDepartmentID::HQ, .SPD_Level = 1, .SPD_BuildingFreeTime = longAgo},
                              {.SPD_ID = GuildDepartmentID::Retail, .SPD_Level = 1, .SPD_BuildingFreeTime = longAgo}};
    // The life is already over. Cases that need a living character set the status back.
    player.Characters = {{.PCR_ID = kFighter, .PCR_CharacterID = 1001, .PCR_Status = PCRStatusEnum::FinishEnding}};
    player.UnlockedCharacters = {{.PUC_CharacterID = 1001, .PUC_CharacterGrade = 1}};
    // Enough points for the first reward. The case of the second one raises them, so that it is
    // turned down for its order and not for want of points.
    player.ShopEvents = {{.SPE_GROUPID = 1, .SPE_TotalEventPoint = 60}};
    const auto& offers = content.RandomShop;
    // The offer must be in the content, since the search result is dereferenced at once. It is put
    // up directly, so the case doesn't depend on a random draw.
    player.RandomShop.ShopItemList = {*std::ranges::find(offers, 201, &dbShopRandomItemProportion::SRP_ID)};
    dbplayermail letter = dbplayermail::FromTemplate(player.ID(), 1, MailType::Normal, "fgd20", now);
    // Made from a template at the time of the request, so that its remaining days are known.
    letter.PMA_PLYMAIL_ID = kLetter;
    player.Mails = {letter};
}

}  // namespace

TEST(Books, EachPriceIsTakenAndEachLimitKept) {
    // Not constant, unlike in the test below: the pack is altered here to have a limit, a second
    // price and contents with known numbers.
    localserver::ServerContent content(kContent);
    dbShopData& pack = *std::ranges::find(content.Shop, 2001, &dbShopData::SHP_ID);
    // Two may be bought, so the third attempt is the one refused.
    pack.LIMIT_VAL = 2;
    // Each purchase takes this price as well as the diamonds. One case watches the diamonds and
    // another the pills.
    pack.PRICE_OTHER_2 = {NetworkItemEnum::Item, kPill, 7};
    pack.ATTACHMENT = {{NetworkItemEnum::Item, 202, 1}};
    // The amounts follow from the furnishing. With 20 given diamonds, a pack of 60 takes those and
    // 40 bought ones, and the second takes 60 bought ones. Ten draws leave 400 of 1,000 bought
    // diamonds, too few for another 600. A chest at 9,970 takes 30 more and is then full at
    // 10,000.
    const struct {
        const char* name;
        F func;
        // As text, in the order in which the operation reads them.
        std::vector<std::string> arguments;
        // The one figure that is watched. Where a refusal is expected it hardly matters which, and
        // the diamonds or the capital stand in.
        int (*purse)(Player&);
        // The number of entries is also the number of times that the operation is asked.
        std::vector<std::string> each;  // what comes or goes each time, or why it doesn't
        // Applied after the furnishing. The default changes nothing, so a case without special
        // needs can leave it out.
        std::function<void(Player&)> change = [](Player&) {};
    } cases[] = {
        {"a pack", F::BuyShopItem, {"2001"}, Diamonds, {"-60", "-60", "ShopLimit"}},
        {"its second price", F::BuyShopItem, {"2001"}, Pills, {"-7", "-7", "ShopLimit"}},
        {"what was given is spent first",
         F::BuyShopItem,
         {"2001"},
         PaidDiamonds,
         {"-40", "-60"},
         [](Player& player) { player.Info.PLY_FreeGold = 20; }},
        {"what the bag can't hold comes by mail",
         F::BuyShopItem,
         {"2001"},
         Letters,
         {"1"},
         [](Player& player) { ItemAmount(player, 202) = 100'000; }},
        {"what is sold for money", F::BuyShopItem, {"1002"}, Diamonds, {"ItemNotOpenToBuy"}},
        {"somebody who is known brings chips", F::BuyShopItem, {"6001"}, Chips, {"10", "ShopLimit"}},
        {"an offer of the day", F::BuyShopRandomItem, {"1", "201", "1", "0"}, Diamonds, {"-24", "ShopLimit"}},
        {"ten draws at once", F::GaCha, {"100002", "1"}, PaidDiamonds, {"-600", "CurrencyNotEnough"}},
        {"the store's thanks", F::RedeemShopEventPointReward, {"1", "1"}, Diamonds, {"20", "ShopEventPointRewardRedeemed"}},
        {"but no later ones before the first",
         F::RedeemShopEventPointReward,
         {"1", "2"},
         Diamonds,
         {"ShopEventPointSkippingGroupSubIndex"},
         [](Player& player) { player.ShopEvents.front().SPE_TotalEventPoint = 200; }},
        {"a milestone of the field guide",
         F::RedeemFieldGuideReward,
         {"101"},
         Diamonds,
         {"20", "FieldGuideRewardRedeemed"},
         [](Player& player) { player.UnlockedCharacters.front().PUC_CharacterGrade = 3; }},
        {"a promotion code", F::RedeemPromoCode, {ToBase64("GOODMORNING")}, Letters, {"1", "PromoCodeSameGroupUsed"}},
        {"what a letter holds", F::RedeemMailsAttachment, {"[5]"}, Diamonds, {"20", "0"}},
        {"a letter with a star stays for a year", F::SetMailImportant, {"5", "1"}, DaysOfALetter, {"358", "0"}},
        {"and without it for a week again",
         F::SetMailImportant,
         {"5", "0"},
         DaysOfALetter,
         {"-358", "0"},
         [](Player& player) { player.Mails.front().PMA_MailExpireDate = DateTime::FromCivil(2027, 1, 5, 12); }},
        {"a department", F::UpgradeSectDepartment, {"101"}, Capital, {"-200", "SectDepartmentIsUpgrading"}},
        {"one after the other",
         F::UpgradeSectDepartment,
         {"210"},
         Capital,
         {"SectDepartmentBuilderLimit"},
         [](Player& player) { player.SectDepartments[0].SPD_BuildingFreeTime = DateTime::FromCivil(2030, 1, 1); }},
        {"and no more than the headquarters hold",
         F::UpgradeSectDepartment,
         {"210"},
         Capital,
         {"SectDepartmentTotalLevelLimitRearch"},
         [](Player& player) { player.SectDepartments[1].SPD_Level = 7; }},
        {"the chest's last room",
         F::SetSectDepartmentAction_Star,
         {"101", "[7]"},
         Capital,
         {"30", "SectDepartmentCapactiyRearch"},
         [](Player& player) { player.Sect->SEC_Coin = 9'970; }},
        {"a second trainee",
         F::SetSectDepartment_Skill,
         {"634", "7", "20103"},
         Capital,
         {"SectDepartmentCapactiyRearch"},
         [](Player& player) {
             // The furnished guild lacks this department, so it is added first. Another character
             // is then put in training there, which leaves no place for the fighter.
             player.SectDepartments.push_back({.SPD_ID = GuildDepartmentID::BattleStage, .SPD_Level = 1});
             player.SectTraining = {{.PCR_CharacterID = 8, .SPC_LastUpdateTime = DateTime::FromCivil(2026, 1, 5, 12)}};
         }},
        {"its yield", F::RedeemSectDepartment_Daily, {}, GuildPoints, {"10", "SectDepartmentActionTimeNotEnough"}},
        {"two of the guild's pills", F::ExchangeSectExchangeItem, {"2", "2"}, GuildPoints, {"-600", "ShopWillOverLimit"}},
        {"a fight for the guild", F::SectEventStartBattle, {"1", "0", "7"}, Capital, {"0", "SectCharacterDailyChallangeLimit"}},
        {"a pill that the character has had five times",
         F::UseItem_Breed,
         {"101", "1", "7", "0", "10000"},
         Diamonds,
         {"ItemUsedAmountLimit"},
         [](Player& player) {
             // Back to a life that is still going on, so that the refusal comes from the number of
             // pills and not from the ending.
             player.Characters[0].PCR_Status = PCRStatusEnum::None;
             // The count of used items lives in the character's saved data, which the player holds
             // as JSON text. So a whole record is made, with item 101 used five times, and written
             // out.
             CharDataRaw saved;
             saved.ItemUsed = {{101, 5}};
             player.Characters[0].PCR_CharacterData = ToJson(saved);
         }},
        {"the guide's gift", F::Complete_Tutorial_Step, {"2"}, Gifts, {"1", "0"}},
        {"a star for whoever lives", F::UpgradeCharacter, {"1001"}, Stars, {"2", "1"}},
        {"but no more than there are",
         F::UpgradeCharacter,
         {"1001"},
         Diamonds,
         {"CharacterGradeAlreadyMax"},
         [](Player& player) { player.UnlockedCharacters.front().PUC_CharacterGrade = 5; }},
        {"but not for those of a ticket",
         F::UpgradeCharacter,
         {"1001"},
         Stars,
         {"0"},
         [](Player& player) { player.Characters.front().PCR_FixGrade = true; }},
        {"who has gone stands for nobody",
         F::DeleteCharacter,
         {"7"},
         Representative,
         {"-7", "CharacterNotExist"},
         [](Player& player) { player.Info.PLY_RepresentativeID = kFighter; }},
        {"a transfer code that is too old",
         F::UseTransferCodeGetLogin,
         {"OLDPLAYER", "system", "model", "device"},
         Diamonds,
         {"TransferCodeNotExist"},
         [](Player& player) {
             // The code matches the one in the arguments but has expired, and is answered as if
             // there were none.
             player.TransferCode = dbTransferCode{.TransferCode = "OLDPLAYER", .ExpireDate = DateTime::FromCivil(2026, 1, 4)};
         }},
        {"the end of a life", F::CharacterBreedEnd, {"7"}, Diamonds, {"100", "CharacterEndingRewardrAlreadyRedeemed"}},
        {"but not before it",
         F::CharacterBreedEnd,
         {"7"},
         Diamonds,
         {"CharacterNotEnding"},
         [](Player& player) { player.Characters.front().PCR_Status = PCRStatusEnum::None; }},
        {"a debt that nobody has", F::CharacterBreedFail_Continue, {"7"}, Diamonds, {"CharacterNotFail"}},
        {"a log-in", F::Login, {"system", "model", "device"}, Diamonds, {"70", "0"}},
        {"a log-in with a pass",
         F::Login,
         {"system", "model", "device"},
         Diamonds,
         {"110", "0"},
         [&](Player& player) {
             // A pass bought for the day brings 110 instead of 70, so 40 of it come from the pass.
             // A second log-in brings nothing more in either case.
             player.MonthCard = dbPlayerMonthCard::Purchase({}, player.ID(), content.MonthCards.at(0), DateTime::FromCivil(2026, 1, 5));
         }},
    };
    for (const auto& c : cases) {
        // A player of its own for each case, so no purchase counts against the limits of another.
        // Within a case the same player is asked again and again.
        SingleRequest asked(content, c.arguments);
        Furnish(asked.player, content, asked.request.Now);
        // Must come after the furnishing, which would overwrite these changes.
        c.change(asked.player);
        std::vector<std::string> each;
        for (size_t i = 0; i < c.each.size(); ++i) {
            // Read anew before every call, so each entry is the effect of that call alone and not
            // the sum so far.
            const int before = c.purse(asked.player);
            try {
                localserver::AllOperations().at(c.func).Answer(asked.request);
                each.push_back(ToText(c.purse(asked.player) - before));
            } catch (const localserver::Refusal& refusal) {
                // Only refusals become entries. Any other exception leaves the loop and fails the
                // test.
                each.push_back(Name(refusal.Error));
            }
        }
        EXPECT_EQ(each, c.each) << c.name;
    }
}

// A letter that was thrown away on another phone, an offer that is over: a server that fell over them would fall for everybody.
TEST(Books, WhatIsNotThereHarmsNobody) {
    const localserver::ServerContent content(kContent);
    // Goes through the server's own table of operations, so a new one is covered without being
    // named here.
    for (const auto& [func, operation] : localserver::AllOperations())
        for (const char* argument : {"2147483647", "-1"}) {
            // The largest 32-bit number, or -1, in all eight places, so an operation meets it
            // whichever of them it reads as an ID, an index or an amount.
            SingleRequest asked(content, std::vector<std::string>(8, argument));
            // With a well-supplied player an operation gets past its first checks more often and
            // reaches the lookups that these numbers miss.
            Furnish(asked.player, content, asked.request.Now);
            // For operations that look a player up by ID instead of taking the one who asks.
            asked.seats.ByID[asked.player.ID()].Player = asked.player;
            try {
                // The result isn't looked at, and refusals and other exceptions are all accepted.
                // What fails the test is a crash, for example from reading outside a list.
                operation.Answer(asked.request);
            } catch (...) {
            }
        }
}

}  // namespace sorvane
