/*
 * Fills and animates a side panel with one of four tabs in sight. The static operations work
 * through Instance and, without it, do nothing or just run the action they were given. Start
 * switches the tab and computes finance and progress afresh, while the calendar and the quests
 * show what UpdateCalender and UpdateQuestPanel last put there. Both animations keep their action
 * in a field, open their tab, play a sequence and run the field at its end, which lets ForceQuit
 * drop it on the way.
 */
#include "screens/common/UIMultiScenePanel.h"

#include <algorithm>
#include <utility>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "engine/Sequence.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerEvents.h"
#include "layouts/Common/MultiScenePanel.h"
#include "layouts/Common/QuestEntry.h"
#include "model/CharData.h"
#include "model/CompanyData.h"
#include "model/GameData.h"
#include "model/GameDays.h"
#include "model/GameValues.h"
#include "model/QuestData.h"
#include "server/client/ClientData.h"
#include "simulation/Economy.h"
#include "simulation/Regions.h"
#include "simulation/Requirements.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionSteps.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Common::MultiScenePanel, layouts::Common::QuestEntry;

namespace {

// The job rank bar is full at this rank.
constexpr int kHighestJobRank = 24;
// Six weeks of seven days. Even 31 days after six blank cells need only 37.
constexpr int kDayCells = 42;
// Indexed by the value of MultiPanelMode, so the order has to stay finance, calendar, quest,
// progress.
constexpr const char* kTitles[] = {"財政", "月曆", "挑戰", "進度"};

// A character whose company isn't in the tables simply has no holidays.
std::vector<int> HolidaysOf(const CharData& character) {
    const CompanyData* company = Tables().GetCompanyData(character.CompanyID);
    return company ? company->Holidays : std::vector<int>();
}

}  // namespace

void UIMultiScenePanel::OnSceneLoad() {
    Panel->On(MultiScenePanel::Turn, [this] { SwitchMultiPanelTab(); });
}

// The waiting actions are dropped and not run, so whoever started an animation isn't continued
// after a forced quit.
void UIMultiScenePanel::ForceQuit() {
    onDaySwitchAnimEnd_ = onQuestAnimEndAction_ = nullptr;
    ShowPanel(false);
}

// ---- tabs ----

UIElement& UIMultiScenePanel::Tab(MultiPanelMode mode) const { return Panel[MultiScenePanel::Tabs][static_cast<int>(mode)]; }

void UIMultiScenePanel::SwitchMultiPanelTab() {
    UISoundPlayer::Play(UISound::MultiPanelCycle);
    StartTween(Turn(Panel[MultiScenePanel::Knob], -180, 0.25f));
    // The remainder leads from the last tab back to the first: progress is 3, and (3 + 1) % 4
    // gives finance. The 4 has to match the number of modes.
    Start(static_cast<MultiPanelMode>((static_cast<int>(currentMultiPanel_) + 1) % 4));
}

void UIMultiScenePanel::Start(MultiPanelMode mode) {
    if (!Instance) return;
    Instance->ShowTab(mode);
    const CharData* character = CharacterIfAny();
    // Only these two tabs are computed on opening; the other two depend on their own update having
    // run before.
    if (mode == MultiPanelMode::Finance) UpdateFinanceTab();
    if (mode == MultiPanelMode::Progress) {
        // Without a character the tab still comes into sight, with the bars it had before.
        if (character)
            UpdateProgressTab(*character);
        else
            LogError("Multi Panel update: CharData null");
    }
    if (!Instance->IsPanelShown()) StartMultiPanel();
}

void UIMultiScenePanel::ShowTab(MultiPanelMode mode) {
    currentMultiPanel_ = mode;
    Panel[MultiScenePanel::Title].SetText(Localization::Get(kTitles[static_cast<int>(mode)]));
    for (const MultiPanelMode other : ValuesOf<MultiPanelMode>()) Tab(other).Object().SetShown(other == mode);
}

void UIMultiScenePanel::StartMultiPanel() {
    if (!Instance) return;
    Instance->ToFront();                                       // of the page that shows it
    if (!Instance->IsPanelShown()) Instance->ShowPanel(true);  // it slides in by itself
}

void UIMultiScenePanel::CloseMultiPanel() {
    if (Instance) Instance->ShowPanel(false);
}

