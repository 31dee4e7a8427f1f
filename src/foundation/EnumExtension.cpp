#include "foundation/EnumExtension.h"

#include "foundation/NumberText.h"
#include "foundation/Utf8.h"

namespace sorvane {

EnumCells::EnumCells(const EnumNames& names) {
    for (const EnumNames::Entry& entry : names.Entries())
        if (!keyValues_.emplace(LowerCase(entry.Name), entry.Value).second || !keyValues_.emplace(ToText(entry.Value), entry.Value).second)
            throw std::invalid_argument("members of " + names.Type() + " share a name or a value");
}

std::optional<int32_t> EnumCells::Find(std::string_view input) const {
    auto at = keyValues_.find(LowerCase(input));
    return at == keyValues_.end() ? std::nullopt : std::optional(at->second);
}

}  // namespace sorvane
