// What the player can pay and hold, and what the day still allows.

#include <gtest/gtest.h>

#include "../screens/Stage.h"
#include "model/ItemData.h"
#include "server/client/ClientData.h"
#include "server/records/FriendshipRecords.h"
#include "server/records/SectRecords.h"
#include "simulation/Upgrades.h"
#include "tables/Localization.h"

namespace sorvane {
namespace {

// Must be an item of the game's tables, since the bag test reads its MaxCount from there.
constexpr int kBun = 201;

struct Limits : testing::Test, GameStage {
    Limits() : GameStage([](SceneInitializer&) {}) {}
    // The manager reads the account from here, so a test sets up its starting state by writing to
    // it directly.
    ServerData& data() { return network.serverData; }
    // A message needs some frames to reach the screen, so five are run before the text is looked
    // for.
    bool Reads(const std::string& text) {
        driver.Frames(5);
        return driver.Sees(text);
    }
};

TEST_F(Limits, OnlyBoughtDiamondsPayForSomeThings) {
    // With 30 bought and 100 given diamonds, a price that takes only bought ones can reach 30 and
    // any other 130.
    data().playerInfo.PLY_Gold = 30;
    data().playerInfo.PLY_FreeGold = 100;
    data().SyncPlayerItemAmount(kBun, 2);
    GameManager& game = manager();
    const struct {
        const char* With;
        std::function<bool(int)> CanPay;
        // The highest cost that can still be met; the loop tries it and then one more.
        int Most;
    } cases[] = {
        {"bought diamonds", [&](int cost) { return game.PaidGoldPurchaseCheck(cost, {}); }, 30},
        {"all diamonds", [&](int cost) { return game.FreeGoldPurchaseCheck(cost, {}); }, 130},
        {"all diamonds, by the piece",
         [&](int cost) {
             // The answer has two parts: the returned price, which must be right even when it
             // can't be paid, and the flag that tells whether it can.
             bool isAffordable = false;
             EXPECT_EQ(game.GetItemDiamondCost(1, cost, isAffordable), cost);
             return isAffordable;
         },
         130},
        {"things", [&](int cost) { return game.ItemCostPurchaseCheck(kBun, cost, {}); }, 2},
    };
    for (const auto& test : cases) {
        EXPECT_TRUE(test.CanPay(test.Most)) << test.With;
        EXPECT_FALSE(test.CanPay(test.Most + 1)) << test.With;
    }
}

TEST_F(Limits, WhatIsMissingIsTold) {
    // The expected text is English. The language is set by a static method and not by this stage,
    // so it is put back at the end.
    GameManager::ApplyLanguage(LanguageE::EN);
    data().playerInfo.PLY_Gold = 30;
    // The message names the gap and not the price: 90 - 30 = 60.
    manager().PaidGoldPurchaseCheck(90, {});
    EXPECT_TRUE(Reads("Paid Cheat Gems: 60 short")) << testing::PrintToString(driver.Texts());
    GameManager::ApplyLanguage(LanguageE::ZH);
}

TEST_F(Limits, SeveralLettersFillTheBagTogether) {
    // Leaves room for exactly two more.
    data().SyncPlayerItemAmount(kBun, GameData::Instance()->GetAccountItem(kBun)->MaxCount - 2);
    const std::vector<NetworkItem> letter = {{NetworkItemEnum::Item, kBun, 1}};
    // The list taken carries what earlier letters would bring from one call to the next. With room
    // for two, the letters of one bun each fit twice, and the third is too much although it would
    // fit alone.
    std::vector<NetworkItem> exceeding, taken;
    for (const bool isTooMuch : {false, false, true})
        EXPECT_EQ(GameManager::HasItemsReachMaxCount(letter, exceeding, &taken), isTooMuch) << taken.size();
    // After the third call just that letter's item is listed as finding no room.
    EXPECT_EQ(exceeding, letter);
}

TEST_F(Limits, AThingThatWouldBeWastedIsKept) {
    constexpr int tea = 19997, tome = 501;
    data().SyncPlayerItemAmount(tea, 1);
    data().SyncPlayerItemAmount(tome, 1);
    data().configGame.MaxStaminaValue = 50;
    // The premise of the test: stamina is already at its cap of 50, so the tea could add nothing.
    ASSERT_GE(GameManager::GetCurrentStamina(), 50);
    manager().UseItemProbe(tea, 1, ItemUsagePoint::CharRaising, {});
    EXPECT_TRUE(Reads(Localization::Get("ItemUse_Invalid_ExceedStaminaCap")));
    // The same verdict as a status, for callers that want no message on the screen.
    EXPECT_EQ(GameManager::ProbeAccountItemUseValidity(*Tables().GetAccountItem(tea)), ItemUseValidityStatus::ExceedStaminaCap);
    manager().UseItemProbe(tome, 1, ItemUsagePoint::CharRaising, {});
    EXPECT_TRUE(Reads("Ah Ming")) << "what is learnt stays, so the game asks first" << testing::PrintToString(driver.Texts());
}

TEST_F(Limits, AClaimFitsWhollyPartlyOrNotAtAll) {
    // Bought diamonds are measured alone against the cap: 40 + 60 = 100 fits and 61 more doesn't.
    // Given ones are measured together with the bought ones already held: 40 + 50 + 10 = 100 fits
    // and 11 more doesn't. The two entries of a claim aren't added to each other.
    data().configGame.MaxGoldValue = 100;
    data().playerInfo.PLY_Gold = 40;
    data().playerInfo.PLY_FreeGold = 50;
    using enum NetworkItemEnum;
    const struct {
        std::vector<NetworkItem> Items;
        // 0 when everything fits, 1 when a part does, 2 when nothing does.
        int Status;
    } cases[] = {{{{Gold, 0, 60}, {FreeGold, 0, 10}}, 0}, {{{Gold, 0, 60}, {FreeGold, 0, 11}}, 1}, {{{Gold, 0, 61}, {FreeGold, 0, 11}}, 2}};
    for (const auto& test : cases) {
        std::vector<NetworkItem> exceeding;
        EXPECT_EQ(GameManager::GetItemClaimInventoryStatus(test.Items, exceeding), test.Status);
        // Holds because every claim here has two entries, so the number that exceed happens to
        // equal the status.
        EXPECT_EQ(static_cast<int>(exceeding.size()), test.Status);
    }
}

TEST_F(Limits, WhoHasLeftForTheJianghuMakesRoom) {
    using enum PCRStatusEnum;
    // One slot with this character in it, so the answer depends only on whether the status still
    // takes up the slot.
    data().playerInfo.PLY_CharacterSlotLimit = 1;
    for (const auto& [status, hasRoom] : {std::pair{None, false},
                                          {Fail, false},
                                          {FinishEnding, false},
                                          {FinishEndAndRedeemed, false},
                                          {FailEnd, false},
                                          {JiangHuCharacter, true}}) {
        data().PlayerCharacters.front().PCR_Status = status;
        EXPECT_EQ(manager().CharacterCreationSlotLimitCheck(), hasRoom) << Name(status);
    }
}

TEST_F(Limits, AFriendHelpsAndIsThankedOnceADay) {
    using enum FriendshipInfoStatusEnum;
    const auto befriend = [&](dbFriendshipInfo info) {
        // The IDs count up from 100 in the order of the calls, which the lists expected below rely
        // on.
        info.FSI_FRDPLY_ID = 100 + static_cast<int>(data().Friendships.size());
        data().Friendships.push_back({info, dbPlayerInfo{.PLY_ID = info.FSI_FRDPLY_ID, .PLY_RepresentativeSkill = "20101~1"}});
    };
    befriend({.FSI_STATUS = Agree, .FSI_DailyRewardSendCount = 1, .FSI_DailyRewardReceiveCount = 1});
    befriend({.FSI_STATUS = Agree, .FSI_DailyRewardSendCount = 1, .FSI_DailyBattleHelperReceiveCount = 1});
    befriend({.FSI_STATUS = Agree, .FSI_DailyRewardSendCount = 1, .FSI_DailyBattleHelperCount = 2});
    befriend({.FSI_STATUS = WaitAgree, .FSI_DailyRewardReceiveCount = 1});
    // A gift or a help in battle is enough to be redeemed. Friend 102 has received neither, and
    // 103 has sent a gift but hasn't agreed to the friendship yet.
    EXPECT_EQ(manager().GetRedeemableFriendIDs(), (std::vector{100, 101}));

    // Optional, to tell a callback with an empty list from one that never came.
    std::optional<std::vector<int>> thanked;
    manager().SendAllFriendsGift([&](const std::vector<int>& friends) { thanked = friends; }, {});
    EXPECT_EQ(thanked, std::vector<int>()) << "all have theirs";

    // A friend may help twice a day. Friend 102 has done so and drops out of the list, and those
    // two helps are what is counted as used.
    data().configGame.FriendShipDailyBattleHelperCount = 2;
    int used = 0;
    EXPECT_EQ(manager().GetHelperStrikeFriendIDList(used), (std::vector{100, 101}));
    EXPECT_EQ(used, 2);

    data().configGame.MaxBattleHelperCountInSameGame = 3;
    data().configGame.PlayerMaxDailyBattleHelperCount = 5;
    // What is left is the smaller of 3 minus the helps in this battle and 5 minus those of today,
    // and at least 0. So two in this battle leave 1, four today leave 1, and six today leave 0
    // instead of -1.
    const struct { int InThisBattle, Today, Left; } cases[] = {{0, 0, 3}, {2, 0, 1}, {3, 0, 0}, {0, 4, 1}, {0, 5, 0}, {0, 6, 0}};
    for (const auto& test : cases) {
        data().playerInfo.PLY_DailyBattleHelperCount = test.Today;
        EXPECT_EQ(manager().GetHelperCount(test.InThisBattle), test.Left) << test.InThisBattle << " " << test.Today;
    }
}

TEST_F(Limits, AGuildCharacterRestsBeforeItsNextChallenge) {
    dbPlayerCharacter& character = data().PlayerCharacters.front();
    const auto isReady = [&](double hours) {
        // Age is counted from the server's time. A new character isn't ready at 23 hours and is at
        // 25; the exact moment in between is left open.
        character.PCR_CreateDate = GameManager::ServerTimeRef() - TimeSpan::FromSeconds(hours * 3600);
        return manager().IsGuildCharAvaliable(character.PCR_ID, 0);
    };
    EXPECT_FALSE(isReady(23));
    EXPECT_TRUE(isReady(25));
    // One challenge on record makes even a character of sufficient age unready.
    data().SectPlayerCharacterChallenge.push_back({.PCR_CharacterID = character.PCR_ID, .PCC_ChallengeCount = 1});
    EXPECT_FALSE(isReady(25));
}

TEST_F(Limits, AnAllowanceOfNoneGivesNone) {
    dbAdsSetting setting;
    // The property is stored as text and has to match the 7 that is passed as a number below.
    setting.ADS_ID = 5, setting.ADS_Usage = AdsUsage::GachaCost_Once, setting.ADS_Property = "7", setting.ADS_PeroidLimit = 1;
    // A daily limit of -1 sets no limit of its own, so the period's limit of 1 decides. It also
    // holds a daily limit of 2 down to 1, while 0 allows nothing at all.
    for (const auto& [limit, left] : {std::pair{-1, 1}, {2, 1}, {0, 0}}) {
        setting.ADS_dailyLimit = limit;
        data().SetAdssetting({setting});
        int seconds = 0;
        EXPECT_EQ(manager().GetDailyAdsRemainCount(AdsUsage::GachaCost_Once, 7, seconds), left) << limit;
    }
}

}  // namespace
}  // namespace sorvane
