#pragma once

#include <exception>
#include <string>

#include "foundation/Enumeration.h"
#include "foundation/NumberText.h"
#include "foundation/RuleError.h"
#include "foundation/StringExtension.h"

// How the steps of a replayed action fail: each with a message of its own, in which "{0}", "{1}" and so on stand for
// values.

namespace sorvane {

namespace detail {

inline std::string MessageValue(const std::string& text) { return text; }
inline std::string MessageValue(int number) { return ToText(number); }
inline std::string MessageValue(float number) { return ToText(number); }
inline std::string MessageValue(bool flag) { return flag ? "True" : "False"; }
template <NamedEnum E>
std::string MessageValue(E value) {
    return Name(value);
}

}  // namespace detail

template <class... Values>
std::string ErrorText(const char* message, const Values&... values) {
    return StringExtension::Interpolate(message, {detail::MessageValue(values)...});
}

template <class... Values>
[[noreturn]] void Fail(const char* message, const Values&... values) {
    throw RuleError(ErrorText(message, values...));
}

// Runs a step. When anything in it fails, the step fails with this message; the cause comes after the other values.
template <class Step, class... Values>
auto RunStep(Step step, const char* message, const Values&... values) {
    try {
        return step();
    } catch (const std::exception& error) {
        Fail(message, values..., std::string(error.what()));
    }
}

}  // namespace sorvane
