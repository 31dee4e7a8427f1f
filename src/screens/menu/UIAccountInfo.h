#pragma once

#include "ui/UIControl.h"

namespace sorvane {

// Whose account this device plays with. Nothing in the game opens it.
class UIAccountInfo : public UIControl {
public:
    static inline Ref<UIAccountInfo> Instance;

    void StartAccountInfoPanel();

    void OnSceneLoad() override;
    bool CanBeClosePage() override { return true; }
};

}  // namespace sorvane
