/*
 * Works out what a guild department does for its player from a fixed table of kinds, the
 * department's data row and the player's level. GetDepartment finds the kind and returns a small
 * object that only points to the kind and the row. The bonus and reward queries compare the kind's
 * effect and answer none when it is another; otherwise they take their number from Value, where
 * the level is turned into an amount. Bonuses for new characters may go on to RaiseAtRandom, which
 * spreads single raises over several values.
 */
#include "server/records/GuildDepartment.h"

#include <algorithm>
#include <vector>

#include "foundation/DateTimeExtension.h"
#include "foundation/Log.h"
#include "foundation/Rounding.h"
#include "model/CharDataRaw.h"
#include "model/GameRandom.h"
#include "model/GuildTraining.h"

namespace sorvane {

namespace {

enum class Effect {
    Capacity,
    DailyReward,
    TimedReward,
    SectPointBonus,
    SectPointGreatSuccessBonus,
    TrainTime,
    TrainGreatSuccess,
    CreationCashExp,
    CreationTheFive,
    CreationAbility,
};

// Raises one value after the other, each drawn among those that are still below their cap.
void RaiseAtRandom(CharDataRaw& character, const std::vector<CharValues>& values, int amount, int times, GameRandom& random) {
    // A working copy: values already at their cap have to go before the first draw, while the full
    // list is still passed to each later check.
    std::vector<CharValues> open = values;
    GameSystem::RemoveInvalidStat(character, open, values);
    // Ends early once no value is left to raise, and the remaining raises are lost. The test also
    // keeps Next from being asked for an empty range.
    for (; times > 0 && !open.empty(); --times) {
        GameSystem::ApplyBonus(open[static_cast<size_t>(random.Next(0, static_cast<int>(open.size())))], character, amount);
        GameSystem::RemoveInvalidStat(character, open, values);
    }
}

}  // namespace

struct GuildDepartment::Kind {
    const char* Name;
    std::vector<GuildDepartmentID> Departments;
    ::sorvane::Effect Effect;
    // Stays None in rows whose effect is not Capacity, so CanBeBuilt can test it without looking
    // at the effect.
    GuildCapacityType Capacity = GuildCapacityType::None;
    NetworkItem Reward = {};  // an amount of 0 follows the level
};

// No department stands in two rows, so their order does not matter to GetDepartment. Daily rewards
// leave out the amount, which Value supplies; timed rewards fix it, 10 for gold and 2 for souls,
// and let the level shorten the wait instead. The rows hold vectors and are filled during static
// initialization, so static initializers in other files must not rely on them.
const GuildDepartment::Kind GuildDepartment::kKinds[] = {
    {"Department_TotalDeptCapacity", {GuildDepartmentID::HQ}, Effect::Capacity, GuildCapacityType::DepartmentLevelMax},
    {"Department_UpgradeOrderCapacity", {GuildDepartmentID::Board}, Effect::Capacity, GuildCapacityType::UpgradeOrderMax},
    {"Department_StaminaMaxBonus", {GuildDepartmentID::Admin}, Effect::Capacity, GuildCapacityType::StaminaMax},
    {"Department_CharSlotBonus", {GuildDepartmentID::HR}, Effect::Capacity, GuildCapacityType::CharacterSlotMax},
    {"Department_FriendMaxBonus", {GuildDepartmentID::PR}, Effect::Capacity, GuildCapacityType::FriendMax},
    {"Department_Stamina_ADSDailyLimitBonus", {GuildDepartmentID::Welfare}, Effect::Capacity, GuildCapacityType::StaminaClaimCount},
    {"Department_CapitalStorageLimit",
     {GuildDepartmentID::Accounting, GuildDepartmentID::Treasury},
     Effect::Capacity,
     GuildCapacityType::CapitalStorageLimit},
    {"Department_GuildTrainingSlot_StarGrade",
     {GuildDepartmentID::Recreation},
     Effect::Capacity,
     GuildCapacityType::GuildTrainingSlot_1Star},
    {"Department_GuildTrainingSlot_StarGrade", {GuildDepartmentID::Gym}, Effect::Capacity, GuildCapacityType::GuildTrainingSlot_2Star},
    {"Department_GuildTrainingSlot_StarGrade", {GuildDepartmentID::Stadium}, Effect::Capacity, GuildCapacityType::GuildTrainingSlot_3Star},
    {"Department_GuildTrainingSlot_StarGrade", {GuildDepartmentID::Arena}, Effect::Capacity, GuildCapacityType::GuildTrainingSlot_4Star},
    {"Department_GuildTrainingSlot_CombatSkill",
     {GuildDepartmentID::BattleStage},
     Effect::Capacity,
     GuildCapacityType::GuilTrainingSlot_CombatSkill},
    {"Department_DailyRewardSectPoint",
     {GuildDepartmentID::Retail, GuildDepartmentID::Product, GuildDepartmentID::Business, GuildDepartmentID::Planning,
      GuildDepartmentID::Commerce},
     Effect::DailyReward,
     {},
     {NetworkItemEnum::SectPoint}},
    {"Department_DailyRewardFreeGold", {GuildDepartmentID::Tech}, Effect::DailyReward, {}, {NetworkItemEnum::FreeGold}},
    {"Department_DailyRewardSoul", {GuildDepartmentID::Alchemy}, Effect::DailyReward, {}, {NetworkItemEnum::Soul}},
    {"Department_TimePeriodRewardFreeGold",
     {GuildDepartmentID::Purchasing, GuildDepartmentID::Research},
     Effect::TimedReward,
     {},
     {NetworkItemEnum::FreeGold, 0, 10}},
    {"Department_TimePeriodRewardSoul",
     {GuildDepartmentID::Inventory, GuildDepartmentID::HealthCare},
     Effect::TimedReward,
     {},
     {NetworkItemEnum::Soul, 0, 2}},
    {"Department_CharUsageRewardBonus", {GuildDepartmentID::Promotion}, Effect::SectPointBonus},
    {"Department_CharUsageRewardSuccessRateBonus", {GuildDepartmentID::Marketing}, Effect::SectPointGreatSuccessBonus},
    {"Department_CharCreationCashExpBonus", {GuildDepartmentID::Security}, Effect::CreationCashExp},
    {"Department_CharCreationTheFiveBonus", {GuildDepartmentID::GeneralAffairs}, Effect::CreationTheFive},
    {"Department_CharCreationAbilityBonus", {GuildDepartmentID::Training}, Effect::CreationAbility},
    {"Department_TrainTimePeriodReduction", {GuildDepartmentID::Combat}, Effect::TrainTime},
    {"Department_TrainingSuccessRate", {GuildDepartmentID::Massage}, Effect::TrainGreatSuccess},
};

std::optional<GuildDepartment> GuildDepartment::GetDepartment(GuildDepartmentID type, const GuildDepartmentData& gdData) {
    for (const Kind& kind : kKinds)
        if (std::ranges::count(kind.Departments, type) > 0) return GuildDepartment(kind, gdData);
    LogError("Undefined Department Type " + Name(type));
    return std::nullopt;
}

bool GuildDepartment::CanBeBuilt(const GuildDepartmentData& gdData) {
    // Has to come before the lookup: ids from Pool upwards need no kind, and GetDepartment would
    // log an error for any that the table does not list.
    if (gdData.DepartmentID >= GuildDepartmentID::Pool) return true;
    using enum GuildCapacityType;
    const auto heeded = {DepartmentLevelMax, UpgradeOrderMax, GuilTrainingSlot_CombatSkill, CapitalStorageLimit};
    const std::optional<GuildDepartment> department = GetDepartment(gdData.DepartmentID, gdData);
    if (!department) return false;
    const Kind& kind = *department->kind_;
    // A capacity outside the list, such as FriendMax, comes out false. So do bonus kinds such as
    // SectPointBonus, because their capacity is None.
    return kind.Effect == Effect::DailyReward || kind.Effect == Effect::TimedReward ||
           std::ranges::find(heeded, kind.Capacity) != heeded.end();
}

int GuildDepartment::GetUpgradeCost(int level) const { return GDData_->UpgradeCost(level); }

int GuildDepartment::GetUpgradeTime(int level) const { return GDData_->UpgradeTime(level); }

// Waits and training times shrink with the level, everything else grows.
int GuildDepartment::Value(const PlayerData& playerData) const {
    const bool shrinks =
        kind_->Effect == Effect::TimedReward || kind_->Effect == Effect::TrainTime || kind_->Effect == Effect::TrainGreatSuccess;
    // With DefaultValue 100 and ValuePerLevel 5, level 4 gives an offset of 3 and a change of 15,
    // so the result is 85 or 115. Levels 0 and 1 both give DefaultValue.
    const int change = LevelOffSet(playerData.SPD_Level) * GDData_->ValuePerLevel;
    return shrinks ? GDData_->DefaultValue - change : GDData_->DefaultValue + change;
}

GuildCapacityType GuildDepartment::CapacityBonusType() const { return kind_->Capacity; }

int GuildDepartment::StarGradeRequirement() const {
    // Relies on the four star slots having consecutive values in GuildCapacityType. The 3 star
    // slot gives 9 - 7 + 1 = 3; None gives -6 and the combat skill slot 5, and both become 0.
    const int grade = static_cast<int>(kind_->Capacity) - static_cast<int>(GuildCapacityType::GuildTrainingSlot_1Star) + 1;
    return grade >= 1 && grade <= 4 ? grade : 0;
}

std::optional<int> GuildDepartment::GetCapacityBonus(const PlayerData& playerData) const {
    return kind_->Effect == Effect::Capacity ? std::optional(Value(playerData)) : std::nullopt;
}

std::optional<NetworkItem> GuildDepartment::GetDailyRewardItem(const PlayerData& playerData) const {
    if (kind_->Effect != Effect::DailyReward) return std::nullopt;
    return NetworkItem{kind_->Reward.Type, 0, Value(playerData)};
}

std::optional<NetworkItem> GuildDepartment::OnTimerRewardItem(const PlayerData& playerData, int& waitPeriodTotalMinutes) const {
    if (kind_->Effect != Effect::TimedReward) return std::nullopt;
    // Written only when the department has a timed reward; otherwise the caller's variable keeps
    // its old value. The level changes this wait, not the item.
    waitPeriodTotalMinutes = Value(playerData);
    return kind_->Reward;
}

std::optional<int> GuildDepartment::MinutesToReward(const PlayerData& playerData, DateTime now) const {
    // Level 0 must be caught here, since Value would treat it like level 1.
    if (playerData.SPD_Level < 1) return std::nullopt;
    constexpr int minutesADay = 24 * 60;
    const TimeSpan passed = now - playerData.SPD_LastActionTime;
    if (kind_->Effect == Effect::DailyReward) {
        const DateTime today = ServerDay(now);
        // Compares server days, not hours passed, so an action late yesterday allows the reward
        // today at once. After an action today it waits for the day to end: at 21:30 the result is
        // 1440 - 1260 - 30 = 150.
        return ServerDay(playerData.SPD_LastActionTime).Date() < today.Date() ? 0 : minutesADay - today.Hour() * 60 - today.Minute();
    }
    // Only full minutes count as passed: with a wait of 120 and 45.5 minutes gone the result is
    // 120 - 45 = 75. An overdue reward gives 0 and not a negative number.
    if (kind_->Effect == Effect::TimedReward) return std::max(0, Value(playerData) - FloorToInt(passed.TotalSeconds() / 60));
    return std::nullopt;
}

std::optional<int> GuildDepartment::GetSectPointBonusPercentage(const PlayerData& playerData, bool isGreatSuccess) const {
    // The two bonuses belong to different kinds, so one department answers for only one value of
    // isGreatSuccess.
    const Effect wanted = isGreatSuccess ? Effect::SectPointGreatSuccessBonus : Effect::SectPointBonus;
    return kind_->Effect == wanted ? std::optional(Value(playerData)) : std::nullopt;
}

std::optional<int> GuildDepartment::GetTrainTimeReductionPercentage(const PlayerData& playerData) const {
    return kind_->Effect == Effect::TrainTime ? std::optional(Value(playerData)) : std::nullopt;
}

std::optional<int> GuildDepartment::GetGreatSuccessRatePercentage(const PlayerData& playerData) const {
    return kind_->Effect == Effect::TrainGreatSuccess ? std::optional(Value(playerData)) : std::nullopt;
}

void GuildDepartment::ApplyCharCreationBonus(CharDataRaw& origin, const PlayerData& playerData, GameRandom& randomer) const {
    using enum CharValues;
    // For cash and experience this is the amount itself; for the two effects that draw it is the
    // number of raises, and 0 or less makes none.
    const int value = Value(playerData);
    switch (kind_->Effect) {
        case Effect::CreationCashExp:
            origin.Cash += value;
            origin.Exp += value;
            break;
        case Effect::CreationTheFive:
            RaiseAtRandom(origin, {Strength, Dexerity, Constitution, Insight, Fortune}, 1, value, randomer);
            break;
        case Effect::CreationAbility:
            // A value of 3 makes up to three draws of 10 each, against 1 each for the five above.
            // The draw is an index into this list, so changing its order changes what a given
            // random sequence picks.
            RaiseAtRandom(
                origin,
                {Smartness, Logic, Creativity, Solving, Communications, JobHopper, Charisma, Frugality, CombatLore, Hardiness, HealthCare},
                10, value, randomer);
            break;
        default: break;
    }
}

}  // namespace sorvane
