/*
 * Plays whole lives with TestPlayer against the simulation and checks that they end, can be
 * repeated, keep bringing new events and don't depend on how actions are grouped into uploads.
 * Live records the choices and what followed them in the fixture, and the tests read those records
 * afterwards, so Live has to run first. Each call of Live starts the records anew.
 */
#include "../Project.h"
#include "Life.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <set>

#include "foundation/Log.h"
#include "tables/TableFolder.h"

namespace sorvane {

// A whole life on the game's own tables.
class Life : public testing::Test {
protected:
    // Lives by the player's choices, one upload each. Keeps them, where the job changed, and the days of events never met before.
    std::string Live(int playerSeed) {
        UnseededRandom shuffler(1);
        const GameSessionSimulation engine(data, &shuffler);
        ServerCharacter character = ServerCharacter::Create(data, 1001);
        TestPlayer player(data, playerSeed);
        choices.clear();
        jobChanges.clear();
        newEventDays.clear();
        // No event is -1, which is put in beforehand so that it isn't counted as something new.
        std::set<int> met = {-1};
        // The limit ends the loop if a life never reaches its end.
        while (character.Saved.CurrentGameDayPhase != GameDayPhase::GameEndReached && choices.size() < 10000) {
            const int company = character.Saved.CompanyID, jobRank = character.Saved.JobRank;
            choices.push_back(player.Next(character.Saved));
            last = character.Send(engine, choices.back());
            EXPECT_EQ(last.ErrorLog, std::nullopt);
            if (met.insert(character.Saved.OngoingEventID).second) newEventDays.push_back(character.Saved.DayElapsed);
            // One entry for each choice, so that both lists share their index.
            jobChanges.push_back(company != character.Saved.CompanyID || jobRank != character.Saved.JobRank);
        }
        return character.Text;
    }

    const GameData data = LoadGameData(InProject("content/tables"));
    std::vector<Choice> choices;
    std::vector<bool> jobChanges;
    std::vector<int> newEventDays;
    SimulateSession last{{{0, 0}, {0, 0}, {0, 0}, {0, 0}}};
    LogCapture quiet{[](LogLevel, std::string_view) {}};
};

TEST_F(Life, RunsToItsEndAndAgainTheSame) {
    const std::string life = Live(5);
    EXPECT_EQ(last.ResultPCRStatus, PCRStatusEnum::FinishEnding);
    // Five years of 365 days.
    EXPECT_EQ(last.ResultGameDayElapsed, 1825);
    const std::string endings = last.GameEndString.value_or("");
    EXPECT_GT(endings, "");
    EXPECT_LE(std::ranges::count(endings, '~'), 4) << endings << ": no life is everything at once";
    EXPECT_GT(choices.size(), 4000u);
    EXPECT_EQ(Live(5), life);
    EXPECT_NE(Live(6), life);
}

TEST_F(Life, EachYearBringsSomethingNew) {
    Live(7);
    constexpr int daysOfYear = 365, longestWait = 60, fewestInAYear = 30;
    std::array<int, 5> events{};
    int last = 0;
    for (int day : newEventDays) {
        EXPECT_LE(day - last, longestWait) << day;
        last = day;
        // Day 364 is in year 0 and day 365 in year 1. Day 1825 would give 5, so it is counted with
        // the last year.
        ++events.at(std::min(day / daysOfYear, 4));
    }
    for (int year = 0; year < 5; ++year) EXPECT_GE(events[year], fewestInAYear) << year + 1;
}

// A new job sets caps that a running session learns of only when the character is loaded again, so an upload ends there.
TEST_F(Life, UploadsCanBeCutAnywhere) {
    const std::string life = Live(5);
    // Live uses 1 here, so equal texts also show that this seed leaves no trace in the character.
    UnseededRandom shuffler(2);
    const GameSessionSimulation engine(data, &shuffler);
    ServerCharacter character = ServerCharacter::Create(data, 1001);
    std::vector<GameAction> upload;
    size_t uploads = 0;
    auto send = [&] {
        if (upload.empty()) return;
        ++uploads;
        // The exchange leaves an empty list for the next upload. A failed assertion leaves just
        // this lambda, and the test goes on.
        ASSERT_EQ(character.Upload(engine, std::exchange(upload, {})).ErrorLog, std::nullopt) << character.Saved.DayElapsed;
    };
    for (size_t i = 0; i < choices.size(); ++i) {
        if (const auto* action = std::get_if<GameAction>(&choices[i])) {
            upload.push_back(*action);
        } else {
            // Battle results and the bail-out travel alone, so what was gathered before them must
            // go first to keep the order.
            send();
            character.Send(engine, choices[i]);
        }
        if (jobChanges[i]) send();
    }
    send();
    EXPECT_EQ(character.Text, life);
    // Shows that actions really were grouped: 4000 choices must take fewer than 200 of these
    // uploads.
    EXPECT_LT(uploads, choices.size() / 20);
}

}  // namespace sorvane
