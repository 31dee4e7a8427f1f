#pragma once

#include <tuple>
#include <type_traits>

namespace sorvane {

// The members of a plain struct, up to seven, in their order, as a tuple of references. Where members travel one after the
// other, the struct itself is the list that both ends share.
template <class T>
constexpr auto MembersOf(T& record) {
    using R = std::remove_const_t<T>;
    if constexpr (requires { R{{}, {}, {}, {}, {}, {}, {}}; }) {
        auto& [a, b, c, d, e, f, g] = record;
        return std::tie(a, b, c, d, e, f, g);
    } else if constexpr (requires { R{{}, {}, {}, {}, {}, {}}; }) {
        auto& [a, b, c, d, e, f] = record;
        return std::tie(a, b, c, d, e, f);
    } else if constexpr (requires { R{{}, {}, {}, {}, {}}; }) {
        auto& [a, b, c, d, e] = record;
        return std::tie(a, b, c, d, e);
    } else if constexpr (requires { R{{}, {}, {}, {}}; }) {
        auto& [a, b, c, d] = record;
        return std::tie(a, b, c, d);
    } else if constexpr (requires { R{{}, {}, {}}; }) {
        auto& [a, b, c] = record;
        return std::tie(a, b, c);
    } else if constexpr (requires { R{{}, {}}; }) {
        auto& [a, b] = record;
        return std::tie(a, b);
    } else {
        auto& [a] = record;
        return std::tie(a);
    }
}

}  // namespace sorvane
