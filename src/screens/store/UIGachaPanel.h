#pragma once

#include <memory>

#include "ui/UIControl.h"

namespace sorvane {

class UIElement;
struct NetworkItem;
struct RedeemRewardResult;

// Shows what a draw brought, one thing after the other: a tap reveals the next, and the player can skip to the list of
// all. The server has granted everything before this begins, so nothing is lost by leaving.
class UIGachaPanel : public UIControl {
public:
    static inline Ref<UIGachaPanel> Instance;
    SORVANE_NESTED_ENUM(State, AwaitGachaStart = 0, GachaAnimation = 1, SkipAnimation = 2, NextItemTransition = 3, GachaAnimationEnd = 4)
    SORVANE_NESTED_ENUM(GachaAnimType, Default = 0)

    // The action runs once the panel has closed; at once when there is nothing to show.
    void StartGachaAnimSequence(GachaAnimType animType, const RedeemRewardResult& gachaResults, Done onGachaEnd);
    // A fighter that the player has never met gets an entrance of its own.
    static bool IsItemCharAnimPlayable(const NetworkItem& item);
    State CurrentState() const { return currentState_; }

    void OnSceneLoad() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override { return readyToExit_; }
    // "OnGachaManReady" and "OnGachaAnimationEnd", from the states of the stage.
    bool OnCall(std::string_view operation, int argument) override;

private:
    void OnGachaManReady();
    void StartGachaDraw();
    void OnGachaAnimationEnd();
    void SetItemInHandTab();
    void PlayNewObtainCharacterAnimation(const NetworkItem& item, Done nextAction);
    void NextItem();
    void SkipToGachaResults();
    void ShowFinalRewardPanel();
    void OnExitGachaScene();
    void Trigger(const char* trigger);

    std::shared_ptr<const RedeemRewardResult> gachaResults_;
    int itemCounter_ = 0;
    Done onGachaEndAction_;
    bool readyToExit_ = false;
    State currentState_ = State::AwaitGachaStart;
    TaskHandle delay_;
};

}  // namespace sorvane
