#pragma once

#include <string>
#include <vector>

#include "foundation/Record.h"

namespace sorvane {

// A fighter as a battle takes it: the combat form of a raised character, and a row of the table of
// opponents. IsPlayerChar never travels, so a copy that came as JSON has it false.
struct CombatCharData {
    bool IsPlayerChar = false;
    std::string DisplayName;
    int CombatantID = -1, SpriteID = 0;
    float StarGrade = 0;
    int Gender = 0;
    std::string Title;
    int GuildFaction = 0, CombatStyles = 0;
    std::string Description;
    int Exp = 0, Veterancy = 0;
    float HealthMax = 100, HealthCurrent = -1, ManaMax = 100, ManaCurrent = 100, Attack = 0, DamageReduction = 0;
    float CritDamageMod = 0, Evasion = 0, Accuracy = 0, MeleeDefence = 0, WeaponDefence = 0, Initiative = 0;
    float LuckyAcc = 0, LuckyEva = 0, LuckyCrit = 0, Strength = 0, Constitution = 0, Dexerity = 0;
    float Insight = 0, Fortune = 0;
    int InnerStrengthID = 0, InnerStrengthLevel = 0, UltimateStrikeID = 0, UltimateStrikeLevel = 0, SpecialStrike1_ID = -1,
        SpecialStrike1_Level = 0;
    int SpecialStrike2_ID = -1, SpecialStrike2_Level = 0, SpecialStrike3_ID = -1, SpecialStrike3_Level = 0;
    OrderedMap<int, int> FoundationTechs;
    int AIPreset = 0, BattleChatID = 0;
    OrderedMap<int, int> HomeItems;
    std::vector<int> Talents;
    bool ISCustom = false;
    bool USCustom = false;
    bool SS1Custom = false;
    bool SS2Custom = false;
    bool SS3Custom = false;
    float SpriteOffsetX = -150, SpriteOffsetY = -100, SpriteSize = 1024;
};
const RecordInfo& RecordOf(const CombatCharData*);

}  // namespace sorvane
