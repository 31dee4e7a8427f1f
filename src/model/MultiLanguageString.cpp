/*
 * Keeps one text in several languages, indexed by the number of the LanguageE. Reading falls back
 * to the first entry when a language has none or an empty one, while writing grows the list as
 * needed. The language for reading without an argument is shared by all texts.
 */
#include "model/MultiLanguageString.h"

#include <algorithm>
#include <atomic>

namespace sorvane {

namespace {

// Atomic, so the language can be switched while another thread reads a text.
std::atomic<LanguageE> current = LanguageE::ZH;

}  // namespace

const RecordInfo& RecordOf(const MultiLanguageString*) {
    using R = MultiLanguageString;
    static const RecordInfo info = Record<R>("MultiLanguageString", {{"0", &R::Values}});
    return info;
}

void MultiLanguageString::SetLanuage(LanguageE language) { current = language; }

std::string MultiLanguageString::GetString() const { return GetString(current); }

std::string MultiLanguageString::GetString(LanguageE language) const {
    const std::string* own = GetStringSource(language);
    // An empty entry counts as missing, since growing the list leaves blanks in languages that
    // were never set.
    if (own && !own->empty()) return *own;
    return Values.empty() ? std::string() : Values.front();
}

const std::string* MultiLanguageString::GetStringSource(LanguageE language) const {
    size_t index = static_cast<size_t>(language);
    return index < Values.size() ? &Values[index] : nullptr;
}

void MultiLanguageString::SetString(LanguageE language, std::string value) {
    // Setting EN, index 2, on an empty text makes three entries, the first two blank.
    ResizeArray(static_cast<size_t>(language) + 1);
    Values[static_cast<size_t>(language)] = std::move(value);
}

void MultiLanguageString::SetString(const std::vector<std::string>& input) {
    // Grows but never shrinks, so entries beyond the input keep their text.
    ResizeArray(input.size());
    std::copy(input.begin(), input.end(), Values.begin());
}

void MultiLanguageString::ResizeArray(size_t length) {
    if (Values.size() < length) Values.resize(length);
}

void MultiLanguageString::AddString(const std::string& input) {
    for (std::string& value : Values) value += input;
}

void MultiLanguageString::AddString(const MultiLanguageString& other) {
    if (other.Values.empty()) return;
    ResizeArray(other.Values.size());
    for (size_t i = 0; i < Values.size(); ++i)
        if (other.Values.size() == 1)
            Values[i] += other.Values[0];
        else if (i < other.Values.size())
            Values[i] += other.Values[i];
}

void MultiLanguageString::CombineString(const std::string& separator, const std::string& input) {
    for (std::string& value : Values) value += separator + input;
}

void MultiLanguageString::CombineString(const std::string& separator, const MultiLanguageString& input) {
    if (input.Values.empty()) return;
    for (size_t i = 0; i < Values.size(); ++i) {
        // GetString supplies the input's first text for languages it lacks. An entry that is still
        // empty takes the added text without a separator in front.
        std::string added = input.GetString(static_cast<LanguageE>(i));
        Values[i] = Values[i].empty() ? added : Values[i] + separator + added;
    }
}

}  // namespace sorvane
