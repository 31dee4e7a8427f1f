/*
 * Checks the life of a status on a character: how it is added, stacked, saved, counted down and
 * removed, and what it changes meanwhile. A test puts status rows into the tables and adds them by
 * their status number; the entries then sit in the character's list under automatic numbers, which
 * removal asks for. Adding and removing change the character at once. The functions for a new day,
 * the countdown and modified rewards instead return actions that say what is to be done, so the
 * tests look at those.
 */
#include "model/CharacterStatus.h"

#include <gtest/gtest.h>

#include "CharacterTables.h"
#include "model/CharacterSave.h"
#include "model/GameRandom.h"

namespace sorvane {

using Operation = CharStatus::Operation;
using StackType = CharStatus::StackType;

// The test framework makes a new object for each test, so the automatic numbers start at 40 and
// the random stream at its first draw whatever ran before.
class CharacterStatus : public testing::Test {
protected:
    CharacterStatus() {
        charData.CharTemplateID = 100;
        charData.CompanyID = 10;
    }

    // Game data is built anew for each call, so rows added to the tables between two calls are
    // seen.
    CharStatusEntry* Add(int id) { return GameSystem::AddStatusEntry(charData, *tables.Build().GetCharStatus(id), autoID, random); }
    // The number is the automatic one of the entry, not the status number that Add takes.
    void Remove(int id) { GameSystem::RemoveStatusEffect(tables.Build(), charData, id); }

