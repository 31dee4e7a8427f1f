#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The messages of the day cycle that many places show. Localization::Get reads them in the current language.
SORVANE_ENUM(SystemText, Stat_ManaMax, Stat_HealthMax, Stat_StarMana, Stat_Attack, Stat_Initiative, Stat_Evasion, Stat_Accuracy,
             Stat_MeleeDefence, Stat_WeaponDefence, Stat_CritMod, Stat_Strength, Stat_Constitution, Stat_Dexerity, Stat_Insight,
             Stat_Fortune, Stat_Money, Stat_Exp, Stat_Veterancy, Stat_Performance, Ability_Smartness, Ability_Logic, Ability_Creativity,
             Ability_Solving, Ability_Communication, Ability_MaxBlock, Index_Mood1, Index_Mood2, Index_Mood3, Index_Mood4, Index_Mood5,
             Index_Encounter1, Index_Encounter2, Index_Encounter3, Index_Encounter4, Index_Encounter5, Index_Spirit1, Index_Spirit2,
             Index_Spirit3, Index_Spirit4, Index_Spirit5, Index_Health1, Index_Health2, Index_Health3, Index_Health4, Index_Health5,
             Index_Evaluation1, Index_Evaluation2, Index_Evaluation3, Index_Evaluation4, Index_Evaluation5, Performance, Job_Promotion,
             Job_Demotion, Job_RankCompanyMax, System_NotEnoughStamina, System_NotEnoughExp, System_NotEnoughMoney,
             System_NotEnoughVeterancy, DayConclusion, ActionResult_PartakeNewQuest, ActionResult_TakeLeave, ActionResult_JobChange,
             ActionSuccess_WorkHard, ActionSuccess_SlackOff, ActionSuccess_Socialize, ActionSuccess_Meditation, ActionSuccess_CompleteQuest,
             ActionSuccess_FailQuest, ActionSuccess_TakeLeave, ActionSuccess_JobChange, GreatSuccessNote, NewSkillAcquisition,
             Home_MultiPurposeSkillUp, Home_NonCombatLevelUp, Home_ReadingRoomCapacityBlock, Home_TrainingToolCapacityBlock,
             Home_TrainingRoomCapacityBlock, Home_ChiRoomCapacityBlock, Home_HomeCapacityBlock, Combat_Win_ExpReward,
             Combat_Win_VeterancyReward, Combat_Win_MoodReward, Combat_Loss_VeterancyReward, Combat_Loss_MoodReward, Combat_Loss_Unconsious,
             Combat_Loss_DayChangeMemoryLoss, Combat_Loss_DayChangeCarryOn, Combat_Retreat_Mood, Combat_Retreat_Breathless,
             Combat_Retreat_Home, Combat_StatusEffect_Gain, Combat_StatusEffect_Loss, StatusEffect_Gain, StatusEffect_Loss,
             NewFieldGuildUnlock, PayDay)

}  // namespace sorvane
