/*
 * Applies a list of actions to a character in two passes. The loop carries out status actions on
 * the spot and only collects the value changes; after it, permanent changes are reported and
 * applied, then temporary ones, and then the quests are asked for their answer. That answer runs
 * through the same function with the same callbacks, so its changes are reported after those that
 * caused them. A status with permanent changes of its own also comes back here, by way of
 * ApplyNewStatusEffect.
 */
#include "simulation/SystemActions.h"

#include <algorithm>

#include "model/CharacterStatus.h"
#include "model/CharacterValues.h"
#include "model/GameData.h"
#include "simulation/Quests.h"

namespace sorvane::GameSystem {

namespace {

enum StatusChange { InfoChanged = 0, Added = 1, Removed = 2 };

// The id that the status kinds carry; 0 when it is missing.
int IdOf(const SystemAction& action) {
    const int* id = std::get_if<int>(&action.ObjectValue);
    return id ? *id : 0;
}

CharStatusEntry* FindStatusEntry(CharData& charData, int autoID) {
    auto entry = std::ranges::find(charData.CharStatus, autoID, &CharStatusEntry::AutoID);
    return entry == charData.CharStatus.end() ? nullptr : &*entry;
}

}  // namespace

std::vector<ValuePair> ExecuteSystemActions(const GameData& data, CharData& charData, const std::vector<SystemAction>& systemActions,
                                            int& charStatusAutoID, GameRandom& actionSelectionRandom, const ValueNotification& notification,
                                            const StatusNotification& charStatusUpdate, ClientAction* clientAction) {
    auto notify = [&](const std::vector<ValueUpdate>& updates) {
        // The flag is false: nothing applied here asks to be shown at once.
        if (notification) notification(updates, false);
        if (clientAction) clientAction->ValueUpdates.insert(clientAction->ValueUpdates.end(), updates.begin(), updates.end());
    };
    auto notifyStatus = [&](StatusChange change, int autoID) {
        if (charStatusUpdate) charStatusUpdate(change, autoID);
    };

    // For a list of value change, new status, value change, the status is added first and both
    // value changes follow as one batch.
    std::vector<ValueUpdate> permanent;
    std::vector<ValueUpdateRT> temporary;
    for (const SystemAction& action : systemActions) {
        switch (action.Type) {
            case SystemActionType::ValueUpdate:
                if (const auto* updates = std::get_if<std::vector<ValueUpdate>>(&action.ObjectValue))
                    permanent.insert(permanent.end(), updates->begin(), updates->end());
                break;
            case SystemActionType::TempValueUpdate:
                if (const auto* updates = std::get_if<std::vector<ValueUpdateRT>>(&action.ObjectValue))
                    temporary.insert(temporary.end(), updates->begin(), updates->end());
                break;
            case SystemActionType::UpdateStatusEffectRemainTurn:
                // Only counts down; an entry that reaches 0 stays until a RemoveStatusEffect
                // action takes it out.
                if (CharStatusEntry* entry = FindStatusEntry(charData, IdOf(action))) --entry->TurnRemain;
                notifyStatus(InfoChanged, IdOf(action));
                break;
            case SystemActionType::UpdateStatusEffectRemainTriggerCount:
                if (CharStatusEntry* entry = FindStatusEntry(charData, IdOf(action))) --entry->StatusValue;
                break;
            case SystemActionType::AddStatusEffect:
                if (const CharStatus* charStatus = data.GetCharStatus(IdOf(action))) {
                    const CharStatusEntry* entry =
                        ApplyNewStatusEffect(charData, *charStatus, charStatusAutoID, data, actionSelectionRandom);
                    // A status that merged into an existing one gives no entry, so nothing is
                    // reported as added.
                    if (entry) notifyStatus(Added, entry->AutoID);
                }
                break;
            case SystemActionType::RemoveStatusEffect:
                if (const CharStatusEntry* entry = FindStatusEntry(charData, IdOf(action))) {
                    // Read before the removal, after which the entry must not be used. The note
                    // below carries this status id, while the status callback gets the id of the
                    // entry.
                    const int statusID = entry->StatusID;
                    RemoveStatusEffect(data, charData, IdOf(action));
                    // The note is only reported and does not join the permanent changes, so it is
                    // never applied to the character.
                    notify({{CharValues::CharStatusRemovalNote, statusID, {}}});
                    notifyStatus(Removed, IdOf(action));
                }
                break;
            default: break;  // for the callers of the rules, or for nobody
        }
    }

    notify(permanent);  // before they apply, so that screens can show them against the old values
    std::vector<ValuePair> fieldGuide = UpdateCharPermaValues(data, charData, permanent);
    UpdateTemporaryCharStat(charData, temporary);

    // Asked after both kinds of change have been applied, so that the quests see the new values.
    // The recursion ends when they have no more actions to give.
    const std::vector<SystemAction> questActions = OnEndOfValueChangeQuestUpdates(data, charData, permanent);
    if (!questActions.empty()) {
        const std::vector<ValuePair> earned = ExecuteSystemActions(data, charData, questActions, charStatusAutoID, actionSelectionRandom,
                                                                   notification, charStatusUpdate, clientAction);
        fieldGuide.insert(fieldGuide.end(), earned.begin(), earned.end());
    }
    return fieldGuide;
}

SystemAction UpdateCashAction(int amountChange) {
    return {SystemActionType::ValueUpdate, std::vector<ValueUpdate>{{CharValues::Cash, amountChange, {}}}};
}

}  // namespace sorvane::GameSystem
