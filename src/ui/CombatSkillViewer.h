#pragma once

#include <string>

#include "ui/UIControl.h"

namespace sorvane {

// The details of a combat skill, whose levels the player can leaf through.
class CombatSkillViewer : public UIControl {
public:
    static inline Ref<CombatSkillViewer> Instance;

    // Opens at defaultLevel and compares the others with it. NameOverride, unless empty, takes the place of the name of a
    // strike or a technique.
    static void StartCombatSkillViewer(int SkillID, const std::string& NameOverride = {}, int defaultLevel = 1);

    void OnSceneLoad() override;
    bool CanBeClosePage() override { return true; }

private:
    // What changes with the level.
    void ViewLevel(int level);
    void ViewLevelDetail(int step);
    void ExitSkillDetailPanel();

    int defaultLevel_ = 1, currentViewLevel_ = 1, currentSkillID_ = 0;
};

}  // namespace sorvane
