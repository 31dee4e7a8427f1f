/*
 * Checks how a batch of actions changes a character and how ongoing quests advance, succeed or
 * lapse. A test puts quests, statuses and opponents into the tables, Build() turns these into game
 * data, and the rules then work on the fixture's charData. Execute runs a batch and logs the
 * notices in order, with the mood at that moment, so a test can tell whether a notice came before
 * or after the values changed. Other tests call the quest functions directly and compare the
 * updates they return. The tables are filled before Build() is called.
 */
#include "simulation/SystemActions.h"

#include "DayTables.h"
#include "foundation/RuleError.h"
#include "model/CombatCharData.h"
#include "model/QuestData.h"
#include "simulation/Quests.h"

namespace sorvane {

using namespace GameSystem;
using Objective = QuestObjectiveType;

class SystemActions : public DayRules {
protected:
    // Puts the quest in the tables and also in the character's list, as if accepted on day 0. The
    // record gets two counters whatever the type, so a quest that needs one leaves the second at
    // 0. The cash reward is 100 times the ID, so quest 1 pays 100.
    void AddQuest(int id, Objective type, int objective, int target = 0, int days = 3) {
        QuestData quest;
        quest.QuestID = id;
        quest.QuestType = type;
        quest.ObjectiveValue = objective;
        quest.QuestTargetID = target;
        quest.QuestTimeLimit = days;
        quest.ExpCost = 40;
        quest.Rewards = {{GameRewardType::Cash, 100 * id, 0}};
        Add(Tables.Quest, &QuestData::QuestID, {quest});
        charData.OngoingQuest.push_back({id, 0, {0, 0}});
    }
    std::vector<ValuePair> Execute(const std::vector<SystemAction>& actions, ClientAction* clientAction = nullptr) {
        // The mood is read while the notice is being sent: 60 or 40 in the log shows whether a
        // loss of 20 had been applied yet.
        auto notify = [this](const std::vector<ValueUpdate>& updates, bool) {
            log += "(";
            for (const ValueUpdate& update : updates) log += Name(update.Type) + " ";
            log += "mood " + std::to_string(charData.MoodIndex) + ")";
        };
        auto notifyStatus = [this](int change, int id) { log += "[" + std::to_string(change) + " #" + std::to_string(id) + "]"; };
        // The character and autoID belong to the fixture, so a second call carries on from the
        // state the first one left. Only the game data is built anew from the tables.
        return ExecuteSystemActions(Build(), charData, actions, autoID, random, notify, notifyStatus, clientAction);
    }

