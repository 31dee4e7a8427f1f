#include "ui/TouchParticle.h"

#include "ui/Widgets.h"

namespace sorvane {

namespace {

enum Effect { Touch, GreatSuccess, Salary, Refresh, UseItem };

}  // namespace

void TouchParticle::OnSceneLoad() {
    StayInFront();
    ShowPanel(true);
}

void TouchParticle::OnScreenTouch(Vector2 touchPos) {
    if (!Instance) return;
    Instance->Panel->Particles[Touch].Object().SetWorldPosition({touchPos.x, touchPos.y, 0});
    Play(Touch);
}

void TouchParticle::PlayGreatSuccessPS() { Play(GreatSuccess); }
void TouchParticle::PlaySalaryPS() { Play(Salary); }
void TouchParticle::PlayRefreshPS() { Play(Refresh); }
void TouchParticle::PlayUseItemPS() { Play(UseItem); }

void TouchParticle::Play(int effect) {
    if (Instance) Instance->Panel->Particles[effect].Play();
}

}  // namespace sorvane
