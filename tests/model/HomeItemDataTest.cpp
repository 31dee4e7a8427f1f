/*
 * Checks that home item levels count from 1, so level 2 is entry 1, that a level past the last
 * gives the last, and that level 0 or an item without levels gives null.
 */
#include "model/HomeItemData.h"

#include <gtest/gtest.h>

namespace sorvane {

TEST(HomeItemData, GivesTheLevelThatIsOwned) {
    HomeItemData item;
    EXPECT_EQ(item.GetLevel(1), nullptr);

    item.LevelData.resize(4);
    EXPECT_EQ(item.GetLevel(0), nullptr);
    EXPECT_EQ(item.GetLevel(2), &item.LevelData[1]);
    EXPECT_EQ(item.GetLevel(4), &item.LevelData[3]);
    EXPECT_EQ(item.GetLevel(9), &item.LevelData[3]);
}

}  // namespace sorvane
