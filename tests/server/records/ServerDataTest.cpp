/*
 * Checks what ServerData holds after server replies, grants and the passing of time.
 * ServerDataTest gives each test its own ManualClock, cache folder and logged-in player 42, so a
 * test moves time with clock.Advance and reads the outcome from the public fields or getters of
 * data. Many tests feed records in through Set, Add or Update calls and compare one column of the
 * stored list. The mail tests also use the folder to carry data from one ServerData to the next,
 * and the tests of regions and mail templates install their own GameData and Localization first.
 */
#include "server/records/ServerData.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include "foundation/Clock.h"
#include "foundation/DataPathCenter.h"
#include "foundation/Files.h"
#include "foundation/Json.h"
#include "foundation/RuleError.h"
#include "foundation/Settings.h"
#include "model/BattleResult.h"
#include "model/CharTemplate.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/RegionData.h"
#include "model/ValuePair.h"
#include "model/VersionData.h"
#include "tables/Localization.h"

namespace sorvane {

namespace {

// A player on the 1st of March, 10 o'clock on the server's clock, in an empty folder.
class ServerDataTest : public testing::Test {
protected:
    // The folder is emptied before Login, because SetloginInfo loads the player's saved mails from
    // it.
    ServerDataTest() {
        std::filesystem::remove_all(folder);
        Login();
    }
    ~ServerDataTest() override { std::filesystem::remove_all(folder); }

    // PLY_FullStaminaTime is now, so the natural stamina of 100 is due to be full at the very
    // moment the test starts. One point takes 300 seconds to come back.
    void Login() {
        data.SetloginInfo({.PLY_ID = 42});
        data.SetplayerInfo({.PLY_ID = 42, .PLY_FullStaminaTime = now});
        data.SetconfigGame(
            {.MaxNaturalStaminaValue = 100, .MaxNaturalStaminaValueLimit = 150, .MaxStaminaValue = 500, .StaminaRecoverPeriod = 300});
    }

