/*
 * Shows the tournaments in two tabs, current and past, with a second panel for the opponents of
 * one of them. Each tab change sorts the whole table by status, worked out afresh from the
 * character, and rebuilds the list as an upper group, a divider and a lower group. A row can
 * expand, show its opponents or enter the tournament; entering checks the fee, closes the page and
 * hands over to the battle manager. The opponents panel lies within the same page, so
 * CanBeClosePage decides which of the two closes.
 */
#include "screens/daily/UITournament.h"

#include <map>
#include <vector>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerBattle.h"
#include "game/GameManagerChoices.h"
#include "game/GameManagerRecords.h"
#include "layouts/Daily/Tournament.h"
#include "layouts/Daily/TournamentTab.h"
#include "model/CharData.h"
#include "model/CombatCharData.h"
#include "model/GameData.h"
#include "model/TournamentData.h"
#include "server/client/ClientData.h"
#include "simulation/BattleRewards.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionCharacters.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Daily::Tournament, layouts::Daily::TournamentTab;

namespace {

using Status = UITournament::TournamentStatus;
constexpr int kMaxStars = 5;

// The order of the tests matters. A tournament that has not begun is Locked whatever else holds,
// and a recorded one is Completed before expiry is looked at, so it does not turn Expired once its
// time has passed.
Status StatusOf(const TournamentData& tournament) {
    if (!GameSystem::HasTournamentBegin(Character(), tournament)) return Status::Locked;
    if (Character().TournamentData.contains(tournament.TournamentID)) return Status::Completed;
    return GameSystem::HasTournamentExpired(Character(), tournament) ? Status::Expired : Status::Ongoing;
}

// When a tournament opens or closes: a day, or a measure of the character.
std::string Limit(const TournamentData& tournament, int value) {
    if (tournament.PrerequisiteType == TournamentPrerequisiteType::DayElapsed) return GameText::DayElaseToYYMMDD(value);
    return GameText::Apart(GameText::TournamentPrereqType(tournament.PrerequisiteType)) + ToText(value);
}

// Locked rows show when they open, ongoing ones when they close, and the rest simply that they are
// over. For an ongoing one, a DQValue of -1 means no limit, so it must be caught before it is
// formatted as a date or a value.
std::string Deadline(const TournamentData& tournament, Status status) {
    switch (status) {
        case Status::Locked:
            return "<color=brown>" + Localization::Get("Unlock") + Limit(tournament, tournament.PrerequisiteValue) + "</color>";
        case Status::Ongoing:
            if (tournament.DQValue == -1) return Localization::Get("沒有限期");
            if (tournament.PrerequisiteType == TournamentPrerequisiteType::DayElapsed)
                return Localization::Get("結束：") + Limit(tournament, tournament.DQValue);
            // For a measure of the character the limit is a ceiling and not a date, hence the
            // separate "at most" wording.
            return Localization::Format("Tournament_AtMost", {Limit(tournament, tournament.DQValue)});
        default: return Localization::Get("已結束");
    }
}

}  // namespace

UIElement& UITournament::OpponentsInspector() const { return Panel[Tournament::Opponents]; }

void UITournament::OnSceneLoad() {
    Layer = UILayer::GameAction;
    const Done help = [] { SlideShow::StartSlideShowByID(HelpPage::Tournament); };
    Panel->On(Tournament::Back, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        LayerControl->ClosePage(this);
    });
    Panel->On(Tournament::Help, help);
    // Asks to close the whole page, just as the main Back does. It relies on CanBeClosePage, which
    // hides the opponents and answers false, so the list stays open.
    OpponentsInspector().On(Tournament::Back, [this] { LayerControl->ClosePage(this); });
    OpponentsInspector().On(Tournament::Help, help);
    Panel[Tournament::Tabs].On(Tournament::ShowCurrent, [this] { SelectTab(0); });
    Panel[Tournament::Tabs].On(Tournament::ShowPast, [this] { SelectTab(1); });
}

