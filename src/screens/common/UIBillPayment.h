#pragma once

#include "ui/UIControl.h"

namespace sorvane {

// The bills of the month: a small tab beside office and home while one is due, and the page with what it is made of.
class UIBillPayment : public UIControl {
public:
    static inline Ref<UIBillPayment> Instance;

    // Shows the tab with what is due, or hides it when nothing is.
    static void UpdateMiniTab();
    static void ClosePaymentMiniTab();
    void StartBillPaymentPanel();
    static void TryCloseBillPanel();

    void OnSceneLoad() override;
    void Open() override;
    void mShow() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override { return true; }

private:
    SceneObject& Page() const;
    void LoadBillRecord(int monthBackTrack);
    void ViewPreviousMonth();
    void ViewNextMonth();
    void PayBill();

    int monthBackTrack_ = 0;
};

}  // namespace sorvane
