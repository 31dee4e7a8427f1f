/*
 * Fills the tabs of companies, events, statuses and guild departments with texts, pictures and tap
 * actions. The first three groups each have shared steps: SetJobTabBasic for both company tabs,
 * ShowEventType and SetEventTabEncounter for both event tabs, SetupStatus for the status cards.
 * One tab may be filled by different functions in turn, so parts that one shows are hidden by the
 * other. The pay shown on company tabs comes from GetDaySalary, whose rounding has to stay as it
 * is.
 */
#include "ui/UIFunctionJobs.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "battle/effects/StatusEffectRuntime.h"
#include "foundation/Color.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "layouts/Guild/DepartmentTab.h"
#include "layouts/UIPrefabs/BattleStatusEntry.h"
#include "layouts/UIPrefabs/CompanyTab.h"
#include "layouts/UIPrefabs/EventTab.h"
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

using layouts::Guild::DepartmentTab, layouts::UIPrefabs::CompanyTab, layouts::UIPrefabs::EventTab, layouts::UIPrefabs::BattleStatusEntry;

namespace {

// A status card; without a time left, its box is hidden.
void SetupStatus(UIElement& tab, const std::string& name, const std::string& description, Ref<Sprite> icon, const char* timeKey,
                 int timeLeft, const Color& color = {1, 1, 1, 1}) {
    tab[BattleStatusEntry::Name].SetText(name);
    tab[BattleStatusEntry::Description].SetText(description);
    tab[BattleStatusEntry::Icon].SetSprite(std::move(icon));
    // Written on each call, white by default, so that a card once tinted by a battle status does
    // not keep that colour.
    tab[BattleStatusEntry::Icon].SetColor(color);
    tab[BattleStatusEntry::TimePlate].SetShown(timeLeft > 0);
    // The key is not read unless there is time left, so SetupCompanyCultureTab needs none.
    if (timeLeft > 0) tab[BattleStatusEntry::TimeLeft].SetText(Localization::Format(timeKey, {ToText(timeLeft)}));
}

// The chance in percent, from none to certain; what is above 0 never shows as 0.
std::string SuccessText(float rate) {
    // 0.3 gives 1, 45.5 gives 46, and 130 is held to 100; 0 or less gives 0. Without the special
    // case, 0.3 would round to 0.
    const int shown = rate > 0 && rate < 1 ? 1 : std::clamp(RoundHalfAway(static_cast<double>(rate)), 0, 100);
    return GameText::GetSuccessRateText(shown, ToText(shown) + "%");
}

}  // namespace

// ---- companies ----

int GetDaySalary(const CompanyData& data, int jobRank) {
    const int base = Tables().GetBaseDaySalary(jobRank);
    // In single precision, step by step, as the rules pay it.
    const float share = static_cast<float>(base) * static_cast<float>(data.SalaryMod);
    // Storing the product as a float matters to the floor below. With a base of 100 and a
    // SalaryMod of 3 it rounds to exactly 3; kept in double it would be just under 3, because
    // 0.01f is a little less than 0.01, and the pay would drop from 103 to 102.
    const float mod = share * 0.01f;
    // A base of 150 with a SalaryMod of 15 gives 22.5, so 172 is paid. The floor goes down for
    // cuts too: -15 gives -22.5, then -23, and 127 is paid.
    return base + FloorToInt(mod);
}

