#include "ui/UIFunctionJobs.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "battle/effects/StatusEffectRuntime.h"
#include "foundation/Color.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "model/BattleStatusData.h"
#include "model/CharData.h"
#include "model/CharStatusEntry.h"
#include "model/CompanyData.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/SinglePlayerData.h"
#include "server/client/ClientData.h"
#include "server/records/GuildDepartment.h"
#include "simulation/Regions.h"
#include "simulation/Resolution.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/StatusEffectViewer.h"
#include "ui/UIFunction.h"
#include "ui/Widgets.h"

namespace sorvane::UIFunction {

namespace {

void ShowObjects(UIElement& tab, std::initializer_list<int> objects, bool shown) {
    for (const int object : objects) tab.GameObjects[object].SetShown(shown);
}

// A status card; without a time left, its box is hidden.
void SetupStatus(UIElement& tab, const std::string& name, const std::string& description, Ref<Sprite> icon, const char* timeKey,
                 int timeLeft) {
    tab.Labels[0].SetText(name);
    tab.Labels[1].SetText(description);
    tab.Images[0].SetSprite(std::move(icon));
    tab.GameObjects[0].SetShown(timeLeft > 0);
    if (timeLeft > 0) tab.Labels[2].SetText(Localization::Format(timeKey, {ToText(timeLeft)}));
}

// The chance in percent; what is above 0 never shows as 0.
std::string SuccessText(float rate) {
    const int shown = rate > 0 && rate < 1 ? 1 : RoundHalfAway(static_cast<double>(rate));
    return GameText::GetSuccessRateText(shown, ToText(shown) + "%");
}

}  // namespace

// ---- companies ----

int GetDaySalary(const CompanyData& data, int JobRank) {
    const int base = Tables().GetBaseDaySalary(JobRank);
    // In single precision, step by step, as the rules pay it.
    const float share = static_cast<float>(base) * static_cast<float>(data.SalaryMod);
    const float mod = share * 0.01f;
    return base + FloorToInt(mod);
}

void SetJobTabBasic(UIElement& tab, const CompanyData& data) {
    tab.EntryID = data.CompanyID;
    tab.Labels[0].SetText(data.CompanyName);
    tab.Labels[3].SetText(GameText::GetIndustryType(data.Industry));
    tab.Labels[4].SetText(GameText::GetCompanyScale(data.CompanyScale));
    tab.Labels[5].SetText(GameText::GetCompanyCompetitiveness(data.Competition));
    const std::string holidays = GameText::GetHolidays(data.Holidays);
    tab.Labels[6].SetText(holidays.empty() ? Localization::Get("Company_NoHolidays") : holidays);
    tab.Labels[7].SetText(data.CompanyInfo);
    const int culture = data.CompanyCulture;
    tab.GameObjects[4].SetShown(culture > 0);
    tab.Labels[12].SetText(culture > 0 ? GameText::GetCharStatusName(culture) : Localization::Get("無文化"));
    SetStarPanel(tab.SubLists[0][0], data.StarGrade, 5);
    if (!tab.OnClickActions) tab.ResetActions();
    tab.OnClickActions->insert_or_assign(1, [culture](UIElement&) {
        if (culture > 0) StatusEffectViewer::ViewCompanyCulture(culture);
    });
}

void SetupJobApplicationTab(UIElement& tab, const CompanyData& data, int targetJobRank, int currentJobRank, int SalaryCurrent,
                            UIElement::Action OnClickAction) {
    SetJobTabBasic(tab, data);
    const int salary = GetDaySalary(data, targetJobRank);
    tab.Labels[1].SetText(GameText::GetJobTitle(data.Industry, targetJobRank, true) +
                          GameText::GetValueDiffInBracket(targetJobRank, currentJobRank, false, false));
    tab.Labels[2].SetText(ToText(salary) + GameText::GetValueDiffInBracket(salary, SalaryCurrent, false, false));
    tab.Labels[13].SetText(Localization::Get("BattleParam_Greatest") + ":" + ToText(data.MaxJobRank));
    tab.FloatValue = 0;
    if (const SinglePlayerData* player = SinglePlayerData::Instance; player && player->CharData) {
        std::vector<SystemAction> unused;
        tab.FloatValue = GameSystem::GetJobChangeSuccessRate(Tables(), *player->CharData, data, targetJobRank, unused);
    }
    tab.Labels[8].SetText(SuccessText(tab.FloatValue));
    tab.Labels[8].Object().SetScale(1);
    ShowObjects(tab, {1, 2}, true);
    ShowObjects(tab, {3}, false);
    tab.SetOnClickAction(std::move(OnClickAction));
}

void SetupJobCurrentInfoTab(UIElement& tab, const CompanyData& data, const CharData& charData) {
    SetJobTabBasic(tab, data);
    const int rank = charData.JobRank, min = data.EntryJobRankMin == 99 ? 0 : data.EntryJobRankMin;
    tab.Labels[9].SetText(GameText::GetJobTitle(data.Industry, rank, true));
    tab.Labels[2].SetText(ToText(GetDaySalary(data, rank)));
    tab.Images[0].SetFill(static_cast<float>(rank - min) / static_cast<float>(std::max(1, data.MaxJobRank - min)));
    tab.Labels[10].SetText(rank == data.MaxJobRank ? ToText(rank) + "Max" : ToText(rank) + "/" + ToText(data.MaxJobRank));
    ShowObjects(tab, {1, 2}, false);
    ShowObjects(tab, {3}, true);
}

// ---- events ----

namespace {

// The sign of its kind, grey while it is out of reach.
void ShowEventType(UIElement& tab, GameEventType type, bool isOpen) {
    tab.Images[1].SetSprite(SpriteMaster::GetEventTypeIcon(type));
    tab.GameObjects[7].SetShown(!isOpen);
}

}  // namespace

void SetCampaignEventTab(UIElement& tab, const GameEventData& data, CampaignEventStatus status, UIElement::Action OnSelected,
                         int completedCount, UIElement::Action OnEnterCampaign) {
    tab.EntryID = data.EventID;
    tab.Labels[0].SetText(data.EventName);
    tab.Labels[1].SetText(GameText::GetGameEventType(data.Type));
    if (!IsDefined(status)) return;
    const bool isLocked = status == CampaignEventStatus::Locked, isOngoing = status == CampaignEventStatus::Ongoing,
               isCompleted = status == CampaignEventStatus::Completed;
    tab.Buttons[0].SetInteractable(!isLocked);
    ShowEventType(tab, data.Type, !isLocked);
    ShowObjects(tab, {0}, isLocked);
    ShowObjects(tab, {1, 2}, false);
    ShowObjects(tab, {3}, isCompleted);
    ShowObjects(tab, {4, 8}, isOngoing);
    if (isOngoing) SpriteMaster::GetEventImage(tab.Images[2], data.EventImage);
    ShowObjects(tab, {5, 6}, !isLocked);
    tab.Labels[4].SetText(data.RequirementInfo);
    tab.Labels[5].SetText(data.EventSummary);
    if (isLocked) return tab.SetOnClickAction(UIElement::Action());
    if (isCompleted) return;  // what a tap does stays
    tab.Labels[3].SetText(ToText(GameSystem::GetCampaignEventExpCost(data.CampaignOrder)));
    SetEventTabEncounter(tab, data.MaxEncounter, completedCount);
    tab.SetOnClickAction({std::move(OnSelected), std::move(OnEnterCampaign)});
}

void SetupRegionEventTab(UIElement& tab, const GameEventData& data, bool IsUnlocked, const std::string& regionName,
                         UIElement::Action OnEventSelected, int completeCount) {
    tab.EntryID = data.EventID;
    tab.Buttons[0].SetInteractable(IsUnlocked);
    tab.Labels[0].SetText(IsUnlocked ? data.EventName : "???");
    tab.Labels[1].SetText(IsUnlocked ? GameText::GetGameEventType(data.Type) : "???");
    tab.Labels[3].SetText(IsUnlocked ? regionName : "???");
    ShowEventType(tab, IsUnlocked ? data.Type : GameEventType::None, IsUnlocked);
    ShowObjects(tab, {0}, !IsUnlocked);
    ShowObjects(tab, {1, 5, 6}, IsUnlocked);
    ShowObjects(tab, {2, 3, 4, 8}, false);
    tab.SetOnClickAction(std::move(OnEventSelected));
    if (!IsUnlocked) return;
    tab.Labels[2].SetText(GameText::GetEncounterRateText(data.EncounterRate));
    tab.Labels[4].SetText(data.RequirementInfo);
    tab.Labels[5].SetText(data.EventSummary);
    SetEventTabEncounter(tab, data.MaxEncounter, completeCount);
}

void SetEventTabEncounter(UIElement& tab, int Max, int Current) {
    tab.GameObjects[2].SetShown(Max > 0);
    if (Max <= 0) return;
    tab.Labels[6].SetText(ToText(Current) + "/" + ToText(Max));
    tab.Images[3].SetFill(static_cast<float>(Current) / static_cast<float>(Max));
}

// ---- statuses ----

const Color& GetStatusNatureColor(StatusEffectNature nature) {
    static constexpr Color buff{0, 1, 0, 1}, debuff{1, 0, 0, 1}, neutral{1, 0.92156863f, 0.015686275f, 1};
    return nature == StatusEffectNature::Benefitial ? buff : nature == StatusEffectNature::Detrimental ? debuff : neutral;
}

void SetupCompanyCultureTab(UIElement& tab, const CharStatus& charStatus) {
    SetupStatus(tab, charStatus.StatusName, charStatus.Description, SpriteMaster::GetCharStatusIcon(charStatus.SpriteID), "", 0);
}

void SetupCharStatusEntry(UIElement& tab, const CharStatusEntry& statusEntry, const CharStatus& charStatus) {
    SetupStatus(tab, charStatus.StatusName, charStatus.Description, SpriteMaster::GetCharStatusIcon(charStatus.SpriteID), "Status_Days",
                statusEntry.TurnRemain);
}

void SetupBattleStatusEntry(UIElement& tab, const StatusEffectRuntime& battleStatus, const BattleStatusData& BSData) {
    SetupStatus(tab, battleStatus.StatusEffectName, GameText::InsertBattleSkillValues(BSData.Description, battleStatus.SEValues),
                SpriteMaster::GetBattleStatusIcon(BSData.SpriteID), "Status_Rounds", battleStatus.RoundRemaining());
    tab.Images[0].SetColor(GetStatusNatureColor(battleStatus.StatusEffectNature));
}

// ---- guild ----

void SetupBuildOrderTab(UIElement& tab, const dbSectPlayerDepartment& playerData, const GuildDepartmentData& deptData,
                        UIElement::Action OnClickAction) {
    tab.EntryID = static_cast<int>(playerData.SPD_ID);
    tab.Labels[0].SetText(" Lv." + ToText(playerData.SPD_Level) + " >> " + ToText(playerData.SPD_Level + 1));
    tab.Images[0].SetSprite(SpriteMaster::GetGuildDepartmentIcon(deptData.SpriteID));
    tab.SetOnClickAction(std::move(OnClickAction));
}

void SetupDepartmentTab(UIElement& tab, const dbSectPlayerDepartment&, const GuildDepartmentData& GDData, GuildDeptState,
                        UIElement::Action OnClickAction) {
    tab.EntryID = static_cast<int>(GDData.DepartmentID);
    tab.Labels[0].SetText(GDData.DepartmentName);
    tab.Images[0].SetSprite(SpriteMaster::GetGuildDepartmentIcon(GDData.SpriteID));
    tab.SetOnClickAction(std::move(OnClickAction));
}

}  // namespace sorvane::UIFunction
