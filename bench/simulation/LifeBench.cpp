/*
 * Measures how fast the simulation replays a whole life, once with an upload for every action and
 * once with actions gathered into long uploads. The life is played a single time by a TestPlayer,
 * which records its choices and the places where an upload has to end. Both benchmarks then start
 * from the same new character and feed it those choices, so the cost of choosing stays out of the
 * timing.
 */
#include <benchmark/benchmark.h>

#include "../../tests/Project.h"
#include "../../tests/simulation/Life.h"
#include "foundation/Log.h"
#include "tables/TableFolder.h"

namespace sorvane {
namespace {

// One life of 1826 days on the game's own tables, with its choices known beforehand.
struct RecordedLife {
    // Data is filled by its own initializer before this body runs, so the tables are ready for the
    // engine, the character and the player.
    RecordedLife() {
        LogCapture quiet([](LogLevel, std::string_view) {});
        const GameSessionSimulation engine(Data);
        ServerCharacter character = ServerCharacter::Create(Data, 1001);
        TestPlayer player(Data, 5);
        while (character.Saved.CurrentGameDayPhase != GameDayPhase::GameEndReached) {
            // Copied before the choice is sent, since sending changes the saved character and the
            // comparison below needs the values from before.
            const int company = character.Saved.CompanyID, jobRank = character.Saved.JobRank;
            Choices.push_back(player.Next(character.Saved));
            character.Send(engine, Choices.back());
            EndsUpload.push_back(company != character.Saved.CompanyID || jobRank != character.Saved.JobRank);
        }
    }

    const GameData Data = LoadGameData(InProject("content/tables"));
    std::vector<Choice> Choices;
    std::vector<bool> EndsUpload;  // a new job sets caps that the next upload learns of
};

const RecordedLife& Recorded() {
    static const RecordedLife life;
    return life;
}

// As a client that is always online sends them.
void OneUploadAnAction(benchmark::State& state) {
    const RecordedLife& life = Recorded();
    LogCapture quiet([](LogLevel, std::string_view) {});
    const GameSessionSimulation engine(life.Data);
    for (auto _ : state) {
        ServerCharacter character = ServerCharacter::Create(life.Data, 1001);
        for (const Choice& choice : life.Choices) {
            // Reads the character back from its text before each choice, so this parsing is part
            // of the price of every upload.
            character.Saved = GameSessionSimulation::GetCharDataRaw(character.Text);
            benchmark::DoNotOptimize(character.Send(engine, choice).GetClienActionJson());
        }
    }
    state.counters["actions"] = static_cast<double>(life.Choices.size());
}
BENCHMARK(OneUploadAnAction)->Unit(benchmark::kMillisecond);

// As many actions in one upload as battles allow.
void LongUploads(benchmark::State& state) {
    const RecordedLife& life = Recorded();
    LogCapture quiet([](LogLevel, std::string_view) {});
    const GameSessionSimulation engine(life.Data);
    for (auto _ : state) {
        ServerCharacter character = ServerCharacter::Create(life.Data, 1001);
        std::vector<GameAction> upload;
        auto send = [&] {
            // The exchange leaves the list empty, so a second call in a row sends nothing.
            if (!upload.empty()) benchmark::DoNotOptimize(character.Upload(engine, std::exchange(upload, {})).GetClienActionJson());
        };
        for (size_t i = 0; i < life.Choices.size(); ++i) {
            if (const auto* action = std::get_if<GameAction>(&life.Choices[i])) {
                upload.push_back(*action);
            } else {
                // Actions gathered so far go first: a choice of another kind must meet the
                // character as they left it.
                send();
                character.Send(engine, life.Choices[i]);
            }
            // Flushes right after the action that changed the company or job rank, so the next
            // upload begins with the new caps.
            if (life.EndsUpload[i]) send();
        }
        send();
        // A replay that strays from the recorded life would measure other work, so it is reported
        // as an error instead of a time.
        if (character.Saved.CurrentGameDayPhase != GameDayPhase::GameEndReached) state.SkipWithError("the life did not reach its end");
    }
    state.counters["actions"] = static_cast<double>(life.Choices.size());
}
BENCHMARK(LongUploads)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace sorvane
