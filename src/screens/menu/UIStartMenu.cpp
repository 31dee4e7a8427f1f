#include "screens/menu/UIStartMenu.h"

#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "game/GameManager.h"
#include "model/CharData.h"
#include "screens/common/UITopPanel.h"
#include "screens/menu/UIStartMenuCharSelect.h"

namespace sorvane {

void UIStartMenu::OnSceneLoad() {
    Layer = UILayer::StartMenu;
    Panel->AddAction(1, [this](UIElement&) { StartCharSelectionPanel(); });
}

void UIStartMenu::LaunchStartMenu() {
    ShowPanel(true);
    GameManager::Instance->CloseUI_HomeScene();
    LayerControl->OpenPage(LayerControl->Current(), false, true, *this);
}

void UIStartMenu::Open() {
    mShow();
    RunOnce(onStartMenuLoadAction_);
}

void UIStartMenu::mShow() {
    UIControl::mShow();
    if (UITopPanel::Instance) UITopPanel::Instance->SetTopPanelMode(TopPanelMode::Default);
}

void UIStartMenu::StartCharSelectionPanel() {
    GameManager::Instance->GetSinglePlayCharDatas(WhileHere([](const std::vector<CharData>& characters, int slots) {
                                                      UIStartMenuCharSelect::Instance->StartCharSelectPanel(characters, slots);
                                                  }),
                                                  GameManager::FailMessage(""));
}

}  // namespace sorvane
