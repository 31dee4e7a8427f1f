/*
 * Exercises the containers and small tools: list and map helpers, BetterList, the object pool,
 * random draws, stop watches and the guarded numbers. Much of it is about input that standard
 * containers leave undefined, such as places outside a list, popping from an empty one or dividing
 * by zero. Most tests work on local objects, but the pool and the change flag of EncryptInt are
 * reached through static calls and outlast a single test.
 */
#include <gtest/gtest.h>

#include <cstring>
#include <numeric>

#include "foundation/BetterList.h"
#include "foundation/CustomExtension.h"
#include "foundation/ListExtension.h"
#include "foundation/ObjectPool.h"
#include "foundation/RandomListGenerator.h"
#include "foundation/StopWatch.h"
#include "foundation/Vector.h"

namespace sorvane {

using namespace ListExtension;
using Ints = std::vector<int>;

TEST(ListExtension, AnswersForPlacesThatDoNotExist) {
    Ints list{1, 2, 3};
    EXPECT_EQ(GetValue(list, 2, 9), 3);
    // An index below zero or past the end gives the fallback.
    EXPECT_EQ(GetValue(list, -1, 9), 9);
    EXPECT_EQ(GetValue(list, 3, 9), 9);
    EXPECT_EQ(SubArray(list, 1), (Ints{2, 3}));
    EXPECT_EQ(SubArray(list, 1, 1), Ints{2});
    // A start beyond the end gives an empty list, with or without a length.
    EXPECT_EQ(SubArray(list, 5), Ints{});
    EXPECT_EQ(SubArray(list, 5, 2), Ints{});

    OrderedMap<int, int> map{{5, 1}, {2, INT32_MAX}};
    EXPECT_EQ(GetValue(map, 5), 1);
    EXPECT_EQ(GetValue(map, 6, 9), 9);
    // INT32_MAX plus 1 wraps round to INT32_MIN, where plain int arithmetic would be undefined.
    PlusValue(map, 2, 1);
    // A missing key counts from 0 and is put at the end. The map keeps the order of insertion, not
    // of the keys.
    PlusValue(map, 7, 3);
    EXPECT_EQ(Keys(map), (Ints{5, 2, 7}));
    EXPECT_EQ(Values(map), (Ints{1, INT32_MIN, 3}));
    EXPECT_TRUE(TryDelete(map, 5));
    EXPECT_FALSE(TryDelete(map, 5));
}

TEST(ListExtension, ShufflesAndDrawsWithoutLoss) {
    UnseededRandom random(3);
    Ints list(100);
    std::iota(list.begin(), list.end(), 0);
    Ints shuffled = list;
    Shuffle(shuffled, random);
    EXPECT_NE(shuffled, list);
    // RandomSelection takes what it draws out of the list and returns nothing once the list is
    // empty, which ends the loop.
    Ints drawn;
    while (std::optional<int> next = RandomSelection(shuffled, random)) drawn.push_back(*next);
    EXPECT_TRUE(shuffled.empty());
    std::sort(drawn.begin(), drawn.end());
    // The numbers 0 to 99 are distinct, so equality after sorting means that none was lost or
    // doubled.
    EXPECT_EQ(drawn, list);
}

TEST(ListExtension, SortsByTheFirstComparisonThatDecides) {
    std::vector<std::pair<int, int>> list{{1, 2}, {0, 1}, {1, 1}};
    using Pair = std::pair<int, int>;
    // The second comparison matters only where the first gives 0: {1, 2} and {1, 1} tie on 1, then
    // 1 comes before 2.
    std::vector<std::function<int(const Pair&, const Pair&)>> keys{[](const Pair& a, const Pair& b) { return a.first - b.first; },
                                                                   [](const Pair& a, const Pair& b) { return a.second - b.second; }};
    SmartSort(list, false, keys);
    EXPECT_EQ(list, (std::vector<Pair>{{0, 1}, {1, 1}, {1, 2}}));
    // True turns the whole order round, the tie included.
    SmartSort(list, true, keys);
    EXPECT_EQ(list, (std::vector<Pair>{{1, 2}, {1, 1}, {0, 1}}));
}

TEST(ListExtension, JoinsForDiagnosticLines) {
    EXPECT_EQ(ToCSV(Ints{1, 2, 3}, ";"), "1;2;3");
    EXPECT_EQ(ToCSV(Ints{}, ";"), "");
    // An inner list ends with a line break, so an empty one leaves an empty line.
    EXPECT_EQ(ToCSV(std::vector<Ints>{{1, 2}, {}}, ";"), "1;2\n\n");
    EXPECT_EQ(ToCSV(OrderedMap<int, int>{{1, 2}, {3, 4}}, ";"), "(1,2);(3,4)");
    // Split by characters and not by bytes: 林 takes three bytes in UTF-8 and stays whole.
    EXPECT_EQ(ToNestedCSV({"ab", "林c"}), "a,b\n林,c\n");
    EXPECT_EQ(ToCSVwithFormat(std::vector<float>{1.5f, 2}, "<{0}>", " "), "<1.5> <2>");
    EXPECT_EQ(ToCSVByReflection(Vector3{1, 0.5f, -2}, ";"), "1;0.5;-2");
}

TEST(BetterList, IsLenientAndKeepsItsStorage) {
    BetterList<std::string> list;
    // An empty list gives a default value instead of failing.
    EXPECT_EQ(list.Pop(), "");
    for (int i = 0; i < 33; ++i) list.Add(std::to_string(i));
    // 33 items no longer fit into 32 places, and 64 are there instead.
    EXPECT_EQ(list.Capacity(), 64u);
    list.Clear();
    list.Add("b");
    // The list has one item, so place 5 is beyond its end and "c" is appended.
    list.Insert(5, "c");
    list.Insert(0, "a");
    // Clear dropped the items but kept the 64 places for the next ones.
    EXPECT_EQ(list.Capacity(), 64u);
    EXPECT_EQ(list.ToArray(), (std::vector<std::string>{"a", "b", "c"}));
    EXPECT_FALSE(list.Remove("x"));
    EXPECT_FALSE(list.RemoveAt(3));
    EXPECT_TRUE(list.Remove("b"));
    // Comparing right with left sorts downwards, which leaves "c", "a".
    list.Sort([](const std::string& left, const std::string& right) { return right.compare(left); });
    EXPECT_EQ(list.IndexOf("a"), 1);
    EXPECT_EQ(list.Pop(), "a");
}

TEST(ObjectPool, GivesBackTheLastReleasedFirst) {
    using Pool = ObjectPool<std::string>;
    Pool::Warmup(3);
    EXPECT_EQ(Pool::GetSize(), 3);
    std::unique_ptr<std::string> first = Pool::Claim(), second = Pool::Claim();
    // Plain pointers, to recognise the objects after their ownership has gone back to the pool.
    std::string *one = first.get(), *two = second.get();
    Pool::Release(std::move(first));
    Pool::Release(std::move(second));
    Pool::Release(nullptr);
    // Three less two claimed, plus two released. The null pointer was not stored.
    EXPECT_EQ(Pool::GetSize(), 3);
    // The claimed object dies with the temporary at the end of the statement and does not return
    // to the pool.
    EXPECT_EQ(Pool::Claim().get(), two);
    EXPECT_EQ(Pool::Claim().get(), one);
    // The pool is static, so it is emptied for whoever uses the same type next.
    Pool::Clear();
    EXPECT_EQ(Pool::GetSize(), 0);
}

TEST(RandomListGenerator, DrawsDistinctNumbers) {
    UnseededRandom random(1);
    // The upper bound is not drawn: 5 to 9 holds the four values 5 to 8, and drawing four must
    // give them all.
    Ints all = RandomListGenerator::GenerateRandom(random, 4, 5, 9);
    std::sort(all.begin(), all.end());
    EXPECT_EQ(all, (Ints{5, 6, 7, 8}));
    EXPECT_EQ(RandomListGenerator::GenerateRandom(random, 0, 5, 9), Ints{});
    EXPECT_EQ(RandomListGenerator::GenerateRandom(random, 1000).size(), 1000u);
    // This range is wider than an int can count, so its size must not be worked out in int.
    EXPECT_EQ(RandomListGenerator::GenerateRandom(random, 3, INT32_MIN, INT32_MAX).size(), 3u);
    EXPECT_THROW(RandomListGenerator::GenerateRandom(random, 1, 9, 9), std::out_of_range);
    try {
        // Five distinct numbers cannot come from four values. Refusing this keeps the draw from
        // searching forever.
        RandomListGenerator::GenerateRandom(random, 5, 5, 9);
        FAIL();
    } catch (const std::out_of_range& error) {
        EXPECT_STREQ(error.what(), "Range 5 to 9 (4 values), or count 5 is illegal");
    }
}

TEST(StopWatch, AddsUpItsRuns) {
    ManualClock clock({});
    StopWatch watch(clock);
    clock.Advance(1);
    watch.Start();
    clock.Advance(0.25);
    watch.Stop();
    clock.Advance(1);
    watch.Start();
    clock.Advance(0.5);
    // Only the runs count: 0.25 and 0.5 seconds. The watch is still running while it is read.
    EXPECT_EQ(watch.ElapsedMilliseconds(), 750);
    watch.Reset();
    // Reset stops the watch as well as clearing it.
    EXPECT_FALSE(watch.IsRunning());
    EXPECT_EQ(watch.ElapsedTicks(), 0);
}

TEST(StopWatch, SumsUpItsSamples) {
    std::string toast;
    StopWatchRecord record([&](const std::string& message) { toast = message; });
    record.Reset();
    EXPECT_EQ(record.Log(), "0 time samples");
    for (int sample = 1; sample <= 12; ++sample) record.Add(sample);
    EXPECT_EQ(toast, "SyncTime 12ms");
    // Averages are cut to whole milliseconds: 78 / 12 = 6.5 gives 6, and the last ten, 3 to 12,
    // give 75 / 10 = 7.5 and so 7.
    EXPECT_EQ(record.Log(), "12 time samples\nHighest: 12ms\nLowest: 1ms\nAverage: 6ms\nLast10 Avg: 7ms");
}

TEST(EncryptInt, NoticesAChangeFromOutside) {
    EncryptInt value = 7;
    int32_t fields[3];
    // The copy below relies on the value being three 32-bit fields and nothing else.
    static_assert(sizeof fields == sizeof value);
    std::memcpy(fields, static_cast<const void*>(&value), sizeof fields);
    EXPECT_FALSE(EncryptInt::Change());
    // The plain copy is the field that shows the value.
    for (int32_t& field : fields)
        if (field == 7) field = 9000;
    // Written back as raw memory, past the operators that would keep the fields in step.
    std::memcpy(static_cast<void*>(&value), fields, sizeof fields);
    EXPECT_EQ(value.DisplayValue(), 9000);
    // Display shows the changed copy, but calculations use the protected value, which is still 7.
    EXPECT_EQ(value, 7);
    EXPECT_TRUE(EncryptInt::Change());
    // Restores the plain copy from the protected one, so the two agree again.
    value.Reset();
    EXPECT_FALSE(value.Check());
    EXPECT_EQ(value.DisplayValue(), 7);
}

TEST(EncryptInt, CalculatesLikeANumber) {
    EncryptInt ten = 10, zero = 0;
    // Dividing by zero gives 0 and the remainder is the number itself. Neither may trap.
    EXPECT_EQ(ten / 0, 0);
    EXPECT_EQ(ten % zero, 10);
    EXPECT_EQ(5 / zero, 0);
    // The true result 2147483648 does not fit, so it wraps back to INT32_MIN.
    EXPECT_EQ(EncryptInt(INT32_MIN) / -1, INT32_MIN);
    EXPECT_EQ(ten / 4.f, 2.5f);
    EXPECT_EQ(ten * 3 - ten, 20);
    EXPECT_TRUE(ten > zero && ten == EncryptInt(10));
    ++ten;
    ten.Dec(4);
    EXPECT_EQ(ten, 7);
    EXPECT_EQ(CustomExtension::ToIntArray(CustomExtension::ToEncryptIntArray({3, -1})), (Ints{3, -1}));

    EncryptFloat fraction = 0.123456f;
    // Kept as whole steps of 0.00001: 12345.6 steps are rounded to 12346.
    EXPECT_EQ(fraction, 12346 * 0.00001f);
    fraction.Inc(1);
    EXPECT_FLOAT_EQ(fraction * 2, 2.24692f);
    EXPECT_NEAR(fraction % 1.f, 0.12346f, 1e-6);
    // The steps are an int, so larger values stop at 2147483647 * 0.00001.
    EXPECT_FLOAT_EQ(EncryptFloat(1e9f), 21474.836f);
}

}  // namespace sorvane
