/*
 * Lets a test tell a duel as one string, which Run splits at the commas and matches against a
 * table of events and a table of values. An event calls the battle code for the addressed fighter,
 * and a value is compared at once, so a step builds on the state that earlier steps left. The
 * functions in both tables refer to the script they were made in, and Foe points into it at first.
 * A copy would go on acting on the original, so scripts are handed on by reference.
 */
#pragma once

#include <gtest/gtest.h>

#include <map>
#include <sstream>
#include <string>

#include "Duel.h"
#include "battle/EffectWalk.h"
#include "battle/effects/StatusEffectHub.h"
#include "foundation/NumberText.h"
#include "model/BattleStatusData.h"

namespace sorvane {

// A duel told in words. Each step is an event, or a value that the player's fighter must have now: "hit 100, HP 900".
// "foe" in front means the opponent, "former" the one who stood there before "enter".
//
// Of 1000 health, 200 mana, 100 attack, 50 accuracy and evasion, 30 in every attribute, 20 defence and 10 reduction.
struct Script : Duel {
    using Fighter = CombatantRuntime;

    CombatantRuntime* Foe = &Opponent;
    // Null until the first "enter", so a step with "former" needs one before it.
    CombatantRuntime* Former = nullptr;
    StatusEffectRuntime* Effect = nullptr;  // the one that the case is about
    InstanceAttackModifiers Modifiers;      // as the last own attack found them

    // Statuses by id: strength up by 10 for nine rounds, down by 5, attack up by 20 percent, and the one that inner
    // strengths toggle with.
    static constexpr int kBuff = 1, kCurse = 2, kDrive = 3, kToggle = 8001;

    // "lose" and "spend" change health and mana directly, without the hit events that "hit" runs.
    // "aim" clears Modifiers first, so SURE and CRIT show the latest aim alone. "remove" needs a
    // test to have set Effect. "unban" fetches the last ban anew in each pass, because a removal
    // changes the list.
    std::map<std::string, std::function<void(Fighter&, float)>> Events = {
        {"round", [this](Fighter&, float) { Battle.NextRoundEvents(); }},
        {"turn", [this](Fighter&, float) { Battle.OnStartTurnStatusEvents(); }},
        {"lose", [](Fighter& f, float health) { Battlef::ApplyHealthManaChange(nullptr, f, -health, 0, DamageType::None); }},
        {"spend", [](Fighter& f, float mana) { Battlef::ApplyHealthManaChange(nullptr, f, 0, -mana, DamageType::None); }},
        // A landed hit of so much damage on the fighter.
        {"hit", [this](Fighter& f, float damage) { Hit(f, damage); }},
        {"aim", [this](Fighter& f, float) { f.OnAttackPreHit(Modifiers = {}, Fx); }},
        {"buff", [this](Fighter& f, float) { StatusEffectHub::AddBattleStatus(f, f, kBuff, nullptr, Fx); }},
        {"curse", [this](Fighter& f, float) { StatusEffectHub::AddBattleStatus(f, f, kCurse, nullptr, Fx); }},
        // Bans the inner strength, and ends all bans.
        {"ban", [this](Fighter& f, float) { StatusEffectHub::AddStatusEffect(f, 15, {.W = 99}, Fx); }},
        {"unban",
         [this](Fighter& f, float) {
             while (f.HasInnerStrengthBan()) f.InnerStrengthBan.back()->ForceEffectRemoval(Fx);
         }},
        {"remove", [this](Fighter&, float) { Effect->ForceEffectRemoval(Fx); }},
        {"die", [this](Fighter& f, float) { f.OnEffectHostDeath(Fx); }},
        {"revive", [this](Fighter& f, float) { f.InnerStrength->OnEffectHostRevived(Fx); }},
        {"retreat", [this](Fighter& f, float) { TellOldestFirst(f.BattleStatus, [&](auto& e) { e.OnEffectHostRetreat(Fx); }); }},
        {"return", [this](Fighter& f, float) { TellOldestFirst(f.BattleStatus, [&](auto& e) { e.OnEffectHostStageReentry(Fx); }); }},
        {"enter", [this](Fighter&, float) { Enter(); }},
    };
    // Yes and no come out as 1 and 0, so "STRIKEBAN" asks for a ban and "STRIKEBAN 0" for none.
    // DRAWS, SURE and CRIT ignore the fighter. GONE compares pointers without reading the effect,
    // so it can be asked after a removal.
    std::map<std::string, std::function<float(Fighter&)>> Values = {
        {"HP", [](Fighter& f) { return f.HealthCurrent; }},
        {"HPMAX", [](Fighter& f) { return f.HealthMax; }},
        {"MP", [](Fighter& f) { return f.ManaCurrent; }},
        {"ATK", [](Fighter& f) { return f.AttackCurrent; }},
        {"ACC", [](Fighter& f) { return f.AccuracyCurrent; }},
        {"EVA", [](Fighter& f) { return f.GetStat(CombatStat::EvasionCurrent); }},
        {"DR", [](Fighter& f) { return f.DamageReductionCurrent; }},
        {"MELEE", [](Fighter& f) { return f.MeleeDefenceCurrent; }},
        {"INIT", [](Fighter& f) { return f.InitiativeCurrent; }},
        {"STR", [](Fighter& f) { return f.StrengthCurrent; }},
        {"LUCKYEVA", [](Fighter& f) { return f.LuckyEvasion; }},
        {"LUCKYCRIT", [](Fighter& f) { return f.LuckyCritRate; }},
        {"STRIKEBAN", [](Fighter& f) { return f.HasStrikeBan(); }},
        {"STATUSES", [](Fighter& f) { return f.BattleStatus.size(); }},
        {"DRAWS", [this](Fighter&) { return Battle.BattleRandom.UsedCount(); }},
        {"SURE", [this](Fighter&) { return Modifiers.LuckyAccMod; }},
        {"CRIT", [this](Fighter&) { return Modifiers.LuckyCritMod; }},
        {"GONE", [this](Fighter& f) { return std::count(f.BattleStatus.begin(), f.BattleStatus.end(), Effect) == 0; }},
    };

