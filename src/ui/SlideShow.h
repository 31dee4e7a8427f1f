#pragma once

#include <vector>

#include "ui/HelpPage.h"
#include "ui/UIControl.h"

namespace sorvane {

class UIElement;
struct SlideShowSequence;

// The illustrated help that most screens have a button for: pages with a title, a picture and a text. A tap turns the
// page, and after the last the first comes again.
class SlideShow : public UIControl {
public:
    static inline Ref<SlideShow> Instance;

    // The action runs when the player closes it, or at once when there is no such help. With forced completion the way
    // out shows on the last page.
    static void StartSlideShowByID(HelpPage id, Done nextAction = {}, bool playSound = true, bool forceCompletion = false);
    void StartSlideShowPanel(const SlideShowSequence& slideShow, Done nextAction, bool forceCompletion);

    void OnSceneLoad() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override { return true; }

private:
    void TurnPage();
    void ShowPage(int page, float speed);
    void SlideText(float speed);
    void LoadSlideImage(int imageID);

    const SlideShowSequence* sequence_ = nullptr;  // of the tables
    std::vector<Ref<UIElement>> slideTextBlocks_;
    int currentPage_ = 0;
    bool isTurning_ = false;
    Done onSlideSequenceExit_;
};

}  // namespace sorvane
