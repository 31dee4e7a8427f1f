#include "ui/UIBattleNotification.h"

#include "foundation/Utf8.h"
#include "ui/TypeWriter.h"
#include "ui/Widgets.h"

namespace sorvane {

namespace {

constexpr float kMessageDuration = 2, kSecondsALetter = 0.1f;

}  // namespace

// Its clips call these when they end.
void UIBattleNotification::OnSceneLoad() {
    SetStepping(false);
    Panel->SetOnClickAction({[this](UIElement&) { PlayDialogueMessage(); }, [this](UIElement&) { messageEnd(); }});
}

void UIBattleNotification::DialogueSay(const std::string& message) {
    if (isPlaying_) return dialogueQueue_.push_back(message);
    isPlaying_ = true;
    Panel->Labels[0].SetDrawn(false);
    Panel->Labels[0].SetText(message);
    ShowPanel(true);
    Panel->Animations[0].Play("NotificationSlideIn");
    t_ = kMessageDuration + kSecondsALetter * static_cast<float>(Utf16Length(message));
    SetStepping(true);
}

void UIBattleNotification::PlayDialogueMessage() {
    Panel->Labels[0].SetDrawn(true);
    if (TypeWriter::current) TypeWriter::current->addRequest(Panel->Labels[0]);
}

void UIBattleNotification::OnStep(float seconds) {
    if ((t_ -= seconds) > 0) return;
    SetStepping(false);
    Panel->Animations[0].Play("NotificationSlideOut");
}

void UIBattleNotification::messageEnd() {
    ShowPanel(false);
    isPlaying_ = false;
    if (dialogueQueue_.empty()) return;
    const std::string next = std::move(dialogueQueue_.front());
    dialogueQueue_.pop_front();
    DialogueSay(next);
}

void UIBattleNotification::ClearAllQueue(bool clearCurrentMessage) {
    dialogueQueue_.clear();
    if (clearCurrentMessage && isPlaying_) messageForceEnd();
}

}  // namespace sorvane
