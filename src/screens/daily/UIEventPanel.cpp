/*
 * Plays a game event: its story in pages, then the options, then what the choice leads to.
 * NewStartEventPanel fills the page and starts an animation, whose ShowStory signal leads to
 * OnEventPanelStartAnimEnd. From there the options wait until the last story page has been
 * reached, and a task brings them in one by one. A choice goes to GameManagerEvents as a combat or
 * as a plain choice. The current event, the page counts and the running option task are shared by
 * these steps, so a new event resets them before it sets its own.
 */
#include "screens/daily/UIEventPanel.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerAdverts.h"
#include "game/GameManagerEvents.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerStamina.h"
#include "layouts/Daily/EventMoves.h"
#include "layouts/Daily/EventOption.h"
#include "layouts/Daily/EventPanel.h"
#include "layouts/UIPrefabs/EventTextBlock.h"
#include "model/CharData.h"
#include "model/GameEventData.h"
#include "model/GameValues.h"
#include "screens/common/AdWatchOption.h"
#include "server/client/ClientData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/TutorialManager.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionSteps.h"
#include "ui/UINotification.h"
#include "ui/UIObjectPool.h"
#include "ui/UISlidePanel.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Daily::EventMoves, layouts::Daily::EventPanel, layouts::UIPrefabs::EventTextBlock;
using Choice = layouts::Daily::EventOption;

namespace {

constexpr int TextBlockCharMax = 80, kLatinTextBlockCharMax = 240;  // letters are narrower than Chinese characters

int RefreshCount() { return Character().EventRefreshCount; }

}  // namespace

const Slots<UIElement>& UIEventPanel::GetEventChoice() const { return Panel[EventPanel::Options]; }
UIElement& UIEventPanel::Story() const { return Panel[EventPanel::Story]; }

// ---- as a page ----

void UIEventPanel::OnSceneLoad() {
    Layer = UILayer::GameAction;
    Panel->On(EventPanel::Continue, [this] { OnConfirmEventResolution(); });
    Panel->On(EventPanel::Refresh, [this] { RefreshEvent(); });
    Panel->On(EventMoves::ShowStory, [this] { OnEventPanelStartAnimEnd(); });
    Panel->On(EventMoves::ShowResult, [this] { OnBattleResolutionAnimEnd(); });
    Story().On(EventPanel::ShowNext, [this] { ChangeTextPage(true); });
    Story().On(EventPanel::ShowPrevious, [this] { ChangeTextPage(false); });
    // The slots are fixed and wired once. Which option a slot stands for is read from its EntryID
    // at the tap, so events can reuse the slots without new handlers.
    for (const Ref<UIElement>& slot : GetEventChoice().All()) slot->On(Choice::Choose, [this, slot] { OnEventChoiceSelect(*slot); });
}

// Doesn't show the panel: NewStartEventPanel calls mShow itself once the new event is filled in,
// so the one before isn't seen.
void UIEventPanel::Open() { ActivateUIBlur(Panel[EventPanel::Behind]); }

void UIEventPanel::mShow() {
    ShowPanel(true);
    ActivateUIBlur(Panel[EventPanel::Behind]);
}

void UIEventPanel::mClose() { ForceQuit(); }

void UIEventPanel::ForceQuit() {
    ShowPanel(false);
    // Left running, the task would go on bringing in options behind a hidden panel and then run
    // the actions that wait for them.
    showOptionCR_.Stop();
    ClearPages();
}

bool UIEventPanel::CanBeClosePage() {
    if (!IsPanelShown()) return true;
    UINotification::AddNoficationRequest(Localization::Get("General_CannotBackButton"));
    return false;
}

// Needs currentEvent_ to be set. The pointer leads into that event's own list, and it is null for
// an ID that the event doesn't have.
const EventOption* UIEventPanel::FindOption(int optionID) const {
    const auto option = std::ranges::find(currentEvent_->Options, optionID, &EventOption::OptionID);
    return option == currentEvent_->Options.end() ? nullptr : &*option;
}

// ---- an event begins ----

void UIEventPanel::NewStartEventPanel(const GameEventData& gameEvent, const std::vector<int>& selection, int extraValue) {
    LayerControl->OpenPopUpPage(*this);
    extraEventValue_ = extraValue;
    // Comes before the new story, so that the option task of the event before can't go on into
    // this one. SetStory in turn has to precede SetupEventOptions, which looks the options up in
    // currentEvent_.
    ResetOptions(false);
    SetStory(gameEvent);
    // Counts the IDs offered, even those that turn out to be unknown; ShowOptions leaves their
    // slots out through IsInUse.
    currentSelectionCount_ = static_cast<int>(selection.size());
    SetupEventOptions(selection);
    Panel[EventPanel::StoryFade].SetAlpha(1);
    Panel[EventPanel::StoryFade].SetInteractable(true);
    mShow();  // an event that takes another one's place too

    const bool canChange =
        gameEvent.Type == GameEventType::Office || gameEvent.Type == GameEventType::Exploration || gameEvent.Type == GameEventType::Romance;
    // SetStory has hidden this button. It returns only for the three types above, and only if
    // there are other events to change to.
    Panel[EventPanel::RefreshButton].SetShown(canChange && GameManagerEvents::HasEventsForRefresh(gameEvent.Type, extraValue));
    SetRefreshTag();
    ToggleArrows();
    // Nothing below continues the story: the next step is OnEventPanelStartAnimEnd, which waits
    // for this animation's signal.
    Panel[EventPanel::Moves].Play("EventStart2");
}

