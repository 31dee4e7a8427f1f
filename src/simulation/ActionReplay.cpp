/*
 * Loads a saved character, replays actions on it and hands back the resulting session. The
 * constructor builds charData and the random streams, SimulateGameAction changes them, KeepResult
 * copies the state into the session, and TakeResult turns the last copy into texts. KeepResult
 * belongs after an action that succeeded, because a failing one throws midway.
 */
#include "simulation/ActionReplay.h"

#include "foundation/Json.h"
#include "foundation/NumberText.h"
#include "model/CharacterSave.h"
#include "model/CombatStats.h"
#include "model/GameData.h"
#include "simulation/ActionFailure.h"
#include "simulation/GameSessionSimulation.h"
#include "simulation/Selections.h"
#include "simulation/SystemActions.h"

namespace sorvane {

using namespace GameSystem;

namespace {

// Fails when the ultimate strike is not among the character's special strikes, so a save without
// it can't be loaded.
ValuePair UltimateOf(const CharCombatSkills& skills) {
    const int* level = Find(skills.SpecialStrikes, skills.UltimateStrikeID);
    if (!level) Fail("Invalid Ultimate Strike [ID {0}]. ", skills.UltimateStrikeID);
    return {skills.UltimateStrikeID, *level};
}

// The seed and the number of draws mark where a stream stands, so that it can be taken up there
// again.
SavedStream PlaceOf(const GameRandom& random) { return {random.GetSeed(), random.UsedCount()}; }

}  // namespace

ActionReplay::ActionReplay(const GameData& data, UnseededRandom* shuffler, const CharDataRaw& saved, int charStarGrade,
                           const SimStamina& simStamina, const DayRandomers* gameRandoms)
    : SimSession(gameRandoms ? *gameRandoms : DayRandomers::Of(saved)), data_(data), shuffler_(shuffler) {
    // SimSession must exist already, as assembling the character uses its CharStatusAutoID. The
    // cause of a failure fills {0} in the message.
    charData = RunStep(
        [&] {
            const CharTemplate* charTemplate = data.GetCharTemplate(saved.CharTemplateID);
            return AssembleCharDataFromSave(saved, charTemplate, charStarGrade, data, SimSession.CharStatusAutoID, 0);
        },
        "CharDataRaw to CharData conversion fail. {0}");
    ultimateBefore_ = UltimateOf(charData);
    fighter_ = GenerateCombatCharData(charData, data, true);
    // Until the first KeepResult, the result is the save as it came in.
    SimSession.ResultCharDataRaw = saved;
    SimSession.Stamina = simStamina;
}

// The combat form and the raw save are made from the same charData, so they agree. The places of
// the four streams are stored along with them.
void ActionReplay::KeepResult() {
    fighter_ = GenerateCombatCharData(charData, data_, true);
    SimSession.ResultCharDataRaw =
        ConvertCharDataToRaw(charData, PlaceOf(SimSession.ActionResultRandomer), PlaceOf(SimSession.ActionSelectionRandomer),
                             PlaceOf(SimSession.EventSelectionRandomer), PlaceOf(SimSession.BattleRandomer));
}

// Moves the session out, so this is the last call on a replay.
SimulateSession ActionReplay::TakeResult() {
    CheckVeterancyDatapart();
    SimSession.InBattle = charData.OngoingBattle != BattleType::None;
    const CharDataRaw& result = SimSession.ResultCharDataRaw;
    SimSession.ResultCharData = ToJson(result);
    SimSession.ResultBattleData = ToJson(fighter_);
    SimSession.ResultGameDayElapsed = result.DayElapsed;
    // Also when the crisis began in an earlier upload.
    if (result.CurrentGameDayPhase == GameDayPhase::DebtCrisis) SimSession.ResultPCRStatus = PCRStatusEnum::Fail;
    // Reported only if the strike or its level changed since loading: strike 12 going from level 3
    // to 4 gives "12~4".
    const ValuePair ultimate = UltimateOf(result);
    if (ultimate != ultimateBefore_) SimSession.RepresentativeSkill = ToText(ultimate.SubjectID) + "~" + ToText(ultimate.Value);
    SimSession.Stamina = {};
    return std::move(SimSession);
}

void ActionReplay::CheckVeterancyDatapart() {
    if (charData.Veterancy >= GameSessionSimulation::Part2Veterancy) SimSession.AddDataPart(DATAPART_CSV::Event, 2);
}

void ActionReplay::SimulateGameAction(const GameAction& gameAction) {
    switch (gameAction.Type) {
        case GameActionType::MidTurnActions: ExecuteMidturnActions(gameAction); break;
        case GameActionType::GameTurnActon: ExecuteGameTurn(gameAction); break;
        default: break;
    }
    // Runs after unknown kinds of action too, since the check depends on the character's state and
    // not on what was done.
    LeaveDebtCrisis();
}

// A negative change spends stamina and a positive one gives it. Without a gate in the session the
// change counts as refused.
void ActionReplay::ApplyStaminaChange(const GameAction& gameAction, int staminaDelta) {
    if (!SimSession.Stamina || !SimSession.Stamina(staminaDelta, gameAction.GameActionTime))
        Fail("Stamina Issue [LoginElase Time:  {0}][{1} Requested Stamina change: {2}]", gameAction.GameActionTime, gameAction.ActionType,
             staminaDelta);
}

// Payment comes before the count goes up, so a refusal throws with count and uses unchanged. A
// third refresh finds count at 2, asks for -2 and records 3.
void ActionReplay::CountRefresh(const GameAction& gameAction, int& count, std::vector<int>& uses) {
    if (count > 0) ApplyStaminaChange(gameAction, -count);
    uses.push_back(++count);
}

// Draws from ActionSelectionRandomer, so the order of these calls is part of the replay: swapping
// two of them can change what each one draws.
void ActionReplay::Execute(const std::vector<SystemAction>& actions, ClientAction* clientAction) {
    Append(SimSession.FieldGuideEntries, ExecuteSystemActions(data_, charData, actions, SimSession.CharStatusAutoID,
                                                              SimSession.ActionSelectionRandomer, {}, {}, clientAction));
}

}  // namespace sorvane
