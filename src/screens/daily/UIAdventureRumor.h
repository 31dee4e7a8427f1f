#pragma once

#include "ui/UIControl.h"

namespace sorvane {

struct CharData;

// What is said to happen in each region that the character can enter. A rumour costs cash to hear, and all of them a probe.
class UIAdventureRumor : public UIControl {
public:
    static inline Ref<UIAdventureRumor> Instance;

    void StartRumorPanel() { LayerControl->OpenPopUpPage(*this); }
    void LoadRumorList(const CharData& charData);
    static bool IsRumourPanelActive() { return Instance && Instance->IsPanelShown(); }
    void CancelUnviel();

    void OnSceneLoad() override;
    void Open() override;
    void mClose() override { ForceQuit(); }
    void ForceQuit() override;
    bool CanBeClosePage() override { return true; }

private:
    void OnEventHit(int region);
    void UnlockAllEvent();

    int CurrentUnveilRegion = -1;
};

}  // namespace sorvane
