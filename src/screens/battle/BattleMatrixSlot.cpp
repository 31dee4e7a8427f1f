/*
 * Shows one slot of the board and moves it in and out. SetMatrixEffectType and SetMatrixState
 * choose between the effect picture and the owner's mark, while OnStep drives two kinds of flight
 * told apart by scatters_. Scatter sends the slot drifting off; to bring it back,
 * SetRandomStartPos picks where it comes from and MatrixSlotReset then starts the way home to
 * DefaultPos.
 */
#include "screens/battle/BattleMatrixSlot.h"

#include <algorithm>

#include "engine/Button.h"
#include "engine/ClipPlayer.h"
#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/Resources.h"
#include "engine/SceneObject.h"
#include "engine/Sequence.h"
#include "engine/UIElement.h"
#include "layouts/Battle/Slot.h"

namespace sorvane {

using Layout = layouts::Battle::Slot;

namespace {

constexpr float kUnit = 60;  // of the poses from which slots fly in

Color ColorOf(MatrixEffect effect) {
    switch (effect) {
        case MatrixEffect::Attack: return {1, 0.55f, 0.3f, 1};
        case MatrixEffect::HeavyAttack: return {1, 0.25f, 0.2f, 1};
        case MatrixEffect::Mana: return {0.35f, 0.65f, 1, 1};
        case MatrixEffect::Rest: return {0.45f, 0.95f, 0.5f, 1};
        case MatrixEffect::Dodge: return {0.95f, 0.95f, 1, 1};
        // Alpha 0, so the glow of a slot without an effect can't be seen.
        default: return {1, 1, 1, 0};
    }
}

// The mark is drawn as with a brush, and can be seen from the first frame: what it does follows at once.
constexpr float kFirstStroke = 0.4f;
Tween Draw(Image& mark) {
    // The fill runs from 0.4 to 1 in 0.16 seconds; halfway it is 0.4 + 0.6 * 0.5 = 0.7.
    return Tween(mark, 0.16f,
                 [image = Ref(mark)] { return [image](float progress) { image->SetFill(kFirstStroke + (1 - kFirstStroke) * progress); }; });
}

}  // namespace

UIElement& BattleMatrixSlot::Parts() const { return *Object().Get<UIElement>(); }

void BattleMatrixSlot::OnCreated() {
    // The place given by the layout is kept before any flight moves the slot, as each flight in
    // ends there.
    DefaultPos = Object().AnchoredPosition();
    for (const auto image : {Layout::Circle, Layout::Cross, Layout::Hint, Layout::OtherHint}) Parts()[image].SetDrawn(false);
    SetStepping(false);
}

void BattleMatrixSlot::InitMatrixSlot() {
    Parts()[Layout::Background].SetAlpha(0.7f);
    SetMatrixEffectType(sorvane::MatrixEffect::None);
}

void BattleMatrixSlot::SetMatrixEffectType(sorvane::MatrixEffect effect) {
    effect_ = effect;
    Image& picture = Parts()[Layout::Effect];
    // A value outside the enum is treated like None, so no sprite is looked up for it.
    const bool isKnown = IsDefined(effect) && effect != sorvane::MatrixEffect::None;
    // This draws the picture whoever owns the slot, so on a marked slot SetMatrixState has to
    // follow to hide it again.
    picture.SetDrawn(isKnown);
    if (isKnown) picture.SetSprite(TheEngine().Resources.LoadSprite("MatrixSlotEffect/MatrixSlot_" + std::string(Name(effect))));
    Parts()[Layout::Glow].SetColor(ColorOf(effect));
}

void BattleMatrixSlot::SetMatrixState(MatrixState state, bool playAnimation) {
    Image &circle = Parts()[Layout::Circle], &cross = Parts()[Layout::Cross];
    circle.SetDrawn(state == MatrixState::Player);
    cross.SetDrawn(state == MatrixState::Enemy);
    Parts()[Layout::Effect].SetDrawn(state == MatrixState::Neutral && effect_ != sorvane::MatrixEffect::None);
    Parts()[Layout::Glow].SetDrawn(state == MatrixState::Neutral);
    // Full marks are the result without animation; with it, the new mark is set back to its first
    // stroke below.
    circle.SetFill(1);
    cross.SetFill(1);
    // A neutral slot has no mark, and further down anything but Player would count as the cross.
    if (!playAnimation || state == MatrixState::Neutral) return;
    Image& mark = state == MatrixState::Player ? circle : cross;
    mark.SetAlpha(1);
    mark.SetFill(kFirstStroke);
    Parts()[Layout::Moves].Play(state == MatrixState::Player ? "PlayerMark" : "OpponentMark");
    StartTween(Draw(mark));
}

void BattleMatrixSlot::ShowHint(int number, bool shown) {
    Parts()[number == 0 ? Layout::Hint : Layout::OtherHint].SetDrawn(shown);
    if (number == 0 && shown) Parts()[Layout::HintMoves].Play("Pulse");
}

void BattleMatrixSlot::SetAlpha(float alpha) {
    for (const auto image : {Layout::Circle, Layout::Cross, Layout::Effect}) Parts()[image].SetAlpha(alpha);
    // The background is never more solid than 0.7: an alpha of 1 gives 0.7, one of 0.5 stays 0.5.
    Parts()[Layout::Background].SetAlpha(std::min(0.7f, alpha));
}

Vector3 BattleMatrixSlot::FXSpawnPoint() const { return Object().WorldPosition(); }

float BattleMatrixSlot::RandomNum(float min, float max) {
    UnseededRandom& random = TheEngine().Random;
    const float size = random.Next(min, max);
    // The sign is drawn apart from the size, so the result keeps at least min away from zero on
    // either side.
    return random.Next(0, 2) == 0 ? -size : size;
}

// Speeds reach 700 units a second along each axis. The drift has no end of its own; it lasts until
// scatters_ is cleared.
void BattleMatrixSlot::Scatter() {
    UnseededRandom& random = TheEngine().Random;
    velocity_.x = random.Next(-50.0f, 50.0f) * 14;
    velocity_.y = random.Next(-50.0f, 50.0f) * 14;
    spin_ = random.Next(-50.0f, 50.0f) * 9;
    scatters_ = true;
    Parts()[Layout::Moves].Play("MatrixFadeOut");
    SetStepping(true);
}

void BattleMatrixSlot::SetRandomStartPos() {
    scatters_ = false;
    velocity_ = {};
    // 300 to 1200 units to either side, so the slot always comes from well off its place.
    StartPos.x = RandomNum(5, 20) * kUnit;
    StartPos.y = RandomNum(5, 20) * kUnit;
    StartRotation = RandomNum(30, 180);
}

void BattleMatrixSlot::MatrixSlotReset(float tstart) {
    scatters_ = false;
    t = tstart;
    Object().SetShown(true);
    Parts()[Layout::Fade].SetAlpha(tstart);
    SetStepping(true);
    // Places the slot at once, so it isn't seen where it drifted to. Stepping is turned on before
    // this, because a tstart of 1 ends the flight here and turns it off.
    OnStep(0);
}

void BattleMatrixSlot::Blink() { Parts()[Layout::Moves].Play("SlotBlink"); }

void BattleMatrixSlot::OnStep(float seconds) {
    if (scatters_) {
        const Vector2 place = Object().AnchoredPosition();
        Object().SetAnchoredPosition({place.x + velocity_.x * seconds, place.y + velocity_.y * seconds});
        Object().SetRotation(Object().Rotation() + spin_ * seconds);
        return;
    }
    // The whole way takes a third of a second, and half of it from a tstart of 0.5. The cap at 1
    // makes the slot stop exactly at DefaultPos, upright and fully visible.
    t = std::min(1.0f, t + 3 * seconds);
    Object().SetAnchoredPosition({StartPos.x + (DefaultPos.x - StartPos.x) * t, StartPos.y + (DefaultPos.y - StartPos.y) * t});
    Object().SetRotation(StartRotation * (1 - t));
    Parts()[Layout::Fade].SetAlpha(t);
    if (t >= 1) SetStepping(false);
}

}  // namespace sorvane
