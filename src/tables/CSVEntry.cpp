/*
 * Names the fields of CSVEntry for the record code, with "mType" as a second name for the type.
 */
#include "tables/CSVEntry.h"

namespace sorvane {

const RecordInfo& RecordOf(const CSVEntry*) {
    using R = CSVEntry;
    static const RecordInfo info = Record<R>(
        "CSVEntry",
        {Member("Type", &R::mType).Or("mType"), {"Part", &R::Part}, {"DataVersion", &R::DataVersion}, {"CheckSum", &R::CheckSum}});
    return info;
}

}  // namespace sorvane
