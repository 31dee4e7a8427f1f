#include "screens/common/UITopPanel.h"

#include "engine/Button.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "foundation/NumberText.h"
#include "server/client/NetworkManager.h"

namespace sorvane {

void UITopPanel::OnSceneLoad() {
    Layer = UILayer::TopPanelDropDown;
    Panel->SetOnClickAction([this](UIElement& panel) { OnClickReturnBtn(&panel); });
}

void UITopPanel::SetTopPanelMode(TopPanelMode mode, SystemPanelType systemPanelType, Done ReturnAction) {
    CurrentMode = mode;
    ActiveSystemPanel = systemPanelType;
    systemPanelReturnAction_ = std::move(ReturnAction);
    ShowPanel(mode != TopPanelMode::Hide);
    ToFront();  // over the page that asks for it, and under the dialogs that open later
    Panel->GameObjects[0].SetShown(mode == TopPanelMode::CharGeneral);
}

void UITopPanel::SetStaminaDiamondInstant(int stamina, int staminaCap, int, int diamonds) {
    Panel->Labels[0].SetText(ToText(stamina) + "/" + ToText(staminaCap));
    Panel->Labels[1].SetText(ToText(diamonds));
}
void UITopPanel::SetMoneyExpInstant(int money, int exp) {
    UpdateMoneyTargetValue(money);
    UpdateExpTargetValue(exp);
}
void UITopPanel::UpdateMoneyTargetValue(int newValue) { Panel->Labels[2].SetText("$" + ToText(newValue)); }
void UITopPanel::UpdateExpTargetValue(int newValue) { Panel->Labels[3].SetText("EXP " + ToText(newValue)); }
void UITopPanel::SetUserName(const std::string& userName) { Panel->Labels[4].SetText(userName); }
void UITopPanel::UpdateGameDate(DateTime GameTime) {
    Panel->Labels[5].SetText(ToText(GameTime.Month()) + "月" + ToText(GameTime.Day()) + "日");
}
void UITopPanel::UpdateCombatTurn(int, bool, Done onEnd) { Run(std::move(onEnd)); }
void UITopPanel::ForceSetReturnButton(SystemPanelType CurrentPanel) { ActiveSystemPanel = CurrentPanel; }
void UITopPanel::ForceCloseDropDownMenu() {}
void UITopPanel::SetCapitalSoulExPointInstant(int, int, int) {}
void UITopPanel::UpdateStaminaTargetValue(int) {}
void UITopPanel::UpdateStaminaCap(int) {}
void UITopPanel::RefreshStamina() {}
void UITopPanel::UpdateDiamondTargetValue() {}
void UITopPanel::UpdateDiamondTargetValue(int) {}
void UITopPanel::UpdateCapitalTargetValue(int) {}
void UITopPanel::UpdateSoulTargetValue(int) {}
void UITopPanel::UpdateExPointsTargetValue(int) {}
void UITopPanel::UpdateMonthCard() {}
void UITopPanel::UpdateUnreadMailCount(int) {}
void UITopPanel::UpdateFieldGuideCount(int) {}
void UITopPanel::UpdateFriendRequestCount(int) {}
void UITopPanel::UpdateRankCount(int) {}
void UITopPanel::UpdateStoreFreeGacha(bool) {}

SceneObject& UITopPanel::GetStaminaBar() const { return Panel->GameObjects[7]; }
SceneObject& UITopPanel::GetDiamondBar() const { return Panel->GameObjects[8]; }
SceneObject& UITopPanel::GetSystemButton() const { return Panel->Buttons[0].Object(); }
SceneObject& UITopPanel::GetGameStoreButton() const { return Panel->Buttons[1].Object(); }

}  // namespace sorvane
