#pragma once

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/SceneObject.h"

namespace sorvane {

namespace CustomExtension {

// --- walks ---

// `depth` counts from where the walk began, `index` among the siblings.
using WorkOnSceneObjectHandler = std::function<void(SceneObject& object, int depth, int index)>;

// The object itself, then each child with all below it.
void DepthFirstSearch(SceneObject* node, const WorkOnSceneObjectHandler& handler, int depth = 0, int index = 0);
// All below the object, level by level, without the object itself.
void BreathFirstSearch(SceneObject& root, const WorkOnSceneObjectHandler& handler);

// The first behaviour of this kind of every object below the root, level by level: to play, stop or
// switch whole groups of effects.
template <class T>
std::vector<T*> GetComponentsFromTree(SceneObject& root) {
    std::vector<T*> found;
    BreathFirstSearch(root, [&found](SceneObject& object, int, int) {
        if (T* behaviour = object.Get<T>()) found.push_back(behaviour);
    });
    return found;
}

template <class T>
T& EnsureCompo(SceneObject& object) {
    T* behaviour = object.Get<T>();
    return behaviour ? *behaviour : object.Add<T>();
}

// --- names and paths; hidden objects count ---

// Follows the names down from the node, taking the first child of each name. None when one is missing,
// and for an empty path.
SceneObject* FindDescendant(SceneObject* node, std::span<const std::string_view> path);
inline SceneObject* FindDescendant(SceneObject* node, std::initializer_list<std::string_view> path) {
    return FindDescendant(node, std::span(path.begin(), path.size()));
}
// "Page/Body/Icon": the first name is that of any shown object, the others lead down from it.
SceneObject* FindSceneObject_FullPath(std::string_view path);
// From just below the ancestor to the node; none when it is no ancestor.
std::optional<std::string> RelativePath(const SceneObject& node, const SceneObject& ancestor);
SceneObject* FindAncestor(const SceneObject* node, std::string_view name);
// So many steps up, but not beyond the top.
SceneObject& GetAncestor(SceneObject& node, int depth);

// --- life ---

// Destroys the object after so many seconds of game time. The behaviour keeps the time.
void DestroyDelay(Behaviour& behaviour, SceneObject& object, float time);

}  // namespace CustomExtension

namespace TransformExtensions {

// Shows or hides the object at the end of the path, or the node itself when the path is empty.
void SetActive(SceneObject* node, bool active, std::initializer_list<std::string_view> path = {});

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
