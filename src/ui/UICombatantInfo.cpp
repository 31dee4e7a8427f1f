#include "ui/UICombatantInfo.h"

#include "engine/SceneObject.h"
#include "engine/UIElement.h"

namespace sorvane {

void UICombatantInfo::StartCombatantInfo(const CombatantRuntime&, const CombatCharData&) {}
void UICombatantInfo::StartCombatantInfo(const CombatCharData&) {}
void UICombatantInfo::StartCombatantInfo_NPC(int, int) {}
void UICombatantInfo::OnSceneLoad() { Layer = UILayer::Battle; }
void UICombatantInfo::mShow() { ShowPanel(true); }
void UICombatantInfo::mClose() { ShowPanel(false); }
void UICombatantInfo::ForceQuit() { ShowPanel(false); }

}  // namespace sorvane
