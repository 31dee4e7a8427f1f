#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace sorvane {

// The member list of one enumeration, taken from the very text that declares it.
class EnumNames {
public:
    struct Entry {
        std::string Name;
        int32_t Value;
    };

    EnumNames(std::string_view type, std::string_view members);

    const std::string& Type() const { return type_; }
    const std::vector<Entry>& Entries() const { return entries_; }

    // The member's name; the first one declared where two share a value. None for other values.
    const std::string* Find(int32_t value) const;
    // The value of the member with exactly this name.
    std::optional<int32_t> Find(std::string_view name) const;

private:
    std::string type_;
    std::vector<Entry> entries_;
    std::vector<uint32_t> byValue_, byName_;
};

// Declares an enumeration together with its names:
//
//     SORVANE_ENUM(IndexLock, Undefine = -1, None = 0, Max = 1, Middle = 2, Min = 3)
//
// Values are decimal numbers, or one more than the member before. Any other number is legal data
// in such a type too, so every switch over one has a default.
#define SORVANE_ENUM(TYPE, ...)                                       \
    enum class TYPE : int32_t { __VA_ARGS__ };                        \
    inline const ::sorvane::EnumNames& NamesOf(TYPE) {                \
        static const ::sorvane::EnumNames names(#TYPE, #__VA_ARGS__); \
        return names;                                                 \
    }

// The same for an enumeration that stands inside a record.
#define SORVANE_NESTED_ENUM(TYPE, ...)                                \
    enum class TYPE : int32_t { __VA_ARGS__ };                        \
    friend const ::sorvane::EnumNames& NamesOf(TYPE) {                \
        static const ::sorvane::EnumNames names(#TYPE, #__VA_ARGS__); \
        return names;                                                 \
    }

template <class E>
concept NamedEnum = requires(E value) {
    NamesOf(value);
};

// The member's name, or the number of a value that has none.
template <NamedEnum E>
std::string Name(E value) {
    const std::string* name = NamesOf(value).Find(static_cast<int32_t>(value));
    return name ? *name : std::to_string(static_cast<int32_t>(value));
}

template <NamedEnum E>
bool IsDefined(E value) {
    return NamesOf(value).Find(static_cast<int32_t>(value)) != nullptr;
}

// The member of exactly this name.
template <NamedEnum E>
std::optional<E> Parse(std::string_view name) {
    std::optional<int32_t> value = NamesOf(E{}).Find(name);
    return value ? std::optional<E>(static_cast<E>(*value)) : std::nullopt;
}

// Every member in the order declared.
template <NamedEnum E>
std::vector<E> ValuesOf() {
    std::vector<E> values;
    for (const EnumNames::Entry& entry : NamesOf(E{}).Entries()) values.push_back(static_cast<E>(entry.Value));
    return values;
}

}  // namespace sorvane
