#include "server/records/FieldGuideCount.h"

#include <algorithm>

#include "foundation/RuleError.h"
#include "server/records/RecordLists.h"
#include "simulation/FieldGuideProgress.h"

namespace sorvane {

void AddEventCount(std::vector<dbPlayerEvent>& records, int PLY_ID, int ID, int addcount) {
    dbPlayerEvent* record = FindBy(records, &dbPlayerEvent::PEN_ID, ID);
    if (!record) record = &records.emplace_back(dbPlayerEvent{.PLY_ID = PLY_ID, .PEN_ID = ID});
    record->PEN_COUNT += addcount;
}

void AddEndingCount(std::vector<dbPlayerEnding>& records, int PLY_ID, int ID, int addcount) {
    dbPlayerEnding* record = FindBy(records, &dbPlayerEnding::PED_ID, ID);
    if (!record) record = &records.emplace_back(dbPlayerEnding{.PLY_ID = PLY_ID, .PED_ID = ID});
    record->PED_COUNT += addcount;
}

void AddNewMartialArt(std::vector<dbPlayerMartialArts>& records, int PLY_ID, int MAT_ID, bool Learned) {
    dbPlayerMartialArts* record = FindBy(records, &dbPlayerMartialArts::PMA_MAT_ID, MAT_ID);
    if (!record)
        record = &records.emplace_back(dbPlayerMartialArts{.PLY_ID = PLY_ID, .PMA_MAT_ID = MAT_ID, .PMA_LEVEL = 1, .PMA_Grade = 1});
    if (Learned && record->PMA_LEARN == 0) record->PMA_LEARN = 1;
}

void AddUnlockedNPCCount(std::vector<dbPlayerUnlockNPC>& records, int PLY_ID, int ID, int addwin, int addlose, int addKo) {
    dbPlayerUnlockNPC* record = FindBy(records, &dbPlayerUnlockNPC::PUN_CharacterID, ID);
    if (!record) record = &records.emplace_back(dbPlayerUnlockNPC{.PLY_ID = PLY_ID, .PUN_CharacterID = ID});
    record->PUN_Win += addwin;
    record->PUN_Lose += addlose;
    record->PUN_KO += addKo;
}

namespace {

bool Names(const dbFieldGuideReward& entry, int id) { return std::ranges::find(entry.IDList, id) != entry.IDList.end(); }

// The ids of the records that an entry names, in the order of the records.
template <class R>
std::vector<int> Collected(const dbFieldGuideReward& entry, const std::vector<R>& records, int R::*id) {
    std::vector<int> ids;
    for (const R& record : records)
        if (Names(entry, record.*id)) ids.push_back(record.*id);
    return ids;
}

int RegionStars(const GameData* data, const std::vector<dbPlayerEvent>& events, int region) {
    using namespace FieldGuideProgress;
    return data ? GetFieldGuideRegionStarCount(*data, PlayerEventsToRecords(events), region) : 0;
}

bool CountsIds(const dbFieldGuideReward& entry) {
    return entry.FGR_Condition_Type == GuideConditionTypeEnum::IDList || entry.FGR_Condition_Type == GuideConditionTypeEnum::ObjectType;
}

}  // namespace

void CollectedRecords::GetFieldGuideDetail(const dbFieldGuideReward& entry, int& count, int& require) const {
    count = require = 0;
    const bool isTotal = entry.FGR_Condition_Type == GuideConditionTypeEnum::TotalGuide;
    if (!isTotal && !CountsIds(entry)) return;
    // All records for a total, else those that the entry names.
    auto counted = [&](const auto& records, auto id) {
        return static_cast<int>(isTotal ? records.size() : Collected(entry, records, id).size());
    };
    const int listed = static_cast<int>(entry.IDList.size());
    switch (entry.FGR_Type) {
        case GuideTypeEnum::CharacterGrade:
            require = entry.RequireCount;
            if (!isTotal) count = counted(Characters, &dbPlayerUnlockCharacter::PUC_CharacterID);
            for (const dbPlayerUnlockCharacter& unlock : Characters) count += isTotal ? unlock.PUC_CharacterGrade : 0;
            return;
        case GuideTypeEnum::NPC:
            require = entry.RequireCount;
            count = static_cast<int>(std::ranges::count_if(
                NPCs, [&](const dbPlayerUnlockNPC& npc) { return npc.PUN_Win > 0 && Names(entry, npc.PUN_CharacterID); }));
            return;
        case GuideTypeEnum::MartialArts:
            require = entry.RequireCount;
            count = counted(MartialArts, &dbPlayerMartialArts::PMA_MAT_ID);
            return;
        case GuideTypeEnum::Events:
            require = entry.RequireCount;
            count = counted(Events, &dbPlayerEvent::PEN_ID);
            return;
        case GuideTypeEnum::Endings:
            require = isTotal ? entry.RequireCount : listed;
            count = counted(Endings, &dbPlayerEnding::PED_ID);
            return;
        case GuideTypeEnum::TalentExchangePoint:
            if (entry.FGR_Condition_Type != GuideConditionTypeEnum::ObjectType) return;
            require = listed;
            count = counted(Endings, &dbPlayerEnding::PED_ID);
            return;
        case GuideTypeEnum::Region:
            if (!isTotal) return;
            require = entry.RequireCount;
            count = listed > 0 ? RegionStars(Tables, Events, entry.IDList[0]) : 0;
            return;
        default: return;
    }
}

std::vector<int> CollectedRecords::GetFieldGuideDetail_PlayerIDList(const dbFieldGuideReward& entry) const {
    if (!CountsIds(entry)) throw RuleError("Only For IDList/ObjectType");
    switch (entry.FGR_Type) {
        case GuideTypeEnum::CharacterGrade: return Collected(entry, Characters, &dbPlayerUnlockCharacter::PUC_CharacterID);
        case GuideTypeEnum::NPC: return Collected(entry, NPCs, &dbPlayerUnlockNPC::PUN_CharacterID);
        case GuideTypeEnum::MartialArts: return Collected(entry, MartialArts, &dbPlayerMartialArts::PMA_MAT_ID);
        case GuideTypeEnum::Events: return Collected(entry, Events, &dbPlayerEvent::PEN_ID);
        case GuideTypeEnum::Endings: return Collected(entry, Endings, &dbPlayerEnding::PED_ID);
        case GuideTypeEnum::Region: return entry.IDList;
        default: throw RuleError("No Such GuideTypeEnum::" + Name(entry.FGR_Type));
    }
}

}  // namespace sorvane
