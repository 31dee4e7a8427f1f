/*
 * Scrolls the stories of reached endings upward while their pictures change, then closes and
 * reports back. SetEndingList has to come before LoadEndings, which builds the text blocks and
 * lets PlaceFirst wait for their layout before stepping begins. From then on OnStep drives the
 * page: it moves the text, runs the picture's fade and asks CheckPictureChange whether the next
 * one is due. endingLastPara_ is the queue behind that, with the story now being told at its
 * front. The end of the scroll and the skip button both lead through ShowClosingMessage to
 * TransitionOut, and mClose runs the caller's action.
 */
#include "screens/menu/UIEndingPanel.h"

#include <algorithm>
#include <limits>

#include "assets/BGMPlayer.h"
#include "assets/SpriteMaster.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "engine/Sequence.h"
#include "game/GameManagerRequests.h"
#include "layouts/Menu/BigEnd.h"
#include "layouts/Menu/EndingPanel.h"
#include "layouts/Menu/EndingTextBlock.h"
#include "model/BGMTrack.h"
#include "model/EndingData.h"
#include "model/GameData.h"
#include "server/client/ClientData.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/Transition.h"
#include "ui/UIFunction.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Menu::BigEnd, layouts::Menu::EndingTextBlock, layouts::Menu::EndingPanel;

namespace {

constexpr float DefaultSpeed = 33, EnhancedSpeed = 500;  // units a second
constexpr float kBrightness = 0.5f;
constexpr float kFirstWords = 110;  // of a story in sight when its picture begins to come, which takes four seconds
constexpr float kLastWords = 200;   // of the last one when its picture begins to go

// The clamp matters because t_ moves by whole frames and may end a little below 0 or above 1.
float Blend(float from, float to, float part) { return from + (to - from) * std::clamp(part, 0.0f, 1.0f); }

// The same picture, dark and soft, is the ground of the whole page.
void ShowPicture(UIElement& panel, int imageID) {
    for (const auto image : {EndingPanel::Picture, EndingPanel::Backdrop}) SpriteMaster::GetEndingImage(panel[image], imageID);
}

}  // namespace

void UIEndingPanel::OnSceneLoad() {
    SetStepping(false);
    auto& touch = *Panel->Object().Get<UIElementTouch>();
    touch.SetOnPointerDownAction([this](UIElement&, const PointerEvent&) { isPointerDown_ = true; });
    touch.SetOnPointerUpAction([this](UIElement&, const PointerEvent&) { isPointerDown_ = false; });
    Panel->On(EndingPanel::Skip, [this] { ShowClosingMessage(); });
}

void UIEndingPanel::SetEndingList(std::vector<int> endingList, Done onComplete, bool isReplay) {
    endingList_ = std::move(endingList);
    onPlayEndingComplete_ = std::move(onComplete);
    isReplay_ = isReplay;
}

// ---- the start ----

void UIEndingPanel::UpdateLayout() {
    // A square as wide as the page and 40 units more are taken off the height, and the text gets
    // the rest. On a page of 1080 by 1920 that leaves 800 for the text, and the picture's side
    // becomes max(1080, 1920 - 800) = 1120.
    const Vector2 page = Panel[EndingPanel::Page].Size();
    const float textHeight = page.y - page.x - 40, areaHeight = std::clamp(textHeight, 600.0f, 840.0f);
    Panel[EndingPanel::Shade].SetHeight(std::max(textHeight + 200, 740.0f));
    Panel[EndingPanel::StoryRoom].SetHeight(textHeight);
    Panel[EndingPanel::StoryPlace].SetHeight(areaHeight);
    const float side = std::max(page.x, page.y - (textHeight + areaHeight) / 2);
    Panel[EndingPanel::PicturePlace].SetSize({side, side});
    // LoadEndings calls UpdateLayout before the first FillScroll has made this block, so it may
    // still be missing.
    if (bigEnd_) bigEnd_->Object().SetHeight(Panel[EndingPanel::Window].Size().y);
}

