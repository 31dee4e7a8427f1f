#pragma once

#include "model/CombatSkillType.h"
#include "screens/characters/CombatSkillPage.h"

namespace sorvane {

struct CharData;

// At home: experience raises one of the character's martial arts by a level, as far as the rooms for it go.
class UICombatTraining : public CombatSkillPage {
public:
    static inline Ref<UICombatTraining> Instance;

    void StartCombatTrainingPanel_SinglePlay();
    void ExitTrainingPanel(bool isTap = false);

    // --- for the tutorial ---
    UIElement& GetTrainingPanel() const { return *Panel; }
    UIElement& GetTabControl() const { return TabControls(); }
    // The technique that it trains; none when the list lacks it.
    UIElement* GetTutorialUpgradeTarget() const { return FindSkillTab(30004); }
    // Each runs once: after the next list of techniques, and with the next step of training.
    void SetOnFTListLoad(Done action) { onFTListLoaded_ = std::move(action); }
    void SetOnSkillUpgradeAction(Done action) { onSkillUpgrade_ = std::move(action); }

    void OnSceneLoad() override;
    void Open() override;
    void mShow() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override;

private:
    struct Kind;

    static const Kind& KindOf(CombatSkillType type);
    void ShowSkills(CombatSkillType type);
    void RefreshTabControlAlerts();
    void OnSkillSelected(UIElement& entry);
    void StartDetailPanel(int skillID);
    void ViewLevel(int level);
    void BrowseCombatSkillLevels();
    void ToggleBookMarkSkill();
    void ConfirmTraining();
    void OnDetailClosed() override;

    CombatSkillType currentSkillType_ = CombatSkillType::SpecialStrike;
    Done onSkillUpgrade_, onFTListLoaded_;
};

}  // namespace sorvane
