/*
 * Checks the registry of game data: how its lookups and indexes answer, how it shares rows with
 * the downloaded tables, and how one registry is put into use. The helpers make rows with just the
 * members that a test needs; Union puts them into a VersionData, and GameData::Build makes the
 * registry from that. Lookups by id see rows that are merged later, while the event indexes are
 * fixed when the registry is built. The last two tests go through MakeInstance, which sets the
 * registry shared by the whole program, so each installs its own.
 */
#include "model/GameData.h"

#include <gtest/gtest.h>

#include "foundation/Log.h"
#include "model/BookData.h"
#include "model/CombatCharData.h"
#include "model/EndingData.h"
#include "model/GameDataManager.h"
#include "model/GameEventData.h"
#include "model/GeneralActionData.h"
#include "model/InnerStrengthData.h"
#include "model/SpecialStrikeData.h"
#include "model/VersionData.h"

namespace sorvane {
namespace {

GameEventData Event(int id, int pool, GameEventType type, std::string name = {}) {
    GameEventData event;
    event.EventID = id;
    event.PoolID = pool;
    event.Type = type;
    event.EventName = std::move(name);
    return event;
}

GeneralActionData Action(int id, ActionType type) {
    GeneralActionData action;
    action.ActionID = id;
    action.ActionType = type;
    return action;
}

// Makes a table whose rows hold nothing but their ids, in the order given. The member pointer
// fills the id here and then goes on to the table as its key.
template <class Row>
CSVData<Row> TableOf(std::initializer_list<int> ids, int Row::*id) {
    std::vector<Row> rows(ids.size());
    size_t next = 0;
    for (int value : ids) rows[next++].*id = value;
    return {std::move(rows), id};
}

// Keeps order and repeats, since the comparisons check both.
std::vector<int> Ids(const GameData::Rows<GameEventData>& events) {
    std::vector<int> ids;
    for (const GameEventData* event : events) ids.push_back(event->EventID);
    return ids;
}

using List = std::vector<int>;

}  // namespace

TEST(GameData, FindsEventsByPoolAndTypeInTableOrder) {
    VersionData tables;
    std::vector<GameEventData> rows = {
        Event(9, 1, GameEventType::Office),       Event(2, 2, GameEventType::MainCampaign),
        Event(5, 1, GameEventType::MainCampaign), Event(2, 1, GameEventType::Exploration),  // its id is taken: left out
        Event(4, 2, GameEventType::MainCampaign),
    };
    // The flag has to be set before Union takes the rows over.
    rows[2].IsRareEvent = true;
    tables.Event.Union({rows, &GameEventData::EventID});
    const GameData data = GameData::Build(tables);

    EXPECT_EQ(Ids(data.GetEventsByPoolID(1)), (List{9, 5}));
    // The pools answer in the order asked for: 2 gives events 2 and 4, 77 has none, 1 gives 9 and
    // 5, and the second 2 gives its events again.
    EXPECT_EQ(Ids(data.GetEventsByPoolIDs({2, 77, 1, 2})), (List{2, 4, 9, 5, 2, 4}));
    EXPECT_EQ(Ids(data.GetEventsByType(GameEventType::MainCampaign)), (List{2, 5, 4}));
    EXPECT_TRUE(data.GetEventsByType(GameEventType::Exploration).empty());
    EXPECT_EQ(Ids(GameData::FilterEventsByType(data.GetEventsByPoolID(1), GameEventType::Office)), (List{9}));
    EXPECT_EQ(Ids(data.GetMainCampaignEvents(2)), (List{2, 4}));
    // -1 asks for the campaign events of all pools, in table order.
    EXPECT_EQ(Ids(data.GetMainCampaignEvents(-1)), (List{2, 5, 4}));
    EXPECT_EQ(Ids(data.GetOfficeEvents()), (List{9}));
    EXPECT_EQ(Ids(data.GetRareEvents()), (List{5}));
}

TEST(GameData, SplitsGeneralActionsByType) {
    VersionData tables;
    tables.GeneralAction.Union({{Action(1, ActionType::Leisure), Action(2, ActionType::WorkHard), Action(3, ActionType::Slackoff),
                                 Action(4, ActionType::Mediation), Action(5, ActionType::Slackoff)},
                                &GeneralActionData::ActionID});
    const GameData data = GameData::Build(tables);

    List ids;
    for (const GeneralActionData* action : data.GetGeneralActionFullList()) ids.push_back(action->ActionID);
    // The list is grouped by type, Slackoff first, then Mediation and Leisure, with table order
    // inside a group. The WorkHard action is not part of it.
    EXPECT_EQ(ids, (List{3, 5, 4, 1}));
    EXPECT_EQ(data.GetGeneralActionByTypeID(ActionType::Mediation, 4), data.GetMeditationAction(4));
    EXPECT_NE(data.GetMeditationAction(4), nullptr);
    // The id must belong to the type asked for: action 3 exists but is a Slackoff. WorkHard finds
    // nothing here even with its own id.
    EXPECT_EQ(data.GetGeneralActionByTypeID(ActionType::Mediation, 3), nullptr);
    EXPECT_EQ(data.GetGeneralActionByTypeID(ActionType::WorkHard, 2), nullptr);
}

TEST(GameData, GivesTheStandInRows) {
    VersionData tables;
    tables.NPC.Union(TableOf({7, 9990}, &CombatCharData::CombatantID));
    tables.SpecialStrike.Union(TableOf({20101}, &SpecialStrikeData::SpecialStrikeID));
    tables.InnerStrength.Union(TableOf({15001}, &InnerStrengthData::InnerStrengthID));
    tables.Ending.Union(TableOf({999}, &EndingData::EndingID));
    GameData data = GameData::Build(tables);
    // The slide sequences are set on the finished registry, as the tables above bring none.
    data.SlideSequenceDict = std::make_shared<GameTable<SlideShowSequence>>(
        ListToDict(std::vector<SlideShowSequence>{{.SequenceID = 1}, {.SequenceID = 2}}, &SlideShowSequence::SequenceID));

    EXPECT_EQ(data.GetNPCCombatant(5), nullptr);
    EXPECT_EQ(data.GetNPCCombatant(5, true)->CombatantID, 9990);
    EXPECT_EQ(data.GetNPCCombatant(7, true)->CombatantID, 7);
    EXPECT_EQ(data.GetSpecialStrike(5), nullptr);
    EXPECT_EQ(data.GetSpecialStrike(5, true)->SpecialStrikeID, 20101);
    EXPECT_EQ(data.GetInnerStrength(5), nullptr);
    EXPECT_EQ(data.GetInnerStrength(5, true)->InnerStrengthID, 15001);
    EXPECT_EQ(data.GetEndingData(5)->EndingID, 999);
    EXPECT_EQ(data.GetBaseDaySalary(5), 0);

    std::string log;
    // Declared after log, because the callback writes to it and must be gone before it is
    // destroyed.
    LogCapture capture([&](LogLevel, std::string_view text) { log += text; });
    EXPECT_EQ(data.GetSlideSeqeunceData(2)->SequenceID, 2);
    EXPECT_EQ(log, "");
    // An unknown sequence is answered with sequence 1 and a message, where the known one before
    // left the log empty.
    EXPECT_EQ(data.GetSlideSeqeunceData(5)->SequenceID, 1);
    EXPECT_EQ(log, "Invalid Tutoral ID 5");
}

TEST(GameData, SeesPartsThatArriveLater) {
    // Held by a pointer so that the test can destroy the tables while the registry lives on.
    auto tables = std::make_unique<VersionData>();
    tables->Event.Union({{Event(1, 1, GameEventType::Office, "old")}, &GameEventData::EventID, 1, "one", 7});
    const GameData data = GameData::Build(*tables);
    const GameEventData* held = data.GetEventData(1);

    // This part brings a row 2 and another row 1. The lookup then gives the new row 1, but key 1
    // keeps its place at the front although 2 comes first here. The raw texts of both parts are
    // kept, and the version stays at the 7 of the first.
    tables->Event.Union(
        {{Event(2, 1, GameEventType::Office), Event(1, 5, GameEventType::Office, "new")}, &GameEventData::EventID, 2, "two", 8});
    EXPECT_EQ(tables->Event.Version, 7);
    EXPECT_EQ(tables->Event.Raws, (OrderedMap<int, std::string>{{1, "one"}, {2, "two"}}));
    EXPECT_EQ(data.GetEventData(1)->EventName, "new");
    EXPECT_NE(data.GetEventData(2), nullptr);
    EXPECT_EQ((*data.EventDict->begin()).first, 1);

    // The indexes keep the rows they had, and those stay good even without the downloaded tables.
    tables.reset();
    ASSERT_EQ(data.GetEventsByPoolID(1), (GameData::Rows<GameEventData>{held}));
    EXPECT_EQ(held->EventName, "old");
    // The new row 1 belongs to pool 5, but the index was made before it arrived.
    EXPECT_TRUE(data.GetEventsByPoolID(5).empty());
}

TEST(GameDataManager, CompletesTheRegistryInUse) {
    VersionData tables;
    tables.Version = 3;
    tables.Book.Union(TableOf({1}, &BookData::BookID));
    // data refers to the registry in use, so what the manager loads below can be seen through it.
    GameData& data = GameData::MakeInstance(GameData::Build(tables));
    // Book 3 here against book 1 in the registry shows whose tables are in use after each load.
    const auto copy = std::make_shared<VersionData>();
    copy->Book.Union(TableOf({3}, &BookData::BookID));
    GameDataManager local;
    local.ServerTables = copy;
    // Two default items share the id 0, which is what brings about the message on a repeated key.
    local.ItemList.resize(2);
    local.Slides.resize(1);
    local.AbilityList = {{.AbilityID = 2, .Description = "first"}, {.AbilityID = 2, .Description = "second"}};

    std::string log;
    LogCapture capture([&](LogLevel, std::string_view text) { log += text; });
    // With false the registry keeps its own tables and gains the local slides and abilities. Of
    // two abilities with one id the first is kept, without a message.
    local.LoadLocalDatabase(false);
    EXPECT_NE(data.GetBookData(1), nullptr);
    EXPECT_EQ(data.SlideSequenceDict->size(), 1u);
    EXPECT_EQ(data.GetAbilityData(static_cast<AbilityType>(2))->Description, "first");
    EXPECT_EQ(log, "");

    // With true the books come from ServerTables, so book 1 gives way to book 3. The version stays
    // at 3, and the repeated item key is now reported.
    local.LoadLocalDatabase(true);
    EXPECT_EQ(data.GetBookData(1), nullptr);
    EXPECT_NE(data.GetBookData(3), nullptr);
    EXPECT_EQ(data.SlideSequenceDict->size(), 1u);
    EXPECT_EQ(data.Version, 3);
    EXPECT_EQ(log, "Item Dict already contains Key: 0");
}

TEST(GameData, BuildingLeavesTheRegistryInUseAlone) {
    // A registry that was not built from tables answers null instead of failing.
    EXPECT_EQ(GameData().GetAccountItem(1), nullptr);
    VersionData tables;
    tables.Version = 3;
    GameData& used = GameData::MakeInstance(GameData::Build(tables));
    tables.Version = 4;
    EXPECT_EQ(GameData::Build(tables).Version, 4);
    // The address shows that the same registry is still in use, and the version below that Build
    // did not write into it.
    EXPECT_EQ(GameData::Instance().get(), &used);
    EXPECT_EQ(used.Version, 3);
}

}  // namespace sorvane
