#pragma once

#include <string>
#include <vector>

#include "foundation/OrderedMap.h"
#include "server/records/RedeemRewardResult.h"
#include "ui/UIControl.h"

namespace sorvane {

class UIElement;
struct ValuePair;

// Shows what the player has just received. Any tap closes it and runs the next action.
class UIRewardPanel : public UIControl {
public:
    static inline Ref<UIRewardPanel> Instance;

    // Without a header it says that these were received.
    static void StartRewardPanel(const RedeemRewardResult& reward, Done nextAction = {}, const std::string& header = {});
    // The second list says by position what was given in place of an item.
    static void StartRewardPanel(const std::vector<NetworkItem>& rewards, const OrderedMap<int, NetworkItem_ProcessFail>& failItems,
                                 Done nextAction = {}, const std::string& header = {});
    // Ids of items with their counts.
    static void StartRewardPanel(const std::vector<ValuePair>& rewards, Done nextAction = {});
    // One panel after another; the action runs after the last.
    static void StartMultiRewardPanel(const std::vector<RedeemRewardResult>& rewards, Done nextAction = {}, const std::string& header = {});

    // Nothing calls it so far: the lists one after another.
    template <class T>
    static std::vector<T> ListArrayToMegaArray(const std::vector<std::vector<T>>& input) {
        std::vector<T> joined;
        for (const std::vector<T>& list : input) joined.insert(joined.end(), list.begin(), list.end());
        return joined;
    }

    void OnSceneLoad() override;
    void Open() override {}
    void mShow() override {}
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override { return true; }

private:
    void Begin(size_t count, Done nextAction, const std::string& header);
    void ShowItems();
    void Clear();

    std::vector<Ref<UIElement>> itemTabs_;
    Ref<SceneObject> itemParent_;
    Done onCloseAction_;
};

}  // namespace sorvane
