#pragma once

#include <vector>

#include "foundation/Record.h"
#include "model/GuideTypeEnum.h"
#include "model/MultiLanguageString.h"
#include "server/records/RedeemRewardResult.h"

namespace sorvane {

// What a player has collected: opponents met, martial arts, events and endings.

struct dbPlayerUnlockNPC {
    int AutoID = 0;
    int PLY_ID = 0;
    int PUN_CharacterID = 0;
    int PUN_Win = 0, PUN_Lose = 0, PUN_KO = 0;
};
const RecordInfo& RecordOf(const dbPlayerUnlockNPC*);

struct dbPlayerMartialArts {
    int AutoID = 0;
    int PLY_ID = 0;
    int PMA_MAT_ID = 0;
    int PMA_LEARN = 0;  // 1 when learned
    int PMA_LEVEL = 0, PMA_Grade = 0;
};
const RecordInfo& RecordOf(const dbPlayerMartialArts*);

struct dbPlayerEvent {
    int AutoID = 0;
    int PLY_ID = 0;
    int PEN_ID = 0;
    int PEN_COUNT = 0, PEN_COUNT_Failed = 0;
};
const RecordInfo& RecordOf(const dbPlayerEvent*);

struct dbPlayerEnding {
    int AutoID = 0;
    int PLY_ID = 0;
    int PED_ID = 0;
    int PED_COUNT = 0;
};
const RecordInfo& RecordOf(const dbPlayerEnding*);

// A reward that the player has taken.
struct dbPlayerFieldGuideComplete {
    int AutoID = 0;
    int PLY_ID = 0;
    int FGR_ID = 0;
    DateTime FGC_CompeteDate;
};
const RecordInfo& RecordOf(const dbPlayerFieldGuideComplete*);

// How an entry's requirement is counted.
SORVANE_ENUM(GuideConditionTypeEnum, TotalGuide_Error = -3, ObjectType_Error = -2, IDList_Error = -1, IDList = 1, ObjectType = 2,
             TotalGuide = 3)

// An entry of the field guide: what to collect, and the reward for it.
struct dbFieldGuideReward {
    int AutoID = 0;
    int FGR_ID = 0;
    std::vector<int> IDList;
    GuideTypeEnum FGR_Type{};
    GuideConditionTypeEnum FGR_Condition_Type{};
    int RequireCount = 0;
    NetworkItemCollection FGR_Reward;
    MultiLanguageString FGR_Title, FGR_Detail;
};
const RecordInfo& RecordOf(const dbFieldGuideReward*);

// The entries of one type by their condition; never sent.
struct dbFieldGuideRewardCollection {
    dbFieldGuideRewardCollection() = default;
    // Of all entries takes those of the type.
    dbFieldGuideRewardCollection(GuideTypeEnum type, const std::vector<dbFieldGuideReward>& values);

    GuideTypeEnum Type{};
    std::vector<dbFieldGuideReward> ObjectTypeList;
    std::vector<dbFieldGuideReward> TotalGuideList;  // by rising count, then entries added later
    std::vector<dbFieldGuideReward> IDListList;

    // False for an entry of another type or without a condition that counts. One that is there already stays.
    bool Add(const dbFieldGuideReward& value);

private:
    std::vector<dbFieldGuideReward>* ListFor(const dbFieldGuideReward& value);
};

}  // namespace sorvane
