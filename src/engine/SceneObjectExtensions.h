#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/SceneObject.h"

namespace sorvane {

class Widget;

namespace CustomExtension {

// --- walks ---

// `depth` counts from where the walk began, `index` among the siblings.
using WorkOnSceneObjectHandler = std::function<void(SceneObject& object, int depth, int index)>;

// The object itself, then each child with all below it.
void DepthFirstSearch(SceneObject* node, const WorkOnSceneObjectHandler& handler, int depth = 0, int index = 0);
// All below the object, level by level, without the object itself.
void BreathFirstSearch(SceneObject& root, const WorkOnSceneObjectHandler& handler);

// The first behaviour of this kind of every object below the root, level by level.
template <class T>
std::vector<T*> GetComponentsFromTree(SceneObject& root) {
    std::vector<T*> found;
    BreathFirstSearch(root, [&found](SceneObject& object, int, int) {
        if (T* behaviour = object.Get<T>()) found.push_back(behaviour);
    });
    return found;
}
// The last of them, or none.
template <class T>
T* GetComponentFromTree(SceneObject& root) {
    const std::vector<T*> found = GetComponentsFromTree<T>(root);
    return found.empty() ? nullptr : found.back();
}

// --- whole groups below an object ---

// Whether fingers land on its widgets, and whether these are drawn.
void SetDescendantCollider(SceneObject& root, bool enable);
void SetDescendantRenderer(SceneObject& root, bool enable);
// The widget that takes touches and lies nearest to the viewer, or none.
Widget* GetFrontMostCollider(SceneObject& root);
void PlayDescendantParticle(SceneObject& root);
void PauseDescendantParticle(SceneObject& root);
void PlayDescendantAnimation(SceneObject& root);
void StopDescendantAnimation(SceneObject& root);
void PauseDescendantAnimation(SceneObject& root);
void ResumeDescendantAnimation(SceneObject& root);

// --- behaviours of one object ---

template <class T>
T& EnsureCompo(SceneObject& object) {
    T* behaviour = object.Get<T>();
    return behaviour ? *behaviour : object.Add<T>();
}
// False when there was none.
template <class T>
bool KillCompo(SceneObject& object) {
    T* behaviour = object.Get<T>();
    if (behaviour) object.Remove(*behaviour);
    return behaviour;
}
// All of this kind, in their order.
template <class T>
std::vector<T*> GetInterfaceComponents(const SceneObject& object) {
    std::vector<T*> found;
    for (const auto& behaviour : object.Behaviours())
        if (T* match = dynamic_cast<T*>(behaviour.get())) found.push_back(match);
    return found;
}
// The last of them, or none.
template <class T>
T* GetInterfaceComponent(const SceneObject& object) {
    const std::vector<T*> found = GetInterfaceComponents<T>(object);
    return found.empty() ? nullptr : found.back();
}

// --- names and paths such as "Body/Icon"; hidden objects count ---

// None also for no node and for an empty path.
inline SceneObject* FindDescendant(SceneObject* node, std::string_view path) { return node && !path.empty() ? node->Child(path) : nullptr; }
// The first name is that of any shown object, and at least one more leads down from it.
SceneObject* FindSceneObject_FullPath(std::string_view path);
// From just below the ancestor to the node; none when it is no ancestor.
std::optional<std::string> RelativePath(const SceneObject& node, const SceneObject& ancestor);
// Whether it is that object, or lies anywhere below it.
bool IsWithin(const SceneObject* object, const SceneObject& above);
SceneObject* FindAncestor(const SceneObject* node, std::string_view name);
// So many steps up, but not beyond the top.
SceneObject& GetAncestor(SceneObject& node, int depth);
// The parent first, the top last.
std::vector<SceneObject*> GetAncestors(const SceneObject& node);

// --- places ---

// One coordinate of the place on the page, or of that in the parent.
void Set_X(SceneObject& object, float value);
void Set_Y(SceneObject& object, float value);
void Set_Z(SceneObject& object, float value);
void SetLocal_X(SceneObject& object, float value);
void SetLocal_Y(SceneObject& object, float value);
void SetLocal_Z(SceneObject& object, float value);
void Shift_X(SceneObject& object, float offset);
void Shift_Y(SceneObject& object, float offset);
void Shift_Z(SceneObject& object, float offset);
void ShiftLocal_X(SceneObject& object, float offset);
void ShiftLocal_Y(SceneObject& object, float offset);
void ShiftLocal_Z(SceneObject& object, float offset);
// Gives the object this scale on the page. False when a parent of no size makes that impossible.
bool SetLossyScale(SceneObject& object, Vector2 scale);
// A copy in the active scene, without rotation, where the original stands or at another place.
SceneObject& Instantiate(const SceneObject& original);
SceneObject& Instantiate(const SceneObject& original, Vector3 position);

// --- life ---

// Destroys the object after so many seconds of game time. The behaviour keeps the time.
void DestroyDelay(Behaviour& behaviour, SceneObject& object, float time);

}  // namespace CustomExtension

// These take the object at the end of the path, or the node itself when the path is empty.
namespace TransformExtensions {

void SetActive(SceneObject* node, bool active, std::string_view path = {});

template <class T>
T* FindComponent(SceneObject* node, std::string_view path = {}) {
    if (!path.empty()) node = CustomExtension::FindDescendant(node, path);
    return node ? node->Get<T>() : nullptr;
}

}  // namespace TransformExtensions

// Destroys its own object some time after it was first shown; 0 means never.
class SelfDestruct : public Behaviour {
public:
    explicit SelfDestruct(float seconds = 4) : seconds_(seconds) {}

    void OnFirstFrame() override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<SelfDestruct>(*this); }

private:
    float seconds_;
};

}  // namespace sorvane
