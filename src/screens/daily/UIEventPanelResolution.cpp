/*
 * Tells how an event turned out, through one of two entries: ShowNonCombatResolution for an option
 * settled on the spot, SetupBattleEventResolution for one that led to a battle. Both append the
 * option's resolution texts behind the story pages and put OnResolutionEnd in onPageTurn_, so that
 * reaching the last page brings up the continue button. The page counters are shared with the
 * story half, so the story has to be laid out before the resolution is added.
 * OnConfirmEventResolution ends the event and hands control back to the game manager.
 */
#include <algorithm>

#include "assets/UISoundPlayer.h"
#include "engine/Sequence.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerFlow.h"
#include "layouts/Daily/EventOption.h"
#include "layouts/Daily/EventPanel.h"
#include "model/APIError.h"
#include "model/GameEventData.h"
#include "screens/daily/UIEventPanel.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/Widgets.h"

// The second half of an event: what the choice, or the battle that it led to, has brought.

namespace sorvane {

using layouts::Daily::EventPanel;
using Choice = layouts::Daily::EventOption;

namespace {

constexpr Color SelectedChoice{1, 0.86f, 0.42f, 1}, NotSelectedChoice{0.62f, 0.6f, 0.58f, 1};

}  // namespace

void UIEventPanel::InAppReviewCheck(const EventOption& optionSelected) {
    // Looks through the rewards by their Type alone. Both callers do this ahead of their
    // OnActionPhaseStart, since the prompt is booked for a phase start.
    if (std::ranges::find(optionSelected.Rewards, GameRewardType::PromptInAppReview, &CharReward::Type) != optionSelected.Rewards.end())
        GameManagerFlow::Instance->PromptReviewOnNextActionPhaseStart();
}

// ---- without a battle ----

void UIEventPanel::ShowNonCombatResolution(int optionID) {
    const EventOption* option = FindOption(optionID);
    // An unknown option leaves the panel as it was, because nothing has been touched yet.
    if (!option) return;
    Story()[EventPanel::Cursor].SetShown(false);
    InAppReviewCheck(*option);
    Panel[EventPanel::RefreshButton].SetShown(false);
    SetEventChoiceSelected(optionID);
    // Resolution pages are numbered on from the story: with 3 story pages and 2 of resolution, the
    // first new page has index 3 and PageCount() gives 5.
    resolutionPages_ = AddPages(option->ResolutionTexts);
    currentPage_ = eventStoryPages_;
    FadeGroup &story = Panel[EventPanel::StoryFade], &options = Panel[EventPanel::OptionsFade];
    story.SetInteractable(false);
    // Both parts fade out together within a second. The pages and options are rearranged only
    // afterwards, when they are out of sight.
    StartSequence().Append(FadeTo(story, 0, 1)).Join(FadeTo(options, 0, 1)).OnComplete([this] { ReenterWithResolution(); });
}

void UIEventPanel::SetEventChoiceSelected(int optionID) {
    LogInfo("Set Event Choice Selected: " + ToText(optionID));
    Panel[EventPanel::OptionsFade].SetInteractable(false);
    for (const Ref<UIElement>& slot : GetEventChoice().All())
        if (slot->IsInUse)
            StartTween(ColorTo((*slot)[Choice::Paper], slot->EntryID == optionID ? SelectedChoice : NotSelectedChoice, 0.5f));
    // Takes the place of what a page turn did while the story was being read.
    onPageTurn_ = [this](int page) { OnResolutionEnd(page); };
}

void UIEventPanel::ReenterWithResolution() {
    JumpToPage(eventStoryPages_);
    // The slots keep their colors, so the choice still stands out when the options return.
    ResetOptions(true);
    StartSequence().Append(FadeTo(Panel[EventPanel::StoryFade], 1, 1)).OnComplete([this] {
        StartOptions(
            currentSelectionCount_, false,
            [this] {
                // With one page or none there is no further page to turn to, so the button comes
                // by itself after half a second. With more, OnResolutionEnd brings it.
                if (resolutionPages_ <= 1) DelayAction([this] { Panel[EventPanel::ContinueButton].SetShown(true); }, 0.5f);
                // Undoes the lock that ShowNonCombatResolution set before the fade.
                Panel[EventPanel::StoryFade].SetInteractable(true);
                GameManagerFlow::Instance->OnActionPhaseStart();
            },
            true);
    });
}

void UIEventPanel::OnResolutionEnd(int page) {
    // Pages count from zero: with 3 story and 2 resolution pages, page 4 passes, as 4 + 1 is 5.
    // Without resolution pages the end of the story does not count as the end.
    if (resolutionPages_ <= 0 || page + 1 != PageCount()) return;
    Panel[EventPanel::ContinueButton].SetShown(true);
    onPageTurn_ = nullptr;
}

// ---- after a battle ----

void UIEventPanel::SetupBattleEventResolution(const GameEventData& gameEvent, int optionID, const std::vector<int>& eventOptions) {
    // Searches the event passed in, as SetStory has not yet run for it.
    const auto option = std::ranges::find(gameEvent.Options, optionID, &EventOption::OptionID);
    if (option == gameEvent.Options.end()) {
        LogError("Invalid option ID: " + ToText(optionID));
        return Popup::PopupMessage("", Localization::Get("資料不完整。請重新登入或留意公告。"),
                                   [] { GameManagerFlow::Instance->ForceReturnLoginScreen({}, APIError::NoError); });
    }
    LayerControl->OpenPopUpPage(*this);
    ResetOptions(false);
    // The story goes in before the resolution, which is appended to it and begins at index
    // eventStoryPages_.
    SetStory(gameEvent);
    resolutionPages_ = AddPages(option->ResolutionTexts);
    onPageTurn_ = [this](int page) { OnResolutionEnd(page); };
    Panel[EventPanel::StoryFade].SetAlpha(1);
    Panel[EventPanel::StoryFade].SetInteractable(true);
    mShow();
    SetBattleResolutionEventOptions(optionID, eventOptions);
    Panel[EventPanel::ContinueButton].SetShown(resolutionPages_ <= 1);
    JumpToPage(eventStoryPages_);
    Panel[EventPanel::Moves].Play("EventResolutionStart");
    InAppReviewCheck(*option);
    GameManagerFlow::Instance->OnActionPhaseStart();
}

// The choice comes first, wherever it stood. None are shown when the event lacks one of them.
void UIEventPanel::SetBattleResolutionEventOptions(int optionID, std::vector<int> eventOptions) {
    // Offered 4, 7, 9 with 7 chosen, the rotation gives 7, 4, 9: the others keep their order.
    const auto choice = std::ranges::find(eventOptions, optionID);
    if (choice != eventOptions.end() && std::ranges::all_of(eventOptions, [this](int id) { return FindOption(id); }))
        std::rotate(eventOptions.begin(), choice, choice + 1);
    else
        eventOptions.clear();
    SetupEventOptions(eventOptions);
    for (const Ref<UIElement>& slot : GetEventChoice().All())
        (*slot)[Choice::Paper].SetColor(slot->EntryID == optionID ? SelectedChoice : NotSelectedChoice);
}

void UIEventPanel::OnBattleResolutionAnimEnd() {
    StartOptions(static_cast<int>(currentEvent_->Options.size()), false, {}, false);
    // Checks the page by hand, since the reader may already be on the last one with no turn to
    // follow.
    Run(onPageTurn_, currentPage_);
}

void UIEventPanel::OnConfirmEventResolution() {
    UISoundPlayer::Play(UISound::GeneralButton);
    ForceQuit();
    LayerControl->ClosePage(this);  // the page below comes back: most events end without a change of scene
    GameManagerFlow::Instance->ClientActionExecuteSwitch();
}

}  // namespace sorvane
