#include "app/StartUpScene.h"

#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "engine/SceneObject.h"
#include "engine/Scenes.h"
#include "game/GameManagerLanguage.h"
#include "ui/SceneController.h"

namespace sorvane {

void StartUpScene::Define() {
    TheEngine().Scenes.Define(Name(GameScene::StartUpScene),
                              [](SceneObject& scene) { TheEngine().Layouts.Load("Menu/StartUp")->Build(scene).Add<StartUpScene>(); });
}

void StartUpScene::OnFirstFrame() {
    GameManagerLanguage::ApplyLanguage(GameManagerLanguage::LoadLanguageSetting());
    titleScene_ = TheEngine().Scenes.Load(Name(GameScene::LoginScene), LoadMode::Single);
    titleScene_->AllowActivation = false;
}

bool StartUpScene::OnCall(std::string_view operation, int) {
    if (operation != "LoadMainScene") return false;
    if (titleScene_) titleScene_->AllowActivation = true;
    return true;
}

}  // namespace sorvane
