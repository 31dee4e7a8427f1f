#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The downloaded game tables, by the number under which the server sends them.
SORVANE_ENUM(DATAPART_CSV, AIPreset = 0, Book = 1, Company = 2, Event = 3, FoundationTech = 4, GeneralAction = 5, HomeItem = 6, JobRank = 8,
             NPC = 9, Quest = 10, Region = 11, RomanceTarget = 12, Talent = 13, Tournament = 14, WorkHard = 15, GameDateEvent = 16,
             Ending = 17, CharStatus = 18, SpecialStrike = 19, InnerStrength = 20, Expense = 21, CharTemplate = 22, BattleChatter = 23,
             BattleGround = 24, BattleStatus = 25, PlyPartLimit = 100, Character_Start = 101, Character_Event = 102, Character_End = 103)

}  // namespace sorvane
