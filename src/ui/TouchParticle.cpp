#include "ui/TouchParticle.h"

#include "layouts/Dialogs/TouchParticle.h"
#include "ui/Widgets.h"

namespace sorvane {

namespace {

using Parts = layouts::Dialogs::TouchParticle;

void Play(Slot<Particles> effect) {
    if (TouchParticle::Instance) TouchParticle::Instance->Panel[effect].Play();
}

}  // namespace

void TouchParticle::OnSceneLoad() {
    StayInFront();
    ShowPanel(true);
}

void TouchParticle::OnScreenTouch(Vector2 touchPos) {
    if (!Instance) return;
    Instance->Panel[Parts::Touch].Object().SetWorldPosition({touchPos.x, touchPos.y, 0});
    Play(Parts::Touch);
}

void TouchParticle::PlayGreatSuccessPS() { Play(Parts::GreatSuccess); }
void TouchParticle::PlaySalaryPS() { Play(Parts::Salary); }
void TouchParticle::PlayRefreshPS() { Play(Parts::Refresh); }
void TouchParticle::PlayUseItemPS() { Play(Parts::UseItem); }

}  // namespace sorvane
