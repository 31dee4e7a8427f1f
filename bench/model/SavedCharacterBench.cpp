/*
 * Measures reading and writing a well-filled CharDataRaw as JSON, with a bare simdjson walk and a
 * plain copy of the object as lower bounds. MakeCharacter builds the same character on every call,
 * and each benchmark turns it into text before the clock starts. The length of that text is the
 * unit of all four rates, so the gap between a limit and the real work can be read off directly.
 */
#include <benchmark/benchmark.h>
#include <simdjson.h>

#include <random>

#include "foundation/Json.h"
#include "model/CharDataRaw.h"

namespace sorvane {

namespace {

// A character after some years of play: most of its text is lists and maps of numbers.
CharDataRaw MakeCharacter() {
    // The seed is fixed, and the order of the draws below is part of the result: moving a step
    // changes the data and so the measured text.
    std::mt19937 random(5);
    // The bound itself is excluded: number(100) gives 0 to 99.
    auto number = [&](int most) { return static_cast<int>(random() % most); };
    CharDataRaw character;
    character.CharacterName = "林小姐 \"Lin\"";
    character.CreationDate = DateTime::FromCivil(2025, 3, 4, 5, 6, 7, DateTimeKind::Utc);
    character.Cash = 123456;
    character.HealthMax = 200.5f;
    // Fourteen maps with 50 draws each make up to 700 entries. A key that comes twice in one map
    // keeps the later value. The right side of the assignment is evaluated first, so the value is
    // drawn before its key.
    for (OrderedMap<int, int>* map :
         {&character.FoundationTechs, &character.SpecialStrikes, &character.InnerStrengths, &character.HomeItems, &character.Books,
          &character.ActionTaken, &character.RomanceProgress, &character.TournamentData, &character.EventRecord, &character.UnlockKeys,
          &character.CompletedQuests, &character.ItemUsed, &character.RegionGuildEvent, &character.RegionExplorationEvents})
        for (int i = 0; i < 50; ++i) (*map)[number(30000)] = number(100);
    for (std::vector<int>* list : {&character.Talents, &character.BookSelections, &character.QuestSelection, &character.BookMarkedSkills})
        for (int i = 0; i < 12; ++i) list->push_back(number(30000));
    // A braced list is evaluated from left to right, so the four draws for each action keep their
    // order.
    for (ActionType type : {ActionType::WorkHard, ActionType::Slackoff, ActionType::Socialize, ActionType::Mediation, ActionType::Leisure})
        character.ActionSelection[type] = {number(900), number(900), number(900), number(900)};
    // The pair is drawn once a month and copied eight times: three months give three different
    // pairs in 24 records.
    for (int month = 0; month < 3; ++month) character.ExpenseRecords.push_back(std::vector<ValuePair>(8, {number(200), number(4000)}));
    character.CharStatus = {{301, 5, 2}, {302, 1, 0}, {8001, -1, 0}};
    return character;
}

// Touches every value once and keeps none: what reading costs at the very least.
int64_t Walk(simdjson::dom::element element) {
    // Arrays and objects recurse, and the sum that comes back depends on each value, so no visit
    // can be left out.
    switch (element.type()) {
        case simdjson::dom::element_type::ARRAY: {
            int64_t sum = 0;
            for (simdjson::dom::element item : simdjson::dom::array(element)) sum += Walk(item);
            return sum;
        }
        case simdjson::dom::element_type::OBJECT: {
            int64_t sum = 0;
            for (auto [key, item] : simdjson::dom::object(element)) sum += static_cast<int64_t>(key.size()) + Walk(item);
            return sum;
        }
        case simdjson::dom::element_type::INT64: return int64_t(element);
        case simdjson::dom::element_type::DOUBLE: return static_cast<int64_t>(double(element));
        case simdjson::dom::element_type::STRING: return static_cast<int64_t>(std::string_view(element).size());
        // Takes booleans, nulls and integers beyond int64, whose values would add nothing to the
        // measurement.
        default: return 1;
    }
}

void SetBytes(benchmark::State& state, const std::string& text) {
    // Called after the loop, when the number of iterations is final.
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * text.size()));
}

void LimitWalk(benchmark::State& state) {
    std::string text = ToJson(MakeCharacter());
    // One parser for all rounds: its buffers grow in the first and are reused afterwards, so the
    // walk stays a lower bound.
    simdjson::dom::parser parser;
    for (auto _ : state) benchmark::DoNotOptimize(Walk(parser.parse(text)));
    SetBytes(state, text);
}

void ReadCharacter(benchmark::State& state) {
    std::string text = ToJson(MakeCharacter());
    // The character that was read is destroyed in each round, and that time counts as well.
    for (auto _ : state) benchmark::DoNotOptimize(FromJson<CharDataRaw>(text));
    SetBytes(state, text);
}

void WriteCharacter(benchmark::State& state) {
    CharDataRaw character = MakeCharacter();
    std::string text;
    // Assigning to a string outside the loop keeps the last result alive until the next one
    // replaces it.
    for (auto _ : state) benchmark::DoNotOptimize(text = ToJson(character));
    SetBytes(state, text);
}

// What building the character's own lists and maps costs, without any text.
void LimitCopy(benchmark::State& state) {
    CharDataRaw character = MakeCharacter();
    // This text is made only for its length, to give the copy a rate in the same unit as reading
    // and writing.
    std::string text = ToJson(character);
    for (auto _ : state) benchmark::DoNotOptimize(CharDataRaw(character));
    SetBytes(state, text);
}

BENCHMARK(LimitWalk);
BENCHMARK(ReadCharacter);
BENCHMARK(WriteCharacter);
BENCHMARK(LimitCopy);

}  // namespace

}  // namespace sorvane
