/*
 * Works out which field guide entries a player can claim, and how many. Progress comes from the
 * player's records, claims from PlayerFieldGuideCompletes, and an entry is ready when its progress
 * is reached and no claim names it. The counts for the menu are built on that one test, so a
 * change to GetProgress or IsClaimed shows up in all of them. Nothing is stored here; each call
 * works from the ServerData as it stands.
 */
#include "server/records/FieldGuideClaims.h"

#include <algorithm>

#include "model/GameData.h"
#include "server/records/ServerData.h"
#include "simulation/FieldGuideProgress.h"

namespace sorvane::FieldGuideClaims {

namespace {

constexpr int kStarsOfRegion = 3;

// A total entry is measured over the regions together against its RequireCount. Any other entry is
// about the first region in its IDList, out of three stars; with an empty list it stays at 0 of 3
// and can't be claimed. The game tables must be loaded, as the instance is used without a check.
Progress RegionProgress(const ServerData& data, const dbFieldGuideReward& entry) {
    using namespace FieldGuideProgress;
    const GameData& tables = *GameData::Instance();
    if (entry.FGR_Condition_Type == GuideConditionTypeEnum::TotalGuide)
        return {GetTotalFieldGuideRegionProgress(tables, CompletedEvents(data)), entry.RequireCount};
    return {entry.IDList.empty() ? 0 : GetFieldGuideRegionStarCount(tables, CompletedEvents(data), entry.IDList.front()), kStarsOfRegion};
}

}  // namespace

Progress GetProgress(const ServerData& data, const dbFieldGuideReward& entry) {
    if (entry.FGR_Type == GuideTypeEnum::Region) return RegionProgress(data, entry);
    Progress progress;
    data.GetFieldGuideDetail(entry, progress.Count, progress.Required);
    return progress;
}

// Builds a new map on every call, and RegionProgress asks for one with each region entry.
OrderedMap<int, int> CompletedEvents(const ServerData& data) {
    OrderedMap<int, int> records;
    for (const dbPlayerEvent& event : data.UnlockedEvents)
        if (event.PEN_COUNT > 0) records[event.PEN_ID] = event.PEN_COUNT;
    return records;
}

bool IsClaimed(const ServerData& data, int fgrID) {
    return std::ranges::find(data.PlayerFieldGuideCompletes, fgrID, &dbPlayerFieldGuideComplete::FGR_ID) !=
           data.PlayerFieldGuideCompletes.end();
}

bool IsReadyForClaim(const ServerData& data, const dbFieldGuideReward& entry) {
    return !IsClaimed(data, entry.FGR_ID) && GetProgress(data, entry).IsReached();
}

// The order of TotalGuideList decides: with the first of three claimed, the second is returned
// even if the third is reached as well. The pointer leads into the collection in data and is good
// only while that list stays unchanged.
const dbFieldGuideReward* GetMilestone(const ServerData& data, GuideTypeEnum type) {
    const dbFieldGuideRewardCollection* collection = Find(data.FieldGuideCollection, type);
    if (!collection || collection->TotalGuideList.empty()) return nullptr;
    const auto& milestones = collection->TotalGuideList;
    const auto next =
        std::ranges::find_if_not(milestones, [&](const dbFieldGuideReward& milestone) { return IsClaimed(data, milestone.FGR_ID); });
    return next == milestones.end() ? &milestones.back() : &*next;
}

int GetUnclaimFGCountByType(const ServerData& data, GuideTypeEnum type) {
    const dbFieldGuideRewardCollection* collection = Find(data.FieldGuideCollection, type);
    if (!collection) return 0;
    const auto isReady = [&](const dbFieldGuideReward& entry) { return IsReadyForClaim(data, entry); };
    const dbFieldGuideReward* milestone = GetMilestone(data, type);
    // At most one milestone counts, however many are reached; the next comes up once this one is
    // claimed. Two ready entries in the first list, one in the second and a ready milestone make
    // 4. When all are claimed, GetMilestone returns the last one, which isReady turns down.
    return static_cast<int>(std::ranges::count_if(collection->ObjectTypeList, isReady) +
                            std::ranges::count_if(collection->IDListList, isReady)) +
           (milestone && isReady(*milestone) ? 1 : 0);
}

int GetUnclaimFGCount(const ServerData& data) {
    return GetUnclaimFGCountByType(data, GuideTypeEnum::Region) + GetUnclaimFGCountByType(data, GuideTypeEnum::NPC) +
           GetUnclaimFGCountByType(data, GuideTypeEnum::Endings);
}

}  // namespace sorvane::FieldGuideClaims
