#pragma once

#include "ui/UIControl.h"

namespace sorvane {

class AdventureModule;

// The hours out in the city: the map, and a row of buttons before it.
class UIAdventurePanel : public UIControl {
public:
    static inline Ref<UIAdventurePanel> Instance;

    Ref<UIElement> Campagin, ReturnHome, Rumor, ItemInventory;
    Done OnAdventurePanelStart;  // runs once, at the end of the next opening

    // Over the start menu, which comes back when the player leaves.
    void StartAdventurePanel();
    void SetOnSceneLoadAction(Done action) { OnAdventurePanelStart = std::move(action); }
    UIElement& GetCampaign() const { return *Campagin; }
    void ExitAdventurePanel() { LayerControl->ClosePage(this); }
    // Only while nothing lies over it.
    static bool AllowAdventureMapMovement();
    static bool IsAdventureSceneActive() { return Instance && Instance->IsPanelShown(); }

    void OnSceneLoad() override;
    void mShow() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override;

private:
    void OnReturnHome();

    Ref<sorvane::AdventureModule> AdventureModule;
    bool ExitConfirmed = false;
};

}  // namespace sorvane