void UIEndingPanel::LoadEndings(bool hideTopPanel) {
    BGMPlayer::PlayBGMTrack(BGMTrack::EndingBGM, true, true);
    t_ = 0;
    isPointerDown_ = canClosePageNow_ = false;
    SetStepping(false);
    SetBrightness(0);
    Panel[EndingPanel::SkipButton].SetShown(!hideTopPanel);
    LayerControl->OpenPopUpPage(*this);
    UpdateLayout();
    GameManagerRequests::ToggleUniversalBlock(false);
    Transition::SetTransitionScreen(false);
    // With nothing to tell, leave before FillScroll, which reads the front of the list.
    if (endingList_.empty()) return TransitionOut();
    FillScroll();
    StartTask(PlaceFirst());
}

void UIEndingPanel::FillScroll() {
    SceneObject& scroll = Panel[EndingPanel::Story];
    UIFunction::ClearList(scroll);
    endingLastPara_.clear();
    Layouts& layouts = TheEngine().Layouts;
    std::vector<int> pictures;
    for (size_t i = 0; i < endingList_.size(); ++i) {
        const EndingData* ending = Tables().GetEndingData(endingList_[i]);
        if (!ending || ending->StoryInfo.empty()) continue;
        UIElement& text = *layouts.Load("Menu/EndingTextBlock")->Build(scroll).Get<UIElement>();
        text[EndingTextBlock::Text].SetText(ending->StoryInfo);
        // The block carries its picture and title along, for CheckPictureChange to read when its
        // turn comes.
        text.EntryID = ending->EndingImageID;
        text.StringValue = ending->EndingTitle;
        endingLastPara_.emplace_back(text);
        pictures.push_back(ending->EndingImageID);
        if (i + 1 < endingList_.size()) layouts.Load("Common/Divider")->Build(scroll);
    }
    bigEnd_ = layouts.Load("Menu/BigEnd")->Build(scroll).Get<UIElement>();
    // As tall as the window, so that the closing words have it to themselves when OnStep stops.
    bigEnd_->Object().SetHeight(Panel[EndingPanel::Window].Size().y);
    if (const EndingData* first = Tables().GetEndingData(endingList_.front())) {
        ShowPicture(*Panel, first->EndingImageID);
        Panel[EndingPanel::Title].SetText(first->EndingTitle);
    }
    // With Outro at 0 the fade out is skipped, and the first picture rises from the dark that
    // LoadEndings set.
    currentImageTransition_ = EndingTransition{.Outro = 0};
    SpriteMaster::PreloadEndingImages(pictures, {});
}

// The text begins just below its window, once all of it has its height.
Task UIEndingPanel::PlaceFirst() {
    SceneObject& scroll = Panel[EndingPanel::Story];
    // Minus infinity keeps CheckPictureChange from firing until real positions are known.
    nextTransitionY_ = -std::numeric_limits<float>::infinity();
    scroll.SetAnchoredPosition({0, -Panel[EndingPanel::Window].Size().y});
    co_await NextFrame();
    co_await NextFrame();
    scroll.SetAnchoredPosition({0, -Panel[EndingPanel::Window].Size().y});
    if (!endingLastPara_.empty()) nextTransitionY_ = NextTransitionY();
    SetStepping(true);
}

// Gives the negated scroll position at which the front story hands over to the next; the queue
// must not be empty. In a window 1000 high, with the next story's top 1500 below the start of the
// scroll, the result is -1500 + 1000 - 110 = -610, and the change comes once the scroll has passed
// 610.
float UIEndingPanel::NextTransitionY() const {
    const SceneObject& told = endingLastPara_.front()->Object();
    if (endingLastPara_.size() == 1) return told.LocalPosition().y + kLastWords;
    const SceneObject& next = endingLastPara_[1]->Object();
    return next.LocalPosition().y + next.Size().y + Panel[EndingPanel::Window].Size().y - kFirstWords;
}

// ---- each frame ----

