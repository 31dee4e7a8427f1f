#pragma once

#include <vector>

#include "ui/UIControl.h"

namespace sorvane {

class UIElement;
struct dbSectEvent;
struct dbSectPlayerEvent;

// The events of the guild: boss hunts and team battles, into which the player sends a character.
class UIGuildMode_Event : public UIControl {
public:
    static inline Ref<UIGuildMode_Event> Instance;

    void TestStartGuildEventPanel();
    void RefreshEventList();

    void OnSceneLoad() override;
    bool CanBeClosePage() override { return true; }

private:
    void SetupGuildEventTab(UIElement& tab, const dbSectEvent& eventData, const dbSectPlayerEvent* playerData);
    void OnGuildEventStartBattle(int steID, int stageIndex);
    void OnConfirmGuildBattle(int steID, int stageIndex, const std::vector<int>& pcrIDs);

    Ref<UIElement> CurrentExpanded;
};

}  // namespace sorvane
