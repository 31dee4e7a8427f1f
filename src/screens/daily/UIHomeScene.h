#pragma once

#include "ui/UIControl.h"

namespace sorvane {

// The hours at home.
class UIHomeScene : public UIControl {
public:
    static inline Ref<UIHomeScene> Instance;

    void StartHomeScene() { LayerControl->OpenFullPage(*this); }

    void OnSceneLoad() override;
};

}  // namespace sorvane
