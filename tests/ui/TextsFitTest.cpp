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
#include "layouts/Sample/KitList.h"
#include "tables/CsvRecords.h"
#include "tables/TableFolder.h"

namespace sorvane {

namespace {

// An empty page whose layout has a list of letters. Entries are built into that list to get the
// width they have in a real one.
struct ListPage : UIControl {
    static inline Ref<ListPage> Instance;
};

// Where the texts of a column, or of a member of the server's records, are shown: a label of a layout, in the element that the
// path leads to. `Beside` stands in the labels next to it, for they share a row.
struct Place {
    // A Source that ends in .json is a file of the server's records and Column a member in it;
    // otherwise they are a table and the title of one of its columns.
    const char *Source, *Column, *Layout, *Label;
    // Each name leads one element deeper: {"Hud", "OpponentPanel"} goes to Hud, then to
    // OpponentPanel within it, and Label is looked up there.
    std::vector<const char*> Path = {};
    // Pairs of a label and its text. The title of a mail is measured with "Notice" in the Tag
    // label, so that it has to do with the room that is left.
    std::vector<std::pair<const char*, const char*>> Beside = {};
    std::vector<const char*> Hidden = {};  // objects that aren't there when the text is
    // With 0 the label's own size is the limit, in width and height. Above 0 the number of lines
    // is the limit and the height isn't checked.
    size_t MaxLines = 0;                   // where the widget grows with its text
    // With 0 the layout or the list decides. Otherwise the widget is built on the page itself and
    // set to this width.
    float Width = 0;                       // of a list that is narrower than the page's
};

// Values go by position, so a line limit needs the three braces for Path, Beside and Hidden before
// it, even if they are empty. {"Quest", "QuestName", "Common/QuestEntry", "Name", {}, {}, {}, 0,
// 406} thus has no line limit and a width of 406. A text that appears in several widgets has a row
// for each of them, as the room differs.
const Place kPlaces[] = {
    {"Event", "EventName", "Daily/EventPanel", "Name"},
    {"Event", "Contents", "UIPrefabs/EventTextBlock", "Text"},
    {"Event", "Resolution", "UIPrefabs/EventTextBlock", "Text"},
    {"Event", "OptionText", "Daily/EventOption", "Text"},
    {"Event", "EventName", "UIPrefabs/EventTab", "Name"},
    {"Event", "RequirementInfo", "UIPrefabs/EventTab", "Requirement", {}, {}, {}, 2},
    {"Event", "EventName", "UIPrefabs/RumorEntry", "Name", {}, {}, {"PricePlate", "Unheard"}, 1},
    {"Item", "ItemName", "UIPrefabs/ItemEntryBlock", "Name"},
    {"Item", "ItemName", "Store/RandomItem", "Name"},
    {"Item", "ItemName", "Dialogs/UIItemInfo", "Title"},
    {"SpecialStrike", "SStrikeName", "UIPrefabs/CombatSkillBlock", "Name"},
    {"SpecialStrike", "SStrikeName", "Characters/SkillSlot", "Name"},
    {"SpecialStrike", "EffectInfo", "Characters/SkillSlot", "Effect"},
    {"SpecialStrike", "EffectInfo", "Characters/SkillDetail", "Effect"},
    {"SpecialStrike", "Description", "Characters/SkillDetail", "Description"},
    {"InnerStrength", "SkillName", "UIPrefabs/CombatSkillBlock", "Name"},
    {"InnerStrength", "SkillName", "Characters/SkillSlot", "Name"},
    {"InnerStrength", "EffectInfo", "Characters/SkillSlot", "Effect"},
    {"InnerStrength", "EffectInfo", "Characters/SkillDetail", "Effect"},
    {"InnerStrength", "Description", "Characters/SkillDetail", "Description"},
    {"FoundationTech", "TechniqueName", "UIPrefabs/CombatSkillBlock", "Name"},
    {"FoundationTech", "TechniqueName", "Characters/SkillDetail", "Name"},
    {"FoundationTech", "EffectInfo", "Characters/SkillDetail", "Effect"},
    {"FoundationTech", "Description", "Characters/SkillDetail", "Description"},
    {"Talent", "TalentName", "UIPrefabs/TalentTab", "Name"},
    {"Talent", "TalentEffectInfo", "UIPrefabs/TalentTab", "Effect"},
    {"Talent", "TalentStoryInfo", "UIPrefabs/TalentTab", "Description"},
    {"Talent", "TalentName", "UIPrefabs/ShopTalentTabV3", "Name"},
    {"Talent", "TalentEffectInfo", "UIPrefabs/ShopTalentTabV3", "Effect"},
    {"Talent", "TalentStoryInfo", "UIPrefabs/ShopTalentTabV3", "Description"},
    {"Region", "RegionName", "UIPrefabs/RumorEntry", "Place", {}, {}, {}, 1},
    {"Region", "RegionName", "Daily/Region", "Title"},
    {"Region", "FactionName", "Daily/Region", "Faction", {}, {}, {}, 1},
    {"GeneralAction", "ActionName", "UIPrefabs/ActionEntry", "Name", {}, {}, {"TagPlate"}},
    {"GeneralAction", "Description", "UIPrefabs/ActionEntry", "Description"},
    {"GeneralAction", "RequirementText", "UIPrefabs/ActionEntry", "Requirement"},
    {"GeneralAction", "RewardText", "UIPrefabs/NotificationFade", "Text", {}, {}, {}, 3},
    {"GeneralAction", "GreatSuccessText", "UIPrefabs/NotificationFade", "Text", {}, {}, {}, 3},
    {"WorkHard", "ActionName", "UIPrefabs/ActionEntry", "Name", {}, {{"Tag", "Creative"}}},
    {"WorkHard", "Description", "UIPrefabs/ActionEntry", "Description"},
    {"WorkHard", "RewardText", "UIPrefabs/NotificationFade", "Text", {}, {}, {}, 3},
    {"WorkHard", "GreatSuccessText", "UIPrefabs/NotificationFade", "Text", {}, {}, {}, 3},
    {"GameDateEvent", "Notification", "UIPrefabs/NotificationFade", "Text", {}, {}, {}, 3},
    {"BattleStatus", "Name", "UIPrefabs/BattleStatusEntry", "Name"},
    {"CharStatus", "Name", "UIPrefabs/BattleStatusEntry", "Name"},
    {"CharStatus", "Description", "UIPrefabs/BattleStatusEntry", "Description"},
    {"NPC", "Name", "Daily/OpponentTab", "Name"},
    {"NPC", "Title", "Daily/OpponentTab", "Title"},
    {"NPC", "Name", "Battle/Battle", "Name", {"Hud", "OpponentPanel"}},
    {"NPC", "Title", "Battle/Battle", "Title", {"Hud", "OpponentPanel"}},
    {"NPC", "Name", "Dialogs/CombatantInfo", "Name", {"NamePanel"}},
    {"NPC", "Title", "Dialogs/CombatantInfo", "Title", {"NamePanel"}},
    {"Company", "CompanyName", "UIPrefabs/CompanyTab", "Name"},
    {"Company", "CompanyName", "Daily/SceneTag", "Place"},
    {"JobRank", "JobTitle1", "Daily/SceneTag", "Title"},
    {"JobRank", "JobTitle2", "Daily/SceneTag", "Title"},
    {"JobRank", "JobTitle3", "Daily/SceneTag", "Title"},
    {"JobRank", "JobTitle4", "Daily/SceneTag", "Title"},
    {"JobRank", "JobTitle5", "Daily/SceneTag", "Title"},
    {"JobRank", "JobTitle6", "Daily/SceneTag", "Title"},
    {"Ending", "TitleText", "Menu/EndingPanel", "Title"},
    {"HomeItem", "LevelName", "Daily/FurnitureTab", "Name"},
    {"HomeItem", "StoryInfo", "Daily/FurnitureTab", "Description"},
    {"HomeItem", "EffectInfo", "Daily/FurnitureTab", "Effect"},
    {"HomeItem", "LevelName", "Daily/SceneTag", "Place"},
    {"Book", "BookName", "Daily/BookEntry", "Name"},
    {"Book", "EffectText", "Daily/BookEntry", "Effect"},
    {"Book", "Description", "Daily/BookEntry", "Description"},
    {"Quest", "QuestName", "Daily/QuestEntry", "Name"},
    {"Quest", "Description", "Daily/QuestEntry", "Description"},
    {"Quest", "QuestName", "Common/QuestEntry", "Name", {}, {}, {}, 0, 406},
    {"Quest", "CompletionMessage", "UIPrefabs/NotificationFade", "Text", {}, {}, {}, 3},
    {"Tournament", "TournamentName", "Daily/TournamentTab", "Name"},
    {"Tournament", "Description", "Daily/TournamentTab", "Description"},
    {"RomanceTarget", "CharName", "Daily/RomanceEntry", "Name"},
    {"RomanceTarget", "Description", "Daily/RomanceEntry", "Description"},
    {"SlideSequence", "Header", "Dialogs/SlideShow", "Title"},
    {"SlideSequence", "Content", "UIPrefabs/TutorialTextBlock", "Text"},
    {"Expense", "Name", "Common/BillEntry", "Name"},
    {"Mails.json", "MMA_MailTitle", "UIPrefabs/MailEntry", "Title", {}, {{"Tag", "Notice"}}},
    {"FieldGuide.json", "FGR_Title", "UIPrefabs/FieldGuideEntry", "Name", {}, {}, {"InfoButton"}},
    {"FieldGuide.json", "FGR_Detail", "UIPrefabs/FieldGuideEntry", "Description", {}, {}, {"InfoButton", "ProgressPart", "Frame"}},
    {"Shop.json", "SHP_NAME", "UIPrefabs/ShopItem_Rect220", "Name", {}, {}, {}, 1},
    {"Shop.json", "SHP_DESC", "UIPrefabs/ShopItem_Rect220", "Description", {}, {{"Name", "1"}}},
    {"Draws.json", "TITLE", "UIPrefabs/ShopItem_430x250_Gacha", "Name"},
};

// Keeps one stage for all places. Show adds a widget for each of them and doesn't remove it, so
// the scene grows as the test goes on.
struct TextsFit : testing::Test, Stage {
    TextsFit() : Stage([](SceneInitializer& scene) { scene.AddScreen<ListPage>("Sample/KitList"); }) {
        UIControl::LayerControl->OpenPopUpPage(*ListPage::Instance);
    }

