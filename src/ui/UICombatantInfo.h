#pragma once

#include <string>
#include <vector>

#include "ui/UIControl.h"

namespace sorvane {

class CombatantRuntime;
class UIElement;
struct CombatCharData;
struct InnerStrengthData;
struct SpecialStrikeData;

// All about one fighter: who it is, its figures, its skills, and in a running battle its statuses and teammates.
class UICombatantInfo : public UIControl {
public:
    static inline Ref<UICombatantInfo> Instance;

    // A fighter of the running battle, or one that is only shown there, as a friend's helper.
    static void StartCombatantInfo(const CombatantRuntime& combatant, const CombatCharData& charData);
    // One outside of any battle.
    static void StartCombatantInfo(const CombatCharData& combatChar);
    static void StartCombatantInfo_NPC(int npcID, int starGrade = 0);

    void OnSceneLoad() override;
    void OnSceneUnload() override;
    void mClose() override;
    void ForceQuit() override { ShowPanel(false); }
    bool CanBeClosePage() override { return true; }

private:
    // In one of the page's five places for skills.
    struct Skill {
        int ID, Level;
        bool IsCustom;
        const CombatantRuntime* Combatant;  // none outside of a battle
    };
    void OpenFor(const CombatCharData& data, const CombatantRuntime* combatant);
    void ViewCombatantInfo(const CombatantRuntime& combatant, const CombatCharData& charData);
    void UpdateNamePanel(const CombatCharData& data, int teamMemberID);
    void UpdateSummary(const CombatCharData& data);
    void UpdateCombatStat(const CombatantRuntime& combatant);
    void UpdateCombatStat(const CombatCharData& data);
    void UpdateCombatSkills(const CombatCharData& data, const CombatantRuntime* combatant);
    static void ShowInnerStrength(UIElement& slot, const Skill& skill);
    static void ShowStrike(UIElement& slot, const Skill& skill, bool isUltimate);
    void UpdateBattleStatus(const CombatantRuntime* combatant);
    void ShowTeammate(bool isNext);
    const CombatantRuntime* GetTeammateByOrder(bool isNext) const;
    // Brings a part of the page to the top: 0 who it is, 1 its figures, 2 its statuses.
    void SnapTo(int part);

    Ref<SceneObject> parts_[3];
    const CombatantRuntime* combatant_ = nullptr;  // used while its battle runs
    std::vector<Ref<UIElement>> battleStatusTabs_;
};

}  // namespace sorvane
