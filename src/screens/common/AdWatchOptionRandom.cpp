#include "screens/common/AdWatchOptionRandom.h"

#include "engine/SceneObject.h"
#include "engine/UIElement.h"

namespace sorvane {

void AdWatchOptionRandom::UpdateMiniTab(bool) {}
void AdWatchOptionRandom::CloseMiniTab() {}
void AdWatchOptionRandom::OnSceneLoad() {}

}  // namespace sorvane
