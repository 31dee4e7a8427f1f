/*
 * Fills a player's history with events, fights, arts and an ending, and checks what the field
 * guide makes of it. The collections come from the content folder's own guide table, so the counts
 * expected here depend on that content as well as on the fixture. Nearly all tests go through
 * Open, which starts the guide afresh and walks down from tab to group to row. After each test the
 * list of errors must be empty, so a test that provokes one has to take it out itself.
 */
#include "../../Project.h"
#include "Menu.h"
#include "engine/SceneObject.h"
#include "engine/ScrollView.h"
#include "layouts/Menu/EndingPanel.h"
#include "layouts/Menu/FieldGuide.h"
#include "layouts/UIPrefabs/FieldGuideEntry.h"
#include "localserver/ServerContent.h"
#include "model/GameEventData.h"
#include "screens/menu/UIEndingPanel.h"
#include "screens/menu/UIFieldGuide.h"
#include "server/records/FieldGuideClaims.h"
#include "ui/SlideShow.h"

namespace sorvane {

using layouts::Menu::EndingPanel, layouts::UIPrefabs::FieldGuideEntry;
using Parts = layouts::Menu::FieldGuide;

namespace {

using Guide = GuideTypeEnum;

// A player who has seen much, before the server's own entries.
struct FieldGuide : testing::Test, GameStage {
    // The values are the panel's own button IDs, so a tab can be handed to OnClick as it is.
    enum Tab {
        Places = Parts::ShowPlaces,
        People = Parts::ShowPeople,
        Arts = Parts::ShowSkills,
        Events = Parts::ShowEvents,
        Endings = Parts::ShowEndings
    };

    FieldGuide()
        : GameStage([](SceneInitializer& scene) {
              scene.AddScreen<UITopPanel>("Common/TopPanel");
              scene.AddScreen<UIFieldGuide>("Menu/FieldGuide");
              scene.AddScreen<UIEndingPanel>("Menu/EndingPanel");
              scene.AddScreen<SlideShow>("Dialogs/SlideShow");
          }) {
        texts.SetLanguage("ZH");
        const localserver::ServerContent content(InProject("content"));
        // Each type gets a collection, even one the tests don't open, so that none is missing when
        // the guide looks it up.
        for (const Guide type : ValuesOf<Guide>())
            data().FieldGuideCollection[type] = dbFieldGuideRewardCollection(type, content.FieldGuide);
        for (const auto* event : GameData::Instance()->GetEventsByPoolIDs({1})) data().AddEventCount(event->EventID, 1);
        data().AddEventCount(100002, 1);
        data().AddEventCount(200201, 0);  // met, and failed
        // The first count is of fights won and the second of fights lost. Two of these three are
        // beaten, which gives the 2/3 on the page of people.
        data().AddUnlockedNPCCount(2011, 3, 0, 0);
        data().AddUnlockedNPCCount(2012, 1, 1, 0);
        data().AddUnlockedNPCCount(2013, 0, 4, 0);  // never beaten
        for (const int id : {11001, 12001, 20101, 20102, 20103}) data().AddNewMartialArt(id, true);
        data().AddEndingCount(801, 1);
        UITopPanel::Instance->SetUserName("Wandering Ah Ming");
        UITopPanel::Instance->SetTopPanelMode(TopPanelMode::Default);
    }
    void TearDown() override { EXPECT_EQ(errors, std::vector<std::string>()); }