void UIMultiScenePanel::ToggleMultiScenePanel(bool activate) {
    if (Instance) Instance->Object().SetShown(activate);
}

// The quest rows are rebuilt even while the panel is hidden, because PlayQuestMultiPanelAnim looks
// its row up in questTabDict_. The rest waits until the panel is in sight.
void UIMultiScenePanel::RefreshMultiScenePanel() {
    const CharData* character = CharacterIfAny();
    if (!Instance || !character) return;
    UpdateQuestPanel(*character);
    if (!Instance->IsPanelShown()) return;
    ForceUpdateCalender();
    // Opening the current tab once more is what recomputes finance or progress.
    Start(Instance->currentMultiPanel_);
}

// ---- money and goals ----

void UIMultiScenePanel::UpdateFinanceTab() {
    const CharData* character = CharacterIfAny();
    if (!Instance || !character) return;
    const int instalments = GameManagerEvents::GetNextMonthlyPayments();
    // The instalments are part of the expense and are also shown by themselves. With other
    // expenses of 300, instalments of 200 and a salary of 800, the tab shows 500 as expense and
    // 300 as balance.
    const int expense = GameManagerEvents::GetNextMonthExpense() + instalments;
    UIElement& tab = Instance->Tab(MultiPanelMode::Finance);
    tab[MultiScenePanel::Salary].SetText(ToText(character->SalaryToDate));
    tab[MultiScenePanel::Expense].SetText(ToText(expense));
    tab[MultiScenePanel::Balance].SetText(ToText(character->SalaryToDate - expense));
    tab[MultiScenePanel::Instalments].SetText(ToText(instalments));
}

void UIMultiScenePanel::ShowBar(Slot<Image> bar, Slot<Label> figures, int value, int max) {
    UIElement& tab = Tab(MultiPanelMode::Progress);
    // A maximum of zero gives an empty bar instead of a division by zero. A value of 6 out of 24
    // fills a quarter.
    tab[bar].SetFill(max > 0 ? static_cast<float>(value) / static_cast<float>(max) : 0);
    tab[figures].SetText(ToText(value) + "/" + ToText(max));
}

void UIMultiScenePanel::UpdateProgressTab(const CharData& charData) {
    if (!Instance) return;
    const GameData& tables = Tables();
    // Both variables are filled by one call after the other, so each pair has to be shown before
    // the next call overwrites it.
    int total = 0, done = 0;
    Instance->ShowBar(MultiScenePanel::JobRankBar, MultiScenePanel::JobRank, charData.JobRank, kHighestJobRank);
    GameSystem::GetCampaignProgressPercentage(charData, tables, total, done, -1, false);
    Instance->ShowBar(MultiScenePanel::CampaignBar, MultiScenePanel::Campaign, done, total);
    GameSystem::GetRegionGuildProgress(tables, charData.EventRecord, total, done);
    Instance->ShowBar(MultiScenePanel::GuildsBar, MultiScenePanel::Guilds, done, total);
    // Compares the number of the character's tournament entries with the number of tournaments in
    // the tables.
    Instance->ShowBar(MultiScenePanel::TournamentsBar, MultiScenePanel::Tournaments, static_cast<int>(charData.TournamentData.size()),
                      static_cast<int>(tables.TournamentDict->size()));
}

// ---- quests ----

void UIMultiScenePanel::UpdateQuestPanel(const CharData& charData) {
    if (!Instance) return;
    UIElement& tab = Instance->Tab(MultiPanelMode::Quest);
    // The map is emptied together with the list, so that no row of the old list can be found by
    // its quest any more.
    Instance->questTabDict_.clear();
    UIFunction::ClearList(tab[MultiScenePanel::List]);
    // The rank only chooses the text for an empty list. Quests that are already running are listed
    // at whatever rank.
    const bool isOpen = charData.JobRank >= GameValues::GetQuestUnlock_JobRank;
    Label& empty = tab[MultiScenePanel::Empty];
    empty.Object().SetShown(charData.OngoingQuest.empty());
    empty.SetText(isOpen
                      ? Localization::Get("MultiPanel_NoQuest")
                      : GameText::InsertValues(Localization::Get("MultiPanel_QuestsLocked"), {ToText(GameValues::GetQuestUnlock_JobRank)}));
    for (const QuestRecord& record : charData.OngoingQuest) Instance->AddQuest(record, charData);
}

