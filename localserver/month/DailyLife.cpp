#include "localserver/month/DailyLife.h"

#include <algorithm>
#include <numeric>

#include "model/GameData.h"
#include "model/HomeItemData.h"
#include "model/RegionData.h"
#include "model/TournamentData.h"

namespace sorvane {

namespace {

GameAction Make(const CharDataRaw& c, GameActionType type, ActionType actionType, MidTurnActionType midTurn, int value1, int value2,
                int value3) {
    GameAction action;
    action.Type = type;
    action.GameDayPhase = c.CurrentGameDayPhase;
    action.ActionType = actionType;
    action.MidTurnActionType = midTurn;
    action.ElapseDay = c.DayElapsed;
    action.Value1 = value1;
    action.Value2 = value2;
    action.Value3 = value3;
    return action;
}

// The actions that answer the event of a phase.
ActionType AnswerIn(const CharDataRaw& c) {
    switch (c.CurrentGameDayPhase) {
        case GameDayPhase::DayEventHome: return ActionType::DayEventHome;
        case GameDayPhase::DayEventOffice: return ActionType::DayEventOffice;
        case GameDayPhase::OfficeEvent: return ActionType::OfficeEvent;
        case GameDayPhase::AdventureEvent:
            return c.OngoingEvent == GameEventType::GuildChallenge ? ActionType::GuildChallengeEvent : ActionType::ExplorationEvent;
        case GameDayPhase::RomanceEvent: return ActionType::RomanceEvent;
        case GameDayPhase::FixedEventHome: return ActionType::FixedEventHome;
        case GameDayPhase::FixedEventOffice: return ActionType::FixedEventOffice;
        default: return ActionType::None;
    }
}

}  // namespace

GameAction DailyLife::Main(const CharDataRaw& c, ActionType type, int value1, int value2, int value3) {
    return Make(c, GameActionType::GameTurnActon, type, MidTurnActionType::None, value1, value2, value3);
}

GameAction DailyLife::MidTurn(const CharDataRaw& c, MidTurnActionType type, int value1, int value2, ActionType actionType) {
    return Make(c, GameActionType::MidTurnActions, actionType, type, value1, value2, 0);
}

int DailyLife::BillOf(const CharDataRaw& c) {
    return std::accumulate(c.Expenses.begin(), c.Expenses.end(), 0, [](int sum, const ValuePair& e) { return sum + e.Value; });
}

bool DailyLife::IsInEvent(const CharDataRaw& c) { return AnswerIn(c) != ActionType::None; }

GameAction DailyLife::Next(const CharDataRaw& c) {
    if (const ActionType answer = AnswerIn(c); answer != ActionType::None) return Answer(c, answer);
    const int bill = BillOf(c);
    if (PaysBills && bill > 0 && c.Cash >= bill) return MidTurn(c, MidTurnActionType::PayBill, 0);
    return c.CurrentGameDayPhase == GameDayPhase::HomeStart ? AtHome(c) : AtOffice(c);
}

GameAction DailyLife::Answer(const CharDataRaw& c, ActionType type) {
    std::vector<int> options = c.OngoingEventOptions;
    std::ranges::sort(options);  // some events shuffle them
    return Main(c, type, c.OngoingEventID, OneOf(options), c.OngoingEventValue1);
}

GameAction DailyLife::Rest(const CharDataRaw& c, ActionType type) { return Main(c, type, OneOf(c.ActionSelection.at(type))); }

GameAction DailyLife::AtOffice(const CharDataRaw& c) {
    const int draw = chance_.Next(0, 100);
    if (draw < 8 && !c.QuestSelection.empty() && c.OngoingQuests.size() < 2 && c.Exp > 500)
        return Main(c, ActionType::GetQuest, OneOf(c.QuestSelection));
    if (draw < 10 && !c.JobChangeSelections.empty() && c.JobRank >= 3 && c.JobChangeCoolDown == 0) {
        const ValuePair& offer = OneOf(c.JobChangeSelections);
        return Main(c, ActionType::JobChange, offer.SubjectID, offer.Value);
    }
    constexpr int tired = 30;
    if (c.MoodIndex < tired || c.SpiritIndex < tired)
        return Rest(c, OneOf(std::vector{ActionType::Slackoff, ActionType::Socialize, ActionType::Mediation}));
    return Main(c, ActionType::WorkHard, OneOf(c.ActionSelection.at(ActionType::WorkHard)));
}

GameAction DailyLife::AtHome(const CharDataRaw& c) {
    constexpr int firstTournament = 1, enoughCash = 1000;
    const TournamentData* tournament = data_.GetTournament(firstTournament);
    if (tournament && !c.TournamentData.contains(firstTournament) && c.Cash > enoughCash)
        return MidTurn(c, MidTurnActionType::InitTournamentBattle, firstTournament);
    switch (chance_.Next(0, 6)) {
        case 0:
            if (!c.BookSelections.empty() && c.Cash > 3000) return Main(c, ActionType::BookPurchase, OneOf(c.BookSelections));
            break;
        case 1:
            if (c.Exp > 1500) return Train(c);
            break;
        case 2: return Visit(c, c.RegionGuildEvent, ActionType::GuildChallengeEvent);
        case 3: return Visit(c, c.RomanceEvents, ActionType::RomanceEvent);
        case 4:
        case 5: return Visit(c, c.RegionExplorationEvents, ActionType::ExplorationEvent);
        default: break;
    }
    return Rest(c, ActionType::Leisure);
}

GameAction DailyLife::Train(const CharDataRaw& c) {
    switch (chance_.Next(0, 4)) {
        case 0: return Main(c, ActionType::FoundationSkillUp, OneOf(c.FoundationTechs).first);
        case 1: return Main(c, ActionType::InnerStrengthSkillUp, OneOf(c.InnerStrengths).first);
        case 2: {
            const auto& [id, level] = OneOf(c.HomeItems);
            const HomeItemData* item = data_.GetHomeItemByID(id);
            if (level < std::ssize(item->LevelData) && c.Cash > std::max(20000, item->LevelData[level].ItemCost + 5000))
                return Main(c, ActionType::HomeImprovement, id, level);
            [[fallthrough]];
        }
        default: return Main(c, ActionType::SpecialStrikeSkillUp, OneOf(c.SpecialStrikes).first);
    }
}

GameAction DailyLife::Visit(const CharDataRaw& c, const OrderedMap<int, int>& events, ActionType type) {
    std::vector<std::pair<int, int>> open;
    for (const auto& [place, event] : events) {
        const RegionData* region = type == ActionType::RomanceEvent ? nullptr : data_.GetRegionData(place);
        if (event > 0 && (!region || region->VeterancyRequirement <= c.Veterancy)) open.emplace_back(place, event);
    }
    if (open.empty()) return Rest(c, ActionType::Leisure);
    const auto& [place, event] = OneOf(open);
    return MidTurn(c, MidTurnActionType::InitEvent, event, place, type);
}

}  // namespace sorvane
