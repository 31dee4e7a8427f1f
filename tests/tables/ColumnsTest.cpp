/*
 * Pins every listed member to the column it is read from. Read builds a record whose cells hold
 * their own column numbers, parses it, and prints the chosen members through the Shown overloads,
 * so the expected string is simply a list of columns: a swapped pair shows as two numbers out of
 * order, and an unread column as a gap. Tables that need several rows, or nest their values in
 * levels or options, are parsed from handwritten text instead.
 */
#include <gtest/gtest.h>

#include "TableTesting.h"
#include "foundation/NumberText.h"
#include "model/AIPreset.h"
#include "model/AbilityData.h"
#include "model/BattleStatusData.h"
#include "model/BattlegroundData.h"
#include "model/BookData.h"
#include "model/CharStatus.h"
#include "model/CharTemplate.h"
#include "model/CombatCharData.h"
#include "model/CompanyData.h"
#include "model/EndingData.h"
#include "model/ExpenseData.h"
#include "model/FoundationTechData.h"
#include "model/GameEventData.h"
#include "model/GeneralActionData.h"
#include "model/GuildDepartmentData.h"
#include "model/HomeItemData.h"
#include "model/InnerStrengthData.h"
#include "model/ItemData.h"
#include "model/JobRankData.h"
#include "model/QuestData.h"
#include "model/RegionData.h"
#include "model/RomanceTargetData.h"
#include "model/SpecialStrikeData.h"
#include "model/Talent.h"
#include "model/TournamentData.h"
#include "model/WorkHardAction.h"

