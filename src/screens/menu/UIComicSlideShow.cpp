/*
 * Plays a character's comic slides one after another, then fades in the closing lines and calls
 * the end action. PlaySlideSetup resets the state, and StartSlide runs NextSlide, which goes on by
 * a tap or by the timer of AutoTurn. isSlideBusy_ blocks taps during fades and the closing lines,
 * and isFinalSequencePlaying_ keeps the closing from starting twice. ExitSlides clears both and
 * lets go of the pictures, so the panel can be used again.
 */
#include "screens/menu/UIComicSlideShow.h"

#include "assets/SpriteMaster.h"
#include "engine/Engine.h"
#include "engine/Sequence.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "layouts/Menu/ComicSlideShow.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/Transition.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Menu::ComicSlideShow;

namespace {

// Counted in real time from the end of the fade-in.
constexpr float ComicSlideWaitTime = 20;
constexpr float AnimTime = 2, WaitTime = 1, InkSlashAlpha = 0.8f;  // of the closing lines

// Used as localization keys, in the order of the panel's first four labels.
constexpr const char* kFinalLines[] = {
    "你最近找到自己的人生目標，<color=red>決意踏足江湖</color>，立志為夢想奮鬥。",
    "遊戲中的<color=red>未來五年</color>，是你的轉折點，或能成為事業有成的上班族，或許成為名震江湖的大俠。",
    "這視乎你<color=red>每一個行動的選擇</color>...",
    "你能一步一步邁向職場及江湖的巔峰嗎？",
};

// Slide IDs are the sprite ID with one more digit: 1001 gives 10011 to 10013, while 1000 has five,
// 10001 to 10005.
std::vector<int> SlidesOf(int charSpriteID) {
    std::vector<int> slides;
    for (int i = 1; i <= (charSpriteID == 1000 ? 5 : 3); ++i) slides.push_back(charSpriteID * 10 + i);
    return slides;
}

}  // namespace

void UIComicSlideShow::OnSceneLoad() {
    Panel->On(ComicSlideShow::GoOn, [this] { OnSlideSkip(); });
    ResetFinalSlide();
}

void UIComicSlideShow::PlaySlideSetup(int charSpriteID, Done onSlideShowEnd, Done transitionStartAction) {
    // A timer left from an earlier show could otherwise turn a page while the transition runs.
    autoTurnTimer_.Stop();
    ResetFinalSlide();
    SpriteMaster::GetCharacterSprite(Panel[ComicSlideShow::Hero], charSpriteID, CharSpriteType::Full);
    slideList_ = SlidesOf(charSpriteID);
    slideEndAction_ = std::move(onSlideShowEnd);
    currentSlide_ = 0;
    // The first slide fades in without a fade-out before it, so it has to start invisible.
    Panel[ComicSlideShow::Slide].SetAlpha(0);
    const auto show = [this] {
        ToFront();
        ShowPanel(true);
    };
    if (!transitionStartAction) {
        show();
        return StartSlide(true);
    }
    // Under cover of the transition screen the caller's action runs and the panel comes up; the
    // first slide waits until the screen has gone. The lambda copies its values, as this method
    // has returned by then.
    Transition::SetTransitionScreen(true, WhileHere([=, this] {
                                        Run(transitionStartAction);
                                        show();
                                        Transition::SetTransitionScreen(false, WhileHere([this] { StartSlide(true); }));
                                    }));
}

// ---- the slides ----

void UIComicSlideShow::StartSlide(bool isFirstSlide) {
    // Stops the timer as well as the running slide, so a tap and the timer cannot both turn the
    // page.
    autoTurnTimer_.Stop();
    slideAnim_.Stop();
    slideAnim_ = StartTask(NextSlide(isFirstSlide));
}

