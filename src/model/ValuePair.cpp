#include "model/ValuePair.h"

namespace sorvane {

const RecordInfo& RecordOf(const ValuePair*) {
    using R = ValuePair;
    static const RecordInfo info = Record<R>("ValuePair", {{"I", &R::SubjectID}, {"V", &R::Value}});
    return info;
}

}  // namespace sorvane
