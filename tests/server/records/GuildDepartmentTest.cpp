/*
 * Checks what guild departments give a player, with table values set here and no server. The
 * fixture holds one table row and one player department at level 4; Get makes a department from
 * the row as it stands, so a test may change either between calls. Error lines are gathered in a
 * string, which tells a department without a certain effect from an undefined one.
 */
#include "server/records/GuildDepartment.h"

#include <gtest/gtest.h>

#include "foundation/Log.h"
#include "model/CharDataRaw.h"
#include "model/GameRandom.h"

namespace sorvane {

class Departments : public testing::Test {
protected:
    Departments() {
        row.DefaultValue = 30;
        row.ValuePerLevel = 5;
        row.CostBase = 100;
        row.CostIncrement = 7;
        player.SPD_Level = 4;
    }
    GuildDepartment Get(GuildDepartmentID id) { return *GuildDepartment::GetDepartment(id, row); }

    GuildDepartmentData row;
    dbSectPlayerDepartment player;
    GameRandom random{1234, 0};
    std::string errors;
    // Declared after errors, so that it is gone before the string it writes to.
    LogCapture capture{[this](LogLevel level, std::string_view line) { errors += level == LogLevel::Error ? line : ""; }};
};

TEST_F(Departments, EachHasOneEffectThatFollowsItsLevel) {
    using ID = GuildDepartmentID;
    int wait = 0;
    // Level 1 is the default itself, so level 4 adds three steps: 30 + 3 * 5 = 45.
    EXPECT_EQ(Get(ID::Board).GetCapacityBonus(player), 45);
    EXPECT_EQ(Get(ID::Board).CapacityBonusType(), GuildCapacityType::UpgradeOrderMax);
    EXPECT_EQ(Get(ID::Gym).StarGradeRequirement(), 2);
    EXPECT_EQ(Get(ID::BattleStage).StarGradeRequirement(), 0);
    EXPECT_EQ(Get(ID::Commerce).GetDailyRewardItem(player), (NetworkItem{NetworkItemEnum::SectPoint, 0, 45}));
    EXPECT_EQ(Get(ID::HealthCare).OnTimerRewardItem(player, wait), (NetworkItem{NetworkItemEnum::Soul, 0, 2}));
    EXPECT_EQ(wait, 15);
    EXPECT_EQ(Get(ID::Combat).GetTrainTimeReductionPercentage(player), 15);
    EXPECT_EQ(Get(ID::Marketing).GetSectPointBonusPercentage(player, true), 45);
    EXPECT_EQ(Get(ID::Marketing).GetSectPointBonusPercentage(player, false), std::nullopt);
    EXPECT_EQ(Get(ID::Marketing).GetCapacityBonus(player), std::nullopt);
    // Level 0 counts as level 1 and takes nothing off the 30.
    for (int level : {0, 1}) {
        player.SPD_Level = level;
        EXPECT_EQ(Get(ID::HQ).GetCapacityBonus(player), 30);
    }
    EXPECT_EQ(Get(ID::HQ).GetUpgradeCost(1), 0);
    // 100 + 3 * 7 = 121, while level 1 costs nothing.
    EXPECT_EQ(Get(ID::HQ).GetUpgradeCost(5), 121);
    EXPECT_EQ(errors, "");
    EXPECT_FALSE(GuildDepartment::GetDepartment(ID::Pool, row));
    EXPECT_EQ(errors, "Undefined Department Type Pool");
}

TEST_F(Departments, PayOnceADayThatBeginsAtFour) {
    const auto at = [](int day, int hour) { return DateTime::FromCivil(2026, 1, day, hour); };
    player.SPD_LastActionTime = at(5, 23);
    // 01:00 still belongs to the day that began on the 5th at 04:00, and the last action at 23:00
    // lies in it.
    EXPECT_EQ(Get(GuildDepartmentID::Retail).MinutesToReward(player, at(6, 1)), 3 * 60);
    EXPECT_EQ(Get(GuildDepartmentID::Retail).MinutesToReward(player, at(6, 4)), 0);
}

TEST_F(Departments, GiveNewCharactersAStart) {
    CharDataRaw character;
    row.DefaultValue = 3;
    row.ValuePerLevel = 0;
    Get(GuildDepartmentID::Security).ApplyCharCreationBonus(character, player, random);
    EXPECT_EQ(character.Cash + character.Exp, 6);
    EXPECT_EQ(random.UsedCount(), 0);

    character.Strength = 60;  // its cap
    Get(GuildDepartmentID::GeneralAffairs).ApplyCharCreationBonus(character, player, random);
    EXPECT_EQ(character.Strength, 60);
    EXPECT_EQ(character.Dexerity + character.Constitution + character.Insight + character.Fortune, 3);
    // One draw for each of the three points; none is lost on Strength, which is full.
    EXPECT_EQ(random.UsedCount(), 3);
    character.Dexerity = character.Constitution = character.Insight = character.Fortune = 60;
    Get(GuildDepartmentID::GeneralAffairs).ApplyCharCreationBonus(character, player, random);
    // With all five at the cap there is nothing to choose from, so the random sequence doesn't
    // move on.
    EXPECT_EQ(random.UsedCount(), 3);
    Get(GuildDepartmentID::Training).ApplyCharCreationBonus(character, player, random);
    EXPECT_EQ(random.UsedCount(), 6);
}

}  // namespace sorvane
