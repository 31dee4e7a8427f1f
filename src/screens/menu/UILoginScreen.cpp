#include "screens/menu/UILoginScreen.h"

#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "game/GameManager.h"
#include "screens/common/UITopPanel.h"
#include "screens/menu/UIStartMenu.h"
#include "tables/Localization.h"
#include "ui/LoadPanel.h"
#include "ui/TextInput.h"

namespace sorvane {

void UILoginScreen::OnSceneLoad() {
    Layer = UILayer::Appicatlion;
    Panel->SetOnClickAction({
        [this](UIElement&) { StartAccountCreation(); },
        [this](UIElement&) { StartWithAccount(); },
    });
}

void UILoginScreen::StartLoginScreen(const std::string& UserName, const std::string& AccountID, bool CallFromSystem) {
    LoadPanel::OnLoadingEnd();
    const bool isKnown = !AccountID.empty() && AccountID != "-1";
    Panel->Labels[0].SetText("ver. " + TheEngine().Device.AppVersion);
    Panel->Labels[1].SetText(isKnown ? Localization::Get("AccountNameLabel") + UserName : "");
    Panel->Labels[2].SetText(isKnown ? "UID: " + AccountID : "");
    Panel->GameObjects[0].SetShown(!isKnown);
    Panel->GameObjects[1].SetShown(isKnown);
    if (UITopPanel::Instance) UITopPanel::Instance->SetTopPanelMode(TopPanelMode::Hide);
    ShowPanel(true);
    if (!CallFromSystem) LayerControl->OpenPage(nullptr, false, false, *this);
}

void UILoginScreen::StartWithAccount() { GameManager::Instance->StartGameLogin(); }

void UILoginScreen::StartAccountCreation() {
    TextInput::StartTextInputPanel(Localization::Get("AccountCreateLabel"), Localization::Get("AccountRegister_Instructions"), "Player ID",
                                   [](const std::string& name) { GameManager::Instance->StartNewAccountRegistration(name); });
}

void UILoginScreen::ReenterStartMenu(Done NextAction) {
    if (UIStartMenu::Instance) UIStartMenu::Instance->SetOnStartMenuLoadAction(std::move(NextAction));
    StartWithAccount();
}

}  // namespace sorvane
