#pragma once

#include <memory>

#include "battle/BattleModule.h"
#include "battle/BattlePresentation.h"
#include "battle/Battlef.h"
#include "foundation/UnseededRandom.h"
#include "model/GameData.h"

namespace sorvane {

// Two fighters on stage and nothing else: no board, no turns, no skills. For tests of single rules and effects.
// Tests fill the tables in Data and put what they need on the fighters.
struct Duel {
    std::shared_ptr<GameData> Data = std::make_shared<GameData>();
    UnseededRandom Unseeded{1};
    BattleModule Battle;
    CombatantRuntime& Player = Add(true, "Player");
    CombatantRuntime& Opponent = Add(false, "Opponent");
    BattleFxEntries Fx = Battle.NewFxEntries();

    explicit Duel(BattlePresentation* display = nullptr, int seed = 1) : Battle(Data, Unseeded, display) {
        Battle.BattleRandom = GameRandom(seed, 0);
        Battle.CurrentGameState = BattleModule::GameState::Ongoing;
        Battle.CurrentPlayerCombatantID = Player.CombatantID;
        Battle.CurrentOpponentCombatantID = Opponent.CombatantID;
        Battle.PlayerIDList = {Player.CombatantID};
        Battle.OpponentIDList = {Opponent.CombatantID};
    }

    // A further fighter, not on stage. Every stat is a round number so that percentages are easy to read.
    CombatantRuntime& Add(bool isPlayer, const char* name) {
        auto fighter = std::make_unique<CombatantRuntime>();
        CombatantRuntime& f = *fighter;
        f.Battle = &Battle;
        f.IsPlayerFaction = isPlayer;
        f.CombatantID = static_cast<int>(Battle.CombatantDict.size());
        f.DisplayName = name;
        f.HealthMax = f.HealthCurrent = 1000;
        f.ManaMax = f.ManaCurrent = 200;
        f.AttackBase = f.AttackCurrent = 100;
        f.AccuracyBase = f.AccuracyCurrent = f.EvasionBase = f.EvasionCurrent = 50;
        f.CritDamageModBase = f.CritDamageModCurrent = 150;
        f.MeleeDefenceBase = f.MeleeDefenceCurrent = f.WeaponDefenceBase = f.WeaponDefenceCurrent = 20;
        f.InitiativeBase = f.InitiativeCurrent = 10;
        f.Strength = f.StrengthCurrent = f.Constitution = f.ConstitutionCurrent = f.Dexerity = f.DexerityCurrent = 30;
        f.Insight = f.InsightCurrent = f.Fortune = f.FortuneCurrent = 30;
        Battle.CombatantDict.push_back(std::move(fighter));
        return f;
    }
};

}  // namespace sorvane
