/*
 * Loads scenes on top of each other and keeps the initializer of each under its scene type.
 * LoadScene only asks for a scene; its initializer later calls OnSceneInitialized, which ends the
 * loading panel and runs the stored action. Unloading lets the initializer release its screens
 * before the engine is asked to drop the scene.
 */
#include "ui/SceneController.h"

#include "engine/Engine.h"
#include "engine/Resources.h"
#include "engine/Scenes.h"
#include "foundation/Log.h"
#include "ui/LoadPanel.h"
#include "ui/SceneInitializer.h"

namespace sorvane {

// Only registers the scene: fill runs later, on a fresh initializer that knows its type, when the
// engine builds the scene.
void SceneController::Define(GameScene scene, std::function<void(SceneInitializer&)> fill) {
    TheEngine().Scenes.Define(Name(scene), [scene, fill](SceneObject& object) { fill(object.Add<SceneInitializer>(scene)); });
}

void SceneController::LoadScene(GameScene scene, Done nextAction) {
    onSceneLoadAction_ = std::move(nextAction);
    LoadPanel::StartLoadingPanel("", "Loading");
    TheEngine().Scenes.Load(Name(scene), LoadMode::Additive);
}

void SceneController::OnSceneInitialized(SceneInitializer& scene) {
    // A scene seen for the first time gets an empty entry here. A second copy doesn't replace the
    // first, but the wait still ends and the action still runs.
    Ref<SceneInitializer>& active = activeScenes_[scene.SceneType()];
    if (active)
        LogError("Scene " + Name(scene.SceneType()) + " already loaded");
    else
        active = scene;
    LoadPanel::OnLoadingEnd();
    RunOnce(onSceneLoadAction_);
}

void SceneController::UnloadScene(GameScene scene, Done nextAction) {
    if (SceneInitializer* active = activeScenes_[scene])
        active->UnloadScene();
    else
        LogError("Unloading non Active Scene: " + Name(scene));
    // Clears the place, so that the same scene can be loaded again without counting as a double.
    activeScenes_.erase(scene);
    RunWhen([unload = TheEngine().Scenes.Unload(Name(scene))] { return unload->IsDone(); }, [nextAction] { Run(nextAction); });
}

void SceneController::UnloadScenes(Done nextAction, std::vector<GameScene> scenes) {
    // Repeated in each round, as each unloading ends with a new call. Given the same scene twice,
    // the first round unloads it and the next finds it gone and drops it, with no error logged.
    std::erase_if(scenes, [this](GameScene scene) { return !activeScenes_[scene]; });
    if (scenes.empty()) return Run(std::move(nextAction));
    const GameScene first = scenes.front();
    scenes.erase(scenes.begin());
    UnloadScene(first, [=, this] { UnloadScenes(nextAction, scenes); });
}

void SceneController::LoadBlankScene(Done nextAction) {
    TheEngine().Resources.FreeUnused();
    Run(std::move(nextAction));
}

bool SceneController::IsSceneLoaded(GameScene scene) { return TheEngine().Scenes.IsLoaded(Name(scene)); }

}  // namespace sorvane
