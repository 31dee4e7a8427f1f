#pragma once

#include "foundation/Record.h"

namespace sorvane {

// A subject's id and a value: an expense and its amount, a company and a rank, a field-guide kind and an id.
struct ValuePair {
    int SubjectID = 0;
    int Value = 0;

    bool operator==(const ValuePair&) const = default;
};
const RecordInfo& RecordOf(const ValuePair*);

}  // namespace sorvane
