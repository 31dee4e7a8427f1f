#pragma once

#include "ui/UIControl.h"

namespace sorvane {

struct RedeemRewardResult;

// The random reward that is on offer now and then: a small tab, and behind it a wheel of eight items for an advert or
// for diamonds.
class AdWatchOptionRandom : public UIControl {
public:
    static inline Ref<AdWatchOptionRandom> Instance;

    // Once a second while something is on offer. Valid are home and office, outside of the guide.
    static void UpdateMiniTab(bool isValidScene);
    static bool IsMiniTabShown();
    static void CloseMiniTab();
    static bool IsPanelActive();

    bool IsPanelShown() const override;
    void OnSceneLoad() override;
    void Open() override { mShow(); }
    void mShow() override;
    void mClose() override;
    void ForceQuit() override;
    // Not by the back key.
    bool CanBeClosePage() override { return !IsPanelActive(); }

private:
    SceneObject& Page() const;
    void OnMiniTabHit();
    void StartAdWatchRandomPanel();
    void Exit();
    void OnConfirmPayOption();
    void OnConfirmAdOption();
    // Has the server draw, and shows what it drew.
    void Draw(bool useGold);
    void ShowReward(const RedeemRewardResult& result);
    Task Roulette(int target, Done onEnd);
    void Highlight(int tab);
};

}  // namespace sorvane
