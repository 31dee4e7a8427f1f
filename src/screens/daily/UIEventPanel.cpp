#include "screens/daily/UIEventPanel.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManager.h"
#include "model/CharData.h"
#include "model/GameEventData.h"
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

namespace {

constexpr int TextBlockCharMax = 80, kLatinTextBlockCharMax = 240;  // letters are narrower than Chinese characters
constexpr int MaxEventRefreshCount = 6;                             // paid with stamina, one more each time

int RefreshCount() { return Character().EventRefreshCount; }

}  // namespace

// ---- as a page ----

void UIEventPanel::OnSceneLoad() {
    Layer = UILayer::GameAction;
    Panel->SetOnClickAction(this, {&UIEventPanel::OnConfirmEventResolution, &UIEventPanel::RefreshEvent,
                                   &UIEventPanel::OnEventPanelStartAnimEnd, &UIEventPanel::OnBattleResolutionAnimEnd});
    Story().AddAction(1, [this](UIElement&) { ChangeTextPage(true); });
    Story().AddAction(2, [this](UIElement&) { ChangeTextPage(false); });
    for (const Ref<UIElement>& slot : Panel->SubLists[0].All()) slot->SetOnClickAction(this, {&UIEventPanel::OnEventChoiceSelect});
}

void UIEventPanel::Open() { ActivateUIBlur(Panel->Images[3]); }

void UIEventPanel::mShow() {
    ShowPanel(true);
    ActivateUIBlur(Panel->Images[3]);
}

void UIEventPanel::mClose() { ForceQuit(); }

void UIEventPanel::ForceQuit() {
    ShowPanel(false);
    showOptionCR_.Stop();
    onPageTurn_ = nullptr;
    ClearPages();
}

bool UIEventPanel::CanBeClosePage() {
    if (!IsPanelShown()) return true;
    UINotification::AddNoficationRequest(Localization::Get("General_CannotBackButton"));
    return false;
}

const EventOption* UIEventPanel::FindOption(int OptionID) const {
    const auto option = std::ranges::find(currentEvent_->Options, OptionID, &EventOption::OptionID);
    return option == currentEvent_->Options.end() ? nullptr : &*option;
}

// ---- an event begins ----

void UIEventPanel::NewStartEventPanel(const GameEventData& gameEvent, const std::vector<int>& selection, int ExtraValue) {
    LayerControl->OpenPopUpPage(*this);
    extraEventValue_ = ExtraValue;
    ResetOptions(false);
    SetStory(gameEvent);
    currentSelectionCount_ = static_cast<int>(selection.size());
    SetupEventOptions(selection);
    Panel->CanvasGroups[0].SetAlpha(1);
    Panel->CanvasGroups[0].SetInteractable(true);
    mShow();  // an event that takes another one's place too

    const bool canChange =
        gameEvent.Type == GameEventType::Office || gameEvent.Type == GameEventType::Exploration || gameEvent.Type == GameEventType::Romance;
    Panel->GameObjects[1].SetShown(canChange && GameManager::HasEventsForRefresh(gameEvent.Type, ExtraValue));
    SetRefreshTag();
    ToggleArrows();
    Panel->Animations[0].Play("EventStart2");
}

// The event's own pages; what came of it follows later.
void UIEventPanel::SetStory(const GameEventData& gameEvent) {
    currentEvent_ = &gameEvent;
    Panel->GameObjects[1].SetShown(false);
    Panel->GameObjects[2].SetShown(false);
    Story().GameObjects[0].SetShown(false);
    Story().GameObjects[1].SetShown(false);
    Panel->Labels[0].SetText(GameText::GetGameEventType(gameEvent.Type));
    Panel->Labels[1].SetText(gameEvent.EventName);
    SpriteMaster::GetEventImage(Panel->Images[0], gameEvent.EventImage);
    ClearPages();
    currentPage_ = resolutionPages_ = 0;
    eventStoryPages_ = AddPages(gameEvent.EventContents);
}

