/*
 * Builds screens from layouts and ties them to the application while their scene lives. Furnish
 * gathers the screens, the first frame subscribes them and reports the scene as ready, and
 * UnloadScene takes them out again.
 */
#include "ui/SceneInitializer.h"

#include "engine/Canvas.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "engine/UIElement.h"
#include "ui/ApplicationManager.h"

namespace sorvane {

SceneObject& SceneInitializer::AddObject(std::string_view layout) {
    // "Dialogs/Popup" gives "Popup"; a path without a slash stays whole, because npos + 1 is 0.
    SceneObject& object = SceneObject::Create(std::string(layout.substr(layout.rfind('/') + 1)), Object());
    // Anchors in opposite corners with no size difference make the object fill its parent.
    object.SetAnchors({0, 0}, {1, 1});
    object.SetSizeDelta({0, 0});
    object.Add<Canvas>();
    return object;
}

void SceneInitializer::Furnish(UIControl& screen, std::string_view layout) {
    const Ref<Template> panel = TheEngine().Layouts.Load(layout);
    if (!panel) throw LayoutError("there is no layout " + std::string(layout));
    screen.Panel = panel->Build(screen.Object()).Get<UIElement>();
    if (!screen.Panel) throw LayoutError(std::string(layout) + " is no element");
    screen.Panel->Object().SetShown(false);
    uiControls_.emplace_back(screen);
}

void SceneInitializer::OnFirstFrame() {
    // Subscribed before the report, because that runs the action waiting for the scene.
    for (const Ref<UIControl>& screen : uiControls_) ApplicationManager::SubScribleToAppManager(*screen);
    if (SceneController::Instance) SceneController::Instance->OnSceneInitialized(*this);
}

void SceneInitializer::UnloadScene() {
    for (const Ref<UIControl>& screen : uiControls_) {
        screen->OnSceneUnload();
        ApplicationManager::UnSubScribeFromAppManager(*screen);
    }
}

}  // namespace sorvane
