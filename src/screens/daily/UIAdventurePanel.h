#pragma once

#include "screens/daily/DayScene.h"

namespace sorvane {

class AdventureModule;

// The hours out in the city: the map, and a row of buttons before it.
class UIAdventurePanel : public DayScene {
public:
    static inline Ref<UIAdventurePanel> Instance;

    Ref<UIElement> Campagin, ReturnHome, Rumor, ItemInventory;
    Done OnAdventurePanelStart;  // runs once, at the end of the next opening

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

private:
    void OnReturnHome();

    Ref<sorvane::AdventureModule> AdventureModule;
};

}  // namespace sorvane