int UIEventPanel::AddPages(const std::string& text) {
    const bool isChinese = std::ranges::any_of(text, [](char c) { return static_cast<unsigned char>(c) >= 0xE3; });
    const std::vector<std::string> pages = UIFunction::ComboSplitText(text, isChinese ? TextBlockCharMax : kLatinTextBlockCharMax);
    for (const std::string& page : pages) {
        UIElement& block = UIObjectPool::GetUIObject(UIPrefabType::EventTextBlock, Story().RectTrans[0]);
        block.EntryID = static_cast<int>(eventTextBlocks_.size());
        block.Labels[0].SetText(page);
        eventTextBlocks_.emplace_back(block);
    }
    return static_cast<int>(pages.size());
}

void UIEventPanel::ClearPages() { UIFunction::RecycleElements(eventTextBlocks_); }

void UIEventPanel::OnEventPanelStartAnimEnd() {
    JumpToPage(0);
    GameManager::Instance->OnActionPhaseStart();
    if (eventStoryPages_ < 2) return OnEventStoryEnd(eventStoryPages_ - 1);
    if (TutorialManager::Instance) TutorialManager::Instance->ForceClose();
    onPageTurn_ = [this](int page) { OnEventStoryEnd(page); };
}

// ---- its pages ----

void UIEventPanel::ChangeTextPage(bool isNext) {
    const int target = currentPage_ + (isNext ? 1 : -1);
    if (target < 0 || target >= PageCount()) return UISoundPlayer::Play(UISound::GeneralFailure);
    Story().GameObjects[0].SetShown(false);
    UISoundPlayer::Play(UISound::GeneralButton);
    currentPage_ = target;
    UISlidePanel::HorizontalSlidePanelRequest(Story().RectTrans[0], target, WhileHere([this](int page) { OnSlideEnd(page); }));
    ToggleArrows();
    Run(onPageTurn_, target);
}

// A choice without a text of its own leaves the story's last page.
void UIEventPanel::JumpToPage(int page) {
    page = std::max(std::min(page, PageCount() - 1), 0);
    currentPage_ = page;
    UISlidePanel::HorizontalSlidePanelRequest(Story().RectTrans[0], page, WhileHere([this](int at) { OnSlideEnd(at); }), 0);
    ToggleArrows();
}

void UIEventPanel::OnSlideEnd(int page) {
    // The player was faster than the slide.
    if (page != currentPage_ && currentPage_ < PageCount()) {
        UISlidePanel::HorizontalSlidePanelRequest(Story().RectTrans[0], currentPage_, WhileHere([this](int at) { OnSlideEnd(at); }));
        return;
    }
    Story().GameObjects[0].SetShown(page + 1 < static_cast<int>(eventTextBlocks_.size()));
}

void UIEventPanel::ToggleArrows() {
    Story().GameObjects[2].SetShown(currentPage_ < PageCount() - 1);
    Story().GameObjects[3].SetShown(PageCount() > 1 && currentPage_ > 0);
    Story().GameObjects[1].SetShown(resolutionPages_ > 0 && currentPage_ >= eventStoryPages_);
    const Slots<Image>& dots = Panel->SubLists[2][0].Images;
    for (int i = 0; i < dots.Count(); ++i) dots[i].Object().SetShown(PageCount() > 1 && i < PageCount());
    UIFunction::SetBookMarkDot(dots, std::min(currentPage_, dots.Count() - 1), -1);
}

void UIEventPanel::OnEventStoryEnd(int page) {
    Panel->GameObjects[2].SetShown(false);
    if (page + 1 != eventStoryPages_) return;
    onPageTurn_ = nullptr;
    StartOptions(currentSelectionCount_, true, {}, false);
}

// ---- its options ----

void UIEventPanel::SetupEventOptions(const std::vector<int>& selection) {
    const Slots<UIElement>& slots = GetEventChoice();
    for (int i = 0; i < slots.Count(); ++i) {
        UIElement& slot = slots[i];
        const bool isOffered = i < static_cast<int>(selection.size());
        const EventOption* option = isOffered ? FindOption(selection[static_cast<size_t>(i)]) : nullptr;
        slot.IsInUse = option != nullptr;
        slot.CanvasGroups[0].SetAlpha(0);
        slot.CanvasGroups[0].SetInteractable(false);
        if (option) {
            slot.EntryID = option->OptionID;
            slot.Labels[0].SetText(option->OptionText);
        } else if (isOffered) {
            LogError("Invalid event option ID " + ToText(selection[static_cast<size_t>(i)]) + " for event " + currentEvent_->EventName +
                     "[ID " + ToText(currentEvent_->EventID) + "]");
        }
    }
}

