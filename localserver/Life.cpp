/*
 * Lives a character's days by the game rules: a seeded chooser supplies each ordinary choice, and
 * an open battle is fought out at once. Both kinds of step end in Keep, which replaces the working
 * copy saved_ and stores the outcome with the player. Only Change works past Keep, and it writes
 * the character's record itself.
 */
#include "localserver/Life.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/Json.h"
#include "localserver/Characters.h"
#include "localserver/Collection.h"
#include "localserver/month/Fight.h"
#include "model/CharGameSession.h"
#include "server/records/RecordLists.h"
#include "simulation/FieldGuideProgress.h"

namespace sorvane::localserver {

Life::Life(Request& request, int templateID, int grade, const std::string& name, int seed, bool hasGuide)
    : request_(request), rules_(*request.Content.Tables, &request.Random()), life_(*request.Content.Tables, seed) {
    MakeCharacter(request, templateID, grade, false, name, "[]", hasGuide);
    id_ = request.Own().Characters.back().PCR_ID;
    saved_ = GameSessionSimulation::GetCharDataRaw(Character().PCR_CharacterData);
}

// Looked up by id on each call, because a reference would dangle once the player's list of
// characters grows. The character must still be in that list.
dbPlayerCharacter& Life::Character() { return *FindBy(request_.Own().Characters, &dbPlayerCharacter::PCR_ID, id_); }

// The condition is tested before each step, so a state that already holds costs nothing, and a
// battle that fulfils it is left unfought. Battles count towards the limit like choices.
void Life::LiveUntil(const std::function<bool(const CharDataRaw&)>& isThere) {
    constexpr int most = 50'000;  // choices in the longest life
    for (int choices = 0; !isThere(saved_); ++choices) {
        if (choices == most) throw std::runtime_error("a life stands still on day " + ToText(saved_.DayElapsed));
        if (saved_.OngoingBattle == BattleType::None)
            Choose(life_.Next(saved_));
        else
            Fight();
    }
}

void Life::LiveUntilDay(int day) {
    LiveUntil([=](const CharDataRaw& c) { return c.DayElapsed >= day && c.CurrentGameDayPhase == GameDayPhase::OfficeStart; });
}

void Life::Choose(const GameAction& action) {
    const int count = Character().PCR_ActionCount;
    const CharGameSession session{.AwaitSyncActions = {action}, .ActionCompleted = count};
    Keep(rules_.ExecuteGameSession(Character().PCR_CurrentGrade, saved_, session, count, [](int, float) { return true; }));
}

void Life::Fight() {
    const BattleResult result = FightBattle(request_.Content.Tables, Character(), saved_).Result;
    std::string record;
    const SimulateSession session =
        rules_.BattleResolution(saved_, Character().PCR_CurrentGrade, ToJson(result), Character().PCR_ActionCount, record);
    CollectOpponents(request_.Own(), session.KillRecords, result.Resolution == BattleResolution::Win);
    Keep(session);
}

void Life::Keep(const SimulateSession& session) {
    // Thrown before saved_ is touched, so a refused choice leaves the state as it was.
    if (session.ActionProcessed == 0) throw std::runtime_error(session.ErrorLog.value_or("a choice was not taken"));
    saved_ = session.ResultCharDataRaw;
    StoreDays(request_, Character(), session);
}

void Life::Change(const std::vector<ValueUpdate>& updates) {
    FieldGuideProgress::TestCharDataRawValueUpdate(updates, saved_);
    // The record holds its own text of the data, which would otherwise still show the old values.
    Character().PCR_CharacterData = ToJson(saved_);
}

void Life::SetBack() {
    // After 100 elapsed days the creation lies 101 days back. The registration only ever moves
    // earlier, so that no character is older than its player.
    Character().PCR_CreateDate = request_.Now - TimeSpan::FromDays(saved_.DayElapsed + 1);
    DateTime& registered = request_.Own().Login.PLY_RegisterDate;
    registered = std::min(registered, Character().PCR_CreateDate);
}

}  // namespace sorvane::localserver
