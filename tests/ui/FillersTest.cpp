/*
 * Fills pooled rows and cells with game data and checks what a player would read in them: texts,
 * icons, fills, shown parts and taps. The fixture opens one page over a stage and takes rows out
 * of UIObjectPool into the page's list. Most tests fill the same row more than once, because a
 * pooled row comes with the state of its last use and the fill functions have to overwrite it. The
 * last test instead fills groups of rows with long texts and large numbers, takes a picture of
 * each group and clears the list before the next.
 */
#include "Pictures.h"
#include "Stage.h"
#include "Tables.h"
#include "assets/AssetLoader_SV2.h"
#include "assets/SpriteMaster.h"
#include "battle/effects/StatusEffectRuntime.h"
#include "engine/Image.h"
#include "engine/Layouts.h"
#include "engine/Resources.h"
#include "engine/services/StoreBilling.h"
#include "foundation/NumberText.h"
#include "layouts/Sample/KitList.h"
#include "layouts/UIPrefabs/BattleStatusEntry.h"
#include "layouts/UIPrefabs/CharacterTabAlt.h"
#include "layouts/UIPrefabs/CombatSkillBlock.h"
#include "layouts/UIPrefabs/CompanyTab.h"
#include "layouts/UIPrefabs/EventTab.h"
#include "layouts/UIPrefabs/ItemEntryBlock.h"
#include "layouts/UIPrefabs/ShopItem_Rect220.h"
#include "layouts/UIPrefabs/StoreEntryBlock.h"
#include "model/BattleStatusData.h"
#include "model/CharData.h"
#include "model/CharStatusEntry.h"
#include "model/CompanyData.h"
#include "model/GameEventData.h"
#include "model/InnerStrengthData.h"
#include "model/ItemData.h"
#include "model/PCRStatusEnum.h"
#include "model/SpecialStrikeData.h"
#include "model/Talent.h"
#include "server/records/RedeemRewardResult.h"
#include "server/records/SectRecords.h"
#include "server/records/ShopRecords.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionCharacters.h"
#include "ui/UIFunctionItems.h"
#include "ui/UIFunctionJobs.h"
#include "ui/UIFunctionSkills.h"
#include "ui/UIFunctionStore.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::UIPrefabs::ItemEntryBlock, layouts::UIPrefabs::ShopItem_Rect220, layouts::UIPrefabs::StoreEntryBlock,
    layouts::UIPrefabs::CombatSkillBlock, layouts::UIPrefabs::CharacterTabAlt, layouts::UIPrefabs::CompanyTab, layouts::UIPrefabs::EventTab,
    layouts::UIPrefabs::BattleStatusEntry;

namespace {

using namespace UIFunction;
using Item = NetworkItemEnum;

// A bare page with no behaviour of its own, borrowed as a parent for rows. The fixture reaches it
// through Instance, so AddScreen has to have run before anything reads that reference.
struct RowsPage : UIControl {
    static inline Ref<RowsPage> Instance;
};

// The order of construction matters here: the Stage base builds the scene first, then the members
// below load the tables and look up the list inside the page, and only then does the constructor
// body open the page. The reference to the list therefore depends on the screen being added in the
// base's callback.
struct Fillers : testing::Test, Stage {
    Fillers()
        : Stage([](SceneInitializer& scene) {
              scene.AddManager<AssetLoader_SV2>();
              scene.AddManager<SpriteMaster>();
              scene.AddScreen<RowsPage>("Sample/KitList");
          }) {
        UIControl::LayerControl->OpenPopUpPage(*RowsPage::Instance);
    }
    const GameData& data = UseTables();
    SceneObject& list = RowsPage::Instance->Panel[layouts::Sample::KitList::Letters];

