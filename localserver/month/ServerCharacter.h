#pragma once

#include <string>
#include <variant>
#include <vector>

#include "foundation/Json.h"
#include "model/CharDataRaw.h"
#include "simulation/GameSessionSimulation.h"
#include "simulation/NewCharacter.h"

namespace sorvane {

// What a player sends to the server: an action of a session, the result of a battle, or the plea for a waived debt.
struct BailOut {};
using Choice = std::variant<GameAction, BattleResult, BailOut>;

// A character on the game server, as far as the replay needs one.
struct ServerCharacter {
    CharDataRaw Saved;
    std::string Text;
    int StarGrade = 3;
    int ActionCount = 0;

    static ServerCharacter Create(const GameData& data, int templateID, int starGrade = 3, const CharacterSeeds& seeds = {11, 12, 13, 14},
                                  const std::string& talents = "[]") {
        std::vector<int> fieldGuide;
        ServerCharacter character;
        character.StarGrade = starGrade;
        character.Text = GameSystem::GetNewCharacterJson(data, templateID, starGrade, talents, seeds, fieldGuide, false)->SavedCharacter;
        character.Saved = GameSessionSimulation::GetCharDataRaw(character.Text);
        return character;
    }

    // Sends session actions as one upload.
    SimulateSession Upload(const GameSessionSimulation& engine, std::vector<GameAction> actions) {
        CharGameSession session;
        session.AwaitSyncActions = std::move(actions);
        session.ActionCompleted = ActionCount;
        return Keep(engine.ExecuteGameSession(StarGrade, Saved, session, ActionCount, [](int, float) { return true; }));
    }
    SimulateSession Send(const GameSessionSimulation& engine, const Choice& choice) {
        std::string record;
        if (const auto* action = std::get_if<GameAction>(&choice)) return Upload(engine, {*action});
        if (const auto* battle = std::get_if<BattleResult>(&choice))
            return Keep(engine.BattleResolution(Saved, StarGrade, ToJson(*battle), ActionCount, record));
        return Keep(engine.PaymentOverdueBailOut(Saved, StarGrade, ActionCount, record));
    }

private:
    SimulateSession Keep(SimulateSession session) {
        Saved = session.ResultCharDataRaw;
        Text = session.ResultCharData;
        ActionCount += session.ActionProcessed;
        return session;
    }
};

}  // namespace sorvane