// Hides the opponents left over from an earlier visit and starts on the current tab, which also
// builds the list from the present state.
void UITournament::Open() {
    OpponentsInspector().Object().SetShown(false);
    ShowPanel(true);
    SelectTab(0);
}

// The opponents alone close first.
bool UITournament::CanBeClosePage() {
    if (!OpponentsInspector().Object().Shown()) return true;
    UISoundPlayer::Play(UISound::PanelMidExit);
    OpponentsInspector().Object().SetShown(false);
    return false;
}

// Tab 0 holds the current tournaments and tab 1 the past ones; the list is rebuilt on each choice,
// even of the tab already open.
void UITournament::SelectTab(int tab) {
    UIFunction::OnTabSelect(Panel[Tournament::Tabs], tab);
    LoadTournamentList(tab == 0);
}

// ---- the list ----

void UITournament::LoadTournamentList(bool viewCurrent) {
    const auto& tournaments = *Tables().TournamentDict;
    // The bar counts the character's tournament records against the whole table, whichever tab is
    // open: 3 records out of 12 read 3/12.
    const int total = static_cast<int>(tournaments.size()), won = static_cast<int>(Character().TournamentData.size());
    Panel[Tournament::Bar].SetRange(0, static_cast<float>(total));
    Panel[Tournament::Bar].SetValue(static_cast<float>(won));
    Panel[Tournament::Count].SetText(ToText(won) + "/" + ToText(total));

    std::map<Status, std::vector<const TournamentData*>> byStatus;
    // Within a status, the tournaments keep the order in which the table yields them. Looking up a
    // status that nobody has adds an empty group, so the lookups below need no check.
    for (const auto& [id, tournament] : tournaments) byStatus[StatusOf(*tournament)].push_back(tournament);
    const auto count = [&](Status status) { return ToText(static_cast<int>(byStatus[status].size())); };
    LogInfo("Tournaments Ongoing: " + count(Status::Ongoing) + " Completed: " + count(Status::Completed) +
            " Locked: " + count(Status::Locked) + " Expired: " + count(Status::Expired));

    // Forgets the expanded row before ClearList removes the rows, so the next click does not try
    // to fold one that is gone.
    currentExpandedTab_ = nullptr;
    SceneObject& list = Panel[Tournament::List];
    SceneObject* const dividers[] = {&Panel[Tournament::MissedDivider], &Panel[Tournament::LockedDivider]};
    UIFunction::ClearList(list, dividers);
    // The current tab puts Ongoing above Locked, the past tab Completed above Expired.
    const Status above = viewCurrent ? Status::Ongoing : Status::Completed, below = viewCurrent ? Status::Locked : Status::Expired;
    for (const TournamentData* tournament : byStatus[above]) AddTournament(*tournament, above);
    for (SceneObject* divider : dividers) {
        // Attached again after the upper rows and before the lower ones, which puts the divider
        // between the two groups.
        divider->SetParent(list);
        // The bool serves as an index: false picks the missed divider, true the locked one. The
        // chosen divider also stays hidden when no rows follow it.
        divider->SetShown(divider == dividers[viewCurrent] && !byStatus[below].empty());
    }
    for (const TournamentData* tournament : byStatus[below]) AddTournament(*tournament, below);
    Panel[Tournament::Empty].SetShown(byStatus[above].empty() && byStatus[below].empty());
}

