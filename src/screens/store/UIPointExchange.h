/*
 * Declares the popup page of the point exchange, reached through the shared Instance.
 * StartPointExchangePanel opens it; a forced quit and the unloading of the scene both end in
 * mClose.
 */
#pragma once

#include "ui/UIControl.h"

namespace sorvane {

class UIElement;
struct dbSectExchangeData;

// Where the guild's points become things, one at a time.
class UIPointExchange : public UIControl {
public:
    static inline Ref<UIPointExchange> Instance;

    void StartPointExchangePanel();
    void RefreshPointExchangeList();

    void OnSceneLoad() override;
    void OnSceneUnload() override;
    void Open() override {}
    void mShow() override {}
    void mClose() override;
    void ForceQuit() override { mClose(); }
    bool CanBeClosePage() override { return true; }

private:
    void SetupTab(UIElement& tab, const dbSectExchangeData& data);
    void OnPointExPurchase(const dbSectExchangeData& data);

    // Points to a pooled tab, so it must be reset before the list is refilled or recycled.
    Ref<UIElement> currentExpandedTab_;
};

}  // namespace sorvane
