#include "ui/TouchParticle.h"

#include "engine/SceneObject.h"

namespace sorvane {

void TouchParticle::OnSceneLoad() { StayInFront(); }
void TouchParticle::OnScreenTouch(Vector2) {}
void TouchParticle::PlayGreatSuccessPS() { Play(1); }
void TouchParticle::PlaySalaryPS() { Play(2); }
void TouchParticle::PlayRefreshPS() { Play(3); }
void TouchParticle::PlayUseItemPS() { Play(4); }
void TouchParticle::Play(int) {}

}  // namespace sorvane
