/*
 * Remembers names under their numbers in one table behind a mutex, so that log lines can show a
 * name again.
 */
#include "engine/Slot.h"

#include <map>
#include <mutex>

namespace sorvane {

namespace {

// Layouts are read on several threads.
struct Names {
    std::mutex Mutex;
    std::map<int, std::string> ByNumber;
};

Names& KnownNames() {
    static Names names;
    return names;
}

}  // namespace

std::string NameOfNumber(int number) {
    Names& names = KnownNames();
    const std::scoped_lock lock(names.Mutex);
    // The first entry above the number; the one before it is the nearest at or below, from which
    // the difference is counted.
    auto found = names.ByNumber.upper_bound(number);
    if (!IsName(number) || found == names.ByNumber.begin()) return std::to_string(number);
    const auto& [first, name] = *--found;
    return number == first ? name : name + "+" + std::to_string(number - first);
}

void KeepName(std::string_view name) {
    Names& names = KnownNames();
    const std::scoped_lock lock(names.Mutex);
    names.ByNumber.emplace(NumberOfName(name), name);
}

}  // namespace sorvane
