/*
 * Shows received items as tiles and keeps the caller's action until the panel is closed. Each way
 * of filling it goes through the same steps: Begin clears the old tiles and picks the container by
 * the number of rewards, the tiles are put into itemTabs_, and ShowItems brings them into sight.
 * mClose gives the tiles back and then runs the action. A series of rewards is a chain of such
 * actions, each opening the next panel.
 */
#include "screens/common/UIRewardPanel.h"

#include <algorithm>
#include <ranges>

#include "assets/UISoundPlayer.h"
#include "engine/SceneObject.h"
#include "engine/Sequence.h"
#include "foundation/NumberText.h"
#include "foundation/Utf8.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerRecords.h"
#include "layouts/Common/RewardPanel.h"
#include "model/GameData.h"
#include "model/ValuePair.h"
#include "screens/common/UITopPanel.h"
#include "server/client/ClientData.h"
#include "server/client/NetworkManager.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionItems.h"
#include "ui/UIItemInfo.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Common::RewardPanel;

namespace {

constexpr size_t kLargeMost = 2, kGridMost = 16;  // so many stand large, so many in a grid; more scroll
constexpr float kPopTime = 0.18f, kPopInterval = 0.04f;

// Takes the diamonds and the stamina from the server's data, as a reward may have changed them.
// Without the bar or the network it does nothing.
void RefreshTopPanel() {
    if (!UITopPanel::Instance || !NetworkManager::Instance) return;
    const ServerData& data = Server();
    UITopPanel::Instance->UpdateDiamondTargetValue();
    UITopPanel::Instance->UpdateStaminaCap(data.GetMaxStamina());
    UITopPanel::Instance->UpdateStaminaTargetValue(data.GetCurrentStamina());
}

// What became of things that didn't come: what there was instead of those that the player had already, a letter with what found no room.
std::string FateOf(const OrderedMap<int, NetworkItem_ProcessFail>& failItems) {
    // Summed by name, so two replacements of 50 of the same thing become one line with +100.
    // Mailed items add a single sentence, however many there are.
    OrderedMap<std::string, int> instead;
    bool isMailed = false;
    for (const auto& [place, fail] : failItems)
        if (fail.IsSentToMail())
            isMailed = true;
        else if (!fail.ReplaceItem.IsNothing())
            instead[std::string(Trim(GameText::GetNetworkItemNameOnly(fail.ReplaceItem)))] += fail.ReplaceItem.Amount;
    std::string fate;
    for (const auto& [name, amount] : instead) fate += name + " +" + ToText(amount) + "\n";
    if (isMailed) fate += Localization::Get("RewardPanel_Mailed");
    // Each replacement ends with a line break; trimming removes the last one if no sentence about
    // mail follows.
    return std::string(Trim(fate));
}

}  // namespace

void UIRewardPanel::OnSceneLoad() {
    Layer = UILayer::RewardPanel;
    Panel->On(RewardPanel::Close, [this] { LayerControl->ClosePage(this); });
}

void UIRewardPanel::StartRewardPanel(const RedeemRewardResult& reward, Done nextAction, const std::string& header) {
    StartRewardPanel(reward.OriginalRedeemItems, reward.NormalProcessFailItems, std::move(nextAction), header);
}

void UIRewardPanel::StartRewardPanel(const std::vector<NetworkItem>& rewards, const OrderedMap<int, NetworkItem_ProcessFail>& failItems,
                                     Done nextAction, const std::string& header) {
    // Nothing received means no panel, but the action still runs, so a series simply passes over
    // an empty reward.
    if (!Instance || rewards.empty()) return Run(std::move(nextAction));
    UIRewardPanel& panel = *Instance;
    // Must come before the tiles are made, because it clears the old ones and sets itemParent_.
    panel.Begin(rewards.size(), std::move(nextAction), header);
    const std::string fate = FateOf(failItems);
    panel.Panel[RewardPanel::Message].Object().SetShown(!fate.empty());
    panel.Panel[RewardPanel::Message].SetText(fate);
    UIFunction::SetupNetworkItemList(rewards, failItems, *panel.itemParent_, panel.itemTabs_, false);
    GameManagerRecords::Instance->SetNewItemAlert(rewards);
    panel.ShowItems();
}

