#pragma once

#include <optional>
#include <string>

#include "server/records/SectRecords.h"

namespace sorvane {

struct CharDataRaw;
class GameRandom;

SORVANE_ENUM(GuildCapacityType, None = 0, DepartmentLevelMax = 1, UpgradeOrderMax = 2, StaminaMax = 3, CharacterSlotMax = 4, FriendMax = 5,
             StaminaClaimCount = 6, GuildTrainingSlot_1Star = 7, GuildTrainingSlot_2Star = 8, GuildTrainingSlot_3Star = 9,
             GuildTrainingSlot_4Star = 10, GuilTrainingSlot_CombatSkill = 11, CapitalStorageLimit = 12)

// The effect of a department, worked out from its row and the player's level in it. Each department has one effect; asked
// for another, it answers none.
class GuildDepartment {
public:
    using PlayerData = dbSectPlayerDepartment;

    // None, with a line in the log, for a department without an effect. The row must outlive the result.
    static std::optional<GuildDepartment> GetDepartment(GuildDepartmentID type, const GuildDepartmentData& gdData);

    // Not where nothing in the game would heed the effect. Rooms that only please have none, and cost nothing.
    static bool CanBeBuilt(const GuildDepartmentData& gdData);

    static int LevelOffSet(int level) { return level > 1 ? level - 1 : 0; }
    int GetUpgradeCost(int level) const;
    int GetUpgradeTime(int level) const;

    GuildCapacityType CapacityBonusType() const;
    // The star grade of the characters that a training slot takes; 0 for every other department.
    int StarGradeRequirement() const;
    std::optional<int> GetCapacityBonus(const PlayerData& playerData) const;
    std::optional<NetworkItem> GetDailyRewardItem(const PlayerData& playerData) const;
    std::optional<NetworkItem> OnTimerRewardItem(const PlayerData& playerData, int& waitPeriodTotalMinutes) const;
    // Until there is a reward to take; none where there never is one.
    std::optional<int> MinutesToReward(const PlayerData& playerData, DateTime now) const;
    // Percentages.
    std::optional<int> GetSectPointBonusPercentage(const PlayerData& playerData, bool isGreatSuccess) const;
    std::optional<int> GetTrainTimeReductionPercentage(const PlayerData& playerData) const;
    std::optional<int> GetGreatSuccessRatePercentage(const PlayerData& playerData) const;
    // Changes a new character. Only some of the departments draw.
    void ApplyCharCreationBonus(CharDataRaw& origin, const PlayerData& playerData, GameRandom& randomer) const;

private:
    struct Kind;

    GuildDepartment(const Kind& kind, const GuildDepartmentData& gdData) : kind_(&kind), GDData_(&gdData) {}
    int Value(const PlayerData& playerData) const;

    static const Kind kKinds[];
    const Kind* kind_;
    const GuildDepartmentData* GDData_;
};

}  // namespace sorvane
