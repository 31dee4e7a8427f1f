/*
 * Carries out item uses within a replay: rewards for the character, and stamina from account
 * rewards.
 */
#include "model/GameValues.h"
#include "simulation/ActionFailure.h"
#include "simulation/ActionReplay.h"
#include "simulation/Upgrades.h"

namespace sorvane {

void ActionReplay::ProcessCharRaisingItemUse(const ItemData& itemData) {
    const int id = itemData.ItemID;
    ClientAction use;
    use.Type = ClientActionType::UseItem;
    use.IntValues = {id};
    const auto actions = RunStep([&] { return GameSystem::GetUseItemCharRewardActions(itemData); }, "[Get Item Reward Actions Failed] {0}");
    // Gets the client action as well, so that is added only afterwards.
    RunStep([&] { Execute(actions, &use); }, "[Execute Item Reward Actions Failed. Item ID {0}] {1}", id);
    const bool isOnLeave = charData.LabourLock == LabourStatus::NoPayLeave || charData.LabourLock == LabourStatus::PayLeave;
    // Using an item on leave brings the character back to the start of the day at home, but a debt
    // crisis keeps its phase.
    if (isOnLeave && charData.CurrentDayPhase != GameDayPhase::DebtCrisis) {
        charData.CurrentDayPhase = GameDayPhase::HomeStart;
        use.SceneChange = SceneChangeAction::Home;
    }
    Add(std::move(use));
    if (id == GameValues::UnvielExplorationEventItemID) Add({ClientActionType::UnvielExplorationEvent, {}, {}, {}, {}});
}

void ActionReplay::ProcessSystemItemUse(const ItemData& itemData, const GameAction& gameAction) {
    // Account rewards of other types are passed over here.
    for (const AccountReward& reward : itemData.AccountRewards)
        if (reward.Type == AccountRewardType::Stamina) ApplyStaminaChange(gameAction, reward.Value);
}

}  // namespace sorvane