Task UIComicSlideShow::NextSlide(bool isFirstSlide) {
    isSlideBusy_ = true;
    FadeGroup& slide = Panel[ComicSlideShow::Slide];
    const auto fade = [this, &slide](float alpha) { StartTween(FadeTo(slide, alpha, 1).Ease(Easing::Linear)); };
    if (!isFirstSlide) {
        fade(0);
        // As long as the fade, so the picture changes while nothing of it is visible. The index
        // moves on here, after the fade-out.
        co_await Seconds(1);
        ++currentSlide_;
    }
    if (currentSlide_ >= slideList_.size()) {
        FinalSlideSequence();
        co_return;  // it stays busy: taps do nothing any more
    }
    Image& picture = Panel[ComicSlideShow::Picture];
    // Run by the sprite loader; if the picture is still empty then, the player gets a message and
    // the show goes on.
    const Done tellIfMissing = WhileHere([this, &picture] {
        if (picture.Sprite()) return;
        // With the dialog's end the page below comes back, and its top bar lies over the comic.
        const Done comeBack = WhileHere([this] { RunLater(0.01f, [this] { ToFront(); }); });
        Popup::PopupMessage("", Localization::Get("資料不完整。請重新登入或留意公告。"), comeBack);
    });
    SpriteMaster::GetComicSlide(picture, slideList_[currentSlide_], tellIfMissing);
    fade(1);
    co_await Seconds(1);
    isSlideBusy_ = false;
    // Started once taps are allowed again, so fading time does not shorten the wait.
    autoTurnTimer_ = StartTask(AutoTurn());
}

Task UIComicSlideShow::AutoTurn() {
    co_await RealSeconds(ComicSlideWaitTime);
    LogInfo("Timed action call back");
    // Drops its own handle before going on, as this timer has done its work and NextSlide will set
    // a new one.
    autoTurnTimer_ = {};
    slideAnim_ = StartTask(NextSlide(false));
}

void UIComicSlideShow::OnSlideSkip() {
    if (isSlideBusy_) return LogInfo("SlideShow is busy");
    StartSlide(false);
}

// Skips the remaining slides. Both tasks must stop first, or a slide could still fade in or turn
// during the closing lines.
void UIComicSlideShow::EndSlides() {
    LogInfo("End Slides called");
    autoTurnTimer_.Stop();
    slideAnim_.Stop();
    isSlideBusy_ = true;
    FinalSlideSequence();
}

// ---- the closing lines ----

void UIComicSlideShow::FinalSlideSequence() {
    // EndSlides may be called while the closing already runs; a second sequence would fade the
    // same parts and call the exit again.
    if (isFinalSequencePlaying_) return;
    isFinalSequencePlaying_ = true;
    const auto show = [this](auto slot, float alpha = 1) { return FadeTo(Panel[slot], alpha, AnimTime); };
    // Joined fades run along with the one before them. In all this takes 18 seconds: five fading
    // steps of 2, three pauses of 1 and the last pause of 5.
    StartSequence()
        .Append(show(ComicSlideShow::Dream))
        .Append(show(ComicSlideShow::FirstLine))
        .AppendPause(WaitTime)
        .Append(show(ComicSlideShow::SecondLine))
        .Join(show(ComicSlideShow::Hero))
        .AppendPause(WaitTime)
        .Append(show(ComicSlideShow::ThirdLine))
        .AppendPause(WaitTime)
        .Append(show(ComicSlideShow::Question))
        .Join(show(ComicSlideShow::Ink, InkSlashAlpha))
        .AppendPause(5)
        .OnComplete([this] { ExitSlides(); });
}

void UIComicSlideShow::ExitSlides() {
    LogInfo("End of slide show reached");
    RunOnce(slideEndAction_);
    isSlideBusy_ = false;
    // The sprites are taken off the images before the cache that supplied the slides is cleared.
    Panel[ComicSlideShow::Picture].SetSprite({});
    Panel[ComicSlideShow::Hero].SetSprite({});
    ResetFinalSlide();
    SpriteMaster::ClearComicSlideCache();
}

// Serves at load, before a show and after it: invisible parts and a cleared flag are what
// FinalSlideSequence needs to play again. The texts are set anew each time as well.
void UIComicSlideShow::ResetFinalSlide() {
    isFinalSequencePlaying_ = false;
    for (const auto image : {ComicSlideShow::Dream, ComicSlideShow::Hero, ComicSlideShow::Ink}) Panel[image].SetAlpha(0);
    for (const auto line : {ComicSlideShow::FirstLine, ComicSlideShow::SecondLine, ComicSlideShow::ThirdLine}) Panel[line].SetAlpha(0);
    for (int i = 0; i < 4; ++i) Panel->Labels[i].SetText(Localization::Get(kFinalLines[i]));
    Panel[ComicSlideShow::Question].SetAlpha(0);
}

}  // namespace sorvane
