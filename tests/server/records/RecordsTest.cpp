/*
 * Checks the records that client and server exchange: how they are read from JSON and written
 * back, and the rules worked out from them, from stamina and advert limits to ports, mail expiry
 * and ranking rewards. Rules with many cases are tables, and the name or input of a case is
 * printed when it fails. Times are built from fixed dates, mainly kNow, so the results don't
 * depend on when the tests run.
 */
#include <gtest/gtest.h>

#include <set>
#include <stdexcept>

#include "foundation/Json.h"
#include "foundation/Log.h"
#include "model/APIRequestFunc.h"
#include "server/records/AdvertRecords.h"
#include "server/records/CharacterRecords.h"
#include "server/records/ConfigRecords.h"
#include "server/records/DataVersionRecords.h"
#include "server/records/FieldGuideRecords.h"
#include "server/records/FriendshipRecords.h"
#include "server/records/MailRecords.h"
#include "server/records/PlayerRecords.h"
#include "server/records/RankingRecords.h"
#include "server/records/RedeemRewardResult.h"
#include "server/records/SectRecords.h"
#include "server/records/ShopRecords.h"

namespace sorvane {

namespace {

template <class... Records>
std::vector<const RecordInfo*> ListsOf() {
    // The type of the pointer picks the overload, so no record has to be made. The addresses are
    // kept, which needs RecordOf to return a reference to something lasting.
    return {&RecordOf(static_cast<const Records*>(nullptr))...};
}

// The hour matters to the advert cases: at ten a reset at 9 has passed and one at 12 is still to
// come.
const DateTime kNow = DateTime::FromCivil(2026, 3, 1, 10);
DateTime Ago(double seconds) { return kNow - TimeSpan::FromSeconds(seconds); }
DateTime In(double seconds) { return kNow + TimeSpan::FromSeconds(seconds); }

}  // namespace

// A line copied and half changed would send one member under another's key.
TEST(Records, EveryKeyAndEveryMemberIsListedOnce) {
    // A new record type has to be added here by hand, else its keys go unchecked.
    const std::vector<const RecordInfo*> lists =
        ListsOf<NetworkItem_ProcessFail, RedeemRewardResult, NetworkItemCollection, dbPlayerInfo, dbLoginInfo, dbLoginPlatformInfo,
                dbTransferCode, dbLoginGift, dbLoginGift_Player, dbPlayerCharacter, dbPlayerCharacterSimulationError,
                dbPlayerJiangHuCharacter, dbPlayerUnlockCharacter, dbPlayerUnlockTalent, dbPlayerUnlockNPC, dbPlayerMartialArts,
                dbPlayerEvent, dbPlayerEnding, dbPlayerFieldGuideComplete, dbFieldGuideReward, dbConfigGame, dbConfigServer,
                dbServerBusyNotice, dbConfigDataVersion, RawKey, CSVRawDataObj_Client, dbMasterMail, dbmailtext, dbplayermail, dbShopData,
                dbShopPlayerPurchasedCount, dbShopRecord, dbShopEvent, dbShopEvent_Player, dbShopEvent_Player_RedeemRecord,
                dbShopRandomItemProportion, dbShopRandomItem_Player, dbDrawSchedule, dbDrawCountPlayer, dbDrawRecord, dbInappBuy, dbIAPList,
                dbConsumeRecord, dbPlayerItem, dbAdsSetting, dbPlayerAdsDaily, dbPlayerAdsRecord, dbMonthCard, dbPlayerMonthCard,
                GemeralAds_Replyobj, dbFriendshipInfo, dbSectPlayer, dbSectPlayerDepartment, StageDetail, dbSectEvent, dbSectEventStages,
                dbSectPlayerEvent, dbSectPlayerStage, dbSectPlayerAssistance, dbSectPlayerFriendRequest, dbSectPlayerFriendRequestRecord,
                dbSectPlayerCharacterChallenge, dbSectPlayerCharacterPlus, dbSectExchangeData, dbSectExchangePlayerData, dbRankingSchedule,
                dbRanking>();
    for (const RecordInfo* list : lists) {
        std::set<std::string_view> keys;
        std::set<std::ptrdiff_t> members;
        for (const Member& member : list->Members) {
            // A member has up to three keys, and empty ones are skipped. They share one set, so an
            // alias that equals another member's main key fails too.
            for (std::string_view key : {member.Key, member.OtherKeys[0], member.OtherKeys[1]})
                EXPECT_TRUE(key.empty() || keys.insert(key).second) << list->Name << " " << key;
            EXPECT_TRUE(member.Compute || members.insert(member.Offset).second) << list->Name << " " << member.Key;
        }
    }
}

TEST(Records, CharactersAreReadFromShortAndLongKeysAndWrittenWithShortOnes) {
    for (std::string_view text :
         {R"({"RI":5,"CN":"E5-A4-A7","ST":22,"FailEnd":false})", R"({"PCR_ID":5,"PCR_CharacterName":"E5-A4-A7","PCR_Status":"FailEnd"})",
          R"({"RI":4,"_PCR_ID":5,"_PCR_CharacterName":"大","_PCR_Status":22,"AutoID":9})"}) {
        // Status 22 and the name FailEnd are the same value. FailEnd() follows the status, so the
        // false sent under that key in the first text is ignored. In the third, RI gives 4 and
        // _PCR_ID then 5: the later key wins.
        const dbPlayerCharacter character = FromJson<dbPlayerCharacter>(text).value();
        EXPECT_EQ(character.PCR_ID, 5) << text;
        EXPECT_EQ(character.PCR_CharacterName, "大") << text;
        EXPECT_TRUE(character.FailEnd() && character.FinishEnding() && !character.Fail()) << text;
        EXPECT_EQ(character.AutoID, 0) << text;
    }
    // The name 41 looks like an encoded A, so it is written as the codes of its two characters, 34
    // and 31, and reading gives 41 again. AutoID is left out.
    const std::string json = ToJson(dbPlayerCharacter{.AutoID = 9, .PCR_ID = 5, .PCR_CharacterName = "41"});
    EXPECT_TRUE(json.starts_with(R"({"PI":0,"RI":5,"CI":0,"CN":"34-31",)")) << json;
    EXPECT_TRUE(json.ends_with(
        R"("ED":"","Fail":false,"FailEnd":false,"FinishEnding":false,"FinishEndAndRedeemed":false,"JiangHuCharacter":false})"));
    EXPECT_EQ(FromJson<dbPlayerCharacter>(json)->PCR_CharacterName, "41");
}

TEST(Records, NamesAreDecodedOnce) {
    const std::pair<std::string_view, std::string_view> names[] = {
        {"41-42-43", "ABC"}, {"41", "A"}, {"A-Z", "A-Z"}, {"Tiger", "Tiger"}, {"", ""}};
    // Groups of two hexadecimal digits are decoded; a text that isn't made of them, such as A-Z,
    // stays as it is.
    for (auto [sent, name] : names) EXPECT_EQ(FromJson<dbSectPlayer>(R"({"SEC_Name":")" + std::string(sent) + R"("})")->SEC_Name, name);
    dbPlayerInfo player{.PLY_Name = "陳大文", .PLY_RepresentativeCharacterName = "41"};
    player = FromJson<dbPlayerInfo>(ToJson(player)).value();
    EXPECT_EQ(player.PLY_Name, "陳大文");
    // Would be A if reading undid one encoding more than writing had made.
    EXPECT_EQ(player.PLY_RepresentativeCharacterName, "41");
}

TEST(Records, ShopRecordsReadWhatTheServerSends) {
    EXPECT_EQ(FromJson<dbPlayerItem>(R"({"IA":1,"ITM_ItemAmount":2})")->ITM_ItemAmount, 2);
    // Both keys lead to one member, so the later one in the text wins.
    EXPECT_EQ(FromJson<dbPlayerItem>(R"({"ITM_ItemAmount":2,"IA":1})")->ITM_ItemAmount, 1);
    for (std::string_view tag : {"", R"(,"Tag":null)"}) {
        const auto offer = FromJson<dbShopRandomItemProportion>(R"({"Item":"itm5~3")" + std::string(tag) + "}");
        EXPECT_FALSE(offer->Tag);
        EXPECT_EQ(ToJson(*offer), R"({"SRP_GroupID":0,"SRP_ID":0,"Item":"itm5~3","Price":0})");
    }
    // HaveLimit() is worked out from LIMIT_VAL: -1 means no limit, whatever the text says under
    // HaveLimit.
    const dbShopData entry = FromJson<dbShopData>(R"({"APPLE_PID":"a","LIMIT_VAL":-1,"PRICE_OTHER_2":null,"HaveLimit":true})").value();
    EXPECT_FALSE(entry.IS_IAPITEM() || entry.HaveLimit());
    EXPECT_TRUE(entry.PRICE_OTHER_2.IsNothing());
    // 30000 * 100000 + 2 = 3000000002 is more than a signed 32-bit int can hold, so it has to be
    // computed in a wider type.
    EXPECT_TRUE(ToJson(dbShopEvent{.SPE_GROUPID = 30000, .SPE_SubIndex = 2}).ends_with(R"("UnqiueID":3000000002})"));

    // Purchases are bits: 5 is slots 0 and 2, and slot 1 makes it 7. Setting slot 31 has no effect
    // that isPurchased would show.
    dbShopRandomItem_Player shop = FromJson<dbShopRandomItem_Player>(R"({"SRY_Purchased":5,"IA":[11,12]})").value();
    shop.SetPurchased(1);
    shop.SetPurchased(31);
    EXPECT_TRUE(shop.isPurchased(0) && shop.isPurchased(1) && shop.isPurchased(2) && !shop.isPurchased(3) && !shop.isPurchased(31));
    EXPECT_EQ(shop.GetSRS_ID(NetworkItemEnum::Talent), 11);
    EXPECT_EQ(shop.GetSRS_ID(NetworkItemEnum::Item), 12);
    EXPECT_EQ(shop.GetSRS_ID(NetworkItemEnum::Gold), 0);
    shop.SRS_ID_Array = {11};
    // With a single ID there is no second place for Item, and the answer is 0.
    EXPECT_EQ(shop.GetSRS_ID(NetworkItemEnum::Item), 0);
}

TEST(Records, ARewardTellsWhatToGrantAndWhatWentToTheMailbox) {
    // FI is keyed by the position in RW, counted from 0: 1 belongs to itm2~2 and 2 to itm3~3.
    const std::string json =
        R"({"RW":"gld1|itm2~2|itm3~3","FI":{"1":{"R":"itm20~1","E":2,"S":1000000},"2":{"R":"itm30~1","E":0,"S":3}},"AT":true})";
    RedeemRewardResult result = FromJson<RedeemRewardResult>(json).value();
    EXPECT_EQ(ToJson(result), json);
    auto text = [](const std::vector<NetworkItem>& items) { return NetworkItemFactory::ParseItemsToString(items); };
    // With false, position 1 becomes an err entry and position 2 keeps itm3~3, followed by
    // itm30~1. With true, each of the two gives way to the item in its R, so three items stay
    // three.
    EXPECT_EQ(text(result.GetProcessedItem(false)), "gld1|err-2147483648~0|itm3~3|itm30~1");
    EXPECT_EQ(text(result.GetProcessedItem(true)), "gld1|itm20~1|itm30~1");
    EXPECT_EQ(text(result.ItemSentToMail()), "itm20~1");
    result.AnySendToMail = false;
    EXPECT_TRUE(result.ItemSentToMail().empty());
    EXPECT_TRUE(FromJson<RedeemRewardResult>(R"({"RW":""})")->GetProcessedItem(false).empty());
    EXPECT_EQ(FromJson<dbFieldGuideReward>(R"({"FGR_Reward":{"raw":"tep0~5"}})")->FGR_Reward.ToString(), "tep0~5");
}

TEST(Records, AGuildEventHoldsItsStagesAsText) {
    const std::string json =
        R"({"STE_ID":3,"STE_StageDetail":"[{\"ID\":1,\"rewards\":[\"sol5\"]},{\"ID\":2,\"stagesetting\":\"\\u0023\"}]","STE_CharacterCoolDown":"1.02:00:00"})";
    const dbSectEvent event = FromJson<dbSectEvent>(json).value();
    ASSERT_EQ(event.STE_StageDetailObj.size(), 2u);
    EXPECT_EQ(event.STE_StageDetailObj[0].rewards.at(0).Amount, 5);
    EXPECT_EQ(event.STE_CharacterCoolDown.TotalSeconds(), 26 * 3600);
    EXPECT_EQ(FromJson<dbSectEvent>(ToJson(event, {.ForWire = true}))->STE_StageDetailObj[1].stagesetting, "#");
    // The outer text is valid; the error comes from the inner one and has to get through.
    EXPECT_THROW(FromJson<dbSectEvent>(R"({"STE_StageDetail":"[{"})"), JsonError);
}

// ---- stamina ----

namespace {

// 300 seconds a point, 100 points, 150 with additions, 500 in all.
const dbConfigGame kStamina{
    .MaxNaturalStaminaValue = 100, .MaxNaturalStaminaValueLimit = 150, .MaxStaminaValue = 500, .StaminaRecoverPeriod = 300};
// While it runs, the maximum is 100 + 20 and a point takes 200 seconds instead of 300.
const dbMonthCard kCard{.MHC_StaminaAddon = 20, .MHC_StamainaPeriod = 200};

}  // namespace

TEST(Stamina, RefillsUpToItsMaximum) {
    const dbPlayerMonthCard active{.MHC_EndDate = kNow}, ended{.MHC_EndDate = Ago(1)}, endedWhenFull{.MHC_EndDate = Ago(600)},
        endedLongAgo{.MHC_EndDate = Ago(9e6)};
    // Stamina is kept as the moment when it will be full; the points are the maximum less the
    // periods still to go, rounded up. 301 seconds are two periods, so 100 - 2 = 98, and the
    // result stops at 0. A card that ends right now still counts: 120 - 1 = 119. One that ended
    // 100 seconds after stamina was full leaves its 120 points in place.
    const struct {
        const char* name;
        DateTime full;
        const dbPlayerMonthCard* card;
        int stamina;
    } cases[] = {
        {"full just now", kNow, nullptr, 100},
        {"a second to go", In(1), nullptr, 99},
        {"a point to go", In(300), nullptr, 99},
        {"a second more", In(301), nullptr, 98},
        {"far in the future", In(1e9), nullptr, 0},
        {"with a card at its very end", In(200), &active, 119},
        {"after a card that ended long ago", In(6000), &endedLongAgo, 80},
        {"after a card that ended with more than the maximum", Ago(700), &endedWhenFull, 120},
        {"after a card that ended with less", In(8000), &ended, 93 + 100},
    };
    for (const auto& c : cases) {
        const StaminaRules rules{kStamina, c.card, c.card ? &kCard : nullptr};
        EXPECT_EQ((dbPlayerInfo{.PLY_FullStaminaTime = c.full}).GetCurrentStaminaPoint(kNow, rules), c.stamina) << c.name;
    }
}

TEST(Stamina, IsSpentAndGained) {
    // A change moves the full time by 300 seconds a point. Spending takes the addition first: 31
    // from 30 leaves one point to refill, In(300). For a full player the refill starts now and not
    // at the older full time, so 10 points give In(3000).
    const struct {
        const char* name;
        DateTime full;
        int addon, change;
        bool isDone;
        DateTime fullAfter;
        int addonAfter;
    } cases[] = {
        {"spent when full", Ago(50), 0, -10, true, In(3000), 0},
        {"spent while refilling", In(600), 0, -10, true, In(3600), 0},
        {"spent from what lies above", Ago(50), 30, -30, true, Ago(50), 0},
        {"spent from both", Ago(50), 30, -31, true, In(300), 0},
        {"the last points", In(600), 5, -103, true, In(600 + 98 * 300), 0},
        {"one too many", In(600), 5, -104, false, In(600), 5},
        {"gained below the maximum", In(3000), 0, 4, true, In(1800), 0},
        {"gained up to it", In(3000), 0, 10, true, kNow, 0},
        {"gained beyond it", In(3000), 0, 15, true, kNow, 5},
        {"gained beyond everything", In(3000), 0, 999, true, kNow, 400},
        {"gained on top", Ago(50), 390, 20, true, Ago(50), 400},
        {"nothing", In(50), 0, 0, true, In(50), 0},
    };
    for (const auto& c : cases) {
        dbPlayerInfo player{.PLY_FullStaminaTime = c.full, .PLY_StaminaValueAddon = c.addon};
        // What is gained above 100 goes to the addition, which stops at 500 - 100 = 400. A change
        // that can't be paid, 104 from 98 + 5, returns false and leaves both values alone.
        EXPECT_EQ(player.UpdatePlayerStamina(c.change, kNow, {kStamina}), c.isDone) << c.name;
        EXPECT_EQ(player.PLY_FullStaminaTime.ToText(), c.fullAfter.ToText()) << c.name;
        EXPECT_EQ(player.PLY_StaminaValueAddon, c.addonAfter) << c.name;
    }
}

TEST(Stamina, AHigherMaximumBringsItsPoints) {
    const dbPlayerMonthCard active{.MHC_EndDate = In(1)};
    const StaminaRules rules{kStamina, &active, &kCard};
    // 6000 seconds at 200 a point are 30 points short, so the player has 120 - 30 = 90 before the
    // change. The 20 points of new maximum come filled, which gives 110.
    dbPlayerInfo player{.PLY_FullStaminaTime = In(20 * 200 + 2000)};
    EXPECT_TRUE(player.UpdatePlayerMaxNaturalStamina(20, kNow, rules));
    EXPECT_EQ(player.GetCurrentStaminaPoint(kNow, rules), 110);
    player.PLY_StaminaValueAddon = 1;
    EXPECT_FALSE(player.UpdatePlayerMaxNaturalStamina(20, kNow, rules));
    // A configuration without a period must not bring anything down.
    EXPECT_EQ((dbPlayerInfo{.PLY_FullStaminaTime = In(1)}).GetCurrentStaminaPoint(kNow, {dbConfigGame{}}), 0);
}

// ---- adverts ----

TEST(Adverts, CountWhatIsLeft) {
    const dbAdsSetting plain{.ADS_dailyLimit = -1, .ADS_PeroidLimit = 2, .ADS_Period = 3600, .START_TIME = Ago(9e6), .END_TIME = In(9e6)};
    auto with = [&](auto change) {
        dbAdsSetting setting = plain;
        change(setting);
        return setting;
    };
    const dbAdsSetting noWaiting = with([](auto& s) { s.ADS_Period = 0, s.ADS_PeroidLimit = 3; });
    const dbAdsSetting fiveADay = with([](auto& s) { s.ADS_dailyLimit = 5; });
    const dbAdsSetting gacha = with([](auto& s) { s.ADS_PeroidLimit = 1, s.ADS_Usage = AdsUsage::GachaCost_Once; });
    const dbAdsSetting refresh = with([](auto& s) { s.ADS_Usage = AdsUsage::RefreshEvent; });
    const dbAdsSetting begunToday = with([](auto& s) { s.START_TIME = Ago(1800); });
    auto resetAt = [&](int hour) { return with([&](auto& s) { s.ADS_DailyResetTime = DateTime::FromCivil(2000, 1, 1, hour); }); };
    const dbMonthCard card{.MHC_FreeGaChaPeriodCount = 2}, badCard{.MHC_FreeGaChaPeriodCount = -9};
    // The first use of a day counts as one period more: 1800 seconds act as 5400, which holds one
    // whole period, and second becomes 3600 - 5400 = -1800. After a use that day the same 1800
    // leave 1800 to wait. The daily limit is all or nothing: 5 uses give 0, while 4 still give the
    // full 2.
    const struct {
        const char* name;
        dbAdsSetting setting;
        const dbMonthCard* card;
        double lastUse;  // seconds ago
        int watched, paid;
        int count, second;
    } cases[] = {
        {"no waiting", noWaiting, nullptr, 0, 2, 0, 3, 0},
        {"daily limit", fiveADay, nullptr, 9e5, 2, 3, 0, 0},
        {"below the daily limit", fiveADay, nullptr, 9e5, 2, 2, 2, 0},
        {"cap reached", plain, nullptr, 5400, 0, 0, 2, 0},
        {"half a period", plain, nullptr, 1800, 1, 0, 0, 1800},
        {"the first use of the day is free", plain, nullptr, 1800, 0, 0, 1, -1800},
        {"paid uses count", plain, nullptr, 1800, 0, 1, 0, 1800},
        {"paid uses do not count for events", refresh, nullptr, 1800, 0, 1, 1, -1800},
        {"month card", gacha, &card, 0, 0, 0, 3, 0},
        {"a card that would take away", gacha, &badCard, 0, 0, 0, 1, 0},
        {"no month card for others", plain, &card, 0, 1, 0, 0, 0},
        {"first day counts from the start", begunToday, nullptr, 9e5, 1, 0, 0, 1800},
        {"counts from the reset this morning", resetAt(9), nullptr, 9e5, 1, 0, 1, 0},
        {"counts from yesterday's while today's is still to come", resetAt(12), nullptr, 9e5, 1, 0, 2, 0},
    };
    // A last use older than the start or the latest reset gives way to it. At 10:00 a reset at 9
    // lies 3600 seconds back, one use; yesterday's at 12 lies 22 hours back and gives the cap of
    // 2.
    for (const auto& c : cases) {
        // No case expects -1, so it would show if the method left it unset.
        int second = -1;
        const dbPlayerAdsDaily used{.ADS_LastTime = Ago(c.lastUse), .ADS_DailyCount = c.watched, .ADS_DailyUseGoldCount = c.paid};
        EXPECT_EQ(c.setting.GetRemainCount(used, c.card, kNow, second), c.count) << c.name;
        EXPECT_EQ(second, c.second) << c.name;
    }
    EXPECT_EQ((dbAdsSetting{.ADS_Usage = AdsUsage::GachaCost_Once, .ADS_Property = "100000"}).GetDictionaryKey(), "GachaCost_Once100000");
}

TEST(Adverts, TheirPartOfAReplyComesInTwoForms) {
    using Fields = std::vector<std::string_view>;
    // Either the first field is an object with everything, or it is empty or null and the values
    // follow in order: the daily record, the paid flag and, if that is 1, the gold used, the gold
    // left and the free gold left.
    const struct {
        const char* name;
        Fields fields;
        int adsID;
        std::optional<int> gold;
    } cases[] = {
        {"object", {R"({"playerAdsDaily":{"A":7}})"}, 7, {}},
        {"object, paid", {R"({"playerAdsDaily":{"A":7},"ConsumeGold":3,"AfterCostGold":40,"AfterCostFreeGold":2})"}, 7, 40},
        {"fields after an empty one", {"", R"({"A":7})", "0"}, 7, {}},
        {"fields after null, paid", {"null", R"({"A":7})", "1", "3", "40", "2"}, 7, 40},
    };
    for (const auto& c : cases) {
        const GemeralAds_Replyobj reply = GemeralAds_Replyobj::ParseStringArray(c.fields);
        EXPECT_EQ(reply.playerAdsDaily.value().ADS_ID, c.adsID) << c.name;
        EXPECT_EQ(reply.AfterCostGold, c.gold) << c.name;
        EXPECT_EQ(reply.UsedGold(), c.gold.has_value()) << c.name;
    }
    // A missing daily record, a flag that is no number, a paid flag without all its amounts and
    // broken JSON throw instead of giving a half-filled reply.
    for (const Fields& fields : {Fields{}, Fields{""}, Fields{"", "{}", "x"}, Fields{"", "{}", "1", "3"}, Fields{"{"}})
        EXPECT_THROW(GemeralAds_Replyobj::ParseStringArray(fields), JsonError) << fields.size();
}

// ---- configuration ----

TEST(Configuration, VersionsCompareAsTexts) {
    // The last four digits are the part after the dot, without trailing zeros: 10700 is 1 and
    // 0700, hence 1.07.
    for (auto [gate, text] : {std::pair{10203, "1.0203"}, {10100, "1.01"}, {10000, "1"}, {0, "0"}, {19000, "1.9"}, {10700, "1.07"}})
        EXPECT_EQ(dbConfigGame::GateText(gate), text);
    const dbConfigGame config{.MinAndroidVersion = "1.9", .AccTransferOnOff = 10300, .AndroidPromoCodeEnable = 10400};
    // Character by character 1.10 comes before 1.9, so it counts as older. By the same rule 1.0.5
    // lies before the gate 1.03, because a dot sorts before a digit.
    EXPECT_TRUE(config.IsUpdateNeeded("1.10"));
    EXPECT_FALSE(config.IsUpdateNeeded("1.9"));
    EXPECT_TRUE(config.IsTransferCodeOn("1.0.5"));
    EXPECT_FALSE(config.IsTransferCodeOn("1.04"));
    // The gate is 1.04, and that version itself is still let in.
    EXPECT_TRUE(config.IsPromoCodeEnable("1.04", false));
    EXPECT_FALSE(config.IsPromoCodeEnable("1.05", false));
    std::string log;
    LogCapture capture([&](LogLevel, std::string_view line) { log = line; });
    EXPECT_TRUE(config.IsPromoCodeEnable("1.05", true));
    EXPECT_EQ(log, "[Promo code] internal test override enabling [exclude 1.04 / current 1.05] ");
}

TEST(Configuration, RequestsMoveOnToTheNextPort) {
    using Func = APIRequestFunc;
    // The upper end of a range isn't used: 5100-5105 has five ports, so sort 2 gives 5102 and
    // three failures lead to (2 + 3) % 5 = 0, port 5100. Purchases use the second range, where 2 %
    // 2 = 0 is 5200, and after two failures they turn to the first.
    const struct {
        const char* ports;
        int sort;
        Func failed;
        int fails;
        Func func;
        int port;
    } cases[] = {
        {"5100-5105;5200-5202", 2, Func::Login, 0, Func::Login, 5102},
        {"5100-5105;5200-5202", 2, Func::Login, 3, Func::Login, 5100},
        {"5100-5105;5200-5202", 2, Func::Login, 3, Func::RedeemInAppProduct_Google, 5200},
        {"5100-5105;5200-5202", 2, Func::GetInAppProductBuyStatus, 1, Func::RedeemInAppProduct_Google, 5201},
        {"5100-5105;5200-5202", 2, Func::GetInAppProductBuyStatus, 2, Func::RedeemInAppProduct_Google, 5102},
        {"5100-5105;5200-5202", 2, Func::GetCSVRaw_General, 1, Func::GetCSVRaw_LoginCheckVersion, 5103},
        {"5100-5105;5200-5202", 2, Func::Login, 1, Func::UseItem_Breed_OldLogic, 5102},
        {"1-9;2-9;3-9;4-9;50-52", 0, Func::UseItem_Breed_OldLogic, 3, Func::UseItem_Breed_OldLogic, 51},
        {"1-9;2-9;3-9;4-9;50-52", 0, Func::UseItem_Breed, 1, Func::UpdateCharacterAction_Breed, 5},
        {"77-77", 5, Func::Login, 9, Func::GetCSVRaw_General, 77},
        {"", 5, Func::Login, 9, Func::Login, 0},
        {"5-4", INT32_MIN, Func::Login, 0, Func::Login, 5},
    };
    for (const auto& c : cases) {
        // Failures are counted by group of requests and not by port: a failed Login doesn't move
        // UseItem_Breed_OldLogic, though both start at 5102.
        dbConfigServer server{.PortString = c.ports};
        // Odd input is accepted as long as it gives an answer: 77-77 counts as one port, an empty
        // text gives port 0, and INT32_MIN must not lead to a negative index.
        ASSERT_TRUE(server.Init(c.sort));
        for (int i = 0; i < c.fails; ++i) server.PortFail(c.failed);
        EXPECT_EQ(server.GetPortByFunc(c.func), c.port) << c.ports << " " << c.fails << " " << Name(c.func);
    }
    // One range without a dash makes Init fail, though the other is right.
    EXPECT_FALSE((dbConfigServer{.PortString = "5100-5105;5200"}).Init(0));
}

// ---- mails ----

TEST(Mails, TakeTheirTextFromThemselvesOrFromATemplate) {
    const std::map<int, dbmailtext> templates{{3, {.MT_ID = 3, .MT_MailTitle = {{"Hi {0}", "", "Hello {0}"}}}}};
    const struct {
        // Without a template the title is text and parameters in one, split at the underscore:
        // Gift_3_5 gives Gift with 3 and 5. With a template it holds parameters only. The list is
        // filled up with empty strings to ten, while twelve stay twelve. An unknown template gives
        // neither text nor parameters.
        const char* name;
        int templateID;
        MultiLanguageString title;
        std::string text;
        std::vector<std::string> parameters;  // those that come first; there are ten at least
        size_t count;
    } cases[] = {
        {"own text", 0, {{"Gift"}}, "Gift", {""}, 10},
        {"own text with parameters", 0, {{"", "", "Gift_3_5"}}, "Gift", {"3", "5", ""}, 10},
        {"template", 3, {{"Bob_x"}}, "Hello {0}", {"Bob", "x", ""}, 10},
        {"twelve parameters", 3, {{"1_2_3_4_5_6_7_8_9_10_11_12"}}, "Hello {0}", {"1", "2"}, 12},
        {"no parameters", 3, {}, "Hello {0}", {""}, 10},
        {"unknown template", 4, {{"Bob"}}, "", {""}, 10},
    };
    for (const auto& c : cases) {
        const dbplayermail mail{.MT_ID = c.templateID, .PMA_MailTitle = c.title};
        dbplayermail::Template title = mail.GetTitle(LanguageE::EN, templates);
        EXPECT_EQ(title.Text, c.text) << c.name;
        EXPECT_EQ(title.Parameters.size(), c.count) << c.name;
        // Cuts off the rest for the comparison below, so the count has to be checked before.
        title.Parameters.resize(c.parameters.size());
        EXPECT_EQ(title.Parameters, c.parameters) << c.name;
    }
}

TEST(Mails, ExpireByTheirTypeOrTheirOwnDays) {
    // A type without a period of its own, such as 7, gets one day.
    const std::pair<MailType, int> days[] = {{MailType::Info, 30}, {MailType::Normal, 7}, {MailType::Normal2, 7}, {MailType(7), 1}};
    for (auto [type, count] : days) {
        EXPECT_EQ(dbplayermail::FromTemplate(1, 3, type, "gld5", kNow).PMA_MailExpireDate, kNow + TimeSpan::FromDays(count));
        EXPECT_EQ(dbplayermail::FromText(1, type, {}, {}, {}, "", kNow, 3).PMA_MailExpireDate, kNow + TimeSpan::FromDays(3));
    }
    const dbMasterMail master{.MMA_MAIL_ID = 8, .MMA_MailAttachment = "gld5", .MMA_CustomExpireDay = 2, .MMA_MailTitle = {{"Gift"}}};
    const dbplayermail mail = dbplayermail::FromMasterMail(42, master, kNow);
    EXPECT_EQ(mail.PMA_MailExpireDate, kNow + TimeSpan::FromDays(2));
    EXPECT_EQ(mail.AttachmentItem().at(0).Amount, 5);
    EXPECT_TRUE(mail.PLY_ID == 42 && mail.MMA_MAIL_ID == 8 && mail.PMA_MailTitle == master.MMA_MailTitle);
}

// ---- field guide, guild, rankings ----

TEST(FieldGuide, EntriesAreGroupedByTheirCondition) {
    using Condition = GuideConditionTypeEnum;
    auto entry = [](int id, Condition condition, int count = 0, GuideTypeEnum type = GuideTypeEnum::NPC) {
        return dbFieldGuideReward{.FGR_ID = id, .FGR_Type = type, .FGR_Condition_Type = condition, .RequireCount = count};
    };
    // Entries 4 and 5 are dropped: one has the error condition, the other belongs to Events. The
    // rest are sorted by RequireCount into 2, 1, 3, where 1 and 3 with 9 each keep their order.
    dbFieldGuideRewardCollection collection(
        GuideTypeEnum::NPC, {entry(1, Condition::TotalGuide, 9), entry(2, Condition::TotalGuide, 3), entry(3, Condition::TotalGuide, 9),
                             entry(4, Condition::IDList_Error), entry(5, Condition::IDList, 0, GuideTypeEnum::Events)});
    EXPECT_TRUE(collection.IDListList.empty() && collection.ObjectTypeList.empty());
    // A known ID returns true but doesn't make a second entry.
    EXPECT_TRUE(collection.Add(entry(3, Condition::TotalGuide, 1)));
    // Add puts a new entry at the end without sorting, so 6 comes last although it requires just
    // 1.
    EXPECT_TRUE(collection.Add(entry(6, Condition::TotalGuide, 1)));
    EXPECT_FALSE(collection.Add(entry(7, Condition::IDList_Error)));
    EXPECT_FALSE(collection.Add(entry(7, Condition::IDList, 0, GuideTypeEnum::Events)));
    std::vector<int> ids;
    for (const dbFieldGuideReward& reward : collection.TotalGuideList) ids.push_back(reward.FGR_ID);
    EXPECT_EQ(ids, (std::vector{2, 1, 3, 6}));
}

TEST(Guild, KeepsItsPointsAndDepartments) {
    dbSectPlayer guild{.SEC_Coin = 90, .SEC_CoinLimit = 100, .SEC_PowerPoint = 10, .SEC_RankingPowerPoint = 20, .SEC_TotalPowerPoint = 30};
    EXPECT_TRUE(!guild.IsCoinOver(10) && guild.IsCoinOver(11));
    EXPECT_TRUE(!guild.ConsumeCoin(91) && guild.SEC_Coin == 90 && guild.ConsumeCoin(90) && guild.SEC_Coin == 0);
    guild.AddPowerPoint(5);
    EXPECT_TRUE(guild.SEC_PowerPoint == 15 && guild.SEC_RankingPowerPoint == 25 && guild.SEC_TotalPowerPoint == 35);

    // The first day of 2000 stands for no building work, so there is nothing to finish although
    // that date is long past.
    dbSectPlayerDepartment department{.SPD_BuildingFreeTime = DateTime::FromCivil(2000, 1, 1), .SPD_LastActionTime = Ago(90)};
    EXPECT_TRUE(department.IS_BuildingFree() && !department.CanBuildingFinish(kNow));
    department.SPD_BuildingFreeTime = kNow;
    EXPECT_TRUE(!department.IS_BuildingFree() && department.CanBuildingFinish(kNow) && !department.CanBuildingFinish(Ago(1)));
    // Whole minutes count, so 90 seconds are 1. A last action later than the given time gives 0
    // and no negative number.
    EXPECT_EQ(department.GetActionDifferentMinute(kNow), 1);
    EXPECT_EQ(department.GetActionDifferentMinute(Ago(999)), 0);

    using Stars = dbSectPlayerDepartment::GuildStarActionData;
    // An entry is an ID and the seconds since the start of 2020, joined by x, so 3600 is 01:00 on
    // that day. The parts bad and 16 are no such pairs and are skipped without spoiling their
    // neighbours.
    const Stars stars("12x3600/bad/15x0/16");
    ASSERT_EQ(stars.Stars.size(), 2u);
    EXPECT_EQ(stars.Stars[1].ID, 15);
    EXPECT_EQ(stars.Stars[0].LastActionDateTime, DateTime::FromCivil(2020, 1, 1, 1));
    EXPECT_EQ(Stars::AppendData(Stars::AppendData(" ", 7, 60), 8, 0), "7x60/8x0");
}

TEST(Rankings, RewardTheRanksOfTheirTable) {
    // Pairs of a last rank and its items: rank 2 isn't listed and falls to the row that ends at 3,
    // index 1. Beyond the last row there is no reward.
    const RankingReward reward("1;itm104~5;3;itm2~5|gld1");
    EXPECT_EQ(reward.Count(), 2u);
    EXPECT_EQ(reward.GetReward(1).at(0).ID, 104);
    EXPECT_EQ(reward.GetRankIndex(2), 1);
    EXPECT_EQ(reward.GetReward(3).size(), 2u);
    EXPECT_EQ(reward.GetRankIndex(4), -1);
    EXPECT_TRUE(reward.GetReward(4).empty());
    // A rank that is no number throws, while a text without a single pair is logged and leaves the
    // table empty.
    EXPECT_THROW(RankingReward("first;gld1"), std::invalid_argument);
    std::string log;
    LogCapture capture([&](LogLevel, std::string_view line) { log = line; });
    EXPECT_EQ(RankingReward("gld1").Count(), 0u);
    EXPECT_EQ(log, "[RankingReward] input string cant read gld1");
}

TEST(TableParts, OfACharacterAreDeciphered) {
    CSVRawDataObj_Client part = FromJson<CSVRawDataObj_Client>(R"({"r":102,"v":7,"k":{"k":"AAAA","i":""}})").value();
    EXPECT_EQ(part.CSV, DATAPART_CSV::Character_Event);
    part.raw = "kept";
    // raw may be replaced only once deciphering has succeeded, so a failed call keeps the old
    // text.
    EXPECT_ANY_THROW(part.SetRaw("AAAA"));
    EXPECT_EQ(part.raw, "kept");
}

}  // namespace sorvane
