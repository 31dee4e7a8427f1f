/*
 * Lays a shade over the game that takes the player's taps, with a guide who speaks above it and
 * copies of real buttons to tap instead of the originals. Scripts are coroutines that wait on
 * Signals, which are set by taps, finished tweens and server answers. What lies above the shade is
 * kept in copies_, and the way to position it in places_, so that it can be placed again when the
 * screen changes and cleared in one go. firstVainTap_ times how long the player has tapped without
 * a way on; after that the lesson begins once more or ends.
 */
#include <algorithm>
#include <cmath>

#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/Canvas.h"
#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/Input.h"
#include "engine/Layouts.h"
#include "engine/SceneObject.h"
#include "engine/SceneObjectExtensions.h"
#include "engine/ScrollView.h"
#include "engine/Sequence.h"
#include "engine/Tween.h"
#include "engine/UIElement.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerStamina.h"
#include "game/GameManagerTutorial.h"
#include "layouts/Tutorial/Tutorial.h"
#include "model/APIError.h"
#include "model/NetworkItem.h"
#include "model/SinglePlayerData.h"
#include "screens/daily/AdventureModule.h"
#include "screens/daily/UIActionChoice.h"
#include "screens/menu/UIStartMenu.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "services/LogEventManager.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "tutorial/AnyManController.h"
#include "tutorial/TutorialScripts.h"
#include "ui/Confirmation.h"
#include "ui/UIMessageBox.h"
#include "ui/UINotification.h"