// Builds one row of the quest list. A quest that the tables don't know still gets its row, but
// without name, figures and bar, and a tap on it says that the data is incomplete.
void UIMultiScenePanel::AddQuest(const QuestRecord& record, const CharData& charData) {
    const QuestData* quest = Tables().GetQuestData(record.QuestID);
    const Ref<Template> layout = TheEngine().Layouts.Load("Common/QuestEntry");
    UIElement& entry = *layout->Build(Tab(MultiPanelMode::Quest)[MultiScenePanel::List]).Get<UIElement>();
    entry.EntryID = record.QuestID;
    if (quest) {
        const auto [value, max] = UIFunction::GetQuestProgressValues(*quest, record, charData);
        // A quest taken on day 10 with a limit of 7 days has 7 + 10 - 15 = 2 days left on day 15.
        const int daysLeft = quest->QuestTimeLimit + record.DayAcquired - charData.DayElapsed;
        entry[QuestEntry::Name].SetText(quest->QuestName);
        entry[QuestEntry::Count].SetText(ToText(value) + "/" + ToText(max));
        entry[QuestEntry::TimeLeft].SetText(Localization::Format("{0}天", {ToText(daysLeft)}));
        entry[QuestEntry::Bar].SetFill(max > 0 ? static_cast<float>(value) / static_cast<float>(max) : 0);
    }
    // The quest is looked up by the row's id at the time of the tap, so the row doesn't hold on to
    // the record it was built from.
    entry.On(QuestEntry::Open, [](UIElement& hit) {
        const QuestData* data = Tables().GetQuestData(hit.EntryID);
        Popup::PopupMessage(data ? data->QuestName : "",
                            data ? data->Description : Localization::Get("資料不完整。請重新登入或留意公告。"));
    });
    // A second record of the same quest keeps its row in the list, but the map stays with the
    // first one, and that is the row an animation will use.
    if (questTabDict_.contains(record.QuestID)) return LogError("Duplicate ongoing Quest " + ToText(record.QuestID));
    questTabDict_[record.QuestID] = entry;
}

void UIMultiScenePanel::PlayQuestMultiPanelAnim(int questID, bool isQuestFail, Done onAnimEnd) {
    if (!Instance) return Run(std::move(onAnimEnd));
    // Stored before anything is played, since the end of the sequence takes the action from this
    // field.
    Instance->onQuestAnimEndAction_ = std::move(onAnimEnd);
    StartQuestTab();
    auto& tabs = Instance->questTabDict_;
    const auto found = tabs.find(questID);
    const Ref<UIElement> tab = found == tabs.end() ? nullptr : found->second;
    // The row was copied out of the map first, because erasing makes the iterator invalid. The row
    // itself stays in the list, faded out, until UpdateQuestPanel builds the list anew.
    tabs.erase(questID);
    // A quest without a row has nothing to animate, but its action must still run.
    if (!tab) return RunOnce(Instance->onQuestAnimEndAction_);
    Instance->PlayQuestTabAnim(*tab, isQuestFail);
}

void UIMultiScenePanel::PlayQuestTabAnim(UIElement& tab, bool isQuestFail) {
    constexpr Color white{1, 1, 1, 1}, red{1, 0.45f, 0.38f, 1}, green{0.5f, 1, 0.62f, 1};
    const Color blink = isQuestFail ? red : green;
    Sequence& sequence = StartSequence();
    // Over 0.8 seconds the paper takes on the colour at 0.2, is white again at 0.4, and keeps the
    // colour from 0.6 to the end.
    sequence.Append(ColorAlong(tab[QuestEntry::Paper], {{{0, white}, {0.25f, blink}, {0.5f, white}, {0.75f, blink}, {1, blink}}}, 0.8f));
    if (!isQuestFail) {
        Image& mark = tab[QuestEntry::Done];
        // Transparent and three times its size before it is shown, so that it doesn't appear
        // finished for a moment. It then settles while the paper blinks.
        mark.SetAlpha(0);
        mark.Object().SetScale(3);
        mark.Object().SetShown(true);
        sequence.Join(FadeTo(mark, 1, 0.5f)).Join(ScaleTo(mark.Object(), 1, 0.5f));
    }
    sequence.Append(FadeTo(tab[QuestEntry::Fade], 0, 0.5f)).OnComplete([this] { RunOnce(onQuestAnimEndAction_); });
}

