/*
 * Looks up the game's texts by key in the current language. Static calls go to the current object,
 * whose Text loads on first use, finds the language's column and searches the replacements, the
 * table and the single-language texts, in that order. Loading fills the table from the CSV
 * resource or, failing that, the single-language texts from the resource named after the language.
 * The language list and the table's rows share one order of columns and must change together.
 * Listeners are told when a language is selected, a single language's texts are set or a reload
 * succeeds.
 */
#include "tables/Localization.h"

#include <algorithm>

#include "foundation/Files.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Settings.h"
#include "model/LanguageE.h"
#include "tables/ByteReader.h"

namespace sorvane {

namespace {

constexpr const char* kSetting = "Language";
constexpr const char* kDefaultLanguage = "English";

const struct {
    std::string_view name, file;
} kResources[] = {{"Localization", "Localization.csv"}, {"ZH", "ZH.txt"}, {"CN", "CN.txt"}, {"EN", "EN.txt"}};

}  // namespace

Localization* Localization::current_ = nullptr;

Localization::Loader Localization::ResourcesIn(std::string folder) {
    // The loader owns its copy of the folder, so it may outlive the caller's string.
    return [folder = std::move(folder)](const std::string& name) -> std::optional<std::string> {
        for (const auto& resource : kResources)
            if (resource.name == name) return ReadFile(std::filesystem::path(folder) / resource.file);
        return std::nullopt;
    };
}

Localization::~Localization() {
    // Only the current object withdraws itself, so destroying an older one does not unhook its
    // successor.
    if (current_ == this) current_ = nullptr;
}

std::string Localization::Get(std::string_view key) { return current_ ? current_->Text(key) : std::string(); }

// For two members the key differs from the member's name; the others are looked up by their name.
std::string Localization::Get(SystemText text) {
    switch (text) {
        case SystemText::Stat_StarMana: return Get("Stat_StartMana");
        case SystemText::Performance: return Get("PerformanceLog");
        default: return Get(Name(text));
    }
}

std::string Localization::Format(std::string_view key, const std::vector<std::string>& arguments) {
    if (std::optional<std::string> text = Compose(Get(key), arguments)) return *text;
    LogError("string.Format(" + std::to_string(arguments.size()) + "): " + std::string(key));
    return std::string(key);
}

// Copies the text and fills the places on the way: "{0} of {1}" with "3" and "5" gives "3 of 5",
// and "{{x}}" gives "{x}". Inserted arguments are not scanned again, so braces inside them stay as
// they are.
std::optional<std::string> Localization::Compose(std::string_view text, const std::vector<std::string>& arguments) {
    std::string out;
    for (size_t at = 0; at < text.size(); ++at) {
        char c = text[at];
        if (c != '{' && c != '}') {
            out += c;
        } else if (at + 1 < text.size() && text[at + 1] == c) {
            // Takes one brace of the pair; the step of the loop then passes the second.
            out += text[at++];
        } else {
            size_t end = text.find('}', at);
            // A single closing brace, or an opening one that is never closed, makes the whole text
            // malformed.
            if (c == '}' || end == std::string_view::npos) return std::nullopt;
            const std::string_view place = text.substr(at + 1, end - at - 1);
            // In "{0:day|days}" the index is "0" and the forms are "day|days". Without a colon,
            // forms is npos and the whole place is the index.
            const size_t forms = place.find(':');
            std::optional<int> index = ParseInt(place.substr(0, forms));
            if (!index || *index < 0 || *index >= static_cast<int>(arguments.size())) return std::nullopt;
            out += forms == place.npos ? arguments[*index] : FormFor(arguments[*index], place.substr(forms + 1));
            at = end;
        }
    }
    return out;
}

// Forms count from 1. For "2", "red|green|blue" gives "green"; "0", "9" or a text that is no
// number matches none and ends at the last form, "blue". The result is a view into forms and must
// not outlive it.
std::string_view Localization::FormFor(std::string_view number, std::string_view forms) {
    const int wanted = ParseInt(number).value_or(0);
    for (int form = 1;; ++form) {
        const size_t end = forms.find('|');
        if (form == wanted || end == forms.npos) return forms.substr(0, end);
        forms.remove_prefix(end + 1);
    }
}

std::string Localization::Text(std::string_view key) {
    if (key.empty()) return {};
    LoadOnce();
    if (languages_.empty()) {
        LogError("No localization data present");
        return {};
    }
    const std::string& language = Language();
    // Language() has to run first, since it may load the texts and set the column itself.
    if (!column_) column_ = ColumnOf(language);
    if (!column_) {
        // Here language refers to language_ itself, so the warning must be written before the next
        // lines overwrite it. The fallback to the first language is not saved to the settings.
        LogWarning("Language not found: " + language);
        column_ = 0;
        language_ = languages_.front();
    }
    std::string name(key);
    if (const std::string* text = Find(replacements_, name)) return *text;
    // An empty cell falls back to the first language. With the columns ZH and EN, a key without an
    // EN text shows the ZH one.
    if (const std::vector<std::string>* texts = Find(table_, name)) return (*texts)[*column_].empty() ? texts->front() : (*texts)[*column_];
    if (const std::string* text = Find(singleLanguage_, name)) return *text;
    return name;
}

bool Localization::Has(std::string_view key) {
    if (key.empty()) return false;
    LoadOnce();
    std::string name(key);
    // A key in the table counts even if its cell for the current language is empty.
    return !languages_.empty() && (replacements_.contains(name) || table_.contains(name) || singleLanguage_.contains(name));
}

bool Localization::Exists(std::string_view key) {
    if (!isLoaded_) SetLanguage(settings_.GetString(kSetting, kDefaultLanguage));
    // Replacements are not consulted here, unlike in Has.
    for (const std::string& name : {std::string(key) + " Mobile", std::string(key)})
        if (table_.contains(name) || singleLanguage_.contains(name)) return true;
    return false;
}

const std::string& Localization::Language() {
    if (language_.empty()) SetLanguage(settings_.GetString(kSetting, kDefaultLanguage));
    return language_;
}

bool Localization::SetLanguage(const std::string& language) {
    if (language == language_ || LoadAndSelect(language)) return true;
    // Without any texts the choice waits for them.
    if (languages_.empty()) language_ = language;
    return false;
}

const std::vector<std::string>& Localization::KnownLanguages() {
    LoadOnce();
    return languages_;
}

bool Localization::HasLanguage(std::string_view language) const { return ColumnOf(language).has_value(); }

int Localization::AddListener(std::function<void()> listener) {
    // Numbers count up from 1 and are not given out again, so an old number cannot remove a newer
    // listener.
    listeners_.emplace_back(++lastListener_, std::move(listener));
    return lastListener_;
}

void Localization::RemoveListener(int id) {
    std::erase_if(listeners_, [&](const auto& listener) { return listener.first == id; });
}

// Those told may remove themselves or others.
void Localization::TellListeners() {
    // The numbers are copied because a listener may change the list while it runs. One added
    // during the round is not told until the next.
    std::vector<int> ids;
    for (const auto& listener : listeners_) ids.push_back(listener.first);
    for (int id : ids) {
        // Looked up afresh each time, so a listener removed by an earlier one is passed over.
        auto at = std::ranges::find(listeners_, id, [](const auto& listener) { return listener.first; });
        if (at == listeners_.end()) continue;
        // The copy keeps the function alive while it runs, even if it removes its own entry.
        std::function<void()> listener = at->second;
        listener();
    }
}

bool Localization::Reload() {
    // With the flag cleared, LoadDictionary asks for the main resource again.
    isLoaded_ = false;
    if (!LoadDictionary(language_, true)) return false;
    TellListeners();
    return true;
}

void Localization::LoadOnce() {
    if (!isLoaded_) LoadDictionary(settings_.GetString(kSetting, kDefaultLanguage), false);
}

bool Localization::LoadDictionary(const std::string& language, bool merge) {
    if (!isLoaded_) {
        // Set before the attempt, so a missing resource is not asked for at each look-up. Only
        // Reload clears it.
        isLoaded_ = true;
        std::optional<std::string> bytes = loadFunction_ ? loadFunction_("Localization") : std::nullopt;
        if (bytes && LoadCSV(std::move(*bytes), merge)) return true;
    }
    // An empty name means the current language. The loader is asked only for names that LanguageE
    // knows.
    const std::string& name = language.empty() ? language_ : language;
    std::optional<std::string> bytes = loadFunction_ && Parse<LanguageE>(name) ? loadFunction_(name) : std::nullopt;
    if (!bytes) return false;
    Set(name, ByteReader(std::move(*bytes)).ReadDictionary());
    return true;
}

bool Localization::LoadCSV(std::string bytes, bool merge) {
    ByteReader reader(std::move(bytes));
    std::optional<std::vector<std::string>> header = reader.ReadCSV();
    // A usable header has the key column and at least one language. Otherwise nothing that was
    // loaded before is touched.
    if (!header || header->size() < 2) return false;
    // Without the key's heading, language i of the header belongs to cell i + 1 of a row.
    header->erase(header->begin());
    // With no language chosen or known there is nothing to merge into, so the load starts afresh.
    merge = merge && !language_.empty() && !languages_.empty();
    if (!merge) {
        table_.clear();
        languages_ = *header;
        if (language_.empty()) language_ = settings_.GetString(kSetting, languages_.front());
        column_ = ColumnOf(language_);
    }
    // For each column of the resource, where its texts go. A name seen again is not read again.
    std::vector<std::optional<size_t>> columns;
    // When merging the header EN, FR into the known ZH, EN, FR is appended as column 2 and columns
    // becomes 1, 2. In a fresh load of ZH, EN, ZH it becomes 0, 1, none.
    for (const std::string& language : *header) {
        if (!HasLanguage(language)) AddLanguage(language);
        columns.push_back(ColumnOf(language));
        // The count includes the entry just added, so more than one means that an earlier heading
        // has claimed the column.
        if (std::ranges::count(columns, columns.back()) > 1) {
            if (!language.empty()) LogWarning("[Localization] Duplicate Language Index Key: <" + language + ">");
            columns.back().reset();
        }
    }
    while (std::optional<std::vector<std::string>> row = reader.ReadCSV()) {
        const std::string& key = row->front();
        if (key.empty() || row->size() < 2) continue;
        // A new key starts with an empty text for every known language, which keeps each row as
        // long as languages_.
        auto [at, isNew] = table_.try_emplace(key, languages_.size());
        if (!isNew && !merge) LogWarning("Localization key '" + key + "' is already present");
        // A cell missing from a short row is written as an empty text. Languages that the resource
        // lacks keep their texts in a merge.
        for (size_t i = 0; i < columns.size(); ++i)
            if (columns[i]) at.value()[*columns[i]] = i + 1 < row->size() ? (*row)[i + 1] : std::string();
    }
    return true;
}

bool Localization::LoadAndSelect(const std::string& language) {
    if (!language.empty()) {
        // After a fallback to a single language the table is still empty, so SelectLanguage below
        // refuses and the last line answers from the single-language texts.
        if (table_.empty() && !LoadDictionary(language, false)) return false;
        if (SelectLanguage(language)) return true;
    } else {
        // An empty name forgets the saved choice.
        settings_.Remove(kSetting);
    }
    return !singleLanguage_.empty();
}

bool Localization::SelectLanguage(const std::string& language) {
    // On failure the column stays unset while language_ is unchanged, so Text looks the old
    // language up again.
    column_ = table_.empty() ? std::nullopt : ColumnOf(language);
    if (!column_) return false;
    singleLanguage_.clear();
    language_ = language;
    settings_.Set(kSetting, language);
    // Told last, so that listeners asking for texts already get the new language.
    TellListeners();
    return true;
}

const Localization::Table& Localization::GetDictionary() {
    LoadOnce();
    return table_;
}

void Localization::Set(const std::string& language, Dictionary texts) {
    table_.clear();
    languages_ = {language};
    // The old index belonged to the previous list of languages.
    column_.reset();
    singleLanguage_ = std::move(texts);
    isLoaded_ = true;
    language_ = language;
    settings_.Set(kSetting, language);
    TellListeners();
}

void Localization::Set(const std::string& language, const std::string& key, const std::string& text) {
    // The language has to be added before the row is made, so that a new row is long enough for
    // its column.
    if (!HasLanguage(language)) AddLanguage(language);
    auto [at, isNew] = table_.try_emplace(key, languages_.size());
    // A new key also gets the text in the first column, which Text falls back to. With ZH and EN
    // known, setting "Hi" for EN fills both.
    if (isNew) at.value().front() = text;
    at.value()[*ColumnOf(language)] = text;
}

void Localization::ReplaceKey(const std::string& key, const std::string& text) {
    if (text.empty())
        replacements_.erase(key);
    else
        replacements_[key] = text;
}

std::optional<size_t> Localization::ColumnOf(std::string_view language) const {
    auto at = std::ranges::find(languages_, language);
    return at == languages_.end() ? std::nullopt : std::optional<size_t>(at - languages_.begin());
}

// The texts of a new language begin as copies of the first one's.
void Localization::AddLanguage(const std::string& language) {
    languages_.push_back(language);
    // Each row grows along with languages_, so a column index stays valid for the whole table.
    for (auto at = table_.begin(); at != table_.end(); ++at) at.value().push_back(std::string(at->second.front()));
}

}  // namespace sorvane