    // Members are initialised in the order they stand here: clock needs now, paths needs folder,
    // and data needs both clock and paths. Keep that order when adding one.
    const DateTime now = DateTime::FromCivil(2026, 3, 1, 10);
    // The process ID keeps test processes that run side by side out of each other's folder.
    const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / ("sorvane-cache-" + std::to_string(::getpid()));
    const DataPathManager paths{{.PersistentDataFolder = folder}};
    // The device's clock runs eight hours behind the server's zone, so 02:00 here is 10:00 on the
    // server.
    ManualClock clock{now - TimeSpan::FromSeconds(8 * 3600)};
    ServerData data{clock, paths};
};

// Copies one field of each record, in stored order, so a single comparison checks the number of
// records, their order and their values.
template <class Record, class Key>
std::vector<Key> Column(const std::vector<Record>& records, Key Record::*key) {
    std::vector<Key> values;
    for (const Record& record : records) values.push_back(record.*key);
    return values;
}

}  // namespace

// ---- player, clock and stamina ----

// A phone may show any time.
TEST_F(ServerDataTest, GoesByTheServersClock) {
    EXPECT_EQ(data.Now(), now) << "the device's own, in the server's zone, until the server tells his";
    // The server's time is paired with the device clock's reading at that moment; from then on
    // only the clock's progress counts.
    data.SetServerTime(now + TimeSpan::FromDays(1), clock.Seconds());
    clock.Advance(10);
    data.SetBackGroundTime(now, now + TimeSpan::FromSeconds(5));
    // Time that ran backwards in the background is ignored. The total is 10 seconds from the clock
    // and 5 from the first call; had this one counted, it would be 10 and not 15.
    data.SetBackGroundTime(now, now - TimeSpan::FromSeconds(5));
    EXPECT_EQ(data.Now(), now + TimeSpan::FromDays(1) + TimeSpan::FromSeconds(15));
}

TEST_F(ServerDataTest, ShowsAPointOfStaminaOnceItHasSurelyRefilled) {
    // The point due exactly now is not shown yet, so the display says 99 where the plain
    // calculation in GetStamina already says 100.
    EXPECT_EQ(data.GetCurrentStamina(), 99);
    EXPECT_EQ(data.GetStamina(data.Now()), 100);
    std::vector<int> told;
    data.UIRefresh_Stamina = [&](int stamina) { told.push_back(stamina); };
    EXPECT_TRUE(data.UpdateStamina(-10));
    // Only 89 points are left, so a cost of 99 is refused and the amount stays 89.
    EXPECT_FALSE(data.UpdateStamina(-99));
    // A full time 298 seconds away is less than one period of 300, so one point is missing: 99
    // natural points plus the addon of 7 make 106.
    data.SyncStamina((now + TimeSpan::FromSeconds(298)).Ticks, 7);
    EXPECT_EQ(told, (std::vector{89, 89, 106}));
}

TEST_F(ServerDataTest, ForgetsEveryBindingOfAPlatform) {
    data.SetloginPlatformInfos({{1, 42, SocialPlatformEnum::FACEBOOK}, {2, 42, SocialPlatformEnum::APPLEID}});
    // The second FACEBOOK binding arrives by another route than the first; removing the platform
    // has to take both and leave only the APPLEID one.
    data.AddloginPlatformInfo({3, 42, SocialPlatformEnum::FACEBOOK});
    data.RemoveloginPlatformInfo(SocialPlatformEnum::FACEBOOK);
    EXPECT_EQ(Column(data.loginPlatformInfos, &dbLoginPlatformInfo::AutoID), std::vector{2});
}

// ---- grants ----

TEST_F(ServerDataTest, GrantsAddAndSyncsSet) {
    // The rows run in order on the same data, so earlier ones leave their amounts behind. The
    // second spt8~5 row starts from the 10 event points the first one earned and ends at 20. Where
    // synced equals granted, as with chs, css, tep, tln and the event points, a sync leaves the
    // amount alone.
    const struct {
        const char* item;
        std::function<int()> amount;
        int granted, synced;  // after two grants; after a sync
    } cases[] = {
        {"con5", [&] { return data.playerInfo.PLY_Coin; }, 10, 5},
        {"gld5", [&] { return data.playerInfo.PLY_Gold; }, 10, 5},
        {"fgd5", [&] { return data.playerInfo.PLY_FreeGold; }, 10, 5},
        {"chs0~5", [&] { return data.playerInfo.PLY_CharacterSlotLimit; }, 10, 10},
        {"css0~5", [&] { return data.playerInfo.PLY_CharacterSaveSlotLimit; }, 10, 10},
        {"tep0~5", [&] { return data.playerInfo.PLY_TalentExchangePoint; }, 10, 10},
        {"itm9~5", [&] { return data.PlayerItems.at(0).ITM_ItemAmount; }, 10, 5},
        {"tln3~5", [&] { return data.UnlockedTalents.at(0).PUT_Count; }, 10, 10},
        {"spt8~5", [&] { return data.Sect->SEC_PowerPoint; }, 10, 5},
        {"spt8~5", [&] { return data.SectEventPlayer.at(0).STE_Point; }, 20, 20},
        {"sol5", [&] { return data.Sect->SEC_Soul; }, 10, 5},
        {"scn5", [&] { return data.Sect->SEC_Coin; }, 10, 5},
    };
    // Guild items have no effect without a Sect, and the lambdas read the event record at index 0,
    // so both are set before the loop.
    data.SetSect({});
    data.SetSectEventPlayer({{.STE_ID = 8}});
    for (const auto& c : cases) {
        const NetworkItem item = NetworkItemFactory::ParseItem(c.item);
        // An ErrorItem between the two grants must neither change an amount nor keep the second
        // grant from arriving.
        data.ProcessNetworkItem({item, NetworkItemFactory::ErrorItem, item});
        EXPECT_EQ(c.amount(), c.granted) << c.item;
        data.SyncNetworkItemAmount(item);
        EXPECT_EQ(c.amount(), c.synced) << c.item;
    }
    // An unlock with amount 0 still gives grade 1, and the total of grades rises with it.
    data.ProcessNetworkItem({{NetworkItemEnum::Stamina, 0, 5}, {NetworkItemEnum::CharacterUnlock, 7, 0}});
    EXPECT_EQ(data.playerInfo.PLY_StaminaValueAddon, 5);
    EXPECT_EQ(data.UnlockedCharacters.at(0).PUC_CharacterGrade, 1);
    EXPECT_EQ(data.playerInfo.PLY_UnlockCharacterTotalGrade, 1);
}

// Without a Sect the guild items are skipped and no Sect is made for them, yet the gold behind
// them in the same list still arrives.
TEST_F(ServerDataTest, GuildRewardsWaitForTheGuild) {
    data.ProcessNetworkItem(NetworkItemFactory::ParseNetworkStringToArray("spt0~5|sol5|scn5|gld3"));
    data.SyncNetworkItemAmount(NetworkItemFactory::ParseNetworkStringToArray("spt0~5|sol5|scn5"));
    EXPECT_FALSE(data.Sect);
    EXPECT_EQ(data.playerInfo.PLY_Gold, 3);
}

// Items are applied one after another and nothing is taken back: the first gld1 stays, the unknown
// card throws, and the second gld1 is never reached, which leaves 1 gold.
TEST_F(ServerDataTest, AnUnknownMonthCardStopsTheGrant) {
    try {
        data.ProcessNetworkItem(NetworkItemFactory::ParseNetworkStringToArray("gld1|mth5~1|gld1"));
        FAIL();
    } catch (const RuleError& error) {
        EXPECT_STREQ(error.what(), "Cant Find monthCard[5]");
    }
    EXPECT_EQ(data.playerInfo.PLY_Gold, 1);
}

TEST_F(ServerDataTest, MonthCardsExtendEachOther) {
    data.SetMonthCard({{.MHC_ID = 5, .MHC_Days = 30, .MHC_StaminaAddon = 20, .MHC_TempPlayingSaveCharacterSlotExpand = 2},
                       {.MHC_ID = 6, .MHC_Days = 7, .MHC_StaminaAddon = 10}});
    data.playerInfo.PLY_CharacterSaveSlotLimit = 3;
    clock.Advance(45);
    data.ProcessNetworkItem({{NetworkItemEnum::MonthCard, 5, 1}});
    // The purchase is made 45 seconds after now, but the end date does not carry those seconds.
    EXPECT_EQ(data.PlayerMonthCardLastActive->MHC_EndDate, now + TimeSpan::FromDays(30));
    // While the card runs it raises the limit from 100 to 120 and the save slots from 3 to 5; the
    // 20 points of stamina are also handed out at once as an addon.
    EXPECT_EQ(data.GetMaxStamina(), 120);
    EXPECT_EQ(data.playerInfo.PLY_StaminaValueAddon, 20);
    EXPECT_EQ(data.GetPlayingSaveCharacterMSlotCountLimit(), 5);

    clock.Advance(20 * 86'400);
    data.ProcessNetworkItem({{NetworkItemEnum::MonthCard, 6, 1}});
    // The old card still has 10 days to run, so the 7 new days are added to its end, 30 + 7 = 37,
    // and not to today. The card bought last is the active one from now on.
    EXPECT_EQ(data.PlayerMonthCardLastActive->MHC_EndDate, now + TimeSpan::FromDays(37));
    EXPECT_EQ(data.GetActivingMonthCard()->MHC_ID, 6);

    clock.Advance(20 * 86'400);
    // Day 40 lies past the end on day 37, so the extra slots are gone too.
    EXPECT_FALSE(data.GetActivingMonthCard());
    EXPECT_EQ(data.GetPlayingSaveCharacterMSlotCountLimit(), 3);
    data.ProcessNetworkItem({{NetworkItemEnum::MonthCard, 5, 1}});
    // After a lapse the new card counts from the day of purchase: 40 + 30 = 70.
    EXPECT_EQ(data.PlayerMonthCardLastActive->MHC_EndDate, now + TimeSpan::FromDays(70));

    data.SetPlayerMonthCard({});  // another account, which never had one
    const int before = data.playerInfo.PLY_StaminaValueAddon = 0;
    data.ProcessNetworkItem({{NetworkItemEnum::MonthCard, 5, 1}});
    EXPECT_EQ(data.playerInfo.PLY_StaminaValueAddon, before + 20);
}

// ---- the store and adverts ----

TEST_F(ServerDataTest, APurchaseEarnsPointsOnceForEveryEventUnderWay) {
    // An event runs from START_DATE inclusive to END_DATE exclusive. In group 1 the first entry
    // ends exactly now and is over, while the second begins exactly now and counts. Group 2 has no
    // running entry, so it gets no player record.
    const DateTime later = now + TimeSpan::FromSeconds(1), before = now - TimeSpan::FromSeconds(1);
    data.SetShopEvent({{.SPE_GROUPID = 1, .SPE_SubIndex = 1, .START_DATE = before, .END_DATE = now},
                       {.SPE_GROUPID = 1, .SPE_SubIndex = 2, .START_DATE = now, .END_DATE = later},
                       {.SPE_GROUPID = 2, .SPE_SubIndex = 1, .START_DATE = before, .END_DATE = before},
                       {.SPE_GROUPID = 3, .SPE_SubIndex = 1, .START_DATE = now, .END_DATE = later}});
    data.SetShopEvent_Player({{.SPE_GROUPID = 3, .SPE_TotalEventPoint = 10}});
    data.AddShopEvent_Player_EventPoint(5);
    EXPECT_EQ(data.GetShopEvent_Player(1)->SPE_TotalEventPoint, 5);
    EXPECT_FALSE(data.GetShopEvent_Player(2));
    // The group already had 10 points, so the purchase adds to its record instead of starting a
    // new one.
    EXPECT_EQ(data.GetShopEvent_Player(3)->SPE_TotalEventPoint, 15);
    // The key is SPE_GROUPID together with SPE_SubIndex, so this replaces the second entry in its
    // place and the list stays at four.
    data.AddShopEvent({.SPE_GROUPID = 1, .SPE_SubIndex = 2, .SPE_EVENTPOINTREQUIREMENT = 99});
    ASSERT_EQ(data.ShopEvent.size(), 4u);
    EXPECT_EQ(data.ShopEvent[1].SPE_EVENTPOINTREQUIREMENT, 99);

    data.AddShopDataPurchasedCount(7, 2);
    data.AddShopDataPurchasedCount(7, 1);
    EXPECT_EQ(data.ShopDataPurchasedCount.at(7).SHC_Count, 3);
    // Add sums up, 2 + 1 = 3, while Update overwrites the count with the given value.
    data.UpdateShopDataPurchasedCount(7, 1);
    EXPECT_EQ(data.ShopDataPurchasedCount.at(7).SHC_Count, 1);
}

TEST_F(ServerDataTest, AnAllowanceOfAdvertsHasItsTime) {
    data.SetAdssetting({{.ADS_ID = 3,
                         .ADS_Usage = AdsUsage::GachaCost_Once,
                         .ADS_Property = "7",
                         .START_TIME = now,
                         .END_TIME = now + TimeSpan::FromSeconds(9)}});
    ASSERT_TRUE(data.GetAdssetting(AdsUsage::GachaCost_Once, "7"));
    // ADS_Property has to match as well as the usage; an empty one does not act as a wildcard.
    EXPECT_FALSE(data.GetAdssetting(AdsUsage::GachaCost_Once, ""));
    // The end is exclusive here too: the setting is gone at the ninth second.
    clock.Advance(9);
    EXPECT_FALSE(data.GetAdssetting(AdsUsage::GachaCost_Once, "7"));

    // There was no record for this advert, so one is made and stamped with the logged-in player's
    // ID.
    data.AddPlayerAdsCount(3, 1);
    EXPECT_TRUE(data.AdsPlayer.at(3).ADS_DailyCount == 1 && data.AdsPlayer.at(3).PLY_ID == 42);
    data.playerInfo.PLY_FreeGold = 6;
    // Without a ConsumeGold the AfterCost fields are left at their defaults and must not be copied
    // into the purse, or the 6 free gold would be lost.
    data.UpdateAds({.playerAdsDaily = dbPlayerAdsDaily{.ADS_ID = 3, .ADS_LastTime = data.Now(), .ADS_DailyCount = 4}});
    EXPECT_TRUE(data.GetPlayerAdsDaily(3).ADS_DailyCount == 4 && data.playerInfo.PLY_FreeGold == 6);
    data.UpdateAds({.ConsumeGold = 5, .AfterCostGold = 2, .AfterCostFreeGold = 1});
    EXPECT_TRUE(data.playerInfo.PLY_Gold == 2 && data.playerInfo.PLY_FreeGold == 1);
    data.UpdatePlayerAds(
        {.ADS_ID = 3, .ADS_LastTime = data.Now(), .ADS_DailyCount = 4, .ADS_DailyMonthCardSkipCount = 1, .ADS_DailyUseGoldCount = 1});
    clock.Advance(24 * 3600);
    // The sum takes in all three counts, 4 + 1 + 1 = 6, and a day passing on the clock does not
    // reset them.
    EXPECT_EQ(data.GetPlayerAdsDaily(3).GetDailyCount_AllType(), 6) << "the server says when a day's counts begin";
}

// ---- characters and friends ----

TEST_F(ServerDataTest, CharactersFollowTheServersReplies) {
    data.SetCharacterList({{.PCR_ID = 1, .PCR_CharacterID = 1001, .PCR_CharacterSkill = "5~1", .PCR_CharacterData = "old"}, {.PCR_ID = 2}});
    // A character already in the list is not replaced: record 1 still has its "old" data further
    // down. An unknown one goes to the end.
    data.AddCharacter({.PCR_ID = 1});
    data.AddCharacter({.PCR_ID = 3});
    EXPECT_EQ(Column(data.PlayerCharacters, &dbPlayerCharacter::PCR_ID), (std::vector{1, 2, 3}));
    // Text made of blanks only counts as no data, so the saved PCR_CharacterData stays while the
    // battle data and the status change.
    data.UpdateCharacter(1, " \n", "new", PCRStatusEnum::Fail);
    const dbPlayerCharacter& first = *data.FindCharacter(1);
    EXPECT_TRUE(first.PCR_CharacterData == "old" && first.PCR_CharacterBattleData == "new" && first.Fail());

    EXPECT_FALSE(data.SetRepresentative(9));
    EXPECT_TRUE(data.SetRepresentative(1));
    EXPECT_EQ(data.playerInfo.PLY_RepresentativeCharacterID, 1001);
    // The player record holds its own copy of the representative's skill. It follows changes to
    // character 1, which is the representative, and not those to character 2.
    data.SetCharacterSkill(2, "7~1");
    EXPECT_EQ(data.playerInfo.PLY_RepresentativeSkill, "5~1");
    data.SetCharacterSkill(1, "6~1");
    EXPECT_EQ(data.playerInfo.PLY_RepresentativeSkill, "6~1");
    data.DeleteCharacter(2);
    EXPECT_EQ(data.playerInfo.PLY_RepresentativeID, 1);
    // Deleting the representative clears the player's copy as well; deleting the same ID again
    // changes nothing.
    data.DeleteCharacter(1);
    data.DeleteCharacter(1);
    EXPECT_TRUE(data.playerInfo.PLY_RepresentativeID == 0 && data.playerInfo.PLY_RepresentativeSkill.empty());
    EXPECT_EQ(data.PlayerCharacters.size(), 1u);
}

TEST_F(ServerDataTest, AStarUpgradeReachesCharactersInPlay) {
    data.AddUnlockCharacter({.PUC_CharacterID = 7, .PUC_CharacterGrade = 3});
    // Only the first of these may take the new grade: the second has a fixed grade, the next two
    // have ended, and the last is another character.
    data.SetCharacterList({{.PCR_ID = 1, .PCR_CharacterID = 7},
                           {.PCR_ID = 2, .PCR_CharacterID = 7, .PCR_FixGrade = true},
                           {.PCR_ID = 3, .PCR_CharacterID = 7, .PCR_Status = PCRStatusEnum::FailEnd},
                           {.PCR_ID = 4, .PCR_CharacterID = 7, .PCR_Status = PCRStatusEnum::FinishEndAndRedeemed},
                           {.PCR_ID = 5, .PCR_CharacterID = 8}});
    // The representative is character 8 here, so an upgrade of character 7 must leave the
    // representative's grade at 0.
    data.playerInfo.PLY_RepresentativeID = 5;
    data.UpgradeCharacter(7, 5);
    EXPECT_EQ(Column(data.PlayerCharacters, &dbPlayerCharacter::PCR_CurrentGrade), (std::vector{5, 0, 0, 0, 0}));
    EXPECT_EQ(data.playerInfo.PLY_RepresentativeCharacterCurrentGrade, 0);
    data.playerInfo.PLY_RepresentativeID = 1;
    data.UpgradeCharacter(7, 3);
    EXPECT_EQ(data.playerInfo.PLY_RepresentativeCharacterCurrentGrade, 3);
    // The total is kept apart from the character's own grade: it stands at 2 while the grade is 3.
    EXPECT_EQ(data.playerInfo.PLY_UnlockCharacterTotalGrade, 2);
    EXPECT_EQ(data.UnlockedCharacters[0].PUC_CharacterGrade, 3);
}

TEST_F(ServerDataTest, AFriendWithoutARecordIsNobody) {
    // Friend 5 comes without a player record. The friendship is kept in the list, but its
    // accessors answer with 0 and empty text.
    data.SetPlayerFriendshipInfos({{.FSI_FRDPLY_ID = 5}, {.FSI_FRDPLY_ID = 6}}, {{.PLY_ID = 6, .PLY_RepresentativeID = 9}});
    ASSERT_EQ(data.Friendships.size(), 2u);
    EXPECT_EQ(data.Friendships[0].FRD_PLY_ID(), 0);
    EXPECT_TRUE(data.Friendships[0].RepresentativeSkill().empty());
    // An ID of 0 is what a friendship without a record reports, so it must not be taken for a
    // match. Nor can that entry be found under 5.
    EXPECT_FALSE(data.UpdateFriendship(0, FriendshipInfoStatusEnum::Agree));
    EXPECT_FALSE(data.DeleteFriendship(5));

    // Each appearance in the list counts once, so friend 6 gets 2, and 5, which cannot be found,
    // is passed over.
    data.AddFriendshipRewardRedeemCount({5, 6, 6});
    EXPECT_EQ(data.GetFriendshipInfo(6)->FSI_DailyRewardCount, 2);
    // Friend 6 is replaced, which puts the daily count back to 0. Friend 5 is added as a new entry
    // beside the one without a record, which makes three.
    data.AddFriendship({.FSI_FRDPLY_ID = 6, .FSI_STATUS = FriendshipInfoStatusEnum::Agree}, {.PLY_ID = 6});
    data.AddFriendship({.FSI_FRDPLY_ID = 5}, {.PLY_ID = 5});
    EXPECT_EQ(data.Friendships.size(), 3u);
    EXPECT_EQ(data.GetFriendshipInfo(6)->FSI_DailyRewardCount, 0);
    EXPECT_TRUE(data.DeleteFriendship(6));
    EXPECT_FALSE(data.GetFriendshipInfoCollection(6));
}

// ---- the field guide ----

TEST_F(ServerDataTest, TheFieldGuideCountsWhatWasCollected) {
    data.SetUnlockCharacterList({{.PUC_CharacterID = 1, .PUC_CharacterGrade = 3}, {.PUC_CharacterID = 2, .PUC_CharacterGrade = 4}});
    data.SetEndingList({{.PED_ID = 3}, {.PED_ID = 9}, {.PED_ID = 10}});
    data.SetMartialArts({{.PMA_MAT_ID = 7}});
    // The first number selects the kind and the second is the ID: 3 is an event, 2 a martial art,
    // 4 an ending. Event 50 occurs twice and so has a count of 2 in one record; martial art 7 was
    // there already, and 8 gets a new record.
    data.ProcessBreedFieldGuide({{3, 50}, {3, 50}, {2, 7}, {2, 8}, {4, 3}, {0, 1}, {5, 1}});
    data.ProcessBreedFieldGuide_BattleNPCRecord({{.ID = 1}}, true);
    // NPC 2 was met only in this defeat and does not count in the guide, whose NPC total below is
    // 1.
    data.ProcessBreedFieldGuide_BattleNPCRecord({{.ID = 1, .EndMatrixResetCount = 1}, {.ID = 2}}, false);
    EXPECT_EQ(data.UnlockedEvents.at(0).PEN_COUNT, 2);
    EXPECT_EQ(Column(data.MartialArts, &dbPlayerMartialArts::PMA_LEARN), (std::vector{1, 1}));
    EXPECT_EQ(data.UnlockedEndings[0].PED_COUNT, 1);
    const dbPlayerUnlockNPC& npc = data.UnlockedNPC.at(0);
    EXPECT_TRUE(npc.PUN_Win == 1 && npc.PUN_Lose == 1 && npc.PUN_KO == 1 && npc.PLY_ID == 42);

    using Type = GuideTypeEnum;
    using Condition = GuideConditionTypeEnum;
    // Characters total 7 because their grades 3 and 4 are summed, but the IDList row counts
    // character 1 once. Endings by IDList finds 3 and 9 and requires the length of the list, 4, in
    // place of RequireCount. A pair of type and condition that is not counted gives 0 and 0.
    const struct {
        Type type;
        Condition condition;
        int count, require;
    } cases[] = {
        {Type::CharacterGrade, Condition::IDList, 1, 50},
        {Type::CharacterGrade, Condition::TotalGuide, 7, 50},
        {Type::NPC, Condition::ObjectType, 1, 50},
        {Type::NPC, Condition::TotalGuide, 1, 50},
        {Type::MartialArts, Condition::IDList, 1, 50},
        {Type::MartialArts, Condition::TotalGuide, 2, 50},
        {Type::Events, Condition::IDList, 0, 50},
        {Type::Events, Condition::TotalGuide, 1, 50},
        {Type::Endings, Condition::IDList, 2, 4},
        {Type::Endings, Condition::TotalGuide, 3, 50},
        {Type::TalentExchangePoint, Condition::ObjectType, 2, 4},
        {Type::TalentExchangePoint, Condition::IDList, 0, 0},
        {Type::Region, Condition::IDList, 0, 0},
        {Type::Events_Failed, Condition::TotalGuide, 0, 0},
        {Type::Endings, Condition::IDList_Error, 0, 0},
    };
    for (const auto& c : cases) {
        const dbFieldGuideReward entry{.IDList = {1, 3, 7, 9}, .FGR_Type = c.type, .FGR_Condition_Type = c.condition, .RequireCount = 50};
        // Starting from -1 shows that both outputs are written even when the pair is not counted.
        int count = -1, require = -1;
        data.GetFieldGuideDetail(entry, count, require);
        EXPECT_EQ(count, c.count) << Name(c.type) << Name(c.condition);
        EXPECT_EQ(require, c.require) << Name(c.type) << Name(c.condition);
    }
    dbFieldGuideReward entry{.IDList = {9, 3, 7}, .FGR_Type = Type::Endings, .FGR_Condition_Type = Condition::IDList};
    // Ending 7 was not collected and drops out, and the IDs come back as 3, 9, not in the order of
    // the IDList.
    EXPECT_EQ(data.GetFieldGuideDetail_PlayerIDList(entry), (std::vector{3, 9}));
    entry.FGR_Type = Type::TalentExchangePoint;
    // Where GetFieldGuideDetail answers with 0 and 0 or a plain count, asking for the list of IDs
    // throws.
    EXPECT_THROW(data.GetFieldGuideDetail_PlayerIDList(entry), RuleError);
    entry.FGR_Condition_Type = Condition::TotalGuide;
    EXPECT_THROW(data.GetFieldGuideDetail_PlayerIDList(entry), RuleError);
}

TEST_F(ServerDataTest, TheFieldGuideCountsTheStarsOfARegion) {
    const dbFieldGuideReward entry{
        .IDList = {4}, .FGR_Type = GuideTypeEnum::Region, .FGR_Condition_Type = GuideConditionTypeEnum::TotalGuide, .RequireCount = 3};
    VersionData tables;
    tables.Region.Union({std::vector<RegionData>{{.RegionID = 4}}, &RegionData::RegionID});
    tables.Event.Union(
        {std::vector<GameEventData>{{.EventID = 11, .Type = GameEventType::Exploration, .PoolID = 4}}, &GameEventData::EventID});
    // GetFieldGuideDetail takes no tables as an argument, so the region and its event have to be
    // installed as the shared instance first.
    GameData::MakeInstance(GameData::Build(tables));
    int count = -1, require = -1;
    data.GetFieldGuideDetail(entry, count, require);
    EXPECT_EQ(count, 0);
    data.AddEventCount(11, 1);
    data.GetFieldGuideDetail(entry, count, require);
    // The region has one event and it was counted once, yet the result is 2: stars are counted,
    // not events.
    EXPECT_EQ(count, 2);
    EXPECT_EQ(require, 3);
}

// ---- guild and rankings ----

TEST_F(ServerDataTest, GuildRecordsReplaceThoseWithTheSameKey) {
    data.SetSectPlayerDepartment(
        {{.SPD_ID = GuildDepartmentID::Security}, {.SPD_ID = GuildDepartmentID::HQ}, {.SPD_ID = GuildDepartmentID::Retail}});
    data.UpdateSectDepartment({.SPD_ID = GuildDepartmentID::HQ, .SPD_Level = 4});
    // HQ was given second but stands first afterwards, with its new level.
    EXPECT_EQ(Column(data.SectDepartment, &dbSectPlayerDepartment::SPD_Level), (std::vector{4, 0, 0}));
    EXPECT_FALSE(data.GetSectDepartment(GuildDepartmentID::Pool));
    data.UpdateSectPlayerStage({.STE_ID = 1, .STE_StageIndex = 1});
    data.UpdateSectPlayerStage({.STE_ID = 1, .STE_StageIndex = 2});
    // A stage is known by STE_ID and STE_StageIndex together, so this replaces the second record
    // and leaves the first alone.
    data.UpdateSectPlayerStage({.STE_ID = 1, .STE_StageIndex = 2, .STE_PLYChallengeCount = 3});
    EXPECT_EQ(Column(data.SectPlayerStage, &dbSectPlayerStage::STE_PLYChallengeCount), (std::vector{0, 3}));

    // Player 42 decides where a request goes: with him as PLY_ID it is one he sent, with him as
    // PLY_ID_Friend one he received. The request from 8 to 9 does not concern him and is dropped.
    // The repeated request from 9 replaces day 1 with day 2.
    data.UpdateSectPlayerFriendRequestRecord({.PLY_ID = 9, .PLY_ID_Friend = 42, .PSR_Day = 1});
    data.UpdateSectPlayerFriendRequestRecord({.PLY_ID = 42, .PLY_ID_Friend = 9, .PSR_Day = 1});
    data.UpdateSectPlayerFriendRequestRecord({.PLY_ID = 8, .PLY_ID_Friend = 9, .STE_ID = 5});
    data.UpdateSectPlayerFriendRequestRecord({.PLY_ID = 9, .PLY_ID_Friend = 42, .PSR_Day = 2});
    EXPECT_EQ(Column(data.SectPlayerFriendRequestRecord_Sender, &dbSectPlayerFriendRequestRecord::PSR_Day), std::vector{1});
    data.UpdateSectPlayerFriendRequestRecord({.PLY_ID = 8, .PLY_ID_Friend = 42, .PSR_Day = 3});
    EXPECT_EQ(Column(data.SectPlayerFriendRequestRecord_Receive, &dbSectPlayerFriendRequestRecord::PSR_Day), (std::vector{2, 3}))
        << "two friends may ask for the same stage";

    data.UpdateRankingDetail_Player(3, {{.Rank = 1, .Point = 10}, {.Rank = 2, .Point = 9}});
    // Only rank 2 is replaced and rank 1 stays. The points are beyond the range of a signed 32-bit
    // number.
    data.UpdateRankingDetail_Player(3, {{.Rank = 2, .Point = 4'000'000'000}});
    EXPECT_TRUE(data.RankingData.at(3).size() == 2 && data.RankingData.at(3).at(2).Point == 4'000'000'000);
}

// ---- mails ----

TEST_F(ServerDataTest, NewMailsComeFirst) {
    EXPECT_EQ(data.GetDbplayermailmaxid(), 0);
    data.SetPlayerMails({{.PMA_PLYMAIL_ID = 8}});
    // The new mails arrive unsorted and are merged with the old one by descending ID, not just put
    // in front.
    data.AddPlayerMails({{.PMA_PLYMAIL_ID = 5}, {.PMA_PLYMAIL_ID = 9}, {.PMA_PLYMAIL_ID = 7}});
    EXPECT_EQ(Column(data.playermails, &dbplayermail::PMA_PLYMAIL_ID), (std::vector{9, 8, 7, 5}));
    EXPECT_EQ(data.GetDbplayermailmaxid(), 9);
    // The result points into playermails itself, and is null for an unknown ID.
    EXPECT_EQ(data.SetPlayerMailStatus(7, MailStatus::Read), &data.playermails[2]);
    EXPECT_FALSE(data.SetPlayerMailStatus(1, MailStatus::Read));
}

TEST_F(ServerDataTest, MailsAndTheirTemplatesSurviveARestart) {
    data.AddMailText({{.MT_ID = 4, .MT_MailTitle = {{"four"}}}, {.MT_ID = 2, .MT_MailTitle = {{"two"}}}});
    data.AddMailText({{.MT_ID = 4, .MT_MailTitle = {{"new"}}}});
    data.AddPlayerMail({.PMA_PLYMAIL_ID = 8, .PMA_MailAttachment = "gld5"});
    data.SaveMailToFile();

    // A second ServerData on the same folder stands for the restart. Its constructor loads the
    // mail templates, but the mails belong to a player and wait for SetloginInfo.
    ServerData next(clock, paths);
    EXPECT_EQ(next.mailtexts.size(), 2u);
    EXPECT_EQ(next.mailtexts.at(4).MT_MailTitle.GetString(), "new");
    EXPECT_TRUE(next.playermails.empty());
    next.SetloginInfo({.PLY_ID = 42});
    EXPECT_EQ(next.playermails.at(0).PMA_MailAttachment, "gld5");
    next.SettransferCode({.TransferCode = "his"});
    // Another player's login must leave nothing of the last one behind, neither his mails nor his
    // transfer code.
    next.SetloginInfo({.PLY_ID = 43});
    EXPECT_TRUE(next.playermails.empty());
    EXPECT_FALSE(next.dbtransfercode);

    // An empty file, one without the header, and one with a good header over a broken body. Each
    // load fails and also empties the templates held before, so no half-read set remains.
    for (std::string_view damage : {"", "nonsense", "list<dbmailtext> 2\n[}"}) {
        WriteFile(DataPathCenter::GetPath_MailTextFile(paths), damage);
        EXPECT_FALSE(next.LoadMailTextFromFile()) << damage;
        EXPECT_TRUE(next.mailtexts.empty());
    }
    // With no folder configured, the constructor still succeeds and starts without templates.
    const DataPathManager nowhere{{}};
    EXPECT_TRUE(ServerData(clock, nowhere).mailtexts.empty());
}

TEST_F(ServerDataTest, FillsTheTemplatesOfMails) {
    Settings settings;
    // The loader finds nothing, so the texts set below are the only ones. MakeCurrent matters
    // because the mail functions are given no Localization.
    Localization texts([](const std::string&) { return std::nullopt; }, settings);
    texts.Set("ZH", {{"CoinSign", "$"},
                     {"Gold", "gold"},
                     {"ItemAmountSign", " x"},
                     {"ItemComment", ", "},
                     {"CharStar", " ({0} stars)"},
                     {"MailTag_Present", "Gift"}});
    texts.MakeCurrent();
    data.SetItemData({{.ItemName = "Pill", .ItemID = 7}});
    data.SetconfigDataVersion({.DataVersion = 3});
    data.VersionData->CharTemplate.Union({std::vector<CharTemplate>{{.CharName = "Ah Kit", .CharID = 12}}, &CharTemplate::CharID});

    // AT lists all attachments, and AT with a number picks one counting from 0, so AT1 is con3; an
    // index out of range gives nothing, and ATx stays as plain text. NE gives a name and NF the
    // name with its amount or stars, both empty for an unknown item. Without parameters the text
    // is not formatted at all, so {0} survives.
    const struct {
        const char* name;
        std::string_view attachment;
        dbplayermail::Template text;
        const char* shown;
    } cases[] = {
        {"no parameters", "", {"as it {0} is"}, "as it {0} is"},
        {"all attachments", "gld5|con3|itm7~2", {"{0}!", {"AT"}}, "gold x5, $3, Pill x2!"},
        {"no attachments", "", {"{0}!", {"AT"}}, "!"},
        {"one attachment", "gld5|con3", {"{0}{1}{2}{3}", {"AT1", "AT2", "AT-1", "ATx"}}, "$3ATx"},
        {"names", "", {"{0} {1} {2} {3}", {"NEitm7~2", "NFitm7~2", "NEx", "NFitm8~1"}}, "Pill Pill x2  "},
        {"a character", "", {"{0}, {1}", {"NEchu12~3", "NFchu12~3"}}, "Ah Kit, Ah Kit (3 stars)"},
        {"plain parameters", "", {"{1}{0}{{}}", {"A", "Bob"}}, "BobA{}"},
        {"a place without a parameter", "", {"{1}", {"A"}}, "ERROR[Code:300077]"},
        {"a malformed template", "", {"{x", {"A"}}, "ERROR[Code:300077]"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(data.GetMailTransformText(77, NetworkItemFactory::ParseNetworkStringToArray(c.attachment), c.text), c.shown) << c.name;

    // The mail's own title holds the parameters, joined by an underscore: AT0 becomes the first
    // attachment and Bob stays as he is.
    const dbplayermail mail{.MT_ID = 4, .PMA_Tag = MailTag::Present, .PMA_MailAttachment = "gld5", .PMA_MailTitle = {{"AT0_Bob"}}};
    // No template 4 has been stored yet, so the title is empty.
    EXPECT_EQ(data.GetMailTitle(mail, LanguageE::ZH), "");
    data.mailtexts[4].MT_MailTitle = {{"{1}: {0}{9}"}};
    // In a title the place {9}, which has no parameter, simply vanishes, while
    // GetMailTransformText above answers such a text with the error code.
    EXPECT_EQ(data.GetMailTitle(mail, LanguageE::ZH), "Bob: gold x5");
    EXPECT_EQ(ServerData::GetMailTag(mail), "Gift");
}

}  // namespace sorvane
