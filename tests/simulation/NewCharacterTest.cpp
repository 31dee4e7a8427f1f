/*
 * Creates characters from small tables and checks both the texts that are handed out and the saved
 * state read back from them. The tests cover what the seeds, talents, star grade and skill presets
 * leave on a new character, and how a status acts at the moment it is applied. Exact numbers are
 * expected throughout, so a change of the tables below, or of the number of draws, shows up here.
 */
#include "simulation/NewCharacter.h"

#include <gtest/gtest.h>

#include "../model/CharacterTables.h"
#include "foundation/Json.h"
#include "foundation/RuleError.h"
#include "model/BookData.h"
#include "model/CharDataRaw.h"
#include "model/WorkHardAction.h"
#include "simulation/SystemActions.h"

namespace sorvane {
namespace {

// Tables with enough to offer on a first day.
struct FirstDayTables : CharacterTables {
    FirstDayTables() {
        // Six of each with equal rates, while a new character is offered four, so there is a real
        // choice to draw.
        std::vector<WorkHardAction> actions(6);
        std::vector<BookData> books(6);
        for (int i = 0; i < 6; ++i) {
            actions[i].ActionID = books[i].BookID = i + 1;
            actions[i].EncounterRate = books[i].EncounterRate = 10;
        }
        Tables.WorkHard.Union({actions, &WorkHardAction::ActionID});
        Tables.Book.Union({books, &BookData::BookID});
        // Of these four techniques a new character is expected to know 30001 and 30002 only; the
        // other two are there to be left out.
        AddTechnique(30001, 5);
        AddTechnique(30002, 5, CombatStyle::Blade, {}, 1);
        AddTechnique(30003, 5, CombatStyle::Chi, {}, 1);
        AddTechnique(30004, 5, CombatStyle::Blade, {}, 2);
        // Talent 7 is passed in by the first test and turns 5000 of money into 5500. Talent 301
        // isn't passed in by a test; it shows at star grade 3, as 1030 experience instead of 1000.
        AddTalent(7, {{TalentEffectType::StartMoney, 500}});
        AddTalent(301, {{TalentEffectType::StartExp, 30}});
        CompanyData other;
        other.CompanyID = 13;
        // With 1 as the entry, start and highest rank, the one possible offer is {13, 1}.
        other.EntryJobRankMax = other.StartJobRank = other.MaxJobRank = 1;
        Tables.Company.Union({{other}, &CompanyData::CompanyID});
    }
};

}  // namespace

TEST(NewCharacter, BeginsTheSameFromTheSameSeeds) {
    const GameData data = FirstDayTables().Build();
    std::vector<int> fieldGuide;
    auto create = [&] { return GameSystem::GetNewCharacterJson(data, 100, 1, "[7]", {11, 12, 13, 14}, fieldGuide, true); };
    const std::optional<NewCharacterTexts> texts = create();
    ASSERT_TRUE(texts);
    // The second call gets the field guide that the first has already filled, and must still save
    // the same character.
    EXPECT_EQ(create()->SavedCharacter, texts->SavedCharacter);
    EXPECT_EQ(texts->RepresentativeSkill, "20201~1");
    const CombatCharData fighter = *FromJson<CombatCharData>(texts->CombatForm);
    const float attributes[] = {fighter.Strength, fighter.Constitution, fighter.Dexerity, fighter.Insight, fighter.Fortune};
    // The combat form has 1 to 5 here, while the saved character below still has a Strength of 0.
    for (int i = 0; i < 5; ++i) EXPECT_EQ(attributes[i], i + 1);

    const CharDataRaw saved = *FromJson<CharDataRaw>(texts->SavedCharacter);
    EXPECT_EQ(saved.TotalCashGain, 5500);
    EXPECT_EQ(saved.Exp, 1000);
    EXPECT_EQ(saved.CurrentGameDayPhase, GameDayPhase::NewGameStart);
    EXPECT_EQ(saved.TutorialStep, 1);
    EXPECT_EQ(saved.Strength, 0);
    EXPECT_FALSE(saved.CharacterName);
    EXPECT_EQ(saved.SpecialStrike2_ID, -1);
    EXPECT_EQ(saved.FoundationTechs, (OrderedMap<int, int>{{30001, 1}, {30002, 1}}));
    EXPECT_EQ(saved.ActionSelection.at(ActionType::WorkHard).size(), 4u);
    EXPECT_EQ(saved.BookSelections.size(), 4u);
    EXPECT_EQ(saved.JobChangeSelections, (std::vector<ValuePair>{{13, 1}}));
    for (int value : {saved.Attack, saved.Initiative, saved.Evasion, saved.Accuracy, saved.MeleeDefence, saved.WeaponDefence})
        EXPECT_EQ(value, 20);
    EXPECT_EQ(saved.HealthMax, 200);
    EXPECT_EQ(saved.Mana, 150);
    EXPECT_EQ(saved.EncounterIndex, 50);
    EXPECT_EQ(saved.EvaluationIndex, 50);
    EXPECT_EQ(saved.SpecialStrikes, (OrderedMap<int, int>{{20201, 1}, {20101, 1}}));
    // The first of the four seeds. Its count of use is still 0, so creating a character must not
    // draw from this stream.
    EXPECT_EQ(saved.ActionResultSeed, 11);
    EXPECT_EQ(saved.ActionResultSeedUse, 0);
    EXPECT_EQ(saved.ActionSelectionSeedUse, 8);  // four kinds of work and four books
    EXPECT_EQ(saved.BattleSeedUse, 0);
    // Searched in the text itself, so that the order of the keys counts as well: 15 stands before
    // 12.
    EXPECT_NE(texts->SavedCharacter.find(R"("84":{"11":1,"15":1,"12":1,"13":1,"14":1})"), std::string::npos);
}

TEST(NewCharacter, LearnsWhatItsStarGradeUnlocks) {
    const struct {
        int starGrade;
        std::vector<int> fieldGuide;
    } cases[] = {{1, {15002, 20201, 20101}}, {3, {15002, 20201, 20101, 20301}}, {5, {15002, 20201, 20101, 20301, 20302}}};
    const GameData data = FirstDayTables().Build();
    std::vector<int> fieldGuide;
    for (const auto& c : cases) {
        // One list serves all the cases and must match exactly each time, so the call has to
        // replace what the case before left in it.
        const auto texts = GameSystem::GetNewCharacterJson(data, 100, c.starGrade, "[]", {}, fieldGuide, false);
        EXPECT_EQ(fieldGuide, c.fieldGuide) << c.starGrade;
        const CharDataRaw saved = *FromJson<CharDataRaw>(texts->SavedCharacter);
        EXPECT_EQ(saved.TutorialStep, 0);
        EXPECT_EQ(saved.Exp, c.starGrade == 3 ? 1030 : 1000) << "the third grade has a talent of its own";
    }
    // This character gives an empty result, whereas a star grade of 6 throws.
    EXPECT_FALSE(GameSystem::GetNewCharacterJson(data, 1, 1, "[]", {}, fieldGuide, false));
    EXPECT_THROW(GameSystem::GetNewCharacterJson(data, 100, 6, "[]", {}, fieldGuide, false), RuleError);

    // Presets that are left out or name a skill twice.
    CharTemplate odd = *data.GetCharTemplate(100);
    odd.InnerStrengthPreset = {};
    // Both presets name 20101, which may stand in the field guide just once.
    odd.UltimatePreset = odd.SStrike1Preset = {20101, 1};
    GameRandom actions(1, 0), events(2, 0);
    const CharData charData = GameSystem::CreateNewCharData(odd, 5, {}, "", actions, events, data, fieldGuide, false);
    EXPECT_EQ(fieldGuide, (std::vector{20101, 20302}));
    EXPECT_TRUE(charData.InnerStrengths.empty());
}

// A status with a trigger day changes the value at once if it is applied on that day. On day 0 the
// cash rises to 50; on day 1 the entry is still made, but the cash stays at 50. The character is
// kept between the rounds except for the status list, and autoID counts on, which gives the
// entries 1 and 2.
TEST(NewStatus, ChangesTheCharacterOnItsDay) {
    CharacterTables tables;
    tables.AddStatus(1, CharStatus::Operation::PermaValueChange, {{301, 50}}, 0, CharStatus::TriggerDays::Wednesday);
    const GameData data = tables.Build();
    CharData charData;
    int autoID = 1;
    GameRandom random(1, 0);
    // Day 0 is a Wednesday.
    for (int day : {0, 1}) {
        charData.DayElapsed = day;
        charData.CharStatus.clear();
        const CharStatusEntry* entry = GameSystem::ApplyNewStatusEffect(charData, *data.GetCharStatus(1), autoID, data, random);
        ASSERT_TRUE(entry);
        EXPECT_EQ(entry->AutoID, day + 1);
        EXPECT_EQ(charData.Cash(), 50);
    }
}

}  // namespace sorvane
