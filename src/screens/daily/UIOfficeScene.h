#pragma once

#include "ui/UIControl.h"

namespace sorvane {

struct CharData;

// The office hours of a day: each button leads to the choices of one kind of action.
class UIOfficeScene : public UIControl {
public:
    static inline Ref<UIOfficeScene> Instance;

    void StartOfficeScene();
    static bool IsOfficeSceneActive() { return Instance && Instance->IsPanelShown(); }
    void RefreshOfficeJob(const CharData& charData);

    void OnSceneLoad() override;
    void Open() override;
    void mShow() override;
    void ForceQuit() override;
    bool CanBeClosePage() override;

private:
    bool exitConfirmed_ = false;
};

}  // namespace sorvane
