// Every text of the game tables has room in the widget that shows it, in every language. Pages are never smaller than
// 1080 x 1920 units, so what fits there fits on every phone.

#include <algorithm>
#include <regex>
#include <set>

#include "../Project.h"
#include "Stage.h"
#include "engine/Label.h"
#include "engine/Layouts.h"
#include "engine/TextLayout.h"
#include "foundation/Files.h"
#include "foundation/NumberText.h"
#include "layouts/Battle/Battle.h"
#include "layouts/Characters/SkillDetail.h"
#include "layouts/Characters/SkillSlot.h"
#include "layouts/Daily/BookEntry.h"
#include "layouts/Daily/EventOption.h"
#include "layouts/Daily/EventPanel.h"
#include "layouts/Daily/FurnitureTab.h"
#include "layouts/Daily/OpponentTab.h"
#include "layouts/Daily/QuestEntry.h"
#include "layouts/Daily/Region.h"
#include "layouts/Daily/RomanceEntry.h"
#include "layouts/Daily/SceneTag.h"
#include "layouts/Daily/TournamentTab.h"
#include "layouts/Menu/EndingPanel.h"
#include "layouts/Store/RandomItem.h"
#include "layouts/UIPrefabs/MailEntry.h"
#include "tables/CsvRecords.h"
#include "tables/TableFolder.h"

