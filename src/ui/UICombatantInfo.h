#pragma once

#include <string>
#include <vector>

#include "ui/UIControl.h"

namespace sorvane {

class CombatantRuntime;
class UIElement;
struct CombatCharData;

// All about one fighter: who it is, its figures, its skills, and in a running battle its statuses and teammates.
class UICombatantInfo : public UIControl {
public:
    static inline Ref<UICombatantInfo> Instance;

    // A fighter of the running battle, or one that is only shown there, as a friend's helper.
    static void StartCombatantInfo(const CombatantRuntime& combatant, const CombatCharData& charData);
    // One outside of any battle.
    static void StartCombatantInfo(const CombatCharData& CombatChar);
    static void StartCombatantInfo_NPC(int NPC_ID, int StarGrade = 0);

    void OnSceneLoad() override;
    void mShow() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override { return true; }

private:
    int currentCombatantID_ = -1;
    std::vector<Ref<UIElement>> battleStatusTabs_;
};

}  // namespace sorvane
