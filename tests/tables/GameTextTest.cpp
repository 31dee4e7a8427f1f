/*
 * Checks the texts that GameText builds for the player: filled templates, names of values and
 * records, rewards, server items, errors and times, together with the skill values that some of
 * them show. GameText reads global state, so the fixture installs a current Localization, a
 * GameData registry and a SinglePlayerData before each test and resets the registry and the player
 * afterwards. A key without a template is shown as itself, so an expected text such as
 * GameStat_Attack proves which key was looked up. Player data is absent until a test creates it,
 * and the comparisons with owned skills depend on that.
 */
#include "tables/GameText.h"

#include <gtest/gtest.h>

#include "foundation/Log.h"
#include "foundation/Settings.h"
#include "model/APIError.h"
#include "model/APIRequestFunc.h"
#include "model/BattleStatusData.h"
#include "model/BattlegroundData.h"
#include "model/BookData.h"
#include "model/CharData.h"
#include "model/CharTemplate.h"
#include "model/CharValueRT.h"
#include "model/CompanyData.h"
#include "model/ExpenseData.h"
#include "model/FoundationTechData.h"
#include "model/GameAction.h"
#include "model/GameData.h"
#include "model/GuideTypeEnum.h"
#include "model/JobRankData.h"
#include "model/MatrixEffect.h"
#include "model/NetworkItem.h"
#include "model/PCRStatusEnum.h"
#include "model/ReferenceValues.h"
#include "model/RegionType.h"
#include "model/RequirementType.h"
#include "model/ShopLimitPeriod.h"
#include "model/SinglePlayerData.h"
#include "model/Talent.h"
#include "tables/Localization.h"
#include "tables/SkillValues.h"

namespace sorvane {

namespace {

// Builds a table with a single row under the given id, shared and read-only as the registry holds
// it.
template <class Row>
GameData::Table<Row> TableOf(int id, Row row) {
    GameTable<Row> table;
    table.Set(id, std::make_shared<const Row>(std::move(row)));
    return std::make_shared<const GameTable<Row>>(std::move(table));
}

// Every key shows itself, but for a few templates. The registry has one row of each kind.
class GameTextTest : public testing::Test {
protected:
    GameTextTest() {
        // The texts and the registry hold for the whole process, so each test installs its own
        // before it calls GameText.
        texts.MakeCurrent();
        GameData registry;
        registry.CharTemplates = TableOf(1001, CharTemplate{.CharName = "Ah Kit"});
        registry.BattleStatusDict = TableOf(7, BattleStatusData{.StatusName = "Bleeding", .X = 4});
        registry.JobRankDict = TableOf(3, JobRankData{.JobTitles = {"Clerk", "Mason"}});
        registry.ExpenseDatas = TableOf(2001, ExpenseData{.ExpenseName = "Sofa", .PayCount = 12});
        SpecialStrikeData strike{.SpecialStrikeName = "Stapler Storm", .SpecialStrikeID = 20101};
        // X grows by 5 a level from 10, so level 3 gives 20. The second place in the template is
        // filled with a word for gain or loss, chosen by the sign of X.
        strike.X = 10, strike.IncrementX = 5, strike.EffectInfo = "[X]% [增減X]";
        registry.SpecialStrikeDict = TableOf(20101, strike);
        InnerStrengthData inner{.InnerStrengthID = 10001};
        inner.X = 10, inner.IncrementX = 5, inner.EffectInfo = "[X]%";
        registry.InnerStrengthDict = TableOf(10001, inner);
        GameData::MakeInstance(std::move(registry));
        SinglePlayerData::Instance = &player;
    }
    ~GameTextTest() override {
        // This runs before the members are destroyed, so the global pointer never outlives player.
        SinglePlayerData::Instance = nullptr;
        // One test switches this to true, and later tests expect the texts of ordinary players.
        GameText::IsInternalTest = [] { return false; };
        GameData::MakeInstance({});
    }

