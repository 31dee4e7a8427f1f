/*
 * Keeps a queue of scene changes and carries them out in Step. A load needs at least two steps:
 * the first raises it to 0.9, a later one builds the scene if activation is allowed. An unload
 * needs one. Callers follow their request through the shared SceneLoad, which is also finished
 * when the change fails or is dropped.
 */
#include "engine/Scenes.h"

#include <algorithm>
#include <stdexcept>

#include "engine/Engine.h"
#include "engine/RunStep.h"
#include "engine/SceneObject.h"

namespace sorvane {

namespace {

// Anchors at the page's corners and no size beyond them make the scene as large as the page.
SceneObject& MakeScene(std::string name) {
    SceneObject& scene = SceneObject::Create(std::move(name), TheEngine().Page());
    scene.SetAnchors({0, 0}, {1, 1});
    scene.SetSizeDelta({0, 0});
    return scene;
}

}  // namespace

void Scenes::Define(std::string name, std::function<void(SceneObject&)> build) { builders_[std::move(name)] = std::move(build); }

std::shared_ptr<SceneLoad> Scenes::Load(const std::string& name, LoadMode mode) {
    if (!builders_.contains(name)) throw std::invalid_argument("there is no scene " + name);
    changes_.push_back({name, mode, std::make_shared<SceneLoad>(), false});
    return changes_.back().Load;
}

std::shared_ptr<SceneLoad> Scenes::Unload(const std::string& name) {
    auto load = std::make_shared<SceneLoad>();
    if (IsLoaded(name)) {
        changes_.push_back({name, LoadMode::Additive, load, true});
        return load;
    }
    load->Progress = 1;
    // Dropped changes are marked as done too, so that nobody waits for them forever.
    std::erase_if(changes_, [&name](const Change& change) {
        if (change.Name != name) return false;
        change.Load->Failed = true;
        change.Load->Progress = 1;
        return true;
    });
    return load;
}

SceneObject* Scenes::Find(std::string_view name) const { return TheEngine().Page().Child(name); }

SceneObject& Scenes::Active() {
    if (built_) return *built_;
    // Destroyed scenes leave empty handles behind; without them the front is the oldest scene that
    // still stands.
    std::erase_if(loaded_, [](const Ref<SceneObject>& scene) { return !scene; });
    return loaded_.empty() ? Kept() : *loaded_.front();
}

SceneObject& Scenes::Kept() {
    if (!kept_) kept_ = MakeScene("Kept");
    return *kept_;
}

void Scenes::Keep(SceneObject& object) { object.SetParent(Kept()); }

// Each load is on its own: one that is held back does not hold back others.
void Scenes::Step() {
    // The queue is taken out first, so requests made while a scene is built wait for the next
    // step.
    std::vector<Change> changes = std::move(changes_);
    changes_.clear();
    for (Change& change : changes) {
        if (change.IsUnload) {
            if (SceneObject* scene = Find(change.Name)) scene->Destroy();
            change.Load->Progress = 1;
        } else if (change.Load->Progress >= 0.9f && change.Load->AllowActivation) {
            change.Load->Failed = !Activate(change);
            change.Load->Progress = 1;
        } else {
            change.Load->Progress = 0.9f;
            changes_.push_back(std::move(change));
        }
    }
}

bool Scenes::Activate(const Change& change) {
    if (change.Mode == LoadMode::Single) {
        for (SceneObject* scene : TheEngine().Page().Children())
            if (scene != kept_) scene->Destroy();
    } else if (IsLoaded(change.Name)) {
        return true;
    }
    bool stands = false;
    SceneObject::BuildTogether([&] {
        SceneObject& scene = MakeScene(change.Name);
        loaded_.emplace_back(scene);
        built_ = scene;
        RunStep("the building", &scene, [&] {
            builders_[change.Name](scene);
            // Reached only when the builder has run to its end.
            stands = true;
        });
        if (!stands) scene.Destroy();
    });
    // Until here, objects made without a parent go into this scene.
    built_ = nullptr;
    return stands;
}

}  // namespace sorvane
