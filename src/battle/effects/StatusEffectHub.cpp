/*
 * Turns the id of a battle status into a live effect on a fighter. AddBattleStatus finds the row,
 * lets the host's present effects refuse it, settles a repeated toggle with the one already there,
 * and lays the override over the row's values. AddStatusEffect then builds the object through the
 * family factories, gives it to the host and initializes it. Effects can come back in here while
 * they run, since PermaToggleSwitch adds a status of its own.
 */
#include "battle/effects/StatusEffectHub.h"

#include <algorithm>

#include "battle/BattleModule.h"
#include "battle/effects/EffectFamilies.h"
#include "model/GameData.h"

namespace sorvane::StatusEffectHub {

namespace {

constexpr int kToggle = 8001;  // the only archetype whose statuses meet by their stack type

// What a further toggle of the same status does to the one that is there. True when there is nothing left to add.
bool Stack(CombatantRuntime& host, const BattleStatusData& row, int battleStatusID, const BattleParamOverride* bpOverride,
           BattleFxEntries& fx) {
    // Statuses meet by battle status id, so two different ids of this archetype live side by side.
    // The first match is the one that is dealt with.
    const auto existing = std::find_if(host.BattleStatus.begin(), host.BattleStatus.end(),
                                       [&](const StatusEffectRuntime* effect) { return effect->BattleStatusID == battleStatusID; });
    if (existing == host.BattleStatus.end()) return false;
    switch (row.StackType) {
        // The override replaces the row value by value, it is not added to it: with X = 10 in the
        // row, an override of 5 stacks 5 more, and an override without X stacks 10.
        case 1: {
            BattleParamOverride more{.X = row.X, .Y = row.Y, .Z = row.Z, .W = row.W};
            if (bpOverride) {
                more.X = bpOverride->X.value_or(row.X);
                more.Y = bpOverride->Y.value_or(row.Y);
                more.Z = bpOverride->Z.value_or(row.Z);
                more.W = bpOverride->W.value_or(row.W);
            }
            (*existing)->AddStackLevel(more, fx);
            return true;
        }
        // The old one goes, and false makes the caller add the new one in its place. The iterator
        // must not be used after this call, as the removal can erase from the list.
        case 2: (*existing)->ForceEffectRemoval(fx); return false;
        // The one already there stays as it is and the new one is dropped.
        case 3: return true;
        default: return false;
    }
}

// Each family answers null for a number it does not know, and the first that answers with an
// effect wins, so a number should belong to one family.
std::unique_ptr<StatusEffectRuntime> MakeEffect(int archTypeID) {
    if (archTypeID == 1112 || archTypeID == 1113) return nullptr;  // ready, but not given to any fighter
    for (auto* family : {MakeStatStatus, MakePeriodicStatus, MakeCountedStatus, MakeSingleStatus, MakeSteppedInnerStrength,
                         MakeThresholdInnerStrength, MakeHeldInnerStrength, MakeGrowingInnerStrength})
        if (auto effect = family(archTypeID)) return effect;
    return nullptr;
}

}  // namespace

void AddBattleStatus(CombatantRuntime& effectGiver, CombatantRuntime& effectHost, int battleStatusID, const BattleParamOverride* bpOverride,
                     BattleFxEntries& fx, const BattleStatusData* bsDataOverride) {
    // Zero and negative ids mean no status, even when a row is passed in.
    if (battleStatusID <= 0) return;
    const BattleStatusData* row = bsDataOverride ? bsDataOverride : effectHost.Battle->Data->GetBattleStatus(battleStatusID);
    if (!row) return;
    // Refusal is asked before stacking, so a status that is kept off cannot strengthen or remove
    // an existing one either. SS0217, for example, refuses those of a detrimental nature.
    if (std::any_of(effectHost.BattleStatus.begin(), effectHost.BattleStatus.end(),
                    [&](StatusEffectRuntime* effect) { return effect->IsNewStatusBlocked(row->Nature, fx); }))
        return;
    if (row->ArchTypeID == kToggle && Stack(effectHost, *row, battleStatusID, bpOverride, fx)) return;

    BattleParam values{.Giver = &effectGiver,
                       .SpriteID = row->SpriteID,
                       .StatusEffectName = row->StatusName,
                       .BattleStatusID = battleStatusID,
                       .ArchTypeID = row->ArchTypeID,
                       .X = row->X,
                       .Y = row->Y,
                       .Z = row->Z,
                       .W = row->W,
                       .S1 = row->S1,
                       .S2 = row->S2,
                       .S3 = row->S3,
                       .S4 = row->S4,
                       .SENature = row->Nature};
    // A value that is set wins even when it is 0: X = 10 in the row and 0 in the override give 0.
    // An empty name counts as not set.
    if (bpOverride) {
        const BattleParamOverride& o = *bpOverride;
        if (!o.StatusEffectName.empty()) values.StatusEffectName = o.StatusEffectName;
        values.X = o.X.value_or(values.X);
        values.Y = o.Y.value_or(values.Y);
        values.Z = o.Z.value_or(values.Z);
        values.W = o.W.value_or(values.W);
        values.S1 = o.S1.value_or(values.S1);
        values.S2 = o.S2.value_or(values.S2);
        values.S3 = o.S3.value_or(values.S3);
        values.S4 = o.S4.value_or(values.S4);
        values.SENature = o.SENature.value_or(values.SENature);
    }
    AddStatusEffect(effectHost, row->ArchTypeID, values, fx);
}

// The returned pointer does not own the effect; the host does.
StatusEffectRuntime* AddStatusEffect(CombatantRuntime& effectHost, int archTypeID, const BattleParam& values, BattleFxEntries& fx) {
    std::unique_ptr<StatusEffectRuntime> created = MakeEffect(archTypeID);
    if (!created) {
        effectHost.Note(LogLevel::Info, "Status Effect ID: ", values.BattleStatusID, " not found in SE Library");
        return nullptr;
    }
    // The host owns the effect before it is initialized, because initializing may add further
    // effects to the same fighter. The reference is to the effect itself and not to its slot in
    // OwnedEffects, so it stays good if that list grows meanwhile.
    StatusEffectRuntime& effect = *effectHost.OwnedEffects.emplace_back(std::move(created));
    effect.InitStatusEffect(effectHost, values, fx);
    return &effect;
}

}  // namespace sorvane::StatusEffectHub
