/*
 * Reads one item from JSON as the server sends it and checks the members it fills. Enumerations
 * arrive as plain numbers and dates as text without a zone.
 */
#include "model/ItemData.h"

#include <gtest/gtest.h>

#include "foundation/Json.h"

namespace sorvane {

TEST(ItemData, ReadsTheServersList) {
    // A null list is accepted like a missing one, so CharRewards does not make the item fail.
    const auto item = FromJson<ItemData>(R"({"ItemID":403,"Type":2,"Usage":4,"CharRewards":null,
        "AccountRewards":[{"Type":1000003,"Value":50}],"BattleRewards":[{"Operation":9000002,"Value":1}],
        "ItemExpirationType":1,"ExpireDateTime":"2024-05-06T00:00:00"})");
    ASSERT_TRUE(item);
    EXPECT_EQ(item->ItemID, 403);
    EXPECT_EQ(item->Type, ItemData::ItemType::Food);
    EXPECT_EQ(item->Usage, ItemUsagePoint::System);
    // The text has no key for these two, so they show the defaults.
    EXPECT_EQ(item->MaxCount, 99);
    EXPECT_EQ(item->MaxUsePerChar, -1);
    ASSERT_EQ(item->AccountRewards.size(), 1u);
    EXPECT_EQ(item->AccountRewards[0].Type, AccountRewardType::Diamonds);
    ASSERT_EQ(item->BattleRewards.size(), 1u);
    EXPECT_EQ(item->BattleRewards[0].Operation, BattleItemType::Revival);
    EXPECT_EQ(item->ItemExpirationType, ItemData::ExpirationType::ServerDateTime);
    EXPECT_EQ(item->ExpireDateTime, DateTime::FromCivil(2024, 5, 6));
}

}  // namespace sorvane
