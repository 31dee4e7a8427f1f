/*
 * Offers a list of tools that each open one dialog, note or show with fixed sample content.
 * DialogTools pairs the button names with the functions above it, and some of these take their
 * content from ToolInput. Most of them reach a screen through its Instance, which has to exist by
 * the time the tool is run. Callbacks write to the log or raise a note, so that the end of a show
 * can be seen as well.
 */
#include "app/ValueNotes.h"
#include "assets/BGMPlayer.h"
#include "debug/Tools.h"
#include "engine/Engine.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/BGMTrack.h"
#include "model/GameEventData.h"
#include "model/NetworkItem.h"
#include "model/SinglePlayerData.h"
#include "model/ValuePair.h"
#include "model/ValueUpdate.h"
#include "screens/characters/UICharSpritePanel.h"
#include "screens/characters/UICharStatusPanel.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/menu/UIComicSlideShow.h"
#include "screens/menu/UIEndingPanel.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/Transition.h"
#include "ui/UIEventClicker.h"
#include "ui/UIItemInfo.h"
#include "ui/UIMessageBox.h"

// Dialogs, notes and shows, each with something to look at.

namespace sorvane {

namespace {

// The callback keeps only the pointer, so the text must live as long as the callback does; string
// literals do.
Done Log(const char* text) {
    return [text] { LogInfo(text); };
}

void TestPopup() { Popup::PopupMessage("", ToolInput::Text.empty() ? "Test" : ToolInput::Text); }

void TestConfirmation() { Confirmation::StartConfirmationWindow("Header", "Content", Log("Confirm"), Log("Cancel"), "CCC", "AAA"); }

void TestItemInfo(const std::string& itemString) {
    const NetworkItem item = NetworkItemFactory::ParseItem(itemString);
    // A text that gives no item opens nothing, instead of an empty window.
    if (!item.IsNothing()) UIItemInfo::StartItemInfo(item, Log("Test Item info completed"));
}

void TestUpdateCombatTurn() { UITopPanel::Instance->UpdateCombatTurn(TheEngine().Random.Next(1, 15), true); }

void TestNotification() {
    // A hundred separate updates of 1, not one update of 100, so that the notes have to cope with
    // many entries at once.
    const std::vector<ValueUpdate> coins(100, {.Type = CharValues::Cash, .Value = 1});
    ValueNotes::CharValueUpdateNotifications(coins, true);
}

void TestItemIDRewards() {
    constexpr int TestItemIDs[] = {104, 111, 201}, TestItemCount = 5;
    std::vector<ValuePair> rewards;
    // Gives three rewards of 5 pieces each: 104, 111 and 201.
    for (const int id : TestItemIDs) rewards.push_back({id, TestItemCount});
    UIRewardPanel::StartRewardPanel(rewards);
}

// Types a message with an interval of 0.1 and puts the usual one back at the end. The end text is
// kept as a pointer, so it has to be a literal or live as long.
void ShowMessage(const std::string& message, const char* end) {
    UIMessageBox& box = *UIMessageBox::Instance;
    // Read only at the first call, when the interval is still untouched. If it were read each
    // time, a message started while another is being typed would take 0.1 for the usual value and
    // keep it for good.
    static const float usual = box.TypeInterval;
    box.TypeInterval = 0.1f;
    // The first handler closes the box; the last one restores the interval, which belongs to the
    // shared box and would otherwise slow or speed up later messages.
    box.DisplayText(
        message, [&box] { box.CloseMessageBox(); }, {}, 600,
        [&box, end] {
            box.TypeInterval = usual;
            LogInfo(end);
        });
}
void TestMessage() { ShowMessage("江湖路遠，且行且珍惜。", "End of Message 11"); }
void TestMessage2() { ShowMessage("A long road begins with a single step.", "End of Message 2"); }

void TestBlink() {
    LogInfo("Test Blink Screen");
    UIEventClicker::StartEventClicker(EventNature::Positive, Log("Event Clicker Text End"));
}

void TestCharSpritePanel(int star) { UICharSpritePanel::Instance->StartCharSpritePanel(1005, star, {}, {}, true); }

// ---- shows ----

std::vector<int> TestEndingList{1, 2};

// Without endings: those of the last time.
void TestEndings(const std::vector<int>& endings) {
    // The list starts as 1 and 2. After a run with ending 3 it holds just 3, and a run without
    // endings then plays 3 again.
    if (!endings.empty()) TestEndingList = endings;
    // The list and the handler for its end are handed over before LoadEndings below starts on
    // them.
    UIEndingPanel::Instance->SetEndingList(
        TestEndingList,
        [] {
            // Afterwards the screen is set back by hand: the transition is taken off, the status
            // panel starts again only if it exists and there is character data, and the menu's
            // music plays.
            Transition::SetTransitionScreen(false);
            if (UICharStatusPanel::Instance && SinglePlayerData::Instance->CharData)
                UICharStatusPanel::Instance->StartCharStatusPanel(false);
            UINotification::AddNoficationRequest("結局預覽測試完畢");
            BGMPlayer::PlayBGMTrack(BGMTrack::StartMenu, true, true);
        },
        false);
    UIEndingPanel::Instance->LoadEndings(true);
}
void TestEndings2() { TestEndings({}); }

void TestPlaySlides() {
    UIComicSlideShow& show = *UIComicSlideShow::Instance;
    show.mShow();
    // The sprite is picked by chance, so its number is logged to tell later which one was shown.
    const int sprite = TheEngine().Random.Next(1001, 1006);
    LogWarning("Test Slide " + ToText(sprite));
    show.PlaySlideSetup(sprite, [&show] {
        show.CloseSlideShowPanel();
        UINotification::AddNoficationRequest("Test Ended");
    });
}

}  // namespace

// The entries read ToolInput inside their functions, so what counts is the input at the moment of
// the press and not when this list is built. The number for "Stars" and "Ending" is passed on
// without a check of its range.
std::vector<Tool> DialogTools() {
    return {
        {"Message", TestPopup},
        {"Question", TestConfirmation},
        {"Item's text", [] { TestItemInfo(ToolInput::Text.empty() ? "itm104~5" : ToolInput::Text); }},
        {"Rewards", TestItemIDRewards},
        {"100 notes", TestNotification},
        {"Battle's round", TestUpdateCombatTurn},
        {"Typed text", TestMessage},
        {"Typed text 2", TestMessage2},
        {"Event's glow", TestBlink},
        {"Stars", [] { TestCharSpritePanel(ToolInput::Number); }},
        {"Comic", TestPlaySlides},
        {"Ending", [] { TestEndings({ToolInput::Number}); }},
        {"Endings", TestEndings2},
    };
}

}  // namespace sorvane
