/*
 * Shows one text over a fighter for two seconds and then hides it. SetDamageDisplay and
 * SetStatusNotice choose the text, color and kind of movement, and Begin starts the clip and the
 * clock. What falls is moved by OnStep with gravity and held on the page by StayInSight; what
 * floats is moved by a tween from Float, and OnStep then just counts the time.
 */
#include "screens/battle/DamageDisplay.h"

#include <algorithm>
#include <cmath>

#include "engine/ClipPlayer.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/Sequence.h"
#include "engine/UIElement.h"
#include "foundation/NumberText.h"
#include "layouts/Battle/Number.h"

namespace sorvane {

using layouts::Battle::Number;

namespace {

constexpr float kLifeTime = 2;
constexpr float kGravity = 700;
constexpr Vector2 kPush{5, 50};    // units a second for a push of 1
constexpr float kManaAside = 110;  // what is gained of mana leaves room for a wound
constexpr Color kWhite{1, 1, 1, 1}, kRed{1, 0.33f, 0.25f, 1}, kGrey{0.82f, 0.84f, 0.9f, 1}, kOrange{1, 0.66f, 0.24f, 1},
    kGreen{0.5f, 1, 0.5f, 1}, kYellow{1, 0.88f, 0.3f, 1};

bool IsMana(DamageType type) { return type == DamageType::ManaChange || type == DamageType::ManaRecovery; }

// The order of the tests matters: a mana cost of 0 stays yellow, while a hit of 0 turns grey
// whatever its kind.
Color ColorOf(float damage, DamageType type, bool isGain) {
    if (isGain) return type == DamageType::ManaRecovery ? kYellow : kGreen;
    if (type == DamageType::ManaChange) return kYellow;
    if (damage == 0) return kGrey;
    return type == DamageType::Fixed ? kWhite : type == DamageType::NonCrit ? kOrange : kRed;
}

}  // namespace

void DamageDisplay::SetDamageDisplay(float damage, DamageType textType, float distMod) {
    const UIElement& parts = *Object().Get<UIElement>();
    const bool isCrit = textType == DamageType::CritHit;
    Label& text = parts[Number::Text];
    text.SetText(ToFixedText(std::abs(damage), 0));
    text.SetBold(true);
    text.SetFontSize(isCrit ? 112 : textType == DamageType::StatusEffect ? 60 : textType == DamageType::Fixed ? 88 : 80);
    parts[Number::Crit].SetDrawn(isCrit);

    UnseededRandom& random = TheEngine().Random;
    const float side = random.Next(0.0f, 1.0f) > 0.5f ? 1.0f : -1.0f;
    // With a distMod of 0.5 this gives 15 to 30 to either side, which kPush turns into 75 to 150
    // units a second. Mana and status damage go straight.
    const float across = IsMana(textType) || textType == DamageType::StatusEffect ? 0 : side * random.Next(30.0f, 60.0f) * distMod;
    const float up = random.Next(damage < 0 ? -1.0f : 1.0f, 8.0f);
    // A 0 has no sign, so the kind decides: a recovery of 0 floats up, a hit of 0 falls.
    const bool isGain = damage > 0 || (damage == 0 && (textType == DamageType::HPRecovery || textType == DamageType::ManaRecovery));
    text.SetColor(ColorOf(damage, textType, isGain));
    // Counts for falling numbers; Float sets the velocity back to zero.
    velocity_ = {across * kPush.x, up * kPush.y};
    // Has to be set before Begin, which picks the clip by it.
    falls_ = !isGain;
    Begin();
    if (isGain) Float(textType == DamageType::ManaRecovery ? kManaAside : 0, 150);
}

void DamageDisplay::SetStatusNotice(const std::string& statusName, const Color& color, bool isGainStatus) {
    const UIElement& parts = *Object().Get<UIElement>();
    Label& text = parts[Number::Text];
    text.SetText(statusName);
    text.SetColor(color);
    text.SetBold(true);
    text.SetFontSize(56);
    parts[Number::Crit].SetDrawn(false);
    velocity_ = {};
    falls_ = false;
    Begin();
    // Beside a portrait at the edge of the page, and fast enough to leave room for the next.
    constexpr float edge = 20, way = 230;
    // How far the text would reach past 20 units from the left edge. With a width of 200 and its
    // center at 90, 100 + 20 - 90 moves it 30 to the right. The text and font size must be set by
    // now, as the width depends on them.
    const float cut = text.PreferredWidth() / 2 + edge - Object().PageRect().Center().x;
    Float(std::max(0.0f, cut), isGainStatus ? way : -way);
}

void DamageDisplay::Begin() {
    left_ = kLifeTime;
    Object().SetShown(true);
    (*Object().Get<UIElement>())[Number::Moves].Play(falls_ ? "Fall" : "Number");
    SetStepping(true);
}

// Up, or down, from a little below.
void DamageDisplay::Float(float aside, float way) {
    // The start is 70 lower, so a way of 150 ends 80 above the original place. The movement takes
    // 1.6 of the 2 seconds, and the text rests for the remainder.
    constexpr float below = 70;
    Vector2 place = Object().AnchoredPosition();
    place.x += aside;
    place.y -= below;
    Object().SetAnchoredPosition(place);
    velocity_ = {};
    StartTween(MoveAnchoredTo(Object(), {place.x, place.y + way}, kLifeTime * 0.8f));
}

void DamageDisplay::OnStep(float seconds) {
    left_ -= seconds;
    if (left_ <= 0) return Recycle();
    if (!falls_) return;
    velocity_.y -= kGravity * seconds;
    const Vector2 place = Object().AnchoredPosition();
    Object().SetAnchoredPosition({place.x + velocity_.x * seconds, place.y + velocity_.y * seconds});
    StayInSight();
}

// A wound of the player's falls from the page's corner: it stops at the side, and bounces off the ground.
void DamageDisplay::StayInSight() {
    constexpr float bounce = 0.5f, edge = 12;
    const Label& text = (*Object().Get<UIElement>())[Number::Text];
    const float half = text.PreferredWidth() / 2 + edge, tall = text.FontSize() / 2 + edge;
    const Rect page = TheEngine().Page().PageRect();
    const Vector2 center = text.Object().PageRect().Center();
    Vector2 place = Object().AnchoredPosition();
    // The test of the speed matters: a number already on its way up would otherwise be turned down
    // again while it is still near the ground. A fall at 300 comes back up at 150.
    if (center.y < page.y + tall && velocity_.y < 0) {
        place.y += page.y + tall - center.y;
        velocity_.y *= -bounce;
    }
    // Works on the center in page coordinates, then shifts the anchored position by the
    // difference. The sideways speed stays, so the number keeps pressing against the side.
    const float side = std::clamp(center.x, page.x + half, page.x + page.width - half);
    place.x += side - center.x;
    Object().SetAnchoredPosition(place);
}

void DamageDisplay::Recycle() {
    SetStepping(false);
    Object().SetShown(false);
}

}  // namespace sorvane