// The event's own pages; what came of it follows later.
void UIEventPanel::SetStory(const GameEventData& gameEvent) {
    // Only the address is kept, so the event has to outlive its stay on the panel.
    currentEvent_ = &gameEvent;
    Panel[EventPanel::RefreshButton].SetShown(false);
    Panel[EventPanel::ContinueButton].SetShown(false);
    Story()[EventPanel::Cursor].SetShown(false);
    Story()[EventPanel::Result].SetShown(false);
    Panel[EventPanel::Kind].SetText(GameText::GetGameEventType(gameEvent.Type));
    Panel[EventPanel::Name].SetText(gameEvent.EventName);
    SpriteMaster::GetEventImage(Panel[EventPanel::Picture], gameEvent.EventImage);
    ClearPages();
    Story()[EventPanel::Pages].SetAnchoredPosition({});  // where the event before left it
    currentPage_ = resolutionPages_ = 0;
    eventStoryPages_ = AddPages(gameEvent.EventContents);
}

int UIEventPanel::AddPages(const std::string& text) {
    // In UTF-8 a lead byte of 0xE3 or more begins a character from U+3000 up, where the Chinese
    // ones lie. An accented é (C3 A9) and a curly apostrophe (E2 80 99) stay below it, so they
    // leave a text at the Latin limit. A single character above puts the whole text under the
    // shorter one.
    const bool isChinese = std::ranges::any_of(text, [](char c) { return static_cast<unsigned char>(c) >= 0xE3; });
    const std::vector<std::string> pages = UIFunction::ComboSplitText(text, isChinese ? TextBlockCharMax : kLatinTextBlockCharMax);
    for (const std::string& page : pages) {
        UIElement& block = UIObjectPool::GetUIObject(UIPrefabType::EventTextBlock, Story()[EventPanel::Pages]);
        // Numbered on from the blocks already there: after three story pages, 0 to 2, a page added
        // later gets 3.
        block.EntryID = static_cast<int>(eventTextBlocks_.size());
        block[EventTextBlock::Text].SetText(page);
        eventTextBlocks_.emplace_back(block);
    }
    return static_cast<int>(pages.size());
}

void UIEventPanel::ClearPages() {
    // The callback belongs to the story whose pages are going, and must not answer a turn in the
    // next one.
    onPageTurn_ = nullptr;
    UIFunction::RecycleElements(eventTextBlocks_);
}

void UIEventPanel::OnEventPanelStartAnimEnd() {
    JumpToPage(0);
    GameManagerFlow::Instance->OnActionPhaseStart();
    // With fewer than two pages there is no turn to wait for. One page passes 0 and none passes
    // -1; in both cases page + 1 equals eventStoryPages_, so the options start at once.
    if (eventStoryPages_ < 2) return OnEventStoryEnd(eventStoryPages_ - 1);
    if (TutorialManager::Instance) TutorialManager::Instance->ForceClose();
    // A longer story holds its options back until the player turns to the last page.
    onPageTurn_ = [this](int page) { OnEventStoryEnd(page); };
}

// ---- its pages ----

void UIEventPanel::ChangeTextPage(bool isNext) {
    const int target = currentPage_ + (isNext ? 1 : -1);
    // At either end the page stays where it is and only the failure sound plays.
    if (target < 0 || target >= PageCount()) return UISoundPlayer::Play(UISound::GeneralFailure);
    Story()[EventPanel::Cursor].SetShown(false);
    UISoundPlayer::Play(UISound::GeneralButton);
    // Moves on at the tap, not at the end of the slide, so a quick second tap counts from the new
    // page.
    currentPage_ = target;
    UISlidePanel::HorizontalSlidePanelRequest(Story()[EventPanel::Pages], target, WhileHere([this](int page) { OnSlideEnd(page); }));
    ToggleArrows();
    Run(onPageTurn_, target);
}

