#pragma once

#include <vector>

#include "game/GameManagerChapter.h"

namespace sorvane {

class GameData;
enum class ActionType : int32_t;
enum class GameEventType : int32_t;
struct CharData;
struct EventRequirement;
struct GameEventData;
struct RedeemRewardResult;

// Events, bills and debt, and how a life ends.
class GameManagerEvents {
public:
    static inline Ref<GameManagerEvents> Instance;

    void StartMainCampaignEvent(int eventID, int expCost);
    bool StartRegionGuildChallengeEvent(int regionID);
    void StartRegionExplorationEvent(int regionID);
    void UnveilExplorationEvent(int regionID);
    void StartRomanceEvent(int romanceTarget, int romanceEventID);
    // The action runs when the server has answered.
    void OnEventChoiceSelect(const GameEventData& gameEventData, int optionID, int extraValue, Done nonCombatResolution);
    void OnEventCombatStart(const GameEventData& gameEventData, int selection);
    void RefreshEvent(const GameEventData& eventData, int extraValue, bool payGold);
    // Whether another event could come instead. The value is the romance target or the region.
    static bool HasEventsForRefresh(GameEventType type, int valueID);
    static bool PassGeneralEventRequirements(const GameData& gameData, const CharData& charData,
                                             const std::vector<EventRequirement>& requirements);
    static int GetCurrentBillAmount();
    static bool CanPlayerPaybill();
    static int GetNextMonthExpense();
    static int GetNextMonthlyPayments();
    void PayBill();
    // The end of a life on the server: with its reward, or given up.
    void OnCharRaisingComplete(int charID, Then<const RedeemRewardResult&> onSuccess, Fail onFail);
    void OnCharRaisingGameOver(int charID, Done onSuccess, Fail onFail);
    void PaymentOverdueBailOut(int charID, Done onSuccess, Fail onFail);

private:
    void UpdateInitEventAction(ActionType actionType, int eventID, int extraValue);
};

}  // namespace sorvane