namespace sorvane {

using layouts::Battle::Battle, layouts::Characters::SkillSlot, layouts::UIPrefabs::MailEntry, layouts::Characters::SkillDetail,
    layouts::Store::RandomItem;
namespace Daily = layouts::Daily;

namespace {

struct ListPage : UIControl {
    static inline Ref<ListPage> Instance;
};

constexpr int kNamed = -1;

// Where the texts of a column, or of a member of the server's records, are shown: a label of a layout, in the element that the
// path of lists and places, or of names, leads to. `Beside` stands in the labels next to it, for they share a row.
struct Place {
    const char *Source, *Column, *Layout;
    int Label;
    std::vector<std::pair<int, int>> Path = {};
    std::vector<std::pair<int, const char*>> Beside = {};
    std::vector<int> Hidden = {};  // objects that aren't there when the text is
    size_t MaxLines = 0;           // where the widget grows with its text
};

const Place kPlaces[] = {
    {"Event", "EventName", "Daily/EventPanel", Daily::EventPanel::Name.Number},
    {"Event", "Contents", "UIPrefabs/EventTextBlock", 0},
    {"Event", "Resolution", "UIPrefabs/EventTextBlock", 0},
    {"Event", "OptionText", "Daily/EventOption", Daily::EventOption::Text.Number},
    {"Event", "EventName", "UIPrefabs/EventTab", 0},
    {"Event", "RequirementInfo", "UIPrefabs/EventTab", 4, {}, {}, {}, 2},
    {"Event", "EventName", "UIPrefabs/RumorEntry", 3, {}, {}, {0, 1}, 1},
    {"Item", "ItemName", "UIPrefabs/ItemEntryBlock", 0},
    {"Item", "ItemName", "Store/RandomItem", RandomItem::Name.Number},
    {"Item", "ItemName", "Dialogs/UIItemInfo", 2},
    {"SpecialStrike", "SStrikeName", "UIPrefabs/CombatSkillBlock", 0},
    {"SpecialStrike", "SStrikeName", "Characters/SkillSlot", SkillSlot::Name.Number},
    {"SpecialStrike", "EffectInfo", "Characters/SkillSlot", SkillSlot::Effect.Number},
    {"SpecialStrike", "EffectInfo", "Characters/SkillDetail", SkillDetail::Effect.Number},
    {"SpecialStrike", "Description", "Characters/SkillDetail", SkillDetail::Description.Number},
    {"InnerStrength", "SkillName", "UIPrefabs/CombatSkillBlock", 0},
    {"InnerStrength", "SkillName", "Characters/SkillSlot", SkillSlot::Name.Number},
    {"InnerStrength", "EffectInfo", "Characters/SkillSlot", SkillSlot::Effect.Number},
    {"InnerStrength", "EffectInfo", "Characters/SkillDetail", SkillDetail::Effect.Number},
    {"InnerStrength", "Description", "Characters/SkillDetail", SkillDetail::Description.Number},
    {"FoundationTech", "TechniqueName", "UIPrefabs/CombatSkillBlock", 0},
    {"FoundationTech", "TechniqueName", "Characters/SkillDetail", SkillDetail::Name.Number},
    {"FoundationTech", "EffectInfo", "Characters/SkillDetail", SkillDetail::Effect.Number},
    {"FoundationTech", "Description", "Characters/SkillDetail", SkillDetail::Description.Number},
    {"Talent", "TalentName", "UIPrefabs/TalentTab", 0},
    {"Talent", "TalentEffectInfo", "UIPrefabs/TalentTab", 3},
    {"Talent", "TalentStoryInfo", "UIPrefabs/TalentTab", 4},
    {"Talent", "TalentName", "UIPrefabs/ShopTalentTabV3", 0},
    {"Talent", "TalentEffectInfo", "UIPrefabs/ShopTalentTabV3", 3},
    {"Talent", "TalentStoryInfo", "UIPrefabs/ShopTalentTabV3", 4},
    {"Region", "RegionName", "UIPrefabs/RumorEntry", 0, {}, {}, {}, 1},
    {"Region", "RegionName", "Daily/Region", Daily::Region::Title.Number},
    {"Region", "FactionName", "Daily/Region", Daily::Region::Faction.Number, {}, {}, {}, 1},
    {"GeneralAction", "ActionName", "UIPrefabs/ActionEntry", 0, {}, {}, {1}},
    {"GeneralAction", "Description", "UIPrefabs/ActionEntry", 3},
    {"GeneralAction", "RequirementText", "UIPrefabs/ActionEntry", 5},
    {"GeneralAction", "RewardText", "UIPrefabs/NotificationFade", 0, {}, {}, {}, 3},
    {"GeneralAction", "GreatSuccessText", "UIPrefabs/NotificationFade", 0, {}, {}, {}, 3},
    {"WorkHard", "ActionName", "UIPrefabs/ActionEntry", 0, {}, {{1, "Creative"}}},
    {"WorkHard", "Description", "UIPrefabs/ActionEntry", 3},
    {"WorkHard", "RewardText", "UIPrefabs/NotificationFade", 0, {}, {}, {}, 3},
    {"WorkHard", "GreatSuccessText", "UIPrefabs/NotificationFade", 0, {}, {}, {}, 3},
    {"GameDateEvent", "Notification", "UIPrefabs/NotificationFade", 0, {}, {}, {}, 3},
    {"BattleStatus", "Name", "UIPrefabs/BattleStatusEntry", 0},
    {"CharStatus", "Name", "UIPrefabs/BattleStatusEntry", 0},
    {"CharStatus", "Description", "UIPrefabs/BattleStatusEntry", 1},
    {"NPC", "Name", "Daily/OpponentTab", Daily::OpponentTab::Name.Number},
    {"NPC", "Title", "Daily/OpponentTab", Daily::OpponentTab::Title.Number},
    {"NPC", "Name", "Battle/Battle", Battle::Name.Number, {{kNamed, Battle::Hud.Number}, {kNamed, Battle::OpponentPanel.Number}}},
    {"NPC", "Title", "Battle/Battle", Battle::Title.Number, {{kNamed, Battle::Hud.Number}, {kNamed, Battle::OpponentPanel.Number}}},
    {"NPC", "Name", "Dialogs/CombatantInfo", 0, {{0, 0}}},
    {"NPC", "Title", "Dialogs/CombatantInfo", 1, {{0, 0}}},
    {"Company", "CompanyName", "UIPrefabs/CompanyTab", 0},
    {"Company", "CompanyName", "Daily/SceneTag", Daily::SceneTag::Place.Number},
    {"JobRank", "JobTitle1", "Daily/SceneTag", Daily::SceneTag::Title.Number},
    {"JobRank", "JobTitle2", "Daily/SceneTag", Daily::SceneTag::Title.Number},
    {"JobRank", "JobTitle3", "Daily/SceneTag", Daily::SceneTag::Title.Number},
    {"JobRank", "JobTitle4", "Daily/SceneTag", Daily::SceneTag::Title.Number},
    {"JobRank", "JobTitle5", "Daily/SceneTag", Daily::SceneTag::Title.Number},
    {"JobRank", "JobTitle6", "Daily/SceneTag", Daily::SceneTag::Title.Number},
    {"Ending", "TitleText", "Menu/EndingPanel", layouts::Menu::EndingPanel::Title.Number},
    {"HomeItem", "LevelName", "Daily/FurnitureTab", Daily::FurnitureTab::Name.Number},
    {"HomeItem", "StoryInfo", "Daily/FurnitureTab", Daily::FurnitureTab::Description.Number},
    {"HomeItem", "EffectInfo", "Daily/FurnitureTab", Daily::FurnitureTab::Effect.Number},
    {"HomeItem", "LevelName", "Daily/SceneTag", Daily::SceneTag::Place.Number},
    {"Book", "BookName", "Daily/BookEntry", Daily::BookEntry::Name.Number},
    {"Book", "EffectText", "Daily/BookEntry", Daily::BookEntry::Effect.Number},
    {"Book", "Description", "Daily/BookEntry", Daily::BookEntry::Description.Number},
    {"Quest", "QuestName", "Daily/QuestEntry", Daily::QuestEntry::Name.Number},
    {"Quest", "Description", "Daily/QuestEntry", Daily::QuestEntry::Description.Number},
    {"Quest", "QuestName", "Common/QuestEntry", 0},
    {"Quest", "CompletionMessage", "UIPrefabs/NotificationFade", 0, {}, {}, {}, 3},
    {"Tournament", "TournamentName", "Daily/TournamentTab", Daily::TournamentTab::Name.Number},
    {"Tournament", "Description", "Daily/TournamentTab", Daily::TournamentTab::Description.Number},
    {"RomanceTarget", "CharName", "Daily/RomanceEntry", Daily::RomanceEntry::Name.Number},
    {"RomanceTarget", "Description", "Daily/RomanceEntry", Daily::RomanceEntry::Description.Number},
    {"SlideSequence", "Header", "Dialogs/SlideShow", 0},
    {"SlideSequence", "Content", "UIPrefabs/TutorialTextBlock", 0},
    {"Expense", "Name", "Common/BillEntry", 0},
    {"Mails.json", "MMA_MailTitle", "UIPrefabs/MailEntry", MailEntry::Title.Number, {}, {{MailEntry::Tag.Number, "Notice"}}},
    {"FieldGuide.json", "FGR_Title", "UIPrefabs/FieldGuideEntry", 0, {}, {}, {0}},
    {"FieldGuide.json", "FGR_Detail", "UIPrefabs/FieldGuideEntry", 4, {}, {}, {0, 3, 4}},
    {"Shop.json", "SHP_NAME", "UIPrefabs/ShopItem_Rect220", 0, {}, {}, {}, 1},
    {"Shop.json", "SHP_DESC", "UIPrefabs/ShopItem_Rect220", 1, {}, {{0, "1"}}},
    {"Draws.json", "TITLE", "UIPrefabs/ShopItem_430x250_Gacha", 0},
};

struct TextsFit : testing::Test, Stage {
    TextsFit() : Stage([](SceneInitializer& scene) { scene.AddScreen<ListPage>("Sample/KitList"); }) {
        UIControl::LayerControl->OpenPopUpPage(*ListPage::Instance);
    }

