/*
 * Turns structs into JSON and back through lists of their members, and pins down which texts are
 * accepted. A struct joins in by a RecordOf overload that returns its RecordInfo, and ToJson and
 * FromJson work from that list. Options on a Member decide when it is left out, under which other
 * keys it is read and in what text form it travels. Malformed input throws JsonError, whereas an
 * empty text gives no record. Enumerations made with SORVANE_ENUM supply names as well as numbers.
 */
#include <gtest/gtest.h>

#include "foundation/Json.h"

namespace sorvane {

// Blue follows Red and so becomes 4, the same value as AlsoBlue. Both names can be parsed, but 4
// is written with the first of them.
SORVANE_ENUM(Colour, None = 0, Red = 3, Blue, AlsoBlue = 4, Green = -2)

struct Inner {
    int Id = 7;
    float Weight = 0;

    bool operator==(const Inner&) const = default;
};
// The pointer only selects the overload and is not read. The static is built at the first call, so
// the returned reference stays valid.
const RecordInfo& RecordOf(const Inner*) {
    using R = Inner;
    static const RecordInfo info = Record<R>("Inner", {{"I", &R::Id}, {"W", &R::Weight}});
    return info;
}

struct Outer {
    std::string Name = "unnamed";
    std::optional<std::vector<int>> Ids;
    // The type is qualified because the struct also has a member called Colour, which hides it
    // inside the struct.
    OrderedMap<sorvane::Colour, std::vector<int>> ByColour;
    OrderedMap<int, Inner> Inners;
    sorvane::Colour Colour = sorvane::Colour::Red;
    int Hidden = 5;
    int Old = 0;
    DateTime Made;
    int Readings = 0;

    // Computed from Old, so it can be written but has nothing to be read into.
    int Twice() const { return 2 * Old; }
};
// The order of this list is the order in the JSON. Or adds keys that are accepted when reading,
// while writing uses "O". The function at the end runs on a record that has been read; Readings
// itself is not listed, so it counts those runs.
const RecordInfo& RecordOf(const Outer*) {
    using R = Outer;
    static const RecordInfo info = Record<R>(
        "Outer",
        {
            {"Name", &R::Name},
            Member("Ids", &R::Ids).SkipAbsent(),
            Member("ByColour", &R::ByColour).KeysByName().SkipEmpty(),
            Member("Inners", &R::Inners).SkipEmpty(),
            {"C", &R::Colour},
            Member("Hidden", &R::Hidden).NotInJson(),
            Member("O", &R::Old).Or("Old", "_Old").SkipEmpty(),
            Member("Made", &R::Made).SkipEmpty(),
            Member("Twice", &R::Twice).SkipEmpty(),
        },
        +[](R& r) { ++r.Readings; });
    return info;
}

TEST(Record, WritesMembersInOrderAndLeavesOutWhatTheListSays) {
    Outer record;
    // C has no skip option and is written with its number, while the empty, absent or zero members
    // with one are left out.
    EXPECT_EQ(ToJson(record), R"({"Name":"unnamed","C":3})");
    // A list that is present but empty is still written, since SkipAbsent leaves out only a
    // missing one.
    record.Ids.emplace();
    record.ByColour[Colour::Blue] = {2, 1};
    // 99 has no name, so KeysByName falls back to the number as the key.
    record.ByColour[static_cast<Colour>(99)] = {};
    record.Inners[12].Weight = 100000000.f;
    record.Inners[-3].Weight = 0.1f;
    record.Old = 4;
    record.Name = "a\"\\\n#$\x01";
    // A tick is 100 nanoseconds, so 1200 ticks are 0.00012 seconds, and the text drops the zeros
    // after that.
    record.Made = DateTime::FromCivil(2026, 2, 28, 4, 5, 6, DateTimeKind::Utc) + TimeSpan{1200};
    EXPECT_EQ(ToJson(record, {.ForWire = true}),
              R"({"Name":"a\"\\\n\u0023\u0024\u0001","Ids":[],"ByColour":{"Blue":[2,1],"99":[]},)"
              R"("Inners":{"12":{"I":7,"W":100000000.0},"-3":{"I":7,"W":0.1}},"C":3,"O":4,"Made":"2026-02-28T04:05:06.00012Z","Twice":8})");
    std::optional<Outer> copy = FromJson<Outer>(ToJson(record, {.AllMembers = true}), {.AllMembers = true});
    ASSERT_TRUE(copy);
    // Outer has no comparison of its own, so the two records are compared through their full JSON.
    EXPECT_EQ(ToJson(*copy, {.AllMembers = true}), ToJson(record, {.AllMembers = true}));
    EXPECT_EQ(copy->Readings, 1);
}

struct Marks {
    // The default differs from zero on purpose of the check below: a zero that SkipEmpty leaves
    // out comes back as 99 unless AllMembers is set on both sides.
    int Limit = 99;
    OrderedSet<int> Seen;
    std::string Note;
};
const RecordInfo& RecordOf(const Marks*) {
    using R = Marks;
    static const RecordInfo info = Record<R>("Marks", {Member("L", &R::Limit).SkipEmpty(), {"S", &R::Seen}, {"N", &R::Note}});
    return info;
}

TEST(Record, ACopyKeepsValuesThatTravellingJsonLeavesOut) {
    Marks marks;
    marks.Limit = 0;
    EXPECT_EQ(FromJson<Marks>(ToJson(marks))->Limit, 99);
    EXPECT_EQ(FromJson<Marks>(ToJson(marks, {.AllMembers = true}), {.AllMembers = true})->Limit, 0);
}

