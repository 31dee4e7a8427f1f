/*
 * Ties each member of a session to a one-letter key and names two longer alternatives for it, the
 * second with a leading underscore. The table is built once, at the first call.
 */
#include "model/CharGameSession.h"

namespace sorvane {

const RecordInfo& RecordOf(const CharGameSession*) {
    using R = CharGameSession;
    static const RecordInfo info = Record<R>(  //
        "CharGameSession",                     //
        {
            Member("I", &R::CharID).Or("CharID", "_CharID"),
            Member("V", &R::VersionID).Or("VersionID", "_VersionID"),
            Member("G", &R::GameActions).Or("GameActions", "_GameActions"),
            Member("A", &R::AwaitSyncActions).Or("AwaitSyncActions", "_AwaitSyncActions"),
            Member("C", &R::ActionCompleted).Or("ActionCompleted", "_ActionCompleted"),
        });
    return info;
}

}  // namespace sorvane
