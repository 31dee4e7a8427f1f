#include <benchmark/benchmark.h>

#include <cstdlib>
#include <ctime>
#include <new>
#include <vector>

#include "../../tests/Project.h"
#include "battle/BattleModule.h"
#include "foundation/UnseededRandom.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "tables/TableFolder.h"

// Complete headless battles on one core, and how much of the time goes into memory allocation.

namespace {

// The sizes that a battle asks for, kept while somebody counts.
std::vector<size_t>* sizes = nullptr;

}  // namespace

[[gnu::noinline]] void* operator new(size_t size) {
    if (sizes && sizes->size() < sizes->capacity()) sizes->push_back(size);
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace sorvane {
namespace {

// Fights as the game has them: characters like its opponents in the battles of its events.
struct Fights {
    std::shared_ptr<const GameData> Data = std::make_shared<GameData>(LoadGameData(InProject("content/tables")));
    std::vector<BattleRequest> Requests;
    GameData::Rows<CombatCharData> Fighters = Data->GetNPCFullList();
    UnseededRandom Unseeded{1};
    BattleModule Battle{Data, Unseeded};

    Fights() {
        for (const auto& [ID, event] : *Data->EventDict)
            for (const EventOption& option : event->Options)
                if (option.OpponentList)
                    Requests.push_back({.Type = BattleType::DayEvent, .BattleID = ID, .EventSelection = option.OptionID});
    }

    // From set-up to result; the player goes round the board. Returns the player's moves.
    int Play(size_t number) {
        const CombatCharData& fighter = *Fighters[number * 7 % Fighters.size()];
        Battle.SinglePlayBattleSetup(GameRandom(static_cast<int>(number), 0), {fighter}, Requests[number % Requests.size()]);
        Battle.StartBattle();
        int moves = 0;
        while (Battle.CurrentGameState == BattleModule::GameState::Ongoing && moves < 300) {
            int slot = moves++ * 4 % 9;
            while (Battle.MatrixStateDict[slot] != MatrixState::Neutral) slot = (slot + 1) % 9;
            Battle.MatrixSlotHit(slot);
        }
        benchmark::DoNotOptimize(Battle.GetBattleResult(0));
        return moves;
    }
};

// Of this process alone, however busy the machine is.
double Seconds() { return static_cast<double>(std::clock()) / CLOCKS_PER_SEC; }

double SecondsToAllocate(const std::vector<size_t>& asked) {
    // As many blocks live at a time as a battle holds on average.
    constexpr size_t live = 64;
    std::vector<void*> blocks(live);
    const double start = Seconds();
    for (int round = 0; round < 100; ++round)
        for (size_t i = 0; i < asked.size(); ++i) {
            void*& block = blocks[i % live];
            std::free(block);
            benchmark::DoNotOptimize(block = std::malloc(asked[i]));
        }
    const double time = Seconds() - start;
    for (void* block : blocks) std::free(block);
    return time / 100;
}

void HeadlessBattle(benchmark::State& state) {
    Fights fights;
    int64_t moves = 0;
    size_t number = 0;
    const double start = Seconds();
    for (auto _ : state) moves += fights.Play(++number);
    const double perBattle = (Seconds() - start) / static_cast<double>(state.iterations());

    // What battles ask of the allocator, and how long it takes for that alone.
    constexpr int sample = 500;
    std::vector<size_t> asked;
    asked.reserve(1 << 20);
    sizes = &asked;
    for (int i = 1; i <= sample; ++i) fights.Play(i);
    sizes = nullptr;
    state.counters["battles/s"] = 1 / perBattle;
    state.counters["moves"] = static_cast<double>(moves) / static_cast<double>(state.iterations());
    state.counters["allocations"] = static_cast<double>(asked.size()) / sample;
    state.counters["allocation %"] = SecondsToAllocate(asked) / sample / perBattle * 100;
}
BENCHMARK(HeadlessBattle)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace sorvane
