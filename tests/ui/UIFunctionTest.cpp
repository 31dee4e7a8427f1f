/*
 * Checks the shared list, tab and star helpers by what ends up on a running page. The Lists
 * fixture starts a stage with ListPage on it, opens that page as a pop-up and keeps its panel and
 * list at hand. The tests then call a helper or tap a widget, let the driver run frames where the
 * result takes time, and read back rows, sprites, sizes or the words gathered in ListPage::heard.
 */
#include "layouts/Sample/KitList.h"
#include "layouts/UIPrefabs/ActionEntry.h"
#include "ui/UIFunction.h"

#include "Pictures.h"
#include "Stage.h"
#include "assets/SpriteIds.h"
#include "engine/Layouts.h"
#include "layouts/UIPrefabs/TalentTab.h"
#include "ui/Lists.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Sample::KitList;

namespace {

using namespace UIFunction;

// The kit's own sample of a page with a list.
struct ListPage : UIControl {
    static inline Ref<ListPage> Instance;
    std::string heard;

    // Every handler adds a word to heard, so one string tells which calls came and in what order.
    // The third tab has an empty handler: selecting it must work and add no word.
    void OnSceneLoad() override {
        Panel->On(KitList::Back, [this] { heard += "exit "; });
        Panel->On(KitList::Help, [this](UIElement& element) { heard += "help of " + element.Object().Name() + " "; });
        SetTabs(Panel[KitList::Kinds], {[this] { heard += "all "; }, [this] { heard += "gifts "; }, {}});
    }
};

struct Lists : testing::Test, Stage {
    // Stage is a base, so the page exists by the time the members below take references from
    // ListPage::Instance. The pop-up opens after that, in the body.
    Lists() : Stage([](SceneInitializer& scene) { scene.AddScreen<ListPage>("Sample/KitList"); }) {
        UIControl::LayerControl->OpenPopUpPage(*ListPage::Instance);
        driver.Frames(2);
    }
    // Has to stand before list, which is looked up through it.
    UIElement& panel = *ListPage::Instance->Panel;
    SceneObject& list = panel[KitList::Letters];
    int Rows() const { return list.ChildCount(); }

