/*
 * Opens the dialogs on a stage, plays taps, keys and waits on them, and checks what is seen and
 * which callbacks ran. The fixture builds the scene with its screens and tables; a test then opens
 * a dialog through a static function, lets frames pass, acts through the driver and reads the
 * outcome from the panel or from the words collected in heard. Dialogs stack up in LayerControl,
 * with Ground at the bottom, so being back at Ground means that all are closed. The last test
 * takes pictures of the dialogs instead of checking values.
 */
#include <SDL.h>

#include "../Project.h"
#include "Pictures.h"
#include "Stage.h"
#include "Tables.h"
#include "assets/AssetLoader_SV2.h"
#include "assets/SpriteMaster.h"
#include "engine/Device.h"
#include "engine/Font.h"
#include "engine/Input.h"
#include "engine/Resources.h"
#include "engine/WebRequests.h"
#include "layouts/Dialogs/CombatSkillViewer.h"
#include "layouts/Dialogs/Confirmation.h"
#include "layouts/Dialogs/SliderValueInput.h"
#include "layouts/Dialogs/TextInput.h"
#include "model/CharData.h"
#include "model/NameLetters.h"
#include "model/NetworkItem.h"
#include "model/SinglePlayerData.h"
#include "ui/CombatSkillViewer.h"
#include "ui/CompanyInfoViewer.h"
#include "ui/GameAnnoucement.h"
#include "ui/IconPopup.h"
#include "ui/NameGeneration.h"
#include "ui/SliderValueInput.h"
#include "ui/StatusEffectViewer.h"
#include "ui/TextInput.h"
#include "ui/TouchParticle.h"
#include "ui/UIItemInfo.h"
#include "ui/Widgets.h"

namespace sorvane {

using TextParts = layouts::Dialogs::TextInput;
using CountParts = layouts::Dialogs::SliderValueInput;
using SkillParts = layouts::Dialogs::CombatSkillViewer;

namespace {

// What the dialogs lie over.
struct Backdrop : UIControl {
    // Lets LookRight show this page beneath the dialogs.
    static inline Ref<Backdrop> Instance;
};

struct Dialogs : testing::Test, Stage {
    Dialogs()
        : Stage([](SceneInitializer& scene) {
              scene.AddManager<AssetLoader_SV2>();
              scene.AddManager<SpriteMaster>();
              scene.AddScreen<Backdrop>("Sample/KitList");
              scene.AddScreen<TouchParticle>("Dialogs/TouchParticle");
              scene.AddScreen<TextInput>("Dialogs/TextInput");
              scene.AddScreen<SliderValueInput>("Dialogs/SliderValueInput");
              auto& names = scene.AddScreen<NameGeneration>("Dialogs/NameGeneration");
              names.NameDatabase = LoadPlayerNames(InProject("content/tables"));
              names.EnglishNames = LoadPlayerNames(InProject("content/tables"), LanguageE::EN);
              scene.AddScreen<IconPopup>("Dialogs/IconPopup");
              scene.AddScreen<GameAnnoucement>("Dialogs/GameAnnoucement");
              scene.AddScreen<UIItemInfo>("Dialogs/UIItemInfo");
              scene.AddScreen<CombatSkillViewer>("Dialogs/CombatSkillViewer");
              scene.AddScreen<StatusEffectViewer>("Dialogs/StatusEffectViewer");
              scene.AddScreen<CompanyInfoViewer>("Dialogs/CompanyInfoViewer");
          }) {
        UseTables();
    }
    // Goes back page by page until Ground is on top. A page that didn't give way to the back key
    // would keep this loop from ending.
    void Close() {
        while (UIControl::LayerControl->Current() != Ground::Instance.Get()) driver.Back();
    }

