#pragma once

#include <vector>

#include "engine/UIElement.h"
#include "foundation/OrderedMap.h"
#include "ui/UIControl.h"

namespace sorvane {

struct HomeItemData;

// What the character can buy for its home, level by level. A purchase is the day's action.
class UIHomeImprovement : public UIControl {
public:
    static inline Ref<UIHomeImprovement> Instance;

    void StartHomeImprovementPanel() { LayerControl->OpenPopUpPage(*this); }

    void OnSceneLoad() override;
    void Open() override;
    void mShow() override;
    bool CanBeClosePage() override { return true; }

private:
    void ShowView(bool isFurniture);
    void LoadHomeItemsList();
    void SetupHomeItemTab(UIElement& tab, const HomeItemData& data, int levelCurrent);
    void OnHomeItemPurchase(UIElement& entry);

    Ref<UIElement> currentExpandedTab_;
};

}  // namespace sorvane
