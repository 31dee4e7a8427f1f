/*
 * Declares the two guild screens, each reached through its static Instance. The homepage is
 * entered by StartCompanyPanel, and its other public methods start an action that the private ones
 * carry on once the player has chosen or the server has answered. The popup keeps no state of its
 * own and is filled anew by LoadBuildOrders.
 */
#pragma once

#include <vector>

#include "server/records/SectRecords.h"
#include "ui/UIControl.h"
#include "ui/UIFunctionJobs.h"

namespace sorvane {

struct GuildDepartmentData;
struct RedeemRewardResult;

// The guild seen as a company: its departments, on two pages, and what can be done in them.
class UIGuildMode_Homepage : public UIControl {
public:
    static inline Ref<UIGuildMode_Homepage> Instance;

    void StartCompanyPanel();
    void StartCompanyPage() { LoadGuildDeptTabs(DepartmentType::Company); }
    void StartGuildPage() { LoadGuildDeptTabs(DepartmentType::Guild); }
    // The common end of the actions: it keeps the page type and rereads the records.
    void RefreshDepartmentTabs() { LoadGuildDeptTabs(CurrentDeptType); }

    // Without a record the department is not built yet.
    static GuildDeptState GetGuildDeptState(const dbSectPlayerDepartment* spData, const GuildDepartmentData& gdData);
    void OnGuildDeptUpgrade(int deptID);
    void OnGuildDeptResourceClaim();
    void SetCapitalProcurementRoster();
    void StartCombatSkillTrainPanel(int deptID);
    void StartSetGuildName();

    void OnSceneLoad() override;
    void Open() override;
    void mShow() override;
    bool CanBeClosePage() override { return true; }

private:
    void LoadGuildDeptTabs(DepartmentType type);
    void SetupTab(UIElement& tab, const dbSectPlayerDepartment* built, const GuildDepartmentData& department);
    void UpdateGuildDeptUsageSlider();
    // Takes the sum by value, since it is handed on from one reply to the next.
    void TakeYields(RedeemRewardResult taken);
    void ShowYields(const RedeemRewardResult& taken);
    void OnGuildDeptClicked(UIElement& tab);
    void FinishUpgrade();
    static void TellTraining(int pcrID, int skillID);
    void OnConfirmCombatSkillTraining(int deptID, int pcrID, int skillID);
    void OnConfirmGuildNameInput(const std::string& guildName);
    void OnConfirmCapitalProcurementRoster(const std::vector<int>& idList);

    // Written by LoadGuildDeptTabs alone; read when a reply redraws the page.
    DepartmentType CurrentDeptType = DepartmentType::Company;
};

// The departments' upgrades under way.
class UIGuildMode_MultiPanel : public UIControl {
public:
    static inline Ref<UIGuildMode_MultiPanel> Instance;

    void LoadBuildOrders();

    void OnSceneLoad() override;
    bool CanBeClosePage() override { return true; }
};

}  // namespace sorvane