void UITournament::AddTournament(const TournamentData& tournament, TournamentStatus status) {
    UIElement& tab = *TheEngine().Layouts.Load("Daily/TournamentTab")->Build(Panel[Tournament::List]).Get<UIElement>();
    tab.EntryID = tournament.TournamentID;
    tab[TournamentTab::Name].SetText(tournament.TournamentName);
    tab[TournamentTab::Prize].SetText(GameText::GetRewardDescription(tournament.TournamentPrizeItems));
    tab[TournamentTab::PrizeMoney].SetText(GameText::ValuePlus(tournament.TournamentPrizeMoney));
    tab[TournamentTab::Deadline].SetText(Deadline(tournament, status));
    tab[TournamentTab::Description].SetText(tournament.Description);
    tab[TournamentTab::Fee].SetText(ToText(tournament.EntryFee));
    tab[TournamentTab::Icon].SetSprite(SpriteMaster::GetTournamentIcon(tournament.TournamentID));
    UIFunction::SetStarPanel(tab[TournamentTab::Stars], tournament.StarGrade, kMaxStars);

    tab[TournamentTab::Details].SetShown(status != Status::Locked);
    tab[TournamentTab::EnterButton].SetShown(status == Status::Ongoing);
    tab[TournamentTab::Won].SetShown(status == Status::Completed);
    tab[TournamentTab::Lock].SetShown(status == Status::Locked);
    // Only an ongoing tournament can be marked new; the mark goes once the row is opened, through
    // OnTournamentHit.
    tab[TournamentTab::New].SetShown(status == Status::Ongoing &&
                                     !GameManagerRecords::Instance->HasTournamentBeenInspected(tournament.TournamentID));
    // A locked row gets only the failure sound. Returning here keeps it from expanding and from
    // being marked as inspected.
    if (status == Status::Locked) return tab.On(TournamentTab::Open, [] { UISoundPlayer::Play(UISound::GeneralFailure); });
    tab.On(TournamentTab::Open, [this, &tab] { OnTournamentHit(tab); });
    tab.On(TournamentTab::ShowOpponents, [this, id = tournament.TournamentID] {
        UISoundPlayer::Play(UISound::PanelMidStart);
        StartOpponentPanel(id);
    });
    // Captures the tournament by reference, which works because it belongs to the tables and not
    // to the list being built.
    tab.On(TournamentTab::Enter, [this, &tournament] { EnterTournament(tournament); });
}

// Records the visit on each click, so folding the row again does no harm. currentExpandedTab_ is
// handed over so that the helper knows which row is open.
void UITournament::OnTournamentHit(UIElement& tab) {
    GameManagerRecords::Instance->MarkInspectedTournament(tab.EntryID);
    tab[TournamentTab::New].SetShown(false);
    UIFunction::OnExpandibleTabHit(tab, currentExpandedTab_, "TabExpand220_500", "TabMinimize500_220");
}

// Nothing happens without enough cash for the fee. Otherwise the page closes before the battle
// starts, so that it does not stay open over it.
void UITournament::EnterTournament(const TournamentData& tournament) {
    if (!GameManagerChoices::HasEnoughCashForAction(tournament.EntryFee)) return;
    UISoundPlayer::Play(UISound::CashPayment);
    UINotification::AddNoficationRequest(Localization::Get("TournamentAction"));
    LayerControl->ClosePage(this);
    GameManagerBattle::Instance->StartTournamentBattle(tournament.TournamentID);
}

// ---- the opponents ----

void UITournament::StartOpponentPanel(int tournamentID) {
    SceneObject& list = OpponentsInspector()[Tournament::List];
    UIFunction::ClearList(list);
    const Ref<Template> row = TheEngine().Layouts.Load("Daily/OpponentTab");
    const bool isWon = Character().TournamentData.contains(tournamentID);
    int number = 0;
    for (const int id : Tables().GetTournament(tournamentID)->OpponentIDList) {
        // Counts before the lookup, so a number stands for the place in the line-up. If the second
        // of three IDs is unknown, the rows shown are numbered 1 and 3.
        ++number;
        if (const CombatCharData* opponent = Tables().GetNPCCombatant(id))
            UIFunction::SetupTouramentOpponentCharTab(*row->Build(list).Get<UIElement>(), *opponent, number, isWon);
    }
    // Shown only after the rows are in place. From here on, CanBeClosePage closes this panel
    // first.
    OpponentsInspector().Object().SetShown(true);
}

}  // namespace sorvane
