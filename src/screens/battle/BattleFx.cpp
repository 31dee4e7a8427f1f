/*
 * Runs a single effect from its start to its rest. OnCreated finds its look and tints its images
 * and particles, then both PlayBattleFx overloads place the object and end in Begin, which starts
 * the parts and the stepping. OnStep counts t up to the look's Lifetime, frees the effect through
 * EffectEnd and starts a hit effect where this one stopped.
 */
#include "screens/battle/BattleFx.h"

#include "engine/ClipPlayer.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/Particles.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "screens/battle/BattleFxLook.h"
#include "screens/battle/ObjectPool.h"

namespace sorvane {

void BattleFx::OnCreated() {
    look_ = FindBattleFxLook(BattleFxType);
    const UIElement& parts = *Object().Get<UIElement>();
    for (const Ref<Image>& image : parts.Images.All())
        if (image) image->SetColor(look_->Tint);
    for (const Ref<Particles>& sparks : parts.Particles.All()) {
        if (!sparks) continue;
        // The settings are changed in a copy, so they take effect only with SetSettings below.
        ParticleSettings settings = sparks->Settings();
        settings.Color = settings.EndColor = look_->Tint;
        // Sparks keep their tint and fade out by alpha alone.
        settings.EndColor.a = 0;
        sparks->SetSettings(settings);
    }
    SetStepping(false);
}

// The parent comes first, since the anchored position counts from it. With addOffset the given
// offset is ignored.
void BattleFx::PlayBattleFx(SceneObject& parent, bool addOffset, Vector2 offset) {
    Object().SetParent(parent);
    Object().SetAnchoredPosition(addOffset ? RandomOffset() : offset);
    Begin(look_->BaseScale);
}

void BattleFx::PlayBattleFx(Vector3 position, bool addOffset) {
    const Vector2 offset = addOffset ? RandomOffset() : Vector2{};
    Object().SetWorldPosition({position.x + offset.x, position.y + offset.y, position.z});
    // A BaseScale of 1.5 with a ScaleRandom of 0.2 would give 1.2 to 1.8.
    Begin(look_->BaseScale * (1 + TheEngine().Random.Next(-look_->ScaleRandom, look_->ScaleRandom)));
}

void BattleFx::PlayerAvatarFx(SceneObject& target) { PlayBattleFx(target, true); }

Vector2 BattleFx::RandomOffset() const {
    UnseededRandom& random = TheEngine().Random;
    const float x = random.Next(-look_->Random, look_->Random);
    return {x, random.Next(-look_->Random, look_->Random)};
}

void BattleFx::Begin(float scale) {
    t = 0;
    Object().SetScale(scale);
    Object().SetShown(true);
    const UIElement& parts = *Object().Get<UIElement>();
    for (const Ref<ClipPlayer>& animation : parts.Animations.All())
        if (animation) animation->Play();
    for (const Ref<Particles>& sparks : parts.Particles.All())
        if (sparks) sparks->Play();
    SetStepping(true);
}

void BattleFx::OnStep(float seconds) {
    t += seconds;
    if (look_->Speed > 0) {
        const Vector2 place = Object().AnchoredPosition();
        Object().SetAnchoredPosition({place.x, place.y + look_->Speed * seconds});
    }
    if (t < look_->Lifetime) return;
    // Read before EffectEnd, which puts the object under the pool.
    const Vector3 end = Object().WorldPosition();
    EffectEnd();
    // No random offset here: the hit belongs exactly where the flight ended.
    if (BattleFx* hit = battle::ObjectPool::GetBattleFx(look_->Hit)) hit->PlayBattleFx(end, false);
}

void BattleFx::EffectEnd() {
    IsInUse = false;
    t = 0;
    SetStepping(false);
    Object().SetShown(false);
    // Without a pool it stays under its last parent, hidden.
    if (battle::ObjectPool::Instance) Object().SetParent(battle::ObjectPool::Instance->Object());
}

}  // namespace sorvane
