#include "foundation/RandomListGenerator.h"

#include <stdexcept>
#include <string>
#include <unordered_set>

#include "foundation/ListExtension.h"

namespace sorvane::RandomListGenerator {

std::vector<int> GenerateRandom(UnseededRandom& random, int count, int min, int max) {
    int64_t values = int64_t{max} - min;
    if (values <= 0 || count < 0 || count > values)
        throw std::out_of_range("Range " + ToText(min) + " to " + ToText(max) + " (" + ToText(values) + " values), or count " +
                                ToText(count) + " is illegal");
    // Floyd's way: one draw for each number, however many the range holds.
    std::vector<int> numbers;
    std::unordered_set<int> taken;
    for (int64_t top = max - int64_t{count}; top < max; ++top) {
        int drawn = random.Next(min, static_cast<int>(top + 1));
        if (!taken.insert(drawn).second) taken.insert(drawn = static_cast<int>(top));
        numbers.push_back(drawn);
    }
    ListExtension::Shuffle(numbers, random);
    return numbers;
}

}  // namespace sorvane::RandomListGenerator
