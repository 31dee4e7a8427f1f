#pragma once

#include <string>
#include <vector>

#include "foundation/Record.h"
#include "model/LanguageE.h"

namespace sorvane {

// A text of the server in several languages, one entry a LanguageE. A language without a text of its
// own shows the first.
struct MultiLanguageString {
    std::vector<std::string> Values;

    // The language that GetString() without an argument answers in; one for the whole client.
    static void SetLanuage(LanguageE language);

    std::string GetString() const;
    std::string GetString(LanguageE language) const;
    // The entry itself, or none when there are fewer.
    const std::string* GetStringSource(LanguageE language) const;

    void SetString(LanguageE language, std::string value);
    void SetString(const std::vector<std::string>& input);
    void SetStringToAllLanguage(std::string value) { Values = {std::move(value)}; }
    void ResizeArray(size_t length);
    // Appends to every entry. Another text with one entry lends it to all.
    void AddString(const std::string& input);
    void AddString(const MultiLanguageString& other);
    void CombineString(const std::string& separator, const std::string& input);
    void CombineString(const std::string& separator, const MultiLanguageString& input);

    bool operator==(const MultiLanguageString&) const = default;
};
const RecordInfo& RecordOf(const MultiLanguageString*);

}  // namespace sorvane
