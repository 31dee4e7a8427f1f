/*
 * Draws the guild's departments from the records held on this device and sends what the player
 * orders there to the server through GameManagerGuild. LoadGuildDeptTabs rebuilds the page as a
 * whole, and SetupTab settles what one department's tab says and which button it offers. The
 * actions follow one path: check here, ask the player where a choice is needed, send the request,
 * then come back to RefreshDepartmentTabs, which redraws the page last chosen. Refused requests
 * end in the message from ShowFailure. The second screen is a popup that lists the upgrades under
 * way with the minutes they still need.
 */
#include "screens/guild/UIGuildMode_Homepage.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "game/GameManagerClock.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerGuild.h"
#include "layouts/Guild/DepartmentTab.h"
#include "layouts/Guild/Homepage.h"
#include "layouts/Guild/MultiPanel.h"
#include "model/APIError.h"
#include "model/GuildCharData.h"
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

// The function handed back captures nothing, so it depends on no page and can serve any request
// made here.
Fail ShowFailure() {
    return [](APIRequestFunc func, APIError error) {
        Popup::PopupMessage("", Localization::Get("Fail Msg") + "\n" + GameText::APIFuncError(func, error));
    };
}

// Both screens in these sources build their rows from this one layout, then fill the same
// DepartmentTab fields with different texts.
UIElement& AddTab(SceneObject& list) { return *TheEngine().Layouts.Load("Guild/DepartmentTab")->Build(list).Get<UIElement>(); }

// Zero minutes left means that there is something to claim. The claim button and the chain of
// claims in TakeYields both go by this test, so the button shows just when a claim would be sent.
bool HasYield(const GuildDepartmentData& department) {
    return GameManagerGuild::Instance->MinutesToYield(static_cast<int>(department.DepartmentID)) == 0;
}

// True once the work can be ended by the server's clock. A null record, a department not built
// yet, gives false, so callers may pass on a lookup's result unchecked.
bool IsBuilt(const dbSectPlayerDepartment* department) {
    return department && department->CanBuildingFinish(GameManagerClock::ServerTimeRef());
}

}  // namespace

void UIGuildMode_Homepage::OnSceneLoad() {
    // The order counts: the company page is tab 0, the one that StartCompanyPanel selects.
    UIFunction::SetTabs(Panel[Homepage::TabControl], {[this] { StartCompanyPage(); }, [this] { StartGuildPage(); }});
    Panel->On(Homepage::Rename, [this] { StartSetGuildName(); });
    Panel->On(Homepage::RaiseCapital, [this] { SetCapitalProcurementRoster(); });
    Panel->On(Homepage::ClaimAll, [this] { OnGuildDeptResourceClaim(); });
    Panel->On(Homepage::ShowOrders, [] { UIGuildMode_MultiPanel::Instance->LoadBuildOrders(); });
    Panel->On(Homepage::Back, [] { GameManagerFlow::Instance->GuildModeToStartMenu(); });
}

void UIGuildMode_Homepage::StartCompanyPanel() {
    ServerData& data = Server();
    // Guild and departments are dropped together. The page below is drawn before the server
    // answers, so old records left here would show another player's levels until then.
    if (data.Sect && data.Sect->PLY_ID != data.playerInfo.PLY_ID) {  // of somebody who played here before
        data.Sect.reset();
        data.SectDepartment.clear();
    }
    // The page is drawn at once from what is held here, and again when GetGuildData has succeeded.
    // If that fails, the first drawing stays and the player gets the message.
    UIFunction::OnTabSelect(Panel[Homepage::TabControl], 0);
    StartCompanyPage();
    LayerControl->OpenFullPage(*this);
    GameManagerGuild::Instance->GetGuildData(WhileHere([this] { RefreshDepartmentTabs(); }), ShowFailure());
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
    // The headquarters' level is asked before the record, so a department below its requirement is
    // Locked even if it has one. With a requirement of 3, level 2 gives Locked and level 3 goes on
    // to the next line.
    if (GameManagerGuild::Instance->GetGuildHQLevel() < gdData.UnlockRequirement) return GuildDeptState::Locked;
    if (!spData) return GuildDeptState::NotBuilt;
    return spData->IS_BuildingFree() ? GuildDeptState::Idle : GuildDeptState::Upgrading;
}

