#include "screens/common/UITopPanel.h"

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
    returnAction_ = std::move(ReturnAction);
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
void UITopPanel::UpdateStaminaTargetValue(int newValue) {
    Panel->Labels[0].SetText(ToText(newValue) + "/" + ToText(NetworkManager::Instance->serverData.GetMaxStamina()));
}
void UITopPanel::UpdateUnreadMailCount(int) {}
void UITopPanel::UpdateMonthCard() {}
void UITopPanel::UpdateStoreFreeGacha(bool) {}
void UITopPanel::UpdateGameDate(DateTime GameTime) {
    Panel->Labels[5].SetText(ToText(GameTime.Month()) + "月" + ToText(GameTime.Day()) + "日");
}

}  // namespace sorvane
