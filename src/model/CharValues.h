#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The code of every permanent value of a character. Value updates, requirements, rewards and notes name values
// by it; codes from 2001 up are notes for the player and never change the character.
SORVANE_ENUM(CharValues, None = 0, HPCurrent = 1, ManaCurrent = 2, HPMax = 3, ManaMax = 4, ManaStart = 5, StartInitiative = 6, Attack = 101,
             Initiative = 102, Evasion = 103, Accuracy = 104, MeleeDefence = 105, WeaponDefence = 106, CritMod = 107, DamageReduction = 108,
             Strength = 201, Constitution = 202, Dexerity = 203, Insight = 204, Fortune = 205, Cash = 301, Exp = 302, Veterancy = 303,
             PerformanceCap = 304, Performance = 305, SalaryToDate = 401, JobRank = 402, CompanyID = 403, EvaluationCap = 501,
             EncounterCap = 502, MoodCap = 503, SpiritCap = 504, HealthCap = 505, Mood = 511, Encounter = 512, Evaluation = 513,
             Spirit = 514, Health = 515, HomeItems = 601, Accessory = 607, Book = 608, Smartness = 701, Logic = 702, Creativity = 703,
             Solving = 704, Communications = 705, Charisma = 711, Frugality = 712, CombatLore = 713, Hardiness = 714, HealthCare = 715,
             JobHopper = 716, FoundationTech = 801, Specialty = 802, InnerStrength = 803, SpecialStrike = 804, TournamentRecord = 901,
             EventRecord = 902, ItemUseRecord = 904, QuestAcquire = 911, QuestExpired = 912, QuestCompleted = 913, UnlockKey = 914,
             Affection = 915, UnlockKeySet = 916, ExpenseEntries = 1001, Payable = 1002, MonthSalary = 1003, UnvielAllRegionEvents = 1004,
             ClearExpenses = 1005, JobRankPerformanceReset = 2001, JobRankEvaluationReset = 2001, NewBattleAchievement = 8001,
             NewCombatskillAchievement = 8002, NewEventAchievement = 8003, NewEndingAchievement = 8004, SalaryCash = 8006,
             EncounterIndexSnap = 8011, EvaluationIndexSnap = 8012, HealthIndexSnap = 8013, MoodIndexSnap = 8014, SpiritIndexSnap = 8015,
             APCap = 9001, AP = 9002, Diamonds = 9003, GWTicketCap = 9101, GWTicket = 9102, GWCredit = 9103, CharStatusRemovalNote = 20001,
             CharStatusRefresh = 20002, CharStatusAddNote = 20003, CompanyJobRankChange = 20004, HomeChange = 20005,
             QuestCompleteMultiPanelAnim = 20006, QuestCompleteActionAnim = 20007, GreatSucessRewards = 20008)

}  // namespace sorvane
