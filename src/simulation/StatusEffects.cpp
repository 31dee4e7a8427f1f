/*
 * Adds a status to a character and, when it changes values permanently and today is one of its
 * trigger days, applies these changes at once through ExecuteSystemActions, which itself calls
 * back here for statuses that actions add.
 */
#include <algorithm>

#include "model/CharacterStatus.h"
#include "simulation/SystemActions.h"

namespace sorvane::GameSystem {

CharStatusEntry* ApplyNewStatusEffect(CharData& charData, const CharStatus& charStatus, int& autoID, const GameData& data,
                                      GameRandom& actionSelectionRandomer) {
    CharStatusEntry* entry = AddStatusEntry(charData, charStatus, autoID, actionSelectionRandomer);
    if (!entry || entry->Operation != CharStatus::Operation::PermaValueChange || !IsCharStatusTriggerDay(charData, charStatus, data))
        return entry;
    std::vector<ValueUpdate> updates = CharStatusEffectToPermaUpdates(charStatus.EffectValues);
    if (updates.empty()) return entry;

    // Kept by value, since the pointer may dangle once the changes have run.
    const int entryID = entry->AutoID;
    ExecuteSystemActions(data, charData, {{SystemActionType::ValueUpdate, std::move(updates)}}, autoID, actionSelectionRandomer);
    // The changes may have moved the list of statuses.
    auto place = std::ranges::find(charData.CharStatus, entryID, &CharStatusEntry::AutoID);
    return place == charData.CharStatus.end() ? nullptr : &*place;
}

}  // namespace sorvane::GameSystem
