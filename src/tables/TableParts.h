#pragma once

#include <functional>
#include <string>

#include "model/DATAPART_CSV.h"
#include "tables/CSVReader.h"

namespace sorvane {

struct CSVData_Base;
struct VersionData;

// Puts the rows of one part into the downloaded tables. Runs on the main thread, one at a time.
using TableMerge = std::function<void(VersionData&)>;

// Parses one part of a downloaded table as it came, in Base64; on any thread, many at once. A kind that no table
// has gives a step that changes nothing. Throws std::invalid_argument when the part is not Base64.
TableMerge ReadTablePart(DATAPART_CSV kind, std::string raw, int part, int version, const DroppedRowSink& dropped = {});

// The version and the raw parts of one downloaded table; none for a kind that no table has.
const CSVData_Base* GetBaseData(const VersionData& tables, DATAPART_CSV kind);

}  // namespace sorvane
