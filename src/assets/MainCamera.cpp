/*
 * Builds the object that carries the page's camera and lets the first one stay for the whole run.
 * Later ones destroy their object before they are kept or take over the Instance.
 */
#include "assets/MainCamera.h"

#include "assets/ScreenEffects.h"
#include "engine/Camera.h"
#include "engine/Canvas.h"
#include "engine/Engine.h"
#include "engine/SceneObject.h"
#include "engine/Scenes.h"

namespace sorvane {

void MainCamera::Create(SceneObject& scene) {
    constexpr int aboveAll = 2'000'000'000;
    SceneObject& object = SceneObject::Create("Main Camera", scene);
    object.SetAnchors({0, 0}, {1, 1});
    object.SetSizeDelta({0, 0});
    object.Add<Canvas>(aboveAll);
    // OnCreated looks for a camera on its own object, so this one is added before MainCamera.
    object.Add<sorvane::Camera>();
    object.Add<PostProcess::BlinkEffect>();
    object.Add<MainCamera>();
}

void MainCamera::OnCreated() {
    if (Instance && Instance != this) return Object().Destroy();
    Instance = this;
    TheEngine().Scenes.Keep(Object());
    if (!Camera) Camera = Object().Get<sorvane::Camera>();
}

}  // namespace sorvane
