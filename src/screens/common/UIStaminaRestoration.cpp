#include "screens/common/UIStaminaRestoration.h"

#include "engine/SceneObject.h"
#include "engine/UIElement.h"

namespace sorvane {

void UIStaminaRestoration::StartStaminaRestorationPanel() {}
void UIStaminaRestoration::OnSceneLoad() {}
void UIStaminaRestoration::mClose() { ShowPanel(false); }
void UIStaminaRestoration::ForceQuit() { ShowPanel(false); }

}  // namespace sorvane
