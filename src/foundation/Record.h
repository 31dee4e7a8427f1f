#pragma once

#include <bit>
#include <cstddef>
#include <functional>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "foundation/DateTime.h"
#include "foundation/Enumeration.h"
#include "foundation/OrderedMap.h"
#include "foundation/OrderedSet.h"

// Records are plain structs with public members and default values. The members are listed once,
// with their keys, and that list drives JSON both ways, the object files and the debug inspector:
//
//     struct ValuePair {                                    // in the header
//         int SubjectID = 0;
//         int Value = 0;
//     };
//     const RecordInfo& RecordOf(const ValuePair*);
//
//     const RecordInfo& RecordOf(const ValuePair*) {        // in the source file
//         using R = ValuePair;
//         static const RecordInfo info = Record<R>("ValuePair", {
//             {"I", &R::SubjectID},
//             {"V", &R::Value},
//         });
//         return info;
//     }
//
// A member can be a bool, int, int64_t, float, double, text, date, span, named enumeration, another
// record, or a vector, OrderedSet, OrderedMap or optional of these.

namespace sorvane {

struct RecordInfo;

// A type that always travels as one text declares, next to itself,
//     const TextForm& TextFormOf(const T*);
struct TextForm {
    std::function<std::string(const void*)> Write;
    // Reads a text, or none where null stands. False when it is malformed.
    std::function<bool(std::optional<std::string_view>, void*)> Read;
};

// How the walkers of member lists handle one C++ type.
struct ValueType {
    enum class Kind : uint8_t { Bool, Int, Long, Float, Double, Text, Date, Span, Enum, Record, AsText, List, Set, Map, Optional };

    Kind kind;
    const EnumNames& (*names)() = nullptr;
    const RecordInfo& (*record)() = nullptr;
    const TextForm& (*textForm)() = nullptr;

    // Lists, sets, maps and optional values. A set has keys and no items.
    const ValueType& (*key)() = nullptr;
    const ValueType& (*item)() = nullptr;
    size_t (*size)(const void* container) = nullptr;
    // The first key and item of a container that is not empty; the next ones follow at this distance.
    const void* (*firstKey)(const void* container) = nullptr;
    const void* (*first)(const void* container) = nullptr;
    size_t distance = 0;
    void (*clear)(void* container) = nullptr;
    // Makes room for a number of items to come; optional values have none.
    void (*reserve)(void* container, size_t count) = nullptr;
    // Makes room for one more item, under the given key in a map, and returns it with its default value. In a
    // set the key is all.
    void* (*add)(void* container, const void* key) = nullptr;
};

template <class T>
const ValueType& TypeOf();

// One line of a record's list.
class Member {
public:
    template <class V, class R>
    Member(std::string_view key, V R::*member) : Key(key), Offset(std::bit_cast<std::ptrdiff_t>(member)), Type(&TypeOf<V>()) {}

    // A value that the record works out; written and never read.
    template <class V, class R>
    Member(std::string_view key, V (R::*compute)() const) : Key(key), Type(&TypeOf<std::decay_t<V>>()) {
        Compute = [compute](const void* record, const std::function<void(const void*)>& write) {
            const auto& value = (static_cast<const R*>(record)->*compute)();
            write(&value);
        };
    }

    // Further keys that are read and never written.
    Member Or(std::string_view key, std::string_view another = {}) const {
        return With([&](Member& m) { m.OtherKeys[0] = key, m.OtherKeys[1] = another; });
    }
    // Left out when 0, false, empty or absent.
    Member SkipEmpty() const {
        return With([](Member& m) { m.SkipsEmpty = m.SkipsAbsent = true; });
    }
    // Left out when absent; an empty value is written.
    Member SkipAbsent() const {
        return With([](Member& m) { m.SkipsAbsent = true; });
    }
    // Kept in object files and copies, never in JSON that travels.
    Member NotInJson() const {
        return With([](Member& m) { m.IsNotInJson = true; });
    }
    // Travels as one text of this form, whatever its type.
    template <const TextForm& (*form)()>
    Member As() const {
        static constexpr ValueType type{.kind = ValueType::Kind::AsText, .textForm = form};
        return With([](Member& m) { m.Type = &type; });
    }
    // The keys of this map are member names of their enumeration, not numbers.
    Member KeysByName() const {
        return With([](Member& m) { m.HasKeysByName = true; });
    }

