/*
 * Replays whole uploads and compares what comes back: the changed character, the client actions to
 * show, the stamina spent and the error text. An upload runs action by action and stops at the
 * first that fails, keeping the result of those before it. Main actions normally end the day,
 * while choices within a day leave it as it is. Most tests change the saved character or the
 * tables first and rely on the first roll of 39, choosing rates just above or below it. Since a
 * replay leaves the saved character alone, one test can run several uploads from the same start.
 */
#include "ReplayRules.h"

namespace sorvane {

class SessionReplay : public ReplayRules {};

TEST_F(SessionReplay, TakesOnlySessionsThatFitTheCharacter) {
    const GameData data = Build();
    const struct {
        // The session may have completed as many actions as the server knows of or one fewer. With
        // 5 on the server, 5 and 4 pass, 3 is too few and 6 too many.
        int input, server;
        size_t actions;
        std::string_view message;
    } cases[] = {
        {5, 5, 1, ""},
        {4, 5, 1, ""},
        {3, 5, 1, "Input Session's Total Action Completed Count is less than character record. [Input: 3[Server: 5]"},
        {6, 5, 1, "Input Session's Total Action Completed Count is exceed than character record. [Input: 6][Server: 5]"},
        {5, 5, 0, "No Actions from Input Session"},
    };
    for (const auto& c : cases) {
        CharGameSession session;
        session.ActionCompleted = c.input;
        // These are default actions, which are counted but do nothing, so an accepted session ends
        // without an error.
        session.AwaitSyncActions.resize(c.actions);
        EXPECT_EQ(MessageOf([&] { GameSessionSimulation(data).ExecuteGameSession(1, saved, session, c.server, gate); }), c.message);
    }
    // Takes both session and character as JSON text, so errors of parsing and of converting the
    // character show up here too.
    auto replay = [&](std::string_view session, std::string_view character) {
        return MessageOf([&] { GameSessionSimulation(data).GetSimulationResult(session, character, 1, 0, gate); });
    };
    EXPECT_EQ(replay(R"({"A":[{"T":1,"A":1,"V1":1}]})", ToJson(saved)), "");
    // The session is valid and the character text breaks off; the next line has it the other way
    // round, with a number where the list of actions belongs.
    EXPECT_TRUE(replay("{}", "{").starts_with("Json Deserialize error: "));
    EXPECT_TRUE(replay(R"({"A":5})", ToJson(saved)).starts_with("Json Deserialize error: "));
    // Valid JSON, but no character template has the id 7, so the failure comes from the conversion
    // and not from parsing.
    saved.CharTemplateID = 7;
    EXPECT_EQ(replay(R"({"A":[{}]})", ToJson(saved)), "CharDataRaw to CharData conversion fail. Invalid char template id 7");
}

TEST_F(SessionReplay, KeepsWhatStoodBeforeAFailure) {
    const std::vector<GameAction> good = {Turn(Main::WorkHard, 1), Turn(Main::Socialize, 30)};
    // Serves as the yardstick: the longer upload has to end in exactly this state.
    const SimulateSession two = Replay(good);
    // There is no office event to refresh to; by then the refresh has been counted and noted.
    std::vector<GameAction> five = good;
    // The third action fails. The two behind it would succeed alone, but must not run any more.
    five.insert(five.end(), {MidTurn(Within::RefreshOfficeEvent), Turn(Main::WorkHard, 2), Turn(Main::WorkHard, 3)});
    const SimulateSession result = Replay(five);

    EXPECT_EQ(two.ErrorLog, std::nullopt);
    // Actions are numbered from 0, so Action 2 is the third.
    EXPECT_EQ(result.ErrorLog, "[Action 2 Sim: False] [Refresh Office Event return -1 <Office Events 0> <Refreshable Count 0>] ");
    EXPECT_EQ(result.ActionProcessed, 2);
    EXPECT_EQ(result.ProcessedActions, good);
    // The failed action is the first of the unfinished ones, followed by those that were not
    // tried.
    EXPECT_EQ(result.UnfinishedActions, std::vector(five.begin() + 2, five.end()));
    // Comparing the whole character text shows that the failed refresh left no trace, not even in
    // counters or seed uses.
    EXPECT_EQ(result.ResultCharData, two.ResultCharData);
    EXPECT_EQ(result.ResultBattleData, two.ResultBattleData);
    EXPECT_EQ(result.ClientActions, two.ClientActions);
    EXPECT_EQ(result.FieldGuideEntries, two.FieldGuideEntries);
    // The refresh had been noted before it failed, so the note has to be taken back with the rest.
    EXPECT_TRUE(result.EventRefreshUses.empty());
    // Two finished turns lead from day 8 to day 10.
    EXPECT_EQ(result.ResultGameDayElapsed, 10);

    // Accessory is an action type but no main action of a turn. As it comes first, the character
    // returned is the saved one, letter for letter.
    const SimulateSession nothing = Replay({Turn(Main::Accessory, 1, 2, 3)});
    EXPECT_EQ(nothing.ErrorLog, "[Action 0 Sim: False] Undefined Game Turn Action [Accessory][Action Values 12,3]");
    EXPECT_EQ(nothing.ResultCharData, ToJson(saved));
}

TEST_F(SessionReplay, UnknownActionsCountAsDone) {
    // A default action and a choice without an effect: both raise the count of processed actions,
    // but take no roll and show nothing.
    const SimulateSession result = Replay({GameAction{}, MidTurn(Within::UnveilAllExplorationEvents)});
    EXPECT_EQ(result.ActionProcessed, 2);
    EXPECT_EQ(result.ResultCharDataRaw.ActionSelectionSeedUse, 0);
    EXPECT_TRUE(result.ClientActions.empty());
}

TEST_F(SessionReplay, GoesOnWithReadyStreams) {
    DayRandomers streams = DayRandomers::Of(saved);
    // A stream with another seed than the saved character's and 5 rolls already taken.
    streams.ActionResultRandomer = GameRandom(77, 5);
    const SimulateSession result = Replay({Turn(Main::WorkHard, 1)}, &streams);
    // The seed and count written to the character are those of the given stream, not the saved
    // 1234. Work takes one roll, so 5 becomes 6.
    EXPECT_EQ(result.ResultCharDataRaw.ActionResultSeed, 77);
    EXPECT_EQ(result.ResultCharDataRaw.ActionResultSeedUse, 6);
    // The caller's streams move on in place, so they can serve the next upload.
    EXPECT_EQ(streams.ActionResultRandomer.UsedCount(), 6);
    EXPECT_EQ(streams.ActionSelectionRandomer.UsedCount(), result.ResultCharDataRaw.ActionSelectionSeedUse);
}

TEST_F(SessionReplay, TellsOfANewUltimateStrike) {
    // Stays empty as long as the ultimate strike and its level are unchanged.
    EXPECT_EQ(Replay({Turn(Main::WorkHard, 1)}).RepresentativeSkill, std::nullopt);
    // The text is id and level: 20201 is the equipped ultimate strike and rises from 1 to 2.
    EXPECT_EQ(Replay({Turn(Main::SpecialStrikeSkillUp, 20201)}).RepresentativeSkill, "20201~2");
    // Slot 3 is that of the ultimate strike; 20101 is known at level 1.
    EXPECT_EQ(Replay({MidTurn(Within::SetCombatSkill, 3, 20101)}).RepresentativeSkill, "20101~1");
    // The lookup of an unknown strike throws out of the replay, so there is no session with an
    // ErrorLog to look at.
    EXPECT_EQ(MessageOf([&] { Replay({MidTurn(Within::SetCombatSkill, 3, 29999)}); }), "Invalid Ultimate Strike [ID 29999]. ");
}

TEST_F(SessionReplay, VeteransNeedTheSecondPartOfTheEvents) {
    saved.Veterancy = 119;
    EXPECT_TRUE(Replay({GameAction{}}).DataParts.empty());
    // 120 is the first value that asks for the part. If it were missing, at would throw and fail
    // the test.
    saved.Veterancy = 120;
    EXPECT_EQ(Replay({GameAction{}}).DataParts.at(DATAPART_CSV::Event), std::set{2});
}

// ---- main actions ----

TEST_F(SessionReplay, MainActionsShowTheirResult) {
    using Clip = ActionAnimClip;
    using Type = ClientActionType;
    // The stream rolls 39, which the rates of 30 for work and 39 for the rest just miss.
    const struct {
        const char* name;
        GameAction action;
        Type type;
        Clip animation;
        // For skills the first value tells the kind, 0 for a technique, 1 for an inner strength
        // and 2 for a strike, and the second is its id. An inner strength that does not exist
        // shows the equipped 15001 instead.
        std::vector<int> values;
        // What the action costs. Inner strength and home improvement are free; the others take 1.
        int stamina;
    } cases[] = {
        {"work", Turn(Main::WorkHard, 2), Type::WorkHardResult, Clip::WorkHard, {2}, 1},
        {"slacking off", Turn(Main::Slackoff, 20), Type::GeneralActionResult, Clip::SlackOff, {20}, 1},
        {"leisure", Turn(Main::Leisure, 1080), Type::GeneralActionResult, Clip::Leisure, {1080}, 1},
        {"a quest", Turn(Main::GetQuest, 1), Type::GeneralActionResult, Clip::GetQuest, {}, 1},
        {"a job", Turn(Main::JobChange, 12, 2), Type::GeneralActionResult, Clip::JobChange, {12}, 1},
        {"a book", Turn(Main::BookPurchase, 1), Type::GeneralActionResult, Clip::BookPurchase, {}, 1},
        {"a technique", Turn(Main::FoundationSkillUp, 30001), Type::GeneralActionResult, Clip::SkillUp, {0, 30001}, 1},
        {"an inner strength", Turn(Main::InnerStrengthSkillUp, 15001), Type::GeneralActionResult, Clip::SkillUp, {1, 15001}, 0},
        {"an unknown inner strength", Turn(Main::InnerStrengthSkillUp, 19999), Type::GeneralActionResult, Clip::SkillUp, {1, 15001}, 0},
        {"a strike", Turn(Main::SpecialStrikeSkillUp, 20101), Type::GeneralActionResult, Clip::SkillUp, {2, 20101}, 1},
        {"the house", Turn(Main::HomeImprovement, 11, 1), Type::GeneralActionResult, Clip::HomeImprovement, {11, 1}, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // Exactly enough for one action, so the remainder shows whether it was charged.
        stamina = 1;
        const SimulateSession result = Replay({c.action});
        ASSERT_EQ(result.ErrorLog, std::nullopt);
        // An assertion, because the next line reads the first element.
        ASSERT_GE(result.ClientActions.size(), 3u);  // and the end of the day, and the next one
        const ClientAction& shown = result.ClientActions[0];
        EXPECT_EQ(shown.Type, c.type);
        EXPECT_EQ(shown.ActionAnimationID, c.animation);
        EXPECT_EQ(shown.IntValues, c.values);
        EXPECT_EQ(stamina, 1 - c.stamina);
        EXPECT_EQ(result.ResultGameDayElapsed, 9);

        // Without stamina the paid actions have to fail on the gate, and the free ones still go
        // through.
        stamina = 0;
        if (c.stamina > 0)
            EXPECT_NE(Replay({c.action}).ErrorLog->find("Stamina Issue [LoginElase Time:  0]["), std::string::npos);
        else
            EXPECT_EQ(Replay({c.action}).ErrorLog, std::nullopt);
    }
}

TEST_F(SessionReplay, AGreatSuccessBringsMore) {
    saved.MoodIndex = 99;  // 20 points
    const SimulateSession work = Replay({Turn(Main::WorkHard, 2)});
    EXPECT_EQ(work.ClientActions[0].ActionAnimationID, ActionAnimClip::WorkHardGS);
    // The saved 1000 and the 25 of the great reward.
    EXPECT_EQ(work.ResultCharDataRaw.Exp, 1025);
    EXPECT_EQ(work.ResultCharDataRaw.NotWorkingCount, 0);
    const SimulateSession rest = Replay({Turn(Main::Mediation, 40)});
    EXPECT_EQ(rest.ClientActions[0].ActionAnimationID, ActionAnimClip::MediationGS);
    // Mediation counts as not working, the work above does not.
    EXPECT_EQ(rest.ResultCharDataRaw.NotWorkingCount, 1);

    // A talent adds its points to its own kind of work: 30 and 10 beat the roll of 39.
    saved.MoodIndex = 50;
    AddTalent(202, {{TalentEffectType::SuccessRateClerical, 10}});
    AddTalent(203, {{TalentEffectType::SuccessRateCreative, 10}});
    for (int talent : {202, 203}) {
        // The character stores talents as ids only, so the replay has to derive their bonuses
        // before it rolls.
        saved.Talents = {talent};
        EXPECT_EQ(Replay({Turn(Main::WorkHard, 2)}).ClientActions[0].ActionAnimationID,
                  talent == 202 ? ActionAnimClip::WorkHardGS : ActionAnimClip::WorkHard);
    }
}

TEST_F(SessionReplay, QuestsHearOfWhatIsDone) {
    const struct {
        const char* name;
        QuestObjectiveType objective;
        int target;
        GameAction action;
    } cases[] = {
        {"work", QuestObjectiveType::PerformActionTypeCount, static_cast<int>(Main::WorkHard), Turn(Main::WorkHard, 1)},
        {"a general action", QuestObjectiveType::PerformActionTypeCount, static_cast<int>(Main::Socialize), Turn(Main::Socialize, 30)},
        {"leave that was granted", QuestObjectiveType::SuccessfulTakeLeaveCount, 0, MidTurn(Within::TakeLeave, 50, 0, Main::TakeLeave)},
    };
    // Needed for the leave alone: 39 and 20 points beat the roll, while at a mood of 50 it would
    // be refused and not counted.
    saved.MoodIndex = 99;
    for (const auto& c : cases) {
        QuestData quest;
        quest.QuestID = 9;
        quest.QuestType = c.objective;
        quest.QuestTargetID = c.target;
        // More than the single step made here, so the quest is not finished and stays in the list
        // with its progress.
        quest.ObjectiveValue = 5;
        quest.QuestTimeLimit = 9;
        Add(Tables.Quest, &QuestData::QuestID, quest);
        // The last number is the progress, which goes from 0 to 1. The quest row is replaced in
        // each round under the same id.
        saved.OngoingQuests = {{9, 8, 0}};
        EXPECT_EQ(Replay({c.action}).ResultCharDataRaw.OngoingQuests, (std::vector<std::vector<int>>{{9, 8, 1}})) << c.name;
    }
}

TEST_F(SessionReplay, LeaveTakesTheCharacterHome) {
    // Leave asked for within the day, as opposed to the main action of a turn at the end of this
    // test.
    const GameAction within = MidTurn(Within::TakeLeave, 50, 0, Main::TakeLeave);
    // The rate of 39 misses the roll of 39. The application is remembered even so, and the
    // character stays at the office.
    const SimulateSession refused = Replay({within});
    EXPECT_EQ(refused.ResultCharDataRaw.CurrentGameDayPhase, GameDayPhase::OfficeStart);
    EXPECT_TRUE(refused.ResultCharDataRaw.AppliedTakeLeave);
    saved.MoodIndex = 99;
    const SimulateSession granted = Replay({within});
    EXPECT_EQ(granted.ResultCharDataRaw.CurrentGameDayPhase, GameDayPhase::HomeStart);
    EXPECT_EQ(granted.ClientActions[0].SceneChange, SceneChangeAction::Home);
    EXPECT_EQ(granted.ClientActions[0].ActionAnimationID, ActionAnimClip::TakeLeaveGS);
    // Going home early does not end the day, so it is still day 8.
    EXPECT_EQ(granted.ResultGameDayElapsed, 8);
    // As a main action leave takes up the whole turn and the next day begins, although it is
    // refused here.
    EXPECT_EQ(Replay({Turn(Main::TakeLeave, 50)}).ResultGameDayElapsed, 9);
}

TEST_F(SessionReplay, AnAcceptedApplicationBeginsTheNextDay) {
    CompanyData company;
    company.CompanyID = 12;
    // Rates of 100 and, further down, -100 lie far enough from the roll that the step up in rank
    // does not decide the outcome.
    company.ApplicationSuccessRate = 100;
    Add(Tables.Company, &CompanyData::CompanyID, company);
    const CharDataRaw result = Replay({Turn(Main::JobChange, 12, 2)}).ResultCharDataRaw;
    EXPECT_EQ(result.CompanyID, 12);
    EXPECT_EQ(result.JobRank, 2);
    // The record keeps the company together with the rank that was taken.
    EXPECT_EQ(result.JobChangeRecord, (std::vector<ValuePair>{{12, 2}}));

    company.CompanyID = 13;
    company.ApplicationSuccessRate = -100;
    Add(Tables.Company, &CompanyData::CompanyID, company);
    const CharDataRaw refused = Replay({Turn(Main::JobChange, 13, 2)}).ResultCharDataRaw;
    // After a refusal the character stays with company 10 and nothing is recorded.
    EXPECT_EQ(refused.CompanyID, 10);
    EXPECT_TRUE(refused.JobChangeRecord.empty());
}

TEST_F(SessionReplay, AnOfficeEventHoldsUpTheEndOfTheDay) {
    GameEventData afterWork = MakeEvent(101, GameEventType::Office);
    // The event needs work done on the same day, so it can only come up after the action has been
    // noted.
    afterWork.Requirements = {{RequirementType::ActionTaken_WorkHard, BoolOperator::ContainKey, 0, 0}};
    AddEvent(afterWork);
    const struct {
        const char* name;
        // During the tutorial the day decides and not the chance: on day 5 even 25 + 75 brings no
        // event, on day 6 it comes without a bonus, and on day 7 there is none again.
        int tutorialStep, day, bonus;
        bool hasEvent;
    } cases[] = {
        {"the roll of 39 misses 25", 0, 8, 0, false},
        {"tutorial, before its first event", 1, 5, 75, false},
        {"tutorial, its first event", 1, 6, 0, true},
        {"tutorial, later", 1, 7, 0, false},
    };
    // The character holds status 5 in every case; the loops only redefine what it adds to the
    // chance.
    saved.CharStatus = {{5, 3, 0}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        AddStatus(5, CharStatus::Operation::EventEncounterRate, {{static_cast<int>(GameEventType::All), c.bonus}});
        saved.TutorialStep = c.tutorialStep;
        saved.DayElapsed = c.day;
        EXPECT_EQ(Replay({Turn(Main::WorkHard, 1)}).ResultCharDataRaw.OngoingEventID, c.hasEvent ? 101 : -1);
        if (!c.hasEvent) continue;
        // The second work comes while the event is still open, which is accepted but does not end
        // the day either.
        const SimulateSession result = Replay({Turn(Main::WorkHard, 1), Turn(Main::WorkHard, 2)});
        // The day goes on until the event is answered; the first work of a day is the one remembered.
        EXPECT_EQ(result.ResultGameDayElapsed, c.day);
        EXPECT_EQ(result.ResultCharDataRaw.CurrentGameDayPhase, GameDayPhase::OfficeEvent);
        // The key is the action type and the value the id of the work. The second work, with id 2,
        // does not overwrite it.
        EXPECT_EQ(result.ResultCharDataRaw.ActionTaken, (OrderedMap<int, int>{{1, 1}}));
        // The open event is announced again after the second work.
        EXPECT_EQ(KindsOf(result), (std::vector{ClientActionType::WorkHardResult, ClientActionType::EventStart,
                                                ClientActionType::WorkHardResult, ClientActionType::EventStart}));
    }

    // A status adds to the chance, up to the roll and no further.
    saved.TutorialStep = 0;
    saved.DayElapsed = 8;
    // 25 + 13 = 38 misses the roll of 39 and 25 + 14 = 39 meets it. Here a chance equal to the
    // roll is enough, whereas a great success needs one point more.
    for (int bonus : {13, 14}) {
        AddStatus(5, CharStatus::Operation::EventEncounterRate, {{static_cast<int>(GameEventType::All), bonus}});
        EXPECT_EQ(Replay({Turn(Main::WorkHard, 1)}).ResultCharDataRaw.OngoingEventID, bonus < 14 ? -1 : 101) << bonus;
    }
}

// ---- choices within a day ----

TEST_F(SessionReplay, RefreshesOfADayCostMoreAndMore) {
    const GameAction work = MidTurn(Within::RefreshActionSelection, 1, 0, Main::WorkHard),
                     rest = MidTurn(Within::RefreshActionSelection, 2, 0, Main::Slackoff);
    // The refreshes of a day share one count across kinds, and each costs as much as there were
    // before it: 0 + 1 + 2 uses up the 3, and the fourth asks for 3 more.
    stamina = 3;
    const SimulateSession result = Replay({work, rest, work, work});
    EXPECT_EQ(stamina, 0);
    // The uses are the count after each successful refresh; the refused one adds none.
    EXPECT_EQ(result.ActionChoiceRefreshUses, (std::vector{1, 2, 3}));
    EXPECT_EQ(result.ResultCharDataRaw.ActionChoiceRefreshCount, 3);
    EXPECT_EQ(result.ErrorLog,
              "[Action 3 Sim: False] [Refresh WorkHard Actions Failed] [Action Values: 1, 0, 0] Stamina Issue [LoginElase Time:  "
              "0][WorkHard Requested Stamina change: -3]");
    // The value names the kind of action refreshed, 2 for slacking off.
    EXPECT_EQ(result.ClientActions[1], (ClientAction{ClientActionType::RefreshActionChoice, {}, {}, {}, {2}}));

    // Quests and books take 10 of this together. The job offers are not processed and leave the
    // remaining 4 alone.
    stamina = 14;
    const SimulateSession month = Replay({MidTurn(Within::RefreshActionSelection, 6, 0, Main::GetQuest),
                                          MidTurn(Within::RefreshActionSelection, 104, 0, Main::BookPurchase),
                                          MidTurn(Within::RefreshActionSelection, 7, 0, Main::JobChange)});
    EXPECT_EQ(stamina, 4);
    EXPECT_EQ(month.ActionProcessed, 2);
    EXPECT_EQ(month.ResultCharDataRaw.QuestSelection.size(), 3u);
    // Unlike the daily refreshes, these send nothing to show.
    EXPECT_TRUE(month.ClientActions.empty());
    // Tournaments have no choice to refresh, so the type itself is refused.
    EXPECT_EQ(Replay({MidTurn(Within::RefreshActionSelection, 100, 0, Main::Tournament)}).ErrorLog,
              "[Action 0 Sim: False] Undefined Refresh Action Type: [Tournament]");
}

TEST_F(SessionReplay, SmallChoicesChangeTheirValueAlone) {
    // Quest 1 is there twice. Removing it takes out the first entry only, and removing quest 9,
    // which is not under way, does nothing.
    saved.OngoingQuests = {{1, 3, 0}, {2, 3, 0}, {1, 4, 0}};
    // Already marked: marking it again and then unmarking it once has to leave only 20101.
    saved.BookMarkedSkills = {20201};
    // A level chosen for the first strike, which must not carry over to the strike that replaces
    // it.
    saved.SS1Level = 3;
    // Slots 0 to 2 hold the special strikes, 3 the ultimate strike and 4 the inner strength.
    // Setting a level for slot 7 changes nothing and is no error.
    const SimulateSession result = Replay({
        MidTurn(Within::SetCombatSkill, 0, 20102),
        MidTurn(Within::SetCombatSkill, 1, 20103),
        MidTurn(Within::SetCombatSkill, 2, 20104),
        MidTurn(Within::SetCombatSkill, 3, 20101),
        MidTurn(Within::SetCombatSkill, 4, 15001),
        MidTurn(Within::SetCombatSkillLevel, 3, 1),
        MidTurn(Within::SetCombatSkillLevel, 7, 5),
        MidTurn(Within::BookMarkCombatSkill, 20201, 1),
        MidTurn(Within::BookMarkCombatSkill, 20101, 1),
        MidTurn(Within::BookMarkCombatSkill, 20201, 0),
        MidTurn(Within::RemoveQuest, 1),
        MidTurn(Within::RemoveQuest, 9),
        MidTurn(Within::SetNewTalents, 201),
        MidTurn(Within::UnveilSingleExplorationEvent, 4),
    });
    ASSERT_EQ(result.ErrorLog, std::nullopt);
    const CharDataRaw& character = result.ResultCharDataRaw;
    const std::array slots = {character.SpecialStrike1_ID, character.SpecialStrike2_ID, character.SpecialStrike3_ID,
                              character.UltimateStrikeID, character.InnerStrengthID};
    EXPECT_EQ(slots, (std::array{20102, 20103, 20104, 20101, 15001}));
    EXPECT_EQ(character.SS1Level, -1) << "the chosen level was that of the former strike";
    EXPECT_EQ(character.USLevel, 1);
    EXPECT_EQ(character.BookMarkedSkills, std::vector{20101});
    EXPECT_EQ(character.OngoingQuests, (std::vector<std::vector<int>>{{2, 3, 0}, {1, 4, 0}}));
    EXPECT_EQ(character.Talents, std::vector{201});
    // The talent's starting money adds 500 and the forecast of one region costs 200.
    EXPECT_EQ(character.Cash, 5000 + 500 - 200);
    EXPECT_EQ(character.RegionExplorationForecast, (OrderedMap<int, bool>{{4, true}}));
    // Only the payment for the forecast is shown; the money from the talent arrives without a
    // client action.
    ASSERT_EQ(result.ClientActions.size(), 1u);
    EXPECT_EQ(result.ClientActions[0].ValueUpdates, (std::vector<ValueUpdate>{{CharValues::Cash, -200, {}}}));
}

TEST_F(SessionReplay, ANewTalentHelpsFromTheSameUploadOn) {
    AddTalent(202, {{TalentEffectType::PerformanceReward, 100}});
    const GameAction talent = MidTurn(Within::SetNewTalents, 202), work = Turn(Main::WorkHard, 1);
    // Talent and work in one upload have to give the same character text as two uploads, so the
    // bonuses must be worked out again as soon as the talent is set.
    const std::string together = Replay({talent, work}).ResultCharData;
    // Has to run before saved is replaced, as it measures the work without the talent.
    const int without = Replay({work}).ResultCharDataRaw.Performance;
    // Carries the state over as a second upload would find it, seed uses included.
    saved = Replay({talent}).ResultCharDataRaw;
    const SimulateSession later = Replay({work});
    EXPECT_EQ(later.ResultCharData, together);
    // Guards against both ways agreeing merely because the talent had no effect in either.
    EXPECT_GT(later.ResultCharDataRaw.Performance, without);
}

}  // namespace sorvane
