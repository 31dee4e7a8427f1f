#include "screens/daily/UIOfficeScene.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManager.h"
#include "model/CharData.h"
#include "model/CompanyData.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "screens/characters/UICharStatusPanel.h"
#include "screens/characters/UICharacterInfo.h"
#include "screens/common/UIBillPayment.h"
#include "screens/common/UIMultiScenePanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/ActionButtons.h"
#include "screens/daily/UIActionChoice.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/store/UIItemInventory.h"
#include "server/client/ClientData.h"
#include "tables/GameText.h"
#include "ui/CompanyInfoViewer.h"
#include "ui/SlideShow.h"
#include "ui/UIFunctionSteps.h"
#include "ui/Widgets.h"

namespace sorvane {

namespace {}  // namespace

UIElement& UIOfficeScene::Button(ActionButton button) const { return Panel->SubLists[1][button]; }
UIElement& UIOfficeScene::GetWorkHard() const { return Button(WorkHard); }
UIElement& UIOfficeScene::GetSlackOff() const { return Button(SlackOff); }
UIElement& UIOfficeScene::GetSocialize() const { return Button(Socialize); }
UIElement& UIOfficeScene::GetItemInventory() const { return Button(ItemInventory); }
SceneObject& UIOfficeScene::GetJobRankLabel() const { return Panel->SubLists[0][0].Labels[1].Object(); }
SceneObject& UIOfficeScene::GetHelpButton() const { return Panel->GameObjects[8]; }

void UIOfficeScene::OnSceneLoad() {
    Layer = UILayer::SinglePlayerGame;
    const auto opens = [this](void (UIActionChoice::*start)()) {
        return [this, start](UIElement&) {
            UISoundPlayer::Play(UISound::ActionButton);
            DelayAction([start] { (UIActionChoice::Instance->*start)(); }, 0.3f);
        };
    };
    // What the month offers counts as seen from now on.
    const auto opensOffers = [this, opens](ActionButton button, ActionType type, void (UIActionChoice::*start)()) {
        return [this, button, type, open = opens(start)](UIElement& entry) {
            ActionButtons::SetNewMark(Button(button), false);
            GameManager::Instance->MarkInspectedAction(type, true);
            open(entry);
        };
    };
    Panel->SetOnClickAction({
        opens(&UIActionChoice::StartWorkActionPanel),
        opens(&UIActionChoice::StartSlackOffActionPanel),
        opens(&UIActionChoice::StartSocializeActionPanel),
        opens(&UIActionChoice::StartOfficeMeditationPanel),
        opensOffers(GetQuest, ActionType::GetQuest, &UIActionChoice::StartOfficeChallenge),
        opensOffers(JobChange, ActionType::JobChange, &UIActionChoice::StartCareerSwitchPanel),
        opens(&UIActionChoice::StartOfficeTakeLeavePanel),
    });
    Panel->AddAction(8, [](UIElement&) { UICharacterInfo::Instance->StartCharInfo_SinglePlay(); });
    Panel->AddAction(9, [](UIElement&) { SlideShow::StartSlideShowByID(HelpPage::Office); });
    Panel->SubLists[0][0].SetOnClickAction([](UIElement&) { CompanyInfoViewer::ViewCompanyInfo(Character()); });
    ActionButtons::SetRequirement(Button(Meditation), "OfficeScene_VeterancyRequirement", GameValues::MediationUnlock_Veterancy);
    ActionButtons::SetRequirement(Button(GetQuest), "OfficeScene_JobRankRequirement", GameValues::GetQuestUnlock_JobRank);
    ActionButtons::SetRequirement(Button(TakeLeave), "Home_DayRequirement", GameValues::TakeLeaveUnlock_ElapseDay);
    ActionButtons::SetRequirement(Button(JobChange), "OfficeScene_JobRankRequirement", GameValues::JobChangeUnlock_JobRank);
    Panel->AddAction(7, [](UIElement&) { UIItemInventory::StartRaisingInventory(); });
}

void UIOfficeScene::StartOfficeScene() { LayerControl->OpenPage(UIStartMenu::Instance, true, true, *this); }

// ---- what can be chosen ----

void UIOfficeScene::ApplyUnlockRules() {
    const CharData& character = Character();
    for (const ActionButton button : {WorkHard, SlackOff, Socialize, ItemInventory}) UIFunction::SetActionBlocker(Button(button), true);
    UIFunction::SetActionBlocker(Button(Meditation), character.Veterancy >= GameValues::MediationUnlock_Veterancy);
    UIFunction::SetActionBlocker(Button(GetQuest), character.JobRank >= GameValues::GetQuestUnlock_JobRank);
    UIFunction::SetActionBlocker(Button(TakeLeave), character.DayElapsed >= GameValues::TakeLeaveUnlock_ElapseDay);
    UIFunction::SetActionBlocker(Button(JobChange), character.JobRank >= GameValues::JobChangeUnlock_JobRank);
}

void UIOfficeScene::UpdateTakeLeaveLock(const CharData& charData) {
    if (!Instance) return;
    if (charData.LabourLock != LabourStatus::ForceWork) return Instance->ToggleTakeLeaveButton(!charData.AttemptedTakeLeave, 1);
    const auto status = std::ranges::find(charData.CharStatus, LabourStatus::ForceWork, &CharStatusEntry::LabourLock);
    Instance->ToggleTakeLeaveButton(false, status == charData.CharStatus.end() ? 1 : status->TurnRemain);
}

void UIOfficeScene::ToggleTakeLeaveButton(bool IsActive, int DaysLocked) {
    if (Character().DayElapsed >= GameValues::TakeLeaveUnlock_ElapseDay)
        ActionButtons::SetDaysToWait(Button(TakeLeave), IsActive ? 0 : DaysLocked);
}

void UIOfficeScene::UpdateJobChangeCooldown(int cooldownValue) {
    if (Character().JobRank >= GameValues::JobChangeUnlock_JobRank) ActionButtons::SetDaysToWait(Button(JobChange), cooldownValue);
}

void UIOfficeScene::RefreshNewMarks(const CharData& charData) {
    GameManager& game = *GameManager::Instance;
    const CharData& character = Character();
    const auto mark = [this](ActionButton button, bool isNew) { ActionButtons::SetNewMark(Button(button), isNew); };
    mark(SlackOff, game.HasNewGeneralActionAlert(charData, ActionType::Slackoff));
    mark(Socialize, game.HasNewGeneralActionAlert(charData, ActionType::Socialize));
    mark(Meditation,
         charData.Veterancy >= GameValues::MediationUnlock_Veterancy && game.HasNewGeneralActionAlert(charData, ActionType::Mediation));
    mark(TakeLeave,
         charData.DayElapsed >= GameValues::TakeLeaveUnlock_ElapseDay && game.HasNewGeneralActionAlert(charData, ActionType::TakeLeave));
    mark(GetQuest,
         character.JobRank >= GameValues::GetQuestUnlock_JobRank && !game.HasActionBeenInspected(character, ActionType::GetQuest));
    mark(JobChange, character.JobRank >= GameValues::JobChangeUnlock_JobRank && character.JobChangeCoolDown <= 0 &&
                        !game.HasActionBeenInspected(character, ActionType::JobChange));
}

void UIOfficeScene::SetInventoryAlert(bool IsActive) {
    if (Instance) ActionButtons::SetNewMark(Instance->Button(ItemInventory), IsActive);
}

// ---- the job ----

void UIOfficeScene::SetupJobInfoTag(int CompanyID, int jobRank) {
    LogInfo("Job Rank Update [Company " + ToText(CompanyID) + "][JobRank " + ToText(jobRank) + "]");
    const CompanyData* company = Tables().GetCompanyData(CompanyID);
    if (!company) return LogInfo("Invalid Company ID: " + ToText(CompanyID));
    UIElement& sceneTag = Panel->SubLists[0][0];
    sceneTag.Labels[0].SetText(company->CompanyName);
    sceneTag.Labels[1].SetText(GameText::GetJobTitle(company->Industry, jobRank, true));
}

void UIOfficeScene::RefreshOfficeJob(const CharData& charData) {
    SetupJobInfoTag(charData.CompanyID, charData.JobRank);
    const CompanyData* company = Tables().GetCompanyData(charData.CompanyID);
    if (!company || lastCompanyID_ == charData.CompanyID) return;
    SpriteMaster::GetBGOfficeSprite(Panel->Images[0], company->BGImageID);
    lastCompanyID_ = charData.CompanyID;
}

// ---- as a page ----

void UIOfficeScene::Refresh(const CharData& charData) {
    RefreshOfficeJob(charData);
    UpdateTakeLeaveLock(charData);
    UpdateJobChangeCooldown(charData.JobChangeCoolDown);
    RefreshNewMarks(charData);
}

void UIOfficeScene::Open() {
    exitConfirmed_ = false;
    mShow();
    if (UITopPanel::Instance) {
        UITopPanel::Instance->SetTopPanelMode(TopPanelMode::CharGeneral);
        UITopPanel::Instance->ForceCloseDropDownMenu();
    }
    UIItemInventory::RefreshNewItemAlert(false);
    buttonAnim_.Stop();
    buttonAnim_ = StartTask(ActionButtons::Emerge(Panel->SubLists[1].All()));
    UIMultiScenePanel::StartCalenderTab();
}

void UIOfficeScene::mShow() {
    ApplyUnlockRules();
    ShowPanel(true);
    UIBillPayment::UpdateMiniTab();
    const CharData* charData = GameManager::Instance->GetCharDataCache(false);
    Refresh(charData ? *charData : Character());
    UIMultiScenePanel::StartMultiPanel();
    if (UICharStatusPanel::Instance) UICharStatusPanel::Instance->StartCharStatusPanel(false);
}

void UIOfficeScene::mClose() {
    ShowPanel(false);
    UIMultiScenePanel::CloseMultiPanel();
    if (UICharStatusPanel::Instance) UICharStatusPanel::Instance->ClosePanel();
    UIBillPayment::ClosePaymentMiniTab();
}

void UIOfficeScene::ForceQuit() {
    exitConfirmed_ = true;
    ShowPanel(false);
}

}  // namespace sorvane
