#pragma once

#include "ui/UIControl.h"

namespace sorvane {

// Will claim items some day; so far it can only fill their tabs.
class UIItemClaimPanel : public UIControl {
public:
    static inline Ref<UIItemClaimPanel> Instance;

    void InitItemClaimPanel();
    void StartItemClaimPanel() {}
    void ClaimItems(UIElement&) {}
    void SetupAccountItemTab(UIElement& tab, int itemID, int count);
};

}  // namespace sorvane
