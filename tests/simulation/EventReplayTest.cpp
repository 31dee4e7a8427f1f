/*
 * Replays player actions on a saved character and checks what the session reports: the actions
 * shown to the client, the phase and day reached, field guide entries and the error log. A test
 * first puts its rows into the tables and shapes `saved`, then calls Replay, Use or Resolve, which
 * take up both. Results are not written back by themselves, so a test that plays on copies
 * ResultCharDataRaw into `saved`, as between the start of a battle and its resolution. Several
 * replays from the same `saved` are therefore alternatives, not consecutive turns.
 */
#include "ReplayRules.h"
#include "model/EndingData.h"
#include "model/GameDateEvent.h"
#include "model/GameValues.h"
#include "model/GuideTypeEnum.h"
#include "model/RegionData.h"
#include "model/RomanceTargetData.h"
#include "simulation/ActionReplay.h"

namespace sorvane {

using Type = ClientActionType;
using Phase = GameDayPhase;

// Adds to the replay fixture what events need: the guide entries they leave and a character that
// already faces one.
class EventReplay : public ReplayRules {
protected:
    // A guide entry is a plain pair, with the kind's number first and the id second, so entries of
    // different kinds can share one list.
    static ValuePair Entry(GuideTypeEnum kind, int id) { return {static_cast<int>(kind), id}; }
    // The character stands before an event.
    void Face(int id, GameEventType type, Phase phase) {
        // The id, kind, options and phase must agree, or a choice is answered against half of an
        // event. The value is reset to -1 here, so a test that needs a place must set it after
        // this call.
        saved.OngoingEventID = id;
        saved.OngoingEvent = type;
        saved.OngoingEventOptions = {1};
        saved.OngoingEventValue1 = -1;
        saved.CurrentGameDayPhase = phase;
    }
};

// Each row names a kind of start and what it must leave on the character. The same event id serves
// them all, with its type changed in every round.
TEST_F(EventReplay, EveryKindStartsInItsPhase) {
    const struct {
        GameEventType type;
        Main kind;
        // This goes into the action as its second value: a region for the adventures, a romance
        // target for the romance. With 0, the character must keep -1, which stands for no place.
        int extraValue;
        Phase phase;
        // The first two are the counters expected on the character. The last is the second number
        // of EventStart and tells whether another event can be asked for.
        int officeEvents, adventures, refreshable;
    } cases[] = {
        {GameEventType::DayEvent, Main::DayEventHome, 0, Phase::DayEventHome, 0, 0, 0},
        {GameEventType::DayEvent, Main::DayEventOffice, 0, Phase::DayEventOffice, 0, 0, 0},
        {GameEventType::Fixed, Main::FixedEventOffice, 0, Phase::FixedEventOffice, 0, 0, 0},
        {GameEventType::Office, Main::OfficeEvent, 0, Phase::OfficeEvent, 1, 0, 1},
        {GameEventType::Exploration, Main::ExplorationEvent, 1, Phase::AdventureEvent, 0, 2, 1},
        {GameEventType::GuildChallenge, Main::GuildChallengeEvent, 1, Phase::AdventureEvent, 0, 2, 0},
        {GameEventType::MainCampaign, Main::MainCampaignEvent, 1, Phase::AdventureEvent, 0, 2, 0},
        {GameEventType::Romance, Main::RomanceEvent, 6, Phase::RomanceEvent, 0, 0, 1},
    };
    // The romance row passes 6 and the adventure rows pass region 1, so both must be in the tables
    // before the loop starts.
    RomanceTargetData target;
    target.CharID = 6;
    target.EventIDPool = {1};
    Add(Tables.RomanceTarget, &RomanceTargetData::CharID, target);
    RegionData region;
    region.RegionID = 1;
    region.ExplorationEventPoolID = {1};
    Add(Tables.Region, &RegionData::RegionID, region);
    for (const auto& c : cases) {
        SCOPED_TRACE(Name(c.kind));
        AddEvent(MakeEvent(200001, c.type));
        // Each replay starts again from the untouched `saved`, which is why the counters do not
        // add up from row to row.
        const SimulateSession result = Replay({MidTurn(Within::InitEvent, 200001, c.extraValue, c.kind)});
        ASSERT_EQ(result.ErrorLog, std::nullopt);
        const CharDataRaw& character = result.ResultCharDataRaw;
        EXPECT_EQ(character.CurrentGameDayPhase, c.phase);
        EXPECT_EQ(character.OngoingEvent, c.type);
        EXPECT_EQ(character.OngoingEventOptions, std::vector{1});
        EXPECT_EQ(character.OngoingEventValue1, c.extraValue > 0 ? c.extraValue : -1);
        EXPECT_EQ(character.OfficeEventCount, c.officeEvents);
        EXPECT_EQ(character.AdventerEventCount, c.adventures);
        EXPECT_EQ(result.ClientActions, (std::vector<ClientAction>{{Type::EventStart, {}, {}, {}, {200001, c.refreshable}}}));
        EXPECT_EQ(result.DataParts.at(DATAPART_CSV::Event), std::set{3});
    }
    // The requirement asks for a job rank above 5, which the character lacks. The start is then
    // refused by sending the client to the start menu with -1, and no event is left ongoing.
    GameEventData campaign = MakeEvent(401, GameEventType::MainCampaign);
    campaign.Requirements = {{RequirementType::JobRank, BoolOperator::GreaterThan, 5, 0}};
    AddEvent(campaign);
    const SimulateSession tooEarly = Replay({MidTurn(Within::InitEvent, 401, 0, Main::MainCampaignEvent)});
    EXPECT_EQ(tooEarly.ClientActions, (std::vector<ClientAction>{{Type::ForceReturnToStartMenu, {}, {}, {}, {-1}}}));
    EXPECT_EQ(tooEarly.ResultCharDataRaw.OngoingEventID, -1);
    // WorkHard is no kind of event, so this ends in the error log rather than in the menu. The
    // message prints three values, and those not given appear as 0.
    EXPECT_EQ(Replay({MidTurn(Within::InitEvent, 401, 0, Main::WorkHard)}).ErrorLog,
              "[Action 0 Sim: False] Undefined Init Event case. [Action Type: WorkHard] [Action Values: 401, 0, 0]");
}

// One choice closes an event completely: its reward and record are booked, the day goes from 8 to
// 9 and no event stays ongoing.
TEST_F(EventReplay, AChoiceSettlesTheEvent) {
    AddEvent(MakeEvent(101, GameEventType::Office));
    Face(101, GameEventType::Office, Phase::OfficeEvent);
    const SimulateSession result = Replay({Turn(Main::OfficeEvent, 101, 1, -1)});
    ASSERT_EQ(result.ErrorLog, std::nullopt);
    EXPECT_EQ(result.ClientActions[0].Type, Type::EventResolution);
    EXPECT_EQ(result.ClientActions[0].IntValues, (std::vector{101, 1, -1}));
    EXPECT_EQ(result.ClientActions[0].ValueUpdates,
              (std::vector<ValueUpdate>{{CharValues::Cash, 40, {}}, {CharValues::EventRecord, 101, {}}}));
    // The entry comes twice for one choice. The list keeps duplicates, so its length is not the
    // number of distinct entries.
    EXPECT_EQ(result.FieldGuideEntries, (std::vector{Entry(GuideTypeEnum::Events, 101), Entry(GuideTypeEnum::Events, 101)}));
    EXPECT_EQ(result.ResultGameDayElapsed, 9);
    EXPECT_EQ(result.ResultCharDataRaw.OngoingEventID, -1);

    // The rows fail at different checks. Event 102 has no row and is reported as invalid although
    // it is not the ongoing one either, so the lookup comes before the comparison with the
    // character.
    const struct {
        int event, option;
        std::string_view message;
    } failures[] = {
        {102, 1, "Invalid Event ID 102"},
        {101, 7, "Invalid Event Option ID input: 7 [Event ID: 101 event ]"},
        {103, 1, "Server charData Ongoing 101/Fixed -1 does not match gameAction Event ID 103"},
    };
    // Event 103 needs a row to get past the lookup; only then can it fail for not being the one
    // the character faces.
    AddEvent(MakeEvent(103, GameEventType::Office));
    for (const auto& f : failures)
        EXPECT_EQ(Replay({Turn(Main::OfficeEvent, f.event, f.option)}).ErrorLog, "[Action 0 Sim: False] " + std::string(f.message));
}

// These events come before the day's main action, so answering them changes the phase but leaves
// the day at 8.
TEST_F(EventReplay, EventsThatOpenADayLeaveItsMainAction) {
    AddEvent(MakeEvent(701, GameEventType::DayEvent));
    AddEvent(MakeEvent(702, GameEventType::Fixed));
    Face(701, GameEventType::DayEvent, Phase::DayEventOffice);
    const GameAction dayEvent = Turn(Main::DayEventOffice, 701, 1), fixedEvent = Turn(Main::FixedEventOffice, 702, 1);
    // A waiting id without a row counts like no waiting event: the day goes straight on to its
    // office start.
    for (int waiting : {-1, 799}) {  // none, and one that has left the tables
        saved.FixedEvent = waiting;
        EXPECT_EQ(Replay({dayEvent}).ResultCharDataRaw.CurrentGameDayPhase, Phase::OfficeStart) << waiting;
    }

    // Now the waiting event has a row, so settling the day event starts it in the same replay.
    saved.FixedEvent = 702;
    const SimulateSession first = Replay({dayEvent});
    EXPECT_EQ(first.ResultCharDataRaw.CurrentGameDayPhase, Phase::FixedEventOffice);
    EXPECT_EQ(first.ResultCharDataRaw.OngoingEventID, 702);
    EXPECT_EQ(KindsOf(first), (std::vector{Type::EventResolution, Type::EventStart}));
    // The second action is valid on the state that the first one leaves, where 702 is ongoing.
    // Once both are answered, the waiting slot must be back at -1, or the event would come again.
    const SimulateSession both = Replay({dayEvent, fixedEvent});
    EXPECT_EQ(both.ResultCharDataRaw.CurrentGameDayPhase, Phase::OfficeStart);
    EXPECT_EQ(both.ResultCharDataRaw.FixedEvent, -1);
    EXPECT_EQ(both.ResultGameDayElapsed, 8);
    // It may be answered while it waits.
    EXPECT_EQ(Replay({fixedEvent}).ErrorLog, std::nullopt);
    // The same event at home must hand over to the home phase of the fixed event, not to the
    // office one.
    Face(701, GameEventType::DayEvent, Phase::DayEventHome);
    EXPECT_EQ(Replay({Turn(Main::DayEventHome, 701, 1)}).ResultCharDataRaw.CurrentGameDayPhase, Phase::FixedEventHome);
    // Who is on leave on a working day stays at home.
    Face(702, GameEventType::Fixed, Phase::FixedEventHome);
    // The action still says FixedEventOffice, but the character stands in FixedEventHome and goes
    // on to HomeStart. The phase is thus not taken from the action's name.
    EXPECT_EQ(Replay({fixedEvent}).ResultCharDataRaw.CurrentGameDayPhase, Phase::HomeStart);
}

TEST_F(EventReplay, AnotherEventCanBeAskedFor) {
    RegionData region;
    region.RegionID = 4;
    region.ExplorationEventPoolID = {1};
    Add(Tables.Region, &RegionData::RegionID, region);
    RomanceTargetData target;
    target.CharID = 6;
    target.EventIDPool = {1};
    Add(Tables.RomanceTarget, &RomanceTargetData::CharID, target);
    // With just two events of each kind, leaving out the current one decides the draw, so the
    // expected ids do not hang on a seed.
    for (int id : {0, 1}) {
        AddEvent(MakeEvent(101 + id, GameEventType::Office));
        AddEvent(MakeEvent(200001 + id, GameEventType::Exploration));
        AddEvent(MakeEvent(500001 + id, GameEventType::Romance));
    }
    // A second exploration event becomes eligible only when the first is on record, so without
    // this entry 200002 could not be drawn.
    saved.EventRecord = {{200001, 1}};
    saved.RomanceProgress = {{6, 0}};
    // The region and the target must already offer the event that the character faces, as the
    // refresh swaps an event that belongs to a place.
    saved.RomanceEvents = {{6, 500001}};
    saved.RegionExplorationEvents = {{4, 200001}};
    const struct {
        Within refresh;
        int place;
        GameEventType type;
        int before, after;
    } cases[] = {
        {Within::RefreshOfficeEvent, -1, GameEventType::Office, 101, 102},
        {Within::RefreshExplorationEvent, 4, GameEventType::Exploration, 200001, 200002},
        {Within::RefreshRomanceEvent, 6, GameEventType::Romance, 500001, 500002},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(Name(c.type));
        Face(c.before, c.type, Phase::AdventureEvent);
        // Face has just set this to -1, so the place must come after it.
        saved.OngoingEventValue1 = c.place;
        // Three refreshes are asked for with one stamina. Two go through, numbered 1 and 2, at a
        // cost of one stamina in total; the third adds no use.
        stamina = 1;
        const SimulateSession result = Replay({MidTurn(c.refresh, c.place), MidTurn(c.refresh, c.place), MidTurn(c.refresh, c.place)});
        EXPECT_EQ(result.EventRefreshUses, (std::vector{1, 2}));
        // Each event given up is entered as failed, in order. For the office that is 101 and then
        // 102, since the first refresh leads to 102 and the second back to 101.
        EXPECT_EQ(result.FieldGuideEntries,
                  (std::vector{Entry(GuideTypeEnum::Events_Failed, c.before), Entry(GuideTypeEnum::Events_Failed, c.after)}));
        EXPECT_EQ(result.ClientActions[0].Type, Type::EventStart);
        EXPECT_EQ(result.ClientActions[0].IntValues[0], c.after);
        // After an even number of swaps between two events the character faces the first one
        // again, though the first action shown named the other.
        EXPECT_EQ(result.ResultCharDataRaw.OngoingEventID, c.before);
        EXPECT_EQ(result.ResultCharDataRaw.OngoingEventValue1, c.place);
        EXPECT_EQ(stamina, 0);
    }
    EXPECT_EQ(Replay({MidTurn(Within::RefreshRomanceEvent, 7)}).ErrorLog, "[Action 0 Sim: False] Invalid romance target id: 7");
}

// ---- the end of a day ----

TEST_F(EventReplay, ADayMayOpenWithAnEvent) {
    // The replay starts on day 8 and a full turn leads to day 9, so the date row must carry 9 to
    // be met by the new day.
    AddEvent(MakeEvent(701, GameEventType::DayEvent));
    GameDateEvent feast;
    feast.ElapsedDay = 9;
    feast.IsHoliday = true;
    feast.EventID = 701;
    Add(Tables.GameDateEvent, &GameDateEvent::ElapsedDay, feast);
    const SimulateSession result = Replay({Turn(Main::WorkHard, 1)});
    // The order matters to the client: the old day is concluded and the new one set up before the
    // date's event is announced and started.
    EXPECT_EQ(KindsOf(result),
              (std::vector{Type::WorkHardResult, Type::DayConclusion, Type::SetupNewGameDay, Type::GameDateEvent, Type::EventStart}));
    // The feast is a holiday, so the event is met at home even though the day before was a working
    // day.
    EXPECT_EQ(result.ResultCharDataRaw.CurrentGameDayPhase, Phase::DayEventHome);
    EXPECT_EQ(result.DataParts.at(DATAPART_CSV::Event), std::set{3});
}

TEST_F(EventReplay, UnpaidBillsStopALifeUntilTheyAreSettled) {
    saved.DayElapsed = 58;  // the last day of a month
    // Together 5900, which is more than the character has at the month's end.
    saved.Expenses = {{1, 900}, {2, 5000}};
    const SimulateSession crisis = Replay({Turn(Main::WorkHard, 1)});
    EXPECT_EQ(crisis.ResultPCRStatus, PCRStatusEnum::Fail);
    EXPECT_EQ(crisis.ResultCharDataRaw.CurrentGameDayPhase, Phase::DebtCrisis);
    // SetupNewGameDay is missing: the old day is concluded, but the next one does not begin until
    // the debt is dealt with.
    EXPECT_EQ(KindsOf(crisis), (std::vector{Type::WorkHardResult, Type::DayConclusion, Type::DebtCrisisStart}));
    EXPECT_EQ(crisis.FieldGuideEntries, (std::vector{Entry(GuideTypeEnum::Endings, 1)}));

    // The steps below, up to the payment at the end, all start from this crisis.
    saved = crisis.ResultCharDataRaw;
    const SimulateSession tooPoor = Replay({MidTurn(Within::PayBill)});
    // The failed payment is still shown to the client, but the phase stays and no new day follows.
    EXPECT_EQ(KindsOf(tooPoor), std::vector{Type::BillPayment});
    EXPECT_EQ(tooPoor.ResultCharDataRaw.CurrentGameDayPhase, Phase::DebtCrisis);

    // Other choices change nothing about the debt.
    const SimulateSession later = Replay({MidTurn(Within::BookMarkCombatSkill, 20201, 1)});
    EXPECT_EQ(later.ResultPCRStatus, PCRStatusEnum::Fail);
    ItemData item;
    item.ItemID = 5;
    item.Usage = ItemUsagePoint::CharRaising;
    item.CharRewards = {{GameRewardType::Cash, 1, 0}};
    // On ordinary days such a leave sends the character to its home start when an item is used.
    // Here it must not become a way out of the crisis.
    saved.CharStatus = {{6, 3, 0}};
    AddStatus(6, CharStatus::Operation::LabourLock, {{0, static_cast<int>(LabourStatus::PayLeave)}});
    EXPECT_EQ(Use(&item).ResultPCRStatus, PCRStatusEnum::Fail) << "nor does an item, even on leave";
    // An item that clears the bills does end the crisis: the status returns to None and the day
    // that was held back begins, going from 58 to 59.
    item.CharRewards = {{GameRewardType::ClearExpense, 0, 0}};
    const SimulateSession forgotten = Use(&item);
    EXPECT_EQ(KindsOf(forgotten), (std::vector{Type::UseItem, Type::SetupNewGameDay}));
    EXPECT_EQ(forgotten.ResultPCRStatus, PCRStatusEnum::None);
    EXPECT_EQ(forgotten.ResultGameDayElapsed, 59);
    // The leave was only for the items; the last two ways out are tried without it.
    saved.CharStatus.clear();

    const GameData data = Build();
    // The bail-out is a call of its own and not an action in a replay, so it needs the built
    // tables and the session text directly.
    const SimulateSession waived = GameSessionSimulation(data).PaymentOverdueBailOut(saved, 1, 7, sessionText);
    EXPECT_EQ(waived.ResultPCRStatus, PCRStatusEnum::None);
    EXPECT_EQ(waived.ResultGameDayElapsed, 59);
    EXPECT_EQ(waived.ActionProcessed, 1);
    // Two actions are listed although one counts as processed. The first carries day 0, the second
    // the crisis day 58 with its phase, so the second is the one that tells when the debt was
    // waived.
    ASSERT_EQ(waived.ProcessedActions.size(), 2u);
    EXPECT_EQ(waived.ProcessedActions[0].ElapseDay, 0);
    EXPECT_EQ(waived.ProcessedActions[1].ElapseDay, 58);
    EXPECT_EQ(waived.ProcessedActions[1].GameDayPhase, Phase::DebtCrisis);

    // Enough for 900 + 5000. The client is told of one change of -5900, not of one for each bill,
    // and 100 is left.
    saved.Cash = 6000;
    const SimulateSession paid = Replay({MidTurn(Within::PayBill)});
    EXPECT_EQ(KindsOf(paid), (std::vector{Type::BillPayment, Type::SetupNewGameDay}));
    EXPECT_EQ(paid.ClientActions[0].ValueUpdates, (std::vector<ValueUpdate>{{CharValues::Cash, -5900, {}}}));
    EXPECT_EQ(paid.ResultPCRStatus, PCRStatusEnum::None);
    EXPECT_EQ(paid.ResultGameDayElapsed, 59);
}

TEST_F(EventReplay, AServerCanPayForThePlayer) {
    // The sum is 5001, so the two amounts of cash below lie just under it and exactly on it.
    saved.Expenses = {{1, 3000}, {2, 2001}};
    const GameData data = Build();
    for (int cash : {5000, 5001}) {
        saved.Cash = cash;
        // A new replay for each amount, since it works on a character made from `saved` at this
        // point.
        ActionReplay replay(data, nullptr, saved, 1, {}, nullptr);
        std::vector<ValuePair> entries;
        std::vector<int> endings;
        const bool isPaid = cash == 5001;
        // Payment is all or nothing. With 5001 the cash falls to 0 and the bills are gone; with
        // 5000 both cash and bills stay, even though the first bill alone could be paid.
        EXPECT_EQ(replay.AutoPayBill(entries, endings), isPaid ? PCRStatusEnum::None : PCRStatusEnum::Fail);
        EXPECT_EQ(replay.charData.Cash(), isPaid ? 0 : cash);
        EXPECT_EQ(replay.charData.Expenses.empty(), isPaid);
    }
}

TEST_F(EventReplay, ALifeEndsWithItsLastDay) {
    // Added from the highest sort order to the lowest, so that the expected 5, 7, 801 can only
    // come from sorting.
    for (int id : {801, 7, 5}) {
        EndingData ending;
        ending.EndingID = ending.SortOrder = id;
        Add(Tables.Ending, &EndingData::EndingID, ending);
    }
    // This value is shared by the whole process, not held by the fixture, so it must be put back
    // at the end of the test.
    GameValues::SetElapseDayBlocker(1826);
    // The turn leads to day 1825, one short of the limit. The client already gets the blocker, but
    // there is no ending yet.
    saved.DayElapsed = 1824;
    const SimulateSession last = Replay({Turn(Main::WorkHard, 1)});
    EXPECT_EQ(last.ResultPCRStatus, PCRStatusEnum::None);
    EXPECT_EQ(last.GameEndString, std::nullopt);
    EXPECT_EQ(last.ClientActions.back().Type, Type::ContentBlocker);

    saved = last.ResultCharDataRaw;
    // This turn would lead to day 1826, the limit, so the endings start in place of a new day.
    const SimulateSession end = Replay({Turn(Main::WorkHard, 1)});
    EXPECT_EQ(end.ResultPCRStatus, PCRStatusEnum::FinishEnding);
    EXPECT_EQ(end.GameEndString, "5~7~801");
    EXPECT_EQ(end.ResultCharDataRaw.CurrentGameDayPhase, Phase::GameEndReached);
    EXPECT_EQ(KindsOf(end), (std::vector{Type::WorkHardResult, Type::DayConclusion, Type::EndingStart, Type::ContentBlocker}));
    EXPECT_EQ(end.ClientActions[2].IntValues, (std::vector{5, 7, 801}));
    // Three endings, each entered two times, make six.
    EXPECT_EQ(end.FieldGuideEntries.size(), 6u);  // each twice
    // Put back for the tests that run after this one in the same process; they would otherwise
    // play with the longer limit.
    GameValues::SetElapseDayBlocker(1461);
}

// ---- battles ----

TEST_F(EventReplay, BattlesDecideEvents) {
    CombatCharData opponent;
    // The experience that a fallen opponent is worth, before the share for insight is added in the
    // check further down.
    opponent.Exp = 100;
    for (int id : {2001, 2002}) {
        opponent.CombatantID = id;
        Add(Tables.NPC, &CombatCharData::CombatantID, opponent);
    }
    const struct {
        const char* name;
        GameEventType type;
        Main kind;
        BattleType battle;
        // Whether a lost battle still settles the event depends on this. With None it does, as in
        // the third row; with Win the event is dropped, as in the second.
        EventBattleRequirement wanted;
        bool isWon;
        int fixedEvent;
        // The full sequence shown after the battle. Events that take up the day end in
        // DayConclusion and a new day, while those that open a day go on within it.
        std::vector<Type> shown;
        Phase phase;
    } cases[] = {
        {"won",
         GameEventType::Office,
         Main::OfficeEvent,
         BattleType::OfficeEvent,
         EventBattleRequirement::Win,
         true,
         -1,
         {Type::GenericBattleResolution, Type::EventBattleResolution, Type::DefaultRoute, Type::DayConclusion, Type::SetupNewGameDay},
         Phase::OfficeStart},
        {"lost",
         GameEventType::Office,
         Main::OfficeEvent,
         BattleType::OfficeEvent,
         EventBattleRequirement::Win,
         false,
         -1,
         {Type::GenericBattleResolution, Type::DefaultRoute, Type::DayConclusion, Type::SetupNewGameDay},
         Phase::OfficeStart},
        {"lost at the day's start",
         GameEventType::DayEvent,
         Main::DayEventOffice,
         BattleType::DayEvent,
         EventBattleRequirement::None,
         false,
         -1,
         {Type::GenericBattleResolution, Type::EventBattleResolution, Type::DefaultRoute},
         Phase::OfficeStart},
        {"another event waits",
         GameEventType::DayEvent,
         Main::DayEventOffice,
         BattleType::DayEvent,
         EventBattleRequirement::Win,
         false,
         702,
         {Type::GenericBattleResolution, Type::DefaultRoute, Type::EventStart},
         Phase::FixedEventOffice},
    };
    GameEventData fixed = MakeEvent(702, GameEventType::Fixed);
    fixed.EncounterRate = 0;  // comes only where a case asks for it
    AddEvent(fixed);
    // Every round overwrites `saved` with the state of its own battle, so each must start from
    // this copy.
    const CharDataRaw before = saved;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        GameEventData event = MakeEvent(101, c.type, std::vector{2001, 2002});
        event.Options[0].BattleRequirement = c.wanted;
        AddEvent(event);
        saved = before;
        // It must be set on the character before the battle starts, because it is taken up only
        // when the battle is resolved.
        saved.FixedEvent = c.fixedEvent;
        saved.Veterancy = 12;
        Face(101, c.type, Phase::OfficeEvent);
        // Choosing an option with opponents does not settle the event. It only opens the battle,
        // naming its kind, the event and the option, which the resolution later needs.
        const SimulateSession start = Replay({Turn(c.kind, 101, 1)});
        EXPECT_TRUE(start.InBattle);
        EXPECT_EQ(
            start.ClientActions,
            (std::vector<ClientAction>{{Type::BattleStart, {}, {}, SceneChangeAction::BattleScene, {static_cast<int>(c.battle), 101, 1}}}));
        EXPECT_EQ(start.ResultCharDataRaw.CurrentGameDayPhase, Phase::EventCombat);
        // The same start, as a choice within the day. Only its kind of battle follows from the event's row.
        EXPECT_EQ(Replay({MidTurn(Within::InitEventBattle, 101, 1)}).ClientActions,
                  (std::vector<ClientAction>{
                      {Type::BattleStart, {}, {}, SceneChangeAction::BattleScene, {static_cast<int>(BattleType::OfficeEvent), 101, 1}}}));

        // The resolution needs the ongoing battle that the start has left on the character.
        saved = start.ResultCharDataRaw;
        // The last number is the progress. Quest 10 must go from 0 to 1 by taking part, won or
        // lost, and quest 9 must disappear because it fails.
        saved.OngoingQuests = {{9, 8, 0}, {10, 8, 0}};
        QuestData fights;  // counts it
        fights.QuestID = 10;
        fights.QuestType = QuestObjectiveType::BattleParticipationCount;
        fights.ObjectiveValue = 5;
        fights.QuestTimeLimit = 99;
        Add(Tables.Quest, &QuestData::QuestID, fights);
        QuestData calm;  // fails with the battle's strain
        calm.QuestID = 9;
        calm.QuestType = QuestObjectiveType::MaintainHealth;
        calm.ObjectiveValue = 99;
        Add(Tables.Quest, &QuestData::QuestID, calm);
        BattleResult outcome;
        outcome.BattleID = 101;
        outcome.Resolution = c.isWon ? BattleResolution::Win : BattleResolution::Lose;
        outcome.RandomUsed = 37;
        outcome.HelperID = 4;
        outcome.HPMax = outcome.HPRemain = 100;
        // One opponent falls in each case. Its experience is paid even when the battle is lost,
        // but the record of the kill is reported only for a win.
        outcome.KillRecords = {{2001, true, 0, 0, 3, true}};
        // The first number of an entry is only a position, 0 or 1. As there are as many entries as
        // opponents, the battle record below names them 2001 and 2002 instead.
        outcome.NPCStatistics = {{0, 1, 3, 0, -5, -9, 0}, {1, 1, 1, 50, 0, 0, 0}};
        const SimulateSession result = Resolve(outcome);

        EXPECT_EQ(KindsOf(result), c.shown);
        EXPECT_EQ(result.ClientActions[0].IntValues, std::vector{c.isWon ? 1 : 0});
        EXPECT_EQ(result.ClientActions[0].SceneChange, SceneChangeAction::Home);
        const CharDataRaw& character = result.ResultCharDataRaw;
        EXPECT_EQ(character.CurrentGameDayPhase, c.phase);
        // The count of random numbers used in the battle is stored, here 37 as the outcome
        // reports.
        EXPECT_EQ(character.BattleSeedUse, 37);
        EXPECT_EQ(character.OngoingBattle, BattleType::None);
        EXPECT_EQ(character.OngoingBattleID, -1);
        EXPECT_EQ(character.EventCombatSelection, -1);
        // With a waiting event the character already faces it, 702 in the last row; otherwise
        // nothing is ongoing.
        EXPECT_EQ(character.OngoingEventID, c.fixedEvent);
        EXPECT_EQ(character.Exp, 1104);  // for the one that fell, and 4 percent for insight
        EXPECT_EQ(character.OngoingQuests, (std::vector<std::vector<int>>{{10, 8, 1}}));
        EXPECT_EQ(result.BattleHelperID, 4);
        EXPECT_EQ(result.KillRecords.size(), c.isWon ? 1u : 0u);
        EXPECT_EQ(result.BattleRecord->NPCList(), (std::vector{2001, 2002}));
        EXPECT_EQ(result.BattleRecord->BattleType, c.battle);
        EXPECT_EQ(result.BattleRecord->WinBattle, c.isWon);
        EXPECT_EQ(result.BattleRecord->PlayerVeterancy, 12);

        // Where the event is shown, it shows the failed quest; else the battle does.
        const bool isEventShown = c.shown[1] == Type::EventBattleResolution;
        EXPECT_EQ(character.EventRecord.contains(101), isEventShown);
        // An event is either on the character's record or in the guide as failed, not both.
        EXPECT_EQ(std::ranges::count(result.FieldGuideEntries, Entry(GuideTypeEnum::Events_Failed, 101)), isEventShown ? 0 : 1);
        const std::vector<ValueUpdate>& notes = result.ClientActions[isEventShown ? 1 : 0].ValueUpdates;
        // Exactly one, so the expired quest is not announced by both the battle and the event.
        EXPECT_EQ(std::ranges::count(notes, ValueUpdate{CharValues::QuestExpired, 9, {}}), 1);
    }

