#pragma once

#include "ui/UIControl.h"

namespace sorvane {

// Refills stamina, for diamonds or for an advert.
class UIStaminaRestoration : public UIControl {
public:
    static inline Ref<UIStaminaRestoration> Instance;

    static void StartStaminaRestorationPanel();
    // What is missing. When nothing is, the player hears so, and the answer is false.
    static bool GetStaminaToBeRestored(int& restoreValue);

    void OnSceneLoad() override;
    void mClose() override;
    void ForceQuit() override { mClose(); }
    bool CanBeClosePage() override { return true; }

private:
    void RefreshPanel();
    Task RefreshEverySecond();
    void Exit() { LayerControl->ClosePage(this); }
    void OnSelectAdWatchOption();
    void OnSelectDiamondRefill();
    static void Refill();

    TaskHandle refresh_;
};

}  // namespace sorvane