    // The row comes from the pool, so it may have been used before in the same test. It is put
    // straight into the page's list.
    UIElement& Row(UIPrefabType type) { return UIObjectPool::GetUIObject(type, list); }
    // A grid in the list, for cells.
    SceneObject& Grid(Vector2 cell) {
        // The grid is created inside the list, so it goes through the same ClearList call as plain
        // rows. The cell size is passed in because the prefabs shown in grids differ in size, for
        // example 228 by 290 for items and 464 by 500 for cards.
        SceneObject& grid = SceneObject::Create("Grid", list);
        grid.Add<LayoutGroup>(LayoutSettings{.Kind = LayoutKind::Grid, .Spacing = {12, 12}, .Align = {0.5f, 1}, .Cell = cell});
        grid.Add<ContentFitter>(false, true);
        return grid;
    }
    UIElement& Cell(SceneObject& grid, UIPrefabType type) { return UIObjectPool::GetUIObject(type, grid); }
    static bool Shows(const UIElement& tab, Slot<SceneObject> part) { return tab[part].Shown(); }
};

// Six rewards give five tabs. The month card at index 1 is skipped, so from there on a tab's
// number is one less than its reward's: reward 2 is tab 1, reward 5 is tab 4. The replacement map,
// in contrast, is keyed by the reward's index, which is why key 2 changes the icon of tab 1.
TEST_F(Fillers, RewardsTakeOneEntryEach) {
    std::vector<Ref<UIElement>> tabs;
    const std::vector<NetworkItem> rewards{{Item::Coin, 0, 500},     {Item::MonthCard, 0, 1}, {Item::TalentExchangePoint, 0, 10},
                                           {Item::Item, 8031001, 1}, {Item::Item, 21001, 7},  {Item::Coin, 0, 0}};
    SetupNetworkItemList(rewards, {{2, {.ReplaceItem = {Item::Talent, 101, 1}}}}, list, tabs, false);
    ASSERT_EQ(tabs.size(), 5u) << "a month card has none";
    EXPECT_EQ((*tabs[0])[ItemEntryBlock::Count].Text(), "500");
    EXPECT_EQ((*tabs[1])[ItemEntryBlock::Icon].Sprite()->Name(), ToText(data.GetTalent(101)->TalentSpriteID))
        << "the talent that was there already";
    EXPECT_TRUE(Shows(*tabs[2], ItemEntryBlock::StarsPlate)) << "a ticket with its stars";
    EXPECT_EQ((*tabs[2])[ItemEntryBlock::Name].Text(), "3星角色券");
    EXPECT_EQ((*tabs[3])[ItemEntryBlock::Count].Text(), "7") << "chips";
    // The last reward is a coin entry with an amount of 0. It still gets a tab, unlike the month
    // card, but its count plate is hidden.
    EXPECT_FALSE(Shows(*tabs[4], ItemEntryBlock::CountPlate)) << "an amount of 0";
}

// Gives a row as many marks as it can, recycles it and fills it again as a plain item with 4
// pieces. Anything the second fill doesn't reset would show on the wrong item.
TEST_F(Fillers, EntriesCarryNoMarksOfTheirLastUse) {
    UIElement& tab = Row(UIPrefabType::ItemEntryBlock);
    SetupItemEntry(tab, *data.GetAccountItem(101), 3, {}, true);
    SetItemEntry_NewItem(tab);
    ToggleItemEntrySelection(tab, true);
    UIObjectPool::Recycle(tab);
    // The rest of the test only means something if the pool hands back the very same object, so
    // this is an ASSERT: with a fresh row the marks would be absent anyway.
    ASSERT_EQ(&Row(UIPrefabType::ItemEntryBlock), &tab);
    int taps = 0;
    SetupNetworkItemTab(tab, {Item::Item, 102, 4}, false, nullptr, [&](UIElement&) { ++taps; });
    for (const Slot mark :
         {ItemEntryBlock::Checked, ItemEntryBlock::StarsPlate, ItemEntryBlock::Shade, ItemEntryBlock::TagPlate, ItemEntryBlock::Selected})
        EXPECT_FALSE(Shows(tab, mark)) << NameOfNumber(mark.Number);
    // The tap goes through the driver as a player's would, so it also shows that the refilled row
    // can be hit and that its new handler runs exactly once.
    driver.Frames(2);
    driver.TapButton(tab);
    EXPECT_EQ(taps, 1);
}

// The row is filled for a character and at once refilled for an item, with no frame in between, so
// a portrait still being loaded for the first use would arrive after the second. The 30 frames
// give it time to do so, and the icon must still be the item's.
TEST_F(Fillers, APortraitThatComesLateIsNotForTheNextUse) {
    UIElement& tab = Row(UIPrefabType::ItemEntryBlock);
    SetupNetworkItemTab(tab, {Item::CharacterUnlock, 1001, 5}, false, nullptr, {});
    const ItemData& item = *data.GetAccountItem(101);
    SetupItemEntry(tab, item, 3, {});
    driver.Frames(30);
    EXPECT_EQ(tab[ItemEntryBlock::Icon].Sprite(), SpriteMaster::GetItemIconSprite(item.SpriteID));
}

// Both fills use the same BattleStatusEntry prefab. The battle fill tints the icon by the effect's
// nature, so the culture fill has to set it back to plain white, or a harmless status would keep
// the harmful color.
TEST_F(Fillers, AStatusTakesNoColorFromTheBattle) {
    UIElement& tab = Row(UIPrefabType::BattleStatusEntry);
    StatusEffectRuntime harm;
    harm.StatusEffectNature = StatusEffectNature::Detrimental;
    SetupBattleStatusEntry(tab, harm, BattleStatusData());
    EXPECT_EQ(tab[BattleStatusEntry::Icon].Color(), GetStatusNatureColor(harm.StatusEffectNature));
    SetupCompanyCultureTab(tab, *data.GetCharStatus(101));
    EXPECT_EQ(tab[BattleStatusEntry::Icon].Color(), (Color{1, 1, 1, 1}));
}

// The animation makes the row taller than its folded height of 116. The second round is the real
// check: after the recycling, a row from the pool has to measure 116 again before anything is
// played on it.
TEST_F(Fillers, AnOpenRowComesBackFolded) {
    for (int i = 0; i < 2; ++i) {
        UIElement& row = Row(UIPrefabType::EventTab);
        EXPECT_EQ(row.Object().Size().y, 116);
        row[EventTab::Moves].Play("TabExpand90_220_WithButton");
        driver.Wait(0.5f);
        EXPECT_GT(row.Object().Size().y, 116);
        UIObjectPool::Recycle(row);
    }
}

// With a limit of 3, two bought reads "2/3" and can still be had, while three bought reads "3/3"
// and is sold out. The text is compared by its end only, since something may stand before the
// numbers.
TEST_F(Fillers, ProductsSellOut) {
    dbShopData product{.SHP_ID = 5, .PRICE_OTHER = {Item::Gold, 0, 30}, .LIMIT_PERIOD = ShopLimitPeriod::DAILY, .LIMIT_VAL = 3};
    UIElement& tab = Row(UIPrefabType::ShopItem_Rect220);
    for (const int bought : {2, 3}) {
        SetupShopItem_Rect220(tab, product, bought, {}, nullptr, nullptr);
        EXPECT_EQ(Shows(tab, ShopItem_Rect220::SoldOut), bought == 3);
        EXPECT_TRUE(tab[ShopItem_Rect220::Limit].Text().ends_with(ToText(bought) + "/3")) << tab[ShopItem_Rect220::Limit].Text();
    }
    // A limit of 0 means no limit, not that nothing is left: 99 bought neither sells the product
    // out nor shows the plate with the limit.
    product.LIMIT_VAL = 0;
    SetupShopItem_Rect220(tab, product, 99, {}, nullptr, nullptr);
    EXPECT_FALSE(Shows(tab, ShopItem_Rect220::SoldOut) || Shows(tab, ShopItem_Rect220::LimitPlate)) << "without a limit";
    // For real money, but the platform's store does not know it.
    product.GOOGLE_PID = "diamonds";
    int bought = 0;
    UIElement& diamonds = Row(UIPrefabType::StoreEntryBlock);
    SetupStoreEntryBlock_Diamond(
        diamonds, product, [&](UIElement&) { ++bought; }, nullptr, nullptr);
    EXPECT_EQ(diamonds[StoreEntryBlock::Price].Text(), Localization::Get("Unknown IAP"));
    EXPECT_TRUE(Shows(diamonds, StoreEntryBlock::Unsold));
    // The letters of the currency are cut from the front of the store's price and the rest is kept
    // as it is. "HK$38.00" loses "HK" and keeps the dollar sign; "HKD 38.00" loses "HKD" and keeps
    // the space.
    for (const auto& [price, shown] : {std::pair{"HK$38.00", "$38.00"}, {"HKD 38.00", " 38.00"}}) {
        const StoreProduct known{.Price = price};
        SetupStoreEntryBlock_Diamond(
            diamonds, product, [&](UIElement&) { ++bought; }, &known, nullptr);
        EXPECT_EQ(diamonds[StoreEntryBlock::Price].Text(), shown);
        EXPECT_FALSE(Shows(diamonds, StoreEntryBlock::Unsold));
    }
    // The block has been filled three times by now, and the three handlers all add to the same
    // counter. A result of 1 shows that a fill replaces the handler of the one before; if they
    // piled up, one tap would buy three times.
    diamonds.OnClick(StoreEntryBlock::Buy);
    EXPECT_EQ(bought, 1);
}

// The override level wins only when it is given and differs from the skill's own level. With a
// level of 4, an override of -1 or 4 leaves the plain "LV.4", while 6 gives "LV.6" in color. The
// remaining checks go on with the same tab, so they also depend on each fill undoing the last one.
TEST_F(Fillers, SkillsShowTheirLevelAndWhatUnlocksThem) {
    const SpecialStrikeData& strike = *data.GetSpecialStrike(20101);
    UIElement& tab = Row(UIPrefabType::CombatSkillBlock);
    const struct {
        int level, overrideLevel;
        const char* text;
    } levels[] = {{4, -1, "LV.4"}, {4, 4, "LV.4"}, {4, 6, "<color=#FFD800FF>LV.6</color>"}};
    for (const auto& step : levels) {
        SetupSelectionSpecialStrikeTab(tab, strike, step.level, false, true, {}, true, step.overrideLevel);
        EXPECT_EQ(tab[CombatSkillBlock::Level].Text(), step.text);
    }
    EXPECT_EQ(tab[CombatSkillBlock::Fade].Alpha(), 0.5f);
    SetupSelectionInnerStrengthTab(tab, *data.GetInnerStrength(15001), 1, false, false, {});
    EXPECT_EQ(tab[CombatSkillBlock::Fade].Alpha(), 1) << "the lock of its last use";
    // A skill that isn't known hides its name and can't be pressed, although the same tab showed
    // it openly before.
    SetupFGSpecialStrikeTab(tab, strike, false, false, {});
    EXPECT_EQ(tab[CombatSkillBlock::Name].Text(), "???");
    EXPECT_FALSE(tab[CombatSkillBlock::Button].Interactable());

    Slots<UIElement> tabs(tab, "Skills");
    for (int i = 0; i < 4; ++i) tabs.Set(i, Row(UIPrefabType::CombatSkillBlock));
    // A hidden label counts as an empty note. Without this check a text left over from an earlier
    // fill would be returned although the player doesn't see it.
    const auto note = [&](int i) {
        return tabs[i][CombatSkillBlock::Level].Object().Shown() ? tabs[i][CombatSkillBlock::Level].Text() : "";
    };
    // The pair {0, 0} stands for no skill and hides its slot. Slots 2 and 3 get the same skill, so
    // their different notes come from the position and the star grade: at grade 3, slot 2 says
    // that it unlocks soon and slot 3 that it needs five stars.
    SetCharTemplateCombatSkills(tabs, {15001, 1}, {0, 0}, {20101, 1}, {20101, 1}, 3, true);
    EXPECT_FALSE(tabs[1].Object().Shown()) << "no such skill";
    EXPECT_EQ(note(2), "<color=#FFD800FF>即將解鎖</color>");
    EXPECT_EQ(note(3), "<color=#F80202FF>5星解鎖</color>");
    // The same four slots at grade 4, with the last flag off. The note in slot 2 has to go,
    // although the call before wrote one there.
    SetCharTemplateCombatSkills(tabs, {15001, 1}, {0, 0}, {20101, 1}, {20101, 1}, 4, false);
    EXPECT_EQ(note(2), "");
}

// Grade 0 means the character isn't owned, a grade in between shows the chips, and the highest
// grade shows its own mark in place of the chips.
TEST_F(Fillers, CharactersShowTheirChips) {
    const CharTemplate& person = *data.GetCharTemplate(1001);
    // The highest grade is the number of level entries in the template, so the test follows the
    // table if a character gets more grades.
    const int top = static_cast<int>(person.LevelDatas.size());
    UIElement& tab = Row(UIPrefabType::CharacterTabAlt);
    const struct {
        int grade;
        bool notOwned, chips, topGrade;
    } cases[] = {{0, true, false, false}, {2, false, true, false}, {top, false, false, true}};
    // The cases run on one tab, so each fill also has to hide the part that the one before had
    // shown.
    for (const auto& step : cases) {
        SetupGameStoreCharEntryTab(tab, person, step.grade, {}, 12, 40);
        EXPECT_EQ(Shows(tab, CharacterTabAlt::Lock), step.notOwned) << step.grade;
        EXPECT_EQ(Shows(tab, CharacterTabAlt::Chips), step.chips) << step.grade;
        EXPECT_EQ(Shows(tab, CharacterTabAlt::TopGrade), step.topGrade) << step.grade;
    }
    // Read after the last case, the top grade: the count and the bar are filled there too,
    // although the Chips part is hidden. 12 of 40 gives a fill of 0.3.
    EXPECT_EQ(tab[CharacterTabAlt::Count].Text(), "12/40");
    EXPECT_FLOAT_EQ(tab[CharacterTabAlt::Bar].Fill(), 0.3f);
}

// The bar runs from the entry rank to the highest rank, not from 0: with entry 2, rank 5 and a
// highest rank of 8 it is (5 - 2) / (8 - 2) = 0.5. An entry rank of 99 lies above the highest rank
// and can't be the lower end, so the bar then counts from 0: 4 / 8 = 0.5.
TEST_F(Fillers, JobsShowTheirRankAndPay) {
    CompanyData company{.CompanyName = "Wong & Sons", .CompanyID = 1, .EntryJobRankMin = 2, .MaxJobRank = 8};
    // This tab is built straight from its layout and not taken from the pool, so it starts without
    // an earlier use and isn't recycled.
    UIElement& tab = *TheEngine().Layouts.Load("UIPrefabs/CompanyTab")->Build(list).Get<UIElement>();
    CharData person;
    const struct {
        int entry, rank;
        float fill;
        const char* text;
    } cases[] = {{2, 5, 0.5f, "5/8"}, {2, 8, 1, "8Max"}, {99, 4, 0.5f, "4/8"}};
    for (const auto& step : cases) {
        company.EntryJobRankMin = step.entry;
        person.JobRank = step.rank;
        SetupJobCurrentInfoTab(tab, company, person);
        EXPECT_FLOAT_EQ(tab[CompanyTab::Bar].Fill(), step.fill) << step.text;
        EXPECT_EQ(tab[CompanyTab::Rank].Text(), step.text);
    }
    // The modifier is a percentage added to the base, rounded down. The floor matters for the
    // negative case: with a base of 110, -15 percent is -16.5, which becomes -17 and a pay of 93,
    // where a plain cast would cut it to -16.
    const int base = data.GetBaseDaySalary(5);
    for (const int percent : {15, -15, 100}) {
        company.SalaryMod = percent;
        EXPECT_EQ(GetDaySalary(company, 5), base + static_cast<int>(std::floor(base * percent / 100.0))) << percent;
    }
    // The company above sets no culture, so the tab says that there is none. The click that
    // follows has no expectation of its own; it only has to come back without failing.
    EXPECT_EQ(tab[CompanyTab::Culture].Text(), "無文化");
    tab.OnClick(CompanyTab::ExplainCulture);  // and nothing to read about it
}

TEST_F(Fillers, EventsShowAsFarAsTheyAreKnown) {
    const GameEventData event{.EventName = "Rooftop", .EventID = 3, .MaxEncounter = 4, .EventSummary = "It rains."};
    UIElement& tab = Row(UIPrefabType::EventTab);
    SetupRegionEventTab(tab, event, false, "Kowloon", {}, 0);
    EXPECT_EQ(tab[EventTab::Name].Text(), "???");
    EXPECT_FALSE(Shows(tab, EventTab::Encounters) || tab[EventTab::Button].Interactable());
    SetupRegionEventTab(tab, event, true, "Kowloon", {}, 1);
    EXPECT_EQ(tab[EventTab::Count].Text(), "1/4");
    int entered = 0;
    // The same tab goes from ongoing, where the start button runs the callback, to locked, where
    // the button has to be switched off again.
    SetCampaignEventTab(tab, event, CampaignEventStatus::Ongoing, {}, 1, [&](UIElement&) { ++entered; });
    tab.OnClick(EventTab::Start);
    EXPECT_EQ(entered, 1);
    SetCampaignEventTab(tab, event, CampaignEventStatus::Locked, {}, 0, {});
    EXPECT_FALSE(tab[EventTab::Button].Interactable());
}

// The longest names and the largest numbers that the rules allow. The stage complains of slots and pictures that are not
// there.
TEST_F(Fillers, LookRight) {
    // The long text mixes Chinese and English on purpose, so that the pictures show how lines
    // break in both.
    const std::string longName = "Pill of the Nine Dragons of Kowloon City",
                      longText =
                          "街邊賣藝人的招牌貨，賣藝人自己也食。Every hawker on the street swears by it, and so do their grandmothers.";
    MultiLanguageString name, text, discount, tag;
    // The strings get the same content in all languages, so the pictures don't depend on which one
    // the tables would have.
    name.SetStringToAllLanguage(longName), text.SetStringToAllLanguage(longText), discount.SetStringToAllLanguage("80% off"),
        tag.SetStringToAllLanguage("Limited");
    // Closes a group: waits so that icons can load, takes the picture, then empties the list so
    // that these rows don't turn up in the next one. Rows and grids made before this call belong
    // to the old group; the code after it takes new ones.
    const auto picture = [&](const char* file) {
        driver.Frames(30);
        TakePictures(file);
        ClearList(list);
        driver.Frames(2);
    };
    texts.SetLanguage("EN");
    const auto sprite = [&](const char* path) { return engine.Resources.LoadSprite(path); };

    std::vector<Ref<UIElement>> tabs;
    SetupNetworkItemList({{Item::Coin, 0, 99999999},
                          {Item::Gold, 0, 99999},
                          {Item::FreeGold, 0, 50},
                          {Item::CharacterUnlock, 1001, 5},
                          {Item::Gacha_NPC, 2010, 4},
                          {Item::CharacterSlot, 0, 1},
                          {Item::TalentExchangePoint, 0, 999},
                          {Item::Item, 101, 99},
                          {Item::Item, 8051001, 1},
                          {Item::Item, 21001, 40},
                          {Item::Talent, 101, 1},
                          {Item::Stamina, 0, 120},
                          {Item::SectPoint, 0, 5},
                          {Item::Item, 999, 5}},
                         {}, Grid({228, 290}), tabs, false);
    // The indices below are those of the rewards in the list above, which holds only if none
    // before them is skipped. A month card added near the top would shift the marks to other
    // entries.
    SetItemEntry_NewItem(*tabs[7]);
    ToggleItemEntrySelection(*tabs[8], true);
    (*tabs[1])[ItemEntryBlock::Checked].SetShown(true);
    picture("RowsItems");

    SceneObject& skills = Grid({228, 320});
    const SpecialStrikeData& strike = *data.GetSpecialStrike(20101);
    SetupSelectionSpecialStrikeTab(Cell(skills, UIPrefabType::CombatSkillBlock), strike, 4, true, true, {}, false, 6);
    SetupSelectionSpecialStrikeTab(Cell(skills, UIPrefabType::CombatSkillBlock), strike, 10, false, false, {}, true);
    SetupFGSpecialStrikeTab(Cell(skills, UIPrefabType::CombatSkillBlock), strike, false, false, {});
    SetupSelectionInnerStrengthTab(Cell(skills, UIPrefabType::CombatSkillBlock), *data.GetInnerStrength(15001), 10, false, true, {});
    // These slots hang on the page's panel, while the blocks put into them are cells of the grid,
    // so they are laid out with the skills above.
    Slots<UIElement> four(*RowsPage::Instance->Panel, "Skills");
    for (int i = 0; i < 4; ++i) four.Set(i, Cell(skills, UIPrefabType::CombatSkillBlock));
    SetCharTemplateCombatSkills(four, {15001, 1}, {20101, 0}, {20101, 1}, {20101, 1}, 3, true);
    picture("RowsSkills");

    SetupCharEntryTab(Row(UIPrefabType::CharacterTab), 1001, 5, longName, {});
    CharData person;
    person.CharSpriteID = 1002, person.StarGrade = 2, person.CharacterName = "Ah Ming";
    SetupCharEntryTab(Row(UIPrefabType::CharacterTab), person, {}, PCRStatusEnum::FinishEnding);
    // 0 shows the lock and 2 the chips, as in the test of the chips above. 1200 of 4000 fills the
    // bar to 0.3 with four digits on both sides.
    for (const int grade : {0, 2, 5})
        SetupGameStoreCharEntryTab(Row(UIPrefabType::CharacterTabAlt), *data.GetCharTemplate(1003), grade, {}, 1200, 4000);
    for (const auto state : {TalentTabState::Default, TalentTabState::Equiped, TalentTabState::NotOwned})
        SetupTalentTab(Row(UIPrefabType::TalentTab), *data.GetTalent(102), false, {}, state);
    picture("RowsPeople");

    dbShopData product{.SHP_ID = 5,
                       .SHP_NAME = name,
                       .SHP_DESC = text,
                       .SHP_DISCOUNT = discount,
                       .SHP_TAG = tag,
                       .PRICE_OTHER = {Item::Gold, 0, 99999},
                       .ATTACHMENT = {{Item::Gold, 0, 99999}},
                       .LIMIT_PERIOD = ShopLimitPeriod::MONTHLY,
                       .LIMIT_VAL = 99};
    // The timer functions need a UIElementTimer, and a static_cast checks nothing while running.
    // It relies on the ShopItem_Rect220 prefab being built as that type.
    auto& timed = static_cast<UIElementTimer&>(Row(UIPrefabType::ShopItem_Rect220));
    SetupShopItem_Rect220(timed, product, 1, {}, nullptr, sprite("ItemIcons/101"));
    // The callback writes a fixed text instead of the time it is given, so the picture comes out
    // the same however many frames pass before it.
    SetupShopItem_Rect220_Timer(timed, TimeSpan::FromDays(1),
                                [](UIElementTimer& tab, TimeSpan) { tab[ShopItem_Rect220::TimeLeft].SetText("23:59:59"); });
    // 99 bought out of a limit of 99, so this row shows the sold-out look beside the one above,
    // which has 98 left.
    SetupShopItem_Rect220(Row(UIPrefabType::ShopItem_Rect220), product, 99, {}, nullptr, sprite("ItemIcons/102"));
    SceneObject& diamonds = Grid({464, 360});
    for (int i = 0; i < 2; ++i)
        SetupStoreEntryBlock_Diamond(Cell(diamonds, UIPrefabType::StoreEntryBlock), product, {}, nullptr, sprite("UISprites/Item_Diamond"));
    SceneObject& cards = Grid({464, 500});
    SetupShopItem_430x450(Cell(cards, UIPrefabType::ShopItem_430x450), product, {}, nullptr, sprite("UISprites/Item_Diamond"));
    picture("RowsStore");

    SceneObject& draws = Grid({464, 420});
    const dbDrawSchedule draw{.DDS_ID = 100000, .PRICE = {Item::Gold, 0, 99999}, .TITLE = name, .DESCRIPTION = text};
    for (int i = 0; i < 2; ++i) SetupGachaTab(Cell(draws, UIPrefabType::ShopItem_430x250_Gacha), draw, 100000, false, {});
    const dbSectExchangeData offer{
        .SED_ID = 1, .SED_Price = {Item::SectPoint, 0, 99999}, .LIMIT_PERIOD = ShopLimitPeriod::WEEKLY, .LIMIT_VAL = 10};
    for (int i = 0; i < 2; ++i) {
        UIElement& tab = Row(UIPrefabType::PointExchangeTab);
        // The type is only an output that the call demands; nothing reads it here. The calls after
        // it fill in the name, the description and the offer on the same tab.
        ItemInfoType type;
        GetNetworkItemViewInfo(tab, {Item::Item, 101, 1}, type);
        SetPointExItemData(tab, longName, 4, 99, "", longText);
        SetupPointExData(tab, offer, 3);
        // The slot comes from EventTab but is used on a PointExchangeTab, so the two layouts have
        // to agree on it. Only the second row is opened, to have both states in one picture.
        if (i == 1) tab[EventTab::Moves].Play("BookTabExpand220_500");
    }
    picture("RowsExchange");

    GameEventData event{.EventName = longName,
                        .EventID = 3,
                        .Type = GameEventType::GuildChallenge,
                        .EncounterRate = 5,
                        .MaxEncounter = 10,
                        .RequirementInfo = "Fame 9999, Strength 60, three nights without sleep",
                        .EventSummary = longText};
    SetupRegionEventTab(Row(UIPrefabType::EventTab), event, false, "Kowloon City", {}, 0);
    UIElement& open = Row(UIPrefabType::EventTab);
    SetupRegionEventTab(open, event, true, "Kowloon City", {}, 3);
    open[EventTab::Moves].Play("TabExpand90_220");
    // Of the three states only the ongoing one is unfolded, with the animation that makes room for
    // the start button.
    for (const auto status : {CampaignEventStatus::Locked, CampaignEventStatus::Ongoing, CampaignEventStatus::Completed}) {
        UIElement& tab = Row(UIPrefabType::EventTab);
        SetCampaignEventTab(tab, event, status, {}, 3, {});
        if (status == CampaignEventStatus::Ongoing) tab[EventTab::Moves].Play("TabExpand90_220_WithButton");
    }
    picture("RowsEvents");

    UIElement& job = *TheEngine().Layouts.Load("UIPrefabs/CompanyTab")->Build(list).Get<UIElement>();
    SetupJobApplicationTab(job, *data.GetCompanyData(20), 9, 2, 100, {});
    SetupCharStatusEntry(Row(UIPrefabType::BattleStatusEntry), {.TurnRemain = 30}, *data.GetCharStatus(101));
    SetupCompanyCultureTab(Row(UIPrefabType::BattleStatusEntry), *data.GetCharStatus(102));
    picture("RowsJobs");
}

}  // namespace
}  // namespace sorvane