void UIGuildMode_Homepage::LoadGuildDeptTabs(DepartmentType type) {
    // Kept for RefreshDepartmentTabs, so that a reply from the server redraws the page the player
    // is on rather than the first one.
    CurrentDeptType = type;
    SceneObject& list = Panel[Homepage::Departments];
    UIFunction::ClearList(list);
    const std::vector<GuildDepartmentData>& departments = GameManagerGuild::TempGuildDeptData();
    // Departments without a record get a tab too: GetSectDepartment's result goes to SetupTab as
    // it is, and null there means not built.
    for (const GuildDepartmentData& department : departments)
        if (department.Type == type) SetupTab(AddTab(list), Server().GetSectDepartment(department.DepartmentID), department);
    Panel[Homepage::Nothing].SetShown(list.Children().empty());
    Panel[Homepage::Capital].SetText(ToText(GameManagerGuild::Instance->GetGuildCapitalCurrent()));
    Panel[Homepage::GuildName].SetText(Server().Sect ? Server().Sect->SEC_Name : "");
    // This looks at the departments of both pages, not just the type on show, because a claim
    // isn't limited to one page either. The button can therefore appear above a list that has
    // nothing to claim.
    Panel[Homepage::ClaimButton].SetShown(std::ranges::any_of(departments, HasYield));
    Panel[Homepage::OrdersButton].SetShown(
        std::ranges::any_of(Server().SectDepartment, [](const dbSectPlayerDepartment& built) { return !built.IS_BuildingFree(); }));
    UpdateGuildDeptUsageSlider();
}

// The button does what is next here: it ends the work that is done, or begins a training.
void UIGuildMode_Homepage::SetupTab(UIElement& tab, const dbSectPlayerDepartment* built, const GuildDepartmentData& department) {
    // Level 0 stands for a department without a record. The lines below rely on it: no level text,
    // the cost of level 1 as the next one, and no training.
    const int id = static_cast<int>(department.DepartmentID), level = built ? built->SPD_Level : 0;
    const GuildDeptState state = GetGuildDeptState(built, department);
    // Without a record a default one takes its place, as the function wants an object and not a
    // pointer. It lives only until this call returns.
    UIFunction::SetupDepartmentTab(tab, built ? *built : dbSectPlayerDepartment(), department, state,
                                   [this](UIElement& tapped) { OnGuildDeptClicked(tapped); });
    auto text = [](const char* key, int value) { return GameText::InsertValues(Localization::Get(key), {ToText(value)}); };
    tab[DepartmentTab::Level].SetText(level > 0 ? text("Guild_Level", level) : "");
    tab[DepartmentTab::Effect].SetText(department.EffectInfo);
    // The first case that holds wins, so a department that can't be built yet says so even if it
    // is also locked. In the last case the number put into the text is the cost of the next level,
    // not the level: at level 2 it is UpgradeCost(3).
    tab[DepartmentTab::Next].SetText(!GuildDepartment::CanBeBuilt(department) ? Localization::Get("Guild_NotOpen")
                                     : state == GuildDeptState::Locked        ? text("Guild_HQLevelRequired", department.UnlockRequirement)
                                     : state == GuildDeptState::Upgrading     ? Localization::Get("Guild_BuildOrders")
                                     : level >= department.MaxLevel           ? Localization::Get("Guild_MaxDeptLevelReached")
                                                                              : text("Guild_NextLevel", department.UpgradeCost(level + 1)));
    // Finished work goes before training. A BattleStage at level 2 whose upgrade is done offers to
    // finish it, and offers training again after the redraw; at level 0 with nothing finished it
    // has no button.
    const char* act = IsBuilt(built)                                                           ? "Guild_FinishBuilding"
                      : department.DepartmentID == GuildDepartmentID::BattleStage && level > 0 ? "Guild_SkillTraining"
                                                                                               : nullptr;
    tab[DepartmentTab::ActButton].SetShown(act);
    if (!act) return;
    tab[DepartmentTab::ActText].SetText(Localization::Get(act));
    // The lambda keeps the id and the answer of IsBuilt, not the pointer to the record, which may
    // be gone by the time of the tap. The button so does what its text said when the tab was
    // drawn.
    tab.On(DepartmentTab::Act, [this, id, built = IsBuilt(built)] { built ? FinishUpgrade() : StartCombatSkillTrainPanel(id); });
}

void UIGuildMode_Homepage::UpdateGuildDeptUsageSlider() {
    const GameManagerGuild& game = *GameManagerGuild::Instance;
    Panel[Homepage::Levels].SetText(ToText(game.GetGuildLevels()) + "/" + ToText(game.GetGuildLevelLimit()));
}

void UIGuildMode_Homepage::OnGuildDeptClicked(UIElement& tab) {
    // Here the record is looked up anew at the tap, so work that came to its end since the tab was
    // drawn is finished rather than refused as still under way.
    IsBuilt(Server().GetSectDepartment(GuildDepartmentID{tab.EntryID})) ? FinishUpgrade() : OnGuildDeptUpgrade(tab.EntryID);
}

