#include "ui/ActionAnimation.h"

#include "engine/SceneObject.h"

namespace sorvane {

void ActionAnimation::PlayActionAnimLoop(ActionAnimClip, Done playAlongAction) { Run(std::move(playAlongAction)); }
void ActionAnimation::PlayActionAnimLoop(ActionType, bool, Done playAlongAction) { Run(std::move(playAlongAction)); }
bool ActionAnimation::IsActionAnimEndReady(Done) { return true; }
void ActionAnimation::ForceAnimEnd() { ShowPanel(false); }
void ActionAnimation::OnSceneLoad() { StayInFront(); }
bool ActionAnimation::OnCall(std::string_view, int) { return false; }

}  // namespace sorvane
