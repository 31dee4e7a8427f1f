#pragma once

#include <algorithm>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "foundation/NumberText.h"
#include "foundation/Record.h"
#include "foundation/StringExtension.h"

// Small operations on lists and maps.

namespace sorvane::ListExtension {

// ---- maps ----

template <class Map>
bool TryDelete(Map& map, const typename Map::key_type& key) {
    return map.erase(key) > 0;
}
template <class Map>
typename Map::mapped_type GetValue(const Map& map, const typename Map::key_type& key, typename Map::mapped_type defaultValue = {}) {
    auto at = map.find(key);
    return at == map.end() ? defaultValue : at->second;
}
template <class Map>
void SetValue(Map& map, const typename Map::key_type& key, typename Map::mapped_type val) {
    map[key] = std::move(val);
}
template <class Map>
void PlusValue(Map& map, const typename Map::key_type& key, int val) {
    map[key] += val;
}
template <class Map>
std::vector<typename Map::key_type> Keys(const Map& map) {
    std::vector<typename Map::key_type> keys;
    for (const auto& entry : map) keys.push_back(entry.first);
    return keys;
}
template <class Map>
std::vector<typename Map::mapped_type> Values(const Map& map) {
    std::vector<typename Map::mapped_type> values;
    for (const auto& entry : map) values.push_back(entry.second);
    return values;
}

// ---- lists ----

template <class T>
std::vector<T> Clone(const std::vector<T>& listToClone) {
    return listToClone;
}
template <class T>
T GetValue(const std::vector<T>& list, int index, T defaultValue) {
    return index >= 0 && static_cast<size_t>(index) < list.size() ? list[index] : defaultValue;
}
// At most `length` elements from `start` on; none beyond the end.
template <class T>
std::vector<T> SubArray(const std::vector<T>& list, int start, int length = INT32_MAX) {
    size_t from = std::min<size_t>(std::max(start, 0), list.size());
    size_t count = std::min<size_t>(std::max(length, 0), list.size() - from);
    return {list.begin() + from, list.begin() + from + count};
}
template <class T>
void RemoveNull(std::vector<T>& list) {
    std::erase_if(list, [](const T& element) { return !element; });
}
// Into random order. Any generator with Next(min, max) will do, seeded or not.
template <class T, class Random>
void Shuffle(std::vector<T>& list, Random& random) {
    for (int i = 0, count = static_cast<int>(list.size()); i < count; ++i) {
        int other = random.Next(i, count);
        std::swap(list[i], list[other]);
    }
}
// Takes a random element out of the list; none from an empty one, without a draw.
template <class T, class Random>
std::optional<T> RandomSelection(std::vector<T>& input, Random& random) {
    if (input.empty()) return std::nullopt;
    int index = random.Next(0, static_cast<int>(input.size()));
    std::optional<T> selected = std::move(input[index]);
    input.erase(input.begin() + index);
    return selected;
}
// The first comparison that is not 0 decides; above 0 means that the left element goes last.
template <class T>
void SmartSort(std::vector<T>& list, bool reverse, const std::vector<std::function<int(const T&, const T&)>>& comparisons) {
    std::stable_sort(list.begin(), list.end(), [&](const T& left, const T& right) {
        for (const auto& compare : comparisons)
            if (int order = compare(left, right)) return reverse ? order > 0 : order < 0;
        return false;
    });
}

// Equality and hash of whole numbers as keys.
struct IntComparer {
    static bool Equals(int x, int y) { return x == y; }
    static int GetHashCode(int x) { return x; }
};

// ---- joined into one text, for diagnostic lines ----

template <class T>
std::string ElementText(const T& element) {
    if constexpr (std::is_convertible_v<const T&, std::string_view>)
        return std::string(std::string_view(element));
    else if constexpr (NamedEnum<T>)
        return Name(element);
    else if constexpr (std::is_same_v<T, bool>)
        return element ? "True" : "False";
    else
        return ToText(element);
}
template <class T>
std::string ToCSV(const std::vector<T>& list, std::string_view separator) {
    std::string text;
    for (size_t i = 0; i < list.size(); ++i) {
        if (i > 0) text += separator;
        text += ElementText(list[i]);
    }
    return text;
}
// One line for each row.
template <class T>
std::string ToCSV(const std::vector<std::vector<T>>& rows, std::string_view separator) {
    std::string text;
    for (const std::vector<T>& row : rows) text += ToCSV(row, separator) + "\n";
    return text;
}
// "(key,value)" for each entry.
template <class K, class V>
std::string ToCSV(const OrderedMap<K, V>& list, std::string_view separator) {
    std::vector<std::string> entries;
    for (const auto& [key, value] : list) entries.push_back("(" + ElementText(key) + "," + ElementText(value) + ")");
    return ToCSV(entries, separator);
}
// Elements that are lists themselves become one line each, with "," between their elements; a text counts as
// the list of its characters.
std::string ToNestedCSV(const std::vector<std::string>& list);
template <class T>
std::string ToNestedCSV(const std::vector<std::vector<T>>& list) {
    return ToCSV(list, ",");
}
// Every element filled into "{0}" of the format.
template <class T>
std::string ToCSVwithFormat(const std::vector<T>& list, const std::string& format, std::string_view separator) {
    std::vector<std::string> texts;
    for (const T& element : list) texts.push_back(StringExtension::Interpolate(format, {ElementText(element)}));
    return ToCSV(texts, separator);
}
// The members of a record, each followed by the separator; "nil" where one is absent.
std::string ToCSVByReflection(const void* record, const RecordInfo& info, std::string_view separator);
template <IsRecord R>
std::string ToCSVByReflection(const R& record, std::string_view separator) {
    return ToCSVByReflection(&record, RecordOf(&record), separator);
}

}  // namespace sorvane::ListExtension
