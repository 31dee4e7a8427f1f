#pragma once

#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "engine/UIElement.h"
#include "foundation/Color.h"
#include "ui/UIControl.h"

namespace sorvane {

// The endings that a character has reached. Their stories scroll by like credits, each below its picture. A finger on the
// screen hurries them.
class UIEndingPanel : public UIControl {
public:
    static inline Ref<UIEndingPanel> Instance;

    // What LoadEndings plays. The action runs once, when the panel closes by itself. A replay ends without a word.
    void SetEndingList(std::vector<int> endingList, Done onComplete, bool isReplay);
    // The screen is covered before, and uncovered here. A way to skip shows only when the top panel stays.
    void LoadEndings(bool hideTopPanel);
    static bool IsEndingActive() { return Instance && Instance->IsPanelShown(); }

    void OnSceneLoad() override;
    void Open() override { ShowPanel(true); }
    void mClose() override;
    void ForceQuit() override;
    void UpdateBGScreenSize(Vector2) override { UpdateLayout(); }
    bool CanBeClosePage() override { return canClosePageNow_; }
    void OnStep(float seconds) override;

private:
    // A picture fades out, and with the next one its title fades in.
    struct EndingTransition {
        float Outro = 1;
        std::optional<int> NewImage;
        std::string Title;
        float Intro = 0;
    };
    void UpdateLayout();
    void FillScroll();
    Task PlaceFirst();
    void SetBrightness(float part);
    void StepTransition(float seconds);
    void CheckPictureChange();
    // How far the stories have scrolled when the picture changes next.
    float NextTransitionY() const;
    void OnEndOfScroll();
    void ShowClosingMessage();
    void TransitionOut();

    std::vector<int> endingList_;
    bool isReplay_ = false, isPointerDown_ = false, canClosePageNow_ = false;
    Done onPlayEndingComplete_;
    float t_ = 0;  // from the usual speed to the highest
    std::deque<Ref<UIElement>> endingLastPara_;
    float nextTransitionY_ = 0;
    std::optional<EndingTransition> currentImageTransition_;
    Ref<UIElement> bigEnd_;
};

}  // namespace sorvane
