/*
 * Plays particle effects on one shared panel, and does nothing while there is no Instance.
 * OnScreenTouch also records the place and time of the touch, from which CoverNewPage works out
 * whether and where to lay its cover.
 */
#include "ui/TouchParticle.h"

#include "engine/Engine.h"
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
    Instance->touched_ = touchPos;
    Instance->touchedAt_ = TheEngine().RealTime();
    Instance->Panel[Parts::Touch].Object().SetWorldPosition({touchPos.x, touchPos.y, 0});
    Play(Parts::Touch);
}

void TouchParticle::CoverNewPage() {
    constexpr double quick = 0.3;
    // A touch at 10.0 and a new page at 10.1 leave 0.2 seconds of cover. Before the first touch
    // touchedAt_ is -1, so nothing is left and no cover appears.
    const double left = Instance ? Instance->touchedAt_ + quick - TheEngine().RealTime() : 0;
    if (left <= 0) return;
    SceneObject& cover = Instance->Panel[Parts::Cover];
    cover.SetWorldPosition({Instance->touched_.x, Instance->touched_.y, 0});
    cover.SetShown(true);
    // An earlier countdown would otherwise hide the cover before the new time is over.
    Instance->covering_.Stop();
    Instance->covering_ = Instance->RunLater(static_cast<float>(left), [&cover] { cover.SetShown(false); });
}

void TouchParticle::PlayGreatSuccessPS() { Play(Parts::GreatSuccess); }
void TouchParticle::PlaySalaryPS() { Play(Parts::Salary); }
void TouchParticle::PlayRefreshPS() { Play(Parts::Refresh); }
void TouchParticle::PlayUseItemPS() { Play(Parts::UseItem); }

}  // namespace sorvane
