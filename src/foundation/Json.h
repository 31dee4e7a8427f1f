#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "foundation/Record.h"

namespace sorvane {

// Malformed JSON, or a value of another kind than the record holds.
class JsonError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

struct JsonStyle {
    // Writes "#" and "$" inside texts as \u0023 and \u0024: the wire protocol cuts messages at them.
    bool ForWire = false;
    // Every member with every value, also those that never travel; for object files and copies.
    bool AllMembers = false;
};

void WriteJson(std::string& out, const void* value, const ValueType& type, JsonStyle style = {});
void ReadJson(std::string_view text, void* value, const ValueType& type, JsonStyle style = {});

template <class T>
std::string ToJson(const T& value, JsonStyle style = {}) {
    std::string text;
    WriteJson(text, &value, TypeOf<T>(), style);
    return text;
}

// Reads one value. Members that the text lacks keep the defaults of their record, unknown ones are
// passed over, and so is what follows the value (not with AllMembers). The empty text gives none; malformed
// text throws JsonError.
template <class T>
std::optional<T> FromJson(std::string_view text, JsonStyle style = {}) {
    if (text.empty()) return std::nullopt;
    std::optional<T> value(std::in_place);
    ReadJson(text, &*value, TypeOf<T>(), style);
    return value;
}

}  // namespace sorvane
