/*
 * Ties the JSON names of a fighter's values to the members of CombatCharData, for the code that
 * reads and writes records. CombatStats.cpp writes fighters as JSON and reads them back, so a
 * changed or reused number would put values from existing texts into the wrong member. The numbers
 * run from 1 to 54 in the order in which the struct declares its members, and a new member needs a
 * row here to travel.
 */
#include "model/CombatCharData.h"

namespace sorvane {

// The pointer has no name because it is not read; its type alone selects this overload.
const RecordInfo& RecordOf(const CombatCharData*) {
    using R = CombatCharData;
    // Built on the first call and then kept until the program ends, which is what makes returning
    // a reference to it valid.
    static const RecordInfo info = Record<R>(  //
        "CombatCharData",                      //
        {
            Member("IsPlayerChar", &R::IsPlayerChar).NotInJson(),
            {"1", &R::DisplayName},
            {"2", &R::CombatantID},
            {"3", &R::SpriteID},
            {"4", &R::StarGrade},
            {"5", &R::Gender},
            {"6", &R::Title},
            {"7", &R::GuildFaction},
            {"8", &R::CombatStyles},
            {"9", &R::Description},
            {"10", &R::Exp},
            {"11", &R::Veterancy},
            {"12", &R::HealthMax},
            {"13", &R::HealthCurrent},
            {"14", &R::ManaMax},
            {"15", &R::ManaCurrent},
            {"16", &R::Attack},
            {"17", &R::DamageReduction},
            {"18", &R::CritDamageMod},
            {"19", &R::Evasion},
            {"20", &R::Accuracy},
            {"21", &R::MeleeDefence},
            {"22", &R::WeaponDefence},
            {"23", &R::Initiative},
            {"24", &R::LuckyAcc},
            {"25", &R::LuckyEva},
            {"26", &R::LuckyCrit},
            {"27", &R::Strength},
            {"28", &R::Constitution},
            {"29", &R::Dexerity},
            {"30", &R::Insight},
            {"31", &R::Fortune},
            {"32", &R::InnerStrengthID},
            {"33", &R::InnerStrengthLevel},
            {"34", &R::UltimateStrikeID},
            {"35", &R::UltimateStrikeLevel},
            {"36", &R::SpecialStrike1_ID},
            {"37", &R::SpecialStrike1_Level},
            {"38", &R::SpecialStrike2_ID},
            {"39", &R::SpecialStrike2_Level},
            {"40", &R::SpecialStrike3_ID},
            {"41", &R::SpecialStrike3_Level},
            {"42", &R::FoundationTechs},
            {"43", &R::AIPreset},
            {"44", &R::BattleChatID},
            {"45", &R::HomeItems},
            {"46", &R::Talents},
            {"47", &R::ISCustom},
            {"48", &R::USCustom},
            {"49", &R::SS1Custom},
            {"50", &R::SS2Custom},
            {"51", &R::SS3Custom},
            {"52", &R::SpriteOffsetX},
            {"53", &R::SpriteOffsetY},
            {"54", &R::SpriteSize},
        });
    return info;
}

}  // namespace sorvane