    // The label that shows such texts, as wide as on its page.
    Label& Show(const Place& place) {
        const Ref<Template> layout = engine.Layouts.Load(place.Layout);
        SceneObject& list = ListPage::Instance->Panel->GameObjects[0];
        const bool isPage = layout->Build(engine.Page()).Size().y >= 1900;
        engine.Page().Children().back()->Destroy();
        UIElement* element = layout->Build(isPage ? engine.Page() : list).Get<UIElement>();
        for (const auto& [sub, at] : place.Path) element = sub == kNamed ? &element->Elements[at] : &element->SubLists[sub][at];
        for (const auto& [label, text] : place.Beside) element->Labels[label].SetText(text);
        for (const int object : place.Hidden) element->GameObjects[object].SetShown(false);
        driver.Frames(3);
        return element->Labels[place.Label];
    }
};

// The texts in a language, each page of a story for itself.
std::set<std::string> Texts(const Place& place, size_t language) {
    std::set<std::string> texts;
    const std::string source = place.Source;
    if (source.ends_with(".json")) {
        const std::string records = ReadFile(InProject("content/server/" + source)).value_or("");
        const std::string text = R"re("((?:[^"\\]|\\.)*)")re";
        const std::regex member("\"" + std::string(place.Column) + R"("\s*:\s*\{\s*"0"\s*:\s*\[\s*)" + text + R"(,\s*)" + text + R"(,\s*)" +
                                text);
        for (std::sregex_iterator at(records.begin(), records.end(), member), end; at != end; ++at) texts.insert((*at)[language + 1]);
        return texts;
    }
    CsvRecords records(ReadTable(InProject("content/tables"), source, LanguageE{static_cast<int>(language)}));
    // An event has rows of three kinds, each with its own titles.
    const size_t kinds = source == "Event" ? 3 : 1;
    std::vector<std::vector<std::string>> titles;
    while (records.Next()) {
        const auto& cells = records.Cells();
        if (titles.size() < kinds) {
            titles.emplace_back(cells.begin(), cells.end());
            continue;
        }
        const size_t kind = kinds == 1 ? 0 : static_cast<size_t>(cells[1][0] - '0');
        const auto column = std::ranges::find(titles[kind], place.Column);
        const size_t at = static_cast<size_t>(column - titles[kind].begin());
        if (at >= cells.size() || column == titles[kind].end()) continue;
        std::string_view text = cells[at];
        for (size_t end; !text.empty(); text.remove_prefix(std::min(end + 1, text.size()))) {
            end = std::min(text.find('~'), text.size());
            texts.emplace(text.substr(0, end));
        }
    }
    return texts;
}

TEST_F(TextsFit, WhereTheyAreShown) {
    const char* languages[] = {"ZH", "CN", "EN"};
    for (const Place& place : kPlaces) {
        Label& label = Show(place);
        const Vector2 room = label.Object().Size();
        size_t count = 0;
        for (size_t language = 0; language < 3; ++language) {
            texts.SetLanguage(languages[language]);
            for (const std::string& text : Texts(place, language)) {
                ++count;
                const std::string where = std::string(place.Layout) + " " + ToText(place.Label) + " " + languages[language] + ": " + text;
                if (place.MaxLines > 0) {
                    EXPECT_LE(LayOutText(text, {label.FontSize(), label.Bold(), true, room.x}).Lines.size(), place.MaxLines) << where;
                    continue;
                }
                label.SetText(text);
                const TextLayout& lines = label.Lines();
                float size = label.FontSize();
                for (const TextLayout::Letter& letter : lines.Letters) size = std::min(size, letter.Size);
                EXPECT_GE(size, std::min(label.FontSize(), 30.0f)) << where;
                EXPECT_LE(lines.Size.x, room.x + 2) << where;
                EXPECT_LE(lines.Size.y, room.y * 1.08f + 2) << where;
            }
        }
        EXPECT_GT(count, 0u) << place.Source << "." << place.Column;
        label.SetText("");
    }
}

}  // namespace
}  // namespace sorvane
