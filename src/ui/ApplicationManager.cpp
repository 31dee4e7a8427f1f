/*
 * Keeps the list of registered screens and passes shared events on to them. A screen is loaded and
 * sized as soon as it subscribes; after a short delay Start sets the page layer and lets the
 * screens begin. From then on each step gives the back key to the page layer unless a busy panel
 * holds it, sends lone touches to the particle effect and resizes the screens when the screen area
 * changes. The functions that work on the list do nothing while there is no Instance.
 */
#include "ui/ApplicationManager.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/Input.h"
#include "engine/Layouts.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "ui/ActionAnimation.h"
#include "ui/EmptyNote.h"
#include "ui/LoadPanel.h"
#include "ui/ScrollWindowFadeControl.h"
#include "ui/TouchParticle.h"
#include "ui/Transition.h"
#include "ui/TutorialManager.h"
#include "ui/UIEventClicker.h"
#include "ui/UINotification.h"

namespace sorvane {

void ApplicationManager::SubScribleToAppManager(UIControl& uiControl) {
    if (!Instance) return;
    auto& screens = Instance->uiControls_;
    // A second subscription is logged and dropped, so a screen is in the list once and OnSceneLoad
    // isn't run again from here.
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
    // Walks a copy, so that an action may subscribe or unsubscribe screens without upsetting the
    // loop. A screen added meanwhile misses this action; one removed meanwhile still gets it.
    for (const Ref<UIControl>& screen : std::vector(Instance->uiControls_))
        if (screen) action(*screen);
}

Vector2 ApplicationManager::GetScreenArea() { return TheEngine().Screen.Size(); }
Vector2 ApplicationManager::GetLocalPositionOffset() { return {}; }

// Before the first screen reads its layout.
ApplicationManager::ApplicationManager() {
    TheEngine().Layouts.Register<ScrollWindowFadeControl>("ScrollWindowFadeControl");
    TheEngine().Layouts.Register<EmptyNote>("EmptyNote");
}

void ApplicationManager::OnCreated() { StartTask(Start()); }

Task ApplicationManager::Start() {
    co_await Seconds(0.5f);  // the title's picture is seen first
    co_await NextFrame();
    // Comes before the screens' OnStartInit, so that they can already open pages there. Until now
    // OnStep ignores the back key, as LayerControl is checked first.
    UIControl::LayerControl = pages_;
    GlobalUIControlAction([](UIControl& screen) { screen.OnStartInit(); });
    OnStartInit();
}

bool ApplicationManager::IsGameUIBusy() const {
    const struct {
        bool (*IsBusy)();
        const char* Name;
    } panels[] = {
        {[] { return Transition::IsTransitionBusy(); }, "Transition"},
        {[] { return UINotification::IsNotificationBusy(); }, "Notification"},
        {[] { return ActionAnimation::IsActionAnimBusy(); }, "Action Anim"},
        {[] { return TutorialManager::Instance && TutorialManager::Instance->IsTutorialOngoing(); }, "Tutorial Manager"},
        {[] { return UIEventClicker::IsPanelActive(); }, "UIEventClicker"},
        {[] { return LoadPanel::IsPanelActive(); }, "Load Panel"},
    };
    // The first busy panel decides, and only its name is logged; those after it aren't asked.
    for (const auto& panel : panels) {
        if (!panel.IsBusy()) continue;
        LogInfo(std::string("[Back Button Block] ") + panel.Name);
        return true;
    }
    return false;
}

void ApplicationManager::OnStep(float) {
    Engine& engine = TheEngine();
    if (engine.Input.KeyPressed(Key::Back) && UIControl::LayerControl && !IsGameUIBusy()) {
        LogInfo("Back Button hit execute");
        UIControl::LayerControl->OnBackButtonHit();
    }
    const std::vector<Touch>& touches = engine.Input.Touches();
    // With two fingers down there is no particle, even if the second has just landed.
    if (touches.size() == 1 && touches[0].Phase == TouchPhase::Began) TouchParticle::OnScreenTouch(touches[0].Position);
    if (screenArea_ != GetScreenArea()) SetBGScreenSize();
}

void ApplicationManager::SetBGScreenSize() {
    screenArea_ = GetScreenArea();
    GlobalUIControlAction([this](UIControl& screen) { screen.UpdateBGScreenSize(screenArea_); });
}

void ApplicationManager::LogMainCanvasSize() {
    const Vector2 size = GetScreenArea();
    LogInfo("[size " + ToText(size.x) + " x " + ToText(size.y) + "]");
}

}  // namespace sorvane
