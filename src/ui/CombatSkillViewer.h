#pragma once

#include <string>

#include "ui/UIControl.h"

namespace sorvane {

enum class CombatSkillType : int32_t;
struct CharReward;
struct FoundationTechData;
struct InnerStrengthData;
struct SpecialStrikeData;

// The details of a combat skill, whose levels the player can leaf through.
class CombatSkillViewer : public UIControl {
public:
    static inline Ref<CombatSkillViewer> Instance;

    // Opens at defaultLevel and compares the others with it. NameOverride, unless empty, takes the place of the name of a
    // strike or a technique.
    static void StartCombatSkillViewer(int SkillID, const std::string& NameOverride = {}, int defaultLevel = 1);

    void OnSceneLoad() override;
    void Open() override {}
    void mShow() override {}
    bool CanBeClosePage() override { return true; }

private:
    void StartInnerStrengthDetailPanel();
    void StartSpecialStrikeDetailPanel(const std::string& NameOverride);
    void StartFoundationDetailPanel(const std::string& NameOverride);
    // What changes with the level; false when the viewer had to close.
    bool SetEffectInfo(int level);
    void SetEffectInfo(const InnerStrengthData& data, int level);
    void SetEffectInfo(const SpecialStrikeData& data, int level);
    bool SetEffectInfo(const FoundationTechData& data, int level);
    void SetLevel(int level, int maxLevel, const CharReward& SkillUpReward);
    void ViewLevelDetail(int step);
    void ExitWithNote(const std::string& note);

    int defaultLevel_ = 1, currentViewLevel_ = 1, currentSkillID_ = 0;
    CombatSkillType currentSkillListType_{};
};

}  // namespace sorvane