    ServerData& data() { return network.serverData; }
    UIElement& panel() { return *UIFieldGuide::Instance->Panel; }
    // Opens the guide anew, then the group in this row or with this id, and in that what stands in a row of its own.
    void Open(Tab tab, int entry = -1, int row = -1) {
        while (UIFieldGuide::Instance->IsPanelShown()) driver.Back();
        // The tables keep a language of their own, and it has to follow the one of the texts, or
        // pictures in another language would mix the two.
        MultiLanguageString::SetLanuage(Parse<LanguageE>(texts.Language()).value_or(LanguageE::ZH));
        UIFieldGuide::Instance->StartFieldGuidePanel();
        panel()[Parts::Tabs].OnClick(tab);
        driver.Frames(5);
        if (entry < 0) return;
        const std::vector<SceneObject*> rows = panel()[Parts::Groups].Children();
        // An entry is first taken for a group's ID and, if no group has it, for a row's number. So
        // 321 finds its group by ID, while 0 opens the first row as long as no group has the ID 0.
        const auto found = std::ranges::find(rows, entry, [](const SceneObject* group) { return group->Get<UIElement>()->EntryID; });
        if (found == rows.end())
            driver.Tap(*rows[static_cast<size_t>(entry)]->Child(0));
        else
            (*found)->Get<UIElement>()->OnClick(FieldGuideEntry::Open);
        driver.Frames(5);
        // Just people and arts have a list of their own. The other tabs share the one of events.
        const UIElement& list = tab == People ? panel()[Parts::Roster] : tab == Arts ? panel()[Parts::Skills] : panel()[Parts::Events];
        if (row >= 0) driver.Tap(*list[Parts::List].Child(row));
        driver.Wait(0.5f);
    }
};

TEST_F(FieldGuide, ShowsWhatItsGroupsAreMadeOf) {
    const struct {
        const char* Name;
        Tab Page;
        int Entry, Row;
        std::vector<const char*> Texts;
    } cases[] = {
        {"Places", Places, -1, -1, {"九龍城通", "全城3顆星", "3/3"}},
        {"Region", Places, 0, -1, {"寨城拳社", "門派踢館", "3/3", "江湖奇遇", "1/1", "5/5"}},
        {"People", People, -1, -1, {"九龍城三傑", "2/3"}},
        {"Roster", People, 0, -1, {"細雞", "???"}},
        {"Member", People, 0, 0, {"細雞", "已落敗", "寨城拳社・見習", "打卡連環拳"}},
        {"Arts", Arts, -1, -1, {"拳掌大全", "3/7"}},
        {"Skills", Arts, 0, -1, {"直拳交差", "???"}},
        {"Skill", Arts, 0, 1, {"LV. 1 / 10", "造成傷害。"}},
        {"Events", Events, -1, -1, {"辦公室風雲"}},
        {"EventList", Events, 321, 1, {"無次數上限", "無牌牙醫"}},
        {"Endings", Endings, -1, -1, {"打工仔", "？？？"}},
    };
    for (const auto& test : cases) {
        Open(test.Page, test.Entry, test.Row);
        // One after the other, as one reads.
        const std::vector<std::string> texts = driver.Texts();
        auto read = texts.begin();
        for (const char* text : test.Texts) {
            // The search goes on from the line found last, so the order counts, but two texts may
            // stand in the same line. Once one is missing, those after it fail too.
            read = std::find_if(read, texts.end(), [&](const std::string& line) { return line.find(text) != line.npos; });
            EXPECT_NE(read, texts.end()) << test.Name << " " << text << testing::PrintToString(texts);
        }
        TakePictures(std::string("FieldGuide") + test.Name, [&] { Open(test.Page, test.Entry, test.Row); });
    }
}

TEST_F(FieldGuide, EachTabBeginsAtItsTop) {
    Open(Places);
    ScrollView& view = *panel()[Parts::Groups].Parent()->Get<ScrollView>();
    view.SetPosition({0, 600});
    driver.Frames(2);
    // Makes sure the list did scroll, as otherwise the 0 below would prove nothing.
    ASSERT_GT(view.Position().y, 500);
    panel()[Parts::Tabs].OnClick(Arts);
    driver.Frames(2);
    EXPECT_EQ(view.Position().y, 0);
    // So does what a group is made of.
    ScrollView& events = *panel()[Parts::Events][Parts::List].Parent()->Get<ScrollView>();
    Open(Events, 0);
    events.SetPosition({0, 600});
    driver.Frames(2);
    ASSERT_GT(events.Position().y, 500);
    Open(Events, 0);
    EXPECT_EQ(events.Position().y, 0);
}

TEST_F(FieldGuide, TheWayBackClosesWhatIsOnTop) {
    Open(Arts, 0, 1);
    // The same objects are kept through all three steps, for going back hides them and does not
    // remove them.
    const SceneObject &list = panel()[Parts::Skills].Object(), &detail = panel()[Parts::Skills][Parts::Detail].Object();
    driver.Back();
    EXPECT_TRUE(list.Shown() && !detail.Shown());
    driver.Back();
    EXPECT_TRUE(!list.Shown() && UIFieldGuide::Instance->IsPanelShown());
    driver.Back();
    EXPECT_FALSE(UIFieldGuide::Instance->IsPanelShown());
}

TEST_F(FieldGuide, AnUnknownRegionShowsNothingOfTheLastOne) {
    data().FieldGuideCollection[Guide::Region].IDListList[1].IDList = {99};
    // A good region is opened first, so that there is something that could be left standing when
    // the unknown one follows.
    Open(Places, 0);
    EXPECT_TRUE(driver.Sees("寨城拳社"));
    Open(Places, 1);
    EXPECT_TRUE(driver.Sees("0/0"));
    EXPECT_FALSE(driver.Sees("寨城拳社"));
    // Compares the errors and empties the list in one go. Left in place, this one would fail the
    // check in TearDown.
    EXPECT_EQ(std::exchange(errors, {}), std::vector<std::string>{"Undefined Region ID 99"});
}

TEST_F(FieldGuide, AnEndingIsPlayedAgainOnceItWasReached) {
    // The fixture has reached one ending, in row 0. The one in row 1 answers with a note instead
    // of playing.
    Open(Endings, 1);
    EXPECT_TRUE(driver.Sees("這個結局還未達成"));
    Open(Endings, 0);
    EXPECT_TRUE(driver.WaitUntil([] { return UIEndingPanel::IsEndingActive(); }));
    driver.Wait(4);
    UIEndingPanel::Instance->Panel->OnClick(EndingPanel::Skip);
    // Skipping has to lead on to a page where this text can be reached, not just stop the
    // pictures.
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("結局"); }));
    TakePictures("Ending", [&] {
        UIEndingPanel::Instance->SetEndingList({801, 802}, {}, true);
        UIEndingPanel::Instance->LoadEndings(true);
        driver.Wait(9);
    });
}

