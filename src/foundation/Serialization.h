#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "foundation/Json.h"
#include "foundation/Record.h"

// Object files: one stored value each. A line with the value's type and the length of the rest comes first,
// then the value as JSON with all its members. What a file may hold follows from the type that its reader asks
// for, so a file can never make anything else.
namespace sorvane::Serialization {

// Throws JsonError for a number that is not finite.
std::string Serialize(const void* value, const ValueType& type);
// False for a damaged file or one that holds another type; the value may then be half filled.
bool Deserialize(std::string_view file, void* value, const ValueType& type);

template <class T>
std::string Serialize(const T& value) {
    return Serialize(&value, TypeOf<T>());
}

template <class T>
std::optional<T> Deserialize(std::string_view file) {
    std::optional<T> value(std::in_place);
    if (!Deserialize(file, &*value, TypeOf<T>())) value.reset();
    return value;
}

// Can the value be written?
template <class T>
bool TrySerialize(const T& value) {
    try {
        return Serialize(value), true;
    } catch (const JsonError&) {
        return false;
    }
}

// The type as the first line names it: "int", "set<int>", "map<int,bool>", "list<ValuePair>".
std::string TypeName(const ValueType& type);

}  // namespace sorvane::Serialization
