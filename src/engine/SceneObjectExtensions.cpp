/*
 * Walks, searches and changes the scene tree through the public methods of SceneObject. The group
 * functions gather one behaviour per object with GetComponentsFromTree, which runs on
 * BreathFirstSearch, and then work through that list, so behaviours of the root itself are left
 * out. Searches upwards follow Parent until it is null. A delayed destruction holds a Ref instead
 * of a pointer, since the object may be gone when its time comes.
 */
#include "engine/SceneObjectExtensions.h"

#include <cmath>

#include "engine/ClipPlayer.h"
#include "engine/Engine.h"
#include "engine/Particles.h"
#include "engine/Scenes.h"

namespace sorvane {

namespace CustomExtension {

// The handler runs before the children are read, so children it adds to the node are walked too,
// and the node must outlive the call. From the default start the depths are 0 for the node, 1 for
// its children and 2 for theirs.
void DepthFirstSearch(SceneObject* node, const WorkOnSceneObjectHandler& handler, int depth, int index) {
    if (!node) return;
    handler(*node, depth, index);
    int childIndex = 0;
    for (SceneObject* child : node->Children()) DepthFirstSearch(child, handler, depth + 1, childIndex++);
}

// The root only seeds the first level and is not handed on. With children A and B, and C below A,
// the handler gets A (1, 0), B (1, 1), then C (2, 0) as depth and index.
void BreathFirstSearch(SceneObject& root, const WorkOnSceneObjectHandler& handler) {
    std::vector<SceneObject*> level{&root};
    for (int depth = 1; !level.empty(); ++depth) {
        std::vector<SceneObject*> next;
        for (SceneObject* node : level) {
            int index = 0;
            for (SceneObject* child : node->Children()) {
                // Noted for the next round before the handler sees it, so a handler must leave the
                // objects it gets alive.
                next.push_back(child);
                handler(*child, depth, index++);
            }
        }
        level = std::move(next);
    }
}

void SetDescendantCollider(SceneObject& root, bool enable) {
    for (Widget* widget : GetComponentsFromTree<Widget>(root)) widget->SetTakesTouches(enable);
}

void SetDescendantRenderer(SceneObject& root, bool enable) {
    for (Widget* widget : GetComponentsFromTree<Widget>(root)) widget->SetDrawn(enable);
}

// A smaller z is nearer. The strict comparison keeps the first one met among equals, and the walk
// goes level by level: for z of 5, 2 and 2 the second widget wins.
Widget* GetFrontMostCollider(SceneObject& root) {
    Widget* front = nullptr;
    for (Widget* widget : GetComponentsFromTree<Widget>(root))
        if (widget->TakesTouches() && (!front || widget->Object().WorldPosition().z < front->Object().WorldPosition().z)) front = widget;
    return front;
}

void PlayDescendantParticle(SceneObject& root) {
    for (Particles* particles : GetComponentsFromTree<Particles>(root)) {
        // Takes back what PauseDescendantParticle did; Play is then called just on those that are
        // not playing.
        particles->SetStepping(true);
        if (!particles->IsPlaying()) particles->Play();
    }
}

void PauseDescendantParticle(SceneObject& root) {
    for (Particles* particles : GetComponentsFromTree<Particles>(root)) particles->SetStepping(false);
}

void PlayDescendantAnimation(SceneObject& root) {
    for (ClipPlayer* player : GetComponentsFromTree<ClipPlayer>(root)) player->Play();
}

void StopDescendantAnimation(SceneObject& root) {
    for (ClipPlayer* player : GetComponentsFromTree<ClipPlayer>(root)) player->Stop();
}

void PauseDescendantAnimation(SceneObject& root) {
    for (ClipPlayer* player : GetComponentsFromTree<ClipPlayer>(root)) player->SetStepping(false);
}

void ResumeDescendantAnimation(SceneObject& root) {
    for (ClipPlayer* player : GetComponentsFromTree<ClipPlayer>(root)) player->SetStepping(true);
}

// "Popup/Body/Icon" starts at the first shown object named "Popup", and "Body/Icon" leads on from
// there. When that fails, other objects of the same name are not tried.
SceneObject* FindSceneObject_FullPath(std::string_view path) {
    const size_t end = path.find('/');
    if (end == path.npos) return nullptr;
    SceneObject* start = nullptr;
    // The walk cannot be ended early, so the check of start keeps later matches from replacing the
    // first.
    BreathFirstSearch(TheEngine().Page(), [&](SceneObject& object, int, int) {
        if (!start && object.ShownInTree() && object.Name() == path.substr(0, end)) start = &object;
    });
    return FindDescendant(start, path.substr(end + 1));
}

// Puts each name in front on the way up: "Icon", then "Body/Icon". A node that is its own ancestor
// gives an empty path, which is different from none.
std::optional<std::string> RelativePath(const SceneObject& node, const SceneObject& ancestor) {
    std::string path;
    for (const SceneObject* object = &node; object; object = object->Parent()) {
        if (object == &ancestor) return path;
        path = path.empty() ? object->Name() : object->Name() + "/" + path;
    }
    return std::nullopt;
}

// The loop stops at the object sought or at null, so the pointer left over is the answer.
bool IsWithin(const SceneObject* object, const SceneObject& above) {
    while (object && object != &above) object = object->Parent();
    return object;
}

SceneObject* FindAncestor(const SceneObject* node, std::string_view name) {
    SceneObject* above = node ? node->Parent() : nullptr;
    while (above && above->Name() != name) above = above->Parent();
    return above;
}

// A negative depth does not meet 0 on the way up, so it leads to the top.
SceneObject& GetAncestor(SceneObject& node, int depth) {
    SceneObject* above = &node;
    for (; depth != 0 && above->Parent(); --depth) above = above->Parent();
    return *above;
}

std::vector<SceneObject*> GetAncestors(const SceneObject& node) {
    std::vector<SceneObject*> ancestors;
    for (SceneObject* above = node.Parent(); above; above = above->Parent()) ancestors.push_back(above);
    return ancestors;
}

namespace {

// The pointer to member picks the coordinate; the other two are written back as they were read.
void SetWorld(SceneObject& object, float Vector3::*axis, float value) {
    Vector3 place = object.WorldPosition();
    place.*axis = value;
    object.SetWorldPosition(place);
}

void SetLocal(SceneObject& object, float Vector3::*axis, float value) {
    Vector3 place = object.LocalPosition();
    place.*axis = value;
    object.SetLocalPosition(place);
}

}  // namespace

void Set_X(SceneObject& object, float value) { SetWorld(object, &Vector3::x, value); }
void Set_Y(SceneObject& object, float value) { SetWorld(object, &Vector3::y, value); }
void Set_Z(SceneObject& object, float value) { SetWorld(object, &Vector3::z, value); }
void SetLocal_X(SceneObject& object, float value) { SetLocal(object, &Vector3::x, value); }
void SetLocal_Y(SceneObject& object, float value) { SetLocal(object, &Vector3::y, value); }
void SetLocal_Z(SceneObject& object, float value) { SetLocal(object, &Vector3::z, value); }
void Shift_X(SceneObject& object, float offset) { Set_X(object, object.WorldPosition().x + offset); }
void Shift_Y(SceneObject& object, float offset) { Set_Y(object, object.WorldPosition().y + offset); }
void Shift_Z(SceneObject& object, float offset) { Set_Z(object, object.WorldPosition().z + offset); }
void ShiftLocal_X(SceneObject& object, float offset) { SetLocal_X(object, object.LocalPosition().x + offset); }
void ShiftLocal_Y(SceneObject& object, float offset) { SetLocal_Y(object, object.LocalPosition().y + offset); }
void ShiftLocal_Z(SceneObject& object, float offset) { SetLocal_Z(object, object.LocalPosition().z + offset); }

// Divides the wanted scale by that of each ancestor: 1 below scales of 2 and 4 becomes 0.125.
bool SetLossyScale(SceneObject& object, Vector2 scale) {
    for (const SceneObject* above : GetAncestors(object)) scale = {scale.x / above->Scale().x, scale.y / above->Scale().y};
    // Dividing by a scale of 0 gives infinity or NaN; the object then keeps the scale it had.
    if (!std::isfinite(scale.x) || !std::isfinite(scale.y)) return false;
    object.SetScale(scale);
    return true;
}

SceneObject& Instantiate(const SceneObject& original) { return Instantiate(original, original.WorldPosition()); }

// The copy may get another parent than the original, so it is placed by its position on the page.
SceneObject& Instantiate(const SceneObject& original, Vector3 position) {
    SceneObject& copy = original.Copy(TheEngine().Scenes.Active());
    copy.SetRotation(0);
    copy.SetWorldPosition(position);
    return copy;
}

void DestroyDelay(Behaviour& behaviour, SceneObject& object, float time) {
    // The Ref is empty if something else destroyed the object first.
    behaviour.RunLater(time, [target = Ref(object)] {
        if (target) target->Destroy();
    });
}

}  // namespace CustomExtension

// A path that leads nowhere makes the node null, and nothing is changed.
void TransformExtensions::SetActive(SceneObject* node, bool active, std::string_view path) {
    if (!path.empty()) node = CustomExtension::FindDescendant(node, path);
    if (node) node->SetShown(active);
}

void SelfDestruct::OnFirstFrame() {
    if (seconds_ != 0) CustomExtension::DestroyDelay(*this, Object(), seconds_);
}

}  // namespace sorvane
