#pragma once

#include <string>
#include <string_view>

#include "foundation/OrderedMap.h"

namespace sorvane {

// The stored settings of one installation: texts by key, kept in one JSON file that is written at
// every change. Without a path they live in memory only. Used from the main thread.
class Settings {
public:
    explicit Settings(std::string file = {});

    bool Has(const std::string& key) const { return values_.contains(key); }
    std::string GetString(const std::string& key, std::string_view fallback = {}) const;
    int GetInt(const std::string& key, int fallback = 0) const;
    float GetFloat(const std::string& key, float fallback = 0) const;

    void Set(const std::string& key, std::string_view value);
    void Set(const std::string& key, int value);
    void Set(const std::string& key, float value);
    void Remove(const std::string& key);

private:
    void Store() const;

    std::string file_;
    OrderedMap<std::string, std::string> values_;
};

}  // namespace sorvane
