#include "screens/daily/UITournament.h"

#include <map>
#include <vector>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManager.h"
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

namespace {

using Status = UITournament::TournamentStatus;
constexpr int kMaxStars = 5;

Status StatusOf(const TournamentData& tournament) {
    if (!GameSystem::HasTournamentBegin(Character(), tournament)) return Status::Locked;
    if (Character().TournamentData.contains(tournament.TournamentID)) return Status::Completed;
    return GameSystem::HasTournamentExpired(Character(), tournament) ? Status::Expired : Status::Ongoing;
}

// When a tournament opens or closes: a day, or a measure of the character.
std::string Limit(const TournamentData& tournament, int value) {
    if (tournament.PrerequisiteType == TournamentPrerequisiteType::DayElapsed) return GameText::DayElaseToYYMMDD(value);
    return GameText::TournamentPrereqType(tournament.PrerequisiteType) + ">" + ToText(value);
}

std::string Deadline(const TournamentData& tournament, Status status) {
    switch (status) {
        case Status::Locked:
            return "<color=brown>" + Localization::Get("Unlock") + Limit(tournament, tournament.PrerequisiteValue) + "</color>";
        case Status::Ongoing:
            if (tournament.DQValue == -1) return Localization::Get("沒有限期");
            return Localization::Get("結束：") + Limit(tournament, tournament.DQValue);
        default: return Localization::Get("已結束");
    }
}

}  // namespace

void UITournament::OnSceneLoad() {
    Layer = UILayer::GameAction;
    const UIElement::Action help = [](UIElement&) { SlideShow::StartSlideShowByID(HelpPage::Tournament); };
    Panel->SetOnClickAction({
        [this](UIElement&) {
            UISoundPlayer::Play(UISound::PanelFullExit);
            LayerControl->ClosePage(this);
        },
        help,
    });
    OpponentsInspector().SetOnClickAction({[this](UIElement&) { LayerControl->ClosePage(this); }, help});
    Panel->SubLists[1][0].SetOnClickAction({[this](UIElement&) { SelectTab(0); }, [this](UIElement&) { SelectTab(1); }});
}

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

void UITournament::SelectTab(int tab) {
    UIFunction::OnTabSelect(Panel->SubLists[1][0], tab);
    LoadTournamentList(tab == 0);
}

// ---- the list ----

void UITournament::LoadTournamentList(bool ViewCurrent) {
    const auto& tournaments = *Tables().TournamentDict;
    const int total = static_cast<int>(tournaments.size()), won = static_cast<int>(Character().TournamentData.size());
    Panel->Sliders[0].SetRange(0, static_cast<float>(total));
    Panel->Sliders[0].SetValue(static_cast<float>(won));
    Panel->Labels[1].SetText(ToText(won) + "/" + ToText(total));

    std::map<Status, std::vector<const TournamentData*>> byStatus;
    for (const auto& [id, tournament] : tournaments) byStatus[StatusOf(*tournament)].push_back(tournament);
    const auto count = [&](Status status) { return ToText(static_cast<int>(byStatus[status].size())); };
    LogInfo("Tournaments Ongoing: " + count(Status::Ongoing) + " Completed: " + count(Status::Completed) +
            " Locked: " + count(Status::Locked) + " Expired: " + count(Status::Expired));

    currentExpandedTab_ = nullptr;
    SceneObject& list = Panel->GameObjects[0];
    SceneObject* const dividers[] = {&Panel->GameObjects[1], &Panel->GameObjects[2]};
    UIFunction::ClearList(list, dividers);
    const Status above = ViewCurrent ? Status::Ongoing : Status::Completed, below = ViewCurrent ? Status::Locked : Status::Expired;
    for (const TournamentData* tournament : byStatus[above]) AddTournament(*tournament, above);
    for (SceneObject* divider : dividers) {
        divider->SetParent(list);
        divider->SetShown(divider == dividers[ViewCurrent] && !byStatus[below].empty());
    }
    for (const TournamentData* tournament : byStatus[below]) AddTournament(*tournament, below);
    Panel->GameObjects[3].SetShown(byStatus[above].empty() && byStatus[below].empty());
}

void UITournament::AddTournament(const TournamentData& tournament, TournamentStatus status) {
    UIElement& tab = *TheEngine().Layouts.Load("Daily/TournamentTab")->Build(Panel->GameObjects[0]).Get<UIElement>();
    tab.EntryID = tournament.TournamentID;
    const std::string texts[] = {tournament.TournamentName,
                                 GameText::GetRewardDescription(tournament.TournamentPrizeItems),
                                 ToText(tournament.TournamentPrizeMoney),
                                 Deadline(tournament, status),
                                 tournament.Description,
                                 ToText(tournament.EntryFee)};
    for (int i = 0; i < std::ssize(texts); ++i) tab.Labels[i].SetText(texts[i]);
    tab.Images[0].SetSprite(SpriteMaster::GetTournamentIcon(tournament.TournamentID));
    UIFunction::SetStarPanel(tab.SubLists[0][0], tournament.StarGrade, kMaxStars);

    const bool isNew = status == Status::Ongoing && !GameManager::Instance->HasTournamentBeenInspected(tournament.TournamentID);
    const bool shown[] = {true, status != Status::Locked, status == Status::Ongoing, status == Status::Completed, status == Status::Locked,
                          isNew};
    for (int i = 0; i < std::ssize(shown); ++i) tab.GameObjects[i].SetShown(shown[i]);
    if (status == Status::Locked) return tab.SetOnClickAction([](UIElement&) { UISoundPlayer::Play(UISound::GeneralFailure); });
    tab.SetOnClickAction({
        [this](UIElement& entry) { OnTournamentHit(entry); },
        [this](UIElement& entry) {
            UISoundPlayer::Play(UISound::PanelMidStart);
            StartOpponentPanel(entry.EntryID);
        },
        [this, &tournament](UIElement&) { EnterTournament(tournament); },
    });
}

void UITournament::OnTournamentHit(UIElement& tab) {
    GameManager::Instance->MarkInspectedTournament(tab.EntryID);
    tab.GameObjects[5].SetShown(false);
    UIFunction::OnExpandibleTabHit(tab, currentExpandedTab_, "TabExpand220_500", "TabMinimize500_220");
}

void UITournament::EnterTournament(const TournamentData& tournament) {
    if (!GameManager::HasEnoughCashForAction(tournament.EntryFee)) return;
    UISoundPlayer::Play(UISound::CashPayment);
    UINotification::AddNoficationRequest(Localization::Get("TournamentAction"));
    LayerControl->ClosePage(this);
    GameManager::Instance->StartTournamentBattle(tournament.TournamentID);
}

// ---- the opponents ----

void UITournament::StartOpponentPanel(int TournamentID) {
    SceneObject& list = OpponentsInspector().GameObjects[0];
    UIFunction::ClearList(list);
    const Ref<Template> row = TheEngine().Layouts.Load("Daily/OpponentTab");
    const bool isWon = Character().TournamentData.contains(TournamentID);
    int number = 0;
    for (const int id : Tables().GetTournament(TournamentID)->OpponentIDList) {
        ++number;
        if (const CombatCharData* opponent = Tables().GetNPCCombatant(id))
            UIFunction::SetupTouramentOpponentCharTab(*row->Build(list).Get<UIElement>(), *opponent, number, isWon);
    }
    OpponentsInspector().Object().SetShown(true);
}

}  // namespace sorvane
