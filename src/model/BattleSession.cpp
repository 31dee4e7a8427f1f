/*
 * Lists the fields of a stored battle session under the names they have in the record. The names
 * are plain strings, so renaming a member leaves the stored name as it was, and a member missing
 * from the list is not part of the record.
 */
#include "model/BattleSession.h"

namespace sorvane {

const RecordInfo& RecordOf(const BattleSession*) {
    using R = BattleSession;
    // Made once, on the first call; later calls return the same object.
    static const RecordInfo info = Record<R>(  //
        "BattleSession",                       //
        {
            {"DataVersion", &R::DataVersion},
            {"PlayerAccountID", &R::PlayerAccountID},
            {"PlayerCharID", &R::PlayerCharID},
            {"ServerActions", &R::ServerActions},
            {"Type", &R::Type},
            {"BattleID", &R::BattleID},
            {"CombatEventSelection", &R::CombatEventSelection},
            {"GameActions", &R::GameActions},
            {"AbortBattle", &R::AbortBattle},
            {"HelperUsed", &R::HelperUsed},
            {"HelperPlayerID", &R::HelperPlayerID},
            {"HelperCharID", &R::HelperCharID},
            {"HasRestartBattle", &R::HasRestartBattle},
            {"CustomData", &R::CustomData},
            {"OpponentKO", &R::OpponentKO},
            {"HelperIDs", &R::HelperIDs},
            {"DailyHelperUsed", &R::DailyHelperUsed},
            {"GuildSeed", &R::GuildSeed},
        });
    return info;
}

}  // namespace sorvane
