#include "screens/guild/UIGuildMode_Homepage.h"

#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "foundation/NumberText.h"
#include "game/GameManagerClock.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerGuild.h"
#include "layouts/Guild/DepartmentTab.h"
#include "layouts/Guild/Homepage.h"
#include "layouts/Guild/MultiPanel.h"
#include "screens/characters/CharacterTeamSelect.h"
#include "screens/characters/UICharacterTrainingSelector.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/common/UITopPanel.h"
#include "server/client/ClientData.h"
#include "server/records/GuildDepartment.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/TextInput.h"
#include "ui/UIFunction.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Guild::DepartmentTab, layouts::Guild::Homepage, layouts::Guild::MultiPanel;

namespace {

Fail ShowFailure() {
    return [](APIRequestFunc func, APIError error) { Popup::PopupMessage("", "Fail Msg " + GameText::APIFuncError(func, error)); };
}

UIElement& AddTab(SceneObject& list) { return *TheEngine().Layouts.Load("Guild/DepartmentTab")->Build(list).Get<UIElement>(); }

bool IsBuilt(const dbSectPlayerDepartment* department) {
    return department && department->CanBuildingFinish(GameManagerClock::ServerTimeRef());
}

}  // namespace

void UIGuildMode_Homepage::OnSceneLoad() {
    UIFunction::SetTabs(Panel[Homepage::TabControl], {[this] { StartCompanyPage(); }, [this] { StartGuildPage(); }});
    Panel->On(Homepage::Rename, [this] { StartSetGuildName(); });
    Panel->On(Homepage::RaiseCapital, [this] { SetCapitalProcurementRoster(); });
    Panel->On(Homepage::Back, [] { GameManagerFlow::Instance->GuildModeToStartMenu(); });
}

