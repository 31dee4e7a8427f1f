#include "ui/ApplicationManager.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/Input.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "foundation/Log.h"
#include "ui/LoadPanel.h"
#include "ui/Transition.h"
#include "ui/UINotification.h"

namespace sorvane {

void ApplicationManager::SubScribleToAppManager(UIControl& uiControl) {
    if (!Instance) return;
    auto& screens = Instance->uiControls_;
    if (std::ranges::find(screens, &uiControl, &Ref<UIControl>::Get) != screens.end())
        return LogError(uiControl.Object().Name() + " already init in App Manager");
    screens.emplace_back(uiControl);
    uiControl.OnSceneLoad();
    uiControl.UpdateBGScreenSize(GetScreenArea());
}

void ApplicationManager::UnSubScribeFromAppManager(UIControl& uiControl) {
    if (!Instance) return;
    if (std::erase(Instance->uiControls_, &uiControl) == 0)
        LogError("[" + uiControl.Object().Name() + "] not subcribed to App Manager for unsubscription");
}

void ApplicationManager::GlobalUIControlAction(const std::function<void(UIControl&)>& action) {
    if (!Instance || !action) return;
    for (const Ref<UIControl>& screen : std::vector(Instance->uiControls_))
        if (screen) action(*screen);
}

Vector2 ApplicationManager::GetScreenArea() { return TheEngine().Screen.Size(); }
Vector2 ApplicationManager::GetLocalPositionOffset() { return {}; }

void ApplicationManager::OnCreated() { StartTask(Start()); }

Task ApplicationManager::Start() {
    co_await Seconds(0.5f);
    co_await NextFrame();
    UIControl::LayerControl = pages_;
    GlobalUIControlAction([](UIControl& screen) { screen.OnStartInit(); });
    OnStartInit();
}

bool ApplicationManager::IsGameUIBusy() const {
    return Transition::IsTransitionBusy() || UINotification::IsNotificationBusy() || LoadPanel::IsPanelActive();
}

void ApplicationManager::OnStep(float) {
    if (TheEngine().Input.KeyPressed(Key::Back) && UIControl::LayerControl && !IsGameUIBusy()) UIControl::LayerControl->OnBackButtonHit();
}

}  // namespace sorvane
