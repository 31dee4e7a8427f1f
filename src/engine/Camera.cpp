/*
 * Projects the objects below a world's root onto the page by perspective and sorts them for
 * drawing. PlaceOf finds where an object stands, PlaneOf how the plane at that place appears,
 * ToScreen joins this with the object's own transforms, and ToPicture leads on into the rectangle
 * that shows the target. Cameras enter a shared list when created, where the handles of destroyed
 * ones stay empty until WithWorlds sweeps them out.
 */
#include "engine/Camera.h"

#include <algorithm>
#include <cmath>

#include "engine/CopiedObjects.h"
#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/SceneObject.h"
#include "engine/SceneObjectExtensions.h"
#include "engine/Screen.h"

namespace sorvane {

namespace {

// Keeps the divisor of the projection above 0, and is the distance up to which Objects leaves
// things out.
constexpr float kNearest = 0.1f;
// Half the height over the tangent of half the angle: 0.5 / tan 30° = 0.8660254.
constexpr float kReach = 0.8660254f;  // of the picture's height, for a view 60 degrees high

std::vector<Ref<Camera>> cameras;

Vector3 Cross(Vector3 a, Vector3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }

Vector3 Normal(Vector3 v) {
    const float length = Length(v);
    // A vector without a usable direction becomes zero, which LookAt and Right test for.
    return length < 1e-5f ? Vector3{} : v * (1 / length);
}

// What stands in a world by itself, in the order of the tree.
void Collect(const SceneObject& group, std::vector<SceneObject*>& found) {
    // A hidden object is left out with all below it. A childless object without behaviours is
    // still collected.
    for (SceneObject* object : group.Children()) {
        if (!object->Shown() || object->Name() == "Ground") continue;
        if (object->Behaviours().empty() && object->ChildCount() > 0)
            Collect(*object, found);
        else
            found.push_back(object);
    }
}

// Page units for a world unit at distance 1.
float Magnification() { return TheEngine().Screen.Size().y * kReach; }

}  // namespace

void Camera::OnCreated() { cameras.emplace_back(this); }

void Camera::SetWorld(SceneObject* world) {
    world_ = world;
    // Its objects are touched in the picture and not where they would stand on the page.
    if (world) CustomExtension::EnsureCompo<FadeGroup>(*world).SetBlocksTouches(false);
    Changed();
}

void Camera::SetTarget(Ref<RenderTexture> target) {
    target_ = std::move(target);
    Changed();
}

void Camera::SetEnabled(bool enabled) {
    enabled_ = enabled;
    Changed();
}

void Camera::SetPosition(Vector3 position) {
    if (position == position_) return;
    position_ = position;
    if (enabled_) Changed();
}

void Camera::LookAt(Vector3 point) {
    const Vector3 forward = Normal(point - position_);
    // A point at the camera's own position gives no direction, so the old one stays.
    if (forward == Vector3{} || forward == forward_) return;
    forward_ = forward;
    if (enabled_) Changed();
}

// Straight down or up, the right hand side stays that of the world.
Vector3 Camera::Right() const {
    // The order of the factors sets the side: up (0, 1, 0) cross forward (0, 0, 1) is (1, 0, 0).
    const Vector3 right = Normal(Cross({0, 1, 0}, forward_));
    return right == Vector3{} ? Vector3{1, 0, 0} : right;
}

Vector3 Camera::WorldToScreenPoint(Vector3 point) const {
    if (!world_) return point;
    const Vector3 way = point - position_, right = Right();
    // On a page 1000 high, a point at distance 2 has scale 866 / 2 = 433, so one unit to the right
    // is 433 page units from the centre. The z returned is the distance before the limit, negative
    // behind the camera.
    const float distance = Dot(way, forward_), scale = Magnification() / std::max(distance, kNearest);
    const Vector2 size = TheEngine().Screen.Size();
    return {size.x / 2 + Dot(way, right) * scale, size.y / 2 + Dot(way, Cross(forward_, right)) * scale, distance};
}

std::vector<Camera*> Camera::WithWorlds() {
    std::erase_if(cameras, [](const Ref<Camera>& camera) { return !camera; });
    std::vector<Camera*> found;
    for (const Ref<Camera>& camera : cameras)
        if (camera->world_) found.push_back(camera);
    return found;
}

Camera* Camera::ThatDraws(const Sprite* texture) {
    // Without the test of texture, a null sprite would match a camera that has no target.
    for (const Ref<Camera>& camera : cameras)
        if (camera && camera->world_ && camera->enabled_ && texture && camera->target_.Get() == texture) return camera;
    return nullptr;
}

std::vector<SceneObject*> Camera::Objects() const {
    std::vector<std::pair<float, SceneObject*>> found;
    std::vector<SceneObject*> all;
    if (world_) Collect(*world_, all);
    for (SceneObject* object : all) {
        const float distance = Dot(PlaceOf(*object) - position_, forward_);
        // Negated, the farthest sorts first: distances 2, 5, 5 give 5, 5, 2, and the stable sort
        // leaves equal ones in the order of the tree.
        if (distance > kNearest) found.emplace_back(-distance, object);
    }
    std::stable_sort(found.begin(), found.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    std::vector<SceneObject*> objects;
    for (const auto& [distance, object] : found) objects.push_back(object);
    return objects;
}

// From points of the object to those below the world's root, across and up.
Transform Camera::ToWorld(const SceneObject& object) const {
    Transform way = object.ToParent();
    // Stops below the root, whose own transform does not count. Each parent is multiplied on the
    // left, so the innermost transform applies first.
    for (const SceneObject* above = object.Parent(); above && above != world_; above = above->Parent()) way = above->ToParent() * way;
    return way;
}

Vector3 Camera::PlaceOf(const SceneObject& object) const {
    const Vector2 place = ToWorld(object)({0, 0});
    return {place.x, place.y, object.WorldPosition().z - world_->WorldPosition().z};
}

Transform Camera::PlaneOf(const SceneObject& object) const {
    const Vector3 place = PlaceOf(object), seen = WorldToScreenPoint(place);
    const float scale = Magnification() / std::max(seen.z, kNearest);
    // Scales around the place, so that it lands where it is seen: with scale 433, x = 1 and seen.x
    // = 933, the shift is 500, and 1 * 433 + 500 = 933.
    const Transform plane{scale, 0, 0, scale, seen.x - place.x * scale, seen.y - place.y * scale};
    return object.Parent() == world_ ? plane : plane * ToWorld(*object.Parent());
}

Transform Camera::ToScreen(const SceneObject& object) const {
    if (!world_) return object.ToPage();
    // The highest with a behaviour is the one that stands in the world.
    const SceneObject* standing = &object;
    // Everything below that object shares its one distance and scale, however deep it lies.
    for (const SceneObject* above = object.Parent(); above && above != world_; above = above->Parent())
        if (!above->Behaviours().empty()) standing = above;
    // Ends in the coordinates of the standing object's parent, which is what PlaneOf takes.
    Transform way = object.ToParent();
    for (const SceneObject* inner = &object; inner != standing; inner = inner->Parent()) way = inner->Parent()->ToParent() * way;
    return PlaneOf(*standing) * way;
}

Vector3 Camera::WorldToScreenPoint(const SceneObject& object) const {
    const Vector2 seen = ToScreen(object)({0, 0});
    return {seen.x, seen.y, world_ ? Dot(PlaceOf(object) - position_, forward_) : object.WorldPosition().z};
}

Transform Camera::ToPicture(const Rect& area) const {
    const Vector2 target = target_->Size(), page = TheEngine().Screen.Size();
    // With a target of 512 by 256, a page 1000 high and an area 400 wide, the camera sees a page
    // 2000 wide, so across is 400 / 2000 = 0.2. Needs a target.
    const float across = area.width * target.y / (target.x * page.y);  // a camera sees a page that is as high as its picture
    return {across, 0, 0, area.height / page.y, area.x + area.width / 2 - page.x / 2 * across, area.y};
}

void Camera::Relink(const CopiedObjects& copied) { copied.Relink(world_); }

}  // namespace sorvane
