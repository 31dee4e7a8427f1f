/*
 * Describes how a recorded action maps to named members, pairing each field of GameAction with a
 * short key and two longer spellings. A field added to the struct needs its own entry here to be
 * part of the record.
 */
#include "model/GameAction.h"

namespace sorvane {

// The pointer has no name and is never read; its type alone picks this overload.
const RecordInfo& RecordOf(const GameAction*) {
    using R = GameAction;
    // Built once, on the first call, so the returned reference stays valid afterwards. StringData
    // is optional and therefore marked by absence and not by emptiness, as an empty string is
    // still a value.
    static const RecordInfo info =
        Record<R>("GameAction",
                  {
                      Member("T", &R::Type).Or("Type", "_Type"),
                      Member("P", &R::GameDayPhase).Or("GameDayPhase", "_GameDayPhase"),
                      Member("A", &R::ActionType).Or("ActionType", "_ActionType"),
                      Member("MT", &R::MidTurnActionType).Or("MidTurnActionType", "_MidTurnActionType").SkipEmpty(),
                      Member("BT", &R::BattleType).Or("BattleType", "_BattleType").SkipEmpty(),
                      Member("D", &R::ElapseDay).Or("ElapseDay", "_ElapseDay"),
                      Member("V1", &R::Value1).Or("Value1", "_Value1"),
                      Member("V2", &R::Value2).Or("Value2", "_Value2").SkipEmpty(),
                      Member("V3", &R::Value3).Or("Value3", "_Value3").SkipEmpty(),
                      Member("GT", &R::GameActionTime).Or("GameActionTime", "_GameActionTime"),
                      Member("RS", &R::ActionResultSeedCount).Or("ActionResultSeedCount", "_ActionResultSeedCount").SkipEmpty(),
                      Member("SS", &R::ActionSelectionSeedCount).Or("ActionSelectionSeedCount", "_ActionSelectionSeedCount").SkipEmpty(),
                      Member("ES", &R::EventSelectionSeedCount).Or("EventSelectionSeedCount", "_EventSelectionSeedCount").SkipEmpty(),
                      Member("SD", &R::StringData).Or("StringData", "_StringData").SkipAbsent(),
                  });
    return info;
}

}  // namespace sorvane
