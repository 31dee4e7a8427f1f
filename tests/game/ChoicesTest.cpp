/*
 * Calls the game manager's methods for a player's choices directly, without any page, and reads
 * the records they leave in the session's AwaitSyncActions list. The first two tests empty that
 * list and drop the pending requests before a choice, so what is found afterwards comes from that
 * one call. The loadout test builds on the state its earlier calls left behind, so its order
 * matters. The remaining tests cover choices that are turned down, which must leave no record, and
 * the size at which waiting records count as too many.
 */
#include <gtest/gtest.h>

#include "../screens/Stage.h"
#include "model/ActionType.h"
#include "model/CompanyData.h"
#include "model/GameEventData.h"
#include "model/GeneralActionData.h"
#include "model/GuildCharData.h"
#include "model/HomeItemData.h"
#include "model/WorkHardAction.h"

namespace sorvane {
namespace {

struct Choices : testing::Test, GameStage {
    Choices() : GameStage([](SceneInitializer&) {}) {}
    CharData& character() { return *player.CharData; }
    // Returned by reference, so a test clears the very list that the manager appends to.
    std::vector<GameAction>& Sent() { return player.GameSession->AwaitSyncActions; }
    // The ID 70 comes back as the first value of the recorded answer in the story; the record of a
    // refreshed event has -1 there instead.
    static GameEventData Event(GameEventType type) {
        GameEventData event;
        event.EventID = 70;
        event.Type = type;
        return event;
    }
};

TEST_F(Choices, AreRecordedForTheServer) {
    GameManager& game = manager();
    using M = MidTurnActionType;
    const GeneralActionData general{.ActionID = 9};
    // Region 3 holds event 33. The exploration case passes the region and expects the event first,
    // then the region: {33, 3, 0}.
    character().RegionExplorationEvents = {{3, 33}};
    // Skill 5 starts out bookmarked, so the same call takes the mark off in one case (second value
    // 0) and puts it back in the next (1). These two cases must stay in this order.
    character().BookMarkedSkills = {5};
    const struct {
        const char* Name;
        std::function<void()> Choose;
        GameActionType Type;
        ActionType Action;
        M MidTurn;
        // Value1 to Value3 of the record. What a choice leaves unused is -1 in the turn actions
        // here, but 0 in mid-turn ones such as the leave or the talent.
        std::array<int, 3> Values;
    } cases[] = {
        {"work",
         [&] { game.ConfirmWorkHardActionChoice({.ActionID = 3}); },
         GameActionType::GameTurnActon,
         ActionType::WorkHard,
         M::None,
         {3, -1, -1}},
        {"leisure",
         [&] { game.ConfirmGeneralActionChoice(ActionType::Leisure, general); },
         GameActionType::GameTurnActon,
         ActionType::Leisure,
         M::None,
         {9, -1, -1}},
        {"leave ends no day",
         [&] { game.ConfirmGeneralActionChoice(ActionType::TakeLeave, general); },
         GameActionType::MidTurnActions,
         ActionType::TakeLeave,
         M::TakeLeave,
         {9, 0, 0}},
        {"job",
         [&] { game.OnConfirmJobChangeActionChoice(4, 2); },
         GameActionType::GameTurnActon,
         ActionType::JobChange,
         M::None,
         {4, 2, -1}},
        {"quest", [&] { game.OnPartakeQuest(8); }, GameActionType::GameTurnActon, ActionType::GetQuest, M::None, {8, -1, -1}},
        {"home",
         [&] { game.OnHomeItemPurchase({.HomeItemID = 11}, 2); },
         GameActionType::GameTurnActon,
         ActionType::HomeImprovement,
         M::None,
         {11, 2, -1}},
        {"refresh",
         [&] { game.RefreshQuestSelection({}); },
         GameActionType::MidTurnActions,
         ActionType::GetQuest,
         M::RefreshActionSelection,
         {6, -1, 0}},
        {"bookmark off",
         [&] { game.SetBookMarkCombatSkill(5, {}); },
         GameActionType::MidTurnActions,
         {},
         M::BookMarkCombatSkill,
         {5, 0, 0}},
        {"bookmark on", [&] { game.SetBookMarkCombatSkill(5, {}); }, GameActionType::MidTurnActions, {}, M::BookMarkCombatSkill, {5, 1, 0}},
        {"talent", [&] { game.SetNewTalents({12}, {}); }, GameActionType::MidTurnActions, {}, M::SetNewTalents, {12, 0, 0}},
        {"quest given up", [&] { game.AbortOngoingQuest(8, {}); }, GameActionType::MidTurnActions, {}, M::RemoveQuest, {8, 0, 0}},
        {"exploration",
         [&] { game.StartRegionExplorationEvent(3); },
         GameActionType::MidTurnActions,
         ActionType::ExplorationEvent,
         M::InitEvent,
         {33, 3, 0}},
        {"campaign",
         [&] { game.StartMainCampaignEvent(5, 0); },
         GameActionType::MidTurnActions,
         ActionType::MainCampaignEvent,
         M::InitEvent,
         {5, -1, 0}},
        {"romance",
         [&] { game.StartRomanceEvent(2, 50); },
         GameActionType::MidTurnActions,
         ActionType::RomanceEvent,
         M::InitEvent,
         {50, 2, 0}},
        {"another event",
         [&] { game.RefreshEvent(Event(GameEventType::Office), -1, false); },
         GameActionType::MidTurnActions,
         ActionType::OfficeEvent,
         M::RefreshOfficeEvent,
         {-1, 0, 0}},
        {"answer in the story",
         [&] { game.OnEventChoiceSelect(Event(GameEventType::MainCampaign), 2, 7, {}); },
         GameActionType::GameTurnActon,
         ActionType::ExplorationEvent,
         M::None,
         {70, 2, 7}},
        {"bill", [&] { game.PayBill(); }, GameActionType::MidTurnActions, {}, M::PayBill, {0, 0, 0}},
    };
    // One player goes through all the cases, so what a case changes in the character is still
    // there for those after it.
    for (const auto& test : cases) {
        Sent().clear();
        game.DropRequests();
        test.Choose();
        // An assertion that ends the test, because the next line reads the first element and an
        // empty list has none.
        ASSERT_EQ(Sent().size(), 1u) << test.Name;
        const GameAction& action = Sent()[0];
        EXPECT_EQ(action.Type, test.Type) << test.Name;
        EXPECT_EQ(action.ActionType, test.Action) << test.Name;
        EXPECT_EQ(action.MidTurnActionType, test.MidTurn) << test.Name;
        EXPECT_EQ((std::array{action.Value1, action.Value2, action.Value3}), test.Values) << test.Name;
    }
    // Leave is recorded as a mid-turn action, so the character has to carry the attempt itself.
    EXPECT_TRUE(character().AttemptedTakeLeave);
}

TEST_F(Choices, OnlyWhatChangesOfALoadoutIsSent) {
    CharCombatSkills& own = character();
    // The second and third special strikes stay at their defaults. The first check below relies on
    // -1 counting as no change for them.
    own.InnerStrengthID = 1, own.UltimateStrikeID = 2, own.SpecialStrike1_ID = 3;
    // Varies the inner strength, the third special strike and that strike's level, and passes the
    // rest as it already is. Each record is cut down to its mid-turn type and first two values.
    const auto set = [&](int innerStrength, int third, int thirdLevel) {
        Sent().clear();
        manager().DropRequests();
        bool isDone = false;
        manager().SetCombatSkillsAction(own, innerStrength, 2, {3, -1, third}, -1, -1, {-1, -1, thirdLevel}, [&] { isDone = true; });
        std::vector<std::array<int, 3>> sent;
        for (const GameAction& action : Sent()) sent.push_back({static_cast<int>(action.MidTurnActionType), action.Value1, action.Value2});
        // With nothing to send the callback runs before the call returns; with something to send
        // it has not run yet.
        EXPECT_EQ(isDone, sent.empty());
        return sent;
    };
    using Sets = std::vector<std::array<int, 3>>;
    EXPECT_EQ(set(1, -1, -1), Sets());
    // A record with 103 carries a level and one with 101 a skill. The place comes next: 2 is the
    // third special strike, 4 the inner strength.
    EXPECT_EQ(set(1, -1, 4), (Sets{{103, 2, 4}}));
    EXPECT_EQ(set(9, -1, 5), (Sets{{101, 4, 9}, {103, 2, 5}}));
    // Inner strength 9 is not sent again, since the call before already put it into the loadout.
    // Level 5 is sent again although it was set before, because putting in skill 6 resets the
    // level of that place.
    EXPECT_EQ(set(9, 6, 5), (Sets{{101, 2, 6}, {103, 2, 5}})) << "a skill that is put in begins at its full level";

    // These are the levels passed in the loop below, so no level differs by itself and a second
    // record can come only from a newly placed skill.
    own.ISLevel = 1, own.USLevel = 2, own.SS1Level = 3, own.SS2Level = 4, own.SS3Level = 5;
    std::array skills = {own.InnerStrengthID, own.UltimateStrikeID, own.SpecialStrike1_ID, own.SpecialStrike2_ID, own.SpecialStrike3_ID};
    for (int& skill : skills) {
        // One place changes per round, the inner strength from 9 to 29 for example. Places changed
        // in earlier rounds already match the loadout and send nothing more.
        skill += 20;
        Sent().clear();
        manager().DropRequests();
        manager().SetCombatSkillsAction(own, skills[0], skills[1], {skills[2], skills[3], skills[4]}, 1, 2, {3, 4, 5}, {});
        // The size is tested first, which keeps both reads inside the list. The two records must
        // name the same place.
        EXPECT_TRUE(Sent().size() == 2 && Sent()[0].Value1 == Sent()[1].Value1) << "so it does in every place: " << skill;
    }

    Sent().clear();
    manager().DropRequests();
    // A guild character goes through the same method, but its change is written straight into its
    // own skills and the callback runs at once.
    GuildCharData fellow;
    bool isDone = false;
    manager().SetCombatSkillsAction(fellow, 7, 2, {3, -1, -1}, -1, -1, {-1, -1, -1}, [&] { isDone = true; });
    EXPECT_TRUE(isDone && Sent().empty()) << "the raised one keeps its own";
    EXPECT_EQ(fellow.Own().InnerStrengthID, 7);
}

TEST_F(Choices, AreRefusedWithAWordWhenSomethingLacks) {
    // Exactly 10 of each, so a cost of 10 may use up everything and 11 is one too many.
    character().SetCash(10);
    character().SetExp(10);
    EXPECT_TRUE(GameManager::HasEnoughCashForAction(10));
    EXPECT_FALSE(GameManager::HasEnoughCashForAction(11));
    EXPECT_FALSE(GameManager::HasEnoughExpForAction(11));
    driver.Frames(3);
    EXPECT_TRUE(driver.Sees(Localization::Get(SystemText::System_NotEnoughMoney)));
    // An event of 0 means that the region has none, and region 4 isn't in the map at all. Both are
    // turned down.
    character().RegionExplorationEvents = {{3, 0}};
    character().RegionGuildEvents = {{3, 0}};
    manager().StartRegionExplorationEvent(3);
    EXPECT_FALSE(manager().StartRegionGuildChallengeEvent(3));
    EXPECT_FALSE(manager().StartRegionGuildChallengeEvent(4));
    EXPECT_TRUE(Sent().empty());
}

TEST_F(Choices, MoreThanTenThatWaitAreUrgent) {
    CharGameSession session;
    // Both lists count together: 6 + 4 = 10 is still within the limit, and the eleventh goes over
    // it.
    session.GameActions.resize(6);
    session.AwaitSyncActions.resize(4);
    EXPECT_FALSE(GameManager::HasReachSyncQueueLimit(session));
    session.GameActions.emplace_back();
    EXPECT_TRUE(GameManager::HasReachSyncQueueLimit(session));
}

}  // namespace
}  // namespace sorvane
