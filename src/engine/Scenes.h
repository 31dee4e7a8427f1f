#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Ref.h"
#include "foundation/Enumeration.h"
#include "foundation/OrderedMap.h"

namespace sorvane {

class SceneObject;

SORVANE_ENUM(LoadMode, Single, Additive)

// A scene being loaded or unloaded. A load waits at 0.9 while it may not activate.
struct SceneLoad {
    float Progress = 0;
    bool AllowActivation = true;
    // It is done, but the scene does not stand: it could not be built, or was unloaded before it stood.
    bool Failed = false;

    bool IsDone() const { return Progress >= 1; }
};

// The scenes of the game by name. A loaded scene is one object at the top of the tree, named like it.
class Scenes {
public:
    // Says how a scene's objects are made; usually from a layout.
    void Define(std::string name, std::function<void(SceneObject& scene)> build);

    // The scene stands at the beginning of a later frame: its objects are made, with their created
    // hooks, and a single load has first taken away everything that is not kept. An additive load of a scene
    // that stands already leaves it as it is.
    std::shared_ptr<SceneLoad> Load(const std::string& name, LoadMode mode);
    // Done when its objects are gone; a scene that is not loaded is done at once, and if it was about to be, it
    // will not come.
    std::shared_ptr<SceneLoad> Unload(const std::string& name);
    bool IsLoaded(std::string_view name) const { return Find(name); }
    // The scene's own object, or none.
    SceneObject* Find(std::string_view name) const;

    // Where objects without a parent go: the scene being built, or else the one that single loads left, or else
    // the first that stands.
    SceneObject& Active();
    // The object outlives every change of scene.
    void Keep(SceneObject& object);

private:
    friend class Engine;

    struct Change {
        std::string Name;
        LoadMode Mode;
        std::shared_ptr<SceneLoad> Load;
        bool IsUnload;
    };

    void Step();
    // False when it could not be built.
    bool Activate(const Change& change);
    SceneObject& Kept();

    OrderedMap<std::string, std::function<void(SceneObject&)>> builders_;
    std::vector<Change> changes_;
    std::vector<Ref<SceneObject>> loaded_;  // the main one first
    Ref<SceneObject> built_, kept_;
};

}  // namespace sorvane
