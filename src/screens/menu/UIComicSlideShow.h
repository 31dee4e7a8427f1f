#pragma once

#include <vector>

#include "ui/UIControl.h"

namespace sorvane {

// The short comic with which a new life begins, and four lines about the five years ahead.
class UIComicSlideShow : public UIControl {
public:
    static inline Ref<UIComicSlideShow> Instance;

    // The end action runs once, when all was told. With a transition action the screen is covered first, and the action
    // runs behind the cover.
    void PlaySlideSetup(int charSpriteID, Done onSlideShowEnd, Done transitionStartAction = {});
    void CloseSlideShowPanel() { ShowPanel(false); }
    // Goes on to the closing lines at once.
    void EndSlides();

    void OnSceneLoad() override;

private:
    void StartSlide(bool isFirstSlide);
    Task NextSlide(bool isFirstSlide);
    Task AutoTurn();
    void OnSlideSkip();
    void FinalSlideSequence();
    void ExitSlides();
    void ResetFinalSlide();

    std::vector<int> slideList_;
    size_t currentSlide_ = 0;
    Done slideEndAction_;
    TaskHandle slideAnim_, autoTurnTimer_;
    bool isSlideBusy_ = false, isFinalSequencePlaying_ = false;
};

}  // namespace sorvane
