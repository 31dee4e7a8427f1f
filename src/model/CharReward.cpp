/*
 * Ties the three members to keys of the same name, once, at first use.
 */
#include "model/CharReward.h"

namespace sorvane {

const RecordInfo& RecordOf(const CharReward*) {
    using R = CharReward;
    static const RecordInfo info = Record<R>("CharReward", {{"Type", &R::Type}, {"Value", &R::Value}, {"Value2", &R::Value2}});
    return info;
}

}  // namespace sorvane