void UIGuildMode_Homepage::OnGuildDeptUpgrade(int deptID) {
    GameManagerGuild& game = *GameManagerGuild::Instance;
    const auto refuse = [](const std::string& reason) { UINotification::AddNoficationRequest(Localization::Get(reason)); };
    const GuildDepartmentData* department = game.GetGuildDeptData(deptID);
    if (!department) return;
    if (!GuildDepartment::CanBeBuilt(*department)) return refuse("Guild_NotOpen");
    const dbSectPlayerDepartment* built = Server().GetSectDepartment(GuildDepartmentID{deptID});
    const GuildDeptState state = GetGuildDeptState(built, *department);
    // The order decides which reason the player reads. A running upgrade is named before the build
    // slots are checked, since it may be the very one that takes the last slot.
    if (state == GuildDeptState::Upgrading) return refuse("Upgrading Already");
    if (!game.IsGuildBuildSlotAvaliable()) return refuse("No Build Slots Avaliable");
    if (state == GuildDeptState::Locked)
        return UINotification::AddNoficationRequest(
            GameText::InsertValues(Localization::Get("Guild_HQLevelRequired"), {ToText(department->UnlockRequirement)}));
    if (built && built->SPD_Level >= department->MaxLevel) return refuse("Guild_MaxDeptLevelReached");
    const int cost = game.GetDeptUpgradeCost(deptID);
    // Capital equal to the cost is enough: 500 pays for 500, 499 is refused.
    if (game.GetGuildCapitalCurrent() < cost) return refuse("Guild_NotEnoughCapital");
    // As the first level is. This device's clock may be behind the server's, so it isn't asked.
    const bool isThereAtOnce = department->UpgradeTime(built ? built->SPD_Level + 1 : 1) == 0;
    // The time was asked for the level being bought: a department at level 2 asks for level 3, one
    // without a record for level 1. If it is zero, FinishUpgrade follows as soon as the order has
    // succeeded; otherwise the tabs are just redrawn. Nothing is sent before the player confirms.
    Confirmation::StartConfirmationWindow(
        department->DepartmentName,
        department->Description + "\n" +
            GameText::InsertValues(Localization::Get("Guild_UpgradeDeptConfirmation"), {ToText(cost), department->DepartmentName}),
        WhileHere([this, deptID, isThereAtOnce] {
            GameManagerGuild::Instance->GuildDept_Upgrade(
                deptID, WhileHere([this, isThereAtOnce] { isThereAtOnce ? FinishUpgrade() : RefreshDepartmentTabs(); }), ShowFailure());
        }));
}

// A new level may also change what the guild itself can do.
void UIGuildMode_Homepage::FinishUpgrade() {
    // Two requests in a row: the guild's data is fetched only after the completion has succeeded,
    // and the tabs are redrawn only after that. No department is named, so the tab, its button and
    // an upgrade that takes no time can share this method.
    GameManagerGuild::Instance->GuildDept_UpgradeComplete(
        WhileHere([this] { GameManagerGuild::Instance->GetGuildData(WhileHere([this] { RefreshDepartmentTabs(); }), ShowFailure()); }),
        ShowFailure());
}

void UIGuildMode_Homepage::OnGuildDeptResourceClaim() { TakeYields({}); }

// The server pays one department after the other; the player sees the sum.
void UIGuildMode_Homepage::TakeYields(RedeemRewardResult taken) {
    // The end of the chain. Each successful claim calls this method again with the sum so far,
    // until no department is due or a claim fails.
    if (std::ranges::none_of(GameManagerGuild::TempGuildDeptData(), HasYield)) return ShowYields(taken);
    GameManagerGuild::Instance->GuildDept_ClaimResource(
        0, WhileHere([this, taken](const RedeemRewardResult& reward) {
            // The captured sum is const inside the lambda, hence the copy. Items are merged by
            // type: 100 of one type and then 50 of the same become one entry of 150, while a new
            // type gets an entry of its own.
            RedeemRewardResult sum = taken;
            for (const NetworkItem& item : reward.OriginalRedeemItems) {
                const auto known = std::ranges::find(sum.OriginalRedeemItems, item.Type, &NetworkItem::Type);
                if (known == sum.OriginalRedeemItems.end())
                    sum.OriginalRedeemItems.push_back(item);
                else
                    known->Amount += item.Amount;
            }
            TakeYields(std::move(sum));
        }),
        WhileHere([this, taken](APIRequestFunc func, APIError error) {
            // It knows of less than this page did.
            if (error == APIError::SectDepartmentActionTimeNotEnough)
                GameManagerGuild::Instance->GetGuildData(WhileHere([this] { RefreshDepartmentTabs(); }), ShowFailure());
            else
                ShowFailure()(func, error);
            // What earlier claims of this chain brought is shown even though this one failed. If
            // the server says that it is too early, the player gets no error; the guild's data is
            // fetched again instead, to bring this device's view back in line.
            ShowYields(taken);
        }));
}

