#pragma once

#include <vector>

#include "engine/Behaviour.h"
#include "engine/Geometry.h"
#include "engine/Sprite.h"

namespace sorvane {

// A picture that is drawn anew while the game runs, for a raw image to show.
class RenderTexture : public Sprite {
public:
    using Sprite::Sprite;
};

// Looks at the page, or into a small world of its own. In a world the objects below its root stand
// at their 3D positions (x right, y up, z forward) and face the viewer, smaller with distance; an
// image named "Ground" lies flat. An object without behaviours only holds others together: what is in it
// stands by itself. The world is drawn into the target, and taps on the raw image that shows the target
// reach the world's objects.
class Camera : public Behaviour {
public:
    // None: the camera looks at the page, where screen points and world points are the same.
    void SetWorld(SceneObject* world);
    SceneObject* World() const { return world_; }
    void SetTarget(Ref<RenderTexture> target);
    const Ref<RenderTexture>& Target() const { return target_; }
    bool Enabled() const { return enabled_; }
    void SetEnabled(bool enabled);

    Vector3 Position() const { return position_; }
    void SetPosition(Vector3 position);
    void LookAt(Vector3 point);
    Vector3 Forward() const { return forward_; }
    Vector3 Right() const;

    // Screen points are page points, as if the target lay over the page, centred and as high; z is the distance.
    // World points are those below the world's root; for where an object appears, hand over the object.
    Vector3 WorldToScreenPoint(Vector3 point) const;
    Vector3 WorldToScreenPoint(const SceneObject& object) const;

    // For painter and taps: the cameras that look into worlds of their own,
    static std::vector<Camera*> WithWorlds();
    // the one whose picture a sprite is, or none,
    static Camera* ThatDraws(const Sprite* texture);
    // the objects in its sight, the farthest first, and how the plane that one stands in appears,
    std::vector<SceneObject*> Objects() const;
    Transform PlaneOf(const SceneObject& object) const;
    // from points of any object in the world to screen points,
    Transform ToScreen(const SceneObject& object) const;
    // and from there to points of a rectangle that shows the picture.
    Transform ToPicture(const Rect& area) const;

    void OnCreated() override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<Camera>(*this); }
    void Relink(const CopiedObjects& copied) override;

private:
    Transform ToWorld(const SceneObject& object) const;
    Vector3 PlaceOf(const SceneObject& object) const;

    Ref<SceneObject> world_;
    Ref<RenderTexture> target_;
    Vector3 position_, forward_{0, 0, 1};
    bool enabled_ = true;
};

}  // namespace sorvane
