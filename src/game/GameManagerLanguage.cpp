/*
 * Chooses, stores and applies the language of the texts. A stored number is looked up first and
 * the device's language is the fallback. SetLanguage stores the choice and then applies it to the
 * network, the multi-language strings and the texts on screen.
 */
#include <map>

#include "engine/Device.h"
#include "engine/Engine.h"
#include "foundation/DataPathManager.h"
#include "game/DeviceRecords.h"
#include "game/Requests.h"
#include "model/LanguageE.h"
#include "tables/Localization.h"

namespace sorvane {

namespace {

// Of the phone's system, as the game stores them.
const std::map<int, LanguageE> storedLanguages = {{10, LanguageE::EN}, {40, LanguageE::CN}, {41, LanguageE::ZH}};
constexpr const char* kLanguageFile = "language.dat";

std::filesystem::path Folder() { return Network().Paths().persistentDataPath(); }
// 0 stands for no choice: it isn't a key of storedLanguages, so a missing folder or file leads to
// the device's language.
int StoredLanguage() { return Folder().empty() ? 0 : LocalData::LoadData<int>(Folder(), kLanguageFile).value_or(0); }

}  // namespace

LanguageE GameManagerLanguage::GetCurrentLauguage() {
    Localization* texts = Localization::Current();
    // ZH when no texts are loaded or their language has no LanguageE value.
    return (texts ? Parse<LanguageE>(texts->Language()) : std::nullopt).value_or(LanguageE::ZH);
}

LanguageE GameManagerLanguage::LoadLanguageSetting() {
    if (const auto stored = storedLanguages.find(StoredLanguage()); stored != storedLanguages.end()) return stored->second;
    const std::string& device = TheEngine().Device.Language;
    if (!device.starts_with("zh")) return LanguageE::EN;
    // Compared by prefix, so zh-Hans-CN gives CN, while zh-TW and a bare zh give ZH.
    return device.starts_with("zh-CN") || device.starts_with("zh-Hans") || device.starts_with("zh-SG") ? LanguageE::CN : LanguageE::ZH;
}

bool GameManagerLanguage::HasLanguageSettings() { return storedLanguages.contains(StoredLanguage()); }

void GameManagerLanguage::SetLanguage(LanguageE language, bool returnLoginScreen) {
    // The map is searched by value here. A language it lacks is applied but not stored.
    for (const auto& [number, stored] : storedLanguages)
        if (stored == language) Game().Records().Set(kLanguageFile, number);
    ApplyLanguage(language);
    if (returnLoginScreen) Game().ForceReturnLoginScreen();
}

void GameManagerLanguage::ApplyLanguage(LanguageE language) {
    Network().SetLanguage(language);
    MultiLanguageString::SetLanuage(language);
    if (Localization* texts = Localization::Current()) texts->SetLanguage(Name(language));
}

void GameManagerLanguage::ForceReloadLocalization() {
    if (Localization* texts = Localization::Current()) texts->Reload();
}

// Names are the same text in every language.
std::string GameManagerLanguage::LocalizePlayerName(const std::string& input, bool) const { return input; }

}  // namespace sorvane