    CharacterTables tables;
    CharData charData;
    // Starting at 40 keeps automatic numbers apart from the small status numbers in these tests.
    int autoID = 40;
    GameRandom random{1234, 0};
};

TEST_F(CharacterStatus, Stack) {
    const struct {
        StackType stack;
        std::vector<int> daysLeft;
        int triggersLeft;
    } cases[] = {
        {StackType::Default, {3}, 2},
        {StackType::OverrideExisting, {3}, 2},
        {StackType::ExtendDuration, {4}, 1},
        {StackType::StackWithExisting, {1, 3}, 1},
    };
    for (const auto& c : cases) {
        CharStatus status;
        status.StatusID = 5;
        status.Stack = c.stack;
        status.Duration = 3;
        status.TriggerCount = 2;
        charData.CharStatus.clear();
        CharStatusEntry* first = GameSystem::AddStatusEntry(charData, status, autoID, random);
        // The entry is made to look partly used; otherwise a renewed one could not be told from an
        // untouched one.
        first->TurnRemain = first->StatusValue = 1;
        // Copied now, because the second call may change or move the entry that the pointer refers
        // to.
        const int firstID = first->AutoID;
        const CharStatusEntry* second = GameSystem::AddStatusEntry(charData, status, autoID, random);
        // A null result means that no new entry was made, even if an existing one was renewed.
        EXPECT_EQ(second != nullptr, c.stack == StackType::StackWithExisting);
        if (second) {
            EXPECT_EQ(second->AutoID, firstID + 1);
        }
        std::vector<int> daysLeft;
        for (const CharStatusEntry& entry : charData.CharStatus) daysLeft.push_back(entry.TurnRemain);
        EXPECT_EQ(daysLeft, c.daysLeft) << Name(c.stack);
        EXPECT_EQ(charData.CharStatus[0].StatusValue, c.triggersLeft) << Name(c.stack);
    }
}

// The streams of client and server agree on four outcomes; fortune is none of them.
TEST_F(CharacterStatus, DrawsOneOfFourAttributes) {
    using enum CharValueRT;
    std::vector<CharValueRT> drawn;
    // The exact order matters, not just the set of outcomes. Another number of draws per call
    // would shift all later results of the stream.
    for (int i = 0; i < 8; ++i) drawn.push_back(GameSystem::RandomTheFive(random));
    EXPECT_EQ(drawn, (std::vector{Dexerity, Insight, Dexerity, Insight, Dexerity, Insight, Insight, Constitution}));
}

TEST_F(CharacterStatus, TemporaryChangesEndWithTheirStatus) {
    tables.AddStatus(1, Operation::TempValueChange, {{7, 4}, {21, 5}, {106, 9}, {999, 1}});
    tables.AddStatus(2, Operation::TempValueChange, {{201, 30}, {6, 1}});
    tables.AddHomeItem(15, {{GameRewardType::AbilityCapacity, 50}});
    // Only loading derives the capacity from the home, so it is set by hand here to match the
    // item.
    charData.HomeItems = {{15, 1}};
    charData.AbilityCap = 50;

    // The first draw of this stream gives dexterity; applying the status again keeps it.
    const int drawn = Add(1)->AutoID;
    Add(1);
    EXPECT_EQ(random.UsedCount(), 1);
    // For this status the value holds the drawn attribute instead of a trigger count. Removal and
    // loading need it to treat the same attribute without a new draw.
    EXPECT_EQ(charData.CharStatus[0].StatusValue, static_cast<int>(CharValueRT::Dexerity));
    const int capacity = Add(2)->AutoID;
    EXPECT_EQ(charData.TempDexerity, 5);
    EXPECT_EQ(charData.TempAttack, 5);
    // The home gives 50 and the status adds 30.
    EXPECT_EQ(charData.AbilityCap, 80);

    // A saved one comes back with the same attribute, and the capacity as the home gives it.
    const GameData data = tables.Build();
    // Loading numbers the entries again from this counter, so they are 0 and 1 below and not 40
    // and up.
    int counter = 0;
    CharData loaded = GameSystem::AssembleCharDataFromSave(GameSystem::ConvertCharDataToRaw(charData, {}, {}, {}, {}),
                                                           data.GetCharTemplate(100), 1, data, counter, 0);
    EXPECT_EQ(loaded.TempDexerity, 5);
    EXPECT_EQ(loaded.AbilityCap, 50);

    Remove(drawn);
    Remove(capacity);
    GameSystem::RemoveStatusEffect(data, loaded, 0);
    GameSystem::RemoveStatusEffect(data, loaded, 1);
    for (const CharData* after : {&charData, &loaded}) {
        EXPECT_TRUE(after->CharStatus.empty());
        EXPECT_EQ(after->TempDexerity, 0);
        EXPECT_EQ(after->TempStrength, 0);
        EXPECT_EQ(after->TempAttack, 0);
        // The loaded character never had the extra 30, so plain subtraction would leave it with
        // 20. Both have to end at the 50 of the home.
        EXPECT_EQ(after->AbilityCap, 50);
    }
}

TEST_F(CharacterStatus, LocksHaveAnOrder) {
    const int max = static_cast<int>(IndexLock::Max), min = static_cast<int>(IndexLock::Min);
    tables.AddStatus(1, Operation::StatLock, {{101, min}, {102, min}});
    tables.AddStatus(2, Operation::StatLock, {{101, max}});
    tables.AddStatus(90001, Operation::StatLock, {{101, max}});
    const struct {
        std::vector<int> statuses;
        IndexLock mood, spirit;
    } cases[] = {
        {{1, 2}, IndexLock::Max, IndexLock::Min},
        {{2, 1}, IndexLock::Min, IndexLock::Min},
        {{1, 90001}, IndexLock::Max, IndexLock::Min},
        {{90001, 1}, IndexLock::Max, IndexLock::None},  // refused its first lock, it gets no other
    };
    for (const auto& c : cases) {
        // This empties the list but leaves the lock fields of the previous case. The last case
        // expects no spirit lock after one that had it, so adding a status must work the locks out
        // from the list again.
        charData.CharStatus.clear();
        for (int id : c.statuses) Add(id);
        EXPECT_EQ(charData.MoodIndexLock, c.mood) << c.statuses[0];
        EXPECT_EQ(charData.SpiritIndexLock, c.spirit) << c.statuses[0];
    }
    // A lock that ends leaves the index where it held it.
    charData.MoodIndex = 10;
    // The entry removed is 90001. Its upper lock writes 99 over the stored 10, and status 1,
    // refused before, now gets its lower lock on the mood.
    Remove(charData.CharStatus[0].AutoID);
    EXPECT_EQ(charData.MoodIndex, 99);
    EXPECT_EQ(charData.MoodIndexLock, IndexLock::Min);
}

TEST_F(CharacterStatus, LabourLocksReachIntoTheFuture) {
    tables.AddStatus(1, Operation::LabourLock, {{0, 2}});
    tables.AddStatus(2, Operation::LabourLock, {{0, 7}});
    charData.DayElapsed = 10;
    // The value 7 gives no lock. This entry stays in the list to the end and must not hide the
    // lock of the one added after it.
    Add(2);
    EXPECT_EQ(charData.LabourLock, LabourStatus::Default);
    Add(1);
    EXPECT_EQ(charData.LabourLock, LabourStatus::NoPayLeave);
    const struct {
        int day;
        LabourStatus lock;
    } cases[] = {{9, LabourStatus::Default}, {10, LabourStatus::NoPayLeave}, {13, LabourStatus::NoPayLeave}, {14, LabourStatus::Default}};
    // The lock covers day 10, which is today, up to and including day 13. A day already past
    // reports none.
    for (const auto& c : cases) EXPECT_EQ(GameSystem::ProbeLabourLockStatus(charData, c.day), c.lock) << c.day;

    // The last entry is status 1, the only one that locks, so the default returns although status
    // 2 is still there.
    GameSystem::RemoveStatusEffect(tables.Build(), charData, charData.CharStatus.back().AutoID);
    EXPECT_EQ(charData.LabourLock, LabourStatus::Default);
}

TEST_F(CharacterStatus, ActOnTheirDays) {
    using enum CharStatus::TriggerDays;
    tables.AddStatus(1, Operation::PermaValueChange, {{511, 5}, {999, 1}}, 0, Wednesday);
    tables.AddStatus(2, Operation::PermaValueChange, {{301, -10}}, 0, Workingdays);
    // The number 50 is no known choice of days, so this status must not act on any of the days
    // tried.
    tables.AddStatus(3, Operation::PermaValueChange, {{302, 1}}, 0, static_cast<CharStatus::TriggerDays>(50));
    tables.AddStatus(4, Operation::PermaValueChange, {{515, 2}}, 0, Everyday);
    for (int id : {1, 2, 3, 4}) Add(id);
    const ValueUpdate mood{CharValues::Mood, 5, {}}, cash{CharValues::Cash, -10, {}}, health{CharValues::Health, 2, {}};
    const struct {
        // Day 0 counts as a Wednesday, so day 3 is the first without work and only the daily
        // status is left.
        int day;
        std::vector<ValueUpdate> updates;
    } cases[] = {{0, {mood, cash, health}}, {1, {cash, health}}, {3, {health}}};  // Wednesday, Thursday, Saturday
    for (const auto& c : cases) {
        charData.DayElapsed = c.day;
        const std::vector<SystemAction> actions = GameSystem::StatusEffectNewDayActions(charData, tables.Build());
        // All updates of a day travel in one action, in the order of the list. The test has to
        // stop here on another count, since the next line reads the first action.
        ASSERT_EQ(actions.size(), 1u) << c.day;
        EXPECT_EQ(std::get<std::vector<ValueUpdate>>(actions[0].ObjectValue), c.updates) << c.day;
    }
    charData.CharStatus.clear();
    // Without statuses there is no action at all, rather than one with an empty list.
    EXPECT_TRUE(GameSystem::StatusEffectNewDayActions(charData, tables.Build()).empty());
}

TEST_F(CharacterStatus, CountDown) {
    const struct {
        int left;
        std::optional<SystemActionType> day;
        SystemActionType trigger;
    } cases[] = {
        {-1, std::nullopt, SystemActionType::RemoveStatusEffect},
        {1, SystemActionType::RemoveStatusEffect, SystemActionType::RemoveStatusEffect},
        {2, SystemActionType::UpdateStatusEffectRemainTurn, SystemActionType::UpdateStatusEffectRemainTriggerCount},
    };
    for (const auto& c : cases) {
        CharStatusEntry entry;
        entry.AutoID = 6;
        entry.TurnRemain = entry.StatusValue = c.left;
        const std::vector<SystemAction> actions = GameSystem::GetStatusEffectDayConclusionUpdateActions({entry});
        EXPECT_EQ(actions.empty() ? std::nullopt : std::optional(actions[0].Type), c.day) << c.left;
        EXPECT_EQ(GameSystem::GetStatusEffectTriggerCountRemainUpdateAction(entry).Type, c.trigger) << c.left;
    }
}

TEST_F(CharacterStatus, ModifyRewardsAndRates) {
    // This status has two triggers, so using it once only lowers the count. The next has one and
    // is removed after use.
    tables.AddStatus(1, Operation::StatNextGainMod, {{511, 50}}, 2);
    tables.AddStatus(2, Operation::StatNextLossMod, {{511, 50}}, 1);
    tables.AddStatus(3, Operation::ActionSuccessRate, {{1, 9}, {3, 20}, {3, 50}}, 1);
    for (int id : {1, 2, 3}) Add(id);
    const struct {
        int before, after;
        std::vector<SystemActionType> used;
    } cases[] = {
        {7, 10, {SystemActionType::UpdateStatusEffectRemainTriggerCount}}, {-7, -3, {SystemActionType::RemoveStatusEffect}}, {0, 0, {}}};
    for (const auto& c : cases) {
        std::vector<ValueUpdate> updates = {{CharValues::Mood, c.before, {}}, {CharValues::Spirit, c.before, {}}};
        std::vector<SystemActionType> used;
        for (const SystemAction& action : GameSystem::ApplyCharStatusStatRewardMod(tables.Build(), charData, updates))
            used.push_back(action.Type);
        EXPECT_EQ(updates[0].Value, c.after);
        // The modifiers name the mood only, so the spirit keeps its value.
        EXPECT_EQ(updates[1].Value, c.before);
        EXPECT_EQ(used, c.used) << c.before;
    }
    std::vector<SystemAction> actions;
    // The first matching pair decides: 20, and not 70 from both. An action without a pair gets 0.
    EXPECT_EQ(GameSystem::GetCharStatusActionRateMod(tables.Build(), charData, ActionType::Socialize, actions), 20);
    ASSERT_EQ(actions.size(), 1u);
    EXPECT_EQ(std::get<int>(actions[0].ObjectValue), charData.CharStatus[2].AutoID);
    EXPECT_EQ(GameSystem::GetCharStatusActionRateMod(tables.Build(), charData, ActionType::Leisure, actions), 0);
}

}  // namespace sorvane
