#include "Characters.h"
#include "layouts/Characters/CharacterInfo.h"
#include "layouts/Characters/CombatTab.h"
#include "layouts/Characters/LogLine.h"
#include "layouts/Characters/LogTab.h"
#include "layouts/Characters/SkillSlot.h"
#include "layouts/Characters/TalentPage.h"

namespace sorvane {

using layouts::Characters::CharacterInfo, layouts::Characters::CombatTab, layouts::Characters::LogLine, layouts::Characters::LogTab,
    layouts::Characters::SkillSlot, layouts::Characters::TalentPage;

namespace {

struct Sheet : Characters {
    UICharacterInfo& sheet = *UICharacterInfo::Instance;
    UIElement& Tab(UICharacterInfo::ViewMode tab) { return sheet.Panel[CharacterInfo::Pages][static_cast<int>(tab)]; }
    void Open(UICharacterInfo::ViewMode tab) {
        sheet.Panel[CharacterInfo::Tabs].OnClick(static_cast<int>(tab));
        driver.Frames(2);
    }
    // Of the log, from the top.
    std::vector<std::string> Lines() {
        std::vector<std::string> lines;
        for (const SceneObject* line : Tab(UICharacterInfo::ViewMode::Notification)[LogTab::List].Children())
            lines.push_back(Ref(line->Get<UIElement>())[LogLine::Text].Text());
        return lines;
    }
};
using enum UICharacterInfo::ViewMode;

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
        const auto open = [&, i] { sheet.Panel[CharacterInfo::Tabs].OnClick(i); };
        open();
        EXPECT_TRUE(Sees(texts[i])) << names[i];
        TakePictures(names[i], open);
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Sheet, OnlyTheOneBeingRaisedCanBeChanged) {
    const CharData other = character();
    for (const bool isOther : {true, false}) {
        sheet.StartCharInfo_SinglePlay(isOther ? &other : nullptr);
        Open(Combat);
        driver.Tap("蓋印鐵掌");
        driver.Wait(0.3f);
        EXPECT_EQ(UICombatSkillSelection::Instance->IsPanelShown(), !isOther);
        UICombatSkillSelection::Instance->ForceQuit();
        Open(Talent);
        EXPECT_EQ(driver.Sees("加入履歷"), !isOther);
        driver.Tap(Tab(Talent)[TalentPage::Usage].Object().PageRect().Center());
        EXPECT_EQ(UITalentSelector::Instance->IsPanelShown(), !isOther);
        UITalentSelector::Instance->ForceQuit();
    }
}

TEST_F(Sheet, AClosedSlotSaysSo) {
    sheet.StartCharInfo_SinglePlay();
    Open(Combat);
    driver.Tap(Tab(Combat)[CombatTab::Slots][3].Object());
    EXPECT_TRUE(Sees("第2個外功欄位尚未解鎖。"));
}

TEST_F(Sheet, AChosenLevelTakesThePlaceOfTheLearnedOne) {
    character().SpecialStrikes[character().UltimateStrikeID] = 5;
    sheet.StartCharInfo_SinglePlay();
    const Label& level = Tab(Combat)[CombatTab::Slots][1][SkillSlot::Level];
    Open(Combat);
    EXPECT_EQ(level.Text(), "Lv.5");
    character().USLevel = 2;
    Open(Combat);
    EXPECT_EQ(level.Text(), "<color=yellow>Lv.2</color>");
}

TEST_F(Sheet, TheLogHasTheNewestDayFirst) {
    sheet.StartCharInfo_SinglePlay();
    Open(Notification);
    EXPECT_EQ(Lines(), std::vector<std::string>());
    EXPECT_TRUE(Sees("日子還未留下甚麼痕跡。"));
    for (const auto& [day, text] : {std::pair{4, "a"}, {4, "b"}, {6, "c"}}) player.Notifications.push_back({day, text});
    Open(Notification);
    EXPECT_EQ(Lines(), (std::vector<std::string>{"<b>第1年1月7日</b>", "c", "<b>第1年1月5日</b>", "b", "a"}));

    CharData other = character();
    other.CharID = 8;
    manager().SaveNotificationLog(8, {{2, "its own past"}});
    sheet.StartCharInfo_SinglePlay(&other);
    Open(Notification);
    EXPECT_EQ(Lines(), (std::vector<std::string>{"<b>第1年1月3日</b>", "its own past"}));
}

}  // namespace
}  // namespace sorvane
