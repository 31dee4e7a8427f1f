// How the game's own tables let a life come to its end.

#include <gtest/gtest.h>

#include <algorithm>
#include <map>

#include "../Project.h"
#include "Life.h"
#include "foundation/Log.h"
#include "model/CharacterSave.h"
#include "model/EndingData.h"
#include "model/GameValues.h"
#include "simulation/Endings.h"
#include "simulation/EventOptions.h"
#include "simulation/Events.h"
#include "simulation/Requirements.h"
#include "tables/TableFolder.h"

namespace sorvane {

// Every test gets a fixture of its own, and so its own load of the tables. A character is either
// put late into life by Seasoned or played from the first day by Live; both are then judged by the
// endings that GetGameEndingList grants.
class Fates : public testing::Test {
protected:
    // Only these three fields are set by hand, without playing the days, so the rest of the
    // character is still that of a newcomer. The assembled result is dereferenced unchecked: the
    // template must exist in the tables.
    CharData Seasoned(int templateID) {
        CharData c = *GameSystem::AssembleCharDataFromRecord(ServerCharacter::Create(data, templateID).Text, 3, 1, "Tom", {}, data);
        c.Veterancy = 150;
        c.DayElapsed = 1500;
        c.UnlockKeys[GameValues::FirstExplorationEventID] = 1;
        return c;
    }
    // Lives through an event as far as its keys go.
    static void Choose(CharData& c, const GameEventData& event, int optionID) {
        // Looks the option up by its OptionID, not by its position; the result is used unchecked,
        // so the event must have such an option.
        const auto option = std::ranges::find(event.Options, optionID, &EventOption::OptionID);
        // Other rewards are skipped, so money and attributes stay as they were whatever is chosen.
        for (const CharReward& reward : option->Rewards)
            if (reward.Type == GameRewardType::UnlockKeySet) c.UnlockKeys[reward.Value] = reward.Value2;
        ++c.EventRecord[event.EventID];
    }
    // Each ending ID in the list must have an entry in the tables, since its data is dereferenced
    // at once.
    int CountEndings(const CharData& c, EndingType type) {
        return static_cast<int>(
            std::ranges::count_if(GameSystem::GetGameEndingList(data, c), [&](int id) { return data.GetEndingData(id)->Type == type; }));
    }

    // The endings of a whole life whose days at the office are all spent alike.
    std::vector<int> Live(ActionType atOffice) {
        // The constants here and for the player are the same in every call, so two lives differ by
        // what is done at the office.
        UnseededRandom shuffler(1);
        const GameSessionSimulation engine(data, &shuffler);
        ServerCharacter character = ServerCharacter::Create(data, 1003);
        TestPlayer player(data, 4);
        while (character.Saved.CurrentGameDayPhase != GameDayPhase::GameEndReached) {
            const CharDataRaw& c = character.Saved;
            Choice choice = player.Next(c);
            const auto* action = std::get_if<GameAction>(&choice);
            // Only the turn at the start of office hours is replaced; in other phases the player's
            // own choice stands. The pointer is null when the choice isn't a GameAction, so it's
            // tested first.
            if (action && action->Type == GameActionType::GameTurnActon && c.CurrentGameDayPhase == GameDayPhase::OfficeStart)
                choice = DailyLife::Main(c, atOffice, c.ActionSelection.at(atOffice).front());
            const SimulateSession session = character.Send(engine, choice);
            // A choice that isn't processed would leave the loop with no sure way to its end, so
            // the life stops here with the session's own error.
            if (session.ActionProcessed == 0) throw std::runtime_error(session.ErrorLog.value_or("a choice was not taken"));
        }
        return GameSystem::GetGameEndingList(data, *GameSystem::AssembleCharDataFromRecord(character.Text, 3, 1, "Tom", {}, data));
    }

