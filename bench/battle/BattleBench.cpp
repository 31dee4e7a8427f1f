#include <benchmark/benchmark.h>

#include <cstdlib>
#include <ctime>
#include <new>
#include <vector>

#include "battle/BattleHost.h"
#include "battle/BattleModule.h"
#include "foundation/UnseededRandom.h"
#include "model/BattleStatusData.h"
#include "model/FoundationTechData.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/InnerStrengthData.h"
#include "model/SpecialStrikeData.h"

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

constexpr int kEvent = 1, kOption = 1, kOpponent = 5001;

template <class Row>
void Put(std::shared_ptr<const GameTable<Row>>& table, int id, const Row& row) {
    auto changed = std::make_shared<GameTable<Row>>(*table);
    (*changed)[id] = std::make_shared<const Row>(row);
    table = changed;
}

// A well-trained fighter: three special strikes that leave statuses behind, techniques, an inner strength.
CombatCharData Veteran(const char* name) {
    CombatCharData c;
    c.DisplayName = name;
    c.CombatantID = kOpponent;
    c.HealthMax = 3000;
    c.ManaMax = 200;
    c.ManaCurrent = 60;
    c.Attack = 150;
    c.Accuracy = 70;
    c.Evasion = 60;
    c.CritDamageMod = 150;
    c.DamageReduction = 10;
    c.MeleeDefence = c.WeaponDefence = 20;
    c.LuckyAcc = c.LuckyEva = c.LuckyCrit = 5;
    c.Initiative = 10;
    c.InnerStrengthID = 15001;
    c.UltimateStrikeID = 20101;
    c.SpecialStrike1_ID = 20102;
    c.SpecialStrike2_ID = 20103;
    c.SpecialStrike3_ID = 20104;
    c.FoundationTechs[30001] = 3;
    c.FoundationTechs[30002] = 3;
    c.FoundationTechs[30008] = 3;
    c.Talents = {1, 2, 3};
    return c;
}

std::shared_ptr<GameData> Tables() {
    auto data = std::make_shared<GameData>();
    for (const std::vector<int>& line :
         std::vector<std::vector<int>>{{0, 1, 2}, {3, 4, 5}, {6, 7, 8}, {0, 3, 6}, {1, 4, 7}, {2, 5, 8}, {0, 4, 8}, {2, 4, 6}})
        data->BasicCombos.push_back({"line", 0, line});
    for (int a = 0; a < 7; ++a)
        for (int b = a + 1; b < 8; ++b) data->AddOnCombos.push_back({"pattern", 0, {a, b, 8}});

    auto status = [&](int ID, int archetype, StatusEffectNature nature, float y, CombatStat stat) {
        Put(data->BattleStatusDict, ID,
            {.StatusName = "狀態", .StatusID = ID, .ArchTypeID = archetype, .Nature = nature, .Y = y, .Z = 3, .W = 3, .S1 = stat});
    };
    status(8001, 8001, StatusEffectNature::Irremovable, 0, CombatStat::None);
    status(1, 4, StatusEffectNature::Benefitial, 15, CombatStat::AttackCurrent);
    status(2, 9, StatusEffectNature::Detrimental, 3, CombatStat::None);
    status(3, 205, StatusEffectNature::Benefitial, 20, CombatStat::None);
    status(4, 211, StatusEffectNature::Benefitial, 10, CombatStat::None);
    auto strike = [&](int ID, int library, int cost, int statusID) {
        Put(data->SpecialStrikeDict, ID,
            {.SpecialStrikeName = "必殺",
             .SpecialStrikeID = ID,
             .LibraryID = library,
             .SE1 = statusID,
             .CombatStyle = CombatStyle::KickBox,
             .W = 60,
             .X = 200,
             .Z = 2,
             .ManaCost = cost,
             .DamageType = DamageType::SStrike,
             .T1 = 1,
             .T2 = 2});
    };
    strike(20101, 101, 80, 1);
    strike(20102, 102, 40, 3);
    strike(20103, 103, 50, 4);
    strike(20104, 302, 30, 2);
    for (int library : {1, 2, 8})
        Put(data->FoundationTechDict, 30000 + library,
            {.TechniqueName = "基本功", .FoundationTechID = 30000 + library, .LibraryID = library, .X = 10, .Y = 10});
    Put(data->InnerStrengthDict, 15001,
        {.InnerStrengthName = "內功",
         .InnerStrengthID = 15001,
         .LibraryID = 1110,
         .X = 10,
         .Y = 5,
         .Z = 20,
         .W = 2,
         .S1 = CombatStat::AttackCurrent,
         .S2 = CombatStat::EvasionCurrent,
         .S4 = CombatStat::AccuracyCurrent});
    Put(data->NPCDict, kOpponent, Veteran("對手"));
    Put(data->EventDict, kEvent, {.EventID = kEvent, .Options = {{.OptionID = kOption, .OpponentList = std::vector{kOpponent}}}});
    return data;
}

// From set-up to result; the player takes free slots by turns. Returns the number of moves.
int Play(BattleModule& battle, const GameRandom& stream, const std::vector<CombatCharData>& team) {
    battle.SinglePlayBattleSetup(stream, team, {.Type = BattleType::DayEvent, .BattleID = kEvent, .EventSelection = kOption});
    battle.StartBattle();
    int moves = 0;
    while (battle.CurrentGameState == BattleModule::GameState::Ongoing) {
        int slot = moves++ * 4 % 9;
        while (battle.MatrixStateDict[slot] != MatrixState::Neutral) slot = (slot + 1) % 9;
        battle.MatrixSlotHit(slot);
    }
    benchmark::DoNotOptimize(battle.GetBattleResult(0));
    return moves;
}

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
    const std::shared_ptr<GameData> data = Tables();
    UnseededRandom unseeded(1);
    BattleModule battle(data, unseeded);
    const std::vector<CombatCharData> team = {Veteran("主角")};
    int64_t moves = 0;
    int seed = 0;
    const double start = Seconds();
    for (auto _ : state) moves += Play(battle, GameRandom(++seed, 0), team);
    const double perBattle = (Seconds() - start) / static_cast<double>(state.iterations());

    // What the same battles ask of the allocator, and how long it takes for that alone.
    constexpr int sample = 100;
    std::vector<size_t> asked;
    asked.reserve(1 << 20);
    sizes = &asked;
    for (int i = 1; i <= sample; ++i) Play(battle, GameRandom(i, 0), team);
    sizes = nullptr;
    state.counters["battles/s"] = 1 / perBattle;
    state.counters["moves"] = static_cast<double>(moves) / static_cast<double>(state.iterations());
    state.counters["allocations"] = static_cast<double>(asked.size()) / sample;
    state.counters["allocation %"] = SecondsToAllocate(asked) / sample / perBattle * 100;
}
BENCHMARK(HeadlessBattle)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace sorvane