namespace sorvane {

namespace {

std::string Shown(const std::string& text) { return text; }
// The expected strings rely on a whole float printing without a decimal point, so that a weight of
// 2 shows as 2.
std::string Shown(float value) { return ToText(value); }
std::string Shown(int value) { return ToText(value); }
// Enums print as their underlying number, which lets a column number with no named enumerator
// still be compared.
template <class Value>
requires std::is_enum_v<Value> std::string Shown(Value value) { return ToText(static_cast<int>(value)); }
std::string Shown(const CharReward& reward) { return Shown(reward.Type) + ":" + Shown(reward.Value); }
std::string Shown(const TalentEffect& effect) { return Shown(effect.Type) + ":" + Shown(effect.Value); }
std::string Shown(const ValuePair& pair) { return Shown(pair.SubjectID) + ":" + Shown(pair.Value); }
std::string Shown(const RegionData::Position& place) { return Shown(place.x) + ":" + Shown(place.z); }
// Prints type, operator and value, so a requirement read from columns 5 to 7 shows as 5:6:7.
std::string Shown(const EventRequirement& needed) {
    return Shown(needed.RequirementType) + ":" + Shown(needed.BoolOperator) + ":" + Shown(needed.RequirementValue);
}
std::string Shown(const ArenaEffectData& effect) {
    return Shown(effect.Type) + ":" + Shown(effect.Requirement) + ":" + Shown(effect.RequirementValue) + ":" + Shown(effect.ModValue);
}
// Joins the elements of a list with spaces. The constraint admits containers whose elements have a
// Type member, plus four listed types without one; strings and enums fail it and go to their own
// overloads. The element overloads must stand above this template: for int and std::string
// elements, argument-dependent lookup does not search this namespace, so one declared later would
// not be found.
template <class Items>
requires requires(const Items& items) {
    items.begin()->Type;
} || std::is_same_v<Items, std::vector<int>> || std::is_same_v<Items, std::vector<ValuePair>> ||
    std::is_same_v<Items, std::vector<EventRequirement>> || std::is_same_v<Items, std::array<std::string, 6>>
        std::string Shown(const Items& items) {
    std::string text;
    for (const auto& item : items) text += (text.empty() ? "" : " ") + Shown(item);
    return text;
}

// Reads one record in which every cell holds its own column's number, but for those that must differ, and shows members
// of its row.
template <class Row, class... Members>
std::string Read(std::vector<Row> (*parse)(std::string, const DroppedRowSink&),
                 std::initializer_list<std::pair<size_t, std::string_view>> changes, Members Row::*... members) {
    std::string cells = "0";
    // Makes 45 cells, 0 to 44, more than any table here uses; the widest, the fighters, ends at
    // column 38. Surplus cells must therefore not cost a row.
    for (int column = 1; column < 45; ++column) cells += "," + ToText(column);
    const std::vector<Row> rows = parse(Line(cells, changes), {});
    // Indexing an empty vector would be undefined, so a refused record gives this text, which then
    // fails the comparison with the expected columns.
    if (rows.size() != 1) return "no row";
    // The fold goes through the members from left to right, so the output follows the order of the
    // call, not that of the columns. A space is added once there is text before it.
    std::string text;
    ((text += (text.empty() ? "" : " ") + Shown(rows[0].*members)), ...);
    return text;
}

// Read takes a parser with two parameters, and this one has an action type between them. Passing
// None does not override the table: column 2 still reaches ActionType and shows as 2 below.
std::vector<GeneralActionData> ParseActions(std::string input, const DroppedRowSink& dropped) {
    return CSVReader::ParseGeneralActionsCSV(std::move(input), ActionType::None, dropped);
}

}  // namespace

// The game server writes these tables, so each column has its place for good.
TEST(TableColumns, ReachTheirMembers) {
    using namespace CSVReader;
    {
        using R = AIPreset;
        // The 18 columns from 0 to 17 are all bound. MatrixEvasion is left out because it has no
        // column.
        EXPECT_EQ(Read(ParseAIPresetCSV, {}, &R::AIPresetID, &R::AIName, &R::UltimateStrike, &R::SStrike1, &R::SStrike2, &R::SStrike3,
                       &R::BlockUltimateStrike, &R::BlockSStrike1, &R::BlockSStrike2, &R::BlockSStrike3, &R::MatrixAttack, &R::MatrixMana,
                       &R::MatrixRest, &R::MatrixHeavyAttack, &R::CenterMod, &R::CornerMod, &R::PatternMod, &R::ExecuteProbability),
                  "0 1 2 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17");
    }
    {
        using R = BookData;
        // Column 6 reaches none of these members, hence the step from 5 to 7. The rewards are two
        // pairs of type and value.
        EXPECT_EQ(Read(ParseBookCSV, {}, &R::BookID, &R::SpriteID, &R::BookName, &R::BookType, &R::StarGrade, &R::EncounterRate, &R::Cost,
                       &R::Effect, &R::Description, &R::SortOrder, &R::Rewards),
                  "0 1 2 3 4 5 7 8 9 10 11:12 13:14");
    }
    {
        using R = CompanyData;
        // Column 6 carries both ends of the entry rank range in one cell. It is set to 60~61 so
        // that the two halves can be told apart from each other and from the other columns.
        EXPECT_EQ(Read(ParseCompanyCSV, {{6, "60~61"}}, &R::CompanyID, &R::BGImageID, &R::CompanyName, &R::CompanyInfo, &R::Industry,
                       &R::EntryJobRankMin, &R::EntryJobRankMax, &R::StartJobRank, &R::MaxJobRank, &R::RequirementType,
                       &R::RequirementValue, &R::ApplicationSuccessRate, &R::CompanyScale, &R::Competition, &R::CompanyCulture,
                       &R::Holidays, &R::SalaryMod, &R::StarGrade),
                  "0 1 2 3 4 60 61 7 8 9 10 11 12 13 14 15 16 17");
    }
    {
        using R = GameEventData;
        // One event is spread over three rows sharing id 7, and column 1 tells what a row holds: 0
        // the event itself, 1 a requirement, 2 an option. The same column number thus means
        // different things by row; column 4 is the event's name in the first and the option's text
        // in the third.
        const std::string text =
            "7,0,5,3,4,1,6,7,8,9,10,11,12,0,0,15,,,,,,21\n7,1,,,,5,6,7,8\n7,2,2,3,4,5,6,7,8,1,10,11,12,13,14,15,16,17,18,19,20\n";
        const std::vector<R> events = ParseGameEventCSV(text);
        ASSERT_EQ(events.size(), 1u);
        const R& event = events[0];
        EXPECT_EQ(event.PoolID, 3);
        // Joined texts are compared in one go: name 4, summary 6, requirement text 7 and contents
        // 10 make 46710.
        EXPECT_EQ(event.EventName + event.EventSummary + event.RequirementInfo + event.EventContents, "46710");
        EXPECT_EQ(
            (std::vector{event.EncounterRate, event.MaxEncounter, event.EventBGM, event.EventImage, event.CampaignOrder, event.DataPart}),
            (std::vector{8, 9, 11, 12, 15, 21}));
        EXPECT_EQ(Shown(event.Requirements), "5:6:7");
        const EventOption& option = event.Options.at(0);
        // Option text from column 4 and resolution text from column 10 make 410.
        EXPECT_EQ(option.OptionText + option.ResolutionTexts, "410");
        EXPECT_EQ((std::vector{option.OptionID, option.BattlegroundID, option.OpponentList->at(0)}), (std::vector{2, 3, 8}));
        EXPECT_EQ(Shown(option.Rewards), "11:12 13:14 15:16 17:18 19:20");
    }
    {
        using R = FoundationTechData;
        // Column 5 is passed over, so StarGrade comes from 6.
        EXPECT_EQ(Read(ParseFoundationTechCSV, {}, &R::FoundationTechID, &R::SpriteID, &R::IsSpeciality, &R::LibraryID, &R::CombatStyle,
                       &R::StarGrade, &R::TechniqueName, &R::EffectInfo, &R::Description, &R::MaxLevel, &R::SkillUpReward, &R::ExpBase,
                       &R::ExpIncrement, &R::X, &R::IncrementX, &R::Y, &R::IncrementY, &R::Z, &R::IncrementZ, &R::SortOrder),
                  "0 1 2 3 4 6 7 8 9 10 11:12 13 14 15 16 17 18 19 20 21");
    }
    {
        using R = GeneralActionData;
        // Column 12 is skipped after the requirement in 9 to 11. From 14 on the pairs run without
        // a gap through Reward and then GreatReward, up to column 27.
        EXPECT_EQ(Read(ParseActions, {}, &R::ActionID, &R::SpriteID, &R::ActionType, &R::ActionName, &R::StarGrade, &R::Description,
                       &R::RewardText, &R::GreatSuccessText, &R::RequriementText, &R::Requirement, &R::GreatSuccessRate, &R::Reward,
                       &R::GreatReward),
                  "0 1 2 3 4 5 6 7 8 9:10:11 13 14:15 16:17 18:19 20:21 22:23 24:25 26:27");
    }
    {
        using R = WorkHardAction;
        // Nearly the layout of the general actions, but without a star grade, so the texts sit one
        // column earlier. Here 11 is the skipped column, and 12 and 13 hold a rate and a bonus
        // type that the other table lacks.
        EXPECT_EQ(Read(ParseWorkHardActionsCSV, {}, &R::ActionID, &R::SpriteID, &R::ActionType, &R::ActionName, &R::Description,
                       &R::RewardText, &R::GreatSuccessText, &R::RequriementText, &R::Requirement, &R::EncounterRate, &R::AbilityBonusType,
                       &R::GreatSuccessRate, &R::Rewards, &R::GreatRewards),
                  "0 1 2 3 4 5 6 7 8:9:10 12 13 14 15:16 17:18 19:20 21:22 23:24 25:26 27:28");
    }
    {
        using R = HomeItemLevel;
        const std::vector<HomeItemData> items = ParseHomeItemsCSV("7,1,2,3,4,5,6,7,8,9,10\n");
        ASSERT_EQ(items.size(), 1u);
        EXPECT_EQ(Shown(items[0].SpriteID) + Shown(items[0].Type), "12");
        const R& level = items[0].LevelData.at(0);
        // The text reads as 4, 9, 10 and 7:8, since the effect pair stands before the two
        // descriptions in the table.
        EXPECT_EQ(level.LevelName + level.EffectInfo + level.StoryInfo + Shown(level.HomeItemEffect), "49107:8");
        // Packs two columns into one number: cost 5 times 10 plus payment id 6 is 56.
        EXPECT_EQ(level.ItemCost * 10 + level.MonthlyPaymentID, 56);
    }
    {
        using R = JobRankData;
        // The titles are an array of six, filled from columns 1 to 6, so the requirement starts at
        // 7.
        EXPECT_EQ(Read(ParseJobRanksCSV, {}, &R::JobRank, &R::JobTitles, &R::PerformanceRequirement, &R::DailySalary, &R::MonthlySalary,
                       &R::IncomeTax),
                  "0 1 2 3 4 5 6 7 8 9 10");
    }
    {
        using R = CombatCharData;
        // Column 7 must be a gender letter, as a number would lose the row, and M shows as 1.
        // HealthCurrent is listed last because it has no column of its own and repeats 21, the
        // maximum.
        EXPECT_EQ(Read(ParseNPCCombatantCSV, {{7, "M"}}, &R::CombatantID, &R::SpriteID, &R::DisplayName, &R::Title, &R::Veterancy, &R::Exp,
                       &R::StarGrade, &R::Gender, &R::Description, &R::GuildFaction, &R::InnerStrengthID, &R::InnerStrengthLevel,
                       &R::UltimateStrikeID, &R::UltimateStrikeLevel, &R::SpecialStrike1_ID, &R::SpecialStrike1_Level,
                       &R::SpecialStrike2_ID, &R::SpecialStrike2_Level, &R::SpecialStrike3_ID, &R::SpecialStrike3_Level, &R::AIPreset,
                       &R::HealthMax, &R::ManaMax, &R::ManaCurrent, &R::Attack, &R::Initiative, &R::Evasion, &R::Accuracy, &R::MeleeDefence,
                       &R::WeaponDefence, &R::CritDamageMod, &R::DamageReduction, &R::LuckyAcc, &R::LuckyEva, &R::LuckyCrit,
                       &R::BattleChatID, &R::SpriteOffsetX, &R::SpriteOffsetY, &R::SpriteSize, &R::HealthCurrent),
                  "0 1 2 3 4 5 6 1 8 9 10 11 12 13 14 15 16 17 18 19 20 21 22 23 24 25 26 27 28 29 30 31 32 33 34 35 36 37 38 21");
    }
    {
        using R = QuestData;
        // Column 5 is set to 1 and shows so in the result. Columns 12, 16 and 18 reach no listed
        // member; the first of them lies between the two requirements.
        EXPECT_EQ(Read(ParseQuestsCSV, {{5, "1"}}, &R::QuestID, &R::Genre, &R::QuestName, &R::StarGrade, &R::Description, &R::QuestType,
                       &R::ObjectiveValue, &R::QuestTargetID, &R::CompletionMessage, &R::Requirements, &R::EncounterRate, &R::ExpCost,
                       &R::Rewards, &R::QuestTimeLimit),
                  "0 1 2 3 4 1 6 7 8 9:10:11 13:14:15 17 19 20:21 22");
    }
    {
        using R = RegionData;
        // The map position takes two columns, x from 6 and z from 7.
        EXPECT_EQ(Read(ParseRegionCSV, {}, &R::RegionID, &R::RegionSpriteID, &R::RegionName, &R::FactionName, &R::Sector, &R::Style,
                       &R::MapPosition, &R::GuildChallengePoolID, &R::ExplorationEventPoolID, &R::VeterancyRequirement, &R::StarGrade,
                       &R::Description),
                  "0 1 2 3 4 5 6:7 8 9 10 11 12");
    }
    {
        using R = RomanceTargetData;
        // Column 7 is skipped between the requirement and the event pool.
        EXPECT_EQ(Read(ParseRomanceTargetsCSV, {}, &R::CharID, &R::SpriteID, &R::CharName, &R::Difficulty, &R::Requirement, &R::EventIDPool,
                       &R::Description, &R::StoryInfo, &R::UnlockCondition),
                  "0 1 2 3 4:5:6 8 9 10 11");
    }
    {
        using R = Talent;
        EXPECT_EQ(Read(ParseTalentCSV, {}, &R::TalentID, &R::TalentSpriteID, &R::TalentType1, &R::TalentType2, &R::TalentName,
                       &R::TalentCost, &R::TalentEffectInfo, &R::TalentStoryInfo, &R::Operation, &R::Effects),
                  "0 1 2 3 4 5 6 7 8 9:10 11:12");
    }
    {
        using R = TournamentData;
        // Columns 10 to 16 fill the prize money and then the opponents; the two closing texts come
        // from 17 and 18.
        EXPECT_EQ(Read(ParseTournamentsCSV, {}, &R::TournamentID, &R::SpriteID, &R::TournamentName, &R::StarGrade, &R::PrerequisiteType,
                       &R::PrerequisiteValue, &R::DQValue, &R::EntryFee, &R::TournamentPrizeItems, &R::TournamentPrizeMoney,
                       &R::OpponentIDList, &R::Description, &R::OnCompleteMessage),
                  "0 1 2 3 4 5 6 7 8:9 10 11 12 13 14 15 16 17 18");
    }
    {
        using R = EndingData;
        // Column 8, after the requirement, is skipped.
        EXPECT_EQ(Read(ParseEndingCSV, {}, &R::EndingID, &R::EndingImageID, &R::SortOrder, &R::Type, &R::EndingTitle, &R::Requirements,
                       &R::StoryInfo),
                  "0 1 2 3 4 5:6:7 9");
    }
    {
        using R = CharStatus;
        EXPECT_EQ(Read(ParseCharStatusCSV, {}, &R::StatusID, &R::SpriteID, &R::Nature, &R::StatusName, &R::Description, &R::OperationType,
                       &R::TriggerDay, &R::TriggerCount, &R::Duration, &R::Stack, &R::EffectValues),
                  "0 1 2 3 4 5 6 7 8 9 10:11 12:13 14:15");
    }
    {
        using R = SpecialStrikeData;
        // All 36 columns are bound. From X in 15 to W in 21 each value is followed directly by its
        // increment.
        EXPECT_EQ(Read(ParseSpecialStrikeCSV, {}, &R::SpecialStrikeID, &R::SpriteID, &R::CombatStyle, &R::SpecialStrikeType, &R::LibraryID,
                       &R::StarGrade, &R::SpecialStrikeName, &R::EffectInfo, &R::Description, &R::MaxLevel, &R::SkillUpReward, &R::ExpBase,
                       &R::ExpIncrement, &R::ManaCost, &R::ManaCostIncrement, &R::X, &R::IncrementX, &R::Y, &R::IncrementY, &R::Z,
                       &R::IncrementZ, &R::W, &R::IncrementW, &R::Stat1, &R::Stat2, &R::Stat3, &R::Stat4, &R::DamageType, &R::AnimationID,
                       &R::SE1, &R::SE2, &R::T1, &R::T2, &R::SortOrder, &R::BattleFx),
                  "0 1 2 3 4 5 6 7 8 9 10:11 12 13 14 15 16 17 18 19 20 21 22 23 24 25 26 27 28 29 30 31 32 33 34 35");
    }
    {
        using R = InnerStrengthData;
        // Here the values start at 14, one column before those of special strikes, as there are no
        // mana cells; T1 and T2 also precede the sound ids instead of following them.
        EXPECT_EQ(
            Read(ParseInnerStrengthCSV, {}, &R::InnerStrengthID, &R::SpriteID, &R::InnerStrengthType1, &R::InnerStrengthType2,
                 &R::LibraryID, &R::StarGrade, &R::InnerStrengthName, &R::EffectInfo, &R::Description, &R::MaxLevel, &R::SkillUpReward,
                 &R::ExpBase, &R::ExpIncrement, &R::X, &R::IncrementX, &R::Y, &R::IncrementY, &R::Z, &R::IncrementZ, &R::W, &R::IncrementW,
                 &R::S1, &R::S2, &R::S3, &R::S4, &R::T1, &R::T2, &R::SE1, &R::SE2, &R::SortOrder),
            "0 1 2 3 4 5 6 7 8 9 10:11 12 13 14 15 16 17 18 19 20 21 22 23 24 25 26 27 28 29 30");
    }
    {
        using R = ExpenseData;
        EXPECT_EQ(Read(ParseExpenseCSV, {}, &R::ExpenseID, &R::ExpenseName, &R::PayCount, &R::PaymentAmount), "0 1 2 3");
    }
    {
        using R = CharTemplate;
        // The grade count in column 8 must be 1, because columns 7, 9 and 10 each hold a single
        // value and their lengths have to match it. Columns 2 and 18 show nowhere, and each preset
        // gets level 1.
        EXPECT_EQ(Read(ParseCharTemplateCSV, {{8, "1"}}, &R::CharID, &R::CharSpriteID, &R::CharName, &R::Age, &R::StarGradeMax,
                       &R::Description, &R::CombatProficency1, &R::InnerStrengthPreset, &R::UltimatePreset, &R::SStrike1Preset,
                       &R::SStrike2Preset, &R::PortraitOffSetX, &R::PortraitOffSetY, &R::PortraitSize, &R::ShopID),
                  "0 1 3 4 1 11 17 19:1 20:1 21:1 22:1 23 24 25 26");
        // The values of a grade sit inside LevelDatas, out of reach of Read's member pointers, so
        // a second record is parsed for them. Its empty cells from 19 on show that presets and
        // portrait values are optional.
        const std::vector<R> rows = ParseCharTemplateCSV("0,1,2,3,4,M,6,7,1,9,10,11,12,13,14,15,16,17,18,,,,,,,,\n");
        ASSERT_EQ(rows.size(), 1u);
        const R::LevelData& grade = rows[0].LevelDatas.at(0);
        EXPECT_EQ((std::vector{grade.PropertyID, grade.TalentMax, grade.Cost, grade.Strength, grade.Constitution, grade.Dexerity,
                               grade.Insight, grade.Fortune}),
                  (std::vector{7, 9, 10, 12, 13, 14, 15, 16}));
    }
    {
        using R = BattlegroundData;
        // Each effect is a group of four columns. Both survive since their requirements, 7 and 11,
        // are not 0.
        EXPECT_EQ(Read(ParseBattlegroundCSV, {}, &R::BattleGroundID, &R::BGSpriteID, &R::WeatherID, &R::MatrixTileType, &R::BGMList,
                       &R::Name, &R::ArenaEffects),
                  "0 1 2 3 4 5 6:7:8:9 10:11:12:13");
    }
    {
        using R = BattleStatusData;
        EXPECT_EQ(
            Read(ParseBattleStatusCSV, {}, &R::StatusID, &R::SpriteID, &R::ArchTypeID, &R::StatusType, &R::Source, &R::Nature,
                 &R::StatusName, &R::Description, &R::BattleFx, &R::X, &R::Y, &R::Z, &R::W, &R::S1, &R::S2, &R::S3, &R::S4, &R::StackType),
            "0 1 2 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17");
    }
    {
        using R = ItemData;
        // The small effect types 10 and 12 both land in CharRewards. The 14 in the last column is
        // a bare number and is therefore read as days, not as a date.
        EXPECT_EQ(Read(ParseItemCSV, {}, &R::ItemID, &R::SpriteID, &R::Type, &R::ItemName, &R::DiamondPrice, &R::MaxCount,
                       &R::MaxUsePerChar, &R::Usage, &R::ItemDescription, &R::EffectDescription, &R::CharRewards, &R::ExpirationDay),
                  "0 1 2 3 4 5 6 7 8 9 10:11 12:13 14");
    }
    {
        using R = AbilityData;
        EXPECT_EQ(Read(ParseAbilityCSV, {}, &R::AbilityID, &R::AbilityName, &R::AbilityMaxLevel, &R::Description), "0 1 2 3");
    }
    {
        using R = GuildDepartmentData;
        // Type comes before SpriteID here, the reverse of the home items.
        EXPECT_EQ(Read(ParseGuildDepartmentCSV, {}, &R::DepartmentID, &R::Type, &R::SpriteID, &R::DepartmentName, &R::Description,
                       &R::EffectInfo, &R::UnlockRequirement, &R::MaxLevel, &R::DefaultValue, &R::ValuePerLevel, &R::CostBase,
                       &R::CostIncrement, &R::UpgradeTimeBase, &R::UpgradeTimeIncrement),
                  "0 1 2 3 4 5 6 7 8 9 10 11 12 13");
    }
}

}  // namespace sorvane
