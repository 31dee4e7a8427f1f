#include <algorithm>

#include "foundation/RuleError.h"
#include "model/BattleResult.h"
#include "model/GameData.h"
#include "model/ValuePair.h"
#include "server/records/RecordLists.h"
#include "server/records/ServerData.h"
#include "simulation/FieldGuideProgress.h"

namespace sorvane {

// ---- counting between two reloads ----

void ServerData::ProcessBreedFieldGuide(const std::vector<ValuePair>& pairs) {
    for (const ValuePair& pair : pairs) {
        const GuideTypeEnum type = static_cast<GuideTypeEnum>(pair.SubjectID);
        if (type == GuideTypeEnum::Endings) AddEndingCount(pair.Value, 1);
        if (type == GuideTypeEnum::Events) AddEventCount(pair.Value, 1);
        if (type == GuideTypeEnum::MartialArts) AddNewMartialArt(pair.Value, true);
    }
}

void ServerData::AddEventCount(int ID, int addcount) {
    if (dbPlayerEvent* record = FindBy(UnlockedEvents, &dbPlayerEvent::PEN_ID, ID))
        record->PEN_COUNT += addcount;
    else
        UnlockedEvents.push_back({.PLY_ID = PLY_ID(), .PEN_ID = ID, .PEN_COUNT = addcount});
}

void ServerData::AddEndingCount(int ID, int addcount) {
    if (dbPlayerEnding* record = FindBy(UnlockedEndings, &dbPlayerEnding::PED_ID, ID))
        record->PED_COUNT += addcount;
    else
        UnlockedEndings.push_back({.PLY_ID = PLY_ID(), .PED_ID = ID, .PED_COUNT = addcount});
}

void ServerData::AddNewMartialArt(int MAT_ID, bool Learned) {
    dbPlayerMartialArts* record = FindBy(MartialArts, &dbPlayerMartialArts::PMA_MAT_ID, MAT_ID);
    if (!record)
        MartialArts.push_back({.PLY_ID = PLY_ID(), .PMA_MAT_ID = MAT_ID, .PMA_LEARN = Learned ? 1 : 0, .PMA_LEVEL = 1, .PMA_Grade = 1});
    else if (record->PMA_LEARN == 0)
        record->PMA_LEARN = 1;
}

void ServerData::AddNewMartialArt_Learned(const std::vector<int>& ids) {
    for (int id : ids) AddNewMartialArt(id, true);
}

void ServerData::ProcessBreedFieldGuide_BattleNPCRecord(const std::vector<EnemyKillRecord>& records, bool win) {
    for (const EnemyKillRecord& record : records) AddUnlockedNPCCount(record.ID, win, record.IsKOKill());
}

void ServerData::AddUnlockedNPCCount(int ID, int addwin, int addlose, int addKo) {
    dbPlayerUnlockNPC* record = FindBy(UnlockedNPC, &dbPlayerUnlockNPC::PUN_CharacterID, ID);
    if (!record) record = &UnlockedNPC.emplace_back(dbPlayerUnlockNPC{.PLY_ID = PLY_ID(), .PUN_CharacterID = ID});
    record->PUN_Win += addwin;
    record->PUN_Lose += addlose;
    record->PUN_KO += addKo;
}

void ServerData::AddCompleteFieldGuide(int FGR_ID) { PlayerFieldGuideCompletes.push_back({.PLY_ID = playerInfo.PLY_ID, .FGR_ID = FGR_ID}); }

void ServerData::AddFieldGuideToList(const dbFieldGuideReward& entry) {
    if (dbFieldGuideRewardCollection* collection = Find(FieldGuideCollection, entry.FGR_Type)) collection->Add(entry);
}

// ---- progress ----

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

int RegionStars(const std::vector<dbPlayerEvent>& events, int region) {
    const std::shared_ptr<GameData>& data = GameData::Instance();
    using namespace FieldGuideProgress;
    return data ? GetFieldGuideRegionStarCount(*data, PlayerEventsToRecords(events), region) : 0;
}

bool CountsIds(const dbFieldGuideReward& entry) {
    return entry.FGR_Condition_Type == GuideConditionTypeEnum::IDList || entry.FGR_Condition_Type == GuideConditionTypeEnum::ObjectType;
}

}  // namespace

void ServerData::GetFieldGuideDetail(const dbFieldGuideReward& entry, int& count, int& require) const {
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
            if (!isTotal) count = counted(UnlockedCharacters, &dbPlayerUnlockCharacter::PUC_CharacterID);
            for (const dbPlayerUnlockCharacter& unlock : UnlockedCharacters) count += isTotal ? unlock.PUC_CharacterGrade : 0;
            return;
        case GuideTypeEnum::NPC:
            require = entry.RequireCount;
            count = static_cast<int>(std::ranges::count_if(
                UnlockedNPC, [&](const dbPlayerUnlockNPC& npc) { return npc.PUN_Win > 0 && Names(entry, npc.PUN_CharacterID); }));
            return;
        case GuideTypeEnum::MartialArts:
            require = entry.RequireCount;
            count = counted(MartialArts, &dbPlayerMartialArts::PMA_MAT_ID);
            return;
        case GuideTypeEnum::Events:
            require = entry.RequireCount;
            count = counted(UnlockedEvents, &dbPlayerEvent::PEN_ID);
            return;
        case GuideTypeEnum::Endings:
            require = isTotal ? entry.RequireCount : listed;
            count = counted(UnlockedEndings, &dbPlayerEnding::PED_ID);
            return;
        case GuideTypeEnum::TalentExchangePoint:
            if (entry.FGR_Condition_Type != GuideConditionTypeEnum::ObjectType) return;
            require = listed;
            count = counted(UnlockedEndings, &dbPlayerEnding::PED_ID);
            return;
        case GuideTypeEnum::Region:
            if (!isTotal) return;
            require = entry.RequireCount;
            count = listed > 0 ? RegionStars(UnlockedEvents, entry.IDList[0]) : 0;
            return;
        default: return;
    }
}

std::vector<int> ServerData::GetFieldGuideDetail_PlayerIDList(const dbFieldGuideReward& entry) const {
    if (!CountsIds(entry)) throw RuleError("Only For IDList/ObjectType");
    switch (entry.FGR_Type) {
        case GuideTypeEnum::CharacterGrade: return Collected(entry, UnlockedCharacters, &dbPlayerUnlockCharacter::PUC_CharacterID);
        case GuideTypeEnum::NPC: return Collected(entry, UnlockedNPC, &dbPlayerUnlockNPC::PUN_CharacterID);
        case GuideTypeEnum::MartialArts: return Collected(entry, MartialArts, &dbPlayerMartialArts::PMA_MAT_ID);
        case GuideTypeEnum::Events: return Collected(entry, UnlockedEvents, &dbPlayerEvent::PEN_ID);
        case GuideTypeEnum::Endings: return Collected(entry, UnlockedEndings, &dbPlayerEnding::PED_ID);
        case GuideTypeEnum::Region: return entry.IDList;
        default: throw RuleError("No Such GuideTypeEnum::" + Name(entry.FGR_Type));
    }
}

}  // namespace sorvane
