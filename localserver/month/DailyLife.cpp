#include "localserver/month/DailyLife.h"

#include <algorithm>
#include <numeric>
#include <stdexcept>

#include "battle/BattleModule.h"
#include "foundation/NumberText.h"
#include "model/BookData.h"
#include "model/CharacterSave.h"
#include "model/CombatStats.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/GeneralActionData.h"
#include "model/QuestData.h"
#include "model/SpecialStrikeData.h"
#include "model/TournamentData.h"
#include "model/WorkHardAction.h"
#include "server/records/CharacterRecords.h"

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
// The choice that ends a day, or answers an event.
GameAction Main(const CharDataRaw& c, ActionType type, int value1, int value2 = -1, int value3 = -1) {
    return Make(c, GameActionType::GameTurnActon, type, MidTurnActionType::None, value1, value2, value3);
}
GameAction MidTurn(const CharDataRaw& c, MidTurnActionType type, int value1, int value2 = 0, ActionType actionType = {}) {
    return Make(c, GameActionType::MidTurnActions, actionType, type, value1, value2, 0);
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

DailyLife::Choice DailyLife::Next(const CharDataRaw& c) {
    if (const ActionType answer = AnswerIn(c); answer != ActionType::None) return Answer(c, answer);
    const int bill = std::accumulate(c.Expenses.begin(), c.Expenses.end(), 0, [](int sum, const ValuePair& e) { return sum + e.Value; });
    if (bill > 0 && c.Cash >= bill) return {MidTurn(c, MidTurnActionType::PayBill, 0), "paid the bills, $" + ToText(bill)};
    return c.CurrentGameDayPhase == GameDayPhase::HomeStart ? AtHome(c) : AtOffice(c);
}

DailyLife::Choice DailyLife::Answer(const CharDataRaw& c, ActionType type) {
    std::vector<int> options = c.OngoingEventOptions;
    std::ranges::sort(options);  // some events shuffle them
    const GameEventData* event = data_->GetEventData(c.OngoingEventID);
    return {Main(c, type, c.OngoingEventID, OneOf(options), c.OngoingEventValue1), event ? "「" + event->EventName + "」" : ""};
}

DailyLife::Choice DailyLife::Rest(const CharDataRaw& c, ActionType type) {
    const int id = OneOf(c.ActionSelection.at(type));
    return {Main(c, type, id), data_->GetGeneralActionByTypeID(type, id)->ActionName};
}

DailyLife::Choice DailyLife::AtOffice(const CharDataRaw& c) {
    const int draw = chance_.Next(0, 100);
    if (draw < 8 && !c.QuestSelection.empty() && c.OngoingQuests.size() < 2 && c.Exp > 500) {
        const int id = OneOf(c.QuestSelection);
        return {Main(c, ActionType::GetQuest, id), "took on 「" + data_->GetQuestData(id)->QuestName + "」"};
    }
    constexpr int tired = 30;
    if (c.MoodIndex < tired || c.SpiritIndex < tired)
        return Rest(c, OneOf(std::vector{ActionType::Slackoff, ActionType::Socialize, ActionType::Mediation}));
    const int id = OneOf(c.ActionSelection.at(ActionType::WorkHard));
    return {Main(c, ActionType::WorkHard, id), data_->GetWorkHardAction(id)->ActionName};
}

DailyLife::Choice DailyLife::AtHome(const CharDataRaw& c) {
    constexpr int firstTournament = 1, enoughCash = 1000;
    const TournamentData* tournament = data_->GetTournament(firstTournament);
    if (tournament && !c.TournamentData.contains(firstTournament) && c.Cash > enoughCash)
        return {MidTurn(c, MidTurnActionType::InitTournamentBattle, firstTournament), "entered the " + tournament->TournamentName};
    switch (chance_.Next(0, 6)) {
        case 0:
            if (!c.BookSelections.empty() && c.Cash > 3000) {
                const int id = OneOf(c.BookSelections);
                return {Main(c, ActionType::BookPurchase, id), "read " + data_->GetBookData(id)->BookName};
            }
            break;
        case 1:
            if (c.Exp > 1500) {
                const int id = c.SpecialStrikes.data()[chance_.Next(0, static_cast<int>(c.SpecialStrikes.size()))].first;
                return {Main(c, ActionType::SpecialStrikeSkillUp, id), "practised " + data_->GetSpecialStrike(id, true)->SpecialStrikeName};
            }
            break;
        case 2: return Visit(c, c.RegionGuildEvent, ActionType::GuildChallengeEvent);
        case 3: return Visit(c, c.RomanceEvents, ActionType::RomanceEvent);
        case 4:
        case 5: return Visit(c, c.RegionExplorationEvents, ActionType::ExplorationEvent);
        default: break;
    }
    return Rest(c, ActionType::Leisure);
}

DailyLife::Choice DailyLife::Visit(const CharDataRaw& c, const OrderedMap<int, int>& events, ActionType type) {
    if (events.empty()) return Rest(c, ActionType::Leisure);
    const auto [place, event] = events.data()[chance_.Next(0, static_cast<int>(events.size()))];
    if (event <= 0) return Rest(c, ActionType::Leisure);
    return {MidTurn(c, MidTurnActionType::InitEvent, event, place, type), "went out"};
}

// ---- battles ----

namespace {

// The free slot whose gift the player likes best. Without health it dodges.
int ChooseSlot(const BattleModule& battle) {
    const bool isHurt = battle.CurrentCombatant(true).GetHealthPercentage() < 35;
    auto worth = [&](int slot) {
        if (battle.MatrixStateDict[slot] != MatrixState::Neutral) return -1;
        switch (battle.MatrixEffectDict[slot]) {
            case MatrixEffect::HeavyAttack: return 5;
            case MatrixEffect::Attack: return 4;
            case MatrixEffect::Dodge: return isHurt ? 6 : 1;
            case MatrixEffect::Mana: return 3;
            default: return 2;
        }
    };
    int best = 0;
    for (int slot = 1; slot < 9; ++slot)
        if (worth(slot) > worth(best)) best = slot;
    return best;
}

}  // namespace

DailyLife::Fight DailyLife::FightBattle(const dbPlayerCharacter& character, const CharDataRaw& c) {
    constexpr int mostMoves = 2000;
    const std::optional<CharData> fighter =
        GameSystem::AssembleCharDataFromRecord(character.PCR_CharacterData, character.PCR_CurrentGrade, character.PCR_ID,
                                               character.PCR_CharacterName, character.PCR_LastUpdate, *data_);
    BattleModule battle(data_, unseeded_);
    const BattleRequest request{.Type = c.OngoingBattle, .BattleID = c.OngoingBattleID, .EventSelection = c.EventCombatSelection};
    if (!battle.SinglePlayBattleSetup(GameRandom(c.BattleSeed, c.BattleSeedUse),
                                      {GameSystem::GenerateCombatCharData(*fighter, *data_, false)}, request))
        throw std::runtime_error("a battle cannot begin: " + Name(c.OngoingBattle) + " " + ToText(c.OngoingBattleID));
    battle.StartBattle();
    for (int moves = 0; battle.CurrentGameState == BattleModule::GameState::Ongoing; ++moves) {
        if (moves == mostMoves) throw std::runtime_error("a battle has no end");
        battle.MatrixSlotHit(ChooseSlot(battle));
    }
    Fight fight{battle.GetBattleResult(battle.BattleRandom.UsedCount() - battle.RandomUseStart), ""};
    std::string opponents;
    for (const auto& combatant : battle.CombatantDict)
        if (!combatant->IsPlayerFaction) opponents += (opponents.empty() ? "" : ", ") + combatant->DisplayName;
    const bool isWon = fight.Result.Resolution == BattleResolution::Win;
    fight.Note = (isWon ? "beat " : "lost to ") + opponents + " in " + ToText(fight.Result.RoundElapsed) + " rounds";
    return fight;
}

}  // namespace sorvane
