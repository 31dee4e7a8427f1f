#include "ui/UINotification.h"

#include "assets/SpriteIds.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "model/SinglePlayerData.h"
#include "tables/GameText.h"
#include "ui/UIObjectPool.h"

namespace sorvane {

namespace {

constexpr float kNoteTime = 1.5f;

}  // namespace

void UINotification::OnSceneLoad() {
    StayInFront();
    ShowPanel(true);
    Panel->GameObjects[0].SetShown(false);
    Panel->SetOnClickAction([](UIElement&) { SkipBlockScreenNotifications(); });
}

void UINotification::AddNoficationRequest(const std::string& message, NoteColor type, bool PlayNow, CharValues subject, bool SaveCharLog) {
    const NotificationLog note{0, message, type, subject};
    if (SaveCharLog && subject != CharValues::None && !message.empty() && SinglePlayerData::Instance &&
        SinglePlayerData::Instance->CharData)
        SinglePlayerData::Instance->AddNotifcationToPlayerLog(note);
    if (!Instance) return;
    if (PlayNow) {
        Instance->PlayMessage(note);
        return;
    }
    if (!Instance->draft_) Instance->draft_.emplace();
    Instance->draft_->Notes.push_back(note);
}

void UINotification::StartBlockScreenNotifications(Done OnEndAction) {
    if (!Instance) return Run(std::move(OnEndAction));
    if (!Instance->draft_) Instance->draft_.emplace();
    Instance->draft_->OnEndAction = std::move(OnEndAction);
    Instance->Panel->GameObjects[0].SetShown(true);
}

void UINotification::PlayNextMessage(const std::string&) {
    if (Instance && Instance->draft_) Instance->active_ = std::exchange(Instance->draft_, std::nullopt);
}

bool UINotification::IsNotificationBusy() { return Instance && (Instance->shown_ > 0 || Instance->active_); }

void UINotification::ClearDisplayNotificationQueue(bool) {}
void UINotification::ForceQuit() {}
void UINotification::SkipBlockScreenNotifications() {
    if (Instance && Instance->active_) Instance->active_->Pause = 0;
}
void UINotification::AddNotificationStatChange(const std::string& message, float value, bool PlayNow, CharValues subject, bool) {
    AddNoficationRequest(message + GameText::ValuePlus(value), value > 0 ? NoteColor::Beneficial : NoteColor::Detrimental, PlayNow, subject,
                         true);
}
GeneralSprite UINotification::GetNotificationBGSprite(NoteColor type) {
    switch (type) {
        case NoteColor::Beneficial: return GeneralSprite::Note_green;
        case NoteColor::Detrimental: return GeneralSprite::Note_red;
        default: return GeneralSprite::Note_yellow;
    }
}
bool UINotification::HasNumericValue(const std::string& input) { return input.find_first_of("0123456789") != std::string::npos; }

void UINotification::OnStep(float seconds) {
    if (!active_ || (active_->Pause -= seconds) > 0) return;
    if (!active_->Notes.empty()) {
        const NotificationLog note = std::move(active_->Notes.front());
        active_->Notes.pop_front();
        active_->Pause = 0.1f;
        if (PlayMessage(note) && active_) active_->Pause = kNoteTime;
        return;
    }
    Done onEnd = std::move(active_->OnEndAction);
    active_.reset();
    Panel->GameObjects[0].SetShown(draft_ && draft_->OnEndAction);
    Run(std::move(onEnd));
}

bool UINotification::PlayMessage(const NotificationLog& note) {
    const Subject subject = ShowSubject(note);
    if (subject != Subject::Plain || note.Message.empty()) return subject == Subject::Shown;
    UIElement& toast = UIObjectPool::GetUIObject(
        note.Color == NoteColor::System ? UIPrefabType::NotificationFade : UIPrefabType::NotificationSlide, Panel->RectTrans[0]);
    toast.Labels[0].SetText(note.Message);
    ++shown_;
    StartTask(Leave(toast));
    return true;
}

Task UINotification::Leave(Ref<UIElement> toast) {
    co_await Seconds(kNoteTime);
    --shown_;
    if (toast) UIObjectPool::Recycle(*toast);
}

}  // namespace sorvane
