#pragma once

#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>

#include "foundation/Enumeration.h"

namespace sorvane {

// Finds enumeration values by the cells of a table: a member's name in any letter case, or its number in
// plain decimal. Nothing is trimmed. Build one for each table that is read.
class EnumCells {
public:
    // Throws std::invalid_argument when two members share a value.
    explicit EnumCells(const EnumNames& names);

    std::optional<int32_t> Find(std::string_view input) const;

private:
    std::unordered_map<std::string, int32_t> keyValues_;
};

template <NamedEnum E>
class EnumParser {
public:
    std::optional<E> TryParse(std::string_view input) const {
        std::optional<int32_t> value = cells_.Find(input);
        return value ? std::optional<E>(static_cast<E>(*value)) : std::nullopt;
    }

private:
    EnumCells cells_{NamesOf(E{})};
};

namespace EnumExtension {

// The number that travels in requests, links and texts.
template <NamedEnum E>
constexpr int32_t ToInt(E value) {
    return static_cast<int32_t>(value);
}

template <NamedEnum E>
constexpr uint8_t EnumToByte(E value) {
    if (ToInt(value) < 0 || ToInt(value) > UINT8_MAX) throw std::out_of_range("an enumeration value does not fit a byte");
    return static_cast<uint8_t>(value);
}

}  // namespace EnumExtension

}  // namespace sorvane