void SetJobTabBasic(UIElement& tab, const CompanyData& data) {
    tab.EntryID = data.CompanyID;
    tab[CompanyTab::Name].SetText(data.CompanyName);
    tab[CompanyTab::Industry].SetText(GameText::GetIndustryType(data.Industry));
    tab[CompanyTab::Scale].SetText(GameText::GetCompanyScale(data.CompanyScale));
    tab[CompanyTab::Competition].SetText(GameText::GetCompanyCompetitiveness(data.Competition));
    const std::string holidays = GameText::GetHolidays(data.Holidays);
    tab[CompanyTab::Holidays].SetText(holidays.empty() ? Localization::Get("Company_NoHolidays") : holidays);
    tab[CompanyTab::Description].SetText(data.CompanyInfo);
    // Copied out so that the tap action holds a number, not a reference to data, which may be gone
    // by then. 0 or less means no culture: the button is hidden, and the action tests it again.
    const int culture = data.CompanyCulture;
    tab[CompanyTab::CultureButton].SetShown(culture > 0);
    tab[CompanyTab::Culture].SetText(culture > 0 ? GameText::GetCharStatusName(culture) : Localization::Get("無文化"));
    SetStarPanel(tab[CompanyTab::Stars], data.StarGrade, 5);
    tab.On(CompanyTab::ExplainCulture, [culture] {
        if (culture > 0) StatusEffectViewer::ViewCompanyCulture(culture);
    });
}

void SetupJobApplicationTab(UIElement& tab, const CompanyData& data, int targetJobRank, int currentJobRank, int salaryCurrent,
                            UIElement::Action onClickAction) {
    SetJobTabBasic(tab, data);
    const int salary = GetDaySalary(data, targetJobRank);
    tab[CompanyTab::Offer].SetText(GameText::GetJobTitle(data.Industry, targetJobRank, true) +
                                   GameText::GetValueDiffInBracket(targetJobRank, currentJobRank, false, false));
    tab[CompanyTab::Salary].SetText(ToText(salary) + GameText::GetValueDiffInBracket(salary, salaryCurrent, false, false));
    tab[CompanyTab::HighestRank].SetText(Localization::Get("BattleParam_Greatest") + Localization::Get("：") + ToText(data.MaxJobRank));
    // Stays 0 if there is no player or no character to reckon with. The tab keeps the exact rate,
    // while the text below shows it rounded.
    tab.FloatValue = 0;
    if (const SinglePlayerData* player = SinglePlayerData::Instance; player && player->CharData) {
        std::vector<SystemAction> unused;
        tab.FloatValue = GameSystem::GetJobChangeSuccessRate(Tables(), *player->CharData, data, targetJobRank, unused);
    }
    tab[CompanyTab::Chance].SetText(SuccessText(tab.FloatValue));
    tab[CompanyTab::Chance].Object().SetScale(1);
    // The reverse of what SetupJobCurrentInfoTab does with these parts, so one tab can go from one
    // use to the other.
    ShowParts(tab, {CompanyTab::OfferPart, CompanyTab::ApplyPart}, true);
    tab[CompanyTab::RankPart].SetShown(false);
    tab.On(CompanyTab::Apply, std::move(onClickAction));
}

void SetupJobCurrentInfoTab(UIElement& tab, const CompanyData& data, const CharData& charData) {
    SetJobTabBasic(tab, data);
    // An EntryJobRankMin of 99 counts as 0, so the bar below then starts from rank 0.
    const int rank = charData.JobRank, min = data.EntryJobRankMin == 99 ? 0 : data.EntryJobRankMin;
    tab[CompanyTab::JobTitle].SetText(GameText::GetJobTitle(data.Industry, rank, true));
    tab[CompanyTab::Salary].SetText(ToText(GetDaySalary(data, rank)));
    // The bar runs from the entry rank to the highest: with 2 and 6, rank 4 fills half, while the
    // text says 4/6. If both are equal, the divisor is held at 1 to avoid dividing by zero.
    tab[CompanyTab::Bar].SetFill(static_cast<float>(rank - min) / static_cast<float>(std::max(1, data.MaxJobRank - min)));
    tab[CompanyTab::Rank].SetText(rank == data.MaxJobRank ? ToText(rank) + "Max" : ToText(rank) + "/" + ToText(data.MaxJobRank));
    ShowParts(tab, {CompanyTab::OfferPart, CompanyTab::ApplyPart}, false);
    tab[CompanyTab::RankPart].SetShown(true);
}

// ---- events ----

