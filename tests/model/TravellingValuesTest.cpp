/*
 * Checks the values that have to come out the same after being saved, sent or replayed. It fixes
 * the exact numbers of the seeded random stream, the short text of items, the delimited text of
 * actions, and the JSON keys of sessions and characters. Most tests write a value, read it back
 * and compare, then feed in damaged or older text. The expected strings are the format itself:
 * changing one means that text already written may no longer be read.
 */
#include <gtest/gtest.h>

#include "foundation/Json.h"
#include "foundation/RuleError.h"
#include "model/BattleResult.h"
#include "model/CharDataRaw.h"
#include "model/CharGameSession.h"
#include "model/ClientAction.h"
#include "model/CombatCharData.h"
#include "model/GameRandom.h"
#include "model/MultiLanguageString.h"
#include "model/NetworkItem.h"

namespace sorvane {

TEST(GameRandom, GivesTheSameNumbersEverywhere) {
    const struct {
        int seed;
        int samples[3];
        int draws[8];
    } cases[] = {
        {0, {1559595546, 1755192844, 1649316166}, {72, 81, 76, 55, 20, 55, 90, 44}},
        {1, {534011718, 237820880, 1002897798}, {24, 11, 46, 77, 65, 43, 35, 94}},
        {-1, {534011718, 237820880, 1002897798}, {24, 11, 46, 77, 65, 43, 35, 94}},
        {1234, {857019877, 1923929452, 685483091}, {39, 89, 31, 94, 33, 94, 80, 52}},
        {2000000000, {224431583, 2141996799, 1553033465}, {10, 99, 72, 72, 73, 92, 8, 7}},
        {INT32_MAX, {1559595546, 1755192844, 1649316172}, {72, 81, 76, 55, 20, 55, 90, 44}},
        {INT32_MIN, {1559595546, 1755192844, 1649316172}, {72, 81, 76, 55, 20, 55, 90, 44}},
    };
    for (const auto& c : cases) {
        // Two streams from the same seed, since each draw moves its stream on. A draw scales the
        // sample to the range: 1559595546 of 2147483647 is about 0.726, which gives 72 of 100.
        GameRandom full(c.seed, 0), percent(c.seed, 0);
        for (int sample : c.samples) EXPECT_EQ(full.Next(0, INT32_MAX), sample) << c.seed;
        for (int draw : c.draws) EXPECT_EQ(percent.Next(0, 100), draw) << c.seed;
        // The count is the number of draws that come before, so 7 means the eighth. It is answered
        // from the seed, although this stream has made just three draws.
        EXPECT_EQ(full.GetRandomAtUsedCount(0, 100, 7), c.draws[7]);
        EXPECT_EQ(GameRandom::Create(c.seed, 5).Next(0, 100), c.draws[5]);
        // The copy goes on from the same position but moves by itself. If the two shared their
        // state, the second call would give the following number.
        GameRandom resumed = percent.Clone();
        EXPECT_EQ(resumed.Next(-50, 3000), percent.Next(-50, 3000));
    }
    // A draw over the whole range is its sample, but for the last place.
    EXPECT_NEAR(GameRandom(1234, 0).GetRandomAtUsedCount(0, INT32_MAX, 999), 258776352, 1);
}

TEST(GameRandom, CountsEveryDraw) {
    GameRandom stream(3, 0);
    // An empty range returns its lower bound, and reversed bounds throw. Both still count as a
    // draw, hence 2 below.
    EXPECT_EQ(stream.Next(5, 5), 5);
    EXPECT_THROW(stream.Next(2, 1), RuleError);
    EXPECT_EQ(stream.UsedCount(), 2);
}

// A three-letter code is followed by an amount, or by id~amount.
TEST(NetworkItem, TravelsAsShortText) {
    using enum NetworkItemEnum;
    const struct {
        std::string_view text;
        NetworkItem item;
        std::string_view written;
    } cases[] = {
        {"gld100", {Gold, 0, 100}, "gld100"},
        {"spt0~5", {SectPoint, 0, 5}, "spt0~5"},
        {"gld", {Gold, 0, 0}, "gld0"},
        {"abc5~2", {None, 5, 2}, "non5~2"},
        {"itm5~3~9", {Item, 5, 3}, "itm5~3"},
        {"gld-5", {Gold, 0, -5}, "gld-5"},
        {"gl", {Error, INT32_MIN, 0}, "err-2147483648~0"},
        {"itmx~3", {Error, INT32_MIN, 0}, "err-2147483648~0"},
        {"itm5~", {Error, INT32_MIN, 0}, "err-2147483648~0"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(NetworkItemFactory::ParseItem(c.text), c.item) << c.text;
        EXPECT_EQ(c.item.ToString(), c.written) << c.text;
    }
    // Stamina has no code of its own, so it is written as an error and would not survive the trip.
    EXPECT_EQ((NetworkItem{Stamina, 0, 5}.ToString()), "err0~5");
    // Empty pieces between and after the bars still take a place, which keeps positions intact. A
    // wholly empty text gives no items.
    EXPECT_EQ(NetworkItemFactory::ParseNetworkStringToArray("itm5~3||gld1|").size(), 4u);
    EXPECT_TRUE(NetworkItemFactory::ParseNetworkStringToArray("").empty());
    // A null entry becomes the error item, while an entry that is not text stops the whole list.
    EXPECT_EQ(FromJson<std::vector<NetworkItem>>(R"(["gld1",null])")->back(), NetworkItemFactory::ErrorItem);
    EXPECT_THROW(FromJson<std::vector<NetworkItem>>("[5]"), JsonError);
    int character = 0, star = 0;
    EXPECT_TRUE(NetworkItemFactory::GetCharacterUnlockItemDetail(NetworkItemFactory::GetCharacterUnlockItemID(12, 3), character, star));
    // Packs both outputs into one number, 12 * 10 + 3, to check them together.
    EXPECT_EQ(character * 10 + star, 123);
    EXPECT_FALSE(NetworkItemFactory::GetCharacterUnlockItemDetail(9'000'000, character, star));
}

TEST(ClientAction, TravelsAsText) {
    ClientAction action{ClientActionType::WorkHardResult, ActionAnimClip::WorkHardGS, {}, SceneChangeAction::None, {12}};
    // The fields are type, clip, value updates, scene change and numbers. The two lists are JSON
    // inside the delimited text.
    EXPECT_EQ(action.ToDataString(), "1▼1001▼[]▼0▼[12]");
    action.ValueUpdates = {{CharValues::Cash, 250, {}},
                           {CharValues::Affection, 0, std::vector<int>{3, -2}},
                           {CharValues::ExpenseEntries, 0, std::vector<ValuePair>{{100, 800}}}};
    EXPECT_EQ(ClientAction::ParseDataString(action.ToDataString()), action);
    // Updates use a separator of their own, so they can sit inside an action's text. The trailing
    // mark stands for an absent object.
    EXPECT_EQ(action.ValueUpdates[0].ToDataString(), "301▲250▲");

    const struct {
        std::string_view text;
        // No value means that the action as a whole is refused, as for a missing field, an empty
        // or null list or a type that is not a number. A surplus field is ignored. In the last row
        // one of three updates is dropped and the action is still accepted.
        std::optional<size_t> updates;
    } cases[] = {
        {"1▼0▼[]▼0", std::nullopt},      {"1▼0▼▼0▼[]", std::nullopt}, {"Work▼0▼[]▼0▼[]", std::nullopt},
        {"1▼0▼[]▼0▼null", std::nullopt}, {"1▼0▼[]▼0▼[]▼more", 0},     {"1▼0▼[\"301▲1▲\",\"1001▲3\",\"302▲2\"]▼0▼[]", 2},
    };
    for (const auto& c : cases) {
        std::optional<ClientAction> parsed = ClientAction::ParseDataString(c.text);
        EXPECT_EQ(parsed ? std::optional(parsed->ValueUpdates.size()) : std::nullopt, c.updates) << c.text;
    }
    // Here an empty object is filled in as {-1, 0} when read.
    EXPECT_EQ(ValueUpdate::ParseDataString("914▲0▲")->ObjectValue, (ValueUpdate::Object(std::vector<int>{-1, 0})));
    // Broken JSON in a list throws instead of giving an empty result, so callers have to expect
    // both.
    EXPECT_THROW(ClientAction::ParseDataString("1▼0▼[▼0▼[]"), JsonError);
}

TEST(CharGameSession, ReadsThreeFormsAndWritesOne) {
    CharGameSession session;
    session.CharID = 7;
    session.VersionID = "3-1.0";
    session.AwaitSyncActions.push_back(
        {GameActionType::GameTurnActon, GameDayPhase::OfficeStart, ActionType::WorkHard, {}, {}, 12, 3, -1, -1, 41.25f});
    // The action's two empty lists are left out, while the session's own empty list and zero count
    // are written.
    const std::string written = R"({"I":7,"V":"3-1.0","G":[],"A":[{"T":1,"P":3,"A":1,"D":12,"V1":3,"V2":-1,"V3":-1,"GT":41.25}],"C":0})";
    EXPECT_EQ(ToJson(session), written);
    for (
        std::string_view text :
        {R"({"CharID":7,"VersionID":"3-1.0","AwaitSyncActions":[{"Type":1,"GameDayPhase":3,"ActionType":1,"ElapseDay":12,"Value1":3,"Value2":-1,"Value3":-1,"GameActionTime":41.25}]})",
         R"({"_CharID":7,"_VersionID":"3-1.0","_AwaitSyncActions":[{"_Type":1,"_GameDayPhase":3,"_ActionType":1,"_ElapseDay":12,"_Value1":3,"_Value2":-1,"_Value3":-1,"_GameActionTime":41.25}]})"})
        EXPECT_EQ(ToJson(*FromJson<CharGameSession>(text)), written);
}

TEST(SavedCharacter, HasItsKeysAndDefaults) {
    // An empty object is enough to read a character, so these are the defaults for keys that are
    // missing.
    CharDataRaw raw = *FromJson<CharDataRaw>("{}");
    EXPECT_EQ(raw.StarGrade, -1);
    EXPECT_EQ(raw.SpecialStrike1_ID, -1);
    EXPECT_EQ(raw.RefreshableEventCount, 0);
    raw.ActionSelection[ActionType::Slackoff] = {4, 2};
    raw.InnerStrengths[15001] = 2;
    std::string text = ToJson(raw);
    EXPECT_TRUE(text.starts_with(R"({"1":null,"2":0,)")) << text;
    // Keys of the maps become text: an enumeration by its name, an id by its digits.
    EXPECT_NE(text.find(R"("97":{"Slackoff":[4,2]})"), std::string::npos);
    EXPECT_NE(text.find(R"("81":{"15001":2})"), std::string::npos);
    EXPECT_EQ(text.find("\"28\""), std::string::npos);
    // Writing what was read gives the same text, so no written member is lost or reordered.
    EXPECT_EQ(ToJson(*FromJson<CharDataRaw>(text)), text);

    CombatCharData fighter;
    fighter.IsPlayerChar = true;
    fighter.FoundationTechs[3] = 1;
    // IsPlayerChar is not saved by default and reads back as false. It survives when AllMembers is
    // set for both writing and reading.
    EXPECT_FALSE(FromJson<CombatCharData>(ToJson(fighter))->IsPlayerChar);
    EXPECT_TRUE(FromJson<CombatCharData>(ToJson(fighter, {.AllMembers = true}), {.AllMembers = true})->IsPlayerChar);
    EXPECT_TRUE(ToJson(fighter).ends_with(R"("54":1024.0})"));
}

TEST(MultiLanguageString, FallsBackToTheFirstText) {
    // Texts are stored by the number of their language. CN has an empty one and so gets the first,
    // while no texts at all give an empty string.
    MultiLanguageString text{{"a", "", "c"}};
    EXPECT_EQ(text.GetString(LanguageE::CN), "a");
    EXPECT_EQ(text.GetString(LanguageE::EN), "c");
    EXPECT_EQ(MultiLanguageString{}.GetString(), "");
    MultiLanguageString english;
    english.SetString(LanguageE::EN, "x");
    // Setting EN first pads the list with empty texts up to its place.
    EXPECT_EQ(english.Values, (std::vector<std::string>{"", "", "x"}));
    // Joins language by language. The separator goes in even when the added text is empty, as in
    // "a-", but the place where both are empty stays empty.
    text.CombineString("-", english);
    EXPECT_EQ(text.Values, (std::vector<std::string>{"a-", "", "c-x"}));
    EXPECT_EQ(ToJson(english), R"({"0":["","","x"]})");
}

}  // namespace sorvane
