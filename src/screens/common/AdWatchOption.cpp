#include "screens/common/AdWatchOption.h"

#include "engine/SceneObject.h"
#include "engine/UIElement.h"

namespace sorvane {

void AdWatchOption::StartAdWatchPanel(AdRewardType, int, Then<bool>) {}
void AdWatchOption::ClosePanel() {}
void AdWatchOption::OnSceneLoad() {}
void AdWatchOption::mClose() { ShowPanel(false); }

}  // namespace sorvane
