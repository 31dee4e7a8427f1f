#pragma once

#include <vector>

#include "ui/UIControl.h"

namespace sorvane {

struct CharData;

// The roster: the characters that are being raised, and the way to a new one.
class UIStartMenuCharSelect : public UIControl {
public:
    static inline Ref<UIStartMenuCharSelect> Instance;

    void StartCharSelectPanel(const std::vector<CharData>& characters, int slots);
    void ExitCharSelect() { ForceQuit(); }

    void OnSceneLoad() override;
    bool CanBeClosePage() override { return true; }

private:
    void OnStartCharCreationHit();
};

}  // namespace sorvane
