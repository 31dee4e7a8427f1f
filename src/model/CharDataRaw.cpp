/*
 * Lists which JSON key stands for which member of a saved character, and builds a bare record from
 * an opponent's combat skills. The table covers members of CharDataRaw itself and those it
 * inherits from CharCombatSkills. The keys are fixed by the text already saved, so they follow
 * neither the names nor the order of the members.
 */
#include "model/CharDataRaw.h"

#include "model/CombatCharData.h"

namespace sorvane {

// The parameter has no name and is never read: its pointer type alone picks this overload among
// the RecordOf functions of the other records.
const RecordInfo& RecordOf(const CharDataRaw*) {
    using R = CharDataRaw;
    // Built once, at the first call. Each key must stay with its member: if "64" and "65" changed
    // places, a saved next-day job rank would be read as a company id. Keys 28 and 86 are not in
    // use here, and the numbers jump in places: the level of the inner strength slot is "123",
    // while the four strike levels run from "119" to "122". A new member needs a key that no other
    // entry has. ActionSelection goes through Member because its entry carries a setting of its
    // own.
    static const RecordInfo info = Record<R>(  //
        "CharDataRaw",                         //
        {
            {"1", &R::CharacterName},
            {"2", &R::CharTemplateID},
            {"3", &R::CharSpriteID},
            {"4", &R::ActionResultSeed},
            {"5", &R::ActionSelectionSeed},
            {"6", &R::EventSelectionSeed},
            {"7", &R::BattleSeed},
            {"8", &R::ActionResultSeedUse},
            {"9", &R::ActionSelectionSeedUse},
            {"10", &R::EventSelectionSeedUse},
            {"11", &R::BattleSeedUse},
            {"12", &R::OngoingBattle},
            {"13", &R::OngoingBattleID},
            {"14", &R::EventCombatSelection},
            {"15", &R::OngoingEvent},
            {"16", &R::OngoingEventID},
            {"17", &R::OngoingEventValue1},
            {"107", &R::OngoingEventOptions},
            {"110", &R::EventRefreshCount},
            {"117", &R::RefreshableEventCount},
            {"111", &R::ActionChoiceRefreshCount},
            {"105", &R::FixedEvent},
            {"108", &R::TutorialStep},
            {"18", &R::StarGrade},
            {"19", &R::AppliedTakeLeave},
            {"20", &R::DayElapsed},
            {"21", &R::LastSyncTurn},
            {"22", &R::CurrentGameDayPhase},
            {"23", &R::LastSyncPhase},
            {"24", &R::CreationDate},
            {"25", &R::LastPlayDate},
            {"26", &R::CompletedSinglePlay},
            {"27", &R::CombatStyles},
            {"29", &R::Talents},
            {"30", &R::TalentCapacity},
            {"31", &R::Smartness},
            {"32", &R::Logic},
            {"33", &R::Creativity},
            {"34", &R::Solving},
            {"35", &R::Communications},
            {"36", &R::Charisma},
            {"37", &R::Frugality},
            {"38", &R::CombatLore},
            {"39", &R::Hardiness},
            {"40", &R::HealthCare},
            {"41", &R::JobHopper},
            {"42", &R::Exp},
            {"43", &R::Cash},
            {"44", &R::Payables},
            {"45", &R::Expenses},
            {"109", &R::ExpenseRecords},
            {"46", &R::SalaryToDate},
            {"47", &R::MoodIndex},
            {"48", &R::SpiritIndex},
            {"49", &R::EncounterIndex},
            {"50", &R::HealthIndex},
            {"51", &R::EvaluationIndex},
            {"52", &R::Strength},
            {"53", &R::Constitution},
            {"54", &R::Dexerity},
            {"55", &R::Insight},
            {"56", &R::Fortune},
            {"57", &R::HealthCurrent},
            {"58", &R::HealthMax},
            {"59", &R::Mana},
            {"60", &R::ManaStart},
            {"61", &R::CompanyID},
            {"62", &R::JobRank},
            {"63", &R::Performance},
            {"64", &R::NextDayJobRank},
            {"65", &R::NextDayCompanyID},
            {"103", &R::JobChangeCoolDown},
            {"66", &R::Veterancy},
            {"67", &R::Attack},
            {"68", &R::CritDamageMod},
            {"69", &R::Evasion},
            {"70", &R::Accuracy},
            {"71", &R::MeleeDefence},
            {"72", &R::WeaponDefence},
            {"73", &R::Initiative},
            {"118", &R::DamageReduction},
            {"79", &R::FoundationTechs},
            {"80", &R::SpecialStrikes},
            {"81", &R::InnerStrengths},
            {"83", &R::CharStatus},
            {"84", &R::HomeItems},
            {"85", &R::Books},
            {"106", &R::ActionTaken},
            {"87", &R::RomanceProgress},
            {"88", &R::TournamentData},
            {"89", &R::EventRecord},
            {"104", &R::UnlockKeys},
            {"90", &R::CompletedQuests},
            {"91", &R::OngoingQuests},
            {"112", &R::OfficeEventCount},
            {"113", &R::AdventerEventCount},
            {"114", &R::NotWorkingCount},
            {"115", &R::ReadingCount},
            {"116", &R::HomePurchaseCount},
            {"92", &R::ItemUsed},
            {"93", &R::TakeLeaveSuccessCount},
            {"94", &R::BookSelections},
            {"95", &R::LastBookRefreshDayElapsed},
            {"96", &R::JobChangeSelections},
            Member("97", &R::ActionSelection).KeysByName(),
            {"98", &R::RegionGuildEvent},
            {"99", &R::RegionExplorationEvents},
            {"100", &R::RegionExplorationForecast},
            {"102", &R::RomanceEvents},
            {"101", &R::QuestSelection},
            {"s1", &R::TotalCashGain},
            {"s2", &R::TotalCashUsed},
            {"s3", &R::TotalExpGain},
            {"s4", &R::TotalExpUsed},
            {"s5", &R::TotalPerformanceGain},
            {"s6", &R::TotalPerformanceLoss},
            {"s7", &R::JobChangeRecord},
            {"74", &R::InnerStrengthID},
            {"75", &R::UltimateStrikeID},
            {"76", &R::SpecialStrike1_ID},
            {"77", &R::SpecialStrike2_ID},
            {"78", &R::SpecialStrike3_ID},
            {"123", &R::ISLevel},
            {"119", &R::USLevel},
            {"120", &R::SS1Level},
            {"121", &R::SS2Level},
            {"122", &R::SS3Level},
            {"82", &R::BookMarkedSkills},
        });
    // The reference stays valid until the program ends, since the table is static.
    return info;
}

// Fills two views of the same skills: the maps of learned skills and the slots that name the
// skills in use. What isn't set here keeps its default, so the attributes are 0, the star grade is
// -1 and the name is unset.
CharDataRaw CharDataRaw::CreateFromNPC(const CombatCharData& npc) {
    CharDataRaw raw;
    // An id of 0 or below marks an empty slot and teaches nothing. Insert leaves an existing entry
    // alone, so a skill that stands in two slots keeps the level of the first: strike 310 as
    // ultimate at level 5 and again in slot 1 at level 3 is learned at level 5.
    auto learn = [](OrderedMap<int, int>& skills, int id, int level) {
        if (id > 0) skills.insert({id, level});
    };
    learn(raw.InnerStrengths, npc.InnerStrengthID, npc.InnerStrengthLevel);
    // The ultimate shares one map with the three special strikes; only its slot tells it apart. It
    // goes in first, so its level wins over that of a repeated strike.
    learn(raw.SpecialStrikes, npc.UltimateStrikeID, npc.UltimateStrikeLevel);
    learn(raw.SpecialStrikes, npc.SpecialStrike1_ID, npc.SpecialStrike1_Level);
    learn(raw.SpecialStrikes, npc.SpecialStrike2_ID, npc.SpecialStrike2_Level);
    learn(raw.SpecialStrikes, npc.SpecialStrike3_ID, npc.SpecialStrike3_Level);
    // The slots take the ids as they are, so an empty slot of the opponent stays empty here.
    raw.InnerStrengthID = npc.InnerStrengthID;
    raw.UltimateStrikeID = npc.UltimateStrikeID;
    raw.SpecialStrike1_ID = npc.SpecialStrike1_ID;
    raw.SpecialStrike2_ID = npc.SpecialStrike2_ID;
    raw.SpecialStrike3_ID = npc.SpecialStrike3_ID;
    // Each slot has its own level beside the learned one. In the example of strike 310, SS1Level
    // remains 3 although the map says 5.
    raw.ISLevel = npc.InnerStrengthLevel;
    raw.USLevel = npc.UltimateStrikeLevel;
    raw.SS1Level = npc.SpecialStrike1_Level;
    raw.SS2Level = npc.SpecialStrike2_Level;
    raw.SS3Level = npc.SpecialStrike3_Level;
    return raw;
}

}  // namespace sorvane
