#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The kind of main action that a day is spent on. The saved character keys its offered actions by these names.
SORVANE_ENUM(ActionType, None = 0, WorkHard = 1, Slackoff = 2, Socialize = 3, Mediation = 4, TakeLeave = 5, GetQuest = 6, JobChange = 7,
             Tournament = 100, FoundationSkillUp = 101, SpecialStrikeSkillUp = 102, InnerStrengthSkillUp = 103, BookPurchase = 104,
             HomeImprovement = 105, Accessory = 106, Leisure = 108, DayEventHome = 200, DayEventOffice = 201, OfficeEvent = 202,
             ExplorationEvent = 203, GuildChallengeEvent = 204, MainCampaignEvent = 205, RomanceEvent = 206, FixedEventHome = 207,
             FixedEventOffice = 208)

}  // namespace sorvane
