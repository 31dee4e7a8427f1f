#pragma once

#include <vector>

#include "engine/UIElement.h"
#include "foundation/DateTime.h"
#include "foundation/OrderedMap.h"
#include "ui/UIControl.h"

namespace sorvane {

struct CharData;
struct QuestRecord;

// The small panel beside office, home and map, with one tab in sight: money, the month, quests and long-term goals. The
// new day waits for its calendar, and the notes for its quests. Without it all operations only run their continuation.
class UIMultiScenePanel : public UIControl {
public:
    static inline Ref<UIMultiScenePanel> Instance;

    SORVANE_NESTED_ENUM(MultiPanelMode, Finance = 0, Calender = 1, Quest = 2, Progress = 3)

    // Each opens the panel at that tab.
    static void StartFinanceTab() { Start(MultiPanelMode::Finance); }
    static void StartCalenderTab() { Start(MultiPanelMode::Calender); }
    static void StartQuestTab() { Start(MultiPanelMode::Quest); }
    static void StartProgressTab() { Start(MultiPanelMode::Progress); }
    // At the tab that was open last.
    static void StartMultiPanel();
    static void CloseMultiPanel();
    static void ToggleMultiScenePanel(bool activate);
    // All of it anew, from the character being raised.
    static void RefreshMultiScenePanel();
    static void UpdateQuestPanel(const CharData& charData);
    static void UpdateFinanceTab();
    static void UpdateProgressTab(const CharData& charData);
    // Draws the month of the date; the holidays are those of the company.
    static void UpdateCalender(int elapsedDay, DateTime currentDate, const std::vector<int>& holidays);
    static void ForceUpdateCalender();

    // A new day is stamped on the calendar; then the action runs.
    static void DaySwitchAnimation(int elapsedDay, DateTime currentDate, const std::vector<int>& holidays, Done nextAction);
    // A quest that was completed, or has failed, leaves the list.
    static void PlayQuestMultiPanelAnim(int questID, bool isQuestFail, Done onAnimEnd = {});

    // For the guide's highlights.
    UIElement& GetMultiPanel() const { return *Panel; }

    void OnSceneLoad() override;
    void ForceQuit() override;

private:
    static void Start(MultiPanelMode mode);
    UIElement& Tab(MultiPanelMode mode) const;
    void SwitchMultiPanelTab();
    void ShowTab(MultiPanelMode mode);
    void ShowBar(Slot<Image> bar, Slot<Label> figures, int value, int max);
    void AddQuest(const QuestRecord& record, const CharData& charData);
    void PlayQuestTabAnim(UIElement& tab, bool isQuestFail);

    MultiPanelMode currentMultiPanel_ = MultiPanelMode::Calender;
    OrderedMap<int, Ref<UIElement>> questTabDict_;
    Ref<SceneObject> currentDay_;
    Done onDaySwitchAnimEnd_, onQuestAnimEndAction_;
};

}  // namespace sorvane
