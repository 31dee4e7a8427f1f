#pragma once

#include <string>

#include "engine/UIElement.h"
#include "foundation/Enumeration.h"

namespace sorvane {

class StatusEffectRuntime;
struct BattleStatusData;
struct CharData;
struct CharStatus;
struct CharStatusEntry;
struct Color;
struct CompanyData;
struct GameEventData;
struct GuildDepartmentData;
struct dbSectPlayerDepartment;
enum class StatusEffectNature : int32_t;

SORVANE_ENUM(CampaignEventStatus, Locked = 0, Ongoing = 1, Completed = 2)
SORVANE_ENUM(GuildDeptState, Locked = 0, NotBuilt = 1, Idle = 2, Upgrading = 3)

// Tabs that show a company and a job there, an event, a status, or a department of the guild.
namespace UIFunction {

// --- UIPrefabs/CompanyTab ---
void SetJobTabBasic(UIElement& tab, const CompanyData& data);
// An offer, compared with the rank and the salary of today. The tab's FloatValue keeps the chance in percent.
void SetupJobApplicationTab(UIElement& tab, const CompanyData& data, int targetJobRank, int currentJobRank, int salaryCurrent,
                            UIElement::Action onClickAction);
void SetupJobCurrentInfoTab(UIElement& tab, const CompanyData& data, const CharData& charData);
// A day's salary at a rank.
int GetDaySalary(const CompanyData& data, int jobRank);

// --- UIPrefabs/EventTab ---
void SetCampaignEventTab(UIElement& tab, const GameEventData& data, CampaignEventStatus status, UIElement::Action onSelected,
                         int completedCount, UIElement::Action onEnterCampaign);
void SetupRegionEventTab(UIElement& tab, const GameEventData& data, bool isUnlocked, const std::string& regionName,
                         UIElement::Action onEventSelected, int completeCount);
void SetEventTabEncounter(UIElement& tab, int max, int current);

// --- UIPrefabs/BattleStatusEntry ---
void SetupCompanyCultureTab(UIElement& tab, const CharStatus& charStatus);
void SetupCharStatusEntry(UIElement& tab, const CharStatusEntry& statusEntry, const CharStatus& charStatus);
void SetupBattleStatusEntry(UIElement& tab, const StatusEffectRuntime& battleStatus, const BattleStatusData& bsData);
// Green helps, red harms, yellow does neither.
const Color& GetStatusNatureColor(StatusEffectNature nature);

// --- departments of the guild ---
void SetupBuildOrderTab(UIElement& tab, const dbSectPlayerDepartment& playerData, const GuildDepartmentData& deptData,
                        UIElement::Action onClickAction);
void SetupDepartmentTab(UIElement& tab, const dbSectPlayerDepartment& spData, const GuildDepartmentData& gdData, GuildDeptState state,
                        UIElement::Action onClickAction);
inline void SetupGuildEventTab(UIElement&, const UIElement::Action&) {}

}  // namespace UIFunction

}  // namespace sorvane
