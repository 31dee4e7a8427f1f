#include "engine/Tween.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/SceneObject.h"
#include "engine/Widget.h"

namespace sorvane {

namespace {

constexpr float kPi = std::numbers::pi_v<float>;

// From the value the target has when its turn comes to a new one.
template <class Target, class Get, class Set, class Value>
Tween To(Target& target, Get get, Set set, Value to, float seconds) {
    return Tween(target, seconds, [&target, get, set, to] {
        return [&target, set, from = Value(get(target)), to](float progress) {
            set(target, progress == 1 ? to : Between(from, to, progress));
        };
    });
}

}  // namespace

Tween::Tween(Tracked& target, float seconds, std::function<Step()> begin) : target_(target), seconds_(seconds), begin_(std::move(begin)) {}

Tween& Tween::Delay(float seconds) {
    delay_ = seconds;
    return *this;
}

Tween& Tween::Ease(Easing easing) {
    easing_ = easing;
    return *this;
}

Tween FadeTo(Widget& widget, float alpha, float seconds) {
    return To(
        widget, [](Widget& w) { return w.Color().a; }, [](Widget& w, float a) { w.SetAlpha(a); }, alpha, seconds);
}

Tween FadeTo(FadeGroup& group, float alpha, float seconds) {
    return To(
        group, [](FadeGroup& g) { return g.Alpha(); }, [](FadeGroup& g, float a) { g.SetAlpha(a); }, alpha, seconds);
}

Tween ColorTo(Widget& widget, const Color& color, float seconds) {
    return To(
        widget, [](Widget& w) { return w.Color(); }, [](Widget& w, const Color& c) { w.SetColor(c); }, color, seconds);
}

Tween MoveTo(SceneObject& object, Vector3 localPosition, float seconds) {
    return To(
        object, [](SceneObject& o) { return o.LocalPosition(); }, [](SceneObject& o, Vector3 p) { o.SetLocalPosition(p); }, localPosition,
        seconds);
}

Tween MoveAnchoredTo(SceneObject& object, Vector2 anchoredPosition, float seconds) {
    return To(
        object, [](SceneObject& o) { return o.AnchoredPosition(); }, [](SceneObject& o, Vector2 p) { o.SetAnchoredPosition(p); },
        anchoredPosition, seconds);
}

Tween ScaleTo(SceneObject& object, float scale, float seconds) {
    return To(
        object, [](SceneObject& o) { return o.Scale(); }, [](SceneObject& o, Vector2 s) { o.SetScale(s); }, Vector2{scale, scale}, seconds);
}

Tween Turn(SceneObject& object, float degrees, float seconds) {
    return Tween(object, seconds, [&object, degrees] {
        return [&object, from = object.Rotation(), degrees](float progress) { object.SetRotation(from + degrees * progress); };
    });
}

Color Gradient::At(float time) const {
    if (Keys.empty()) return {1, 1, 1, 1};
    auto next = std::find_if(Keys.begin(), Keys.end(), [time](const Key& key) { return key.Time > time; });
    if (next == Keys.begin()) return next->Color;
    const Key& before = *(next - 1);
    if (next == Keys.end()) return before.Color;
    return Between(before.Color, next->Color, (time - before.Time) / (next->Time - before.Time));
}

Tween ColorAlong(Widget& widget, Gradient gradient, float seconds) {
    return Tween(widget, seconds, [&widget, gradient = std::move(gradient)] {
        return [&widget, gradient](float progress) { widget.SetColor(gradient.At(progress)); };
    });
}

Tween PunchScale(SceneObject& object, float amount, float seconds, int vibrations, float elasticity) {
    return Tween(object, seconds,
                 [=, &object] {
                     // Whole half-waves, so that the last one ends where the first began.
                     const float waves = std::max(1.0f, std::round(static_cast<float>(vibrations) * seconds));
                     return [=, &object, from = object.Scale()](float progress) {
                         float swing = std::sin(progress * waves * kPi) * (1 - progress);
                         if (swing < 0) swing *= elasticity;
                         object.SetScale(progress == 1 ? from : from + Vector2{amount, amount} * swing);
                     };
                 })
        .Ease(Easing::Linear);
}

Tween Shake(SceneObject& object, float strength, float seconds, int vibrations) {
    return Tween(object, seconds,
                 [=, &object] {
                     std::vector<Vector2> jolts;
                     for (int left = static_cast<int>(static_cast<float>(vibrations) * seconds); left > 0; --left) {
                         const float angle = TheEngine().Random.Next(0.0f, 2 * kPi);
                         jolts.push_back({std::cos(angle) * strength, std::sin(angle) * strength});
                     }
                     return [=, &object, from = object.AnchoredPosition()](float progress) {
                         const auto jolt = static_cast<size_t>(progress * static_cast<float>(jolts.size()));
                         const Vector2 offset = jolt < jolts.size() ? jolts[jolt] * (1 - progress) : Vector2{};
                         object.SetAnchoredPosition({from.x + std::round(offset.x), from.y + std::round(offset.y)});
                     };
                 })
        .Ease(Easing::Linear);
}

Tween Spiral(SceneObject& object, float radius, float turns, float seconds) {
    return Tween(object, seconds,
                 [=, &object] {
                     return [=, &object, from = object.AnchoredPosition()](float progress) {
                         const float distance = progress == 1 ? 0 : radius * std::sin(progress * kPi), angle = progress * turns * 2 * kPi;
                         object.SetAnchoredPosition(from + Vector2{std::cos(angle), std::sin(angle)} * distance);
                     };
                 })
        .Ease(Easing::Linear);
}

}  // namespace sorvane
