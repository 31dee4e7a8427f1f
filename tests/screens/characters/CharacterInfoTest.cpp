/*
 * Opens the character sheet on the shared stage and compares what its tabs show with the
 * character, the fighter or the log behind them. The fixture reaches tabs by number, finds the
 * figure beside a caption and reads the log from top to bottom. Some tests change the data while
 * the sheet is open and then select the tab again, which has to bring the change onto the page.
 * Others hand in a second character and check that it can be looked at but not altered.
 */
#include "../../ui/Figures.h"
#include "Characters.h"
#include "game/GameManagerGuild.h"
#include "layouts/Characters/CharacterInfo.h"
#include "layouts/Characters/CombatTab.h"
#include "layouts/Characters/LogLine.h"
#include "layouts/Characters/LogTab.h"
#include "layouts/Characters/SkillSlot.h"
#include "layouts/Characters/TalentPage.h"
#include "model/CombatStats.h"
#include "tables/GameText.h"

namespace sorvane {

using layouts::Characters::CharacterInfo, layouts::Characters::CombatTab, layouts::Characters::LogLine, layouts::Characters::LogTab,
    layouts::Characters::SkillSlot, layouts::Characters::TalentPage;

namespace {

using enum UICharacterInfo::ViewMode;

struct Sheet : Characters {
    UICharacterInfo& sheet = *UICharacterInfo::Instance;
    // The mode's number is the index of its page, so the order of ViewMode and the order of the
    // pages in the layout must agree.
    UIElement& Tab(UICharacterInfo::ViewMode tab) { return sheet.Panel[CharacterInfo::Pages][static_cast<int>(tab)]; }
    // Goes through the click handler of the tab row with the same number, then lets two frames
    // pass so that the page is filled before a test reads or taps it.
    void Open(UICharacterInfo::ViewMode tab) {
        sheet.Panel[CharacterInfo::Tabs].OnClick(static_cast<int>(tab));
        driver.Frames(2);
    }
    // The search is limited to the Basic page, so the same caption on another tab cannot supply
    // the figure.
    int Beside(const std::string& caption) { return FigureBeside(Tab(Basic).Object(), caption); }
    // Of the log, from the top.
    std::vector<std::string> Lines() {
        std::vector<std::string> lines;
        // Headings with a date are lines of this list too, and the order of the children is kept,
        // so a comparison covers the grouping as well as the words.
        for (const SceneObject* line : Tab(UICharacterInfo::ViewMode::Notification)[LogTab::List].Children())
            lines.push_back(Ref(line->Get<UIElement>())[LogLine::Text].Text());
        return lines;
    }
};

TEST_F(Sheet, TellsEverythingInFiveTabs) {
    character().Talents = {101, 201};
    player.Notifications = {{1, "心情+3", NoteColor::Beneficial, CharValues::Mood}};
    sheet.StartCharInfo_SinglePlay();
    EXPECT_TRUE(Sees("Ah Ming"));
    const char* names[] = {"SheetBasic", "SheetCombat", "SheetTalent", "SheetAbility", "SheetLog"};
    const char* texts[] = {"後生", "蓋印鐵掌", "暑期工老手", "機靈取巧", "心情+3"};
    character().Strength = character().Constitution = character().Dexerity = character().Insight = character().Fortune = 99;
    character().Veterancy = 123456;
    for (int i = 0; i < 5; ++i) {
        // The index is copied into the closure, and the same click is used for the check and
        // handed to TakePictures.
        const auto open = [&, i] { sheet.Panel[CharacterInfo::Tabs].OnClick(i); };
        open();
        EXPECT_TRUE(Sees(texts[i])) << names[i];
        TakePictures(names[i], open);
    }
    // An error collected while the tabs were opened fails the test even if every expected text was
    // found.
    EXPECT_EQ(errors, std::vector<std::string>());
}

// Each caption has its own figure on its right.
TEST_F(Sheet, TellsWhatTheCharacterIsAndHowItFights) {
    CharData& who = character();
    who.Strength = 10, who.Constitution = 20, who.Dexerity = 30, who.Insight = 40, who.Fortune = 50;
    // Quests and home items are stored as an ID with a count, and the sheet shows the sum of the
    // counts: 20 + 2 gives 22 quests, 20 + 7 gives 27 items. The neighbouring counts run from 21
    // to 28, so a figure under the wrong caption is noticed.
    who.OfficeEventCount = 21, who.CompletedQuests = {{1, 20}, {2, 2}}, who.NotWorkingCount = 23, who.TakeLeaveSuccessCount = 24;
    // The adventure events are the exception among these counts: 26 are stored and the table below
    // expects half of them, 13.
    who.Veterancy = 25, who.AdventureEventCount = 26, who.HomeItems = {{1, 20}, {2, 7}}, who.ReadingCount = 28;
    who.Initiative = 30, who.Evasion = 60, who.Accuracy = 90, who.MeleeDefence = 10, who.WeaponDefence = 20, who.DamageReduction = 7;
    // Four years of 365 days lie behind this day, so the expected age is the template's age plus
    // 4.
    who.DayElapsed = 4 * 365 + 1;  // the first day of the fifth year
    const int ageAtFirst = GameData::Instance()->GetCharTemplate(who.CharTemplateID)->Age;
    // The expected combat figures come from the game's own rules. This has to follow the
    // assignments above, or the fighter would be built from the old attributes.
    const CombatCharData fighter = GameSystem::GenerateCombatCharData(who, *GameData::Instance(), false);
    sheet.StartCharInfo_SinglePlay();
    driver.Frames(3);

    const std::pair<const char*, float> figures[] = {
        {"Stat_Strength", static_cast<float>(who.StrengthCurrent())},
        {"Stat_Constitution", static_cast<float>(who.ConstitutionCurrent())},
        {"Stat_Dexerity", static_cast<float>(who.DexerityCurrent())},
        {"Stat_Insight", static_cast<float>(who.InsightCurrent())},
        {"Stat_Fortune", static_cast<float>(who.FortuneCurrent())},
        {"CharInfo_Age", static_cast<float>(ageAtFirst + 4)},
        {"CharInfo_OfficeEvents", 21},
        {"CharInfo_Quests", 22},
        {"CharInfo_NotWorking", 23},
        {"CharInfo_LeaveTaken", 24},
        {"GameStat_Veterancy", 25},
        {"CharInfo_AdventureEvents", 13},
        {"CharInfo_HomeItems", 27},
        {"CharInfo_BooksRead", 28},
        {"Stat_HealthMax", fighter.HealthMax},
        {"Stat_ManaMax", fighter.ManaMax},
        {"Stat_StartMana", fighter.ManaCurrent},
        {"Stat_Initiative", fighter.Initiative},
        {"Stat_Attack", fighter.Attack},
        {"Stat_Evasion", fighter.Evasion},
        {"Stat_Accuracy", fighter.Accuracy},
        {"Stat_CritMod", fighter.CritDamageMod},
        {"Stat_MeleeDefence", fighter.MeleeDefence},
        {"Stat_WeaponDefence", fighter.WeaponDefence},
        {"CharInfo_DamageReduction", fighter.DamageReduction},
    };
    // Beside returns a whole number while the expected value may have a fraction. With a tolerance
    // of 0.99, a value of 12.7 accepts 12 or 13 but not 11, so the page may cut off or round.
    for (const auto& [caption, figure] : figures)
        EXPECT_NEAR(static_cast<float>(Beside(Localization::Get(caption))), figure, 0.99f) << caption;
}

// So it is with what the guild makes of a character.
TEST_F(Sheet, TellsHowTheGuildFights) {
    using enum CombatStat;
    const std::pair<const char*, CombatStat> figures[] = {
        {"Stat_HealthMax", Health},
        {"Stat_ManaMax", Mana},
        {"Stat_StartMana", ManaStart},
        {"Stat_Initiative", Initiative},
        {"Stat_Attack", AttackBase},
        {"Stat_Evasion", EvasionBase},
        {"Stat_Accuracy", AccuracyBase},
        {"Stat_CritMod", CritDamageModBase},
        {"Stat_MeleeDefence", MeleeDefenceBase},
        {"Stat_WeaponDefence", WeaponDefenceBase},
        {"CharInfo_DamageReduction", DamageReductionBase},
    };
    // A copy, so the figures written below stay out of the guild's own record.
    GuildCharData fighter = *GameManagerGuild::GetGuildCharData(7);
    // The stats get 101 to 111 in the order of the table. No two are equal, so two captions that
    // swapped their figures would both fail.
    for (int figure = 100; const auto& [caption, stat] : figures) fighter.BaseStats[stat] = ++figure;
    sheet.StartCharInfo_GuildMode(fighter, network.serverData.PlayerCharacters.front());
    driver.Frames(3);
    // Counts through the table again from 100, which gives each caption the number its stat
    // received. The increment may stand inside the macro because EXPECT_EQ evaluates its arguments
    // once.
    for (int figure = 100; const auto& [caption, stat] : figures) EXPECT_EQ(Beside(Localization::Get(caption)), ++figure) << caption;
}

TEST_F(Sheet, OnlyTheOneBeingRaisedCanBeChanged) {
    // The copy has the same content as the character being raised, so only the pointer handed to
    // the sheet tells the two rounds apart. A null pointer stands for the character being raised.
    const CharData other = character();
    for (const bool isOther : {true, false}) {
        sheet.StartCharInfo_SinglePlay(isOther ? &other : nullptr);
        Open(Combat);
        driver.Tap("蓋印鐵掌");
        driver.Wait(0.3f);
        EXPECT_EQ(UICombatSkillSelection::Instance->IsPanelShown(), !isOther);
        // Called in both rounds, whether or not the selection opened, so that nothing lies over
        // the sheet when the next tab is used.
        UICombatSkillSelection::Instance->ForceQuit();
        Open(Talent);
        EXPECT_EQ(driver.Sees("加入履歷"), !isOther);
        // Aims at the place and not at a caption, since the caption checked above is missing when
        // another character is shown.
        driver.Tap(Tab(Talent)[TalentPage::Usage].Object().PageRect().Center());
        EXPECT_EQ(UITalentSelector::Instance->IsPanelShown(), !isOther);
        UITalentSelector::Instance->ForceQuit();
    }
}

TEST_F(Sheet, AClosedSlotSaysSo) {
    sheet.StartCharInfo_SinglePlay();
    Open(Combat);
    // The slots name the level of technique 30001 that opens them, one at level 2 and one at level
    // 3.
    for (const char* level : {"2", "3"})
        EXPECT_TRUE(Sees(Localization::Format("UI_UnlockedBySkill", {GameText::GetFoundationTechName(30001), level}))) << level;
    // Index 1 holds the ultimate and index 2 the first strike, as the next test shows, so index 3
    // is the second strike and the message counts it as such.
    driver.Tap(Tab(Combat)[CombatTab::Slots][3].Object());
    EXPECT_TRUE(Sees("第2個外功欄位尚未解鎖。"));
}

TEST_F(Sheet, AChosenLevelTakesThePlaceOfTheLearnedOne) {
    character().SpecialStrikes[character().UltimateStrikeID] = 5;
    character().SpecialStrike1_ID = 20101;
    character().SpecialStrikes[20101] = 3;
    sheet.StartCharInfo_SinglePlay();
    // The label is taken before the tab is opened and read again after the second opening. This
    // counts on the slot being refilled in place and not built anew.
    const Label& level = Tab(Combat)[CombatTab::Slots][1][SkillSlot::Level];
    Open(Combat);
    EXPECT_EQ(level.Text(), "Lv.5");
    EXPECT_EQ(Tab(Combat)[CombatTab::Slots][2][SkillSlot::Level].Text(), "Lv.3");
    // The learned level stays 5. A chosen level of 2 is shown in its stead, and the yellow marks
    // that it is not the learned one.
    character().USLevel = 2;
    Open(Combat);
    EXPECT_EQ(level.Text(), "<color=yellow>Lv.2</color>");
}

TEST_F(Sheet, TheLogHasTheNewestDayFirst) {
    sheet.StartCharInfo_SinglePlay();
    Open(Notification);
    EXPECT_EQ(Lines(), std::vector<std::string>());
    EXPECT_TRUE(Sees("日子還未留下甚麼痕跡。"));
    // Days count from 0 and dates from 1, so day 4 is headed as the 5th and day 6 as the 7th.
    // Within a day the later note comes first too, hence b before a under a single heading.
    for (const auto& [day, text] : {std::pair{4, "a"}, {4, "b"}, {6, "c"}}) player.Notifications.push_back({day, text});
    Open(Notification);
    EXPECT_EQ(Lines(), (std::vector<std::string>{"<b>第1年1月7日</b>", "c", "<b>第1年1月5日</b>", "b", "a"}));

    CharData other = character();
    other.CharID = 8;
    // The log of another character is kept under its ID. The sheet must read that one and leave
    // out the notes a, b and c, which belong to the player's current character.
    manager().SaveNotificationLog(8, {{2, "its own past"}});
    sheet.StartCharInfo_SinglePlay(&other);
    Open(Notification);
    EXPECT_EQ(Lines(), (std::vector<std::string>{"<b>第1年1月3日</b>", "its own past"}));
}

}  // namespace
}  // namespace sorvane
