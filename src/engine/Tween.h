#pragma once

#include <functional>
#include <vector>

#include "engine/Easing.h"
#include "engine/Ref.h"
#include "foundation/Color.h"
#include "foundation/Vector.h"

namespace sorvane {

class FadeGroup;
class SceneObject;
class Widget;

// One change over time, from what is there when its turn comes to a new value. It runs in a
// sequence, or alone: StartTween(FadeTo(panel, 1, 0.2f)). Of two that change the same value of the same
// target, the one started later decides; the other only keeps its time and reports.
class Tween {
public:
    // Called every frame with the eased progress, the last time with exactly 1.
    using Step = std::function<void(float progress)>;

    // For changes that have no word of their own below. `begin` runs when the tween's turn comes.
    Tween(Tracked& target, float seconds, std::function<Step()> begin);

    Tween& Delay(float seconds);
    // Without it: QuadOut.
    Tween& Ease(Easing easing);

    // What it changes, by bits. Without it others may change the same.
    enum Value { None = 0, Alpha = 1, Color = 2 | Alpha, Place = 4, Scale = 8, Rotation = 16, Jolt = 32, Swell = 64 };
    Tween& Changes(Value value);
    // Stopped or taken over on its way, it jumps to its end.
    Tween& AlwaysEnds();

private:
    friend class Sequence;
    friend class TweenList;

    Ref<Tracked> target_;
    float seconds_, delay_ = 0;
    Easing easing_ = Easing::QuadOut;
    Value value_ = None;
    bool alwaysEnds_ = false;
    std::function<Step()> begin_;
};

Tween FadeTo(Widget& widget, float alpha, float seconds);
Tween FadeTo(FadeGroup& group, float alpha, float seconds);
Tween ColorTo(Widget& widget, const Color& color, float seconds);
Tween MoveTo(SceneObject& object, Vector3 localPosition, float seconds);
Tween MoveAnchoredTo(SceneObject& object, Vector2 anchoredPosition, float seconds);
Tween ScaleTo(SceneObject& object, float scale, float seconds);
// By so many degrees, counter-clockwise, also beyond a full turn.
Tween Turn(SceneObject& object, float degrees, float seconds);

// Colours at points of time 0..1, in order.
struct Gradient {
    struct Key {
        float Time;
        sorvane::Color Color;
    };
    std::vector<Key> Keys;

    Color At(float time) const;
};
Tween ColorAlong(Widget& widget, Gradient gradient, float seconds);

// These add to where the object belongs and how large it is, and leave that as it is. Vibrations are counted per second.
// The scale jumps by `amount` and swings back; elasticity 0..1 says how far beyond.
Tween PunchScale(SceneObject& object, float amount, float seconds, int vibrations = 10, float elasticity = 1);
// The object trembles by up to `strength` units, fading away.
Tween Shake(SceneObject& object, float strength, float seconds, int vibrations = 10);
// Out to the radius and back, on so many turns.
Tween Spiral(SceneObject& object, float radius, float turns, float seconds);

}  // namespace sorvane
