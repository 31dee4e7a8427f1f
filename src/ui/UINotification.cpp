/*
 * Shows short notes as toasts in a column, at once or from a queue. Queued notes gather in draft_
 * until PlayNextMessage turns it into active_; OnStep then plays them one by one, with a pause
 * that depends on the subject, and finishes with the queue's end action. Toasts come from a pool
 * and stand in updateList_, and their clips call back to start the stay and to remove them. While
 * toasts or a queue remain, each step also moves the column to its place on the page.
 */
#include "ui/UINotification.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <ranges>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Canvas.h"
#include "engine/ClipPlayer.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/Sequence.h"
#include "engine/UIElement.h"
#include "foundation/NumberText.h"
#include "layouts/Dialogs/Notification.h"
#include "layouts/UIPrefabs/NoteMoves.h"
#include "layouts/UIPrefabs/NotificationSlide.h"
#include "model/SinglePlayerData.h"
#include "tables/GameText.h"
#include "ui/ActionAnimation.h"
#include "ui/TouchParticle.h"
#include "ui/Transition.h"
#include "ui/UIObjectPool.h"

namespace sorvane {

using layouts::Dialogs::Notification, layouts::UIPrefabs::NoteMoves, layouts::UIPrefabs::NotificationSlide;

namespace {

// After a note that put nothing on the screen, there is nothing to read and the next may follow
// almost at once.
constexpr float kUnplayedPause = 0.1f;
constexpr float kToastGap = 10;  // as in the layout
constexpr float kGuideNoteTime = 4;
constexpr float kJobRankUpAnimTime = 0.5f;

float NoteTime() { return TheEngine().Settings.GetFloat("Notification", 1.5f); }

// Until the next note may play.
float PauseAfter(CharValues subject) {
    switch (subject) {
        case CharValues::QuestExpired:
        case CharValues::QuestCompleteMultiPanelAnim: return 1.7f;
        case CharValues::QuestCompleted: return 1;
        case CharValues::SalaryCash:
        case CharValues::JobRank: return 2.5f;
        default: return NoteTime();
    }
}

// Matters for notes without text too: PlayMessage plays them any sound but the general
// Notification.
UISound SoundOf(CharValues subject) {
    switch (subject) {
        case CharValues::HomeItems:
        case CharValues::Smartness:
        case CharValues::Logic:
        case CharValues::Creativity:
        case CharValues::Solving:
        case CharValues::Communications:
        case CharValues::Charisma:
        case CharValues::Frugality:
        case CharValues::CombatLore:
        case CharValues::Hardiness:
        case CharValues::HealthCare:
        case CharValues::JobHopper:
        case CharValues::FoundationTech:
        case CharValues::InnerStrength:
        case CharValues::SpecialStrike: return UISound::CombatSkillUpgrade;
        case CharValues::ClearExpenses: return UISound::CashPayment;
        default: return UISound::Notification;
    }
}

bool IsIndexValue(CharValues subject) {
    return subject == CharValues::Mood || subject == CharValues::Encounter || subject == CharValues::Evaluation ||
           subject == CharValues::Spirit || subject == CharValues::Health;
}

}  // namespace

void UINotification::OnSceneLoad() {
    StayInFront();
    ShowPanel(true);
    Panel->On(Notification::GoOn, [] { SkipBlockScreenNotifications(); });
    SetStepping(false);
}

// ---- notes, at once or in a queue ----

void UINotification::AddNoficationRequest(const std::string& message, NoteColor type, bool playNow, CharValues subject, bool saveCharLog) {
    const NotificationLog note{0, message, type, subject};
    // The player's log is written before the check for the dialog, so it gets the note even when
    // nothing can be shown.
    if (saveCharLog && subject != CharValues::None && !message.empty() && SinglePlayerData::Instance &&
        SinglePlayerData::Instance->CharData)
        SinglePlayerData::Instance->AddNotifcationToPlayerLog(note);
    if (!Instance) return;
    if (playNow) {
        Instance->PlayMessage(note);
        return;
    }
    // The first queued note opens a draft; notes wait there until PlayNextMessage is called.
    if (!Instance->draft_) Instance->draft_.emplace();
    Instance->draft_->Notes.push_back(note);
}

void UINotification::AddGuideNote(const std::string& message) {
    if (!Instance || message.empty()) return;
    UISoundPlayer::Play(UISound::Notification);
    Instance->AddToast({0, message, NoteColor::System, CharValues::None}, kGuideNoteTime);
}

void UINotification::Refuse(const std::string& reason, CharValues subject) {
    UISoundPlayer::Play(UISound::GeneralFailure);
    AddNoficationRequest(reason, NoteColor::System, true, subject);
}

void UINotification::AddNotificationStatChange(const std::string& message, float value, bool playNow, CharValues subject,
                                               bool hideIndexValues) {
    // The figure is rounded, so 2.5 shows as 3, but the colour goes by the unrounded value, and 0
    // counts as detrimental.
    const std::string text = GameText::Apart(message) + GameText::ValuePlusSign(value) + ToText(std::lround(value));
    const bool isHidden = hideIndexValues && IsIndexValue(subject);
    // A hidden value sends an empty message: it isn't logged and makes no toast, yet its subject
    // still reaches ShowSubject.
    AddNoficationRequest(isHidden ? "" : text, value > 0 ? NoteColor::Beneficial : NoteColor::Detrimental, playNow, subject, true);
}

// Marks the draft, opening one if needed, so notes added before or after this call belong to the
// same blocking queue. An end action given earlier stays unless a new one comes.
void UINotification::StartBlockScreenNotifications(Done onEndAction) {
    if (!Instance) return Run(std::move(onEndAction));
    auto& draft = Instance->draft_;
    if (!draft) draft.emplace();
    if (onEndAction) draft->OnEndAction = std::move(onEndAction);
    draft->BlocksScreen = true;
    Instance->UpdateBlockScreen();
}

void UINotification::PlayNextMessage(const std::string&) {
    if (!Instance || !Instance->draft_) return;
    // The draft moves over whole and leaves none behind, so notes added from now on gather in a
    // new one.
    Instance->active_ = std::exchange(Instance->draft_, std::nullopt);
    Instance->SetStepping(true);
}

void UINotification::SkipBlockScreenNotifications() {
    // Ends only the present wait: the next step plays the following note or, if none is left, ends
    // the queue. No note is dropped.
    if (Instance && Instance->active_) Instance->active_->Pause = 0;
}

void UINotification::ClearDisplayNotificationQueue(bool) {
    if (!Instance) return;
    // The list is emptied first, so Remove finds no neighbours and doesn't move up toasts that are
    // about to go as well.
    for (const Ref<UIElement>& toast : std::exchange(Instance->updateList_, {}))
        if (toast) Instance->Remove(*toast);
}

bool UINotification::IsNotificationBusy() { return Instance && (!Instance->updateList_.empty() || Instance->active_); }

void UINotification::ForceQuit() {
    draft_.reset();
    active_.reset();
    UpdateBlockScreen();
    ClearDisplayNotificationQueue();
}

void UINotification::UpdateBlockScreen() {
    // The cover stays as long as either queue asks for it, so a blocking draft holds the taps
    // before it even plays.
    Panel[Notification::Cover].SetShown((draft_ && draft_->BlocksScreen) || (active_ && active_->BlocksScreen));
}

// ---- the queue that plays ----

void UINotification::OnStep(float seconds) {
    PlaceList();
    // Without a queue, steps go on only to place the toasts; with the last of them gone they stop
    // until something new arrives.
    if (!active_) return SetStepping(!updateList_.empty());
    if ((active_->Pause -= seconds) > 0) return;
    // Checked after the pause, so the last note gets its full time before the end action runs.
    if (active_->Notes.empty()) return EndQueue();
    const NotificationLog note = std::move(active_->Notes.front());
    active_->Notes.pop_front();
    if (note.Subject == CharValues::SalaryCash) TouchParticle::PlaySalaryPS();
    const bool isPlayed = PlayMessage(note);
    // Asked again because playing a note may have ended the queue. A shown JobRank note waits 2.5
    // seconds, one that showed nothing 0.1.
    if (active_) active_->Pause = isPlayed ? PauseAfter(note.Subject) : kUnplayedPause;
}

// The day's animation may want to go on for a little. It takes the taps by then.
void UINotification::EndQueue() {
    // The action is taken out and the queue cleared before it runs, so it can start a new queue
    // without that being wiped.
    Done onEnd = std::move(active_->OnEndAction);
    active_.reset();
    UpdateBlockScreen();
    if (ActionAnimation::IsActionAnimEndReady(onEnd)) Run(std::move(onEnd));
}

// ShowSubject has the first say. If it handled the subject, its result tells whether something was
// shown; a plain note goes on to become a toast. OnStep takes its pause from the answer.
bool UINotification::PlayMessage(const NotificationLog& note) {
    const Subject subject = ShowSubject(note);
    if (subject != Subject::Plain) return subject == Subject::Shown;
    const UISound sound = SoundOf(note.Subject);
    if (!note.Message.empty() || sound != UISound::Notification) UISoundPlayer::Play(sound);
    if (note.Message.empty()) return false;
    AddToast(note);
    return true;
}

// ---- the life of one note: its clips call its actions when they end ----

void UINotification::AddToast(const NotificationLog& note, float leastTime) {
    // Comes before the new toast joins the list, or a picture that has just gone would take the
    // new note along with the old ones.
    PlaceList();
    const bool isFade = note.Color == NoteColor::System;
    UIElement& toast =
        UIObjectPool::GetUIObject(isFade ? UIPrefabType::NotificationFade : UIPrefabType::NotificationSlide, Panel[Notification::List]);
    // A toast from the pool may still carry a running task, a tween or an offset from its last
    // use.
    toast.StopTasks();
    toast.Object().StopTweens();
    toast.Object().SetOffset({});
    // Tells LetGo which clip to leave with: 1 slides out, 0 fades.
    toast.EntryID = isFade ? 0 : 1;
    // The longer time wins: with the default of 1.5 a guide note stays 4 seconds, with a setting
    // of 6 it stays 6.
    toast.FloatValue = std::max(NoteTime(), leastTime);
    toast[NotificationSlide::Paper].SetSprite(SpriteMaster::GetGeneralSprite(GetNotificationBGSprite(note.Color)));
    toast[NotificationSlide::Text].SetText(note.Message);
    if (!isFade) {
        toast[NotificationSlide::Up].SetShown(note.Color == NoteColor::Beneficial);
        toast[NotificationSlide::Down].SetShown(note.Color == NoteColor::Detrimental);
    }
    // Both actions are set before the clip plays, since its end is what calls them. Arriving
    // starts the stay, leaving gives the toast back.
    toast.On(NoteMoves::Arrive, [](UIElement& entry) { entry.StartTask(Stay(entry)); });
    toast.On(NoteMoves::Leave, [this](UIElement& entry) { Remove(entry); });
    toast[NotificationSlide::Moves].Play(isFade ? "NotificationPopUp" : "NotificationSlideIn");
    updateList_.emplace_back(toast);
    SetStepping(true);
}

namespace {

// The last of them below this object, which is drawn over those before it.
const SceneObject* PlaceIn(const SceneObject& object) {
    // Goes from the last child to the first and looks inside a child before the object itself.
    // Hidden children are passed over, and so are those with a Canvas of their own, which
    // PlaceList searches as layers.
    for (int i = object.ChildCount(); i-- > 0;)
        if (const SceneObject& child = *object.Child(i); child.Shown() && !child.Get<Canvas>())
            if (const SceneObject* place = PlaceIn(child)) return place;
    return object.Name() == "Notes" ? &object : nullptr;
}

}  // namespace

// hasPicture_ keeps the answer of the last call, so the sweep happens once, when the picture goes.
// The toasts then move from the list to the panel and leave there, no longer taking up room in the
// column.
void UINotification::PlaceList() {
    // What came of the day's action goes with its picture.
    if (std::exchange(hasPicture_, ActionAnimation::IsInSight()) && !hasPicture_)
        for (const Ref<UIElement>& toast : std::exchange(updateList_, {}))
            if (toast) toast->StopTasks(), toast->Object().SetParent(Panel->Object(), true), LetGo(*toast);
    SceneObject& list = Panel[Notification::List];
    // The last layer is asked first, and the first place found wins. Without any, the list stays
    // where it was.
    for (const SceneObject* layer : std::views::reverse(Canvas::Layers()))
        if (const SceneObject* place = PlaceIn(*layer)) {
            const Rect room = place->PageRect();
            // Sets the list at the middle of the room's far edge in y: a room at x 0 and y 200,
            // 1000 wide and 300 high, gives 500 and 500.
            list.SetWorldPosition({room.Center().x, room.y + room.height, 0});
            // At most one toast, the oldest, goes per call; if the list is still too tall, the
            // next step takes another. A single note stays even if it doesn't fit.
            if (list.Size().y > room.height && updateList_.size() > 1) Remove(*updateList_.front());
            return;
        }
}

// The column has closed the gap at once; the note follows.
void UINotification::MoveUp(SceneObject& toast, float way) {
    // What is left of an earlier move is kept: with 40 still to go and a way of 110, the offset
    // becomes -150 and then shrinks to 0. So several removals in a row add up without a jump.
    toast.StopTweens();
    toast.SetOffset({toast.Offset().x, toast.Offset().y - way});
    StartTween(Tween(toast, 0.16f, [&toast] {
        return [&toast, from = toast.Offset().y](float progress) { toast.SetOffset({toast.Offset().x, from * (1 - progress)}); };
    }));
}

// What a cover has hidden meanwhile is read when that is gone.
Task UINotification::Stay(UIElement& toast) {
    // If a transition has begun by the end of the stay, the whole wait starts over, so the note
    // gets its full time in sight.
    do {
        co_await Until([] { return !Transition::IsTransitionBusy(); });
        co_await Seconds(toast.FloatValue);
    } while (Transition::IsTransitionBusy());
    LetGo(toast);
}

void UINotification::LetGo(UIElement& toast) {
    toast[NotificationSlide::Moves].Play(toast.EntryID == 1 ? "NotificationSlideOut" : "NotificationFadeOut");
}

void UINotification::Remove(UIElement& toast) {
    // A toast that was swept or cleared is no longer in the list; then nothing moves up, but it
    // still goes back to the pool. Otherwise those below follow by its height and the gap: 110 for
    // a toast 100 high.
    const auto place = std::ranges::find(updateList_, &toast, &Ref<UIElement>::Get);
    if (place != updateList_.end())
        for (auto below = updateList_.erase(place); below != updateList_.end(); ++below)
            if (*below) MoveUp((*below)->Object(), toast.Object().Size().y + kToastGap);
    // Tasks and actions end before the toast returns to the pool, so that an old stay can't act on
    // its next note.
    toast.StopTasks();
    toast.ResetActions();
    UIObjectPool::Recycle(toast);
}

// ---- looks ----

GeneralSprite UINotification::GetNotificationBGSprite(NoteColor type) {
    switch (type) {
        case NoteColor::Beneficial: return GeneralSprite::Note_green;
        case NoteColor::Detrimental: return GeneralSprite::Note_red;
        default: return GeneralSprite::Note_yellow;
    }
}

bool UINotification::HasNumericValue(const std::string& input) {
    const size_t digit = input.find_first_of("0123456789");
    if (digit == std::string::npos) return false;
    // Takes in a minus right before the first digit, so "Mood -3" is read as -3. Digits beyond the
    // range of 32 bits, such as 99999999999, make the answer false.
    const char* begin = input.data() + digit - (digit > 0 && input[digit - 1] == '-' ? 1 : 0);
    int32_t value = 0;
    return std::from_chars(begin, input.data() + input.size(), value).ec == std::errc();
}

void UINotification::PlayJobRankUpAnim() {
    UISoundPlayer::Play(UISound::JobRankUp);
    UIElement& panel = Panel[Notification::JobRankUp];
    Image& ink = panel[Notification::Ink];
    Label& text = panel[Notification::Text];
    // Start values are set while the panel is still to be shown, so neither part flashes up at
    // full size. The ink then grows from half size while the text shrinks from three times its
    // size.
    ink.SetAlpha(0);
    text.SetAlpha(0);
    ink.Object().SetScale(0.5f);
    text.Object().SetScale(3);
    panel.Object().SetShown(true);
    // Joined tweens run beside the one appended before them: 0.5 seconds in, 2 of rest and 0.5
    // out, 3 in all.
    StartSequence()
        .Append(FadeTo(ink, 1, kJobRankUpAnimTime))
        .Join(ScaleTo(ink.Object(), 1, kJobRankUpAnimTime))
        .Join(FadeTo(text, 1, kJobRankUpAnimTime))
        .Join(ScaleTo(text.Object(), 1, kJobRankUpAnimTime))
        .AppendPause(2)
        .Append(FadeTo(ink, 0, kJobRankUpAnimTime))
        .Join(FadeTo(text, 0, kJobRankUpAnimTime))
        .OnComplete([panel = Ref(panel)] {
            if (panel) panel->Object().SetShown(false);
        });
}

}  // namespace sorvane
