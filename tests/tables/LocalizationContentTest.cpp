// The shipped text resource: every key that the game can ask for, in every language.

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <set>

#include "../Project.h"
#include "foundation/Files.h"
#include "foundation/Log.h"
#include "foundation/Settings.h"
#include "model/AbilityType.h"
#include "model/BattlegroundData.h"
#include "model/BookData.h"
#include "model/CharValueRT.h"
#include "model/CharValues.h"
#include "model/CombatStat.h"
#include "model/CombatStyle.h"
#include "model/CompanyData.h"
#include "model/DamageType.h"
#include "model/ExpenseData.h"
#include "model/Faction.h"
#include "model/GameEventType.h"
#include "model/GuideTypeEnum.h"
#include "model/InnerStrengthData.h"
#include "model/MailTag.h"
#include "model/MatrixEffect.h"
#include "model/NetworkItem.h"
#include "model/PCRStatusEnum.h"
#include "model/RegionType.h"
#include "model/RequirementType.h"
#include "model/ShopLimitPeriod.h"
#include "model/Talent.h"
#include "model/TournamentData.h"
#include "model/WorkHardAction.h"
#include "tables/GameText.h"
#include "tables/Localization.h"

namespace sorvane {

namespace {

// The capture writes into log and texts takes settings, so both stand below what they use. With
// capture above texts, whatever texts logs from its construction on lands in log. The capture
// holds a pointer to this object, so a Shipped must stay where it was built.
struct Shipped {
    Settings settings;
    std::vector<std::string> log;
    LogCapture capture{[this](LogLevel, std::string_view line) { log.emplace_back(line); }};
    Localization texts{Localization::ResourcesIn(InProject("content/text")), settings};
};

template <class E>
void AddNames(std::set<std::string>& keys, std::string (*name)(E)) {
    for (E value : ValuesOf<E>()) keys.insert(name(value));
    // A number meant to match no value makes the function use its fallback, so the key of the
    // fallback is collected too.
    keys.insert(name(E{-12345}));
}

template <class E>
void AddNames(std::set<std::string>& keys, std::string (*name)(E, bool localize)) {
    for (E value : ValuesOf<E>()) keys.insert(name(value, true));
    keys.insert(name(E{-12345}, true));
}

// With a table that holds nothing, a name is the key it was looked up by.
std::set<std::string> KeysOfNames() {
    Settings settings;
    // The loader answers every resource name with a title row alone, so no key is ever found.
    // MakeCurrent must come before the first name is asked for, because the functions below take
    // no Localization and depend on the current one.
    Localization texts([](const std::string&) { return "key,EN\n"; }, settings);
    texts.MakeCurrent();
    LogCapture capture([](LogLevel, std::string_view) {});
    std::set<std::string> keys;
    using namespace GameText;
    AddNames(keys, GetCombatStat);
    AddNames(keys, GetCharValueRT);
    AddNames(keys, GetRequirementType);
    AddNames(keys, GetCombatStyle);
    AddNames(keys, GetInnerStrengthType1);
    AddNames(keys, GetDamageType);
    AddNames(keys, GetMatrixEffect);
    AddNames(keys, TournamentPrereqType);
    AddNames(keys, GetMailTag);
    AddNames(keys, GetShopLimitPeriod);
    AddNames(keys, ItemUsageType);
    AddNames(keys, GetWorkActionType);
    AddNames(keys, GetBookTypeName);
    AddNames(keys, GetIndustryType);
    AddNames(keys, GetCompanyScale);
    AddNames(keys, GetCompanyCompetitiveness);
    AddNames(keys, GetFieldGuideType);
    AddNames(keys, GetGameStat);
    AddNames(keys, GetCharValue);
    AddNames(keys, GetTalentType2);
    AddNames(keys, GetGameEventType);
    AddNames(keys, GetRegionType);
    AddNames(keys, GetNetworkItemType);
    for (Faction faction : ValuesOf<Faction>()) keys.insert(GetFactionName(static_cast<int>(faction)));
    for (ExpenseType type : ValuesOf<ExpenseType>()) keys.insert(GetExpenseName(static_cast<int>(type)));
    for (ArenaEffectType type : ValuesOf<ArenaEffectType>()) keys.insert(GetBattleGroundEffect(0, {type}));
    // Both ends count: ranks 0 to 22 here, and the rates 0, 20, 40, 60, 80 and 100 below.
    for (int rank = 0; rank <= 22; ++rank) keys.insert(GetAdventureTitle(rank));
    for (int rate = 0; rate <= 100; rate += 20) keys.insert(GetEncounterRateText(rate));
    for (int target : {1, 2}) keys.insert(BattleTarget(target));
    // Names with something around them.
    std::erase_if(keys,
                  [](const std::string& key) { return key.starts_with("RegionType_Default") || key.starts_with("ExpenseType_Default["); });
    // Comes after the removal above, which drops whatever begins with RegionType_Default, the bare
    // key included. Inserted earlier, that key would be lost again.
    for (const char* key :
         {"RegionType_Default", "ExpenseType_Default", "PCRStatusEnum_None", "PCRStatusEnum_FailEnd", "PCRStatusEnum_FinishEnding",
          "ArenaEffectType_AllCombatStyle", "ArenaEffectRequirementType_CombatStyle", "ArenaEffectRequirementType_InnerStrengthType1",
          "ArenaEffectRequirementType_Unknown", "UnKnownCharacter", "UnknownItem"})
        keys.insert(key);
    // The table of abilities names their descriptions so.
    for (AbilityType ability : ValuesOf<AbilityType>())
        if (ability >= AbilityType::Smartness && ability <= AbilityType::JobHopper) keys.insert("AbilityInfo_" + Name(ability));
    // Built-in words are no keys.
    std::erase_if(keys, [](const std::string& key) {
        // The test for an empty key comes first, since front() needs a character. A first byte of
        // 0x80 or more belongs to a character outside ASCII, so a built-in Chinese word goes out
        // here. Without the cast, a signed char would be negative and never reach 0x80.
        return key.empty() || key == "null" || key == "Err" || key == "###" || key == "Key" ||
               static_cast<unsigned char>(key.front()) >= 0x80;
    });
    return keys;
}

// The texts in quotes inside a call that begins at the given place.
void AddQuoted(std::set<std::string>& keys, std::string_view text, size_t at) {
    // The place given has to be the opening bracket: it lifts depth to 1, and the scan ends where
    // depth is back at 0. In Get("A", F("B")) + "C" the depth goes 1, 2, 1, 0, so A and B are
    // taken and C is not reached.
    for (int depth = 0; at < text.size(); ++at) {
        if (text[at] == '"') {
            size_t end = text.find('"', at + 1);
            std::string key(text.substr(at + 1, end - at - 1));
            // The beginning and the end of a key that is put together belong to a family. An empty text is a value.
            if (!key.empty() && !key.ends_with('_') && !key.starts_with('_')) keys.insert(std::move(key));
            // Jumps to the closing quote, so brackets inside a text do not change depth.
            at = end;
        }
        depth += (text[at] == '(') - (text[at] == ')');
        if (depth == 0) return;
    }
}

// The keys that sources name where they look one up. The files of GameText look up whole families.
std::set<std::string> KeysInSources() {
    std::set<std::string> keys;
    for (const auto& file : std::filesystem::recursive_directory_iterator(InProject("src"))) {
        if (file.path().extension() != ".cpp" || file.path().filename().string().starts_with("GameText")) continue;
        const std::string text = *ReadFile(file.path());
        // Moves from the start of the name to its bracket, 17 characters on for Get. AddQuoted
        // gets a copy of that place, so the search goes on just inside the bracket and also finds
        // a call nested in the arguments.
        for (std::string_view call : {"Localization::Get(", "Localization::Format("})
            for (size_t at = 0; (at = text.find(call, at)) != std::string::npos;) AddQuoted(keys, text, at += call.size() - 1);
    }
    return keys;
}

std::set<std::string> KeysInLayouts() {
    // The blank in front keeps attributes that merely end in key, such as hotkey, from matching.
    constexpr std::string_view attribute = " key=\"";
    std::set<std::string> keys;
    for (const auto& file : std::filesystem::recursive_directory_iterator(InProject("content/layouts"))) {
        if (file.path().extension() != ".xml") continue;
        const std::string text = *ReadFile(file.path());
        for (size_t at = 0; (at = text.find(attribute, at)) != std::string::npos;) {
            at += attribute.size();
            keys.insert(text.substr(at, text.find('"', at) - at));
        }
    }
    keys.erase("...");  // a comment shows how a tab is written
    return keys;
}

// The values that a text takes: "$1$" and "{0}", or a form for them as "{0:day|days}".
std::set<std::string> Places(std::string_view text) {
    // A set drops order and repeats, so a translation may move a value or name it twice. Forms are
    // cut to their number: "{0} {0:day|days}" gives just {0}. Only places of one digit are seen.
    std::set<std::string> places;
    // The bound keeps the look two characters ahead inside the text; a text shorter than three
    // characters runs no round.
    for (size_t i = 0; i + 2 < text.size(); ++i) {
        const char close = text[i] == '$' ? '$' : '}';
        if ((text[i] == '$' || text[i] == '{') && std::isdigit(static_cast<unsigned char>(text[i + 1])) &&
            (text[i + 2] == close || text[i + 2] == ':'))
            places.insert({text[i], text[i + 1], close});
    }
    return places;
}

}  // namespace

TEST(LocalizationContent, HasEveryKey) {
    std::set<std::string> keys = KeysOfNames();
    // Without this, a collection that came back nearly empty would let the test pass with little
    // checked.
    ASSERT_GT(keys.size(), 200u);
    keys.merge(KeysInSources());
    keys.merge(KeysInLayouts());
    for (LocalizationKeys key : ValuesOf<LocalizationKeys>())
        if (key != LocalizationKeys::None) keys.insert(Name(key));
    // The names of these two values are not the keys they are looked up by; the line after the
    // loop adds those keys instead.
    for (SystemText text : ValuesOf<SystemText>())
        if (text != SystemText::Stat_StarMana && text != SystemText::Performance) keys.insert(Name(text));
    keys.insert({"Stat_StartMana", "PerformanceLog"});
    Shipped shipped;
    for (const std::string& key : keys) EXPECT_TRUE(shipped.texts.Has(key)) << "no text for \"" << key << '"';
}

TEST(LocalizationContent, IsCompleteInEveryLanguage) {
    Shipped shipped;
    const Localization::Table& table = shipped.texts.GetDictionary();
    // The order counts: the first language is the one whose text fills an empty cell of another.
    EXPECT_EQ(shipped.texts.KnownLanguages(), (std::vector<std::string>{"ZH", "CN", "EN"}));
    // The message is built only when the check fails, so front() is not called on an empty log.
    EXPECT_TRUE(shipped.log.empty()) << shipped.log.front();
    ASSERT_FALSE(table.empty());
    for (const auto& [key, texts] : table)
        for (const std::string& text : texts) {
            EXPECT_FALSE(text.empty()) << key;
            EXPECT_EQ(Places(text), Places(texts.front())) << key << ": the languages have different places for values";
        }
}

// Server errors must show their codes in every language.
TEST(LocalizationContent, KeepsThePlacesThatCodeFills) {
    // Comparing the languages with each other would not notice a place that all of them lost, so
    // the expected places are written down here. Text gives back the key itself when it has no
    // entry, and these keys hold no places, so a missing key fails too.
    const struct {
        const char* key;
        std::set<std::string> places;
    } cases[] = {
        {"Error_APIError", {"$1$"}},
        {"Error_APIFunc", {"$1$"}},
        {"Error_APIFuncError", {"$1$", "$2$"}},
        {"ArenaEffectType_AttackBaseMod", {"$1$", "$2$", "$3$"}},
        {" ArenaEffectType_CombatStyleAccuracyMod", {"$1$", "$2$", "$3$"}},
        {"StatusEffect_Gain", {"$1$"}},
        {"StatusEffect_Loss", {"$1$"}},
        {"NewSkillAcquisition", {"$1$"}},
        {"Home_MultiPurposeSkillUp", {"$1$"}},
        {"NewFieldGuildUnlock", {"$1$"}},
        {"CharStar", {"{0}"}},
    };
    Shipped shipped;
    for (const auto& c : cases) EXPECT_EQ(Places(shipped.texts.Text(c.key)), c.places) << c.key;
}

}  // namespace sorvane
