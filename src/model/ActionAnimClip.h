#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The animation of a daily action; the members ending in GS show a great success.
SORVANE_ENUM(ActionAnimClip, None = 0, WorkHard = 1, SlackOff = 2, Socialize = 3, Mediation = 4, TakeLeave = 5, GetQuest = 6, JobChange = 7,
             Tournament = 8, SkillUp = 9, BookPurchase = 104, HomeImprovement = 105, Leisure = 108, Romance = 206, WorkHardGS = 1001,
             SlackOffGS = 1002, SocializeGS = 1003, MediationGS = 1004, TakeLeaveGS = 1005, GetQuestGS = 1006, JobChangeGS = 1007,
             LeisureGS = 1108)

}  // namespace sorvane
