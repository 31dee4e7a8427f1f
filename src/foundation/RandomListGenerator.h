#pragma once

#include <cstdint>
#include <vector>

#include "foundation/UnseededRandom.h"

namespace sorvane::RandomListGenerator {

// Distinct numbers from min up to, but not including, max, in random order. Throws std::out_of_range when the
// range holds fewer.
std::vector<int> GenerateRandom(UnseededRandom& random, int count, int min = 0, int max = INT32_MAX);

}  // namespace sorvane::RandomListGenerator
