#include "foundation/Enumeration.h"

#include <algorithm>
#include <charconv>
#include <numeric>

#include "foundation/Utf8.h"

namespace sorvane {

EnumNames::EnumNames(std::string_view type, std::string_view members) : type_(type) {
    int32_t next = 0;
    while (!members.empty()) {
        std::string_view member = members.substr(0, members.find(','));
        members.remove_prefix(std::min(members.size(), member.size() + 1));
        size_t equals = member.find('=');
        std::string_view name = Trim(member.substr(0, equals));
        if (name.empty()) continue;
        if (equals != std::string_view::npos) {
            std::string_view number = Trim(member.substr(equals + 1));
            std::from_chars(number.data(), number.data() + number.size(), next);
        }
        entries_.push_back({std::string(name), next++});
    }
    byValue_.resize(entries_.size());
    std::iota(byValue_.begin(), byValue_.end(), 0);
    byName_ = byValue_;
    std::stable_sort(byValue_.begin(), byValue_.end(), [&](uint32_t a, uint32_t b) { return entries_[a].Value < entries_[b].Value; });
    std::stable_sort(byName_.begin(), byName_.end(), [&](uint32_t a, uint32_t b) { return entries_[a].Name < entries_[b].Name; });
}

const std::string* EnumNames::Find(int32_t value) const {
    auto at =
        std::lower_bound(byValue_.begin(), byValue_.end(), value, [&](uint32_t entry, int32_t v) { return entries_[entry].Value < v; });
    return at != byValue_.end() && entries_[*at].Value == value ? &entries_[*at].Name : nullptr;
}

std::optional<int32_t> EnumNames::Find(std::string_view name) const {
    auto at = std::lower_bound(byName_.begin(), byName_.end(), name,
                               [&](uint32_t entry, std::string_view n) { return entries_[entry].Name < n; });
    if (at == byName_.end() || entries_[*at].Name != name) return std::nullopt;
    return entries_[*at].Value;
}

}  // namespace sorvane