    // Members are built in the order of declaration, and texts is given settings, so settings must
    // come first.
    Settings settings;
    // The loader ignores the name it is asked for and returns the same small table. $1$, $2$ and
    // $3$ mark the places of the arguments.
    Localization texts{[](const std::string&) {
                           return "key,EN\nError_APIError,code $1$\nError_APIFuncError,$1$ failed: $2$\n"
                                  "ArenaEffectType_ManaCostMod,$1$ mana $2$$3$\n";
                       },
                       settings};
    SinglePlayerData player{{}};
};

}  // namespace

TEST(SkillValues, GrowWithTheLevel) {
    SpecialStrikeData strike;
    strike.ManaCost = 20, strike.ManaCostIncrement = 5, strike.X = 10, strike.IncrementX = 2.5f, strike.MaxLevel = 4;
    InnerStrengthData inner;
    inner.LibraryID = 1003, inner.W = -3, inner.IncrementW = -1, inner.MaxLevel = 4;
    // A value is its base plus the increment for each level above 1, with the level held between 1
    // and MaxLevel. At level 4, X is 10 + 3 * 2.5 = 17.5, the mana cost 20 + 3 * 5 = 35 and W is
    // -3 - 3 = -6; level 9 gives the same, and levels below 1 count as 1.
    const struct {
        int level;
        float x, mana, w;
    } cases[] = {{-3, 10, 20, -3}, {0, 10, 20, -3}, {1, 10, 20, -3}, {4, 17.5f, 35, -6}, {9, 17.5f, 35, -6}};
    for (const auto& c : cases) {
        EXPECT_EQ(GetSSValues(strike, c.level).X, c.x) << c.level;
        EXPECT_EQ(GetSSValues(strike, c.level).ManaCost, c.mana) << c.level;
        EXPECT_EQ(GetISValues(inner, c.level).W, c.w) << c.level;
    }
    // The library id serves as both ids, since neither is set on the row itself.
    EXPECT_EQ(GetISValues(inner, 1).ArchTypeID, 1003);
    EXPECT_EQ(GetISValues(inner, 1).BattleStatusID, 1003);
}

TEST_F(GameTextTest, FillsTemplates) {
    // An argument fills each place with its number, and a place without an argument stays in the
    // text.
    EXPECT_EQ(GameText::InsertValues("$1$+$1$ $3$", {"a"}), "a+a $3$");
    // The places are filled one number after another in the same text, so a $2$ brought in by the
    // first argument is filled by the second.
    EXPECT_EQ(GameText::InsertValues("$1$ $2$", {"$2$", "x"}), "x x");
    // The form with a colon picks a word by the argument: 1 takes the one before the bar, 20 the
    // one after it.
    EXPECT_EQ(GameText::InsertValues("Add $1$ $1:entry|entries$ for $2$ $2:gem|gems$", {"1", "20"}), "Add 1 entry for 20 gems");
    EXPECT_EQ(GameText::InsertFontColorSizeProperties("::RedText::a::ColorEnd::"), "<color=#8E2222FF>a</color>");
    // Brackets go along with the letters, while digits, signs and spaces stay, including the space
    // at the end.
    EXPECT_EQ(GameText::RemoveLetters("HK$ 38.00 [x]"), "$ 38.00 ");
}

TEST_F(GameTextTest, FillsSkillTemplates) {
    BattleParam values;
    // The sign of X shows in the word Lose, and the number itself is printed without it. A target
    // of 2 reads as Self, and T2, which is not set, reads as Foe. Battle status 7 is in the
    // registry, but 8 is not, so its place remains.
    values.X = -15, values.Y = 2.5f, values.W = 4, values.S1 = CombatStat::AttackCurrent, values.T1 = 2, values.SE1 = 7, values.SE2 = 8;
    const struct {
        const char *name, *text;
        const ReferenceValues* reference;
        const char* filled;
    } cases[] = {
        {"negative value", "[增減X][X] [X%]", nullptr, "BattleParam_Lose15 15%"},
        {"half is rounded up", "[Y]", nullptr, "3"},
        {"names", "[S1] [DMG][棋W] [T1] [T2]", nullptr, "GameStat_Attack MatrixEffect_HeavyAttack: BattleParam_Self BattleParam_Foe"},
        {"unknown battle status stays", "[SE1] [SE2]", nullptr, "Bleeding [SE2]"},
    };
    for (const auto& c : cases) EXPECT_EQ(GameText::InsertBattleSkillValues(c.text, values, c.reference), c.filled) << c.name;

    ReferenceValues reference{.X = 10, .Y = 2.9f, .W = 5};  // Y is shown as 3 in both
    // Differences are taken between the numbers as shown: X is -15 but appears as 15, so against
    // 10 it is +5. W drops from 5 to 4 and turns red, and Y gets no bracket at all.
    EXPECT_EQ(GameText::InsertBattleSkillValues("[X%]/[Y]/[W]", values, &reference),
              "15%(<color=green>+5</color>)/3/4(<color=red>-1</color>)");
    values.X = 1;
    // A count of 1 is left out after 每, so the text reads as every round and not every 1 round.
    EXPECT_EQ(GameText::InsertBattleSkillValues("每[X]回合", values), "每回合");
    EXPECT_EQ(GameText::InsertBattleSkillValues("[S1] [T2]", SStrikeValues{.S1 = CombatStat::AttackCurrent, .T2 = 2}),
              "GameStat_Attack BattleParam_Self");
}

TEST_F(GameTextTest, ComparesASkillWithTheLevelOwned) {
    // There is no player data yet, so nothing is compared. Once the player owns level 1, the same
    // call sets 20 against 10 and adds +10.
    EXPECT_EQ(GameText::GetSStrikeEffectString(20101, 3), "20% BattleParam_Gain");
    player.CharData.emplace().SpecialStrikes[20101] = 1;
    EXPECT_EQ(GameText::GetSStrikeEffectString(20101, 3), "20(<color=green>+10</color>)% BattleParam_Gain");
    EXPECT_EQ(GameText::GetInnerStrengthEffectString(5, 1, false), "Invalid ID: 5");
    player.CharData->InnerStrengths[10001] = 2;
    // Level 3 gives 20 and the owned level 2 gives 15, hence +5. Passing true as the last argument
    // leaves the comparison out.
    EXPECT_EQ(GameText::GetInnerStrengthEffectString(10001, 3, false), "20(<color=green>+5</color>)%");
    EXPECT_EQ(GameText::GetInnerStrengthEffectString(10001, 3, true), "20%");
}

TEST_F(GameTextTest, ColoursDifferences) {
    EXPECT_EQ(GameText::GetValueDiffInBracket(5, 5, false, false), "");
    // The difference is the first value minus the second, 3 - 5 = -2, and the third argument adds
    // the percent sign.
    EXPECT_EQ(GameText::GetValueDiffInBracket(3, 5, true, false), "(<color=red>-2%</color>)");
    // A level of -1 to compare with means that there is nothing to compare, so no bracket appears.
    EXPECT_EQ(GameText::GetLevelDiffInBracket(3, -1), "");
    // Half is rounded away from zero, for negative numbers too.
    EXPECT_EQ(GameText::GetColoredInt(-0.5f), "<color=red>-1</color>");
    EXPECT_EQ(GameText::GetSuccessRateText(24, "x"), "<color=red>x</color>");
    EXPECT_EQ(GameText::GetSuccessRateText(59, "x"), "<color=yellow>x</color>");
    EXPECT_EQ(GameText::GetSuccessRateText(60, "x"), "<color=green>x</color>");
    EXPECT_EQ(GameText::ValuePlus(0), "+0");
    // The type of the literal picks the overload: an integer zero is shown as +0, a float zero as
    // nothing.
    EXPECT_EQ(GameText::ValuePlus(0.f), "");
    EXPECT_EQ(GameText::ValuePlus(-1.5f), "-1.5");
}

TEST_F(GameTextTest, NamesValues) {
    using namespace GameText;
    // Passing false asks for a fixed Chinese name instead of a key, though Cash still gives its
    // key. Values without a name fall back to 不明數值, 不明 or an empty text, depending on the
    // function. A None among several combat styles is skipped, but a list of nothing else gives
    // the default. The pairs 60 and 59, and 21 and 22, sit on either side of a limit.
    const struct {
        std::string text, expected;
    } cases[] = {
        {GetGameStat(GameStat::Diamonds, false), "作弊"},
        {GetGameStat(GameStat::SalaryToDate), ""},
        {GetCharValue(CharValues::Mood, false), "心情"},
        {GetCharValue(CharValues::Cash, false), "GameStat_Cash"},
        {GetCharValue(CharValues::DamageReduction), "GameStat_DamageReduction"},
        {GetCharValue(CharValues::CompanyID), "不明數值"},
        {GetCharValue(CharValues{9104}), "不明數值"},
        {GetCharValueRT(CharValueRT::HealthIndex), "GameStat_Health"},
        {GetCharValueRT(CharValueRT::LabourLock), "不明數值"},
        {GetCombatStat(CombatStat::ManaStart), ""},
        {GetRequirementType(RequirementType::HealthAwareness), "GameStat_HealthCare"},
        {GetRequirementType(RequirementType::TournamentWon), "不明"},
        {GetCombatStyles({CombatStyle::None, CombatStyle::Blade, CombatStyle::None, CombatStyle::Chi}),
         "CombatStyle_Blade，CombatStyle_Chi"},
        {GetCombatStyles({CombatStyle::None}), "CombatStyle_Default"},
        {GetCombatStyle(CombatStyle::MaximumMask), "CombatStyle_Default"},
        {GetDamageType(DamageType::CritHit), ""},
        {GetMatrixEffect(MatrixEffect::None), "空棋"},
        {GetEncounterRateText(60), "EncounterRate_High"},
        {GetEncounterRateText(59), "EncounterRate_Normal"},
        {GetEncounterRateText(19), "EncounterRate_VeryLow"},
        {GetAdventureTitle(21), "AdventureRank_21"},
        {GetAdventureTitle(22), "AdventureRank_Default"},
        {GetBattleGroundEffect(51, {ArenaEffectType::CombatStyleManaCostMod, ArenaEffectRequirementType::CombatStyle, 4, -5}),
         "CombatStyle_BladeArenaEffectRequirementType_CombatStyle mana -5"},
        {GetBattleGroundEffect(51, {ArenaEffectType::ManaCostMod, ArenaEffectRequirementType::CombatStyle, 4, 5}),
         "ArenaEffectType_AllCombatStyleArenaEffectRequirementType_CombatStyle mana +5"},
        {GetBattleGroundEffect(51, {ArenaEffectType{9}}), "不明效果[51]"},
    };
    for (const auto& c : cases) EXPECT_EQ(c.text, c.expected);
}

TEST_F(GameTextTest, DescribesRewards) {
    using enum GameRewardType;
    // The second argument multiplies each amount: 5 becomes +10 and 100 becomes +200. JobRank has
    // no text here, but its separator stays, which leaves two commas in a row. Name and amount are
    // joined by a no-break space.
    EXPECT_EQ(GameText::GetRewardDescription({{Strength, 5}, {JobRank, 1}, {Cash, 100}}, 2),
              "GameStat_Strength\u00A0+10, , GameStat_Cash\u00A0+200");
    // With fixed names, 臂力 is followed directly by its amount, while the other two keep the
    // no-break space.
    EXPECT_EQ(GameText::GetRewardDescription({{Strength, 3}, {Smartness, 3}, {JobHopper, 3}}, 1, false),
              "臂力+3, 機靈取巧\u00A0+3, 求職達人\u00A0+3");
    // The value of this reward is the id of a strike and not an amount, so the name comes from the
    // registry.
    EXPECT_EQ(GameText::GetRewardDescription(CharReward{SpecialStrikeLevel, 20101}), "Stapler Storm");
    EXPECT_EQ(GameText::GetRewardDescription(CharReward{ActiveSStrikeSlot, 1}, 1, false), "外功欄位[+1]");
    EXPECT_EQ(GameText::GetRewardDescription(std::vector<CharReward>{}), "CombatStyle_Default");
}

TEST_F(GameTextTest, NamesItemsOfTheServer) {
    using enum NetworkItemEnum;
    // An item is its type, an id and an amount. For a character the amount is the number of stars
    // and belongs to the name, so both texts show it. An id that is not in the registry appears in
    // the text, and the unknown month card keeps its amount even in the text without amounts,
    // spaced differently.
    const struct {
        NetworkItem item;
        const char *withAmount, *name;
    } cases[] = {
        {{FreeGold, 0, 50}, "50NetworkItemEnum_FreeGold", "NetworkItemEnum_FreeGold"},
        {{CharacterUnlock, 1001, 3}, "3星Ah Kit", "3星Ah Kit"},
        {{CharacterSlot, 0, 2}, "NetworkItemEnum_CharacterSlotx2", "NetworkItemEnum_CharacterSlot"},
        {{TalentExchangePoint, 0, 9}, "NetworkItemEnum_TalentExchangePoint9", "NetworkItemEnum_TalentExchangePoint"},
        {{Item, 5, 2}, "UnknownItem[ID 5]x2", "UnknownItem[ID 5]"},
        {{Talent, 5, 1}, "NetworkItemEnum_Talent:不明[ID 5]", "NetworkItemEnum_Talent:不明[ID 5]"},
        {{Soul, 0, 4}, "Guild_Soulx4", "Guild_Soul"},
        {{MonthCard, 7, 1}, "UnknownItem[ID 7]x1", "UnknownItem[ID 7] x 1"},
        {{None, 0, 0}, "null", "null"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(GameText::GetNetworkItemNameAmount(c.item), c.withAmount);
        EXPECT_EQ(GameText::GetNetworkItemNameOnly(c.item), c.name);
    }
    // The names are joined with nothing between them, and None and Error are skipped.
    // ListNetworkItems puts each item on its own line.
    EXPECT_EQ(GameText::GetNetworkItemNames({{None, 0, 0}, {Error, 0, 0}, {Soul, 0, 4}, {Stamina, 0, 1}}),
              "Guild_SoulNetworkItemEnum_Stamina");
    EXPECT_EQ(GameText::ListNetworkItems({{Soul, 0, 4}, {Gold, 0, 1}}), "Guild_Soulx4\n1NetworkItemEnum_FreeGold");
    EXPECT_EQ(GameText::GetGameStorePriceString({MonthCard, 0, 3}), "Undefined price type MonthCard 3");
    EXPECT_EQ(GameText::GetNetworkItemType(Soul), "");
}

TEST_F(GameTextTest, ExplainsErrorsOfTheServer) {
    APIError wrongPlayer{808}, busy{814}, other{4000};
    sorvane::APIRequestFunc login{701};
    EXPECT_EQ(GameText::GetAPIError(wrongPlayer), "<color=yellow>原因： Error_WrongPlayerID</color>");
    // Code 808 has a text of its own in GetAPIError, but APIFuncError reports it with the numbers
    // of function and error. Code 814 keeps its own text in both.
    EXPECT_EQ(GameText::APIFuncError(login, wrongPlayer), "<color=yellow>原因：701 failed: 808</color>");
    EXPECT_EQ(GameText::APIFuncError(login, busy), "<color=yellow>原因： Error_ServerBusy</color>");
    EXPECT_EQ(GameText::GetAPIError(other), "<color=yellow>原因： code 4000</color>");
    // One code refuses a friend too many and a gift too many.
    APIError tooMany{1402};
    EXPECT_EQ(GameText::APIFuncError(sorvane::APIRequestFunc::AcceptFriendship, tooMany),
              "<color=yellow>原因： Error_FriendListFull</color>");
    EXPECT_EQ(GameText::APIFuncError(sorvane::APIRequestFunc::RedeemFriendshipDailyReward_All, tooMany),
              "<color=yellow>原因：1005 failed: 1402</color>");
    // In internal tests the names of the function and the error are shown, without colour or
    // translation. The fixture sets this back.
    GameText::IsInternalTest = [] { return true; };
    EXPECT_EQ(GameText::APIFuncError(login, busy), "Login\nServerBusy");
}

TEST_F(GameTextTest, WritesTimes) {
    const struct {
        // Negative times count as zero. From 86400 seconds on, the three forms agree on whole
        // days, so 86399 is the last value that shows hours.
        int seconds;
        const char *clock, *units, *unit;
    } cases[] = {
        {-5, "00:00:00", "0s", "0秒"},        {59, "00:00:59", "59s", "59秒"},      {60, "00:01:00", "01m00s", "1分"},
        {3599, "00:59:59", "59m59s", "59分"}, {3600, "01:00:00", "1h00m", "1小時"}, {86399, "23:59:59", "23h59m", "23小時"},
        {86400, "1天", "1天", "1天"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(GameText::SecondsToTimeString2(c.seconds), c.clock);
        // A double picks another overload, which writes the clock form and drops the fraction:
        // 59.9 is still 00:00:59. The integer overload in the next check writes units.
        EXPECT_EQ(GameText::SecondsToTimeString(c.seconds + 0.9), c.clock);
        EXPECT_EQ(GameText::SecondsToTimeString(c.seconds), c.units);
        EXPECT_EQ(GameText::SecondsToTimeStringShort(c.seconds), c.unit);
    }
    bool hasExpired = false;
    // Above a day the rest is dropped, so 29 hours give 1天.
    EXPECT_EQ(GameText::GetTimeRemain(TimeSpan::FromSeconds(29 * 3600), hasExpired), "1天");
    // 7384 is 2 * 3600 + 3 * 60 + 4. Minutes and seconds are padded after hours, but 184 seconds
    // give 3m4s without padding.
    EXPECT_EQ(GameText::GetTimeRemain(TimeSpan::FromSeconds(7384), hasExpired), "2h03m04s");
    EXPECT_EQ(GameText::GetTimeRemain(TimeSpan::FromSeconds(184), hasExpired), "3m4s");
    EXPECT_FALSE(hasExpired);
    // No time left gives the caller's text and sets the flag, which the earlier calls left false.
    EXPECT_EQ(GameText::GetTimeRemain({}, hasExpired, "over"), "over");
    EXPECT_TRUE(hasExpired);
    // Day 0 is the first of January of year 1, so 31 days later it is the first of February, and
    // 365 days later year 2 begins.
    EXPECT_EQ(GameText::DayElaseToYYMMDD(31), "第1年2月1日");
    EXPECT_EQ(GameText::DayElaseToYYMMDD(365), "第2年1月1日");
}

TEST_F(GameTextTest, NamesCategoriesAndRecords) {
    using namespace GameText;
    // Ids without a name show the number in the text, while unknown enumerators give a default key
    // or a fixed word. The job title depends on the industry: rank 3 is Clerk in one and Mason in
    // the other, and true appends the rank. Expense 3 has a key of its own, 100 falls back to the
    // default, and 2001 is named by its registry row.
    const struct {
        std::string text, expected;
    } cases[] = {
        {GetShopLimitPeriod(ShopLimitPeriod::FOREVER), ""},
        {GetCompanyCompetitiveness(CompetitionType::Medium), "CompanyCompetition_Medium"},
        {GetCompanyScale(CompanyScaleType{7}), "Unknown_Type"},
        {GetBookTypeName(BookType::Unknown), "BookType_Default"},
        {GetFieldGuideType(GuideTypeEnum::Events), "GameStat_Event"},
        {GetFactionName(103), "Faction_EventCharacte"},
        {GetFactionName(17), "不明門派17"},
        {GetRegionType(RegionType::AllRegions, false), "不明地區"},
        {GetRegionType(RegionType::AllRegions), "RegionType_Default99"},
        {GetRegionType(RegionType::Fanling, false), "粉嶺"},
        {GetTalentType2(TalentType2::Unused1), "WorkActionType_Default"},
        {GetHolidays({6, 7}), "六，日"},
        {GetHolidays({0, 7}), "日"},
        {PCRStatus(PCRStatusEnum::NotExist), "不明 [-1]"},
        {GetJobTitle(IndustryType::StartUp, 3, true), "Clerk\u00A0(3)"},
        {GetJobTitle(IndustryType::Construction, 3, false), "Mason"},
        {GetExpenseName(3, 0), "ExpenseType_Rent"},
        {GetExpenseName(100, 0), "ExpenseType_Default[100]"},
        {GetExpenseName(2001, 0), "Sofa"},
        {GetTalentName(5), "不明[ID 5]"},
        {GetSpecialStrikeName(1), "Stapler Storm"},
        {GetNPCName(5), "UnKnownCharacter[ID 5]"},
    };
    for (const auto& c : cases) EXPECT_EQ(c.text, c.expected);

    CharData& character = player.CharData.emplace();
    const std::vector<ValuePair> bill{{2001, 180}};
    // The number shown is the 12 payments, less those still due, less the bills with this expense
    // that are newer than the month asked for. Two months ago with 3 due gives 12 - 3 - 2 = 7. A
    // newer month without such a bill takes nothing off, so the paid-off sofa stays at 12. With 15
    // due a second series is included, and 12 - 15 = -3 is raised by 12 to 9.
    const struct {
        const char* name;
        int due;
        std::vector<std::vector<ValuePair>> bills;  // the newest first
        int monthsAgo;
        const char* text;
    } instalments[] = {
        {"the first", 11, {bill}, 0, "Sofa[1/12]"},
        {"the last", 0, {bill, bill}, 0, "Sofa[12/12]"},
        {"two months ago", 3, {bill, bill, bill}, 2, "Sofa[7/12]"},
        {"the last, paid off since", 0, {{}, bill}, 1, "Sofa[12/12]"},
        {"with a second sofa to follow", 15, {bill}, 0, "Sofa[9/12]"},
    };
    for (const auto& c : instalments) {
        // Both lists are replaced for each case, because the result depends on the two together.
        character.Payables = {{2001, c.due}}, character.ExpenseRecords = c.bills;
        EXPECT_EQ(GetExpenseName(2001, c.monthsAgo), c.text) << c.name;
    }
}

}  // namespace sorvane
