#pragma once

#include "ui/UIControl.h"

namespace sorvane {

// The bills were not paid in time: they are paid now, an item clears them, or the character is given up.
class UIDebtCrisis : public UIControl {
public:
    static inline Ref<UIDebtCrisis> Instance;

    void StartLatePaymentPanel();
    void RefreshDebCrisisOptions();

    void OnSceneLoad() override;
    void mShow() override;
    bool CanBeClosePage() override { return !IsPanelShown(); }

private:
    void BailOutByItem();
    void PayBill();
    void GameOver();
};

}  // namespace sorvane
