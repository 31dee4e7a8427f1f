/*
 * Plays a short scene for an action of the day and lets the caller go on once it has been seen
 * long enough. PlayActionAnimLoop picks an id and Play builds its scene, while MinimumTime runs as
 * a timer beside it. The caller then asks IsActionAnimEndReady: either it may go on at once, or
 * its action is kept in onEndAction_ until the time is up or the player taps. An actionAnimID_ of
 * -1 means that nothing is playing.
 */
#include "ui/ActionAnimation.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Animator.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "engine/Sequence.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "layouts/Dialogs/ActionAnimation.h"
#include "model/ActionAnimClip.h"
#include "model/ActionType.h"
#include "model/SinglePlayerData.h"
#include "tables/Localization.h"
#include "ui/TouchParticle.h"
#include "ui/UIFunction.h"
#include "ui/Widgets.h"

namespace sorvane {

using Parts = layouts::Dialogs::ActionAnimation;

namespace {

constexpr int kGreat = 1000;  // from the id of an animation to that of its great success
// In seconds: a clip of 5 s holds the caller back for 3, one of 2 s for 2.
constexpr float kLongestMinimum = 3;
// Only a great success is a day off, or a new job. Without it the character is back at the desk.
constexpr int kRefusedLeave = static_cast<int>(ActionAnimClip::TakeLeave), kRefusedJob = static_cast<int>(ActionAnimClip::JobChange);

// None for an action without an animation.
int AnimationOf(ActionType type, bool isGreat) {
    // The cases that cast rely on ActionType and ActionAnimClip having the same numbers. Only the
    // last group has ids of its own for a great success; for the others the id stays the same, and
    // Play shows the banner by its separate flag.
    switch (type) {
        case ActionType::Tournament: return 8;
        case ActionType::FoundationSkillUp:
        case ActionType::SpecialStrikeSkillUp:
        case ActionType::InnerStrengthSkillUp: return 9;
        case ActionType::BookPurchase:
        case ActionType::HomeImprovement:
        case ActionType::RomanceEvent: return static_cast<int>(type);
        case ActionType::WorkHard:
        case ActionType::Slackoff:
        case ActionType::Socialize:
        case ActionType::Mediation:
        case ActionType::TakeLeave:
        case ActionType::GetQuest:
        case ActionType::JobChange:
        case ActionType::Leisure: return static_cast<int>(type) + (isGreat ? kGreat : 0);
        default: return 0;
    }
}

// The way back from AnimationOf, though not an exact one: the three skill actions share a clip,
// and FoundationSkillUp stands for them all. The remainder takes the great success off, so 1000 +
// n gives n. An undefined clip becomes None, which ends as an error in the log.
ActionType ActionTypeOf(ActionAnimClip clip) {
    if (!IsDefined(clip)) return ActionType::None;
    switch (clip) {
        case ActionAnimClip::Tournament: return ActionType::Tournament;
        case ActionAnimClip::SkillUp: return ActionType::FoundationSkillUp;
        default: return static_cast<ActionType>(static_cast<int>(clip) % kGreat);
    }
}

}  // namespace

void ActionAnimation::OnSceneLoad() {
    StayInFront();
    Panel->On(Parts::GoOn, [this] {
        // A tap counts only when a caller is already waiting for the end; before that it doesn't
        // cut the scene short.
        if (onEndAction_) EndNow();
    });
}

// Goes by the notes and not the panel, so it is already false while the closing animation still
// runs.
bool ActionAnimation::IsInSight() { return Instance && Instance->Panel[Parts::Notes].ShownInTree(); }

void ActionAnimation::PlayActionAnimLoop(sorvane::ActionAnimClip clip, Done playAlongAction) {
    PlayActionAnimLoop(ActionTypeOf(clip), static_cast<int>(clip) > kGreat, std::move(playAlongAction));
}

void ActionAnimation::PlayActionAnimLoop(ActionType actionType, bool isGreatSuccess, Done playAlongAction) {
    // Without the screen there is nothing to show, but the caller's action must still run.
    if (!Instance) return Run(std::move(playAlongAction));
    const int playing = Instance->actionAnimID_;
    // A new animation normally replaces the one that is playing. The exception is a second
    // GetQuest during its great success, which is dropped together with its playAlongAction.
    if (playing != -1) {
        LogInfo("Action Anim called before ongoing anim is completed: " + Name(actionType));
        if (actionType == ActionType::GetQuest && playing == static_cast<int>(ActionAnimClip::GetQuestGS))
            return LogInfo("Double Quest completion ActionAnim call detected. Ignoring second call");
    }
    const int id = AnimationOf(actionType, isGreatSuccess);
    // An id of 0 or a layout that can't be loaded is only logged; the action below runs all the
    // same.
    if (id == 0 || !Instance->Play(id, isGreatSuccess)) LogError("Undefined Action Anim type: " + Name(actionType));
    Run(std::move(playAlongAction));
}

bool ActionAnimation::Play(int animID, bool isGreatSuccess) {
    // The ids are compared without the great success added, so a day off or a new job that was
    // granted doesn't match and gets its own scene.
    const bool isRefused = animID == kRefusedLeave || animID == kRefusedJob;
    const Ref<Template> scene =
        TheEngine().Layouts.Load("ActionAnimation/" + (isRefused ? "Refused" : "ActionAnim" + ToText(animID % kGreat)));
    // Leaves before anything is changed, so an animation that is already playing goes on.
    if (!scene) return false;
    ShowPanel(false);  // its state machine begins anew
    SceneObject& stage = Panel[Parts::Scene];
    UIFunction::ClearList(stage);
    scene->Build(stage);
    ShowCharacter(isRefused ? static_cast<int>(ActionAnimClip::WorkHard) : animID % kGreat);
    Panel[layouts::Dialogs::ActionAnimation::Stamp].SetText(Localization::Get(animID == kRefusedLeave ? "ActionAnimation_Refused"
                                                                              : isRefused             ? "ActionAnimation_NotChosen"
                                                                                                      : "ActionAnimation_Done"));
    ShowPanel(true);
    Panel[Parts::Notes].SetShown(true);
    actionAnimID_ = animID;
    if (isGreatSuccess) {
        UISoundPlayer::Play(UISound::GreatSuccess);
        TouchParticle::PlayGreatSuccessPS();
    }
    ShowGreatSuccess(isGreatSuccess);
    const float length = Panel[Parts::Play].Get<Animator>()->Machine()->States.front().Clip.Length;
    // The timer of the animation before must not end this one early.
    timer_.Stop();
    timer_ = StartTask(MinimumTime(std::min(length, kLongestMinimum)));
    return true;
}

void ActionAnimation::ShowCharacter(int animID) {
    const SinglePlayerData* player = SinglePlayerData::Instance;
    const bool hasCharacter = player && player->CharData;
    for (const bool isLater : {false, true}) {
        Image& image = Panel[isLater ? Parts::CharacterLater : Parts::Character];
        image.SetDrawn(hasCharacter);
        if (!hasCharacter) continue;
        const int look = player->CharData->CharSpriteID;
        // Not every look has a picture for each action; the full figure takes the place of a
        // missing one.
        if (const Ref<Sprite> busy = SpriteMaster::GetBusySprite(look, animID, isLater))
            image.SetSprite(busy);
        else
            SpriteMaster::GetCharacterSprite(image, look, CharSpriteType::Full);
    }
}

// Called with false as well, to put away the banner of an earlier great success.
void ActionAnimation::ShowGreatSuccess(bool shown) {
    FadeGroup& banner = Panel[Parts::GreatSuccess];
    banner.Object().SetShown(shown);
    if (!shown) return;
    banner.SetAlpha(0);
    StartSequence().Append(PunchScale(banner.Object(), 0.7f, 1.6f, 6, 0.3f)).Join(FadeTo(banner, 1, 0.2f));
}

Task ActionAnimation::MinimumTime(float seconds) {
    minimumTime_ = seconds;
    startTime_ = TheEngine().Time();
    co_await Seconds(seconds);
    // If nobody has asked for the end yet, the scene simply goes on until IsActionAnimEndReady is
    // called.
    if (onEndAction_) EndNow();
}

void ActionAnimation::EndNow() {
    // Taken out first, because ForceAnimEnd clears onEndAction_. It runs last, when the panel is
    // hidden and the id reset, so that it may start the next animation.
    Done onEnd = std::exchange(onEndAction_, nullptr);
    ForceAnimEnd();
    Run(std::move(onEnd));
}

// On true the caller goes on by itself and endAction is not kept; on false endAction runs later.
// With a minimum of 3 s, a call after 1 s stores the action and EndNow runs it at 3 s, or earlier
// on a tap. A call after 4 s returns true and starts the closing animation.
bool ActionAnimation::IsActionAnimEndReady(Done endAction) {
    if (!Instance || Instance->actionAnimID_ == -1) return true;
    if (TheEngine().Time() - Instance->startTime_ < static_cast<double>(Instance->minimumTime_)) {
        Instance->onEndAction_ = std::move(endAction);
        return false;
    }
    Instance->timer_.Stop();
    Instance->Panel[Parts::Notes].SetShown(false);
    Instance->Panel[Parts::Play].Get<Animator>()->Trigger("End");
    return true;
}

// The end of the closing animation arrives here by name; other operations go to the base class.
bool ActionAnimation::OnCall(std::string_view operation, int argument) {
    if (operation != "OnAnimEnd") return UIControl::OnCall(operation, argument);
    OnAnimEnd();
    return true;
}

void ActionAnimation::OnAnimEnd() {
    // Reset before the waiting action runs, so that it finds no animation playing.
    actionAnimID_ = -1;
    ShowPanel(false);
    RunOnce(onEndAction_);
}

// Drops a waiting action without running it; EndNow, which needs it, takes it out beforehand.
void ActionAnimation::ForceAnimEnd() {
    onEndAction_ = nullptr;
    timer_.Stop();
    actionAnimID_ = -1;
    ShowPanel(false);
}

}  // namespace sorvane