// A choice without a text of its own leaves the story's last page.
void UIEventPanel::JumpToPage(int page) {
    // The lower bound is applied last: with no pages, PageCount() - 1 is -1 and the result is
    // still 0. With three pages, a request for page 3 ends on 2.
    page = std::max(std::min(page, PageCount() - 1), 0);
    currentPage_ = page;
    UISlidePanel::HorizontalSlidePanelRequest(Story()[EventPanel::Pages], page, WhileHere([this](int at) { OnSlideEnd(at); }), 0);
    ToggleArrows();
}

void UIEventPanel::OnSlideEnd(int page) {
    // The player was faster than the slide.
    if (page != currentPage_ && currentPage_ < PageCount()) {
        // Two quick taps from page 0 set currentPage_ to 2, while the first slide may still report
        // 1; this sends the pages on to 2. The test against PageCount() keeps it from sliding to a
        // page that no longer exists.
        UISlidePanel::HorizontalSlidePanelRequest(Story()[EventPanel::Pages], currentPage_, WhileHere([this](int at) { OnSlideEnd(at); }));
        return;
    }
    // The cursor hints at a further page: with three blocks it shows on pages 0 and 1, but not on
    // 2.
    Story()[EventPanel::Cursor].SetShown(page + 1 < static_cast<int>(eventTextBlocks_.size()));
}

void UIEventPanel::ToggleArrows() {
    Story()[EventPanel::NextButton].SetShown(currentPage_ < PageCount() - 1);
    Story()[EventPanel::PreviousButton].SetShown(PageCount() > 1 && currentPage_ > 0);
    // Result pages follow the story's in the same row. With three story pages the result mark
    // appears from page 3 on, and goes again when the player turns back.
    Story()[EventPanel::Result].SetShown(resolutionPages_ > 0 && currentPage_ >= eventStoryPages_);
    const Slots<Image>& dots = Panel[EventPanel::Dots].Images;
    for (int i = 0; i < dots.Count(); ++i) dots[i].Object().SetShown(PageCount() > 1 && i < PageCount());
    // With more pages than dots the last dot stands for the rest: with 6 dots, pages 5, 6 and 7
    // all mark dot 5.
    UIFunction::SetBookMarkDot(dots, std::min(currentPage_, dots.Count() - 1), -1);
}

void UIEventPanel::OnEventStoryEnd(int page) {
    Panel[EventPanel::ContinueButton].SetShown(false);
    // Called at each turn, but only the last story page counts: of three pages, that is page 2.
    if (page + 1 != eventStoryPages_) return;
    // Dropped before the options start; otherwise paging back and forward again would bring them
    // in a second time.
    onPageTurn_ = nullptr;
    StartOptions(currentSelectionCount_, true, {}, false);
}

// ---- its options ----

void UIEventPanel::SetupEventOptions(const std::vector<int>& selection) {
    const Slots<UIElement>& slots = GetEventChoice();
    for (int i = 0; i < slots.Count(); ++i) {
        UIElement& slot = slots[i];
        const bool isOffered = i < static_cast<int>(selection.size());
        // An unknown ID leaves its own slot unused and is logged; the options after it keep their
        // places instead of moving up. Slots beyond the selection are unused as well, without a
        // log line.
        const EventOption* option = isOffered ? FindOption(selection[static_cast<size_t>(i)]) : nullptr;
        slot.IsInUse = option != nullptr;
        // Each slot waits unseen and out of reach until ShowOptions plays its entrance.
        slot[Choice::Fade].SetAlpha(0);
        slot[Choice::Fade].SetInteractable(false);
        if (option) {
            slot.EntryID = option->OptionID;
            slot[Choice::Text].SetText(option->OptionText);
        } else if (isOffered) {
            LogError("Invalid event option ID " + ToText(selection[static_cast<size_t>(i)]) + " for event " + currentEvent_->EventName +
                     "[ID " + ToText(currentEvent_->EventID) + "]");
        }
    }
}

void UIEventPanel::ResetOptions(bool keepColors) {
    // Stopped first, since the task could otherwise bring a slot back after it was faded out here.
    showOptionCR_.Stop();
    for (const Ref<UIElement>& slot : GetEventChoice().All()) {
        (*slot)[Choice::Fade].SetAlpha(0);
        (*slot)[Choice::Fade].SetInteractable(false);
        // A new event passes false and starts with white paper; true leaves each slot the colour
        // it has.
        if (!keepColors) (*slot)[Choice::Paper].SetColor({1, 1, 1, 1});
    }
    Panel[EventPanel::ContinueButton].SetShown(false);
}

void UIEventPanel::StartOptions(int count, bool interactable, Done onComplete, bool isResolution) {
    // Only one such task may run. Two would both play the entrances and both run what waits for
    // their end.
    showOptionCR_.Stop();
    showOptionCR_ = StartTask(ShowOptions(count, interactable, std::move(onComplete), isResolution));
}

