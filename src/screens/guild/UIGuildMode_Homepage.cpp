#include "screens/guild/UIGuildMode_Homepage.h"

#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "foundation/NumberText.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerGuild.h"
#include "screens/characters/CharacterTeamSelect.h"
#include "screens/common/UITopPanel.h"
#include "server/client/ClientData.h"
#include "server/records/GuildDepartment.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/UIFunction.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

namespace {

Fail ShowFailure() {
    return [](APIRequestFunc func, APIError error) { Popup::PopupMessage("", "Fail Msg " + GameText::APIFuncError(func, error)); };
}

UIElement& AddTab(SceneObject& list) { return *TheEngine().Layouts.Load("Guild/DepartmentTab")->Build(list).Get<UIElement>(); }

}  // namespace

void UIGuildMode_Homepage::OnSceneLoad() {
    enum Action { CompanyTab, GuildTab, RaiseCapital, Return };
    UIFunction::SetTabs(Panel->SubLists[0][0], CompanyTab, {[this] { StartCompanyPage(); }, [this] { StartGuildPage(); }});
    Panel->AddAction(RaiseCapital, [this](UIElement&) { SetCapitalProcurementRoster(); });
    Panel->AddAction(Return, [](UIElement&) { GameManagerFlow::Instance->GuildModeToStartMenu(); });
}

void UIGuildMode_Homepage::StartCompanyPanel() {
    UIFunction::OnTabSelect(Panel->SubLists[0][0], 0);
    StartCompanyPage();
    LayerControl->OpenFullPage(*this);
}

void UIGuildMode_Homepage::Open() {
    ShowPanel(true);
    mShow();
}

void UIGuildMode_Homepage::mShow() {
    UITopPanel::Instance->SetTopPanelMode(TopPanelMode::Default);
    UITopPanel::Instance->ForceCloseDropDownMenu();
}

// ---- Departments

GuildDeptState UIGuildMode_Homepage::GetGuildDeptState(const dbSectPlayerDepartment* SPData, const GuildDepartmentData& GDData) {
    if (GameManagerGuild::Instance->GetGuildHQLevel() < GDData.UnlockRequirement) return GuildDeptState::Locked;
    if (!SPData) return GuildDeptState::NotBuilt;
    return SPData->IS_BuildingFree() ? GuildDeptState::Idle : GuildDeptState::Upgrading;
}

void UIGuildMode_Homepage::LoadGuildDeptTabs(DepartmentType type) {
    CurrentDeptType = type;
    SceneObject& list = Panel->RectTrans[0];
    UIFunction::ClearList(list);
    int levels = 0;
    for (const GuildDepartmentData& department : GameManagerGuild::TempGuildDeptData()) {
        if (department.Type != type) continue;
        const dbSectPlayerDepartment* built = Server().GetSectDepartment(department.DepartmentID);
        if (built) levels += built->SPD_Level;
        UIFunction::SetupDepartmentTab(AddTab(list), built ? *built : dbSectPlayerDepartment(), department,
                                       GetGuildDeptState(built, department), [this](UIElement& tab) { OnGuildDeptUpgrade(tab.EntryID); });
    }
    Panel->GameObjects[0].SetShown(list.Children().empty());
    UpdateGuildDeptUsageSlider(levels);
}

void UIGuildMode_Homepage::UpdateGuildDeptUsageSlider(int Usage) {
    Panel->Labels[0].SetText(ToText(Usage) + "/" + ToText(GameManagerGuild::Instance->GetGuildHQLevel()));
}

void UIGuildMode_Homepage::OnGuildDeptUpgrade(int DeptID) {
    GameManagerGuild& game = *GameManagerGuild::Instance;
    if (!game.IsGuildBuildSlotAvaliable()) return UINotification::AddNoficationRequest("No Build Slots Avaliable");
    const GuildDepartmentData* department = game.GetGuildDeptData(DeptID);
    if (!department) return;
    const GuildDeptState state = GetGuildDeptState(Server().GetSectDepartment(GuildDepartmentID{DeptID}), *department);
    if (state == GuildDeptState::Upgrading) return UINotification::AddNoficationRequest("Upgrading Already");
    if (state == GuildDeptState::Locked)
        return UINotification::AddNoficationRequest(
            GameText::InsertValues(Localization::Get("Guild_HQLevelRequired"), {ToText(department->UnlockRequirement)}));
    if (game.GetGuildCapitalCurrent() < game.GetDeptUpgradeCost(DeptID))
        return UINotification::AddNoficationRequest(Localization::Get("Guild_NotEnoughCapital"));
    game.GuildDept_Upgrade(DeptID, WhileHere([this] { RefreshDepartmentTabs(); }), ShowFailure());
}

void UIGuildMode_Homepage::SetCapitalProcurementRoster() {
    CharacterTeamSelect::Instance->StartGuildCharSelection(
        static_cast<int>(Server().PlayerCharacters.size()), {},
        WhileHere([this](const std::vector<int>& IDList) { OnConfirmCapitalProcurementRoster(IDList); }),
        Localization::Get("Guild_RaiseCapital"));
}

void UIGuildMode_Homepage::OnConfirmCapitalProcurementRoster(const std::vector<int>& IDList) {
    GameManagerGuild::Instance->GuildDept_CapitalProcurement(IDList, {}, ShowFailure());
}

// ---- Upgrades under way

void UIGuildMode_MultiPanel::LoadBuildOrders() {
    SceneObject& list = Panel->RectTrans[0];
    UIFunction::ClearList(list);
    for (const dbSectPlayerDepartment& built : Server().SectDepartment)
        if (const GuildDepartmentData* row = GameManagerGuild::Instance->GetGuildDeptData(static_cast<int>(built.SPD_ID));
            row && !built.IS_BuildingFree())
            UIFunction::SetupBuildOrderTab(AddTab(list), built, *row, {});
    ShowPanel(!list.Children().empty());
}

}  // namespace sorvane
