/*
 * Looks up animation rows by id and logs gaps in the table.
 */
#include "screens/battle/AvatarAnimDB.h"

#include <algorithm>

#include "foundation/Log.h"

namespace sorvane {

// With duplicate ids the first row wins. The pointer leads into the vector, so it lasts only until
// the rows change.
const AvatarAnimData* AvatarAnimDB::Find(AvatarAnimationID animID) const {
    const auto row = std::ranges::find(AvatarAnimations, animID, &AvatarAnimData::AnimID);
    return row == AvatarAnimations.end() ? nullptr : &*row;
}

void AvatarAnimDB::CheckContent() const {
    for (AvatarAnimationID id : ValuesOf<AvatarAnimationID>()) {
        if (id == AvatarAnimationID::None) continue;
        const AvatarAnimData* row = Find(id);
        if (!row) {
            LogInfo("Animation Data not found for " + Name(id));
            continue;
        }
        // Only an unset list is reported; an empty one passes as a row without effects.
        if (!row->AvatarBattleFxs) LogInfo(Name(id) + " BattleFx is null");
        if (row->AnimTriggerID == AvatarAnimTriggerID::None) LogInfo(Name(id) + " Animation Trigger ID not set");
        if (row->UseTeleport) LogInfo(Name(id) + " use teleport");
    }
}

}  // namespace sorvane