void UIEndingPanel::OnStep(float seconds) {
    if (!IsPanelShown()) return;
    // Holding takes one second to reach full speed, and letting go one second to lose it. Half
    // way, at t_ = 0.5, the text runs at 266.5 units a second.
    if (isPointerDown_ ? t_ < 1 : t_ > 0) t_ += isPointerDown_ ? seconds : -seconds;
    StepTransition(seconds);
    CheckPictureChange();
    SceneObject& scroll = Panel[EndingPanel::Story];
    const Vector2 at = scroll.AnchoredPosition();
    if (at.y < scroll.Size().y - Panel[EndingPanel::Window].Size().y)
        return scroll.SetAnchoredPosition({at.x, at.y + Blend(DefaultSpeed, EnhancedSpeed, t_) * seconds});
    // Stops first, or the end would be started again on the next frame.
    SetStepping(false);
    OnEndOfScroll();
}

void UIEndingPanel::SetBrightness(float part) {
    const float light = kBrightness * std::clamp(part, 0.0f, 1.0f);
    Panel[EndingPanel::Backdrop].SetColor({light, light, light, 1});
    Panel[EndingPanel::Picture].SetAlpha(std::clamp(part, 0.0f, 1.0f));
    Panel[EndingPanel::TitleRibbon].SetAlpha(std::clamp(part, 0.0f, 1.0f));
}

// Runs Outro down to 0, swaps picture and title in the dark, then runs Intro up to 1 and drops the
// change. Each half takes two seconds at the usual speed and 0.4 at the highest.
void UIEndingPanel::StepTransition(float seconds) {
    if (!currentImageTransition_) return;
    EndingTransition& change = *currentImageTransition_;
    const float step = Blend(0.5f, 2.5f, t_) * seconds;
    if (change.Outro > 0) {
        change.Outro -= step;
        SetBrightness(change.Outro);
        if (change.Outro > 0) return;
        if (change.NewImage) ShowPicture(*Panel, *change.NewImage);
        Panel[EndingPanel::Title].SetText(change.Title);
    } else if (change.Intro < 1) {
        change.Intro += step;
        SetBrightness(change.Intro);
    } else {
        currentImageTransition_.reset();
    }
}

void UIEndingPanel::CheckPictureChange() {
    if (endingLastPara_.empty() || Panel[EndingPanel::Story].AnchoredPosition().y + nextTransitionY_ <= 0) return;
    endingLastPara_.pop_front();
    if (endingLastPara_.empty()) {
        // There is no new picture and the title is empty, and as Intro is already 1 nothing fades
        // in again.
        currentImageTransition_ = EndingTransition{.Intro = 1};  // into the dark
        return;
    }
    const UIElement& next = *endingLastPara_.front();
    nextTransitionY_ = NextTransitionY();
    currentImageTransition_ = EndingTransition{.NewImage = next.EntryID, .Title = next.StringValue};
}

// ---- the end ----

void UIEndingPanel::OnEndOfScroll() {
    StartSequence().Append(FadeTo((*bigEnd_)[BigEnd::Text], 0, 1)).OnComplete([this] { ShowClosingMessage(); });
}

void UIEndingPanel::ShowClosingMessage() {
    SetStepping(false);
    UIFunction::ClearList(Panel[EndingPanel::Story], 1);
    endingLastPara_.clear();
    if (isReplay_) return TransitionOut();
    std::string text;
    for (const char* line :
         {"你的角色已完成5年的育成模式。", "多育成幾個角色有利於日後門派模式的活動(敬請期待)", "送你一次必中稀有履歷或秘笈的抽獎！"})
        text += Localization::Get(line) + "\n";
    Popup::PopupMessage("", text, WhileHere([this] { TransitionOut(); }));
}

void UIEndingPanel::TransitionOut() {
    // Set before ClosePage is called, as CanBeClosePage refuses until then.
    canClosePageNow_ = true;
    Transition::SetTransitionScreen(true, WhileHere([this] {
                                        LayerControl->ClosePage(this);
                                        SpriteMaster::ClearEndingImageCache();
                                    }));
}

void UIEndingPanel::mClose() {
    SetStepping(false);
    ShowPanel(false);
    // The cover from TransitionOut is still up here; lifting it is left to the action, as the
    // field guide's replay does.
    RunOnce(onPlayEndingComplete_);
}

void UIEndingPanel::ForceQuit() {
    SetStepping(false);
    ShowPanel(false);
    onPlayEndingComplete_ = nullptr;
}

}  // namespace sorvane