namespace sorvane {

using layouts::Tutorial::Tutorial;

namespace {

// Both have the same colour and differ only in alpha, so a fade between them changes the opacity
// and never the tint.
constexpr Color kPanelShade{0.03f, 0.03f, 0.10f, 0.62f}, kClear{0.03f, 0.03f, 0.10f, 0};

}  // namespace

void TutorialScripts::OnSceneLoad() {
    Instance = *this;
    Panel->On(Tutorial::Tap, [this] { OnTutorialPanelClick(); });
    Panel[Tutorial::Guide].Add<AnyManController>();
}

// Forgets lesson_ because a script may also be played outside Begin, which sets lesson_ and
// lessonPage_ only after this call. A script played directly therefore can't be restarted by
// OnTutorialPanelClick.
void TutorialScripts::Play(Task script) {
    lesson_ = nullptr;
    script_.Stop();
    script_ = StartTask(std::move(script));
}

// ---- the shade ----

void TutorialScripts::ShowLayer(bool isShade, bool isBoard) {
    ShowPanel(true);
    Panel[Tutorial::Layer].SetShown(isShade);
    Panel[Tutorial::Board].SetShown(isBoard);
}

void TutorialScripts::HidePanel() { ShowPanel(false); }

// Noting the character and day in learned_ is what keeps StartSinglePlayTutorialSwitch from
// beginning the same lesson again. It doesn't stop script_, for a script may call it from within,
// as HighlightActionChoices does.
void TutorialScripts::EndLesson() {
    CloseSpeech();
    ClearCopies();
    HidePanel();
    if (const auto& character = SinglePlayerData::Instance->CharData) learned_ = {character->CharID, character->DayElapsed};
}

// Asks what is on the screen instead of keeping a flag. After Clicked the shade is clear but its
// layer is still shown, so the tutorial still counts as going on; it ends with HidePanel.
bool TutorialScripts::IsTutorialOngoing() const { return Panel[Tutorial::Layer].ShownInTree() || Panel[Tutorial::Board].ShownInTree(); }

// Finishes when the fade does. The layer stays shown even after a fade to clear, and so goes on
// taking taps until HidePanel.
Task TutorialScripts::TutorialPanelTransition(bool panelDim, bool clearStart, float transitionTime) {
    Image& shade = Panel[Tutorial::Shade];
    // Must come before the layer is shown, or the colour left by the last fade would flash up
    // first.
    if (clearStart) shade.SetColor(kClear);
    ShowLayer(true, false);
    ToFront();
    const Signal done;
    StartSequence().Append(ColorTo(shade, panelDim ? kPanelShade : kClear, transitionTime)).OnComplete(done.Set());
    co_await done.Given();
}

// With clearsNotes false, queued notes survive only if no hint was set, for ClearHint empties the
// queue along with a hint.
Task TutorialScripts::Enter(float transitionTime, bool clearsNotes) {
    if (clearsNotes) UINotification::ClearDisplayNotificationQueue();
    ClearHint();
    ClearCopies();
    co_await TutorialPanelTransition(true, true, transitionTime);
    co_await AnyManEntry();
}

// With closePanel false the clear layer stays and blocks the page below, for a script that goes on
// after a pause.
Task TutorialScripts::TutorialPanelFadeExit(bool closePanel) {
    CloseSpeech();
    ClearCopies();
    ClearHint();
    co_await TutorialPanelTransition(false, false, 0.2f);
    if (closePanel) HidePanel();
}

// Unlike EndLesson it leaves learned_ alone, so the day check can begin the lesson again. The
// script is stopped first, so that it can't go on while its copies are taken away.
void TutorialScripts::ForceClose() {
    script_.Stop();
    SetTrainingLesson(false);
    ClearCopies();
    CloseSpeech();
    HidePanel();
    if (UIStartMenu::Instance) UIStartMenu::Instance->ShowHero(true);  // who makes way for the guide
}

// ---- the guide ----

Task TutorialScripts::AnyManEntry(bool isJumpIn, float posY) {
    ToFront();
    const Signal done;
    AnyManController::Instance->AnyManEntry(done.Set(), isJumpIn, posY);
    co_await done.Given();
}

// Waits until the guide has gone, whereas CloseSpeech sends her off and returns at once.
Task TutorialScripts::AnyManExit() {
    const Signal done;
    UIMessageBox::Instance->CloseMessageBox();
    AnyManController::Instance->AnyManExit(done.Set());
    co_await done.Given();
}

void TutorialScripts::CloseSpeech() {
    if (AnyManController::Instance) AnyManController::Instance->AnyManExit({});
    if (UIMessageBox::Instance) UIMessageBox::Instance->CloseMessageBox();
}

Task TutorialScripts::Say(std::string key, float positionY, std::string text) {
    // A key without a text comes back from the table as itself. For the key "A" a result of
    // "A_Mini" therefore means that there is no small hint, and an empty one is passed on.
    const std::string mini = Localization::Get(key + "_Mini");
    const Signal tapped;
    UIMessageBox::Instance->DisplayText(text.empty() ? Localization::Get(key) : text, tapped.Set(), mini == key + "_Mini" ? "" : mini,
                                        positionY);
    co_await tapped.Given();
    firstVainTap_.reset();
}

void TutorialScripts::Notice(const std::string& text) { UINotification::AddGuideNote(text); }

void TutorialScripts::SetHint(const std::string& text) {
    // The old hint has to go first: ClearHint empties the whole notification queue and would take
    // the new notice with it.
    ClearHint();
    onClickMessage_ = text;
    Notice(text);
}

// What the player has done by now isn't asked of him any more.
void TutorialScripts::ClearHint() {
    // The exchange empties the hint and tells whether there was one. Without one the queue is left
    // as it is, so that other notices aren't lost.
    if (!std::exchange(onClickMessage_, {}).empty()) UINotification::ClearDisplayNotificationQueue();
}

void TutorialScripts::SetHintKey(const std::string& key) { SetHint(Localization::Get(key)); }

// Nobody stays alone with a request that he can't follow, or under a shade that waits for something that never comes.
bool TutorialScripts::IsLeftAlone() {
    // In seconds. Where copies exist but can't be reached, something may just be lying over them
    // for a moment, so the wait is longer.
    const double patience = copies_.empty() ? 5 : 15;
    // A copy is in reach if the topmost object at its centre is the copy itself or a part of it.
    // One that is destroyed or covered doesn't count.
    const auto isInReach = [](const Ref<SceneObject>& copy) {
        return copy && CustomExtension::IsWithin(TheEngine().Input.ObjectAt(copy->PageRect().Center()), *copy);
    };
    if (isTraining_ || std::ranges::any_of(copies_, isInReach)) return false;
    const double now = TheEngine().Time();
    // The clock starts with the first vain tap, not with the step, so a single tap is never
    // enough. Without copies, taps at 100 s and 104 s change nothing, and one at 106 s gives 6 > 5
    // and so true. Say, DupObject and ClearCopies set the clock back.
    if (!firstVainTap_) firstVainTap_ = now;
    return now - *firstVainTap_ > patience;
}

void TutorialScripts::OnTutorialPanelClick() {
    // The lesson's new task is made from lesson_ before Play clears it, so a restart happens once;
    // the next time lesson_ is null and EndLesson follows. The lesson also ends if another page
    // than the one it began on is open, since its script would look for buttons that aren't there.
    if (IsLeftAlone()) {
        LogWarning("The guide waits in vain: " + onClickMessage_);
        script_.Stop();
        ClearCopies();
        // Once more from the start, for the line may have failed; then without him.
        return lesson_ && lessonPage_ == LayerControl->Current() ? Play((this->*lesson_)()) : EndLesson();
    }
    if (onClickMessage_.empty()) return UINotification::SkipBlockScreenNotifications();
    UINotification::ClearDisplayNotificationQueue();  // it may still be there
    Notice(onClickMessage_);
}

// Says no as long as the overlay is shown, and repeats the hint so that the player learns why
// nothing happened.
bool TutorialScripts::IsButtonClearToClick() {
    if (!IsTutorialOngoing()) return true;
    if (!onClickMessage_.empty()) Notice(onClickMessage_);
    return false;
}

// ---- copies ----

SceneObject& TutorialScripts::DupObject(SceneObject& original) {
    ToFront();  // over the page that the last tap has opened
    SceneObject& copy = original.CopyOnto(Panel[Tutorial::Copies]);
    copy.SetShown(true);
    copies_.emplace_back(copy);
    firstVainTap_.reset();
    // Holds Refs, since the copy or the original may be gone when the placing is repeated. The
    // scrolling must come before the position is read, because it moves the original.
    Place([copy = Ref(copy), original = Ref(original)] {
        if (!copy || !original) return;
        ScrollView::BringIntoView(*original);  // nobody can scroll below the shade
        copy->SetSize(original->Size());       // what fills its button doesn't fill the page
        copy->SetWorldPosition(original->WorldPosition());
    });
    return copy;
}

// Places at once and remembers how, for UpdateBGScreenSize. The newest entry is always the last,
// which DuplicateMapUIElement relies on.
void TutorialScripts::Place(std::function<void()> place) {
    place();
    places_.push_back(std::move(place));
}

// The originals find their new places within a frame.
void TutorialScripts::UpdateBGScreenSize(Vector2 screenArea) {
    UIControl::UpdateBGScreenSize(screenArea);
    // places_ is read only when the delay is over, so copies cleared in the meantime are no longer
    // placed.
    RunLater(0.1f, [this] {
        for (const auto& place : places_) place();
    });
}

SceneObject& TutorialScripts::PictureOf(SceneObject& original) {
    SceneObject& copy = DupObject(original);
    FadeGroup* group = copy.Get<FadeGroup>();
    (group ? *group : copy.Add<FadeGroup>()).SetInteractable(false);
    return copy;
}

SceneObject& TutorialScripts::DuplicateButton(SceneObject& part, Done insertAction) {
    // The button itself, when a picture on it was named.
    SceneObject* origin = &part;
    while (!origin->Find<Button>() && origin->Parent()) origin = origin->Parent();
    SceneObject& copy = DupObject(*origin);
    // The real button is clicked first and the script's action follows, the other way round than
    // in RelayActions. If the button is gone by then, the script still gets its action and doesn't
    // hang.
    copy.Find<Button>()->SetOnClick([source = Ref(origin->Find<Button>()), insertAction] {
        if (source) source->Click();
        Run(insertAction);
    });
    return copy;
}

namespace {

// A tap on the copy is the script's first, and then the screen's own, as if its element had been tapped.
void RelayActions(UIElement& copy, UIElement& origin, const Done& insertAction) {
    copy.EntryID = origin.EntryID;
    // Drops whatever actions the copy brought along, so that a tap can't run them beside the
    // relayed ones.
    copy.OnClickActions.reset();
    if (!origin.OnClickActions) return;
    for (const auto& [id, action] : *origin.OnClickActions)
        copy.AddAction(id, [source = Ref(origin), id = id, insertAction](UIElement&) {
            Run(insertAction);
            // Checked again at the tap, since the action just run may have removed the origin or
            // changed its actions.
            if (source && source->OnClickActions && source->OnClickActions->contains(id)) source->OnClick(id);
        });
}

}  // namespace

UIElement& TutorialScripts::DuplicateUIElement(UIElement& origin, Done insertAction) {
    UIElement& copy = *DupObject(origin.Object()).Get<UIElement>();
    RelayActions(copy, origin, insertAction);
    return copy;
}

UIElement& TutorialScripts::DuplicateMapUIElement(UIElement& origin, Done insertAction) {
    UIElement& copy = DuplicateUIElement(origin, std::move(insertAction));
    // Removes the placing that DupObject has just added. It takes over the original's world
    // position, which for an element on the map means a point before the adventure camera and not
    // one on the page.
    places_.pop_back();
    Place([copy = Ref(copy.Object()), original = Ref(origin.Object())] {
        const AdventureModule* map = AdventureModule::Instance;
        if (!copy || !original || !map || !map->AdventureCamera) return;
        const Vector3 place = map->AdventureCamera->WorldToScreenPoint(*original);
        copy->SetWorldPosition({place.x, place.y, 0});
        copy->SetScale(1);
    });
    return copy;
}

namespace {

// From the middle of the target to the edge that the pointer comes from.
float ReachOf(const Rect& target, float rotation) { return (std::abs(rotation) == 90 ? target.height : target.width) / 2; }

// From the middle of what it points at: beyond the edge, so that it covers no text, but not off the page.
float PointerDistance(const Rect& target, float rotation, float size) {
    // The room is measured from the target's middle to the page edge on the pointer's side: left
    // for 0, right for 180, towards larger y for -90 and smaller y for 90.
    const Rect page = TheEngine().Page().PageRect();
    const Vector2 middle = target.Center();
    const float room = rotation == -90  ? page.y + page.height - middle.y
                       : rotation == 90 ? middle.y - page.y
                       : rotation == 0  ? middle.x - page.x
                                        : page.x + page.width - middle.x;
    const float edge = ReachOf(target, rotation);
    // With size 100 and a target 200 wide, edge is 100 and the wish is max(110, 170) = 170. If the
    // middle lies 150 from the page edge, only 150 - 60 = 90 is left, and 90 is returned. For
    // small targets the 110 is the least distance.
    return std::min(std::max(size * 1.1f, edge + size * 0.7f), room - size * 0.6f);
}

void PointAt(SceneObject& pointer, const SceneObject& target, float rotation, float size) {
    // A distance smaller than the reach means that the pointer would lie on the target, as with 90
    // against 100, and it turns to the opposite side: 0 becomes 180, and 90 becomes -90.
    const Rect area = target.PageRect();
    // At the edge of the page it would cover what it means, and comes from the other side.
    if (PointerDistance(area, rotation, size) < ReachOf(area, rotation)) rotation = std::abs(rotation) == 90 ? -rotation : 180 - rotation;
    // The pointer's root sits on the target's middle and only its child is moved out, so that the
    // rotation swings the child round the target.
    pointer.SetWorldPosition({area.x + area.width / 2, area.y + area.height / 2, 0});
    pointer.SetRotation(rotation);
    pointer.Child(0)->SetAnchoredPosition({-PointerDistance(area, rotation, size), 0});
}

}  // namespace

void TutorialScripts::SetPointer(SceneObject& target, float rotationZ, Pointer kind, float rectSize) {
    SceneObject& pointer =
        TheEngine().Layouts.Load(kind == Pointer::Gold ? "Tutorial/PointerGold" : "Tutorial/PointerWhite")->Build(Panel[Tutorial::Copies]);
    pointer.SetSize({rectSize, rectSize});
    copies_.emplace_back(pointer);
    // Keeps the rotation that was asked for, not the turned one, so the side is chosen afresh at
    // each placing.
    Place([this, pointer = Ref(pointer), target = Ref(target), rotationZ, rectSize] {
        if (!pointer || !target) return;
        PointAt(*pointer, *target, rotationZ, rectSize);
        // Where she points at the top of the page, notes lie as on any other.
        SceneObject& notes = Panel[Tutorial::Notes];
        // Only hides the notes, never shows them; ClearCopies brings them back.
        for (const SceneObject* shown : {pointer->Child(0), &*target})
            if (!Overlap(shown->PageRect(), notes.Child("Notes")->PageRect()).IsEmpty()) notes.SetShown(false);
    });
}

void TutorialScripts::ClearCopies() {
    // Pointers are in this list too and go with the copies. An entry may already be empty if its
    // object was destroyed elsewhere.
    for (const Ref<SceneObject>& copy : std::exchange(copies_, {}))
        if (copy) copy->Destroy();
    places_.clear();
    firstVainTap_.reset();
    Panel[Tutorial::Notes].SetShown(true);
}

Task TutorialScripts::Clicked() {
    // The copies go before the fade, so that a second tap during it meets the shade and doesn't
    // set off the button again.
    ClearCopies();
    ClearHint();
    co_await TutorialPanelTransition(false, false, 0.2f);
}

Task TutorialScripts::HighlightActionChoices(std::string noteMessage, Signal onChoiceClicked, Done action) {
    CloseSpeech();
    if (!noteMessage.empty()) SetHint(noteMessage);
    // The script's action comes before the signal, so whatever waits for the choice finds its work
    // done.
    const Done onTap = [action, tell = onChoiceClicked.Set()] { Run(action), tell(); };
    UIElement* last = nullptr;
    // Every active choice gets a copy, and a tap on any of them sets the same signal. The pointer
    // is given only to the last.
    for (UIElement* choice : UIActionChoice::Instance->GetActiveChoice()) last = &DuplicateUIElement(*choice, onTap);
    if (last) {
        SetPointer(last->Object(), -90);
    } else {
        // With nothing to tap, the signal could never come and the player would stay under the
        // shade, so the lesson ends here.
        LogError("No Actions avaliable");
        EndLesson();
        co_return;
    }
    co_await onChoiceClicked.Given();
}

// ---- what a step needs, and who is told ----

Task TutorialScripts::StaminaActionCheck(int staminaNeeded) {
    // Stamina is read anew after each retry, so the script goes on only once there is enough. The
    // other answer leaves the game, which stops this script.
    while (GameManagerStamina::GetCurrentStamina() < staminaNeeded) {
        CloseSpeech();  // which lies over every question
        const Signal again;
        Confirmation::StartConfirmationWindow(
            Localization::Get("行動點不足"), Localization::Format("需要{0}點進行動點行下一步教學", {ToText(staminaNeeded)}), again.Set(),
            [this] { LeaveGame(APIError::NoError); }, Localization::Get("UnfinishedBattle_Retry"),
            Localization::Get("Settings_ReturnTitle"));
        co_await again.Given();
    }
}

Task TutorialScripts::CompleteStep(int step, std::string title, std::string question, bool saysWhy,
                                   std::shared_ptr<std::optional<NetworkItem>> gift) {
    // Shared, like the gift, because the server's answer may arrive after the script was stopped,
    // when the coroutine's own variables are gone.
    const auto isNoted = std::make_shared<bool>(false);
    while (!*isNoted) {
        const Signal answered;
        GameManagerTutorial::Instance->CompleteTutorialStep(
            step,
            [=](const std::optional<NetworkItem>& item) {
                // Gift and flag are set before the signal, for the waiting loop reads the flag as
                // soon as it wakes.
                if (gift) *gift = item;
                *isNoted = true;
                answered.Set()();
            },
            [=, this](APIRequestFunc func, APIError error) {
                const std::string why = saysWhy ? GameText::APIFuncError(func, error) : "";
                // Trying again sets the signal while the flag is still false, so the loop sends
                // the request once more. Leaving never sets it; ForceClose stops the script
                // instead.
                Confirmation::StartConfirmationWindow(title, why + question, answered.Set(), [this, error] { LeaveGame(error); });
            });
        co_await answered.Given();
    }
}

void TutorialScripts::LeaveGame(APIError error) {
    // Comes before the return to the log-in, so that no script or shade is left over that screen.
    ForceClose();
    GameManagerFlow::Instance->ForceReturnLoginScreen({}, error);
}

void TutorialScripts::LogEvent_Tutorial(const std::string& stepName) {
    const SinglePlayerData* player = SinglePlayerData::Instance;
    if (!player) return;
    // Until it is made, the first character has no number.
    const bool isFirst = player->CharData ? player->CharData->CharID == 1 : Server().PlayerCharacters.empty();
    if (isFirst) LogEventManager::LogEvent_Tutorial(stepName, 1);
}

}  // namespace sorvane
