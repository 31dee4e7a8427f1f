#pragma once

#include <functional>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Sprite.h"
#include "engine/Widget.h"

namespace sorvane {

// The look and the course of an effect. Lengths are page units, times seconds, angles degrees.
struct ParticleSettings {
    Ref<sorvane::Sprite> Sprite;
    int Burst = 10;       // at once
    float PerSecond = 0;  // and then, for as long as it plays
    float Length = 0.5f;  // seconds it gives off sprites; below 0: until stopped
    float Life = 1;       // seconds a sprite lasts
    float Speed = 300, SpeedSpread = 100;
    float Direction = 90, Spread = 360;  // degrees
    float Gravity = 0;                   // units a second, each second, downwards
    float Size = 40, EndSize = 0, SizeSpread = 0;
    float Spin = 0;
    sorvane::Color Color{1, 1, 1, 1}, EndColor{1, 1, 1, 0};
    bool Glows = false;   // adds its light to what lies beneath
    bool Trails = false;  // sprites stay behind when the object moves
    bool Plays = false;   // whenever it is shown, without being told
};

// A burst or a stream of small sprites from somewhere in its rectangle: sparks, smoke, rings, a rising
// glow. It ends by itself.
class Particles : public Widget {
public:
    explicit Particles(const ParticleSettings& settings = {}) : Widget(false), settings_(settings) {}

    const ParticleSettings& Settings() const { return settings_; }
    void SetSettings(const ParticleSettings& settings) { settings_ = settings; }
    // From the beginning, with all particles on objects below.
    void Play();
    // No new sprites; those in the air finish.
    void Stop();
    bool IsPlaying() const;
    // For a force from outside, which changes how fast each sprite flies. Both as seen from the object's pivot.
    void EachSpark(const std::function<void(Vector2 position, Vector2& velocity)>& change);

    void OnAnimate(float seconds) override;
    void OnShown() override;
    void OnHidden() override;
    void Paint(Painter& painter) const override;
    std::unique_ptr<Behaviour> Copy() const override;

private:
    void Add();
    void StayBehind();

    struct Spark {
        Vector2 Position, Velocity;
        float Age, Size, Angle;  // the size beyond that of the others
    };

    ParticleSettings settings_;
    std::vector<Spark> sparks_;
    float age_ = 0, owed_ = 0;
    bool playing_ = false;
    Transform lastPlace_;
};

}  // namespace sorvane