TEST(Record, KeepsTheOrderOfSets) {
    Marks marks;
    marks.Seen = {30, 1, 20};
    EXPECT_EQ(ToJson(marks.Seen), "[30,1,20]");
    // The second 30 is dropped and the first keeps its place.
    EXPECT_EQ(FromJson<Marks>(R"({"S":[30,1,30,20]})")->Seen, marks.Seen);
    EXPECT_EQ(FromJson<OrderedSet<std::string>>(R"(["b","a"])"), (OrderedSet<std::string>{"b", "a"}));
    EXPECT_THROW(FromJson<Marks>(R"({"S":["x"]})"), JsonError);
}

// The reader refuses raw malformed bytes, so the writer has to replace them. The lone E9 and the
// FF each become U+FFFD, while the sound three bytes between them survive.
TEST(Record, AMalformedCharacterDoesNotCostTheRecord) {
    Marks marks;
    marks.Limit = 7;
    marks.Note = "caf\xE9 \xE6\x9E\x97\xFF";
    std::optional<Marks> copy = FromJson<Marks>(ToJson(marks));
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->Limit, 7);
    EXPECT_EQ(copy->Note, "caf\uFFFD \u6797\uFFFD");
}

struct Mirrored {
    std::string Word;
};
// The letters in reverse.
const TextForm& Reversed() {
    // Both functions get the member as an untyped pointer and cast it to std::string, so this form
    // fits only members of that type.
    static const TextForm form{
        [](const void* value) {
            const std::string& text = *static_cast<const std::string*>(value);
            return std::string(text.rbegin(), text.rend());
        },
        [](std::optional<std::string_view> text, void* value) {
            // The text is absent when the JSON value is not a string, as with 5 or null; returning
            // false then makes the reader throw.
            if (text) static_cast<std::string*>(value)->assign(text->rbegin(), text->rend());
            return text.has_value();
        },
    };
    return form;
}
const RecordInfo& RecordOf(const Mirrored*) {
    using R = Mirrored;
    static const RecordInfo info = Record<R>("Mirrored", {Member("W", &R::Word).As<Reversed>()});
    return info;
}

TEST(Record, AMemberMayTravelAsATextOfItsOwnForm) {
    EXPECT_EQ(ToJson(Mirrored{"abc"}), R"({"W":"cba"})");
    EXPECT_EQ(FromJson<Mirrored>(R"({"W":"cba"})")->Word, "abc");
    EXPECT_THROW(FromJson<Mirrored>(R"({"W":5})"), JsonError);
    EXPECT_THROW(FromJson<Mirrored>(R"({"W":null})"), JsonError);
}

// Among several keys for one member the last in the text wins. An O nested in an unknown member is
// not taken for the record's own, and a brace inside a string does not end the value.
TEST(Record, ReadsEveryFormThatTravels) {
    const struct {
        const char* name;
        std::string_view text;
        int old;
        size_t inners;
    } cases[] = {
        {"long key", R"({"Old":3})", 3, 0},
        {"underscore key", R"({"_Old":3})", 3, 0},
        {"later key wins", R"({"O":1,"Old":3})", 3, 0},
        {"unknown members", R"({"X":{"O":9},"O":3,"Y":[1,{}]})", 3, 0},
        {"text after the value", R"({"Inners":{"1":{}},"O":3,"Name":"}"} and more {)", 3, 1},
        {"members in any order", R"({"O":3,"Inners":{"1":{},"2":{"W":2}},"Name":"x"})", 3, 2},
        {"null for a number", R"({"O":null,"Ids":null})", 0, 0},
        {"a member that never travels", R"({"Hidden":1,"O":3})", 3, 0},
        {"enumeration by name", R"({"C":"Red","O":3})", 3, 0},
        {"empty key", R"({"O":3,"":9})", 3, 0},
    };
    for (const auto& c : cases) {
        std::optional<Outer> record = FromJson<Outer>(c.text);
        ASSERT_TRUE(record) << c.name;
        EXPECT_EQ(record->Old, c.old) << c.name;
        EXPECT_EQ(record->Inners.size(), c.inners) << c.name;
        EXPECT_EQ(record->Hidden, 5) << c.name;
        EXPECT_EQ(record->Colour, Colour::Red) << c.name;
    }
    EXPECT_FALSE(FromJson<Outer>(""));
}

// 3000000000 is beyond int and 1e39 beyond float; neither is cut down to fit. Map keys must parse
// as their type, so "a" is refused for Inners.
TEST(Record, RefusesMalformedText) {
    for (std::string_view text :
         {"{", "nope", R"({"O":"x"})", R"({"O":1.5})", R"({"O":3000000000})", R"({"Ids":5})", R"({"Inners":{"a":{}}})", R"({"Inners":[1]})",
          R"({"Inners":{"1":{"W":1e39}}})", R"({"C":"Purple"})", R"({"Made":"yesterday"})", "[]", "{\"Name\":\"\xff\"}"})
        EXPECT_THROW(FromJson<Outer>(text), JsonError) << text;
}

// Numbers without a name are kept and written as digits. Parsing minds the case of letters, and
// ValuesOf counts both names of 4, which makes five.
TEST(Enumeration, KnowsItsNamesAndKeepsOtherNumbers) {
    EXPECT_EQ(Name(Colour::Green), "Green");
    EXPECT_EQ(Name(static_cast<Colour>(4)), "Blue");
    EXPECT_EQ(Name(static_cast<Colour>(77)), "77");
    EXPECT_EQ(Parse<Colour>("AlsoBlue"), Colour::Blue);
    EXPECT_EQ(Parse<Colour>("blue"), std::nullopt);
    EXPECT_FALSE(IsDefined(static_cast<Colour>(1)));
    EXPECT_EQ(ValuesOf<Colour>().size(), 5u);
}

}  // namespace sorvane
