/*
 * Runs the page for a day's office hours, where a button leads to one kind of action. OnSceneLoad
 * wires the buttons and their requirement texts once, while Open and mShow bring the page up and
 * call Refresh. Refresh first applies the unlock thresholds, then overlays the day-dependent
 * state: sign and background, leave lock, job change cooldown and "new" marks. The static updaters
 * can be called from elsewhere and do nothing while there is no Instance.
 */
#include "screens/daily/UIOfficeScene.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerCharData.h"
#include "game/GameManagerRecords.h"
#include "layouts/Daily/Office.h"
#include "layouts/Daily/SceneTag.h"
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

using layouts::Daily::Office, layouts::Daily::SceneTag;

UIElement& UIOfficeScene::GetWorkHard() const { return Panel[Office::WorkHardButton]; }
UIElement& UIOfficeScene::GetSlackOff() const { return Panel[Office::SlackOffButton]; }
UIElement& UIOfficeScene::GetSocialize() const { return Panel[Office::SocializeButton]; }
UIElement& UIOfficeScene::GetItemInventory() const { return Panel[Office::BagButton]; }
SceneObject& UIOfficeScene::GetJobRankLabel() const { return Panel[Office::Sign][SceneTag::Title].Object(); }
SceneObject& UIOfficeScene::GetHelpButton() const { return Panel[Office::HelpButton]; }

void UIOfficeScene::OnSceneLoad() {
    Layer = UILayer::SinglePlayerGame;
    // Shared click handler: the sound plays at once and the choice panel starts 0.3 seconds later.
    // It takes a member function pointer, so one lambda serves each panel, and
    // UIActionChoice::Instance is looked up when the delay ends, not when the button is wired. The
    // handlers below capture it by value because this local is gone once OnSceneLoad returns.
    const auto open = [this](void (UIActionChoice::*start)()) {
        UISoundPlayer::Play(UISound::ActionButton);
        DelayAction([start] { (UIActionChoice::Instance->*start)(); }, 0.3f);
    };
    // What the month offers counts as seen from now on.
    const auto openOffers = [this, open](Slot<UIElement> button, ActionType type, void (UIActionChoice::*start)()) {
        // The mark is cleared on screen and also recorded, because RefreshNewMarks works the quest
        // and job marks out again from HasActionBeenInspected. Without the record the mark would
        // come back on the next refresh.
        ActionButtons::SetNewMark(Panel[button], false);
        GameManagerRecords::Instance->MarkInspectedAction(type, true);
        open(start);
    };
    Panel->On(Office::WorkHard, [open] { open(&UIActionChoice::StartWorkActionPanel); });
    Panel->On(Office::SlackOff, [open] { open(&UIActionChoice::StartSlackOffActionPanel); });
    Panel->On(Office::Socialize, [open] { open(&UIActionChoice::StartSocializeActionPanel); });
    Panel->On(Office::Meditate, [open] { open(&UIActionChoice::StartOfficeMeditationPanel); });
    Panel->On(Office::ShowQuests,
              [openOffers] { openOffers(Office::QuestButton, ActionType::GetQuest, &UIActionChoice::StartOfficeChallenge); });
    Panel->On(Office::ShowJobs,
              [openOffers] { openOffers(Office::JobChangeButton, ActionType::JobChange, &UIActionChoice::StartCareerSwitchPanel); });
    Panel->On(Office::TakeLeave, [open] { open(&UIActionChoice::StartOfficeTakeLeavePanel); });
    Panel->On(Office::ShowCharacter, [] { UICharacterInfo::Instance->StartCharInfo_SinglePlay(); });
    // The bill tab is attached once here; Refresh then only updates it.
    UIBillPayment::AddMiniTab(Panel[Office::Bill]);
    Panel->On(Office::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Office); });
    Panel->On(Office::OpenBag, [] { UIItemInventory::StartRaisingInventory(); });
    Panel[Office::Sign].On(SceneTag::Open, [] { CompanyInfoViewer::ViewCompanyInfo(Character()); });
    // These texts state the thresholds that ApplyUnlockRules enforces and RefreshNewMarks checks
    // again. A changed rule has to be changed in all three places, or the button will promise
    // something other than what it does.
    ActionButtons::SetRequirement(Panel[Office::MeditationButton], "OfficeScene_VeterancyRequirement",
                                  GameValues::MediationUnlock_Veterancy);
    ActionButtons::SetRequirement(Panel[Office::QuestButton], "OfficeScene_JobRankRequirement", GameValues::GetQuestUnlock_JobRank);
    // The rule compares elapsed days but the text is given one more. With a threshold of 6, the
    // button opens at DayElapsed 6 and the text gets 7.
    ActionButtons::SetRequirement(Panel[Office::TakeLeaveButton], "Home_DayRequirement", GameValues::TakeLeaveUnlock_ElapseDay + 1);
    ActionButtons::SetRequirement(Panel[Office::JobChangeButton], "OfficeScene_JobRankRequirement", GameValues::JobChangeUnlock_JobRank);
}