void UIRewardPanel::StartRewardPanel(const std::vector<ValuePair>& rewards, Done nextAction) {
    if (!Instance || rewards.empty()) return Run(std::move(nextAction));
    UIRewardPanel& panel = *Instance;
    panel.Begin(rewards.size(), std::move(nextAction), {});
    panel.Panel[RewardPanel::Message].Object().SetShown(false);
    for (const auto& [id, count] : rewards) {
        // Done before the lookup, and so also for an id that the tables don't know.
        GameManagerRecords::Instance->MarkInspectedItem(id, false);
        const ItemData* item = Tables().GetAccountItem(id);
        // An unknown id gets no tile, though it was counted when Begin chose the layout.
        if (!item) continue;
        UIElement& tab = UIObjectPool::GetUIObject(UIPrefabType::ItemEntryBlock, *panel.itemParent_);
        // For id 12 and count 3 this reads itm12~3.
        tab.StringValue = "itm" + ToText(id) + "~" + ToText(count);
        UIFunction::SetupItemEntry(tab, *item, count, &UIItemInfo::ShowItemTabInfo);
        panel.itemTabs_.emplace_back(tab);
    }
    panel.ShowItems();
}

void UIRewardPanel::Begin(size_t count, Done nextAction, const std::string& header) {
    RefreshTopPanel();
    // A reward may come while another one is still in sight: whoever waits for that goes on too.
    onCloseAction_ = !onCloseAction_ ? std::move(nextAction) : [before = std::move(onCloseAction_), next = std::move(nextAction)] {
        Run(before);
        Run(next);
    };
    // The tiles of an earlier reward go before itemParent_ changes and new ones are added.
    Clear();
    // Up to 2 rewards stand large, 3 to 16 fill the grid, and from 17 on the list scrolls.
    const bool isLarge = count <= kLargeMost, isGrid = !isLarge && count <= kGridMost;
    Panel[RewardPanel::Title].SetText(header.empty() ? Localization::Get("已獲得") : header);
    Panel[RewardPanel::Grid].SetShown(isGrid);
    Panel[RewardPanel::Scroll].SetShown(!isGrid && !isLarge);
    Panel[RewardPanel::Show].SetShown(isLarge);
    // Has to be the container inside the part that was just shown, or the tiles would be made out
    // of sight.
    itemParent_ = Panel[isLarge ? RewardPanel::Few : isGrid ? RewardPanel::Some : RewardPanel::Many];
}

// The items pop up one after another.
void UIRewardPanel::ShowItems() {
    // Off and on again, since an earlier reward may have left the panel open.
    ShowPanel(false);
    ShowPanel(true);
    ToFront();
    UISoundPlayer::Play(UISound::PopupStart);
    // Only the first 16 tiles pop up; further ones in the scrolling list stand at full size from
    // the start. The sixteenth begins after 0.12 + 15 * 0.04 = 0.72 seconds and is done at 0.9.
    for (size_t i = 0; i < std::min(itemTabs_.size(), kGridMost); ++i) {
        SceneObject& tab = itemTabs_[i]->Object();
        tab.SetScale(0.01f);
        StartTween(ScaleTo(tab, 1, kPopTime).Delay(0.12f + kPopInterval * static_cast<float>(i)).AlwaysEnds());
    }
    GameManagerFlow::Instance->Show(GameChange::NewItems);
    GameManagerFlow::Instance->Show(GameChange::Talents);
    LayerControl->AddPopUpPageHistory(*this);
}

void UIRewardPanel::StartMultiRewardPanel(const std::vector<RedeemRewardResult>& rewards, Done nextAction, const std::string& header) {
    // The chain is built from its end: for rewards A and B, first "show B, then the action", then
    // "show A, then that". The lambda copies the reward and the header, because it runs long after
    // this call has returned. An empty list leaves just the action.
    for (const RedeemRewardResult& reward : std::views::reverse(rewards))
        nextAction = [=, next = std::move(nextAction)] { StartRewardPanel(reward, next, header); };
    Run(nextAction);
}

void UIRewardPanel::Clear() {
    // A tile that is still popping up must stop before it goes back, or the tween would go on
    // scaling it after it is used elsewhere.
    for (const Ref<UIElement>& tab : itemTabs_)
        if (tab) tab->Object().StopTweens();
    UIFunction::RecycleElements(itemTabs_);
}

void UIRewardPanel::mClose() {
    ShowPanel(false);
    Clear();
    UIObjectPool::ClearSpawnsByType(UIPrefabType::ItemEntryBlock, false);
    // Comes last, because the action may open this panel again for the next reward and must find
    // it hidden and cleared.
    RunOnce(onCloseAction_);
}

void UIRewardPanel::ForceQuit() {
    ShowPanel(false);
    Clear();
    // Dropped and not run, which also ends a series of rewards here.
    onCloseAction_ = nullptr;
}

}  // namespace sorvane