    std::string_view Key;
    std::string_view OtherKeys[2];
    std::ptrdiff_t Offset = 0;
    const ValueType* Type;
    std::function<void(const void* record, const std::function<void(const void*)>& write)> Compute;
    bool SkipsEmpty = false, SkipsAbsent = false, IsNotInJson = false, HasKeysByName = false;

private:
    template <class Change>
    Member With(Change change) const {
        Member changed = *this;
        change(changed);
        return changed;
    }
};

struct RecordInfo {
    std::string_view Name;
    std::vector<Member> Members;
    // Runs when all members found have been read.
    std::function<void(void*)> AfterReading;
};

template <class R>
RecordInfo Record(std::string_view name, std::initializer_list<Member> members, void (*afterReading)(R&) = nullptr) {
    RecordInfo info{name, members, {}};
    if (afterReading) info.AfterReading = [afterReading](void* record) { afterReading(*static_cast<R*>(record)); };
    return info;
}

// The list of a record that begins with all members of the record it derives from.
template <class R, class Base>
RecordInfo RecordFrom(std::string_view name, std::initializer_list<Member> members, void (*afterReading)(R&) = nullptr) {
    static_assert(std::is_base_of_v<Base, R> && !std::is_polymorphic_v<R>);
    RecordInfo info = Record<R>(name, members, afterReading);
    const RecordInfo& base = RecordOf(static_cast<const Base*>(nullptr));
    info.Members.insert(info.Members.begin(), base.Members.begin(), base.Members.end());
    return info;
}

template <class T>
concept IsRecord = requires(const T* value) {
    { RecordOf(value) } -> std::same_as<const RecordInfo&>;
};
template <class T>
concept HasTextForm = requires(const T* value) {
    { TextFormOf(value) } -> std::same_as<const TextForm&>;
};

namespace detail {

template <class T>
struct ValueTypeOf;

template <class T>
requires(!NamedEnum<T> && !IsRecord<T> && !HasTextForm<T>) struct ValueTypeOf<T> {
    using Kind = ValueType::Kind;
    static constexpr Kind kind = std::is_same_v<T, bool>          ? Kind::Bool
                                 : std::is_same_v<T, int32_t>     ? Kind::Int
                                 : std::is_same_v<T, int64_t>     ? Kind::Long
                                 : std::is_same_v<T, float>       ? Kind::Float
                                 : std::is_same_v<T, double>      ? Kind::Double
                                 : std::is_same_v<T, std::string> ? Kind::Text
                                 : std::is_same_v<T, DateTime>    ? Kind::Date
                                                                  : Kind::Span;
    static_assert(kind != Kind::Span || std::is_same_v<T, TimeSpan>, "this type cannot be a member of a record");
    static constexpr ValueType value{.kind = kind};
};

template <NamedEnum T>
struct ValueTypeOf<T> {
    static constexpr ValueType value{.kind = ValueType::Kind::Enum, .names = +[]() -> const EnumNames& { return NamesOf(T{}); }};
};

template <IsRecord T>
struct ValueTypeOf<T> {
    static constexpr ValueType value{.kind = ValueType::Kind::Record,
                                     .record = +[]() -> const RecordInfo& { return RecordOf(static_cast<const T*>(nullptr)); }};
};

template <HasTextForm T>
struct ValueTypeOf<T> {
    static constexpr ValueType value{.kind = ValueType::Kind::AsText,
                                     .textForm = +[]() -> const TextForm& { return TextFormOf(static_cast<const T*>(nullptr)); }};
};

template <class T>
struct ValueTypeOf<std::vector<T>> {
    static_assert(!std::is_same_v<T, bool>, "a list of bool has no items of its own");
    using List = std::vector<T>;
    static constexpr ValueType value{.kind = ValueType::Kind::List,
                                     .item = +[]() -> const ValueType& { return TypeOf<T>(); },
                                     .size = +[](const void* list) { return static_cast<const List*>(list)->size(); },
                                     .first = +[](const void* list) -> const void* { return static_cast<const List*>(list)->data(); },
                                     .distance = sizeof(T),
                                     .clear = +[](void* list) { static_cast<List*>(list)->clear(); },
                                     .reserve = +[](void* list, size_t count) { static_cast<List*>(list)->reserve(count); },
                                     .add = +[](void* list, const void*) -> void* { return &static_cast<List*>(list)->emplace_back(); }};
};

template <class T>
struct ValueTypeOf<OrderedSet<T>> {
    using Set = OrderedSet<T>;
    static constexpr ValueType value{.kind = ValueType::Kind::Set,
                                     .key = +[]() -> const ValueType& { return TypeOf<T>(); },
                                     .size = +[](const void* set) { return static_cast<const Set*>(set)->size(); },
                                     .firstKey = +[](const void* set) -> const void* { return static_cast<const Set*>(set)->data(); },
                                     .distance = sizeof(T),
                                     .clear = +[](void* set) { static_cast<Set*>(set)->clear(); },
                                     .reserve = +[](void* set, size_t count) { static_cast<Set*>(set)->reserve(count); },
                                     .add = +[](void* set, const void* key) -> void* {
                                         static_cast<Set*>(set)->insert(*static_cast<const T*>(key));
                                         return nullptr;
                                     }};
};

template <class K, class V>
struct ValueTypeOf<OrderedMap<K, V>> {
    using Map = OrderedMap<K, V>;
    static constexpr ValueType value{
        .kind = ValueType::Kind::Map,
        .key = +[]() -> const ValueType& { return TypeOf<K>(); },
        .item = +[]() -> const ValueType& { return TypeOf<V>(); },
        .size = +[](const void* map) { return static_cast<const Map*>(map)->size(); },
        .firstKey = +[](const void* map) -> const void* { return &static_cast<const Map*>(map)->data()->first; },
        .first = +[](const void* map) -> const void* { return &static_cast<const Map*>(map)->data()->second; },
        .distance = sizeof(std::pair<K, V>),
        .clear = +[](void* map) { static_cast<Map*>(map)->clear(); },
        .reserve = +[](void* map, size_t count) { static_cast<Map*>(map)->reserve(count); },
        .add = +[](void* map, const void* key) -> void* {
            auto [at, isNew] = static_cast<Map*>(map)->try_emplace(*static_cast<const K*>(key));
            if (!isNew) at.value() = V{};
            return &at.value();
        }};
};

template <class T>
struct ValueTypeOf<std::optional<T>> {
    using Optional = std::optional<T>;
    static constexpr ValueType value{.kind = ValueType::Kind::Optional,
                                     .item = +[]() -> const ValueType& { return TypeOf<T>(); },
                                     .size = +[](const void* value) -> size_t { return static_cast<const Optional*>(value)->has_value(); },
                                     .first = +[](const void* value) -> const void* { return &**static_cast<const Optional*>(value); },
                                     .clear = +[](void* value) { static_cast<Optional*>(value)->reset(); },
                                     .add = +[](void* value, const void*) -> void* { return &static_cast<Optional*>(value)->emplace(); }};
};

}  // namespace detail

template <class T>
const ValueType& TypeOf() {
    return detail::ValueTypeOf<T>::value;
}

}  // namespace sorvane
