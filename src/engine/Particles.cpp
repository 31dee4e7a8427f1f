/*
 * Throws out sparks, moves them and paints them as small squares. Play only notes what is owed;
 * each OnAnimate ages and moves the living sparks, removes the old and then adds new ones, and
 * Paint turns them all into triangles in one call. Sparks live in the coordinates of their object
 * and outlast Stop, so the behaviour counts as playing until the last is gone.
 */
#include "engine/Particles.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "engine/Easing.h"
#include "engine/Engine.h"
#include "engine/Painter.h"
#include "engine/SceneObject.h"

namespace sorvane {

namespace {

constexpr float kDegree = std::numbers::pi_v<float> / 180;

void PlayBelow(const SceneObject& object) {
    // Does not go below a child that has particles: its own Play does that, and each is started
    // just once.
    for (SceneObject* child : object.Children())
        if (auto* particles = child->Get<Particles>())
            particles->Play();
        else
            PlayBelow(*child);
}

}  // namespace

void Particles::Play() {
    age_ = 0;
    // The burst comes with the next OnAnimate. Sparks of an earlier run live on.
    owed_ = static_cast<float>(settings_.Burst);
    playing_ = true;
    // Without this, the first step of trailing sparks would make up for a move from before the
    // start.
    lastPlace_ = Object().ToPage();
    PlayBelow(Object());
}

void Particles::Stop() { playing_ = false; }

bool Particles::IsPlaying() const { return playing_ || !sparks_.empty(); }

void Particles::EachSpark(const std::function<void(Vector2 position, Vector2& velocity)>& change) {
    for (Spark& spark : sparks_) change(spark.Position, spark.Velocity);
}

void Particles::OnShown() {
    if (settings_.Plays) Play();
}

void Particles::OnHidden() {
    playing_ = false;
    sparks_.clear();
}

void Particles::OnAnimate(float seconds) {
    if (!IsPlaying()) return;
    if (settings_.Trails) StayBehind();
    for (Spark& spark : sparks_) {
        spark.Age += seconds;
        spark.Velocity.y -= settings_.Gravity * seconds;
        spark.Position = spark.Position + spark.Velocity * seconds;
        spark.Angle += settings_.Spin * seconds;
    }
    std::erase_if(sparks_, [this](const Spark& spark) { return spark.Age >= settings_.Life; });

    if (playing_) {
        // Time beyond the end brings no sparks: with a Length of 1 at age 0.9, a step of 0.25
        // counts as 0.1. A negative Length never ends; a Length of 0 gives just the burst.
        const float left = settings_.Length < 0 ? seconds : std::min(seconds, settings_.Length - age_);
        owed_ += settings_.PerSecond * std::max(left, 0.0f);
        age_ += seconds;
        // The fraction is carried over: 30 a second at 60 steps a second add one spark every other
        // step.
        for (; owed_ >= 1; --owed_) Add();
        if (settings_.Length >= 0 && age_ >= settings_.Length) playing_ = false;
    }
    Changed();
}

void Particles::StayBehind() {
    const Transform place = Object().ToPage();
    if (place == lastPlace_) return;
    // From the old place to the page, and from there into the new place: if the object moves 10 to
    // the right, its sparks move 10 to the left within it and stay where they were on the page.
    const Transform back = place.Inverse() * std::exchange(lastPlace_, place);
    for (Spark& spark : sparks_) spark.Position = back(spark.Position);
}

// Somewhere in the rectangle of its object.
void Particles::Add() {
    UnseededRandom& random = TheEngine().Random;
    const Rect area = Object().LocalRect();
    const float x = random.Next(0.0f, 1.0f), y = random.Next(0.0f, 1.0f);
    // Spread is the whole angle, so 40 means up to 20 to either side, while SpeedSpread counts in
    // full both ways.
    const float angle = (settings_.Direction + settings_.Spread * random.Next(-0.5f, 0.5f)) * kDegree;
    const float speed = settings_.Speed + settings_.SpeedSpread * random.Next(-1.0f, 1.0f);
    const float size = settings_.SizeSpread * random.Next(-1.0f, 1.0f);
    const float turn = settings_.Spin != 0 ? random.Next(0.0f, 360.0f) : 0;
    sparks_.push_back(
        {{area.x + area.width * x, area.y + area.height * y}, {std::cos(angle) * speed, std::sin(angle) * speed}, 0, size, turn});
}

void Particles::Paint(Painter& painter) const {
    if (sparks_.empty()) return;
    std::vector<Painter::Corner> corners;
    corners.reserve(sparks_.size() * 6);
    const sorvane::Color tint = Color();
    for (const Spark& spark : sparks_) {
        const float part = spark.Age / settings_.Life;
        const sorvane::Color color = Between(settings_.Color, settings_.EndColor, part) * tint;
        // From the middle to a corner is the side times half the root of 2: a side of 10 reaches
        // 7.07. A spread that would make the size negative leaves nothing.
        const float reach = std::max(0.0f, Between(settings_.Size, settings_.EndSize, part) + spark.Size) * 0.70711f;
        std::array<Painter::Corner, 4> square;
        for (int i = 0; i < 4; ++i) {
            // The corners lie at 135, 45, -45 and -135 degrees, clockwise from the upper left, in
            // step with the places in the texture.
            const float angle = (spark.Angle + 135 - 90 * static_cast<float>(i)) * kDegree;
            square[static_cast<size_t>(i)] = {spark.Position + Vector2{std::cos(angle), std::sin(angle)} * reach,
                                              {i == 0 || i == 3 ? 0.0f : 1.0f, i < 2 ? 0.0f : 1.0f},
                                              color};
        }
        for (const size_t i : {0, 1, 2, 0, 2, 3}) corners.push_back(square[i]);
    }
    painter.SetGlows(settings_.Glows);
    painter.DrawTriangles(settings_.Sprite, corners);
    painter.SetGlows(false);
}

std::unique_ptr<Behaviour> Particles::Copy() const {
    // A copy takes over the settings but none of the sparks, and rests until it is played.
    auto copy = std::make_unique<Particles>(*this);
    copy->sparks_.clear();
    copy->playing_ = false;
    return copy;
}

}  // namespace sorvane
