/*
 * Fills the strip with the reward that comes next and lets the player claim it. The packs page
 * takes its steps from a shop event, the talent and character pages from a field guide collection;
 * each picks one reward and derives its status, and ShowMileStone and SetRewardClaimButton do the
 * display for both. After a successful claim the strip is set again, which moves it on to the
 * following reward, and then the reward panel opens.
 */
#include <algorithm>

#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerFieldGuide.h"
#include "game/GameManagerItems.h"
#include "game/GameManagerRequests.h"
#include "game/GameManagerStore.h"
#include "layouts/Common/RewardClaim.h"
#include "layouts/Store/GameStore.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/store/UIGameStore.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/Localization.h"
#include "ui/UIFunctionItems.h"
#include "ui/Widgets.h"

// The strip above three of the pages: how far it is to the next reward, and the button that claims it.

namespace sorvane {

using layouts::Store::GameStore, layouts::Common::RewardClaim;

namespace {

// The steps keep the order of the server's list, and GetCurrentSubIndex depends on that order.
std::vector<dbShopEvent> StepsOf(int group) {
    std::vector<dbShopEvent> steps;
    std::ranges::copy_if(Server().ShopEvent, std::back_inserter(steps), [=](const dbShopEvent& step) { return step.SPE_GROUPID == group; });
    return steps;
}

}  // namespace

// Expects the steps in rising order of SPE_SubIndex. Take steps 1, 2 and 3 at 100, 300 and 500
// points and a progress of 350. With nothing claimed, step 1 is reached and open, so the result is
// 1. After claim 1 it is 2. After claim 2 it is 3, which is not reached but follows the last
// claim. After claim 3 it stays 3.
int UIGameStore::GetCurrentSubIndex(int progress, int lastClaimIndex, const std::vector<dbShopEvent>& shopEventGroup) {
    for (const dbShopEvent& step : shopEventGroup) {
        const int index = step.SPE_SubIndex;
        // The last step is recognised by its address, so the loop has to go by reference; a copy
        // would never match.
        if (&step == &shopEventGroup.back() && lastClaimIndex >= index) return index;
        const bool isReached = progress >= step.SPE_EVENTPOINTREQUIREMENT;
        if (isReached ? lastClaimIndex < index : index == lastClaimIndex + 1) return index;
    }
    // An empty group ends here, and so does one where no step fits. The caller must still check
    // that a step 1 exists.
    return 1;
}

void UIGameStore::SetTributeMileStone() {
    // A player without a record for this event starts with no points and nothing claimed.
    const dbShopEvent_Player* player = Server().GetShopEvent_Player(TributeRebateID);
    const int progress = player ? player->SPE_TotalEventPoint : 0, lastClaim = player ? player->SPE_Last_Redeem_SubIndex : 0;
    const std::vector<dbShopEvent> steps = StepsOf(TributeRebateID);
    const int index = GetCurrentSubIndex(progress, lastClaim, steps);
    const auto step = std::ranges::find(steps, index, &dbShopEvent::SPE_SubIndex);
    Panel[GameStore::MileStone].Object().SetShown(step != steps.end());
    if (step == steps.end()) return LogError("no step " + ToText(index) + " of shop event " + ToText(TributeRebateID));

    ShowMileStone(step->SPE_NAME.GetString(), progress, step->SPE_EVENTPOINTREQUIREMENT, "/");
    // Points are checked first. With 350 points, step 3 at 500 is not ready; step 2 at 300 awaits
    // its claim if the last claim was 1.
    const RewardClaimStatus status = progress < step->SPE_EVENTPOINTREQUIREMENT ? RewardClaimStatus::NotReady
                                     : lastClaim < index                        ? RewardClaimStatus::AwaitClaim
                                                                                : RewardClaimStatus::Claimed;
    // The index is captured, so the claim is for the very step that the strip showed, even if the
    // records change before the tap.
    SetRewardClaimButton(status, step->ATTACHMENT, [this, index] {
        const auto tell = [this](const dbShopEvent_Player&, const RedeemRewardResult& goods, const std::vector<NetworkItem>& mailed) {
            UITopPanel::Instance->UpdateDiamondTargetValue();
            SetTributeMileStone();
            const Done tellMailed = [mailed] {
                if (!mailed.empty()) GameManagerItems::Instance->GenericItemToMailBoxReponse(mailed, {});
            };
            UIRewardPanel::StartRewardPanel(goods, tellMailed, Localization::Get("Store_Prize"));
        };
        GameManagerStore::Instance->ClaimShopRebateReward(TributeRebateID, index, WhileHere(tell),
                                                          GameManagerRequests::FailMessage("Store_RedeemPrizeFailed"));
    });
}

void UIGameStore::SetFieldGuideMileStone(Page page) {
    const bool isTalents = page == Talents;
    const GuideTypeEnum type = isTalents ? GuideTypeEnum::TalentExchangePoint : GuideTypeEnum::CharacterGrade;
    const dbFieldGuideRewardCollection* collection = Find(Server().FieldGuideCollection, type);
    const bool hasRewards = collection && !collection->TotalGuideList.empty();
    // An empty list has to end here as well, because the choice of the last reward below needs at
    // least one.
    Panel[GameStore::MileStone].Object().SetShown(hasRewards);
    if (!hasRewards) return LogError("no rewards for " + Name(type));

    // What counts is a record for this reward's ID, not a last index as with the shop event, so
    // gaps between claimed rewards do no harm.
    const auto isClaimed = [](const dbFieldGuideReward& reward) {
        const auto& claimed = Server().PlayerFieldGuideCompletes;
        return std::ranges::find(claimed, reward.FGR_ID, &dbPlayerFieldGuideComplete::FGR_ID) != claimed.end();
    };
    const auto& rewards = collection->TotalGuideList;
    const auto next = std::ranges::find_if_not(rewards, isClaimed);
    const bool isAllClaimed = next == rewards.end();
    // The first unclaimed reward in the list's order is shown. When none is left, the last one
    // stays on the strip as claimed.
    const dbFieldGuideReward& reward = isAllClaimed ? rewards.back() : *next;
    const dbPlayerInfo& player = Server().playerInfo;
    const int progress = isTalents ? player.PLY_TalentExchangePoint : player.PLY_UnlockCharacterTotalGrade;

    ShowMileStone(reward.FGR_Title.GetString(), progress, reward.RequireCount, " / ");
    // With a requirement of 10, a progress of 8 is not ready and 12 awaits the claim, unless all
    // rewards are claimed already.
    const RewardClaimStatus status = progress < reward.RequireCount ? RewardClaimStatus::NotReady
                                     : isAllClaimed                 ? RewardClaimStatus::Claimed
                                                                    : RewardClaimStatus::AwaitClaim;
    // Only the ID is copied, since the reward itself is a reference into the server's records and
    // the tap comes later.
    SetRewardClaimButton(status, reward.FGR_Reward.networkItems, [=, this, id = reward.FGR_ID] {
        const auto tell = [=, this](int, const RedeemRewardResult& goods) {
            SetFieldGuideMileStone(page);
            UIRewardPanel::StartRewardPanel(goods, {}, Localization::Get("Store_Prize"));
        };
        GameManagerFieldGuide::Instance->RedeemFieldGuideReward(
            id, WhileHere(tell), GameManagerRequests::FailMessage(isTalents ? "Store_RedeemPrizeFailed" : "Store_RedeenFGRewardFail"));
    });
}

void UIGameStore::ShowMileStone(const std::string& title, int progress, int requirement, const char* slash) {
    UIElement& strip = Panel[GameStore::MileStone];
    strip[GameStore::Title].SetText(title);
    strip[GameStore::Points].SetText(ToText(progress) + slash + ToText(requirement));
    // The range is set before the value, so that the value is measured against this reward and not
    // the one shown before. Progress may exceed the requirement; the text then shows both numbers
    // as they are, such as 350/300.
    strip[GameStore::Progress].SetRange(0, static_cast<float>(requirement));
    strip[GameStore::Progress].SetValue(static_cast<float>(progress));
}

void UIGameStore::SetRewardClaimButton(RewardClaimStatus status, const std::vector<NetworkItem>& rewards, Done onClaim) {
    UIElement& button = Panel[GameStore::MileStone][GameStore::Reward];
    button.Object().SetShown(!rewards.empty());
    // The button shows just the first item, so an empty list has to leave before front() is
    // called. The button is hidden by then.
    if (rewards.empty()) return;
    UIFunction::SetupRewardClaimButton(button, rewards.front(), status);
    button.On(RewardClaim::Claim, std::move(onClaim));
}

}  // namespace sorvane
