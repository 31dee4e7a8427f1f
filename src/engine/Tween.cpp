/*
 * Builds the ready-made tweens that fade, colour, move, scale, turn and shake a target. Each hands
 * Tween a function that runs when its turn comes, reads or draws what it starts from, and returns
 * the step that sets the target for a given progress. To makes the plain changes from one value to
 * another, Coloring those that may meet a fade on the same widget. A new tween needs the right
 * value in Changes, or others may write the same thing beside it.
 */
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
template <class Target, class Get, class Set, class T>
Tween To(Tween::Value what, Target& target, Get get, Set set, T to, float seconds) {
    return Tween(target, seconds,
                 [&target, get, set, to] {
                     // The start is read only now, so a tween that waited its turn begins where
                     // the target is by then. At 1 it sets `to` itself, which leaves no rounding
                     // error.
                     return [&target, set, from = T(get(target)), to](float progress) {
                         set(target, progress == 1 ? to : Between(from, to, progress));
                     };
                 })
        .Changes(what);
}

// Leaves the opacity alone as soon as a fade has changed it.
Tween Coloring(Widget& widget, float seconds, std::function<std::function<Color(float progress)>()> begin) {
    return Tween(widget, seconds,
                 [&widget, begin = std::move(begin)] {
                     // Remembers the opacity it set last. If that was 1 and the widget now has
                     // 0.4, something else fades it: `fades` turns true for good, and from then on
                     // only red, green and blue come from this tween.
                     return [&widget, at = begin(), alpha = widget.Color().a, fades = false](float progress) mutable {
                         Color color = at(progress);
                         fades |= widget.Color().a != alpha;
                         if (fades) color.a = widget.Color().a;
                         widget.SetColor(color);
                         alpha = color.a;
                     };
                 })
        .Changes(Tween::Color);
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

Tween& Tween::Changes(Value value) {
    value_ = value;
    return *this;
}

Tween& Tween::AlwaysEnds() {
    alwaysEnds_ = true;
    return *this;
}

Tween FadeTo(Widget& widget, float alpha, float seconds) {
    return To(
        Tween::Alpha, widget, [](Widget& w) { return w.Color().a; }, [](Widget& w, float a) { w.SetAlpha(a); }, alpha, seconds);
}

Tween FadeTo(FadeGroup& group, float alpha, float seconds) {
    return To(
        Tween::Alpha, group, [](FadeGroup& g) { return g.Alpha(); }, [](FadeGroup& g, float a) { g.SetAlpha(a); }, alpha, seconds);
}

Tween ColorTo(Widget& widget, const Color& color, float seconds) {
    return Coloring(widget, seconds, [&widget, color] {
        return [from = widget.Color(), color](float progress) { return progress == 1 ? color : Between(from, color, progress); };
    });
}

Tween MoveTo(SceneObject& object, Vector3 localPosition, float seconds) {
    return To(
        Tween::Place, object, [](SceneObject& o) { return o.LocalPosition(); }, [](SceneObject& o, Vector3 p) { o.SetLocalPosition(p); },
        localPosition, seconds);
}

Tween MoveAnchoredTo(SceneObject& object, Vector2 anchoredPosition, float seconds) {
    return To(
        Tween::Place, object, [](SceneObject& o) { return o.AnchoredPosition(); },
        [](SceneObject& o, Vector2 p) { o.SetAnchoredPosition(p); }, anchoredPosition, seconds);
}

Tween ScaleTo(SceneObject& object, float scale, float seconds) {
    return To(
        Tween::Scale, object, [](SceneObject& o) { return o.Scale(); }, [](SceneObject& o, Vector2 s) { o.SetScale(s); },
        Vector2{scale, scale}, seconds);
}

Tween Turn(SceneObject& object, float degrees, float seconds) {
    return Tween(object, seconds,
                 [&object, degrees] {
                     // Adds to the starting angle instead of aiming at a final one: from 30 by 720
                     // degrees it passes 390 at half progress and ends at 750.
                     return [&object, from = object.Rotation(), degrees](float progress) { object.SetRotation(from + degrees * progress); };
                 })
        .Changes(Tween::Rotation)
        .AlwaysEnds();
}

Color Gradient::At(float time) const {
    if (Keys.empty()) return {1, 1, 1, 1};
    // The first key later than `time`; the one before it is at or before `time`, so the divisor
    // below is above zero even if keys share a time. With keys at 0.2 and 0.6, time 0.3 gives a
    // quarter of the way. Outside the keys the nearest colour holds.
    auto next = std::find_if(Keys.begin(), Keys.end(), [time](const Key& key) { return key.Time > time; });
    if (next == Keys.begin()) return next->Color;
    const Key& before = *(next - 1);
    if (next == Keys.end()) return before.Color;
    return Between(before.Color, next->Color, (time - before.Time) / (next->Time - before.Time));
}

Tween ColorAlong(Widget& widget, Gradient gradient, float seconds) {
    return Coloring(widget, seconds,
                    [gradient = std::move(gradient)] { return [gradient](float progress) { return gradient.At(progress); }; });
}

Tween PunchScale(SceneObject& object, float amount, float seconds, int vibrations, float elasticity) {
    return Tween(object, seconds,
                 [=, &object] {
                     // Whole half-waves, so that the last one ends where the first began.
                     const float waves = std::max(1.0f, std::round(static_cast<float>(vibrations) * seconds));
                     return [=, &object](float progress) {
                         // With 5 half-waves the first peak comes at progress 0.1 with 0.9 of the
                         // amount. The second, at 0.3, points the other way: -0.7, or -0.35 with
                         // an elasticity of 0.5.
                         float swing = std::sin(progress * waves * kPi) * (1 - progress);
                         if (swing < 0) swing *= elasticity;
                         object.SetSwell(progress == 1 ? 0 : amount * swing);
                     };
                 })
        .Changes(Tween::Swell)
        .AlwaysEnds()
        .Ease(Easing::Linear);
}

Tween Shake(SceneObject& object, float strength, float seconds, int vibrations) {
    return Tween(object, seconds,
                 [=, &object] {
                     // Directions are drawn once at the start, so each jolt holds still for its
                     // share of the time. There is at least one, however short the tween.
                     std::vector<Vector2> jolts;
                     for (int left = std::max(1, static_cast<int>(static_cast<float>(vibrations) * seconds)); left > 0; --left) {
                         const float angle = TheEngine().Random.Next(0.0f, 2 * kPi);
                         jolts.push_back({std::cos(angle) * strength, std::sin(angle) * strength});
                     }
                     return [=, &object](float progress) {
                         // Of 5 jolts, progress 0.5 picks number 2 at half strength. Progress 1
                         // gives index 5, past the end, and so the zero offset that brings the
                         // object back.
                         const auto jolt = static_cast<size_t>(progress * static_cast<float>(jolts.size()));
                         const Vector2 offset = jolt < jolts.size() ? jolts[jolt] * (1 - progress) : Vector2{};
                         object.SetJolt({std::round(offset.x), std::round(offset.y)});
                     };
                 })
        .Changes(Tween::Jolt)
        .AlwaysEnds()
        .Ease(Easing::Linear);
}

Tween Spiral(SceneObject& object, float radius, float turns, float seconds) {
    return Tween(object, seconds,
                 [=, &object] {
                     return [=, &object](float progress) {
                         // The distance is 0 at the start, the full radius halfway, and 0 again at
                         // the end, where the sine of a rounded pi would leave a tiny rest.
                         const float distance = progress == 1 ? 0 : radius * std::sin(progress * kPi), angle = progress * turns * 2 * kPi;
                         object.SetJolt(Vector2{std::cos(angle), std::sin(angle)} * distance);
                     };
                 })
        .Changes(Tween::Jolt)
        .AlwaysEnds()
        .Ease(Easing::Linear);
}

}  // namespace sorvane
