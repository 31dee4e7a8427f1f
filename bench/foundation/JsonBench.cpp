/*
 * Measures reading and writing one large record as JSON, between two lower bounds: LimitWalk
 * parses the same text and only visits the values, LimitCopy only builds the containers. RecordOf
 * describes the record's members to the JSON code, and MakeRecord fills them the same way on each
 * call. All four rates are counted in bytes of the JSON text, even where no text is touched, so
 * they can be set side by side.
 */
#include <benchmark/benchmark.h>
#include <simdjson.h>

#include <array>
#include <deque>
#include <random>

#include "foundation/Json.h"

namespace sorvane {

namespace {

// The shape of a saved character after some years of play: 128 members under short keys, most of its text in
// lists and maps of numbers.
struct LongRecord {
    std::string Name;
    DateTime Created;
    std::array<int, 90> Numbers{};
    std::array<float, 4> Fractions{};
    std::array<std::optional<std::vector<int>>, 14> Lists;
    std::array<std::optional<OrderedMap<int, int>>, 18> Maps;
};

// The pointer is never read; its type alone picks this overload for LongRecord.
const RecordInfo& RecordOf(const LongRecord*) {
    // A deque that grows at its end leaves its elements where they are, so a member that refers to
    // its key stays valid while later keys are added. A vector would move them.
    static std::deque<std::string> keys;
    // Built once, on the first call, since the keys would otherwise be added again each time.
    static const RecordInfo info = [] {
        using R = LongRecord;
        RecordInfo record = Record<R>("LongRecord", {{"Name", &R::Name}, {"Created", &R::Created}});
        auto addAll = [&]<class T, size_t n>(std::array<T, n> R::*members) {
            for (size_t i = 0; i < n; ++i) {
                // The size is read before the new key goes in, so the keys run from "1" to "126"
                // over the four arrays. With Name and Created that makes 128 members. The cast
                // treats the array as its first element.
                Member member(keys.emplace_back(std::to_string(keys.size() + 1)), reinterpret_cast<T R::*>(members));
                // Moves the member from the array's start to element i. With ints of 4 bytes,
                // Numbers[3] gets the key "4" and lies 12 bytes further on.
                member.Offset += static_cast<std::ptrdiff_t>(i * sizeof(T));
                record.Members.push_back(member);
            }
        };
        addAll(&R::Numbers);
        addAll(&R::Fractions);
        addAll(&R::Lists);
        addAll(&R::Maps);
        return record;
    }();
    return info;
}

LongRecord MakeRecord() {
    // A fixed seed gives the same numbers on each run, so results can be compared between runs.
    std::mt19937 random(5);
    LongRecord record;
    record.Name = "林小姐 \"Lin\"";
    record.Created = DateTime::FromCivil(2025, 3, 4, 5, 6, 7, DateTimeKind::Utc);
    // The range is -1 to 1998, so a few numbers carry a sign.
    for (int& number : record.Numbers) number = static_cast<int>(random() % 2000) - 1;
    // Division by 64 is exact in a float here: the largest value, 99999 / 64, is 1562.484375.
    for (float& fraction : record.Fractions) fraction = static_cast<float>(random() % 100000) / 64;
    for (auto& list : record.Lists) {
        list.emplace();
        for (int i = 0; i < 12; ++i) list->push_back(static_cast<int>(random() % 30000));
    }
    for (auto& map : record.Maps) {
        map.emplace();
        // A key drawn twice overwrites its first value, so a map may end with fewer than 40
        // entries.
        for (int i = 0; i < 40; ++i) (*map)[static_cast<int>(random() % 30000)] = static_cast<int>(random() % 100);
    }
    return record;
}

// Touches every value once and keeps none: what reading costs at the very least.
int64_t Walk(simdjson::dom::element element) {
    switch (element.type()) {
        case simdjson::dom::element_type::ARRAY: {
            int64_t sum = 0;
            for (simdjson::dom::element item : simdjson::dom::array(element)) sum += Walk(item);
            return sum;
        }
        case simdjson::dom::element_type::OBJECT: {
            int64_t sum = 0;
            // The key's length joins the sum so that the keys are visited too, not just the
            // values.
            for (auto [key, item] : simdjson::dom::object(element)) sum += static_cast<int64_t>(key.size()) + Walk(item);
            return sum;
        }
        case simdjson::dom::element_type::INT64: return int64_t(element);
        case simdjson::dom::element_type::DOUBLE: return static_cast<int64_t>(double(element));
        case simdjson::dom::element_type::STRING: return static_cast<int64_t>(std::string_view(element).size());
        // Booleans, nulls and integers too large for int64 count as one.
        default: return 1;
    }
}

void SetBytes(benchmark::State& state, const std::string& text) {
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * text.size()));
}

void LimitWalk(benchmark::State& state) {
    std::string text = ToJson(MakeRecord());
    simdjson::dom::parser parser;
    // The parser lives outside the loop and reuses its buffers, so after the first round hardly
    // any allocation is measured.
    for (auto _ : state) benchmark::DoNotOptimize(Walk(parser.parse(text)));
    SetBytes(state, text);
}

void ReadRecord(benchmark::State& state) {
    std::string text = ToJson(MakeRecord());
    for (auto _ : state) benchmark::DoNotOptimize(FromJson<LongRecord>(text));
    SetBytes(state, text);
}

void WriteRecord(benchmark::State& state) {
    LongRecord record = MakeRecord();
    std::string text;
    for (auto _ : state) benchmark::DoNotOptimize(text = ToJson(record));
    SetBytes(state, text);
}

// What building the record's own lists and maps costs, without any text.
void LimitCopy(benchmark::State& state) {
    LongRecord record = MakeRecord();
    std::string text = ToJson(record);
    // The temporary is also destroyed inside the loop, so its release is part of the measured
    // cost.
    for (auto _ : state) benchmark::DoNotOptimize(LongRecord(record));
    SetBytes(state, text);
}

BENCHMARK(LimitWalk);
BENCHMARK(ReadRecord);
BENCHMARK(WriteRecord);
BENCHMARK(LimitCopy);

}  // namespace

}  // namespace sorvane
