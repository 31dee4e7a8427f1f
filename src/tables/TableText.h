#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "foundation/Enumeration.h"

namespace sorvane::CSVReader {

// What the text of one cell holds.

// The first whole number in the text, with the minus sign before it: "+15%" gives "15". Empty without one.
std::string_view IntFilter(std::string_view input);
// The pieces between "~" marks, empty ones included.
std::vector<std::string> ParseStringList(std::string_view input);
// The pieces that are whole numbers: "5~x~-2" gives 5 and -2.
std::vector<int> ParseIntList(std::string_view input);
// IntFilter on every piece: "1~abc~x3" gives "1~~3".
std::string IntArrayFilter(std::string_view input);

// Longest first; equal lengths keep their order. A text is as long as its UTF-16 form.
std::vector<std::string> SortByLength(std::vector<std::string> texts);

// What CSVFilter does to a column.
SORVANE_ENUM(FilterOperation, None = 0, IntRegex = 1, IntArrayRegex = 2, UTF8Conversion = 3)

// Strips the notes that authors leave beside numbers. The first line of the table holds one
// FilterOperation a column; what follows it is returned, one line a record.
std::string CSVFilter(std::string_view input);

}  // namespace sorvane::CSVReader