namespace {

// The sign of its kind, grey while it is out of reach.
void ShowEventType(UIElement& tab, GameEventType type, bool isOpen) {
    tab[EventTab::Icon].SetSprite(SpriteMaster::GetEventTypeIcon(type));
    tab[EventTab::Closed].SetShown(!isOpen);
}

}  // namespace

void SetCampaignEventTab(UIElement& tab, const GameEventData& data, CampaignEventStatus status, UIElement::Action onSelected,
                         int completedCount, UIElement::Action onEnterCampaign) {
    tab.EntryID = data.EventID;
    tab[EventTab::Name].SetText(data.EventName);
    tab[EventTab::Kind].SetText(GameText::GetGameEventType(data.Type));
    // With an undefined status just the id, name and kind are written; the rest of the tab stays
    // as it was.
    if (!IsDefined(status)) return;
    const bool isLocked = status == CampaignEventStatus::Locked, isOngoing = status == CampaignEventStatus::Ongoing,
               isCompleted = status == CampaignEventStatus::Completed;
    tab[EventTab::Button].SetInteractable(!isLocked);
    ShowEventType(tab, data.Type, !isLocked);
    tab[EventTab::Lock].SetShown(isLocked);
    // Has to come before SetEventTabEncounter, which shows the encounter part again if
    // MaxEncounter is above 0.
    ShowParts(tab, {EventTab::Tags, EventTab::Encounters}, false);
    tab[EventTab::Done].SetShown(isCompleted);
    tab[EventTab::Ways].SetShown(isOngoing);
    ShowParts(tab, {EventTab::PictureFrame, EventTab::RequirementPart}, !isLocked);
    if (!isLocked) SpriteMaster::GetEventImage(tab[EventTab::Picture], data.EventImage);
    tab[EventTab::DescriptionPart].SetShown(true);
    tab[EventTab::Requirement].SetText(data.RequirementInfo);
    tab[EventTab::Description].SetText(data.EventSummary);
    // An empty action takes away one left from an earlier event.
    if (isLocked) return tab.On(EventTab::Open, UIElement::Action());
    if (isCompleted) return;  // what a tap does stays
    // This part holds a cost here, where SetupRegionEventTab puts the name of the region.
    tab[EventTab::Place].SetText(ToText(GameSystem::GetCampaignEventExpCost(data.CampaignOrder)));
    SetEventTabEncounter(tab, data.MaxEncounter, completedCount);
    tab.On(EventTab::Open, std::move(onSelected));
    tab.On(EventTab::Start, std::move(onEnterCampaign));
}

void SetupRegionEventTab(UIElement& tab, const GameEventData& data, bool isUnlocked, const std::string& regionName,
                         UIElement::Action onEventSelected, int completeCount) {
    tab.EntryID = data.EventID;
    tab[EventTab::Button].SetInteractable(isUnlocked);
    tab[EventTab::Name].SetText(isUnlocked ? data.EventName : "???");
    tab[EventTab::Kind].SetText(isUnlocked ? GameText::GetGameEventType(data.Type) : "???");
    tab[EventTab::Place].SetText(isUnlocked ? regionName : "???");
    ShowEventType(tab, isUnlocked ? data.Type : GameEventType::None, isUnlocked);
    tab[EventTab::Lock].SetShown(!isUnlocked);
    ShowParts(tab, {EventTab::Tags, EventTab::DescriptionPart, EventTab::RequirementPart}, isUnlocked);
    ShowParts(tab, {EventTab::Encounters, EventTab::Done, EventTab::Ways, EventTab::PictureFrame}, false);
    tab.On(EventTab::Open, std::move(onEventSelected));
    // The description and requirement parts are hidden while locked, so their old texts can stay.
    if (!isUnlocked) return;
    tab[EventTab::Chance].SetText(GameText::GetEncounterRateText(data.EncounterRate));
    tab[EventTab::Requirement].SetText(data.RequirementInfo);
    tab[EventTab::Description].SetText(data.EventSummary);
    SetEventTabEncounter(tab, data.MaxEncounter, completeCount);
}