    const GameData data = LoadGameData(InProject("content/tables"));
    LogCapture quiet{[](LogLevel, std::string_view) {}};
};

// One way takes the first option in all five chapters, the other the second, so each template is
// led through its campaign twice.
TEST_F(Fates, EitherWayThroughACampaignLeadsToItsEnding) {
    for (const auto& [id, charTemplate] : *data.CharTemplates)
        for (const size_t way : {0u, 1u}) {
            SCOPED_TRACE(testing::Message() << "character " << id << ", option " << way);
            CharData c = Seasoned(id);
            std::vector<int> lastChoices;
            for (int chapter = 1; chapter <= 5; ++chapter) {
                // Checked before each choice, so the ending may not come before the fifth chapter
                // is lived through.
                EXPECT_EQ(CountEndings(c, EndingType::CharacterCampaign), 0);
                const auto open = GameSystem::GetMainCampaignEvents(data, c);
                // An assertion that stops the test, as open[0] is read next and an empty list has
                // no such element.
                ASSERT_EQ(open.size(), 1u);
                EXPECT_EQ(open[0]->CampaignOrder, chapter);
                lastChoices = GameSystem::GetEventOption(data, c, *open[0], false);
                ASSERT_EQ(lastChoices.size(), 2u);
                Choose(c, *open[0], lastChoices[way]);
            }
            // These are the options offered in the fifth chapter, before the last choice. The
            // second of them has ID 2 for who took the first option each time, and ID 3 for the
            // other, so earlier choices change what is offered.
            EXPECT_EQ(lastChoices[1], way == 0 ? 2 : 3) << "what was chosen first counts to the last";
            EXPECT_TRUE(GameSystem::GetMainCampaignEvents(data, c).empty());
            EXPECT_EQ(CountEndings(c, EndingType::CharacterCampaign), 1);
        }
}

TEST_F(Fates, OneHeartIsGivenOnce) {
    for (const int loved : {1, 2, 3}) {
        CharData c = Seasoned(1001);
        // All three are at 100 together, so that the three questions are open at once and only the
        // choice decides between them.
        c.RomanceProgress = {{1, 100}, {2, 100}, {3, 100}};
        EXPECT_EQ(CountEndings(c, EndingType::Romance), 0) << "nobody has been asked";
        std::map<int, const GameEventData*> questions;
        // Gathers the romance events open to the character as he is now, by the value that their
        // first option sets a key to. It captures by reference, so calling it again after Choose
        // shows what the choice has closed.
        auto ask = [&] {
            questions.clear();
            for (const GameEventData* event : data.GetEventsByType(GameEventType::Romance))
                if (GameSystem::PassGeneralEventRequirements(data, c, event->Requirements))
                    for (const CharReward& reward : event->Options[0].Rewards)
                        if (reward.Type == GameRewardType::UnlockKeySet) questions[reward.Value2] = event;
        };
        ask();
        ASSERT_EQ(questions.size(), 3u);
        Choose(c, *questions[loved], 1);
        ask();
        EXPECT_TRUE(questions.empty());
        const std::vector<int> endings = GameSystem::GetGameEndingList(data, c);
        EXPECT_EQ(CountEndings(c, EndingType::Romance), 1);
        // The ending follows from the number of the one chosen: for 2 it is 302.
        EXPECT_EQ(std::ranges::count(endings, 300 + loved), 1);
    }
}

// Both lives start from the same template and constants. Each of the two endings must come exactly
// once in one life and not at all in the other, so neither can be had regardless of how the days
// were spent.
TEST_F(Fates, HowOneLivedDecidesTheEnd) {
    constexpr int slacker = 206, neverIdle = 207;
    const std::vector<int> worked = Live(ActionType::WorkHard), rested = Live(ActionType::Slackoff);
    EXPECT_EQ(std::ranges::count(worked, neverIdle), 1);
    EXPECT_EQ(std::ranges::count(worked, slacker), 0);
    EXPECT_EQ(std::ranges::count(rested, slacker), 1);
    EXPECT_EQ(std::ranges::count(rested, neverIdle), 0);
}

}  // namespace sorvane