void UIGuildMode_Homepage::StartCompanyPanel() {
    UIFunction::OnTabSelect(Panel[Homepage::TabControl], 0);
    StartCompanyPage();
    LayerControl->OpenFullPage(*this);
    if (!Server().Sect) GameManagerGuild::Instance->GetGuildData(WhileHere([this] { RefreshDepartmentTabs(); }), ShowFailure());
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

GuildDeptState UIGuildMode_Homepage::GetGuildDeptState(const dbSectPlayerDepartment* spData, const GuildDepartmentData& gdData) {
    if (GameManagerGuild::Instance->GetGuildHQLevel() < gdData.UnlockRequirement) return GuildDeptState::Locked;
    if (!spData) return GuildDeptState::NotBuilt;
    return spData->IS_BuildingFree() ? GuildDeptState::Idle : GuildDeptState::Upgrading;
}

void UIGuildMode_Homepage::LoadGuildDeptTabs(DepartmentType type) {
    CurrentDeptType = type;
    SceneObject& list = Panel[Homepage::Departments];
    UIFunction::ClearList(list);
    int levels = 0;
    for (const GuildDepartmentData& department : GameManagerGuild::TempGuildDeptData()) {
        if (department.Type != type) continue;
        const dbSectPlayerDepartment* built = Server().GetSectDepartment(department.DepartmentID);
        if (built) levels += built->SPD_Level;
        SetupTab(AddTab(list), built, department);
    }
    Panel[Homepage::Nothing].SetShown(list.Children().empty());
    Panel[Homepage::Capital].SetText(ToText(GameManagerGuild::Instance->GetGuildCapitalCurrent()));
    Panel[Homepage::GuildName].SetText(Server().Sect ? Server().Sect->SEC_Name : "");
    UpdateGuildDeptUsageSlider(levels);
    if (UIGuildMode_MultiPanel::Instance) UIGuildMode_MultiPanel::Instance->LoadBuildOrders();
}

// The button does what is next here: it ends the work that is done, takes what there is to take, or begins a training.
void UIGuildMode_Homepage::SetupTab(UIElement& tab, const dbSectPlayerDepartment* built, const GuildDepartmentData& department) {
    const int id = static_cast<int>(department.DepartmentID), level = built ? built->SPD_Level : 0;
    const GuildDeptState state = GetGuildDeptState(built, department);
    UIFunction::SetupDepartmentTab(tab, built ? *built : dbSectPlayerDepartment(), department, state,
                                   [this](UIElement& tapped) { OnGuildDeptClicked(tapped); });
    auto text = [](const char* key, int value) { return GameText::InsertValues(Localization::Get(key), {ToText(value)}); };
    tab[DepartmentTab::Level].SetText(level > 0 ? text("Guild_Level", level) : "");
    tab[DepartmentTab::Effect].SetText(department.EffectInfo);
    tab[DepartmentTab::Next].SetText(state == GuildDeptState::Locked      ? text("Guild_HQLevelRequired", department.UnlockRequirement)
                                     : state == GuildDeptState::Upgrading ? Localization::Get("Guild_BuildOrders")
                                     : level >= department.MaxLevel       ? Localization::Get("Guild_MaxDeptLevelReached")
                                                                          : text("Guild_NextLevel", department.UpgradeCost(level + 1)));
    const char* act = IsBuilt(built)                                                           ? "Guild_FinishBuilding"
                      : GameManagerGuild::Instance->MinutesToYield(id) == 0                    ? "UI_Claim"
                      : department.DepartmentID == GuildDepartmentID::BattleStage && level > 0 ? "Guild_SkillTraining"
                                                                                               : nullptr;
    tab[DepartmentTab::ActButton].SetShown(act);
    if (!act) return;
    tab[DepartmentTab::ActText].SetText(Localization::Get(act));
    tab.On(DepartmentTab::Act, [this, id, built = IsBuilt(built)](UIElement& tapped) {
        if (built) return FinishUpgrade();
        if (GameManagerGuild::Instance->MinutesToYield(id) == 0) return OnGuildDeptResourceClaim(tapped);
        StartCombatSkillTrainPanel(id);
    });
}

void UIGuildMode_Homepage::UpdateGuildDeptUsageSlider(int usage) {
    Panel[Homepage::Levels].SetText(ToText(usage) + "/" + ToText(GameManagerGuild::Instance->GetGuildHQLevel()));
}

void UIGuildMode_Homepage::OnGuildDeptClicked(UIElement& tab) {
    IsBuilt(Server().GetSectDepartment(GuildDepartmentID{tab.EntryID})) ? FinishUpgrade() : OnGuildDeptUpgrade(tab.EntryID);
}

void UIGuildMode_Homepage::OnGuildDeptUpgrade(int deptID) {
    GameManagerGuild& game = *GameManagerGuild::Instance;
    const auto refuse = [](const std::string& reason) { UINotification::AddNoficationRequest(reason); };
    const GuildDepartmentData* department = game.GetGuildDeptData(deptID);
    if (!department) return;
    const dbSectPlayerDepartment* built = Server().GetSectDepartment(GuildDepartmentID{deptID});
    const GuildDeptState state = GetGuildDeptState(built, *department);
    if (state == GuildDeptState::Upgrading) return refuse("Upgrading Already");
    if (!game.IsGuildBuildSlotAvaliable()) return refuse("No Build Slots Avaliable");
    if (state == GuildDeptState::Locked)
        return refuse(GameText::InsertValues(Localization::Get("Guild_HQLevelRequired"), {ToText(department->UnlockRequirement)}));
    if (built && built->SPD_Level >= department->MaxLevel) return refuse(Localization::Get("Guild_MaxDeptLevelReached"));
    const int cost = game.GetDeptUpgradeCost(deptID);
    if (game.GetGuildCapitalCurrent() < cost) return refuse(Localization::Get("Guild_NotEnoughCapital"));
    Confirmation::StartConfirmationWindow(
        department->DepartmentName,
        department->Description + "\n" +
            GameText::InsertValues(Localization::Get("Guild_UpgradeDeptConfirmation"), {ToText(cost), department->DepartmentName}),
        WhileHere([this, deptID] {
            GameManagerGuild::Instance->GuildDept_Upgrade(
                deptID, WhileHere([this, deptID] {
                    // The first level of a department is there at once.
                    IsBuilt(Server().GetSectDepartment(GuildDepartmentID{deptID})) ? FinishUpgrade() : RefreshDepartmentTabs();
                }),
                ShowFailure());
        }));
}

// A new level may also change what the guild itself can do.
void UIGuildMode_Homepage::FinishUpgrade() {
    GameManagerGuild::Instance->GuildDept_UpgradeComplete(
        WhileHere([this] { GameManagerGuild::Instance->GetGuildData(WhileHere([this] { RefreshDepartmentTabs(); }), ShowFailure()); }),
        ShowFailure());
}

void UIGuildMode_Homepage::OnGuildDeptResourceClaim(UIElement& entry) {
    GameManagerGuild::Instance->GuildDept_ClaimResource(
        entry.EntryID, WhileHere([this](const RedeemRewardResult& reward) {
            UIRewardPanel::StartRewardPanel(reward, WhileHere([this] { RefreshDepartmentTabs(); }), Localization::Get("Dept Reward"));
        }),
        ShowFailure());
}

// ---- Characters at work

void UIGuildMode_Homepage::SetCapitalProcurementRoster() {
    CharacterTeamSelect::Instance->StartGuildCharSelection(
        static_cast<int>(Server().PlayerCharacters.size()), {},
        WhileHere([this](const std::vector<int>& idList) { OnConfirmCapitalProcurementRoster(idList); }),
        Localization::Get("Guild_RaiseCapital"));
}

void UIGuildMode_Homepage::OnConfirmCapitalProcurementRoster(const std::vector<int>& idList) {
    if (idList.empty()) return;
    GameManagerGuild::Instance->GuildDept_CapitalProcurement(idList, WhileHere([this] { RefreshDepartmentTabs(); }), ShowFailure());
}

void UIGuildMode_Homepage::StartCombatSkillTrainPanel(int deptID) {
    const auto onChosen = WhileHere([this, deptID](const std::vector<int>& idList) {
        if (idList.empty()) return;
        UICharacterTrainingSelector::Instance->StartCombatSkillSelection(
            idList[0],
            WhileHere([this, deptID, PCR_ID = idList[0]](int skillID) { OnConfirmCombatSkillTraining(deptID, PCR_ID, skillID); }));
    });
    CharacterTeamSelect::Instance->StartGuildCharSelection(1, {}, onChosen, Localization::Get("Guild_SkillTraining"));
}

void UIGuildMode_Homepage::OnConfirmCombatSkillTraining(int deptID, int pcrID, int skillID) {
    GameManagerGuild::Instance->GuildDept_SetCombatSkillTrainee(deptID, pcrID, skillID, WhileHere([this] { RefreshDepartmentTabs(); }),
                                                                ShowFailure());
}

// ---- The guild's name

void UIGuildMode_Homepage::StartSetGuildName() {
    TextInput::StartTextInputPanel(Localization::Get("Guild_RenameGuild"), "", Server().Sect ? Server().Sect->SEC_Name : "",
                                   WhileHere([this](const std::string& name) { OnConfirmGuildNameInput(name); }), true);
}

void UIGuildMode_Homepage::OnConfirmGuildNameInput(const std::string& guildName) {
    GameManagerGuild::Instance->SetPlayerGuildName(guildName, WhileHere([this] { RefreshDepartmentTabs(); }), ShowFailure());
}

// ---- Upgrades under way

void UIGuildMode_MultiPanel::LoadBuildOrders() {
    SceneObject& list = Panel[MultiPanel::Orders];
    UIFunction::ClearList(list);
    for (const dbSectPlayerDepartment& built : Server().SectDepartment)
        if (const GuildDepartmentData* row = GameManagerGuild::Instance->GetGuildDeptData(static_cast<int>(built.SPD_ID));
            row && !built.IS_BuildingFree())
            UIFunction::SetupBuildOrderTab(AddTab(list), built, *row, {});
    ShowPanel(!list.Children().empty());
}

}  // namespace sorvane
