#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// Everything about a character that texts name. Most members share their number with the character value of
// the same name; those from 9104 up exist only here.
SORVANE_ENUM(GameStat, None = 0, HPCurrent = 1, ManaCurrent = 2, HPMax = 3, ManaMax = 4, ManaStart = 5, StartInitiative = 6, Attack = 101,
             Initiative = 102, Evasion = 103, Accuracy = 104, MeleeDefence = 105, WeaponDefence = 106, CritMod = 107, Strength = 201,
             Constitution = 202, Dexerity = 203, Insight = 204, Fortune = 205, TheFive = 206, Cash = 301, Exp = 302, Veterancy = 303,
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
             APCap = 9001, AP = 9002, Diamonds = 9003, GWTicketCap = 9101, GWTicket = 9102, GWCredit = 9103, DamageReduction = 9104,
             HealthLossCurrent = 9105, LuckyAccuracy = 9106, LuckyEvasion = 9107, LuckyCritRate = 9108, Defence = 9109,
             ActiveSStrikeSlot = 9110, StatusEffect = 9111, PerformancePercentage = 9112, DayElapsed = 9113, Talent = 9114, Event = 9115,
             CompletedQuest = 9116, ActionTaken_WorkHard = 9117, ActionTaken_SlackOff = 9118, ActionTaken_Meditation = 9119,
             ActionTaken_Socialize = 9120, HomeMisc = 9121, RomanceAffection = 9122, MainCharacterID = 9123)

}  // namespace sorvane
