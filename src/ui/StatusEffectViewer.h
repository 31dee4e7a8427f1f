#pragma once

#include "ui/UIControl.h"

namespace sorvane {

class StatusEffectRuntime;
struct CharStatusEntry;

// One status on a card: what a company's culture does, or a status of a character or a fighter.
class StatusEffectViewer : public UIControl {
public:
    static inline Ref<StatusEffectViewer> Instance;

    static void ViewCompanyCulture(int statusID);
    static void ViewCharStatusEffect(const CharStatusEntry& status);
    static void ViewBattleStatus(const StatusEffectRuntime& status);

    void OnSceneLoad() override;
    bool CanBeClosePage() override { return true; }
};

}  // namespace sorvane
