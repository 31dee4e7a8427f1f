#include "screens/daily/UIOfficeScene.h"

#include "engine/Button.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "game/GameManager.h"
#include "model/CharData.h"
#include "model/CompanyData.h"
#include "model/GameData.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/UIActionChoice.h"
#include "screens/menu/UIStartMenu.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"

namespace sorvane {

void UIOfficeScene::OnSceneLoad() {
    Layer = UILayer::SinglePlayerGame;
    Panel->SetOnClickAction({
        [this](UIElement&) { DelayAction([] { UIActionChoice::Instance->StartWorkActionPanel(); }, 0.3f); },
        [this](UIElement&) { DelayAction([] { UIActionChoice::Instance->StartSlackOffActionPanel(); }, 0.3f); },
    });
}

void UIOfficeScene::StartOfficeScene() { LayerControl->OpenPage(UIStartMenu::Instance, true, true, *this); }

void UIOfficeScene::Open() {
    exitConfirmed_ = false;
    mShow();
}

void UIOfficeScene::mShow() {
    UIControl::mShow();
    if (UITopPanel::Instance) UITopPanel::Instance->SetTopPanelMode(TopPanelMode::CharGeneral);
    if (const CharData* character = GameManager::Instance->GetCharDataCache(false)) {
        RefreshOfficeJob(*character);
        Panel->Buttons[1].SetInteractable(character->JobRank > 0);
    }
}

void UIOfficeScene::RefreshOfficeJob(const CharData& charData) {
    const CompanyData* company = GameData::Instance()->GetCompanyData(charData.CompanyID);
    if (!company) return;
    Panel->Labels[0].SetText(company->CompanyName);
    Panel->Labels[1].SetText(GameText::GetJobTitle(company->Industry, charData.JobRank, true));
}

void UIOfficeScene::ForceQuit() {
    exitConfirmed_ = true;
    UIControl::ForceQuit();
}

bool UIOfficeScene::CanBeClosePage() {
    if (exitConfirmed_) return true;
    Confirmation::StartConfirmationWindow(Localization::Get("General_ExitRaising"), Localization::Get("General_ReturnStartMenu"),
                                          WhileHere([this] {
                                              exitConfirmed_ = true;
                                              GameManager::Instance->ForceReturnLoginScreen();
                                          }));
    return false;
}

}  // namespace sorvane
