/*
 * Keeps a character's list of status entries in step with what follows from it: index locks, the
 * labour lock and temporary stat changes. A new or restored entry, or the end of one that locks,
 * changes the list first, and the locks are then rebuilt from the whole list. Temporary changes
 * are made when an entry arrives and reversed from its table row and its own StatusValue when it
 * goes. The functions for new days, countdowns and rate or reward modifiers leave the character as
 * it is; they hand back actions for the caller to carry out, and countdowns name their entry by
 * AutoID.
 */
#include "model/CharacterStatus.h"

#include <algorithm>

#include "foundation/Rounding.h"
#include "model/Capacities.h"
#include "model/CharacterValues.h"
#include "model/GameData.h"
#include "model/GameDays.h"
#include "model/GameRandom.h"

namespace sorvane::GameSystem {

namespace {

// Locks of statuses from this id on outrank those below it.
constexpr int kOutrankingStatusID = 90000;

// Outranking needs the two ids on opposite sides of the limit. With holder 90001, status 100 is
// refused but 90002 is not; with holder 0, meaning nobody yet, no status is refused.
bool IsOutranked(int statusID, int holderID) { return statusID < kOutrankingStatusID && holderID >= kOutrankingStatusID; }

// An index of a character with everything that locks it.
const struct LockableIndex {
    // The value type that a table row names as SubjectID to lock this index.
    CharValueRT LockType;
    // Member pointers let one loop serve each index: this is the lock a single entry asks for, the
    // next one the lock that results for the character.
    IndexLock CharStatusEntry::*EntryLock;
    IndexLock CharData::*Lock;
    int CharData::*Index;
    int CharData::*Cap;
} kIndices[] = {
    // In the order in which locks are settled.
    {CharValueRT::MoodIndexLock, &CharStatusEntry::MoodLock, &CharData::MoodIndexLock, &CharData::MoodIndex, &CharData::MoodIndexCap},
    {CharValueRT::EvaluationIndexLock, &CharStatusEntry::EvaluationLock, &CharData::EvaluationIndexLock, &CharData::EvaluationIndex,
     &CharData::EvaluationIndexCap},
    {CharValueRT::EncounterIndexLock, &CharStatusEntry::EncounterLock, &CharData::EncounterIndexLock, &CharData::EncounterIndex,
     &CharData::EncounterIndexCap},
    {CharValueRT::SpiritIndexLock, &CharStatusEntry::SpiritLock, &CharData::SpiritIndexLock, &CharData::SpiritIndex,
     &CharData::SpiritIndexCap},
    {CharValueRT::HealthIndexLock, &CharStatusEntry::HealthLock, &CharData::HealthIndexLock, &CharData::HealthIndex,
     &CharData::HealthIndexCap},
};

// Null for a subject that is no index lock, which callers use as the test for whether an effect is
// a lock at all.
const LockableIndex* FindLockableIndex(int lockType) {
    const auto* index = std::ranges::find(kIndices, static_cast<CharValueRT>(lockType), &LockableIndex::LockType);
    return index == std::end(kIndices) ? nullptr : index;
}

// Gives a lock to an entry that sets one, unless the entry is outranked by the holder.
template <class Lock>
bool Settle(Lock& lock, int& holderID, Lock wanted, int statusID) {
    // The value -1 stands for no wish. That, or a lock that already has the wanted value, counts
    // as settled and leaves the holder unchanged.
    if (static_cast<int>(wanted) == -1 || wanted == lock) return true;
    if (IsOutranked(statusID, holderID)) return false;
    lock = wanted;
    holderID = statusID;
    return true;
}

// Capacities follow from the character's home alone, and loading works them out anew, so a status that ends
// has nothing to take from them.
void Undo(const GameData& data, CharData& charData, const ValueUpdateRT& change) {
    // Types without a case here are reversed by applying the negated change: a status that gave 5
    // now gives -5.
    switch (change.ValueType) {
        case CharValueRT::AbilityCap: charData.AbilityCap = GetCharAbilityCapacity(charData, data); break;
        case CharValueRT::FoundationCap: charData.FoundationCap = GetCharFoundationCapacity(charData, data); break;
        case CharValueRT::SpecialStrikeCap: charData.SpecialStrikeCap = GetCharSpecialStrikeCapacity(charData, data); break;
        case CharValueRT::InnerStrengthCap: charData.InnerStrengthCap = GetCharInnerStrengthCapacity(charData, data); break;
        case CharValueRT::HomeItemCap: charData.HomeItemCap = GetCharHomeItemCapacity(charData, data); break;
        case CharValueRT::HomeItemUsage: charData.HomeItemUsage = GetCharHomeItemUsage(charData); break;
        default: UpdateTemporaryCharStat(charData, {{change.ValueType, -change.Value}}); break;
    }
}

// Makes the entry of a status, with its index locks.
CharStatusEntry CreateStatusEntry(const CharStatus& charStatus, int daysRemain, int statusValue, int& autoID) {
    // Takes the next number from the counter: at 7 the entry becomes 7 and the counter 8. The
    // labour lock is not set here; both callers fill it in themselves.
    CharStatusEntry entry;
    entry.AutoID = autoID++;
    entry.StatusID = charStatus.StatusID;
    entry.TurnRemain = daysRemain;
    entry.StatusValue = statusValue;
    entry.Operation = charStatus.OperationType;
    // Only rows of this operation turn their effects into index locks. If a row names one index
    // twice, the later effect wins.
    if (entry.Operation == CharStatus::Operation::StatLock)
        for (const ValuePair& effect : charStatus.EffectValues)
            if (const LockableIndex* index = FindLockableIndex(effect.SubjectID))
                entry.*index->EntryLock = static_cast<IndexLock>(effect.Value);
    return entry;
}

// For such a status the entry's StatusValue holds the drawn attribute instead of a trigger count,
// so code that writes StatusValue has to ask this first.
bool HasRandomAttribute(const CharStatus& charStatus) {
    return charStatus.OperationType == CharStatus::Operation::TempValueChange &&
           std::ranges::find(charStatus.EffectValues, static_cast<int>(CharValueRT::TheFiveRandom), &ValuePair::SubjectID) !=
               charStatus.EffectValues.end();
}

// Rounds down, not towards zero: 20 percent of 7 is 1.4 and gives 1, while 20 percent of -7 is
// -1.4 and gives -2.
int Percent(int percent, int value) { return FloorToInt(static_cast<float>(percent * value) * 0.01f); }

}  // namespace

// A merge into an existing entry returns early: it takes no number from the counter, draws nothing
// from the random stream and applies no effect a second time.
CharStatusEntry* AddStatusEntry(CharData& charData, const CharStatus& charStatus, int& autoID, GameRandom& actionSelectionRandomer) {
    const bool drawsAttribute = HasRandomAttribute(charStatus);
    auto existing = std::ranges::find(charData.CharStatus, charStatus.StatusID, &CharStatusEntry::StatusID);
    if (existing != charData.CharStatus.end() && charStatus.Stack != CharStatus::StackType::StackWithExisting) {
        if (charStatus.Stack == CharStatus::StackType::ExtendDuration) {
            // Adds to what is left: 3 days remaining and a duration of 5 make 8. The trigger count
            // stays as it was.
            existing->TurnRemain += charStatus.Duration;
        } else {
            // Starts the duration afresh: 3 days remaining and a duration of 5 make 5.
            existing->TurnRemain = charStatus.Duration;
            // A drawn attribute must survive the refresh, since removal reads it to know which
            // attribute to reduce.
            if (!drawsAttribute) existing->StatusValue = charStatus.TriggerCount;
        }
        return nullptr;
    }

    CharStatusEntry entry = CreateStatusEntry(charStatus, charStatus.Duration, charStatus.TriggerCount, autoID);
    // Drawn once per new entry and kept in it, so that applying, saving and undoing the status all
    // mean the same attribute.
    if (drawsAttribute) entry.StatusValue = static_cast<int>(RandomTheFive(actionSelectionRandomer));
    if (entry.Operation == CharStatus::Operation::LabourLock && !charStatus.EffectValues.empty()) {
        const auto lock = static_cast<LabourStatus>(charStatus.EffectValues.front().Value);
        // A value that is no labour status leaves the entry's lock at its default.
        if (IsDefined(lock)) entry.LabourLock = lock;
    }
    // The entry has to be in the list before the locks are worked out, because they are read from
    // the list alone.
    charData.CharStatus.push_back(entry);
    RecalculateStatLock(charData);
    if (entry.Operation == CharStatus::Operation::TempValueChange)
        UpdateTemporaryCharStat(charData, CharStatusValueDataToCharValueRTs(charStatus.EffectValues, entry.StatusValue));
    // Points into the vector, so it holds only until entries are next added or removed.
    return &charData.CharStatus.back();
}

// Unlike AddStatusEntry, this neither merges with an entry of the same status nor draws an
// attribute: the saved value already holds the earlier draw. The entry gets a fresh number from
// the counter.
void RestoreSaveGameStatusEffect(CharData& charData, const CharStatus& charStatus, int daysRemain, int statusValue, int& autoID) {
    CharStatusEntry entry = CreateStatusEntry(charStatus, daysRemain, statusValue, autoID);
    if (entry.Operation == CharStatus::Operation::LabourLock && !charStatus.EffectValues.empty())
        entry.LabourLock = static_cast<LabourStatus>(charStatus.EffectValues.back().Value);
    charData.CharStatus.push_back(entry);
    RecalculateStatLock(charData);
    if (entry.Operation == CharStatus::Operation::TempValueChange)
        UpdateTemporaryCharStat(charData, CharStatusValueDataToCharValueRTs(charStatus.EffectValues, statusValue));
}

// An id that is not in the list changes nothing.
void RemoveStatusEffect(const GameData& data, CharData& charData, int autoID) {
    auto place = std::ranges::find(charData.CharStatus, autoID, &CharStatusEntry::AutoID);
    if (place == charData.CharStatus.end()) return;
    // A copy, because erasing invalidates the iterator and the entry's values are needed
    // afterwards.
    const CharStatusEntry entry = *place;
    // Erased first, so that the recalculation below no longer counts this entry's locks.
    charData.CharStatus.erase(place);
    const CharStatus* charStatus = data.GetCharStatus(entry.StatusID);
    if (!charStatus) return;
    switch (charStatus->OperationType) {
        // Writes the value shown under the lock into the index, then falls through to drop the
        // lock itself.
        case CharStatus::Operation::StatLock: IndexLockExpirationValueAdjustment(charData, *charStatus); [[fallthrough]];
        case CharStatus::Operation::LabourLock: RecalculateStatLock(charData); break;
        // The entry's StatusValue resolves a random attribute just as it did on adding: a drawn
        // Strength of 3 is taken back from Strength.
        case CharStatus::Operation::TempValueChange:
            for (const ValueUpdateRT& change : CharStatusValueDataToCharValueRTs(charStatus->EffectValues, entry.StatusValue))
                Undo(data, charData, change);
            break;
        // Other operations left nothing to reverse here: permanent changes stay, and modifiers are
        // looked up from the list whenever they are needed, so they end with the entry.
        default: break;
    }
}

// Starts from no locks and goes through the entries in list order. Between statuses of equal rank
// that want different locks, the later entry wins.
void RecalculateStatLock(CharData& charData) {
    for (const LockableIndex& index : kIndices) charData.*index.Lock = IndexLock::None;
    charData.LabourLock = LabourStatus::Default;
    int indexHolders[std::size(kIndices)] = {}, labourHolder = 0;
    for (const CharStatusEntry& entry : charData.CharStatus) {
        // An entry that is refused one lock gets none of those that follow.
        size_t i = 0;
        // Stops at the first refusal, so the order of kIndices matters. If 90001 holds the mood
        // lock and a later status 100 wants another mood lock and a spirit lock, 100 gets neither;
        // locks it won before the refusal would stay.
        while (i < std::size(kIndices) && Settle(charData.*kIndices[i].Lock, indexHolders[i], entry.*kIndices[i].EntryLock, entry.StatusID))
            ++i;
        // Reached with the full count only if no index lock was refused; otherwise the entry's
        // labour lock is passed over too.
        if (i == std::size(kIndices)) Settle(charData.LabourLock, labourHolder, entry.LabourLock, entry.StatusID);
    }
}

void IndexLockExpirationValueAdjustment(CharData& charData, const CharStatus& charStatus) {
    if (charStatus.OperationType != CharStatus::Operation::StatLock) return;
    // Uses the lock named in the row, not the character's combined one, so the result does not
    // depend on whether the locks have been recalculated yet.
    for (const ValuePair& effect : charStatus.EffectValues)
        if (const LockableIndex* index = FindLockableIndex(effect.SubjectID))
            charData.*index->Index = ShownIndex(static_cast<IndexLock>(effect.Value), charData.*index->Index, charData.*index->Cap);
}

// A past day gives the default, and today gives the lock already worked out. For later days the
// entries are weighed again by the days they have left.
LabourStatus ProbeLabourLockStatus(const CharData& charData, int elapseDay) {
    const int daysAhead = elapseDay - charData.DayElapsed;
    if (daysAhead < 0) return LabourStatus::Default;
    if (daysAhead == 0) return charData.LabourLock;
    LabourStatus lock = LabourStatus::Default;
    int holderID = 0;
    for (const CharStatusEntry& entry : charData.CharStatus) {
        // On day 10, a question about day 13 looks 3 days ahead: an entry with 3 days left still
        // counts, one with 2 does not.
        if (entry.Operation != CharStatus::Operation::LabourLock || entry.TurnRemain <= 0 || entry.TurnRemain < daysAhead) continue;
        // Same ranking as in RecalculateStatLock: the later entry wins unless the holder outranks
        // it.
        if (IsOutranked(entry.StatusID, holderID)) continue;
        lock = entry.LabourLock;
        holderID = entry.StatusID;
    }
    return lock;
}

bool IsCharStatusTriggerDay(const CharData& charData, const CharStatus& charStatus, const GameData& gameData) {
    switch (charStatus.TriggerDay) {
        case CharStatus::TriggerDays::Everyday: return true;
        case CharStatus::TriggerDays::Workingdays: return IsWorkingDay(charData, gameData);
        // The remaining trigger days are compared by number with the weekday, so their enum values
        // must match what Weekday() returns.
        default: return FindGameDate(charData.DayElapsed).Weekday() == static_cast<int>(charStatus.TriggerDay);
    }
}

std::vector<SystemAction> StatusEffectNewDayActions(const CharData& charData, const GameData& gameData) {
    constexpr auto kPermaValueChange = CharStatus::Operation::PermaValueChange;
    std::vector<ValueUpdate> all;
    for (const CharStatusEntry& entry : charData.CharStatus) {
        const CharStatus* charStatus = gameData.GetCharStatus(entry.StatusID);
        // Both the entry and its table row must call for permanent changes, and today must be one
        // of the row's trigger days.
        if (entry.Operation != kPermaValueChange || !charStatus || charStatus->OperationType != kPermaValueChange ||
            !IsCharStatusTriggerDay(charData, *charStatus, gameData))
            continue;
        for (const ValueUpdate& update : CharStatusEffectToPermaUpdates(charStatus->EffectValues)) all.push_back(update);
    }
    // Changes of all statuses travel in one action, and a day without any yields no action rather
    // than an empty one.
    if (all.empty()) return {};
    return {{SystemActionType::ValueUpdate, std::move(all)}};
}

std::vector<SystemAction> GetStatusEffectDayConclusionUpdateActions(const std::vector<CharStatusEntry>& charStatusList) {
    std::vector<SystemAction> actions;
    // A negative remainder marks a status that does not run out by days; it gets no countdown.
    for (const CharStatusEntry& entry : charStatusList)
        if (entry.TurnRemain >= 0) actions.push_back(GetStatusEffectTurnRemainUpdateAction(entry));
    return actions;
}

// Judges the count before this day is taken off: 2 days left still become an update, 1 or 0 a
// removal.
SystemAction GetStatusEffectTurnRemainUpdateAction(const CharStatusEntry& entry) {
    return {entry.TurnRemain < 2 ? SystemActionType::RemoveStatusEffect : SystemActionType::UpdateStatusEffectRemainTurn, entry.AutoID};
}

// Reads StatusValue as a trigger count, so it fits only entries that do not keep a drawn attribute
// there.
SystemAction GetStatusEffectTriggerCountRemainUpdateAction(const CharStatusEntry& entry) {
    return {entry.StatusValue < 2 ? SystemActionType::RemoveStatusEffect : SystemActionType::UpdateStatusEffectRemainTriggerCount,
            entry.AutoID};
}

// Rewrites the updates in place, entry by entry, so modifiers compound: a gain of 100 under two
// statuses of 20 percent becomes 120, then 144.
std::vector<SystemAction> ApplyCharStatusStatRewardMod(const GameData& gameData, const CharData& charData,
                                                       std::vector<ValueUpdate>& valueUpdate) {
    std::vector<SystemAction> actions;
    for (const CharStatusEntry& entry : charData.CharStatus) {
        const bool onGain = entry.Operation == CharStatus::Operation::StatNextGainMod;
        const bool onLoss = entry.Operation == CharStatus::Operation::StatNextLossMod;
        const CharStatus* charStatus = onGain || onLoss ? gameData.GetCharStatus(entry.StatusID) : nullptr;
        if (!charStatus || charStatus->EffectValues.size() != 1) continue;
        const ValuePair effect = charStatus->EffectValues[0];
        bool isUsed = false;
        for (ValueUpdate& update : valueUpdate) {
            // The sign decides what counts as gain or loss; an update of zero is neither and uses
            // up no trigger.
            if (static_cast<int>(update.Type) != effect.SubjectID || (onGain ? update.Value <= 0 : update.Value >= 0)) continue;
            const int change = Percent(effect.Value, update.Value);
            // For a loss the share is itself negative, so subtracting it makes the loss smaller:
            // at 50 percent, -10 becomes -10 + 5 = -5.
            update.Value += onGain ? change : -change;
            isUsed = true;
        }
        // One use per call, however many updates the entry changed. A row without a trigger count
        // is not counted down.
        if (isUsed && charStatus->TriggerCount > 0) actions.push_back(GetStatusEffectTriggerCountRemainUpdateAction(entry));
    }
    return actions;
}

// Asking already counts as use: each entry that names the action and has a trigger count adds its
// countdown to the list. Modifiers are summed, so 10 and -5 give 5.
int GetCharStatusActionRateMod(const GameData& gameData, const CharData& charData, ActionType actionType,
                               std::vector<SystemAction>& systemActions) {
    int sum = 0;
    for (const CharStatusEntry& entry : charData.CharStatus) {
        if (entry.Operation != CharStatus::Operation::ActionSuccessRate) continue;
        const CharStatus* charStatus = gameData.GetCharStatus(entry.StatusID);
        if (!charStatus) continue;
        auto effect = std::ranges::find(charStatus->EffectValues, static_cast<int>(actionType), &ValuePair::SubjectID);
        if (effect == charStatus->EffectValues.end()) continue;
        sum += effect->Value;
        if (charStatus->TriggerCount > 0) systemActions.push_back(GetStatusEffectTriggerCountRemainUpdateAction(entry));
    }
    return sum;
}

int GetStatusEffectActionSuccessRateModAction(ActionType actionType, const CharStatus& charStatus) {
    // A row of this form names at least two actions.
    if (charStatus.EffectValues.size() < 2) return 0;
    const ValuePair effect = charStatus.EffectValues[0];
    return effect.SubjectID == static_cast<int>(actionType) ? effect.Value : 0;
}

// Passes on only the indices, cash and experience. The range test relies on the order of
// CharValues from Mood to Health, so a value inserted between them would pass as well. With
// nothing left, the result is an error log action.
SystemAction GetStatusEffectPermaStatChangeActions(const CharStatus& charStatus) {
    std::vector<ValueUpdate> updates;
    for (const ValueUpdate& update : CharStatusEffectToPermaUpdates(charStatus.EffectValues))
        if ((update.Type >= CharValues::Mood && update.Type <= CharValues::Health) || update.Type == CharValues::Cash ||
            update.Type == CharValues::Exp)
            updates.push_back(update);
    if (updates.empty()) return {SystemActionType::ErrorLog, {}};
    return {SystemActionType::ValueUpdate, std::move(updates)};
}

std::vector<ValueUpdate> CharStatusEffectToPermaUpdates(const std::vector<ValuePair>& data) {
    std::vector<ValueUpdate> updates;
    // Effects whose subject is no CharValues value are dropped silently.
    for (const ValuePair& effect : data)
        if (auto type = static_cast<CharValues>(effect.SubjectID); IsDefined(type)) updates.push_back({type, effect.Value, {}});
    return updates;
}

// Serves both applying and undoing, so the same row and status value must give the same changes
// each time.
std::vector<ValueUpdateRT> CharStatusValueDataToCharValueRTs(const std::vector<ValuePair>& data, int statusValue) {
    std::vector<ValueUpdateRT> updates;
    for (const ValuePair& effect : data) {
        const auto type = static_cast<CharValueRT>(effect.SubjectID);
        // Index locks are left out, since they act through the entry's lock fields and not as
        // changes of a value.
        if (!IsDefined(type) || FindLockableIndex(effect.SubjectID)) continue;
        if (type == CharValueRT::LabourLock && !IsDefined(static_cast<LabourStatus>(effect.Value))) continue;
        // A random attribute is replaced by the one in statusValue: with Dexerity stored, an
        // effect of 3 on TheFiveRandom becomes 3 on Dexerity.
        updates.push_back({type == CharValueRT::TheFiveRandom ? static_cast<CharValueRT>(statusValue) : type, effect.Value});
    }
    return updates;
}

// Advances the stream by one call, so an extra or skipped draw would shift the results that
// follow.
CharValueRT RandomTheFive(GameRandom& randomer) {
    // Fortune is never drawn: the streams of client and server agree on four outcomes.
    switch (randomer.Next(1, 5)) {
        case 1: return CharValueRT::Strength;
        case 2: return CharValueRT::Dexerity;
        case 3: return CharValueRT::Constitution;
        default: return CharValueRT::Insight;
    }
}

}  // namespace sorvane::GameSystem
