#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "foundation/OrderedMap.h"
#include "tables/LocalizationKeys.h"
#include "tables/SystemText.h"

namespace sorvane {

class Settings;

// The texts of the game by key, one for each language. They are read from the shipped text resource
// "Localization" at the first look-up. The client makes one object current; all code that shows text
// asks it through the static Get. Used from the main thread.
class Localization {
public:
    // Gives the bytes of a shipped text resource by its name, or none when there is no such resource.
    using Loader = std::function<std::optional<std::string>(const std::string& name)>;
    using Dictionary = OrderedMap<std::string, std::string>;
    // One text for each known language under every key.
    using Table = OrderedMap<std::string, std::vector<std::string>>;

    // The resources that ship in a folder. Any other name gives none, whatever lies there.
    static Loader ResourcesIn(std::string folder);

    // The language that was chosen last is kept in the settings under "Language".
    Localization(Loader loadFunction, Settings& settings) : loadFunction_(std::move(loadFunction)), settings_(settings) {}
    ~Localization();
    Localization(const Localization&) = delete;

    void MakeCurrent() { current_ = this; }
    static Localization* Current() { return current_; }

    // The text of a key in the current language, or the key itself where no text has it. Without a
    // current object, or without any texts, there is nothing to show: the empty text.
    static std::string Get(std::string_view key);
    static std::string Get(LocalizationKeys key) { return Get(Name(key)); }
    static std::string Get(SystemText text);
    // The text of a key with "{0}", "{1}" ... replaced by the arguments; "{{" stands for "{". A text that
    // asks for an argument that is not there gives the key.
    static std::string Format(std::string_view key, const std::vector<std::string>& arguments);
    // The same for a template from elsewhere; none when it is malformed or asks for too much.
    static std::optional<std::string> Compose(std::string_view text, const std::vector<std::string>& arguments);
    // What a text says for a number: "day|days" gives "day" for 1 and "days" for all others. Of more forms the
    // number picks its own, as a month its name. Texts write it behind the place: "{0} {0:day|days}", "$1$ $1:day|days$".
    static std::string_view FormFor(std::string_view number, std::string_view forms);

    std::string Text(std::string_view key);
    bool Has(std::string_view key);
    // The same without regard to a language; a form of the key for phones (key + " Mobile") counts too.
    bool Exists(std::string_view key);

    // Languages go by the names of the table's columns: "ZH", "CN", "EN".
    const std::string& Language();
    // Nothing happens when the language is current already. False when it has no texts; those on screen stay.
    bool SetLanguage(const std::string& language);
    const std::vector<std::string>& KnownLanguages();
    bool HasLanguage(std::string_view language) const;

    // Whoever shows texts is told after every change of them, in the order in which they were added.
    // The returned number removes the listener again.
    int AddListener(std::function<void()> listener);
    void RemoveListener(int id);

    // Reads the resource again: its texts replace those of the same key, other texts stay.
    bool Reload();
    // Reads the resource unless that was done before. Where it is missing or has no language, the
    // resource named after the language serves alone.
    bool LoadDictionary(const std::string& language, bool merge);
    bool LoadCSV(std::string bytes, bool merge);
    // Makes a language current. False when no text is in it; what was loaded stays.
    bool LoadAndSelect(const std::string& language);
    bool SelectLanguage(const std::string& language);

    const Table& GetDictionary();
    // Puts the texts of a single language in the place of all others.
    void Set(const std::string& language, Dictionary texts);
    // One text, in a language that may be new.
    void Set(const std::string& language, const std::string& key, const std::string& text);
    // The text of a key that the table lacks.
    void Set(const std::string& key, const std::string& text) { singleLanguage_[key] = text; }
    // A text that stands above the table's until it is replaced by an empty one.
    void ReplaceKey(const std::string& key, const std::string& text);
    void ClearReplacements() { replacements_.clear(); }

private:
    void LoadOnce();
    std::optional<size_t> ColumnOf(std::string_view language) const;
    void AddLanguage(const std::string& language);
    void TellListeners();

    static Localization* current_;

    Loader loadFunction_;
    Settings& settings_;
    bool isLoaded_ = false;
    std::vector<std::string> languages_;
    Table table_;
    Dictionary singleLanguage_, replacements_;
    // None until it is looked up among the languages.
    std::optional<size_t> column_;
    std::string language_;
    std::vector<std::pair<int, std::function<void()>>> listeners_;
    int lastListener_ = 0;
};

}  // namespace sorvane
