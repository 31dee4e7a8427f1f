#pragma once

#include <string>
#include <vector>

#include "engine/UIElement.h"
#include "layouts/Daily/ActionChoice.h"
#include "model/ActionType.h"
#include "model/ValuePair.h"
#include "ui/HelpPage.h"
#include "ui/UIControl.h"

namespace sorvane {

struct GeneralActionData;
struct QuestData;
struct QuestRecord;
struct WorkHardAction;

// What the day offers of one kind of action: what can be chosen today, what another day may bring, and what is still out
// of reach. Taking an entry is the day's main action. Quests and jobs are offered by the month.
class UIActionChoice : public UIControl {
public:
    static inline Ref<UIActionChoice> Instance;

    void StartWorkActionPanel();
    void StartSlackOffActionPanel();
    void StartSocializeActionPanel();
    void StartOfficeMeditationPanel();
    void StartOfficeTakeLeavePanel();
    void StartLeisureActionPanel();
    void StartOfficeChallenge();
    void StartCareerSwitchPanel();

    // The server's answer to a refresh: the new choices slide in, and then the action runs.
    void RefreshWorkHardTabs(const std::vector<int>& newSelection, Done onRefreshComplete);
    void RefreshGeneralActionTabs(const std::vector<int>& selectables, Done onRefreshComplete);
    void SlideAnimTabs(Done action);

    // The entries that can be taken, for the guide.
    std::vector<UIElement*> GetActiveChoice() const;

    void OnSceneLoad() override;
    void Open() override;
    void mShow() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override { return true; }

private:
    void StartActionPanel(ActionType type);
    void StartPanel(const std::string& title, HelpPage help, Done refresh);
    void ExitActionChoicePanel();
    void ClearList();
    UIElement& AddEntry(const char* layout);
    // The list from top to bottom. Dividers that are left out are hidden.
    void Arrange(std::vector<SceneObject*> order);

    // --- work and general actions: UIActionChoice.cpp ---
    void ListActions(const std::vector<int>& selection);
    void ListWorkHardActionChoice(const std::vector<int>& selection);
    void SetupWorkHardActionTab(UIElement& tab, const WorkHardAction& data, int rate);
    void ListGeneralActionChoice(const std::vector<int>& selection);
    void SetupGeneralActionTab(UIElement& tab, const GeneralActionData& data, bool canBeTaken);
    // Those of today come to the top, and only they can be taken.
    void SetSelectableTab(const std::vector<int>& selectables);
    void OnActionSelect(UIElement& entry);
    void AdGoldActionRefresh();
    void RefreshActions(bool payGold);
    void SetRefreshSplitter();

    // --- quests and jobs: UIActionChoiceMonthly.cpp ---
    void LoadQuestList(const std::vector<int>& questSelections);
    // With the record of an ongoing quest, or none for one that is offered.
    void SetupQuestTab(UIElement& tab, const QuestData& data, const QuestRecord* questRecord);
    void OnQuestSelected(UIElement& entry);
    void OnQuestAbort(UIElement& entry);
    void ListCareerSwitchActionChoice(const std::vector<ValuePair>& jobselection);
    void OnJobChangeSelection(UIElement& entry);

    SceneObject& ListParent() const { return Panel[layouts::Daily::ActionChoice::List]; }
    SceneObject& RefreshSpliter() const { return Panel[layouts::Daily::ActionChoice::RefreshDivider]; }
    SceneObject& LockedSplitter() const { return Panel[layouts::Daily::ActionChoice::LockedDivider]; }
    SceneObject& UnlockedSplitter() const { return Panel[layouts::Daily::ActionChoice::OthersDivider]; }

    ActionType actionType_{};
    std::vector<Ref<UIElement>> refreshableTabs_;  // those that another day or a refresh can bring
    std::vector<Ref<UIElement>> lockedTabs_;
    std::vector<ValuePair> currentJobSelection_;
};

}  // namespace sorvane
