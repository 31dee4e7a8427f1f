#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// What a requirement asks about.
SORVANE_ENUM(RequirementType, NoRequirement = 0, Strength = 1, Constitution = 2, Dexerity = 3, Insight = 4, Fortune = 5, JobRank = 11,
             Veterancy = 12, CompanyID = 13, Performance = 14, Cash = 15, Exp = 16, PerformancePercentage = 17, Mood = 21, Encounter = 22,
             Evaluation = 23, Spirit = 24, Health = 25, DayElapsed = 100, Talent = 101, Smartness = 201, Logic = 202, Creativity = 203,
             Solving = 204, Communications = 205, Charisma = 206, Frugality = 207, CombatLore = 208, Hardiness = 209, HealthAwareness = 210,
             JobHopper = 211, JobPromotionSpace = 221, JobDemotionSpace = 222, Event = 301, CompletedQuest = 303, UnlockKey = 304,
             ActionTaken_WorkHard = 311, ActionTaken_SlackOff = 312, ActionTaken_Meditation = 313, ActionTaken_Socialize = 314,
             ActionTaken_NotWorking = 315, HomeMisc = 401, Book = 501, RomanceAffection = 602, MainCharacterID = 1000,
             CompletedCharCount = 1001, TournamentWon = 1002, CampaignProgressAnyone = 10000, CampaignProgress1001 = 11001,
             CampaignProgress1002 = 11002, CampaignProgress1003 = 11003, CampaignProgress1004 = 11004, CampaignProgress1005 = 11005,
             CampaignProgress1006 = 11006, UnlockedGeneralActions = 20000, NotWorkingActionTotal = 20001)

}  // namespace sorvane