TEST_F(FieldGuide, CountsWhatCanBeClaimed) {
    const auto count = [this](Guide type) { return FieldGuideClaims::GetUnclaimFGCountByType(data(), type); };
    EXPECT_EQ(count(Guide::Region), 2) << "all stars of one region, and the first milestone";
    EXPECT_EQ(count(Guide::NPC), 0);
    EXPECT_EQ(count(Guide::Endings), 2);
    // Puts a message about one fighter in line and tells whether there was anything to play, which
    // is so only when the whole group is beaten.
    const auto isToldOf = [this](int npc) {
        manager().SetFieldGuideObtainMessage({{static_cast<int>(Guide::NPC), npc}});
        return manager().PlayFieldGuideObtainMessage({});
    };
    EXPECT_FALSE(isToldOf(2013)) << "not all of them are beaten";
    // One win for the last of the three completes the group, although the four defeats remain.
    data().AddUnlockedNPCCount(2013, 1, 0, 0);
    EXPECT_TRUE(isToldOf(2013));
    EXPECT_EQ(count(Guide::NPC), 1);
    // 2 for regions, 1 for people and 2 for endings make 5, so the other types add nothing.
    EXPECT_EQ(FieldGuideClaims::GetUnclaimFGCount(data()), 5);
    // Takes the region's own reward and the four milestones, which leaves nothing to claim there.
    for (const int id : {501, 701, 702, 703, 704}) data().AddCompleteFieldGuide(id);
    EXPECT_EQ(count(Guide::Region), 0);
    EXPECT_EQ(FieldGuideClaims::GetMilestone(data(), Guide::Region)->FGR_ID, 704) << "the last one stays in sight";
}

}  // namespace
}  // namespace sorvane
