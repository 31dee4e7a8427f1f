#include "screens/daily/UIHomeScene.h"

#include "engine/UIElement.h"
#include "screens/daily/UIActionChoice.h"

namespace sorvane {

void UIHomeScene::OnSceneLoad() {
    Layer = UILayer::SinglePlayerGame;
    Panel->SetOnClickAction([this](UIElement&) { DelayAction([] { UIActionChoice::Instance->StartLeisureActionPanel(); }, 0.3f); });
}

}  // namespace sorvane
