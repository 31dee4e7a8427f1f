/*
 * Counts events, endings, martial arts and NPCs into the player's collection lists and answers how
 * far a field guide entry has progressed. Each counting method picks the list and passes it with
 * the player's id to a free function of the same name, which does the update. Progress is not
 * stored here: it is asked of a CollectedRecords built from the current lists, so counts added
 * earlier are taken into account.
 */
#include "model/BattleResult.h"
#include "model/GameData.h"
#include "model/ValuePair.h"
#include "server/records/FieldGuideCount.h"
#include "server/records/ServerData.h"

namespace sorvane {

// ---- counting between two reloads ----

void ServerData::ProcessBreedFieldGuide(const std::vector<ValuePair>& pairs) {
    // SubjectID holds the guide type and Value the id of the record, so a pair of Events and 12
    // adds one to event 12. Pairs of other types have no effect.
    for (const ValuePair& pair : pairs) {
        const GuideTypeEnum type = static_cast<GuideTypeEnum>(pair.SubjectID);
        if (type == GuideTypeEnum::Endings) AddEndingCount(pair.Value, 1);
        if (type == GuideTypeEnum::Events) AddEventCount(pair.Value, 1);
        if (type == GuideTypeEnum::MartialArts) AddNewMartialArt(pair.Value, true);
    }
}

void ServerData::SetUnlockedNPCList(std::vector<dbPlayerUnlockNPC> list) { UnlockedNPC = std::move(list); }
void ServerData::SetMartialArts(std::vector<dbPlayerMartialArts> list) { MartialArts = std::move(list); }
void ServerData::SetEventList(std::vector<dbPlayerEvent> list) { UnlockedEvents = std::move(list); }
void ServerData::SetEndingList(std::vector<dbPlayerEnding> list) { UnlockedEndings = std::move(list); }
void ServerData::SetCompleteFieldGuideList(std::vector<dbPlayerFieldGuideComplete> list) { PlayerFieldGuideCompletes = std::move(list); }
void ServerData::SetFieldGuideList(OrderedMap<GuideTypeEnum, dbFieldGuideRewardCollection> map) { FieldGuideCollection = std::move(map); }

// The sorvane:: prefix is needed here and in the methods like it. Inside the class the member's
// name hides the free function, and an unqualified call would not find it.
void ServerData::AddEventCount(int id, int addcount) { sorvane::AddEventCount(UnlockedEvents, PLY_ID(), id, addcount); }
void ServerData::AddEndingCount(int id, int addcount) { sorvane::AddEndingCount(UnlockedEndings, PLY_ID(), id, addcount); }
void ServerData::AddNewMartialArt(int matID, bool learned) { sorvane::AddNewMartialArt(MartialArts, PLY_ID(), matID, learned); }

void ServerData::AddNewMartialArt_Learned(const std::vector<int>& ids) {
    for (int id : ids) AddNewMartialArt(id, true);
}

void ServerData::ProcessBreedFieldGuide_BattleNPCRecord(const std::vector<EnemyKillRecord>& records, bool win) {
    // win is one result for the whole battle and applies to each record, while the knockout is
    // asked of each record separately.
    for (const EnemyKillRecord& record : records) AddUnlockedNPCCount(record.ID, win, record.IsKOKill());
}

void ServerData::AddUnlockedNPCCount(int id, int addwin, int addlose, int addKo) {
    sorvane::AddUnlockedNPCCount(UnlockedNPC, PLY_ID(), id, addwin, addlose, addKo);
}

// Only the two ids are given; the other fields keep their defaults.
void ServerData::AddCompleteFieldGuide(int fgrID) { PlayerFieldGuideCompletes.push_back({.PLY_ID = playerInfo.PLY_ID, .FGR_ID = fgrID}); }

void ServerData::AddFieldGuideToList(const dbFieldGuideReward& entry) {
    // An entry is added only if its type already has a collection. For an unknown type none is
    // created and the entry is dropped, so SetFieldGuideList has to come first.
    if (dbFieldGuideRewardCollection* collection = Find(FieldGuideCollection, entry.FGR_Type)) collection->Add(entry);
}

// ---- progress ----

CollectedRecords ServerData::Collected() const {
    // Built anew for each question and used within a single expression by the callers below, so it
    // does not outlive the lists it is made from.
    return {UnlockedCharacters, UnlockedNPC, MartialArts, UnlockedEvents, UnlockedEndings, GameData::Instance().get()};
}

// The result comes back through count and require, not as a return value.
void ServerData::GetFieldGuideDetail(const dbFieldGuideReward& entry, int& count, int& require) const {
    Collected().GetFieldGuideDetail(entry, count, require);
}

std::vector<int> ServerData::GetFieldGuideDetail_PlayerIDList(const dbFieldGuideReward& entry) const {
    return Collected().GetFieldGuideDetail_PlayerIDList(entry);
}

}  // namespace sorvane
