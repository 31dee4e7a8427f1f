/*
 * Loads a map of texts once at construction, answers lookups from memory and hands the whole map
 * to the file again after a change. Numbers are kept as text: the typed getters parse what
 * GetString returns, and the number forms of Set convert and pass on to the text form, which alone
 * decides whether to write. Standard exceptions from reading or writing end in the log, so after a
 * failed write the memory is ahead of the file.
 */
#include "foundation/Settings.h"

#include <exception>
#include <utility>

#include "foundation/Files.h"
#include "foundation/Json.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"

namespace sorvane {

Settings::Settings(std::string file) : file_(std::move(file)) {
    if (file_.empty()) return;
    try {
        if (auto stored = FromJson<OrderedMap<std::string, std::string>>(ReadFile(file_).value_or(""))) values_ = *stored;
    } catch (const std::exception& error) {
        LogWarning(std::string("stored settings cannot be read and start afresh: ") + error.what());
    }
}

std::string Settings::GetString(const std::string& key, std::string_view fallback) const {
    const std::string* value = Find(values_, key);
    return value ? *value : std::string(fallback);
}

int Settings::GetInt(const std::string& key, int fallback) const { return ParseInt(GetString(key)).value_or(fallback); }
float Settings::GetFloat(const std::string& key, float fallback) const { return ParseFloat(GetString(key)).value_or(fallback); }

void Settings::Set(const std::string& key, std::string_view value) {
    const std::string* old = Find(values_, key);
    // An equal value ends here, before the file is touched.
    if (old && *old == value) return;
    values_[key] = value;
    Store();
}

// The temporary text lives until the inner call returns, so the view into it stays valid.
void Settings::Set(const std::string& key, int value) { Set(key, std::string_view(ToText(value))); }
void Settings::Set(const std::string& key, float value) { Set(key, std::string_view(ToText(value))); }

void Settings::Remove(const std::string& key) {
    if (values_.erase(key) > 0) Store();
}

void Settings::Store() const {
    if (file_.empty()) return;
    try {
        WriteFile(file_, ToJson(values_));
    } catch (const std::exception& error) {
        LogError(std::string("settings cannot be stored: ") + error.what());
    }
}

}  // namespace sorvane