void UIGuildMode_Homepage::ShowYields(const RedeemRewardResult& taken) {
    // With nothing taken there is no reward to show, but the page is still redrawn so that the
    // claim button matches the present state.
    if (taken.OriginalRedeemItems.empty()) return RefreshDepartmentTabs();
    UIRewardPanel::StartRewardPanel(taken, WhileHere([this] { RefreshDepartmentTabs(); }), Localization::Get("Dept Reward"));
}

// ---- Characters at work

void UIGuildMode_Homepage::SetCapitalProcurementRoster() {
    // A full treasury is refused before any character is chosen: 1000 of 1000 stops here, 999 goes
    // on. Without a guild record the check is skipped.
    if (const auto& guild = Server().Sect; guild && guild->SEC_Coin >= guild->SEC_CoinLimit)
        return UINotification::Refuse(Localization::Get("Guild_CapitalFull"));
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
    // Two choices follow each other: first the character, then the skill. The department's id and
    // the character's travel along in the captures, as no field of the page keeps them. An empty
    // choice ends it without a request.
    const auto onChosen = WhileHere([this, deptID](const std::vector<int>& idList) {
        if (idList.empty()) return;
        UICharacterTrainingSelector::Instance->StartCombatSkillSelection(
            idList[0],
            WhileHere([this, deptID, PCR_ID = idList[0]](int skillID) { OnConfirmCombatSkillTraining(deptID, PCR_ID, skillID); }));
    });
    CharacterTeamSelect::Instance->StartGuildCharSelection(1, {}, onChosen, Localization::Get("Guild_SkillTraining"));
}

void UIGuildMode_Homepage::OnConfirmCombatSkillTraining(int deptID, int pcrID, int skillID) {
    // The message comes after the server's yes, because TellTraining reads the level reached from
    // the character's data.
    GameManagerGuild::Instance->GuildDept_SetCombatSkillTrainee(deptID, pcrID, skillID, WhileHere([this, pcrID, skillID] {
                                                                    TellTraining(pcrID, skillID);
                                                                    RefreshDepartmentTabs();
                                                                }),
                                                                ShowFailure());
}

void UIGuildMode_Homepage::TellTraining(int pcrID, int skillID) {
    // If there is no data for the character, the message is left out; the training itself has
    // already been accepted.
    if (const std::optional<GuildCharData> trained = GameManagerGuild::GetGuildCharData(pcrID))
        UINotification::AddNoficationRequest(GameText::InsertValues(
            Localization::Get("Guild_SkillTrained"), {GameText::GetSpecialStrikeName(skillID), ToText(trained->GetSSComboLevel(skillID))}));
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

void UIGuildMode_MultiPanel::OnSceneLoad() {
    Panel->On(MultiPanel::Close, [this] { LayerControl->ClosePage(this); });
}

void UIGuildMode_MultiPanel::LoadBuildOrders() {
    SceneObject& list = Panel[MultiPanel::Orders];
    UIFunction::ClearList(list);
    // Read once, so that the rows are all measured against the same moment.
    const DateTime now = GameManagerClock::ServerTimeRef();
    for (const dbSectPlayerDepartment& built : Server().SectDepartment) {
        const GuildDepartmentData* row = GameManagerGuild::Instance->GetGuildDeptData(static_cast<int>(built.SPD_ID));
        // Departments at rest are passed over, and so are records whose department has no row in
        // the table, since the name and the tab need one.
        if (!row || built.IS_BuildingFree()) continue;
        UIElement& tab = AddTab(list);
        UIFunction::SetupBuildOrderTab(tab, built, *row, {});
        // Rounded up, so that work with 90 seconds to go shows 2 minutes and not 1. Work past its
        // end would come out negative and is held at 0.
        const int minutes = std::max(0, CeilToInt((built.SPD_BuildingFreeTime - now).TotalSeconds() / 60));
        tab[DepartmentTab::Effect].SetText(row->DepartmentName);
        tab[DepartmentTab::Next].SetText(GameText::InsertValues(Localization::Get("Guild_MinutesLeft"), {ToText(minutes)}));
        tab[DepartmentTab::ActButton].SetShown(false);
    }
    LayerControl->OpenPopUpPage(*this);
}

}  // namespace sorvane