    // The day goes on where it has begun.
    const struct {
        const char* name;
        // Day 8 is a working day and day 10 a holiday. The lock overrules both: leave keeps the
        // character home on day 8, and forced work sends it to the office on day 10.
        int day, lock;
        Phase phase;
    } days[] = {
        {"on leave", 8, static_cast<int>(LabourStatus::PayLeave), Phase::HomeStart},
        {"a holiday", 10, static_cast<int>(LabourStatus::Default), Phase::HomeStart},
        {"must work on a holiday", 10, static_cast<int>(LabourStatus::ForceWork), Phase::OfficeStart},
    };
    for (const auto& day : days) {
        AddStatus(80, CharStatus::Operation::LabourLock, {{0, day.lock}});
        saved = before;
        saved.DayElapsed = day.day;
        saved.CharStatus = {{80, 3, 0}};
        Face(101, GameEventType::DayEvent, Phase::DayEventHome);
        // Only the start of the battle is played here, and its state is kept so that Resolve has a
        // battle to finish.
        saved = Replay({Turn(Main::DayEventHome, 101, 1)}).ResultCharDataRaw;
        BattleResult outcome;
        // The id must be that of the ongoing event, or the resolution is refused as in the check
        // after the loop.
        outcome.BattleID = 101;
        EXPECT_EQ(Resolve(outcome).ResultCharDataRaw.CurrentGameDayPhase, day.phase) << day.name;
    }
    BattleResult other;
    // `saved` still holds the battle of event 101 from the last round, so the result for 102 does
    // not fit and stops with an error.
    other.BattleID = 102;
    EXPECT_EQ(
        MessageOf([&] { Resolve(other); }),
        "[StandAlone Action Failed BattleResolution] Battle Resolution Battle ID mismatch: Char Data: DayEvent101, Battle Result: 102");
}

