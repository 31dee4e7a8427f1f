/*
 * Replays what a player did onto a saved character, in two ways. An uploaded session must first
 * fit the number of accepted actions; then its actions run one by one, and a failing action ends
 * the replay but is reported inside the result. A stand-alone action first writes the session that
 * records it, then runs a function of its own on a fresh ActionReplay, and its failure is thrown.
 * Both ways end in TakeResult, which hands the random streams back to the caller.
 */
#include "simulation/GameSessionSimulation.h"

#include "foundation/Json.h"
#include "foundation/NumberText.h"
#include "model/GameData.h"
#include "simulation/ActionFailure.h"
#include "simulation/ActionReplay.h"
#include "simulation/Selections.h"

namespace sorvane {

namespace {

// An empty result of FromJson is turned into a failure inside the step, so that it is reported
// under the same message as text that can't be parsed.
template <class T>
T ReadText(std::string_view text, const char* message) {
    return RunStep(
        [&] {
            std::optional<T> value = FromJson<T>(text);
            if (!value) Fail("The text is empty");
            return *std::move(value);
        },
        message);
}

// The result of a replay. The caller's streams go on where it ended.
SimulateSession TakeResult(ActionReplay& replay, DayRandomers* gameRandoms) {
    SimulateSession session = replay.TakeResult();
    // The session is assigned as DayRandomers, so just its streams are copied.
    if (gameRandoms) *gameRandoms = session;
    return session;
}

// Replays actions up to the first one that fails.
void ReplayActions(ActionReplay& replay, const std::vector<GameAction>& actions) {
    SimulateSession& session = replay.SimSession;
    // The same object as the session, seen as its gains: what an action brings lands here. Each
    // round empties it and the sum waits in gains, so that a failed action's share can be dropped.
    ActionGains& brought = session;
    ActionGains gains;
    for (size_t i = 0; i < actions.size() && !session.ErrorLog; ++i) {
        // Tells in the error text whether the action itself failed or a step after it, such as
        // KeepResult.
        bool isActionDone = false;
        try {
            replay.SimulateGameAction(actions[i]);
            isActionDone = true;
            replay.KeepResult();
            // Comes after KeepResult, so an action whose result can't be kept adds no gains.
            gains.Append(std::move(brought));
            session.ProcessedActions.push_back(actions[i]);
            ++session.ActionProcessed;
        } catch (const std::exception& error) {
            session.ErrorLog = ErrorText("[Action {0} Sim: {1}] {2}", static_cast<int>(i), isActionDone, std::string(error.what()));
            // The failed action is the first of the unfinished ones. If the second of three fails,
            // ProcessedActions gains the first, and UnfinishedActions holds the second and the
            // third.
            session.UnfinishedActions.assign(actions.begin() + static_cast<std::ptrdiff_t>(i), actions.end());
        }
        // Runs after a failure too and so discards what the failed action had brought. ErrorLog
        // and the lists of actions must stay outside ActionGains, or this would clear them and the
        // loop would not stop.
        brought = {};
    }
    // Puts the sum of the finished actions back where the caller expects the gains.
    brought = std::move(gains);
}

}  // namespace

CharDataRaw GameSessionSimulation::GetCharDataRaw(std::string_view charDataRawJson) {
    return ReadText<CharDataRaw>(charDataRawJson, "Json Deserialize error: {0}");
}

SimulateSession GameSessionSimulation::GetSimulationResult(std::string_view gameSessionJson, std::string_view charDataRawJson,
                                                           int charStarGrade, int pcrActionCount, const SimStamina& simStamina,
                                                           DayRandomers* gameRandoms) const {
    return ExecuteGameSession(charStarGrade, GetCharDataRaw(charDataRawJson),
                              ReadText<CharGameSession>(gameSessionJson, "Json Deserialize error: {0}"), pcrActionCount, simStamina,
                              gameRandoms);
}

SimulateSession GameSessionSimulation::ExecuteGameSession(int charStarGrade, const CharDataRaw& charDataRaw,
                                                          const CharGameSession& inputSession, int pcrActionCount,
                                                          const SimStamina& simStamina, DayRandomers* gameRandoms) const {
    // A client that missed one reply lags behind by one.
    const int completed = inputSession.ActionCompleted;
    // Together with the next check this leaves two allowed values: with 10 accepted actions, 9 and
    // 10 pass, 8 fails here and 11 fails below. The sum is made in 64 bits because the count comes
    // from the client and the largest int plus one would overflow.
    if (int64_t{completed} + 1 < pcrActionCount)
        Fail("Input Session's Total Action Completed Count is less than character record. [Input: {0}[Server: {1}]", completed,
             pcrActionCount);
    if (pcrActionCount < completed)
        Fail("Input Session's Total Action Completed Count is exceed than character record. [Input: {0}][Server: {1}]", completed,
             pcrActionCount);
    if (inputSession.AwaitSyncActions.empty()) Fail("No Actions from Input Session");

    ActionReplay replay(data_, shuffler_, charDataRaw, charStarGrade, simStamina, gameRandoms);
    // Made from the replay's own character before the first action changes it.
    replay.SimSession.ActionOptionDict = GameSystem::GetNewTurnActionOptions(replay.charData, data_);
    ReplayActions(replay, inputSession.AwaitSyncActions);
    return TakeResult(replay, gameRandoms);
}

// ---- stand-alone actions ----

SimulateSession GameSessionSimulation::UseItem(const CharDataRaw& charDataRaw, int charStarGrade, const ItemData* itemData, int amount,
                                               int pcrActionCount, std::string& gameSessionJson, DayRandomers* gameRandoms) const {
    GameAction gameAction;
    gameAction.Type = GameActionType::UseItem;
    // A missing item gets the id 0 here and fails only inside the function below, when the record
    // of the attempt has been written.
    gameAction.Value1 = itemData ? itemData->ItemID : 0;
    auto use = [&](ActionReplay& replay) {
        if (!itemData) Fail("[Use Item failed] null item data");
        // A combat item is only announced to the client, while a raising item changes the
        // character at once. Any other usage is just recorded.
        if (itemData->Usage == ItemUsagePoint::Combat)
            replay.SimSession.ClientActions.push_back({ClientActionType::UseBattleItem, {}, {}, {}, {itemData->ItemID}});
        if (itemData->Usage == ItemUsagePoint::CharRaising) replay.ProcessCharRaisingItemUse(*itemData);
        // This entry carries the amount but no day or phase. ExecuteStandAloneAction adds the
        // dated one after it.
        replay.SimSession.ProcessedActions.push_back(CreateUseItemAction(itemData->Usage, itemData->ItemID, amount));
    };
    return ExecuteStandAloneAction(StandAloneActionType::UseItem, gameAction, charDataRaw, charStarGrade, pcrActionCount, gameSessionJson,
                                   gameRandoms, use);
}

SimulateSession GameSessionSimulation::BattleResolution(const CharDataRaw& charDataRaw, int charStarGrade,
                                                        const std::string& battleResultJson, int pcrActionCount,
                                                        std::string& gameSessionJson, DayRandomers* gameRandoms) const {
    GameAction gameAction;
    gameAction.Type = GameActionType::BattleResolution;
    // Which battle it was comes from the saved character, not from the result that was handed in.
    gameAction.BattleType = charDataRaw.OngoingBattle;
    gameAction.Value1 = charDataRaw.OngoingBattleID;
    gameAction.StringData = battleResultJson;
    auto resolve = [&](ActionReplay& replay) {
        SimulateSession& session = replay.SimSession;
        // Read inside the function, so that a text that can't be parsed still leaves a record of
        // the attempt.
        session.BattleResult = ReadText<BattleResult>(battleResultJson, "[Battle Result Json Deserialization failed] {0}");
        session.BattleHelperID = session.BattleResult->HelperID;
        replay.ProcessBattleResult(*session.BattleResult);
        // The battle drew from a copy of the stream.
        constexpr int most = 1'000'000;  // far more than any battle needs
        const int drawn = session.BattleResult->RandomUsed;
        // Bounds the loop below, whose length comes from the handed-in text.
        if (drawn > most) Fail("No battle draws {0} times", drawn);
        // Moves the session's stream on by as many draws as the battle made, so that later draws
        // don't repeat them: after 3 draws the next one is the fourth. Zero or less moves nothing.
        for (int i = 0; i < drawn; ++i) session.BattleRandomer.Next(0, 1);
    };
    return ExecuteStandAloneAction(StandAloneActionType::BattleResolution, gameAction, charDataRaw, charStarGrade, pcrActionCount,
                                   gameSessionJson, gameRandoms, resolve);
}

SimulateSession GameSessionSimulation::PaymentOverdueBailOut(const CharDataRaw& charDataRaw, int charStarGrade, int pcrActionCount,
                                                             std::string& gameSessionJson, DayRandomers* gameRandoms) const {
    GameAction gameAction = CreatePaymentBailoutGameAction();
    auto bailOut = [](ActionReplay& replay) {
        replay.PaymentBailOutAction();
        replay.SimSession.ProcessedActions.push_back(CreatePaymentBailoutGameAction());
    };
    return ExecuteStandAloneAction(StandAloneActionType::DebtBailOut, gameAction, charDataRaw, charStarGrade, pcrActionCount,
                                   gameSessionJson, gameRandoms, bailOut);
}

// Takes the action by value because it fills in the day and phase, which are those of the
// character before the action.
SimulateSession GameSessionSimulation::ExecuteStandAloneAction(StandAloneActionType type, GameAction gameAction,
                                                               const CharDataRaw& charDataRaw, int charStarGrade, int pcrActionCount,
                                                               std::string& gameSessionJson, DayRandomers* gameRandoms,
                                                               const std::function<void(ActionReplay&)>& apply) const {
    gameAction.GameDayPhase = charDataRaw.CurrentGameDayPhase;
    gameAction.ElapseDay = charDataRaw.DayElapsed;
    CharGameSession record;
    record.VersionID = ToText(data_.Version);
    record.AwaitSyncActions = {gameAction};
    record.ActionCompleted = pcrActionCount;
    // Must come before the replay is made and anything can fail, since the caller gets this record
    // even when the action throws. ActionCompleted in it doesn't count this action yet.
    gameSessionJson = ToJson(record);

    ActionReplay replay(data_, shuffler_, charDataRaw, charStarGrade, {}, gameRandoms);
    auto act = [&] {
        apply(replay);
        // Part of the same step as the action, so a failure here is also reported as one of the
        // stand-alone action.
        replay.LeaveDebtCrisis();
    };
    RunStep(act, "[StandAlone Action Failed {0}] {1}", type);
    replay.SimSession.ProcessedActions.push_back(gameAction);
    // One action, however many entries the function above added to ProcessedActions.
    replay.SimSession.ActionProcessed = 1;
    replay.KeepResult();
    return TakeResult(replay, gameRandoms);
}

// Day and phase stay unset here; a caller that needs them must fill them in.
GameAction GameSessionSimulation::CreateUseItemAction(ItemUsagePoint itemUsagePoint, int itemID, int itemAmount) {
    GameAction gameAction;
    gameAction.Type = itemUsagePoint == ItemUsagePoint::Combat ? GameActionType::BattleItemUse : GameActionType::UseItem;
    gameAction.Value1 = itemID;
    gameAction.Value2 = itemAmount;
    return gameAction;
}

GameAction GameSessionSimulation::CreatePaymentBailoutGameAction() {
    GameAction gameAction;
    gameAction.Type = GameActionType::PaymentOverdueBailOut;
    return gameAction;
}

}  // namespace sorvane
