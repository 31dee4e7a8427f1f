#pragma once

#include <string>
#include <vector>

#include "engine/UIElement.h"
#include "ui/UIControl.h"

namespace sorvane {

struct EventOption;
struct GameEventData;

// An event of the day: its story in pages, then the options, and what came of the choice. An option with opponents leads
// to a battle, after which the panel tells how it ended.
class UIEventPanel : public UIControl {
public:
    static inline Ref<UIEventPanel> Instance;

    // The ids of the options offered, in their order. The extra value is the region or the romance target.
    void NewStartEventPanel(const GameEventData& gameEvent, const std::vector<int>& selection, int extraValue);
    // After the battle that an option led to. The options are those that were offered.
    void SetupBattleEventResolution(const GameEventData& gameEvent, int optionID, const std::vector<int>& eventOptions);
    // Runs once, when the options stand; in place of the one before, or after it.
    void SetOnEventChoiceLoaded(Done action, bool addOnExisting);
    // For the guide's highlights.
    const Slots<UIElement>& GetEventChoice() const;
    // No event is in sight. The name says the opposite, and its callers count on it.
    static bool IsEventPanelActive() { return Instance && !Instance->IsPanelShown(); }

    void OnSceneLoad() override;
    void Open() override;
    void mShow() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override;

private:
    // --- UIEventPanel.cpp: the story and its options ---
    void SetStory(const GameEventData& gameEvent);
    int AddPages(const std::string& text);
    void ClearPages();
    void OnEventPanelStartAnimEnd();
    void ChangeTextPage(bool isNext);
    void JumpToPage(int page);
    void OnSlideEnd(int page);
    void OnEventStoryEnd(int page);
    void ToggleArrows();
    void SetupEventOptions(const std::vector<int>& selection);
    void ResetOptions(bool keepColors);
    void StartOptions(int count, bool interactable, Done onComplete, bool isResolution);
    Task ShowOptions(int count, bool interactable, Done onComplete, bool isResolution);
    void OnEventChoiceSelect(UIElement& slot);
    void SetRefreshTag();
    void RefreshEvent();
    void SendRefresh(bool payGold);

    // --- UIEventPanelResolution.cpp: what came of it ---
    void ShowNonCombatResolution(int optionID);
    void ReenterWithResolution();
    void OnResolutionEnd(int page);
    void SetEventChoiceSelected(int optionID);
    void SetBattleResolutionEventOptions(int optionID, std::vector<int> eventOptions);
    void OnBattleResolutionAnimEnd();
    void OnConfirmEventResolution();
    static void InAppReviewCheck(const EventOption& optionSelected);

    const EventOption* FindOption(int optionID) const;
    int PageCount() const { return eventStoryPages_ + resolutionPages_; }
    UIElement& Story() const;

    const GameEventData* currentEvent_ = nullptr;
    int extraEventValue_ = 0, currentSelectionCount_ = 0;
    int eventStoryPages_ = 0, resolutionPages_ = 0, currentPage_ = 0;
    std::vector<Ref<UIElement>> eventTextBlocks_;
    Then<int> onPageTurn_;  // while the story is read, or its end
    TaskHandle showOptionCR_;
    Done onEventChoiceLoadAction_;
};

}  // namespace sorvane