    // Fixed starting values keep runs repeatable, and Google Test creates a new fixture for each
    // test, so no test inherits another's log or random state.
    GameRandom random{1, 0};
    std::string log;
};

TEST_F(SystemActions, StatusesActAtOnceAndValuesTogether) {
    AddStatus(11, CharStatus::Operation::TempValueChange, {{static_cast<int>(CharValueRT::Attack), 5}});
    AddQuest(1, Objective::MaintainMood, 50);
    charData.MoodIndex = 60;
    // The turn, trigger and removal actions pick a status by its AutoID, 7 or 8 here, whereas
    // AddStatusEffect names a StatusID such as 11.
    charData.CharStatus = {{.AutoID = 7, .StatusID = 12, .TurnRemain = 4}, {.AutoID = 8, .StatusID = 13, .StatusValue = 4}};
    autoID = 20;
    ClientAction clientAction;

    // Status actions take effect as they are reached, but the first and last actions are gathered
    // and applied together afterwards. That is why the removal is announced at mood 60 although
    // the mood loss stands first. Adding status 999 yields no notice, while the turn update for 99
    // is announced though no status has that AutoID.
    const std::vector<ValuePair> fieldGuide = Execute(
        {
            {SystemActionType::ValueUpdate, std::vector<ValueUpdate>{{CharValues::Mood, -20, {}}}},
            {SystemActionType::AddStatusEffect, 11},
            {SystemActionType::AddStatusEffect, 999},
            {SystemActionType::UpdateStatusEffectRemainTurn, 7},
            {SystemActionType::UpdateStatusEffectRemainTurn, 99},
            {SystemActionType::UpdateStatusEffectRemainTriggerCount, 8},
            {SystemActionType::RemoveStatusEffect, 7},
            {SystemActionType::TempValueUpdate, std::vector<ValueUpdateRT>{{CharValueRT::Attack, 3}}},
            {SystemActionType::ClearAllExpenses, {}},
            {SystemActionType::ErrorLog, 11},
            {SystemActionType::ValueUpdate, std::vector<ValueUpdate>{{CharValues::EventRecord, 5, {}}}},
        },
        &clientAction);

    // The notice of the failed quest comes last: its mood fell below 50.
    EXPECT_EQ(log, "[1 #20][0 #7][0 #99](CharStatusRemovalNote mood 60)[2 #7](Mood EventRecord mood 60)(QuestExpired mood 40)");
    // The removal note carries StatusID 12, not the AutoID 7 that the action named.
    EXPECT_EQ(clientAction.ValueUpdates, (std::vector<ValueUpdate>{{CharValues::CharStatusRemovalNote, 12, {}},
                                                                   {CharValues::Mood, -20, {}},
                                                                   {CharValues::EventRecord, 5, {}},
                                                                   {CharValues::QuestExpired, 1, {}}}));
    EXPECT_EQ(fieldGuide, (std::vector<ValuePair>{{3, 5}}));
    // 5 from the added status plus 3 from the TempValueUpdate action.
    EXPECT_EQ(charData.TempAttack, 8);
    EXPECT_TRUE(charData.OngoingQuest.empty());
    ASSERT_EQ(charData.CharStatus.size(), 2u);
    // One trigger was used, 4 - 1 = 3. Status 7 is gone, so the one with AutoID 8 has moved to the
    // front.
    EXPECT_EQ(charData.CharStatus[0].StatusValue, 3);
    EXPECT_EQ(charData.CharStatus[1].StatusID, 11);
    // Only the status that was really added took an ID: 20 was handed out, and 999 used up none.
    EXPECT_EQ(autoID, 21);

    log.clear();
    // An empty batch still sends one notice, so a listener must cope with an empty list.
    EXPECT_TRUE(Execute({}).empty());
    EXPECT_EQ(log, "(mood 40)");
}

TEST_F(SystemActions, QuestsCountWhatHappens) {
    const struct {
        Objective type;
        int first, second;
    } counted[] = {{Objective::GainCash, 100, 0}, {Objective::SpendCash, 300, 0},     {Objective::GainMood, 7, 0},
                   {Objective::GainHealth, 9, 0}, {Objective::GainMoodHealth, 7, 9},  {Objective::GainSpiritHealth, 0, 9},
                   {Objective::SpendExp, 0, 0},   {Objective::GainPerformance, 0, 0}, {Objective::None, 0, 0}};
    int id = 0;
    // A target of 1000 is out of reach, so no quest completes and the counters can be read
    // afterwards.
    for (const auto& c : counted) AddQuest(++id, c.type, 1000);
    // Gains and losses are counted apart, not netted: cash of -300 and +100 gives 300 spent and
    // 100 gained. Spirit of -7 leaves the first counter of GainSpiritHealth at 0 instead of
    // lowering it.
    Execute({{SystemActionType::ValueUpdate, std::vector<ValueUpdate>{{CharValues::Cash, -300, {}},
                                                                      {CharValues::Cash, 100, {}},
                                                                      {CharValues::Mood, 7, {}},
                                                                      {CharValues::Spirit, -7, {}},
                                                                      {CharValues::Health, 9, {}}}}});
    for (size_t i = 0; i < std::size(counted); ++i)
        EXPECT_EQ(charData.OngoingQuest[i].QuestProgress, (std::vector{counted[i].first, counted[i].second})) << Name(counted[i].type);

    charData.OngoingQuest.clear();
    AddQuest(21, Objective::BattleParticipationCount, 1);
    AddQuest(22, Objective::DefeatOpponentID, 1, 501);
    AddQuest(23, Objective::DefeatOpponent_TargetStarGrade, 1, 3);
    AddQuest(24, Objective::PerformActionTypeCount, 1, 2);
    AddQuest(25, Objective::AvoidActionTypeForDuration, 1, 2);
    AddQuest(26, Objective::SuccessfulTakeLeaveCount, 1);
    CombatCharData weak, strong;
    weak.CombatantID = 501;
    weak.StarGrade = 2.5f;
    strong.CombatantID = 502;
    strong.StarGrade = 3;
    Add(Tables.NPC, &CombatCharData::CombatantID, {weak, strong});
    const GameData gameData = Build();
    // Five opponents make one battle for quest 21. Quest 22 rises once although 501 is listed
    // twice, while quest 23 counts both entries of 502: grade 3 meets the target of 3, 2.5 does
    // not, and 503, which gets no NPC entry here, adds nothing.
    BattleResolutionQuestUpdate(gameData, charData, {{.ID = 501}, {.ID = 501}, {.ID = 502}, {.ID = 502}, {.ID = 503}});
    TakeLeaveSuccessQuestUpdate(gameData, charData);
    EXPECT_TRUE(ActionTakenQuestUpdate(gameData, charData, ActionType::WorkHard).empty());
    // Slackoff matches the target of quests 24 and 25, so the same action advances the first and
    // breaks the second, which wants it avoided.
    EXPECT_EQ(UpdatesIn(ActionTakenQuestUpdate(gameData, charData, ActionType::Slackoff)),
              (std::vector<ValueUpdate>{{CharValues::QuestExpired, 25, {}}}));
    std::vector<int> progress;
    for (const QuestRecord& record : charData.OngoingQuest) progress.push_back(record.QuestProgress[0]);
    // All six records are still present: these functions move counters and report failures but do
    // not take finished or failed quests off the list.
    EXPECT_EQ(progress, (std::vector{1, 1, 2, 1, 0, 1}));
    // A record whose quest is not in the tables raises an error instead of being skipped.
    charData.OngoingQuest.push_back({999, 0, {0}});
    EXPECT_THROW(ActionTakenQuestUpdate(gameData, charData, ActionType::WorkHard), RuleError);
}

TEST_F(SystemActions, QuestsAreJudgedAtTheEndOfADay) {
    // With a limit of 3 days from day 0, day 3 decides. A counting quest pays as soon as its
    // target is met, while MaintainMood ignores its counter: 100 on day 2 gives nothing, and 0 on
    // day 3 completes it. GainMoodSpirit needs both counters, so 100 and 0 fail.
    const struct {
        const char* name;
        Objective type;
        int progress, day;
        std::vector<ValueUpdate> results;
    } cases[] = {
        {"still running", Objective::GainCash, 99, 2, {}},
        {"reached early", Objective::GainCash, 100, 2, {{CharValues::QuestCompleted, 1, {}}, {CharValues::Cash, 100, {}}}},
        {"time is up", Objective::GainCash, 99, 3, {{CharValues::QuestExpired, 1, {}}}},
        {"one of two counters", Objective::GainMoodSpirit, 100, 3, {{CharValues::QuestExpired, 1, {}}}},
        {"must last", Objective::MaintainMood, 100, 2, {}},
        {"has lasted", Objective::MaintainMood, 0, 3, {{CharValues::QuestCompleted, 1, {}}, {CharValues::Cash, 100, {}}}},
    };
    for (const auto& c : cases) {
        // Otherwise the record of an earlier case would stay at index 0 and be the one changed
        // below.
        charData.OngoingQuest.clear();
        AddQuest(1, c.type, 100);
        charData.OngoingQuest[0].QuestProgress = {c.progress, 0};
        charData.DayElapsed = c.day;
        EXPECT_EQ(UpdatesIn(DayConclusionQuestUpdate(Build(), charData)), c.results) << c.name;
    }
}

TEST_F(SystemActions, TheFeeOfAQuestCountsAsSpentExperience) {
    AddQuest(1, Objective::SpendExp, 100);
    // AddQuest also accepts the quest, but accepting it is what is tested here, so only the table
    // entry is kept.
    charData.OngoingQuest.clear();
    charData.QuestSelection = {2, 1};
    charData.SetExp(60);
    // The quest is already in the list when its fee of 40 is paid, so it counts that fee itself:
    // 60 - 40 = 20 experience left and a progress of 40.
    Execute(GetPartakeQuestActions(charData, *Build().GetQuestData(1)));
    EXPECT_EQ(charData.Exp(), 20);
    EXPECT_EQ(charData.QuestSelection, std::vector{2});
    ASSERT_EQ(charData.OngoingQuest.size(), 1u);
    EXPECT_EQ(charData.OngoingQuest[0].QuestProgress, std::vector{40});
    for (Objective both : {Objective::GainMoodHealth, Objective::GainMoodSpirit, Objective::GainSpiritHealth}) {
        QuestData quest;
        quest.QuestType = both;
        // The returned actions are not run, yet the record is there, because the call itself
        // changes charData. It is taken off again so that one record remains for the check below.
        GetPartakeQuestActions(charData, quest);
        EXPECT_EQ(charData.OngoingQuest.back().QuestProgress.size(), 2u) << Name(both);
        charData.OngoingQuest.pop_back();
    }
    EXPECT_EQ(KindsOf(GetQuestRewardActions(1, {{GameRewardType::StatusEffect, 5, 0}})),
              (std::vector{SystemActionType::ValueUpdate, SystemActionType::ValueUpdate, SystemActionType::AddStatusEffect}));
    EXPECT_FALSE(ErrorCheckPartakeQuest(charData));
    charData.OngoingQuest.resize(3);
    EXPECT_TRUE(ErrorCheckPartakeQuest(charData));

    std::vector<ValueUpdate> updates = {{CharValues::QuestExpired, 1, {}}, {CharValues::Cash, 5, {}}, {CharValues::QuestExpired, 2, {}}};
    // Moves the QuestExpired entries out of the caller's vector and returns them last first, so 1,
    // 2 come back as 2, 1.
    EXPECT_EQ(ExtractFailQuestActions(updates),
              (std::vector<ValueUpdate>{{CharValues::QuestExpired, 2, {}}, {CharValues::QuestExpired, 1, {}}}));
    EXPECT_EQ(updates, (std::vector<ValueUpdate>{{CharValues::Cash, 5, {}}}));
}

TEST_F(SystemActions, QuestsRunOutOnTheirDay) {
    AddQuest(1, Objective::BattleParticipationCount, 5, 0, 3);
    // Taken on day 4 with a limit of 3 days, the quest still runs on day 6 and expires on day 4 +
    // 3 = 7.
    charData.OngoingQuest[0].DayAcquired = 4;
    const GameData gameData = Build();
    charData.DayElapsed = 6;
    EXPECT_TRUE(DayConclusionQuestUpdate(gameData, charData).empty());
    charData.DayElapsed = 7;
    EXPECT_EQ(UpdatesIn(DayConclusionQuestUpdate(gameData, charData)), (std::vector<ValueUpdate>{{CharValues::QuestExpired, 1, {}}}));
}

TEST_F(SystemActions, OnlyTheWantedOpponentCounts) {
    AddQuest(1, Objective::DefeatOpponentID, 1, 2013);
    const GameData gameData = Build();
    BattleResolutionQuestUpdate(gameData, charData, {{.ID = 2012}});
    EXPECT_EQ(charData.OngoingQuest[0].QuestProgress[0], 0);
    BattleResolutionQuestUpdate(gameData, charData, {{.ID = 2012}, {.ID = 2013}});
    EXPECT_EQ(charData.OngoingQuest[0].QuestProgress[0], 1);
}

}  // namespace sorvane