void UIOfficeScene::StartOfficeScene() { LayerControl->OpenPage(UIStartMenu::Instance, true, true, *this); }

// ---- what can be chosen ----

void UIOfficeScene::ApplyUnlockRules() {
    const CharData& character = Character();
    // The second argument is true when the action is allowed. These four have no condition, so
    // they are opened on each refresh.
    for (const auto button : {Office::WorkHardButton, Office::SlackOffButton, Office::SocializeButton, Office::BagButton})
        UIFunction::SetActionBlocker(Panel[button], true);
    UIFunction::SetActionBlocker(Panel[Office::MeditationButton], character.Veterancy >= GameValues::MediationUnlock_Veterancy);
    UIFunction::SetActionBlocker(Panel[Office::QuestButton], character.JobRank >= GameValues::GetQuestUnlock_JobRank);
    UIFunction::SetActionBlocker(Panel[Office::TakeLeaveButton], character.DayElapsed >= GameValues::TakeLeaveUnlock_ElapseDay);
    UIFunction::SetActionBlocker(Panel[Office::JobChangeButton], character.JobRank >= GameValues::JobChangeUnlock_JobRank);
}

// Works out how long leave is barred. Without forced work, an attempt already made today locks the
// button for 1 day, and otherwise it is free. Under forced work the wait is the TurnRemain of the
// first status entry that carries the lock, or 1 if no entry does.
void UIOfficeScene::UpdateTakeLeaveLock(const CharData& charData) {
    if (!Instance) return;
    if (charData.LabourLock != LabourStatus::ForceWork) return Instance->ToggleTakeLeaveButton(!charData.AttemptedTakeLeave, 1);
    // Searches by projection: each entry's LabourLock is compared with ForceWork, and the result
    // is the whole entry, so TurnRemain can be read from it.
    const auto status = std::ranges::find(charData.CharStatus, LabourStatus::ForceWork, &CharStatusEntry::LabourLock);
    Instance->ToggleTakeLeaveButton(false, status == charData.CharStatus.end() ? 1 : status->TurnRemain);
}

// Below the unlock day nothing is touched, so the day requirement stays the reason shown. Past it,
// an active button waits 0 days and a locked one at least 1: daysLocked 3 gives 3, while -1 gives
// 1.
void UIOfficeScene::ToggleTakeLeaveButton(bool isActive, int daysLocked) {
    // Forced work without an end counts -1 days, and locks today as well.
    if (Character().DayElapsed >= GameValues::TakeLeaveUnlock_ElapseDay)
        ActionButtons::SetDaysToWait(Panel[Office::TakeLeaveButton], isActive ? 0 : std::max(1, daysLocked));
}

// Like the leave lock, the cooldown is set only once the rank has unlocked the button. A value of
// 0 means no days to wait.
void UIOfficeScene::UpdateJobChangeCooldown(int cooldownValue) {
    if (Character().JobRank >= GameValues::JobChangeUnlock_JobRank)
        ActionButtons::SetDaysToWait(Panel[Office::JobChangeButton], cooldownValue);
}

// Uses two views of the character: the general action alerts follow the charData passed in, while
// the quest and job change marks follow the working character. The unlock thresholds are repeated
// so that a locked button carries no mark.
void UIOfficeScene::RefreshNewMarks(const CharData& charData) {
    GameManagerRecords& game = *GameManagerRecords::Instance;
    const CharData& character = Character();
    const auto mark = [this](Slot<UIElement> button, bool isNew) { ActionButtons::SetNewMark(Panel[button], isNew); };
    mark(Office::SlackOffButton, game.HasNewGeneralActionAlert(charData, ActionType::Slackoff));
    mark(Office::SocializeButton, game.HasNewGeneralActionAlert(charData, ActionType::Socialize));
    mark(Office::MeditationButton,
         charData.Veterancy >= GameValues::MediationUnlock_Veterancy && game.HasNewGeneralActionAlert(charData, ActionType::Mediation));
    mark(Office::TakeLeaveButton,
         charData.DayElapsed >= GameValues::TakeLeaveUnlock_ElapseDay && game.HasNewGeneralActionAlert(charData, ActionType::TakeLeave));
    mark(Office::QuestButton,
         character.JobRank >= GameValues::GetQuestUnlock_JobRank && !game.HasActionBeenInspected(character, ActionType::GetQuest));
    // Three conditions must hold together: the rank is reached, the cooldown has run out, and the
    // offers have not been looked at yet. During a cooldown there is nothing to choose, so no mark
    // is shown.
    mark(Office::JobChangeButton, character.JobRank >= GameValues::JobChangeUnlock_JobRank && character.JobChangeCoolDown <= 0 &&
                                      !game.HasActionBeenInspected(character, ActionType::JobChange));
}

