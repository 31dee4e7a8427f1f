#include "model/Rewards.h"

#include <gtest/gtest.h>

namespace sorvane {

TEST(Rewards, BecomeUpdatesAndActions) {
    using enum GameRewardType;
    std::vector<SystemAction> actions;
    const std::vector<ValueUpdate> updates = GameSystem::ProcessReward({{Cash, 500},
                                                                        {TempAttack, 5},
                                                                        {StatusEffect, 1203},
                                                                        {Affection, 3, 10},
                                                                        {AllFive, 1},
                                                                        {ActiveSStrikeSlot, 2},
                                                                        {SpecialtyCapacity, 4}},
                                                                       actions);
    EXPECT_EQ(updates, (std::vector<ValueUpdate>{{CharValues::Cash, 500, {}},
                                                 {},
                                                 {CharValues::CharStatusAddNote, 1203, {}},
                                                 {CharValues::Affection, 0, std::vector{3, 10}},
                                                 {CharValues::Strength, 1, {}},
                                                 {CharValues::Constitution, 1, {}},
                                                 {CharValues::Dexerity, 1, {}},
                                                 {CharValues::Insight, 1, {}},
                                                 {CharValues::Fortune, 1, {}},
                                                 {}}));
    ASSERT_EQ(actions.size(), 2u);
    EXPECT_EQ(actions[0].Type, SystemActionType::AddStatusEffect);
    EXPECT_EQ(std::get<int>(actions[0].ObjectValue), 1203);
    EXPECT_EQ(std::get<std::vector<ValueUpdateRT>>(actions[1].ObjectValue),
              (std::vector<ValueUpdateRT>{{CharValueRT::Attack, 5}, {CharValueRT::Strength, 2}}));
}

TEST(Rewards, OfSkillUpgradesCountByLevel) {
    std::vector<ValueUpdateRT> changes;
    EXPECT_EQ(GameSystem::ExtractTempValueRewards({GameRewardType::TempAttack, 4}, 3, changes), 1);
    EXPECT_EQ(GameSystem::ExtractTempValueRewards({GameRewardType::ActiveSStrikeSlot, 1}, 2, changes), 2);
    EXPECT_EQ(GameSystem::ExtractTempValueRewards({GameRewardType::TempAttack, 4}, 0, changes), 0);
    EXPECT_EQ(GameSystem::ExtractTempValueRewards({GameRewardType::Cash, 4}, 1, changes), 2);
    EXPECT_EQ(changes, (std::vector<ValueUpdateRT>{{CharValueRT::Attack, 12}, {CharValueRT::SStrikeSlot, 2}}));
}

}  // namespace sorvane