void UIEventPanel::ResetOptions(bool KeepColors) {
    showOptionCR_.Stop();
    for (const Ref<UIElement>& slot : GetEventChoice().All()) {
        slot->CanvasGroups[0].SetAlpha(0);
        slot->CanvasGroups[0].SetInteractable(false);
        if (!KeepColors) slot->Images[0].SetColor({1, 1, 1, 1});
    }
    Panel->GameObjects[2].SetShown(false);
}

void UIEventPanel::StartOptions(int Count, bool Interactable, Done OnComplete, bool IsResolution) {
    showOptionCR_.Stop();
    showOptionCR_ = StartTask(ShowOptions(Count, Interactable, std::move(OnComplete), IsResolution));
}

Task UIEventPanel::ShowOptions(int Count, bool Interactable, Done OnComplete, bool IsResolution) {
    const int shown = std::clamp(Count, 0, GetEventChoice().Count());
    LogInfo("Showing " + ToText(shown) + " options");
    Panel->CanvasGroups[1].SetAlpha(1);
    Panel->CanvasGroups[1].SetInteractable(Interactable);
    Panel->GameObjects[0].SetShown(true);
    for (int i = 0; i < GetEventChoice().Count(); ++i) {
        UIElement& slot = GetEventChoice()[i];
        slot.Object().SetShown(i < shown && slot.IsInUse);
        if (i >= shown || !slot.IsInUse) continue;
        slot.Animations[0].Play("EventOptionStart");
        if (!IsResolution) co_await Seconds(0.3f);
    }
    Run(OnComplete);
    RunOnce(onEventChoiceLoadAction_);
}

void UIEventPanel::SetOnEventChoiceLoaded(Done action, bool AddOnExisting) {
    if (!AddOnExisting || !onEventChoiceLoadAction_) {
        onEventChoiceLoadAction_ = std::move(action);
        return;
    }
    onEventChoiceLoadAction_ = [first = std::move(onEventChoiceLoadAction_), then = std::move(action)] {
        Run(first);
        Run(then);
    };
}

void UIEventPanel::OnEventChoiceSelect(UIElement& slot) {
    const EventOption* option = slot.IsInUse ? FindOption(slot.EntryID) : nullptr;
    if (!option) return;
    UISoundPlayer::Play(UISound::GeneralButton);
    Panel->GameObjects[2].SetShown(false);
    const int id = option->OptionID;
    // Some options may still be on their way. What waits for them comes before the choice, not into its answer.
    showOptionCR_.Stop();
    RunOnce(onEventChoiceLoadAction_);
    if (option->OpponentList && !option->OpponentList->empty()) return GameManager::Instance->OnEventCombatStart(*currentEvent_, id);
    GameManager::Instance->OnEventChoiceSelect(*currentEvent_, id, extraEventValue_,
                                               WhileHere([this, id] { ShowNonCombatResolution(id); }));
}

// ---- another event instead ----

void UIEventPanel::SetRefreshTag() {
    const int count = RefreshCount();
    Panel->Labels[2].SetText(count > 0 && count <= MaxEventRefreshCount ? ToText(count) : "");
    Panel->GameObjects[5].SetShown(count <= 0);
    Panel->GameObjects[6].SetShown(count > 0);
}

void UIEventPanel::RefreshEvent() {
    if (!ButtonActionTimeLimit(2, false)) return;
    const int count = RefreshCount();
    if (count <= 0) {
        UISoundPlayer::Play(UISound::ActionRefresh);
        return AdWatchOption::StartAdWatchPanel(AdRewardType::RefreshEvent, -1, WhileHere([this](bool PayGold) { SendRefresh(PayGold); }));
    }
    if (count > MaxEventRefreshCount) return UINotification::Refuse(Localization::Get("本遊戲日重刷次數已滿"));
    if (!GameManager::HasStaminaForRefreshAction(count)) return;
    UISoundPlayer::Play(UISound::ActionRefresh);
    SendRefresh(false);
}

void UIEventPanel::SendRefresh(bool PayGold) {
    ResetOptions(false);
    onPageTurn_ = nullptr;
    GameManager::Instance->RefreshEvent(*currentEvent_, extraEventValue_, PayGold);
}

}  // namespace sorvane
