/*
 * Fills the action panel with quests or with job offers, and sends what is taken, aborted or
 * refreshed to GameManagerChoices. It shares ClearList, AddEntry, Arrange and StartPanel with the
 * daily actions, but builds its own order and never goes through ListActions or actionType_. Each
 * list puts what the character already has above a heading and the offers below it. A refresh or
 * an abort ends in a callback that builds the whole list again.
 */
#include <algorithm>

#include "assets/UISoundPlayer.h"
#include "engine/Sequence.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerChoices.h"
#include "game/GameManagerStamina.h"
#include "layouts/Daily/ActionChoice.h"
#include "layouts/Daily/QuestEntry.h"
#include "layouts/UIPrefabs/CompanyTab.h"
#include "model/CharData.h"
#include "model/CompanyData.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/QuestData.h"
#include "screens/common/UIMultiScenePanel.h"
#include "screens/daily/UIActionChoice.h"
#include "server/client/ClientData.h"
#include "simulation/Quests.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionJobs.h"
#include "ui/UIFunctionSteps.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

// Quests and jobs: other offers come each month, or for some stamina.

namespace sorvane {

using layouts::Daily::ActionChoice, layouts::Daily::QuestEntry, layouts::UIPrefabs::CompanyTab;

namespace {

// The pattern is itself the key for the translation, so its placeholder has to stay in each
// language.
std::string Days(int days) { return Localization::Format("{0}天", {ToText(days)}); }

}  // namespace

// ---- quests ----

void UIActionChoice::StartOfficeChallenge() {
    // The list is built from the stored offers before StartPanel opens the page. Opening it asks
    // for no new ones.
    LoadQuestList(Character().QuestSelection);
    Panel[ActionChoice::MonthlyPart].SetShown(true);
    Panel[ActionChoice::WorkPart].SetShown(false);
    StartPanel("QuestChallenge", HelpPage::Quests, [this] {
        // The price is a fixed constant here, not the rising daily count, and there is no advert
        // for the first refresh. Too little stamina ends the tap before the sound and the request.
        if (!GameManagerStamina::HasStaminaForRefreshAction(GameValues::RefreshActionAPCost)) return;
        UISoundPlayer::Play(UISound::ActionChoice);
        GameManagerChoices::Instance->RefreshQuestSelection(WhileHere([this](const std::vector<int>& quests) { LoadQuestList(quests); }));
    });
}

// With one ongoing quest and the offers 7 and 9, the order is the ongoing one, the heading, 7 and
// 9. The refresh and locked dividers are never in it, so Arrange hides them.
void UIActionChoice::LoadQuestList(const std::vector<int>& questSelections) {
    ClearList();
    std::vector<SceneObject*> order;
    // A record marks an ongoing quest and null an offer. Only offers go into refreshableTabs_, and
    // an id without data is logged and skipped, so one bad id doesn't empty the list.
    const auto add = [&](int id, const QuestRecord* record) {
        const QuestData* quest = Tables().GetQuestData(id);
        if (!quest) return LogInfo("Quest Data not found. ID: " + ToText(id));
        UIElement& tab = AddEntry("Daily/QuestEntry");
        SetupQuestTab(tab, *quest, record);
        order.push_back(&tab.Object());
        if (!record) refreshableTabs_.emplace_back(tab);
    };
    for (const QuestRecord& record : Character().OngoingQuest) add(record.QuestID, &record);
    Panel[ActionChoice::OthersTitle].SetText(Localization::Get("Splitter_CanSelect"));
    // Added without knowing whether an offer will follow. If none does, Arrange takes it out
    // again.
    order.push_back(&UnlockedSplitter());
    for (const int id : questSelections) add(id, nullptr);
    Arrange(order);
}

// Both handlers are set in either case. Which one can be reached depends on the buttons below,
// where an offer shows Take and an ongoing quest shows Abort.
void UIActionChoice::SetupQuestTab(UIElement& tab, const QuestData& data, const QuestRecord* questRecord) {
    const bool isOngoing = questRecord != nullptr;
    tab.EntryID = data.QuestID;
    tab.On(QuestEntry::Take, [this, &tab] { OnQuestSelected(tab); });
    tab.On(QuestEntry::Abort, [this, &tab] { OnQuestAbort(tab); });
    tab[QuestEntry::Name].SetText(data.QuestName);
    UIFunction::SetStarPanel(tab[QuestEntry::Stars], data.StarGrade, 5);
    tab[QuestEntry::Description].SetText(data.Description);
    tab[QuestEntry::Reward].SetText(GameText::GetRewardDescription(data.Rewards));
    tab[QuestEntry::Cost].SetText(ToText(data.ExpCost));
    tab[QuestEntry::Progress].SetShown(isOngoing);
    tab[QuestEntry::CostPart].SetShown(!isOngoing);
    tab[QuestEntry::Button].Object().SetShown(!isOngoing);
    tab[QuestEntry::AbortButton].Object().SetShown(isOngoing);
    // An offer has no record to count from, so it shows its full time limit and the progress below
    // is never worked out.
    if (!isOngoing) return tab[QuestEntry::TimeLeft].SetText(Days(data.QuestTimeLimit));
    // A quest of 10 days taken on day 12 has 10 + 12 - 15 = 7 days left on day 15.
    tab[QuestEntry::TimeLeft].SetText(Days(data.QuestTimeLimit + questRecord->DayAcquired - Character().DayElapsed));
    const auto [value, target] = UIFunction::GetQuestProgressValues(data, *questRecord, Character());
    // A value of 3 out of 4 fills 0.75 of the bar. A target of 0 is divided as 1 to keep the
    // division valid, while the count below still shows the target as it is.
    tab[QuestEntry::Bar].SetFill(static_cast<float>(value) / static_cast<float>(std::max(1, target)));
    tab[QuestEntry::Count].SetText(ToText(value) + "/" + ToText(target));
}

void UIActionChoice::OnQuestSelected(UIElement& entry) {
    const QuestData& quest = *Tables().GetQuestData(entry.EntryID);
    // The limit is tested before stamina and experience, so a full list gives its own message.
    // Each of these refusals leaves the page open and the character as it was.
    if (Character().OngoingQuest.size() >= GameValues::MaxQuestPartakeCount)
        return UINotification::Refuse(Localization::Get("QuestLimitReached"));
    if (!GameManagerStamina::HasStaminaForGeneralAction() || !GameManagerChoices::HasEnoughExpForAction(quest.ExpCost)) return;
    UINotification::AddNoficationRequest(quest.QuestName);
    ExitActionChoicePanel();
    // In the corner it stands beside the other one at once.
    CharData taken = Character();
    // Applied to the local copy, so the corner panel can show the quest before the request is made
    // while Character() itself isn't written here.
    GameSystem::GetPartakeQuestActions(taken, quest);
    UIMultiScenePanel::UpdateQuestPanel(taken);
    UIMultiScenePanel::StartQuestTab();
    GameManagerChoices::Instance->OnPartakeQuest(quest.QuestID);
}

void UIActionChoice::OnQuestAbort(UIElement& entry) {
    // The answer may come after the list has been built again, so the callback carries the id and
    // not the entry.
    const int id = entry.EntryID;
    const QuestData& quest = *Tables().GetQuestData(id);
    Confirmation::StartConfirmationWindow(
        "", GameText::InsertValues(Localization::Get("Quest_AbortConfirmation"), {quest.QuestName}), WhileHere([this, id] {
            GameManagerChoices::Instance->AbortOngoingQuest(id, WhileHere([this] {
                                                                // Reads the character again at this point, so the
                                                                // list follows the ongoing quests and offers as they
                                                                // stand after the abort, not as they stood when the
                                                                // question was asked.
                                                                LoadQuestList(Character().QuestSelection);
                                                                UINotification::AddNoficationRequest(
                                                                    Localization::Get("Quest_AbortSuccess"), NoteColor::System, true,
                                                                    CharValues::QuestAcquire, true);
                                                            }));
        }));
}

// ---- jobs ----

void UIActionChoice::StartCareerSwitchPanel() {
    ListCareerSwitchActionChoice(Character().JobChangeSelections);
    Panel[ActionChoice::MonthlyPart].SetShown(true);
    Panel[ActionChoice::WorkPart].SetShown(false);
    StartPanel("JobChange", HelpPage::ChangeJob, [this] {
        if (!GameManagerStamina::HasStaminaForRefreshAction(GameValues::RefreshActionAPCost)) return;
        UISoundPlayer::Play(UISound::ActionChoice);
        GameManagerChoices::Instance->RefreshJobSelection(
            WhileHere([this](const std::vector<ValuePair>& jobs) { ListCareerSwitchActionChoice(jobs); }));
    });
}

// Shows the present company first and then the offers that fit the character's rank. These tabs go
// into neither tab vector, so GetActiveChoice and SlideAnimTabs find nothing in a job list.
void UIActionChoice::ListCareerSwitchActionChoice(const std::vector<ValuePair>& jobselection) {
    const std::vector<ValuePair> jobs = jobselection;
    const GameData& tables = Tables();
    const CharData& character = Character();
    // Kept whole, with the offers that are skipped below, because OnJobChangeSelection looks up
    // the chosen pair in it.
    currentJobSelection_ = jobs;
    ClearList();
    std::vector<SceneObject*> order;
    // Stays 0 for a character without a company. Each application tab receives it along with the
    // offered job.
    int currentSalary = 0;
    if (const CompanyData* company = tables.GetCompanyData(character.CompanyID)) {
        UIElement& tab = AddEntry("UIPrefabs/CompanyTab");
        UIFunction::SetupJobCurrentInfoTab(tab, *company, character);
        order.push_back(&tab.Object());
        currentSalary = UIFunction::GetDaySalary(*company, character.JobRank);
    }
    Panel[ActionChoice::OthersTitle].SetText(Localization::Get("Splitter_CanSelect"));
    order.push_back(&UnlockedSplitter());
    for (const ValuePair& job : jobs) {
        const CompanyData* company = tables.GetCompanyData(job.SubjectID);
        // Leaves out unknown companies, the present one and those whose entry ranks don't include
        // the character's. With entry ranks 1 to 3, a rank of 1 or 3 still passes and a rank of 4
        // does not.
        if (!company || company->CompanyID == character.CompanyID || company->EntryJobRankMax < character.JobRank ||
            character.JobRank < company->EntryJobRankMin)
            continue;
        UIElement& tab = AddEntry("UIPrefabs/CompanyTab");
        UIFunction::SetupJobApplicationTab(tab, *company, job.Value, character.JobRank, currentSalary,
                                           [this](UIElement& entry) { OnJobChangeSelection(entry); });
        order.push_back(&tab.Object());
    }
    Arrange(order);
}

void UIActionChoice::OnJobChangeSelection(UIElement& entry) {
    if (!GameManagerStamina::HasStamina(1)) return;
    // At zero or below the application is refused on the page. The chance is shaken to show why,
    // and any tween still running on it is stopped first, so that quick taps don't overlap.
    if (entry.FloatValue <= 0) {
        UINotification::Refuse(Localization::Get("JobChange_SuccessRateTooLow"));
        SceneObject& rate = entry[CompanyTab::Chance].Object();
        rate.StopTweens();
        StartTween(PunchScale(rate, 0.5f, 0.2f));
        return;
    }
    // The tab gives only the company's id, while the request also needs the value offered with it.
    // If the id is no longer in the current offers, the tap does nothing.
    const auto job = std::ranges::find(currentJobSelection_, entry.EntryID, &ValuePair::SubjectID);
    if (job == currentJobSelection_.end()) return;
    // Copied out of the member vector, which a new listing replaces, before the page is closed.
    const ValuePair chosen = *job;
    UISoundPlayer::Play(UISound::ActionChoice);
    UINotification::AddNoficationRequest(Localization::Get("JobChange"));
    ExitActionChoicePanel();
    GameManagerChoices::Instance->OnConfirmJobChangeActionChoice(chosen.SubjectID, chosen.Value);
}

}  // namespace sorvane