TEST_F(EventReplay, TournamentsPayTheWinner) {
    TournamentData tournament;
    tournament.TournamentID = 1;
    // The fee is taken at the start, 5000 - 100 = 4900, before it is known who wins.
    tournament.EntryFee = 100;
    tournament.TournamentPrizeMoney = 900;
    tournament.OpponentIDList = {2001, 2002, 2003};
    Add(Tables.Tournament, &TournamentData::TournamentID, tournament);
    const SimulateSession start = Replay({MidTurn(Within::InitTournamentBattle, 1)});
    EXPECT_EQ(start.ClientActions[0].IntValues, (std::vector{5, 1}));
    EXPECT_EQ(start.ClientActions[0].SceneChange, SceneChangeAction::BattleScene);
    EXPECT_EQ(start.ResultCharDataRaw.Cash, 4900);
    EXPECT_EQ(start.ResultCharDataRaw.CurrentGameDayPhase, Phase::TournamentCombat);
    // A tournament without a row is refused with an error that names its id.
    EXPECT_EQ(Replay({MidTurn(Within::InitTournamentBattle, 2)}).ErrorLog,
              "[Action 0 Sim: False] Tournament Start Action failed  [Tournament ID: 2] Invalid tournament ID: 2");

    saved = start.ResultCharDataRaw;
    BattleResult outcome;
    outcome.BattleID = 1;
    outcome.HPMax = 100;
    // With two entries for three opponents the positions cannot be matched, so the battle record
    // keeps 0 and 1 rather than wrong ids.
    outcome.NPCStatistics = {{0}, {1}};  // not as many as the tournament has
    for (BattleResolution resolution : {BattleResolution::Win, BattleResolution::Lose}) {
        // Both outcomes are resolved from the same start, as the result is not copied back to
        // `saved`.
        outcome.Resolution = resolution;
        const bool isWon = resolution == BattleResolution::Win;
        const SimulateSession result = Resolve(outcome);
        EXPECT_EQ(KindsOf(result),
                  (std::vector{Type::GenericBattleResolution, Type::TournamentResolution, Type::DayConclusion, Type::SetupNewGameDay}));
        // The winner gets the prize on top, 4900 + 900 = 5800. The loser does not get the fee
        // back, and only a win is entered on the character.
        EXPECT_EQ(result.ResultCharDataRaw.Cash, isWon ? 5800 : 4900);
        EXPECT_EQ(result.ResultCharDataRaw.TournamentData.size(), isWon ? 1u : 0u);
        EXPECT_EQ(result.BattleRecord->NPCList(), (std::vector{0, 1}));
    }
}