Task UIEventPanel::ShowOptions(int count, bool interactable, Done onComplete, bool isResolution) {
    // The selection may be longer than the row of slots, and a negative count shows none.
    const int shown = std::clamp(count, 0, GetEventChoice().Count());
    LogInfo("Showing " + ToText(shown) + " options");
    Panel[EventPanel::OptionsFade].SetAlpha(1);
    Panel[EventPanel::OptionsFade].SetInteractable(interactable);
    Panel[EventPanel::OptionsPart].SetShown(true);
    for (int i = 0; i < GetEventChoice().Count(); ++i) {
        UIElement& slot = GetEventChoice()[i];
        slot.Object().SetShown(i < shown && slot.IsInUse);
        // An unused slot is passed over without the pause below, so it leaves no gap in the
        // rhythm.
        if (i >= shown || !slot.IsInUse) continue;
        slot[Choice::Moves].Play("EventOptionStart");
        // Three options come in at 0, 0.3 and 0.6 seconds, and the actions below run at 0.9. In a
        // resolution they all come in at once.
        if (!isResolution) co_await Seconds(0.3f);
    }
    Run(onComplete);
    // Runs once and is then spent, so an action set for one event isn't repeated for the next.
    RunOnce(onEventChoiceLoadAction_);
}

void UIEventPanel::SetOnEventChoiceLoaded(Done action, bool addOnExisting) {
    if (!addOnExisting || !onEventChoiceLoadAction_) {
        onEventChoiceLoadAction_ = std::move(action);
        return;
    }
    // The earlier action moves into the new one and runs first, so several callers can wait for
    // the same options in the order in which they asked.
    onEventChoiceLoadAction_ = [first = std::move(onEventChoiceLoadAction_), then = std::move(action)] {
        Run(first);
        Run(then);
    };
}

void UIEventPanel::OnEventChoiceSelect(UIElement& slot) {
    // IsInUse is tested first, because an unused slot still carries the EntryID it had before.
    const EventOption* option = slot.IsInUse ? FindOption(slot.EntryID) : nullptr;
    if (!option) return;
    UISoundPlayer::Play(UISound::GeneralButton);
    Panel[EventPanel::ContinueButton].SetShown(false);
    // Copied, so that the answer, which comes later, doesn't depend on the option's address.
    const int id = option->OptionID;
    // Some options may still be on their way. What waits for them comes before the choice, not into its answer.
    showOptionCR_.Stop();
    RunOnce(onEventChoiceLoadAction_);
    // An option with opponents goes to combat and leaves this method there. The others wait for an
    // answer, after which ShowNonCombatResolution takes over with the same ID.
    if (option->OpponentList && !option->OpponentList->empty()) return GameManagerEvents::Instance->OnEventCombatStart(*currentEvent_, id);
    GameManagerEvents::Instance->OnEventChoiceSelect(*currentEvent_, id, extraEventValue_,
                                                     WhileHere([this, id] { ShowNonCombatResolution(id); }));
}

// ---- another event instead ----

void UIEventPanel::SetRefreshTag() {
    const int count = RefreshCount();
    // With a count of 0 the advert mark stands here instead of a price. From 1 up to one below the
    // maximum the count itself is shown, and at the maximum the price part stays with no number.
    Panel[EventPanel::Price].SetText(count > 0 && count < GameValues::MaxEventRefreshCount ? ToText(count) : "");
    Panel[EventPanel::Advert].SetShown(count <= 0);
    Panel[EventPanel::PricePart].SetShown(count > 0);
}

void UIEventPanel::RefreshEvent() {
    if (!ButtonActionTimeLimit(2, false)) return;
    const int count = RefreshCount();
    // The same steps as in SetRefreshTag: at 0 the advert panel opens and its callback says
    // whether gold is paid instead, at the maximum the refresh is refused, and in between it needs
    // stamina according to the count.
    if (count <= 0) {
        UISoundPlayer::Play(UISound::ActionRefresh);
        return AdWatchOption::StartAdWatchPanel(AdRewardType::RefreshEvent, -1, WhileHere([this](bool payGold) { SendRefresh(payGold); }));
    }
    if (count >= GameValues::MaxEventRefreshCount) return UINotification::Refuse(Localization::Get("本遊戲日重刷次數已滿"));
    if (!GameManagerStamina::HasStaminaForRefreshAction(count)) return;
    UISoundPlayer::Play(UISound::ActionRefresh);
    SendRefresh(false);
}

void UIEventPanel::SendRefresh(bool payGold) {
    // The old options go before the request is sent, so none can be chosen while it is under way.
    // The page callback goes too, or a turn to the last page would bring them back.
    ResetOptions(false);
    onPageTurn_ = nullptr;
    GameManagerEvents::Instance->RefreshEvent(*currentEvent_, extraEventValue_, payGold);
}

}  // namespace sorvane
