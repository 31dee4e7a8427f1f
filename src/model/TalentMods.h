#pragma once

namespace sorvane {

// What a character's talents change in the rules of its days; rebuilt whole from the talents.
struct TalentMods {
    bool WeeklyEvalPenaltyWaive = false;
    bool WeeklyEncounterPenaltyWaive = false;
    // Fractions: 0.1 is ten percent.
    float WorkHardPerformanceBonus = 0;
    float FamilyExpenseMod = 0, LivingExpenseMod = 0;
    float BattleExpRewardMod = 0, BattleHealthPenaltyMod = 0, BattleMoodRewardMod = 0;
    // Percentage points.
    float SocializeSuccessMod = 0, SlackOffSuccessMod = 0, MediationSuccessMod = 0, TakeLeaveSuccessMod = 0, LeisureSuccessMod = 0;
    float HardLabourSuccessMod = 0, ClericalSuccessMod = 0, CreativeSuccessMod = 0, PlanningSuccessMod = 0, MeetClientSuccessMod = 0,
          ManagementSuccessMod = 0;
};

}  // namespace sorvane