    // Gives the duel a status table with only the four rows below, so that the ids mean the same
    // in all scripts. Base and current reduction are set together for the two first fighters; one
    // that "enter" adds isn't touched here.
    explicit Script(BattlePresentation* display = nullptr) : Duel(display) {
        auto statuses = std::make_shared<GameTable<BattleStatusData>>();
        auto put = [&](BattleStatusData row) { statuses->Set(row.StatusID, std::make_shared<const BattleStatusData>(row)); };
        put({.StatusID = kBuff, .ArchTypeID = 8002, .Nature = StatusEffectNature::Benefitial, .X = 10, .Y = 9});
        put({.StatusID = kCurse, .ArchTypeID = 8002, .Nature = StatusEffectNature::Detrimental, .X = -5, .Y = 9});
        put({.StatusID = kDrive, .ArchTypeID = 9001, .Y = 20, .W = 9, .S1 = CombatStat::AttackBase});
        put({.StatusID = kToggle, .ArchTypeID = 8001});
        Data->BattleStatusDict = statuses;
        for (CombatantRuntime* f : {&Player, &Opponent}) f->DamageReductionBase = f->DamageReductionCurrent = 10;
    }

    // Starts where the chances and the damage of an attack are already settled, so accuracy,
    // defence and reduction aren't worked out here. The attacker is whoever faces the target now.
    void Hit(CombatantRuntime& target, float amount) {
        CombatantRuntime& attacker = Battle.GetCurrentOpponent(target.IsPlayerFaction);
        std::optional damage = DamageData{.target = &target, .attacker = &attacker, .HealthDamage = amount};
        Battlef::OnHitEvents(CombatStyle::None, attacker, target, *damage, Fx);
        // Asked after the hit events, which may have undone the hit. Then no health is lost and no
        // post-hit events run.
        if (!HasHit(damage)) return;
        Battlef::ApplyHealthManaChange(&attacker, target, -damage->HealthDamage, -damage->ManaDamage, damage->TextType());
        Battlef::PostHitEvents(CombatStyle::None, attacker, target, *damage, Fx);
    }

    // The newcomer becomes the current opponent before the player's statuses hear of it, so that a
    // status which asks for the opponent finds the right one. A second "enter" overwrites Former.
    void Enter() {
        Former = Foe;
        Foe = &Add(false, "Next");
        Battle.CurrentOpponentCombatantID = Foe->CombatantID;
        TellOldestFirst(Player.BattleStatus, [&](auto& effect) { effect.NewCombatantStageEntry(*Foe, Fx); });
    }

    // A wrong value is reported and the later steps still run, but an unknown word ends the run,
    // since FAIL returns from the function.
    void Run(const char* steps) {
        std::istringstream text(steps);
        // Skipping white space first lets steps span several lines, and a comma at the very end
        // adds no empty step.
        for (std::string step; std::getline(text >> std::ws, step, ',');) {
            SCOPED_TRACE(step);
            std::istringstream words(step);
            std::string word, number;
            words >> word;
            CombatantRuntime* fighter = &Player;
            if (word == "foe" || word == "former") {
                fighter = word == "foe" ? Foe : Former;
                words >> word;
            }
            words >> number;
            // A step without a number, or with one that can't be read, counts as 1.
            const float value = ParseFloat(number).value_or(1);
            if (auto event = Events.find(word); event != Events.end())
                event->second(*fighter, value);
            else if (auto check = Values.find(word); check != Values.end())
                EXPECT_NEAR(check->second(*fighter), value, 0.001f);
            else
                FAIL() << "unknown step";
        }
    }
};

}  // namespace sorvane
