#include "screens/common/UIRewardPanel.h"

#include "engine/SceneObject.h"
#include "engine/UIElement.h"

namespace sorvane {

void UIRewardPanel::StartRewardPanel(const RedeemRewardResult&, Done NextAction, const std::string&) { Run(std::move(NextAction)); }
void UIRewardPanel::StartRewardPanel(const std::vector<NetworkItem>&, const OrderedMap<int, NetworkItem_ProcessFail>&, Done NextAction,
                                     const std::string&) {
    Run(std::move(NextAction));
}
void UIRewardPanel::StartRewardPanel(const std::vector<ValuePair>&, Done NextAction) { Run(std::move(NextAction)); }
void UIRewardPanel::StartMultiRewardPanel(const std::vector<RedeemRewardResult>&, Done NextAction, const std::string&) {
    Run(std::move(NextAction));
}
void UIRewardPanel::OnSceneLoad() { Layer = UILayer::RewardPanel; }
void UIRewardPanel::mClose() {
    ShowPanel(false);
    RunOnce(onCloseAction_);
}
void UIRewardPanel::ForceQuit() {
    ShowPanel(false);
    onCloseAction_ = nullptr;
}

}  // namespace sorvane
