#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "model/CharValues.h"
#include "model/ValuePair.h"

namespace sorvane {

// One permanent change of a character. Every rule speaks in these, and the client shows them as notes.
struct ValueUpdate {
    // Numbers for UnlockKey, Affection and UnlockKeySet: the subject's id and the value.
    // Pairs for ExpenseEntries. Nothing for the rest.
    using Object = std::variant<std::monostate, std::vector<int>, std::vector<ValuePair>>;

    CharValues Type = CharValues::None;
    int Value = 0;
    Object ObjectValue;

    // The text form in which updates travel inside client actions.
    std::string ToDataString() const;
    // None for a malformed text. A piece that is no JSON throws JsonError.
    static std::optional<ValueUpdate> ParseDataString(std::string_view text);

    bool operator==(const ValueUpdate&) const = default;
};

}  // namespace sorvane