// ---- items ----

TEST_F(EventReplay, ItemsWorkWhereTheyBelong) {
    ItemData item;
    item.ItemID = 5;
    item.Usage = ItemUsagePoint::Combat;
    item.CharRewards = {{GameRewardType::StatusEffect, 6, 0}};
    const SimulateSession inBattle = Use(&item);
    // In battle the use is only passed on to the client with the item's id; the status among its
    // rewards is not reported as added.
    EXPECT_EQ(inBattle.ClientActions, (std::vector<ClientAction>{{Type::UseBattleItem, {}, {}, {}, {5}}}));
    EXPECT_EQ(inBattle.ProcessedActions[0].Type, GameActionType::BattleItemUse);
    EXPECT_EQ(inBattle.ProcessedActions[0].Value2, 3);
    // The whole text is compared, so a change in the order of its fields or in the form of a
    // number fails here.
    EXPECT_EQ(sessionText, R"({"I":0,"V":"0","G":[],"A":[{"T":5,"P":3,"A":0,"D":8,"V1":5,"GT":0.0}],"C":7})");

    // With the status now defined as a leave, the item that grants it outside battle must bring
    // the character home at once.
    AddStatus(6, CharStatus::Operation::LabourLock, {{0, static_cast<int>(LabourStatus::PayLeave)}});
    item.Usage = ItemUsagePoint::CharRaising;
    item.ItemID = 281;
    const SimulateSession leave = Use(&item);
    EXPECT_EQ(KindsOf(leave), (std::vector{Type::UseItem, Type::UnvielExplorationEvent}));
    EXPECT_EQ(leave.ClientActions[0].SceneChange, SceneChangeAction::Home);
    EXPECT_EQ(leave.ResultCharDataRaw.CurrentGameDayPhase, Phase::HomeStart);
    // Uses are counted by item id. The item used in battle above is absent, as its result was not
    // taken over into `saved`.
    EXPECT_EQ(leave.ResultCharDataRaw.ItemUsed, (OrderedMap<int, int>{{281, 1}}));

    // A missing item is an error of the call itself and is thrown, not written to the session's
    // error log.
    EXPECT_EQ(MessageOf([&] { Use(nullptr); }), "[StandAlone Action Failed UseItem] [Use Item failed] null item data");
    const GameData data = Build();
    // Only the beginning is compared, because what follows is the JSON parser's own wording.
    EXPECT_TRUE(MessageOf([&] {
                    GameSessionSimulation(data).BattleResolution(saved, 1, "{,", 7, sessionText);
                }).starts_with("[StandAlone Action Failed BattleResolution] [Battle Result Json Deserialization failed] "));
    // The text that could not be read must still be found in the session text, although the call
    // has thrown.
    EXPECT_NE(sessionText.find("{,"), std::string::npos);
}

}  // namespace sorvane