// A max of 0 or less hides the part and leaves before the division. 2 of 8 gives 2/8 and a quarter
// of the bar.
void SetEventTabEncounter(UIElement& tab, int max, int current) {
    tab[EventTab::Encounters].SetShown(max > 0);
    if (max <= 0) return;
    tab[EventTab::Count].SetText(ToText(current) + "/" + ToText(max));
    tab[EventTab::Bar].SetFill(static_cast<float>(current) / static_cast<float>(max));
}

// ---- statuses ----

const Color& GetStatusNatureColor(StatusEffectNature nature) {
    // Static because a reference is returned, which must outlive the call. All three have the same
    // type, so the choice below yields one of them and not a temporary copy.
    static constexpr Color buff{0, 1, 0, 1}, debuff{1, 0, 0, 1}, neutral{1, 0.92156863f, 0.015686275f, 1};
    return nature == StatusEffectNature::Benefitial ? buff : nature == StatusEffectNature::Detrimental ? debuff : neutral;
}

void SetupCompanyCultureTab(UIElement& tab, const CharStatus& charStatus) {
    SetupStatus(tab, charStatus.StatusName, charStatus.Description, SpriteMaster::GetCharStatusIcon(charStatus.SpriteID), "", 0);
}

// Texts and icon come from charStatus, the time from statusEntry, so the caller has to pass two
// that belong together. A TurnRemain of 0 hides the time box.
void SetupCharStatusEntry(UIElement& tab, const CharStatusEntry& statusEntry, const CharStatus& charStatus) {
    SetupStatus(tab, charStatus.StatusName, charStatus.Description, SpriteMaster::GetCharStatusIcon(charStatus.SpriteID), "Status_Days",
                statusEntry.TurnRemain);
}

// Name, values, rounds and nature are those of the running effect; bsData gives the icon and the
// description that the values are inserted into.
void SetupBattleStatusEntry(UIElement& tab, const StatusEffectRuntime& battleStatus, const BattleStatusData& bsData) {
    SetupStatus(tab, battleStatus.StatusEffectName, GameText::InsertBattleSkillValues(bsData.Description, battleStatus.SEValues),
                SpriteMaster::GetBattleStatusIcon(bsData.SpriteID), "Status_Rounds", battleStatus.RoundRemaining(),
                GetStatusNatureColor(battleStatus.StatusEffectNature));
}

// ---- guild ----

void SetupBuildOrderTab(UIElement& tab, const dbSectPlayerDepartment& playerData, const GuildDepartmentData& deptData,
                        UIElement::Action onClickAction) {
    // The id of the player's own record. SetupDepartmentTab puts DepartmentID here on the same
    // kind of tab, so a tap action must know which of the two filled it.
    tab.EntryID = static_cast<int>(playerData.SPD_ID);
    tab[DepartmentTab::Name].SetText(" Lv." + ToText(playerData.SPD_Level) + " >> " + ToText(playerData.SPD_Level + 1));
    tab[DepartmentTab::Icon].SetSprite(SpriteMaster::GetGuildDepartmentIcon(deptData.SpriteID));
    tab.On(DepartmentTab::Open, std::move(onClickAction));
}

// The player's record and the state have no names, since neither changes what the tab shows.
void SetupDepartmentTab(UIElement& tab, const dbSectPlayerDepartment&, const GuildDepartmentData& gdData, GuildDeptState,
                        UIElement::Action onClickAction) {
    tab.EntryID = static_cast<int>(gdData.DepartmentID);
    tab[DepartmentTab::Name].SetText(gdData.DepartmentName);
    tab[DepartmentTab::Icon].SetSprite(SpriteMaster::GetGuildDepartmentIcon(gdData.SpriteID));
    tab.On(DepartmentTab::Open, std::move(onClickAction));
}

}  // namespace sorvane::UIFunction
