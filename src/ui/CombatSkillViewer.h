#pragma once

#include <string>

#include "ui/UIControl.h"

namespace sorvane {

// The details of a combat skill, whose levels the player can leaf through.
class CombatSkillViewer : public UIControl {
public:
    static inline Ref<CombatSkillViewer> Instance;

    // Opens at defaultLevel and compares the others with it. nameOverride, unless empty, takes the place of the name of a
    // strike or a technique.
    static void StartCombatSkillViewer(int skillID, const std::string& nameOverride = {}, int defaultLevel = 1);

    // For panels with the slots of the viewer: what a skill is at a level, and its effect at a level beside that at
    // another. False for a skill or a level that there isn't.
    static bool ShowSkill(UIElement& panel, int skillID, int level);
    static bool ShowLevel(UIElement& panel, int skillID, int level, int originalLevel);

    void OnSceneLoad() override;
    bool CanBeClosePage() override { return true; }

private:
    void ViewLevel(int level);
    void ViewLevelDetail(int step);
    void ExitSkillDetailPanel();

    int defaultLevel_ = 1, currentViewLevel_ = 1, currentSkillID_ = 0;
};

}  // namespace sorvane
