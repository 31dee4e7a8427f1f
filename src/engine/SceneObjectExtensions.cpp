#include "engine/SceneObjectExtensions.h"

#include "engine/Engine.h"

namespace sorvane {

namespace CustomExtension {

void DepthFirstSearch(SceneObject* node, const WorkOnSceneObjectHandler& handler, int depth, int index) {
    if (!node) return;
    handler(*node, depth, index);
    int childIndex = 0;
    for (SceneObject* child : node->Children()) DepthFirstSearch(child, handler, depth + 1, childIndex++);
}

void BreathFirstSearch(SceneObject& root, const WorkOnSceneObjectHandler& handler) {
    std::vector<SceneObject*> level{&root};
    for (int depth = 1; !level.empty(); ++depth) {
        std::vector<SceneObject*> next;
        for (SceneObject* node : level) {
            int index = 0;
            for (SceneObject* child : node->Children()) {
                next.push_back(child);
                handler(*child, depth, index++);
            }
        }
        level = std::move(next);
    }
}

SceneObject* FindDescendant(SceneObject* node, std::span<const std::string_view> path) {
    if (path.empty()) return nullptr;
    for (std::string_view name : path)
        if (node) node = node->Child(name);
    return node;
}

SceneObject* FindSceneObject_FullPath(std::string_view path) {
    std::vector<std::string_view> names;
    for (size_t end = 0; end != path.npos; path.remove_prefix(end == path.npos ? path.size() : end + 1)) {
        end = path.find('/');
        names.push_back(path.substr(0, end));
    }
    SceneObject* start = nullptr;
    BreathFirstSearch(TheEngine().Page(), [&](SceneObject& object, int, int) {
        if (!start && object.ShownInTree() && object.Name() == names.front()) start = &object;
    });
    return FindDescendant(start, std::span(names).subspan(1));
}

std::optional<std::string> RelativePath(const SceneObject& node, const SceneObject& ancestor) {
    std::string path;
    for (const SceneObject* object = &node; object; object = object->Parent()) {
        if (object == &ancestor) return path;
        path = path.empty() ? object->Name() : object->Name() + "/" + path;
    }
    return std::nullopt;
}

SceneObject* FindAncestor(const SceneObject* node, std::string_view name) {
    SceneObject* above = node ? node->Parent() : nullptr;
    while (above && above->Name() != name) above = above->Parent();
    return above;
}

SceneObject& GetAncestor(SceneObject& node, int depth) {
    SceneObject* above = &node;
    for (; depth != 0 && above->Parent(); --depth) above = above->Parent();
    return *above;
}

namespace {

Task DestroyDelay_Co(Ref<SceneObject> object, float time) {
    co_await Seconds(time);
    if (object) object->Destroy();
}

}  // namespace

void DestroyDelay(Behaviour& behaviour, SceneObject& object, float time) { behaviour.StartTask(DestroyDelay_Co(object, time)); }

}  // namespace CustomExtension

void TransformExtensions::SetActive(SceneObject* node, bool active, std::initializer_list<std::string_view> path) {
    if (path.size() > 0) node = CustomExtension::FindDescendant(node, path);
    if (node) node->SetShown(active);
}

void SelfDestruct::OnFirstFrame() {
    if (seconds_ != 0) CustomExtension::DestroyDelay(*this, Object(), seconds_);
}

}  // namespace sorvane
