/*
 * Keeps the player's collected records up to date and measures field guide entries against them.
 * The Add functions find a record by its id or append one, then add to its counters, so a list
 * holds one record for an id as long as it grows through them. CollectedRecords reads such lists:
 * GetFieldGuideDetail gives numbers, GetFieldGuideDetail_PlayerIDList the ids behind them. What
 * counts depends on both the type and the condition of an entry.
 */
#include "server/records/FieldGuideCount.h"

#include <algorithm>

#include "foundation/RuleError.h"
#include "server/records/RecordLists.h"
#include "simulation/FieldGuideProgress.h"

namespace sorvane {

// A count of 0 still creates the record, which then takes part in totals that go by the number of
// records.
void AddEventCount(std::vector<dbPlayerEvent>& records, int plyID, int id, int addcount) {
    dbPlayerEvent* record = FindBy(records, &dbPlayerEvent::PEN_ID, id);
    // Appending may move the whole vector, so pointers into it from before the call are no longer
    // good.
    if (!record) record = &records.emplace_back(dbPlayerEvent{.PLY_ID = plyID, .PEN_ID = id});
    record->PEN_COUNT += addcount;
}

void AddEndingCount(std::vector<dbPlayerEnding>& records, int plyID, int id, int addcount) {
    dbPlayerEnding* record = FindBy(records, &dbPlayerEnding::PED_ID, id);
    if (!record) record = &records.emplace_back(dbPlayerEnding{.PLY_ID = plyID, .PED_ID = id});
    record->PED_COUNT += addcount;
}

// A martial art that is met but not learned is recorded too, at level 1 and grade 1. For one
// already on record, level and grade stay as they are.
void AddNewMartialArt(std::vector<dbPlayerMartialArts>& records, int plyID, int matID, bool learned) {
    dbPlayerMartialArts* record = FindBy(records, &dbPlayerMartialArts::PMA_MAT_ID, matID);
    if (!record) record = &records.emplace_back(dbPlayerMartialArts{.PLY_ID = plyID, .PMA_MAT_ID = matID, .PMA_LEVEL = 1, .PMA_Grade = 1});
    // Goes from 0 to 1 and never back, so a later call with learned false takes nothing away.
    if (learned && record->PMA_LEARN == 0) record->PMA_LEARN = 1;
}

// A lost fight is enough to create the record, but GetFieldGuideDetail counts a person only from
// the first win.
void AddUnlockedNPCCount(std::vector<dbPlayerUnlockNPC>& records, int plyID, int id, int addwin, int addlose, int addKo) {
    dbPlayerUnlockNPC* record = FindBy(records, &dbPlayerUnlockNPC::PUN_CharacterID, id);
    if (!record) record = &records.emplace_back(dbPlayerUnlockNPC{.PLY_ID = plyID, .PUN_CharacterID = id});
    record->PUN_Win += addwin;
    record->PUN_Lose += addlose;
    record->PUN_KO += addKo;
}

namespace {

bool Names(const dbFieldGuideReward& entry, int id) { return std::ranges::find(entry.IDList, id) != entry.IDList.end(); }

// The ids of the records that an entry names, in the order of the records.
template <class R>
std::vector<int> Collected(const dbFieldGuideReward& entry, const std::vector<R>& records, int R::*id) {
    // Goes through the records rather than the entry's list, so an id that the list names twice is
    // found once. With IDList 3, 5, 9 and records 9, 3, 4 the result is 9, 3.
    std::vector<int> ids;
    for (const R& record : records)
        if (Names(entry, record.*id)) ids.push_back(record.*id);
    return ids;
}

// Without game tables there are no stars to count, and the result is 0.
int RegionStars(const GameData* data, const std::vector<dbPlayerEvent>& events, int region) {
    using namespace FieldGuideProgress;
    return data ? GetFieldGuideRegionStarCount(*data, PlayerEventsToRecords(events), region) : 0;
}

bool CountsIds(const dbFieldGuideReward& entry) {
    return entry.FGR_Condition_Type == GuideConditionTypeEnum::IDList || entry.FGR_Condition_Type == GuideConditionTypeEnum::ObjectType;
}

}  // namespace

void CollectedRecords::GetFieldGuideDetail(const dbFieldGuideReward& entry, int& count, int& require) const {
    // Set first, so that every early return below leaves 0 of 0 for a pairing of type and
    // condition that isn't measured.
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
            // A total adds up grades, not characters: grades 2 and 3 give 5. An entry by ids
            // counts the characters it names, and for it this loop adds only zeros.
            for (const dbPlayerUnlockCharacter& unlock : Characters) count += isTotal ? unlock.PUC_CharacterGrade : 0;
            return;
        // The condition makes no difference here: even for a total, a person counts only when
        // IDList names them and they were beaten at least once.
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
            // An entry by ids asks for every ending it names, whatever its RequireCount: with four
            // listed and three seen, it stands at 3 of 4.
            require = isTotal ? entry.RequireCount : listed;
            count = counted(Endings, &dbPlayerEnding::PED_ID);
            return;
        case GuideTypeEnum::TalentExchangePoint:
            // Measured by the endings that the entry names, since these entries have no records of
            // their own.
            if (entry.FGR_Condition_Type != GuideConditionTypeEnum::ObjectType) return;
            require = listed;
            count = counted(Endings, &dbPlayerEnding::PED_ID);
            return;
        case GuideTypeEnum::Region:
            // Only a total is measured here, by the stars of the first region listed.
            // FieldGuideClaims::GetProgress handles regions by itself and doesn't rely on this
            // case.
            if (!isTotal) return;
            require = entry.RequireCount;
            count = listed > 0 ? RegionStars(Tables, Events, entry.IDList[0]) : 0;
            return;
        default: return;
    }
}

std::vector<int> CollectedRecords::GetFieldGuideDetail_PlayerIDList(const dbFieldGuideReward& entry) const {
    // A total has no ids to give, so asking for them is an error of the caller and not an empty
    // result.
    if (!CountsIds(entry)) throw RuleError("Only For IDList/ObjectType");
    switch (entry.FGR_Type) {
        case GuideTypeEnum::CharacterGrade: return Collected(entry, Characters, &dbPlayerUnlockCharacter::PUC_CharacterID);
        // Also lists people who were met but never beaten, so there can be more ids here than
        // GetFieldGuideDetail counts.
        case GuideTypeEnum::NPC: return Collected(entry, NPCs, &dbPlayerUnlockNPC::PUN_CharacterID);
        case GuideTypeEnum::MartialArts: return Collected(entry, MartialArts, &dbPlayerMartialArts::PMA_MAT_ID);
        case GuideTypeEnum::Events: return Collected(entry, Events, &dbPlayerEvent::PEN_ID);
        case GuideTypeEnum::Endings: return Collected(entry, Endings, &dbPlayerEnding::PED_ID);
        // Returns the listed regions as they are, whether or not the player has stars in them.
        case GuideTypeEnum::Region: return entry.IDList;
        // TalentExchangePoint ends up here as well: it has a count above but no list of ids.
        default: throw RuleError("No Such GuideTypeEnum::" + Name(entry.FGR_Type));
    }
}

}  // namespace sorvane
