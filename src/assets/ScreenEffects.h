#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/Clip.h"
#include "engine/Widget.h"
#include "foundation/Callback.h"
#include "foundation/Enumeration.h"

namespace sorvane {

class Image;
class Layouts;

// Effects that authors put on the objects of scenes and templates. Layouts name them: behaviour="Lighting".
void RegisterScreenEffects(Layouts& layouts);

namespace PostProcess {

// Closes and opens an eye over the whole screen. It stands on the object "Main Camera".
class BlinkEffect : public Widget {
public:
    SORVANE_NESTED_ENUM(State, FadingIn = 0, FadingOut = 1, WaitingForFadeOut = 2, Idle = 3)

    float smoothness = 0.96f, curvature = 1;
    float time = 0;          // how far it is closed, from 0 to 1
    float fadeOutDelay = 0;  // seconds that a blink stays closed
    float fadeInTime = 1, fadeOutTime = 1;
    std::vector<Clip::Key> fadeInCurve, fadeOutCurve;
    int blinkNumbers = 0, blinkCount = 0;

    BlinkEffect();
    void SetDefaultFadeInAnimationCurves();
    void SetDefaultFadeOutAnimationCurves();

    // The first callback has never had an effect.
    void Blink(Done onComplete, Done onFadeInComplete);
    void FadeIn(Done onComplete);
    void FadeOut(Done onComplete);
    void SetBlinkAttributes(std::string triggerID, int blinkCount, float delayTriggerDuration);
    // Counts the blinks, and begins again at their number.
    void AfterBlinkEffect();

    void OnStep(float seconds) override;
    void Paint(Painter& painter) const override;

private:
    void Start(State phase, float amount);

    std::string afterTrigger;
    float delayTimeToTrigger = 0.001f, localTime = 0;
    State state = State::Idle;
    bool inAndOut = true, hasFadeOutHook_ = false;
    Done onFadeInComplete_;
};

}  // namespace PostProcess

// Blinks the main camera's eye whenever something sets `blink1`.
class blink : public Behaviour {
public:
    bool blink1 = false;
    std::string afterTriggerID;
    int blinkNum = 0;
    float delaySecs = 0;

    void blinked();

    void OnFirstFrame() override;
    void OnStep(float seconds) override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<blink>(*this); }

private:
    Ref<PostProcess::BlinkEffect> be;
};

// Flashes, fades, holds and flickers the picture on its object, which is its light: its opacity shows how bright it is.
class Lighting : public Behaviour {
public:
    float lighting = 1;  // what it loses in a second
    bool flashFlg = false;
    float flashTimer = 0.3f;
    bool lightKeepFlg = false;
    // Seconds after the start; 0: never.
    float revOnTime = 0, keepOnTime = 0, flashingOff = 0;
    float keepTime = 0;
    bool flashingFlg = false, lightOffFlg = false;
    float minLight = 0, maxLight = 1;
    float flashingOffPower = 0, flashingOffIntensity = 1;

    void OnFirstFrame() override;
    void OnStep(float seconds) override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<Lighting>(*this); }

private:
    void SetIntensity(float intensity);
    Task Flash();

    Ref<Widget> lightPower;
    float intensity_ = 0;
};

// How much the image beside it softens what lies beneath: a radius in samples of a picture of so many.
class blur_Optimized_Mono : public Behaviour {
public:
    uint16_t Radius() const { return _Radius; }
    uint16_t Resolution() const { return _Resolution; }
    float HorizontalStep() const { return _HorizontalStep; }
    float VerticalStep() const { return _VerticalStep; }
    void SetRadius(uint16_t value) { _Radius = value, MarkAsChanged(); }
    void SetResolution(uint16_t value) { _Resolution = value, MarkAsChanged(); }
    void SetHorizontalStep(float value) { _HorizontalStep = value, MarkAsChanged(); }
    void SetVerticalStep(float value) { _VerticalStep = value, MarkAsChanged(); }
    void MarkAsChanged() { changed = true; }

    void OnLateStep(float seconds) override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<blur_Optimized_Mono>(*this); }

private:
    void Apply() const;

    uint16_t _Radius = 15, _Resolution = 800;
    float _HorizontalStep = 0.5f, _VerticalStep = 0.5f;
    bool changed = false;
};

// Jumps by its range, and is back where it began whenever it is shown again.
class Teleport : public Behaviour {
public:
    Vector3 Range;

    void CustomTeleport();

    void OnCreated() override;
    void OnShown() override;
    bool OnCall(std::string_view operation, int argument) override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<Teleport>(*this); }

private:
    Vector3 startPos;
};

// Marks an object for authors.
class AutoGlowCreator : public Behaviour {
public:
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<AutoGlowCreator>(*this); }
};

}  // namespace sorvane