// ---- the month ----

void UIMultiScenePanel::UpdateCalender(int elapsedDay, DateTime currentDate, const std::vector<int>& holidays) {
    if (!Instance) return;
    UIElement& tab = Instance->Tab(MultiPanelMode::Calender);
    // Remembers the cell that was today until now. If today ends up in another cell, the stamp is
    // hidden at the end, because it would lie on the wrong day.
    const Ref<SceneObject> stamped = std::exchange(Instance->currentDay_, nullptr);
    const int today = currentDate.Day(), days = DaysInMonth(currentDate.Year(), currentDate.Month());
    // The weekday of the first gives the number of blank cells before it. With a lead of 3, cell 3
    // is day 1, and cell 0 would be day -2, which isn't drawn.
    const int lead = DateTime::FromCivil(currentDate.Year(), currentDate.Month(), 1).Weekday();
    for (int cell = 0; cell < kDayCells; ++cell) {
        const int day = cell - lead + 1;
        Image& image = tab[MultiScenePanel::Day + cell];
        const bool isDay = day > 0 && day <= days;
        image.SetDrawn(isDay);
        tab[MultiScenePanel::Date + cell].SetText(isDay ? ToText(day) : "");
        if (!isDay) continue;
        GeneralSprite sprite = GeneralSprite::Icon_DayPast;
        if (day == today) sprite = GeneralSprite::Icon_DayCurrent;
        if (day > today) {
            // Turns a day of the month into a day of the game: if today is the 17th and 100 days
            // have elapsed, the 20th is day 103. Only days to come are told apart as working days
            // and days off.
            const bool works = GameSystem::IsWorkingDay(Tables(), elapsedDay + day - today, holidays);
            sprite = works ? GeneralSprite::Icon_DayFuture : GeneralSprite::Icon_DayOff;
        }
        image.SetSprite(SpriteMaster::GetGeneralSprite(sprite));
        // DaySwitchAnimation puts the stamp on this cell.
        if (day == today) Instance->currentDay_ = image.Object();
    }
    // As for another character.
    if (Instance->currentDay_ != stamped) tab[MultiScenePanel::Today].Object().SetShown(false);
}

void UIMultiScenePanel::ForceUpdateCalender() {
    if (const CharData* character = CharacterIfAny())
        UpdateCalender(character->DayElapsed, GameSystem::FindGameDate(character->DayElapsed), HolidaysOf(*character));
}

void UIMultiScenePanel::DaySwitchAnimation(int elapsedDay, DateTime currentDate, const std::vector<int>& holidays, Done nextAction) {
    if (!Instance) return Run(std::move(nextAction));
    UIMultiScenePanel& panel = *Instance;
    panel.onDaySwitchAnimEnd_ = std::move(nextAction);
    // Has to come before the stamping, since it finds today's cell, and opening the tab doesn't
    // draw the month.
    UpdateCalender(elapsedDay, currentDate, holidays);
    StartCalenderTab();
    if (!panel.currentDay_) return RunOnce(panel.onDaySwitchAnimEnd_);
    Image& stamp = panel.Tab(MultiPanelMode::Calender)[MultiScenePanel::Today];
    SceneObject& object = stamp.Object();
    object.SetShown(true);
    // Taken in world coordinates, so it doesn't matter which parents the stamp and the cell have.
    object.SetWorldPosition(panel.currentDay_->WorldPosition());
    object.SetScale(5);
    stamp.SetAlpha(0);
    // The stamp lands after 0.47 seconds, with the sound at that moment and the shake after it.
    // The action follows at about 0.92 seconds.
    panel.StartSequence()
        .AppendPause(0.25f)
        .Append(ScaleTo(object, 1, 0.22f).Ease(Easing::SineIn))
        .Join(FadeTo(stamp, 1, 0.12f))
        .AppendCall([] { UISoundPlayer::Play(UISound::ActionChoice); })
        .Append(Shake(panel.Panel[MultiScenePanel::Side], 9, 0.25f))
        .AppendPause(0.2f)
        .OnComplete([&panel] { RunOnce(panel.onDaySwitchAnimEnd_); });
}

}  // namespace sorvane
