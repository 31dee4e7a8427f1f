#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <vector>

#include "server/client/Fields.h"

namespace sorvane {

// One argument of a request, as the text that travels.
struct Argument {
    template <class T>
    Argument(const T& value) : Text(FieldText(value)) {}

    std::string Text;
};

// All arguments of a request: one or two as they are, more as a struct of which they are the members. The server reads the
// same one.
struct Arguments : std::vector<Argument> {
    Arguments(std::initializer_list<Argument> values = {}) : vector(values) {}
    template <IsGroup Request>
    Arguments(const Request& request) {
        ForEachField(request, [this](const auto& value) { emplace_back(value); });
    }
};

// The arguments joined by "#". None when a text holds a mark of the protocol, which would shift or cut what follows.
std::optional<std::string> argsToString(const Arguments& values);

}  // namespace sorvane