    // The label that shows such texts, as wide as on its page.
    Label& Show(const Place& place) {
        // The layout is built twice: once to learn its size, and once more where it belongs.
        const Ref<Template> layout = engine.Layouts.Load(place.Layout);
        SceneObject& list = ListPage::Instance->Panel[layouts::Sample::KitList::Letters];
        // Whole pages are at least 1920 units high, so a height of 1900 or more marks one;
        // anything lower is taken for an entry of a list.
        const bool isPage = layout->Build(engine.Page()).Size().y >= 1900;
        // The trial build is the last child of the page because it was added just now. Nothing
        // else may be built on the page between these two lines, or that would be destroyed
        // instead.
        engine.Page().Children().back()->Destroy();
        UIElement* element = layout->Build(isPage || place.Width > 0 ? engine.Page() : list).Get<UIElement>();
        if (place.Width > 0) element->Object().SetWidth(place.Width);
        // From here on `element` is the one at the end of the path. Beside, Hidden and Label are
        // looked up in it, not in the root of the layout.
        for (const char* part : place.Path) element = &element->Elements[NumberOfName(part)];
        for (const auto& [label, text] : place.Beside) element->Labels[NumberOfName(label)].SetText(text);
        for (const char* object : place.Hidden) element->GameObjects[NumberOfName(object)].SetShown(false);
        // Neighbouring texts, hidden objects and a set width can all change the label's room. The
        // frames have to pass after these changes and before the caller reads the size.
        driver.Frames(3);
        return element->Labels[NumberOfName(place.Label)];
    }
};

// The texts in a language, each page of a story for itself.
std::set<std::string> Texts(const Place& place, size_t language) {
    // A set, so a text that occurs in many rows is measured once for a language.
    std::set<std::string> texts;
    const std::string source = place.Source;
    if (source.ends_with(".json")) {
        // A file that can't be read counts as empty and gives no texts, which the test reports
        // through its count.
        const std::string records = ReadFile(InProject("content/server/" + source)).value_or("");
        // One quoted string. A backslash is taken together with the character after it, so an
        // escaped quote doesn't end the text. The group holds what is between the quotes, with
        // escapes as they are written.
        const std::string text = R"re("((?:[^"\\]|\\.)*)")re";
        // Finds the member's name, an object whose first key is "0", and the first three strings
        // of the list there, one for each language. A list with fewer strings doesn't match.
        const std::regex member("\"" + std::string(place.Column) + R"("\s*:\s*\{\s*"0"\s*:\s*\[\s*)" + text + R"(,\s*)" + text + R"(,\s*)" +
                                text);
        // Group 0 is the whole match, so language 0 is in group 1 and language 2 in group 3.
        for (std::sregex_iterator at(records.begin(), records.end(), member), end; at != end; ++at) texts.insert((*at)[language + 1]);
        return texts;
    }
    CsvRecords records(ReadTable(InProject("content/tables"), source, LanguageE{static_cast<int>(language)}));
    // An event has rows of three kinds, each with its own titles.
    const size_t kinds = source == "Event" ? 3 : 1;
    std::vector<std::vector<std::string>> titles;
    while (records.Next()) {
        const auto& cells = records.Cells();
        // The first records are titles, three for Event and one for other tables. They are
        // gathered before any row is read for its text.
        if (titles.size() < kinds) {
            titles.emplace_back(cells.begin(), cells.end());
            continue;
        }
        // The second cell of an Event row starts with the digit of its kind: '1' picks the second
        // row of titles. The number is used as an index, so the data must keep to 0, 1 and 2.
        const size_t kind = kinds == 1 ? 0 : static_cast<size_t>(cells[1][0] - '0');
        const auto column = std::ranges::find(titles[kind], place.Column);
        const size_t at = static_cast<size_t>(column - titles[kind].begin());
        // Skips rows that are too short and kinds that lack the column. Both checks are needed: if
        // a kind has 5 titles and not this one, `at` is 5, which a row of 6 cells would still
        // have.
        if (at >= cells.size() || column == titles[kind].end()) continue;
        std::string_view text = cells[at];
        // Cuts at each '~'. With "a~b", `end` is 1, "a" is added and two characters go. For "b"
        // nothing is found, so `end` is capped at 1, and the cap on the removal keeps it from
        // reaching past the end.
        for (size_t end; !text.empty(); text.remove_prefix(std::min(end + 1, text.size()))) {
            end = std::min(text.find('~'), text.size());
            texts.emplace(text.substr(0, end));
        }
    }
    return texts;
}

TEST_F(TextsFit, WhereTheyAreShown) {
    // The position in this list also serves as the LanguageE value for tables and picks the string
    // in the server's records, so the order must agree with both.
    const char* languages[] = {"ZH", "CN", "EN"};
    for (const Place& place : kPlaces) {
        Label& label = Show(place);
        // Taken before any text is set, so that all texts are held against the same room, even if
        // the label changes with them.
        const Vector2 room = label.Object().Size();
        size_t count = 0;
        for (size_t language = 0; language < 3; ++language) {
            texts.SetLanguage(languages[language]);
            for (const std::string& text : Texts(place, language)) {
                ++count;
                const std::string where = std::string(place.Layout) + " " + place.Label + " " + languages[language] + ": " + text;
                if (place.MaxLines > 0) {
                    // Laid out apart from the label, at its font size and the width of its room,
                    // and just the lines are counted.
                    EXPECT_LE(LayOutText(text, {label.FontSize(), label.Bold(), true, room.x}).Lines.size(), place.MaxLines) << where;
                    continue;
                }
                label.SetText(text);
                const TextLayout& lines = label.Lines();
                // A label can make letters smaller to fit them in, so the smallest letter decides,
                // not the font size that is set.
                float size = label.FontSize();
                for (const TextLayout::Letter& letter : lines.Letters) size = std::min(size, letter.Size);
                // A font of 40 may shrink to 30. One of 26 may not shrink at all, since the
                // smaller of 26 and 30 is 26.
                EXPECT_GE(size, std::min(label.FontSize(), 30.0f)) << where;
                // A little slack is allowed: a room of 200 by 50 takes lines up to 202 wide and 56
                // high.
                EXPECT_LE(lines.Size.x, room.x + 2) << where;
                EXPECT_LE(lines.Size.y, room.y * 1.08f + 2) << where;
            }
        }
        // A wrong source or a misspelt title would find no texts and pass without a single check;
        // this makes it fail.
        EXPECT_GT(count, 0u) << place.Source << "." << place.Column;
        label.SetText("");
    }
}

}  // namespace
}  // namespace sorvane
