#pragma once

#include <string>

#include "foundation/Record.h"
#include "model/DATAPART_CSV.h"

namespace sorvane {

// One part of a game table that this device holds, or that it is to download.
struct CSVEntry {
    DATAPART_CSV mType{};
    int Part = 0;
    int DataVersion = 0;
    std::string CheckSum;
};
const RecordInfo& RecordOf(const CSVEntry*);

}  // namespace sorvane
