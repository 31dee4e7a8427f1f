#pragma once

#include <concepts>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/EnumExtension.h"
#include "foundation/Json.h"
#include "foundation/Members.h"
#include "foundation/NumberText.h"

namespace sorvane {

// One argument of a request, as the text that travels: numbers in decimal, flags as "1" or "0", lists of ids as
// JSON, texts as they are.
struct Argument {
    Argument(int value) : Text(ToText(value)) {}
    Argument(std::same_as<bool> auto value) : Text(value ? "1" : "0") {}
    Argument(NamedEnum auto value) : Text(ToText(EnumExtension::ToInt(value))) {}
    Argument(const std::vector<int>& ids) : Text(ToJson(ids)) {}
    Argument(const char* text) : Text(text) {}
    Argument(std::string text) : Text(std::move(text)) {}

    std::string Text;
};

// A text that is JSON already. The marks of the protocol may stand inside its strings: they are escaped.
Argument JsonArgument(std::string_view json);

// All arguments of a request: one by one, or as a struct of which they are the members. The server reads the same one.
struct Arguments : std::vector<Argument> {
    Arguments(std::initializer_list<Argument> values = {}) : vector(values) {}
    template <class Request>
    requires std::is_aggregate_v<Request> Arguments(const Request& request) {
        std::apply([&](const auto&... members) { (emplace_back(members), ...); }, MembersOf(request));
    }
};

// The arguments joined by "#". None when a text holds a mark of the protocol, which would shift or cut what follows.
std::optional<std::string> argsToString(const Arguments& values);

}  // namespace sorvane