    // The words of the callbacks that ran, in their order, each followed by a blank: "no end "
    // means that no came first and end after it.
    std::string heard;
    // The callback keeps the pointer, not a copy of the word, so it is to be given string
    // literals.
    Done Hear(const char* what) {
        return [this, what] { heard += std::string(what) + " "; };
    }
};

// A finger that comes down twice where it asked pays nothing unread, and reaches nothing below what it closed.
TEST_F(Dialogs, OfTwoQuickTapsOneReachesThePage) {
    int asked = 0, agreed = 0;
    const auto ask = [&] { Confirmation::StartConfirmationWindow("", "Pay?", [&] { ++agreed; }); };
    // Opened once just to learn where the yes button lies, then closed by the back key, which
    // leaves agreed at 0.
    ask();
    driver.Wait(0.5f);
    const Vector2 yes = Confirmation::Instance->Panel[layouts::Dialogs::Confirmation::Button].Object().PageRect().Center();
    driver.Back();
    // A button large enough to lie under the place of yes, so that a tap going through the dialog
    // would ask again and show in asked.
    SceneObject& below = SceneObject::Create("Below", Ground::Instance->Object());
    below.SetSize({1000, 1900});
    below.Add<Image>();
    below.Add<Button>().SetOnClick([&] { ++asked, ask(); });
    // In the first round the first tap asks and the second falls on yes too early, so agreed is
    // still 0. After half a second a tap agrees, and its twin must not reach the button below:
    // both counts are 1. The second round does the same from 1 to 2, which shows that the guard
    // works again after it was used.
    for (const int times : {1, 2}) {
        driver.Tap(yes);
        driver.Tap(yes);
        EXPECT_EQ(agreed, times - 1);
        driver.Wait(0.5f);
        driver.Tap(yes);
        driver.Tap(yes);
        EXPECT_EQ(agreed, times);
        EXPECT_EQ(asked, times);
        driver.Wait(0.5f);
    }
}

TEST_F(Dialogs, RunTheirEndActionsOnce) {
    // The cases differ in how a dialog ends. An answer or the back key runs an end action;
    // ForceQuit, ForceClose and being replaced by another message run none. Thus two messages in a
    // row leave "second " alone, though the back key is pressed twice.
    const struct {
        const char* name;
        std::function<void()> open, close;
        std::string heard;
    } cases[] = {
        {"message, its button", [&] { Popup::PopupMessage("", "text", Hear("end")); }, [&] { driver.TapButton(*Popup::Instance->Panel); },
         "end "},
        {"message, the back key", [&] { Popup::PopupMessage("", "text", Hear("end")); }, [&] { driver.Back(); }, "end "},
        {"message, dropped", [&] { Popup::PopupMessage("", "text", Hear("end")); }, [&] { Popup::Instance->ForceQuit(); }, ""},
        {"message in the place of another",
         [&] { Popup::PopupMessage("", "1", Hear("first")), Popup::PopupMessage("", "2", Hear("second")); },
         [&] { driver.Back(), driver.Back(); }, "second "},
        {"question, yes", [&] { Confirmation::StartConfirmationWindow("", "?", Hear("yes"), Hear("no")); },
         [&] { driver.TapButton(*Confirmation::Instance->Panel); }, "yes "},
        {"question, no", [&] { Confirmation::StartConfirmationWindow("", "?", Hear("yes"), Hear("no")); },
         [&] { driver.TapButton(*Confirmation::Instance->Panel, layouts::Dialogs::Confirmation::NoButton); }, "no "},
        {"question, the back key", [&] { Confirmation::StartConfirmationWindow("", "?", Hear("yes"), Hear("no")); }, [&] { driver.Back(); },
         "no "},
        {"question, taken back", [&] { Confirmation::StartConfirmationWindow("", "?", Hear("yes"), Hear("no")); },
         [&] { Confirmation::ForceClose(), Confirmation::ForceClose(); }, ""},
        {"news", [&] { GameAnnoucement::StartAnnoucment(Hear("end")); }, [&] { driver.Back(); }, "end "},
        {"item",
         [&] {
             // A talent opens a page, so its end action waits until that page is closed.
             UIItemInfo::StartItemInfo({NetworkItemEnum::Talent, 101, 1}, Hear("end"));
         },
         [&] { driver.Back(); }, "end "},
        {"item, the draw skipped",
         [&] {
             // The same page, but closed by the skip, which drops the end action.
             UIItemInfo::StartItemInfo({NetworkItemEnum::Talent, 101, 1}, Hear("end"));
         },
         [&] { UIItemInfo::CloseByGachaSkip(); }, ""},
        {"money, which only gets a note",
         [&] {
             // Gold opens no page that would have to be closed: the end action runs by itself and
             // the closing step is empty.
             UIItemInfo::StartItemInfo({NetworkItemEnum::Gold, 0, 100}, Hear("end"));
         },
         [] {}, "end "},
    };
    for (const auto& step : cases) {
        heard.clear();
        step.open();
        driver.Frames(20);
        step.close();
        driver.Frames(2);
        // Closes what is left before heard is compared, so an action that ran a second time on the
        // way would show as "end end ".
        Close();
        EXPECT_EQ(heard, step.heard) << step.name;
    }
}

TEST_F(Dialogs, AWaitIsSeenWhenItIsLongAndGoesOnWithTheNextRequest) {
    const auto ask = [] { LoadPanel::StartLoadingPanel("", "asking", true, true); };
    ask();
    // One frame is too short for the wait to be shown, so quick requests don't make the screen
    // flicker.
    driver.Frames();
    EXPECT_FALSE(driver.Sees("asking"));
    driver.Wait(0.8f);
    // The end and the next request fall between the same two frames. IsPanelActive is false at
    // once, yet the picture stays until a frame passes, and the new wait takes it over without the
    // usual delay. With a frame between them it would be gone, as the check after the next end
    // shows.
    LoadPanel::OnLoadingEnd();
    EXPECT_FALSE(LoadPanel::IsPanelActive());
    ask();
    driver.Frames();
    EXPECT_TRUE(driver.Sees("asking")) << "the screen would grow light and dark again";
    LoadPanel::OnLoadingEnd();
    driver.Frames();
    EXPECT_FALSE(driver.Sees("asking"));

    // This wait has no text to see even after 0.8 seconds. The one that follows must not take the
    // elapsed time for a shown picture, and so starts hidden.
    LoadPanel::SessionSyncLoadingPanel("", "");
    driver.Wait(0.8f);
    LoadPanel::OnLoadingEnd();
    ask();
    driver.Frames();
    EXPECT_FALSE(driver.Sees("asking")) << "after a wait that isn't seen it begins as any other";
}

TEST_F(Dialogs, ShowAgainAfterAllPagesWereDropped) {
    Popup::PopupMessage("", "first", Hear("first"));
    // Drops the pages without the popup's own closing. If it still took itself for open
    // afterwards, the second message could fail to appear; the first one's end action is lost with
    // its page.
    UIControl::LayerControl->ForceQuitFlowCache();
    Popup::PopupMessage("", "second", Hear("second"));
    driver.Frames(20);
    driver.TapButton(*Popup::Instance->Panel);
    EXPECT_EQ(heard, "second ");
}

TEST_F(Dialogs, MessagesFollowEachOtherFromTheirEndActions) {
    // The end action opens the same popup that is just being closed, so the closing must not take
    // the new message down with it.
    Popup::PopupMessage("", "first", [&] { Popup::PopupMessage("", "second", Hear("end")); });
    driver.Back();
    // Time enough for a late step of the first closing to do harm: the second message must still
    // be seen and still be on top.
    driver.Wait(0.3f);
    EXPECT_TRUE(driver.Sees("second"));
    EXPECT_EQ(UIControl::LayerControl->Current(), Popup::Instance.Get());
    driver.Back();
    EXPECT_EQ(heard, "end ");
    EXPECT_EQ(UIControl::LayerControl->Current(), Ground::Instance.Get());
}

// As when the line goes again while something else is told.
TEST_F(Dialogs, AMessageStaysOpenBelowAQuestionThatIsAskedAgain) {
    const auto ask = [&] { Confirmation::StartConfirmationWindow("", "again?", Hear("yes"), Hear("no")); };
    ask();
    Popup::PopupMessage("", "text", Hear("end"));
    // Asking again lifts the question above the message instead of adding another page. From
    // question, message the order becomes message, question, so the first back key gives "no "
    // with the text still open, and the second gives "end ". Being at Ground after those two shows
    // that the question lay there once.
    ask();
    driver.Frames(2);
    driver.Back();
    EXPECT_EQ(heard, "no ");
    EXPECT_TRUE(driver.Sees("text"));
    driver.Back();
    EXPECT_EQ(heard, "no end ");
    EXPECT_FALSE(driver.Sees("text"));
    EXPECT_EQ(UIControl::LayerControl->Current(), Ground::Instance.Get());
}

TEST_F(Dialogs, NewsLeadToTheWebAndNowhereElse) {
    std::string opened;
    // Stands in for the browser: it notes the address and, through the comma, returns true for
    // opened.
    engine.Device.OpenAddress = [&](const std::string& address) { return opened += address + " ", true; };
    // Answers with a page whose links carry percent-encoded targets. Read leads to a web page,
    // Trap to a file; Friends and Call have a web address for all and another one for Android.
    engine.Web.SetServer([](const std::string& address, const WebRequests::Form*, const WebRequests::Listener& answer) {
        EXPECT_TRUE(address.ends_with("/Sorvane2Web/News/index2.html")) << address;
        answer({200,
                {},
                "<head><title>x</title></head><body><h1>Big  &amp;\n<b>new</b></h1><p>Text</p>"
                "<a href=\"message://openurl?key=https%3A%2F%2Fwww.example.com%2Fnews\">Read</a>"
                "<a href=\"message://openurl?key=file%3A%2F%2F%2Fetc\">Trap</a><a "
                "href=\"message://openfb?fullurl=https%3A%2F%2Fa.example&androidurl=fb%3A%2F%2Fpage\">Friends</a><a "
                "href=\"message://openfb?fullurl=https%3A%2F%2Fb.example&androidurl=tel%3A%2F%2F999\">Call</a>"});
    });
    for (const char* link : {"Read", "Trap", "Friends", "Friends on a phone", "Call on a phone"}) {
        GameAnnoucement::StartAnnoucment(Hear("end"));
        driver.Frames(20);
        // The heading is spread over two lines with a double blank, an entity and a bold part; it
        // has to be read as one line with single blanks.
        EXPECT_TRUE(driver.Sees("Big & new"));
        const std::string_view name(link);
        // Set just for the tap, as the link's target is chosen by platform, and set back right
        // after it.
        engine.Device.Platform = name.ends_with("phone") ? DevicePlatform::Android : DevicePlatform::Other;
        // Cuts the ending off the case's name to get the link's text: "Friends on a phone" taps
        // Friends. Without that ending find gives npos and the whole name is used.
        driver.Tap(name.substr(0, name.find(" on a phone")));
        engine.Device.Platform = DevicePlatform::Other;
        driver.Frames(3);
    }
    // Trap adds nothing. Friends opens its web address at first and its app address on the phone;
    // Call on the phone falls back to the web address, because a tel link isn't accepted.
    EXPECT_EQ(opened, "https://www.example.com/news https://a.example fb://page https://b.example ");
    // One end for each of the five openings, the refused link included.
    EXPECT_EQ(heard, "end end end end end ");

    // When the device can't open an address, the address itself has to be shown to the player.
    engine.Device.OpenAddress = [](const std::string&) { return false; };
    GameAnnoucement::StartAnnoucment({});
    driver.Frames(20);
    driver.Tap("Read");
    driver.Frames(3);
    EXPECT_TRUE(driver.Sees("https://www.example.com/news")) << "for whoever has no browser here";
}

TEST_F(Dialogs, NewsAreInThePlayersLanguage) {
    std::vector<std::string> pages;
    // Notes the request and gives no answer; the address alone is of interest here. What comes
    // before News depends on the server and is cut off.
    engine.Web.SetServer([&](const std::string& address, const WebRequests::Form*, const WebRequests::Listener&) {
        pages.push_back(address.substr(address.find("News")));
    });
    for (const char* language : {"ZH", "CN", "EN"}) {
        texts.SetLanguage(language);
        GameAnnoucement::StartAnnoucment({});
        Close();
    }
    EXPECT_EQ(pages, (std::vector<std::string>{"News/index2.html", "News_cn/index2.html", "News_en/index2.html"}));
}

TEST_F(Dialogs, TakeNamesThatOthersCanRead) {
    // The two refusals as the player reads them. Length is judged without the blanks around a
    // name: the seven blanks below would be long enough, but are refused as too short. A letter
    // beyond U+FFFF counts as two, so five of them make 10 and pass, where five plain letters
    // fail.
    const std::string length = "請輸入6至12字", letters = "遊戲寫不出其中一些字。\n請用中文、英文字母或數字。";
    const struct {
        const char* name;
        std::string typed, refusal;
    } cases[] = {{"5 letters", "Mings", length},
                 {"12 letters", "MingMingMing", ""},
                 {"13 letters", "MingMingMingM", length},
                 {"6 in Chinese", "九龍城的阿明", ""},
                 {"5 rare letters count twice", "𠮷𠮷𠮷𠮷𠮷", ""},
                 {"blanks", " 　 　 　 ", length},
                 {"a picture", "Ah Ming 😀", letters},
                 {"another script", "สวัสดีครับ", letters},
                 {"a rare letter that the font lacks", "Ming Ming \u01C2", letters}};
    for (const auto& step : cases) {
        std::string got;
        TextInput::StartTextInputPanel(
            "", "", "Player ID", [&](const std::string& text) { got = text; }, true);
        driver.Frames(20);
        const SceneObject& hint = TextInput::Instance->Panel[TextParts::Placeholder].Object();
        EXPECT_TRUE(hint.Shown()) << step.name;
        driver.Tap(TextInput::Instance->Panel[TextParts::Input].Object());
        SDL_Event nothingComposed{};  // an input method begins with it
        nothingComposed.type = SDL_TEXTEDITING;
        // Sent before the typing to show that an empty composition doesn't get in the way of the
        // text that follows.
        TheEngine().Input.Take(nothingComposed);
        driver.Frames(2);
        driver.Type(step.typed);
        // Typed blanks hide the hint too, even though they are no name.
        EXPECT_FALSE(hint.Shown()) << step.name;
        driver.TapButton(*TextInput::Instance->Panel);
        // After a refusal got is still empty, as no name was handed over.
        EXPECT_EQ(got, step.refusal.empty() ? step.typed : "") << step.name;
        driver.Wait(0.3f);
        // Looks for both refusals each time, so the wrong one fails as much as a missing one; an
        // accepted name may show neither.
        for (const std::string& text : {length, letters}) EXPECT_EQ(driver.Sees(text), step.refusal == text) << step.name << text;
        Close();
    }
}

// The server knows no font.
TEST(Names, AreTakenByTheServerWhereTheFontHasThem) {
    for (char32_t letter = ' '; letter < 0x40000; ++letter) {
        std::string text;
        // Writes the letter as UTF-8 by hand. bits is how far the first byte's part is shifted,
        // and each step of 6 adds one byte. For U+4F60 it is 12: the first byte is E0 | 4 = E4,
        // then come 80 | 3D = BD and 80 | 20 = A0.
        for (int bits = letter < 0x80 ? 0 : letter < 0x800 ? 6 : letter < 0x10000 ? 12 : 18, rest = bits; rest >= 0; rest -= 6) {
            constexpr int lead[] = {0, 0xC0, 0xE0, 0xF0};
            const int part = static_cast<int>(letter >> rest);
            text += static_cast<char>(rest == bits ? lead[bits / 6] | part : 0x80 | (part & 0x3F));
        }
        // Asks for one direction alone: what the font has must be writable. A letter that the font
        // lacks may be accepted or not. Stops at the first failure, as a wrong range would
        // otherwise report thousands.
        ASSERT_TRUE(IsWritable(text) || !Font::Shared().HasAll(text)) << text << " " << static_cast<int>(letter);
    }
}

TEST_F(Dialogs, CountsStayInTheirRange) {
    int count = 0;
    std::string costs;
    SliderValueInput::StartCountInputPanel(
        "Tea", nullptr, 7, [&](int value) { count = value; }, [&](int value) { costs += std::to_string(value) + " "; });
    driver.Frames(20);
    UIElement& panel = *SliderValueInput::Instance->Panel;
    driver.Tap(panel[CountParts::Input].Object());
    driver.Type("10");
    // 10 is above the limit of 7, so the field, the slider and the result all have to come to 7.
    EXPECT_EQ(panel[CountParts::Input].Text(), "7");
    EXPECT_EQ(panel[CountParts::Slider].Value(), 7);
    driver.TapButton(panel);
    EXPECT_EQ(count, 7);
    // The cost is asked for 1 on opening and for 7 after the typing; pressing the button asks for
    // no further one.
    EXPECT_EQ(costs, "1 7 ");
    // With a limit of 0 there is nothing to choose, so the panel doesn't open.
    SliderValueInput::StartCountInputPanel("Tea", nullptr, 0, {});
    EXPECT_FALSE(SliderValueInput::Instance->IsPanelShown());
}

TEST_F(Dialogs, SkillsOpenAtALevelInTheirRange) {
    UIElement& panel = *CombatSkillViewer::Instance->Panel;
    // Level 99 is beyond the range and is brought down to the highest, where there is nothing left
    // to raise. In the same way 0 further down becomes level 1, with nothing to lower.
    CombatSkillViewer::StartCombatSkillViewer(20101, "", 99);
    EXPECT_TRUE(panel[SkillParts::LowerButton].Object().Shown());
    EXPECT_FALSE(panel[SkillParts::RaiseButton].Object().Shown()) << "the highest level";
    Close();
    CombatSkillViewer::StartCombatSkillViewer(20101, "", 0);
    EXPECT_FALSE(panel[SkillParts::LowerButton].Object().Shown()) << "the first level";
    // The slash belongs to the check: without it "LV. 1" would match level 10 as well.
    EXPECT_TRUE(panel[SkillParts::Level].Text().starts_with("LV. 1 / ")) << panel[SkillParts::Level].Text();
    driver.Frames(20);
    driver.Tap(panel[SkillParts::RaiseButton].Object());
    EXPECT_TRUE(panel[SkillParts::Level].Text().starts_with("LV. 2")) << panel[SkillParts::Level].Text();
    Close();
    SinglePlayerData player{{}};
    player.CharData.emplace().InnerStrengths[11001] = 6;
    // Points at a local object, so it has to be set back to null before the test ends, or later
    // tests would read a player that is gone.
    SinglePlayerData::Instance = &player;
    CombatSkillViewer::StartCombatSkillViewer(11001);
    panel.OnClick(SkillParts::Raise);
    // The markup is part of the text searched: the value comes first, then the gain in green
    // within brackets.
    EXPECT_NE(panel[SkillParts::Effect].Text().find("22%(<color=green>+2"), std::string::npos) << "more than at the first level";
    SinglePlayerData::Instance = nullptr;
    Close();
    // An id that the viewer has to turn down without showing its panel.
    CombatSkillViewer::StartCombatSkillViewer(50000);
    EXPECT_FALSE(CombatSkillViewer::Instance->IsPanelShown());
}

TEST_F(Dialogs, LookRight) {
    const std::string longText =
        "九龍城天台有人練輕功，曬衫請留意上方。The capsule machine in the pantry gives one free turn a day. "
        "Last week somebody drew the manager's glasses, and he would like them back before the quarterly review.";
    Backdrop::Instance->Panel->Object().SetShown(true);
    // Opens the dialog once for the stage's own checks, then hands TakePictures a function that
    // closes and reopens it, so that it can be laid out anew for a picture. The open functions run
    // more than once and must bear it.
    const auto show = [&](const char* name, const std::function<void()>& open) {
        open();  // the stage complains of slots and pictures that are not there
        driver.Frames(2);
        TakePictures(name, [&] { Close(), open(); });
        Close();
    };
    show("Popup", [&] { Popup::PopupMessage("Something went wrong", longText); });
    // Five times the text, to see a message much longer than the plain one above.
    show("PopupDetail", [&] { Popup::PopupMessage("街坊通告", longText + longText + longText + longText + longText, {}, true, true); });
    show("Confirmation", [&] { Confirmation::StartConfirmationWindow("", Localization::Get("離開遊戲?"), {}); });
    show("ConfirmationCharacter",
         [&] { Confirmation::StartConfirmationWindow("News", longText, {}, {}, "Take the new job", "Stay where you are", 1001); });
    show("IconPopup", [&] { IconPopup::IconPopupMessage("Header", longText, TheEngine().Resources.LoadSprite("UISprites/Item_Diamond")); });
    show("TextInput", [&] {
        TextInput::StartTextInputPanel(Localization::Get("AccountCreateLabel"), Localization::Get("AccountRegister_Instructions"),
                                       "Player ID", {}, true);
    });
    show("SliderValueInput", [&] {
        // The largest cost is 999 * 99999 = 99,899,001, a long label that still fits an int. The
        // item's name is long for the same reason.
        SliderValueInput::StartCountInputPanel("Pill of the Nine Dragons of Kowloon City",
                                               TheEngine().Resources.LoadSprite("ItemIcons/101"), 999, {},
                                               [](int count) { SliderValueInput::ChangeInputPanelCostLabel(count * 99999, false); });
    });
    show("NameGeneration", [&] { NameGeneration::StartNameGenerationPanel(true, {}); });
    // Set before the news are opened, so that they show the project's own page.
    engine.Web.SetServer([](const std::string&, const WebRequests::Form*, const WebRequests::Listener& answer) {
        answer({200, {}, *ReadFile(InProject("content/web/Sorvane2Web/News/index2.html"))});
    });
    show("GameAnnoucement", [&] { GameAnnoucement::StartAnnoucment({}); });
    show("ItemInfo", [&] { UIItemInfo::StartItemInfo({NetworkItemEnum::Item, 101, 5}); });
    show("ItemInfoTalent", [&] { UIItemInfo::StartItemInfo({NetworkItemEnum::Talent, 101, 1}); });
    show("ItemInfoCharacter", [&] { UIItemInfo::StartItemInfo({NetworkItemEnum::CharacterUnlock, 1001, 3}); });
    show("Skill", [&] { CombatSkillViewer::StartCombatSkillViewer(20101, "", 3); });
    show("SkillInner", [&] { CombatSkillViewer::StartCombatSkillViewer(15001, "", 1); });
    show("SkillFoundation", [&] { CombatSkillViewer::StartCombatSkillViewer(30001, "", 1); });
    show("Status", [&] { StatusEffectViewer::ViewCompanyCulture(101); });
    show("Company", [&] {
        CharData person;
        person.CompanyID = 10;
        person.JobRank = 3;
        CompanyInfoViewer::ViewCompanyInfo(person);
    });
    show("LoadPanel", [&] { LoadPanel::StartLoadingPanel("Loading . . .", Localization::Get("資料傳送中"), true, true); });
    // Close only goes back through the pages, so the wait begun by the last picture is ended here.
    LoadPanel::OnLoadingEnd(true);
}

}  // namespace
}  // namespace sorvane
