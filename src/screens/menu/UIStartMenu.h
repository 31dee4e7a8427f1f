#pragma once

#include "ui/UIControl.h"

namespace sorvane {

// The first page after the log-in, with a tab for each way on.
class UIStartMenu : public UIControl {
public:
    static inline Ref<UIStartMenu> Instance;

    void LaunchStartMenu();
    void ExitStartMenu() { ShowPanel(false); }
    // Runs once, when the menu next opens.
    void SetOnStartMenuLoadAction(Done action) { onStartMenuLoadAction_ = std::move(action); }
    // Fetches the roster and opens it.
    void StartCharSelectionPanel();

    void OnSceneLoad() override;
    void Open() override;
    void mShow() override;
    bool CanBeClosePage() override { return true; }

private:
    Done onStartMenuLoadAction_;
};

}  // namespace sorvane
