/*
 * Gives the collection records and the field guide's entries their member names for the record
 * layer, and sorts the entries of one guide type into lists by their condition. Each RecordOf
 * overload builds its description once, on its first call, and hands out the same object
 * afterwards. In dbFieldGuideRewardCollection the constructor and Add both leave the choice of
 * list to ListFor, so they accept the same entries; but only Add looks for duplicates, and only
 * the constructor sorts.
 */
#include "server/records/FieldGuideRecords.h"

#include <algorithm>

namespace sorvane {

// The pointer has no name and is not read; its type alone picks the overload, so a null pointer
// will do.
const RecordInfo& RecordOf(const dbPlayerUnlockNPC*) {
    using R = dbPlayerUnlockNPC;
    static const RecordInfo info = Record<R>(  //
        "dbPlayerUnlockNPC",                   //
        {Member("AutoID", &R::AutoID).NotInJson(), Member("PI", &R::PLY_ID).Or("PLY_ID"),
         Member("CI", &R::PUN_CharacterID).Or("PUN_CharacterID"), Member("W", &R::PUN_Win).Or("PUN_Win"),
         Member("L", &R::PUN_Lose).Or("PUN_Lose"), Member("K", &R::PUN_KO).Or("PUN_KO")});
    return info;
}

const RecordInfo& RecordOf(const dbPlayerMartialArts*) {
    using R = dbPlayerMartialArts;
    static const RecordInfo info = Record<R>(  //
        "dbPlayerMartialArts",                 //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"PLY_ID", &R::PLY_ID},
         {"PMA_MAT_ID", &R::PMA_MAT_ID},
         {"PMA_LEARN", &R::PMA_LEARN},
         {"PMA_LEVEL", &R::PMA_LEVEL},
         {"PMA_Grade", &R::PMA_Grade}});
    return info;
}

const RecordInfo& RecordOf(const dbPlayerEvent*) {
    using R = dbPlayerEvent;
    static const RecordInfo info = Record<R>(  //
        "dbPlayerEvent",                       //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"PLY_ID", &R::PLY_ID},
         {"PEN_ID", &R::PEN_ID},
         {"PEN_COUNT", &R::PEN_COUNT},
         {"PEN_COUNT_Failed", &R::PEN_COUNT_Failed}});
    return info;
}

const RecordInfo& RecordOf(const dbPlayerEnding*) {
    using R = dbPlayerEnding;
    static const RecordInfo info =
        Record<R>("dbPlayerEnding",
                  {Member("AutoID", &R::AutoID).NotInJson(), {"PLY_ID", &R::PLY_ID}, {"PED_ID", &R::PED_ID}, {"PED_COUNT", &R::PED_COUNT}});
    return info;
}

const RecordInfo& RecordOf(const dbPlayerFieldGuideComplete*) {
    using R = dbPlayerFieldGuideComplete;
    static const RecordInfo info = Record<R>(  //
        "dbPlayerFieldGuideComplete",          //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"PLY_ID", &R::PLY_ID},
         {"FGR_ID", &R::FGR_ID},
         {"FGC_CompeteDate", &R::FGC_CompeteDate}});
    return info;
}

const RecordInfo& RecordOf(const dbFieldGuideReward*) {
    using R = dbFieldGuideReward;
    static const RecordInfo info = Record<R>(  //
        "dbFieldGuideReward",                  //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"FGR_ID", &R::FGR_ID},
         {"IDList", &R::IDList},
         {"FGR_Type", &R::FGR_Type},
         {"FGR_Condition_Type", &R::FGR_Condition_Type},
         {"RequireCount", &R::RequireCount},
         {"FGR_Reward", &R::FGR_Reward},
         {"FGR_Title", &R::FGR_Title},
         {"FGR_Detail", &R::FGR_Detail}});
    return info;
}

// Takes each matching entry as it comes, without the check for an FGR_ID already present that Add
// makes.
dbFieldGuideRewardCollection::dbFieldGuideRewardCollection(GuideTypeEnum type, const std::vector<dbFieldGuideReward>& values) : Type(type) {
    for (const dbFieldGuideReward& value : values)
        if (std::vector<dbFieldGuideReward>* list = ListFor(value)) list->push_back(value);
    // Only this list is sorted. The sort is stable, so counts 10, 5, 10 become 5, 10, 10 with the
    // two tens in their given order.
    std::ranges::stable_sort(TotalGuideList, {}, &dbFieldGuideReward::RequireCount);
}

bool dbFieldGuideRewardCollection::Add(const dbFieldGuideReward& value) {
    std::vector<dbFieldGuideReward>* list = ListFor(value);
    if (!list) return false;
    // The check covers only the list for this condition. An entry found there is left as it is,
    // even if the new value differs, and the result is still true.
    if (std::ranges::find(*list, value.FGR_ID, &dbFieldGuideReward::FGR_ID) == list->end()) list->push_back(value);
    return true;
}

std::vector<dbFieldGuideReward>* dbFieldGuideRewardCollection::ListFor(const dbFieldGuideReward& value) {
    if (value.FGR_Type != Type) return nullptr;
    switch (value.FGR_Condition_Type) {
        case GuideConditionTypeEnum::ObjectType: return &ObjectTypeList;
        case GuideConditionTypeEnum::TotalGuide: return &TotalGuideList;
        case GuideConditionTypeEnum::IDList: return &IDListList;
        // The _Error conditions and a value left at 0 end here without a list, so the constructor
        // skips such entries and Add refuses them.
        default: return nullptr;
    }
}

}  // namespace sorvane
