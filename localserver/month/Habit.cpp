/*
 * Chooses the next action of a simulated player by turning rewards into one number with the
 * weights of a habit. Next first deals with an open event, a bill the cash covers and an empty
 * strike slot, then goes on to the office or to an evening drawn by lot. The methods for an
 * evening return nothing when their pastime is not possible, and Next then draws another. The
 * Worth overloads supply the numbers, and Best picks the highest. What was fought, and how strong
 * the character was then, is remembered between calls, so one object should follow one character.
 */
#include "localserver/month/Habit.h"

#include <algorithm>
#include <array>
#include <numeric>

#include "model/BookData.h"
#include "model/Capacities.h"
#include "model/CharData.h"
#include "model/CharStatus.h"
#include "model/CombatCharData.h"
#include "model/CombatFormulas.h"
#include "model/CombatSkillSlot.h"
#include "model/CompanyData.h"
#include "model/ExpenseData.h"
#include "model/FoundationTechData.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/GameValues.h"
#include "model/GeneralActionData.h"
#include "model/HomeItemData.h"
#include "model/InnerStrengthData.h"
#include "model/QuestData.h"
#include "model/RegionData.h"
#include "model/SpecialStrikeData.h"
#include "model/TournamentData.h"
#include "model/WorkHardAction.h"
#include "simulation/BattleRewards.h"
#include "simulation/Economy.h"
#include "simulation/Events.h"
#include "simulation/Resolution.h"

