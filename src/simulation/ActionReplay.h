#pragma once

#include <vector>

#include "model/ActionAnimClip.h"
#include "model/BattleResult.h"
#include "model/CharData.h"
#include "model/CombatCharData.h"
#include "model/GameEventData.h"
#include "model/ItemData.h"
#include "model/SystemAction.h"
#include "simulation/SimulateSession.h"

namespace sorvane {

class GameData;
struct GeneralActionData;
class UnseededRandom;

// A saved character, taken up to replay actions on it. An action that fails throws RuleError and leaves the character
// half changed, so the result is what the last call of KeepResult found.
class ActionReplay {
public:
    // Throws RuleError for a character that can't be loaded. Ready streams take the place of the saved ones.
    ActionReplay(const GameData& data, UnseededRandom* shuffler, const CharDataRaw& saved, int charStarGrade, const SimStamina& simStamina,
                 const DayRandomers* gameRandoms);

    void KeepResult();
    // The session with all its texts.
    SimulateSession TakeResult();

    SimulateSession SimSession;
    CharData charData;

    // An action of an unknown kind does nothing and counts as done.
    void SimulateGameAction(const GameAction& gameAction);

    // ---- MainActions.cpp: the choice that ends a day ----

    void ExecuteGameTurn(const GameAction& gameAction);
    void WorkHardAction(const GameAction& gameAction);
    void GeneralAction(const GameAction& gameAction);
    void GetQuestAction(const GameAction& gameAction);
    void JobChangeAction(const GameAction& gameAction);
    void BookReadingAction(const GameAction& gameAction);
    void FoundationTechUpgradeAction(const GameAction& gameAction);
    void InnerStrengthUpgradeAction(const GameAction& gameAction);
    void SpecialStrikeUpgradeAction(const GameAction& gameAction);
    void HomeItemPurchase(const GameAction& gameAction);
    const GeneralActionData& GetGeneralActionData(const GameAction& gameAction) const;
    // Starts an office event after some actions; its id, or -1.
    int OnActionPhaseEndEvent(ActionType currentAction);
    bool HasOfficeEvent();

    // ---- MidTurnActions.cpp: choices within a day ----

    void ExecuteMidturnActions(const GameAction& gameAction);
    void RefreshActionSelection(const GameAction& gameAction);
    void RefreshWorkHardAction(const GameAction& gameAction);
    void RefreshGeneralAction(const GameAction& gameAction);
    void RefreshJobSelectionAction(const GameAction& gameAction);
    void RefreshBookSelectionAction(const GameAction& gameAction);
    void RefreshGetQuestAction(const GameAction& gameAction);
    void UnvielExplorationEventAction(const GameAction& gameAction);
    void InitTournamentBattleAction(const GameAction& gameAction);
    void RemoveQuest(const GameAction& gameAction);
    void SetNewTalents(const GameAction& gameAction);

    // ---- EventActions.cpp: events from their start to the player's choice ----

    // Whether the choice ended the day.
    bool ExecuteGameEvent(const GameAction& gameAction);
    void InitEventAction(const GameAction& gameAction);
    // The start of an event's battle as the choice that leads to it.
    static GameAction ConvertInitEventBattleToGameEventAction(const GameAction& origin, const GameData& data);
    void SetEventStartClientAction(int eventID, int refreshableEventCount, bool isWorkingDayEvent, int eventExtraValue);
    void RefreshOfficeEventAction(const GameAction& gameAction);
    void RefreshRomanceEventAction(const GameAction& gameAction);
    void RefreshExplorationEventAction(const GameAction& gameAction);
    void AddSkippedEventRecord(int eventID, bool allowNegactiveOne = false);

    // ---- DayTransition.cpp: the end of a day, the next one, and bills ----

    void GameTurnEndSequence();
    void DayConclusion();
    void StartNewDay();
    void SetupNewGameDay();
    void ExecutePayBill();
    // For a server that pays for the player: Fail, with nothing paid, when the cash does not cover the bill.
    PCRStatusEnum AutoPayBill(std::vector<ValuePair>& fgEntries, std::vector<int>& endings);
    // Waives all expenses and lets the life go on.
    void PaymentBailOutAction();
    // Once nothing is owed, whatever settled it, the next day begins.
    void LeaveDebtCrisis();

    // ---- BattleResolution.cpp ----

    // What the outcome of the ongoing battle brings, and how the day goes on.
    void ProcessBattleResult(const BattleResult& battleResult);
    void EventBattleResolution(const BattleResult& battleResult);
    void TournamentBattleResolution(const BattleResult& battleResult);
    void AddNPCStatistics(const BattleResult& battleResult);
    // A battle numbers its opponents by their place. Returns them under their own ids where that is possible.
    static std::vector<NPCStatistics> FixNPCStatisticsID(const std::vector<NPCStatistics>& input, const GameData& gameData,
                                                         BattleType battleType, int battleID, int eventSelection);

    // ---- ItemActions.cpp ----

    void ProcessCharRaisingItemUse(const ItemData& itemData);
    // Takes the stamina that an item gives past the server's gate.
    void ProcessSystemItemUse(const ItemData& itemData, const GameAction& gameAction);

private:
    // Veterans need a further part of the event table.
    void CheckVeterancyDatapart();
    // Throws when the server refuses the change.
    void ApplyStaminaChange(const GameAction& gameAction, int staminaDelta);
    // The first refresh of a day is free, the next costs 1 stamina, then 2, and so on.
    void CountRefresh(const GameAction& gameAction, int& count, std::vector<int>& uses);
    // Applies the results of a rule, and shows them in the client action.
    void Execute(const std::vector<SystemAction>& actions, ClientAction* clientAction);
    void Add(ClientAction clientAction) { SimSession.ClientActions.push_back(std::move(clientAction)); }

    template <class T>
    static void Append(std::vector<T>& list, const std::vector<T>& more) {
        list.insert(list.end(), more.begin(), more.end());
    }

    void UpgradeSkill(int kind, int skillID, const std::vector<SystemAction>& actions, bool showsChanges);
    // Whether the day has begun at work: who is on leave stays at home, and some must work on a holiday.
    bool IsAtOffice() const;
    // A day may open with an event of the calendar and a fixed one after it; then its main action is due, where the day has begun.
    void FinishDayStartEvent(bool canFixedEventFollow, bool isAtOffice);
    // Puts another event in the place of the ongoing one.
    void RestartEvent(int eventID);
    void ExecuteBattleRewards(const BattleResult& battleResult, ClientAction& clientAction);

    const GameData& data_;
    UnseededRandom* shuffler_;  // may be none
    ValuePair ultimateBefore_;  // id and level of the ultimate strike
    CombatCharData fighter_;    // the result's combat form
};

}  // namespace sorvane
