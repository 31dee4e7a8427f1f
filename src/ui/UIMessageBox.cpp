/*
 * Spells a message out and treats taps by stage: during the first moments they only click, then
 * one completes the typing, and a later one runs the stored action. DisplayText sets all of this
 * up anew for each message, and OnStep counts the first delay down.
 */
#include "ui/UIMessageBox.h"

#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "layouts/Dialogs/MessageBox.h"
#include "ui/BlockTyper.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Dialogs::MessageBox;

void UIMessageBox::OnSceneLoad() {
    StayInFront();
    SetStepping(false);
    Panel->On(MessageBox::GoOn, [this] { OnClick(); });
}

void UIMessageBox::DisplayText(const std::string& message, Done onClick, const std::string& miniTextMessage, float positionY,
                               Done onTextEnd) {
    State = PlayState::Playing;
    messageLog_ = message;
    SetMessageBoxPositionY(positionY);
    // A timer left from the previous message would otherwise release the new small text too early.
    miniTextSkipFlag_.Stop();
    hasMiniText_ = !miniTextMessage.empty();
    Panel[MessageBox::More].SetShown(false);
    Panel[MessageBox::HintBox].SetShown(false);
    onMessageBoxClickAction_ = std::move(onClick);
    ShowPanel(true);
    // Time, state and action are set before typing starts, because an empty message or a missing
    // typer completes within this call.
    t_ = MinSkipTime;
    SetStepping(true);
    Done onComplete = [=, this] { OnTextComplete(miniTextMessage, onTextEnd); };
    if (message.empty() || !BlockTyper::Instance) return onComplete();
    BlockTyper::Instance->TypeString(Panel[MessageBox::Message], message, TypeInterval, std::move(onComplete));
}

void UIMessageBox::OnTextComplete(const std::string& miniTextMessage, const Done& onTextEnd) {
    Panel[MessageBox::More].SetShown(true);
    if (!miniTextMessage.empty()) ShowMiniText(miniTextMessage);
    State = PlayState::Completed;
    Run(onTextEnd);
}

void UIMessageBox::ShowMiniText(const std::string& message) {
    Panel[MessageBox::Hint].SetText(message);
    Panel[MessageBox::HintBox].SetShown(true);
    miniTextSkipFlag_.Stop();
    // With the default of 2 seconds, a tap 1.5 seconds after the small text appears only clicks.
    miniTextSkipFlag_ = RunLater(MiniTextMinSkipTime, [this] { hasMiniText_ = false; });
}

void UIMessageBox::OnStep(float seconds) {
    if ((t_ -= seconds) <= 0) SetStepping(false);
}

void UIMessageBox::OnClick() {
    if (t_ > 0) return UISoundPlayer::Play(UISound::GeneralButton);
    // Playing outlasts DisplayText only when a BlockTyper took the message, so there is one to
    // ask.
    if (State == PlayState::Playing) return BlockTyper::Instance->SkipToEnd();
    if (hasMiniText_) return UISoundPlayer::Play(UISound::GeneralButton);
    if (!ButtonActionTimeLimit(1, false)) return;
    // The log names the last message, to show which step of the guide came without an action.
    if (!onMessageBoxClickAction_) return LogError("No End Action for Message Box. Last Message [" + messageLog_ + "]");
    RunOnce(onMessageBoxClickAction_);
}

void UIMessageBox::CloseMessageBox() {
    Panel[MessageBox::HintBox].SetShown(false);
    ShowPanel(false);
}

void UIMessageBox::SetMessageBoxPositionY(float positionY) { Panel[MessageBox::Box].SetAnchoredPosition({0, positionY}); }

}  // namespace sorvane
