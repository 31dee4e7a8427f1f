/*
 * Shows and hides a screen's panel, sets its place in the drawing order, times its buttons and
 * fades, and keeps the stack of open pages. The stack is current_, the page on top, and
 * flowCache_, those beneath it with the lowest first. ClosePage takes a page off the stack before
 * telling it, because a screen's own handler may open or close pages in turn. Pages draw in the
 * order of a counter shared by all screens, and what must lie over them starts at kAllPages.
 */
#include "ui/UIControl.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "assets/UISoundPlayer.h"
#include "engine/Canvas.h"
#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/SceneObject.h"
#include "engine/Sequence.h"
#include "engine/UIElement.h"
#include "tables/Localization.h"
#include "ui/ApplicationManager.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/TouchParticle.h"
#include "ui/Transition.h"
#include "ui/UINotification.h"

namespace sorvane {

namespace {

constexpr float kFade = 0.2f;
constexpr int kAllPages = 1'000'000'000;  // their orders stay below
int timesDropped = 0;                     // how often all pages were dropped

// As Common/Page of the layouts does, also when it opens over another page.
bool LeavesRoomForTopBar(const UIControl& page) {
    const SceneObject* panel = page.Panel ? &page.Panel->Object() : nullptr;
    return panel && (panel->Child("Page") || panel->Child("HelpPage"));
}

int OrderOf(const UIControl& screen) { return screen.Object().Get<Canvas>()->Order(); }

}  // namespace

// A panel that waits out its fade counts as hidden already, so CloseOthersOf doesn't cut the fade
// short and HidePanelIn doesn't start a second timer.
bool UIControl::IsPanelShown() const { return Panel && Panel->Object().ShownInTree() && !hiding_.Running(); }

void UIControl::ShowPanel(bool shown) {
    if (hiding_.Running()) {
        // A hide that is still due would otherwise close the panel that is shown now. HidePanelIn
        // made sure of the FadeGroup, so it is there to take touches again.
        std::exchange(hiding_, {}).Stop();
        Panel->Object().Get<FadeGroup>()->SetBlocksTouches(true);
    }
    if (Panel) Panel->Object().SetShown(shown);
}

void UIControl::HidePanelIn(float seconds) {
    if (!IsPanelShown()) return;
    SceneObject& panel = Panel->Object();
    (panel.Get<FadeGroup>() ? *panel.Get<FadeGroup>() : panel.Add<FadeGroup>()).SetBlocksTouches(false);
    hiding_ = RunLater(seconds, [this] { ShowPanel(false); });
}

void UIControl::ToFront() {
    // One counter serves all screens, so of those that called, the last one lies on top.
    static int front = 0;
    Object().Get<Canvas>()->SetOrder(++front);
}

void UIControl::StayInFront() { Object().Get<Canvas>()->SetOrder(kAllPages); }

void UIControl::OpenDialog() {
    const UIControl* top = LayerControl->Current();
    // Worked out first, while Current() is still the page to cover. Over a page at 1,000,000,000
    // the dialog gets 1,000,000,001; a dialog that is itself on top keeps its order instead of
    // climbing with each call.
    const int next = top ? OrderOf(*top) + (top == this ? 0 : 1) : 0;
    mShow();  // also when it is on top already
    LayerControl->OpenPopUpPage(*this);
    if (next > kAllPages || Transition::IsTransitionBusy()) Object().Get<Canvas>()->SetOrder(std::max(next, kAllPages));
}

void UIControl::UpdateBGScreenSize(Vector2 screenArea) {
    if (!bgScreen_) return;
    const Vector2 offset = ApplicationManager::GetLocalPositionOffset();
    bgScreen_->SetSize(screenArea);
    bgScreen_->SetLocalPosition({offset.x, offset.y, 0});
}

void UIControl::SetBGScreenArea(SceneObject& screen) {
    bgScreen_ = screen;
    UpdateBGScreenSize(ApplicationManager::GetScreenArea());
}

bool UIControl::ButtonActionTimeLimit(float intervalSeconds, bool showNote) {
    const double now = TheEngine().RealTime();
    // A refused tap leaves lastButtonHitTime_ alone, so the wait counts from the last accepted
    // one: with a limit of 2 and a tap accepted at 10 seconds, one at 11.5 is refused and one at
    // 12.1 goes through.
    if (now - lastButtonHitTime_ < static_cast<double>(intervalSeconds)) {
        if (showNote) UINotification::AddNoficationRequest(Localization::Get("請稍等"));
        UISoundPlayer::Play(UISound::GeneralFailure);
        return false;
    }
    lastButtonHitTime_ = now;
    return true;
}

void UIControl::DelayAction(Done action, float time) {
    if (time <= 0) return Run(std::move(action));
    StartTask(Delay(std::move(action), time));
}

Task UIControl::Delay(Done action, float time) {
    {
        // Also when the screen goes away meanwhile; nobody else would let the player tap again.
        Popup::UniversalBlock(true);
        AtExit unblock([] { Popup::UniversalBlock(false); });
        co_await Seconds(time);
    }
    // Stands outside the inner scope, so that the block set there is lifted before the action
    // starts.
    Run(action);
}

void UIControl::CanvasGroupStart(FadeGroup& cg, Done onStartComplete) {
    cg.Object().StopTweens();  // of an exit that would still hide the panel
    cg.SetAlpha(0);
    cg.SetInteractable(false);
    StartSequence().Append(FadeTo(cg, 1, kFade)).OnComplete([cg = Ref(cg), onStartComplete] {
        if (cg) cg->SetInteractable(true);
        Run(onStartComplete);
    });
}

void UIControl::CanvasGroupExit(FadeGroup& cg) {
    cg.SetInteractable(false);
    StartTween(FadeTo(cg, 0, kFade));
    // Takes as long as the fade, so the panel goes when its alpha reaches 0; a ShowPanel in
    // between calls the hiding off.
    HidePanelIn(kFade);
}

void UIControl::ActivateUIBlur(Image& currentBlur) {
    uiBlur_ = currentBlur;
    ApplicationManager::GlobalUIControlAction([&](UIControl& screen) {
        if (screen.uiBlur_) screen.uiBlur_->SetDrawn(screen.uiBlur_ == &currentBlur);
    });
}

void UIControl::UILayerControl::OpenPage(UIControl* oldPage, bool closeOldPage, bool oldPageCache, UIControl& newPage) {
    if (&newPage == Current()) return;
    if (closeOldPage) {
        if (oldPage) oldPage->mClose();
        if (ApplicationManager::Instance) ApplicationManager::Instance->CloseTitleScreen();
    }
    AddPageHistory(oldPage, oldPageCache, newPage);
    newPage.ToFront();
    // ToFront hands out rising orders, so calling it for the bar second puts the bar above the
    // page.
    if (TopBar && (closeOldPage || LeavesRoomForTopBar(newPage))) TopBar->ToFront();
    newPage.Open();
}

// Going back to a page that lies beneath cuts the stack there. With A and B beneath C, opening A
// leaves A alone, and B and C are quit if their panels show. Opening D with C as the old page to
// keep gives A, B and C beneath D; if C isn't to be kept, it drops out and is quit in the same
// way.
void UIControl::UILayerControl::AddPageHistory(UIControl* oldPage, bool oldPageCache, UIControl& newPage) {
    if (&newPage == Current()) return;
    DropGonePages();
    std::vector<Ref<UIControl>> before = flowCache_;
    before.push_back(current_);
    // A dialog or a reward that is asked for again comes over those above it, which stay open.
    if (newPage.Layer >= UILayer::RewardPanel) std::erase(flowCache_, &newPage);
    if (!CutAt(newPage) && oldPage && oldPageCache && std::ranges::find(flowCache_, oldPage, &Ref<UIControl>::Get) == flowCache_.end())
        flowCache_.emplace_back(oldPage);
    current_ = newPage;
    TouchParticle::CoverNewPage();
    CloseOthersOf(before);
}

// False means that the page wasn't closed: there is none, it refuses, or it is the last one, where
// the game is left or the player is asked about that.
bool UIControl::UILayerControl::ClosePage(UIControl* uiControl) {
    DropGonePages();
    if (!uiControl) return false;
    const bool isOnTop = uiControl == Current();
    const bool isDialog = uiControl->Layer == UILayer::UICommon;  // which may lie over nothing
    if (isOnTop && flowCache_.empty() && !isDialog) {
        if (SkipCloseAppConfirmation)
            TheEngine().Quit();
        else
            Confirmation::StartConfirmationWindow("", Localization::Get("離開遊戲?"), [] { TheEngine().Quit(); });
        return false;
    }
    if (!uiControl->CanBeClosePage()) return false;
    // Off the stack first: what runs at its end may open it again, or another page, or close the one below.
    if (!isOnTop) {
        const std::vector<Ref<UIControl>> before = flowCache_;
        // Those between the page and the top go with it: closing B with A, B and C beneath D
        // leaves A beneath D, and C is quit if its panel shows.
        CutAt(*uiControl);
        uiControl->mClose();
        CloseOthersOf(before);
        return true;
    }
    const Ref<UIControl> below = TakeTop(), closing = uiControl;
    TouchParticle::CoverNewPage();
    // ForceQuitFlowCache leaves current_ in place, so comparing below with Current() can't tell
    // that all pages were dropped during mClose; this counter can.
    const int dropped = timesDropped;
    uiControl->mClose();
    if (!below || below != Current() || dropped != timesDropped) return true;
    // Read before FadeInFront, which raises the closing page above the bar and then has to know
    // whether to put the bar back.
    const bool isUnderTopBar = closing && TopBar && OrderOf(*closing) < OrderOf(*TopBar);
    below->mShow();
    if (closing && below == Current()) FadeInFront(*closing, isUnderTopBar);
    return true;
}

// A page that still fades does so over all that comes back in its place, and under the top bar as before.
void UIControl::UILayerControl::FadeInFront(UIControl& closing, bool isUnderTopBar) {
    // ToFront would pull a page at kAllPages down among the ordinary ones, so such a page keeps
    // its order.
    if (!closing.Panel || !closing.Panel->Object().ShownInTree() || OrderOf(closing) >= kAllPages) return;
    closing.ToFront();
    if (isUnderTopBar && TopBar) TopBar->ToFront();
}

void UIControl::UILayerControl::OnBackButtonHit() {
    const bool isUnderTopBar = TopBar && (!Current() || OrderOf(*Current()) < OrderOf(*TopBar));
    if (isUnderTopBar && !TopBar->CanBeClosePage()) return;  // its menu folds first
    if (Current())
        ClosePage(Current());
    else if (UIControl* const below = TakeTop())  // its scene took the top page away
        below->mShow();
}

// The page below the top one takes its place, without being told yet.
UIControl* UIControl::UILayerControl::TakeTop() {
    DropGonePages();
    current_ = nullptr;
    if (!flowCache_.empty()) {
        current_ = flowCache_.back();
        flowCache_.pop_back();
    }
    return Current();
}

void UIControl::UILayerControl::ForceClosePage(UIControl* uiControl) {
    if (uiControl) uiControl->mClose();
}

bool UIControl::UILayerControl::IsPageOpen(const UIControl& uiControl) const {
    return &uiControl == Current() || std::ranges::find(flowCache_, &uiControl, &Ref<UIControl>::Get) != flowCache_.end();
}

void UIControl::UILayerControl::ForceQuitFlowCache() {
    ++timesDropped;
    if (current_) current_->ForceQuit();
    // flowCache_ is emptied before the loop, so a ForceQuit that changes the stack doesn't disturb
    // it. current_ stays set.
    for (const Ref<UIControl>& page : std::exchange(flowCache_, {}))
        if (page) page->ForceQuit();
}

std::vector<UIControl*> UIControl::UILayerControl::GetFlowCache() const {
    std::vector<UIControl*> pages;
    for (const Ref<UIControl>& page : flowCache_)
        if (page) pages.push_back(page);
    return pages;
}

// Removes the page and all above it; false when it is not there.
bool UIControl::UILayerControl::CutAt(const UIControl& page) {
    const auto place = std::ranges::find(flowCache_, &page, &Ref<UIControl>::Get);
    if (place == flowCache_.end()) return false;
    flowCache_.erase(place, flowCache_.end());
    return true;
}

// Those that the stack has lost.
void UIControl::UILayerControl::CloseOthersOf(const std::vector<Ref<UIControl>>& pages) const {
    for (const Ref<UIControl>& page : std::views::reverse(pages))
        if (page && !IsPageOpen(*page) && page->IsPanelShown()) page->ForceQuit();
}

void UIControl::UILayerControl::DropGonePages() { std::erase(flowCache_, nullptr); }

}  // namespace sorvane
