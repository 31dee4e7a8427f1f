#pragma once

#include <string>

#include "foundation/Enumeration.h"
#include "model/CombatFormulas.h"

namespace sorvane {

SORVANE_ENUM(DepartmentType, None = 0, Company = 1, Guild = 2)
SORVANE_ENUM(GuildDepartmentID, None = 0, HQ = 101, Board = 110, Admin = 120, HR = 130, PR = 140, Welfare = 160, Retail = 210,
             Product = 211, Business = 212, Planning = 213, Commerce = 214, Accounting = 230, Treasury = 231, Promotion = 250,
             Marketing = 270, Security = 310, GeneralAffairs = 320, Training = 330, Purchasing = 401, Research = 402, Tech = 403,
             Inventory = 501, HealthCare = 502, Alchemy = 503, Combat = 610, Massage = 620, Recreation = 630, Gym = 631, Stadium = 632,
             Arena = 633, BattleStage = 634, Pool = 710, StudyRoom = 720, Garden = 730, Boxing = 740, BasketBall = 750, Badminton = 760,
             Snooker = 770, Jujitsu = 780, Kendo = 790)

// What there is to know of one department, whoever owns it.
struct GuildDepartmentData {
    GuildDepartmentID DepartmentID{};
    DepartmentType Type{};  // the page that lists it
    int SpriteID = 0;
    std::string DepartmentName, Description, EffectInfo;
    int UnlockRequirement = 0;  // the level of the headquarters
    int MaxLevel = 0;
    int DefaultValue = 0, ValuePerLevel = 0;  // of the effect, from level 1 on
    int CostBase = 0, CostIncrement = 0;
    int UpgradeTimeBase = 0, UpgradeTimeIncrement = 0;  // minutes

    // What it takes to reach a level.
    int UpgradeCost(int level) const { return CombatFormulas::GetExpRequirement(CostBase, CostIncrement, level); }
    int UpgradeTime(int level) const { return CombatFormulas::GetExpRequirement(UpgradeTimeBase, UpgradeTimeIncrement, level); }
};

}  // namespace sorvane
