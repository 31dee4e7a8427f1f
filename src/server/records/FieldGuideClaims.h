#pragma once

#include "foundation/OrderedMap.h"

namespace sorvane {

class ServerData;
enum class GuideTypeEnum : int32_t;
struct dbFieldGuideReward;

// What a player can claim in the field guide. ServerData::GetFieldGuideDetail leaves out the stars of regions; these
// operations count them too.
namespace FieldGuideClaims {

// How far the player has come with an entry, and how far it goes.
struct Progress {
    int Count = 0, Required = 0;
    bool IsReached() const { return Count >= Required; }
};
Progress GetProgress(const ServerData& data, const dbFieldGuideReward& entry);

// What the stars of regions are counted by. Events that the player only failed are not among them.
OrderedMap<int, int> CompletedEvents(const ServerData& data);

bool IsClaimed(const ServerData& data, int fgrID);
bool IsReadyForClaim(const ServerData& data, const dbFieldGuideReward& entry);

// Of the milestones of a type, the first that isn't claimed; once all are, the last. None where there are none.
const dbFieldGuideReward* GetMilestone(const ServerData& data, GuideTypeEnum type);

// The entries that can be claimed, and the milestone if it can be.
int GetUnclaimFGCountByType(const ServerData& data, GuideTypeEnum type);
// What the menu's badge counts: regions, people and endings.
int GetUnclaimFGCount(const ServerData& data);

}  // namespace FieldGuideClaims

}  // namespace sorvane