namespace sorvane {

using Reward = GameRewardType;

std::span<const Habit> Habit::All() {
    // The rows are filled by position, so their order must match the fields of Habit. Fields left
    // out keep their defaults: the careless row has no weights at all, which is what IsCareless
    // tests, and only the idler sets Idling. The array is static because HabitualLife keeps a
    // reference to its row.
    static constexpr Habit habits[] = {
        // money, work, comfort, learning, fame; rests below, savings; training, reading, roaming, guilds, tournaments, furnishing, love
        {.Name = "careless"},
        {"careful", 1, 1, 1.5f, 1, 0.8f, 45, 6000, 4, 1, 2, 2, 1, 1, 0},
        {"greedy", 3, 2, 0.1f, 0.2f, 0.1f, 0, 20000, 1, 0, 3, 0, 3, 0, 0},
        {"fighter", 0.3f, 0.2f, 0.7f, 1, 3, 35, 1500, 4, 0, 2, 4, 4, 1, 0},
        {"reader", 0.5f, 0.5f, 1, 3, 0.2f, 40, 1500, 1, 5, 1, 0, 0, 2, 1},
        {"career", 1, 4, 0.8f, 1, 0.2f, 60, 4000, 1, 3, 1, 0, 0, 1, 0},
        {"home lover", 0.8f, 0.3f, 3, 0.5f, 0.1f, 65, 1000, 1, 1, 1, 0, 0, 5, 3},
        {"idler", 0.5f, 0.1f, 2, 0.5f, 0.2f, 60, 2000, 1, 2, 2, 0, 0, 1, 2, 60},
        {"clever", 1, 1, 1, 1, 1, 50, 2500, 4, 1, 3, 3, 3, 2, 1},
    };
    return habits;
}

namespace {

// The ways to rest at the office; the list below is for home. Rest looks up each type in the
// character's ActionSelection.
constexpr std::array kRests = {ActionType::Slackoff, ActionType::Socialize, ActionType::Mediation};
constexpr std::array kLeisure = {ActionType::Leisure};

// The best by what it is worth, or none of an empty list.
template <class List, class ValueOf>
auto Best(const List& list, ValueOf valueOf) -> const typename List::value_type* {
    // The result points into the list, which must outlive it. The first entry is taken whatever
    // its value, so negative values can win too: of -3, -1 and -1 the second is returned, since a
    // tie keeps the earlier one.
    const typename List::value_type* best = nullptr;
    float most = 0;
    for (const auto& entry : list) {
        const float value = valueOf(entry);
        if (best && value <= most) continue;
        best = &entry;
        most = value;
    }
    return best;
}

// The highest veterancy that waits behind an option; 0 without a battle.
int Opposition(const GameData& data, const EventOption& option) {
    // Ids without a combatant are passed over. Callers read 0 as no battle.
    int highest = 0;
    if (option.OpponentList)
        for (int id : *option.OpponentList)
            if (const CombatCharData* opponent = data.GetNPCCombatant(id)) highest = std::max(highest, opponent->Veterancy);
    return highest;
}

// What a character knows and what they have lived through.
int StrengthOf(const CharDataRaw& c) {
    // One level of any skill counts as much as one point of veterancy: veterancy 10 with levels 3
    // and 2 makes 15. IsReadyFor compares these sums, so a change here shifts when a lost fight is
    // tried again.
    int strength = c.Veterancy;
    for (const auto* levels : {&c.FoundationTechs, &c.SpecialStrikes, &c.InnerStrengths})
        for (const auto& [id, level] : *levels) strength += level;
    return strength;
}

}  // namespace

GameAction HabitualLife::Next(const CharDataRaw& saved, const CharData& c) {
    // A habit without weights would find everything worth 0, so the careless player decides
    // instead.
    if (habit_.IsCareless()) return careless_.Next(saved);
    if (DailyLife::IsInEvent(saved)) return Answer(saved, c);
    const int bill = DailyLife::BillOf(saved);
    // A bill that the cash does not cover is left open, and the day goes on.
    if (bill > 0 && saved.Cash >= bill) return DailyLife::MidTurn(saved, MidTurnActionType::PayBill, 0);
    if (auto equipped = Equip(saved, c)) return *equipped;
    if (saved.CurrentGameDayPhase != GameDayPhase::HomeStart) return AtOffice(saved, c);

    // The lowest of the three decides: with RestsBelow 45, a spirit of 44 means rest however good
    // mood and health are.
    if (std::min({saved.MoodIndex, saved.SpiritIndex, saved.HealthIndex}) < habit_.RestsBelow) return Rest(saved, c, kLeisure);
    // A fight that is remembered and still too hard puts training before the draw. If no lesson
    // can be had, the evening is drawn as usual.
    if (std::ranges::any_of(strengths_, [&](const auto& fight) { return !IsReadyFor(fight.first, saved); }))
        if (auto trained = Train(saved, c)) return *trained;
    // The order must match the list of methods in Spend, as the index drawn here picks the method
    // there. It is a copy, so weights set to 0 below return the next day.
    std::array evenings = {habit_.Training,    habit_.Reading,    habit_.Roaming, habit_.Guilds,
                           habit_.Tournaments, habit_.Furnishing, habit_.Love};
    for (int left = std::reduce(evenings.begin(), evenings.end()); left > 0; left = std::reduce(evenings.begin(), evenings.end())) {
        // Walks along the weights until the draw falls inside one. With 4, 1, 2, 2, 1, 1, 0 the
        // sum is 11; a draw of 5 passes the 4 and the 1 and ends at index 2, roaming. A weight of
        // 0 can never be hit.
        int draw = chance_.Next(0, left), evening = 0;
        while (draw >= evenings[evening]) draw -= evenings[evening++];
        if (auto spent = Spend(saved, c, evening)) return *spent;
        // Each failure takes a weight out of the sum, so the loop ends after seven rounds at the
        // latest.
        evenings[evening] = 0;  // not possible today
    }
    return Rest(saved, c, kLeisure);
}

std::optional<GameAction> HabitualLife::Spend(const CharDataRaw& saved, const CharData& c, int evening) {
    // Same order as the weights in Next; at() throws for an index outside the list.
    constexpr std::array ways = {&HabitualLife::Train,   &HabitualLife::Read,    &HabitualLife::Roam, &HabitualLife::Challenge,
                                 &HabitualLife::Compete, &HabitualLife::Furnish, &HabitualLife::Love};
    return (this->*ways.at(evening))(saved, c);
}

GameAction HabitualLife::Answer(const CharDataRaw& saved, const CharData& c) {
    GameAction action = careless_.Next(saved);  // of the right kind, with any option
    const GameEventData* event = data_.GetEventData(saved.OngoingEventID);
    // The id has to be one of the event's Options, as the entry found is dereferenced.
    auto option = [&](int id) -> const EventOption& { return *std::ranges::find(event->Options, id, &EventOption::OptionID); };
    int& fights = fights_[event->EventID];
    // Fights chosen here, less the times the event counts as executed, are taken as lost: 3 chosen
    // and 1 executed make 2. The floor of 0 covers events that were executed by way of options
    // without a fight.
    const int lost = std::max(0, fights - GameSystem::GetEventExecuteCount(c, event->EventID));
    // Without any options on offer the choice of the careless player stands.
    const int* best = Best(saved.OngoingEventOptions, [&](int id) { return Worth(c, option(id), lost); });
    if (best) action.Value2 = *best;
    // Adds 1 when the chosen option has a list of opponents. It comes after lost was worked out,
    // so the fight now beginning does not count as lost.
    fights += option(action.Value2).OpponentList.has_value();
    return action;
}

GameAction HabitualLife::AtOffice(const CharDataRaw& saved, const CharData& c) {
    const bool isTired = std::min({saved.MoodIndex, saved.SpiritIndex, saved.HealthIndex}) < habit_.RestsBelow;
    // With Idling 60, draws from 0 to 59 mean rest. A tired character rests without a draw.
    if (isTired || chance_.Next(0, 100) < habit_.Idling) return Rest(saved, c, kRests);
    constexpr int questRank = GameValues::GetQuestUnlock_JobRank;
    // Even when all else allows it, a quest is looked at only about one time in ten. The draw
    // stands last, so no random number is used up while the other conditions fail.
    if (saved.JobRank >= questRank && saved.OngoingQuests.size() < 2 && !saved.QuestSelection.empty() && chance_.Next(0, 10) == 0) {
        const int* id = Best(saved.QuestSelection, [&](int quest) { return Worth(c, data_.GetQuestData(quest)->Rewards); });
        // Only the quest worth most is considered. If its cost exceeds the experience, the day
        // goes on with the job offers and the work.
        if (data_.GetQuestData(*id)->ExpCost <= saved.Exp) return DailyLife::Main(saved, ActionType::GetQuest, *id);
    }
    if (saved.JobRank >= GameValues::JobChangeUnlock_JobRank && saved.JobChangeCoolDown == 0 && !saved.JobChangeSelections.empty()) {
        const CompanyData& own = *data_.GetCompanyData(saved.CompanyID);
        // An offer that is worth no more than the present job counts as 0, however likely it is to
        // succeed. The others count by their success rate, so the likeliest improvement wins, not
        // the greatest.
        auto chances = [&](const ValuePair& offer) {
            const CompanyData& company = *data_.GetCompanyData(offer.SubjectID);
            std::vector<SystemAction> ignored;
            const float rate = GameSystem::GetJobChangeSuccessRate(data_, c, company, offer.Value, ignored);
            return Worth(company, offer.Value) > Worth(own, saved.JobRank) ? rate : 0.f;
        };
        const ValuePair* offer = Best(saved.JobChangeSelections, chances);
        constexpr float worthTrying = 40;
        // With one offer that is no improvement at rate 55 and a better one at 35, the values are
        // 0 and 35: the second is best but stays under 40, and the character works.
        if (chances(*offer) >= worthTrying) return DailyLife::Main(saved, ActionType::JobChange, offer->SubjectID, offer->Value);
    }
    const std::vector<int>& tasks = saved.ActionSelection.at(ActionType::WorkHard);
    // With Trying at 0 no draw is low enough, and the best task is always looked for.
    if (chance_.Next(0, 100) < habit_.Trying)
        return DailyLife::Main(saved, ActionType::WorkHard, tasks[chance_.Next(0, static_cast<int>(tasks.size()))]);
    const int* work = Best(tasks, [&](int id) {
        const WorkHardAction& row = *data_.GetWorkHardAction(id);
        // The great reward counts by its chance in percent: rewards worth 10 and great rewards
        // worth 20 at a rate of 25 make 10 + 20 * 0.25 = 15.
        return Worth(c, row.Rewards) + Worth(c, row.GreatRewards) * static_cast<float>(row.GreatSuccessRate) * 0.01f;
    });
    return DailyLife::Main(saved, ActionType::WorkHard, *work);
}

GameAction HabitualLife::Rest(const CharDataRaw& saved, const CharData& c, std::span<const ActionType> ways) {
    std::vector<GameAction> offers;
    for (ActionType type : ways) {
        // Mediation is left out until the character has the veterancy that unlocks it.
        if (type == ActionType::Mediation && saved.Veterancy < GameValues::MediationUnlock_Veterancy) continue;
        for (int id : saved.ActionSelection.at(type)) offers.push_back(DailyLife::Main(saved, type, id));
    }
    // The ways passed in must yield at least one offer, because the best one is dereferenced.
    // Value1 holds the id given to Main, which finds the row again; the value is reckoned as for
    // work.
    return *Best(offers, [&](const GameAction& offer) {
        const GeneralActionData& row = *data_.GetGeneralActionByTypeID(offer.ActionType, offer.Value1);
        return Worth(c, row.Reward) + Worth(c, row.GreatReward) * static_cast<float>(row.GreatSuccessRate) * 0.01f;
    });
}

int HabitualLife::NextBill(const CharData& c) const {
    // Read and Furnish keep this sum back on top of the savings, so that a purchase does not eat
    // up the money for the coming month.
    return GameSystem::GetNextMonthExpense(data_, c) + GameSystem::GetMonthlyPaymentTotal(data_, c);
}

std::vector<HabitualLife::Lesson> HabitualLife::Lessons(const GameData& data, const CharDataRaw& saved, const CharData& c) {
    std::vector<Lesson> lessons;
    // Generic because the three kinds of skill share only the names of their fields. The cost is
    // that of the next level, level + 1; whether the character can pay it is left to the caller.
    auto offer = [&](const auto& skill, ActionType type, int id, int level, bool hasRoom) {
        if (hasRoom && level < skill.MaxLevel)
            lessons.push_back(
                {CombatFormulas::GetExpRequirement(skill.ExpBase, skill.ExpIncrement, level + 1), DailyLife::Main(saved, type, id)});
    };
    using namespace GameSystem;
    // Room is judged once for each kind of skill: when usage reaches capacity, no skill of that
    // kind is offered.
    const bool hasTools = GetCharFoundationUsage(c, data) < GetCharFoundationCapacity(c, data);
    for (const auto& [id, level] : saved.FoundationTechs)
        offer(*data.GetFoundationTech(id), ActionType::FoundationSkillUp, id, level, hasTools);
    const bool hasGym = GetCharSpecialStrikeUsage(c) < GetCharSpecialStrikeCapacity(c, data);
    for (const auto& [id, level] : saved.SpecialStrikes)
        offer(*data.GetSpecialStrike(id, true), ActionType::SpecialStrikeSkillUp, id, level, hasGym);
    const bool hasCushion = GetCharInnerStrengthUsage(c) < GetCharInnerStrengthCapacity(c, data);
    for (const auto& [id, level] : saved.InnerStrengths)
        offer(*data.GetInnerStrength(id, true), ActionType::InnerStrengthSkillUp, id, level, hasCushion);
    return lessons;
}

// Whoever has much experience learns what is dear, but never spends more than half of it on that.
std::optional<GameAction> HabitualLife::Train(const CharDataRaw& saved, const CharData& c) {
    const std::vector<Lesson> lessons = Lessons(data_, saved, c);
    // A cost within half the experience counts as itself, a higher one as its negative. With 100
    // experience and costs 30, 50 and 80, the values are 30, 50 and -80, and 50 is learned. With
    // only 80 and 90 the cheaper one wins at -80, and is still learned because 80 is within the
    // 100.
    const Lesson* best =
        Best(lessons, [&](const Lesson& lesson) { return static_cast<float>(lesson.Cost * 2 <= saved.Exp ? lesson.Cost : -lesson.Cost); });
    return best && best->Cost <= saved.Exp ? std::optional(best->Action) : std::nullopt;
}

std::optional<GameAction> HabitualLife::Read(const CharDataRaw& saved, const CharData& c) {
    const int room = GameSystem::GetCharAbilityCapacity(c, data_) - c.AbilityUsageCurrent();
    const auto fits = [&](const CharReward& reward) {
        // Only rewards from Smartness to JobHopper need room among the abilities; the test relies
        // on their order in the enum.
        return reward.Type < Reward::Smartness || reward.Type > Reward::JobHopper || reward.Value <= room;
    };
    std::vector<int> affordable;
    for (int id : saved.BookSelections) {
        const BookData& book = *data_.GetBookData(id);
        // With 9000 in cash, savings of 6000 and a next bill of 1000, a book may cost up to 2000.
        if (book.Cost + habit_.Savings + NextBill(c) <= saved.Cash && std::ranges::all_of(book.Rewards, fits)) affordable.push_back(id);
    }
    const int* book = Best(affordable, [&](int id) { return Worth(c, data_.GetBookData(id)->Rewards); });
    return book ? std::optional(DailyLife::Main(saved, ActionType::BookPurchase, *book)) : std::nullopt;
}

std::optional<GameAction> HabitualLife::Roam(const CharDataRaw& saved, const CharData&) {
    std::vector<std::pair<int, int>> open;
    for (const auto& [place, event] : saved.RegionExplorationEvents)
        if (event > 0 && data_.GetRegionData(place)->VeterancyRequirement <= saved.Veterancy) open.emplace_back(place, event);
    if (open.empty()) return {};
    // Every open place is equally likely; what its event brings is not weighed.
    const auto& [place, event] = open[chance_.Next(0, static_cast<int>(open.size()))];
    return DailyLife::MidTurn(saved, MidTurnActionType::InitEvent, event, place, ActionType::ExplorationEvent);
}

// The own campaign, or the strongest of the guilds' next fighters, where there is hope to win.
std::optional<GameAction> HabitualLife::Challenge(const CharDataRaw& saved, const CharData& c) {
    std::vector<std::pair<int, GameAction>> fights;
    // Judges an event by its hardest option. With veterancy 20 and a courage of 12, opposition up
    // to 32 is accepted, unless the event was tried before and the character has not grown enough
    // since.
    auto add = [&](int eventID, int place, ActionType type) {
        int strongest = 0;
        for (const EventOption& option : data_.GetEventData(eventID)->Options) strongest = std::max(strongest, Opposition(data_, option));
        if (strongest <= saved.Veterancy + habit_.Courage && IsReadyFor(eventID, saved))
            fights.emplace_back(strongest, DailyLife::MidTurn(saved, MidTurnActionType::InitEvent, eventID, place, type));
    };
    if (saved.UnlockKeys.contains(GameValues::FirstExplorationEventID))
        for (const GameEventData* chapter : GameSystem::GetMainCampaignEvents(data_, c))
            add(chapter->EventID, -1, ActionType::MainCampaignEvent);
    // Notes the strength just before the fight, under the event id in Value1, so that IsReadyFor
    // can hold the character back after a defeat. Only the fight chosen is noted.
    const auto go = [&](const GameAction& fight) {
        strengths_[fight.Value1] = StrengthOf(saved);
        return fight;
    };
    // At this point the list holds nothing but campaign events. Half the time the first of them is
    // taken; otherwise they stay in the list and compete with the guilds by strength.
    if (!fights.empty() && chance_.Next(0, 2) == 0) return go(fights.front().second);  // one's own story comes first
    for (const auto& [place, event] : saved.RegionGuildEvent)
        if (event > 0 && data_.GetRegionData(place)->VeterancyRequirement <= saved.Veterancy)
            add(event, place, ActionType::GuildChallengeEvent);
    const auto* fight = Best(fights, [](const auto& entry) { return static_cast<float>(entry.first); });
    return fight ? std::optional(go(fight->second)) : std::nullopt;
}

std::optional<GameAction> HabitualLife::Compete(const CharDataRaw& saved, const CharData& c) {
    if (saved.Veterancy < GameValues::TournamentUnlock_Veterancy) return {};
    // The first tournament that passes every test is entered; they are not compared. The fee may
    // use up half of the savings: with savings of 2500 and a fee of 300, 1550 in cash is enough.
    for (const auto& [id, tournament] : *data_.TournamentDict)
        if (!saved.TournamentData.contains(id) && tournament->EntryFee + habit_.Savings / 2 <= saved.Cash && IsReadyFor(id, saved) &&
            GameSystem::HasTournamentBegin(c, *tournament) && !GameSystem::HasTournamentExpired(c, *tournament)) {
            // Tournaments share this map with events, so an id must not stand for both.
            strengths_[id] = StrengthOf(saved);
            return DailyLife::MidTurn(saved, MidTurnActionType::InitTournamentBattle, id);
        }
    return {};
}

bool HabitualLife::IsReadyFor(int fight, const CharDataRaw& saved) const {
    constexpr int stronger = 2;
    const bool isWon = saved.EventRecord.contains(fight) || saved.TournamentData.contains(fight);
    const auto last = strengths_.find(fight);
    // A fight on record or never tried is open at once. Otherwise the strength must have grown by
    // 2 since the last attempt: from 40 to at least 42.
    return isWon || last == strengths_.end() || StrengthOf(saved) >= last->second + stronger;
}

std::optional<GameAction> HabitualLife::Furnish(const CharDataRaw& saved, const CharData& c) {
    if (saved.DayElapsed < GameValues::ShoppingUnlock_ElapseDay) return {};
    const bool hasRoom = GameSystem::GetCharHomeItemUsage(c) < GameSystem::GetCharHomeItemCapacity(c, data_);
    std::optional<GameAction> purchase;
    constexpr int daysOfMonth = 30;
    // What a month's salary leaves after the next bill is the limit for a new instalment.
    const int spare = data_.GetBaseDaySalary(saved.JobRank) * daysOfMonth - NextBill(c);
    // Starts as the money free to spend and then drops to the price of each item accepted, so the
    // cheapest one remains. With 5000 to spend and prices of 4000, 3000 and 3000, the last is
    // bought, since an equal price replaces the earlier find.
    int lowest = saved.Cash - habit_.Savings - NextBill(c);
    for (const auto& [id, item] : *data_.HomeItemDict) {
        const int* owned = Find(saved.HomeItems, id);
        const int level = owned ? *owned : 0;
        // The level owned is also the index of the next one in LevelData, so an item at its last
        // level has no entry left. The house alone can be improved without room.
        if (level >= std::ssize(item->LevelData) || (!hasRoom && id != GameValues::HomeItem_HouseID)) continue;
        // No expense under this id means that there is nothing to pay monthly.
        const ExpenseData* instalment = data_.GetExpenseData(item->LevelData[level].MonthlyPaymentID);
        if (item->LevelData[level].ItemCost > lowest || (instalment && instalment->PaymentAmount > spare)) continue;
        lowest = item->LevelData[level].ItemCost;
        purchase = DailyLife::Main(saved, ActionType::HomeImprovement, id, level);
    }
    return purchase;
}

std::optional<GameAction> HabitualLife::Love(const CharDataRaw& saved, const CharData&) {
    // The furthest romance comes first. Each key in RomanceEvents needs an entry in
    // RomanceProgress, or at() throws.
    const std::pair<int, int>* dearest =
        Best(saved.RomanceEvents, [&](const auto& entry) { return static_cast<float>(saved.RomanceProgress.at(entry.first)); });
    if (!dearest) return {};
    return DailyLife::MidTurn(saved, MidTurnActionType::InitEvent, dearest->second, dearest->first, ActionType::RomanceEvent);
}

// Strikes that were learned fill the slots that are still empty.
std::optional<GameAction> HabitualLife::Equip(const CharDataRaw& saved, const CharData& c) {
    const int equipped[] = {c.SpecialStrike1_ID, c.SpecialStrike2_ID, c.SpecialStrike3_ID, c.UltimateStrikeID};
    // Never more than three, so the fourth entry above is not filled here. The ultimate strike is
    // listed only to keep it from being put into an ordinary slot as well.
    const int slots = std::min(3, GameSystem::GetSpecialStrikeSlotCount(c.FoundationTechs));
    for (int slot = 0; slot < slots; ++slot) {
        // An id of 0 or less marks an empty slot.
        if (equipped[slot] > 0) continue;
        for (const auto& [id, level] : c.SpecialStrikes)
            if (std::ranges::find(equipped, id) == std::end(equipped))
                return DailyLife::MidTurn(saved, MidTurnActionType::SetCombatSkill, slot, id);
    }
    return {};
}

// The pay, the rank with some room above it, and how much more each promotion takes there.
float HabitualLife::Worth(const CompanyData& company, int rank) const {
    constexpr int room = 3, rankWorth = 10;
    // At rank 5 of at most 7 with a competition of 15, min(8, 7) * 10 - 15 = 55. Near the top the
    // room shrinks, so a company with higher ranks gains.
    const int career = std::min(rank + room, company.MaxJobRank) * rankWorth - static_cast<int>(company.Competition);
    return habit_.Money * static_cast<float>(company.SalaryMod) + habit_.Work * static_cast<float>(career);
}

float HabitualLife::Worth(const CharData& c, const CharReward& reward) const {
    const float value = static_cast<float>(reward.Value);
    // What is nearly full is worth little, what is nearly empty a lot.
    auto comfort = [&](int current) { return habit_.Comfort * value * (current < 40 ? 2.f : current < 70 ? 1.f : 0.3f); };
    // Tests a range by the order of the enum, so a new reward type placed inside one is valued
    // like its neighbours.
    auto within = [&](Reward first, Reward last) { return reward.Type >= first && reward.Type <= last; };
    switch (reward.Type) {
        // With a comfort weight of 1.5, ten points of mood are worth 30 at a mood of 35, but 4.5
        // at 80.
        case Reward::MoodIndex: return comfort(c.MoodIndex);
        case Reward::SpiritIndex: return comfort(c.SpiritIndex);
        case Reward::EncounterIndex: return comfort(c.EncounterIndex) * 0.5f;
        case Reward::EvaluationIndex: return comfort(c.EvaluationIndex) * 0.5f + habit_.Work * value * 0.3f;
        case Reward::HealthIndex: return comfort(c.HealthIndex);
        case Reward::AllFive: return habit_.Learning * value * 100;
        case Reward::Cash: return habit_.Money * value * 0.04f;
        case Reward::Exp: return habit_.Learning * value * 0.06f;
        case Reward::Performance: return habit_.Work * value * 0.5f;
        case Reward::Veterancy: return habit_.Fame * value * 5;
        case Reward::JobRank: return habit_.Work * value * 60;
        case Reward::HealthMax:
        case Reward::ManaMax: return habit_.Learning * value * 0.3f;
        // A new level has a fixed worth, whatever the skill or the number of levels.
        case Reward::FoundationTechLevel:
        case Reward::InnerStrengthLevel:
        case Reward::SpecialStrikeLevel: return (habit_.Learning + habit_.Fame) * 30;
        case Reward::Affection: return habit_.Comfort * static_cast<float>(reward.Value2);
        // Value is the id of an expense here, not a sum. A negative PayCount is reckoned as 24
        // payments: 100 each makes 2400, worth -96 at a money weight of 1, the same rate at which
        // cash counts as a gain.
        case Reward::Expense: {
            const ExpenseData* expense = data_.GetExpenseData(reward.Value);
            const float sum = expense ? static_cast<float>(expense->PaymentAmount * (expense->PayCount < 0 ? 24 : expense->PayCount)) : 0;
            return habit_.Money * sum * -0.04f;
        }
        // Does not depend on the habit, and an unknown status counts as nothing.
        case Reward::StatusEffect: {
            const CharStatus* status = data_.GetCharStatus(reward.Value);
            return !status                                             ? 0
                   : status->Nature == StatusEffectNature::Benefitial  ? 12.f
                   : status->Nature == StatusEffectNature::Detrimental ? -12.f
                                                                       : 0;
        }
        // The remaining types are valued by range after the switch; whatever lies in none of the
        // ranges is worth 0.
        default: break;
    }
    if (within(Reward::Strength, Reward::Fortune)) return habit_.Learning * value * 20;
    if (within(Reward::AccuracyBase, Reward::Initiative)) return habit_.Learning * value * 4;
    if (within(Reward::Smartness, Reward::JobHopper)) return habit_.Learning * value * 8;
    return 0;
}

float HabitualLife::Worth(const CharData& c, const std::vector<CharReward>& rewards) const {
    // Costs among the rewards come in as negative values, and an empty list is worth 0.
    return std::accumulate(rewards.begin(), rewards.end(), 0.f,
                           [&](float sum, const CharReward& reward) { return sum + Worth(c, reward); });
}

float HabitualLife::Worth(const CharData& c, const EventOption& option, int lost) const {
    const float rewards = Worth(c, option.Rewards);
    const int opposition = Opposition(data_, option);
    if (opposition == 0) return rewards;
    // Nobody knows before a fight, unless it was lost before. It costs health, and brings experience and a name.
    const float hope = std::clamp(0.6f + static_cast<float>(c.Veterancy - opposition) * 0.02f, 0.05f, 0.95f) / static_cast<float>(1 + lost);
    // With all weights 1, rewards worth 10, veterancy 30 and opposition 20, hope is 0.6 + 0.2 =
    // 0.8 and the option is worth 0.8 * 16 + 10 - 0.2 * 20 = 18.8. After one defeat hope halves to
    // 0.4 and the worth falls to 4.4. The division follows the clamp, so repeated defeats can push
    // hope below 0.05.
    return hope * (rewards + habit_.Learning * static_cast<float>(opposition) * 0.3f) + habit_.Fame * 10 - (1 - hope) * habit_.Comfort * 20;
}

}  // namespace sorvane
