#include "screens/common/UIMultiScenePanel.h"

#include "engine/SceneObject.h"
#include "engine/UIElement.h"

namespace sorvane {

void UIMultiScenePanel::StartFinanceTab() {}
void UIMultiScenePanel::StartCalenderTab() {}
void UIMultiScenePanel::StartQuestTab() {}
void UIMultiScenePanel::StartProgressTab() {}
void UIMultiScenePanel::StartMultiPanel() {}
void UIMultiScenePanel::CloseMultiPanel() {}
void UIMultiScenePanel::ToggleMultiScenePanel(bool) {}
void UIMultiScenePanel::RefreshMultiScenePanel() {}
void UIMultiScenePanel::UpdateQuestPanel(const CharData&) {}
void UIMultiScenePanel::UpdateFinanceTab() {}
void UIMultiScenePanel::UpdateProgressTab(const CharData&) {}
void UIMultiScenePanel::UpdateCalender(int, DateTime, const std::vector<int>&) {}
void UIMultiScenePanel::ForceUpdateCalender() {}
void UIMultiScenePanel::DaySwitchAnimation(int, DateTime, const std::vector<int>&, Done NextAction) { Run(std::move(NextAction)); }
void UIMultiScenePanel::PlayQuestMultiPanelAnim(int, bool, Done OnAnimEnd) { Run(std::move(OnAnimEnd)); }
void UIMultiScenePanel::OnSceneLoad() {}

}  // namespace sorvane
