/*
 * Shows messages one after another on a banner that slides in, types its text, waits and slides
 * out. DialogueSay starts the slide and the countdown, the arriving clip starts the typing, OnStep
 * sends the banner away, and the leaving clip brings the next message. isPlaying_ holds from the
 * first slide to the end of the last, and decides whether a message is shown or queued.
 */
#include "ui/UIBattleNotification.h"

#include "foundation/Utf8.h"
#include "layouts/Dialogs/BattleNotification.h"
#include "layouts/UIPrefabs/NoteMoves.h"
#include "ui/TypeWriter.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Dialogs::BattleNotification, layouts::UIPrefabs::NoteMoves;

namespace {

constexpr float kMessageDuration = 2, kSecondsALetter = 0.1f;

}  // namespace

// Its clips call these when they end.
void UIBattleNotification::OnSceneLoad() {
    SetStepping(false);
    Panel->On(NoteMoves::Arrive, [this] { PlayDialogueMessage(); });
    Panel->On(NoteMoves::Leave, [this] { messageEnd(); });
}

void UIBattleNotification::DialogueSay(const std::string& message) {
    if (isPlaying_) return dialogueQueue_.push_back(message);
    isPlaying_ = true;
    Panel[BattleNotification::Text].SetDrawn(false);
    Panel[BattleNotification::Text].SetText(message);
    ShowPanel(true);
    Panel[BattleNotification::Moves].Play("NotificationSlideIn");
    // The time grows with the text: 20 letters stay for 2 + 0.1 * 20 = 4 seconds, counted from the
    // start of the slide.
    t_ = kMessageDuration + kSecondsALetter * static_cast<float>(Utf16Length(message));
    SetStepping(true);
}

void UIBattleNotification::PlayDialogueMessage() {
    Panel[BattleNotification::Text].SetDrawn(true);
    if (TypeWriter::current) TypeWriter::current->addRequest(Panel[BattleNotification::Text]);
}

void UIBattleNotification::OnStep(float seconds) {
    if ((t_ -= seconds) > 0) return;
    // Stops the countdown, or the slide out would start again on each step.
    SetStepping(false);
    Panel[BattleNotification::Moves].Play("NotificationSlideOut");
}

void UIBattleNotification::messageEnd() {
    ShowPanel(false);
    // Must be cleared before DialogueSay, which would otherwise put the message back into the
    // queue.
    isPlaying_ = false;
    if (dialogueQueue_.empty()) return;
    const std::string next = std::move(dialogueQueue_.front());
    dialogueQueue_.pop_front();
    DialogueSay(next);
}

void UIBattleNotification::ClearAllQueue(bool clearCurrentMessage) {
    dialogueQueue_.clear();
    // The banner leaves on the next step. If it is already sliding out, stepping is off and
    // nothing changes.
    if (clearCurrentMessage && isPlaying_) messageForceEnd();
}

}  // namespace sorvane
