/*
 * Makes effects known to layouts by name and runs them frame by frame. A blink starts in `blink`,
 * which finds the effect on the main camera, hands it its settings and starts it; OnStep then
 * takes the effect through closing, waiting and opening, and Paint draws the lids from the one
 * value `time`. Lighting turns a brightness into the opacity of its own widget, steered by timers
 * that it sets on its first frame. The blur gathers changes and applies them late in the frame,
 * and Teleport remembers where its object stood when it was created.
 */
#include "assets/ScreenEffects.h"

#include <algorithm>
#include <cmath>

#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/Layouts.h"
#include "engine/Painter.h"
#include "engine/SceneObject.h"
#include "engine/SceneObjectExtensions.h"
#include "foundation/Log.h"

namespace sorvane {

// The strings are what layouts write, so a changed one no longer matches the layouts that use it.
void RegisterScreenEffects(Layouts& layouts) {
    layouts.Register<PostProcess::BlinkEffect>("BlinkEffect");
    layouts.Register<blink>("blink");
    layouts.Register<Lighting>("Lighting");
    layouts.Register<blur_Optimized_Mono>("blur_Optimized_Mono");
    layouts.Register<Teleport>("Teleport");
    layouts.Register<AutoGlowCreator>("AutoGlowCreator");
}

namespace PostProcess {

BlinkEffect::BlinkEffect() : Widget(false) {
    SetDefaultFadeInAnimationCurves();
    SetDefaultFadeOutAnimationCurves();
}

void BlinkEffect::SetDefaultFadeInAnimationCurves() { fadeInCurve = {{0, 0}, {0.0459f, 1}}; }
void BlinkEffect::SetDefaultFadeOutAnimationCurves() { fadeOutCurve = {{0, 1}, {0.829f, 0}}; }

void BlinkEffect::Start(State phase, float amount) {
    // Both lengths are read anew from the last key of their curve at each start, so that key must
    // have the latest time, and a value set from outside is overwritten. An empty curve gives 0
    // seconds.
    fadeInTime = fadeInCurve.empty() ? 0 : fadeInCurve.back().Time;
    fadeOutTime = fadeOutCurve.empty() ? 0 : fadeOutCurve.back().Time;
    time = amount;
    localTime = 0;
    state = phase;
    Changed();
}

void BlinkEffect::Blink(Done, Done onFadeInComplete) {
    inAndOut = hasFadeOutHook_ = true;
    onFadeInComplete_ = std::move(onFadeInComplete);
    Start(State::FadingIn, 0);
}

void BlinkEffect::FadeIn(Done onComplete) {
    inAndOut = hasFadeOutHook_ = false;
    onFadeInComplete_ = std::move(onComplete);
    Start(State::FadingIn, 0);
}

// The hook only makes the blink count.
void BlinkEffect::FadeOut(Done onComplete) {
    inAndOut = false;
    hasFadeOutHook_ = onComplete != nullptr;
    onFadeInComplete_ = nullptr;
    Start(State::FadingOut, 1);
}

void BlinkEffect::SetBlinkAttributes(std::string triggerID, int blinkCount, float delayTriggerDuration) {
    afterTrigger = std::move(triggerID);
    blinkNumbers = blinkCount;
    delayTimeToTrigger = delayTriggerDuration;
}

// From 0, with blinkNumbers 3, the count goes 1, 2, 0; with 1 or less it stays at 0.
void BlinkEffect::AfterBlinkEffect() { blinkCount = blinkCount + 1 < blinkNumbers ? blinkCount + 1 : 0; }

void BlinkEffect::OnStep(float seconds) {
    if (state == State::Idle) return;
    localTime += seconds;
    Changed();
    // A phase begins at 0 seconds, so what a step runs past the end of one is not carried into the
    // next.
    const auto next = [this](State phase) { state = phase, localTime = 0; };
    if (state == State::WaitingForFadeOut) {
        if (localTime > fadeOutDelay) next(State::FadingOut);
    } else if (state == State::FadingOut) {
        time = ValueAt(fadeOutCurve, localTime);
        if (localTime <= fadeOutTime) return;
        time = 0;
        next(State::Idle);
        // The hook is cleared as it is read, so one fade counts once, delayTimeToTrigger seconds
        // after the eye is open.
        if (!std::exchange(hasFadeOutHook_, false)) return;
        LogInfo("INVOKE AFTERTIRGGER");
        RunLater(delayTimeToTrigger, [this] { AfterBlinkEffect(); });
    } else {
        time = ValueAt(fadeInCurve, localTime);
        if (localTime <= fadeInTime) return;
        time = 1;
        // With the default curve, steps of 0.02 s reach 0.06 on the third, past 0.0459, and the
        // eye is shut. The new state is set before the callback runs, so a fade that the callback
        // starts is not overwritten.
        next(!inAndOut ? State::Idle : fadeOutDelay == 0 ? State::FadingOut : State::WaitingForFadeOut);
        RunOnce(onFadeInComplete_);
    }
}

// Two lids, one from above and one from below, whose soft edges are bent: the corners close first.
void BlinkEffect::Paint(Painter& painter) const {
    if (time <= 0) return;
    const Rect area = Object().LocalRect();
    // With the default smoothness the sharpness is 80 - 72.192 = 7.808, so the soft edge takes 1 /
    // 7.808 = 0.128 of half the height. At time 0.5 a lid begins at 0.9 - 0.3 = 0.6 halfway across
    // and at 0.6 - 0.297 = 0.303 at the sides. At time 1 that is clamped to 0, and the lids meet.
    const float bend = curvature * 0.297f, sharpness = 80 - 75.2f * smoothness, moment = time - 0.3f;
    constexpr int columns = 16;
    std::vector<Painter::Corner> corners;
    const auto corner = [&](float across, float way, float side, float dark) {  // way: 0 in the middle of the eye, 1 at the lid's root
        return Painter::Corner{{area.x + across * area.width, area.Center().y + side * way * area.height / 2}, {}, {0, 0, 0, dark}};
    };
    const auto edge = [&](float across, float dark) {  // where the lid is so dark
        return std::clamp(0.9f - 1.5f * moment - bend * (2 * across - 1) * (2 * across - 1) + dark / sharpness, 0.0f, 1.0f);
    };
    for (const float side : {-1.0f, 1.0f})
        for (int i = 0; i < columns; ++i) {
            const float left = static_cast<float>(i) / columns, right = static_cast<float>(i + 1) / columns;
            const auto strip = [&](float fromLeft, float fromRight, float from, float toLeft, float toRight, float to) {
                const Painter::Corner a = corner(left, fromLeft, side, from), b = corner(right, fromRight, side, from),
                                      c = corner(right, toRight, side, to), d = corner(left, toLeft, side, to);
                corners.insert(corners.end(), {a, b, c, a, c, d});
            };
            // The first strip darkens from clear to black over the soft edge; the second is black
            // from there to the lid's root.
            strip(edge(left, 0), edge(right, 0), 0, edge(left, 1), edge(right, 1), 1);
            strip(edge(left, 1), edge(right, 1), 1, 1, 1, 1);
        }
    painter.DrawTriangles(nullptr, corners);
}

}  // namespace PostProcess

void blink::OnFirstFrame() {
    CustomExtension::BreathFirstSearch(TheEngine().Page(), [this](SceneObject& object, int, int) {
        // An object of that name without the effect leaves `be` empty, so a later one can still
        // fill it.
        if (!be && object.Name() == "Main Camera") be = object.Get<PostProcess::BlinkEffect>();
    });
}

void blink::OnStep(float) {
    if (blink1) blinked();
}

// A scene without a main camera has nothing to blink.
void blink::blinked() {
    // Cleared before the test, so one setting of the flag is one attempt, with or without a
    // camera.
    blink1 = false;
    if (!be) return;
    be->SetBlinkAttributes(afterTriggerID, blinkNum, delaySecs);
    be->Blink({}, {});
    LogInfo("BLINK CALLED WITH False");
}

void Lighting::SetIntensity(float intensity) {
    intensity_ = intensity;
    // The opacity is clamped but intensity_ is not: a flicker turns back when it exceeds maxLight,
    // which a value held at 1 could not do with the default of 1.
    if (lightPower) lightPower->SetAlpha(std::clamp(intensity, 0.0f, 1.0f));
}

void Lighting::OnFirstFrame() {
    lightPower = Object().Get<Widget>();
    intensity_ = lightPower ? lightPower->Color().a : 0;
    if (flashFlg) StartTask(Flash());
    // A negative rate makes OnStep add light: at 1 a step of 0.1 s takes 0.1 away, at -1 it adds
    // 0.1.
    if (revOnTime > 0) RunLater(revOnTime, [this] { lighting = -lighting; });
    if (keepOnTime > 0) RunLater(keepOnTime, [this] { lightKeepFlg = true; });
    if (flashingOff <= 0) return;
    // Ends the flicker. A positive flashingOffPower also sets a new brightness and becomes the
    // rate of the fade that follows.
    RunLater(flashingOff, [this] {
        flashingFlg = false;
        if (flashingOffPower <= 0) return;
        SetIntensity(flashingOffIntensity);
        lighting = flashingOffPower;
    });
}

Task Lighting::Flash() {
    if (lightPower) lightPower->SetDrawn(false);
    // The fade in OnStep rests while the widget is not drawn, so it loses no brightness to the
    // flash; a flicker runs on.
    co_await Seconds(flashTimer);
    if (lightPower) lightPower->SetDrawn(true);
}

void Lighting::OnStep(float seconds) {
    const float change = lighting * seconds;
    if (flashingFlg) {
        SetIntensity(intensity_ + (lightOffFlg ? -change : change));
        // The flag keeps the direction between steps: down until minLight is reached or passed, up
        // until maxLight is exceeded.
        lightOffFlg = lightOffFlg ? intensity_ > minLight : intensity_ > maxLight;
    } else if (intensity_ > 0 && lightPower && lightPower->Drawn() && !lightKeepFlg) {
        SetIntensity(intensity_ - change);
    }
    // With keepTime 0 a hold has no end here; otherwise the fade resumes when the time is used up.
    if (lightKeepFlg && keepTime > 0) {
        keepTime -= seconds;
        lightKeepFlg = keepTime > 0;
    }
}

void blur_Optimized_Mono::OnLateStep(float) {
    // Several changes in one frame cost one Apply.
    if (std::exchange(changed, false)) Apply();
}

// The wider its steps on the page, the softer: twice as far is one grade more.
void blur_Optimized_Mono::Apply() const {
    if (!Object().Get<Widget>()) return LogInfo("Missing CanvasRenderer Component On " + Object().FullName());
    auto* image = Object().Get<Image>();
    if (!image) return LogInfo("Missing Material in renderer " + Object().FullName());
    // By default 15 / (800 * 4) = 0.0046875. On a page of 1000 by 2000 this reaches 2.34 across
    // and 4.69 down; the larger counts, and log2(5.69) gives a blur of about 2.5. From a reach of
    // 7 on it stays at 3. A resolution of 0 counts as 1, which avoids a division by 0.
    const float step = static_cast<float>(_Radius) / (static_cast<float>(std::max<uint16_t>(_Resolution, 1)) * 4);
    const Vector2 page = TheEngine().Page().Size();
    const float reach = std::max(step * _HorizontalStep * page.x, step * _VerticalStep * page.y);
    image->SetBlur(std::clamp(std::log2(1 + reach), 0.0f, 3.0f));
}

void Teleport::OnCreated() { startPos = Object().WorldPosition(); }
void Teleport::OnShown() { Object().SetWorldPosition(startPos); }
// Moves on from the present place, so calls add up: with a Range of 2 along x, an object created
// at 1 goes to 3, then 5, and OnShown puts it back at 1.
void Teleport::CustomTeleport() { Object().SetWorldPosition(Object().WorldPosition() + Range); }

bool Teleport::OnCall(std::string_view operation, int) {
    if (operation != "CustomTeleport") return false;
    CustomTeleport();
    return true;
}

}  // namespace sorvane
