#pragma once

#include "ui/UIControl.h"

namespace sorvane {

class UIElement;
struct RomanceTargetData;

// Those whom the character may court: first the ones it has met, then shadows of the others and how to meet them.
class UIRomance : public UIControl {
public:
    static inline Ref<UIRomance> Instance;

    void StartRomancePanel() { LayerControl->OpenPopUpPage(*this); }

    void OnSceneLoad() override;
    void Open() override;
    void mShow() override;
    bool CanBeClosePage() override { return true; }

private:
    // No affection: not met yet.
    void SetupRomanceTab(UIElement& tab, const RomanceTargetData& data, const int* affection);
    void RomanceTabHit(UIElement& entry);
    void RomanceTargetInfo(UIElement& entry);
};

}  // namespace sorvane
