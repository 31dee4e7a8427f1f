#include "screens/battle/DamageDisplay.h"

#include <cmath>

#include "engine/ClipPlayer.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/Sequence.h"
#include "engine/UIElement.h"
#include "foundation/NumberText.h"

namespace sorvane {

namespace {

constexpr float kLifeTime = 2;
constexpr float kGravity = 1300;
constexpr Vector2 kPush{8, 95};  // units a second for a push of 1
constexpr Color kWhite{1, 1, 1, 1}, kRed{1, 0.33f, 0.25f, 1}, kGrey{0.82f, 0.84f, 0.9f, 1}, kOrange{1, 0.66f, 0.24f, 1},
    kGreen{0.5f, 1, 0.5f, 1}, kYellow{1, 0.88f, 0.3f, 1};

}  // namespace

void DamageDisplay::SetDamageDisplay(float Damage, DamageType textType, float distMod) {
    const UIElement& parts = *Object().Get<UIElement>();
    const bool isCrit = textType == DamageType::CritHit;
    Label& text = parts.Labels[0];
    text.SetText(ToFixedText(std::abs(Damage), 0));
    text.SetBold(true);
    text.SetFontSize(isCrit ? 112 : textType == DamageType::StatusEffect ? 60 : textType == DamageType::Fixed ? 88 : 80);
    parts.Images[0].SetDrawn(isCrit);

    UnseededRandom& random = TheEngine().Random;
    const float side = random.Next(0.0f, 1.0f) > 0.5f ? 1.0f : -1.0f;
    float across = textType == DamageType::StatusEffect ? 0 : side * random.Next(30.0f, 60.0f) * distMod;
    float up = random.Next(Damage < 0 ? -1.0f : 1.0f, 8.0f);
    bool floats = false;
    Color color = kRed;
    if (Damage == 0) {
        color = kGrey;
        if (textType == DamageType::ManaChange) color = kYellow, across = 0;
        if (textType == DamageType::ManaRecovery) color = kYellow, across = 0.1f, floats = true;
        if (textType == DamageType::HPRecovery) color = kGreen, across = -0.1f, floats = true;
    } else if (Damage < 0) {
        if (textType == DamageType::Fixed) color = kWhite;
        if (textType == DamageType::NonCrit) color = kOrange;
        if (textType == DamageType::ManaChange) color = kYellow, across = 0.1f;
    } else {
        const bool isMana = textType == DamageType::ManaRecovery;
        color = isMana ? kYellow : kGreen;
        across = isMana ? 1.0f : -1.0f;
        up = 0;
        floats = true;
    }
    text.SetColor(color);
    velocity_ = {across * kPush.x, up * kPush.y};
    falls_ = !floats;
    Begin();
    if (floats) Float(1);
}

void DamageDisplay::SetStatusNotice(const std::string& statusName, const Color& color, bool IsGainStatus) {
    const UIElement& parts = *Object().Get<UIElement>();
    Label& text = parts.Labels[0];
    text.SetText(statusName);
    text.SetColor(color);
    text.SetBold(true);
    text.SetFontSize(56);
    parts.Images[0].SetDrawn(false);
    velocity_ = {};
    falls_ = false;
    Begin();
    Float(IsGainStatus ? 1 : -1);
}

void DamageDisplay::Begin() {
    left_ = kLifeTime;
    Object().SetShown(true);
    Object().Get<UIElement>()->Animations[0].Play(falls_ ? "Fall" : "Number");
    SetStepping(true);
}

// Up, or down, from a little below.
void DamageDisplay::Float(float direction) {
    constexpr float below = 70, way = 150;
    Vector2 place = Object().AnchoredPosition();
    place.y -= below;
    Object().SetAnchoredPosition(place);
    velocity_ = {};
    StartTween(MoveAnchoredTo(Object(), {place.x, place.y + way * direction}, kLifeTime * 0.8f));
}

void DamageDisplay::OnStep(float seconds) {
    left_ -= seconds;
    if (left_ <= 0) return Recycle();
    if (!falls_) return;
    velocity_.y -= kGravity * seconds;
    const Vector2 place = Object().AnchoredPosition();
    Object().SetAnchoredPosition({place.x + velocity_.x * seconds, place.y + velocity_.y * seconds});
}

void DamageDisplay::Recycle() {
    SetStepping(false);
    Object().SetShown(false);
}

}  // namespace sorvane
