/*
 * Checks the character, name, status, talent and item parsers, and the splitter that cuts text
 * into cells. Good records are kept as constants and spoilt cell by cell, so a changed result can
 * be traced to one column. Items and talents are read in two ways, straight from text and from a
 * grid that was split beforehand, and the two differ in what they accept and in how they treat
 * effect type 0.
 */
#include <gtest/gtest.h>

#include "TableTesting.h"
#include "model/CharStatus.h"
#include "model/CharTemplate.h"
#include "model/ItemData.h"
#include "model/PlayerNameDB.h"
#include "model/Talent.h"
#include "tables/TextGrid.h"

namespace sorvane {

using Lines = std::vector<std::string>;

// Column 8 says there are three star grades. Columns 7, 9 and 10 carry one value for each grade,
// while the attribute lists in 12 to 16 are deliberately shorter or longer than that.
constexpr std::string_view kTemplate =
    "1,2,,Name,23,M,,1~1~2,3,10~12~15,0~100~300,About,5,6~7,8~9~10,11~12~13~14,15,4,,301,205,,x,,-40,512px,9";

TEST(CharTemplateTable, BuildsOneLevelAGrade) {
    auto characters = CSVReader::ParseCharTemplateCSV(Line(kTemplate) + Line(kTemplate, {{5, "m"}, {20, ""}, {25, ""}}));
    ASSERT_EQ(characters.size(), 2u);
    const CharTemplate& character = characters[0];
    ASSERT_EQ(character.LevelDatas.size(), 3u);
    // Each line is one grade, in the order of the values array below. A short attribute list
    // repeats its last value, so 6~7 gives 6, 7, 7 and a lone 5 serves all three; a long one is
    // cut, so the 14 in 11~12~13~14 is never used.
    const int expected[3][8] = {{0, 10, 5, 6, 8, 11, 15, 1}, {100, 12, 5, 7, 9, 12, 15, 1}, {300, 15, 5, 7, 10, 13, 15, 2}};
    for (int grade = 0; grade < 3; ++grade) {
        const CharTemplate::LevelData& level = character.LevelDatas[grade];
        const int values[] = {level.Cost,     level.TalentMax, level.Strength, level.Constitution,
                              level.Dexerity, level.Insight,   level.Fortune,  level.PropertyID};
        for (int i = 0; i < 8; ++i) EXPECT_EQ(values[i], expected[grade][i]) << grade << " " << i;
    }
    EXPECT_TRUE(character.IsMale);
    EXPECT_FALSE(characters[1].IsMale);
    EXPECT_EQ(character.CombatProficency1, CombatStyle::Blade);
    // A preset cell holds just an id, and the level beside it is 1. Without a readable id, as with
    // the x in column 22, the pair stays at its default.
    EXPECT_EQ(character.UltimatePreset, (ValuePair{205, 1}));
    EXPECT_EQ(character.SStrike2Preset, ValuePair());
    EXPECT_EQ(characters[1].UltimatePreset, ValuePair());
    EXPECT_EQ(character.PortraitOffSetX, -150.f);
    EXPECT_EQ(character.PortraitOffSetY, -40.f);
    EXPECT_EQ(character.PortraitSize, 512.f);
    EXPECT_EQ(characters[1].PortraitSize, 1024.f);
    EXPECT_EQ(character.ShopID, 9);
}

TEST(CharTemplateTable, ChecksItsLists) {
    Dropped dropped;
    // Row 1 loses the x and has two talent limits for three grades. Row 2 has no Fortune value to
    // repeat. Row 3 claims two billion grades and is refused because its lists are shorter, before
    // any level is built. Row 4 ends after column 4, so Gender is the first cell found missing.
    // Each row reports one error only.
    auto characters = CSVReader::ParseCharTemplateCSV(
        Line(kTemplate, {{9, "10~x~15"}}) + Line(kTemplate, {{16, ""}}) + Line(kTemplate, {{8, "2000000000"}}) + Line(kTemplate, {}, 5),
        dropped.Sink);
    EXPECT_TRUE(characters.empty());
    EXPECT_EQ(dropped.LogLines(), (Lines{"Error [1:9] TalentMax : Talent Max count[2] does not match star level count [3]",
                                         "Error [2:16] Fortune : Need at least 1 Fortune value",
                                         "Error [3:7] Property : Talent Max count[3] does not match star level count [2000000000]",
                                         "Error [4:5] Gender : There is no column 5"}));
}

TEST(NameTable, SortsEveryListForItself) {
    const std::string text = "Surname,Male\nLee,a,,,,f\nOuyang\nWu,bb\n";
    PlayerNameDB names = CSVReader::ParseCharacterNameCSV(text, true);
    // Longest names come first, and each column is sorted apart from the others, so entries of one
    // row do not stay together. Blank or absent cells add no name.
    EXPECT_EQ(names.Surnames, (Lines{"Ouyang", "Lee", "Wu"}));
    EXPECT_EQ(names.MaleNames, (Lines{"bb", "a"}));
    EXPECT_EQ(names.FemaleNames_CN, (Lines{"f"}));
    // With false the heading counts as data, and its seven letters put it ahead of Ouyang.
    EXPECT_EQ(CSVReader::ParseCharacterNameCSV(text, false).Surnames.front(), "Surname");
}

TEST(CharStatusTable, ReadsRows) {
    constexpr std::string_view good = "1,2,2,Cold,About,3,99,,5,2 (ExtendDuration),0,9,201,-5,202,,";
    auto statuses = CSVReader::ParseCharStatusCSV(Line(good) + Line(good, {{9, "none"}}) + Line(good, {{8, ""}}));
    ASSERT_EQ(statuses.size(), 2u);
    EXPECT_EQ(statuses[0].Nature, StatusEffectNature::Detrimental);
    EXPECT_EQ(statuses[0].OperationType, CharStatus::Operation::StatLock);
    EXPECT_EQ(statuses[0].TriggerDay, CharStatus::TriggerDays::Everyday);
    EXPECT_EQ(statuses[0].TriggerCount, 0);
    EXPECT_EQ(statuses[0].Stack, CharStatus::StackType::ExtendDuration);
    // The pairs start at column 10. Subject 0 is skipped together with its 9, while subject 202
    // stays and its empty value becomes 0.
    EXPECT_EQ(statuses[0].EffectValues, (std::vector<ValuePair>{{201, -5}, {202, 0}}));
    EXPECT_TRUE(statuses[0].ShowStatusIcon);
    EXPECT_EQ(statuses[1].Stack, CharStatus::StackType::Default);
}

TEST(TalentTable, ReadsEffects) {
    constexpr std::string_view good = "1,2,3: BattleStat,4,Name,5,Effect,Story,2,100,5,,";
    const struct {
        const char* name;
        std::string line;
        std::vector<std::pair<int, int>> effects;
    } kept[] = {
        {"one effect", Line(good), {{100, 5}}},
        {"two effects", Line(good, {{11, "104"}, {12, "2"}}), {{100, 5}, {104, 2}}},
        {"only the second", Line(good, {{9, ""}, {11, "104"}, {12, "2"}}), {{104, 2}}},
        {"type 0 with a word for a value", Line(good, {{9, "0"}, {10, "none"}}), {}},
    };
    for (const auto& c : kept) {
        auto talents = CSVReader::ParseTalentCSV(c.line);
        ASSERT_EQ(talents.size(), 1u) << c.name;
        EXPECT_EQ(talents[0].TalentType1, TalentType1::BattleStat);
        std::vector<std::pair<int, int>> effects;
        for (const TalentEffect& effect : talents[0].Effects) effects.emplace_back(static_cast<int>(effect.Type), effect.Value);
        EXPECT_EQ(effects, c.effects) << c.name;
    }
    // The type needs its leading number, since the word alone is refused. An empty value beside
    // effect type 100 costs the row too, although beside type 0 even a word is ignored.
    EXPECT_TRUE(CSVReader::ParseTalentCSV(Line(good, {{2, "BattleStat"}}) + Line(good, {{10, ""}})).empty());
}

constexpr std::string_view kItem = "7,Sprite 3,2,Name,,99,,100,About,Effect,1000003,50,1011,3~7,";

TEST(ItemTable, SortsEffectsByFamily) {
    // Columns 10 and 12 hold effect types whose number decides the list: 1000003 goes to the
    // account, 1011 to the character and 9000002 to battle. Type 0 in the second copy adds
    // nothing, though a 50 stands beside it. The third copy lacks its maximum count and is
    // refused.
    auto items =
        CSVReader::ParseItemCSV(Line(kItem) + Line(kItem, {{6, "2"}, {10, "0"}, {12, "9000002"}, {13, "1"}}) + Line(kItem, {{5, ""}}));
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(items[0].SpriteID, 3);
    EXPECT_EQ(items[0].Type, ItemData::ItemType::Food);
    EXPECT_EQ(items[0].DiamondPrice, 0);
    EXPECT_EQ(items[0].MaxUsePerChar, -1);
    ASSERT_EQ(items[0].AccountRewards.size(), 1u);
    EXPECT_EQ(items[0].AccountRewards[0].Type, AccountRewardType::Diamonds);
    EXPECT_EQ(items[0].AccountRewards[0].Value, 50);
    EXPECT_EQ(items[0].CharRewards, (std::vector<CharReward>{{GameRewardType::TempStrength, 3, 7}}));
    EXPECT_TRUE(items[0].BattleRewards.empty());
    EXPECT_EQ(items[1].MaxUsePerChar, 2);
    ASSERT_EQ(items[1].BattleRewards.size(), 1u);
    EXPECT_EQ(items[1].BattleRewards[0].Operation, BattleItemType::Revival);
    EXPECT_TRUE(items[1].AccountRewards.empty() && items[1].CharRewards.empty());
}

TEST(ItemTable, ReadsExpiry) {
    using Type = ItemData::ExpirationType;
    // A bare number counts days since acquisition and a date gives a fixed moment. Text that is
    // neither, or a day missing from the calendar such as 30 February, means no expiry, and the
    // item is kept.
    const struct {
        std::string_view cell;
        Type type;
        DateTime moment;
        int days;
    } cases[] = {
        {"", Type::None, {}, 0},
        {"soon", Type::None, {}, 0},
        {"30", Type::DaySinceAcquisition, {}, 30},
        {"2026/1/5", Type::ServerDateTime, DateTime::FromCivil(2026, 1, 5), 0},
        {"2026-01-05 8:30", Type::ServerDateTime, DateTime::FromCivil(2026, 1, 5, 8, 30), 0},
        {"2026/2/30", Type::None, {}, 0},
    };
    for (const auto& c : cases) {
        auto items = CSVReader::ParseItemCSV(Line(kItem, {{14, c.cell}}));
        ASSERT_EQ(items.size(), 1u) << c.cell;
        EXPECT_EQ(items[0].ItemExpirationType, c.type) << c.cell;
        EXPECT_EQ(items[0].ExpireDateTime, c.moment) << c.cell;
        EXPECT_EQ(items[0].ExpirationDay, c.days) << c.cell;
    }
}

TEST(TextGrid, CutsLines) {
    // Cases to mind: a comma at the end adds no cell but a carriage return does; doubled quotes
    // stay doubled; text after a closing quote starts a new cell; an unclosed quote is plain text,
    // so the next comma still splits.
    const struct {
        std::string_view line;
        Lines cells;
    } cases[] = {
        {"a,,\"b,c\",d", {"a", "", "b,c", "d"}}, {"a,", {"a"}},          {"a\r", {"a", ""}},        {"\"\"", {"\"\""}},
        {"\"a\"\"b\",c", {"a\"\"b", "c"}},       {"\"a\"b", {"a", "b"}}, {"\"ab,c", {"\"ab", "c"}}, {"", {}},
    };
    for (const auto& c : cases) EXPECT_EQ(CSVReader::SplitCsvLine(c.line), c.cells) << c.line;
    // Unlike the line splitter, the grid turns a doubled quote into one. The blank line keeps its
    // row, and asking for a cell past the end gives empty text.
    TextGrid grid = CSVReader::SplitCsvGrid("a,\"b\"\"c\"\n\nd");
    ASSERT_EQ(grid.size(), 3u);
    EXPECT_EQ(grid[0].Cells, (Lines{"a", "b\"c"}));
    EXPECT_EQ(grid[1].Text(5), "");
}

TEST(TextGrid, GivesItemsAndTalents) {
    constexpr std::string_view item = "7,3,2,Name,10,99,,100,About,Effect,1000003,50,99999,3,";
    // Copies two and three are refused, for item type 9 and for a span beside an account effect.
    // The fourth is kept, and its type 0 becomes a None reward of 50, which the text parser would
    // leave out.
    auto items = CSVReader::ParseItemGrid(
        CSVReader::SplitCsvGrid(Line(item) + Line(item, {{2, "9"}}) + Line(item, {{11, "50~60"}}) + Line(item, {{10, "0"}, {12, ""}})));
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(items[0].ItemDescription + items[0].EffectDescription, "AboutEffect");
    EXPECT_EQ(items[0].AccountRewards.size(), 1u);
    EXPECT_TRUE(items[0].CharRewards.empty()) << "an effect that nobody knows";
    EXPECT_EQ(items[1].CharRewards, (std::vector<CharReward>{{GameRewardType::None, 50, 0}}));

    constexpr std::string_view talent = "1,2,3,4,Name,5,Effect,Story,2,99,5,104,2";
    // Operation 8 and the type 3: x are refused, though the text parser accepts a number followed
    // by a word. The unknown effect 99 is skipped and leaves 104 at index 0.
    auto talents =
        CSVReader::ParseTalentGrid(CSVReader::SplitCsvGrid(Line(talent) + Line(talent, {{8, "8"}}) + Line(talent, {{2, "3: x"}})));
    ASSERT_EQ(talents.size(), 1u);
    ASSERT_EQ(talents[0].Effects.size(), 1u);
    EXPECT_EQ(talents[0].Effects[0].Type, TalentEffectType::Fortune);
}

}  // namespace sorvane
