#pragma once

#include "ui/UIControl.h"

namespace sorvane {

// The start menu's page "Items": it holds the bag and slides it in and out.
class UIStartMenuInventory : public UIControl {
public:
    static inline Ref<UIStartMenuInventory> Instance;

    void StartInventoryPanel(int inventoryType = 0);
    void ExitItemInventory();

    void OnSceneLoad() override;
    void Open() override;
    void mShow() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override;

private:
    void SlideIn();
};

}  // namespace sorvane
