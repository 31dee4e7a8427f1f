/*
 * Splits words such as "hair:bob/black" into named parts and finds them again by name, with one
 * shared empty part for names that were not given.
 */
#include "Look.h"

#include <sstream>

namespace people {

Look::Look(std::string_view words) { Add(words); }

void Look::Add(std::string_view words) {
    std::istringstream stream{std::string(words)};
    for (std::string word; stream >> word;) {
        const size_t colon = word.find(':');
        if (colon == std::string::npos) continue;
        std::istringstream values(word.substr(colon + 1));
        Part part;
        std::string first, second;
        std::getline(values, part.Kind, '/');
        std::getline(values, first, '/');
        std::getline(values, second, '/');
        if (!first.empty()) part.First = ToTint(first);
        // Without a second colour, a paler mix of the first takes its place.
        part.Second = second.empty() ? Mix(part.First, ToTint("white"), 0.55f) : ToTint(second);
        // The part is replaced whole: "top:suit" after "top:suit/navy/red" keeps neither colour.
        parts_[word.substr(0, colon)] = part;
    }
}

const Look::Part& Look::operator[](std::string_view name) const {
    static const Part none;
    const auto found = parts_.find(name);
    return found == parts_.end() ? none : found->second;
}

}  // namespace people
