/*
 * Holds the title scene back until the game's data can be read. OnFirstFrame begins to load that
 * scene and wires the buttons, so it has to come before LoadMainScene, which uses both. OnCall
 * starts CheckPermission, which looks again and again until the data is there or asking no longer
 * helps.
 */
#include "app/StartUpScene.h"

#include "engine/Button.h"
#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/Label.h"
#include "engine/Layouts.h"
#include "engine/SceneObject.h"
#include "engine/Scenes.h"
#include "engine/UIElement.h"
#include "engine/services/Services.h"
#include "game/GameManagerLanguage.h"
#include "layouts/Menu/StartUp.h"
#include "tables/Localization.h"
#include "ui/SceneController.h"

namespace sorvane {

using layouts::Menu::StartUp;

namespace {

constexpr const char* kReadStorage = "android.permission.READ_EXTERNAL_STORAGE";

}  // namespace

void StartUpScene::Define() {
    // The layout is loaded when the scene is built, not when it is defined.
    TheEngine().Scenes.Define(Name(GameScene::StartUpScene),
                              [](SceneObject& scene) { TheEngine().Layouts.Load("Menu/StartUp")->Build(scene).Add<StartUpScene>(); });
}

void StartUpScene::OnFirstFrame() {
    // Comes first, so that the notices below are in the player's language.
    GameManagerLanguage::ApplyLanguage(GameManagerLanguage::LoadLanguageSetting());
    titleScene_ = TheEngine().Scenes.Load(Name(GameScene::LoginScene), LoadMode::Single);
    // LoadMainScene turns this on again; until then this scene stays.
    titleScene_->AllowActivation = false;

    panel_ = Object().Get<UIElement>();
    panel_->On(StartUp::GoOn, [this] {
        // Ends the check, which could otherwise show its notice again.
        StopTasks();
        LoadMainScene();
    });
    panel_->On(StartUp::AskPhone, [this] {
        panel_[StartUp::Notice].SetShown(false);
        // While this is set the check only waits, so the notice just hidden doesn't come back over
        // the phone's question.
        isPhoneAsking_ = true;
        TheEngine().Services.Permissions->Request(kReadStorage, WhileHere([this] { isPhoneAsking_ = false; }));
    });
    panel_->On(StartUp::OpenForm, [] { TheEngine().Device.OpenAddress(Localization::Get("Link_Feedback")); });
}

bool StartUpScene::OnCall(std::string_view operation, int) {
    if (operation != "LoadMainScene") return false;
    StartTask(CheckPermission());
    return true;
}

Task StartUpScene::CheckPermission() {
    // The wait is in the loop's step, so continue passes through it as well. If the data is there
    // at once, there is neither a wait nor a notice.
    for (; !TheEngine().Services.Permissions->HasGameData(); co_await Seconds(0.5f)) {
        if (isPhoneAsking_) continue;
        const PermissionState state = TheEngine().Services.Permissions->StateOf(kReadStorage);
        // ShouldAsk shows the notice and looks again half a second later. Any other state shows
        // the reinstall notice and ends the check.
        if (state != PermissionState::ShouldAsk) {
            PromptForReinstall(state == PermissionState::Denied);
            co_return;
        }
        PromptForPerMission();
    }
    LoadMainScene();
}

void StartUpScene::PromptForPerMission() { ShowNotice(Localization::Get("DataError_NeedPermission"), true); }

void StartUpScene::PromptForReinstall(bool isPermissionDenied) {
    ShowNotice(isPermissionDenied ? Localization::Get("DataError_PermissionDenied") : Localization::Get("DataError_NeedReinstall"), false);
}

void StartUpScene::ShowNotice(const std::string& text, bool canAllow) {
    panel_[StartUp::Message].SetText(text);
    // Allow and Report take turns: one of them is shown, never both.
    panel_[StartUp::Allow].Object().SetShown(canAllow);
    panel_[StartUp::Report].Object().SetShown(!canAllow);
    panel_[StartUp::Notice].SetShown(true);
}

void StartUpScene::LoadMainScene() {
    panel_[StartUp::Notice].SetShown(false);
    titleScene_->AllowActivation = true;
}

}  // namespace sorvane