    // An element with so many images in a row.
    UIElement& Marks(int count) {
        SceneObject& object = SceneObject::Create("Marks", panel.Object());
        UIElement& element = object.Add<UIElement>();
        for (int i = 0; i < count; ++i) element.Images.Set(i, SceneObject::Create("Mark", object).Add<Image>());
        return element;
    }
    // What its images show; "-" for a hidden one.
    static std::string Look(const UIElement& element) {
        std::string look;
        for (int i = 0; i < element.Images.Count(); ++i) {
            const Image& image = element.Images[i];
            // Hidden wins over the sprite: a hidden image gives "-" even if it has one. An image
            // that shows but has no sprite gives "none".
            look += (i ? " " : "") + (!image.Object().Shown() ? "-" : image.Sprite() ? image.Sprite()->Name() : "none");
        }
        return look;
    }
};

TEST_F(Lists, FillFromThePoolAndSayWhenTheyAreEmpty) {
    const auto fill = [](UIElement& row, const std::string& name) { row[layouts::UIPrefabs::ActionEntry::Name].SetText(name); };
    std::vector<std::string> names;
    for (int i = 0; i < 45; ++i) names.push_back("row " + std::to_string(i));
    FillList(list, UIPrefabType::ActionEntry, names, fill);
    // Rows come ten at a time: 10 at once, then 10 in each of the next two frames, which makes 30
    // of the 45.
    EXPECT_EQ(Rows(), 10);
    driver.Frames(2);
    EXPECT_EQ(Rows(), 30);
    // Filled anew on its way, it forgets the rest.
    names.resize(3);
    // 15 names of the first fill are still waiting here. At ten a frame, six frames would be
    // enough to bring them, so a count of 3 proves that they were dropped.
    FillList(list, UIPrefabType::ActionEntry, names, fill);
    driver.Frames(6);
    EXPECT_EQ(Rows(), 3);
    EXPECT_TRUE(driver.Sees("row 2") && !driver.Sees("row 3") && !driver.Sees(texts.Text("UI_Empty")));
    TakePictures("KitList");
    FillList(list, UIPrefabType::ActionEntry, std::vector<std::string>{}, fill);
    driver.Frames(2);
    EXPECT_TRUE(driver.Sees(texts.Text("UI_Empty")) && !driver.Sees("row 0"));
    TakePictures("KitEmptyList");
}

TEST_F(Lists, HaveTabsAndButtonsThatCallTheScreen) {
    UIElement& tabs = panel[KitList::Kinds];
    EXPECT_EQ(Look(tabs), "TabOn - -");
    // Tab 1 says gifts, tab 0 says all, and tab 2 says nothing but still becomes the selected one.
    for (const int tab : {1, 0, 2}) driver.Tap(tabs.Labels[tab].Object());
    panel.OnClick(KitList::Back), panel.OnClick(KitList::Help);
    EXPECT_EQ(ListPage::Instance->heard, "gifts all exit help of KitList ");
    EXPECT_EQ(Look(tabs), "- - TabOn");
    EXPECT_EQ(tabs.Labels[2].FontSize(), 50);
    EXPECT_EQ(tabs.Labels[1].FontSize(), 45);
    EXPECT_TRUE(tabs.Outlines[1].Enabled() && !tabs.Outlines[2].Enabled());
    // The tabs are 0 to 2; an index past them leaves the selection as it was.
    OnTabSelect(tabs, 3);
    EXPECT_EQ(Look(tabs), "- - TabOn");
}

TEST_F(Lists, ShowMarksThatCountUp) {
    // Each case gets its own row of Count images, so "none" marks one that the helper left without
    // a sprite. With 7 images and a most of 5 the last two are hidden; with 4 images the same call
    // changes nothing. SetBookMarkDot with -1 sets all dots but the active one to idle, with 0
    // just dot 0.
    const struct {
        int Count;
        std::function<void(UIElement&)> Set;
        const char* Look;
    } cases[] = {
        {7, [](UIElement& p) { SetStarPanel(p, 3, 5); }, "Star Star Star NoStar NoStar - -"},
        {4, [](UIElement& p) { SetStarPanel(p, 3, 5); }, "none none none none"},
        {5, [](UIElement& p) { SetDecimalStarPanel(p, 2.5f, 5); }, "Star Star HalfStar NoStar NoStar"},
        {5, [](UIElement& p) { SetDecimalStarPanel(p, 3.0f, 5); }, "Star Star Star NoStar NoStar"},
        {3,
         [](UIElement& p) {
             SetRegionTripleStarPanel(p, {true, false, true});
         },
         "StarBig NoStarBig StarBig"},
        {5, [](UIElement& p) { SetDifficultyPanel(p, 1, 3); }, "Icon_Danger Icon_DangerNull Icon_DangerNull - -"},
        {3, [](UIElement& p) { SetTalentDotPanel(p, 2, 3); }, "Dot_Active Dot_Active Dot_Idle"},
        {4, [](UIElement& p) { SetBookMarkDot(p.Images, 2, -1); }, "Dot_Idle Dot_Idle Dot_Active Dot_Idle"},
        {4, [](UIElement& p) { SetBookMarkDot(p.Images, 2, 0); }, "Dot_Idle none Dot_Active none"},
    };
    for (const auto& test : cases) {
        UIElement& marks = Marks(test.Count);
        test.Set(marks);
        EXPECT_EQ(Look(marks), test.Look);
    }
    UIElement& colours = CreateUIElement(Marks(2), panel.Object());
    // Image 1 is the selected one and takes the first colour, red; image 0 takes the second, blue.
    TabSelectColorChange(1, colours.Images, {1, 0, 0}, {0, 0, 1});
    EXPECT_TRUE(colours.Images[0].Color().b == 1 && colours.Images[1].Color().r == 1);
    // Two images a tab, the second for when it is not selected.
    UIElement& pairs = Marks(6);
    // Images 1, 3 and 5 become the unselected looks of tabs 0 to 2. With tab 1 selected, image 2
    // shows and 3 hides, and in the other two pairs it is the other way round.
    for (int i = 1; i < 6; i += 2) pairs.Images[i].Object().SetName("TabInactive");
    OnTabSelect(pairs, 1);
    EXPECT_EQ(Look(pairs), "- none none - - none");
}

TEST_F(Lists, ExpandOneTabAtATime) {
    UIElement* tabs[2];
    for (UIElement*& tab : tabs) {
        SceneObject& object = SceneObject::Create("Tab", panel.Object());
        tab = &object.Add<UIElement>();
        auto& player = object.Add<ClipPlayer>();
        for (const auto& clip : engine.Layouts.LoadClips("Common/Moves")) player.AddClip(clip);
        // The helper is given the element and no player, so the clips have to be in the slot where
        // a TalentTab keeps them.
        tab->Animations.Set(layouts::UIPrefabs::TalentTab::Moves.Number, player);
    }
    Ref<UIElement> open;
    // All hits share open, which holds the expanded tab: that is how a hit on tab 1 can fold tab 0
    // again.
    const auto hit = [&](int tab) { OnExpandibleTabHit(*tabs[tab], open, "TabExpand160_320", "TabMinimize320_160"); };
    hit(0), hit(0);  // the second while it still opens
    driver.Wait(0.4f);
    EXPECT_EQ(tabs[0]->Object().Size().y, 320);
    hit(1);
    driver.Wait(0.4f);
    EXPECT_EQ(tabs[0]->Object().Size().y, 160);
    EXPECT_EQ(tabs[1]->Object().Size().y, 320);
    EXPECT_TRUE(open == tabs[1] && !tabs[0]->ToggleValue);
}

TEST_F(Lists, ClearAllButSome) {
    for (int i = 0; i < 5; ++i) SceneObject::Create("row " + std::to_string(i), list);
    // A number says how many rows stay, a list of objects says which ones, and with neither the
    // list is emptied.
    ClearList(list, 3);
    EXPECT_EQ(Rows(), 3);
    SceneObject* const kept[] = {list.Child(1)};
    ClearList(list, kept);
    EXPECT_EQ(Rows(), 1);
    EXPECT_EQ(list.Child(0)->Name(), "row 1");
    ClearList(list);
    EXPECT_EQ(Rows(), 0);

    std::map<int, Ref<UIElement>> rows;
    for (int i = 0; i < 2; ++i) rows[i] = UIObjectPool::GetUIObject(UIPrefabType::ActionEntry, list);
    // This row is gone before its map is recycled. The call has to cope with the dead entry and
    // still leave the map empty.
    rows[0]->Object().Destroy();
    RecycleElements(rows);
    EXPECT_TRUE(rows.empty() && Rows() == 0);
}

}  // namespace
}  // namespace sorvane
