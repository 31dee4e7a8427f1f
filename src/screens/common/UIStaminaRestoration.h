#pragma once

#include "ui/UIControl.h"

namespace sorvane {

// Refills stamina, for diamonds or for an advert.
class UIStaminaRestoration : public UIControl {
public:
    static inline Ref<UIStaminaRestoration> Instance;

    static void StartStaminaRestorationPanel();

    void OnSceneLoad() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override { return true; }

private:
    TaskHandle refresh_;
};

}  // namespace sorvane
