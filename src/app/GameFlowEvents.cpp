/*
 * Starts the events of a day and plays the endings of a character's life. The ways of starting an
 * event meet in StartGameEvent, which records the event in the character before its panel opens.
 * The endings tell the server that a life is over, whether completed or given up for debt, and
 * offer a retry or the login screen when that fails. The game over ending then clears the
 * character's data and returns to the start menu.
 */
#include "app/GameFlow.h"
#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "model/APIError.h"
#include "model/CharData.h"
#include "model/GameData.h"
#include "model/GameDateEvent.h"
#include "model/GameDays.h"
#include "model/GameEventData.h"
#include "model/SinglePlayerData.h"
#include "screens/characters/UICharStatusPanel.h"
#include "screens/common/InAppReview.h"
#include "screens/common/UIMultiScenePanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/UIEventPanel.h"
#include "screens/menu/UIEndingPanel.h"
#include "screens/menu/UIStartMenu.h"
#include "server/client/ClientData.h"
#include "simulation/EventOptions.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/Transition.h"
#include "ui/UIEventClicker.h"
#include "ui/UINotification.h"

namespace sorvane {

// ---- events ----

void GameFlow::StartGameEvent(int eventID, int extraValue) {
    const GameData& tables = Tables();
    const GameEventData* event = tables.GetEventData(eventID);
    // An event that the table lacks can't be shown, so the player is sent to the login screen
    // before anything in the character is changed.
    if (!event)
        return Popup::PopupMessage(Localization::Get(LocalizationKeys::AlertTitle_GeneralError),
                                   Localization::Get(LocalizationKeys::MissingData),
                                   [this] { ForceReturnLoginScreen({}, APIError::NoError); });
    CharData& character = Character();
    // Written before the panel opens, because StartGame reads these fields and the day phase to
    // open the same event again when the character is loaded.
    character.OngoingEvent = event->Type;
    character.OngoingEventID = eventID;
    character.OngoingEventValue1 = extraValue;
    character.CurrentDayPhase = GameSystem::GetDayPhaseFromEventType(event->Type, GameSystem::IsWorkingDay(character, tables));
    // Options that were already assigned are used as they are, so a reopened event offers the same
    // choices. They are drawn here only when there are none.
    std::vector<int> options = character.OngoingEventOptions;
    if (options.empty()) {
        LogWarning("Event Selection not assigned in charData");
        options = GameSystem::GetEventOption(tables, character, *event, true);
    }
    if (event->Type == GameEventType::Office || event->Type == GameEventType::Romance) UISoundPlayer::Play(UISound::OfficeEvent);
    if (event->Type == GameEventType::Exploration || event->Type == GameEventType::GuildChallenge)
        UISoundPlayer::Play(UISound::AdventureEvent);
    UIEventClicker::StartEventClicker(event->Nature, [=] { UIEventPanel::Instance->NewStartEventPanel(*event, options, extraValue); });
}

// Returns true if an event was started. Otherwise the day goes on with the action phase: an ID of
// 0 or less means no event, and one that the table lacks is treated alike, without the alert of
// StartGameEvent.
bool GameFlow::StartFixedEventProbe(int fixedEventID) {
    if (fixedEventID > 0 && Tables().GetEventData(fixedEventID)) return StartGameEvent(fixedEventID, -1), true;
    OnActionPhaseStart();
    return false;
}

void GameFlow::StartGameDateEvent(const GameDateEvent& gameDateEvent, int fixedEvent) {
    if (!gameDateEvent.Notification.empty()) UINotification::AddNoficationRequest(gameDateEvent.Notification);
    // The date's own event goes before the fixed one: with EventID 12 and fixedEvent 7, only 12 is
    // started here. Without one, the fixed event or the action phase follows.
    if (gameDateEvent.EventID > 0) return StartGameEvent(gameDateEvent.EventID, -1);
    StartFixedEventProbe(fixedEvent);
}

void GameFlow::PromptReviewOnNextActionPhaseStart() {
    // Only stored for later. A second call replaces the first, so the requests don't add up.
    PromptReviewAction = [] { InAppReview::RequestReview(); };
}

// ---- endings ----

void GameFlow::PlayGameEndingSetup(std::vector<int> endingRequest, Done onEndingComplete) {
    // What is told after an ending, a reward to come, is not for a character that was given up.
    const bool isGameOver = endingRequest == std::vector{GameoverEndingID};
    // The comparison above must come before this line, which moves the list away. A list counts as
    // game over only when GameoverEndingID is its sole entry.
    UIEndingPanel::Instance->SetEndingList(std::move(endingRequest), std::move(onEndingComplete), isGameOver);
    // The daily panels are cleared from the callback, once the screen is covered, and the endings
    // are loaded last so that nothing of the day lies over them.
    Transition::SetTransitionScreen(true, [] {
        UINotification::ClearDisplayNotificationQueue();  // the last day is over
        UITopPanel::Instance->SetTopPanelMode(TopPanelMode::Hide);
        UIMultiScenePanel::CloseMultiPanel();
        if (UICharStatusPanel::Instance) UICharStatusPanel::Instance->ClosePanel();
        UIEndingPanel::Instance->LoadEndings(true);
    });
}

void GameFlow::OnCharRaisingEndingComplete(int charID) {
    OnCharRaisingComplete(
        charID,
        [this](const RedeemRewardResult& result) {
            // The block is lifted before the rewards are shown. The start menu follows once they
            // have been viewed.
            ToggleUniversalBlock(false);
            ShowDraw(result, [this] { OnCompleteGameEndingViewing(); });
        },
        [=, this](APIRequestFunc func, APIError error) {
            Confirmation::StartConfirmationWindow(
                Localization::Get(LocalizationKeys::AlertTitle_GeneralError),
                Localization::Get("OnCharRaisingEndingFailRetry") + "\n" + GameText::APIFuncError(func, error),
                [=, this] { OnCharRaisingEndingComplete(charID); }, [=, this] { ForceReturnLoginScreen({}, error); });
        });
}

void GameFlow::OnCompleteGameEndingViewing() { ForceReturnStartMenu({}); }

void GameFlow::OnConfirmPaymentOverdueGameOver() {
    PlayNotes("ClientAction - PayDebtCrisis", [this] {
        // The ending plays only after the server has accepted the game over. A retry enters this
        // method from the top, so the notes are played again before the next request.
        OnCharRaisingGameOver(
            Character().CharID, [this] { PlayGameEndingSetup({GameoverEndingID}, [this] { OnGameoverEndingComplete(); }); },
            [this](APIRequestFunc func, APIError error) {
                Confirmation::StartConfirmationWindow(
                    Localization::Get("OnCharRaisingEndingFailHeader"),
                    GameText::APIFuncError(func, error) + "\n" + Localization::Get("OnCharRaisingEndingFailRetry"),
                    [this] { OnConfirmPaymentOverdueGameOver(); }, [=, this] { ForceReturnLoginScreen({}, error); });
            });
    });
}

void GameFlow::OnGameoverEndingComplete() {
    SinglePlayerData::Instance->ClearData();  // whoever was given up has no part in what is fought next
    // The home scene is unloaded and the menu launched while the screen is still covered. The
    // block is lifted last, when the menu can be seen.
    UnloadHomeScene({});
    UIStartMenu::Instance->LaunchStartMenu();
    Transition::SetTransitionScreen(false, [] { ToggleUniversalBlock(false); });
}

}  // namespace sorvane
