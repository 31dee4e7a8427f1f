#pragma once

#include <vector>

#include "ui/UIControl.h"

namespace sorvane {

// The bills of the month, and what they are made of. Office and home have a small tab that leads here while one is due.
class UIBillPayment : public UIControl {
public:
    static inline Ref<UIBillPayment> Instance;

    // A tab of Common/BillTab, which is part of another page.
    static void AddMiniTab(UIElement& tab);
    // They show what is due, or hide when nothing is.
    static void UpdateMiniTab();
    static void ClosePaymentMiniTab();
    void StartBillPaymentPanel();
    static void TryCloseBillPanel();

    void OnSceneLoad() override;
    void Open() override;
    bool CanBeClosePage() override { return true; }

private:
    void LoadBillRecord(int monthBackTrack);
    void ViewPreviousMonth();
    void ViewNextMonth();
    void PayBill();

    static inline std::vector<Ref<UIElement>> miniTabs_;

    int monthBackTrack_ = 0;
};

}  // namespace sorvane
