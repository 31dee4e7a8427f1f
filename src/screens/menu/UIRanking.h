#pragma once

#include "ui/UIControl.h"

namespace sorvane {

class UIElement;

// Who stands where in the city. No season has begun so far, so every tab says that its list is empty.
class UIRanking : public UIControl {
public:
    static inline Ref<UIRanking> Instance;
    SORVANE_NESTED_ENUM(RankType, Raising = 0, Guild = 1, Company = 2, Self = 3)

    void StartRankingPanel();

    void OnSceneLoad() override;
    void mShow() override;
    void mClose() override;
    bool CanBeClosePage() override { return true; }

private:
    void OnTabSelect(RankType mode);

    RankType CurrentMode = RankType::Raising;
};

}  // namespace sorvane
