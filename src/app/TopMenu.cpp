#include "app/TopMenu.h"

#include "assets/UISoundPlayer.h"
#include "engine/UIElement.h"
#include "game/GameManager.h"
#include "model/SinglePlayerData.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/menu/UISettings.h"
#include "tables/Localization.h"
#include "ui/TutorialManager.h"
#include "ui/UINotification.h"

namespace sorvane {

namespace {

// A tap that the player is told why not.
void Refuse(const char* reason) {
    UISoundPlayer::Play(UISound::GeneralFailure);
    UINotification::AddNoficationRequest(Localization::Get(reason));
}

bool IsTutorialOngoing() { return TutorialManager::Instance && TutorialManager::Instance->IsTutorialOngoing(); }

// The screen that the menu has opened; none while that is in a scene that is gone.
UIControl* ScreenOf(SystemPanelType panel) {
    switch (panel) {
        case SystemPanelType::Settings:
        case SystemPanelType::CombatSettings: return UISettings::Instance;
        default: return nullptr;
    }
}

}  // namespace

void TopMenu::OnSceneLoad() {
    UITopPanel::OnSceneLoad();
    Panel->AddAction(2, [](UIElement&) {
        if (IsTutorialOngoing()) return Refuse("TopPanel_PLS_CompleteTutorial");
        if (UISettings::IsSettingsPanelActive()) return Refuse("TopPanel_PLS_LeaveSetting");
        UISoundPlayer::Play(UISound::GeneralButton);
        GameManager::Instance->GameStoreShortCut(GameStorePage::Tribute);
    });
    Panel->AddAction(3, [this](UIElement& entry) { OnClickReturnBtn(&entry); });
    Dropdown().AddAction(1, [this](UIElement&) {
        if (IsTutorialOngoing()) return Refuse("TopPanel_PLS_CompleteTutorial");
        UISettings::Instance->StartSettingPanel(CurrentMode == TopPanelMode::CharCombat);
    });
}

void TopMenu::OnClickReturnBtn(UIElement* entry) {
    // The screen calls back without an element when it closes.
    if (entry) {
        if (UIControl* screen = ScreenOf(ActiveSystemPanel)) LayerControl->ClosePage(screen);
        return;
    }
    const bool isBattle = ActiveSystemPanel == SystemPanelType::CombatSettings || BattleSceneUI::IsBattleUIActive();
    const bool isRaising = SinglePlayerData::Instance->CharData.has_value();
    ActiveSystemPanel = SystemPanelType::None;
    SetTopPanelMode(isBattle ? TopPanelMode::CharCombat : isRaising ? TopPanelMode::CharGeneral : TopPanelMode::Default);
    RunOnce(systemPanelReturnAction_);
}

}  // namespace sorvane
