#pragma once

#include "ui/UIControl.h"

namespace sorvane {

// The random reward that is on offer now and then: a small tab, and behind it a wheel of eight items for an advert or
// for diamonds.
class AdWatchOptionRandom : public UIControl {
public:
    static inline Ref<AdWatchOptionRandom> Instance;

    // Once a second while something is on offer. Valid are home and office, outside of the guide.
    static void UpdateMiniTab(bool IsValidScene);
    static void CloseMiniTab();
    static bool IsPanelActive() { return Instance && Instance->IsPanelShown(); }

    void OnSceneLoad() override;
    // Not by the back key.
    bool CanBeClosePage() override { return !IsPanelShown(); }

private:
    Then<bool> onOptionConfirmAction_;
};

}  // namespace sorvane
