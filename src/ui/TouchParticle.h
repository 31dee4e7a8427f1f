#pragma once

#include "ui/UIControl.h"

namespace sorvane {

// Sparks where the player touches the screen, and the large effects for moments to celebrate.
class TouchParticle : public UIControl {
public:
    static inline Ref<TouchParticle> Instance;

    // A point of the page.
    static void OnScreenTouch(Vector2 touchPos);
    // What the last touch brought to light takes no quick second one in the same place.
    static void CoverNewPage();
    static void PlayGreatSuccessPS();
    static void PlayRefreshPS();
    static void PlaySalaryPS();
    static void PlayUseItemPS();

    void OnSceneLoad() override;
    void ForceQuit() override {}

private:
    Vector2 touched_;
    double touchedAt_ = -1;
    TaskHandle covering_;
};

}  // namespace sorvane