void UIOfficeScene::SetInventoryAlert(bool isActive) {
    if (Instance) ActionButtons::SetNewMark(Instance->Panel[Office::BagButton], isActive);
}

// ---- the job ----

void UIOfficeScene::SetupJobInfoTag(int companyID, int jobRank) {
    LogInfo("Job Rank Update [Company " + ToText(companyID) + "][JobRank " + ToText(jobRank) + "]");
    const CompanyData* company = Tables().GetCompanyData(companyID);
    // An unknown company leaves the sign with its previous text.
    if (!company) return LogInfo("Invalid Company ID: " + ToText(companyID));
    UIElement& sceneTag = Panel[Office::Sign];
    sceneTag[SceneTag::Place].SetText(company->CompanyName);
    // The title depends on the industry as well as the rank, so the company has to be found first.
    // This is the same label that GetJobRankLabel hands out.
    sceneTag[SceneTag::Title].SetText(GameText::GetJobTitle(company->Industry, jobRank, true));
}

void UIOfficeScene::RefreshOfficeJob(const CharData& charData) {
    SetupJobInfoTag(charData.CompanyID, charData.JobRank);
    const CompanyData* company = Tables().GetCompanyData(charData.CompanyID);
    // The sign is renewed on each call, since the rank can change within one company, but the
    // background is loaded only when the company differs from the last one drawn. lastCompanyID_
    // starts at -1, so the first real company loads its picture.
    if (!company || lastCompanyID_ == charData.CompanyID) return;
    SpriteMaster::GetBGOfficeSprite(Panel[Office::Room], company->BGImageID);
    lastCompanyID_ = charData.CompanyID;
}

// ---- as a page ----

void UIOfficeScene::Refresh() {
    ApplyUnlockRules();
    UIBillPayment::UpdateMiniTab();
    // As the server has it: unlike the working one it knows how the day turned out.
    const CharData* cached = GameManagerCharData::Instance->GetCharDataCache(false);
    // Falls back to the working character when there is no cached copy, so the steps below have
    // data either way.
    const CharData& charData = cached ? *cached : Character();
    RefreshOfficeJob(charData);
    UpdateTakeLeaveLock(charData);
    UpdateJobChangeCooldown(charData.JobChangeCoolDown);
    RefreshNewMarks(charData);
}

void UIOfficeScene::Open() {
    // Resets what ForceQuit set, so that a page opened again starts without a confirmed exit.
    exitConfirmed_ = false;
    mShow();
    if (UITopPanel::Instance) {
        UITopPanel::Instance->SetTopPanelMode(TopPanelMode::CharGeneral);
        UITopPanel::Instance->ForceCloseDropDownMenu();
    }
    UIItemInventory::RefreshNewItemAlert(false);
    // Stops an entrance still running from an earlier Open before starting a new one; otherwise
    // two tasks would move the same buttons.
    buttonAnim_.Stop();
    buttonAnim_ = StartTask(ActionButtons::Emerge(Panel[Office::Buttons]));
    UIMultiScenePanel::StartCalenderTab();
}

void UIOfficeScene::mShow() {
    ShowPanel(true);
    Refresh();
    UIMultiScenePanel::StartMultiPanel();
    if (UICharStatusPanel::Instance) UICharStatusPanel::Instance->StartCharStatusPanel(false);
}

// Undoes mShow: the shared panel and the status panel that it opened are closed along with the
// page.
void UIOfficeScene::mClose() {
    ShowPanel(false);
    UIMultiScenePanel::CloseMultiPanel();
    if (UICharStatusPanel::Instance) UICharStatusPanel::Instance->ClosePanel();
}

// Hides only the office panel and leaves the shared panels as they are, unlike mClose. The flag is
// set before hiding, so it already holds when the panel goes.
void UIOfficeScene::ForceQuit() {
    exitConfirmed_ = true;
    ShowPanel(false);
}

}  // namespace sorvane
