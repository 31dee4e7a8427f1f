/*
 * Describes the battle outcome types field by field, so that each can be handled as a named
 * record. The unnamed pointer parameter of RecordOf only selects the overload and is never read. A
 * battle result holds lists of the two smaller records, so a change to either of those also
 * changes what a result contains.
 */
#include "model/BattleResult.h"

namespace sorvane {

const RecordInfo& RecordOf(const NPCStatistics*) {
    using R = NPCStatistics;
    // Built on the first call and kept for the life of the program, so the returned reference
    // stays valid. Six fields go by a two-letter name and carry the member's full name as an
    // alternative; ID has one name.
    static const RecordInfo info = Record<R>(  //
        "NPCStatistics",                       //
        {
            {"ID", &R::ID},
            Member("ES", &R::_HasEntryStage).Or("_HasEntryStage"),
            Member("RF", &R::RoundFought).Or("RoundFought"),
            Member("HP", &R::EndHP).Or("EndHP"),
            Member("DI", &R::DamageInflicted).Or("DamageInflicted"),
            Member("DR", &R::DamageReceived).Or("DamageReceived"),
            Member("DH", &R::DamageHealed).Or("DamageHealed"),
        });
    return info;
}

const RecordInfo& RecordOf(const EnemyKillRecord*) {
    using R = EnemyKillRecord;
    static const RecordInfo info = Record<R>(  //
        "EnemyKillRecord",                     //
        {
            {"ID", &R::ID},
            {"IsFieldGuileNPC", &R::IsFieldGuileNPC},
            {"StartMatrixResetCount", &R::StartMatrixResetCount},
            {"EndMatrixResetCount", &R::EndMatrixResetCount},
            {"RoundFought", &R::RoundFought},
            {"IsDefeated", &R::IsDefeated},
        });
    return info;
}

const RecordInfo& RecordOf(const BattleResult*) {
    using R = BattleResult;
    static const RecordInfo info = Record<R>(  //
        "BattleResult",                        //
        {
            {"BattleID", &R::BattleID},
            {"Resolution", &R::Resolution},
            {"RandomUsed", &R::RandomUsed},
            {"HelperID", &R::HelperID},
            {"KillRecords", &R::KillRecords},
            {"NPCStatistics", &R::NPCStatistics},
            {"RoundElapsed", &R::RoundElapsed},
            {"HPRemain", &R::HPRemain},
            {"HPMax", &R::HPMax},
        });
    return info;
}

// Keeps the order of NPCStats and any repeated id; without opponents the list is empty.
std::vector<int> BattleRecord::NPCList() const {
    std::vector<int> ids;
    for (const NPCStatistics& npc : NPCStats) ids.push_back(npc.ID);
    return ids;
}

}  // namespace sorvane
